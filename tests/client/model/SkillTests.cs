/*
 * Checks when a fighter may use a skill, which tip explains a refusal, and what SkillLogic reads
 * from the config. The tests hand their rows to TwoRoles, and where a fighter is needed Fighter
 * puts one at Place in the shared BattleScene, where NetDataManager looks it up. A battle row is
 * found by skill id times 1000 plus level, so skill 900 at level 2 uses row 900_002.
 */
namespace Tests;

public class SkillTests
{
    private const long Place = 5;

    /// <summary>
    /// The fighter has 30 of 100 life and 10 of 100 mana. Rules 101 and 201 take plain amounts, 102
    /// and 202 thousandths of the maximum: 300 is exactly 30 life and passes, 301 doesn't. Pets are
    /// held to life, but not to mana or weapon.
    /// </summary>
    [Theory]
    [InlineData(102, 300, RoleType.ROLE, 0, 0, TextId.None)]
    [InlineData(102, 301, RoleType.ROLE, 0, 0, TextId.LifeTooLowForSkill)]
    [InlineData(101, 31, RoleType.PET, 0, 0, TextId.LifeTooLowForSkill)]
    [InlineData(201, 11, RoleType.ROLE, 0, 0, TextId.ManaTooLowForSkill)]
    [InlineData(201, 11, RoleType.PET, 0, 0, TextId.None)]
    [InlineData(202, 500, RoleType.ROLE, 0, 0, TextId.ManaTooLowForSkill)]
    [InlineData(0, 0, RoleType.ROLE, 1, 0, TextId.SkillNotInThisBattle)]
    [InlineData(0, 0, RoleType.ROLE, 2, 0, TextId.None)]
    [InlineData(0, 0, RoleType.ROLE, 0, 1, TextId.WeaponLacksSkill)]
    [InlineData(0, 0, RoleType.ROLE, 0, 2, TextId.None)]
    [InlineData(0, 0, RoleType.PET, 0, 1, TextId.None)]
    public void WhatForbidsASkillIsTold(int costRule, int cost, RoleType type, int ban, int range, TextId tip)
    {
        using var game = new TwoRoles(new SkillDefine { ID = 900, skillTypeEx = range },
            new SkillBattleDefine { ID = 900_002, costRule = costRule, costNum = new() { max = cost }, banType = ban });
        Fighter(new() { hp = 30, hpMax = 100, mp = 10, mpMax = 100, isRemoteWeapon = true });
        Assert.Equal(tip == 0, NetDataManager.IsSkillReady(new() { skillId = 900, skillLevel = 2 }, Place, type));
        Assert.Equal(tip == 0, NetDataManager.Instance.IsSkillCanLaunch(900, 2, 0, Place, type));
        // Both methods are asked, but one tip is expected, so only one of them may tell the
        // reason.
        Assert.Equal(tip == 0 ? [] : [Text(tip)], game.Tips);
    }

    [Theory]
    [InlineData(1, 1, true)]
    [InlineData(2, 0, false)]
    public void LimitedSkillsRunOut(long used, long left, bool can)
    {
        // On map 7 the entry for 7 has the limit 0 and is passed over, and that for 8 doesn't fit.
        // The one with para1 0 remains and allows 2 uses: after 1 there is 1 left, after 2 none.
        using var game = new TwoRoles(new SkillDefine { ID = 900 },
            new SkillBattleDefine
            {
                ID = 900_001,
                useLimitTimes = [new() { para1 = 7, para2 = 0 }, new() { para1 = 0, para2 = 2 }, new() { para1 = 8, para2 = 9 }],
            });
        Fighter(new()).skillRoleUseTimesInfo = [new() { skillBattleId = 900_001, times = used }];
        BattleScene.Instance.m_battleMap = 7;
        Assert.Equal(can, NetDataManager.Instance.IsSkillCanLaunch(900, 1, 0, Place, RoleType.ROLE));
        // The number left is told even when the skill may be used.
        Assert.Equal([Text(TextId.UsesLeft, left)], game.Tips);
    }

    [Fact]
    public void OnlyFightersUseSkills()
    {
        // Nobody stands at Place here, which stops skill 900 but not 9000.
        using var game = new TwoRoles();
        Assert.Equal((true, false),
            (NetDataManager.Instance.IsSkillCanLaunch(9000, 1, 0, Place, RoleType.ROLE),
                NetDataManager.Instance.IsSkillCanLaunch(900, 1, 0, Place, RoleType.ROLE)));
    }

    [Fact]
    public void WhichSkillsHelp()
    {
        // Healing comes from healEx, mana from mpRule, and healRule 2 counts for SkillCanFuHuo
        // without counting as healing. The second row has no cost rule, so its cost text is empty.
        using var game = new TwoRoles(
            new SkillBattleDefine { ID = 900_001, healEx = new() { heal = 3 }, costRule = 101, costNum = new() { max = 8 } },
            new SkillBattleDefine { ID = 900_002, mpRule = new() { addPro = 1 }, healRule = 2 });
        Assert.Equal((true, false), (SkillLogic.SkillCanHeal(900, 1), SkillLogic.SkillCanHeal(900, 2)));
        Assert.Equal((false, true), (SkillLogic.SkillCanHealMp(900, 1), SkillLogic.SkillCanHealMp(900, 2)));
        Assert.Equal((false, true), (SkillLogic.SkillCanFuHuo(900, 1), SkillLogic.SkillCanFuHuo(900, 2)));
        var logic = Singleton<SkillLogic>.Instance;
        Assert.Equal((Text(TextId.CostsLife, 8), ""),
            (logic.GetSkillCostString(game.Rows.GetSkillBattleByID(900_001)!),
                logic.GetSkillCostString(game.Rows.GetSkillBattleByID(900_002)!)));
    }

    private static Role Fighter(RoleAttr attr)
    {
        var (battle, role) = (BattleScene.Instance, new Role { roleAttr = attr });
        // The outcome of the banType cases rests on this battle type: there 1 is refused and 2
        // allowed.
        battle.battleType = 3;
        battle.m_roleInfos[Place] = role;
        battle.m_battleRoleGo[Place] = new Node("Fighter");
        // Returned so that a test can add to the role already in the battle, such as the uses it
        // has behind it.
        return role;
    }
}
