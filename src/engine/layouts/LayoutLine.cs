using System.Globalization;

namespace Engine;

/// <summary>Text of a file from a place, for whoever has to mend it.</summary>
internal readonly record struct Origin(string File, int Line)
{
    public string Says(string fault) => $"{File}:{Line}: {fault}";
}

/// <summary>One line of a layout file with what stands below it.</summary>
internal sealed class LayoutLine(Origin at, string kind)
{
    public static readonly string[] Anchors = ["c", "tl", "t", "tr", "l", "r", "bl", "b", "br"];

    public readonly Origin At = at;
    public readonly string Kind = kind;                                    // a word or class; ".", "+" and "delete" change what is there
    public string Name = "";                                               // "" = none
    public string File = "";                                               // of "use"
    public Vector2? Size, Place;
    public Vector4? Fill;                                                  // distance from the parent's edges: left, bottom, right, top
    public string Anchor = "";
    public List<string> Options = [];
    public List<LayoutLine> Children = [];
    public List<SpriteRow> Sprites = [];                                   // of a file's first line

    /// <summary>The name without what says how it is bound.</summary>
    public string Plain => Name.TrimStart('~').Replace("[]", "") is var name && name.LastIndexOf('.') is var dot ? name[(dot + 1)..] : "";

    public LayoutLine Copy()
    {
        var copy = (LayoutLine)MemberwiseClone();
        copy.Options = [.. Options];
        copy.Sprites = [.. Sprites];
        copy.Children = [.. Children.Select(c => c.Copy())];
        return copy;
    }

    public LayoutLine? Find(string name) => Plain == name ? this : Children.Select(c => c.Find(name)).FirstOrDefault(c => c != null);

    /// <summary>Takes the place and the options that another line gives anew.</summary>
    public void Take(LayoutLine change)
    {
        if (change.Size != null || change.Fill != null)
            (Size, Fill) = (change.Size, change.Fill);
        Place = change.Place ?? Place;
        if (change.Anchor.Length > 0)
            Anchor = change.Anchor;
        foreach (var option in change.Options)
        {
            if (option.Contains('=') && option.Split('=')[0] is var field)
                Options.RemoveAll(o => o.StartsWith(field + "=", StringComparison.Ordinal));
            else if (option[0] == '@' || IsSprite(option))
                Options.RemoveAll(o => IsSprite(o) || NumbersSameList(o, option));
            Options.Add(option);
        }
        Children.AddRange(change.Children);
    }

    /// <summary>"@3" and "@1,2" or a picture's own name, "@huanPi_Qe:3" and "@huanPi_Qe:1".</summary>
    private static bool NumbersSameList(string one, string other)
    {
        return one[0] == '@' && ListOf(one) == ListOf(other);

        static string ListOf(string option) => option[..(option.IndexOf(':') + 1)];
    }

    private static bool IsSprite(string option) => option.IndexOf('/') > 0 && option.IndexOfAny(['=', ':']) < 0;

    /// <summary>Reads what follows the kind: a name, then size, place and anchor, then options.</summary>
    public void Read(List<string> words, bool named)
    {
        var at = 0;
        if (named && at < words.Count && !IsOption(words[at]) && !IsSize(words[at]))
            Name = words[at++].Trim('"') is var name && name == "." ? "" : name;
        if (at < words.Count && IsSize(words[at]))
            ReadSize(words[at++]);
        if (at < words.Count && Numbers(words[at]) is [var x, var y])
        {
            Place = new(x, y);
            at++;
        }
        if (at < words.Count && Anchors.Contains(words[at]))
            Anchor = words[at++];
        Options.AddRange(words.Skip(at));
    }

    private static bool IsOption(string word) => word[0] == '@' || word[0] != '"' && word.AsSpan().IndexOfAny('=', ':', '/') >= 0;

    private static bool IsSize(string word) =>
        word == "fill" || word.StartsWith("fill=", StringComparison.Ordinal)
            || Numbers(word.Replace('x', ',')) is [_, _] && word.Contains('x');

    private void ReadSize(string word)
    {
        if (!word.StartsWith("fill", StringComparison.Ordinal))
            Size = Numbers(word.Replace('x', ',')) is [var width, var height] ? new(width, height) : null;
        else
            Fill = Numbers(word[(word.IndexOf('=') + 1)..]) is [var l, var b, var r, var t] ? new(l, b, r, t) : Vector4.Zero;
    }

    public static float[]? Numbers(string word)
    {
        var parts = word.Split(',');
        var numbers = new float[parts.Length];
        for (var i = 0; i < parts.Length; i++)
            if (!float.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                return null;
        return numbers;
    }
}
