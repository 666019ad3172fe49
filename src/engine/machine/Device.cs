using System.Reflection;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The machine and the program's folders. The folders are set, if at all, before <see cref="App.Start"/>.</summary>
public static class Device
{
    private static readonly Assembly _program = Assembly.GetEntryAssembly() ?? typeof(Device).Assembly;
    private static string? _userFolder, _toolFolder;
    private static (string Folder, string Id)? _id;

    public static string Version => (_program.GetName().Version ?? new(1, 0, 0)).ToString(3);
    /// <summary>None for programs without one.</summary>
    public static Stream? Icon => _program.GetManifestResourceStream("icon.ico");
    public static string Os => RuntimeInformation.OSDescription;
    public static string Model { get; } = FindModel();
    public static string Processor { get; } = FindProcessor();
    public static long UsedMemory => Environment.WorkingSet;

    public static string ProgramFolder { get; set; } = AppContext.BaseDirectory;                            // shipped bundles; read only
    // makes shipped bundles while the program runs
    public static IBundleMaker? BundleMaker { get; set; }
    public static string UserFolder                                                                         // downloads, settings, logs
    {
        get => _userFolder ??= Own(Environment.SpecialFolder.LocalApplicationData);
        set => _userFolder = value;
    }
    public static string ToolFolder                                                                         // "CharFx" of the effect editor
    {
        get => _toolFolder ?? Path.Combine(UserFolder, "tools");
        set => _toolFolder = value;
    }

    public static float Battery => -1;
    public static bool KeepAwake { get; set; }

    /// <summary>Random, made once. It names the guest account, so it never goes into a log.</summary>
    public static string Id
    {
        get
        {
            if (_id is { } known && known.Folder == UserFolder)
                return known.Id;
            var id = Private.Once(Path.Combine(UserFolder, "device"), known => known != "", () => Guid.NewGuid().ToString("N"));
            _id = (UserFolder, id);
            return id;
        }
    }

    /// <summary>Keys stand apart from the data they protect, unless an option has put everything into one folder.</summary>
    public static string KeyFolder => _userFolder is { } set && set != Own(Environment.SpecialFolder.LocalApplicationData)
        ? set
        : Own(Environment.SpecialFolder.ApplicationData);

    private static string Own(Environment.SpecialFolder place) =>
        Path.Combine(Environment.GetFolderPath(place, Environment.SpecialFolderOption.DoNotVerify), _program.GetName().Name!);

    private static string FindModel()
    {
        if (OperatingSystem.IsWindows())
            return Microsoft.Win32.Registry.GetValue(@"HKEY_LOCAL_MACHINE\HARDWARE\DESCRIPTION\System\BIOS",
                "SystemProductName", null) as string ?? "PC";
        const string Board = "/sys/devices/virtual/dmi/id/product_name";
        return File.Exists(Board) ? File.ReadAllText(Board).Trim() : OperatingSystem.IsMacOS() ? "Mac" : "PC";
    }

    private static string FindProcessor()
    {
        const string Table = "/proc/cpuinfo";
        var line = File.Exists(Table) ? File.ReadLines(Table).FirstOrDefault(l => l.StartsWith("model name", StringComparison.Ordinal))
            : null;
        return line?[(line.IndexOf(':') + 1)..].Trim()
            ?? Environment.GetEnvironmentVariable("PROCESSOR_IDENTIFIER")
            ?? RuntimeInformation.ProcessArchitecture.ToString();
    }
}
