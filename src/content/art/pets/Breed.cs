/*
 * Describes a pet by form, three colours and size, and reads that from words, refusing unknown
 * forms and unreadable colours with an error that lists the forms.
 */
namespace Art;

public enum Kind
{
    Slime, Bunny, Fox, Cat, Bear, Chick, Turtle, Dragon, Shroom, Sprout, Ghost, Golem, Pig, Penguin, Sheep, Frog, Colossus, Egg,
}

/// <summary>
/// Compared by value, which lets Portrait use it as a cache key; colours compare as text, so
/// differently written equal colours count as different.
/// </summary>
public sealed record Breed(Kind Kind, string Main, string Belly, string Accent, float Size = 1)
{
    /// <summary>Form, coat, belly, accent and perhaps size, as the lists of figures write them.</summary>
    public static Breed Parse(IReadOnlyList<string> words) =>
        words.Count > 3 && Enum.TryParse<Kind>(words[0], ignoreCase: true, out var kind)
            && words.Skip(1).Take(3).All(colour => SkiaSharp.SKColor.TryParse(colour, out _))
            ? new(kind, words[1], words[2], words[3],
                words.Count > 4 ? float.Parse(words[4], System.Globalization.CultureInfo.InvariantCulture) : 1)
            : throw new InvalidDataException($"\"{string.Join(' ', words)}\" must be a form and three colours. There are the forms "
                + string.Join(' ', Enum.GetNames<Kind>()).ToLowerInvariant());
}
