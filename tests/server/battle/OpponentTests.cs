/*
 * Tries out how wild pets and masters choose their skills, how hard blows and healing fall, and
 * who joins a battle. One player with a great deal of life meets opponents whose values Meet
 * mostly sets by hand; Turn then gives his order and returns the steps of that turn, from which
 * HitsOn picks the hits on one place. Since much of this is luck, many tests repeat a turn and
 * compare counts or averages with a range. The player is shared while battles are not: each Meet
 * leaves the last one, so fighters from before it are of no use afterwards.
 */
using Server;
using static SprotoType.Battle_BattleCmdSeq.request;

namespace Tests;

/// <summary>What wild pets and masters are good for, what helps against it, and how players hear of it.</summary>
public sealed class OpponentTests
{
    private const int Fire = 10, Heals = 31, Shields = 38, Wall = 39, Thorns = 47, DrawsBack = 50, Poison = 17;
    /// <summary>
    /// First is the place of the first wild opponent. On the player's side the role stands at 0 and
    /// his pet at 5.
    /// </summary>
    private const long Life = 1_000_000, First = 25;

    private readonly World _world = Worlds.New();
    private readonly Player _me;

    public OpponentTests()
    {
        // The world starts without players but has the shipped tables, set before the role is
        // created.
        _world.Tables = Worlds.Shipped().Tables;
        _me = _world.Create(new() { name = "ann" });
        _me.Online = true;
        _me.Role.agile = 1;
        (_me.Role.hp, _me.Role.hpMax) = (Life, Life);
        _me.Role.skills = [new() { skillId = Fire, skillLevel = 1 }];
    }

    /// <summary>Three in four turns; nobody does again what still lasts, or heals whom nothing ails.</summary>
    [Theory]
    [InlineData(Heals, true, true)]
    [InlineData(Heals, false, false)]
    [InlineData(Shields, false, true)]
    [InlineData(Wall, false, true)]
    [InlineData(Thorns, false, true)]
    [InlineData(DrawsBack, false, true)]
    [InlineData(Poison, false, true)]
    public void EachDoesFirstWhatItIsGoodFor(int skill, bool isHurt, bool isDone)
    {
        // Twenty new battles, one turn each, so nothing lasts from the turn before. At three in
        // four about 15 are expected, and at least 10 are asked for; where the skill would be of
        // no use, not one may occur.
        var firsts = Enumerable.Range(0, 20).Count(_ =>
        {
            var wild = Meet(skill);
            wild.Attr.hp = isHurt ? Life / 4 : Life;
            return Turn(BattleCmd.DEFENSE).Exists(step => step.skillInfo!.skillId == skill);
        });
        Assert.InRange(firsts, isDone ? 10 : 0, isDone ? 20 : 0);
    }

    [Fact]
    public void WhoeverHasDrawnBackStrikesThreeTimesAsHardAndAGuardHalvesIt()
    {
        // Each figure is an average over 60 battles. Three times as hard is accepted from 2.5 to
        // 3.5, and half as hard, a quotient of 2, from 1.6 to 2.4.
        var heavy = Blow(isCharged: true, BattleCmd.ATTACK);
        Assert.InRange(heavy / Blow(isCharged: false, BattleCmd.ATTACK), 2.5, 3.5);
        Assert.InRange(heavy / Blow(isCharged: true, BattleCmd.DEFENSE), 1.6, 2.4);
    }

    [Theory]
    [InlineData(BattleCmd.ATTACK, true)]
    [InlineData(BattleCmd.MAGIC, false)]
    public void ThornsPrickWhoeverStrikesButNoSpell(BattleCmd command, bool isPricked)
    {
        // The thorns are put on directly, without waiting for the opponent to choose them. What
        // pricks back is noted at the hit on him, not at one on the player.
        Put(Meet(), Thorns);
        Assert.Equal(isPricked, HitsOn(First, Turn(command)).Exists(hit => hit.reflexDamage > 0));
    }

    [Fact]
    public void TheyCallItOutOnceInABattle()
    {
        // Two of the same kind of skill, so the line must be called once between them and not once
        // by each.
        Meet(Thorns, Thorns);
        var said = Enumerable.Range(0, 12).SelectMany(_ => Turn(BattleCmd.DEFENSE)).Where(step => step.skillInfo!.skillId == Thorns)
            .Select(step => step.skillInfo!.aiId).ToList();
        // Without a second use the next check would prove nothing. Steps without a line have no
        // aiId above zero.
        Assert.True(said.Count > 1);
        Assert.Equal([_world.Tables.GetSkillWorkByID(Thorns)!.says], said.Where(line => line > 0));
    }

    /// <summary>He has said so before the fight, and none is quicker than he.</summary>
    [Fact]
    public void AMasterIsFullOfBurrsBeforeTheFirstBlow()
    {
        // By speed alone the player would act first, so the thorns can lead the steps only if they
        // come before the turn's own order.
        _me.Role.agile = 100_000;
        for (var i = 0; i < 20; i++)
        {
            _world.Battles.Challenge(_me, new() { imageId = _world.Tables.GetNpcByID(7114)!.imageId });
            Assert.Equal(Thorns, Turn(BattleCmd.ATTACK, Others()[0].Place)[0].skillInfo!.skillId);
            _me.Fight!.BreakOff();
        }
    }

    /// <summary>Also when he calls for help.</summary>
    [Fact]
    public void AMasterBringsThoseWhoAlwaysStandBesideHim()
    {
        // Takes the first kind in the table that brings more than two others, so the test doesn't
        // hang on one certain master.
        var master = _world.Tables.Monster.Find(kind => _world.Tables.GetGroupByID((int)kind.ID)?.monsterIds.Count > 2)!;
        var company = _world.Tables.GetGroupByID((int)master.ID)!.monsterIds;
        _world.Battles.Challenge(_me, new() { imageId = master.imageId });
        Assert.Equal([master.ID, .. company], Others().Select(f => f.Kind!.ID));
        // Hurt to half so that he calls for help, while the player's attack of 1 keeps him from
        // falling before he does.
        Others()[0].Attr.hp = Others()[0].Attr.hpMax / 2;
        _me.Role.physicalAttack = 1;
        // With three companions there are four opponents at first, and the loop goes on until a
        // fifth has come. The newcomer must be of the first kind in his company.
        while (Others().Count <= company.Count + 1)
            Turn(BattleCmd.ATTACK, Others()[0].Place);
        Assert.Equal(company[0], Others()[^1].Kind!.ID);
    }

    /// <summary>Luck would fell even those who think.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OnlyMastersLandNoLuckyBlows(bool isMaster)
    {
        // The rank is set by hand on an ordinary opponent, so nothing else differs between the two
        // rows. A hundred turns are enough for an ordinary one to land at least one lucky blow.
        Meet().IsBoss = isMaster;
        var blows = Enumerable.Range(0, 100).SelectMany(_ => HitsOn(0, Turn(BattleCmd.DEFENSE))).ToList();
        Assert.Equal(!isMaster, blows.Exists(hit => (hit.flag & (long)BattleFlag.CRIT) != 0));
    }

    /// <summary>Or a fight with them would last longer than one without.</summary>
    [Fact]
    public void CompanionsBringNoMoreEnemies()
    {
        var area = _world.Tables.Encount[0];
        (_me.Role.map, _me.Role.nowPos) = (area.mapId, new() { x = area.beginX, y = area.beginY });
        _me.Role.level = 30;
        foreach (var row in _world.Tables.Partner.Take(4))
            _me.Partners[row.ID] = new() { partnerId = row.ID, isBattle = true };
        for (var i = 0; i < 40; i++)
        {
            // Set again for each round, before the player attends. The number of opponents must
            // stay within what the area itself allows, although four companions come along.
            _me.Role.autoEncountFlag = true;
            _world.Wild.Attend(_me);
            Assert.InRange(Others().Count, 1, area.countMax);
            _me.Fight!.BreakOff();
        }
    }

    /// <summary>Its page shows the same life as a battle does.</summary>
    [Fact]
    public void APetHasLessLifeThanItsOwnerButFeelsLessOfABlow()
    {
        var pet = _world.Pets.Give(_me, _world.Tables.GetMonsterByID(1003)!, 10);
        pet.hpMax = Life;
        var (onRole, onPet) = (new List<long>(), new List<long>());
        for (var i = 0; i < 100; i++)
        {
            // Both are healed before the battle begins, so each round starts from the same life.
            _me.Role.hp = pet.hp = Life;
            var wild = Meet();
            (wild.Attack, wild.Attr.fire) = (100_000, 0);                  // some elements would hurt only one of them
            Assert.Equal(Life, _me.Fight!.Fighters.Single(f => f.Pet == pet).Attr.hpMax);
            // The pet needs an order of its own, as Turn gives one for the role alone. Both stand
            // by, so the damage found comes from the opponent.
            FightTests.Say(_me, BattleCmd.STANDBY, 0, who: RoleType.PET);
            var steps = Turn(BattleCmd.STANDBY);
            onRole.AddRange(HitsOn(0, steps).Select(hit => hit.damage));
            onPet.AddRange(HitsOn(5, steps).Select(hit => hit.damage));
        }

        // The role should feel about five times as much of a blow. A hundred rounds let both be
        // struck, for an average over no hits would throw.
        Assert.InRange(onRole.Average() / onPet.Average(), 4, 6);
    }

    /// <summary>Or nobody could beat whoever heals his pet. What a meal restores is written on it.</summary>
    [Theory]
    [InlineData(false, 4, 6)]
    [InlineData(true, 1, 1)]
    public void APetIsHealedNoFasterThanItIsHurt(bool eats, double least, double most)
    {
        _me.Role.skills = [new() { skillId = Heals, skillLevel = 1 }];
        _me.Role.physicalAttack = 100_000;
        _me.Role.mp = _me.Role.mpMax = 1000;
        // One meal for each of the two calls of Healed.
        _world.Bag.Give(_me, 2001, 2);
        var pet = _world.Pets.Give(_me, _world.Tables.GetMonsterByID(1003)!, 10);
        pet.hpMax = Life;
        // Starts both at a quarter of their life, so that the healing isn't cut short by a full
        // bar. It reads the steps itself, since Turn would send Fire in place of the meal or the
        // healing spell.
        double Healed(long place)
        {
            (_me.Role.hp, pet.hp) = (Life / 4, Life / 4);
            Meet();
            FightTests.Say(_me, BattleCmd.STANDBY, 0, who: RoleType.PET);
            // A meal is named by its place in the bag, itemIndex, and a spell by its skill.
            var (command, with) = eats ? (BattleCmd.ITEM, _me.Items.Values.First(item => item.itemId == 2001).itemIndex)
                : (BattleCmd.MAGIC, Heals);
            FightTests.Say(_me, command, place, $"{with}");
            return HitsOn(place, RuleTests.Heard<Battle_BattleCmdSeq.request>(_me)[^1].battleSeq!).Sum(hit => hit.heal);
        }

        Assert.InRange(Healed(0) / Healed(5), least, most);
    }

    /// <summary>
    /// Looked up anew at each call, so whoever joins in the middle of a battle is found too.
    /// </summary>
    private List<Fighter> Others() => [.. _me.Fight!.Fighters.Where(f => !f.IsBelow)];

    /// <summary>
    /// Meets one opponent for each skill given, or a single one without skills if none is. The old
    /// battle is left first. Life, mp and attack are the same for all, so that tests compare like
    /// with like.
    /// </summary>
    private Fighter Meet(params int[] skills)
    {
        _me.Fight?.Abandon(_me);
        _me.Fight = null;
        _world.Wild.Start(_me, [.. _world.Tables.Monster.Take(Math.Max(1, skills.Length))]);
        foreach (var (i, wild) in Others().Index())
        {
            // The opponent at i gets the skill at i. Without one the list is empty, which also
            // takes away what the tables gave him.
            wild.Attr.skills = [.. skills.Skip(i).Take(1).Select(skill => new SkillInfo { skillId = skill, skillLevel = 1 })];
            (wild.Attr.hp, wild.Attr.hpMax) = (Life, Life);
            (wild.Attr.mp, wild.Attack) = (1000, 1000);
            // Keeps misses from blurring the averages.
            wild.Attr.physicalDodge = -100;
            wild.Attr.physicalHit = 100;
        }

        return Others()[0];
    }

    /// <summary>
    /// Puts on the state a skill leads to without anyone using it, for nine turns, so that it
    /// outlasts the turn under test.
    /// </summary>
    private void Put(Fighter fighter, int skill)
    {
        var state = _world.Tables.GetSkillWorkByID(skill)!.state;
        fighter.States[state] = new() { index = state, type = state, level = 1, turn = 9 };
    }

    private double Blow(bool isCharged, BattleCmd mine) => Enumerable.Range(0, 60).Average(_ =>
    {
        // The pattern matches whatever Meet returns and stands first, so a new battle begins even
        // when nothing is charged.
        if (Meet() is var wild && isCharged)
            Put(wild, DrawsBack);
        return HitsOn(0, Turn(mine)).Sum(hit => hit.damage);
    });

    /// <summary>
    /// Steps without damage are passed over. One step may hold several hits, and each on that place
    /// is returned.
    /// </summary>
    private static List<BattleDamageInfo> HitsOn(long place, List<BattleSequence> steps) =>
    [
        .. steps.SelectMany(step => step.damageInfos ?? []).SelectMany(damage => damage.defenseDamages!)
            .Where(hit => hit.battleNo == place),
    ];

    /// <summary>
    /// The order settles the turn at once, so its steps are in the last packet before any time
    /// passes. Saying that it was watched and letting six seconds go by readies the battle for the
    /// next call. Fire goes along with every command, but matters for MAGIC.
    /// </summary>
    private List<BattleSequence> Turn(BattleCmd command, long target = First)
    {
        FightTests.Say(_me, command, target, $"{Fire}");
        var steps = RuleTests.Heard<Battle_BattleCmdSeq.request>(_me)[^1].battleSeq!;
        _world.Receive(_me, new Battle_BattlePlayOver.request(), null);
        _world.Pass(6);
        return steps;
    }
}
