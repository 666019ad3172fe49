namespace Client;

public sealed record ReplayDay(long Year, long Month, long Day)
{
    public override string ToString() => $"{Year}-{Month}-{Day}";
}

/// <summary>What a window showed when a replay was chosen in it. Pages are counted from 0.</summary>
public sealed record ReplayPlace(int Page, ReplayDay? Day = null, int Manor = 0);
