/*
 * Makes deep copies of records by reflection. Of looks up a copier for the value's runtime type,
 * and CopierOf builds it once: shared types come back as they are, lists and dictionaries are
 * rebuilt, and other objects are cloned and then have their inner parts copied through Of again.
 * What IsShared names is where this descent stops. Records should form a tree, as one that is
 * reached twice is copied twice.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Server;

/// <summary>
/// Copies of what is kept, down to the last record, for whoever reads them without the world's lock.
/// Texts and bytes are never changed in place, so both have the same.
/// </summary>
internal static class Copies
{
    /// <summary>
    /// DeclaredOnly leaves out inherited fields, so FieldsOf climbs through the base types itself
    /// and meets each field once.
    /// </summary>
    private const BindingFlags Any =
        BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// MemberwiseClone is protected, so it is reached by reflection; as a delegate it takes the
    /// object to clone as its argument.
    /// </summary>
    private static readonly Func<object, object> _alike =
        typeof(object).GetMethod(nameof(MemberwiseClone), Any)!.CreateDelegate<Func<object, object>>();
    private static readonly ConcurrentDictionary<Type, Func<object, object>> _copiers = [];

    /// <summary>
    /// Goes by the runtime type, so a derived record in a field of its base type keeps all its
    /// fields.
    /// </summary>
    public static object Of(object value) => _copiers.GetOrAdd(value.GetType(), CopierOf)(value);

    private static Func<object, object> CopierOf(Type type)
    {
        if (IsShared(type))
            return value => value;
        if (type.IsArray)
            return value => ((Array)value).Clone();
        if (type.IsGenericType && type.GetGenericTypeDefinition() is var kind && (kind == typeof(List<>) || kind == typeof(Dictionary<,>)))
            return typeof(Copies).GetMethod(kind == typeof(List<>) ? nameof(ListOf) : nameof(MapOf),
                Any)!.MakeGenericMethod(type.GetGenericArguments()).CreateDelegate<Func<object, object>>();

        // Picked once for each type. Fields left out here are right already after the shallow
        // clone.
        var inner = FieldsOf(type).Where(field => !IsShared(field.FieldType)).ToArray();
        return value =>
        {
            var copy = _alike(value);
            foreach (var field in inner)
            {
                // A null part needs nothing, since the clone holds null there too.
                if (field.GetValue(value) is { } part)
                    field.SetValue(copy, Of(part));
            }

            return copy;
        };
    }

    private static object ListOf<T>(object value)
    {
        var list = new List<T>((List<T>)value);
        // Plain parts skip the loop, as the new list has them already. Null parts stay null.
        for (var i = 0; i < list.Count && !IsPlain<T>.Value; i++)
            list[i] = list[i] is { } part ? (T)Of(part) : list[i];
        return list;
    }

    private static object MapOf<K, T>(object value) where K : notnull
    {
        var map = (Dictionary<K, T>)value;
        if (IsPlain<T>.Value)
            return new Dictionary<K, T>(map);
        var copy = new Dictionary<K, T>(map.Count);
        // Keys are taken over as they are; only the values are copied.
        foreach (var (key, part) in map)
            copy.Add(key, part == null ? part : (T)Of(part));
        return copy;
    }

    private static IEnumerable<FieldInfo> FieldsOf(Type? type) =>
        type == null ? [] : type.GetFields(Any).Where(field => !field.IsStatic).Concat(FieldsOf(type.BaseType));

    /// <summary>Players, battles and the like may be pointed at, but belong to no record.</summary>
    private static bool IsShared(Type type) =>
        type.IsPrimitive || type.IsEnum || type == typeof(string) || type == typeof(byte[]) || type.IsAssignableTo(typeof(Delegate))
        || type == typeof(Player) || type == typeof(Fight) || type == typeof(World) || type.IsAssignableTo(typeof(Topic))
        || type.IsValueType && FieldsOf(type).All(field => IsShared(field.FieldType));

    /// <summary>
    /// Works the answer out once for each T, so lists and maps don't ask IsShared at every copy.
    /// </summary>
    private static class IsPlain<T>
    {
        public static readonly bool Value = IsShared(typeof(T));
    }
}
