/*
 * Starts the engine on an empty scene and a test window, so that character pictures can be played
 * without the game around them. Ship packs frames and tables into a bundle for a picture number,
 * Play starts an action on a view, and Step or Until lets the frames pass. Two stages must not
 * overlap, since App, Setup and Device are shared by the whole process.
 */
namespace Tests;

/// <summary>A scene without a map, and picture numbers whose frames are plain rectangles.</summary>
public sealed class FigureStage : IDisposable
{
    private const int Empty = 94;

    private readonly Folder _folder = new();

    public FigureStage()
    {
        SampleWorld.Ship();
        Setup.Register();
        Scenes.Define(Empty, () => { });
        // The folder noted the former ProgramFolder when it was made, and puts it back when
        // disposed.
        Device.ProgramFolder = _folder["shipped"];
        App.Start(new TestBackend(), Empty);
    }

    public List<string> Log => _folder.Lines;
    public RoleAnima Tables => Singleton<RoleAnima>.Instance;

    /// <summary>Frames of the given sizes in pixels, with the tables that come with them.</summary>
    public static void Ship(string path, long image, string frames, params (string Name, string Text)[] tables)
    {
        var files = tables.Select(t => (t.Name + ".txt", System.Text.Encoding.UTF8.GetBytes(t.Text))).ToList();
        foreach (var frame in frames.Split(' '))
        {
            // "7:30x40" splits into 7, 30 and 40 and becomes 7.png, 30 by 40 pixels.
            var parts = frame.Split(':', 'x');
            files.Add((parts[0] + ".png", new Bitmap(int.Parse(parts[1]), int.Parse(parts[2])).ToPng()));
        }

        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // The offset depends on the last digit of the number: picture 1003 gets offsetValue + 3 *
        // 2, that is 6 more.
        Bundle.Write(path, AssetBundleMgr.offsetValue + (ulong)(image % 10 * 2), files);
    }

    public static void Ship(long image, string frames, params (string Name, string Text)[] tables) =>
        Ship(Common.GetAssetBundlePath($"char{image}.assetbundle"), image, frames, tables);

    public static RoleShowImageInfo Play(long image, ActionEnum action, bool repeat = true, SpriteView? view = null,
        RoleImageType type = RoleImageType.ROLE)
    {
        view ??= new Node("picture").Add<SpriteView>();
        return RoleShowImageInfo.GetRoleShowImageInfo(view, image, repeat, type, DirEnum.DOWN, action, false, view.Node);
    }

    public void Step(double seconds = 0.02) => App.Step(seconds);

    public void Until(Func<bool> holds) => Frames.Until(holds, () => Log);

    public void Dispose()
    {
        App.Quit();
        Setup.Clear();
        Common.m_Configs = new();
        _folder.Dispose();
    }
}
