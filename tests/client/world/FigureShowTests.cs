/*
 * Checks what is built out of figures: pets in windows with their own cameras, riders on mounts,
 * wings, plates in a group, sprite clips and lights. A FigureStage carries each test: Ship writes
 * the pictures and tables of a figure, Step lets time pass and Until steps on until something
 * holds. Bundles must be written before the figure that needs them is shown, and pictures load
 * over several steps, so tests wait for them before they measure.
 */
using System.Runtime.CompilerServices;

namespace Tests;

/// <summary>What is put together from figures: windows, plates, effects, rows of sprites.</summary>
public sealed class FigureShowTests : IDisposable
{
    /// <summary>
    /// The image id of the figure in most tests. Each test ships it with the tables that it needs.
    /// </summary>
    private const long Pet = 101001;

    private readonly FigureStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void AFigureInAWindowHasACameraOfItsOwnUntilItIsHidden()
    {
        FigureStage.Ship(Pet, "1:10x20", ("Offset", "1,-5,-20,0"), ("Anima", "0,1,3,100,1\n0,2,3,100,1"));
        var image = NewRawImage();
        Clock.Scale = 0;                                                   // behind it a replay may stand still
        var figures = UIRoleAgenter.Instance;
        // The name is the key: the same pet is shown twice, as pet and as other, and each gets a
        // module with its own place and camera.
        var shown = figures.ShowUIRoleToRawImage("pet", image, new RoleAttr { imageId = Pet, dir = 5 }, 1.5f, ERenderLayer.NewUiRole);
        figures.ShowUIRoleToRawImage("other", NewRawImage(), new RoleAttr { imageId = Pet }, 1, ERenderLayer.NewUiRole);
        _stage.Until(shown.m_UIRole!.imageIsLoadOk);
        _stage.Until(() => shown.m_UIRole.GetRoleShowImageByType(RoleImageType.ROLE)!.m_SpriteRenderer.Sprite != null);

        Assert.Equal((1.5f, image.Texture), (shown.m_Module!.camera.Size, (Texture?)shown.m_Module.camera.Target));
        Assert.NotEqual(shown.m_Module.pos, figures.FindModule("other")!.pos);
        // The role was asked for with dir 5 and without an action, yet the window shows dir 1 and
        // action 3. The click then turns it on to dir 2.
        Assert.Equal((1, 3), (shown.m_Role!.roleAttr.dir, shown.m_Role.roleAttr.action));
        shown.m_UIRole.ClickRole(false);
        Assert.Equal(2, shown.m_Role.roleAttr.dir);

        figures.HideUIRole("pet");
        // The node is gone only after a step, and the module of the other window must survive it.
        _stage.Step();
        Assert.False(shown.m_UIRole.Node.Alive());
        Assert.Null(figures.FindModule("pet"));
        Assert.NotNull(figures.FindModule("other"));
    }

    [Theory]
    [InlineData("a chick", 30, 30)]
    [InlineData("a bird with its wings spread", 120, 50)]
    [InlineData("a colossus", 150, 180)]
    public void APetFillsItsPictureHoweverSmallItIs(string _, int wide, int high)
    {
        // The offsets follow the size: for 30 by 30 they are -15 and -53, so the figure hangs 23
        // pixels off its feet and the camera has to make up for that.
        FigureStage.Ship(Pet, $"1:{wide}x{high}", ("Offset", $"1,-{wide / 2},-{high + 23},0"), ("Anima", "0,1,3,9999999,1,1"));
        // A second bundle holds the same picture with twice the pixels and Fine set to 2. It still
        // counts as wide by high, which is why the checks below use the plain sizes.
        Bundle.Write(Common.GetAssetBundlePath($"char{Pet}1.assetbundle"), AssetBundleMgr.offsetValue + 2,
            [("1.png", new Bitmap(wide * 2, high * 2).ToPng())], [new("1") { Fine = 2 }]);
        var image = NewRawImage();
        image.Node.Box!.SizeDelta = new(800, 800);
        var shown = CloseUp.Of(UIRoleAgenter.Instance.ShowUIRoleToRawImage(
            "pet", image, new RoleAttr { imageId = Pet }, 4, ERenderLayer.NewUiRole));
        var body = shown.m_UIRole!.m_RideRoleSpriteRender;
        var camera = shown.m_Module!.camera;
        _stage.Until(() => body.Sprite?.Area.Width == wide * 2);           // the larger picture for windows, long before the next frame

        // The camera's whole height in pixels, as Size is half of it and a unit has 100 pixels.
        // For the 150 by 180 pet the longer side must fill 70 to 100 percent, so Size may lie
        // between 0.9 and about 1.29.
        var unit = 100 * 2 * camera.Size;
        Assert.InRange(MathF.Max(wide, high) / unit, 0.7f, 1);
        // The lower edge of the picture, seen from the camera. It has to lie in the lower half of
        // the view and the upper edge in the upper half, so nothing is cut off.
        var feet = body.Node.Position.Y - high / 100f - camera.Node.Position.Y;
        Assert.InRange(feet, -camera.Size, 0);
        Assert.InRange(body.Node.Position.Y - camera.Node.Position.Y, 0, camera.Size);
    }

    [Fact]
    public void NothingOfAHiddenFigureStaysInMemory()
    {
        FigureStage.Ship(Pet, "1:10x20", ("Anima", "0,1,3,100,1"));
        var image = NewRawImage();
        // ToList makes the five showings happen here and one after another. Four figures are
        // replaced by the next under the same name and the last is hidden, so both ways of letting
        // go are tested.
        var hidden = Enumerable.Range(0, 5).Select(_ => Show()).ToList();
        UIRoleAgenter.Instance.HideUIRole("pet");
        _stage.Step();
        Common.m_GoManager.getUiRoleNomalGo();
        GC.Collect();
        Assert.Equal(0, hidden.Count(figure => figure.IsAlive));

        // Without inlining, the strong reference to the figure ends with this method. Otherwise a
        // local in the test itself could keep the last figure alive through the collection.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Show()
        {
            var shown =
                UIRoleAgenter.Instance.ShowUIRoleToRawImage("pet", image, new RoleAttr { imageId = Pet }, 1, ERenderLayer.NewUiRole);
            _stage.Until(shown.m_UIRole!.imageIsLoadOk);
            return new(shown.m_UIRole);
        }
    }

    /// <summary>Pictures in windows lie lower than the figure that they belong to.</summary>
    [Fact]
    public void WingsHangAsHighInAWindowAsOutside()
    {
        FigureStage.Ship(Pet, "1:10x20", ("Offset", "1,-5,-20,0"), ("Anima", "0,1,3,100,1"));
        var inside = UIRoleAgenter.Instance.ShowUIRoleToRawImage("pet", NewRawImage(), Pet, 0, (int)DirEnum.LEFT_DOWN,
            (int)ActionEnum.STAND, 0, 0, 0, true, 1, ERenderLayer.NewUiRole, wing: 1).m_UIRole!;
        var outside = Common.m_GoManager.getUiRoleNomalGo()!.Get<UIRoleNormalEvent>()!;
        outside.Init(new() { roleAttr = inside.m_Role.roleAttr }, Vector3.One);
        // Both wing positions are unset until the pictures are there, and comparing them earlier
        // would find two equal zeros.
        _stage.Until(() => inside.m_WingPos != default && outside.m_WingPos != default);
        Assert.Equal(HeightOfWings(outside), HeightOfWings(inside), 4);
        // No step follows, so the position of the wings must move along with the pivot by itself
        // for the difference to stay the same.
        outside.m_PrivotRolePos += Vector3.One;                            // struck in a battle, say
        Assert.Equal(HeightOfWings(inside), HeightOfWings(outside), 4);

        static float HeightOfWings(UIRoleNormalEvent figure) => figure.m_WingPos.Y - figure.m_PrivotRolePos.Y;
    }

    /// <summary>
    /// Each case is a list of mounts taken in turn, where 0 means dismounting. After 103001 the
    /// entry for ROLE shows the mount and the one for RIDE shows the rider 101001; after 0 the body
    /// is back under ROLE and RIDE is empty. The unknown 555 leaves 103001 in place.
    /// </summary>
    [Theory]
    [InlineData("mount and back", "103001 0", "101001")]
    [InlineData("an unknown mount changes nothing", "103001 555", "103001")]
    [InlineData("from mount to mount", "103001 103002", "103002")]
    public void TheBodyFollowsTheMount(string _, string rides, string body)
    {
        var role = new Role { roleAttr = new RoleAttr { imageId = Pet, roleType = (long)RoleType.UIRole } };
        var figure = Common.m_GoManager.getUiRoleNomalGo()!.Get<UIRoleNormalEvent>()!;
        figure.Init(role, Vector3.One);
        foreach (var ride in rides.Split(' '))
        {
            role.roleAttr.ridePetImage = long.Parse(ride);
            figure.ChangeImage();
        }

        var mount = figure.GetRoleShowImageByType(RoleImageType.ROLE)!;
        Assert.Equal(long.Parse(body), mount.m_ImageId);
        Assert.Equal(body == "101001" ? null : Pet, figure.GetRoleShowImageByType(RoleImageType.RIDE)?.m_ImageId);
        Assert.Equal(mount.m_IsBaseRidePet, mount.m_RideRoleShow != null);
    }

    [Fact]
    public void APlateThatLosesItsLayoutLeavesTheOthersAlone()
    {
        Directory.CreateDirectory(Common.GetAssetBundlePath(""));
        Bundle.Write(Common.GetAssetBundlePath("hudtaskstatus.assetbundle"), AssetBundleMgr.offsetValue,
            [("HUDTaskStatus.ui", "node"u8.ToArray())]);
        var things = Enumerable.Range(0, 3).Select(i => new Node("thing") { Layer = Layers.Index("Role") }).ToList();
        var group = new HUDGroup("marks");
        var plates = things.Select(thing => group.CreateHUD<HUDEntity>(HUDConst.HUDTaskStatus, null, thing, default)!).ToList();

        // The middle plate loses its node behind the group's back. The first update moves plate 0
        // but does not reach plate 2, and the second moves both, so the loss costs the others one
        // update.
        plates[1].hudObj!.Node.Destroy();
        things.ForEach(thing => thing.Position = new(5, 0, 0));
        group.UpdateEntity();
        Assert.Equal([5, 0], Places());
        group.UpdateEntity();
        Assert.Equal([5, 5], Places());
        // No bundle has this name, and the answer is null instead of an exception.
        Assert.Null(group.CreateHUD<HUDEntity>("nothing", null, things[0], default));

        float[] Places() => [plates[0].hudObj!.Node.Position.X, plates[2].hudObj!.Node.Position.X];
    }

    [Theory]
    [InlineData(PlayMode.Repeat, "abcabc", 0)]
    [InlineData(PlayMode.Once, "abcccc", 4)]
    public void RowsOfSpritesRepeatOrStay(PlayMode mode, string shown, int ends)
    {
        var (names, ended) = ("", 0);
        var clip = new SpriteAnimationClip("clip")
        {
            playMode = mode,
            OnComplate = () => ended++,
            OnApplyNextFrame = frame => names += frame.frameName,
        };
        foreach (var name in "abc")
            clip.AddSprite(new() { frameName = $"{name}" });
        clip.Play();
        // Each round asks twice with 0.31 seconds between, and ten calls give only six letters:
        // one for the start and one for each pause. A clip that plays once stays on c, and is
        // reported as ended each of the four times that c is applied.
        for (var i = 0; i < 5; i++)
        {
            clip.NextFrame();
            _stage.Step(0.31);
            clip.NextFrame();
        }

        Assert.Equal((shown, ends), (names, ended));
    }

    [Fact]
    public void ALightStaysCentredOnThePictureThatItFollows()
    {
        Directory.CreateDirectory(Common.GetAssetBundlePath(""));
        Bundle.Write(Common.GetAssetBundlePath("light.assetbundle"), AssetBundleMgr.offsetValue, [("light.ui", "sprite"u8.ToArray())]);
        var follower = new Node("body") { Position = new(1, 2, 0) };
        var body = follower.Add<SpriteView>();
        body.Sprite = new("frame", new Texture(100, 100), new(0, 0, 100, 100), new(0.5f, 0));
        var effects = BattleEffectMgr.Instance;
        var light = effects.ShowBattleEffect<OutLineAuraEffect>("light", default, 1, follower, ERenderLayer.Role,
            new OutLineAuraEffectParam(1.2f))!;
        _stage.Step();

        // The body is 1 unit high and stands on y = 2, so its middle is at 2.5. The light is 1.2
        // times as large with the same pivot at its foot, so it must start 0.6 below that middle,
        // at 1.9.
        Assert.Equal(1.9f, light.gameObject.Position.Y, 4);
        Assert.Equal(body.Sprite, light.gameObject.Get<SpriteView>()!.Sprite);
        _stage.Step(0.05);
        // Together with the step before, this lets 1.25 seconds pass, after which the light has
        // removed its node.
        for (var i = 0; i < 12; i++)
            _stage.Step(0.1);
        Assert.False(light.gameObject.Alive());
    }

    /// <summary>
    /// Each image gets a canvas of its own, so that two windows in one test share nothing.
    /// </summary>
    private static RawImage NewRawImage()
    {
        var canvas = new Node("canvas").Add<Canvas>();
        return new Node("image", canvas.Node).Add<RawImage>();
    }
}
