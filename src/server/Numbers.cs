using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Server;

/// <summary>What a client may send as a number, how many of them, and how much text. Rules multiply, add up and narrow numbers,
/// so none may come near the end of what they count with.</summary>
internal static class Numbers
{
    private const long Most = int.MaxValue, MostMoney = 9_999_999_999;

    /// <summary>In a list. Nobody owns so many things, or goes so far at once.</summary>
    private const int MostEntries = 1000;

    /// <summary>In a text. What is kept of it has to fit into one message with everything else about a role.</summary>
    private const int MostLetters = 4000;

    /// <summary>Prices may be larger, and clocks count in smaller steps.</summary>
    private static readonly Dictionary<string, long> s_larger =
        new() { ["realPrice"] = MostMoney, ["price"] = MostMoney, ["goodsPrice"] = MostMoney, ["clientTime"] = long.MaxValue };

    private static readonly ConcurrentDictionary<Type, (PropertyInfo Field, long Most)[]> s_fields = [];

    /// <summary>The first field that is out of bounds, also in records inside of it; none if all is well.</summary>
    public static string? Excess(SprotoTypeBase record)
    {
        foreach (var (field, most) in s_fields.GetOrAdd(record.GetType(), FieldsOf))
        {
            if (!IsFine(field.GetValue(record), most))
                return $"{record.GetType()}.{field.Name}";
        }

        return null;
    }

    private static bool IsFine(object? value, long most) => value switch
    {
        long number => number >= -Most && number <= most,
        SprotoTypeBase record => Excess(record) == null,
        string text => text.Length <= MostLetters,
        byte[] => true,
        ICollection { Count: > MostEntries } => false,
        IDictionary map => map.Values.Cast<object?>().All(entry => IsFine(entry, most)),
        IEnumerable list => list.Cast<object?>().All(entry => IsFine(entry, most)),
        _ => true,
    };

    private static (PropertyInfo, long)[] FieldsOf(Type type) =>
    [
        .. type.GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
            .Where(field => field.CanWrite && field.GetIndexParameters().Length == 0 && field.PropertyType != typeof(bool))
            .Select(field => (field, s_larger.GetValueOrDefault(field.Name, Most))),
    ];
}
