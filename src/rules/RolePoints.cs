namespace Rules;

/// <summary>The four attributes that a role's points go to, and what the town would do with those that are free.</summary>
public static class RolePoints
{
    public const int Vitality = 0, Strength = 1, Stamina = 2, Speed = 3;

    /// <summary>Those of two levels. Nobody has to hurry with less.</summary>
    public const int Many = 8;

    private const int EnoughSpeed = 99;

    /// <summary>Speed comes first until there is enough of it, then endurance; life and strength grow alongside. Whoever goes on where
    /// the last points have led him ends as if he had spent all at once.</summary>
    public static int[] Advise(long free, long speed, long spent = 0)
    {
        var given = new int[4];
        for (var i = spent; i < spent + free; i++)
        {
            var first = speed + given[Speed] <= EnoughSpeed ? Speed : Stamina;
            given[(i % 3) switch { 0 => first, 1 => Vitality, _ => Strength }]++;
        }

        return given;
    }
}
