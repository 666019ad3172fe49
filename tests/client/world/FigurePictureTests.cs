/*
 * Checks how figures are drawn from their picture bundles and how long `RoleCharImageMgr` keeps
 * those bundles open. `FigureStage.Ship` writes a small bundle with its tables, and the tests then
 * ask for pictures again and again through `_stage.Until`, because the first request only starts
 * the loading. Each node that asks for a sprite counts as a user of the bundle until `UnLoadAsset`
 * is called for it. Other tests cover a damaged download and faulty table lines.
 */
namespace Tests;

public sealed class FigurePictureTests : IDisposable
{
    private const long Pet = 101001, Mount = 103001, Boy = 100000;

    private readonly FigureStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(true, "1 2 3 1 2")]
    [InlineData(false, "1 2 3 3 3")]
    public void FramesFollowEachOtherAndRepeatOrHold(bool repeat, string shown)
    {
        FigureStage.Ship(Pet, "1:10x20 2:10x20 3:10x20", ("Offset", "1,-5,-20,0\n2,-5,-20,0\n3,-5,-20,0"), ("Anima", "0,0,3,750,1,2,3"));
        var picture = FigureStage.Play(Pet, ActionEnum.STAND, repeat);
        var passes = 0;
        void Show() => picture.NewShowImage(null, new(2, 3, 0), _ => passes++, false, default);
        _stage.Until(() =>
        {
            Show();
            return picture.m_loadingOk;
        });

        // The loading loop has already shown the picture an unknown number of times, so the action
        // is started afresh to begin at frame 1.
        picture.ChangeAction(ActionEnum.STAND, mustChange: true);
        var names = new List<string>();
        for (var i = 0; i < 5; i++)
        {
            Show();
            if (i > 0)
                Show();                                                    // not due yet; only the first frame makes way at once
            names.Add(picture.m_SpriteRenderer.Sprite!.Name);
            _stage.Step(0.11);
        }

        Assert.Equal(shown, string.Join(' ', names));
        // The offset of -5,-20 fits a hundred pixels to the unit with the y axis turned over: 2 -
        // 0.05 = 1.95 and 3 + 0.20 = 3.2.
        Assert.Equal(new Vector3(1.95f, 3.2f, 0), picture.m_SpriteRenderer.Node.Position);
        // Repeating, the five pictures hold one full pass. Holding, the callback comes for each of
        // the three times that frame 3 is due.
        Assert.Equal(repeat ? 1 : 3, passes);
    }

    [Fact]
    public void AMountCarriesItsRiderAndCoversHim()
    {
        FigureStage.Ship(Mount, "1:100x80 1_100705.mask:20x10", ("Offset", "1,0,0,0"), ("Anima", "0,0,3,100,1"),
            ("Ride", "1,100705,2,-10,5,30,10,40,25"));
        var (body, rider, front) = (NewView(), NewView(), NewView());
        var riding = FigureStage.Play(Boy, ActionEnum.STAND, view: rider, type: RoleImageType.RIDE);
        var mount = RoleShowImageInfo.GetRoleShowImageInfo(
            body, Mount, true, RoleImageType.ROLE, DirEnum.DOWN, ActionEnum.STAND, false, body.Node, spriteMaskGo: front,
            isBaseRidePet: true, rideRoleShow: riding);
        riding.m_RideAction = ActionEnum.RIDE_SIT;
        Assert.Equal(ActionEnum.STAND, Pose());                            // nobody sits in the air
        _stage.Until(() =>
        {
            mount.NewShowImage(null, Vector3.One, null, false, default);
            return mount.m_loadingOk;
        });

        Assert.Equal(ActionEnum.RIDE_SIT, Pose());
        // The last two numbers of the Ride line, 40 and 25, move the rider from the mount's place
        // at 1,1 to 1.4 and 1.25.
        Assert.Equal(new Vector3(1.4f, 1.25f, 1), rider.Node.Position);
        Assert.Equal("1_100705.mask", front.Sprite?.Name);
        Assert.Equal(0.6f, front.Node.Position.X - 1, 4);                  // from the right edge; never above the picture
        Assert.Equal(0, front.Node.Position.Y - 1, 4);

        // The rider has to be shown before the action is read, since the wish to sit is weighed
        // against the state of the mount only then.
        ActionEnum Pose()
        {
            riding.NewShowImage(null, Vector3.One, null, false, default);
            return riding.m_Action;
        }

        static SpriteView NewView() => new Node("picture").Add<SpriteView>();
    }

    [Fact]
    public void ABundleClosesOnlyWhenNobodyShowsIt()
    {
        FigureStage.Ship(Pet, "1:10x20", ("Anima", "0,0,3,100,1"));
        var images = RoleCharImageMgr.Instance;
        var (first, second) = (new Node("first"), new Node("second"));
        Sprite? Ask(Node who) => images.GetRoleCharSprite(Pet, 1, RoleImageType.ROLE, 3, who);
        _stage.Until(() => Ask(first) != null);
        // The second node asks for the same sprite and so becomes a user of its own, though
        // nothing new has to be loaded.
        Ask(second);

        images.UnLoadAsset(Pet, RoleImageType.ROLE, 3, first);
        // With `noTime` the bundle need not have been idle for a while, so only the remaining user
        // keeps it open here.
        images.UnloadCharAsset(noTime: true);
        Assert.True(images.ImageIsLoaded(Pet));

        images.UnLoadAsset(Pet, RoleImageType.ROLE, 3, second);
        // The last user has gone, but a new request before the clearing makes the bundle wanted
        // again, and it must survive.
        Ask(first);                                                        // wanted again before the next map
        images.UnloadCharAsset(noTime: true);
        Assert.True(images.ImageIsLoaded(Pet));

        images.UnLoadAsset(Pet, RoleImageType.ROLE, 3, first);
        images.UnloadCharAsset(noTime: true);
        Assert.False(images.ImageIsLoaded(Pet));
    }

    [Fact]
    public void ALogoutWhileAPictureOpensHidesNobodyAfterwards()
    {
        FigureStage.Ship(Pet, "1:10x20", ("Anima", "0,0,3,100,1"));
        var who = new Node("who");
        // The manager is fetched at each call instead of being kept, so after `DestroyInstance`
        // the request goes to the new one.
        Sprite? Ask() => RoleCharImageMgr.Instance.GetRoleCharSprite(Pet, 1, RoleImageType.ROLE, 3, who);
        // Null shows that loading is still under way, which is the moment the logout has to hit.
        // If the broken-off load kept the bundle blocked, the wait below would never be met.
        Assert.Null(Ask());
        RoleCharImageMgr.DestroyInstance();
        _stage.Until(() => Ask() != null);
    }

    [Fact]
    public void WhatNobodyHasShownForAMinuteClosesWhenAnotherOpens()
    {
        FigureStage.Ship(Pet, "1:10x20", ("Anima", "0,0,3,100,1"));
        FigureStage.Ship(Pet + 1, "1:10x20", ("Anima", "0,0,3,100,1"));
        FigureStage.Ship(Pet + 2, "1:10x20", ("Anima", "0,0,3,100,1"));
        var (images, who) = (RoleCharImageMgr.Instance, new Node("who"));
        void Open(long image) => _stage.Until(() => images.GetRoleCharSprite(image, 1, RoleImageType.ROLE, 3, who) != null);

        Open(Pet);
        images.UnLoadAsset(Pet, RoleImageType.ROLE, 3, who);
        Open(Pet + 1);
        // Pet has no user any more, but has been idle only briefly, so opening another bundle
        // leaves it alone.
        Assert.True(images.ImageIsLoaded(Pet));
        for (var i = 0; i < 70; i++)
            _stage.Step(1);
        Open(Pet + 2);
        // After 70 seconds the third opening closes Pet. Pet + 1 is just as old but was never
        // released by `who`, so it stays.
        Assert.Equal((false, true), (images.ImageIsLoaded(Pet), images.ImageIsLoaded(Pet + 1)));
    }

    [Fact]
    public void ADamagedDownloadIsThrownAwayAndFetchedAnew()
    {
        using var server = new FileServer();
        var file = $"char{Pet}.assetbundle";
        FigureStage.Ship(Pet, "1:10x20", ("Anima", "0,0,3,100,1"));
        // The good bundle is moved to the server and deleted locally, so a download is the only
        // way to get it; the broken one then takes its place in the update folder.
        server.Files["AssetBundle/Android/" + file] = File.ReadAllBytes(Common.GetAssetBundlePath(file));
        File.Delete(Common.GetAssetBundlePath(file));
        UIUpdate.mainDomain = server.Address;
        var broken = Common.GetAssetBundleUpdatePath(file);
        Directory.CreateDirectory(Path.GetDirectoryName(broken)!);
        File.WriteAllText(broken, "half a file");

        var picture = FigureStage.Play(Pet, ActionEnum.STAND);
        // Showing the picture is what makes the client open the broken file, find it unusable and
        // delete it.
        _stage.Until(() =>
        {
            picture.NewShowImage(null, default, null, false, default);
            return !File.Exists(broken);
        });
        _stage.Step(11);
        _stage.Until(() =>
        {
            // Each turn moves the downloads on and asks again, until the fetched copy can be
            // shown.
            DownloadManager.Instance.Update();
            picture.NewShowImage(null, default, null, false, default);
            return picture.m_loadingOk;
        });
    }

    [Fact]
    public void AFaultInOneTableCostsOnlyItsOtherLines()
    {
        // Both tables have a faulty line: the x in Offset, and abc in the second line of Anima,
        // which has a good line on either side.
        FigureStage.Ship(Pet, "1:10x20", ("Offset", "1,-5,x,0"), ("Anima", "0,0,3,100,1\n0,1,3,abc,1\n0,2,3,100,1"));
        Assert.False(RoleCharImageMgr.Instance.GetTxtInfo(Pet, false));
        _stage.Until(() => RoleCharImageMgr.Instance.GetTxtInfo(Pet, false));
        Assert.True(_stage.Tables.CheckContainsKey(Pet, 0, 3));
        // Reading a table stops at its fault: the line before it is kept, the one after it is
        // lost. The broken Offset table doesn't keep Anima from being read, and each of the two is
        // logged once.
        Assert.False(_stage.Tables.CheckContainsKey(Pet, 2, 3));
        Assert.Equal(2, _stage.Log.Count(line => line.Contains($"of {Pet}:")));
    }
}
