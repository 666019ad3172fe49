namespace Client;

/// <summary>Pets of 1 to 5 stars are of the classes D to S; two kinds of rare species stand above them.</summary>
public static class PetClass
{
    private const int Rare = 6, Rarest = 7;
    private static readonly string[] s_letters = ["D", "C", "B", "A", "S", "SS", "SSR"];

    public static int Of(MonsterDefine? kind, PetInfo pet) => kind?.quality switch
    {
        1 => Rare,
        2 => Rarest,
        _ => (int)pet.petStar,
    };

    public static int Of(PetInfo pet) => Of(Common.m_Configs?.GetMonsterByID(pet.petId, null), pet);

    /// <summary>"Any pet" for class 0.</summary>
    public static string NameOf(int star) => star == 0 ? Text(80004) : Text(71078, s_letters.ElementAtOrDefault(star - 1) ?? "");

    public static Sprite? SpriteOf(int star) => UITool.GetLevelSprite(new() { quality = Math.Max(0, star - Rare + 1) }, star);
}
