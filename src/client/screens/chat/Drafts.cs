namespace Client;

/// <summary>What has been begun to one person waits for him and doesn't go to the next.</summary>
public sealed class Drafts
{
    private readonly Dictionary<long, string> _waiting = [];
    private long _to;

    public void TurnTo(long person, TextField input)
    {
        if (person == _to)
            return;
        _waiting[_to] = input.Text;
        _to = person;
        input.Text = _waiting.GetValueOrDefault(person, "");
    }

    /// <summary>A text has arrived. What has been written since then stays.</summary>
    public void Drop(long person, string sent, TextField input)
    {
        if (person != _to)
            _waiting.Remove(person);
        else if (input.Text == sent)
            input.Text = "";
    }
}
