namespace Client;

/// <summary>The classes of pets, from D for one star to SSR.</summary>
public static class PetClass
{
    private const int Rare = 6;
    private static readonly string[] _letters = ["D", "C", "B", "A", "S", "SS", "SSR"];

    /// <summary>"Any pet" for class 0.</summary>
    public static string NameOf(int star) =>
        star == 0 ? Text(TextId.AnyPet) : Text(TextId.PetOfLevel, _letters.ElementAtOrDefault(star - 1) ?? "");

    public static Sprite? SpriteOf(int star) => UITool.GetLevelSprite(new() { quality = Math.Max(0, star - Rare + 1) }, star);
}
