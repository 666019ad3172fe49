using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace SprotoType;

/// <summary>An empty list doesn't travel, and whoever merges a record keeps the list that he
/// had. So a blank entry says that nothing is left in it.</summary>
public static class Emptied
{
    private static readonly ConcurrentDictionary<Type, PropertyInfo[]> _lists = [];

    /// <summary>The record itself, or a copy with blank entries in its empty lists.</summary>
    public static T Mark<T>(T record) where T : SprotoTypeBase, new()
    {
        var empty = Array.FindAll(ListsOf(typeof(T)), list => list.GetValue(record) is ICollection { Count: 0 });
        if (empty.Length == 0)
            return record;
        var copy = new T();
        copy.decode(record.encode());
        foreach (var list in empty)
        {
            var blank = Activator.CreateInstance(list.PropertyType)!;
            var entry = Activator.CreateInstance(list.PropertyType.GenericTypeArguments[^1])!;
            if (blank is IDictionary map)
                map[0L] = entry;
            else
                ((IList)blank).Add(entry);
            list.SetValue(copy, blank);
        }

        return copy;
    }

    /// <summary>Takes blank entries out again once the record has been merged.</summary>
    public static void Clear<T>(T record) where T : SprotoTypeBase
    {
        foreach (var list in ListsOf(typeof(T)))
        {
            if (list.GetValue(record) is ICollection { Count: 1 } entries
                && IsBlank((entries is IDictionary map ? map.Values : entries).Cast<object>().Single()))
                list.SetValue(record, Activator.CreateInstance(list.PropertyType));
        }
    }

    private static bool IsBlank(object entry) =>
        entry is 0L || entry is SprotoTypeBase record && record.encode().AsSpan().SequenceEqual(new byte[2]);

    private static PropertyInfo[] ListsOf(Type type) => _lists.GetOrAdd(type, type =>
    [
        .. type.GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
            .Where(list => list.CanWrite && list.PropertyType.IsGenericType && list.PropertyType.GenericTypeArguments[^1] is var entry
                && (entry == typeof(long) || entry.IsSubclassOf(typeof(SprotoTypeBase)))),
    ]);
}
