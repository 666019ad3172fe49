/*
 * Lists the methods a type declares and decodes their bodies into instructions with metadata
 * tokens. Read steps through the bytes of one body lazily, so each operand must be measured
 * exactly, or the bytes that follow would be taken for the wrong instructions.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace Engine;

/// <summary>What compiled methods name.</summary>
public static class CodeReader
{
    public const BindingFlags Own =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<short, OpCode> _codes = typeof(OpCodes).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(f => (OpCode)f.GetValue(null)!).ToDictionary(c => c.Value);

    public static IEnumerable<MethodBase> MethodsOf(Type type) => type.GetMethods(Own).Cast<MethodBase>().Concat(type.GetConstructors(Own));

    /// <summary>Each instruction, with the number by which the method's module knows what it names; 0 if it names nothing.</summary>
    public static IEnumerable<(OpCode Code, int Token)> Read(MethodBase method)
    {
        // Methods without a body, such as abstract ones, yield nothing.
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } code)
            yield break;
        for (var at = 0; at < code.Length;)
        {
            // The byte 0xFE opens a two-byte opcode; the cast to short gives the same signed value
            // that OpCode.Value has as key in _codes.
            var opcode = code[at] == 0xFE ? _codes[(short)(0xFE00 | code[at + 1])] : _codes[code[at]];
            at += opcode.Size;
            yield return (opcode, opcode.OperandType is OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineString
                or OperandType.InlineTok or OperandType.InlineType ? BitConverter.ToInt32(code, at) : 0);
            // A switch stores a count and then four bytes for each target: three targets take 4 +
            // 12 = 16 bytes.
            at += opcode.OperandType switch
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
