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

    /// <summary>A text has arrived. What has been written since then stays.</summary>
    public void Drop(long person, string sent)
    {
        if (sent.Length == 0)
            return;
        var left = waiting[person] = Unheard.After(sent, waiting.GetValueOrDefault(person, ""));
        if (person == _to)
            _input?.Text = left;
    }
}

/// <summary>A line that has been sent. Until it is heard it stays in its input, so that what is refused can be changed.</summary>
public sealed class Unheard
{
    private string _text = "";

    /// <summary>What has been written behind a text that has arrived.</summary>
    public static string After(string sent, string written) =>
        written.StartsWith(sent, StringComparison.Ordinal) ? written[sent.Length..] : written;

    public void Begin(string text) => _text = text;

    public string End()
    {
        var heard = _text;
        _text = "";
        return heard;
    }
}
