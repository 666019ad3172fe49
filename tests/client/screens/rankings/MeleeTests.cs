/*
 * Checks the melee, its report, its replays and the rankings by playing them through a Rig, which
 * holds a game client and the world it plays in. A test usually sets up the world directly, works
 * the windows by opening and clicking, and compares what labels show with what the world holds.
 * Time comes from one field that the Rig reads through a lambda; Pass moves it and sends a
 * heartbeat, while Send gives the client three frames to take in an answer. Fights don't move with
 * that clock: tests that need them fought out step the world or its battles themselves. Where a
 * client request isn't the point, RuleTests.Ask puts a message for a given player and returns the
 * response at once.
 */
namespace Tests;

/// <summary>Rankings that come from what players do, and the melee that feeds one of them.</summary>
public sealed class MeleeTests : IDisposable
{
    /// <summary>
    /// Serves both as the monster id from which the pet is made and as the id under which its
    /// ranking prizes are looked up.
    /// </summary>
    private const long Fox = 1001;

    private readonly Rig _game;
    /// <summary>
    /// 04:40 UTC is 12:40 at UTC+8, the offset in which the windows show their dates. Tests that
    /// add some minutes therefore stay within 9 March.
    /// </summary>
    private long _now = new DateTimeOffset(2027, 3, 9, 4, 40, 0, TimeSpan.Zero).ToUnixTimeSeconds();

    /// <summary>A melee of the real hour would be over as soon as another time is set.</summary>
    public MeleeTests()
    {
        // The lambda reads the field at each call, so a later change of _now reaches the game
        // without telling the Rig.
        _game = new(() => _now);
        Pass(0);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The role as the client knows it, looked up anew at each use. _game.Player.Role is the
    /// world's side, so comparing Me.map shows that a move has reached the client.
    /// </summary>
    private static RoleAttr Me => Singleton<Role>.Instance.roleAttr;

    /// <summary>
    /// Follows one player from the closed window through a fight to his way home, and checks that
    /// the melee is then recorded with its damage, feat and medal.
    /// </summary>
    [Fact]
    public void ThoseWhoJoinAreBroughtToTheirFightsAndHomeAgain()
    {
        // Kept before joining, because Me.map changes with the move into the arena.
        var home = Me.map;
        _game.Player.Role.isAuto = 1;
        _game.Open<UIMeleeScreen>();
        _game.Click("noStart");
        _game.World.Melees.Open(600);
        _game.Open<UIMeleeScreen>();
        _game.Click("btnStart");
        Assert.Equal(Common.m_Configs.GetConfig().randomPkMap, Me.map);
        _game.Until(GameUIManager.Instance.GetUI<UIMeleeTimeScreen>);

        Pass(20);
        // Automatic fighting was switched on before joining, and the start of the fight must have
        // switched it off. It is set again below so that the fight can go on without input.
        Assert.Equal(((long)RoleStatus.BATTLE, 0), (_game.Player.Role.status, _game.Player.Role.isAuto));
        _game.Player.Role.isAuto = 1;
        // Against one of those who are listed, whose wins count as well.
        Assert.Contains(_game.Player.Fight!.Above!.name,
            RuleTests.Ask<RandomPkRec_GetRandomPkInfo.response>(_game.Player, new RandomPkRec_GetRandomPkInfo.request()).nameList!);
        // Nobody is sent home in the middle of a fight.
        Pass(600);
        // 20 + 600 seconds are more than the 600 the melee was opened for. It no longer counts as
        // begun, yet it isn't among those that are over while a fight goes on.
        Assert.Empty(_game.World.Melees.Over);
        Assert.False(RuleTests.Ask<RandomPkRec_GetRandomPkInfo.response>(_game.Player, new RandomPkRec_GetRandomPkInfo.request()).isBegin);
        // Steps the fight without touching _now. The bound of 400 steps makes a fight that never
        // ends fail at the checks below instead of hanging the test.
        for (var i = 0; i < 400 && _game.Player.Role.status == (long)RoleStatus.BATTLE; i++)
            _game.World.Pass(130);
        // The client first takes in the end of the fight, then the world gets one more step, and
        // the second set of frames brings the result to Me.map.
        _game.Frames(3);
        _game.World.Pass(1);
        _game.Frames(3);

        Assert.Equal(home, Me.map);
        // The inner Single demands that just one melee has ended, the outer one that the player is
        // listed in it just once.
        var fighter = Assert.Single(Assert.Single(_game.World.Melees.Over).Fighters, fighter => fighter.Rid == Me.rid);
        Assert.True(fighter.Damage > 0);
        Assert.True(_game.Player.Feats.ContainsKey(8));
        // 3017 is the item that MedalsBringPrizes exchanges as a medal.
        Assert.True(Server.Bag.CountOf(_game.Player, 3017) > 0);
    }

    /// <summary>
    /// Two different requests tell of the same heroes, so name and guild from the ranking are
    /// compared with those on the card of the same rid.
    /// </summary>
    [Fact]
    public void CardsTellTheSameOfTheBestAsTheRanking()
    {
        var last = RuleTests.Ask<NewRank_GetRandPkMvpRankDateInfo.response>(_game.Player, new NewRank_GetRandPkMvpRankDateInfo.request())
            .dateList![0];
        var best = RuleTests.Ask<NewRank_GetRandPkMvpRankInfo.response>(_game.Player,
            new NewRank_GetRandPkMvpRankInfo.request { dateStr = last }).rankList!;
        // Assert.All passes on an empty list, so without this line a ranking with nobody in it
        // would prove nothing.
        Assert.NotEmpty(best);
        Assert.All(best, hero =>
        {
            var asked = new Role_GetRoleDetail.request { showRid = hero.rid };
            var card = RuleTests.Ask<Role_GetRoleDetail.response>(_game.Player, asked).roleAttr!;
            Assert.Equal((hero.name, hero.guildName), (card.name, card.guildName));
        });
    }

    [Fact]
    public void WhoeverHasATeamIsAskedBeforeItGoesOnWithoutHim()
    {
        var friend = _game.World.Create(new() { rid = 77, name = "Ben" });
        friend.Online = true;
        _game.World.Teams.Form([_game.Player, friend]);
        // Lets the client learn of the team before the button is clicked.
        _game.Frames(3);
        _game.World.Melees.Open(600);
        _game.Open<UIMeleeScreen>();
        _game.Click("btnStart");
        _game.Frames(5);
        // The click alone must not break up the team. Only the Yes below does, and then the way
        // into the melee goes on.
        Assert.NotNull(_game.Player.Team);
        _game.Click("UIConfirmMsgBox/mBtnYes");
        _game.Until(GameUIManager.Instance.GetUI<UIMeleeTimeScreen>);
        Assert.Null(_game.Player.Team);
    }

    /// <summary>
    /// With isOwn, both roles belong to one account and must get separate fights. Without it, Ben
    /// is in no account of hers and the two must share one.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PlayersMeetEachOtherButNotTheirOwnRoles(bool isOwn)
    {
        var other = _game.World.Create(new() { rid = 77, name = "Ben" });
        other.Online = true;
        _game.World.Accounts.Register("ann", "secret");
        _game.World.Accounts.Find("ann")!.Roles.AddRange(isOwn ? [Me.rid, 77] : [Me.rid]);
        _game.World.Melees.Open(600);
        foreach (var player in new[] { _game.Player, other })
            RuleTests.Ask<RandomPkRec_JoinorLeaveRandomPk.response>(player, new RandomPkRec_JoinorLeaveRandomPk.request { action = 1 });
        Pass(20);
        // If Ben had no fight at all, his null would differ from the player's fight and the isOwn
        // case would pass for the wrong reason.
        Assert.NotNull(other.Fight);
        Assert.Equal(isOwn, other.Fight != _game.Player.Fight);
    }

    /// <summary>Somebody who doesn't answer in his last fight would keep all others there.</summary>
    [Fact]
    public void WhoeverIsDoneGoesHomeWhileOthersStillFight()
    {
        var ben = _game.World.Create(new() { rid = 77, name = "Ben" });
        ben.Online = true;
        _game.World.Accounts.Register("ann", "secret");
        // Roles of one account aren't matched with each other, so the two get separate fights and
        // Ben's can end alone.
        _game.World.Accounts.Find("ann")!.Roles.AddRange([Me.rid, 77]);
        var home = ben.Role.map;
        _game.World.Melees.Open(600);
        foreach (var player in new[] { _game.Player, ben })
            RuleTests.Ask<RandomPkRec_JoinorLeaveRandomPk.response>(player, new RandomPkRec_JoinorLeaveRandomPk.request { action = 1 });
        Pass(20);
        // Makes sure that Ben was really taken away, or finding him at home later would mean
        // nothing.
        Assert.NotEqual(home, ben.Role.map);
        ben.Fight!.Decide();
        // Goes past the 600 seconds of the melee. Ben, whose fight is decided, is sent home, while
        // the undecided fight of the other keeps the melee from being over.
        Pass(600);
        Assert.Equal(home, ben.Role.map);
        Assert.NotNull(_game.Player.Fight);
        Assert.Empty(_game.World.Melees.Over);
    }

    /// <summary>The window counts down to a round for him, too.</summary>
    [Fact]
    public void WhoeverJoinsInTheLastSecondsStillFights()
    {
        _game.World.Melees.Open(8);
        Assert.True(RuleTests.Ask<RandomPkRec_JoinorLeaveRandomPk.response>(_game.Player,
            new RandomPkRec_JoinorLeaveRandomPk.request { action = 1 }).isOK);
        // Each second gets its own heartbeat. After seven of them one of the eight seconds is
        // left, and the fight must have begun by then.
        for (var second = 0; second < 7; second++)
            Pass(1);
        Assert.NotNull(_game.Player.Fight);
    }

    /// <summary>
    /// Plays twelve rounds with two players and notes whom the first one meets in each.
    /// </summary>
    [Fact]
    public void EachRoundBringsAnotherOpponent()
    {
        var ben = _game.World.Create(new() { rid = 77, name = "Ben" });
        ben.Online = true;
        // Twelve rounds of 61 seconds take 732 seconds, so the 600 used elsewhere would be too
        // short.
        _game.World.Melees.Open(3600);
        foreach (var player in new[] { _game.Player, ben })
        {
            player.Role.isAuto = 1;
            RuleTests.Ask<RandomPkRec_JoinorLeaveRandomPk.response>(player, new RandomPkRec_JoinorLeaveRandomPk.request { action = 1 });
        }

        var met = new List<string?>();
        for (var round = 0; round < 12; round++)
        {
            Pass(61);
            // Both players in the same fight means that they met each other. Otherwise the
            // opponent is the one above in the player's own fight.
            met.Add(ben.Fight == _game.Player.Fight ? ben.Role.name : _game.Player.Fight!.Above!.name);
            // The ?? gives null only when neither player has a fight left, so both are done before
            // the next round is due. Only battles are stepped here, and _now stays as it is.
            for (var i = 0; i < 400 && (ben.Fight ?? _game.Player.Fight) != null; i++)
                _game.World.Battles.Pass(130);
        }

        // Pairs each round with the next, which makes 11 pairs out of 12 rounds, so nobody may
        // come twice in a row.
        Assert.All(met.Zip(met.Skip(1)), rounds => Assert.NotEqual(rounds.First, rounds.Second));
        // Ben may come back after a pause, but the others may be met only once: Ben, A, Ben, B
        // passes, while A, B, A doesn't.
        Assert.Distinct(met.Where(name => name != ben.Role.name));
    }

    [Fact]
    public void WhoGoesAwayFromTheMeleeIsNoLongerListed()
    {
        var friend = _game.World.Create(new() { rid = 77, name = "Ben" });
        friend.Online = true;
        _game.World.Melees.Open(600);
        // Asks again at each call, so the same function tells of the list before and after Ben
        // joins.
        List<string> Told() =>
            RuleTests.Ask<RandomPkRec_GetRandomPkInfo.response>(friend, new RandomPkRec_GetRandomPkInfo.request()).nameList!;
        var others = Told();
        RuleTests.Ask<RandomPkRec_JoinorLeaveRandomPk.response>(friend, new RandomPkRec_JoinorLeaveRandomPk.request { action = 1 });
        Assert.NotEmpty(others);
        // The names from before must stay in their order, with Ben added at the end.
        Assert.Equal(others.Append("Ben"), Told());
        _game.Open<UIMeleeScreen>();
        _game.Frames(5);
        Assert.Contains("Ben", Listed());
        // The player has only opened the window and hasn't joined, so his map lies outside the
        // arena and travelling there takes Ben out of the melee.
        _game.World.Walking.Travel(friend, Me.map, 10, 10);
        Pass(1);
        _game.Frames(5);
        Assert.DoesNotContain("Ben", Listed());

        IEnumerable<string> Listed() =>
            _game.Find("UIMelee/reuseLayout").AllDown<UIMeleeJoinItemCtrl>(hidden: false).Select(cell => cell.txtName.Text);
    }

    /// <summary>
    /// The small time window must be there after joining and again once the fight has been left.
    /// </summary>
    [Fact]
    public void TheWayOutIsThereAgainAfterAFight()
    {
        _game.World.Melees.Open(600);
        _game.Open<UINewLuanDouScreen>();
        _game.Click("btnStart");
        _game.Until(GameUIManager.Instance.GetUI<UILuanDouTimeScreen>);
        Pass(20);
        // Until waits for a result that isn't null, and the cast with "as" gives null in any other
        // state. The request to leave is thus sent only once the client is in battle.
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        ClientSendProtocolMsg.SendMustExistBattle(Me.rid);
        _game.Until(() => StateMachine.Instance.CurrentState as Gaming);
        _game.Until(GameUIManager.Instance.GetUI<UILuanDouTimeScreen>);
    }

    /// <summary>Whoever leaves an arena for a while would come back to one where nobody fights with him.</summary>
    [Fact]
    public void AWatchLeadsOutOfTheMeleeForGood()
    {
        const int watches = 1025;
        var home = Me.map;
        _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(watches)!, 10);
        var pet = _game.Player.Pets.Values.Last();
        pet.levelUpLimit = [pet.level];
        _game.World.Melees.Open(600);
        _game.Open<UINewLuanDouScreen>();
        _game.Click("btnStart");
        _game.Until(GameUIManager.Instance.GetUI<UILuanDouTimeScreen>);
        Assert.NotEqual(home, Me.map);
        _game.Open<UINewLuanDouScreen>();
        _game.Frames(3);
        // Whoever has already joined can't press the button a second time.
        Assert.False(_game.Find("UINewLuanDou/btnStart").Get<ButtonBase>()!.Interactable);

        // Flying home takes two requests. The first leaves the player in the arena, and only the
        // second, when the flight is over, moves him.
        Send(() => ClientSendProtocolMsg.SendMMWatchSceneFly(pet.petIndex, 0));
        Assert.NotEqual(home, Me.map);
        Send(() => ClientSendProtocolMsg.SendMMWatchSceneFlyOver(pet.petIndex, 0));
        Assert.Equal(home, Me.map);
    }

    [Fact]
    public void MeleesOfOneDayAreToldApart()
    {
        // 04:00 UTC is shown as 12:00. The three melees fall on 7 March at noon and on 8 March at
        // 12:00 and 13:00.
        var noon = new DateTimeOffset(2027, 3, 8, 4, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();
        _game.World.Melees.Over.AddRange([new() { Begin = noon - 86400 }, new() { Begin = noon }, new() { Begin = noon + 3600 }]);
        ((UIMeleeCtrl)_game.Open<UIMeleeScreen>().ctrl).toggles[1].NewIsOn = true;
        _game.Click("NewspaperCtrl/dropdown/btn");
        // The newest comes first. The two of 8 March carry their hour because the day alone
        // wouldn't tell them apart, while 7 March has one melee and needs none.
        Assert.Equal(["2027-3-8 13:00", "2027-3-8 12:00", "2027-3-7"], _game.Find("dropdown/content").Children.Where(entry => entry.Active)
            .Select(entry => entry.Down<Label>()!.Text));
    }

    /// <summary>Whoever reads of an older one isn't taken away from it.</summary>
    [Fact]
    public void TheReportAndTheRankingTakeInAMeleeThatEnds()
    {
        var noon = new DateTimeOffset(2027, 3, 8, 4, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();
        _game.World.Melees.Over.AddRange([.. new[] { noon - 86400, noon }.Select(begin =>
            new Server.Melee { Begin = begin, Fighters = [new() { Rid = 77, Name = "Ben", Image = 1, Wins = 3 }] })]);
        // HoldOne finds Ben in the world by his rid, so he has to exist there and not only as a
        // name in the old melees.
        _game.World.Create(new() { rid = 77, name = "Ben" }).Online = true;
        ((UIBillboardCtrl)_game.Open<UIBillboardScreen>().ctrl).toggles[2].NewIsOn = true;
        _game.Frames(5);
        Assert.Equal(1, Ranked());
        ((UIMeleeCtrl)_game.Open<UIMeleeScreen>().ctrl).toggles[1].NewIsOn = true;
        _game.Frames(5);
        Assert.Equal("2027-3-8", Report());

        HoldOne();
        Assert.Equal("2027-3-9", Report());
        // Before, Ben alone was ranked. The new melee brings in fighters of the town, and the open
        // ranking must show them without being opened again.
        Assert.True(Ranked() > 1);

        _game.Click("NewspaperCtrl/dropdown/btn");
        // The list runs from newest to oldest, so after the melee of 9 March the second entry is 8
        // March.
        _game.Window.Click(_game.Find("NewspaperCtrl/dropdown/content").Children.Where(entry => entry.Active).ElementAt(1));
        _game.Frames(3);
        Assert.Equal("2027-3-8", Report());
        HoldOne();
        // Another melee has ended by now, but an older report was chosen, so the window keeps it.
        // Earlier it showed the newest one and moved along.
        Assert.Equal("2027-3-8", Report());

        string Report() => _game.Find("NewspaperCtrl/dropdown/txtContent").Get<Label>()!.Text;
        int Ranked() => _game.Find("luanDouDownCtrl/reuseLayout").AllDown<CreateFamilyItemCtrl>(hidden: false).Count();

        // Those of the town fight on after Ben has left.
        void HoldOne()
        {
            _game.World.Melees.Open(600);
            // Action 1 joins and action 0 leaves again.
            foreach (var action in new[] { 1, 0 })
            {
                RuleTests.Ask<RandomPkRec_JoinorLeaveRandomPk.response>(_game.World.Players[77],
                    new RandomPkRec_JoinorLeaveRandomPk.request { action = action });
            }

            // The steps add up to 640 seconds, past the 600 of the melee, with a heartbeat after
            // each.
            foreach (var seconds in new[] { 20, 60, 60, 500 })
                Pass(seconds);
            _game.Frames(10);
        }
    }

    /// <summary>Whoever looks through an older day stays there.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ReplaysTakeInTheFightsOfAMeleeThatEnds(bool isNewer)
    {
        var duels = _game.World.Recordings;
        // Puts six fights on each of 7 and 8 March, a second apart and the oldest first, as they
        // would have been kept.
        foreach (var day in new[] { 2, 1 })
            Enumerable.Range(0, 6).ToList().ForEach(i => Fight(_now - day * 86400 + i));
        if (isNewer)
            _game.Open<UILuanDouHuiFangScreen>();
        else
            _game.Open<UIMeleeScreen>(new UIMeleeScreenParameter(showsReplays: true));
        _game.Frames(10);
        // Only two days are listed so far, newest first, so the second is 7 March, the older one.
        _game.Window.Click(Days().ElementAt(1).btn.Node);
        _game.Frames(5);
        if (isNewer)
            _game.Click("rerunCtrl/btnRight");
        _game.Frames(5);
        var seen = Seen();
        // Two empty lists would be equal, so the later comparison needs something to be shown
        // here.
        Assert.NotEmpty(seen);

        _game.World.Melees.Open(600);
        Pass(1);
        Fight(_now);
        // Goes past the end of the melee, after which its fight must appear as a day of its own at
        // the top.
        Pass(700);
        _game.Frames(10);
        Assert.Equal(["2027-3-9", "2027-3-8", "2027-3-7"], Days().Select(day => day.txtTime.Text));
        Assert.Equal(seen, Seen());
        _game.Window.Click(Days().First().btn.Node);
        _game.Frames(5);
        // The recording kept last stands first in All, and it is the only one of 9 March.
        Assert.Equal([duels.All[0].Name], Seen());

        void Fight(long time)
        {
            var duel = new Server.Recording { IsDuel = true, Info = { time = time, leftRoleName = "Ben", rightRoleName = "Eve" } };
            duel.Add(new(), []);
            duels.Keep(duel);
        }

        // Sorted by the index of the row, since the order of cells in the tree needn't be that of
        // the rows. The query runs anew whenever it is read.
        IEnumerable<UIMeleeRerunLeftItemCtrl> Days() => GameUIManager.Instance.uiRoot.AllDown<UIMeleeRerunLeftItemCtrl>(hidden: false)
            .OrderBy(cell => ((UIMeleeRerunLeftItemScreen)cell.screenBase!).Index);
        // Builds a finished list, so what was kept in "seen" doesn't change along with the cells.
        List<string?> Seen() => [.. GameUIManager.Instance.uiRoot.AllDown<UIMeleeRerunRightItemCtrl>(hidden: false)
            .Select(cell => (UIMeleeRerunRightItemScreen)cell.screenBase!).OrderBy(cell => cell.Index).Select(cell => cell.Row.fname)];
    }

    [Theory]
    [InlineData(EVideoMode.Turbulence)]
    [InlineData(EVideoMode.Famly)]
    public void ThePageOfAllReplaysTakesInWhatHasJustBeenFought(EVideoMode mode)
    {
        foreach (var i in Enumerable.Range(0, 10))
            Fight(i);
        _game.Open<UIVideoScreen>(new UIVideoScreenParam(mode));
        _game.Frames(5);
        _game.Click("UIVideo/btnRight");
        _game.Frames(5);
        var page = _game.Find("UIVideo/page").Get<Label>()!;
        // Ten fights fill two pages and the eleventh opens a third, which makes five to a page.
        Assert.Equal("2 / 2", page.Text);

        Fight(10);
        // Each kind of replay has its own message that makes the open window look for new ones.
        if (mode == EVideoMode.Famly)
            TwoRoles.Push(new Other_SendManorFightIsOpen.request(), Me.rid);
        else
            TwoRoles.Push(new RandomPkRec_RandomPkSendStatus.request(), Me.rid);
        _game.Frames(5);
        Assert.Equal("2 / 3", page.Text);
        // With the newest first, the second page held Ben4 to Ben0 and now holds Ben5 to Ben1.
        // Ben5 shows that the rows were renewed and not only the page number.
        Assert.Contains("Ben5", GameUIManager.Instance.uiRoot.AllDown<UIVideoItemCtrl>(hidden: false)
            .Select(cell => cell.txtLeftName.Text));

        void Fight(int i)
        {
            var duel = new Server.Recording
            {
                IsDuel = true,
                Manor = mode == EVideoMode.Famly ? 1 : 0,
                Info = { time = _now + i, leftRoleName = $"Ben{i}", rightRoleName = "Eve" },
            };
            duel.Add(new(), []);
            _game.World.Recordings.Keep(duel);
        }
    }

    [Fact]
    public void MedalsBringPrizes()
    {
        const long medal = 3017, prize = 3016;
        _game.World.Bag.Give(_game.Player, medal, 4);
        _game.Frames(3);
        _game.Open<UIMeleeScreen>();
        _game.Click("btnStone");
        _game.Frames(5);
        _game.Click("btnCombin");
        _game.Frames(5);
        // Of four medals one is left and one prize is gained, so an exchange costs three.
        Assert.Equal((1, 1), (Server.Bag.CountOf(_game.Player, medal), Server.Bag.CountOf(_game.Player, prize)));
    }

    [Fact]
    public void TheBestPetOfEachRoleIsRanked()
    {
        var kind = Common.m_Configs.GetMonsterByID(Fox)!;
        foreach (var level in new[] { 5, 90 })
        {
            _game.World.Pets.Give(_game.Player, kind, level);
            _game.Frames(3);
            // The pet given last has the highest index, so Keys.Max() ranks the new one.
            Send(() => ClientSendProtocolMsg.SendGetRank(_game.Player.Pets.Keys.Max(), 2, 0));
        }

        _game.Open<UIBillboardScreen>();                                   // begins with the first kind of pet
        _game.Frames(5);
        // The two spaces belong to the check: a rank of 11 also ends in 1, but not in this text.
        Assert.EndsWith("  1", _game.Find("txtMe/txtTop").Get<Label>()!.Text);
        var prize = Common.m_Configs.GetPetRankDataByID(Fox)!.petRankAruaList.Find(won => won.rankNum == 1)!.aruaId;
        // Being first also changes what the role wears: the aura id set for rank 1 of this pet
        // must be in use.
        Assert.Equal(prize, Scenes.All<UIRoleNormalEvent>().Single().m_Role.roleAttr.useAruaId);
        _game.Click("petDownCtrl/reuseLayout/symbols");
        Assert.Equal(DataManager.Instance.GetPetNameById(Fox), _game.Find("petRightCtrl/txtName").Get<Label>()!.Text);
        Assert.Equal(_game.Player.Pets.Values.Last().hpMax.ToString(), _game.Find("petRightCtrl/txtHp").Get<Label>()!.Text);

        // A better one is shown as soon as it is ranked.
        _game.World.Pets.Give(_game.Player, kind, 95);
        _game.Frames(3);
        Send(() => ClientSendProtocolMsg.SendGetRank(_game.Player.Pets.Keys.Max(), 2, 0));
        _game.Frames(5);
        Assert.Equal(_game.Player.Pets.Values.Last().hpMax.ToString(), _game.Find("petRightCtrl/txtHp").Get<Label>()!.Text);

        // So is one of a kind that wasn't looked at, and that isn't the best there.
        var other = Common.m_Configs.GetMonsterByID(Common.m_Configs.PetRankData[^1].ID)!;
        _game.World.Pets.Give(_game.Player, other, 30);
        _game.Frames(3);
        Send(() => ClientSendProtocolMsg.SendGetRank(_game.Player.Pets.Keys.Max(), 2, 0));
        _game.Frames(5);
        Assert.Equal(other.Name, _game.Find("petDownCtrl/txtPetName").Get<Label>()!.Text);
        Assert.False(_game.Find("txtMe/txtTop").Get<Label>()!.Text.EndsWith("  1", StringComparison.Ordinal));
        Assert.Equal(_game.Player.Pets.Values.Last().hpMax.ToString(), _game.Find("petRightCtrl/txtHp").Get<Label>()!.Text);
    }

    /// <summary>The values of another pet would stand beside the chosen row.</summary>
    [Fact]
    public void ARankedPetThatIsPickedAsTheLineIsLostIsShownLater()
    {
        _game.Open<UIBillboardScreen>();
        _game.Frames(5);
        var life = _game.Find("petRightCtrl/txtHp").Get<Label>()!;
        // Keeps the text itself, as the label will show another value once the second row is
        // picked.
        var best = life.Text;
        _game.LoseTheLine(() => _game.Click("petDownCtrl/reuseLayout/cellClone1/btn"));
        Assert.NotEqual(best, life.Text);
    }

    [Fact]
    public void FamiliesAreRankedByHowLongTheyHoldTheirManor()
    {
        ((UIBillboardCtrl)_game.Open<UIBillboardScreen>().ctrl).toggles[1].NewIsOn = true;
        _game.Frames(10);
        // A name in two scripts is shown in one of them.
        foreach (var (i, held) in _game.World.Manors.Holdings.Values.OrderBy(held => held.Since).Index())
        {
            var shown = _game.Find($"manorDownCtrl/cellClone{i}/symbols").Get<Label>()!.Text;
            // The rows follow the holdings from the earliest start, so the longest holder is
            // first. The shown text need only be a part of the family's name.
            Assert.Contains(shown, _game.World.Families.All[held.Family].Name, StringComparison.Ordinal);
            // Only the first row is compared with the right side, which shows the leader when the
            // page opens.
            Assert.True(i > 0 || shown == _game.Find("manorRightCtrl/familyName").Get<Label>()!.Text);
        }
    }

    [Fact]
    public void WhoReadsOfTopUpsWhenTheMonthTurnsFindsTheNewOne()
    {
        // Two seconds before midnight at UTC+8, so the five seconds below lead to 00:00:03 on 1
        // April.
        _now = new DateTimeOffset(2027, 3, 31, 23, 59, 58, TimeSpan.FromHours(8)).ToUnixTimeSeconds();
        _game.Window.Click(((UIBillboardCtrl)_game.Open<UIBillboardScreen>().ctrl).toggles[4].Node);
        _game.Frames(10);
        // The title is kept as text and the newest entry as a label, so the check below compares
        // the old title but reads the entry afresh.
        var (title, newest) = (_game.Find("txtTilel").Get<Label>()!.Text, _game.Find("reuseTime/cellClone0/txtTime").Get<Label>()!);
        Assert.StartsWith("2027/03/01-", newest.Text, StringComparison.Ordinal);
        Pass(5);
        _game.Frames(10);
        Assert.Equal((true, title), (newest.Text.StartsWith("2027/04/01-", StringComparison.Ordinal), _game.Find("txtTilel").Get<Label>()!.Text));
    }

    /// <summary>
    /// The clock must move before the heartbeat goes out, so that the answer carries the new time.
    /// With 0 the time stays and only the heartbeat is sent.
    /// </summary>
    private void Pass(long seconds)
    {
        _now += seconds;
        Send(() => ClientSendProtocolMsg.SendSystemHeart(0));
    }

    /// <summary>
    /// Without the frames a check right after the request would still see the old state of the
    /// client.
    /// </summary>
    private void Send(Action request)
    {
        request();
        _game.Frames(3);
    }
}
