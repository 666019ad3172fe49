using System.Reflection;
using System.Reflection.Emit;

namespace Engine;

/// <summary>
/// Which controller the rows of a list carry. No field says it: it is the class that the window's code names right after it
/// has taken the list in hand, so the code is searched for that.
/// </summary>
internal static class CellFinder
{
    private const BindingFlags Own =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;
    private const int Near = 24;                                           // instructions between list and class

    private static readonly Dictionary<Assembly, Dictionary<(string Owner, string Field), Type>> Known = [];
    private static readonly Dictionary<short, OpCode> Codes = typeof(OpCodes).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(f => (OpCode)f.GetValue(null)!).ToDictionary(c => c.Value);

    public static Type? Find(FieldInfo list)
    {
        var assembly = list.DeclaringType!.Assembly;
        if (!Known.TryGetValue(assembly, out var cells))
            Known[assembly] = cells = Search(assembly);
        return cells.GetValueOrDefault((list.DeclaringType.Name, list.Name));
    }

    private static Dictionary<(string, string), Type> Search(Assembly assembly)
    {
        var found = new Dictionary<(string, string), Type>();
        foreach (var type in assembly.GetTypes())
            foreach (var method in type.GetMethods(Own).Cast<MethodBase>().Concat(type.GetConstructors(Own)))
                Read(method, found);
        return found;
    }

    private static void Read(MethodBase method, Dictionary<(string, string), Type> found)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } code)
            return;
        var (list, since) = (default(FieldInfo), 0);
        for (var at = 0; at < code.Length; since++)
        {
            var opcode = code[at] == 0xFE ? Codes[(short)(0xFE00 | code[at + 1])] : Codes[code[at]];
            at += opcode.Size;
            if (opcode == OpCodes.Ldfld && Resolve<FieldInfo>(method, code, at) is { } field
                && typeof(LayoutGroup).IsAssignableFrom(field.FieldType))
                (list, since) = (field, 0);
            else if (opcode == OpCodes.Ldtoken && list != null && since < Near && Resolve<Type>(method, code, at) is { } named
                && Controller(named) is { } controller)
                found.TryAdd((list.DeclaringType!.Name, list.Name), controller);
            at += Operand(opcode, code, at);
        }
    }

    private static int Operand(OpCode opcode, byte[] code, int at) => opcode.OperandType switch
    {
        OperandType.InlineNone => 0,
        OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
        OperandType.InlineVar => 2,
        OperandType.InlineI8 or OperandType.InlineR => 8,
        OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
        _ => 4,
    };

    private static T? Resolve<T>(MethodBase method, byte[] code, int at) where T : MemberInfo
    {
        try
        {
            var owner = method.DeclaringType!;
            return method.Module.ResolveMember(BitConverter.ToInt32(code, at), owner.IsGenericType ? owner.GetGenericArguments() : null,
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
            if (type.GetFields(Own).Select(f => f.FieldType).Concat(type.GetProperties(Own).Select(p => p.PropertyType))
                .FirstOrDefault(t => Layouts.IsController(t) && !Layouts.IsScope(t)) is { } held)
                return held;
        }
        return Layouts.IsController(row) ? row : null;
    }
}
