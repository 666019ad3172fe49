/*
 * Checks the limit on pets whose level is more than Lessons.MostAhead above their owner's:
 * catching them, their strength in battle, and the tasks that ask for them. NewcomerOf makes a
 * role of a given level and number of rebirths in a map with wild pets, and the tests compare what
 * it gets on both sides of the limit. The last test fights nothing and works on the tables alone.
 */
using Server;

namespace Tests;

/// <summary>Pets of a much higher level than the role that wants them, or has them.</summary>
public class FarAheadTests
{
    private const int Valley = 107, Mushroom = 1027, Age = 40, Net = 2031;

    private readonly World _world = Worlds.Shipped();

    private Player NewcomerOf(long level, long rebirths)
    {
        var me = _world.Create(new() { name = "ann", imageId = 100000 });
        me.Online = true;
        (me.Role.level, me.Role.trans) = (level, rebirths);
        (me.Role.hp, me.Role.hpMax) = (50_000, 50_000);
        (me.Role.map, me.Role.nowPos) = (Valley, new() { x = 10, y = 30 });
        return me;
    }

    /// <summary>
    /// The first two rows stand on both sides of the limit: one level too low fails, the exact
    /// difference works. The third role is at level 1, but its one rebirth lifts the limit.
    /// </summary>
    [Theory]
    [InlineData(Age - Lessons.MostAhead - 1, 0, false)]
    [InlineData(Age - Lessons.MostAhead, 0, true)]
    [InlineData(1, 1, true)]                                               // has been further
    public void AreNotCaughtAndTheRoleHearsWhy(long level, long rebirths, bool isCaught)
    {
        var me = NewcomerOf(level, rebirths);
        me.Role.catchPetSetting = new() { catchPetSettingFlg = true, petId = Mushroom };
        _world.Bag.Give(me, Net, 50);
        _world.Wild.Start(me, [_world.Tables.GetMonsterByID(Mushroom)!]);
        var wild = me.Fight!.Fighters.Single(f => f.IsWild);
        wild.Attr.skills = [];                                             // it would confuse him
        Assert.Equal(Age, wild.Attr.level);
        Assert.Equal(!isCaught, IsToldWhy());                              // nor does the helper try for ever
        me.Packets.Clear();

        var isTold = false;
        // Fifty nets outlast forty turns, so a failed catch can't come from an empty bag.
        for (var turn = 0; turn < 40 && me.Fight != null && me.Pets.Count == 0; turn++)
        {
            wild.Attr.hp = 1;
            FightTests.Say(me, BattleCmd.CAPTURE, wild.Place);
            isTold |= IsToldWhy();
            me.Packets.Clear();
            _world.Receive(me, new Battle_BattlePlayOver.request(), null);
            _world.Pass(5);
        }

        // Caught means one pet, no reason told and fewer than 50 nets. Refused means no pet, the
        // reason told and all 50 nets kept.
        Assert.Equal((isCaught, !isCaught, !isCaught), (me.Pets.Count == 1, isTold, Bag.CountOf(me, Net) == 50));

        bool IsToldWhy() => RuleTests.Heard<Other_SystemTip.request>(me).Any(tip => tip.lanID == (long)TextId.WildPetFarAhead);
    }

    /// <summary>Whoever buys one, or is given one.</summary>
    [Fact]
    public void HoldBackInBattleUntilTheirOwnerCatchesUp()
    {
        var me = NewcomerOf(5, 0);
        var kind = _world.Tables.GetMonsterByID(Mushroom)!;
        var (old, young) = (PetMaker.Make(kind, Age), PetMaker.Make(kind, 5 + Lessons.MostAhead));
        // For an owner at level 5 the pet of level 40 is worth just what one at the limit is.
        // Worth makes a new Fighter each time, so it follows the owner's level when that is raised
        // below.
        Assert.Equal(Worth(young), Worth(old));
        me.Role.level = Age;
        Assert.True(Worth(old).Attack > 2 * Worth(young).Attack);

        (long Life, long Attack, long Defence, long Speed) Worth(PetInfo pet)
        {
            var fighter = Fighter.Of(me, pet, 0);
            return (fighter.Attr.hpMax, fighter.Attack, fighter.Defense, fighter.Speed);
        }
    }

    [Fact]
    public void AreNotWhatTasksAskFor()
    {
        var tables = _world.Tables;
        // Missing is the lowest level of the easiest home, less the highest level that the task
        // demands, less MostAhead. Above 0, the pet would be out of reach for somebody who may
        // already have the task. A task without level conditions counts as 0, and kinds without a
        // home are left out.
        var asked = from task in tables.Task
                    let level = task.condition.Select(c => Math.Max(c.level, c.roleLevel)).DefaultIfEmpty().Max()
                    from condition in task.condition.Append(task.waitPet.AsCondition())
                    let kinds = condition.petId > 0 ? [condition.petId] : tables.GetMonsterDNAByID(condition.petDna)?.petID ?? []
                    let homes = tables.Homes.Where(home => kinds.Contains((int)home.Kind)).ToList()
                    where homes.Count > 0
                    select (task.nameTn, Missing: homes.Min(home => tables.PlaceOf(home.Area).levelMin) - level - Lessons.MostAhead);
        // Assert.All passes on an empty list, so this makes sure that the query has found tasks to
        // check.
        Assert.True(asked.Count() > 5);
        Assert.All(asked, task => Assert.True(task.Missing <= 0, task.nameTn));
    }
}
