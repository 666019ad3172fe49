/*
 * Checks which values LocalStore fills in by itself, which it leaves alone, and that a password
 * can't be read in the files it writes. The constructor replaces the shared Common.m_Configs, and
 * Dispose removes the folder and clears the shared setup, so that no test sees what another has
 * left.
 */
namespace Tests;

public sealed class LocalStoreTests : IDisposable
{
    private readonly Folder _folder = new();

    /// <summary>Without the tables that others have read.</summary>
    public LocalStoreTests() => Common.m_Configs = new();

    public void Dispose()
    {
        _folder.Dispose();
        Setup.Clear();
    }

    [Fact]
    public void TheFirstRunFillsWhatIsMissing()
    {
        // A zero that was set counts as a value and survives InitAll, while the window's place
        // goes back to 9999.
        LocalStore.SetIntValue(LocalName.ShowName, 0);
        LocalStore.SetFloatValue(LocalName.BattleTeamControlWinX, 12);
        LocalStore.InitAll();

        Assert.Equal(0, LocalStore.GetIntValue(LocalName.ShowName));
        Assert.Equal(9999, LocalStore.GetFloatValue(LocalName.BattleTeamControlWinX));
        Assert.Equal("scn", LocalStore.GetStringValue(LocalName.Language, 5));
        Assert.Equal(0.4f, LocalStore.GetFloatValue(LocalName.Vision));
        // With the id 5 Vision has no value and reads as InvalidFloat, though Language answers for
        // 5 as well.
        Assert.Equal(LocalName.InvalidFloat, LocalStore.GetFloatValue(LocalName.Vision, 5));

        LocalStore.SetFloatValue(LocalName.BattleTeamControlWinX, 12);
        LocalStore.FillMissing();                                          // after every battle
        Assert.Equal(12, LocalStore.GetFloatValue(LocalName.BattleTeamControlWinX));
    }

    [Fact]
    public void APasswordNeverLiesOpen()
    {
        Preferences.Set("LastPassword_0", "old and open");
        Assert.Equal("old and open", LocalStore.GetStringValue(LocalName.LastPassword));
        LocalStore.SetStringValue(LocalName.LastPassword, "new and hidden");

        Assert.Equal("new and hidden", LocalStore.GetStringValue(LocalName.LastPassword));
        // Neither word may be left in any file, so the new password must also replace the open
        // one.
        Assert.All(Directory.GetFiles(_folder[""], "*", SearchOption.AllDirectories),
            file => Assert.DoesNotMatch("open|hidden", File.ReadAllText(file)));
    }
}
