/*
 * Fills single columns of the sample tables, runs a game on them and checks what the player then
 * sees or what the log tells. The constructor ships the sample world and keeps its tables; a
 * column that matters from the start is filled before Enter, which creates the game and waits for
 * both bars of buttons. The task test enters first, because it picks its row by the people in
 * view.
 */
namespace Tests;

/// <summary>Columns that the sample world leaves as they are: whoever fills them sees something change.</summary>
public sealed class FilledColumnTests : IDisposable
{
    private readonly Configs _tables;
    private readonly Columns _columns = new();
    private Rig? _game;

    public FilledColumnTests()
    {
        SampleWorld.Ship();
        _tables = Common.m_Configs;
    }

    public void Dispose()
    {
        // The game goes first, so that it no longer runs when the columns are disposed. It is null
        // in a test that never called Enter.
        _game?.Dispose();
        _columns.Dispose();
    }

    [Theory]
    [InlineData(ModuleType.Team, "btnTeam")]
    [InlineData(ModuleType.Trading, "btnTrading", "btnJys")]
    [InlineData(ModuleType.Ride, "btnRide")]
    [InlineData(ModuleType.Bag, "btnBag")]
    [InlineData(ModuleType.Activity, "btnActivity")]
    [InlineData(ModuleType.Ranking, "btnRank")]
    [InlineData(ModuleType.VIP, "btnVIP")]
    [InlineData(ModuleType.Store, "btnStore")]
    [InlineData(ModuleType.Setting, "btnSetting")]
    public void AFeatureHasItsButtonsFromItsLevelOn(ModuleType feature, params string[] buttons)
    {
        const int asked = 3;
        _columns.Fill(_tables.GetFunctionsByID((int)feature)!, nameof(FunctionsDefine.level), asked);
        _columns.Fill(_tables.GetUiManagerByID("ShopBoothDownBtn")!, nameof(UiManagerDefine.showFlg), true);
        Enter();
        // Shows that the buttons are hidden below the level asked for. Without this, buttons that
        // are visible from the start would pass as well.
        Assert.All(buttons, name => Assert.False(Button(name).Active, name));

        _game!.World.Levels.Set(_game.Player, asked);
        // The lambda answers null until all the buttons are active; `this` merely serves as
        // something that isn't null.
        _game.Until(() => buttons.All(name => Button(name).Active) ? this : null);
    }

    /// <summary>
    /// The first row closes the feature by its flag alone, with both times empty. The second leaves
    /// the flag off, so only the span of time can hide the button.
    /// </summary>
    [Theory]
    [InlineData(true, "", "")]
    [InlineData(false, "2020-01-01", "2020-02-01")]
    public void AFeatureMayBeClosedOrHaveItsTime(bool isClosed, string from, string to)
    {
        var row = _tables.GetFunctionsByID((int)ModuleType.Team)!;
        _columns.Fill(row, nameof(row.disable), isClosed);
        _columns.Fill(row, nameof(row.startTime), from);
        _columns.Fill(row, nameof(row.endTime), to);
        Enter();
        Assert.False(Button("btnTeam").Active);
    }

    [Theory]
    [InlineData((int)SprotoType.TaskStatus.ACCEPT)]
    [InlineData((int)SprotoType.TaskStatus.FINISH)]
    public void PeopleShowWhatTheyThinkOfATask(int status)
    {
        Enter();
        var people = AOIHandler.Instance.m_OtherRoleScriptMaps;
        _game!.Until(() => people.Count > 0 ? people : null);
        // Both people of the task must be in view, since one status may concern the giver and the
        // other the receiver. Both chat columns are filled, so the same row serves either status.
        var row = _tables.Task.Find(task => people.ContainsKey(task.startNpc) && people.ContainsKey(task.endNpc))!;
        _columns.Fill(row, nameof(row.taskBeginSliceChat), 1);
        _columns.Fill(row, nameof(row.taskEndSliceChat), 2);
        var plates = RoleUIMgr.Instance.m_Canvas.Node.Children;
        // Counted after entering and before sending, so that only what the message brings makes
        // the number grow.
        var before = plates.Count;
        _game.Player.Send(new Task_TaskInfo.request { taskInfo = new() { [row.ID] = new() { taskId = row.ID, taskStatus = status } } });
        _game.Frames(3);
        Assert.True(plates.Count > before);
    }

    [Fact]
    public void AThirdRebirthOfPetsKeepsToTheLastRow() =>
        Assert.Equal((150, 150), (Singleton<PetLogic>.Instance.getPetMaxLevel(3), _tables.GetConfig().HighestPetLevel(3)));

    /// <summary>
    /// The row with false proves that the line appears at all; otherwise its absence on a quiet
    /// server would show nothing. 7654 is merely a number that is easy to find in the log.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SomeServersTellNoExperience(bool isQuiet)
    {
        _columns.Fill(_tables.GetConfig(), nameof(ConfigDefine.btServer), isQuiet);
        Enter();
        EventManager.OnPetInfoChange.BroadcastMessage([new() { addExp = 7654 }]);
        _game!.Frames(30);
        Assert.Equal(!isQuiet, _game.Log.Exists(line => line.Contains("7654")));
    }

    [Fact]
    public void AnEditionBringsItsOwnGlowPlateAndLoginArt()
    {
        _columns.Fill(_tables.GetUiManagerByID("UIVersionName")!, nameof(UiManagerDefine.abname), "_it");
        _columns.Fill(_tables.GetUiManagerByID("UILogin")!, nameof(UiManagerDefine.EAssetsType), 7);
        Enter();
        // The names follow from the columns filled above: "_it" ends the first two, and 7 is added
        // to "uispr_newlogin". Each bundle holds a text node called "own", by which the checks
        // below recognise it, and must be written before it is asked for.
        foreach (var name in new[] { "warppoint_it", "uinpcname_it", "uispr_newlogin7" })
        {
            Directory.CreateDirectory(Common.GetAssetBundleUpdatePath(""));
            Bundle.Write(Common.GetAssetBundleUpdatePath(name + ".assetbundle"), AssetBundleMgr.offsetValue,
                [(name + ".ui", "node 100x20\n  text ~own fill"u8.ToArray())]);
        }

        var plate = RoleUIMgr.Instance.InitNpcName(new("who"), 1, "it", 0);
        Assert.Equal(("own", "uispr_newlogin7"), (plate.Down<Label>()!.Node.Name, UIAtlasManager.GetABName("uispr_newlogin")));
        Assert.NotNull(RoleUIMgr.Instance.InitWarpPoint(3, 5).AllDown<Label>().Find(label => label.Node.Name == "own"));
    }

    private void Enter()
    {
        _game = new();
        _game.Until(GameUIManager.Instance.GetUI<UIFunctionsScreen>);
        _game.Until(GameUIManager.Instance.GetUI<TopModulePanelScreen>);
    }

    /// <summary>
    /// Looks through both bars and throws if neither has the name, so a misspelt button fails
    /// instead of passing as hidden. Enter must have run, as both screens are taken to exist.
    /// </summary>
    private static Node Button(string name) =>
        new ScreenBase[] { GameUIManager.Instance.GetUI<UIFunctionsScreen>()!, GameUIManager.Instance.GetUI<TopModulePanelScreen>()! }
            .SelectMany(bar => bar.ctrl.Node.AllDown<ButtonBase>()).First(button => button.Node.Name == name).Node;
}
