/*
 * Checks that preferences, secrets and the device's id are kept in the user folder and read again
 * from there. Each test works in a Folder of its own, and Restart stands between writing and
 * reading, so that answers come from the disk and not from memory.
 */
namespace Tests;

public class EngineStoreTests
{
    /// <summary>
    /// The second key holds a real tab and a backslash before an n, which must not come back as a
    /// line break.
    /// </summary>
    [Theory]
    [InlineData("Vision_0")]
    [InlineData("最近 指令\t\\n")]
    public void SettingsOutliveTheProgram(string key)
    {
        using var folder = new Folder();
        Preferences.Set(key, "a\\b\n第二行\t");
        Preferences.Set(key + "i", -999999);
        Preferences.Set(key + "f", 0.4f);

        Restart(folder);

        Assert.Equal("a\\b\n第二行\t", Preferences.GetText(key));
        Assert.Equal(-999999, Preferences.GetInt(key + "i", 0));
        Assert.Equal(0.4f, Preferences.GetFloat(key + "f", 0));
        // A number kept as a float isn't converted; the caller gets his default.
        Assert.Equal(7, Preferences.GetInt(key + "f", 7));
        Assert.False(Preferences.Has("else"));
    }

    [Fact]
    public void ADamagedLineCostsOnlyItself()
    {
        using var folder = new Folder();
        Preferences.Set("a", 1);
        Preferences.Set("b", 2);
        // The first entry loses the tab after its key, and two lines with broken escapes are
        // added; b must survive them all.
        File.WriteAllText(folder["preferences"], File.ReadAllText(folder["preferences"]).Replace("a\t", "a ") + "x\\\ti5\n\\8\\x\ti5\n");

        Restart(folder);

        Assert.Equal((0, 2), (Preferences.GetInt("a", 0), Preferences.GetInt("b", 0)));
        // The damage is told once, not line by line.
        Assert.Single(folder.Lines);
    }

    [Fact]
    public void SecretsAreNeverOpenOnTheDisk()
    {
        using var folder = new Folder();
        Secrets.Set("LastPassword_0", "p@ss 密碼");
        Restart(folder);

        Assert.Equal("p@ss 密碼", Secrets.Get("LastPassword_0"));
        Assert.DoesNotContain("密碼", string.Concat(Directory.GetFiles(folder[""]).Select(File.ReadAllText)));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(folder["key"]));

        // There is no Restart after this, so Get has to notice the other key by itself. It answers
        // null, and its one message must not name the entry.
        File.WriteAllText(folder["key"], Convert.ToBase64String(new byte[32]));
        Assert.Null(Secrets.Get("LastPassword_0"));
        Assert.DoesNotContain("LastPassword", Assert.Single(folder.Lines));

        Preferences.Clear();
        Restart(folder);
        Assert.Null(Secrets.Get("LastPassword_0"));
        // A secret that was never set is no fault and adds no message.
        Assert.Single(folder.Lines);
    }

    [Fact]
    public void TheDeviceKeepsItsId()
    {
        using var folder = new Folder();
        var id = Device.Id;
        Restart(folder);
        Assert.Equal(id, Device.Id);
        using var other = new Folder();
        Assert.NotEqual(id, Device.Id);
    }

    /// <summary>
    /// Each store is asked once while the folder is elsewhere, which makes it let go of what it
    /// holds; one left out would answer from memory.
    /// </summary>
    private static void Restart(Folder folder)
    {
        Device.UserFolder = folder["elsewhere"];
        Preferences.Has("");
        Secrets.Get("");
        _ = Device.Id;
        Device.UserFolder = folder[""].TrimEnd(Path.DirectorySeparatorChar);
    }
}
