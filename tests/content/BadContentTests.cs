using System.Text;

namespace Tests;

/// <summary>Files that came damaged: one line in the log names each, something is shown, and the game goes on.</summary>
public sealed class BadContentTests : IDisposable
{
    private readonly Rig _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void AWindowOpensWithoutItsLayout()
    {
        var file = Common.GetAssetBundleUpdatePath("uiuitipmsgbox.assetbundle");
        var whole = File.ReadAllBytes(Common.GetAssetBundlePath(Path.GetFileName(file)));
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, whole[..(whole.Length / 2)]);

        var screen = _game.Open<UITipMsgBoxScreen>(new UITipMsgBoxScreenParam("hello"));

        Assert.NotEmpty(screen.ctrl.Node.AllDown<Graphic>(hidden: false));
        Assert.Contains("uiuitipmsgbox.assetbundle: damaged", Assert.Single(_game.Log, l => l.Contains("damaged")));
        Assert.DoesNotContain(_game.Log, l => l.StartsWith("Exception", StringComparison.Ordinal) || l.Contains("open ui error"));
    }

    /// <summary>Whoever wrote it reads where the fault lies, and no test goes on with another window in its place.</summary>
    [Fact]
    public void AWindowWithAFaultInItsLayoutStaysAway()
    {
        Bundle.Write(Common.GetAssetBundleUpdatePath("uiuitipmsgbox.assetbundle"), AssetBundleMgr.offsetValue,
            [("UITipMsgBox.ui", "UITipMsgBoxCtrl\n  wheel .\n  button btnClose 10x10 round=yes"u8.ToArray())]);

        var fault = Assert.Throws<TimeoutException>(() => _game.Open<UITipMsgBoxScreen>(new UITipMsgBoxScreenParam("hello")));

        Assert.Contains("UITipMsgBox.ui:2: ", fault.Message);
        _game.Find("UIRollTipMsgBox");
    }

    [Fact]
    public void DamagedTablesLeaveTheLastOnes()
    {
        var before = Common.m_Configs;
        Bundle.Write(Common.GetAssetBundleUpdatePath("configs.assetbundle"), AssetBundleMgr.offsetValue,
            [("Configs.txt", Encoding.UTF8.GetBytes("no tables"))]);

        Assert.False(Common.InitConfigsData(shipped: false));
        Assert.Same(before, Common.m_Configs);
        Assert.Single(_game.Log, l => l.Contains("Configs.txt"));
    }
}
