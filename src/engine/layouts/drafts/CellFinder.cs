using System.Reflection;
using System.Reflection.Emit;

namespace Engine;

/// <summary>
/// Which controller the rows of a list carry. No field says it: it is the class that the window's code names right after it
/// has taken the list in hand, so the code is searched for that.
/// </summary>
internal static class CellFinder
{
    private const int Near = 24;                                           // instructions between list and class

    private static readonly Dictionary<Assembly, Dictionary<(string Owner, string Field), Type>> _known = [];

    public static Type? Find(FieldInfo list)
    {
        var assembly = list.DeclaringType!.Assembly;
        if (!_known.TryGetValue(assembly, out var cells))
            _known[assembly] = cells = Search(assembly);
        return cells.GetValueOrDefault((list.DeclaringType.Name, list.Name));
    }

    private static Dictionary<(string, string), Type> Search(Assembly assembly)
    {
        var found = new Dictionary<(string, string), Type>();
        foreach (var type in assembly.GetTypes())
            foreach (var method in CodeReader.MethodsOf(type))
                Read(method, found);
        return found;
    }

    private static void Read(MethodBase method, Dictionary<(string, string), Type> found)
    {
        var (list, since) = (default(FieldInfo), 0);
        foreach (var (opcode, token) in CodeReader.Read(method))
        {
            since++;
            if (opcode == OpCodes.Ldfld && Resolve<FieldInfo>(method, token) is { } field
                && typeof(LayoutGroup).IsAssignableFrom(field.FieldType))
                (list, since) = (field, 0);
            else if (opcode == OpCodes.Ldtoken && list != null && since < Near && Resolve<Type>(method, token) is { } named
                && Controller(named) is { } controller)
                found.TryAdd((list.DeclaringType!.Name, list.Name), controller);
        }
    }

    private static T? Resolve<T>(MethodBase method, int token) where T : MemberInfo
    {
        try
        {
            var owner = method.DeclaringType!;
            return method.Module.ResolveMember(token, owner.IsGenericType ? owner.GetGenericArguments() : null,
                method.IsGenericMethod ? method.GetGenericArguments() : null) as T;
        }
        catch (Exception e) when (e is ArgumentException or BadImageFormatException or TypeLoadException)
        {
            return null;
        }
    }

    /// <summary>The controller that the class of a row works with: named by its base, or held in a field.</summary>
    private static Type? Controller(Type row)
    {
        for (var type = row; type != null && type != typeof(object); type = type.BaseType)
        {
            if (type.IsGenericType && type.GetGenericArguments().FirstOrDefault(Layouts.IsController) is { } named)
                return named;
            if (type.GetFields(CodeReader.Own).Select(f => f.FieldType)
                .Concat(type.GetProperties(CodeReader.Own).Select(p => p.PropertyType))
                .FirstOrDefault(t => Layouts.IsController(t) && !Layouts.IsScope(t)) is { } held)
                return held;
        }
        return Layouts.IsController(row) ? row : null;
    }
}
