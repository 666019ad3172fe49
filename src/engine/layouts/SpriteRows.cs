using System.Globalization;

namespace Engine;

/// <summary>Takes the images of a template by number.</summary>
public interface IImageSlots { void Put(int slot, Image image); }

/// <summary>A sprite for a numbered image, or (with a parent) an object to be copied below a node.</summary>
public sealed record SpriteRow(string List, int Slot, string Bundle, string Name, string? Parent = null,
    bool Flip = false, bool First = false);

/// <summary>On the root of a template: what its images show, in order.</summary>
public sealed class SpriteRows : Component, IImageSlots
{
    internal const string OwnList = ".";

    [Setting] public List<SpriteRow> Rows = [];

    [Setting] private List<Image?> _images = [];                           // of classes that number no images themselves

    /// <summary>The image of a row that belongs to no list of the controllers.</summary>
    public Image? Own(SpriteRow row) => row.List == OwnList ? _images.ElementAtOrDefault(row.Slot) : null;

    void IImageSlots.Put(int slot, Image image)
    {
        while (_images.Count <= slot)
            _images.Add(null);
        _images[slot] = image;
    }
}

internal static class SpriteText
{
    /// <summary>"uispr_public 1,3=btn_3 2=img_bg15-2" or "uispr_animation parent+object flip first".</summary>
    public static IEnumerable<SpriteRow> Read(string list, List<string> words, Origin at, List<string> errors)
    {
        var rows = new List<SpriteRow>();
        var bundle = words[0].Trim('"');
        foreach (var word in words.Skip(1))
        {
            if (word is "flip" or "first" && rows.Count > 0 && rows[^1].Parent != null)
                rows[^1] = word == "flip" ? rows[^1] with { Flip = true } : rows[^1] with { First = true };
            else if (word.IndexOf('=') is > 0 and var equals && Slots(word[..equals]) is { } slots)
                rows.AddRange(slots.Select(slot => new SpriteRow(list, slot, bundle, word[(equals + 1)..].Trim('"'))));
            else if (word.IndexOf('+') is > 0 and var plus)
                rows.Add(new(list, -1, bundle, word[(plus + 1)..].Trim('"'), word[..plus].Trim('"')));
            else
                errors.Add(at.Says($"\"{word}\" is neither slots=sprite nor parent+object"));
        }
        return rows;
    }

    /// <summary>"4", "4,9" or "100-150".</summary>
    public static List<int>? Slots(string text)
    {
        var slots = new List<int>();
        foreach (var part in text.Split(','))
        {
            var ends = part.Split('-');
            if (ends.Length > 2 || !int.TryParse(ends[0], NumberStyles.None, CultureInfo.InvariantCulture, out var first)
                || !int.TryParse(ends[^1], NumberStyles.None, CultureInfo.InvariantCulture, out var last) || last - first is < 0 or > 10000)
                return null;
            slots.AddRange(Enumerable.Range(first, last - first + 1));
        }
        return slots;
    }
}
