/*
 * Puts damaged or faulty bundles where updates lie and checks that the client falls back on what
 * it had and logs the fault. Two tests open a message window, once with a broken bundle and once
 * with a sound bundle that holds a faulty layout; the third loads tables again. Each test writes
 * its file before the client asks for it, and has a Rig of its own.
 */
using System.Text;

namespace Tests;

/// <summary>Files that came damaged: one line in the log names each, something is shown, and the game goes on.</summary>
public sealed class BadContentTests : IDisposable
{
    private readonly Rig _game = new();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("cut")]
    [InlineData("changed inside")]
    public void AnUpdateThatCantBeReadGivesWayToWhatTheGameHasBrought(string fault)
    {
        var file = Common.GetAssetBundleUpdatePath("uiuitipmsgbox.assetbundle");
        // Starts from the shipped bundle, so the damage made here is all that is wrong with the
        // copy.
        var data = File.ReadAllBytes(Common.GetAssetBundlePath(Path.GetFileName(file)));
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        // Adding one always changes a byte, since 255 wraps to 0. It lies 100 bytes behind the
        // offset, within the content.
        data[(int)AssetBundleMgr.offsetValue + 100]++;
        File.WriteAllBytes(file, fault == "cut" ? data[..(data.Length / 2)] : data);

        var screen = _game.Open<UITipMsgBoxScreen>(new UITipMsgBoxScreenParam("hello"));

        Assert.NotEmpty(screen.ctrl.Node.AllDown<Row>(hidden: false));     // a draft has none
        // Single also fails if the damage is logged twice.
        Assert.Contains("uiuitipmsgbox.assetbundle: damaged", Assert.Single(_game.Log, l => l.Contains("damaged")));
        Assert.DoesNotContain(_game.Log, l => l.StartsWith("Exception", StringComparison.Ordinal) || l.Contains("open ui error"));
    }

    /// <summary>Whoever wrote it reads where the fault lies. Players have the window as it was.</summary>
    [Fact]
    public void AWindowStaysAsItWasWhereAnUpdatesLayoutHasAFault()
    {
        Bundle.Write(Common.GetAssetBundleUpdatePath("uiuitipmsgbox.assetbundle"), AssetBundleMgr.offsetValue,
            [("UITipMsgBox.ui", "UITipMsgBoxCtrl\n  wheel .\n  button btnClose 10x10 round=yes"u8.ToArray())]);

        var screen = _game.Open<UITipMsgBoxScreen>(new UITipMsgBoxScreenParam("hello"));

        Assert.NotEmpty(screen.ctrl.Node.AllDown<Row>(hidden: false));
        Assert.Contains(_game.Log, line => line.Contains("UITipMsgBox.ui:2: ", StringComparison.Ordinal));
    }

    [Fact]
    public void DamagedTablesLeaveTheLastOnes()
    {
        var before = Common.m_Configs;
        Bundle.Write(Common.GetAssetBundleUpdatePath("configs.assetbundle"), AssetBundleMgr.offsetValue,
            [("Configs.txt", Encoding.UTF8.GetBytes("no tables"))]);

        Assert.False(Common.InitConfigsData(shipped: false));
        // Compares the object itself: a failed load may not swap in new or half-filled tables.
        Assert.Same(before, Common.m_Configs);
        Assert.Single(_game.Log, l => l.Contains("Configs.txt"));
    }
}
