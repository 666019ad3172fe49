namespace Server;

/// <summary>Lets a topic look only now and then at what changes without a word.</summary>
internal sealed class Pause(double length)
{
    private double _passed;

    /// <summary>Whether it ends as these seconds pass; then the next one begins.</summary>
    public bool Ends(double seconds)
    {
        _passed += seconds;
        if (_passed < length)
            return false;
        _passed = 0;
        return true;
    }
}
