/*
 * Copies a node tree with the values of its components. Twinned makes the new tree, then Fill
 * walks both trees side by side and carries the fields over, and Forget removes the marks from the
 * template. Value decides for each field content whether it is shared, replaced by its counterpart
 * in the copy, or copied by Deep, which calls Value again for what lies inside.
 */
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>One deep copy of a template: first the nodes with empty components, then
/// the values, when all references have a target.</summary>
internal sealed class Copier
{
    private static readonly ConcurrentDictionary<Type, CopiedField[]> _records = [];

    private Dictionary<object, object>? _copied;                           // lists and objects that several fields share stay shared

    public Node Copy(Node template)
    {
        var copy = template.Twinned(this);
        Fill(template);
        Forget(template);
        return copy;
    }

    private void Fill(Node from)
    {
        var to = from.Twin!;
        // Components are paired by position, so both lists must have the same order; the shorter
        // one sets the end.
        for (var i = 0; i < to.Parts.Count && i < from.Parts.Count; i++)
            Fill(ComponentKind.Of(from.Parts[i].GetType()).Fields, from.Parts[i], to.Parts[i]);
        foreach (var child in from.Children)
            Fill(child);
    }

    private static void Forget(Node from)
    {
        (from.CopiedBy, from.Twin) = (null, null);
        foreach (var child in from.Children)
            Forget(child);
    }

    private void Fill(CopiedField[] fields, object from, object to)
    {
        foreach (var (field, plain) in fields)
            field.SetValue(to, plain ? field.GetValue(from) : Value(field.GetValue(from)));
    }

    /// <summary>
    /// A reference to a node inside the template becomes its twin, while one to a node outside
    /// still points to the same node.
    /// </summary>
    private object? Value(object? value) => value switch
    {
        null or string => value,
        Node node => node.CopiedBy == this ? node.Twin : node,
        Component part => Twin(part),
        _ => CopiedField.IsPlain(value.GetType()) ? value : Deep(value),
    };

    /// <summary>
    /// Finds the counterpart by its index in the node's Parts; a component no longer listed there
    /// is kept as it is.
    /// </summary>
    private Component Twin(Component part) =>
        part.Node is { } node && node.CopiedBy == this && node.Parts.IndexOf(part) is >= 0 and var index ? node.Twin!.Parts[index] : part;

    private object Deep(object value)
    {
        if (_copied != null && _copied.TryGetValue(value, out var known))
            return known;
        var type = value.GetType();
        if (value is Array array)
        {
            // Remembered before its items are copied, so an array that contains itself ends in the
            // lookup above and not in endless recursion. Clone copies the items as they are, which
            // is enough for plain ones.
            var copy = Remember(value, (Array)array.Clone());
            if (array.Rank == 1 && !CopiedField.IsPlain(type.GetElementType()!))
                for (var i = 0; i < array.Length; i++)
                    copy.SetValue(Value(array.GetValue(i)), i);
            return copy;
        }
        if (value is IList && type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
        {
            var copy = Remember(value, (IList)Activator.CreateInstance(type)!);
            foreach (var item in (IList)value)
                copy.Add(Value(item));
            return copy;
        }
        if (value is IDictionary table && type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>))
        {
            var copy = Remember(value, (IDictionary)Activator.CreateInstance(type)!);
            foreach (DictionaryEntry entry in table)
                copy.Add(Value(entry.Key)!, Value(entry.Value));
            return copy;
        }
        // Classes without the setting mark are shared between template and copy.
        if (!type.IsValueType && !type.IsDefined(typeof(SettingAttribute), inherit: true))
            return value;

        // A public constructor without parameters is run where there is one, so listener fields,
        // which Fill leaves out, hold what it gives them.
        var own = type.IsValueType || type.GetConstructor([]) == null ? RuntimeHelpers.GetUninitializedObject(type)
            : Activator.CreateInstance(type)!;
        // A boxed struct is a new object at every read, so remembering it would find nothing
        // again.
        if (!type.IsValueType)
            Remember(value, own);
        Fill(_records.GetOrAdd(type, static t => CopiedField.Of(t, typeof(object), all: true)), value, own);
        return own;
    }

    /// <summary>
    /// Compares by identity: two equal but separate lists stay two.
    /// </summary>
    private T Remember<T>(object original, T copy) where T : class
    {
        (_copied ??= new(ReferenceEqualityComparer.Instance))[original] = copy;
        return copy;
    }
}
