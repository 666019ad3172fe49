namespace Server;

/// <summary>What the table of lasting effects promises, by its ids.</summary>
internal enum Blessing { DoubleExperience = 1, Luck, Calm, Charm, WellFed }

public sealed partial class Player
{
    internal bool Enjoys(Blessing blessing) =>
        Role.newRolebuffs?.GetValueOrDefault((long)blessing) is { } lasting && lasting.buffOverTime > World.Now();
}
