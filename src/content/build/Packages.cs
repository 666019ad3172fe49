/*
 * Looks for fonts and music at fixed Debian paths, and has npm pack into the cache what is missing
 * there. Emoji pictures go the other way round: the package is tried first and the system's font
 * is the fallback. TextFonts builds on TextFont, and both TextFont and Emoji rely on Fetch, which
 * runs npm only while the cache has no folder for that package and version. Fetch answers a failed
 * download with null, so its callers decide between a fallback and an exception that says what to
 * install.
 */
using System.Diagnostics;
using System.Formats.Tar;
using System.IO.Compression;

namespace Content;

/// <summary>Finds the fonts, icons and music of others on this machine and fetches what npm has.</summary>
internal sealed class Packages(string cache, Action<string> say)
{
    /// <summary>
    /// The version is part of the folder name in the cache, so a new number leads to a new
    /// download.
    /// </summary>
    private const string IconPackage = "@lobehub/fluent-emoji-3d", IconVersion = "1.1.0",
        FontPackage = "@expo-google-fonts/noto-sans-tc", FontVersion = "0.4.3";

    public (string File, int Face) TextFont() =>
        FirstFile("/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc") is { } noto ? (noto, 3)
        : FirstFile("/usr/share/fonts/truetype/wqy/wqy-microhei.ttc") is { } wqy ? (wqy, 0)
        : Fetch(FontPackage, FontVersion) is { } folder
            && Directory.EnumerateFiles(folder, "*700Bold.ttf", SearchOption.AllDirectories).FirstOrDefault() is { } tc ? (tc, 0)
        : throw new FileNotFoundException("No Chinese font. Install the Debian package fonts-noto-cjk, or npm.");

    /// <summary>Regular, where there is one, and bold.</summary>
    public IReadOnlyList<(string File, int Face)> TextFonts()
    {
        var (bold, face) = TextFont();
        // "NotoSansCJK-Bold.ttc" becomes "NotoSansCJK-Regular.ttc" with the same face number.
        // "wqy-microhei.ttc" stays as it is, which means there is no regular file to look for.
        string regular = bold.Replace("700Bold", "400Regular").Replace("-Bold", "-Regular");
        return regular != bold && File.Exists(regular) ? [(regular, face), (bold, face)] : [(bold, face)];
    }

    /// <summary>The folder of emoji pictures, or the font that stands in for it.</summary>
    public (string? Icons, string? Font) Emoji()
    {
        string? font = FirstFile("/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf");
        if (Fetch(IconPackage, IconVersion) is { } folder)
            return (Path.Combine(folder, "assets"), font);
        return font != null ? (null, font)
            : throw new FileNotFoundException($"No icons. Install npm, which brings {IconPackage}, or the Debian package fonts-noto-color-emoji.");
    }

    /// <summary>Debian's flare-game; other systems have none.</summary>
    public static string? Music()
    {
        const string folder = "/usr/share/games/flare/mods/fantasycore";
        return Directory.Exists(folder) ? folder : null;
    }

    private static string? FirstFile(params string[] files) => files.FirstOrDefault(File.Exists);

    private string? Fetch(string package, string version)
    {
        string folder = Path.Combine(cache, "packages", $"{package.Split('/')[^1]}-{version}");
        if (Directory.Exists(folder))
            return Path.Combine(folder, "package");
        // Work goes on in a folder of this process, so the final name only appears once everything
        // is unpacked.
        string part = $"{folder}.{Environment.ProcessId}";
        Directory.CreateDirectory(part);
        try
        {
            say($"fetching {package} {version}");
            var start = new ProcessStartInfo(OperatingSystem.IsWindows() ? "npm.cmd" : "npm",
                ["pack", $"{package}@{version}", "--silent", "--pack-destination", part])
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            };
            using var npm = Process.Start(start)!;
            string trouble = npm.StandardError.ReadToEndAsync().Result;
            npm.WaitForExit();
            if (npm.ExitCode != 0)
                throw new IOException(trouble.Trim());
            // Anything but exactly one archive throws InvalidOperationException, which counts as a
            // failed download below.
            string archive = Directory.EnumerateFiles(part, "*.tgz").Single();
            using (var zip = new GZipStream(File.OpenRead(archive), CompressionMode.Decompress))
                TarFile.ExtractToDirectory(zip, part, overwriteFiles: true);
            File.Delete(archive);
            // If another process was quicker, its folder is used and the finally block removes
            // this one.
            if (!Directory.Exists(folder))
                Directory.Move(part, folder);
            return Path.Combine(folder, "package");
        }
        catch (Exception e) when (e is IOException or System.ComponentModel.Win32Exception or InvalidOperationException)
        {
            say($"{package} could not be fetched through npm: {e.Message}");
            return null;
        }
        finally
        {
            if (Directory.Exists(part))
                Directory.Delete(part, true);
        }
    }
}
