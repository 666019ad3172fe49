/*
 * Puts questions to a world built from the shipped tables: which skills a role has at which level,
 * whether its mana pays for them, and which attack does the most harm in a given fight. The tests
 * raise a role made by Newcomer through Levels or a login request, then read its skill list or the
 * messages it has heard. For the comparison of attacks, Harm plays one fixed fight per skill and
 * the theory picks the largest sum. xUnit makes a new instance for each test, so the world is
 * never shared between them.
 */
using Server;

namespace Tests;

/// <summary>Skills that come with the levels, and what each is good for.</summary>
public sealed class SchoolingTests
{
    private const long Spark = 2, Fire = 10, Wind = 13, Earth = 14, Water = 15, TwoBlows = 21, Whirl = 23, Healing = 31;
    private const int First = 25;

    private readonly World _world = Worlds.Shipped();

    [Fact]
    public void ARoleLearnsAsItGrowsAndHearsWhatComesNext()
    {
        var me = Newcomer();
        Assert.Equal([Spark, Healing], me.Role.skills!.Select(skill => skill.skillId));
        // Learn gets just what NextLevel names for the present level, so the role climbs step by
        // step and passes each lesson on the way.
        while (me.Role.level < 3)
            _world.Levels.Learn(me, _world.Levels.NextLevel(me.Role.level), []);

        // Single also fails on a second tip of this kind, so exactly one skill may be learnt
        // between the first level and the third.
        var told = Assert.Single(RuleTests.Heard<Other_SystemTip.request>(me), tip => tip.lanID == (long)TextId.YouLearntSkill).paraList!;
        Assert.Equal(["skill_21", _world.Tables.GetSkillBattleByID(21001)!.Name, _world.Tables.NextLesson(me.Role)], told);
        Assert.Contains("skill_13", told[2]);
        // Role news can come without skills. Those are passed over, and the last news that carries
        // a list has to show the new skill at its end.
        Assert.Equal([Spark, Healing, TwoBlows], RuleTests.Heard<Role_RoleInfo.request>(me)
            .Last(news => news.roleAttr!.skills != null).roleAttr!.skills!.Select(skill => skill.skillId));
    }

    /// <summary>It was made when all began with the same six, and has bought more since.</summary>
    [Fact]
    public void AnOlderRoleCatchesUpAndLosesNothing()
    {
        const long field = 46, rain = 11;
        var me = Newcomer();
        me.Role.level = 30;
        me.Role.skills = [new() { skillId = TwoBlows, skillLevel = 5 }, new() { skillId = field, skillLevel = 1 }];
        RuleTests.Ask<Role_RoleLogin.response>(me, new Role_RoleLogin.request { loginRid = me.Role.rid });
        // Login may add skills but must neither move nor lower what was there: the first two
        // entries keep their order and their levels 5 and 1.
        Assert.Equal([(TwoBlows, 5), (field, 1)], me.Role.skills.Take(2).Select(skill => (skill.skillId, skill.skillLevel)));
        Assert.Contains(me.Role.skills, skill => skill is { skillId: Spark, skillLevel: 2 });
        Assert.Equal(me.Role.skills.Count, me.Role.skills.DistinctBy(skill => skill.skillId).Count());

        // Whirl is forgotten at level 30 and the role then rises to 33. It must gain what these
        // levels teach without getting back a lesson from further down.
        _world.Receive(me, new Role_ForgetRoleSkill.request { skillId = Whirl }, null);
        _world.Levels.Set(me, 33);
        Assert.Contains(me.Role.skills, skill => skill.skillId == rain);
        Assert.DoesNotContain(me.Role.skills, skill => skill.skillId == Whirl);
    }

    [Fact]
    public void WhatIsNewCanBePaidForSeveralTimes()
    {
        var me = Newcomer();
        foreach (var (level, skill) in _world.Tables.Lessons)
        {
            _world.Levels.Set(me, level);
            // Five uses have to fit into a full store: with an mpMax of 100, a skill may cost 20
            // at most.
            var cost = Battlefield.CostOf(_world.Tables.GetSkillBattleByID(skill.BattleId), me.Role).Mana;
            Assert.True(cost * 5 <= me.Role.mpMax, $"level {level}: skill {skill.skillId} costs {cost} of {me.Role.mpMax}");
        }
    }

    /// <summary>Who looks at his enemies does better than with any one skill.</summary>
    [Theory]
    [InlineData(1, "", TwoBlows)]
    [InlineData(3, "", Whirl)]
    [InlineData(1, "wind", Fire)]
    [InlineData(1, "earth", Wind)]
    [InlineData(1, "water", Earth)]
    [InlineData(1, "fire", Water)]
    public void EachFightHasASkillOfItsOwn(int enemies, string element, long best)
    {
        // Candidates are lessons up to level 25 at skill level 1. Magic that helps is left out, as
        // is a skill for which Magic.Of finds nothing.
        var skills = _world.Tables.Lessons.Where(lesson => lesson is { Level: <= 25, Skill.skillLevel: 1 })
            .Select(lesson => lesson.Skill.skillId).Where(skill => Magic.Of(_world.Tables, skill, 1) is { Helps: false });
        Assert.Equal(best, skills.MaxBy(skill => Harm(skill, enemies, element)));
    }

    /// <summary>What one skill does in some turns to enemies that hold out.</summary>
    private long Harm(long skill, int enemies, string element)
    {
        // Far more life than twelve turns can take, so no enemy falls early and cuts the sum
        // short.
        const long life = 10_000_000;
        const int turns = 12;
        var me = Newcomer();
        me.Role.skills = [new() { skillId = skill, skillLevel = 1 }];
        (me.Role.mp, me.Role.mpMax) = (5000, 5000);
        _world.Wild.Start(me, [.. _world.Tables.Monster.Take(enemies)]);
        var fight = me.Fight!;
        foreach (var enemy in fight.Fighters.Where(fighter => !fighter.IsBelow))
        {
            (enemy.Attr.hp, enemy.Attr.hpMax) = (life, life);
            (enemy.Attr.skills, enemy.Attack) = ([], 0);
            enemy.Attr.physicalDodge = -100;
            enemy.Attr.earth = Of("earth");
            enemy.Attr.water = Of("water");
            enemy.Attr.fire = Of("fire");
            enemy.Attr.wind = Of("wind");
        }

        for (var i = 0; i < turns; i++)
        {
            // One turn needs these three in order: the command, the client's word that it has
            // finished playing the battle, and time for the world to go on.
            FightTests.Say(me, BattleCmd.MAGIC, First, $"{skill}");
            _world.Receive(me, new Battle_BattlePlayOver.request(), null);
            _world.Pass(6);
        }

        // The sum covers the whole enemy side, so a skill that hits several at once gains with
        // their number.
        return fight.Harm(toBelow: false);

        // For "wind" the enemy gets wind 100 and 0 for the other three elements.
        long Of(string name) => name == element ? 100 : 0;
    }

    /// <summary>
    /// The player is put online by hand, without a login. A test that needs what a login does must
    /// send that request itself.
    /// </summary>
    private Player Newcomer()
    {
        var me = _world.Create(new() { name = "ann" });
        me.Online = true;
        return me;
    }
}
