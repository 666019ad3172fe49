/*
 * Plays tournament seasons through a Rig, which holds a client together with its server world, and
 * compares what windows and client roles show with what the server reports. The world reads its
 * time from a field of the test, so a stage moves on only when that field is raised and the world
 * is then passed. FightStage does this for a whole stage, Guess sends guesses without any window,
 * and Watch plays back a recorded fight. Worth and Owned express rewards and belongings as the
 * same three sums, so that what was given can be compared with what was gained.
 */
using static SprotoType.PeakDuels;

namespace Tests;

/// <summary>Seasons of the duels of the peak, as somebody sees them who guesses, watches and is paid.</summary>
public sealed class PeakTests : IDisposable
{
    private readonly Rig _game = new();
    /// <summary>
    /// Unix seconds. The constructor hands the world a lambda that reads this field at each call,
    /// so adding to it changes the server's time at once, though nothing is decided before the next
    /// Pass.
    /// </summary>
    private long _now = new DateTimeOffset(2027, 3, 9, 4, 40, 0, TimeSpan.Zero).ToUnixTimeSeconds();

    public PeakTests() => _game.World.Now = () => _now;

    public void Dispose() => _game.Dispose();

    private static RoleAttr Me => Singleton<Role>.Instance.roleAttr;

    /// <summary>
    /// Asks the server afresh at each use, so a value kept from before FightStage is out of date
    /// afterwards. Single throws unless exactly one such answer comes.
    /// </summary>
    private PeakPK_GetPeakPKData.response Season =>
        _game.World.Peak.TellSeason(_game.Player, new()).OfType<PeakPK_GetPeakPKData.response>().Single();

    [Fact]
    public void ASeasonIsGuessedFoughtAndWatchedFromTheGroupsToTheFinal()
    {
        // In the order of the stages: the tab for a stage is at index stage - 1, as are its group
        // names in Groups.
        var tabs = new[] { "btn16jin8", "btn8jin4", "btnbanjuesai", "btnguanjunsai" };
        _game.Open<UIPeakPKScreen>();
        _game.Click("btnPeakPKInfoView");
        _game.Until(GameUIManager.Instance.GetUI<UIPeakGroupInfoScreen>);
        for (var stage = 1; stage <= Final; stage++)
        {
            Assert.Equal((stage, 1), (Season.stage, Season.jcStage));
            _game.Click(tabs[stage - 1]);
            var pairs = Season.PairsOf(stage);
            Assert.Equal(Groups[stage - 1], pairs.Select(pair => pair.groupName));
            for (var i = 0; i < pairs.Count; i++)
            {
                _game.Click($"peakGroupItem{i}/mJCBtn");
                // Pairing 0 gets its first player, pairing 1 its second, and so on in turn, so
                // both buttons are tried. The check after confirming expects the same alternation.
                _game.Click($"peakGroupItem{i}/Button" + (i % 2 == 0 ? "" : " (1)"));
                // Only at stage 2, when its first pairing is guessed and nothing is confirmed yet.
                // The check after confirming covers pairing 0 too, so it fails if the detour loses
                // that guess.
                if ((stage, i) != (2, 0))
                    continue;
                // Whoever looks up how they fought before goes on guessing where he was.
                _game.Click(tabs[0]);
                Watch(Season.PairsOf(1)[0], "panel16jin8");
                _game.Click(tabs[1]);
            }

            _game.Click("btnJCconfirm");
            _game.Find("JCIcon");
            Assert.Equal(pairs.Select((pair, i) => i % 2 == 0 ? pair.player1RID : pair.player2RID),
                Me.GuessesOf(stage).Select(guess => guess.jcPlayerRid));
            FightStage();
            // The window has heard of the results by itself.
            var decided = Season.PairsOf(stage);
            Assert.All(decided, pair => Assert.Contains(pair.winRID, new[] { pair.player1RID, pair.player2RID }));
            // The label holds the name after conversion by InOwnScript, so the server's name has
            // to go through the same conversion before the two can be equal.
            Assert.Equal(LanguageUtil.InOwnScript(decided[0].winName), _game.Find("peakGroupItem0/mwinName").Get<Label>()!.Text);
            Assert.False(((UIPeakGroupInfoCtrl)GameUIManager.Instance.GetUI<UIPeakGroupInfoScreen>()!.ctrl).btnJCconfirm.Node.Active);
        }

        var final = Season.PairsOf(Final);
        // The last stage has two pairings: the winners of stage 3 meet in the first, the losers in
        // the second. Both sides are sorted because the place of a player within the pairing does
        // not matter here.
        Assert.Equal(Season.PairsOf(3).Select(pair => pair.winRID).Order(), new[] { final[0].player1RID, final[0].player2RID }.Order());
        Assert.Equal(Season.PairsOf(3).Select(pair => pair.failRID).Order(), new[] { final[1].player1RID, final[1].player2RID }.Order());
        Watch(final[0], "panelguanjunsai");
    }

    [Fact]
    public void WhoOnlyWatchesSeesTheTimeTheResultsAndTheNextDraw()
    {
        string Shown(string label) => _game.Find(label).Get<Label>()!.Text;
        _game.Open<UIPeakGroupInfoScreen>();
        _game.Frames(3);
        foreach (var stage in new[] { "十六強", "八強", "準決賽", "決賽" })
        {
            // The clock of the test stands still while frames run, so each stage must show its
            // full time again until FightStage moves on.
            Assert.Equal(Text(TextId.PeakGuessesLeft, stage, "2:00"), Shown("UIPeakGroupInfo/txtTime"));
            FightStage();
            Assert.NotEqual("", Shown("panel16jin8/mwinName"));
        }

        Assert.Equal(Text(TextId.PeakGuessesClosed), Shown("UIPeakGroupInfo/txtTime"));
        GameUIManager.Instance.CloseUI<UIPeakGroupInfoScreen>();
        // The results must also reach a window that was not open when the fights ended.
        _game.Open<UIPeakGroupInfoScreen>();
        Assert.NotEqual("", Shown("panel16jin8/mwinName"));
        // Raising the time alone changes nothing; the Pass after it makes the next draw, and the
        // frames bring the emptied pairings to the open window.
        _now += Server.Peak.SecondsToCelebrate;
        _game.World.Pass(0.1);
        _game.Frames(3);
        Assert.Equal("", Shown("panel16jin8/mwinName"));
    }

    /// <summary>Fetches the record from the server as any client does.</summary>
    private void Watch(peakPKGroupInfo pair, string panel)
    {
        // The loopback server is given this same world, so whatever touches the game here holds
        // the lock on it. The sleep lies outside the lock and leaves the world free for the
        // server's answer.
        var world = _game.World;
        var line = NetDataManager.Instance.GetGameIpInfo()!;
        // The line belongs to a shared manager, so its port is put back in the finally block even
        // when a check fails; otherwise later downloads would go to a server that is gone.
        var usual = line.downPort;
        using var server = new Server.LoopbackServer(world);
        line.downPort = server.HttpPort;
        try
        {
            lock (world)
                _game.Click("peakGroupItem0/mBtnWatch");
            var caption = _game.Find("peakGroupItem0/txtWatch").Get<Label>()!;
            // One button does both: the first press fetches the record, and once the caption reads
            // Play the second starts it. The wait ends after Frames.Most rounds at the latest, and
            // the steps below then show whether it worked.
            for (var i = 0; i < Frames.Most && caption.Text != Text(TextId.Play); i++)
            {
                System.Threading.Thread.Sleep(5);
                lock (world)
                    _game.Frames(1);
            }

            lock (world)
                _game.Click("peakGroupItem0/mBtnWatch");
            lock (world)
                _game.Until(() => StateMachine.Instance.CurrentState as WatchBattle);
            Assert.Equal(new[] { pair.player1Name, pair.player2Name }.Order(),
                BattleScene.Instance.m_roleInfos.Values.Where(fighter => fighter.roleAttr.sroleId == 0)
                    .Select(fighter => fighter.roleAttr.name).Order());
            lock (world)
            {
                _game.Click("btnEndWatch");
                // Ending the replay must lead back to the tab it was started from, so callers pass
                // the panel of the tab that is open.
                _game.Find($"{panel}/peakGroupItem0/mBtnWatch");
            }
        }
        finally
        {
            line.downPort = usual;
        }
    }

    [Fact]
    public void EachRewardIsGivenOnceAndWhatWasForgottenAtTheNextDraw()
    {
        var won = new List<PeakPKRewardJCDefine>();
        // How the fights end is not settled by the test, so seasons are repeated until at least
        // two rows are earned: one to claim by hand, the others to forget.
        while (won.Count < 2)
        {
            // On each day anew.
            _now += Server.Days.SecondsOfDay;
            _game.World.Pass(0.1);
            for (var stage = 1; stage <= Final; stage++)
            {
                Guess(stage, [.. Season.PairsOf(stage).Select(pair => (pair.groupName, pair.player1RID))]);
                FightStage();
            }

            // A row is earned when the right guesses at its stage reach countJC: with a countJC of
            // 3, three or more will do, two will not.
            won = Common.m_Configs.PeakPKRewardJC.FindAll(row =>
                CountRight(Season.PairsOf(row.stage), _game.Player.Role.GuessesOf(row.stage)) >= row.countJC);
        }

        var before = Owned(won);
        // Seasons played in vain above may have left rewards in the mail. They are not in the
        // count just taken and would spoil the sums at the end.
        _game.Player.Mails.Clear();
        _game.Open<UIPeakPKScreen>();
        // The window begins at stage 1 and each press goes one further, so a reward of stage 3
        // takes two presses.
        for (var stage = 1; stage < won[0].stage; stage++)
            _game.Click("rightBtn");
        _game.Click("mReceive");
        _game.Find("mYiLingQu");
        var first = won.Take(1).ToList();
        Assert.Equal(Worth(first), Owned(won).Zip(before, (now, then) => now - then));

        // Claims the same row again, past the window. Nothing may come of it, which the total
        // further down proves.
        ClientSendProtocolMsg.SendPeakPKReceiveJCReward(won[0].stage, won[0].ID, 0);
        _game.Frames(3);
        _now += Server.Peak.SecondsToCelebrate;
        _game.World.Pass(0.1);
        // Takes what the mails hold. Only then do the rows that were never claimed count as owned,
        // so the gain must now equal the worth of all rows earned.
        _game.World.Receive(_game.Player, new Email_NewEmailInfo.request { extra = -1 }, null);
        _game.Frames(3);
        Assert.Equal(Worth(won), Owned(won).Zip(before, (now, then) => now - then));
        Assert.All(Enumerable.Range(1, Final), stage => Assert.Empty(Me.GuessesOf(stage)));
    }

    [Fact]
    public void OnlyAGuessAboutEveryPairingOfTheStageCounts()
    {
        var pairs = Season.PairsOf(1);
        List<(string, long)> all = [.. pairs.Select(pair => (pair.groupName, pair.player2RID))];
        // Three guesses that must leave nothing behind: one lacks the first pairing, one has the
        // full number but names a player of another pairing for it, and one is sent for stage 2
        // while stage 1 is open.
        Guess(1, all[1..]);
        Guess(1, [.. all[1..], (pairs[0].groupName, pairs[1].player1RID)]);
        Guess(2, all);
        Assert.Empty(Me.GuessesOf(1));
        Guess(1, all);
        Assert.Equal(pairs.Select(pair => pair.player2Name), Me.GuessesOf(1).Select(guess => guess.jcPlayerName));

        // A valid guess is final: naming the other players afterwards must leave the first choice
        // as it was.
        Guess(1, [.. pairs.Select(pair => (pair.groupName, pair.player1RID))]);
        Assert.Equal(all.Select(guess => guess.Item2), Me.GuessesOf(1).Select(guess => guess.jcPlayerRid));
    }

    [Fact]
    public void ASeasonGoesOnAfterARestartWithItsReplays()
    {
        Guess(1, [.. Season.PairsOf(1).Select(pair => (pair.groupName, pair.player1RID))]);
        FightStage();
        Assert.Equal(Groups[0], Videos(_game.World));

        // Shares the clock with the old world but is passed on its own, so the old one stays
        // behind at stage 2 and still serves to compare the winners of stage 1.
        var later = new Server.World { Now = () => _now, Tables = Common.m_Configs, MapFile = SampleWorld.Map };
        later.Read(_game.World.Write());
        _now += Server.Peak.SecondsToGuess;
        for (var i = 0; i < Groups[1].Length; i++)
            later.Pass(0.1);
        var season = later.Peak.TellSeason(later.Players[Me.rid], new()).OfType<PeakPK_GetPeakPKData.response>().Single();
        Assert.Equal(Season.PairsOf(1).Select(pair => pair.winRID), season.PairsOf(1).Select(pair => pair.winRID));
        Assert.Equal(3, season.stage);
        Assert.Equal([.. Groups[0], .. Groups[1]], Videos(later));

        // Clients would take others for those that are missing.
        later.Peak.Records.RemoveAt(Groups[1].Length);
        Assert.Empty(Videos(later));

        IEnumerable<string> Videos(Server.World world) =>
            world.Peak.ListVideos(world.Players[Me.rid], new()).OfType<Other_GetPeakPKVideos.response>().Single().videosInfos.OrEmpty()
                .Select(video => video.fname.Split("battle")[0]);
    }

    private void Guess(long stage, List<(string Group, long Rid)> guesses)
    {
        ClientSendProtocolMsg.SendPeakPKJCInfo(stage,
            [.. guesses.Select(guess => new peakPKJCInfo { groupName = guess.Group, jcPlayerRid = guess.Rid })], 0);
        _game.Frames(3);
    }

    /// <summary>
    /// A gift is written as kind, id and amount: "1,7,2" becomes [1, 7, 2], two of item 7. Text
    /// that is no number throws.
    /// </summary>
    private static IEnumerable<long[]> Gifts(List<PeakPKRewardJCDefine> rows) =>
        rows.SelectMany(row => row.reward).Select(gift => gift.Split(',').Select(long.Parse).ToArray());

    /// <summary>Things, pets and money of all kinds that the rows give.</summary>
    private static List<long> Worth(List<PeakPKRewardJCDefine> rows) =>
        [.. new[] { 1, 2, 3 }.Select(kind => Gifts(rows).Where(gift => gift[0] == kind).Sum(gift => gift[2]))];

    /// <summary>
    /// Keeps the order of Worth: items, pets, money. Distinct matters when two rows give the same
    /// item: two of item 7 from each are a gain of four, but would count as eight if the bag were
    /// asked twice.
    /// </summary>
    private List<long> Owned(List<PeakPKRewardJCDefine> rows)
    {
        var (player, role) = (_game.Player, _game.Player.Role);
        return [Gifts(rows).Where(gift => gift[0] == 1).Select(gift => gift[1]).Distinct().Sum(item => Server.Bag.CountOf(player, item)),
            player.Pets.Count, role.stone + role.denar + role.gold + role.lockDenar];
    }

    private void FightStage()
    {
        // The time for guessing has to be over before the passes, or there is nothing to fight.
        // Every stage gets as many passes as the first has groups, and the frames let the client
        // hear of the results.
        _now += Server.Peak.SecondsToGuess;
        for (var i = 0; i < Groups[0].Length; i++)
            _game.World.Pass(0.1);
        _game.Frames(10);
    }
}
