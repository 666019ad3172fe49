namespace Client;

/// <summary>What has been begun to one person waits for him and doesn't go to the next, also after the window has been closed.</summary>
public sealed class Drafts(Dictionary<long, string> waiting)
{
    private long _to;
    private TextField? _input;

    /// <summary>Keeps what is written there.</summary>
    public void Watch(Scope scope, TextField input) => scope.On(input.Changed, text =>
    {
        if (input == _input)
            waiting[_to] = text;
    });

    public void TurnTo(long person, TextField input)
    {
        if (person == _to && input == _input)
            return;
        (_to, _input) = (person, input);
        ChatInput.Write(input, waiting.GetValueOrDefault(person, ""));
    }

    /// <summary>A text has been sent, unless it has been changed since then.</summary>
    public void Drop(long person, string sent) => Replace(person, sent, "");

    /// <summary>A text was refused or lost, and no other has been begun.</summary>
    public void GiveBack(long person, string sent) => Replace(person, "", sent);

    private void Replace(long person, string old, string text)
    {
        if (waiting.GetValueOrDefault(person, "") != old)
            return;
        waiting[person] = text;
        if (person == _to)
            _input?.Text = text;
    }
}
