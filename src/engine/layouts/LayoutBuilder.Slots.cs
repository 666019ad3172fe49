/*
 * Connects images to the numbered picture lists that components expose as fields. AddSlotLists
 * runs before the options and creates the missing list components; PutSlots runs after them and
 * works through _slots and _sprites. ListAbove finds the list that serves an image by climbing
 * from its line towards the root. SpriteRows keeps which bundle and sprite belong to a slot, so an
 * image and its row must carry the same list and number.
 */
using System.Reflection;

namespace Engine;

internal sealed partial class LayoutBuilder
{
    /// <summary>
    /// Reflection runs once per component type; later look-ups, in other builders too, reuse the
    /// array.
    /// </summary>
    private static readonly Dictionary<Type, FieldInfo[]> _slotFields = [];

    /// <summary>A list of numbered images comes with the class that has a field for it.</summary>
    private static void AddSlotLists(Made made)
    {
        // Iterates over a copy, because AddPart adds to the same node's parts. Testing for null
        // keeps a "+" line, which visits the node again, from adding a second list.
        foreach (var part in made.Node.Parts.ToArray())
            foreach (var field in FieldsForSlots(part))
                if (field.GetValue(part) == null)
                    field.SetValue(part, AddPart(made.Node, field.FieldType));
        if (made.Line.Sprites.Count > 0 && made.Node.Get<SpriteRows>() == null)
            made.Node.Add<SpriteRows>().Rows.AddRange(made.Line.Sprites);
    }

    /// <summary>
    /// A field qualifies when it is public and its type is both an IImageSlots and a Component,
    /// since AddSlotLists has to add it to the node.
    /// </summary>
    private static FieldInfo[] FieldsForSlots(Component part)
    {
        if (!_slotFields.TryGetValue(part.GetType(), out var fields))
            _slotFields[part.GetType()] = fields = [.. part.GetType().GetFields()
                .Where(f => typeof(IImageSlots).IsAssignableFrom(f.FieldType) && typeof(Component).IsAssignableFrom(f.FieldType))];
        return fields;
    }

    /// <summary>The nearest list above an image, of a name or any, with the component that owns it.</summary>
    private static (Component Owner, FieldInfo Field)? ListAbove(Made made, string name)
    {
        for (var above = made; above != null; above = above.Above)
            foreach (var part in above.Node.Parts)
                if (FieldsForSlots(part).FirstOrDefault(f => name.Length == 0 || f.Name == name) is { } field)
                    return (part, field);
        return null;
    }

    private void PutSlots()
    {
        // Highest slot in use for a list. Numbered slots are all placed first, so pictures without
        // a number can follow them: after slots 0 to 4 the next is 5, and an unused list starts at
        // -1 + 1 = 0.
        var taken = new Dictionary<object, int>();
        var filled = new HashSet<(object, int)>();
        foreach (var (made, name, slots) in _slots)
        {
            if (ListAbove(made, name) is not { } list || made.Node.Get<Image>() is not { } image)
            {
                errors.Add(made.Line.At.Says(made.Node.Get<Image>() == null ? "a slot needs an image"
                    : $"{_made[0].Line.Kind} has no place for numbered pictures: give it the field {Layouts.SlotField(name)}"));
                continue;
            }
            // Not null, as AddSlotLists has filled these fields before.
            var target = (IImageSlots)list.Field.GetValue(list.Owner)!;
            foreach (var slot in slots)
            {
                target.Put(slot, image);
                if (!filled.Add((target, slot)))
                    errors.Add(made.Line.At.Says($"slot {slot} has an image already, which would stay white"));
            }
            taken[target] = Math.Max(taken.GetValueOrDefault(target, -1), slots.Max());
        }
        foreach (var (made, bundle, sprite) in _sprites)
        {
            if (made.Node.Get<Image>() is not { } image)
            {
                errors.Add(made.Line.At.Says("a sprite needs an image"));
                continue;
            }
            // An image with both a number and a picture keeps its number, and the row of its first
            // slot is repainted. If no row exists for it, the image takes a new slot below.
            if (_slots.Find(s => s.Made == made) is { Slots: [var numbered, ..] } of && Repaint(made, of.List, numbered, bundle, sprite))
                continue;
            var list = ListAbove(made, "");
            // With no list above, the rows component on the root serves as the list itself, under
            // the name OwnList.
            var owner = list?.Owner.Node ?? _made[0].Node;
            var rows = owner.Get<SpriteRows>() ?? owner.Add<SpriteRows>();
            var target = list is { } found ? (IImageSlots)found.Field.GetValue(found.Owner)! : rows;
            var slot = taken[target] = taken.GetValueOrDefault(target, -1) + 1;
            target.Put(slot, image);
            rows.Rows.Add(new(list?.Field.Name ?? SpriteRows.OwnList, slot, bundle, sprite));
        }
    }

    /// <summary>What a button is for decides over the picture of its number.</summary>
    private static bool Repaint(Made made, string list, int slot, string bundle, string sprite)
    {
        // Changes the nearest matching row that has no Parent and leaves the sprites of the layout
        // lines as they were read.
        for (var above = made; above != null; above = above.Above)
        {
            if (above.Node.Get<SpriteRows>()?.Rows is not { } rows
                || rows.FindIndex(r => r.Parent == null && r.List == list && r.Slot == slot) is not (>= 0 and var row))
                continue;
            rows[row] = rows[row] with { Bundle = bundle, Name = sprite };
            return true;
        }

        return false;
    }
}
