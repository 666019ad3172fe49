namespace Content;

/// <summary>Short sounds for what happens, by the name of the file that they stand in for.</summary>
internal static class Noises
{
    private static readonly (string[] Words, Action<Wave> Play)[] _kinds =
    [
        (["coins", "gem", "metal", "anvil", "mana"], sound => { sound.Ring(0, 88, 0.5, 0.3); sound.Ring(0.08, 93, 0.4, 0.4); }),
        (["level_up", "heal", "loot", "shield"], sound =>
        {
            for (var i = 0; i < 4; i++) sound.Pluck(0.07 * i, 72 + new[] { 0, 4, 7, 12 }[i], 0.5, 0.35);
        }),
        (["minecart", "fireball", "freeze", "teleport", "arrow", "shoot", "cloth", "page"], sound => sound.Rush(0, 0.5, 0.5)),
    ];

    /// <summary>Whatever is none of these is a blow.</summary>
    public static Wave Play(string file)
    {
        var sound = new Wave(0.65);
        if (Array.Find(_kinds, kind => Array.Exists(kind.Words, file.Contains)).Play is { } play)
            play(sound);
        else
            sound.Thump(0, 0.8, 0.3);
        return sound;
    }
}
