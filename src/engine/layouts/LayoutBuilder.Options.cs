/*
 * Turns the options of a layout line into state on the components of its node. SetOptions passes
 * an option to SetOption, which picks a handler by testing for separators in a fixed order. A
 * handler returns null on success and otherwise the fault text, which SetOptions adds to errors
 * with the line's origin. Pictures and slot numbers are just noted in _sprites and _slots: Tint
 * reads them to learn what lies under a text, and PutSlots wires them to images. Both therefore
 * need SetOptions to have run for the whole tree.
 */
namespace Engine;

internal sealed partial class LayoutBuilder
{
    /// <summary>Narrower boxes only say where their text begins, or grow with it.</summary>
    private const int LeastRoom = 40;

    /// <summary>
    /// An empty List stands for the nearest list above, whatever its field is called.
    /// </summary>
    private readonly List<(Made Made, string List, List<int> Slots)> _slots = [];
    /// <summary>
    /// Pictures that came without a number, from "bundle/sprite" or "look". PutSlots gives them
    /// one.
    /// </summary>
    private readonly List<(Made Made, string Bundle, string Sprite)> _sprites = [];

    /// <summary>
    /// The defaults come before the options, so that an option can override them. A "+" line shares
    /// its node with the line above it and skips them, or it would undo what that line's options
    /// have set.
    /// </summary>
    private void SetOptions(Made made)
    {
        var line = made.Line;
        if (line.Kind != "+" && made.Node.Get<Label>() is { } text)
            Prepare(text, line);
        if (line.Kind != "+" && made.Node.Get<Image>() is { } picture)
            picture.Mode = ImageMode.Sliced;
        foreach (var option in line.Options)
            if (SetOption(made, option) is { } fault)
                errors.Add(line.At.Says(fault));

        // Has to follow the options, since the labels it adds to a field depend on
        // TextField.Lines, which an option may set.
        Complete(made);
        // The look-up in _sprites is needed for "look", whose option text shows no picture by
        // itself.
        var drawn = line.Options.Exists(o => o[0] == '@' || o.StartsWith("color", StringComparison.OrdinalIgnoreCase))
            || _sprites.Exists(s => s.Made == made);
        if (!drawn && made.Node.Get<Image>() is { } image)
            image.Bare = true;
    }

    /// <summary>Text follows its anchor, and wraps where its box has room for two lines. A single line is set smaller before it runs over
    /// its neighbours, and what is typed moves aside.</summary>
    private static void Prepare(Label label, LayoutLine line)
    {
        // A filled text is centred even if its line names an anchor.
        label.Across = line.Fill != null ? Align.Middle
            : line.Anchor switch { "l" or "tl" or "bl" => Align.Start, "r" or "tr" or "br" => Align.End, _ => Align.Middle };
        // A parent stands before its children in _made, so the field's own options, Lines among
        // them, are already set here.
        var isTyped = label.Node.Name == "Label" && label.Node.Parent?.Get<TextField>() is { Lines: false };
        // Without a Size the comparison with null is false, so a text with neither size nor fill
        // does not wrap.
        label.Wrap = !isTyped && (line.Fill != null || line.Size?.Y >= 2 * TextLayout.Pitch * 18);
        label.Shrinks = !isTyped && !label.Wrap && line.Size?.X >= LeastRoom;
    }

    /// <summary>Colours text by what lies under it.</summary>
    private void Tint(Made made)
    {
        // Has to come after SetOptions for all lines, because SpriteOf looks through what they
        // noted.
        if (made.Line.Kind == "+" || made.Node.Get<Label>() is not { } label)
            return;
        var ground = made.Above;
        while (ground != null && SpriteOf(ground) == null)                  // a bare button only takes clicks
            ground = ground.Above;
        // Matches by prefix and ignores case, so "wrap=false" counts as a word about wrapping just
        // as "wrap" does.
        bool Has(string option) => made.Line.Options.Exists(o => o.StartsWith(option, StringComparison.OrdinalIgnoreCase));
        var picture = ground == null ? null : SpriteOf(ground);
        // The hint of a field is known by its node name "Hint" and by standing directly below the
        // field.
        var field = made.Node.Name == "Hint" ? made.Above?.Node.Get<TextField>() : null;
        TextLook.On(picture).Apply(label, Has("size="), Has("color="), Has("wrap") || Has("bold") || field != null);
        if (field != null)
            Match(field, label, Has("color="));
        // Ornaments go to a title that fills its parent and lies on the title bar picture. With no
        // picture below it, the comparison with true fails and the method ends here.
        if (made.Line.Fill == null || picture?.Contains(TextLook.TitleBar, StringComparison.OrdinalIgnoreCase) != true)
            return;
        var ornaments = Stretched("Ornaments", made.Node).Add<TitleOrnaments>();
        (ornaments.Color, ornaments.HitTarget) = (Color.Rgb(0xFFE8A8), false);
    }

    /// <summary>What a field asks for is as large as what is typed, and paler.</summary>
    private static void Match(TextField field, Label hint, bool isColored)
    {
        if (!isColored)
            hint.Color = _hint;
        field.Label?.Style.Size = hint.Style.Size;
    }

    /// <summary>
    /// A sprite noted for the line itself wins over its slot number. For a number, the search
    /// climbs from the line to the nearest one whose sprite rows hold that list and slot, so the
    /// rows of a shared cell come before those of the window around it. Null means that no picture
    /// is known.
    /// </summary>
    private string? SpriteOf(Made made)
    {
        if (_sprites.Find(s => s.Made == made).Sprite is { } named)
            return named;
        foreach (var (owner, list, slots) in _slots)
            if (owner == made)
                for (var above = made; above != null; above = above.Above)
                    if (above.Line.Sprites.Find(s => s.List == list && slots.Contains(s.Slot)) is { } row)
                        return row.Name;
        return null;
    }

    /// <summary>What is wrong with it, or none.</summary>
    private string? SetOption(Made made, string option)
    {
        if (option[0] == '@')
            return NoteSlots(made, option[1..]);
        // LayoutFile.Words leaves the quotes in a word, so they come off here: text="Two words"
        // gives Two words.
        if (option.IndexOf('=') is > 0 and var equals)
            return SetField(made, option[..equals], option[(equals + 1)..].Trim('"'));
        if (option.IndexOf(':') is > 0 and var colon)
            return Refer(made, option[..colon], option[(colon + 1)..]);
        if (option.IndexOf('/') is > 0 and var slash)
        {
            _sprites.Add((made, option[..slash], option[(slash + 1)..]));
            return null;
        }
        switch (option)
        {
            case "hidden":
                made.Node.Active = false;
                return null;
            case "nohit":
                // Reaches the graphics the node has now, not those of its children nor those that
                // Complete adds below it afterwards.
                foreach (var graphic in made.Node.Parts.OfType<Graphic>())
                    graphic.HitTarget = false;
                return null;
            default:
                // A bare word is short for "=true", so "bold" ends up as SetField(made, "bold",
                // "true").
                return SetField(made, option, "true");
        }
    }

    private string? SetField(Made made, string field, string value)
    {
        // On an ordinary line text, size, wrap and bold belong to the label or field and are not
        // looked up on components. A component with a field of such a name is reached through its
        // "+" line.
        if (made.Line.Kind != "+" && SetReserved(made.Node, field, value) is { } done)
            return done.Length == 0 ? null : done;
        // Elsewhere than on the root or a "+" line, "unused" is looked up like an ordinary field
        // name.
        if (field == "unused" && (made.Above == null || made.Line.Kind == "+"))
            return NoteUnused(made, value);
        if (field == "Clips")
            return SetClips(made, value);
        if (field == "look")
            return SetLook(made, value);
        // The first component that accepts the field ends the search. A "+" line considers just
        // the component it added, though the node may carry others with the same field.
        foreach (var part in made.Parts)
            if (made.Line.Kind != "+" || part.GetType().Name == made.Line.Name)
                try
                {
                    if (Fields.Set(part, field, value))
                        return null;
                }
                catch (FormatException e)
                {
                    return e.Message;
                }
        return $"no component of the node has a field {field}";
    }

    /// <summary>
    /// Ends in the same entry as a "bundle/sprite" option, so PutSlots treats both alike. An
    /// unknown purpose is answered with the sorted list of known ones.
    /// </summary>
    private string? SetLook(Made made, string purpose)
    {
        if (!Layouts.Looks.TryGetValue(purpose, out var picture))
            return $"\"{purpose}\" is no look; there are {string.Join(", ", Layouts.Looks.Keys.Order())}";
        _sprites.Add((made, picture.Bundle, picture.Sprite));
        return null;
    }

    /// <summary>Key frames stand in a file of their own beside the layout.</summary>
    private string? SetClips(Made made, string name)
    {
        try
        {
            // Parsed once; the animators and skeletons of the node get the same result.
            var clips = Clip.Parse(other(name + ".clips"));
            foreach (var part in made.Parts)
                if (part is Animator animator)
                    animator.Clips = clips;
                else if (part is Skeleton skeleton)
                    skeleton.Clips = clips;
            return null;
        }
        catch (IOException)
        {
            return $"there is no file {name}.clips";
        }
        catch (FormatException e)
        {
            return $"{name}.clips, {e.Message}";
        }
    }

    /// <summary>"" = set, none = not one of these words, else the fault.</summary>
    private static string? SetReserved(Node node, string field, string value)
    {
        if (field is not ("text" or "size" or "wrap" or "bold"))
            return null;
        // On an input field the text is what has been typed, so it goes to the field and not to a
        // label.
        if (field == "text" && node.Get<TextField>() is { } input)
        {
            input.Text = value;
            return "";
        }
        if (node.Get<Label>() is not { } label)
            return $"{field} needs a text";
        // A layout line cannot hold a line break, so the two characters \n stand for one. A size
        // that is not a single positive number keeps the old size, and either value of wrap turns
        // shrinking off.
        if (field == "text")
            label.Text = value.Replace("\\n", "\n");
        else if (field == "size")
            label.Style.Size = LayoutLine.Numbers(value) is [> 0 and var size] ? size : label.Style.Size;
        else if (field == "wrap")
            (label.Wrap, label.Shrinks) = (value != "false", false);
        else
            label.Style.Bold = value != "false";
        return "";
    }

    /// <summary>Parts that several windows share may give their nodes the same names.</summary>
    private Made? Nearest(Node from, string name)
    {
        // One match is taken wherever it stands. Among several, the search widens from the parent
        // outwards until an ancestor contains one: with an "Icon" in each of two cells, a line in
        // the second cell gets its own. If none is found that way, the first in file order is
        // used.
        var named = _made.FindAll(m => m.Line.Plain == name);
        for (var around = from.Parent; around != null && named.Count > 1; around = around.Parent)
        {
            if (named.Find(m => IsIn(m.Node, around)) is { } near)
                return near;
        }

        return named.FirstOrDefault();

        static bool IsIn(Node? node, Node around)
        {
            while (node != null && node != around)
                node = node.Parent;
            return node != null;
        }
    }

    /// <summary>
    /// Sets a field of a component to a part of another node. All nodes exist before options are
    /// read, so the path may name one further down the file.
    /// </summary>
    private string? Refer(Made made, string field, string path)
    {
        // The first step is sought below the node itself, then by Nearest; the rest is sought
        // below that start. For "Panel/Row/Icon" these are "Panel" and "Row/Icon".
        var named = path.Split('/')[0];
        var start = _made.Find(m => m.Node == made.Node.Find(named)) ?? Nearest(made.Node, named);
        var node = path.Contains('/') ? start?.Node.Find(path[(named.Length + 1)..]) : start?.Node;
        if (node == null)
            return $"there is no node {path}";
        // A node without a line of its own, such as one that Complete added, gets a passing entry
        // that is not kept in _made.
        var target = _made.Find(m => m.Node == node) ?? new Made(made.Line, node, node, null);
        foreach (var part in made.Parts)
            if (part.GetType().GetField(field) is { } info)
            {
                if (PartFor(info.FieldType, target) is not { } value)
                    return $"{path} has no {info.FieldType.Name}";
                info.SetValue(part, value);
                return null;
            }
        return $"no component of the node has a field {field}";
    }

    private string? NoteSlots(Made made, string text)
    {
        var colon = text.IndexOf(':');
        if (SpriteText.Slots(text[(colon + 1)..]) is not { } slots)
            return $"\"@{text}\" names no slots";
        _slots.Add((made, colon < 0 ? "" : text[..colon], slots));
        return null;
    }

    /// <summary>
    /// Slots that rows name and the layout does not show all hold one hidden image. On a line "+ Class" they are those of its own list.
    /// </summary>
    private string? NoteUnused(Made made, string text)
    {
        if (SpriteText.Slots(text) is not { } slots)
            return $"\"{text}\" names no slots";
        // For a "+" line the list is pinned to the first slot field of its component, as a nearer
        // search by empty name could end at another component of the node.
        var part = made.Line.Kind == "+" ? made.Parts.FirstOrDefault(p => p.GetType().Name == made.Line.Name) : null;
        var list = part == null ? "" : FieldsForSlots(part).FirstOrDefault()?.Name ?? "";
        var node = new Node("unused", made.Inside) { Active = false };
        node.Add<Image>();
        // The entry has made as its Above, so ListAbove climbs from the hidden node into the
        // layout. It stays out of _made, which Build is enumerating at this moment and which must
        // not change meanwhile.
        _slots.Add((new(made.Line, node, node, made), list, slots));
        return null;
    }
}
