namespace Art;

public enum Kind
{
    Slime, Bunny, Fox, Cat, Bear, Chick, Turtle, Dragon, Shroom, Sprout, Ghost, Golem, Pig, Penguin, Sheep, Frog, Colossus, Egg,
}

public sealed record Breed(Kind Kind, string Main, string Belly, string Accent, float Size = 1)
{
    /// <summary>Form, coat, belly, accent and perhaps size, as the lists of figures write them.</summary>
    public static Breed Parse(IReadOnlyList<string> words) =>
        new(Enum.Parse<Kind>(words[0], ignoreCase: true), words[1], words[2], words[3],
            words.Count > 4 ? float.Parse(words[4], System.Globalization.CultureInfo.InvariantCulture) : 1);
}

public static class Pets
{
    /// <summary>One of each kind, in the order of the kinds.</summary>
    public static readonly Breed[] All =
    [
        new(Kind.Slime, "#58c8f0", "#d8f6ff", "#6cc04a"), new(Kind.Bunny, "#fff1e4", "#ffffff", "#ffa9b8"),
        new(Kind.Fox, "#f58a3c", "#fff4e2", "#5a3426"), new(Kind.Cat, "#f7b55a", "#fff6e6", "#c9762e"),
        new(Kind.Bear, "#f6f4f0", "#ffffff", "#3c3a44"), new(Kind.Chick, "#ffd84a", "#fff2b0", "#ff8a3a"),
        new(Kind.Turtle, "#8ed06a", "#f6eec0", "#4aa0a8"), new(Kind.Dragon, "#e8574a", "#ffe6a8", "#ffb83c"),
        new(Kind.Shroom, "#e8483f", "#fff2dc", "#b98a5a"), new(Kind.Sprout, "#fbe3a0", "#fff6d8", "#6cc04a"),
        new(Kind.Ghost, "#c8b8ff", "#f0eaff", "#9a7cf0"), new(Kind.Golem, "#a8a49c", "#ffe9b0", "#86b84a"),
        new(Kind.Pig, "#ffb6b8", "#ffd8d8", "#f58a94"), new(Kind.Penguin, "#4a6ab0", "#ffffff", "#ffa53a"),
        new(Kind.Sheep, "#fffaf0", "#ffe0c0", "#5a4a48"), new(Kind.Frog, "#7cc84a", "#f4f6c0", "#5aa83a"),
    ];
}
