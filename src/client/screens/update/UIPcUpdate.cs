/*
 * Counts down, downloads the archive and then its signature, checks both, unpacks into the game's
 * folder and starts the new program. OnFrame drives the countdown and the downloads; from
 * CheckAndUnpack on, a scheduled coroutine does the rest. The open note file shows other processes
 * that an installer is at work, and names the version being unpacked. If the installer is ended
 * half way, ClearUp in a later run reads that note and removes the unfinished version's folder. A
 * refusal or failed download goes through End, which tells the player and deletes what was
 * fetched.
 */
using System.Diagnostics;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Client;

/// <summary>Replaces the whole desktop game: fetches it as one signed archive, unpacks it and starts it.</summary>
public class UIPcUpdate : Component
{
    /// <summary>
    /// The signature and the note are named after the archive with these endings, so the pattern in
    /// Leftovers finds all three.
    /// </summary>
    private const string pcExeName = "lumbo.zip", Signature = ".sig", Note = ".begun", Versions = "program";
    private const float CountDown = 10;

    public Label tip;
    public Image background, lan;
    public UIImgHuanPi huanPi;

    /// <summary>
    /// The time at which the download starts; 0 once it has begun, so that OnFrame starts it a
    /// single time.
    /// </summary>
    private double m_startTime;
    /// <summary>
    /// Held open from OnCreated until ForgetArchive. It is null if another process holds the file
    /// or it can't be written, and then no version is noted.
    /// </summary>
    private FileStream? _note;

    /// <summary>The program in the game's folder that is started after unpacking.</summary>
    public static string m_exeName { get; set; } = OperatingSystem.IsWindows() ? "QuorvaneArena.exe" : "QuorvaneArena";

    /// <summary>Where the game is unpacked.</summary>
    public static string GameFolder { get; set; } = Path.GetFullPath(Path.Combine(Device.ProgramFolder, "..", ".."));

    /// <summary>The public key, as PEM text, that archives have to be signed for. Without it none is unpacked.</summary>
    public static string PublisherKey { get; set; } = "";

    private static string Archive => Common.GetAssetBundleUpdatePath(pcExeName);

    /// <summary>Clears away what an installer has left that was ended half way. One that still runs is let alone.</summary>
    public static void ClearUp()
    {
        try
        {
            // Leftovers is asked first because TakeNote creates the file, and a clean folder would
            // gain a leftover. No note means that an installer still holds it, or that the folder
            // can't be written.
            if (Leftovers.Length == 0 || TakeNote() is not { } note)
                return;
            // The reader closes the note at the end of this block. It has to be closed before the
            // deletion below, since it was opened without sharing.
            using (var reader = new StreamReader(note))
            {
                // A note without a readable version leads to no deletion of a folder, nor does one
                // naming the version that is running now.
                if (Version.TryParse(reader.ReadToEnd(), out var begun) && begun != Version.Parse(Device.Version)
                    && Path.Combine(GameFolder, Versions, begun.ToString()) is var folder && Directory.Exists(folder))
                    Directory.Delete(folder, recursive: true);
            }

            Array.ForEach(Leftovers, File.Delete);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Info($"What an installer has left stays for now: {e.Message}");
        }
    }

    private static string[] Leftovers => Path.GetDirectoryName(Archive) is { } folder && Directory.Exists(folder)
        ? Directory.GetFiles(folder, pcExeName + "*") : [];

    /// <summary>Says which version is being unpacked, and belongs to one installer at a time.</summary>
    private static FileStream? TakeNote()
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Archive)!);
            // OpenOrCreate keeps what is written there, which ClearUp needs to read.
            // FileShare.None makes a second opening fail, and the catch turns that into null.
            return new(Archive + Note, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    protected override void OnCreated()
    {
        if (LocalStore.GetStringValue(LocalName.Language).Length == 0)
            LocalStore.SetStringValue(LocalName.Language, "tcn");
        Common.InitConfigsData(shipped: false);
        _note = TakeNote();
    }

    protected override void OnStarted()
    {
        AssetsBundleManager.Instance.LoadFontAssetBundle();
        SpriteSlots.Bind(this);
        background.Sprite = MapBgAtlasManager.Instance.GetMapBgSprite(UIAtlasManager.GetABName("login_bg"));
        TitlePeople.Before(background);
        m_startTime = Clock.Now + CountDown;
        Show(Text(TextId.PreparingUpdate), 1);
    }

    protected override void OnFrame()
    {
        // If the clock stood at 100 in OnStarted, m_startTime is 110: at 103.26 the player reads
        // 6.7, and from 110 on the other branch runs once.
        if (m_startTime > Clock.Now)
        {
            Show(Text(TextId.DownloadStartsIn, Rounded(m_startTime - Clock.Now)), 1);
        }
        else if (m_startTime > 0)
        {
            m_startTime = 0;
            Show(Text(TextId.PreparingPackage), 1);
            Fetch(pcExeName, _ => Fetch(pcExeName + Signature, CheckAndUnpack));
        }

        DownloadManager.Instance.Update();
    }

    private void Fetch(string name, DownFinishCallback finished)
    {
        var url = UIUpdate.mainDomain + name;
        DownloadManager.Instance.DownloadAnew(url, finished, part => Show($"{Text(TextId.DownloadingNow)}{Rounded(part * 100)}%", part),
            _ => End("path:" + url, TextId.PackageNotDownloaded), Common.GetAssetBundleUpdatePath(name));
    }

    private static float Rounded(double number) => (float)Math.Round(number, 1);

    private void CheckAndUnpack(string signature)
    {
        Log.Info("downExe over");
        // The signature is checked before the archive is opened as a zip. A version equal to the
        // running one is accepted, so 1.4.0 can be installed over 1.4.0; only a lower or missing
        // one is refused.
        if (!IsSigned(Archive, signature))
            End("the archive's signature doesn't fit", TextId.PackageRefused);
        else if (VersionIn(Archive) is not { } coming || coming < Version.Parse(Device.Version))
            End("the archive holds no newer game", TextId.PackageIsOlder);
        else
            Scheduler.DaleyScheduler(1.5f, () => Run(Unpack(coming.ToString())));
    }

    /// <summary>Signed with the rest, so that nobody can offer an old package again, with all the faults it had.</summary>
    private static Version? VersionIn(string archive)
    {
        using var file = ZipFile.OpenRead(archive);
        // Three parts are needed, so "program/1.4.2/game.dll" gives 1.4.2, while "program/readme"
        // gives nothing. The first entry that fits decides.
        return file.Entries.Select(entry => entry.FullName.Split('/') is [Versions, var name, _, ..]
            && Version.TryParse(name, out var version) ? version : null).FirstOrDefault(version => version != null);
    }

    private static bool IsSigned(string archive, string signature)
    {
        try
        {
            using var key = RSA.Create();
            key.ImportFromPem(PublisherKey);
            using var file = File.OpenRead(archive);
            // The file is hashed as a stream, so a large archive needn't fit into memory. A key or
            // signature file that can't be read throws and counts as not signed.
            return key.VerifyHash(SHA256.HashData(file), File.ReadAllBytes(signature), HashAlgorithmName.SHA256, RSASignaturePadding.Pss);
        }
        catch (Exception e) when (e is ArgumentException or CryptographicException or IOException)
        {
            Log.Exception(e);
            return false;
        }
    }

    private void End(string why, TextId text)
    {
        Log.Error(why);
        Show(Text(text), 1);
        ForgetArchive();
    }

    private void ForgetArchive()
    {
        // The note is among the leftovers and is open without sharing, so it has to be closed
        // before they are deleted.
        _note?.Dispose();
        Array.ForEach(Leftovers, File.Delete);
    }

    private IEnumerator Unpack(string version)
    {
        Log.Info("fname:" + Archive);
        var folder = Path.Combine(GameFolder, Versions, version);
        var wasThere = Directory.Exists(folder);
        // Only a folder that this run creates is noted. If it was there before, ClearUp must not
        // take it for an unfinished one and delete it.
        if (!wasThere && _note != null)
        {
            // Without this the end of an older, longer note would remain: "1.5.3" written over
            // "1.4.12" would read "1.5.32".
            _note.SetLength(0);
            _note.Write(Encoding.ASCII.GetBytes(version));
            _note.Flush();
        }

        string? fault = null;
        yield return ZipMgr.Decompress([Archive], GameFolder, "1.0.0", null,
            (entry, message) => fault = Text(TextId.UnpackingFailed, entry, message),
            (entry, part, archive, archives) => Show(Text(TextId.Unpacking, Path.GetFileName(entry), archive, archives), part), null);
        Log.Info("解压");
        // The archive goes whether or not unpacking worked. After a fault the folder is removed
        // below, unless it was there before.
        ForgetArchive();
        if (fault == null)
        {
            yield return Wait.Seconds(1);
            StartGame();
            yield break;
        }

        Show(fault, 1);
        if (!wasThere && Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
    }

    private void StartGame()
    {
        try
        {
            using var started = Process.Start(new ProcessStartInfo(Path.Combine(GameFolder, m_exeName))
            {
                UseShellExecute = false,
                WorkingDirectory = GameFolder,
            });
            // Reached only if the start didn't throw. Otherwise this window stays open and asks
            // the player to restart by hand.
            App.Quit();
        }
        catch (System.ComponentModel.Win32Exception e)
        {
            Log.Exception(e);
            Show(Text(TextId.RestartByHand), 1);
        }
    }

    private void Show(string text, float fill)
    {
        tip.Text = text;
        lan.Fill = fill;
    }
}
