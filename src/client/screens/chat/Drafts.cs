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
            _waiting[person] = Unheard.After(sent, _waiting.GetValueOrDefault(person, ""));
        else
            _input?.Text = Unheard.After(sent, _input.Text);
    }
}

/// <summary>A line that has been sent. Until it is heard it stays in its input, so that what is refused can be changed.</summary>
public sealed class Unheard
{
    private const double Soon = 1;

    private string _text = "";
    private double _since;

    /// <summary>What has been written behind a text that has arrived.</summary>
    public static string After(string sent, string written) =>
        written.StartsWith(sent, StringComparison.Ordinal) ? written[sent.Length..] : written;

    /// <summary>False for the second press of an impatient hand, which would say it twice.</summary>
    public bool Begin(string text)
    {
        if (text == _text && Clock.Now < _since + Soon)
            return false;
        (_text, _since) = (text, Clock.Now);
        return true;
    }

    public string End()
    {
        var heard = _text;
        _text = "";
        return heard;
    }
}
