/*
 * Reads the bytes of compiled methods to find the strings, methods, types and fields they name.
 * MethodsOf lists what a type itself declares, and TokensIn walks through one body, using s_codes
 * to learn how long each instruction is.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace Tests;

/// <summary>What compiled methods name.</summary>
internal static class Code
{
    public const BindingFlags Own =
        BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Value is a signed short, so two-byte codes are negative: ceq is -511, and the mask makes it
    /// 0xfe01, the key that TokensIn looks up.
    /// </summary>
    private static readonly Dictionary<int, OpCode> s_codes =
        typeof(OpCodes).GetFields().Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value & 0xffff);

    public static IEnumerable<MethodBase> MethodsOf(Type type) => type.GetMethods(Own).Cast<MethodBase>().Concat(type.GetConstructors(Own));

    /// <summary>Each instruction with the number of what it names, which the module of the method knows.</summary>
    public static IEnumerable<(OperandType Kind, int Token)> TokensIn(MethodBase method)
    {
        // Abstract methods have no body and yield nothing.
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } code)
            yield break;
        for (var at = 0; at < code.Length;)
        {
            var op = code[at] == 0xfe ? s_codes[0xfe00 | code[at + 1]] : s_codes[code[at]];
            at += op.Size;
            if (op.OperandType is OperandType.InlineString or OperandType.InlineMethod or OperandType.InlineTok or OperandType.InlineType
                or OperandType.InlineField)
                yield return (op.OperandType, BitConverter.ToInt32(code, at));
            // One wrong length and operands would be read as instructions. A switch holds a count
            // and four bytes for each target: three targets take 4 + 12 = 16.
            at += op.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
    }
}
