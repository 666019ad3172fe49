using System.Text;

namespace Engine;

/// <summary>Keeps in a file what the program writes to its terminal: whoever starts it from a file manager has none.</summary>
public sealed class Journal : TextWriter
{
    private const int MostPrograms = 9;

    /// <summary>Then the file begins anew: a fault that comes in each frame would fill the disk.</summary>
    private const long Longest = 4 << 20;

    private readonly FileStream _file;
    private TextWriter _terminal;

    private Journal(FileStream file, TextWriter terminal) => (_file, _terminal) = (file, terminal);

    /// <summary>Where it stands, if anywhere.</summary>
    public static string? Path { get; private set; }

    public override Encoding Encoding => Encoding.UTF8;

    /// <summary>Several programs may share the folder: each takes a file of its own. A borrowed terminal is given back.</summary>
    public static void Begin(string folder, string greeting)
    {
        if (Open(folder) is not { } file)
            return;
        file.Seek(0, SeekOrigin.End);
        Path = file.Name;
        var isLeft = Terminal.GiveBack();
        Console.SetOut(new Journal(file, isLeft ? Null : Console.Out));
        Console.SetError(new Journal(file, isLeft ? Null : Console.Error));
        new Journal(file, Null).WriteLine(greeting);
    }

    public override void Write(char value) => Write(value.ToString());
    public override void WriteLine(string? value) => Write(value + Environment.NewLine);

    public override void Write(string? value)
    {
        lock (_file)
        {
            try
            {
                _terminal.Write(value);
            }
            catch (IOException)
            {
                _terminal = Null;                                          // somebody has closed it
            }

            try
            {
                if (_file.Length > Longest)
                    _file.SetLength(0);
                _file.Write(Encoding.GetBytes(value ?? ""));
                _file.Flush();
            }
            catch (IOException)
            {
                // The disk is full, and there is nowhere to say it.
            }
        }
    }

    private static FileStream? Open(string folder)
    {
        for (var number = 1; number <= MostPrograms; number++)
        {
            try
            {
                Directory.CreateDirectory(folder);
                var name = System.IO.Path.Combine(folder, number == 1 ? "log.txt" : $"log-{number}.txt");
                // Only Windows keeps others from writing while they may read. Elsewhere everybody may read anyway.
                return Private.Open(name, FileMode.OpenOrCreate, FileAccess.Write,
                    OperatingSystem.IsWindows() ? FileShare.Read : FileShare.None);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // Another program writes there, or nobody can.
            }
        }

        return null;
    }
}
