/*
 * Plays battles on a server world by sending it the packets that a client would send, and checks
 * the roles, pets, bags and packets that come of it. Say gives one command, Turn adds the waiting
 * and the report that the turn has been shown, and Play repeats Turn until the role is free.
 * World.Pass moves the time, so nothing really waits. Play and some tests clear the packets;
 * whoever wants to read them with RuleTests.Heard has to do so before that.
 */
using Server;

namespace Tests;

/// <summary>The server's battles, played without a client.</summary>
public sealed class FightTests : IDisposable
{
    /// <summary>After so many seconds everybody may have seen the longest turn.</summary>
    private const double Shown = 5;

    private readonly World _world = Worlds.Shipped();
    private readonly Player _me;
    private readonly Folder _folder = new();

    /// <summary>
    /// The player is made here and not in an initialiser, because Newcomer is an instance method
    /// that needs _world.
    /// </summary>
    public FightTests()
    {
        _me = Newcomer("ann");
    }

    public void Dispose()
    {
        _folder.Dispose();
    }

    /// <summary>
    /// Counted before each battle, the nets go one by one: plain and strong 1 and 1, then 0 and 1,
    /// then none. From the third battle on he has to catch without one, so the loop has up to 50
    /// tries.
    /// </summary>
    [Fact]
    public void BringsACaughtPetHome()
    {
        const long plainNet = 2031, strongNet = 70653;
        var kind = _world.Tables.Monster[0];
        _world.Bag.Give(_me, plainNet, 1);
        _world.Bag.Give(_me, strongNet, 1);
        var life = 0L;
        for (var i = 0; i < 50 && _me.Pets.Count == 0; i++)
        {
            Assert.Equal((i == 0 ? 1 : 0, i < 2 ? 1 : 0), (Server.Bag.CountOf(_me, plainNet), Server.Bag.CountOf(_me, strongNet)));
            _world.Wild.Start(_me, [kind]);
            // Read before Play, since the role has no fight any more when it returns.
            life = _me.Fight!.Above!.hpMax;
            Play(() => Say(BattleCmd.CAPTURE, 25));
            // Wounds would otherwise add up over the battles and end the later ones too soon.
            _me.Role.hp = _me.Role.hpMax;
        }

        var pet = Assert.Single(_me.Pets.Values);
        Assert.Equal((kind.ID, (long)PetStatus.BATTLE), (pet.petId, pet.status));
        Assert.True(pet is { hp: > 0, level: > 0, skills.Count: > 0, physicalAttack: > 0 });
        // The caught pet keeps the life of the wild one. What its own gear adds is taken off
        // before the two are compared.
        Assert.Equal(life, pet.hpMax - pet.DressedIn(_world.Tables).Life);
    }

    /// <summary>
    /// Both nets are in the bag, so the number that comes back tells which one was taken. Kind 1001
    /// gets 0.1 by hand but 0.2 from the helper, and kind 1008 gets 0.2 by hand as well.
    /// </summary>
    [Theory]
    [InlineData(1001, false, 0.1)]
    [InlineData(1001, true, 0.2)]
    [InlineData(1008, false, 0.2)]
    public void KeepsTheBestNetForRarePetsAndForTheHelper(long kind, bool isByItself, double helps)
    {
        _world.Bag.Give(_me, 2031, 1);
        _world.Bag.Give(_me, 70653, 1);
        Assert.Equal(helps, _world.Catching.ThrowNet(_me, _world.Tables.GetMonsterByID(kind)!, isByItself));
    }

    /// <summary>
    /// Stops at the first new level. Forty battles are the limit, after which the check below fails
    /// if no level has come.
    /// </summary>
    [Fact]
    public void GrowsByWinning()
    {
        for (var i = 0; i < 40 && _me.Role.level == 1; i++)
        {
            _me.Role.hp = _me.Role.hpMax;
            _world.Wild.Start(_me, [_world.Tables.Monster[1]]);
            Play(() => Say(BattleCmd.ATTACK, 25));
        }

        Assert.True(_me.Role is { level: > 1, stone: > 0, hpMax: > 100 });
    }

    /// <summary>Unless its player has chosen something else for that.</summary>
    [Fact]
    public void ARoleThatBeginsToFightByItselfGoesOnAsItWasTold()
    {
        const long spark = 2, healing = 31, ice = 15;
        _world.Accounts.Register("ann", "secret");
        var (_, rid) = _world.Accounts.CreateRole(_world.Accounts.Find("ann")!, new() { name = "小安", imageId = 100000 });
        var me = _world.Players[rid];
        me.Online = true;
        _world.Levels.Set(me, 10);
        // Nothing has been told yet, so this has to come first: it shows what the role picks of
        // its own accord.
        Assert.Equal((BattleCmd.MAGIC, $"{spark}"), Begins());
        Assert.Equal((BattleCmd.ATTACK, ""), Begins((BattleCmd.ATTACK, 0)));
        // The last command was healing, yet the role goes on with spark, the attacking one before
        // it. In the same way the next line passes over a defence and keeps the blow before it.
        Assert.Equal((BattleCmd.MAGIC, $"{spark}"), Begins((BattleCmd.ATTACK, 0), (BattleCmd.MAGIC, spark), (BattleCmd.MAGIC, healing)));
        Assert.Equal((BattleCmd.ATTACK, ""), Begins((BattleCmd.ATTACK, 0), (BattleCmd.DEFENSE, 0)));
        // An explicit choice stays in force, so it comes after the cases above. From here on, what
        // is told in battle no longer counts: the role is told to strike and still casts ice.
        _world.Receive(me, new Role_SwitchRoleMange.request
        {
            action = 2,
            changeCmdType = (long)BattleCmd.MAGIC,
            changeSkillId = ice,
            changeSkillLevel = 1,
        }, null);
        Assert.Equal((BattleCmd.MAGIC, $"{ice}"), Begins((BattleCmd.ATTACK, 0)));

        (BattleCmd, string) Begins(params (BattleCmd Command, long Skill)[] told)
        {
            me.Role.hp = me.Role.hpMax = 50_000;
            foreach (var (command, skill) in told)
            {
                _world.Wild.Start(me, [_world.Tables.Monster[1]]);
                _world.Receive(me, new Battle_BattleRoleCmd.request
                {
                    roleType = (long)RoleType.ROLE,
                    cmdType = (long)command,
                    cmdArg = skill > 0 ? $"{skill}" : "",
                    cmdArgEx = skill > 0 ? "1" : "",
                    cmdTarget = Battles.AnyTarget,
                }, null);
                // Ends the fight without playing it out, so the next command can have a new one.
                me.Fight!.BreakOff();
            }

            // Action 1 switches fighting by itself on. The choice is read while it is on, and the
            // second request switches it off, so that the next call begins by hand again.
            _world.Receive(me, new Role_SwitchRoleMange.request { action = 1 }, null);
            var begun = ((BattleCmd)me.Role.autoCmd, me.Role.autoCmdArg ?? "");
            _world.Receive(me, new Role_SwitchRoleMange.request { action = 1 }, null);
            return begun;
        }
    }

    [Fact]
    public void APetThatBeginsToFightByItselfGoesOnAsItWasTold()
    {
        const long spark = 2, ice = 15;
        Rabbit(_me);
        _me.Role.hp = _me.Role.hpMax = 50_000;
        Assert.Equal((BattleCmd.MAGIC, $"{spark}"), Begins(spark));
        Assert.Equal((BattleCmd.MAGIC, $"{ice}"), Begins(ice));
        // Action 3 chooses for the pet as action 2 does for the role. The call below tells the pet
        // to cast spark, and the defence chosen here has to win.
        _world.Receive(_me, new Role_SwitchRoleMange.request { action = 3, changeCmdType = (long)BattleCmd.DEFENSE }, null);
        Assert.Equal(BattleCmd.DEFENSE, Begins(spark).Command);

        (BattleCmd Command, string Skill) Begins(long told)
        {
            _world.Wild.Start(_me, [_world.Tables.Monster[1]]);
            _world.Receive(_me, new Battle_BattleRoleCmd.request
            {
                roleType = (long)RoleType.PET,
                cmdType = (long)BattleCmd.MAGIC,
                cmdArg = $"{told}",
                cmdArgEx = "1",
                cmdTarget = Battles.AnyTarget,
            }, null);
            _me.Fight!.BreakOff();
            _world.Receive(_me, new Role_SwitchRoleMange.request { action = 1 }, null);
            // Switched on and off at once. The pet's command is read after that, so it has to
            // outlast the switch.
            _world.Receive(_me, new Role_SwitchRoleMange.request { action = 1 }, null);
            return ((BattleCmd)_me.Role.petAutoCmdType, _me.Role.petAutoCmdArg ?? "");
        }
    }

    /// <summary>Its strongest blow is the wind; it was born without fire.</summary>
    [Theory]
    [InlineData(0, 0, BattleCmd.MAGIC, "13")]
    [InlineData((long)BattleCmd.ATTACK, 0, BattleCmd.ATTACK, "")]
    [InlineData((long)BattleCmd.MAGIC, 31, BattleCmd.MAGIC, "31")]
    [InlineData((long)BattleCmd.MAGIC, 10, BattleCmd.MAGIC, "13")]
    public void APetDoesItsBestUnlessItsOwnerHasChosenWhatItCan(long chosen, long skill, BattleCmd does, string with)
    {
        var rabbit = Rabbit(_me);
        // The rabbit gets the chosen skill for the length of the request and then its own skills
        // back. With skill 10 the choice thus names something that it can't do, and it falls back
        // on 13.
        if (chosen > 0)
        {
            var other = rabbit.skills!;
            rabbit.skills = [new() { skillId = skill, skillLevel = 1 }];
            _world.Receive(_me, new Role_SwitchRoleMange.request
            {
                action = 3,
                changeCmdType = chosen,
                changeSkillId = skill,
                changeSkillLevel = skill > 0 ? 1 : 0,
            }, null);
            rabbit.skills = other;
        }

        _me.Role.hp = _me.Role.hpMax = 50_000;
        _world.Wild.Start(_me, [_world.Tables.Monster[1]]);
        // The pet is told to strike, but without a choice of its owner it still casts 13
        // afterwards. A plain blow that was told is not what it goes on with.
        Say(BattleCmd.ATTACK, Battles.AnyTarget, who: RoleType.PET);
        _me.Fight!.BreakOff();
        _world.Receive(_me, new Role_SwitchRoleMange.request { action = 1 }, null);
        _world.Wild.Start(_me, [_world.Tables.Monster[1]]);
        // Read right after the start: a pet that fights by itself has its order before anybody
        // commands.
        var order = _me.Fight!.Battle.Own(_me, isCharacter: false)!.Order!;
        Assert.Equal((does, with), (order.Command, order.Arg));
    }

    /// <summary>
    /// One life and no defence against a master mean a sure defeat, after which the role must still
    /// have life.
    /// </summary>
    [Fact]
    public void LetsTheBeatenGoOn()
    {
        (_me.Role.hp, _me.Role.hpMax) = (1, 10);
        _world.Battles.Challenge(_me, _world.Tables.Npc[0]);
        Play(() => Say(BattleCmd.STANDBY, 0));
        Assert.True(_me.Role.hp > 0);
    }

    /// <summary>Caution is worth more than getting beaten, and nobody pays more than he has.</summary>
    [Theory]
    [InlineData(1000, 980)]
    [InlineData(5, 0)]
    public void LosingLeavesNobodyBetterOffAndCostsALittle(long stones, long left)
    {
        var other = Newcomer("bo");
        // The same wild pet meets a role with one life and no strength and one that wins with
        // ease, both with the same stones. The loser pays 20 of 1000, or all 5 where he has no
        // more.
        foreach (var (player, life, attack) in new[] { (_me, 1, 0), (other, 5000, 100_000) })
        {
            player.Role.level = 10;
            player.Role.stone = stones;
            player.Role.hp = life;
            player.Role.hpMax = 10_000;
            player.Role.physicalAttack = attack;
            _world.Wild.Start(player, [_world.Tables.Monster[1]]);
        }

        Play(() => Say(BattleCmd.STANDBY, 0));
        // Play has moved the other fight along too, because both are in one world. This loop
        // finishes what is left of it; the role says nothing and strikes when the time is up.
        while (other.Fight != null)
        {
            _world.Pass(40);
            _world.Receive(other, new Battle_BattlePlayOver.request(), null);
        }

        Assert.Equal(left, _me.Role.stone);
        Assert.True(other.Role.stone > stones);
        // The loser is alive, but no healthier than the winner.
        Assert.InRange(_me.Role.hp, 1, other.Role.hp);
    }

    /// <summary>A fight that nobody has won may end with both sides on their feet.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NoEndOfAFightTakesTheLifeThatIsLeft(bool isWon)
    {
        (_me.Role.hp, _me.Role.hpMax) = (600, 1000);
        // With 600 of 1000 left, a win brings the role to 650, and an end without a win leaves the
        // 600 alone.
        _world.Battles.Recover(_me, isWon);
        Assert.Equal(isWon ? 650 : 600, _me.Role.hp);
    }

    /// <summary>What somebody lacks who has put on all that his level can wear, and a part of what he is told then.</summary>
    public static TheoryData<string, Action<Player>> Lacks => new()
    {
        { "護士小春", me => me.Role.hpMax = 10 },
        { "還有 16 點能力", me => (me.Role.potentialPoint, me.Role.stone) = (16, 1000) },
        { "到晨光鎮找鐵匠大石買見習戰斧", me => (me.Role.level, me.Role.stone) = (13, 3000) },
        { "旅人戰斧還沒穿上", me => me.Items.Values.First(item => item.itemId == 1102).itemStorge = (long)ItemStorge.BAG },
        { "到晨光鎮找雜貨商老周多買幾份飯糰", me => me.Role.stone = 100 },
        { "帶了蜂蜜罐，卻一口也沒吃", me => me.World.Bag.Give(me, 2002, 15) },
        { "勾選「使用道具」", me => { me.World.Bag.Give(me, 2002, 15); me.Role.isAuto = 1; } },
        { "用「捕捉」帶一隻回來", _ => { } },
        { "讓 4 級的雪絨兔上場更好", me => Rabbit(me).status = (long)PetStatus.REST },
        { "讓 9 級的雪絨兔上場更好", me => { Rabbit(me); Rabbit(me, level: 9); } },
        { "雪絨兔才 4 級", me => { Rabbit(me); me.Role.level = 12; } },
        { "叮噹大王一吸氣", me => Rabbit(me) },
    };

    /// <summary>Not back in the town, where the first one lives.</summary>
    [Theory]
    [InlineData(101, 14, 16, "護士小春")]
    [InlineData(103, 14, 16, "護士小春")]
    [InlineData(106, 20, 30, "守夜護士")]
    [InlineData(107, 20, 20, "螢火護士")]
    public void WhoeverCameHurtIsSentToTheNearestHealer(long map, long x, long y, string healer)
    {
        (_me.Role.map, _me.Role.nowPos) = (map, new() { x = x, y = y });
        // The level is far above that of the land, so the advice is not to turn back. The one life
        // out of 1000 is what has to stand out.
        _me.Role.level = 60;
        (_me.Role.hp, _me.Role.hpMax) = (1, 1000);
        _world.Wild.Start(_me, [_world.Tables.GetMonsterByID(1001)!]);
        while (_me.Fight != null)
            Turn(() => Say(BattleCmd.STANDBY, 0));
        // The latest advice is the last entry.
        Assert.Contains(healer, _me.Advised[^1]);
    }

    /// <summary>
    /// Used with the level left out, it gives one of level 4, which the texts in Lacks name. The
    /// first pet that somebody gets goes into battle, and a second one rests, as the case with
    /// level 9 needs.
    /// </summary>
    private static PetInfo Rabbit(Player of, int level = 4) => of.World.Pets.Give(of, of.World.Tables.GetMonsterByID(1003)!, level);

    /// <summary>By the one who has sent him there, who takes no stones. What this master asks comes before what he lacks himself.</summary>
    [Theory]
    [MemberData(nameof(Lacks))]
    public void WhoeverLosesToAMasterIsToldWhatHeLacks(string told, Action<Player> prepare)
    {
        // Dress comes first, because it sets the life and the gear that some of the preparations
        // then change, such as the first one with its hpMax of 10.
        Dress();
        prepare(_me);
        var stones = _me.Role.stone;
        // Two defeats, joined into one text: what the master asks may take the first advice, and
        // what the role lacks then comes in the second.
        Assert.Contains(told, Lose() + Lose());
        Assert.Equal(stones, _me.Role.stone);
    }

    /// <summary>No gear and no food would help there. Whoever lives again is as weak as he was at first.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void WhoeverLosesInALandThatIsFarTooHardIsToldToTurnBack(long rebirths)
    {
        // Both rows expect the same advice, so a rebirth must not count as strength here.
        _me.Role.trans = rebirths;
        (_me.Role.map, _me.Role.nowPos) = (107, new() { x = 10, y = 30 });
        _me.Role.hp = 1;
        _world.Wild.Start(_me, [_world.Tables.GetMonsterByID(1027)!]);
        while (_me.Fight != null)
            Turn(() => Say(BattleCmd.STANDBY, 0));
        Assert.Contains("40 級", _me.Advised[^1]);
    }

    /// <summary>Each once, when it would have helped.</summary>
    [Theory]
    [InlineData(true, 200, 0, new[] { TextId.HintOfHealing, TextId.HintOfCompanions, (TextId)0 })]
    [InlineData(false, 200, 0, new[] { TextId.HintOfCompanions, (TextId)0 })]
    [InlineData(true, 900, 10, new[] { TextId.HintOfFastFights, (TextId)0 })]
    [InlineData(false, 900, 10, new[] { (TextId)0 })]
    public void WinnersHearWhatTheyOverlook(bool isAuto, long life, long victories, TextId[] told)
    {
        _me.Role.autoEncountFlag = true;
        (_me.Role.isAuto, _me.Victories) = (isAuto ? 1 : 0, victories);
        // One fight for each expected hint; the lambda doesn't look at the hint itself.
        // LastOrDefault gives 0 when none of the hints was heard, so the closing 0 means that
        // nothing is said a second time. In the first row three fights bring healing, companions
        // and silence.
        Assert.Equal(told, told.Select(_ =>
        {
            (_me.Role.hp, _me.Role.hpMax) = (life, 1000);
            // Strong enough to win quickly, and set anew for each round like the life, so every
            // round starts alike.
            _me.Role.physicalAttack = 100_000;
            _me.Packets.Clear();
            _world.Wild.Start(_me, [_world.Tables.Monster[1]]);
            while (_me.Fight != null)
                Turn(() => Say(BattleCmd.ATTACK, 25));
            return (TextId)RuleTests.Heard<Other_SystemTip.request>(_me).Select(tip => tip.lanID)
                .LastOrDefault(text => text is >= (long)TextId.HintOfHealing and <= (long)TextId.HintOfFastFights);
        }));
    }

    [Fact]
    public void NobodyHearsTheSameAdviceAgainBeforeTheRest()
    {
        Dress();
        _me.Role.potentialPoint = 16;
        var heard = Enumerable.Range(0, 12).Select(_ => Lose()).ToList();
        var kinds = heard.Distinct().Count();
        // Without several kinds of advice the next check would prove nothing.
        Assert.True(kinds > 3);
        // With four kinds among the twelve, the first four must be four different ones. A
        // repetition among them would mean that another was held back.
        Assert.Equal(kinds, heard.Take(kinds).Distinct().Count());
    }

    /// <summary>Nothing untrue comes after it.</summary>
    [Fact]
    public void WhoeverLacksNothingHearsTheLastAdviceAgain()
    {
        // A pet, company, food with leave to eat it, and gear: each takes away one of the things
        // that he could be told about. Whatever new advice is added to the game needs its remedy
        // here.
        Rabbit(_me);
        _world.Teams.Form([_me, Newcomer("bo")]);
        _me.Role.battleSetting = new() { hpItemCmdFlg = true };
        _world.Bag.Give(_me, 2001, 1);
        Dress();
        for (var i = 0; i < 3; i++)
        {
            // Life is set again before each fight, since whoever loses gets some back. The friend
            // needs it too, because the fight isn't lost while he stands.
            foreach (var player in _me.Team!)
                player.Role.hp = player.Role.hpMax = 1;
            _world.Wild.Start(_me, [_world.Tables.GetMonsterByID(1001)!]);
            var foe = _me.Fight!.Fighters.Single(f => f.IsWild);
            // Nobody in the team can beat this one or outlast it, so each of the three fights is
            // lost.
            foe.Attack = foe.Attr.hp = foe.Attr.hpMax = 1_000_000;
            while (_me.Fight != null)
                Turn(() => Say(BattleCmd.STANDBY, 0));
        }

        Assert.Equal(_world.Tables.Both(TextId.AdviceToAim), _me.Advised[^1]);
    }

    private void Dress()
    {
        // Ten pieces, one of each, and Wear has to accept every one. A piece refused would
        // otherwise show up only as puzzling advice in another test.
        foreach (var piece in new long[] { 1102, 1106, 1107, 1108, 1109, 1110, 1111, 1112, 1113, 1114 })
        {
            _world.Bag.Give(_me, piece, 1);
            Assert.True(_world.Bag.Wear(_me, _me.Items.Values.First(item => item.itemId == piece).itemIndex));
        }

        // Comes after the gear, which changes the life as well, so that one life is what he ends
        // up with.
        _me.Role.hpMax = 1;
    }

    /// <summary>To a master, and says what the player is told.</summary>
    private string Lose()
    {
        var miner = _world.Tables.GetNpcByID(7103)!;
        _me.Role.hp = 1;
        // Leaves just the tips of this fight to be read below, even when Lose is called several
        // times.
        _me.Packets.Clear();
        // Kept over the call, because a challenge can take the role in hand. One case in Lacks
        // needs isAuto to be 1 still: its honey brings other advice than the same honey does with
        // isAuto at 0.
        var isAuto = _me.Role.isAuto;
        _world.Battles.Challenge(_me, _world.Tables.GetNpcByID(7111)!, adviser: miner);
        _me.Role.isAuto = isAuto;                                          // he leaves it to his role
        // Those who are not below are the master's side. With such strength they win soon,
        // whatever the role wears.
        foreach (var foe in _me.Fight!.Fighters.Where(f => !f.IsBelow))
            foe.Attack = foe.Attr.hp = foe.Attr.hpMax = 100_000;
        while (_me.Fight != null)
            Turn(() => Say(BattleCmd.STANDBY, 0));
        // The tip has the name of the adviser first and his advice second. The adviser is the one
        // who sent the player, not the master who won.
        var tip = RuleTests.Heard<Other_SystemTip.request>(_me).Last(tip => tip.lanID == (long)TextId.MasterWon);
        Assert.Equal(miner.Name, tip.paraList![0]);
        // The advice comes in two scripts; with false as the answer Pick gives the one in which
        // Lacks is written.
        return BothScripts.Pick(tip.paraList[1], () => false);
    }

    [Fact]
    public void TakesTheTeamAlong()
    {
        var (friend, stranger) = (Newcomer("bo"), Newcomer("cy"));
        _world.Teams.Form([_me, friend]);
        for (var battle = 0; battle < 3; battle++)
        {
            _world.Wild.Start(_me, [_world.Tables.Monster[1]]);
            // A status of 1 means in battle. The friend is drawn in and the stranger isn't, and as
            // this holds three times, each battle must have let the friend go again.
            Assert.Equal([1, 1, 0], new[] { _me, friend, stranger }.Select(p => p.Role.status));
            Play(() => Say(BattleCmd.ATTACK, 25));
        }
    }

    /// <summary>Whatever players command, each battle ends with the role on the map and alive.</summary>
    [Fact]
    public void EndsWhateverPlayersDo()
    {
        // The fixed seed makes a failure come back in the same way on the next run.
        var dice = new Random(5);
        var commands = Enum.GetValues<BattleCmd>();
        var kinds = _world.Tables.Monster;
        // All skills and fifty of each item usable in battle, so that few of the random commands
        // fail for want of something.
        _me.Role.skills = [.. _world.Tables.Skill.Select(s => new SkillInfo { skillId = s.ID, skillLevel = 1 })];
        foreach (var item in _world.Tables.Item.Where(i => i.skillBattleId > 0))
            _world.Bag.Give(_me, item.ID, 50);
        // Every tenth battle is against a master, the others are against 1 to 10 wild pets, since
        // the upper bound of Next is not reached.
        for (var i = 0; i < 300; i++)
        {
            (_me.Role.hpMax, _me.Role.mpMax) = (100 + dice.Next(400), 500);
            (_me.Role.hp, _me.Role.mp) = (_me.Role.hpMax, 500);
            if (i % 10 == 0)
                _world.Battles.Challenge(_me, _world.Tables.Npc[dice.Next(_world.Tables.Npc.Count)]);
            else
                _world.Wild.Start(_me, [.. Enumerable.Range(0, dice.Next(1, 11)).Select(_ => kinds[dice.Next(kinds.Count)])]);
            Play(() =>
            {
                var skill = _me.Role.skills[dice.Next(_me.Role.skills.Count)].skillId;
                // Targets run from -1 to 40 and so include places where nobody stands. The
                // argument is a skill that he knows in half of the cases, and else a number from 0
                // to 7, which may fit nothing.
                Say(commands[dice.Next(commands.Length)], dice.Next(-1, 41), dice.Next(2) == 0 ? $"{skill}" : $"{dice.Next(8)}");
                Say(commands[dice.Next(commands.Length)], dice.Next(40), dice.Next(2) == 0 ? $"{skill}" : $"{dice.Next(8)}", RoleType.PET);
            });
            Assert.InRange(_me.Role.hp, 1, _me.Role.hpMax);
            // Calling and catching pets at random must never leave two of them in battle at once.
            Assert.True(_me.Pets.Values.Count(p => p.status == (long)PetStatus.BATTLE) <= 1);
        }
    }

    /// <summary>
    /// The packet asks for level 900000 of a skill learned to level 3, and the step has to say 3.
    /// It is written out here because Say sends level 1. No time has to pass: the only player has
    /// spoken, so the turn is worked out at once.
    /// </summary>
    [Fact]
    public void NoMagicIsStrongerThanItsCasterHasLearned()
    {
        const long fireball = 10, known = 3;
        (_me.Role.skills, _me.Role.mp) = ([new() { skillId = fireball, skillLevel = known }], 500);
        _world.Wild.Start(_me, [_world.Tables.Monster[0]]);
        _world.Receive(_me,
            new Battle_BattleRoleCmd.request
            {
                cmdType = (long)BattleCmd.MAGIC,
                cmdTarget = 25,
                cmdArg = $"{fireball}",
                cmdArgEx = "900000",
                roleType = (long)RoleType.ROLE,
            }, null);
        Assert.Contains(RuleTests.Heard<Battle_BattleCmdSeq.request>(_me)[0].battleSeq!,
            step => step.skillInfo is { skillId: fireball, skillLevel: known });
    }

    /// <summary>
    /// The limit of one use stands in one of two columns, and each row fills one and puts 0 in the
    /// other. Either has to be enough by itself.
    /// </summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(0, 1)]
    public void TablesSayWhomASkillReachesWhatItCostsAndHowOftenItWorks(int limit, int shownLimit)
    {
        const long whirl = 23, cost = 100;
        // Rows are found by skill times 1000 plus level: 23 at level 1 is 23001.
        var row = _world.Tables.GetSkillBattleByID(whirl * 1000 + 1)!;
        var (rule, price, limits) = (row.costRule, row.costNum, row.useLimitTimes);
        var shown = row.limitTime;
        try
        {
            row.limitTime = new() { num = shownLimit };
            row.costRule = 101;
            row.costNum = new() { min = (int)cost, max = (int)cost };
            // The role has no mp at all, and yet the first cast has to succeed under this rule.
            row.useLimitTimes = [new() { para2 = limit }];
            (_me.Role.skills, _me.Role.mp) = ([new() { skillId = whirl, skillLevel = 1 }], 0);
            _me.Role.hp = 50_000;
            _me.Role.hpMax = 50_000;
            // So weak that all four wild pets live to see the second cast.
            _me.Role.physicalAttack = 1;
            _world.Wild.Start(_me, [.. _world.Tables.Monster.Take(4)]);
            for (var turn = 0; turn < 2; turn++)
            {
                Say(BattleCmd.MAGIC, 25, $"{whirl}");
                _world.Pass(40);
                _world.Receive(_me, new Battle_BattlePlayOver.request(), null);
                _world.Pass(Shown);
            }
        }
        finally
        {
            // The changed row belongs to the tables and not to this battle. It is put back even
            // when something above throws, or others who read it would find these numbers.
            row.costRule = rule;
            row.costNum = price;
            row.useLimitTimes = limits;
            row.limitTime = shown;
        }

        var casts = RuleTests.Heard<Battle_BattleCmdSeq.request>(_me).SelectMany(turn => turn.battleSeq!)
            .Where(step => step.skillInfo!.skillId == whirl).ToList();
        // The first cast hits all four. The second one is still shown as a step, but hits nobody
        // and says why in its result.
        Assert.Equal([4, 0], casts.Select(step => step.damageInfos.OrEmpty().Sum(damage => damage.defenseDamages!.Count)));
        Assert.Equal((long)SkillResult.OTHER, casts[1].skillInfo!.skillResult);
    }

    /// <summary>
    /// The bonus of 500 is written on the piece before the battle and must come on top of the 100
    /// that a newcomer has: 600 in the last news. A level of at most 1 lets him wear it.
    /// </summary>
    [Fact]
    public void GearPutOnInABattleCountsInIt()
    {
        const long life = 500;
        var armour = _world.Tables.Item.First(kind => kind is { type: (int)ItemType.ARMOUR, level: <= 1 });
        _world.Bag.Give(_me, armour.ID, 1);
        var worn = _me.Items.Values.Single(item => item.itemId == armour.ID);
        worn.hpMaxFix = life;
        _world.Wild.Start(_me, [_world.Tables.Monster[0]]);
        // The argument is the place in the bag, not the kind of the item.
        Say(BattleCmd.EQUIP, 0, $"{worn.itemIndex}");
        Assert.Equal((long)life + 100, LifeOf(_me));
    }

    /// <summary>
    /// News may come without roleAttr, so the last one that has it is taken. Place 0 is the one who
    /// began the fight; without any such news Last throws.
    /// </summary>
    private static long LifeOf(Player player) =>
        RuleTests.Heard<Battle_BattleRoleInfo.request>(player).Last(news => news.battleRoleInfo![0].roleAttr != null)
            .battleRoleInfo![0].roleAttr!.hpMax;

    [Fact]
    public void OnlyPetsWithLifeLeftAreCalledIntoABattle()
    {
        var kind = _world.Tables.Monster[0];
        var (first, second) = (_world.Pets.Give(_me, kind, 1), _world.Pets.Give(_me, kind, 1));
        _world.Eggs.Lay(_me, kind);
        var egg = _me.Pets.Values.Single(pet => pet.isFusionEgg);
        // An egg can't be made the fighting pet outside a battle either: the first pet keeps its
        // status.
        _world.Receive(_me, new Pet_PetChangeStatus.request { petIndex = egg.petIndex, status = (long)PetStatus.BATTLE }, null);
        Assert.Equal((long)PetStatus.BATTLE, first.status);

        (_me.Role.hp, _me.Role.hpMax) = (50_000, 50_000);
        // With one life the pet falls within a few turns, while 50,000 keep the role on its feet
        // through all fifty.
        first.hp = 1;
        _world.Wild.Start(_me, [.. _world.Tables.Monster.Take(9)]);
        for (var turn = 0; turn < 50 && first.battleHp > 0; turn++)
            Turn(() => Say(BattleCmd.DEFENSE, 0));
        Assert.Equal((0, 0, true), (first.battleHp, egg.battleHp, second.battleHp > 0));
        // The order counts. The egg is refused while the place is free, the second pet takes the
        // place, and then the fallen one may not replace it.
        foreach (var (pet, isCalled) in new[] { (egg, false), (second, true), (first, false) })
        {
            Turn(() => Say(BattleCmd.CALL, -1, $"{pet.petIndex}"));
            Assert.Equal(isCalled, pet.status == (long)PetStatus.BATTLE);
        }
    }

    /// <summary>Clients take off from its life what hits it in the same turn.</summary>
    [Fact]
    public void APetComesIntoABattleWithTheLifeItHasBeforeItIsStruck()
    {
        // The first pet takes the place in battle, so the second one is still free to be called.
        // The role is made fast to call it before the nine wild pets strike.
        var kind = _world.Tables.Monster[0];
        _world.Pets.Give(_me, kind, 1);
        var called = _world.Pets.Give(_me, kind, 30);
        _me.Role.agile = 5000;
        (_me.Role.hp, _me.Role.hpMax) = (50_000, 50_000);
        _world.Wild.Start(_me, [.. _world.Tables.Monster.Take(9)]);
        Turn(() => Say(BattleCmd.CALL, -1, $"{called.petIndex}"));
        var steps = Assert.Single(RuleTests.Heard<Battle_BattleCmdSeq.request>(_me)).battleSeq!;
        var hits = steps.SelectMany(step => step.damageInfos.OrEmpty()).SelectMany(part => part.defenseDamages.OrEmpty()).ToList();
        Assert.Contains(hits, hit => hit is { battleNo: 5, damage: > 0 });
        var whole = hits.Single(hit => hit.roleCallInfo != null).roleCallInfo!.roleAttr!;
        // The step that brings the pet must show it unhurt, although the same turn has blows
        // against place 5. With the wounds taken off already, a client would subtract them twice.
        Assert.Equal(whole.hpMax, whole.hp);
    }

    /// <summary>His pet has been healed, hurt or given away meanwhile.</summary>
    [Fact]
    public void ABattleThatGoesOnLeavesThePetsOfWhoeverHasLeftItAlone()
    {
        var friend = Newcomer("bo");
        var pet = _world.Pets.Give(_me, _world.Tables.Monster[0], 1);
        _world.Teams.Form([friend, _me]);
        (friend.Role.hp, friend.Role.hpMax) = (50_000, 50_000);
        _world.Wild.Start(friend, [.. _world.Tables.Monster.Take(9)]);
        // He leaves while the friend who leads the team stays in the fight. The numbers set next
        // can only remain if the battle no longer writes to his pet.
        _me.Fight!.Abandon(_me);
        (pet.hp, pet.battleHp) = (7, 0);
        _world.Pass(60);
        // Makes sure that turns were really played after he left.
        Assert.NotEmpty(RuleTests.Heard<Battle_BattleCmdSeq.request>(friend));
        Assert.Equal((7, 0), (pet.hp, pet.battleHp));
    }

    /// <summary>He may have another role in the battle, which he can't command before.</summary>
    [Fact]
    public void NoNewTurnBeginsBeforeWhoeverRanAwayHasSeenHisFlight()
    {
        var friend = Newcomer("bo");
        _world.Teams.Form([_me, friend]);
        _me.Role.agile = 5000;
        (_me.Role.hp, _me.Role.hpMax) = (50_000, 50_000);
        (friend.Role.hp, friend.Role.hpMax) = (50_000, 50_000);
        _world.Wild.Start(_me, [.. _world.Tables.Monster.Take(9)]);
        // Kept here because the role's own Fight is null once it has got away.
        var fight = _me.Fight!;
        do
        {
            // His report stands at the head of the loop and not at its end. Thus the turn in which
            // he escapes, after several tries perhaps, is left without one.
            _world.Receive(_me, new Battle_BattlePlayOver.request(), null);
            _world.Pass(Shown);
            Say(BattleCmd.ESCAPE, 0);
            Say(friend, BattleCmd.DEFENSE, 0);
            _world.Receive(friend, new Battle_BattlePlayOver.request(), null);
        }
        while (_me.Fight != null);

        _world.Pass(Shown);
        // The friend has reported and the showing time is over, yet the turn is still on. The
        // report of the one who fled is all that it waits for.
        Assert.True(fight.IsPlaying);
        _world.Receive(_me, new Battle_BattlePlayOver.request(), null);
        Assert.False(fight.IsPlaying);
    }

    [Fact]
    public void ABattleEndsOnceAlthoughWhoeverRanAwaySeesItLater()
    {
        _me.Role.agile = 5000;
        (_me.Role.hp, _me.Role.hpMax) = (50_000, 50_000);
        _world.Wild.Start(_me, [.. _world.Tables.Monster.Take(1)]);
        var (fight, ends) = (_me.Fight!, 0);
        // Subscribed before the first turn, so no end can be missed.
        fight.Ended += _ => ends++;
        while (_me.Fight != null)
        {
            _world.Receive(_me, new Battle_BattlePlayOver.request(), null);
            _world.Pass(Shown);
            Say(BattleCmd.ESCAPE, 0);
        }

        // Gives the fight up to a minute to end by itself. The report below comes after that and
        // must not end it a second time.
        for (var i = 0; i < 60 && !fight.IsOver; i++)
            _world.Pass(1);
        _world.Receive(_me, new Battle_BattlePlayOver.request(), null);
        Assert.Equal((true, 1), (fight.IsOver, ends));
    }

    /// <summary>
    /// With one life he loses to the traveller, and still has all of his 100 stones. Losing to a
    /// wild pet would have cost him some.
    /// </summary>
    [Fact]
    public void ADuelWithATravellerCostsNothing()
    {
        (_me.Role.hp, _me.Role.hpMax) = (1, 10);
        _me.Role.stone = 100;
        var traveller = new RoleAttr { rid = People.FirstTraveller, name = "小星", imageId = 100005 };
        _world.People.Travellers.Add(new(_world, traveller));
        _world.Receive(_me, new Battle_BattleCreatePvP.request { targetRid = traveller.rid }, null);
        Assert.True(_me.Fight!.IsDuel);
        Play(() => Say(BattleCmd.STANDBY, 0));
        Assert.Equal(100, _me.Role.stone);
    }

    /// <summary>
    /// One wild pet stands at the first place, and he aims at the empty place beside it. The net
    /// must not fly to another target instead.
    /// </summary>
    [Fact]
    public void NobodyCatchesWhatHeDidNotChoose()
    {
        (_me.Role.hp, _me.Role.hpMax) = (50_000, 50_000);
        _world.Wild.Start(_me, [_world.Tables.Monster[0]]);
        for (var turn = 0; turn < 30 && _me.Fight != null; turn++)
            Turn(() => Say(BattleCmd.CAPTURE, Wild.FirstPlace + 1));
        Assert.Empty(_me.Pets);
    }

    /// <summary>
    /// A sparring partner and a master are refused for different reasons, and the client reads
    /// which from the result of the step.
    /// </summary>
    [Theory]
    [InlineData(false, Wild.FirstPlace, SkillResult.CAPTURE_NOT_PVE)]
    [InlineData(true, Battles.FirstLeaderPlace, SkillResult.CAPTURE_NOT_ALLOW)]
    public void NobodyCatchesThePetOfAnotherOrABoss(bool isBoss, long place, SkillResult why)
    {
        var kinds = _world.Tables.Monster;
        (_me.Role.hp, _me.Role.hpMax) = (50_000, 50_000);
        if (isBoss)
            _world.Battles.Challenge(_me, _world.Tables.Npc.Find(npc => kinds.Exists(kind => kind.imageId == npc.imageId))!);
        else
            _world.Battles.Spar(_me, new() { name = "小星", imageId = 100005 });
        Say(BattleCmd.CAPTURE, place);
        Assert.Contains(RuleTests.Heard<Battle_BattleCmdSeq.request>(_me).Single().battleSeq!,
            step => step.skillInfo is { skillType: (long)BattleCmd.CAPTURE } capture && capture.skillResult == (long)why);
    }

    /// <summary>
    /// What a master calls to its side is of its own kind and may not be caught either. Half of the
    /// life is taken off to bring the call about, and twenty turns are allowed for it.
    /// </summary>
    [Fact]
    public void NobodyCatchesWhomABossCalls()
    {
        var tables = _world.Tables;
        (_me.Role.hp, _me.Role.hpMax) = (50_000, 50_000);
        _world.Battles.Challenge(_me, tables.Npc.Find(npc => tables.Monster.Exists(kind => kind.imageId == npc.imageId))!);
        var boss = _me.Fight!.Fighters.First(fighter => fighter.IsBoss);
        boss.Attr.hp = boss.Attr.hpMax / 2;
        for (var turn = 0; turn < 20 && !boss.HasCalled; turn++)
            Turn(() => Say(BattleCmd.ATTACK, boss.Place));
        // Whoever is called is added at the end of the list.
        var called = _me.Fight!.Fighters[^1];
        Assert.Equal((boss.Kind, true), (called.Kind, called.Record(canCommand: false).noCapture));
    }

    /// <summary>
    /// The number of a traveller contains his map: people of one map follow each other in steps of
    /// PerMap. Counting it this way puts the rider on the map where the player stands.
    /// </summary>
    [Fact]
    public void SomebodyWhoRidesOnTheMapRidesInADuelUntilTheMountFalls()
    {
        var rider = new RoleAttr
        {
            rid = People.FirstTraveller + People.PerMap * _me.Role.map,
            imageId = 100000,
            ridePetImage = _world.Tables.Ride[0].ID,
        };
        _world.People.Travellers.Add(new(_world, rider));
        _world.Receive(_me, new Battle_BattleCreatePvP.request { targetRid = rider.rid }, null);
        Assert.Equal(rider.ridePetImage, Seen(Battles.FirstLeaderPlace).ridePetImage);
        _me.Fight!.BreakOff();

        var kind = _world.Tables.Monster.Find(monster => monster.imageId == rider.ridePetImage)!;
        _world.Pets.Give(_me, kind, 1);
        (_me.Pets.Values.Single().status, _me.Role.ridePetImage) = ((long)PetStatus.RIDE, kind.imageId);
        (_me.Role.hp, _me.Role.hpMax) = (50_000, 50_000);
        _world.Wild.Start(_me, [.. _world.Tables.Monster.Take(9)]);
        Assert.Equal(kind.imageId, Seen(0).ridePetImage);
        // The mount is hurt through the fighter and not through the pet. Once it has no life left,
        // the full news asked for below must show the role on foot.
        var mount = _me.Fight!.Fighters[0].Mount!;
        mount.hp = 1;
        for (var turn = 0; turn < 20 && mount.hp > 0; turn++)
            Turn(() => Say(BattleCmd.DEFENSE, 0));
        _world.Receive(_me, new Battle_BattleAllInfo.request(), null);
        Assert.Equal(0, Seen(0).ridePetImage);

        // Some news about a place carries only what has changed and no image. The last one with an
        // image is a whole description, so ridePetImage can be trusted to be set there.
        RoleAttr Seen(long place) => RuleTests.Heard<Battle_BattleRoleInfo.request>(_me).Select(news => news.battleRoleInfo!)
            .Last(all => all.GetValueOrDefault(place)?.roleAttr?.HasImageId == true)[place].roleAttr!;
    }

    /// <summary>There is only one of them, and nobody has him as a pet.</summary>
    [Theory]
    [InlineData(7106)]
    [InlineData(7111)]
    [InlineData(7206)]
    [InlineData(7227)]
    public void ABossComesWithPetsOfTheHandbook(long npc)
    {
        _world.Battles.Challenge(_me, _world.Tables.GetNpcByID(npc)!);
        var pets = _world.Tables.PetData.SelectMany(group => group.PetId).ToList();
        // Two kinds fight on this side: first the master, who isn't in the handbook, then the
        // companions, who are.
        Assert.Equal([false, true], _me.Fight!.Kinds.Select(kind => pets.Contains(kind)));
    }

    /// <summary>
    /// The duel needs both the invitation and the answer. After the other has gone, one turn in
    /// five seconds is enough, and there must not be a second.
    /// </summary>
    [Fact]
    public void WhoeverIsLeftInADuelWinsSoon()
    {
        var other = Newcomer("bo");
        _world.Receive(_me, new Battle_BattleCreatePvP.request { targetRid = other.Role.rid }, null);
        _world.Receive(other, new Battle_BattlePvPResponse.request { targetRid = _me.Role.rid }, null);
        other.Leave();
        Assert.Contains(RuleTests.Heard<Other_SystemTip.request>(_me), tip => tip.lanID == (long)TextId.LeftTheDuel);
        for (var second = 0; second < 5; second++)
            _world.Pass(1);
        Assert.Single(RuleTests.Heard<Battle_BattleCmdSeq.request>(_me));
    }

    [Fact]
    public void NobodyWatchesABattleThatIsOver()
    {
        var other = Newcomer("bo");
        _world.Wild.Start(other, [_world.Tables.Monster[0]]);
        // Nobody else is in the fight, so it ends with him. The request to watch then gets a tip,
        // and nothing is left in Watched.
        other.Leave();
        _world.Receive(_me, new Battle_BattleWatch.request { targetRid = other.Role.rid }, null);
        Assert.Contains(RuleTests.Heard<Other_SystemTip.request>(_me), tip => tip.lanID == (long)TextId.BattleIsOver);
        Assert.Null(_me.Watched);
    }

    [Theory]
    [InlineData(5, true)]
    [InlineData(3600, false)]
    public void NobodyWaitsForADuelForLong(int seconds, bool isOn)
    {
        var (other, now) = (Newcomer("bo"), 1_000_000L);
        // The lambda reads the variable itself, so adding to it later moves the clock of the
        // world. An answer after 5 seconds begins the duel, one after an hour comes too late.
        _world.Now = () => now;
        _world.Receive(_me, new Battle_BattleCreatePvP.request { targetRid = other.Role.rid }, null);
        now += seconds;
        _world.Receive(other, new Battle_BattlePvPResponse.request { targetRid = _me.Role.rid }, null);
        Assert.Equal(isOn, _me.Fight != null);
    }

    /// <summary>
    /// The pet has to fall first, since the skill is cast on place 5, where it stood. The count
    /// goes from 0 to 1 with that cast.
    /// </summary>
    [Fact]
    public void TellsHowOftenALimitedSkillHasWorked()
    {
        const long light = 33;
        _me.Role.skills = [new() { skillId = light, skillLevel = 1 }];
        (_me.Role.mp, _me.Role.mpMax) = (500, 500);
        var pet = _world.Pets.Give(_me, _world.Tables.Monster[0], 1);
        (_me.Role.hp, _me.Role.hpMax) = (50_000, 50_000);
        pet.hp = 1;
        _world.Wild.Start(_me, [.. _world.Tables.Monster.Take(9)]);
        Assert.Equal(0, TimesTold());
        for (var turn = 0; turn < 50 && pet.battleHp > 0; turn++)
            Turn(() => Say(BattleCmd.DEFENSE, 0));
        Turn(() => Say(BattleCmd.MAGIC, 5, $"{light}"));
        Assert.Equal(1, TimesTold());

        // The role has one skill, so Single finds its count. Entries without attributes say
        // nothing about it and are passed over.
        long TimesTold() => RuleTests.Heard<Battle_BattleRoleInfo.request>(_me).Select(news => news.battleRoleInfo![0].roleAttr)
            .Last(attr => attr != null)!.skillLimitInfo!.Single().times;
    }

    [Fact]
    public void ATurnLastsAsLongAsShowingItTakes()
    {
        _me.Role.hp = 50_000;
        _me.Role.hpMax = 50_000;
        _me.Role.physicalAttack = 1;
        _world.Wild.Start(_me, [.. _world.Tables.Monster.Take(4)]);
        // The client claims ten times a second that it has shown the turn. In these 10 seconds
        // there may still be no more than 5 turns, which is 2 seconds for each on average, and no
        // fewer than 2.
        for (var i = 0; i < 100; i++)
        {
            Say(BattleCmd.DEFENSE, 0);
            _world.Receive(_me, new Battle_BattlePlayOver.request(), null);
            _world.Pass(0.1);
        }

        Assert.InRange(RuleTests.Heard<Battle_BattleCmdSeq.request>(_me).Count, 2, 5);
    }

    [Fact]
    public void WhoLeavesABattleKeepsItsWounds()
    {
        const long fieldOfMelees = 1005;
        _me.Role.map = fieldOfMelees;
        (_me.Role.hp, _me.Role.hpMax) = (5000, 5000);
        _world.Wild.Start(_me, [.. _world.Tables.Monster.Take(4)]);
        // Nobody commands, so the turn is played when the time is up, and the wild pets hurt him.
        _world.Pass(40);
        _me.Packets.Clear();
        _world.Receive(_me, new Battle_MustExistBattle.request(), null);
        Assert.Equal((true, (long)RoleStatus.NORMAL), (_me.Role.hp < 5000, _me.Role.status));
        // The client must hear of the wounds as well: the last news about the role has the same
        // life as the server.
        Assert.Equal(_me.Role.hp, RuleTests.Heard<Role_RoleInfo.request>(_me)[^1].roleAttr!.hp);
    }

    /// <summary>Its owner was asked what it shall do; later nobody would see who strikes there.</summary>
    [Fact]
    public void APetStrikesBeforeItIsCalledBackAndNotAfterwards()
    {
        const int place = 5;
        var kind = _world.Tables.Monster[0];
        _world.Pets.Give(_me, kind, 1);
        // The role would act long before its pet by speed alone. The blow has to come first all
        // the same.
        _me.Role.agile = 5000;
        (_me.Role.hp, _me.Role.hpMax) = (5000, 5000);
        _world.Wild.Start(_me, [kind, kind]);
        Turn(() =>
        {
            Say(BattleCmd.ATTACK, Battles.AnyTarget, who: RoleType.PET);
            Say(BattleCmd.CALL, -1);
        });
        var turn = Assert.Single(RuleTests.Heard<Battle_BattleCmdSeq.request>(_me));
        // If there were no such step the index would be -1, and the slices below would throw. A
        // missing call thus can't pass for success.
        var call = turn.battleSeq!.FindIndex(step => step.skillInfo!.skillType == (long)BattleCmd.CALL);
        Assert.Contains(turn.battleSeq[..call], step => step.attackNos!.Contains(place));
        Assert.DoesNotContain(turn.battleSeq[call..], step => step.attackNos!.Contains(place));
    }

    /// <summary>Stones make a pet whole again, so one that was called back could be sent in fresh each time.</summary>
    [Fact]
    public void NoPetIsFedWhileItsOwnerFights()
    {
        const long stoneOfDefence = 19629;
        // The kind is taken from those that the tables let eat such stones, so it isn't refused
        // for being the wrong one.
        var kind = _world.Tables.GetMonsterByID(_world.Tables.GetConfig().eatSpriteStonePet[0])!;
        var (pet, other) = (_world.Pets.Give(_me, kind, 5), _world.Pets.Give(_me, kind, 5));
        pet.hp = 2;
        _world.Bag.Give(_me, stoneOfDefence, 1);
        (_me.Role.hp, _me.Role.hpMax) = (5000, 5000);
        _world.Wild.Start(_me, [_world.Tables.Monster[0]]);
        // Another pet takes the place, so the wounded one rests and would otherwise be free to
        // eat.
        Say(BattleCmd.CALL, 0, $"{other.petIndex}");
        Say(BattleCmd.DEFENSE, 0, who: RoleType.PET);
        _world.Receive(_me, new Other_eatMMItem.request
        {
            petIndex = pet.petIndex,
            eatType = 1,
            itemIndexList = [new() { itemIndex = _me.Items.Keys.Single() }],
        }, null);
        // The stone is still in the bag and the life hasn't risen. It may have fallen from 2 to 1
        // at most, because no pet here ends without life.
        Assert.Equal(((long)PetStatus.REST, 1), (pet.status, _me.Items.Count));
        Assert.InRange(pet.hp, 1, 2);
    }

    /// <summary>
    /// Repeats one skill in a duel. The other player commands nothing and strikes when the 40
    /// seconds are over; both have to report the turn, or the next one would wait for the slower.
    /// </summary>
    private void Cast(long skill, long target, int turns, Player other)
    {
        for (var turn = 0; turn < turns; turn++)
        {
            Say(BattleCmd.MAGIC, target, $"{skill}");
            _world.Pass(40);
            _world.Receive(_me, new Battle_BattlePlayOver.request(), null);
            _world.Receive(other, new Battle_BattlePlayOver.request(), null);
            _world.Pass(Shown);
        }
    }

    [Fact]
    public void NobodyWaitsLongForWhoeverDoesntShowATurn()
    {
        var other = Newcomer("bo");
        _me.Role.hp = _me.Role.hpMax = other.Role.hp = other.Role.hpMax = 50_000;
        _world.Battles.StartDuel(_me, other);
        Say(BattleCmd.DEFENSE, 0);
        Say(other, BattleCmd.DEFENSE, 0);
        Assert.True(_me.Fight!.IsPlaying);
        _world.Receive(_me, new Battle_BattlePlayOver.request(), null);
        // After 8 seconds the one who is ready hears why nothing happens, and after 20 in all the
        // turn ends without the other's report.
        Pass(8);
        Assert.Contains(RuleTests.Heard<Other_SystemTip.request>(_me), tip => tip.lanID == (long)TextId.WaitingForSlower);
        Assert.True(_me.Fight.IsPlaying);
        Pass(12);
        Assert.False(_me.Fight.IsPlaying);

        // Goes by single seconds, so that the world can act at each of them instead of taking one
        // great leap.
        void Pass(int seconds)
        {
            for (var i = 0; i < seconds; i++)
                _world.Pass(1);
        }
    }

    /// <summary>Its player looks at another role. Where that one fights too, and shows it, or he turns back to this one, he still
    /// commands.</summary>
    [Theory]
    [InlineData(false, false, false, true)]
    [InlineData(true, false, false, false)]
    [InlineData(true, true, false, true)]
    [InlineData(false, false, true, false)]
    public void NobodyWaitsForTheCommandsOfARoleThatIsNotShown(bool fightsToo, bool isFast, bool isShownAgain, bool isReady)
    {
        var (friend, elsewhere) = (Newcomer("bo"), Newcomer("cy"));
        _world.Teams.Form([_me, friend]);
        _world.Wild.Start(_me, [_world.Tables.Monster[1]]);
        _me.Role.fastBattleFlg = isFast;
        // Four cases: the friend's player looks at a role that doesn't fight, and nobody waits; at
        // one in the same fight, and it waits; at one that fights fast and so unseen, and nobody
        // waits; and he turns back to the friend, so it waits again.
        _world.Receive(friend, new Battle_Unwatched.request { shownRid = (fightsToo ? _me : elsewhere).Role.rid }, null);
        if (isShownAgain)
            _world.Receive(friend, new Battle_BattleAllInfo.request(), null);
        Say(BattleCmd.ATTACK, 25);
        Assert.Equal(isReady, _me.Fight!.IsPlaying);
    }

    /// <summary>He has told the role that he looks at to fight unseen, and wants to go on with it.</summary>
    [Theory]
    [InlineData(true, false, true)]
    [InlineData(false, false, false)]
    [InlineData(true, true, false)]
    public void NobodySeesAFightByTheRolesBesideTheOneThatFightsUnseen(bool isFast, bool isTurnedTo, bool isOver)
    {
        var second = Newcomer("bo");
        // Both roles belong to one account, so one player stands behind them.
        _world.Accounts.Add(new() { Name = "ann", Roles = [_me.Role.rid, second.Role.rid] });
        _world.Teams.Form([_me, second]);
        _me.Role.isAuto = second.Role.isAuto = 1;
        _me.Role.fastBattleFlg = isFast;
        _world.Wild.Start(_me, [_world.Tables.Monster[1]]);
        _world.Receive(second, new Battle_Unwatched.request { shownRid = _me.Role.rid }, null);
        if (isTurnedTo)
            _world.Receive(second, new Battle_BattleAllInfo.request(), null);
        // A fifth of a second in all: enough for a fight that nobody sees, and far too little for
        // a turn that has to be shown.
        _world.Pass(0.1);
        _world.Pass(0.1);
        Assert.Equal(isOver, _me.Fight == null);
    }

    /// <summary>No client shows how it runs away, so none says that it has.</summary>
    [Fact]
    public void ARoleThatRunsFromAFightThatNobodySeesIsFreeAtOnce()
    {
        var second = Newcomer("bo");
        _world.Accounts.Add(new() { Name = "ann", Roles = [_me.Role.rid, second.Role.rid] });
        _world.Teams.Form([_me, second]);
        _me.Role.isAuto = second.Role.isAuto = 1;
        _me.Role.fastBattleFlg = true;
        // The second role is set to run away by itself. It has to be out of the fight and back to
        // normal without BattleEscapeOver, which Play sends in other tests.
        second.Role.battleSetting = new() { isAutoEscape = true };
        _world.Wild.Start(_me, [_world.Tables.Monster[1]]);
        _world.Receive(second, new Battle_Unwatched.request { shownRid = _me.Role.rid }, null);
        _world.Pass(0.1);
        _world.Pass(0.1);
        Assert.Null(second.Fight);
        Assert.Equal((long)RoleStatus.NORMAL, second.Role.status);
    }

    /// <summary>Poison always works on who has nothing against it.</summary>
    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(2000, 0, false)]
    [InlineData(0, 120, false)]
    public void VitalityAndAmuletsKeepStatesOff(long vitality, long worn, bool isPoisoned)
    {
        const long poison = 17, amulet = 1310;
        var other = Newcomer("bo");
        other.Role.vitality = vitality;
        other.Role.level = 50;
        _world.Bag.Give(other, amulet, 1);
        var piece = other.Items.Values.First(item => item.itemId == amulet);
        // Written on the piece before it is put on, because that is when it is added to the role.
        // The check below proves that it arrived, so that a failure later concerns the battle.
        piece.poisonResistFix = worn;
        _world.Receive(other, new ItemHandle_itemEquipOn.request { itemIndex = piece.itemIndex }, null);
        Assert.Equal(worn, other.Role.poisonResist);
        _me.Role.hp = _me.Role.hpMax = other.Role.hp = other.Role.hpMax = 50_000;
        _me.Role.skills = [new() { skillId = poison, skillLevel = 1 }];
        _world.Battles.StartDuel(_me, other);
        Cast(poison, Battles.AnyTarget, turns: 4, other);

        var casts = RuleTests.Heard<Battle_BattleCmdSeq.request>(_me).SelectMany(turn => turn.battleSeq!)
            .Where(step => step.skillInfo!.skillId == poison).ToList();
        // Without a cast the next check would be fulfilled for the rows that expect no poison.
        Assert.NotEmpty(casts);
        // One state left behind in any of the four casts counts as poisoned.
        Assert.Equal(isPoisoned,
            casts.SelectMany(step => step.damageInfos!).SelectMany(damage => damage.defenseDamages!).Any(hit => hit.afterBuff != null));
    }

    [Fact]
    public void WhoIsSlowedActsLater()
    {
        const long ice = 16;
        var other = Newcomer("bo");
        foreach (var role in new[] { _me.Role, other.Role })
        {
            // Equally fast at first, so a lasting order can come from the ice alone.
            role.agile = 100;
            (role.hp, role.hpMax) = (50_000, 50_000);
            (role.mp, role.mpMax) = (50_000, 50_000);
        }

        _me.Role.skills = [new() { skillId = ice, skillLevel = 1 }];
        _world.Battles.StartDuel(_me, other);
        Cast(ice, Battles.FirstLeaderPlace, turns: 20, other);

        var turns = RuleTests.Heard<Battle_BattleCmdSeq.request>(_me).ConvertAll(turn => turn.battleSeq!);
        // Pairs each turn with the one after it and keeps the second where the first has left a
        // state. If turn 3 slows somebody, turn 4 is looked at; the last turn has no partner and
        // drops out.
        var slowed = turns.Zip(turns.Skip(1)).Where(two => two.First.SelectMany(step => step.damageInfos.OrEmpty())
            .SelectMany(damage => damage.defenseDamages!).Any(hit => hit.afterBuff != null)).Select(two => two.Second).ToList();
        Assert.NotEmpty(slowed);
        // The first to act must be place 0, which is the caster.
        Assert.All(slowed, steps => Assert.Equal(0, steps[0].attackNos![0]));
    }

    /// <summary>Whoever asked for the duel stands below. Those who watch it read who has won.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ADuelHasOneWinner(bool isMeStronger)
    {
        var (other, watcher) = (Newcomer("bo"), Newcomer("cy"));
        foreach (var player in new[] { _me, other })
        {
            player.Role.hp = 100;
            player.Role.hpMax = 100;
            // Read as (player == _me) == isMeStronger. With false, _me gives true == false and
            // gets 1, while the other gives false == false and gets 5000.
            player.Role.physicalAttack = player == _me == isMeStronger ? 5000 : 1;
        }
        _world.Battles.StartDuel(_me, other);
        _world.Receive(watcher, new Battle_BattleWatch.request { targetRid = other.Role.rid }, null);
        var (mine, others) = (0L, 0L);
        for (var i = 0; i < 100 && mine == 0; i++)
        {
            _world.Pass(40);
            _world.Receive(_me, new Battle_BattlePlayOver.request(), null);
            _world.Receive(other, new Battle_BattlePlayOver.request(), null);
            _world.Pass(Shown);
            (mine, others) = (End(_me), End(other));
        }

        // A win of 1 means won and 2 means lost. End gives 0 as long as no end was heard, which
        // keeps the loop above going.
        Assert.Equal(isMeStronger ? (1, 2) : (2, 1), (mine, others));
        Assert.Contains(RuleTests.Heard<Other_SystemTip.request>(watcher), tip => tip.lanID == (long)TextId.DuelIsWonBy
            && tip.paraList![0] == (isMeStronger ? _me : other).Role.name);

        static long End(Player player) => RuleTests.Heard<Battle_BattleEnd.request>(player).LastOrDefault()?.win ?? 0;
    }

    /// <summary>Whatever their roles do by themselves against wild pets, before it and after it.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(false, false)]
    [InlineData(false, true)]
    public void AFightWaitsForTheCommandsOfThoseWhoWantedIt(bool isDuel, bool isFast)
    {
        var other = Newcomer("bo");
        // Lets the other be asked at all before he answers; against a master no such question
        // arises.
        other.Role.pvpInviteFlag = true;
        foreach (var role in new[] { _me.Role, other.Role })
            (role.isAuto, role.fastBattleFlg) = (1, isFast);
        if (isDuel)
        {
            _world.Receive(_me, new Battle_BattleCreatePvP.request { targetRid = other.Role.rid }, null);
            _world.Receive(other, new Battle_BattlePvPResponse.request { targetRid = _me.Role.rid }, null);
        }
        else
        {
            Challenge();
        }

        // Both roles were fighting by themselves, which would have begun the turn long ago. It
        // isn't playing because the fight waits for their players.
        _world.Pass(5);
        Assert.False(_me.Fight!.IsPlaying);
        Player[] wanted = isDuel ? [_me, other] : [_me];
        foreach (var player in wanted)
            Assert.True(RuleTests.Heard<Battle_BattleCmdBegin.request>(player).Single().canRoleSend);

        _me.Fight.BreakOff();
        _world.Pass(1);
        // A second after the end both settings are back as they were, although the fight had taken
        // them over.
        Assert.All(wanted, player => Assert.Equal((1, isFast), (player.Role.isAuto, player.Role.fastBattleFlg)));
    }

    /// <summary>What they are told in between is meant for their opponent alone, but what the player chooses for them counts.</summary>
    [Theory]
    [InlineData(false, 0, false)]
    [InlineData(true, 1, false)]
    [InlineData(true, 2, false)]
    [InlineData(true, 1, true)]
    public void AfterAFightByHandARoleAndItsPetDoWhatTheyDidBefore(bool isAuto, int switches, bool chooses)
    {
        const string whirl = "23", fire = "10";
        var change = new Role_SwitchRoleMange.request { action = 1 };
        // Lets the role take up what it was last told, which is what this test is about.
        _me.GoesOnAsTold = true;
        _world.Pets.Give(_me, _world.Tables.Monster[0], 1);
        _world.Wild.Start(_me, [_world.Tables.Monster[0]]);
        // Whirl is told in an ordinary fight and fire against the opponent below. Whirl has to
        // remain for both, however often he switches in between.
        Tell(whirl);
        _me.Fight!.BreakOff();
        if (isAuto)
            _world.Receive(_me, change, null);
        Challenge();
        Tell(fire);
        for (var i = 0; i < switches; i++)
            _world.Receive(_me, change, null);
        if (chooses)
            _world.Receive(_me, new Role_SwitchRoleMange.request { action = 2, changeCmdType = (long)BattleCmd.DEFENSE }, null);
        _me.Fight!.BreakOff();
        _world.Pass(1);
        // Whoever isn't fighting by himself yet is switched on now, because it is then that the
        // command is settled.
        if (_me.Role.isAuto == 0)
            _world.Receive(_me, change, null);
        // A defence that was chosen has the skill number 0 and is therefore read as "0". The
        // choice was for the role, so the pet keeps whirl even then.
        Assert.Equal((chooses ? BattleCmd.DEFENSE : BattleCmd.MAGIC, chooses ? "0" : whirl, whirl),
            ((BattleCmd)_me.Role.autoCmd, _me.Role.autoCmdArg, _me.Role.petAutoCmdArg));

        void Tell(string skill)
        {
            Say(BattleCmd.MAGIC, Battles.AnyTarget, skill);
            Say(BattleCmd.MAGIC, Battles.AnyTarget, skill, RoleType.PET);
        }
    }

    /// <summary>Whoever commands in a cave that he was only to see has chosen that. Against a master he does so anyway, and finds all as
    /// before, even if he has left a dull turn to his role.</summary>
    [Theory]
    [InlineData(false, 1, 0, false)]
    [InlineData(false, 2, 1, true)]
    [InlineData(true, 2, 1, true)]
    public void ARoleThatIsNoLongerToFightByItselfInACaveDoesNotOutsideEither(bool commands, int switches, long isAuto, bool isFast)
    {
        (_me.Role.isAuto, _me.Role.fastBattleFlg) = (1, true);
        // No battle is needed: the settings are taken over here and given back while the world
        // passes its time below.
        Battles.TakeInHand(_me, commands);
        for (var i = 0; i < switches; i++)
            _world.Receive(_me, new Role_SwitchRoleMange.request { action = 1 }, null);
        _world.Pass(1);
        // One switch without having commanded leaves both off for good. A second one takes that
        // back, and both return as they were.
        Assert.Equal((isAuto, isFast), (_me.Role.isAuto, _me.Role.fastBattleFlg));
    }

    /// <summary>He has looked away from it for a while, and never wanted to fight fast elsewhere.</summary>
    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(0, 2, 1)]
    [InlineData(1, 1, 1)]
    public void WhoeverCommandsAgainAgainstAMasterFightsAsBeforeAfterwards(long isAuto, int switches, long isAutoAfterwards)
    {
        _me.Role.isAuto = isAuto;
        Challenge();
        _world.Receive(_me, new WaiGua_FastBattleHandle.request { flg = true }, null);
        // One switch during the fight leaves the old setting for afterwards, 0 or 1. A second one
        // from 0 is a new wish and leaves 1. Fast fighting was asked for in this fight alone and
        // is off in all three rows.
        for (var i = 0; i < switches; i++)
            _world.Receive(_me, new Role_SwitchRoleMange.request { action = 1 }, null);
        _me.Fight!.BreakOff();
        _world.Pass(1);
        Assert.Equal((isAutoAfterwards, false), (_me.Role.isAuto, _me.Role.fastBattleFlg));
    }

    /// <summary>He may have gone while his role went down a cave by itself, or has joined a melee, which has to end in time. Alone he may
    /// think as long as he likes. Afterwards all is as before.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public void NobodyWaitsASecondTimeForWhoeverHasLeftHisRoleToItself(bool hasCompany, bool isMelee)
    {
        var friend = Newcomer("bo");
        if (hasCompany)
            _world.Teams.Form([_me, friend]);
        // In a melee the role was fighting by hand, in the other rows by itself. The last check
        // expects just these values again.
        _me.Role.isAuto = friend.Role.isAuto = isMelee ? 0 : 1;
        _me.Role.hp = _me.Role.hpMax = friend.Role.hp = friend.Role.hpMax = 50_000;
        _me.InMelee = isMelee ? MeleeKind.Newer : MeleeKind.None;
        Challenge();
        for (var i = 0; i < 4; i++)
        {
            _world.Pass(10);
            // The heartbeats show that the client is still there, so it is his silence that counts
            // and not a lost connection.
            _world.Receive(_me, new System_Heart.request(), null);
            _world.Receive(friend, new System_Heart.request(), null);
        }

        _world.Receive(_me, new Battle_BattlePlayOver.request(), null);
        _world.Receive(friend, new Battle_BattlePlayOver.request(), null);
        _world.Pass(Shown);
        // In the first turn he is asked in any case. After 40 silent seconds he is asked again if
        // he is alone and in no melee; else his role goes on without him.
        Assert.Equal([true, !hasCompany && !isMelee],
            RuleTests.Heard<Battle_BattleCmdBegin.request>(_me).Select(begin => begin.canRoleSend));

        _me.InMelee = MeleeKind.None;
        _me.Fight!.BreakOff();
        _world.Pass(1);
        Assert.Equal(isMelee ? 0 : 1, _me.Role.isAuto);
    }

    /// <summary>The battle doesn't wait for him any longer, but he hasn't let his time go by.</summary>
    [Fact]
    public void NobodyIsLateWhoseOpponentHasGone()
    {
        var rival = Newcomer("bo");
        _me.InMelee = rival.InMelee = MeleeKind.Newer;
        Battles.TakeInHand(_me);
        _world.Battles.StartDuel(_me, rival);
        var fight = _me.Fight!;
        fight.Abandon(rival);
        // Up to ten seconds for the turn to begin without the rival. That isAuto is still 0 shows
        // that the player hasn't been taken for somebody who is late.
        for (var second = 0; second < 10 && !fight.IsPlaying; second++)
            _world.Pass(1);
        Assert.Equal((true, 0), (fight.IsPlaying, _me.Role.isAuto));
    }

    /// <summary>His role goes on by itself again before anybody jumps out of the grass.</summary>
    [Fact]
    public void WildPetsWaitUntilWhoeverHasFoughtByHandNoLongerDoes()
    {
        StandInTheGrass();
        _me.Role.isAuto = 1;
        Challenge();
        _me.Fight!.BreakOff();
        _world.Receive(_me, new Role_LoopBattle.request(), null);
        // The fight is over, but his settings haven't been given back yet, so the request brings
        // nobody. The tenth of a second below does that, and the next request counts.
        Assert.Null(_me.Fight);
        _world.Pass(0.1);
        _world.Receive(_me, new Role_LoopBattle.request(), null);
        _world.Pass(4);
        Assert.True(_me.Fight!.IsPlaying);
    }

    /// <summary>It is over at once, but the next one comes no sooner for that.</summary>
    [Fact]
    public void WhoeverBreaksOffHisHuntAgainAndAgainWinsNoMoreThanOthers()
    {
        StandInTheGrass();
        (_me.Role.isAuto, _me.Role.fastBattleFlg) = (1, true);
        // The patient hunt goes first on the same role. Ten minutes must bring more than 20 wins,
        // or the comparison would say little; with 30 of them the hasty one may have 24 to 45.
        var (patient, hasty) = (Hunt(isHasty: false), Hunt(isHasty: true));
        Assert.True(patient > 20);
        Assert.InRange(hasty, patient * 0.8, patient * 1.5);

        long Hunt(bool isHasty)
        {
            const int minutes = 10;
            var before = _me.Victories;
            _world.Receive(_me, new Role_LoopBattle.request(), null);
            for (var second = 0; second < minutes * 60; second++)
            {
                (_me.Role.hp, _me.Role.hpMax) = (50_000, 50_000);
                (_me.Role.physicalAttack, _me.Role.level) = (60, 5);
                // Small steps, so that a fight can begin and end within a second. Life, strength
                // and level are set anew each second, as the wins would otherwise make the second
                // hunt easier.
                for (var i = 0; i < 10; i++)
                    _world.Pass(0.1);
                if (isHasty)
                {
                    // Stops the hunt and begins it again each second, which must not shorten the
                    // wait for the next fight.
                    _world.Receive(_me, new Role_UnLoopBattle.request(), null);
                    _world.Receive(_me, new Role_LoopBattle.request(), null);
                }
                else if (second % 5 == 0)
                    _world.Receive(_me, new System_Heart.request { clientTime = 1000 * second }, null);
            }

            return _me.Victories - before;
        }
    }

    /// <summary>Seen, it would have gone on for minutes.</summary>
    [Fact]
    public void WildPetsComeAgainSoonAfterAFightThatNobodyHasSeenOrWon()
    {
        StandInTheGrass();
        (_me.Role.isAuto, _me.Role.fastBattleFlg) = (1, true);
        (_me.Role.hp, _me.Role.hpMax) = (50_000, 50_000);
        (_me.Role.autoCmd, _me.Role.physicalDefense) = ((long)BattleCmd.DEFENSE, 1000);
        _world.Receive(_me, new Role_LoopBattle.request(), null);
        _world.Pass(0.1);
        _world.Pass(0.1);
        Assert.Null(_me.Fight);
        _world.Pass(30);
        _world.Receive(_me, new Role_LoopBattle.request(), null);
        Assert.NotNull(_me.Fight);
    }

    /// <summary>Masters let him begin anew at once, unlike wild pets.</summary>
    [Fact]
    public void WhoeverDoesntWatchHisMastersBeatsThemNoSooner()
    {
        const int minutes = 5, mostInAMinute = 5;
        // 3000 steps of a tenth of a second are five minutes. A new master is challenged as soon
        // as the last fight is over, and still there may be no more than 25 wins.
        for (var tick = 0; tick < minutes * 600; tick++)
        {
            (_me.Role.hp, _me.Role.hpMax) = (50_000, 50_000);
            (_me.Role.physicalAttack, _me.Role.level) = (60, 5);
            if (_me.Fight == null)
            {
                Challenge();
                _world.Receive(_me, new WaiGua_FastBattleHandle.request { flg = true }, null);
            }

            _world.Pass(0.1);
        }

        Assert.InRange(_me.Victories, 1, minutes * mostInAMinute);
    }

    /// <summary>His client says no more that it has shown the turn.</summary>
    [Fact]
    public void WhoeverNoLongerWantsToSeeAFightSoonHasTheNext()
    {
        StandInTheGrass();
        (_me.Role.hp, _me.Role.hpMax) = (50_000, 50_000);
        _world.Wild.Start(_me, [_world.Tables.Monster[1]]);
        Say(BattleCmd.ATTACK, 25);
        Assert.True(_me.Fight!.IsPlaying);
        // Raised after the turn has been worked out, so the fight is still on when he stops
        // watching. The rest of it is then won quickly.
        _me.Role.physicalAttack = 100_000;
        _world.Receive(_me, new WaiGua_FastBattleHandle.request { flg = true }, null);
        _world.Pass(0.1);
        // No report that the turn was shown is sent. A fight that still waited for it would be
        // going on here.
        _world.Pass(0.1);
        Assert.Null(_me.Fight);
        _world.Pass(40);
        _world.Receive(_me, new Role_LoopBattle.request(), null);
        Assert.NotNull(_me.Fight);
    }

    private void StandInTheGrass()
    {
        // The first cell of the first area in the tables where wild pets live.
        var area = _world.Tables.Encount[0];
        (_me.Role.map, _me.Role.nowPos) = (area.mapId, World.Cell(area.beginX, area.beginY));
        _me.LastLogin = 0;
    }

    /// <summary>
    /// Goes the way of a talk with a master, unlike Battles.Challenge. The answer has to be empty,
    /// so that a refusal is noticed here and not in the test that goes on.
    /// </summary>
    private void Challenge() => Assert.Empty(_world.Talks.Spar(_me, new(_world.Tables.Npc[0], new(), new())));

    [Fact]
    public void ADevotedPetTakesTheBlowsForItsOwner()
    {
        const long always = 800, petsBehind = 5;
        var other = Newcomer("bo");
        var pet = _world.Pets.Give(other, _world.Tables.Monster[0], 1);
        // With so much devotion the pet steps in each time, and its 100,000 life lets it do so for
        // all five turns.
        pet.allegiance = always;
        pet.hp = pet.hpMax = 100_000;
        _world.Battles.StartDuel(_me, other);
        var owner = other.Role.hp;
        for (var turn = 0; turn < 5; turn++)
        {
            Say(BattleCmd.ATTACK, Battles.FirstLeaderPlace);
            Say(other, BattleCmd.DEFENSE, 0);
            Say(other, BattleCmd.DEFENSE, 0, who: RoleType.PET);
            _world.Receive(_me, new Battle_BattlePlayOver.request(), null);
            _world.Receive(other, new Battle_BattlePlayOver.request(), null);
            _world.Pass(Shown);
        }

        var hits = RuleTests.Heard<Battle_BattleCmdSeq.request>(_me).SelectMany(turn => turn.battleSeq!)
            .SelectMany(step => step.damageInfos.OrEmpty()).SelectMany(group => group.defenseDamages!).ToList();
        Assert.Contains(hits, hit => hit.protectRoleStatus);
        // The blows are aimed at the owner, yet they all land five places further, where his pet
        // stands.
        Assert.All(hits, hit => Assert.Equal(Battles.FirstLeaderPlace + petsBehind, hit.battleNo));
        Assert.Equal(owner, other.Role.hp);
    }

    [Fact]
    public void SponsorsHurtMoreAndAreHurtLess()
    {
        // HarmOf plays the same duel each time, so a difference comes from the change alone, first
        // in the one who strikes and then in the one who is struck.
        var plain = HarmOf((_, _) => { });
        Assert.True(HarmOf((one, _) => one.vip = new() { level = 13 }) > plain);
        Assert.True(HarmOf((_, other) => other.vip = new() { level = 13 }) < plain);
    }

    /// <summary>Each element is strong against the next one, and the last against the first.</summary>
    [Theory]
    [InlineData("earth", "water")]
    [InlineData("water", "fire")]
    [InlineData("fire", "wind")]
    [InlineData("wind", "earth")]
    public void ElementsAreStrongAgainstOneAndWeakAgainstAnother(string strong, string weak)
    {
        var plain = HarmOf((_, _) => { });
        // With a plain harm of 1000, the strong element has to do 1300 to 1500, and the weak one
        // against the strong 500 to 700. The cast keeps the division from dropping the fraction.
        Assert.InRange(HarmOf((one, other) => Fill(one, strong, other, weak)) / (double)plain, 1.3, 1.5);
        Assert.InRange(HarmOf((one, other) => Fill(one, weak, other, strong)) / (double)plain, 0.5, 0.7);

        static void Fill(RoleAttr one, string his, RoleAttr other, string others)
        {
            // The elements are found by the names in the rows, and the value is given as a long,
            // because SetValue doesn't convert a boxed int.
            typeof(RoleAttr).GetProperty(his)!.SetValue(one, 100L);
            typeof(RoleAttr).GetProperty(others)!.SetValue(other, 100L);
        }
    }

    /// <summary>In one turn of a duel whose dice always fall the same way.</summary>
    private long HarmOf(Action<RoleAttr, RoleAttr> prepare)
    {
        // A world of its own for each duel, so nothing carries over from the last; only the tables
        // are the same.
        var world = Worlds.New();
        world.Tables = _world.Tables;
        var (one, other) = (world.Create(new() { name = "ann" }), world.Create(new() { name = "bo" }));
        one.Role.physicalAttack = 1000;
        (other.Role.hp, other.Role.hpMax) = (50_000, 50_000);
        prepare(one.Role, other.Role);
        world.Battles.StartDuel(one, other);
        var fight = one.Fight!;
        // Nobody commands, so both just strike once the time is up, and the harm of the two sides
        // is added together.
        world.Pass(40);
        return fight.Harm(true) + fight.Harm(false);
    }

    private Player Newcomer(string name)
    {
        var player = _world.Create(new() { name = name, imageId = 100000 });
        player.Online = true;
        return player;
    }

    private void Say(BattleCmd command, long target, string arg = "", RoleType who = RoleType.ROLE) => Say(_me, command, target, arg, who);

    /// <summary>
    /// Takes the world from the player, so tests with other worlds can use it too. The level is
    /// sent as 1, whatever the skill; a test that is about levels has to send its own packet.
    /// </summary>
    internal static void Say(Player player, BattleCmd command, long target, string arg = "", RoleType who = RoleType.ROLE) =>
        player.World.Receive(player,
            new Battle_BattleRoleCmd.request
            {
                cmdType = (long)command,
                cmdTarget = target,
                cmdArg = arg,
                cmdArgEx = "1",
                roleType = (long)who,
            }, null);

    /// <summary>
    /// The order matters: the command first, then time enough for those who say nothing, then the
    /// report, and last the seconds in which the turn is shown. Only _me reports here, so in a duel
    /// the test has to speak for the other one.
    /// </summary>
    private void Turn(Action turn)
    {
        turn();
        _world.Pass(40);                                                   // whoever has said nothing by then just strikes
        _world.Receive(_me, new Battle_BattlePlayOver.request(), null);
        _world.Pass(Shown);
    }

    /// <summary>
    /// Goes on until the role is free, and not at all if it is so already. The limit of 500 turns
    /// makes an endless battle a failure instead of a test that hangs.
    /// </summary>
    private void Play(Action turn)
    {
        for (var i = 0; _me.Role.status != 0; i++)
        {
            Assert.True(i < 500, "the battle has no end");
            Turn(turn);
            // Sent after each turn, since a role that has run away stays bound until its client
            // has shown the flight.
            _world.Receive(_me, new Battle_BattleEscapeOver.request(), null);
            _me.Packets.Clear();
        }
    }
}
