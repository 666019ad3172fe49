/*
 * Connects the nodes of a layout with the public fields of the components around them, by
 * reflection. Bind climbs from a named node and offers it to each component through Take, which
 * walks the dotted name and stores the node, its box or one of its components. Finish fills
 * references that are still empty from the same node, and Check reports those a controller still
 * lacks, so it has to come after both. What doesn't fit is collected in errors with its place in
 * the layout instead of being thrown.
 */
using System.Reflection;

namespace Engine;

internal sealed partial class LayoutBuilder
{
    /// <summary>Gives a named node to the first component above it that has a free field for it, up to the nearest controller.</summary>
    private void Bind(Made made)
    {
        var name = made.Line.Kind == "+" ? "" : made.Line.Name;
        // Nameless nodes, those marked with ~ and those with nothing above them need no field, so
        // they are no error.
        if (name.Length == 0 || name[0] == '~' || made.Above == null)
            return;
        // "menu.rows[]" becomes the path menu, rows with many set: the node is added to a list or
        // array instead of filling a single field.
        var many = name.EndsWith("[]", StringComparison.Ordinal);
        var path = name.Replace("[]", "").Split('.');
        // Stays if no component has such a field. Take replaces it when a field is there but can't
        // hold the node, and the last such reason is reported.
        var fault = $"nothing takes the node {name}; ~{name} leaves it to code";
        for (var above = made.Above; above != null; above = above.Above)
        {
            foreach (var part in above.Parts)
                if (Take(part, path, many, made, ref fault))
                    return;
            // Checked after the components of this level were tried, so the controller itself can
            // still take the node, but nothing beyond it.
            if (above.Parts.Any(p => Layouts.IsController(p.GetType())))
                break;
        }
        errors.Add(made.Line.At.Says(fault));
    }

    private static bool Take(object owner, string[] path, bool many, Made made, ref string fault)
    {
        // All names but the last have to lead through plain class fields. Components are refused
        // here, as they belong to nodes and can't simply be created.
        for (var i = 0; i < path.Length - 1; i++)
        {
            if (owner.GetType().GetField(path[i]) is not { FieldType: { IsClass: true, IsAbstract: false } type } record
                || typeof(Component).IsAssignableFrom(type))
                return false;
            // Stored at once, so that the next node with the same beginning, such as menu.title
            // after menu.icon, finds the same object.
            if (record.GetValue(owner) is not { } value)
                record.SetValue(owner, value = Activator.CreateInstance(type)!);
            owner = value;
        }
        // Leaves the fault as it was, since a component without this field has nothing to say
        // about it.
        if (owner.GetType().GetField(path[^1]) is not { } field)
            return false;

        var (wanted, old) = (field.FieldType, field.GetValue(owner));
        var item = many ? ItemOf(wanted) : wanted;
        // A false answer doesn't end the search: Bind goes on to the next component, and the fault
        // counts only if none takes the node.
        if (item == null || PartFor(item, made) is not { } part)
            fault = $"{owner.GetType().Name}.{path[^1]} wants a {(item ?? wanted).Name}";
        else if (!many && old != null)
            fault = $"{owner.GetType().Name}.{path[^1]} has a node already";
        else
        {
            // An array can't grow, so Appended may return another object than the old one, and the
            // field has to be set each time.
            field.SetValue(owner, many ? Appended(old, wanted, item, part) : part);
            return true;
        }
        return false;
    }

    /// <summary>
    /// Null for whatever is neither an array nor exactly a List&lt;&gt;, which callers take to mean
    /// that it holds no items.
    /// </summary>
    internal static Type? ItemOf(Type type) =>
        type.IsArray ? type.GetElementType() : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>)
            ? type.GetGenericArguments()[0] : null;

    private static object Appended(object? old, Type type, Type item, object part)
    {
        if (!type.IsArray)
        {
            var list = (IList)(old ?? Activator.CreateInstance(type)!);
            list.Add(part);
            return list;
        }
        var before = (Array?)old;
        // Made with the item type known only at run time. Two entries give an array of three, with
        // the new one at index 2.
        var after = Array.CreateInstance(item, (before?.Length ?? 0) + 1);
        before?.CopyTo(after, 0);
        after.SetValue(part, after.Length - 1);
        return after;
    }

    /// <summary>The node, its box, or its component of a type.</summary>
    private static object? PartFor(Type type, Made made) =>
        type == typeof(Node) ? made.Node : type == typeof(Box) ? made.Node.Box : made.Parts.FirstOrDefault(type.IsInstanceOfType);

    /// <summary>
    /// The same kinds that PartFor can supply; CheckFields relies on this to tell which empty
    /// fields should have had a node.
    /// </summary>
    private static bool IsReference(Type type) => type == typeof(Node) || type == typeof(Box) || typeof(Component).IsAssignableFrom(type);

    /// <summary>References that are still empty find their component on the same node.</summary>
    private void Finish(Made made)
    {
        if (made.Line.Kind == "+")
            return;
        // Only fields declared outside the engine's assembly and not marked optional are filled,
        // and only while empty, so what Bind has set stays. A component is never given to itself;
        // of several that fit, the first is taken.
        foreach (var part in made.Parts.ToArray())
            foreach (var field in part.GetType().GetFields())
                if (field.DeclaringType!.Assembly != typeof(Node).Assembly && typeof(Component).IsAssignableFrom(field.FieldType)
                    && field.GetValue(part) == null
                    && field.GetCustomAttribute<OptionalAttribute>() == null
                    && made.Parts.FirstOrDefault(p => p != part && field.FieldType.IsInstanceOfType(p)) is { } own)
                    field.SetValue(part, own);
    }

    private void Check(Made made)
    {
        if (made.Line.Kind == "+")
            return;
        foreach (var part in made.Parts)
        {
            // Other components may have empty references without an error.
            if (Layouts.IsController(part.GetType()))
                CheckFields(part, made, part.GetType().Name);
            if (made.Line.Kind is "list" or "foldlist" && part is LayoutGroup)
                CheckList(part, made);
        }
    }

    private void CheckFields(object owner, Made made, string path)
    {
        foreach (var field in owner.GetType().GetFields())
        {
            if (field.GetCustomAttribute<OptionalAttribute>() != null || field.IsStatic)
                continue;
            var (type, value) = (field.FieldType, field.GetValue(owner));
            // A list counts as missing only while it is null.
            if (value == null && (IsReference(type) || ItemOf(type) is { } item && IsReference(item)))
                errors.Add(made.Line.At.Says($"{path}.{field.Name} has no node"));
            else if (IsRecord(type))
                CheckFields(value ?? Activator.CreateInstance(type)!, made, $"{path}.{field.Name}");
        }
    }

    /// <summary>A plain class of the game that groups widgets.</summary>
    internal static bool IsRecord(Type type) =>
        type is { IsClass: true, IsAbstract: false, IsGenericType: false, IsArray: false } && type != typeof(string)
            && type.Assembly != typeof(Node).Assembly && !type.Assembly.GetName().Name!.StartsWith("System", StringComparison.Ordinal)
        && !typeof(Component).IsAssignableFrom(type) && !typeof(Delegate).IsAssignableFrom(type) && type.GetConstructor([]) != null
        && type.GetFields().Any(f => IsReference(f.FieldType) || ItemOf(f.FieldType) is { } item && IsReference(item));

    private void CheckList(Component list, Made made)
    {
        // Found by name, as the kinds of list share no type here that declares it.
        if (list.GetType().GetField("cell") is { } cell && cell.GetValue(list) == null)
            errors.Add(made.Line.At.Says("the list has no cell"));
        // A pair is passed over if the list lacks one of its fields or has no template for it, so
        // a list without subCell gets no error for subCellSize.
        foreach (var (name, size) in new[] { ("cell", "cellSize"), ("subCell", "subCellSize") })
            if (list.GetType().GetField(size) is { } field && field.GetValue(list) is Vector2 given
                && list.GetType().GetField(name)?.GetValue(list) is Component template)
            {
                if (given == default)
                    errors.Add(made.Line.At.Says($"the list has no {size}"));
                // Check changes something here as well: the template takes on the size given in
                // the list and loses its own position.
                var box = template.Node.Box!;
                box.Pin(new(0, 1));
                box.SizeDelta = given;
                box.Position = default;
            }
    }
}
