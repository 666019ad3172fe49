/*
 * Describes how a figure looks, apart from its pose: Person.Build reads the colours as hex
 * strings, picks shapes by the enums, and adds a cape only where Cape isn't null.
 */
namespace Art;

public enum Hair { Short, Spiky, Bob, Long, Tails, Pony, Bun, Bald }
public enum Clothes { Tunic, Robe, Armor, Dress, Coat }
public enum Hat { None, Wizard, Straw, Band, Crown, Helm, Hood, Ears, Cap, Chef, Wreath }
public enum Tool { None, Sword, Staff, Axe, Bow, Spear, Book, Basket, Hammer, Rod, Lute }

public sealed record Look(string Skin, string HairColor, Hair Hair, Clothes Outfit, string Main, string Second, string Trim,
    string Eye = "#5b3a24", Hat Hat = Hat.None, Tool Tool = Tool.None, string? Cape = null, string HatColor = "#6b4bb0",
    bool Girl = false, bool Beard = false);
