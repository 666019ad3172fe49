/*
 * Keeps the results of a melee and its fighters, whose names and looks are copies that stay when a
 * player is gone.
 */
namespace Server;

/// <summary>A melee with all who fought in it.</summary>
public sealed class Melee
{
    public long Begin { get; set; }
    public long Over { get; set; }
    public List<MeleeFighter> Fighters { get; set; } = [];

    /// <summary>
    /// Sorted anew at each read; fighters equal in wins and damage keep their order in Fighters.
    /// </summary>
    public List<MeleeFighter> Ranked =>
        [.. Fighters.OrderByDescending(fighter => fighter.Wins).ThenByDescending(fighter => fighter.Damage)];
}

public sealed class MeleeFighter
{
    public long Rid { get; set; }
    public string Name { get; set; } = "";
    public string Family { get; set; } = "";
    public long Image { get; set; }
    public long Ride { get; set; }
    public long Wins { get; set; }
    public long Damage { get; set; }
}
