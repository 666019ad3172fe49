using System.Collections.Concurrent;
using System.Reflection;

namespace Server;

/// <summary>Many requests say with the same words what a record keeps, and many answers repeat what was asked.</summary>
internal static class SameFields
{
    private sealed record Pair(PropertyInfo Has, PropertyInfo From, PropertyInfo To);

    private static readonly ConcurrentDictionary<(Type From, Type To), Pair[]> _pairs = [];

    /// <summary>Takes over every field that the other record sets and that has the same name and type here.</summary>
    public static T Take<T>(this T to, SprotoTypeBase from) where T : SprotoTypeBase
    {
        foreach (var pair in _pairs.GetOrAdd((from.GetType(), to.GetType()), Match))
        {
            if ((bool)pair.Has.GetValue(from)!)
                pair.To.SetValue(to, pair.From.GetValue(from));
        }

        return to;
    }

    private static Pair[] Match((Type From, Type To) types) =>
    [
        .. from field in types.From.GetProperties()
           let same = types.To.GetProperty(field.Name)
           let has = types.From.GetProperty("Has" + char.ToUpperInvariant(field.Name[0]) + field.Name[1..])
           where field.CanWrite && same?.PropertyType == field.PropertyType && has != null
           select new Pair(has, field, same),
    ];
}
