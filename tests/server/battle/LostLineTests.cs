/*
 * Plays through what becomes of battles, duels and unread news when a player's line is lost. Each
 * test gets its own world with two teamed players and moves it by hand: requests go in through
 * Receive, seconds go by through Pass, and Leave is how the server takes note of a lost line. What
 * a player gets to know is found by logging him in again and looking at the tips in his packets.
 * So Read and Told are not mere looks: each is itself a return of the player, and a second call
 * tests what is told twice.
 */
using System.Threading.Tasks;
using Server;

namespace Tests;

/// <summary>Two fight side by side, and the line of one of them is lost.</summary>
public sealed class LostLineTests : IDisposable
{
    private const long Spark = 2;

    private readonly World _world = Worlds.Shipped();
    private readonly Folder _folder = new();
    private readonly Player _ann, _bob;

    public LostLineTests()
    {
        // Battles are begun by hand here. Wild.Start still works with this off.
        _world.Wild.IsOn = false;
        (_ann, _bob) = (Newcomer("ann"), Newcomer("bob"));
        // A battle begun for _ann takes in her team mate too. Tests that set the two against each
        // other must first take _bob out of the team.
        _world.Teams.Form([_ann, _bob]);
    }

    public void Dispose() => _folder.Dispose();

    /// <summary>His client speaks for one who thinks, however long he takes. One whose line is dead without a word costs the others a
    /// turn, and no more until he gives a sign.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnlyWhoeverGivesNoSignOfLifeIsNoLongerWaitedFor(bool isSilent)
    {
        // With so much life the foe outlasts the three turns that are measured.
        var fight = Fight(life: 500_000);
        // In both rows the first turn is waited for in full, as the silence has yet to be noticed.
        // The second tells them apart: 1 to 15 seconds if she is silent, 30 to 60 if her client
        // still gives signs.
        Assert.InRange(TurnTakes(), 30, 60);
        Assert.InRange(TurnTakes(), isSilent ? 1 : 30, isSilent ? 15 : 60);
        if (!isSilent)
            return;
        // A single sign of life, without any order, is enough for her to be waited for again.
        _world.Receive(_ann, new System_Heart.request(), null);
        Assert.InRange(TurnTakes(), 30, 60);

        // Counts the seconds until one turn has been both shown and finished. If playing is first
        // seen after the 31st second and is over after the 32nd, the result is 32.
        int TurnTakes()
        {
            var seconds = 0;
            for (var isShown = false; !isShown || fight.IsPlaying; seconds++)
            {
                if (seconds % 5 == 0)
                {
                    // _bob gives a sign every five seconds in either row, so he is not the one
                    // whose silence is measured.
                    _world.Receive(_bob, new System_Heart.request(), null);
                    if (!isSilent)
                        _world.Receive(_ann, new System_Heart.request(), null);
                }

                // _bob orders anew each second and _ann not at all, so whatever time a turn takes
                // is time spent on her.
                FightTests.Say(_bob, BattleCmd.DEFENSE, 0);
                if (fight.IsPlaying)
                    _world.Receive(_bob, new Battle_BattlePlayOver.request(), null);
                _world.Pass(1);
                // Has to stay true once set: IsPlaying is false before the showing as well as
                // after it, and the loop must end only at the latter.
                isShown |= fight.IsPlaying;
            }

            return seconds;
        }
    }

    /// <summary>Unless its player has chosen something for that. Roles of older worlds don't know whether he has.</summary>
    [Theory]
    [InlineData(false, false, true)]
    [InlineData(true, false, true)]
    [InlineData(false, true, false)]
    [InlineData(true, true, false)]
    public void ARoleWithoutALineGoesOnAsItWasToldLast(bool isOlder, bool hasChosen, bool goesOn)
    {
        var role = _ann.Role;
        // The standing command differs from the MAGIC told in battle and from the DEFENSE chosen
        // below, so the order found at the end shows where it came from.
        role.autoCmd = (long)BattleCmd.ATTACK;
        (role.autoCmdArg, role.autoCmdArgEx) = ("", "");
        _ann.GoesOnAsTold = !isOlder;
        if (hasChosen)
            _world.Receive(_ann, new Role_SwitchRoleMange.request { action = 2, changeCmdType = (long)BattleCmd.DEFENSE }, null);
        // The world goes through its saved form, as one written before this was recorded. The
        // players are then looked up by rid, since _ann and _bob may no longer be the ones this
        // world holds.
        if (isOlder)
            _world.Read(_world.Write());
        var (ann, bob) = (_world.Players[role.rid], _world.Players[_bob.Role.rid]);
        (ann.Online, bob.Online) = (true, true);
        _world.Teams.Form([ann, bob]);
        _world.Wild.Start(ann, [_world.Tables.Monster[1]]);
        FightTests.Say(ann, BattleCmd.MAGIC, Wild.FirstPlace, $"{Spark}");
        // The first battle is broken off right after the order was given. What she was told last
        // has to outlive it and reach the second battle.
        ann.Fight!.BreakOff();
        _world.Wild.Start(ann, [_world.Tables.Monster[1]]);
        ann.Leave();
        // No second has passed since Leave, so the order must be there by the time Leave returns.
        // IsCharacter picks the role itself, for a player may have a pet among the fighters too.
        var order = ann.Fight!.Fighters.Single(fighter => fighter.Player == ann && fighter.IsCharacter).Order!;
        Assert.Equal(goesOn ? (BattleCmd.MAGIC, $"{Spark}") : (BattleCmd.DEFENSE, ""), (order.Command, order.Arg));
    }

    /// <summary>What his helper has done for him is told as well.</summary>
    [Theory]
    [InlineData(true, TextId.HelperFledWithoutYou)]
    [InlineData(false, TextId.FledWithoutYou)]
    public void AFlightThatNobodySawIsTold(bool byHelper, TextId told)
    {
        Fight(life: 500_000);
        _ann.Role.speed = _ann.Role.agile = 9000;
        // Either way the flight is settled while she is still there: by the helper's setting, or
        // by an order given before the line is lost.
        if (byHelper)
            _ann.Role.battleSetting = new() { isAutoEscape = true };
        else
            FightTests.Say(_ann, BattleCmd.ESCAPE, 0);
        _ann.Leave();
        // Ends as soon as she is out of the battle. The 600 seconds keep a flight that never
        // succeeds from running on without end.
        for (var second = 0; second < 600 && _ann.Fight != null; second++)
        {
            FightTests.Say(_bob, BattleCmd.DEFENSE, 0);
            _world.Pass(1);
        }

        // The whole list is compared, so no other tip may come along with this one.
        Assert.Equal([(long)told], Read(_ann));
    }

    /// <summary>Whether the server has noticed that his line was lost or not: then his role goes from battle to battle.</summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 3)]
    public void WhoeverComesBackWithAnotherProgramReadsOnceAllThatHeHasWon(bool isNoticed, int battles)
    {
        const long crystal = 3013;
        for (var battle = 0; battle < battles; battle++)
        {
            var fight = Fight(life: 1);
            // Sets what happens at the end of the battle, in place of any handler set before. Each
            // battle brings 7 crystals and 50 diamonds, so three of them must add up to 21 and
            // 150.
            fight.Ended = _ => _world.Gifts.Give(_ann, new Gift(crystal, 7), new Gift(Currency: (long)ECurrecyType.Diamond, Amount: 50));
            _world.Pass(1);
            // When the loss goes unnoticed, _ann stays online and merely sends nothing, so that
            // the next battle can begin with her.
            if (isNoticed)
                _ann.Leave();
            for (var second = 0; second < 60 && _ann.Fight != null; second++)
            {
                FightTests.Say(_bob, BattleCmd.ATTACK, Battles.AnyTarget);
                _world.Receive(_bob, new Battle_BattlePlayOver.request(), null);
                _world.Pass(1);
            }
        }

        _world.Pass(1);
        // One tip has to cover all the battles, however many there were. Its single parameter is a
        // list of gains joined by "、".
        var tip = Assert.Single(Told(_ann), tip => tip.lanID == (long)TextId.BattleWonAway);
        var gains = BothScripts.Pick(Assert.Single(tip.paraList!), () => false).Split('、');
        // Just the ending is compared, " × 7" or " × 21", so the item's name may change in the
        // tables.
        Assert.Contains(gains, gain => gain.EndsWith($" × {7 * battles}", StringComparison.Ordinal));
        Assert.Contains($"{50 * battles} 鑽石", gains);
        // After the login her client gives signs of life in step with the world's seconds, 5000
        // for every five of them. That settles that the tip was read, and the next login must
        // bring nothing.
        _world.Receive(_ann, new System_Heart.request { clientTime = 5000 }, null);
        _world.Pass(5);
        _world.Receive(_ann, new System_Heart.request { clientTime = 10_000 }, null);
        _world.Pass(5);
        _world.Receive(_ann, new System_Heart.request { clientTime = 15_000 }, null);
        Assert.Empty(Read(_ann));
    }

    /// <summary>What has happened to the same again is added up, also on the next server.</summary>
    [Theory]
    [InlineData(TextId.GiftsAreInMailbox, "飯糰 × {0}", 1, "飯糰 × 3")]
    [InlineData(TextId.FindLeftBehind, "飯糰", 2, "飯糰 × 6")]
    [InlineData(TextId.CaughtIntoDepot, "火尾狐", 1, "火尾狐 × 3")]
    [InlineData(TextId.BattleWonAway, "{0} 石幣", 4, "12 石幣")]
    [InlineData(TextId.BattleWonAway, "升到 {1} 級", 5, "升到 5 級")]
    public void WhoeverWasAwayReadsOneSentenceOfTheSame(TextId text, string name, long number, string sum)
    {
        (_ann.Online, _ann.IsLeftBehind) = (false, true);
        // Three equal pieces of news become one. A number at {0} is summed, 3 × 4 giving "12 石幣";
        // a name without a place for it gets the sum behind it, 3 × 2 giving "飯糰 × 6"; and what
        // stands at {1} is not summed, so level 5 stays 5.
        for (var i = 0; i < 3; i++)
            _ann.Tell(LateNews.Of(text, (name, number)));
        _world.Read(_world.Write());
        Assert.Equal([sum], Assert.Single(Told(_world.Players[_ann.Role.rid]), tip => tip.lanID == (long)text).paraList!);
    }

    /// <summary>A program gives a sign of life soon after its player has read something. Who goes before that may have seen no more than
    /// the title.</summary>
    [Theory]
    [InlineData(0.2, true, false)]
    [InlineData(1.5, true, true)]
    [InlineData(3, false, false)]
    public void WhatHasBeenReadIsNotToldAgainIfTheLineIsLostOnceMore(double later, bool isAlive, bool isHeard)
    {
        _ann.Leave();
        _ann.TellLater(Topic.Tell(TextId.BattleCutShort));
        _world.Pass(5);
        // This login is the first reading. Whether it counts is decided by what follows.
        Assert.Single(Read(_ann));
        _world.Receive(_ann, new System_Heart.request { clientTime = 1000 }, null);
        _world.Pass(later);
        // The client's clock moves on as far as the world's: 1200 after 0.2 seconds, 2500 after
        // 1.5. The first comes too soon to count as having read, the second is late enough.
        if (isAlive)
            _world.Receive(_ann, new System_Heart.request { clientTime = 1000 + (long)(1000 * later) }, null);
        // A request that is no heartbeat is sent in each row and must not count as a sign of
        // having read: after 3 seconds with nothing but this, the tip is told again.
        _world.Receive(_ann, new Lottery_LotteryDepotInfo.request(), null);
        _ann.Leave();
        Assert.Equal(isHeard ? 0 : 1, Read(_ann).Count);
    }

    /// <summary>Who closes the game has read what came before. Who comes in over another line may not have.</summary>
    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void WhatWasToldToADeadLineIsToldAgain(bool isNoticed, int times)
    {
        _world.Receive(_ann, new System_Heart.request(), null);
        _world.Pass(1);
        // Sent straight to the open line, and no heartbeat follows. What decides is how she goes:
        // by Leave, or by logging in while the server still takes her for online.
        _ann.Send(Topic.Tell(TextId.BattleCutShort));
        _world.Pass(3);
        if (isNoticed)
            _ann.Leave();
        Assert.Equal(times, Read(_ann).Count);
    }

    /// <summary>
    /// Both leave without a second between them, so the order of the two calls alone decides who
    /// has won.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverLosesHisLineLaterHasWonTheDuel(bool isFirstBelow)
    {
        _world.Teams.Leave(_bob);
        _world.Battles.StartDuel(_ann, _bob);
        bool? isWonBelow = null;
        // The result is seen from the side of _ann, who began the duel and stands below. If she
        // leaves first it is false, and true if _bob does.
        _ann.Fight!.Ended = isWon => isWonBelow = isWon;
        var (first, last) = isFirstBelow ? (_ann, _bob) : (_bob, _ann);
        first.Leave();
        last.Leave();
        Assert.Equal(!isFirstBelow, isWonBelow);
        // The last tip is the one compared, so others may come before it. Each of the two is told
        // his own end.
        Assert.Equal([(long)TextId.DuelLostWithLine, (long)TextId.BattleWon], [Read(first)[^1], Read(last)[^1]]);
    }

    /// <summary>Whether he is back by then or not.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(true, true)]
    [InlineData(null, false)]
    public void WhoeverLeavesADuelToHisFriendHearsWhoHasWon(bool? isWon, bool isBack)
    {
        var (cat, dan) = (Newcomer("cat"), Newcomer("dan"));
        _world.Teams.Form([cat, dan]);
        // Both teams come along, so that a friend stays on each side once _ann and cat are gone.
        _world.Battles.StartDuel(_ann, cat);
        var fight = _bob.Fight!;
        Assert.Equal(4, fight.Players.Count);
        _ann.Leave();
        cat.Leave();
        // Back without a login, so that no tips are handed out by one. The packets are emptied so
        // that what is heard afterwards comes from the end of the duel.
        _ann.Online = isBack;
        _ann.Packets.Clear();
        // If dan goes too, the side of _ann has won; if _bob goes, it has lost. Without either,
        // Decide ends the duel with no winner.
        if (isWon is { } hasWon)
            (hasWon ? dan : _bob).Leave();
        else
            fight.Decide();
        for (var second = 0; second < 300 && !fight.IsOver; second++)
            _world.Pass(1);
        var told = isBack ? RuleTests.Heard<Other_SystemTip.request>(_ann).ConvertAll(tip => tip.lanID) : Read(_ann);
        List<long> ends = [(long)TextId.BattleWon, (long)TextId.DuelLost, (long)TextId.DuelUndecided];
        // cat stood on the other side and must hear the opposite, except when the duel is
        // undecided. Other tips are filtered out, but the end must be told exactly once.
        var (hers, cats) = isWon switch { true => (ends[0], ends[1]), false => (ends[1], ends[0]), null => (ends[2], ends[2]) };
        Assert.Equal([hers], told.Where(ends.Contains));
        Assert.Equal([cats], Read(cat).Where(ends.Contains));
    }

    /// <summary>
    /// Nobody here gives an order. Cut leaves at once, and Silent sends nothing until the server
    /// drops him. Asleep asks to be away and then leaves. Idle sends heartbeats and says when he
    /// has seen a turn; Replaced does so after a second login, and Quick after turning on fast
    /// battles.
    /// </summary>
    private enum Mood { Cut, Silent, Idle, Replaced, Asleep, Quick }

    /// <summary>However the two have gone, and even if their roles only guard themselves, a duel holds nobody.</summary>
    [Theory]
    [InlineData(BattleCmd.ATTACK)]
    [InlineData(BattleCmd.DEFENSE)]
    public void ADuelEndsWhateverHasBecomeOfBoth(BattleCmd command)
    {
        const int longest = 1800, serversPatience = 60;
        _world.Teams.Leave(_bob);
        // Pairs that don't come to an end are gathered rather than failed at once, so one run
        // names each of the 36 that hangs.
        List<(Mood, Mood)> held = [];
        var moods = Enum.GetValues<Mood>();
        foreach (var (ofOne, ofOther) in moods.SelectMany(one => moods.Select(other => (one, other))))
        {
            Begin(_ann);
            Begin(_bob);
            _world.Battles.StartDuel(_ann, _bob);
            _world.Pass(1);
            Turn(_ann, ofOne);
            Turn(_bob, ofOther);
            // The duel counts as going on while either of them is still in it.
            for (var second = 0; second < longest && (_ann.Fight ?? _bob.Fight) != null; second++)
            {
                GoOn(_ann, ofOne, second);
                GoOn(_bob, ofOther, second);
                _world.Pass(1);
            }

            if ((_ann.Fight ?? _bob.Fight) is not { } fight)
                continue;
            held.Add((ofOne, ofOther));
            // Ends what was left hanging, or the next pair would begin inside this duel.
            fight.BreakOff();
        }

        Assert.Empty(held);

        // The same two players serve for each pair, so whatever the last one changed is set back:
        // line, modes and life.
        void Begin(Player player)
        {
            var role = player.Role;
            player.Online = true;
            player.IsAlone = role.isAfk = role.fastBattleFlg = player.GoesOnAsTold = false;
            role.isAuto = 0;
            role.autoCmd = (long)command;
            role.hp = role.hpMax = 300;
            role.offLineTime = 100_000;
        }

        void Turn(Player player, Mood mood)
        {
            if (mood == Mood.Quick)
                _world.Receive(player, new WaiGua_FastBattleHandle.request { flg = true }, null);
            // Asked for before the line goes, as a client would have to.
            if (mood == Mood.Asleep)
                _world.Receive(player, new NewRole_RoleAfk.request(), null);
            if (mood is Mood.Asleep or Mood.Cut)
                player.Leave();
            if (mood != Mood.Replaced)
                return;
            _world.Receive(player, new Role_RoleLogin.request { loginRid = player.Role.rid }, null);
            _world.Receive(player, new Battle_BattleAllInfo.request(), null);
        }

        // Stands in for the client, once a second. Cut, Silent and Asleep send nothing from here
        // on.
        void GoOn(Player player, Mood mood, int second)
        {
            if (mood == Mood.Silent && second == serversPatience)
                player.Leave();
            if (mood is not (Mood.Idle or Mood.Replaced or Mood.Quick))
                return;
            if (second % 5 == 0)
                _world.Receive(player, new System_Heart.request { clientTime = 1000 * second }, null);
            if (player.Fight?.IsPlaying == true)
                _world.Receive(player, new Battle_BattlePlayOver.request(), null);
        }
    }

    /// <summary>What sleepers miss while the machine sleeps is made up for at once, and nobody waits for it.</summary>
    [Fact]
    public async Task ADuelOfSleepersDoesNotHoldUpTheWorld()
    {
        _world.Teams.Leave(_bob);
        _world.Battles.StartDuel(_ann, _bob);
        foreach (var player in new[] { _ann, _bob })
        {
            player.GoesOnAsTold = false;
            player.Role.autoCmd = (long)BattleCmd.DEFENSE;
            player.Role.offLineTime = 100_000;
            _world.Receive(player, new NewRole_RoleAfk.request(), null);
            player.Leave();
            // Both have 600 to catch up on, and the single Pass below has to make up for enough of
            // it to end the duel.
            player.Missed = 600;
        }

        var now = TestContext.Current.CancellationToken;
        // Run on another thread so that a Pass that hangs fails the test by timeout instead of
        // holding it up. The token named now is for cancelling and is no time.
        await Task.Run(() => _world.Pass(1), now).WaitAsync(TimeSpan.FromMilliseconds(Frames.Lost), now);
        Assert.Null(_ann.Fight ?? _bob.Fight);
    }

    /// <summary>
    /// Begins a battle of the team against one foe. Its life is set on the fighter and not in the
    /// tables, and its attack is taken away so that long waits don't cost the players their roles.
    /// </summary>
    private Fight Fight(long life)
    {
        _world.Wild.Start(_ann, [_world.Tables.Monster[1]]);
        var foe = _ann.Fight!.Fighters.Single(fighter => !fighter.IsBelow);
        foe.Attr.hp = foe.Attr.hpMax = life;
        foe.Attr.physicalAttack = 0;
        return _ann.Fight;
    }

    /// <summary>
    /// Registers the account first, since the role is created for it. The player is put online by
    /// hand, without a login, and has life enough for long battles.
    /// </summary>
    private Player Newcomer(string name)
    {
        _world.Accounts.Register(name, "secret");
        var (_, rid) = _world.Accounts.CreateRole(_world.Accounts.Find(name)!, new() { name = name, imageId = 100000 });
        var player = _world.Players[rid];
        player.Online = true;
        player.Role.hp = player.Role.hpMax = 50_000;
        player.Role.physicalAttack = 100;
        return player;
    }

    private List<long> Read(Player player) => Told(player).ConvertAll(tip => tip.lanID);

    /// <summary>
    /// Empties the packets before the login, so that just the tips this return brings are found.
    /// </summary>
    private List<Other_SystemTip.request> Told(Player player)
    {
        player.Packets.Clear();
        _world.Receive(player, new Role_RoleLogin.request { loginRid = player.Role.rid }, null);
        return RuleTests.Heard<Other_SystemTip.request>(player);
    }
}
