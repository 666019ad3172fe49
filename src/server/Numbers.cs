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
    private static readonly Dictionary<string, long> _larger =
        new() { ["realPrice"] = MostMoney, ["price"] = MostMoney, ["goodsPrice"] = MostMoney, ["clientTime"] = long.MaxValue };

    private static readonly ConcurrentDictionary<Type, (PropertyInfo Field, long Most)[]> _fields = [];

    /// <summary>The first field that is out of bounds, also by a record inside of it, and what is wrong; none if all is well.</summary>
    public static (string Field, TextId Fault)? Excess(SprotoTypeBase record)
    {
        foreach (var (field, most) in _fields.GetOrAdd(record.GetType(), FieldsOf))
        {
            if (FaultOf(field.GetValue(record), most) is not 0 and var fault)
                return ($"{record.GetType()}.{field.Name}", fault);
        }

        return null;
    }

    private static TextId FaultOf(object? value, long most) => value switch
    {
        long number => IsFine(number, most) ? 0 : TextId.NumberOutOfBounds,
        SprotoTypeBase record => Excess(record)?.Fault ?? 0,
        string text => text.Length <= MostLetters ? 0 : TextId.TextTooLong,
        byte[] => 0,
        ICollection { Count: > MostEntries } => TextId.TooManyAtOnce,
        List<long> numbers => numbers.TrueForAll(number => IsFine(number, most)) ? 0 : TextId.NumberOutOfBounds,
        IDictionary map => FaultOf(map.Values, most),
        IEnumerable list => list.Cast<object?>().Select(entry => FaultOf(entry, most)).FirstOrDefault(fault => fault != 0),
        _ => 0,
    };

    private static bool IsFine(long number, long most) => number >= -Most && number <= most;

    private static (PropertyInfo, long)[] FieldsOf(Type type) =>
    [
        .. type.GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
            .Where(field => field.CanWrite && field.GetIndexParameters().Length == 0 && field.PropertyType != typeof(bool))
            .Select(field => (field, _larger.GetValueOrDefault(field.Name, Most))),
    ];
}
