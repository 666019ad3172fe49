/*
 * Checks how the client keeps its state when one account has two roles in the game: which record a
 * message changes, what waits until its role is shown, and what holds for the whole account.
 * Nearly all tests open a TwoRoles for their length, hand it the config rows they need, and feed
 * messages in through Push, whose last argument names the receiving role and stands for the shown
 * one if left out. They then read the state back through Me for the role Shown or Of for a given
 * id, and compare the tips gathered in game.Tips.
 */
using static Tests.TwoRoles;

namespace Tests;

public class RoleTests
{
    [Fact]
    public void RecordsGoToTheirRoleAlone()
    {
        using var game = new TwoRoles();
        // The three listeners write into one list, so the assertion at the end checks the order of
        // the events as well as their number.
        List<string> heard = [];
        EventManager.OnCurrencyChange.AddEventListener(rid => heard.Add($"money {rid}"));
        EventManager.OnRoleImageChange.AddEventListener(() => heard.Add("image"));
        EventManager.OnRoleInfo.AddEventListener(rid => heard.Add($"info {rid}"));

        Push(new Role_RoleInfo.request { roleAttr = new() { rid = Shown, gold = 5, imageId = 100005 } }, Shown);
        Push(new Role_RoleInfo.request { roleAttr = new() { rid = Other, gold = 7, imageId = 100025, name = "Bo" } }, Other);
        // Id 900 is neither of the two roles, so the record goes into the receiver's otherRoles
        // under 900 and leaves the receiver's own gold at 5.
        var arg = Push(new Role_RoleInfo.request { roleAttr = new() { rid = 900, gold = 9, name = "Stranger" } }, Shown);

        Assert.Equal((5, 7), (Of(Shown).roleAttr.gold, Of(Other).roleAttr.gold));
        Assert.Equal((Shown, "Stranger", false), (Me.roleAttr.rid, Me.otherRoles[900].roleAttr.name, arg.isMainRole));
        // The image event comes for the first push only, though the second carries an imageId too.
        // For the stranger, the money event names the record's role, 900, while the info event
        // names the receiver, 1.
        Assert.Equal(["money 1", "image", "info 1", "money 2", "info 2", "money 900", "info 1"], heard);
    }

    [Fact]
    public void RecordsThatCantBeMeantChangeNothing()
    {
        using var game = new TwoRoles();
        // A known amount, so that either of the following records would show if it were taken
        // over, since both bring 5.
        Me.roleAttr.gold = 1;
        // Without a rid the record carries id 0 and so belongs to nobody, not to whoever receives
        // it.
        Push(new Role_RoleInfo.request { roleAttr = new() { gold = 5 } });
        // This is a record of one of the account's roles arriving on the connection of the other.
        // It must neither change that role's gold nor enter the receiver's otherRoles.
        Push(new Role_RoleInfo.request { roleAttr = new() { rid = Shown, status = 1, gold = 5 } }, Other);
        Assert.Equal((1, false), (Me.roleAttr.gold, Of(Other).otherRoles.ContainsKey(Shown)));
    }

    /// <summary>Others are told that a role trades, which itself isn't held by that.</summary>
    [Fact]
    public void WhatOneRoleSeesOfAnotherStaysApartFromItsRecord()
    {
        using var game = new TwoRoles();
        Me.roleAttr.status = (long)RoleStatus.NORMAL;
        new SwitchRole().UpdateSwitchRole(Other);
        // The same rid has two places: its own record, and the view of it that Other holds. The
        // update is addressed to Other, so TRANS lands in the view and the record stays NORMAL.
        AOIHandler.Instance.UpdateOneRoleData(Other, new() { rid = Shown, status = (long)RoleStatus.TRANS });
        Assert.Equal((RoleStatus.NORMAL, RoleStatus.TRANS),
            ((RoleStatus)Me.roleAttr.status, (RoleStatus)Of(Other).otherRoles[Shown].roleAttr.status));
    }

    [Fact]
    public void ALoginClearsWhatTheServerSendsAnew()
    {
        using var game = new TwoRoles();
        // Both roles get the same contents, so that the counts afterwards tell a clearing of the
        // shown role from a clearing of both.
        foreach (var rid in new[] { Shown, Other })
        {
            Give(rid, new ItemInfo { itemIndex = 1 });
            Give(rid, new PetInfo { petIndex = 1 });
            Of(rid).taskInfos[1] = new();
            Of(rid).emailInfo[1] = new();
            Of(rid).partnerInfos[1] = new();
            MultiDataMgr<Friend>.GetEx(rid).m_FirendApplyList[5] = new();
        }

        Singleton<RoleLogic>.Instance.OnRoleLogin();

        // The last number is for partnerInfos, which the login leaves as they are; the other four
        // collections are emptied.
        Assert.Equal((0, 0, 0, 0, 1),
            (Me.itemInfos.Count, Me.petInfos.Count, Me.taskInfos.Count, Me.emailInfo.Count, Me.partnerInfos.Count));
        // Nothing of the role that isn't logging in may go, as nothing would fill it again on its
        // behalf here.
        Assert.Equal((1, 1, 1),
            (Of(Other).itemInfos.Count, Of(Other).taskInfos.Count, MultiDataMgr<Friend>.GetEx(Other).m_FirendApplyList.Count));
    }

    [Fact]
    public void TheSilencedAreKeptForAllRolesUntilTheAccountLeaves()
    {
        using var game = new TwoRoles();
        // Traced through: the full list brings 5 and 6, the empty one takes nothing away, 7 is
        // entered once though it comes twice, and headId -1 takes 5 out again. That leaves 6 and
        // 7, whichever connection each message came by.
        Push(new Role_SendBlackList.request { blackList = [new() { rid = 5, headId = 1 }, new() { rid = 6, headId = 1 }] }, Other);
        Push(new Role_SendBlackList.request { blackList = [] });
        Push(new Role_SendBlackList.request { blackone = new() { rid = 7, headId = 2 } });
        Push(new Role_SendBlackList.request { blackone = new() { rid = 7, headId = 2 } });
        Push(new Role_SendBlackList.request { blackone = new() { rid = 5, headId = -1 } });
        // Ids and entries are held in two collections that have to stay in step, so each is
        // compared.
        Assert.Equal([6, 7], Role.blackRid);
        Assert.Equal([6, 7], Role.blackRidList.Select(b => b.rid));

        Singleton<ThreadPoolMgr>.Instance.ExitAllThread();
        Assert.Empty(Role.blackRid.Concat(Role.blackRidList.Select(b => b.rid)));
    }

    [Fact]
    public void AChallengeWaitsForItsRole()
    {
        using var game = new TwoRoles();
        // The challenge is for the role in the background, so no window may be asked for yet; it
        // is kept in that role's missed list.
        Push(new Battle_BattlePvPRequest.request { requestRid = 55, name = "Ann" }, Other);
        Assert.False(GameUIManager.Instance.loadingList.ContainsKey(nameof(UIConfirmMsgBoxScreen)));

        // The role is switched first and the interface after it. Once both have run, the kept
        // challenge has become a message box.
        new SwitchRole().UpdateSwitchRole(Other);
        SwitchRole.UpdateSwitchRoleUI();
        Assert.Equal(Text(TextId.AskToSpar, "Ann"),
            ((UIConfirmMsgBoxScreenParam)GameUIManager.Instance.loadingList[nameof(UIConfirmMsgBoxScreen)].param!).content);
        // What has been told must leave the list, or the next switch to this role would ask again.
        Assert.Empty(Of(Other).missed);
    }

    [Fact]
    public void WhoeverHasWaitedForARoleInVainIsNoLongerAskedFor()
    {
        using var game = new TwoRoles();
        var challenge = new Battle_BattlePvPRequest.request { requestRid = 55, name = "Ann" };
        // The entry is put in by hand with a time that lies the whole span for answering in the
        // past, which spares the test the waiting.
        Of(Other).missed.Add(new(challenge, Clock.Now - Company.SecondsToAnswer));
        new SwitchRole().UpdateSwitchRole(Other);
        SwitchRole.UpdateSwitchRoleUI();
        Assert.False(GameUIManager.Instance.loadingList.ContainsKey(nameof(UIConfirmMsgBoxScreen)));
        // The same challenge arrives afresh while Other is shown and does open the window, so it
        // was its age that held the first one back, not its contents.
        Push(challenge, Other);
        Assert.True(GameUIManager.Instance.loadingList.ContainsKey(nameof(UIConfirmMsgBoxScreen)));
    }

    [Fact]
    public void HiddenPeopleStandWhereATaskEndsWithThem()
    {
        // Only 7001 meets all conditions: it is hidden, stands on the role's map 5 and ends a task
        // the role has. 7002 is on another map, and 7003 is visible anyway.
        using var game = new TwoRoles(
            new NpcDefine { ID = 7001, map = 5, x = 3, y = 4, imageId = 9 }, new NpcDefine { ID = 7002, map = 6 },
            new NpcDefine { ID = 7003, map = 5, visable = true },
            new TaskDefine { ID = 100001, endNpc = 7001 }, new TaskDefine { ID = 100002, endNpc = 7002 },
            new TaskDefine { ID = 100003, endNpc = 7003 });
        Me.roleAttr.map = 5;
        // Task 999999 has no row in the config and has to be passed over without an error.
        foreach (var task in new[] { 100001, 100002, 100003, 999999 })
            Me.taskInfos[task] = new();
        var logic = Singleton<RoleLogic>.Instance;

        logic.ShowStaticNpc();
        var shown = Assert.Single(Me.otherRoles).Value;
        Assert.Equal((7001, 3, true), (shown.roleAttr.rid, shown.roleAttr.nowPos.x, shown.isStaticNpc));
        // Calling again must keep the figure that stands there; Assert.Same would fail if it were
        // replaced by an equal one.
        logic.ShowStaticNpc();
        Assert.Same(shown, Assert.Single(Me.otherRoles).Value);
        // The method also takes figures away: with the task gone, its next call removes 7001.
        Me.taskInfos.Remove(100001);
        logic.ShowStaticNpc();
        Assert.Empty(Me.otherRoles);
    }

    /// <summary>A login may tell of tasks before the map listens to them.</summary>
    [Fact]
    public void WhoeverComesInBesideAMasterSeesHim()
    {
        const long task = 101000001, master = 7111, cave = 103;
        using var game = new Rig();
        game.World.Walking.Travel(game.Player, cave, 18, 20);
        // Until goes on until its function returns something other than null. The map has to be
        // the cave and the transfer has to be over before the task is added, or the arrival itself
        // might bring the master in.
        game.Until(() => Singleton<MapLogic>.Instance.m_LastMap == cave ? game : null);
        game.Until(() => Singleton<Role>.Instance.isTransfering ? null : game);
        // The task is written straight into the role's data, so no message tells the map of it,
        // and only the Restore below can make the master appear.
        Singleton<Role>.Instance.taskInfos[task] = new() { taskId = task };
        RoleView.Restore();
        Assert.Contains(master, Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.Keys);
    }

    /// <summary>
    /// The rows 10, 20 and 30 are steps, so levels start at 10, 30 and 60 in total. 29 is still
    /// level 1 and 30 is level 2; 1000 lies beyond the last step and stays at level 3.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0)]
    [InlineData(10, 1, 10)]
    [InlineData(29, 1, 10)]
    [InlineData(30, 2, 30)]
    [InlineData(1000, 3, 60)]
    public void ExperienceFillsLevels(long exp, int level, long from)
    {
        using var game = new TwoRoles();
        Common.m_Configs = new();
        Common.m_Configs.Exp.AddRange([new() { exp = 10 }, new() { exp = 20 }, new() { exp = 30 }]);
        Assert.Equal((level, from), (RoleLogic.CacleExpLevel(exp), RoleLogic.CacleLevelExp(level)));
    }

    [Fact]
    public void MoreTimeToFightAlone()
    {
        // Two buffs that differ in isAfkTime, as only the time left on such a buff may be added.
        using var game =
            new TwoRoles(new RoleBuffDefine { ID = 50, buffInfo = new() { isAfkTime = true } }, new RoleBuffDefine { ID = 51 });
        var (settings, role, logic) = (game.Rows.GetConfig(), Me.roleAttr, Singleton<RoleLogic>.Instance);
        (settings.monthCardAfkTime, settings.jiCardAfkTime) = (8, 12);
        // Values are in seconds, results in minutes. The row taken is the one with the role's
        // trans and the highest level not above its own: level 25 takes 1200, which is 20 minutes.
        settings.afkInfo = [new() { level = 1, value = 600 }, new() { level = 20, value = 1200 }, new() { level = 40, value = 2400 },
            new() { trans = 1, level = 1, value = 3000 }];
        Role.serverTime = 1000;
        // Buff 50 ends 300 seconds after serverTime and gives the 5 minutes added below. Buff 51
        // has far longer to run and would spoil the sums if it were counted.
        role.newRolebuffs = new() { [50] = new() { buffId = 50, buffOverTime = 1300 }, [51] = new() { buffId = 51, buffOverTime = 9999 } };

        role.level = 25;
        Assert.Equal(20 + 5, logic.getRoleAfkTime(Shown));
        role.trans = 1;
        // Id 0 stands for the shown role. With trans 1 the only fitting row is 3000 seconds, so 50
        // minutes and the same 5.
        Assert.Equal(50 + 5, logic.getRoleAfkTime(0));
        // One second past serverTime is enough for the card to be valid. Its 8 hours then take the
        // place of row and buff together instead of being added.
        role.monthCardTime = 1001;
        Assert.Equal(8 * 60, logic.getRoleAfkTime(Shown));
        Assert.Equal(3, Singleton<RoleLogic>.Instance.getRoleAfkTime(Other));
    }

    [Fact]
    public void OnlyTheShownRolesHeartMovesTheClock()
    {
        using var game = new TwoRoles();
        game.Rows.GetConfig().MD5Version = 3;
        // Clock.Now is in seconds and the message in milliseconds. The delay is later expected to
        // be exactly 20, which relies on the clock standing still during the test.
        var sentAt = (long)(Clock.Now * 1000) - 20;
        Push(new System_Heart.response { serverTime = 500, clientTime = sentAt, MD5Version = 4 }, Other);
        // Version 4 differs from the client's 3, yet on the background connection it neither sets
        // the time nor starts a warning.
        Assert.Equal((0, 0), (Role.serverTime, SystemLogic.MD5TipTime));

        // Six of these seven beats bring a version other than 3, but just two tips come of them,
        // so a lasting difference isn't told at each beat.
        foreach (var (time, sent) in new[] { (1000, 4), (1009, 4), (1010, 3), (1011, 4), (1016, 4), (1025, 4), (1026, 4) })
            Push(new System_Heart.response { serverTime = time, clientTime = sentAt, MD5Version = sent });
        Assert.Equal((1026, 20), (Role.serverTime, Me.netDelay));
        Assert.Equal([Text(TextId.GameDataChanged), Text(TextId.GameDataChanged)], game.Tips);
    }

    /// <summary>The rest is told once the role is shown.</summary>
    [Fact]
    public void WhoWaitsForAnAnswerIsNamedAtOnceWhicheverRoleHeAsked()
    {
        using var game = new TwoRoles();
        MultiDataMgr<Role>.GetEx(Other).roleAttr.name = "Bea";
        // A full bag is no one's question, so this tip is missing from the list expected below.
        Push(new Other_SystemTip.request { lanID = (long)TextId.BagIsFull }, Other);
        Push(new Other_SystemTip.request { lanID = (long)TextId.AskedForFriendship, paraList = ["Ann"] }, Other);
        // A trade request is a message of its own and gets another text than a wrapped tip: it
        // names the asker first and then the link to the role he looks for.
        Push(new RoleTrade_TradeRequestGet.request { requestRid = 5, requestName = "Ann" }, Other);
        var link = Role.LinkTo(Other);
        Assert.Contains("Bea", link, StringComparison.Ordinal);
        Assert.Equal([Text(TextId.ToldToRole, link, Text(TextId.AskedForFriendship, "Ann")), Text(TextId.LooksForOtherRole, "Ann", link)],
            game.Tips);
    }

    /// <summary>The war would be over when the player turns to the role.</summary>
    [Theory]
    [InlineData(4, true)]
    [InlineData(5, false)]
    public void AnotherRolesFamilyIsCalledToWarAtOnce(long shownFamily, bool isTold)
    {
        using var game = new TwoRoles();
        var other = MultiDataMgr<Role>.GetEx(Other);
        // The shown role is either of another family, 4, or of this same one, 5. Only in the first
        // case is the call passed on with the role's name.
        other.roleAttr.guildId = 5;
        Me.roleAttr.guildId = shownFamily;
        Push(new Other_SystemTip.request { lanID = (long)TextId.ManorWarSoon }, Other);
        Assert.Equal(isTold ? [Text(TextId.ToldToRole, Role.LinkTo(Other), Text(TextId.ManorWarSoon))] : [], game.Tips);
        // Holds for both cases: a call that isn't told is dropped and not kept for later.
        Assert.Empty(other.missed);
    }

    /// <summary>
    /// Reason 0 does nothing, 3 raises the event, opens the box and ends the connections, and 7
    /// raises the event only.
    /// </summary>
    [Theory]
    [InlineData(0, false, false)]
    [InlineData(3, true, true)]
    [InlineData(7, true, false)]
    public void AKickEndsAllConnections(long reason, bool told, bool asked)
    {
        using var game = new TwoRoles();
        var heard = false;
        EventManager.OnSystemKickConnect.AddEventListener(() => heard = true);
        // The kick comes on the background role's connection and still concerns the account as a
        // whole.
        Push(new System_KickConnect.request { reason = reason }, Other);
        Assert.Equal((told, asked), (heard, GameUIManager.Instance.loadingList.ContainsKey(nameof(UIConfirmMsgBoxScreen))));
        // For reasons 0 and 7 this demands that connections are still there.
        Assert.Equal(asked, Singleton<ThreadPoolMgr>.Instance.GetAllGameSocketDriver().Count == 0);
    }

    [Fact]
    public void AServerThatDoesNotSayCountsAsClosed()
    {
        using var game = new TwoRoles();
        // The first list is there to be replaced: its area must not be found after the second has
        // come.
        Push(new System_ServerList.response { areaList = [new() { areaName = "Old" }] });
        Push(new System_ServerList.response
        {
            maxNoticeId = 4,
            areaList =
            [
                new() { areaName = "A" },
                new()
                {
                    areaName = "B",
                    serverList = [new() { gameName = "closed", gameNode = "b1" },
                        new()
                        {
                            gameName = "open",
                            gameNode = "b2",
                            isMaintain = false,
                            online = 9,
                            roleList = [new() { rid = 3, name = "Cy" }],
                        }],
                },
            ],
        });

        var list = Singleton<AreaList>.Instance;
        Assert.Equal(["A", "B"], list.m_areaList.Select(a => a.m_areaName));
        var servers = AreaList.GetServerInfoByAreaName("B")!;
        // The first server sends neither isMaintain nor online, and is read as closed with nobody
        // on it.
        Assert.Equal([(true, 0), (false, 9)], servers.Select(s => (s.m_isMaintain, s.m_online)));
        Assert.Equal("Cy", servers[1].m_roleList[0].m_name);
        Assert.Null(AreaList.GetServerInfoByAreaName("Old"));
    }

    [Fact]
    public void CodesForThePhoneFillTheirPicture()
    {
        using var game = new TwoRoles();
        var picture = Singleton<PCLogin>.Instance.GenerateQRImageConstantSize("https://example.org/登入", 120, 100).Read();
        bool IsDark(int x, int y) => picture[x, y].R < 0.5f;

        // All dark pixels are collected, and their outermost coordinates give the frame of the
        // code without its light margin.
        var dark = (from x in Enumerable.Range(0, 120) from y in Enumerable.Range(0, 100) where IsDark(x, y) select (x, y)).ToList();
        var (left, right, low, high) = (dark.Min(p => p.x), dark.Max(p => p.x), dark.Min(p => p.y), dark.Max(p => p.y));
        // The picture is wider than high, but the code has to stay square and not be stretched to
        // 120.
        Assert.Equal(right - left, high - low);
        Assert.InRange(high - low, 70, 99);

        // Three corners hold the squares by which a camera finds it; the lower right one does not.
        var square = Enumerable.Range(0, right - left).TakeWhile(i => IsDark(left + i, high)).Count();
        // The dark run along the top edge ends at the light strip round the corner square, so its
        // length is the square's side, and half of it leads to the middle.
        Assert.Equal((true, true, true),
            (IsDark(left + square / 2, high - square / 2), IsDark(right - square / 2, high - square / 2),
                IsDark(left + square / 2, low + square / 2)));
        // The same side measured upwards from the lower left corner: equal lengths show that cells
        // are as high as they are wide.
        Assert.Equal(square, Enumerable.Range(0, right - left).TakeWhile(i => IsDark(left, low + i)).Count());
    }

    [Fact]
    public void TheTimeOfAVisitRunsWhileAnotherRoleIsShown()
    {
        using var game = new TwoRoles();
        var limit = new RoleAttr.mapTimeLimitInfo { mapID = 103, mapTimer = 62, enterTimer = 1 };
        // The record puts Other on map 103 and brings the limit under that same key. The end of
        // the visit has to be worked out from it although this role isn't shown.
        Push(new Role_RoleInfo.request { roleAttr = new() { rid = Other, map = 103, mapTimeLimited = new() { [103] = limit } } }, Other);
        Assert.InRange(Of(Other).visit.Ends - Clock.Now, 30, 60);
    }
}
