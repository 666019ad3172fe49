/*
 * Checks journeys between maps: what they cost, when a request is sent, where they may end and who
 * is there on arrival. The tests click through the real screens of a Rig, then compare what the
 * server received from the player with what the client shows. Some replace the server's answer
 * through World.On, which must be done before the click. Others call Travel on the server directly
 * and watch the client follow.
 */
namespace Tests;

public sealed class MapTransferTests : IDisposable
{
    private readonly Rig _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Counts the requests that the server has received from the player, so a click that the client
    /// holds back does not show.
    /// </summary>
    private int Journeys => _game.Player.Requests.OfType<Transfer_TransferTo.request>().Count();

    [Fact]
    public void WaitsForTheAnswerBeforeTheNextJourney()
    {
        // The server takes the request and answers nothing, so the client goes on waiting.
        _game.World.On<Transfer_TransferTo.request>((_, _) => []);
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, 1999));
        _game.Open<UIMapTransferScreen>();
        _game.Click("910000092");
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.StonesToTravel)));
        Assert.Equal(0, Journeys);

        // One stone more makes 2000, which is enough where 1999 was not. Of the two clicks that
        // follow only the first is sent, as its answer is still due.
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, 1));
        _game.Frames(2);
        _game.Click("910000092");
        _game.Click("910000512");
        Assert.Equal(1, Journeys);

        // The answer is lost with the line.
        Common.m_ThreadPoolMgr.GetGameSocketDriver(1).Init(resetSession: true);
        Play.LocalGame.Connect(1);
        _game.Click("910000512");
        Assert.Equal(2, Journeys);
    }

    [Fact]
    public void KeepsTheMarkOfATaskOverAFigureThatIsUsedAgain()
    {
        const int miner = 7103;
        static int Marks() => Scenes.All<Image>().Count(mark => mark.Node is { Name: "Icon", ActiveInTree: true });
        _game.World.Walking.Travel(_game.Player, 103, 9, 10);
        var figure = _game.Until(() => Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.GetValueOrDefault(miner));
        _game.Frames(20, 0.1);
        Assert.Equal(1, Marks());

        // Init runs again on the same figure with the same role. The mark may be neither lost nor
        // doubled by it.
        figure.Init(figure.m_Role);
        _game.Frames(20, 0.1);
        Assert.Equal(1, Marks());
    }

    [Theory]
    [InlineData(103)]
    [InlineData(103, 101)]                                                 // back among many, whose pictures are there already
    public void APlaceOpensWithItsPeople(params int[] places)
    {
        foreach (var place in places)
        {
            // The journey before must be over, or the second place would be entered in the middle
            // of the first transfer.
            _game.Until(() => Singleton<Role>.Instance.isTransfering ? null : _game);
            _game.World.Walking.Travel(_game.Player, place, 9, 10);
            _game.Until(() => Singleton<MapLogic>.Instance.m_LastMap == place ? _game : null);
            while (App.IsPictureKept)
                _game.Frames(1, seconds: 0.002);                           // nobody sees them, so they go as fast as they can
            // Everybody whom the table makes visible on this map has to be there while the
            // transfer still runs, not only after the picture has opened.
            var people = Common.m_Configs.Npc.FindAll(npc => npc.map == place && npc.visable);
            Assert.NotEmpty(people);
            Assert.All(people, npc => Assert.Contains(npc.ID, Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.Keys));
            Assert.True(Singleton<Role>.Instance.isTransfering);           // the picture still unfolds
        }
    }

    /// <summary>The server leads the role along the way that it was told, until it hears of another.</summary>
    [Fact]
    public void WhoeverHaltsOnHisJourneyIsLedNoFurther()
    {
        var (figure, at) = (Singleton<MainLogic>.Instance.m_MainRoleScript!, _game.Player.Walk.At);
        var (x, y) = _game.World.GroundOf(_game.Player.Role.map)!.Way(at, (at.X + 6, at.Y))![^1];
        var stop = new taskNavigate { map = (int)_game.Player.Role.map, x = (int)x, y = (int)y };
        CoroutineMgr.Instance.StartCoroutine(EWorkType.Geming, figure.BeginNavigate([stop], 0, 0));
        // Waits until the server has moved him off his first cell, so that the halt comes in the
        // middle of the way.
        _game.Until(() => _game.Player.Walk.At == at ? null : figure);
        // A move to the place where he already is serves as the halt. In the 3 seconds after it
        // the server must stay on the client's cell, cut to whole numbers. It must also not be the
        // end of the way, or he might simply have arrived.
        Singleton<MainLogic>.Instance.MainRoleMove(new(figure.m_curPos, 0));
        _game.Frames(60, 0.05);
        Assert.Equal(((long)figure.m_curPos.X, (long)figure.m_curPos.Y), _game.Player.Walk.At);
        Assert.NotEqual((x, y), _game.Player.Walk.At);
    }

    [Fact]
    public void WhoeverFollowsALeaderIsntSentForMoney()
    {
        // The membership is set on the client only. With no stones at all the request still goes
        // out, where a lone player would be told what he lacks.
        var me = Singleton<Role>.Instance.roleAttr;
        (me.teamIndex, me.teamStatus) = (1, (long)TeamStatus.MEMBER);
        _game.Open<UIMapTransferScreen>();
        _game.Click("910000092");
        Assert.Equal((0, 1), (me.stone, Journeys));
    }

    [Fact]
    public void ShowsTheRegionOfATab()
    {
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, 2000));
        _game.Open<UIMapTransferScreen>();
        // The first click opens the tab and the second picks a place in it. The journey takes 60
        // of the 2000 stones.
        _game.Click("910000097");
        _game.Click("910000094");
        _game.Until(() => Singleton<Role>.Instance.roleAttr.map == 102 ? "there" : null);
        Assert.Equal((44, 40, 1940), (_game.Player.Role.nowPos.x, _game.Player.Role.nowPos.y, _game.Player.Role.stone));
    }

    [Fact]
    public void NobodyPaysForAWayToWhereHeStands()
    {
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, 1000));
        // The second round starts where the first one led. Only one fare of 150 is taken, which
        // leaves 850 and not 700.
        foreach (var _ in new[] { 1, 2 })
        {
            _game.Open<UIPeakPKScreen>();
            _game.Click("btnEnterPeakPK");
            _game.Frames(30);
        }

        Assert.Equal((103, 850), (_game.Player.Role.map, _game.Player.Role.stone));
    }

    [Fact]
    public void LeadsOnlyToOpenGround()
    {
        var tables = Common.m_Configs;
        // Gathers the places to which the tables lead, from transfers, scripts, tasks, treasures,
        // manors and dungeons; of an airBusWay only the last stop counts. Entries without a map
        // are left out where a table may have them.
        var ends = tables.Transfer.Where(t => t.point is { map: > 0 }).Select(t => (t.point!.map, t.point.x, t.point.y))
            .Concat(tables.Npc.Where(n => n.airBusWay is { Count: > 0 })
                .Select(n => (n.airBusWay[^1].map, n.airBusWay[^1].x, n.airBusWay[^1].y)))
            .Concat(tables.NpcScript.Where(s => s.script is { func: "transferRole", map: > 0 })
                .Select(s => (s.script!.map, s.script.x, s.script.y)))
            .Concat(tables.Task.SelectMany(t => t.taskNavigate).Select(stop => (stop.map, stop.x, stop.y)))
            .Concat(tables.DigTreasure.SelectMany(t => t.taskNavigate).Select(stop => (stop.map, stop.x, stop.y)))
            .Concat(tables.MMWatch.Select(w => (w.WatchInfo.map, w.WatchInfo.x, w.WatchInfo.y)))
            .Concat(tables.ManorSet.Select(m => (m.warpPoint.map, m.warpPoint.x, m.warpPoint.y)))
            .Concat(tables.GetConfig().manorFightMap.SelectMany(m => new[] { (m.map, m.x, m.y), (map: m.outmap, x: m.outx, y: m.outy) }))
            .Concat(tables.Dungeo.SelectMany(d => new[] { d.enterPosition, d.leavePosition }).Where(at => at is { mapID: > 0 })
                .Select(at => (map: at.mapID, x: (int)at.X, y: (int)at.Y)));
        var people = tables.Npc.Where(n => n.map > 0).Select(n => (n.map, n.x, n.y)).ToList();
        // A map without ground gives null, which also differs from true, so a place on an unknown
        // map fails as a closed cell does. The check after it keeps the ends off the cells of the
        // Npc table.
        Assert.DoesNotContain(ends.Concat(people), place => _game.World.GroundOf(place.map)?.IsOpen(place.x, place.y) != true);
        Assert.Empty(ends.Intersect(people));
    }

    [Fact]
    public void TravellersStopApartFromEverybody()
    {
        for (var i = 0; i < 40; i++)
            _game.Frames(1, seconds: 1);
        var people = Singleton<Role>.Instance.otherRoles.Values.Select(r => r.roleAttr).Where(r => r.map == _game.Player.Role.map)
            .Append(_game.Player.Role).ToList();
        // Rids from 900000001 on are the travellers. Two people are too close only if both
        // distances are below 3: targets (10, 10) and (12, 15) are far enough apart.
        var travellers = people.Where(r => r.rid >= 900_000_001).ToList();
        Assert.NotEmpty(travellers);
        Assert.DoesNotContain(travellers,
            t => people.Any(p => p.rid != t.rid && Math.Abs(p.targetPos.x - t.targetPos.x) < 3
                && Math.Abs(p.targetPos.y - t.targetPos.y) < 3));
    }

    [Fact]
    public void OffersOneJourneyASecondOnPictures()
    {
        // Here each request is answered, so it is not a missing answer that holds back the second
        // click.
        _game.World.On<Transfer_TransferTo.request>((_, _) => [new Transfer_TransferTo.response()]);
        var places = _game.Open<UINewMapTransferScreen>().ctrl.Node.AllDown<MapBtnType>().Select(place => (long)place.ID);
        Assert.Equal(Common.m_Configs.Transfer.Where(row => row.group > 0).Select(row => (long)row.ID).Order(), places.Order());
        _game.Click("item1Ctrl/btns");
        Assert.Equal(0, Journeys);

        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, 2000));
        _game.Frames(2);
        _game.Click("item1Ctrl/btns");
        // After 24 frames another click is still ignored, and after 60 more it is sent.
        _game.Frames(24);
        _game.Click("item1Ctrl/btns");
        Assert.Equal(1, Journeys);
        _game.Frames(60);
        _game.Click("item1Ctrl/btns");
        Assert.Equal(2, Journeys);
    }
}
