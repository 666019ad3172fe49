/*
 * Plays battles in the client from the first message to the last picture. Rig holds the client
 * together with a server world: tests start fights through World or send messages to the client by
 * hand, press commands, run frames until something holds, and then look at the scene or at the
 * requests that came back. Command waits for a fight that World runs, whereas Begin and Refill set
 * up one from messages alone, so that a test can dictate each turn. A turn counts as shown when
 * Battle_BattlePlayOver arrives, which Reports counts.
 */
using static SprotoType.Battle_BattleCmdSeq.request;

namespace Tests;

/// <summary>Battles in the real client.</summary>
public sealed class BattleTests : IDisposable
{
    /// <summary>
    /// Seconds for each frame where a test passes it to Frames, coarse enough to get through long
    /// turns quickly.
    /// </summary>
    private const double Frame = 0.1;

    private readonly Rig _game = new();
    /// <summary>
    /// A second role of the same player, with rid 2. The first one is _game.Player, with rid 1.
    /// </summary>
    private readonly Server.Player _other;

    private static BattleScene Scene => BattleScene.Instance;

    public BattleTests()
    {
        // Tests start their wild fights themselves. Wild.Start works although IsOn is off.
        _game.World.Wild.IsOn = false;
        _other = _game.World.Create(new() { rid = 2, name = "bob", imageId = 100005 });
        _other.Online = true;
        // No login runs for the second role, so its traces are set by hand: the list of roles that
        // are logged in, its role data and the state of its connection.
        Role.hadLoginRid[2] = true;
        MultiDataMgr<Role>.GetEx(2).roleAttr.rid = 2;
        Singleton<ThreadPoolMgr>.Instance.GetGameSocketDriver(2).connectState = E_ConnectState.PacketGame;
    }

    public void Dispose() => _game.Dispose();

    /// <summary>Missing pictures, fighters who vanish or come in the middle, callbacks that never come,
    /// exceptions: the server hears of every turn, once for each role.</summary>
    [Fact]
    public void ReportsEveryTurnOnceWhateverHappensInIt()
    {
        const int turns = 1000, mostGivenUp = 20;
        var made = new RandomTurns(11);
        var givenUp = 0;
        _game.IsDisturbed = true;
        // Counts the steps that the client gave up, by what it writes into the log. The limit at
        // the end keeps this way out from becoming the normal one.
        Log.Written.Add(line => givenUp += line.Text.Contains("does not end", StringComparison.Ordinal) ? 1 : 0);
        Begin(made);
        for (var turn = 1; turn <= turns; turn++)
        {
            Refill(made);
            // Refill has just emptied both lists of requests, so each role has to report exactly
            // once from here.
            var (mine, others) = (Reports(_game.Player), Reports(_other));
            var steps = made.Turn();
            var message = new Battle_BattleCmdSeq.request { battleSeq = steps, battleScene = new() { turn = turn } };
            _game.Player.Send(message);
            // In two of three turns only the first role gets the message, in the third both do.
            // One report for each role is expected either way.
            if (turn % 3 == 0)
                _other.Send(message);
            for (var i = 0; Reports(_game.Player) == mine || Reports(_other) == others; i++)
            {
                // 6000 frames of 0.1 are ten minutes in the battle. The steps are written out so
                // that a failing turn can be played again.
                Assert.True(i < 6000, $"turn {turn} does not end: {SprotoJson.Write(steps)}");
                _game.Frames(1, Frame);
                // The moment moves from frame 0 to 59 with the number of the turn, so that trouble
                // strikes at different stages of the steps.
                if (i == turn % 60)
                    Disturb(made, turn);
            }

            // A few more frames, in which a second report for the same turn would still come in.
            _game.Frames(3, Frame);
            Assert.Equal((turn, mine + 1, others + 1), (turn, Reports(_game.Player), Reports(_other)));
        }

        // of about 2,500 steps, for fighters who vanish in the middle of theirs
        Assert.InRange(givenUp, 0, mostGivenUp);
    }

    /// <summary>A quick player chooses while the fighters still walk in, or reads what a skill does and taps its target.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void KeepsAChoiceThatWasMadeBeforeAllHaveCome(bool isRead)
    {
        const int enemy = 25;
        _game.Player.Role.skills = [new() { skillId = 2, skillLevel = 1 }];
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        var home = _game.Until(GameUIManager.Instance.GetUI<UIBattleHomeScreen>);
        // Waits only for the choice, not for initFinishFlag as Command does. The test needs the
        // time before all fighters have arrived.
        _game.Until(() => home.IsChoosing ? home : null);
        if (isRead)
        {
            home.Press(EBattleCmdType.Skill);
            _game.Until(GameUIManager.Instance.GetUI<UIBattleSelectSkillScreen>);
            // The first click on a skill only explains it. The tap on the enemy further down has
            // to use it nevertheless.
            _game.Click("UIBattleSelectSkll/cellClone0/btnHead");
        }
        else
        {
            Assert.True(BattleCmdScreens.PickSkill(2, 1, RoleType.ROLE, 1));
        }

        Assert.False(Scene.initFinishFlag);
        _game.Until(() => Scene.initFinishFlag ? Scene : null);
        _game.Frames(3);
        // Without this, Sent could find a command from before the tap.
        _game.Player.Requests.Clear();
        // The callback returns true if the tapped place was taken as a target.
        Assert.True(BattleHandler.Instance.CmdTargetRoleCallBack(enemy));
        var sent = _game.Sent<Battle_BattleRoleCmd.request>();
        Assert.Equal(((long)BattleCmd.MAGIC, enemy, "2"), (sent.cmdType, sent.cmdTarget, sent.cmdArg));

        // Whoever chooses nothing the next time repeats it.
        var (command, target, arg, argEx) = BattleKeys.Of(RoleType.ROLE);
        // The choice is kept for the role's own rid, as four texts: command, target, skill and its
        // level.
        Assert.Equal([$"{(long)BattleCmd.MAGIC}", $"{enemy}", "2", sent.cmdArgEx],
            new[] { command, target, arg, argEx }.Select(key => LocalStore.GetStringValue(key, _game.Player.Role.rid)));
    }

    /// <summary>Beside the commands there is room for six.</summary>
    [Fact]
    public void WhatIsUsedOrLearntComesToHandAndTheOthersKeepTheirPlaces()
    {
        const int room = 6;
        List<long> skills = [2, 31, 21, 13, 34, 15, 23];
        ChooseAmong([.. skills]);
        // Seven skills and six places: the last one, 23, is left out.
        Assert.Equal([2, 31, 21, 13, 34, 15], AtHand());
        skills.Add(35);
        // The new skill takes the last place, that of 15. The five before it don't move.
        Assert.Equal([2, 31, 21, 13, 34, 35], AtHand());
        foreach (var skill in new[] { 2, 23, 31 })
            Assert.True(BattleCmdScreens.PickSkill(skill, 1, RoleType.ROLE, 1));
        // Of the three that were used only 23 was not at hand. It takes the place of 34, and 2 and
        // 31 stay where they were.
        Assert.Equal([2, 31, 21, 13, 23, 35], AtHand());
        skills.Remove(31);
        // A forgotten skill leaves a gap at its own place, which 34 fills. No other skill moves
        // up.
        Assert.Equal([2, 34, 21, 13, 23, 35], AtHand());

        List<long> AtHand() => BattleCmdScreens.AtHand(skills, room, 1);
    }

    /// <summary>Whoever has found what a master fears still finds what heals him.</summary>
    [Fact]
    public void NothingLeavesItsPlaceBesideTheCommandsDuringAFight()
    {
        const int heals = 31, fire = 23;
        // Seven skills for six buttons, with fire as the one that finds no room at first.
        int[] skills = [heals, 2, 21, 13, 34, 15, fire];
        _game.Player.Role.skills = [.. skills.Select(skill => new SkillInfo { skillId = skill, skillLevel = 1 })];
        Fight();
        Assert.Equal(skills.SkipLast(1), Enumerable.Range(0, 6).Select(Press).ToList());
        Assert.True(BattleCmdScreens.PickSkill(fire, 1, RoleType.ROLE, 1));
        _game.Player.Send(new Battle_BattleCmdBegin.request { canRoleSend = true, turn = 2 });
        _game.Frames(5);
        // Fire was picked in the turn before and would now have a claim to a button. During the
        // fight the first button still heals.
        Assert.Equal(heals, Press(0));
        _game.Player.Fight!.Decide();
        _game.Until(() => StateMachine.Instance.CurrentState as Gaming);
        Fight();
        // In the next fight fire has its button, at the second place. The healing skill has kept
        // the first.
        Assert.Equal([heals, fire], new[] { 0, 1 }.Select(Press).ToList());

        void Fight()
        {
            _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
            _game.Until(() => StateMachine.Instance.CurrentState as Battle);
            _game.Until(() => Scene.initFinishFlag ? Scene : null);
            // The fighters are there, but the buttons may still need some frames before a click
            // reaches them.
            _game.Frames(30);
        }

        int Press(int place)
        {
            _game.Window.Click(((UIBattleHomeCtrl)GameUIManager.Instance.GetUI<UIBattleHomeScreen>()!.ctrl).quick[place].btn.Node);
            _game.Frames(30);
            // The button shows no number that could be read here. What it has picked is taken from
            // the store, where the last skill of role 1 is written.
            return int.Parse(LocalStore.GetStringValue(LocalName.LastRoleCmdArg, 1));
        }
    }

    /// <summary>As its owner does. There is nobody to choose for it.</summary>
    [Fact]
    public void APetDefendsItselfAtOneClick()
    {
        _game.World.Pets.Give(_game.Player, Common.m_Configs.Monster[0], 1);
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        Command().Press(EBattleCmdType.Defense);
        _game.Until(GameUIManager.Instance.GetUI<UIBattleSelectSkillScreen>);
        _game.Player.Requests.Clear();
        // The second row of the list is the pet. The command has to go out with this click,
        // without one on a target.
        _game.Click("UIBattleSelectSkll/cellClone1/btnHead");
        var sent = _game.Sent<Battle_BattleRoleCmd.request>();
        Assert.Equal((RoleType.PET, BattleCmd.DEFENSE), ((RoleType)sent.roleType, (BattleCmd)sent.cmdType));
    }

    /// <summary>Whoever gives up a skill can strike with the next click.</summary>
    [Fact]
    public void AttacksAfterAChoiceWasGivenUp()
    {
        const int enemy = 25;
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        var home = Command();
        Assert.True(BattleCmdScreens.PickSkill(2, 1, RoleType.ROLE, 1));
        // If the skill were remembered after this, the tap on the enemy would send MAGIC instead
        // of ATTACK.
        BattleCmdScreens.GiveUp(EBattleCmdType.Skill);
        _game.Frames(3);
        Assert.True(BattleHandler.Instance.CmdTargetRoleCallBack(enemy));
        Assert.Equal((long)BattleCmd.ATTACK, _game.Sent<Battle_BattleRoleCmd.request>().cmdType);
    }

    /// <summary>Its owner can be healed as well, but only he pays with mana.</summary>
    [Theory]
    [InlineData(31, true)]
    [InlineData(34, false)]
    public void APetIsOfferedWhatItNeeds(int skill, bool isOffered)
    {
        const int pet = 5;
        _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(1001)!, 5);
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        Command();
        Assert.True(BattleCmdScreens.PickSkill(skill, 1, RoleType.ROLE, 1));
        _game.Frames(3);
        // Place 0 is the owner and 5 his pet. Skill 31 may go to both, 34 only to the owner.
        Assert.Equal((true, isOffered), (IsTarget(0), IsTarget(pet)));

        static bool IsTarget(long place) => Scene.m_battleRoleGo[place].Get<RoleBattleEvent>()!.IsTarget();
    }

    /// <summary>His opponent still thinks.</summary>
    [Fact]
    public void WhoeverStopsFightingByHimselfCommandsAtOnce()
    {
        // The other role never gives a command, so the turn stays open for as long as the test
        // needs.
        _game.World.Battles.StartDuel(_game.Player, _game.World.Create(new() { name = "bo", hp = 100, hpMax = 100 }));
        _game.Until(() => StateMachine.Instance.CurrentState is Battle && Scene.initFinishFlag ? Scene : null);
        var panel = _game.Find("UIBattleHome/cmdPanel");
        // The first click turns automatic fighting on and hides the commands, the second turns it
        // off and must bring them back in the same turn.
        foreach (var commands in new[] { false, true })
        {
            _game.Click("UIBattleHome/btnAuto");
            _game.Until(() => panel.Active == commands ? panel : null);
        }

        _game.Frames(3);
        // In a duel the opponent stands at 20, not at 25 like a single wild pet.
        Assert.True(BattleHandler.Instance.CmdTargetRoleCallBack(20));
        _game.Frames(3);
        Assert.False(panel.Active);
    }

    /// <summary>Who has been told nothing strikes, and so does who was told to use a skill that he doesn't have.</summary>
    [Fact]
    public void SaysWhatFightersDoByThemselves()
    {
        const int fire = 10, stranger = 33, twoBlows = 21;
        var me = _game.Player;
        me.Role.skills = [new() { skillId = fire, skillLevel = 3 }];
        _game.World.Pets.Give(me, Common.m_Configs.Monster[0], 1);
        // The inner assignment changes the role on the server, the message tells the client. Both
        // need the same value, since each of them works out what the role does.
        me.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, isAuto = me.Role.isAuto = 1 } });
        FirstDefends(true);
        _game.World.Wild.Start(me, [Common.m_Configs.Monster[0]]);
        // Nobody has told the pet anything, and the line names a skill of its own.
        Says(TextId.PetCommand, DataManager.Instance.GetSkillName(twoBlows, 1));
        Says(TextId.RoleCommand, Text(TextId.Defence));
        FirstDefends(false);
        Says(TextId.RoleCommand, Text(TextId.Attack));

        Catches(true);
        Says(TextId.RoleCommand, Text(TextId.CatchCommand));
        // While the role tries to catch, its pet only defends.
        Says(TextId.PetCommand, Text(TextId.Defence));
        // With a limit of 1 life the role has to strike first, and the line says so although
        // catching is switched on.
        Catches(true, life: 1);
        Says(TextId.RoleCommand, Text(TextId.Attack));
        Catches(false);

        Tell(fire);
        // The message names level 1, but the text is that of level 3, which the role has learnt.
        Says(TextId.RoleCommand, DataManager.Instance.GetSkillName(fire, 3));
        Tell(stranger);
        Says(TextId.RoleCommand, Text(TextId.Attack));

        void FirstDefends(bool isOn) => me.Send(new Role_RoleInfo.request
        {
            roleAttr = new() { rid = 1, battleSetting = new() { firstRoleCmdFlg = isOn, firstRoleCmd = (long)BattleCmd.DEFENSE } },
        });
        void Catches(bool isOn, long life = 0) => me.Send(new Role_RoleInfo.request
        {
            roleAttr = new()
            {
                rid = 1,
                catchPetSetting = new() { catchPetSettingFlg = isOn, petId = Common.m_Configs.Monster[0].ID, hp = life },
            },
        });
        void Tell(long skill) => me.Send(new Role_RoleInfo.request
        {
            roleAttr = new() { rid = 1, autoCmd = (long)BattleCmd.MAGIC, autoCmdArg = $"{skill}", autoCmdArgEx = "1" },
        });
        // The role and its pet have a label each. The text changes some frames after the message,
        // so the check waits for it.
        void Says(TextId line, string command)
        {
            var label = _game.Find($"UIBattleHome/{(line == TextId.PetCommand ? "txtStandingPet" : "txtStandingRole")}").Get<Label>()!;
            _game.Until(() => label.Text == Text(line, command) ? label : null);
        }
    }

    /// <summary>It tires rare pets first, and those far ahead of it never come along.</summary>
    [Theory]
    [InlineData(1001, 5, true)]
    [InlineData(1008, 5, false)]
    [InlineData(1001, 50, false)]
    public void SaysThatARoleCatchesAPetOnceItDoes(long kind, long level, bool isCaught)
    {
        var me = _game.Player;
        var rule = me.Role.catchPetSetting = new() { catchPetSettingFlg = true, petId = kind };
        // The same rule goes to the client and to the server's role. If they differed, the line on
        // the screen would describe another fight.
        me.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, isAuto = me.Role.isAuto = 1, catchPetSetting = rule } });
        // The fight is put together by hand, because the level of the wild pet matters here. It
        // stands at 25.
        var fight = _game.World.Battles.Gather(me, Server.Fight.Wild);
        fight.Add(Server.Fighter.Of(Common.m_Configs.GetMonsterByID(kind)!, level, 25));
        _game.World.Battles.Begin(fight);
        var does = fight.Fighters.Single(f => f.IsCharacter).Order!.Command;
        // The server's decision is read first, then what the client says about it. Kind 1001 is
        // caught at level 5 but not at 50, and 1008 isn't caught at level 5.
        Assert.Equal(isCaught ? BattleCmd.CAPTURE : BattleCmd.ATTACK, does);
        var label = _game.Find("UIBattleHome/txtStandingRole").Get<Label>()!;
        _game.Until(() => label.Text == Text(TextId.RoleCommand, Text(isCaught ? TextId.CatchCommand : TextId.Attack)) ? label : null);
    }

    /// <summary>Nobody is asked to choose where there is no choice.</summary>
    [Fact]
    public void NobodyIsRaisedWhileAllStand()
    {
        const int enemy = 25, raise = 33;
        _game.Player.Role.skills = [new() { skillId = raise, skillLevel = 1 }];
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        var home = Command();
        BattleCmdScreens.PickSkill(raise, 1, RoleType.ROLE, 1);
        // With nobody lying on the ground the skill opens no choice of a target, and the next tap
        // on the enemy is a plain attack.
        Assert.False(GameUIManager.Instance.IsHasUI<UIBattleCmdSelectPromptScreen>());
        _game.Frames(3);
        Assert.True(BattleHandler.Instance.CmdTargetRoleCallBack(enemy));
        Assert.Equal((long)BattleCmd.ATTACK, _game.Sent<Battle_BattleRoleCmd.request>().cmdType);
    }

    /// <summary>Only its own battles are fought unseen; otherwise it would stand there as a watcher until the battle is over. Meanwhile it
    /// may be told what to do in those.</summary>
    [Fact]
    public void ARoleThatFightsFastSeesWhatItWatches()
    {
        _game.Player.Role.fastBattleFlg = true;
        // The flag is set on the server's role above and told to the client here, so that both
        // treat the role as one that fights unseen.
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, fastBattleFlg = true } });
        _game.World.Wild.Start(_other, [Common.m_Configs.Monster[0]]);
        _game.World.Receive(_game.Player, new Battle_BattleWatch.request { targetRid = 2 }, null);
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        Assert.True(Scene.isWatchBattle);
        // Two changes that a player may make while he watches: another standing command, and fast
        // battles once more. Neither may end the watching.
        ClientSendProtocolMsg.SendSwitchRoleMange(1, ClientSendProtocolMsg.ERoleAction.ChangeRole, 0, 0, (long)BattleCmd.DEFENSE, 1);
        ClientSendProtocolMsg.SendFastBattleHandle(true, 1);
        _game.Frames(5);
        // An Unwatched request would mean that the client has stopped watching by itself.
        Assert.Empty(_game.Player.Requests.OfType<Battle_Unwatched.request>());
        // The client goes to the map without telling the server that it has stopped watching. The
        // battle must come up again.
        StateMachine.Instance.ChangeState<Gaming>();
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
    }

    /// <summary>They lie beside his head, which isn't there.</summary>
    [Fact]
    public void WhoeverWatchesABattleSeesNoneOfHisOwnEffects()
    {
        const int card = 7;
        // The effect lasts for another 9999 seconds, so the strip can't vanish because the time is
        // over.
        var lasting = new newRolebuffs { buffId = card, buffOverTime = _game.World.Now() + 9999 };
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, newRolebuffs = new() { [card] = lasting } } });
        var strip = _game.Until(GameUIManager.Instance.GetUI<UIBuffScreen>).ctrl.Node.Find("btn")!;
        _game.Until(() => strip.Active ? strip : null);
        _game.World.Wild.Start(_other, [Common.m_Configs.Monster[0]]);
        _game.World.Receive(_game.Player, new Battle_BattleWatch.request { targetRid = 2 }, null);
        _game.Until(GameUIManager.Instance.GetUI<UIBattleHomeScreen>);
        _game.Until(() => strip.Active ? null : strip);
        // Long enough for a regular refresh of the strip, which must not bring it back during the
        // battle.
        _game.Frames(90);
        Assert.False(strip.Active);
        // Only when the watching has ended and the map is back may the strip show again. The
        // effect itself was never gone.
        ClientSendProtocolMsg.SendBattleBattleWatchEnd(1);
        StateMachine.Instance.ChangeState<Gaming>();
        _game.Until(() => strip.Active ? strip : null);
    }

    /// <summary>Nobody throws a turn away on a net where nothing can be caught.</summary>
    [Fact]
    public void NoNetIsThrownAtPeople()
    {
        _game.World.Battles.StartDuel(_game.Player, _other);
        var home = Command();
        home.Press(EBattleCmdType.Capture);
        // A prompt would ask for somebody to catch. Without it the next tap is an attack, as the
        // last check shows.
        Assert.False(GameUIManager.Instance.IsHasUI<UIBattleCmdSelectPromptScreen>());
        _game.Frames(3);
        Assert.True(BattleHandler.Instance.CmdTargetRoleCallBack(Server.Battles.FirstLeaderPlace));
        Assert.Equal((long)BattleCmd.ATTACK, _game.Sent<Battle_BattleRoleCmd.request>().cmdType);
    }

    /// <summary>Pets that were caught in this battle need their places, too, but each only one.</summary>
    [Fact]
    public void NoNetIsThrownWithoutAPlaceForThePet()
    {
        const int prey = 25;
        var kind = Common.m_Configs.GetMonsterByID(1001)!;
        // Two places are left free: one for the pet that is caught in this battle, one for the net
        // that may still be thrown.
        while (_game.Player.Pets.Count < Belongings.MostPets - 2)
            _game.World.Pets.Give(_game.Player, kind, 1);
        _game.World.Wild.Start(_game.Player, [kind, kind]);
        var home = Command();
        _game.Player.Send(new Battle_BattleCmdSeq.request { battleSeq = [Blow(BattleCmd.CAPTURE, 0, new() { battleNo = prey })] });
        // This is the pet that the turn has just caught. Counted as a catch and as a pet it would
        // fill both places, and the net would be refused too early.
        _game.World.Pets.Give(_game.Player, kind, 1);
        _game.Until(() => Reports(_game.Player) > 0 ? Scene : null);
        home.Press(EBattleCmdType.Capture);
        _game.Until(GameUIManager.Instance.GetUI<UIBattleCmdSelectPromptScreen>);
        // Leaves the choice of a target, so that the next press on the net starts afresh.
        home.Press(EBattleCmdType.Attack);
        // With this one all places are taken, and the net opens no prompt.
        _game.World.Pets.Give(_game.Player, kind, 1);
        _game.Frames(3);
        home.Press(EBattleCmdType.Capture);
        Assert.False(GameUIManager.Instance.IsHasUI<UIBattleCmdSelectPromptScreen>());
    }

    /// <summary>The next turn comes while the net is thrown, or whoever threw it has left.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NobodyStaysInTheNetOfAThrowThatBreaksOff(bool hasLeft)
    {
        const int prey = 25;
        const long net = 161026;
        _game.IsDisturbed = hasLeft;
        Begin(new(1));
        var struck = Scene.m_battleRoleGo[prey].Get<RoleBattleEvent>()!;
        _game.Player.Send(new Battle_BattleCmdSeq.request
        {
            battleScene = new() { turn = 1 },
            battleSeq = [Blow(BattleCmd.CAPTURE, 0, new() { battleNo = prey })],
        });
        // The net is an extra picture on the figure it hits. Waiting for it makes sure that the
        // break comes in the middle of the throw.
        _game.Until(() => struck.m_AllShowImageInfos.Find(shown => shown.m_ImageId == net));
        _game.Frames(8, Frame);
        // Either the thrower is deleted or the next turn arrives with no steps. Both take away the
        // end of the throw that would have removed the net.
        if (hasLeft)
            Scene.m_battleRoleGo[0].Get<RoleBattleEvent>()!.DeleteBattleRole();
        else
            _game.Player.Send(new Battle_BattleCmdSeq.request { battleScene = new() { turn = 2 }, battleSeq = [] });
        _game.Until(() => Reports(_game.Player) > 0 ? Scene : null);
        _game.Frames(9, Frame);
        Assert.DoesNotContain(struck.m_AllShowImageInfos, shown => shown.m_ImageId == net);
        // The direction of the prey is read in five frames and must be the same in all of them. A
        // figure that still struggled would keep turning.
        Assert.Single(Enumerable.Range(0, 5).Select(_ =>
        {
            _game.Frames(1, Frame);
            return struck.GetRoleShowImageByType(RoleImageType.ROLE)!.m_Dir;
        }).Distinct());
    }

    /// <summary>The first click on a skill tells what it does, with the button that uses it.</summary>
    [Fact]
    public void ASkillCanBeUsedFromWhatItTells()
    {
        ChooseAmong(1, 2, 10);
        _game.Click("UIBattleSelectSkll/btnHead");
        _game.Click("UIBattleSelectSkll/btnUse");
        // The button leads on to the choice of a target, with MAGIC as the current command.
        Assert.True(GameUIManager.Instance.IsHasUI<UIBattleCmdSelectPromptScreen>());
        Assert.Equal(BattleCmd.MAGIC, BattleHandler.Instance.m_CurBattleCmdType);
    }

    /// <summary>The same click does the same in each turn. A plain blow in between changes nothing, and a thing with the number of a skill
    /// is none.</summary>
    [Theory]
    [InlineData(BattleCmd.MAGIC, "1", true)]
    [InlineData(BattleCmd.ATTACK, "1", true)]
    [InlineData(BattleCmd.ATTACK, "", false)]
    public void SkillsKeepTheirPlacesAndTheLastOneIsMarked(BattleCmd last, string level, bool isSkill)
    {
        // The last command is written into the store before the fight, as if role 1 had given it
        // in an earlier one.
        LocalStore.SetStringValue(LocalName.LastRoleCmd, $"{(long)last}", 1);
        LocalStore.SetStringValue(LocalName.LastRoleCmdArg, "10", 1);
        LocalStore.SetStringValue(LocalName.LastRoleCmdArgEx, level, 1);
        ChooseAmong(1, 2, 10);
        // The rows keep the order in which the skills were learnt. The third value decides about
        // the mark: with a level in it, 10 is marked even after a plain attack.
        Assert.Equal([(1, false), (2, false), (10, isSkill)], _game.Find("UIBattleSelectSkll").AllDown<BattleSkillRowCtrl>(hidden: false)
            .Select(row => (((BattleSelectSkillItemScreen)row.item.screenBase!).skillId, row.txtLast.GetActiveEx())));
    }

    [Fact]
    public void TheLastSkillIsInSightWhereverItStands()
    {
        LocalStore.SetStringValue(LocalName.LastRoleCmd, $"{(long)BattleCmd.MAGIC}", 1);
        LocalStore.SetStringValue(LocalName.LastRoleCmdArg, "20", 1);
        LocalStore.SetStringValue(LocalName.LastRoleCmdArgEx, "1", 1);
        // Thirteen skills are more than the list shows at once, and the marked one is the last.
        ChooseAmong(1, 2, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20);
        _game.Frames(5);
        // hidden: false leaves out rows that aren't shown, so the list must have been moved to the
        // marked row by itself.
        Assert.Contains(_game.Find("UIBattleSelectSkll").AllDown<BattleSkillRowCtrl>(hidden: false), row => row.txtLast.GetActiveEx());
    }

    [Fact]
    public void TellsWhatWillBeThrownAtWildPets()
    {
        // One net of each sort and two wild pets of which one needs the stronger net.
        const long plainNet = 2031, strongNet = 70653, fox = 1001, dragon = 1008;
        _game.World.Bag.Give(_game.Player, plainNet, 1);
        _game.World.Bag.Give(_game.Player, strongNet, 1);
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.GetMonsterByID(fox)!, Common.m_Configs.GetMonsterByID(dragon)!]);
        Command().Press(EBattleCmdType.Capture);
        // The plain net stands first. The stronger one follows under the name of the pet it is
        // meant for, and the last row asks for a target.
        Assert.Equal("捕獸網\n赤焰龍：\n堅固捕獸網\n請選擇目標", _game.Find("UIBattleCmdSelectPrompt/txtTip").Get<Label>()!.Text);
    }

    /// <summary>No plain blow, and nobody whom the skill can't reach.</summary>
    [Fact]
    public void WhoeverIsTappedWhileASkillIsReadGetsThatSkill()
    {
        const int healing = 31, enemy = 25;
        ChooseAmong(healing);
        _game.Click("UIBattleSelectSkll/btnHead");
        // The healing skill can't go to the enemy. The tap is refused and must not turn into an
        // attack, so the skill is still open for the next tap.
        Assert.False(BattleHandler.Instance.CmdTargetRoleCallBack(enemy));
        Assert.True(BattleHandler.Instance.CmdTargetRoleCallBack(0));
        var sent = _game.Sent<Battle_BattleRoleCmd.request>();
        Assert.Equal(((long)BattleCmd.MAGIC, $"{healing}", 0), (sent.cmdType, sent.cmdArg, sent.cmdTarget));
    }

    /// <summary>Its words turn the switch as well as its small box.</summary>
    [Fact]
    public void WithFastChoiceOneClickPicksASkill()
    {
        ChooseAmong(1);
        _game.Click("UIBattleSelectSkll/togFast/label");
        _game.Click("UIBattleSelectSkll/btnHead");
        // Without the switch this click would only explain the skill, and btnUse would have to
        // follow.
        Assert.True(GameUIManager.Instance.IsHasUI<UIBattleCmdSelectPromptScreen>());
    }

    [Fact]
    public void TheFirstPetCanBeCalledInTheBattleThatCaughtIt()
    {
        var kind = Common.m_Configs.Monster[0];
        _game.World.Wild.Start(_game.Player, [kind]);
        var home = Command();
        // The list is opened once while it is empty. It must not keep that state when it is opened
        // again.
        home.Press(EBattleCmdType.ChangeRide);
        _game.Find("UIBattleSelectRide/txtNone");
        _game.Click("UIBattleSelectRide/btnClose");
        var pet = _game.World.Pets.Give(_game.Player, kind, 1);
        _game.Frames(3);
        home.Press(EBattleCmdType.ChangeRide);
        _game.Click("UIBattleSelectRide/btn");
        var sent = _game.Sent<Battle_BattleRoleCmd.request>();
        // The command names the pet by its petIndex, as text.
        Assert.Equal(((long)BattleCmd.CALL, $"{pet.petIndex}"), (sent.cmdType, sent.cmdArg));
    }

    [Fact]
    public void NobodyIsAskedWhatAPetShallDoThatIsCalledBack()
    {
        var kind = Common.m_Configs.Monster[0];
        // Two pets: one takes part in the fight, the other can be called in its place.
        for (var i = 0; i < 2; i++)
            _game.World.Pets.Give(_game.Player, kind, 1);
        (_game.Player.Role.hp, _game.Player.Role.hpMax) = (5000, 5000);
        _game.World.Wild.Start(_game.Player, [kind, kind]);
        var home = Command();
        // The first turn is settled without clicks, so that the pet is changed in a later turn of
        // a fight that is already running.
        BattleHandler.Instance.SendBattleCmdImpl(RoleType.PET, BattleCmd.DEFENSE, 0, "", false, "", false, "", 1);
        BattleHandler.Instance.SendBattleCmdImpl(RoleType.ROLE, BattleCmd.DEFENSE, 0, "", false, "", false, "", 1);
        _game.Until(() => _game.Player.Fight!.IsPlaying ? home : null);
        Command().Press(EBattleCmdType.ChangeRide);
        _game.Click("UIBattleSelectRide/btn");
        _game.Frames(3);
        // The call alone completes the turn. If the server waited for the pet that leaves,
        // IsPlaying would still be false.
        Assert.True(_game.Player.Fight!.IsPlaying);
    }

    [Fact]
    public void APetWearsItsAura()
    {
        // Only a pet that takes part in battles and has an aura chosen should show one, so both
        // are set before the fight begins.
        var pet = _game.World.Pets.Give(_game.Player, Common.m_Configs.Monster[0], 5);
        (pet.status, pet.petUseAruaId) = ((long)PetStatus.BATTLE, 1);
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        Command();
        var shining = Scenes.All<RoleBattleEvent>().Where(figure => figure.GetRoleShowImageByType(RoleImageType.ARUA) != null);
        // All figures are searched, so the test also fails if the owner or the enemy gets the
        // picture.
        Assert.Equal([RoleType.PET], shining.Select(figure => (RoleType)figure.m_Role.roleAttr.roleType));
    }

    /// <summary>One click on an enemy for each: the role, its pet, then the player's next role.</summary>
    [Fact]
    public void AllWhoAwaitACommandGetItOneAfterTheOther()
    {
        const int enemy = 25;
        var pet = Server.PetMaker.Make(Common.m_Configs.Monster[0], 5);
        (pet.petIndex, pet.status) = (1, (long)PetStatus.BATTLE);
        _game.Player.Pets[1] = pet;
        var home = CommandBoth();
        // Three taps on the same enemy. After each one the client has to hand the command on to
        // the next who waits.
        for (var i = 0; i < 3; i++)
        {
            _game.Frames(10);
            Assert.True(BattleHandler.Instance.CmdTargetRoleCallBack(enemy), $"command {i}");
        }

        _game.Frames(10);
        static List<long> Commanded(Server.Player player) =>
            [.. player.Requests.OfType<Battle_BattleRoleCmd.request>().Select(q => q.roleType)];
        // The requests are split by role: the first has sent its own command and that of its pet,
        // the other one only its own.
        Assert.Equal([(long)RoleType.ROLE, (long)RoleType.PET], Commanded(_game.Player));
        Assert.Equal([(long)RoleType.ROLE], Commanded(_other));
    }

    [Fact]
    public void TheNextRoleIsCommandedOnceTheFirstFightsByItself()
    {
        var home = CommandBoth();
        _game.Click("UIBattleHome/btnAuto");
        // Automatic fighting takes the first role out of the choice. Control has to pass to rid 2
        // without a tap.
        _game.Until(() => BattleHandler.Instance.GetNowControlRid() == 2 && home.IsChoosing ? home : null);
        Assert.True(Singleton<BattleLogic>.Instance.checkRolePetHasSendCmd(0));
        // The last ones may only have walked in now.
        EventManager.OnEnterBattleSceneComplate.BroadcastMessage(0);
        // The event comes again here, and the choice has to stay with the role. It must not begin
        // anew with somebody else.
        Assert.Equal(RoleType.ROLE, BattleHandler.Instance.m_CurBattleRoleType);
    }

    /// <summary>Also when the window opens anew, as it does in another language.</summary>
    [Fact]
    public void TheNextRoleIsCommandedOnceTheFirstHasFallen()
    {
        var home = CommandBoth();
        // The role falls on the server only. It can no longer command, and the defence of the
        // other role is enough to close the turn.
        _game.Player.Fight!.Below!.hp = 0;
        _game.World.Receive(_other, new Battle_BattleRoleCmd.request { roleType = (long)RoleType.ROLE, cmdType = (long)BattleCmd.DEFENSE },
            null);
        _game.Until(() => Scene.m_turn == 2 && home.IsChoosing ? home : null);
        Assert.Equal(2, BattleHandler.Instance.GetNowControlRid());
        Assert.True(Singleton<BattleLogic>.Instance.checkRolePetHasSendCmd(0));
        // A window that opens anew works out for itself who is to be commanded. It must come to
        // rid 2 again and not wait for the fallen one.
        home = _game.Open<UIBattleHomeScreen>(new UIBattleHomeScreenParam(EUIBattleMode.Battle));
        Assert.True(home.IsChoosing);
    }

    /// <summary>Also if the battle ends behind it.</summary>
    [Fact]
    public void ThePanelOfAutomaticBattlesLeadsToTheirRules()
    {
        _game.Player.Role.isAuto = 1;
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, isAuto = 1 } });
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        _game.Click("UIBattleHome/btnStanding");
        var rules = _game.Until(GameUIManager.Instance.GetUI<UIModifierScreen>);
        // The rules open at once, but the battle may only end behind them after they have loaded
        // their role.
        _game.Until(() => rules.role);
        _game.Player.Fight!.BreakOff();
        _game.Until(() => StateMachine.Instance.CurrentState as Gaming);
        _game.Click("UIModifier/btnClose");
        // The window still closes, and behind it lies the map with its buttons, not what was left
        // of the battle.
        _game.Find("UIFunctions/btnBag");
    }

    /// <summary>Also one who sees none of his other battles.</summary>
    [Fact]
    public void WhoeverSparsSeesItAndCommands()
    {
        // Fast battles are switched on first, which would keep an ordinary fight off the screen.
        _game.World.Receive(_game.Player, new WaiGua_FastBattleHandle.request { flg = true }, null);
        _game.Frames(3);
        _game.World.Battles.Spar(_game.Player, "小草", 100000);
        _game.Until(() => GameUIManager.Instance.GetUI<UIBattleHomeScreen>() is { IsChoosing: true } home ? home : null);
    }

    [Fact]
    public void WhoeverComesBackFindsTheFallenLying()
    {
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        // The life is taken on the server, so the client can know of it only from the answer to
        // Battle_BattleAllInfo.
        _game.Player.Fight!.Below!.hp = 0;
        _game.World.Receive(_game.Player, new Battle_BattleAllInfo.request(), null);
        _game.Until(() => StateMachine.Instance.CurrentState is Battle && Scene.initFinishFlag ? Scene : null);
        // The figures are built anew from that answer. The role lies at 0 and the enemy stands at
        // 25.
        Assert.Equal([ActionEnum.DEAD, ActionEnum.STAND],
            new[] { 0, 25 }.Select(place => Scene.m_battleRoleGo[place].Get<RoleBattleEvent>()!.GetAction()));
    }

    [Fact]
    public void WhoeverComesBackSeesWhoseCommandIsAwaited()
    {
        _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(1001)!, 5);
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        // The pet at 5 has its command already. After the return only the role at 0 may carry the
        // sign that its command is awaited, and wild pets never have one.
        _game.World.Receive(_game.Player,
            new Battle_BattleRoleCmd.request { roleType = (long)RoleType.PET, cmdType = (long)BattleCmd.DEFENSE }, null);
        _game.World.Receive(_game.Player, new Battle_BattleAllInfo.request(), null);
        _game.Until(() => StateMachine.Instance.CurrentState is Battle && Scene.initFinishFlag ? Scene : null);
        Assert.Equal([true, false, false], new[] { 0, 5, 25 }.Select(place =>
            Scene.m_battleRoleGo[place].Get<RoleBattleEvent>()!.roleCtrl.goFunnel!.Active));
    }

    [Fact]
    public void ThePetIsNotOfferedBeforeItsOwner()
    {
        _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(1001)!, 5);
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        UIBattleHomeScreen? home = null;
        // Looks at every frame, because the button of the pet might flash up for a moment only. It
        // gives up after 600 frames.
        for (var frame = 0; frame < 600 && home?.IsChoosing != true; frame++)
        {
            _game.Frames(1);
            home = GameUIManager.Instance.GetUI<UIBattleHomeScreen>();
            Assert.NotEqual(true, (home?.ctrl as UIBattleHomeCtrl)?.btnPetSkill.Node.ActiveInTree);
        }

        Assert.True(home!.IsChoosing);
    }

    /// <summary>Somebody else still watches the turn.</summary>
    [Fact]
    public void NoCommandOfWildOnesIsAwaited()
    {
        var mate = _game.World.Create(new() { rid = 3, name = "eve", imageId = 100005, hp = 100, hpMax = 100 });
        (mate.Online, mate.Role.map) = (true, _game.Player.Role.map);
        // The mate belongs to the fight but has no client here that could report the turn, so the
        // fight stays between two turns.
        _game.World.Teams.Form([_game.Player, mate]);
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        _game.Until(() => StateMachine.Instance.CurrentState is Battle && Scene.initFinishFlag ? Scene : null);
        foreach (var player in new[] { _game.Player, mate })
            _game.World.Receive(player,
                new Battle_BattleRoleCmd.request { roleType = (long)RoleType.ROLE, cmdType = (long)BattleCmd.DEFENSE }, null);
        // The own turn has been played and reported, and only the mate is still awaited.
        _game.Until(() => _game.Player.Requests.OfType<Battle_BattlePlayOver.request>().LastOrDefault());
        // The sign stands over the role at 0 but not over the wild pet at 25.
        Assert.Equal([true, false], new[] { 0, 25 }.Select(place =>
            Scene.m_battleRoleGo[place].Get<RoleBattleEvent>()!.roleCtrl.goFunnel!.Active));
    }

    [Fact]
    public void WhoeverComesBackCommandsHisOtherRolesToo()
    {
        // The server has to know that both roles belong to one player, or the answer would contain
        // only the first.
        _game.World.Accounts.Add(new() { Roles = [1, 2] });
        CommandBoth();
        _game.World.Receive(_game.Player, new Battle_BattleAllInfo.request(), null);
        _game.Frames(3);
        var home = _game.Until(() => Scene.initFinishFlag ? GameUIManager.Instance.GetUI<UIBattleHomeScreen>() : null);
        // Gives the command to the second role, which is possible only if the client has its part
        // of the fight again.
        UIBattleTeamScreen.Command(2);
        Assert.True(home.IsChoosing);
    }

    /// <summary>Also if he stood above, and though a pet that was called did await its command.</summary>
    [Fact]
    public void WhoeverIsInARecordingSeesItFromHisSide()
    {
        var me = _game.Player;
        _other.Role.map = me.Role.map;
        (_other.Role.hp, _other.Role.hpMax) = (1, 100);
        _game.World.Pets.Give(me, Common.m_Configs.GetMonsterByID(1001)!, 5).status = (long)PetStatus.REST;
        // The other role begins the duel and stands at 0. The player is above at 20, and the pet
        // he calls comes to 25.
        _game.World.Battles.StartDuel(_other, me);
        var fight = me.Fight!;
        foreach (var (player, command, what) in new[] { (_other, BattleCmd.DEFENSE, ""), (me, BattleCmd.CALL, "1") })
            _game.World.Receive(player,
                new Battle_BattleRoleCmd.request { roleType = (long)RoleType.ROLE, cmdType = (long)command, cmdArg = what }, null);
        // Ends the fight at once, with a recording that holds the commands given above.
        fight.Decide();
        _game.Frames(5);

        Replay(fight.Record.File());
        var plates = new[] { 0, 20, 25 }.Select(place => Scene.m_battleRoleGo[place].Get<RoleBattleEvent>()!.roleCtrl).ToList();
        // Only the opponent at 0 has the red bar. Judged by place instead of by side, the player
        // and his pet would have it.
        Assert.Equal([true, false, false], plates.Select(plate => plate.imgRoleHp.Color == plate.redCol));
        // The recording also holds signs of awaited commands, which mean nothing to somebody who
        // only looks on.
        Assert.DoesNotContain(plates, plate => plate.goFunnel!.Active);
    }

    [Fact]
    public void ARecordingIsShownToItsEndWithItsBarriersThoughThePlayerFleesInIt()
    {
        // The recording is written by hand: two fighters and two turns. In the first the role at 0
        // flees and leaves a physical barrier, the second is empty.
        var fighters = new Battle_BattleRoleInfo.request
        {
            battleRoleInfo = new() { [0] = RandomTurns.Fighter(0, 100005), [25] = RandomTurns.Fighter(25, 101006) },
        };
        var flight = new BattleSequence
        {
            attackNos = [0],
            skillInfo = new() { skillType = (long)BattleCmd.ESCAPE, escapeFlag = true, upborderType = (long)BattleBorder.PHYSICAL },
        };
        List<Battle_BattleCmdSeq.request> turns = [new() { battleSeq = [flight] }, new()];
        // The file is JSON in Base64, with the turns and the fighters under these two names.
        Replay(Convert.ToBase64String(System.Text.Encoding.UTF8.GetBytes(
            $"{{\"seqList\":{SprotoJson.Write(turns)},\"battleVideoRoleInfo\":{SprotoJson.Write(fighters)}}}")));
        // The role has left, and yet the replay went on to its end. Its barrier is still standing.
        Assert.Equal([25], Scene.m_roleInfos.Keys);
        Assert.Single(Scenes.All<EnchantmentCtrl>(), barrier => barrier.Node.ActiveInTree);
    }

    /// <summary>The last step of a turn says how long the field still lasts, and the turn itself where there is none.</summary>
    [Fact]
    public void TheFieldIsFollowedWhereNothingComesOfATurn()
    {
        Begin(new(1));
        // A spell that finds no target. The step shows nothing, but it carries the field and its
        // two turns, which must not be lost with it.
        var failure = new BattleSequence
        {
            attackNos = [0],
            skillInfo = new()
            {
                skillType = (long)BattleCmd.MAGIC,
                skillResult = (long)SkillResult.NO_TARGET,
                battleField = 1,
                battleFieldTurn = 2,
            },
        };
        _game.Player.Send(new Battle_BattleCmdSeq.request { battleScene = new() { turn = 1 }, battleSeq = [failure] });
        _game.Until(() => Reports(_game.Player) > 0 ? Scene : null);
        Assert.Equal(((BattleField)1, 2), (Scene.m_battleField, Scene.m_battleFieldTurn));

        // Nobody can act in the next one.
        _game.Player.Send(new Battle_BattleCmdSeq.request
        {
            battleScene = new() { turn = 2, battleField = 1, battleFieldTurn = 1 },
            battleSeq = [],
        });
        // The requests weren't cleared in between, so the second turn makes two reports.
        _game.Until(() => Reports(_game.Player) > 1 ? Scene : null);
        // Without steps the numbers come from battleScene of the turn itself.
        Assert.Equal(1, Scene.m_battleFieldTurn);
    }

    /// <summary>The server tells of it before the turn that calls it is shown.</summary>
    [Fact]
    public void ThePetAboveIsTheOneThatStillStandsThere()
    {
        foreach (var (kind, level) in new[] { (1001, 5), (1003, 9) })
            _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(kind)!, level);
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        _game.Until(() => StateMachine.Instance.CurrentState is Battle && Scene.initFinishFlag ? Scene : null);
        var label = _game.Find("UIBattleHome/txtPetLevel").Get<Label>()!;
        // The first pet is fighting, the second is the one that is called. The server swaps their
        // states before the client has shown anything of it.
        var (fighting, called) = (_game.Player.Pets[1], _game.Player.Pets[2]);
        (fighting.status, called.status) = ((long)PetStatus.REST, (long)PetStatus.BATTLE);
        _game.Player.Send(new Pet_PetInfo.request { petInfo = new() { [1] = fighting, [2] = called } });
        _game.Frames(5);
        // The line keeps to the pet that still stands on the field, at level 5, though it no
        // longer counts as the fighting one.
        Assert.Equal(Text(TextId.LevelAfterRebirths, 0, 5), label.Text);
        // Takes the old pet off the field, as the turn would do. Now the line may pass on to the
        // called one, at level 9.
        Scene.m_roleInfos.Remove(Singleton<BattleLogic>.Instance.GetBattleNoByRid(1, RoleType.PET));
        _game.Frames(5);
        Assert.Equal(Text(TextId.LevelAfterRebirths, 0, 9), label.Text);
    }

    [Fact]
    public void WhoIsRenamedIsCalledSoOverHisFigure()
    {
        _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(1001)!, 5);
        // Money for the new name, which would otherwise be refused.
        _game.Player.Role.denar = 99999;
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        _game.Until(() => StateMachine.Instance.CurrentState is Battle && Scene.initFinishFlag ? Scene : null);
        _game.World.Receive(_game.Player, new Role_NewChangeRoleName.request { newName = "Evelyn" }, null);
        _game.World.Receive(_game.Player, new Pet_ChangePetName.request { petIndex = 1, petName = "Momo" }, null);
        _game.Frames(5);
        // The names are read from the plates over the figures. They were made with the old names
        // and have to follow during the fight.
        Assert.Equal(["Evelyn", "Momo"], new[] { RoleType.ROLE, RoleType.PET }.Select(type =>
            Scene.m_battleRoleGo[Singleton<BattleLogic>.Instance.GetBattleNoByRid(1, type)].Get<RoleBattleEvent>()!.roleCtrl.m_name.Text));
    }

    [Fact]
    public void WithSeveralRolesAStandingCommandSaysWhoseItIs()
    {
        CommandBoth();
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, isAuto = _game.Player.Role.isAuto = 1 } });
        // With two roles in the fight the line begins with the role's name. With one role it has
        // no name in it.
        var line = Text(TextId.CommandOfRole, MultiDataMgr<Role>.GetEx(1).roleAttr.name, Text(TextId.Attack));
        var label = _game.Find("UIBattleHome/txtStandingRole").Get<Label>()!;
        _game.Until(() => label.Text == line ? label : null);
    }

    /// <summary>Between two turns the server takes no commands.</summary>
    [Fact]
    public void NobodyIsCommandedBeforeTheNextTurn()
    {
        var home = CommandBoth();
        UIBattleTeamScreen.Command(2);
        // Before the turn is played the second role can be commanded. That is the state to compare
        // with below.
        Assert.True(home.IsChoosing);
        var isShown = false;
        EventManager.OnBattleSeqPlayOver.AddEventListener(() => isShown = true);
        _game.Player.Send(new Battle_BattleCmdSeq.request { battleScene = new() { turn = 1 } });
        // The turn has no steps and is over soon. From here until the next turn begins, the same
        // call must open no choice.
        _game.Until(() => isShown ? home : null);
        UIBattleTeamScreen.Command(2);
        Assert.False(home.IsChoosing);
    }

    /// <summary>A yes would come too late for this turn.</summary>
    [Fact]
    public void NobodyIsAskedWhetherToFleeOnceTheTurnIsPlayed()
    {
        const int sparring = 3;
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        var home = Command();
        // The kind of fight is changed in the client alone. Fleeing from this kind asks for a yes
        // first.
        Scene.battleType = sparring;
        home.Press(EBattleCmdType.Escape);
        _game.Until(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>);
        _game.Frames(10);
        // The question stays for as long as nothing happens, so it is the turn that closes it
        // below.
        Assert.True(GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
        _game.Player.Send(new Battle_BattleCmdSeq.request { battleScene = new() { turn = 1 } });
        _game.Frames(10);
        Assert.False(GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
    }

    [Fact]
    public void AFallenRoleIsNotSaidToHaveItsOrders()
    {
        CommandBoth();
        var rows = _game.Until(GameUIManager.Instance.GetUI<UIBattleTeamScreen>).ctrl.Node;
        var cell = rows.AllDown<BattleTeamCellCtrl>(hidden: false).Last();
        // The row is checked before the fall as well, so the text below can't have been there from
        // the beginning.
        Assert.NotEqual(Text(TextId.HasFallen), cell.txtState.Text);
        foreach (var fighter in Scene.m_roleInfos.Values.Where(fighter => fighter.roleAttr.rid == 2))
            fighter.roleAttr.hp = 0;
        // The life was changed without a message, so the rows have to be told to read it again.
        EventManager.BattleReadyStatusChange.BroadcastMessage(0);
        Assert.Equal((Text(TextId.HasFallen), false), (cell.txtState.Text, cell.imgReady.Node.Active));
    }

    [Fact]
    public void TheListOfOwnRolesStaysWhereItWasPut()
    {
        CommandBoth();
        var window = _game.Until(GameUIManager.Instance.GetUI<UIBattleTeamScreen>);
        Plate().Position += new Vector2(200, -50);
        var place = Plate().Position;
        window.CloseSelf();
        window = _game.Open<UIBattleTeamScreen>();
        // The window was closed and made anew, so the place can't come from the old object but
        // must have been kept elsewhere.
        Assert.Equal(place, Plate().Position);

        // A narrower window takes it along.
        Resize(2 * _game.Window.Width);
        // Moved far to the right, the list fits only into the wide window. In the narrow one it
        // would lie outside.
        Plate().Position += new Vector2(1000, 0);
        Resize(_game.Window.Width / 2);
        Assert.Equal(GameUIManager.Instance.uiCanvas.Node.Box!.Corners.UpperRight.X, Plate().Corners.UpperRight.X, 0.01f);

        void Resize(int width)
        {
            _game.Window.Width = width;
            _game.Frames(2);
        }

        // Looks the plate up each time, because window is replaced when the list opens again.
        Box Plate() => ((UIBattleTeamCtrl)window.ctrl).window.Box!;
    }

    [Fact]
    public void WhoHasFledIsNoLongerOfferedForCommands()
    {
        var third = _game.World.Create(new() { rid = 3, name = "cid", imageId = 100005, map = _game.Player.Role.map });
        // The third role gets the same traces of a login as the second has from the constructor.
        third.Online = Role.hadLoginRid[3] = true;
        MultiDataMgr<Role>.GetEx(3).roleAttr.rid = 3;
        CommandBoth(third);
        var rows = _game.Until(GameUIManager.Instance.GetUI<UIBattleTeamScreen>).ctrl.Node;
        Assert.Equal(3, Rows());
        Flee(3, turn: 1);
        Assert.Equal(2, Rows());
        Flee(2, turn: 2);
        // With one role left there is nothing to choose between, and the window closes.
        Assert.False(GameUIManager.Instance.IsHasUI<UIBattleTeamScreen>());

        int Rows() => rows.AllDown<BattleTeamCellCtrl>(hidden: false).Count();

        void Flee(long rid, long turn)
        {
            var isShown = false;
            // Each flight brings its own listener and waits for its own turn to be played.
            EventManager.OnBattleSeqPlayOver.AddEventListener(() => isShown = true);
            _game.Player.Send(new Battle_BattleCmdSeq.request
            {
                battleSeq = [new()
                {
                    attackNos = [Singleton<BattleLogic>.Instance.GetBattleNoByRid(rid, RoleType.ROLE)],
                    skillInfo = new() { skillType = (long)BattleCmd.ESCAPE, escapeFlag = true },
                }],
                battleScene = new() { turn = turn },
            });
            _game.Until(() => isShown ? _game : null);
            _game.Frames(3);
        }
    }

    /// <summary>Though the other one doesn't: the player may go on with what he was doing.</summary>
    [Fact]
    public void AFightIsOverAtOnceIfTheRoleOnTheScreenFightsUnseen()
    {
        var me = _game.Player;
        _game.World.Accounts.Add(new() { Name = "ann", Roles = [me.Role.rid, _other.Role.rid] });
        // In one team both roles come into the same fight, although only the first one starts it.
        _game.World.Teams.Form([me, _other]);
        _game.Frames(60);
        me.Role.isAuto = _other.Role.isAuto = 1;
        // Only the role on the screen fights unseen. The other one would normally keep the fight
        // waiting for its turns.
        me.Role.fastBattleFlg = true;
        me.Send(new Role_RoleInfo.request { roleAttr = new() { rid = me.Role.rid, isAuto = 1, fastBattleFlg = true } });
        _game.Frames(3);
        _game.World.Wild.Start(me, [Common.m_Configs.Monster[0]]);
        Assert.Equal(me.Fight, _other.Fight);
        _game.Frames(20);
        // Twenty frames are far too few to show a turn. The fight can be over only if the client
        // waits for neither role.
        Assert.Null(me.Fight);
    }

    /// <summary>What others of its side bring to a fighter stays when the server tells of its own states.</summary>
    [Fact]
    public void KeepsStatesThatOthersBring()
    {
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        _game.Until(() => StateMachine.Instance.CurrentState is Battle && Scene.initFinishFlag ? Scene : null);
        var figure = Scene.m_battleRoleGo[0].Get<RoleBattleEvent>()!;
        // Laid aside first and taken over by UpdateCacheRoleInfo. State 1 is the fighter's own, 2
        // and 3 come from others. Of these, 2 stays and 3, with the type 30017, is not taken over.
        figure.CacheRoleInfo(new()
        {
            roleBuffs = [new() { index = 1, type = 5, turn = 2 }],
            haloBuffs = [new() { buffInfo = [new() { index = 2, type = 30018, turn = 2 }, new() { index = 3, type = 30017, turn = 2 }] }],
        });
        figure.UpdateCacheRoleInfo();
        Assert.Equal([1, 2], figure.m_Role.buffInfos.Keys.Order());
    }

    /// <summary>Nothing is read of it, and the next one acts at once.</summary>
    [Theory]
    [InlineData(31)]
    [InlineData(39)]
    public void ASpellThatChangesNoLifeEnds(int skill)
    {
        Begin(new(1));
        _game.Player.Send(new Battle_BattleCmdSeq.request
        {
            battleScene = new() { turn = 1 },
            battleSeq = [new()
            {
                // The role casts the spell on itself, and the hit has no damage and no healing. A
                // client that waited for a number to appear would never finish the turn.
                attackNos = [0],
                skillInfo = new() { skillType = (long)BattleCmd.MAGIC, skillId = skill, skillLevel = 1 },
                damageInfos = [new() { defenseDamages = [new() { battleNo = 0 }] }],
            }],
        });
        _game.Until(() => Reports(_game.Player) > 0 ? Scene : null);
    }

    /// <summary>What misses, is held off or hits twice as hard says so: spells, shots, and a skill that shoots.</summary>
    [Theory]
    [InlineData(BattleCmd.MAGIC, 10, 0, BattleFlag.MAGIC_DODGE)]
    [InlineData(BattleCmd.MAGIC, 24, 0, BattleFlag.DODGE)]
    [InlineData(BattleCmd.ATTACK, 8000, 4, BattleFlag.DODGE)]
    public void SpellsAndShotsShowHowTheyHaveHit(BattleCmd kind, int skill, int weapon, BattleFlag dodge)
    {
        const int enemy = 25;
        Begin(new(1));
        // Each flag with the name of the picture that must show. A plain hit shows none, and a
        // miss does no damage.
        foreach (var (flag, damage, word) in new[]
        {
            (dodge, 0, "miss"), (BattleFlag.BLOCK, 5, "block"), (BattleFlag.DEFENSE, 5, "fangyu"),
            (BattleFlag.CRIT, 5, "baoji"), (BattleFlag.NONE, 5, null),
        })
        {
            var words = Scene.m_battleRoleGo[enemy].Get<RoleBattleEvent>()!._iconGo;
            // Words from the round before would otherwise be counted again.
            words.Children.ToList().ForEach(child => child.Destroy());
            _game.Player.Requests.Clear();
            _game.Player.Send(new Battle_BattleCmdSeq.request
            {
                battleScene = new() { turn = 1 },
                battleSeq = [new()
                {
                    attackNos = [0],
                    skillInfo = new()
                    {
                        skillType = (long)kind,
                        skillId = skill,
                        skillLevel = 1,
                        isRemoteWapon = weapon > 0,
                        weaponType = weapon,
                    },
                    damageInfos = [new()
                    {
                        defenseDamages =
                            [new() { battleNo = enemy, damage = damage, damageType = (long)BattleDamage.MAGIC, flag = (long)flag }],
                    }],
                }],
            });
            _game.Until(() => Reports(_game.Player) > 0 ? Scene : null);
            // Exactly one word or none: SingleOrDefault throws if a hit shows two.
            Assert.Equal(word, words.Children.SingleOrDefault()?.Name);
        }
    }

    /// <summary>Thorns reach as far as the shot, which breaks a shield like a blow; so does the second blow of two.</summary>
    [Theory]
    [InlineData(BattleCmd.ATTACK)]
    [InlineData(BattleCmd.SPURT)]
    public void EveryHitMeetsThornsAndShields(BattleCmd kind)
    {
        Begin(new(1));
        var (attacker, struck) = (Scene.m_roleInfos[0].roleAttr, Scene.m_roleInfos[25]);
        var life = attacker.hp;
        // The shield takes 5 and the hit does 9, so nothing of it may be left.
        Scene.m_battleRoleGo[25].Get<RoleBattleEvent>()!.RefreshShieldAbsorb(5);
        _game.Player.Send(new Battle_BattleCmdSeq.request
        {
            battleScene = new() { turn = 1 },
            battleSeq = [new()
            {
                attackNos = [0],
                skillInfo = new() { skillType = (long)kind, skillId = 8000, isRemoteWapon = true, weaponType = 4 },
                damageInfos = [new() { defenseDamages = [new() { battleNo = 25, damage = 9, damageType = 1, reflexDamage = 3 }] }],
            }],
        });
        _game.Until(() => Reports(_game.Player) > 0 ? Scene : null);
        // The thorns give 3 back to the attacker, though he has shot from afar.
        Assert.Equal((life - 3, 0), (attacker.hp, struck.shieldAbsorb));
    }

    /// <summary>A pet steps in front of its owner, who then takes his place again. Whoever falls lies there before others act.</summary>
    [Theory]
    [InlineData("dodges", false)]
    [InlineData("falls", true)]
    [InlineData("falls by the second blow", true)]
    public void AfterABlowAllStandInTheirPlacesOrLie(string pet, bool hasFallen)
    {
        const int owner = 0, place = 5, enemy = 25;
        Begin(new(1));
        var deadly = new BattleDamageInfo { battleNo = place, damage = 999, damageType = 1, newFlag = [(long)BattleFlag.ROLE_DIE] };
        // Three courses: the pet dodges, it dies by this blow, or it survives this one with 5
        // damage and dies by the second. In the last it doesn't step in front of its owner.
        var hit = pet == "falls" ? deadly : new() { battleNo = place, damageType = 1 };
        if (pet == "dodges")
            hit.flag = (long)BattleFlag.DODGE;
        hit.protectRoleStatus = pet != "falls by the second blow";
        if (!hit.protectRoleStatus)
            (hit.damage, hit.spurtSkillSeq) = (5, [new() { passiveSkillBinary = Blow(BattleCmd.SPURT, enemy, deadly) }]);
        var lies = false;
        // Asked again at each change, because the pet counts as dead and as ready only some time
        // after the blow. Once seen, it stays true.
        EventManager.BattleReadyStatusChange.AddEventListener(_ =>
            lies |= Scene.m_roleInfos[place] is { isBattleDie: true, readyStatus: (long)BattleReady.YES });
        _game.Player.Send(new Battle_BattleCmdSeq.request
        {
            battleScene = new() { turn = 1 },
            battleSeq =
            [
                Blow(BattleCmd.ATTACK, enemy, hit),
                Blow(BattleCmd.ATTACK, 26, new() { battleNo = 1, damage = 5, damageType = 1 }),
            ],
        });
        _game.Until(() => Reports(_game.Player) > 0 ? Scene : null);
        // The report comes after both blows. By then the owner has to be back at his place, and
        // the pet must have been done with dying if it fell.
        Assert.Equal((true, hasFallen), (Scene.m_battleRoleGo[owner].Get<RoleBattleEvent>()!.CheckBackPos(), lies));
    }

    /// <summary>Also where the attacker is back in his place before whoever he has struck down.</summary>
    [Theory]
    [InlineData(BattleCmd.ATTACK, 5, 25)]
    [InlineData(BattleCmd.ATTACK, 0, 20)]
    [InlineData(BattleCmd.SPURT, 0, 25)]
    public void TheLastToFallIsSeenLyingBeforeTheTurnEnds(BattleCmd blow, int attacker, int struck)
    {
        Begin(new(1));
        var deadly = new BattleDamageInfo { battleNo = struck, damage = 999, damageType = 1, newFlag = [(long)BattleFlag.ROLE_DIE] };
        _game.Player.Send(new Battle_BattleCmdSeq.request
        {
            battleScene = new() { turn = 1 },
            battleSeq = [Blow(blow, attacker, deadly)],
        });
        // From the moment the fallen counts as dead. The blow itself is not part of the time that
        // is measured.
        _game.Until(() => Scene.m_roleInfos[struck].isBattleDie ? Scene : null);
        var fallen = Clock.Now;
        _game.Until(() => Reports(_game.Player) > 0 ? Scene : null);
        // The turn is the last thing before a battle may close, so more than a second has to pass
        // in which the fallen can be seen.
        Assert.True(Clock.Now - fallen > 1, $"seen for {Clock.Now - fallen:0.00} seconds");
    }

    /// <summary>The map comes as soon as the server has heard of the turn: joy comes before, and a new level is shown after it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WinnersRejoiceBeforeTheTurnCountsAsPlayed(bool isWon)
    {
        var role = _game.Player.Role;
        (role.isAuto, role.autoCmd) = (1, 1);
        // The values decide the fight: the winner acts first and strikes with 9999, the loser has
        // 1 life and hardly any attack.
        role.agile = isWon ? 999 : 1;
        (role.hp, role.physicalAttack) = isWon ? (role.hpMax, 9999) : (1, 1);
        // One point short of the next level, so that a victory brings the new level with it.
        role.exp = _game.World.Levels.NextLevel(role.level) - 1;
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        var isSeen = false;
        _game.Until(() =>
        {
            // Joy counts only while the server still waits for the turn. Figures without a role
            // are passed over.
            isSeen |= Scene.m_battleRoleGo.Values.Any(go => go.Get<RoleBattleEvent>() is { m_Role: not null } figure
                && figure.GetAction() == ActionEnum.HAPPY && _game.Player.Fight!.IsPlaying);
            return StateMachine.Instance.CurrentState as Gaming;
        });
        Assert.Equal(isWon, isSeen);
        var plates = RoleUIMgr.Instance.Node;
        Assert.Null(plates.Find("shengji"));
        if (!isWon)
            return;
        // While the word for the new level rises, no tips may appear. They have to follow when it
        // is gone.
        for (_game.Until(() => plates.Find("shengji")); plates.Find("shengji") != null; _game.Frames(3))
            Assert.Null(Tips());
        _game.Until(Tips);

        // They lie where the word rises.
        static object? Tips() => GameUIManager.Instance.GetUI<UIRollTipMsgBoxScreen>() is { IsFresh: true } tips ? tips : null;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatWasWonIsShownOnTheMapAndNeverAtTheLogin(bool logsOut)
    {
        Begin(new(1));
        StateMachine.Instance.ChangeState<Gaming>();
        // The change to the map has only just been asked for. The gain is held back and not shown
        // over what is left of the battle.
        UITool.ShowGetItem(2001);
        Assert.False(UITool.IsGainShown);
        if (logsOut)
        {
            StateMachine.Instance.ChangeState<LoginOut>();
            _game.Until(() => StateMachine.Instance.CurrentState as Login);
            // On the way through the login the gain has to be forgotten. Ninety frames give it
            // time to appear if it wasn't.
            _game.Frames(90);
            Assert.False(UITool.IsGainShown);
        }
        else
        {
            _game.Until(GameUIManager.Instance.GetUI<UIGetItemScreen>);
        }
    }

    /// <summary>The next turn takes the number of the second blow away, for whose end the struck one waits.</summary>
    [Fact]
    public void WhoeverWasHitTwiceStandsUpAgain()
    {
        Begin(new(1));
        // Each turn strikes another fighter twice. The first one still waits for the end of his
        // second blow when the next turn arrives.
        foreach (var (turn, struck) in new[] { (1, 25), (2, 26) })
        {
            _game.Player.Send(new Battle_BattleCmdSeq.request
            {
                battleScene = new() { turn = turn },
                battleSeq = [Blow(BattleCmd.SPURT, 0, new() { battleNo = struck, damage = 5, damageType = 1 })],
            });
            _game.Until(() => Reports(_game.Player) >= turn ? Scene : null);
        }

        // The one struck in the first turn is checked after the second. If he still waited, he
        // would not be standing.
        Assert.Equal(ActionEnum.STAND, Scene.m_battleRoleGo[25].Get<RoleBattleEvent>()!.GetAction());
    }

    /// <summary>Commands, or the end of the battle, would otherwise cover what poison has taken.</summary>
    [Fact]
    public void ATurnLastsUntilPoisonHasBeenRead()
    {
        Begin(new(1));
        var bite = Blow(BattleCmd.DOT_HOT, 25, new() { battleNo = 25, damage = 9, damageType = (long)BattleDamage.DOT_MAGIC });
        _game.Player.Send(new Battle_BattleCmdSeq.request { battleScene = new() { turn = 1 }, battleSeq = [bite] });
        var poisoned = Scene.m_battleRoleGo[25].Get<RoleBattleEvent>()!;
        // The number has begun to rise. From here the report must wait until it is gone again.
        _game.Until(() => poisoned.m_xueType != PiaoXueType.None ? Scene : null);
        _game.Until(() => Reports(_game.Player) > 0 ? Scene : null);
        Assert.Equal(PiaoXueType.None, poisoned.m_xueType);
    }

    /// <summary>The server takes it from the one who leads them.</summary>
    [Fact]
    public void ThornsHurtOneOfThoseWhoStrikeTogether()
    {
        Begin(new(1));
        var before = Lives();
        var blow = Blow(BattleCmd.ATTACK, 25, new() { battleNo = 0, damage = 9, damageType = 1, reflexDamage = 3 });
        // Two attack together, and the thorns give 3 back. Only the first of them loses it, and
        // the second keeps his life.
        blow.attackNos = [25, 26];
        _game.Player.Send(new Battle_BattleCmdSeq.request { battleScene = new() { turn = 1 }, battleSeq = [blow] });
        _game.Until(() => Reports(_game.Player) > 0 ? Scene : null);
        Assert.Equal([before[0] - 3, before[1]], Lives());

        static long[] Lives() => [.. new[] { 25, 26 }.Select(place => Scene.m_roleInfos[place].roleAttr.hp)];
    }

    [Fact]
    public void AStateThatTheServerKnowsNoMoreIsGone()
    {
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        _game.Until(() => StateMachine.Instance.CurrentState is Battle && Scene.initFinishFlag ? Scene : null);
        var figure = Scene.m_battleRoleGo[0].Get<RoleBattleEvent>()!;
        // Only the client has this state. The server's fight knows nothing of it and can't name it
        // in what it tells.
        figure.DealBuff([new() { index = 1001, type = 1001, level = 1, turn = 1, opType = 1 }]);
        _game.Player.Fight!.TellOfNames(_game.Player);
        _game.Frames(3);
        // What the server has told is laid aside until this call. The fighter then has just the
        // states that were named, which are none.
        figure.UpdateCacheRoleInfo();
        Assert.Empty(figure.m_Role.buffInfos);
    }

    /// <summary>A word stands over the head at once. That of a blow stays above the number, which stays where it fell.</summary>
    [Theory]
    [InlineData("crit")]
    [InlineData("guard")]
    [InlineData("block")]
    public void WordsStandOverHeadsAndOverNumbers(string blow)
    {
        Begin(new(1));
        var struck = Scene.m_battleRoleGo[25].Get<RoleBattleEvent>()!;
        // Puts the camera on the figure. Near the upper edge words are placed differently.
        CameraMgr.Instance.ObjCamera!.Node.Position = struck.Node.Position;
        // A miss has no number, so its word shows the height over the head against which the words
        // of blows are measured.
        struck.PlayMiss();
        var overHead = struck._iconGo.Position.Y;
        Assert.True(overHead > struck.Node.Position.Y + 0.5f);

        if (blow == "crit")
            struck.SetDamageEffect("crit", false);
        else
            struck.PlayHurt(null, blow == "guard", 0, blow == "block");
        var (word, feet) = (struck._iconGo.Position.Y, struck.Node.Position.Y);
        Assert.True(word > overHead + 0.5f);
        // The struck figure moves while its word is up. The word has to stay where it is and not
        // follow the figure.
        struck.MoveFall(1, false, 2);
        for (var frame = 0; frame < 5; frame++)
        {
            _game.Frames(1, Frame);
            Assert.Equal(word, struck._iconGo.Position.Y, 0.1f);
        }

        // The figure has really moved. Otherwise a word that hangs on it would pass the test too.
        Assert.NotEqual(feet, struck.Node.Position.Y, 0.2f);
    }

    /// <summary>The number of the round is above him, and would hide the word.</summary>
    [Fact]
    public void WordsOfWhoeverStandsAtTheTopAreBesideNumbers()
    {
        Begin(new(1));
        var (struck, camera) = (Scene.m_battleRoleGo[25].Get<RoleBattleEvent>()!, CameraMgr.Instance.ObjCamera!);
        // With the camera well below him, the fighter stands near the upper edge, where a word
        // above his number finds no room.
        camera.Node.Position = struck.Node.Position - new Vector3(0, camera.Size * 0.6f, 0);
        struck.SetDamageEffect("crit", false);
        Assert.True(struck._iconGo.Position.X > struck.Node.Position.X);
    }

    [Fact]
    public void NeighboursWhoSpeakAtOnceCanBeRead()
    {
        Begin(new(1));
        RoleBattleEvent[] speakers = [.. new[] { 25, 26 }.Select(place => Scene.m_battleRoleGo[place].Get<RoleBattleEvent>()!)];
        // The same long text for both, so that the bubbles are equally large and would overlap at
        // their usual places.
        foreach (var speaker in speakers)
            speaker.PlayBattleDTip("大家小心，牠要用火球術了！", 9);
        _game.Frames(30, Frame);
        var said = BattleUIMgr.Instance.m_Canvas.Node.Children.Where(node => node.Name == "Chat" && node.Active)
            .Select(bubble => bubble.Box!.Corners).OrderBy(bubble => bubble.Item1.Y).ToList();
        Assert.Equal(2, said.Count);
        // The bubbles are sorted from below. The upper edge of the first has to lie under the
        // lower edge of the second.
        Assert.True(said[0].Item2.Y < said[1].Item1.Y);
    }

    [Fact]
    public void WhoeverIsRaisedGetsUpWithHisLife()
    {
        const int fallen = 5;
        Begin(new(1));
        var pet = Scene.m_battleRoleGo[fallen].Get<RoleBattleEvent>()!;
        // The life is taken first and then the fall is played, as with a fighter who lies there
        // from an earlier turn.
        pet.m_Role.roleAttr.hp = 0;
        pet.PlayDie();
        pet.ShowDamageHeal(0, 50, BattleDamage.HEAL_HP, 0, 0, false, false, null, true, 0, [], 1, 0, 0, false, 0, null, null, 0,
            false, false, true, false, 0);
        // A healing of 50 has to do both: end the death in the data and bring the figure to its
        // feet.
        Assert.Equal((false, ActionEnum.STAND), (pet.m_Role.isBattleDie, pet.GetAction()));
    }

    /// <summary>It hides numbers as well: they jump up before they can be read.</summary>
    [Fact]
    public void NumbersOfWhoeverStandsAtTheTopStayBelowThatOfTheRound()
    {
        Begin(new(1));
        var (camera, number) = (CameraMgr.Instance.ObjCamera!, BattleRolePoolMange.Instance.GetNewDamageHealGo());
        // The number begins at 95 hundredths of the height, beyond the place of the round.
        number.OnPiaoXue(camera.FromViewport(new(0.5f, 0.95f)), 175, PiaoXueType.Left, null, "r", true, null);
        _game.Frames(5, Frame);
        // After half a second it has been brought down below 0.9, but not so far that it would
        // seem to belong to somebody else.
        Assert.InRange(camera.ToViewport(number.Node.Position).Y, 0.7f, 0.9f);
    }

    /// <summary>A boss calls somebody to its side, who can then be seen.</summary>
    [Fact]
    public void ShowsWhoeverIsCalledForHelp()
    {
        const int boss = 25, called = 29;
        Begin(new(1));
        // Somebody else stood there before.
        _game.Player.Send(new Battle_BattleRoleInfo.request { battleRoleInfo = new() { [called] = RandomTurns.Fighter(called, 101007) } });
        // Leaves an empty place behind, which may still hold something of the one who stood there.
        // The figure that is called must not take over his picture.
        _game.Until(() => Scene.m_battleRoleGo.GetValueOrDefault(called)).Get<RoleBattleEvent>()!.DeleteBattleRole();
        _game.Player.Send(new Battle_BattleCmdSeq.request
        {
            battleScene = new() { turn = 1 },
            battleSeq = [new()
            {
                attackNos = [0],
                skillInfo = new() { skillType = (long)BattleCmd.ATTACK },
                damageInfos = [new()
                {
                    defenseDamages = [new()
                    {
                        battleNo = boss,
                        damage = 5,
                        monsterCallInfo =
                            new() { [called] = new() { rolePos = called, battleRoleInfo = RandomTurns.Fighter(called, 101006) } },
                    }],
                }],
            }],
        });
        _game.Until(() => Reports(_game.Player) > 0 ? Scene : null);
        _game.Frames(30);
        var figure = Scene.m_battleRoleGo[called].Get<RoleBattleEvent>()!;
        Assert.True(figure.m_RideRoleSpriteRender.Node.ActiveInTree);
        // The picture is that of the called one, 101006, and not 101007 from before.
        Assert.Equal(101006, figure.m_Role.roleAttr.imageId);
    }

    [Fact]
    public void WhoeverFollowsSomebodyWhoWasJustBeingCalledCanBeSeen()
    {
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        _game.Until(() => StateMachine.Instance.CurrentState is Battle && Scene.initFinishFlag ? Scene : null);
        var figure = Scene.m_battleRoleGo[0].Get<RoleBattleEvent>()!;
        // The effect hides the figure for a while. Init follows before it is over, and the figure
        // must not stay hidden.
        figure.PlayCallEffect(() => { });
        figure.Init(0, false, false, -1, 0);
        _game.Frames(10);
        Assert.True(figure.m_RideRoleSpriteRender.Node.ActiveInTree);
    }

    /// <summary>
    /// One step of a turn with one attacker and one hit. The skill number 1 is there for all kinds
    /// and matters only to spells.
    /// </summary>
    private static BattleSequence Blow(BattleCmd kind, long by, BattleDamageInfo hit) => new()
    {
        attackNos = [by],
        skillInfo = new() { skillType = (long)kind, skillId = 1, skillLevel = 1 },
        damageInfos = [new() { defenseDamages = [hit] }],
    };

    /// <summary>
    /// Counts since the list was last cleared. Tests that don't clear it count the reports of all
    /// their turns.
    /// </summary>
    private static int Reports(Server.Player player) => player.Requests.Count(r => r is Battle_BattlePlayOver.request);

    /// <summary>Both roles of the player fight, and the first awaits its command.</summary>
    private UIBattleHomeScreen CommandBoth(params Server.Player[] more)
    {
        // The second role has to be on the same map and in the team before the fight begins,
        // because the fighters are gathered at its start.
        _other.Role.map = _game.Player.Role.map;
        _game.World.Teams.Form([_game.Player, _other, .. more]);
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        return Command();
    }

    private void Replay(string recording)
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(file, recording);
        StateMachine.Instance.ChangeState<WatchBattle>(new WatchBattleStateData(file, ""));
        // Fifteen seconds of the replay at once. The window that follows comes at its end, so
        // reaching it shows that nothing got stuck.
        _game.Frames(150, Frame);
        _game.Until(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>);
        File.Delete(file);
    }

    /// <summary>The role fights, and its skills lie open.</summary>
    private void ChooseAmong(params long[] skills)
    {
        // The skills are set before the fight starts, so that the list is complete when it opens.
        _game.Player.Role.skills = [.. skills.Select(skill => new SkillInfo { skillId = skill, skillLevel = 1 })];
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        Command().Press(EBattleCmdType.Skill);
    }

    /// <summary>A battle has begun, and awaits the first command.</summary>
    private UIBattleHomeScreen Command()
    {
        var home = _game.Until(GameUIManager.Instance.GetUI<UIBattleHomeScreen>);
        // The choice can open while fighters still walk in. Most tests tap somebody next, so they
        // wait for both.
        return _game.Until(() => home.IsChoosing && Scene.initFinishFlag ? home : null);
    }

    /// <summary>
    /// Leads the client into a battle by messages alone: the state of the role, the scene, then the
    /// fighters. No fight runs in World, so nobody sends turns but the test. The sixty frames are
    /// six seconds, in which the fighters take their places.
    /// </summary>
    private void Begin(RandomTurns made)
    {
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, status = 1 } });
        _game.Player.Send(new Battle_BattleInit.request { battleScene = new() { mode = 3, turn = 1, battleIndex = 1, battleMap = 101 } });
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        Refill(made);
        _game.Frames(60, Frame);
    }

    /// <summary>Puts everybody back who has left; some of them have no picture.</summary>
    private void Refill(RandomTurns made)
    {
        // Below stand 0 to 2 with 5 to 7, above 20 to 28. Places above these are free for those
        // who are called or come later.
        long[] all = [0, 1, 2, 5, 6, 7, 20, 21, 22, 23, 24, 25, 26, 27, 28];
        // Only those whom the client no longer knows are sent again. One in twenty gets 999999,
        // for which there is no picture.
        var missing = all.Where(place => !Scene.m_roleInfos.ContainsKey(place))
            .ToDictionary(place => place,
                place => RandomTurns.Fighter(place, made.Dice.Next(20) == 0 ? 999999 : place < 2 ? 100000 : 101001 + place));
        _game.Player.Send(new Battle_BattleRoleInfo.request { battleRoleInfo = missing });
        // The same fighters are hit turn after turn, so their life is filled up to at least 120
        // before each.
        foreach (var fighter in Scene.m_roleInfos.Values)
            fighter.roleAttr.hp = Math.Max(fighter.roleAttr.hp, 120);
        // The reports of earlier turns go, so callers can count from here.
        _game.Player.Requests.Clear();
        _other.Requests.Clear();
    }

    private void Disturb(RandomTurns made, int turn)
    {
        // Not everybody may leave. Without a candidate this turn goes undisturbed.
        var victims = Scene.m_battleRoleGo.Where(f => RandomTurns.MayLeave(f.Key)).ToList();
        if (victims.Count == 0)
            return;
        var (place, go) = victims[made.Dice.Next(victims.Count)];
        // In twelve turns five are disturbed, at the odd numbers up to 9, each in another way. The
        // rest run without trouble.
        switch (turn % 12)
        {
            case 1:
                // The figure is gone, but the scene still lists the fighter.
                go.Destroy();
                break;
            case 3:
                go.Get<RoleBattleEvent>()!.HideBattleRole();
                break;
            case 5:
                // The other way round: the scene forgets the fighter, while his figure stays and
                // may be in the middle of a step.
                Scene.m_battleRoleGo.Remove(place);
                Scene.m_roleInfos.Remove(place);
                break;
            case 7:
                // Somebody comes during the turn, at a place that Refill never fills.
                _game.Player.Send(new Battle_BattleRoleInfo.request { battleRoleInfo = new() { [12] = RandomTurns.Fighter(12, 101006) } });
                break;
            case 9:
                void Fail(object _)
                {
                    // Takes itself off before it throws, so it fails once and doesn't spoil the
                    // turns that follow.
                    EventManager.RefreshBattleField.RemoveListener(Fail);
                    throw new InvalidOperationException("a window that fails");
                }

                EventManager.RefreshBattleField.AddEventListener(Fail);
                break;
        }
    }
}
