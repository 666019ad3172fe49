/*
 * Finds the fields of a controller or component that need a node in its layout, and decides what
 * each one is. Of walks the class and its bases, Read unfolds records and list types, and KindOf
 * sorts by type first and then by the words left after SubjectOf has cut the name. A null kind
 * leaves the field out. For components it has no other rule for, KindOf calls Of again and judges
 * them by the fields inside.
 */
using System.Reflection;

namespace Engine;

/// <summary>
/// Close, Paragraph and Mark differ from Button, Text and Image only by the field's name. Tab,
/// Parts and Other are told apart by the fields a component holds.
/// </summary>
internal enum DraftKind
{
    Close, Button, Tab, Toggle, Text, Paragraph, Image, Mark, Figure, Input, Slider, Bar, Scroll, List, Controller, Place, Parts, Other,
}

/// <summary>A field of a controller that wants a node, and what sort of thing would stand there.</summary>
internal sealed record DraftField(string Name, Type Type, DraftKind Kind, bool Many, FieldInfo Info)
{
    /// <summary>
    /// Matched against the whole core, unlike the marks below: "txtDesc" is a paragraph,
    /// "txtItemDesc" a plain text.
    /// </summary>
    private static readonly string[] _long =
        ["content", "info", "des", "desc", "tips", "tip", "explain", "detail", "details", "message", "msg", "notice", "tishi"];
    /// <summary>
    /// Matched at the start or end of the core, with no regard for word borders: "imgRedDot"
    /// matches, and so does "imgUser" through "use". Short additions catch many names.
    /// </summary>
    private static readonly string[] _marks = ["select", "gou", "lock", "red", "mark", "new", "dot", "suo", "choose", "check", "light",
        "arrow", "jiantou", "use", "bind", "mask"];

    /// <summary>The name without the short word for its kind: "btnBuyAll" is "BuyAll", "leftBtn" is "left".</summary>
    public string Subject { get; } = SubjectOf(Name);

    /// <summary>
    /// Lower case for comparing with word lists; captions use Subject, whose capitals separate the
    /// words.
    /// </summary>
    public string Core => Subject.ToLowerInvariant();

    /// <summary>In the order of the class, those of its bases first.</summary>
    public static List<DraftField> Of(Type type)
    {
        var fields = new List<DraftField>();
        // Stops at the first type from the assembly of Node, so fields of the engine's own classes
        // are not listed. Each base goes in front of what was read before, and sorting by metadata
        // token gives declaration order, which GetFields does not promise.
        for (var owner = type; owner != null && owner.Assembly != typeof(Node).Assembly; owner = owner.BaseType)
            fields.InsertRange(0,
                owner.GetFields(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly).OrderBy(f => f.MetadataToken)
                    .SelectMany(f => Read(f, "")));
        return fields;
    }

    private static IEnumerable<DraftField> Read(FieldInfo info, string prefix)
    {
        // For a list the kind is judged by the type of its items, and Many records that it was a
        // list.
        var item = LayoutBuilder.ItemOf(info.FieldType);
        var type = item ?? info.FieldType;
        if (typeof(IImageSlots).IsAssignableFrom(type))
            yield break;
        // Records are unfolded one level deep, and only when they are not in a list. A field
        // btnBuy in a record field view is named "view.btnBuy".
        if (item == null && prefix.Length == 0 && LayoutBuilder.IsRecord(type))
        {
            foreach (var inner in type.GetFields(BindingFlags.Public | BindingFlags.Instance).SelectMany(f => Read(f, info.Name + ".")))
                yield return inner;
            yield break;
        }
        // The name keeps its prefix for the layout, while the kind is judged by the field's own
        // name.
        if (KindOf(info, type) is { } kind)
            yield return new(prefix + info.Name, type, kind, item != null, info);
    }

    /// <summary>
    /// The order of tests matters, as the first match wins. Tests with == take that exact type
    /// only; subclasses go on to the tests below.
    /// </summary>
    private static DraftKind? KindOf(FieldInfo info, Type type)
    {
        var core = SubjectOf(info.Name).ToLowerInvariant();
        // Optional drops places, controllers and components without a rule of their own. Buttons,
        // toggles, texts, images, inputs, bars, scroll views and lists stay even when optional.
        var optional = info.GetCustomAttribute<OptionalAttribute>() != null;
        if (type == typeof(Node) || type == typeof(Box))
            return optional ? null : DraftKind.Place;
        if (!typeof(Component).IsAssignableFrom(type))
            return null;
        if (typeof(Button).IsAssignableFrom(type))
            return core is "close" or "guanbi" ? DraftKind.Close : DraftKind.Button;
        if (typeof(Toggle).IsAssignableFrom(type))
            return DraftKind.Toggle;
        if (type == typeof(Label))
            return _long.Contains(core) ? DraftKind.Paragraph : DraftKind.Text;
        if (type == typeof(Image) || type == typeof(Graphic) || type == typeof(SpriteView))
            return _marks.Any(m => core.StartsWith(m, StringComparison.Ordinal) || core.EndsWith(m, StringComparison.Ordinal))
                ? DraftKind.Mark : DraftKind.Image;
        if (type == typeof(RawImage))
            return DraftKind.Figure;
        if (typeof(TextField).IsAssignableFrom(type))
            return DraftKind.Input;
        if (typeof(ScrollBar).IsAssignableFrom(type))
            return DraftKind.Bar;
        if (typeof(Slider).IsAssignableFrom(type))
            return DraftKind.Slider;
        if (typeof(ScrollView).IsAssignableFrom(type))
            return DraftKind.Scroll;
        // A layout group with a public field named "cell" is a list; without one it is just a
        // place to put things.
        if (typeof(LayoutGroup).IsAssignableFrom(type))
            return type.GetField("cell") != null ? DraftKind.List : optional ? null : DraftKind.Place;
        // Tested before the component is opened up below, so a nested controller stays one node
        // and its fields are not drawn here.
        if (Layouts.IsController(type))
            return optional ? null : DraftKind.Controller;
        if (optional)
            return null;
        var parts = Of(type);
        // Draft.Tab looks up both the toggle and the text without a check, so Tab must keep
        // requiring the two. Components with no usable fields end as Other.
        return parts.Exists(p => p.Kind == DraftKind.Toggle) && parts.Exists(p => p.Kind is DraftKind.Text or DraftKind.Paragraph)
            ? DraftKind.Tab : parts.Count > 0 ? DraftKind.Parts : DraftKind.Other;
    }

    private static string SubjectOf(string name)
    {
        string[] kinds = ["button", "toggle", "text", "image", "input", "btn", "tog", "txt", "tex", "img", "tab", "go"];
        // Drops the prefix of a record. Without a dot LastIndexOf gives -1, and the cut starts at
        // 0.
        name = name[(name.LastIndexOf('.') + 1)..];
        if (name.StartsWith("m_", StringComparison.Ordinal))
            name = name[2..];
        else if (name.Length > 2 && name[0] == 'm' && char.IsUpper(name[1]))
            name = name[1..];
        // The word must be followed by something other than a lower-case letter, so "goldText"
        // does not lose "go". A name that is nothing but the word, like "btn", stays whole.
        var start = kinds.FirstOrDefault(k => name.Length > k.Length && name.StartsWith(k, StringComparison.OrdinalIgnoreCase)
            && !char.IsLower(name[k.Length]));
        name = name[(start?.Length ?? 0)..];
        // At the end the word must start with a capital: "leftBtn" becomes "left", but "cargo"
        // keeps its "go". It works on what the first cut left, so "btnBuyImg" becomes "Buy".
        var end = kinds.FirstOrDefault(k => name.Length > k.Length && name.EndsWith(k, StringComparison.OrdinalIgnoreCase)
            && char.IsUpper(name[^k.Length]));
        return name[..^(end?.Length ?? 0)];
    }
}
