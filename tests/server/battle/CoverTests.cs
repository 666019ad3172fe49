/*
 * Plays duels on the server and reads from the turns that the caster hears what a skill raises,
 * absorbs, reflects, drains or leaves behind. Apart from the pet case, the tests go through Fight,
 * which makes a new world, lets one player cast in turn one while another strikes him for six
 * turns, and gives back the steps turn by turn. Duel flattens that list; Hits, HitsOnCaster and
 * Harm narrow it to blows or their sum. The pet case sets orders on the battle itself and works
 * out one turn. Places below 20 are the caster's side, those from 20 on his opponent's.
 */
using Server;
using static SprotoType.Battle_BattleCmdSeq.request;

namespace Tests;

/// <summary>What skills raise or leave in battle: who hears of it, what it does, and for how long.</summary>
public sealed class CoverTests : IDisposable
{
    private const int Turns = 6;
    private const long Drain = 18, Shield = 38, Wall = 39, Veil = 40, Earth = 43, Fire = 45, Thorns = 47, Nothing = 34, Sleep = 22;

    private readonly Folder _folder = new();

    /// <summary>
    /// xUnit makes a new instance for each case, and field initialisers run before this body, so
    /// the folder exists by the time Ship is called.
    /// </summary>
    public CoverTests() => SampleWorld.Ship();

    public void Dispose() => _folder.Dispose();

    [Theory]
    [InlineData(Wall, 0, (long)BattleBorder.PHYSICAL, 3)]
    [InlineData(Veil, 0, (long)BattleBorder.MAGIC, 3)]
    [InlineData(Earth, (long)BattleField.EARTH, 0, 4)]
    [InlineData(Fire, (long)BattleField.FIRE, 0, 4)]
    public void BarriersAndElementsLastForSomeTurns(long skill, long field, long border, int turns)
    {
        // The caster is the first to act, so each of its turns says what there is.
        var fought = Fight(skill);
        var own = fought.SelectMany(turn => turn).Select(step => step.skillInfo!).ToList();
        var covered = own.Where(info => info.battleField + info.downborderType > 0).ToList();
        Assert.All(covered, info => Assert.Equal((field, border), (info.battleField, info.downborderType)));
        // Steps without cover are filtered out above, so their 0 doesn't count as one more value.
        // Wall must show three different remainders, Earth four.
        Assert.Equal(turns, covered.Select(info => info.battleFieldTurn + info.downborderTurn).Distinct().Count());
        // Whoever gives his next commands sees no longer what won't be there.
        var last = fought[turns - 1][^1].skillInfo!;
        Assert.Equal((0, 0), (last.battleField, last.downborderType));
    }

    /// <summary>
    /// Nothing is cast as a skill too, so both duels run alike, one cast and then defence, and
    /// differ in the skill alone.
    /// </summary>
    [Theory]
    [InlineData(Wall)]
    [InlineData(Shield)]
    public void WhatStandsBetweenKeepsBlowsOff(long skill) => Assert.True(Harm(Duel(skill)) < Harm(Duel(Nothing)));

    [Fact]
    public void AShieldIsSeenUntilItIsUsedUp()
    {
        var hits = HitsOnCaster(Duel(Shield)).ToList();
        Assert.True(hits[0].shieldAbsorb > 0);
        Assert.Contains(hits, hit => (hit.flag & (long)BattleFlag.SHIELD) != 0);
        Assert.Equal(0, hits[^1].shieldAbsorb);
    }

    [Fact]
    public void ThornsHurtWhoHits() => Assert.Contains(HitsOnCaster(Duel(Thorns)), hit => hit.reflexDamage > 0);

    [Fact]
    public void DrainedLifeHealsTheCaster()
    {
        var drained = Duel(Drain).SelectMany(Hits).Where(hit => hit.stealInfo != null).ToList();
        Assert.NotEmpty(drained);
        Assert.All(drained, hit => Assert.InRange(hit.stealInfo!.stealHp, 1, hit.damage));
    }

    /// <summary>Pets feel a small part of a blow, but no smaller part of what they have taken from each other.</summary>
    [Fact]
    public void APetDrainsHalfOfWhatAnotherPetLoses()
    {
        var world = Worlds.New();
        world.Tables = Common.m_Configs;
        var (one, other) = (world.Create(new() { name = "ann" }), world.Create(new() { name = "bo" }));
        foreach (var player in new[] { one, other })
        {
            (player.Online, player.Role.level) = (true, 50);
            world.Pets.Give(player, world.Tables.GetMonsterByID(1011)!, 50).hp = 50;
        }

        world.Battles.StartDuel(one, other);
        var battle = one.Fight!.Battle;
        foreach (var fighter in battle.Fighters)
            fighter.Order = new(BattleCmd.DEFENSE, 0);
        // This replaces the defence just given to the pet. WorkOut needs an order on each fighter
        // here, since no client is asked for one.
        battle.Own(one, isCharacter: false)!.Order = new(BattleCmd.MAGIC, 25, $"{Drain}", "1");
        battle.WorkOut();
        var hit = battle.Steps.SelectMany(Hits).Single(hit => hit.stealInfo != null);
        // Both numbers are whole, so the half is rounded down: a blow of 31 must give back 15.
        Assert.Equal(hit.damage / 2, hit.stealInfo!.stealHp);
    }

    /// <summary>The caster is the faster one: whoever is hit in a turn can still act in it.</summary>
    [Theory]
    [InlineData(0, new[] { 4, 5, 6 })]
    [InlineData(2, new[] { 2, 3, 4, 5, 6 })]
    public void ASleeperMissesItsTurnsUntilItIsHit(int struckIn, int[] awake)
    {
        // Fight hands these same tables to its world, so the chance has to be raised before the
        // duel is played. At 100 the sleep doesn't depend on the dice.
        Common.m_Configs.GetSkillWorkByID(Sleep)!.chance = 100;
        var turns = Fight(Sleep, struckIn);
        // Turns are counted from 1. Without a blow the sleeper acts in turns 4 to 6; struck in
        // turn 2, he acts in turn 2 already.
        Assert.Equal(awake, Enumerable.Range(1, Turns)
            .Where(turn => turns[turn - 1].Exists(step => step.attackNos.OrEmpty().Exists(place => place >= 20))));
        // Who sees the blow sees him awake.
        var woken = turns.FindIndex(turn => turn.SelectMany(Hits).SelectMany(hit => hit.afterBuff.OrEmpty())
            .Any(after => after.buffInfo!.Exists(state => state.opType == 2)));
        // FindIndex gives -1 when no blow ends the sleep, and -1 + 1 is the 0 that stands for
        // "never struck".
        Assert.Equal(struckIn, woken + 1);
    }

    private static List<BattleSequence> Duel(long skill) => [.. Fight(skill).SelectMany(turn => turn)];

    /// <summary>Somebody casts a skill in the first turn and then waits or strikes once, while another one strikes him.</summary>
    private static List<List<BattleSequence>> Fight(long skill, int strikesIn = 0)
    {
        var world = Worlds.New();
        world.Tables = Common.m_Configs;
        var (other, caster) = (world.Create(new() { name = "ann" }), world.Create(new() { name = "bo" }));
        foreach (var player in new[] { other, caster })
        {
            player.Online = true;
            player.Role.hpMax = 100_000;
            // Half of the life is missing, which leaves room for healing, and what is there
            // outlasts six turns of blows.
            player.Role.hp = 50_000;
            player.Role.mp = 100;
            player.Role.physicalAttack = 400;
        }

        caster.Role.agile = 5000;
        caster.Role.skills = [new() { skillId = skill, skillLevel = 1 }];
        world.Battles.StartDuel(caster, other);
        for (var turn = 0; turn < Turns; turn++)
        {
            // strikesIn counts from 1, and 0 means never. The first turn is tested before it, so a
            // strikesIn of 1 would still cast and not strike.
            FightTests.Say(caster, turn == 0 ? BattleCmd.MAGIC : turn + 1 == strikesIn ? BattleCmd.ATTACK : BattleCmd.DEFENSE,
                Battles.AnyTarget, $"{skill}");
            FightTests.Say(other, BattleCmd.ATTACK, Battles.AnyTarget);
            foreach (var player in new[] { caster, other })
                world.Receive(player, new Battle_BattlePlayOver.request(), null);
            world.Pass(5);
        }

        // One inner list for each turn, in the order heard. The index is therefore the turn less
        // one, on which the callers rely.
        return [.. RuleTests.Heard<Battle_BattleCmdSeq.request>(caster).Select(turn => turn.battleSeq.OrEmpty())];
    }

    private static IEnumerable<BattleDamageInfo> Hits(BattleSequence step) =>
        step.damageInfos.OrEmpty().SelectMany(group => group.defenseDamages!);

    private static IEnumerable<BattleDamageInfo> HitsOnCaster(List<BattleSequence> steps) =>
        steps.SelectMany(Hits).Where(hit => hit.battleNo < 20);

    private static long Harm(List<BattleSequence> steps) => HitsOnCaster(steps).Sum(hit => hit.damage);
}
