/*
 * Opens one tool scene per test, for battles, the chat list or the map editor, and works its
 * controls while time is stepped by hand. Open starts the app and builds the window named like the
 * type, and Pass runs frames for a number of seconds. Much of what happens is read from the log
 * lines that the folder collects, counted by Lines. Dispose quits the app before it clears the
 * setup and the folder.
 */
namespace Tests;

/// <summary>Scenes in which parts of the game are tried by themselves.</summary>
public sealed class ToolSceneTests : IDisposable
{
    private readonly Folder _folder = new();

    public void Dispose()
    {
        App.Quit();
        Setup.Clear();
        _folder.Dispose();
    }

    [Fact]
    public void TwoAttackOneAfterTheOtherAndAreStruckBack()
    {
        var scene = Open<BattleTest>();
        // By now the first blow has been struck back, and the attacker is away from its place.
        Pass(1.6);
        Assert.Equal(1, Lines("发动 反击"));
        Assert.NotEqual("2.5 1.5", At(scene.self));

        // Nothing goes on in a pause, not even the time that a skill may take.
        scene.btn.Clicked.Raise();
        var there = scene.rival.Position;
        // Fifteen seconds are more than a skill may take, so a timer that ran on in the pause
        // would have ended the attack.
        Pass(15);
        Assert.Equal((there, 0), (scene.rival.Position, Lines("攻击技能结束")));
        scene.btn.Clicked.Raise();

        // Skills that don't end by themselves would take ten seconds each.
        Pass(9);
        Assert.Equal((2, 2, 0), (Lines("攻击技能结束"), Lines("发动 反击"), BattleDispther.Instance.Count));
        // Both attackers are back where they began.
        Assert.Equal(("2.5 1.5", "2.5 -1.5"), (At(scene.self), At(scene.self1)));
        Assert.All([BattleSystem.Instance.self, BattleSystem.Instance.self1, BattleSystem.Instance.rival],
            one => Assert.Null(BattleSystem.Instance.GetActionController(one).currentAction));
    }

    [Fact]
    public void AnAttackThatNeverEndsIsGivenUp()
    {
        var scene = Open<BattleTest>();
        Pass(0.2);
        // Without its tweens the attack can't come to its end. At 9.2 seconds it still holds on;
        // at 10.7 the limit of ten has passed and it is ended from outside.
        Tween.KillAll(scene.self);
        Pass(9);
        Assert.Equal(0, Lines("攻击技能结束"));
        Pass(1.5);
        Assert.Equal(1, Lines("攻击技能结束"));
    }

    [Fact]
    public void TheChatListIsFilledRebuiltAndGrows()
    {
        var scene = Open<ChatTest>();
        Pass(0.5);
        Assert.Equal(2, scene.reuseLayout.chatcellScreens.Count);
        var (low, high) = (scene.bubbles.chatcellScreens[0].rect.Height, scene.bubbles.chatcellScreens[1].rect.Height);
        // The second bubble has to be clearly higher than the first, which shows that heights
        // follow the text.
        Assert.True(scene.bubbles.chatcellScreens.Count == 11 && low > UIChatDetailsItemScreen.Around && high > low + 20, $"{low}, {high}");
        scene.btn.Clicked.Raise();
        Pass(0.5);
        Assert.Equal((11, 13), (scene.reuseLayout.chatcellScreens.Count, scene.content.Count));
        scene.btnAdd.Clicked.Raise();
        // The button adds 14 entries and the ended edit one more: 13 + 14 + 1 = 28.
        scene.inputField.EditEnded.Raise("");
        Pass(0.5);
        Assert.Equal((13, 28), (scene.reuseLayout.chatcellScreens.Count, scene.content.Count));
        Assert.Equal(28, scene.newest.cellScreens.Count);
        scene.btnAdd.Clicked.Raise();
        scene.btnAdd.Clicked.Raise();
        // Two more presses make 28 + 2 * 14 = 56 entries, with indexes 0 to 55. The list keeps 50
        // cells, so the oldest six are gone and the first one has index 6.
        Assert.Equal((50, 6, 55), (scene.newest.cellScreens.Count, scene.newest.cellScreens[0].ctrl!.index,
            scene.newest.cellScreens[^1].ctrl!.index));
        Assert.Equal(scene.content[10], Assert.IsType<ChatTestCell>(scene.reuseLayout.chatcellScreens[10].chatCell).txt.Text);
    }

    [Fact]
    public void AMapIsWalkedChangedAndSaved()
    {
        var editor = Open<MapEditEvent>();
        var controls = editor.Node.Get<MapEditCtrl>()!;
        controls.map.Text = "999";
        controls.btnMap.Clicked.Raise();
        Assert.Contains(_folder.Lines, line => line.Contains("未知地圖"));
        controls.map.Text = "101";
        controls.x.Text = "24";
        controls.y.Text = "24";
        controls.btnMap.Clicked.Raise();
        controls.btnWarp.Clicked.Raise();
        var stick = Scenes.All<JoystickEvent>().Single();
        stick.OnMove(-1, 0);
        stick.OnMoveStart();
        Pass(1);
        stick.OnMoveEnd();
        // The role may still be on its way when the stick is let go, so it gets time to arrive.
        Pass(3);
        var at = Singleton<Role>.Instance.roleAttr.nowPos;
        // Moving left on the screen lowers x and y alike, from 24 to 18, since the ground is seen
        // at a slant.
        Assert.Equal((18, 18), (at.x, at.y));

        (controls.tile.Text, controls.building.Text) = ("1001", "5099");
        controls.btnTile.Clicked.Raise();
        controls.btnBuilding.Clicked.Raise();
        controls.btnSave.Clicked.Raise();
        Assert.Contains(_folder.Lines, line => line.Contains("已存檔"));
        var file = File.ReadAllBytes(Path.Combine(Device.ToolFolder, "Assets", "MapData", "101.txt"));
        // Numbers in the file take two bytes, the higher one first; width and height stand at 40
        // and 42, and the cells begin at 44.
        var (wide, high) = (file[40] << 8 | file[41], file[42] << 8 | file[43]);
        // Cells lie row by row, one layer after the other. On a map 100 wide, (18, 18) in layer 0
        // would be at 44 + 2 * (18 + 100 * 18) = 3680. The pattern is always true and only gives
        // the offset a name.
        int Saved(int layer) => 44 + 2 * (layer * wide * high + (int)at.x + wide * (int)at.y) is var i ? file[i] << 8 | file[i + 1] : 0;
        Assert.Equal((44 + 4 * wide * high, 1001, 5099), (file.Length, Saved(0), Saved(1)));
    }

    [Fact]
    public void WhatCanNotBeSavedLeavesTheOldMapAndTheControls()
    {
        var controls = Open<MapEditEvent>().Node.Get<MapEditCtrl>()!;
        controls.map.Text = "101";
        controls.btnMap.Clicked.Raise();
        var assets = Path.Combine(Device.ToolFolder, "Assets");
        var map = Path.Combine(assets, "MapData", "101.txt");
        // A folder where the new map file should go, and below a file where the picture's folder
        // should go, make both kinds of saving fail on any system.
        Directory.CreateDirectory(map + ".new");
        File.WriteAllText(map, "old");
        File.WriteAllText(Path.Combine(assets, "Texture"), "in the way of the folder");

        controls.btnSave.Clicked.Raise();
        Assert.Equal((1, 0, "old"), (Lines("無法寫入"), Lines("已存檔"), File.ReadAllText(map)));
        controls.btnPicture.Clicked.Raise();
        Pass(0.5);
        // The controls must be in view again even though the picture failed.
        Assert.Equal((2, true), (Lines("無法寫入"), controls.Node.ActiveInTree));
    }

    /// <summary>However far it was, and only to places that there are.</summary>
    [Fact]
    public void AJumpShowsTheGroundAround()
    {
        var controls = Open<MapEditEvent>().Node.Get<MapEditCtrl>()!;
        controls.map.Text = "102";
        controls.btnMap.Clicked.Raise();
        // Each jump is paired with a tile that must be there afterwards. 500 is off the map, so
        // the ground around the place before, 2, has to remain.
        foreach (var (to, around) in new[] { ("55", 30), ("2", 30), ("500", 30), ("24", 50) })
        {
            (controls.x.Text, controls.y.Text) = (to, to);
            controls.btnWarp.Clicked.Raise();
            Pass(0.1);
            Assert.Contains(around, Singleton<MapLogic>.Instance.m_TileGameObject.GetValueOrDefault(around).OrEmpty().Keys);
        }

        Assert.Contains(_folder.Lines, line => line.Contains("沒有這個地方"));
    }

    /// <summary>
    /// Rounded to two decimals, so tiny remainders of a tween don't count.
    /// </summary>
    private static string At(Node node) => $"{node.Position.X:0.##} {node.Position.Y:0.##}";

    private int Lines(string part) => _folder.Lines.Count(line => line.Contains(part));

    /// <summary>
    /// The app is static, so a test opens one scene only; Single throws unless exactly one T is
    /// there.
    /// </summary>
    private static T Open<T>() where T : class
    {
        SampleWorld.Ship();
        Setup.Register();
        App.Start(new TestBackend(), SceneSwitchMgr.LoginScene);
        GameFrame.CreateInstance();
        Setup.BuildWindow(typeof(T).Name);
        Pass(0.03);
        return Scenes.All<T>().Single();
    }

    /// <summary>
    /// Rounds up to whole frames: 0.03 seconds are 1.8 frames, so two are run.
    /// </summary>
    private static void Pass(double seconds)
    {
        for (var i = 0; i < seconds * 60; i++)
            App.Step(1 / 60.0);
    }
}
