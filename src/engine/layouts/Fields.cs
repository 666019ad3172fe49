/*
 * Sets a public field or writable property of any object from text, with the member found by
 * reflection. Set follows a dotted path one name at a time, calling itself for the rest, and Parse
 * turns the text into the type of the last member. Parse answers null for text that doesn't fit,
 * which Set turns into a FormatException; an unknown name only gives false.
 */
using System.Globalization;
using System.Reflection;

namespace Engine;

/// <summary>Sets public fields by name from text.</summary>
internal static class Fields
{
    private const BindingFlags Any = BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase;

    /// <summary>False when there is no such field; a value that does not fit its type throws.</summary>
    public static bool Set(object owner, string path, string value)
    {
        // "size.x" gives "size" and "x", and "a.b.c" gives "a" and "b.c", which the inner call
        // splits again.
        var (name, rest) = path.IndexOf('.') is > 0 and var dot ? (path[..dot], path[(dot + 1)..]) : (path, "");
        if (Find(owner.GetType(), name) is not { } member)
            return false;
        var (type, old) = member is FieldInfo f ? (f.FieldType, f.GetValue(owner))
            : (((PropertyInfo)member).PropertyType, ((PropertyInfo)member).GetValue(owner));
        object? fresh;
        if (rest.Length == 0)
            fresh = Parse(type, value) ?? throw new FormatException($"\"{value}\" is no {type.Name} for {path}");
        else
        {
            // For a struct this is a boxed copy, so the inner call changes only the copy and it
            // has to be written back below. An empty member gets a new object, which is dropped if
            // the rest of the path isn't found.
            fresh = old ?? Activator.CreateInstance(type)!;
            if (!Set(fresh, rest, value))
                return false;
        }
        if (member is FieldInfo field)
            field.SetValue(owner, fresh);
        else
            ((PropertyInfo)member).SetValue(owner, fresh);
        return true;
    }

    private static MemberInfo? Find(Type type, string name)
    {
        // Fields go before properties. With both Size and size present, "size" takes the exact
        // match and "SIZE" the first one listed.
        var fields = type.GetFields(Any).Where(f => f.Name.Equals(name, StringComparison.OrdinalIgnoreCase)).ToList();
        if (fields.Count > 0)
            return fields.Find(f => f.Name == name) ?? fields[0];
        return type.GetProperties(Any)
            .FirstOrDefault(p => p.CanWrite && p.SetMethod!.IsPublic && p.GetIndexParameters().Length == 0
                && p.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
    }

    public static object? Parse(Type type, string text)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string))
            return text;
        // Has to come before the primitives, of which bool is one: here 1 and 0 count too, and
        // other spellings such as "True" are refused.
        if (type == typeof(bool))
            return text is "true" or "1" ? true : text is "false" or "0" ? false : null;
        if (type == typeof(Color))
            return Color.TryParse(text, out var color) ? color : null;
        // Names must match in case; a number is accepted as well, even if no name stands for it.
        if (type.IsEnum)
            return Enum.TryParse(type, text, out var value) ? value : null;
        if (type.IsPrimitive)
            return Number(type, text);
        if (LayoutBuilder.ItemOf(type) is { } item)
            return Many(type, item, text);
        // How many numbers are needed depends on the type: a single 3 makes a Vector2 of (3, 3),
        // but is no Rect.
        return (LayoutLine.Numbers(text), type.Name) switch
        {
            ([var x, var y], nameof(Vector2)) => new Vector2(x, y),
            ([var x], nameof(Vector2)) => new Vector2(x),
            ([var x, var y, var z], nameof(Vector3)) => new Vector3(x, y, z),
            ([var x, var y, var z, var w], nameof(Vector4)) => new Vector4(x, y, z, w),
            ([var x], nameof(Vector4)) => new Vector4(x),
            ([var x, var y, var w, var h], nameof(Rect)) => new Rect(x, y, w, h),
            _ => null,
        };
    }

    private static object? Number(Type type, string text)
    {
        try
        {
            // The invariant culture reads "0.5" alike whatever language the system is set to.
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException)
        {
            // "300" for a byte overflows and ends here, so the caller sees the same null as for a
            // word.
            return null;
        }
    }

    private static object? Many(Type type, Type item, string text)
    {
        // Each comma starts a new item, so the text of an item can't hold one itself. One item
        // that doesn't fit refuses the whole list.
        var values = text.Split(',').Select(t => Parse(item, t)).ToList();
        if (values.Contains(null))
            return null;
        var array = Array.CreateInstance(item, values.Count);
        for (var i = 0; i < values.Count; i++)
            array.SetValue(values[i], i);
        // The list's constructor gets the array as its one argument. Were the variable an
        // object[], its items would be spread out as separate arguments.
        return type.IsArray ? array : Activator.CreateInstance(type, array);
    }
}
