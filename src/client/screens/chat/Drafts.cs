namespace Client;

/// <summary>What has been begun to one person waits for him and doesn't go to the next.</summary>
public sealed class Drafts
{
    private readonly Dictionary<long, string> _waiting = [];
    private long _to;
    private TextField? _input;

    public void TurnTo(long person, TextField input)
    {
        if (person == _to && input == _input)
            return;
        if (_input != null)
            _waiting[_to] = _input.Text;
        (_to, _input) = (person, input);
        input.Text = _waiting.GetValueOrDefault(person, "");
    }

    /// <summary>A text has arrived. What has been written since then stays.</summary>
    public void Drop(long person, string sent)
    {
        if (person != _to)
            _waiting.Remove(person);
        else if (_input?.Text == sent)
            _input.Text = "";
    }
}
