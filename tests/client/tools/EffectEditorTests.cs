/*
 * Drives the effect editor through its own widgets, the way a maker uses it: name an effect, put a
 * figure on show, move sliders, stage the figure's values, save, and load the file again. The
 * constructor starts the app on a test backend and builds the editor window alone, and xUnit makes
 * a new instance for each test, so no test sees another's figures. Begin opens the editing part
 * and comes before staging. Press does the clicking and lets frames run afterwards, so results can
 * be checked right after it.
 */
using System.Threading.Tasks;

namespace Tests;

/// <summary>The effect editor in a scene of its own, without figures' pictures.</summary>
public sealed class EffectEditorTests : IDisposable
{
    private readonly Folder _folder = new();
    private readonly SpriteFxEditor _editor;

    /// <summary>
    /// The editor is looked up after a Step because the window needs frames to come up. Single also
    /// proves that exactly one editor was built.
    /// </summary>
    public EffectEditorTests()
    {
        SampleWorld.Ship();
        Device.BundleMaker = new Gallery();
        Setup.Register();
        App.Start(new TestBackend(), SceneSwitchMgr.LoginScene);
        GameFrame.CreateInstance();
        Setup.BuildWindow(nameof(SpriteFxEditor));
        Step();
        _editor = Scenes.All<SpriteFxEditor>().Single();
    }

    private SpriteFxEditorCtrl Widgets => _editor.m_Ctrl;

    public void Dispose()
    {
        // Device.BundleMaker is static and would outlive this instance, so it is cleared for the
        // tests that run later in the same process.
        App.Quit();
        Setup.Clear();
        _folder.Dispose();
        Device.BundleMaker = null;
    }

    /// <summary>All pictures are known, but for one, and none can be seen.</summary>
    private sealed class Gallery : IBundleMaker
    {
        public const string Unknown = "100777";
        /// <summary>
        /// A null task says that there is no such picture; a completed one says that it is known,
        /// with nothing to wait for.
        /// </summary>
        public Task? Coming(string path) => path.Contains(Unknown, StringComparison.Ordinal) ? null : Task.CompletedTask;
    }

    [Fact]
    public void AnEffectIsMadeTunedWrittenAndReadAgain()
    {
        Begin(7, SpriteFXType.Fire);
        Widgets.inputTag.Text = "火 \"a\"";
        Press(Widgets.roleId.btn);
        Widgets.selectRole.IsOn = true;
        Step();
        Assert.Equal(["火速度", "火强度", "透明度"], Sliders.Select(row => row.text.Text));
        Assert.Equal([64, 1, 1], Sliders.Select(row => row.slider.Value));
        // The file keeps two decimals: 0.375 is written as 0.38, and 0.38 is what the loaded
        // effect has further down.
        Sliders[1].slider.Value = 0.375f;
        // Staging takes the figure's values into the effect's data, and saving writes that data to
        // disk, so the order of the two matters.
        Press(Widgets.btnStaging);
        Press(Widgets.btnMountSave);
        Assert.Equal("""{"fxId":7,"isRidePet":false,"isRoleMaskSame":false,"tag":"火 \"a\"","unitRoleFxInfos":[{"rid":100000,"unitList":[{"index":1,"fxType":6,"param":[64,0.38,1]}]}]}""", File.ReadAllText(FileOf(7)));

        Press(Widgets.btnBackNew);
        // No figure may survive the way back; otherwise the values checked below could come from
        // the old figure and not from the file.
        Assert.DoesNotContain(Scenes.All<UIRoleNormalEvent>(), figure => figure.Alive());
        Widgets.loadEffectId.inputField.Text = "7";
        Press(Widgets.loadEffectId.btn);
        var body = _editor.uIRoleNormal!.m_RideRoleSpriteRender;
        Assert.Equal(0.38f, SpriteFxHelper.Find(body, SpriteFXType.Fire)!["_Value2"]);
        Assert.Equal((SpriteFXType.Fire, "100000"), (_editor.roleFxType, Widgets.dropdown.Caption));
    }

    [Fact]
    public void WhatCoversARiderFollowsTheBody()
    {
        Widgets.selectRidePet.IsOn = Widgets.maskRoleSame.IsOn = true;
        Begin(8, SpriteFXType.GoldFx);
        Widgets.rideId.inputField.Text = "103001";
        Press(Widgets.rideId.btn);
        Widgets.selectRole.IsOn = true;
        Step();
        // One slider of the body is moved, and the same 3 must turn up on the front part of the
        // ride.
        Sliders[0].slider.Value = 3;
        Step();
        Assert.Equal(3, SpriteFxHelper.Find(_editor.uIRoleNormal!.m_RideFrontSpriteRender, SpriteFXType.GoldFx)!["Gold"]);
        Press(Widgets.btnStaging);
        // A single staging gives two units here, 1 and 3, where the rider of the first test gave
        // only unit 1.
        Assert.Equal([1, 3], _editor.spriteFxJsonInfo.FindElement(103001)!.unitList.Select(unit => unit.index));
    }

    [Fact]
    public void EntriesAreReplacedAndDeleted()
    {
        Begin(9, SpriteFXType.Ice);
        // Image 100000 is staged twice. Its second staging removes the earlier entry and goes to
        // the end, which leaves 100005, 100000.
        foreach (var image in new[] { "100000", "100005", "100000" })
        {
            Widgets.roleId.inputField.Text = image;
            Press(Widgets.roleId.btn);
            Press(Widgets.btnStaging);
        }

        // Gallery has no picture for this one, so staging it must leave the list as it was.
        Widgets.roleId.inputField.Text = Gallery.Unknown;
        Press(Widgets.roleId.btn);
        Press(Widgets.btnStaging);

        Assert.Equal([100005, 100000], _editor.spriteFxJsonInfo.unitRoleFxInfos.Select(entry => entry.rid));
        // Deleting takes out the figure on show, 100000, and the editor turns to the one that is
        // left.
        Press(Widgets.btnDelRole);
        Assert.Equal(100005, _editor.uIRoleNormal!.m_Role.roleAttr.imageId);
        Press(Widgets.btnDelRole);
        // With no entries left, saving leaves no file.
        Press(Widgets.btnMountSave);
        Assert.False(File.Exists(FileOf(9)));
    }

    [Fact]
    public void FilesAreSearchedAndShownPageByPage()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(FileOf(1))!);
        var many = new SpriteFxJsonInfo { fxId = 1, tag = "many" };
        // Sixteen entries are one more than the fifteen of a page, so the second page shows a
        // single figure.
        many.unitRoleFxInfos.AddRange(Enumerable.Range(0, 16)
            .Select(i =>
                new UnitRoleFxInfo
                {
                    rid = 100000 + i,
                    unitList = [new() { index = 1, fxType = (int)SpriteFXType.Pixel, param = [20, 1] }],
                }));
        File.WriteAllText(FileOf(1), many.Write());
        // It holds the searched number too, but for a ride, so a search among roles must pass it
        // over.
        File.WriteAllText(FileOf(2), new SpriteFxJsonInfo { isRidePet = true, unitRoleFxInfos = [new() { rid = 100003 }] }.Write());
        // An unreadable file still counts in the unfiltered list, hence three cells below.
        File.WriteAllText(FileOf(3), "damaged");

        Press(Widgets.btnOpenPreview);
        Assert.Equal(3, Widgets.scrollRect.cellCount);
        Widgets.inputSearch.Text = "100003";
        Widgets.searchRole.IsOn = true;
        Press(Widgets.btnSearch);
        Press(Assert.Single(Widgets.scrollRect.Node.AllDown<SpriteFxEffectItem>(hidden: false)).btn);
        Assert.Equal((15, true, false), Shown);
        Press(Widgets.btnNext);
        Assert.Equal((1, false, true), Shown);
        Press(Widgets.btnPre);
        Assert.Equal((15, true, false), Shown);
        Assert.All(Scenes.All<UIRoleNormalEvent>(),
            figure => Assert.Equal(SpriteFXType.Pixel, SpriteFxHelper.FindSpriteFxType(figure.m_RideRoleSpriteRender)));
    }

    private (int Figures, bool Next, bool Previous) Shown =>
        (Scenes.All<UIRoleNormalEvent>().Count, Widgets.btnNext.Node.Active, Widgets.btnPre.Node.Active);

    private List<SpriteFxParamItem> Sliders => Widgets.attrObj.AllDown<SpriteFxParamItem>(hidden: false);

    private static string FileOf(long id) => Path.Combine(FileTool.Instance.charFxRootPath, $"charFx{id}.txt");

    /// <summary>
    /// Leaves the editor open for a new effect. The final check fails here, with the log as its
    /// message, and not at some later widget.
    /// </summary>
    private void Begin(long id, SpriteFXType type)
    {
        Widgets.newEffectId.inputField.Text = $"{id}";
        Press(Widgets.newEffectId.btn);
        Widgets.selectMenuRold.dropdown.Caption = $"{type}";
        Press(Widgets.selectMenuRold.btnAdd);
        Press(Widgets.btnYes);
        Assert.True(Widgets.EditorUI.Active, string.Join('\n', _folder.Lines));
    }

    /// <summary>
    /// Refuses a button that is hidden, itself or through a parent, since raising Clicked directly
    /// would work on it all the same.
    /// </summary>
    private void Press(Button button)
    {
        Assert.True(button.Node.ActiveInTree, string.Join('\n', _folder.Lines));
        button.Clicked.Raise();
        Step();
    }

    /// <summary>
    /// Three frames of a sixtieth make 0.05 seconds.
    /// </summary>
    private static void Step()
    {
        for (var i = 0; i < 3; i++)
            App.Step(1 / 60.0);
    }
}
