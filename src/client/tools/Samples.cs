/*
 * Creates windows and their parameters by reflection. ParameterOf finds the parameter class among
 * the base types of a window and gives it to Make, which builds the value and, through the
 * constructor, the values it needs in turn. Fixed values in _special come before all rules of
 * Make, and _numbers gives certain names a number other than 1. A window that needs a particular
 * parameter must register it with Of before ParameterOf is called.
 */
using System.Reflection;

namespace Client;

/// <summary>Makes up arguments for windows from the constructors of their classes, so that each can be opened by itself.</summary>
public static class Samples
{
    /// <summary>
    /// Stops classes whose constructors ask for each other without end. Texts and numbers are still
    /// made below this depth, because Make tests for them earlier.
    /// </summary>
    private const int Deepest = 3;

    /// <summary>Numbers that stand for something.</summary>
    private static readonly Dictionary<string, int> _numbers = new()
    {
        ["itemId"] = 2002,
        ["Id"] = 3013,
        ["num"] = 3,
        ["needNum"] = 3,
        ["petId"] = 1001,
        ["petID"] = 1001,
        ["skillId"] = 10,
        ["imageId"] = 101001,
        ["headId"] = 1,
    };

    /// <summary>
    /// Functions rather than values, so that the role and its pets are looked up at the time of
    /// each request.
    /// </summary>
    private static readonly Dictionary<Type, Func<object?>> _special = new()
    {
        [typeof(string)] = () => "晨星",
        [typeof(TextId)] = () => TextId.OK,
        [typeof(ItemAddInfo)] = () => new ItemAddInfo { itemId = 2002, itemNum = 3 },
        [typeof(Node)] = () => new Node("sample"),
        [typeof(Role)] = () => Singleton<Role>.Instance,
        [typeof(PetInfo)] = () => Singleton<Role>.Instance.petInfos.Values.FirstOrDefault() ?? new PetInfo(),
    };

    /// <summary>Registers the argument of a window for which any argument of its class would not do, until the game ends.</summary>
    public static void Of<P>(Func<P> make) where P : ScreenParameter
    {
        // A second registration for the same class replaces the first.
        _special[typeof(P)] = make;
        Setup.AtClear(() => _special.Remove(typeof(P)));
    }

    /// <summary>A window that has not been opened.</summary>
    public static ScreenBase Screen(Type screen) => (ScreenBase)Activator.CreateInstance(screen)!;

    /// <summary>
    /// Climbs from the window to its Screen&lt;,&gt; base and takes the second type argument.
    /// UIVersionUpdaterScreen thus gets a UIVersionUpdaterScreenParam with the sample text. A
    /// window without a parameter class of its own gets null.
    /// </summary>
    public static ScreenParameter? ParameterOf(Type screen)
    {
        for (var type = screen; type != null; type = type.BaseType)
        {
            if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Screen<,>) && type.GetGenericArguments()[1] is { } parameter
                && parameter != typeof(ScreenParameter))
                return (ScreenParameter?)Make(parameter);
        }

        return null;
    }

    /// <summary>
    /// The order of the tests matters: enums and primitives are value types too, and would
    /// otherwise become plain defaults. An int? counts as int and gives 1, a bool gives true.
    /// </summary>
    public static object? Make(Type type, int depth = 0)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (_special.TryGetValue(type, out var special))
            return special();
        if (type.IsEnum)
            return Enum.GetValues(type).GetValue(0);
        if (type.IsPrimitive)
            return Convert.ChangeType(1, type);
        if (type.IsValueType)
            return Activator.CreateInstance(type);
        if (typeof(Delegate).IsAssignableFrom(type) || type.IsAbstract || type.IsInterface || depth > Deepest)
            return null;
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return ListOf(type, Make(type.GetGenericArguments()[0], depth + 1));
        // Takes a row a third of the way down, such as row 10 of 30. It is the table's own object,
        // so changing it changes the table.
        if (type.Namespace == nameof(Data) && RowsOf(type) is { Count: > 1 } rows)
            return rows[rows.Count / 3];
        if (type.Namespace is nameof(Data) or nameof(SprotoType))
            return Filled(type, depth);
        // The longest public constructor is used, so that as many values as possible are filled
        // in.
        if (type.GetConstructors().OrderByDescending(c => c.GetParameters().Length).FirstOrDefault() is not { } constructor)
            return null;
        return constructor.Invoke([.. constructor.GetParameters()
            .Select(p => Named(p.Name!, p.ParameterType) ?? Make(p.ParameterType, depth + 1))]);
    }

    /// <summary>
    /// Names are matched with their case: an int called Id gives 3013, while id finds nothing and
    /// Make gives 1.
    /// </summary>
    private static object? Named(string name, Type type) => (type == typeof(int) || type == typeof(long))
        && _numbers.TryGetValue(name, out var number) ? Convert.ChangeType(number, type) : null;

    /// <summary>
    /// Finds the table by the type of its field, a List of this row class; null if Configs has
    /// none.
    /// </summary>
    private static IList? RowsOf(Type row) =>
        typeof(Configs).GetFields().FirstOrDefault(f => f.FieldType == typeof(List<>).MakeGenericType(row))
            ?.GetValue(Common.m_Configs) as IList;

    private static object ListOf(Type type, object? item)
    {
        var list = (IList)Activator.CreateInstance(type)!;
        if (item != null)
            list.Add(item);
        return list;
    }

    /// <summary>A record whose numbers and texts say something.</summary>
    private static object Filled(Type type, int depth)
    {
        var record = Activator.CreateInstance(type)!;
        foreach (var property in type.GetProperties(BindingFlags.Public | BindingFlags.Instance)
            .Where(p => p is { CanWrite: true, SetMethod.IsPublic: true }))
        {
            // Properties of other types keep what the constructor gave them.
            if (property.PropertyType.IsPrimitive || property.PropertyType == typeof(string))
                property.SetValue(record, Named(property.Name, property.PropertyType) ?? Make(property.PropertyType, depth + 1));
        }

        return record;
    }
}
