using System.Text;

namespace Tests;

/// <summary>Files that came damaged: one line in the log names each, something is shown, and the game goes on.</summary>
public sealed class BadContentTests : IDisposable
{
    private readonly Rig _game = new();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("half a bundle", "uiuitipmsgbox.assetbundle: damaged")]
    [InlineData("no such widget", "uiuitipmsgbox.assetbundle/UITipMsgBox.ui: damaged: UITipMsgBox.ui:2: ")]
    public void AWindowOpensWithoutItsLayout(string fault, string line)
    {
        var file = Common.GetAssetBundleUpdatePath("uiuitipmsgbox.assetbundle");
        if (fault == "half a bundle")
        {
            var whole = File.ReadAllBytes(Common.GetAssetBundlePath(Path.GetFileName(file)));
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllBytes(file, whole[..(whole.Length / 2)]);
        }
        else
        {
            Bundle.Write(file, AssetBundleMgr.offsetValue,
                [("UITipMsgBox.ui", "UITipMsgBoxCtrl\n  wheel .\n  button btnClose 10x10 round=yes"u8.ToArray())]);
        }

        var screen = _game.Open<UITipMsgBoxScreen>(new UITipMsgBoxScreenParam("hello"));

        Assert.NotEmpty(screen.ctrl.Node.AllDown<Graphic>(hidden: false));
        Assert.Contains(line, Assert.Single(_game.Log, l => l.Contains("damaged")));
        Assert.DoesNotContain(_game.Log, l => l.StartsWith("Exception", StringComparison.Ordinal) || l.Contains("open ui error"));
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
