/*
 * Checks that settings, secrets and the device's id survive restarts, damage, full failure of the
 * disk and a second program writing to the same place. Each test works in a Folder of its own,
 * whose Lines hold what was logged meanwhile. Restart makes the static stores forget what they
 * hold, so what is read after it comes from the disk. OtherProgram stands for a second process
 * with its own state over the same files.
 */
namespace Tests;

public class EngineStoreTests
{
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
        // The number was saved as a float. Asked for as an int it counts as missing, so the given
        // 7 is returned.
        Assert.Equal(7, Preferences.GetInt(key + "f", 7));
        Assert.False(Preferences.Has("else"));
    }

    [Fact]
    public void WhatADeviceDoesntTakeIsKnownAndSavedOnceItDoes()
    {
        using var folder = new Folder();
        // A directory where the new file would be written makes saving fail, whatever rights the
        // user has.
        var obstacle = Directory.CreateDirectory(folder["preferences.new"]);
        Preferences.Set("a", 1);
        Assert.Equal((1, true), (Preferences.GetInt("a", 0), Preferences.AreUnsaved));

        obstacle.Delete();
        // Saving writes the whole state, so this also brings the earlier "a" to the disk.
        Preferences.Set("b", 2);
        Assert.False(Preferences.AreUnsaved);
        Restart(folder);
        Assert.Equal((1, 2), (Preferences.GetInt("a", 0), Preferences.GetInt("b", 0)));
    }

    [Fact]
    public void ADamagedLineCostsOnlyItself()
    {
        using var folder = new Folder();
        Preferences.Set("a", 1);
        Preferences.Set("b", 2);
        // Takes the tab from the line of "a" and appends two lines with broken escapes: a key that
        // ends in a lone backslash, and one with \8 and \x. The line of "b" stays whole.
        File.WriteAllText(folder["preferences"], File.ReadAllText(folder["preferences"]).Replace("a\t", "a ") + "x\\\ti5\n\\8\\x\ti5\n");

        Restart(folder);

        Assert.Equal((0, 2), (Preferences.GetInt("a", 0), Preferences.GetInt("b", 0)));
        // One message for the file, not one for each bad line.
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

        // Puts another key in place without a restart, so Get has to notice the change. The secret
        // can't be read any more: the result is null, and the message must not tell its name.
        File.WriteAllText(folder["key"], Convert.ToBase64String(new byte[32]));
        Assert.Null(Secrets.Get("LastPassword_0"));
        Assert.DoesNotContain("LastPassword", Assert.Single(folder.Lines));

        // Secrets lie among the preferences and vanish with them. A missing secret is null without
        // a message, so the count of lines stays at one.
        Preferences.Clear();
        Restart(folder);
        Assert.Null(Secrets.Get("LastPassword_0"));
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
        // Another folder gives another id, so the id belongs to the folder and isn't derived from
        // the machine.
        Assert.NotEqual(id, Device.Id);
    }

    [Fact]
    public void TwoProgramsKeepEachOthersSettings()
    {
        using var folder = new Folder();
        var other = new OtherProgram();
        const int settings = 300;
        Preferences.Set("shared", 0);
        // The other program has read the file now. What it holds is out of date as soon as the
        // loop below begins.
        Assert.Equal(0, other.Get("shared", -1));

        // Both write 300 settings to the same file at once. If one saved its own state without
        // taking in the other's, settings would be lost.
        var theirs = new System.Threading.Thread(() =>
        {
            for (var i = 0; i < settings; i++)
                other.Set($"theirs{i}", i);
        });
        theirs.Start();
        for (var i = 0; i < settings; i++)
            Preferences.Set($"ours{i}", i);
        theirs.Join();
        other.Set("shared", 1);
        other.SetSecret("theirs", "their password");
        // Each program reads the other's secret below, so both must have come to use the same key.
        Secrets.Set("ours", "our password");

        Assert.Equal(1, Preferences.GetInt("shared", -1));
        Assert.All(Enumerable.Range(0, settings), i => Assert.Equal((i, i, i, i),
            (Preferences.GetInt($"ours{i}", -1), Preferences.GetInt($"theirs{i}", -1), other.Get($"ours{i}", -1),
                other.Get($"theirs{i}", -1))));
        Assert.Equal(("their password", "our password"), (Secrets.Get("theirs"), other.GetSecret("ours")));
        Assert.Equal(Device.Id, other.Id);
        Assert.Empty(folder.Lines);
    }

    [Fact]
    public void WhatCanNotBeSavedNowIsSavedWithTheNextSetting()
    {
        using var folder = new Folder();
        Preferences.Set("a", 1);
        Directory.CreateDirectory(folder["preferences.new"]);              // where the file is written first
        Preferences.Set("b", 2);
        Assert.Contains("could not be saved", Assert.Single(folder.Lines));
        Assert.Equal((1, 2), (Preferences.GetInt("a", 0), Preferences.GetInt("b", 0)));

        Directory.Delete(folder["preferences.new"]);
        // The file changes while "b" is still unsaved here. The next Set has to join three things:
        // the file with "c", the pending "b" and the new "d".
        new OtherProgram().Set("c", 3);
        Preferences.Set("d", 4);
        Restart(folder);
        Assert.Equal((1, 2, 3, 4),
            (Preferences.GetInt("a", 0), Preferences.GetInt("b", 0), Preferences.GetInt("c", 0), Preferences.GetInt("d", 0)));
    }

    [Fact]
    public void AFolderThatTakesNoFilesStopsNothing()
    {
        using var folder = new Folder();
        // A file where the folder should be, so nothing can be created in it. Values must then
        // last at least as long as the program runs.
        File.WriteAllText(folder["user"], "");
        Device.UserFolder = folder["user"];
        Preferences.Set("a", 1);
        Secrets.Set("b", "密碼");
        Assert.Equal((1, "密碼", Device.Id), (Preferences.GetInt("a", 0), Secrets.Get("b"), Device.Id));
    }

    /// <summary>
    /// Plays a restart within one process. Each store is read once while the folder is another one,
    /// which makes it drop what it held. After the way back the next access has to load from the
    /// disk.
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
