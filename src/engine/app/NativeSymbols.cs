/*
 * Turns a function's name into its address in the running process, even where the loader doesn't
 * export it. The constructor loads the library, then reads the same file's symbol table through
 * the ELF or Mach-O reader, and both fill one dictionary by way of Add. Find takes the distance
 * between an exported function and the wanted one from that dictionary and adds it to the loaded
 * address of the exported one.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

/// <summary>Functions of a loaded library that it keeps to itself, found by the
/// table of names in its file (ELF or Mach-O, 64 bits).</summary>
internal sealed class NativeSymbols
{
    private const uint Elf = 0x464C457F, MachO = 0xFEEDFACF;
    private const int ElfTable = 2, MachOTable = 2;

    /// <summary>
    /// Addresses as the file states them, not as loaded: only the difference between two of them
    /// holds in the process.
    /// </summary>
    private readonly Dictionary<string, long> _places = [];
    private readonly nint _library;

    public NativeSymbols(string file)
    {
        _library = NativeLibrary.Load(file);
        var library = File.ReadAllBytes(file);
        // Any other first four bytes leave the dictionary empty, so that Find returns 0 for every
        // name.
        switch (BinaryPrimitives.ReadUInt32LittleEndian(library))
        {
            case Elf:
                ReadElf(library);
                break;
            case MachO:
                ReadMachO(library);
                break;
        }
    }

    /// <summary>0 without that name. Functions lie as far from each other as in the file.</summary>
    public nint Find(string exported, string name) =>
        _places.TryGetValue(exported, out var known) && _places.TryGetValue(name, out var place)
            ? (nint)(NativeLibrary.GetExport(_library, exported) + place - known) : 0;

    private void ReadElf(ReadOnlySpan<byte> file)
    {
        const int entry = 24;
        var (sections, size, count) = ((int)Long(file, 0x28), Short(file, 0x3A), Short(file, 0x3C));
        for (var i = 0; i < count; i++)
        {
            var section = file[(sections + i * size)..];
            if (Int(section, 4) != ElfTable)
                continue;
            // The symbol section gives the index of its string section at 0x28. With headers from
            // 1000, 64 bytes each, and index 5, the strings' offset is read at 1000 + 320 + 24 =
            // 1344.
            var names = file[(int)Long(file, sections + Int(section, 0x28) * size + 0x18)..];
            var table = file.Slice((int)Long(section, 0x18), (int)Long(section, 0x20));
            for (; table.Length >= entry; table = table[entry..])
                Add(names[Int(table, 0)..], Long(table, 8));
        }
    }

    private void ReadMachO(ReadOnlySpan<byte> file)
    {
        const int header = 32, entry = 16;
        var commands = Int(file, 16);
        // Commands differ in length, and each states its own at +4.
        for (var (i, at) = (0, header); i < commands; i++, at += Int(file, at + 4))
        {
            if (Int(file, at) != MachOTable)
                continue;
            var (table, count, names) = (Int(file, at + 8), Int(file, at + 12), Int(file, at + 16));
            for (var n = 0; n < count; n++)
                // without the underscore before each name
                Add(file[(names + Int(file, table + n * entry) + 1)..], Long(file, table + n * entry + 8));
        }
    }

    private void Add(ReadOnlySpan<byte> name, long place)
    {
        // Symbols without an address, such as imports, are left out; a repeated name keeps its
        // last address.
        if (place != 0)
            _places[Encoding.ASCII.GetString(name[..name.IndexOf((byte)0)])] = place;
    }

    private static ushort Short(ReadOnlySpan<byte> data, int at) => BinaryPrimitives.ReadUInt16LittleEndian(data[at..]);
    private static int Int(ReadOnlySpan<byte> data, int at) => BinaryPrimitives.ReadInt32LittleEndian(data[at..]);
    private static long Long(ReadOnlySpan<byte> data, int at) => BinaryPrimitives.ReadInt64LittleEndian(data[at..]);
}
