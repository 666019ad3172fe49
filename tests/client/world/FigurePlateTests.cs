/*
 * Checks the names, titles, chat bubbles, marks and lights that hang over the figures of the map,
 * and which figures are shown at all. Each test drives a whole game through a Rig: it changes a
 * role through the server with Tell, or puts a stranger straight into the client with Meet, lets
 * frames run, and then reads the canvas of RoleUIMgr or the figures in MainLogic. Figures live in
 * singletons, so a test finds them again by name or rid. Frames have to run between most changes
 * and their checks; where none run, the effect is expected at once.
 */
namespace Tests;

/// <summary>What floats over the figures of the map, and who is there to be seen.</summary>
public sealed class FigurePlateTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test, so each test starts its own game and
    /// Dispose ends it.
    /// </summary>
    private readonly Rig _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Takes only the rids of other players, without the rest of the map's figures. They are
    /// sorted, so that two readings can be compared whatever order the map of figures has.
    /// </summary>
    private static List<long> Strangers =>
        [.. Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.Where(o => o.Value.m_Role.roleAttr.roleType == (long)RoleType.ROLE)
            .Select(o => o.Key).Order()];

    /// <summary>
    /// Fails both when no label holds the name and when several do, so the names in one test must
    /// not contain one another. The comparison is by part, as a plate may hold more text than the
    /// name.
    /// </summary>
    private static Label PlateOf(string name) =>
        Assert.Single(RoleUIMgr.Instance.m_Canvas.Node.AllDown<Label>(), label => label.Text.Contains(name));

    /// <summary>
    /// Sends the change as a request of the player about his own rid, and leaves three frames for
    /// it to come back to the client. Only the fields that a test is about are filled in: after the
    /// second call in the rebirth test the plate is still found by the name from the first.
    /// </summary>
    private void Tell(RoleAttr change)
    {
        change.rid = _game.Player.Role.rid;
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = change });
        _game.Frames(3);
    }

    [Fact]
    public void ANewNameAndTheColourOfARebirthReachThePlate()
    {
        LocalStore.SetIntValue(LocalName.ShowName, 1);
        _game.Frames(10);
        Tell(new() { name = "晨光" });
        // The colour is read before the second change, because afterwards the plate can only tell
        // the new one.
        var before = PlateOf("晨光").Color;
        Tell(new() { trans = 3 });
        Assert.NotEqual(before, PlateOf("晨光").Color);
    }

    [Fact]
    public void ANameThatChangesOutOfSightIsReadOnceItsBearerIsSeen()
    {
        Meet("晨光", 100000);
        _game.Frames(10);
        var figure = Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.Values.Single(other => other.m_Role.roleAttr.name == "晨光");
        // The name changes and is refreshed while the node is inactive. Nothing in the test
        // switches the node on again, so the later check of Active shows that the game did it.
        figure.Node.Active = false;
        figure.m_Role.roleAttr.name = "海風";
        figure.RefreshRole(false);
        _game.Frames(10);
        Assert.True(figure.Node.Active);
        Assert.NotNull(PlateOf("海風"));
    }

    /// <summary>Neither before him nor behind.</summary>
    [Fact]
    public void ANameGoesAlongWithWhoeverWalks()
    {
        // A plate that has no place yet stands at an X of 1000 or more, so the wait below ends
        // once the plate has come to its figure.
        const float parked = 1000;
        const long image = 101001;
        FigureStage.Ship(Common.GetAssetBundleUpdatePath($"char{image}.assetbundle"), image, "1:10x20", ("Anima", "0,1,3,100,1"));
        var from = Singleton<Role>.Instance.roleAttr.nowPos;
        Meet("晨光", image);
        var figure = Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.Values.Single(other => other.m_Role.roleAttr.name == "晨光");
        var (seen, gaps) = (new HashSet<float>(), new HashSet<float>());
        _game.Until(() => PlateOf("晨光").Node.Position.X < parked ? figure : null);
        figure.m_Role.roleAttr.targetPos = new() { x = from.x + 5, y = from.y };
        figure.RefreshRole(false);
        _game.Frames(3);
        // Each frame records where the figure is and how far its plate is from it, rounded to
        // three places. One distance alone would also come out if nobody moved, so more than ten
        // different positions are demanded too.
        for (var frame = 0; frame < 20; frame++)
        {
            _game.Frames(1);
            seen.Add(figure.Node.Position.X);
            gaps.Add(MathF.Round(PlateOf("晨光").Node.Position.X - figure.Node.Position.X, 3));
        }

        Assert.True(seen.Count > 10);
        Assert.Single(gaps);
    }

    /// <summary>A rider has the light of his weapon too, also when he had it before he mounted.</summary>
    [Fact]
    public void LightStaysRoundWhoeverMounts()
    {
        var light = Common.m_Configs.GetLightEffectByID(1)!.stringName;
        Bundle.Write(Common.GetAssetBundleUpdatePath(light + ".assetbundle"), AssetBundleMgr.offsetValue,
            [(light + ".ui", "sprite"u8.ToArray())]);
        // The order matters: the light is there before the mount, which is the case that needs the
        // light to pass over to the rider.
        Tell(new() { lightEffectId = 1 });
        Tell(new() { ridePetImage = 103001 });
        var figure = Singleton<MainLogic>.Instance.m_MainRoleScript!;
        var rider = figure.m_RideBackSpriteRender;
        // The rider gets a picture by hand and the effect is updated by hand, with no frame
        // between them, so the light must have copied exactly this sprite.
        rider.Sprite = new("rider", new Texture(10, 10), new(0, 0, 10, 10), default);
        figure.m_BattleEffectObjectRide!.Update();
        Assert.Equal(rider.Sprite, figure.m_BattleEffectObjectRide.gameObject.Get<SpriteView>()!.Sprite);
    }

    /// <summary>While a map opens, nobody's title hangs over an empty place.</summary>
    [Fact]
    public void ATitleIsSeenTogetherWithItsWearer()
    {
        Tell(new() { useTileId = 1 });
        var figure = Singleton<MainLogic>.Instance.m_MainRoleScript!;
        // Hidden comes first and seen second, so the title has to follow in both directions. It
        // takes its state in Update, which is called here instead of waiting for a frame.
        foreach (var isSeen in (bool[])[false, true])
        {
            figure.SetAllSpriteActive(isSeen);
            figure.m_roleTile!.Update();
            Assert.Equal(isSeen, figure.m_roleTile.gameObject.ActiveInTree);
        }
    }

    [Fact]
    public void StrangersAreBackAsSoonAsNobodyIsHidden()
    {
        // Without anybody to hide, the check for an empty list would pass for nothing. The frames
        // after it let the rest arrive, as a latecomer would make the last comparison fail.
        _game.Until(() => Strangers.Count > 0 ? "somebody" : null);
        _game.Frames(30);
        var all = Strangers;
        ClientSendProtocolMsg.SendRealHideMode(Role.realCurLoginRid);
        _game.Frames(3);
        Assert.Empty(Strangers);
        // The same request switches hiding on and off, so the second one brings back exactly the
        // rids noted before.
        ClientSendProtocolMsg.SendRealHideMode(Role.realCurLoginRid);
        _game.Frames(3);
        Assert.Equal(all, Strangers);
    }

    [Fact]
    public void WhoeverLeavesTheTeamIsHiddenAsStrangersAre()
    {
        // The mate is made on the server and logs in there with his own rid, so the client hears
        // of him as of any other player, unlike the strangers from Meet.
        var mate = _game.World.Create(new()
        {
            rid = 77,
            name = "Ben",
            imageId = 100000,
            map = _game.Player.Role.map,
            nowPos = new() { x = 9, y = 9 },
        });
        _game.World.Receive(mate, new Role_RoleLogin.request { loginRid = mate.Role.rid }, null);
        ClientSendProtocolMsg.SendRealHideMode(Role.realCurLoginRid);
        _game.World.Teams.Form([_game.Player, mate]);
        // Hiding is already on, so seeing the mate here proves that a team exempts him. Without
        // this wait the empty list at the end could also mean that he had never appeared.
        _game.Until(() => Strangers.Contains(mate.Role.rid) ? "the mate" : null);
        ClientSendProtocolMsg.SendTeamDismiss(Role.realCurLoginRid);
        _game.Frames(3);
        Assert.Empty(Strangers);
    }

    [Fact]
    public void WhatBeginsOutOfSightIsMarkedOnceItIsSeen()
    {
        // Status 0 means that the figure starts without the mark, so that exactly one more is
        // expected later.
        var figure = _game.Until(() => Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.Values
            .FirstOrDefault(o => o.m_Role.roleAttr is { roleType: (long)RoleType.ROLE, status: 0 }));
        var before = Marks();
        figure.Node.Active = false;
        figure.m_Role.roleAttr.status = (long)RoleStatus.WATCH;
        figure.RefreshRole(false);
        // No frame runs after this line, so the mark has to appear through the activation itself.
        // RefreshRole came while the figure was inactive.
        figure.Node.Active = true;
        Assert.Equal(before + 1, Marks());

        static int Marks() => RoleUIMgr.Instance.m_Canvas.Node.Children.Count(plate => plate is { Name: "Icon", Active: true });
    }

    /// <summary>
    /// Traces how long words stay. A short text is still read after 60 frames and gone after 150,
    /// while one of 30 characters is read after 180 and gone after 300, so the time grows with the
    /// length.
    /// </summary>
    [Fact]
    public void APictureTakesThePlaceOfWhatWasSaidAndGoesToo()
    {
        var me = Singleton<MainLogic>.Instance.m_MainRoleScript!;
        me.ShowNewChatTip("早安");
        _game.Frames(30);
        Assert.True(IsRead("早安"));
        // The picture has to replace the words at once, as no frame runs before the check.
        me.NewPlaySliceChat(1);
        Assert.False(IsRead("早安"));
        me.ShowNewChatTip("晚安");
        _game.Frames(90);
        // The earlier words are 90 frames old here and would be 150 at the next check, past the
        // time of a short text. Their end must therefore not take the newer words away.
        me.ShowNewChatTip("明天見");
        _game.Frames(60);
        Assert.True(IsRead("明天見"));
        _game.Frames(90);
        Assert.False(IsRead("明天見"));
        var story = new string('長', 30);
        me.ShowNewChatTip(story);
        _game.Frames(180);
        Assert.True(IsRead(story));
        _game.Frames(120);
        Assert.False(IsRead(story));

        // Counts only labels that are active up to the root, as a bubble can keep its text after
        // it is hidden.
        static bool IsRead(string said) =>
            RoleUIMgr.Instance.m_Canvas.Node.AllDown<Label>().Any(l => l.Node.ActiveInTree && l.Text.Contains(said));
    }

    [Fact]
    public void WhoTalksMuchHidesNobody()
    {
        Singleton<MainLogic>.Instance.m_MainRoleScript!.ShowNewChatTip(new('長', 900));
        var bubble = RoleUIMgr.Instance.m_Canvas.Node.Children.Single(plate => plate is { Name: "Chat", Active: true });
        // The bounds hold on both sides: 900 characters may not cover the map, and the bubble may
        // not collapse either.
        Assert.InRange(bubble.Box!.Rect.Height, 50, 150);
    }

    [Fact]
    public void NamesOfThoseWhoStandTogetherCanBeRead()
    {
        string[] names = ["晨光", "海風", "小麥", "遠山"];
        foreach (var name in names)
            Meet(name, 100000);
        _game.Frames(60);
        // All four stand on one cell, so only the plates can make room. The sorted heights are
        // compared in three neighbouring pairs.
        var heights = names.Select(name => PlateOf(name).Node.Position.Y).Order().ToList();
        // Preferred is in pixels and positions are in world units, hence the division. The factor
        // 0.9 below lets lines overlap by less than a tenth of their height.
        var high = PlateOf(names[0]).Preferred.Y / RoleUIMgr.Instance.m_Canvas.PixelsPerUnit;
        Assert.All(heights.Zip(heights.Skip(1)), pair => Assert.True(pair.Second - pair.First > 0.9f * high));
    }

    [Fact]
    public void WhatPeopleSayAtOnePlaceCanBeRead()
    {
        string[] names = ["晨光", "海風", "小麥"];
        foreach (var name in names)
            Meet(name, 100000);
        _game.Frames(30);
        foreach (var figure in Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.Values
            .Where(other => names.Contains(other.m_Role.roleAttr.name)).ToList())
            figure.ShowNewChatTip("今天的噴水池特別漂亮");
        _game.Frames(40);
        var areas = RoleUIMgr.Instance.m_Canvas.Node.Children.Where(plate => plate is { Name: "Chat", Active: true })
            .Select(bubble => bubble.Box!.Corners).OrderBy(area => area.LowerLeft.Y).ToList();
        // The count comes first, because a missing bubble would leave fewer pairs and let the next
        // check pass. In that check edges may touch, but not cross.
        Assert.Equal(names.Length, areas.Count);
        Assert.All(areas.Zip(areas.Skip(1)), pair => Assert.True(pair.First.UpperRight.Y <= pair.Second.LowerLeft.Y));
    }

    [Fact]
    public void ANameWaitsForItsFigure()
    {
        // Only the first image is shipped here, so the second figure has nothing to show yet.
        const long there = 101001, onItsWay = 101002;
        FigureStage.Ship(Common.GetAssetBundleUpdatePath($"char{there}.assetbundle"), there, "1:10x20", ("Anima", "0,1,3,100,1"));
        Meet("晨光", there);
        Meet("海風", onItsWay);
        _game.Until(() => IsHere("晨光") ? "a name" : null);
        Assert.False(IsHere("海風"));

        // PlateOf insists on a label, so a waiting name does have its plate; it is only kept 10
        // units or more from the player's figure.
        static bool IsHere(string name) =>
            Vector3.Distance(PlateOf(name).Node.Position, Singleton<MainLogic>.Instance.m_MainRoleScript!.Node.Position) < 10;
    }

    /// <summary>New clothes and mounts may be long on their way.</summary>
    [Theory]
    [InlineData(101002, 0)]
    [InlineData(101001, 103002)]
    public void WhoeverChangesIsSeenUntilHisNewPicturesAreThere(long image, long mount)
    {
        FigureStage.Ship(Common.GetAssetBundleUpdatePath("char101001.assetbundle"), 101001, "1:10x20", ("Anima", "0,1,3,100,1"));
        Meet("晨光", 101001);
        var figure = Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.Values.Single(other => other.m_Role.roleAttr.name == "晨光");
        _game.Until(() => IsSeen() ? figure : null);
        figure.m_Role.roleAttr.imageId = image;
        figure.m_Role.roleAttr.ridePetImage = mount;
        figure.RefreshRole(false);
        _game.Frames(5);
        Assert.True(IsSeen());

        // Either renderer will do, since which of the two shows the body may change with a mount.
        bool IsSeen() => new[] { figure.m_RideRoleSpriteRender, figure.m_RideBackSpriteRender }
            .Any(view => view is { Enabled: true, Sprite: not null, Node.ActiveInTree: true });
    }

    /// <summary>His own client has found a way, whatever is known of it here.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverIsOnHisWayWhenHeIsFirstSeenArrives(bool isOpen)
    {
        var (role, ground) = (_game.Player.Role, _game.World.GroundOf(_game.Player.Role.map)!);
        var (fromX, fromY) = (role.nowPos.x, role.nowPos.y);
        // Gives the steps from -6 to 6, so 169 cells round the player. From (10, 10) the search
        // begins at (4, 4), then (4, 5), and takes the first cell that is open or closed as the
        // case asks, leaving out the player's own.
        var steps = Enumerable.Range(-6, 13).ToList();
        var (x, y) = steps.SelectMany(x => steps.Select(y => (x: fromX + x, y: fromY + y)))
            .First(cell => cell is { x: > 0, y: > 0 } && cell != (fromX, fromY) && ground.IsOpen(cell.x, cell.y) == isOpen);
        Meet("遠行", 100000, new() { x = x, y = y });
        var figure = Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.Values.Single(other => other.m_Role.roleAttr.name == "遠行");
        _game.Until(() => figure.m_curPos == new Vector2(x, y) ? figure : null);
    }

    /// <summary>Much may be told at once to whoever has slept.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(20)]
    public void WhoeverTurnsBackToWhereHeIsDrawnStaysThere(int frames)
    {
        var (at, ground) = (_game.Player.Walk.At, _game.World.GroundOf(_game.Player.Role.map)!);
        // Takes the last cell of the way that the ground really offers, which need not be the one
        // six cells to the right.
        var (x, y) = ground.Way(at, (at.X + 6, at.Y))![^1];
        Meet("遠行", 100000, new() { x = x, y = y });
        var figure = Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.Values.Single(other => other.m_Role.roleAttr.name == "遠行");
        _game.Frames(frames);
        var there = figure.m_curPos;
        figure.m_Role.roleAttr.targetPos = new() { x = (long)there.X, y = (long)there.Y };
        figure.RefreshRole(false);
        _game.Frames(100, 0.05);
        // With 0 frames he must not have left the start, and with 20 he must have, or the turn
        // would prove nothing. In both cases he is still at the same cell after 100 frames of 0.05
        // seconds.
        Assert.Equal((there, frames > 0), (figure.m_curPos, there != new Vector2(at.X, at.Y)));
        var place = Singleton<MapLogic>.Instance.MapToWorld(there.X, there.Y);
        Assert.InRange(Vector3.Distance(figure.Node.Position, place), 0, 0.01);
    }

    /// <summary>Somebody who stands where the player does, or sets out from there.</summary>
    private static void Meet(string name, long image, RoleAttr.RolePos? target = null)
    {
        // Goes past the server: the role is entered among the client's others and shown through
        // AOIHandler. The figure exists on return, as callers look it up without a frame between.
        // Each call adds a role, so the rids differ as long as none is removed: with 12 others
        // known the next is 1000012, then 1000013.
        var me = Singleton<Role>.Instance;
        var role = new RoleAttr
        {
            rid = 1_000_000 + me.otherRoles.Count,
            roleType = (long)RoleType.ROLE,
            name = name,
            map = me.roleAttr.map,
            imageId = image,
            dir = (long)DirEnum.LEFT_DOWN,
            action = (long)ActionEnum.STAND,
            nowPos = me.roleAttr.nowPos,
            targetPos = target ?? me.roleAttr.nowPos,
        };
        me.otherRoles[role.rid] = new() { roleAttr = role };
        AOIHandler.Instance.UpdateOtherRole(role.rid, me, false);
    }
}
