/*
 * Checks that battles obey the rows of the tables: a test changes a row, a role or a fighter's
 * state, plays one or more turns and reads the steps that clients are sent. Most go through Act or
 * Cast, which start a duel between two newcomers, give both their commands and hand over to
 * StepOf. StepOf lets time pass, reports for both players that the turn has been shown, and finds
 * the step of one place in the latest sequence. Tests of longer fights start the duel themselves
 * and repeat Say and StepOf, once for each turn. The rows are read anew for each case, so changes
 * to them reach no other test.
 */
using Server;
using static SprotoType.Battle_BattleCmdSeq.request;

namespace Tests;

/// <summary>What skills, things and states do in battle is up to their rows.</summary>
public sealed class SkillRowTests
{
    /// <summary>
    /// Places on the field. A pet stands five after its player, so the pet of the other one is at
    /// 20 + 5 = 25, and a companion stands one after, at Me + 1.
    /// </summary>
    private const long Enemy = 20, Me = 0, MyPet = 5;
    /// <summary>
    /// Numbers of skills. The battle row of a skill is found by number * 1000 + level, so the first
    /// level of Meditation is 34001.
    /// </summary>
    private const int Poisoning = 17, Shot = 24, Healing = 31, Reviving = 33, Meditation = 34, Blessing = 35;

    private readonly World _world = Worlds.New();
    /// <summary>
    /// Built from the source tables for this instance alone, because the tests write into the rows.
    /// </summary>
    private readonly Configs _rows = Configs.Read(TableText.Build(Path.Combine(Stage.Source, "content", "tables")).Bytes);
    private readonly Player _me, _other;

    public SkillRowTests()
    {
        // Has to be the very object that the tests change, or their changes would not reach the
        // battle.
        _world.Tables = _rows;
        (_me, _other) = (Newcomer("ann"), Newcomer("bo"));
    }

    [Theory]
    [InlineData(false, 1, SkillResult.SUCCESS)]
    [InlineData(false, 2, SkillResult.OTHER)]
    [InlineData(true, 1, SkillResult.OTHER)]
    [InlineData(true, 2, SkillResult.SUCCESS)]
    public void SomeSkillsNeedACertainWeapon(bool hasBow, int range, SkillResult result)
    {
        const long bow = 1105;
        // The row alone decides: the same skill is cast with 1, which fails with a bow in hand,
        // and with 2, which fails without one.
        _rows.GetSkillByID(Shot)!.skillTypeEx = range;
        if (hasBow)
        {
            _world.Bag.Give(_me, bow, 1);
            // Puts the weapon in the hand by its storage. Single holds because a newcomer carries
            // nothing else.
            _me.Items.Values.Single().itemStorge = (long)ItemStorge.WEAPON;
        }

        Assert.Equal((long)result, Cast(Shot, Enemy).skillInfo!.skillResult);
    }

    /// <summary>Nobody shoots arrows with a boomerang.</summary>
    [Theory]
    [InlineData(1105, ItemType.BOW)]
    [InlineData(1215, ItemType.BOOMERANG)]
    public void AnAimedShotIsMadeWithTheWeaponInHand(long weapon, ItemType kind)
    {
        _world.Bag.Give(_me, weapon, 1);
        _me.Items.Values.Single().itemStorge = (long)ItemStorge.WEAPON;
        Assert.Equal((long)kind, Cast(Shot, Enemy).skillInfo!.weaponType);
    }

    [Fact]
    public void MeditationGivesItsShareOfTheMana()
    {
        // The share is counted in thousandths: 400 * 250 / 1000 = 100, and 7 on top make 107. The
        // role starts with no mana, so the whole of it fits below the maximum.
        _rows.GetSkillBattleByID(Meditation * 1000 + 1)!.mpRule = new() { addPro = 250, addNumber = 7 };
        (_me.Role.mp, _me.Role.mpMax) = (0, 400);
        Assert.Equal(107, Hits(Cast(Meditation, Me)).Single().mpRecover);
    }

    /// <summary>Whoever fights by himself, or while his player looks at another role, strikes instead.</summary>
    [Theory]
    [InlineData(false, true, Healing, Me)]
    [InlineData(false, true, Meditation, MyPet)]
    [InlineData(true, true, Healing, Me)]
    [InlineData(true, true, Reviving, Me)]
    [InlineData(false, false, Healing, Me)]
    public void NobodyPaysForASkillThatRestoresNothing(bool isAuto, bool isShown, int skill, long target)
    {
        var isCommanded = isShown && !isAuto;
        // The pet is in the fight because one case aims Meditation at it.
        _world.Pets.Give(_me, _rows.Monster[0], 1).status = (long)PetStatus.BATTLE;
        (_me.Role.hp, _me.Role.isAuto) = (_me.Role.hpMax, isAuto ? 1 : 0);
        (_me.Role.autoCmd, _me.Role.autoCmdArg) = ((long)BattleCmd.MAGIC, $"{skill}");
        (_me.Role.battleSetting ??= new()).roleCmdArgTargetRule = 1;
        // Health is full and the skill is set as the automatic command before the duel starts, so
        // a role that acts by itself would choose the useless skill too.
        _world.Battles.StartDuel(_me, _other);
        if (isCommanded)
            FightTests.Say(_me, BattleCmd.MAGIC, target, $"{skill}");
        else if (!isShown)
            _world.Receive(_me, new Battle_Unwatched.request(), null);
        FightTests.Say(_other, BattleCmd.DEFENSE, Enemy);
        // Whoever gave the command himself gets no step at all and is told why. The others can't
        // be asked again, so a blow takes the place of the skill.
        Assert.Equal(isCommanded ? null : (long)BattleCmd.ATTACK, StepOf(Me)?.skillInfo!.skillType);
        Assert.Equal(isCommanded,
            RuleTests.Heard<Other_SystemTip.request>(_me).Exists(tip => tip.lanID == (long)TextId.TargetNeedsNoSkill));
        // The mana that Newcomer gave, so neither way has cost any.
        Assert.Equal(450, _me.Role.mp);
    }

    /// <summary>For roles that go on with it by themselves.</summary>
    [Fact]
    public void WithoutATargetMeditationGoesToWhoeverNeedsIt()
    {
        // The pet is nearly dead but that must not draw Meditation to it: what counts is who lacks
        // mana, not health.
        _world.Pets.Give(_me, _rows.Monster[0], 1).hp = 1;
        _me.Role.mp = 0;
        Assert.Equal([Me], Hits(Cast(Meditation, Battles.AnyTarget)).Select(hit => hit.battleNo));
    }

    [Theory]
    [InlineData(BattleTarget.ONLY_SELF, Me)]
    [InlineData(BattleTarget.WITHOUT_SELF_LIVE, MyPet)]
    [InlineData(BattleTarget.ANY_SELF_PET, MyPet)]
    [InlineData(BattleTarget.ANY_LIVE, Enemy)]
    public void NobodyIsReachedWhomTheRowForbids(BattleTarget rule, long reached)
    {
        // The aim is at the enemy in all cases, and the rule of the row decides where the healing
        // lands. It stays with the enemy only where any living fighter is allowed.
        _rows.GetSkillByID(Healing)!.target = (int)rule;
        // Left with 1 life, the pet is worth healing whenever the rule lets it be chosen.
        var pet = _world.Pets.Give(_me, _rows.Monster[0], 1);
        (pet.status, pet.hp) = ((long)PetStatus.BATTLE, 1);
        Assert.Equal([reached], Hits(Cast(Healing, Enemy)).Select(hit => hit.battleNo));
    }

    /// <summary>As they stand on the screen, where the first of a row is in its middle.</summary>
    [Theory]
    [InlineData(25)]
    [InlineData(27)]
    [InlineData(29)]
    public void FireAlsoFallsOnThoseNextToItsTarget(int place)
    {
        const int rain = 11;
        _me.Role.skills = [new() { skillId = rain, skillLevel = 1 }];
        // Five monsters fill the places 25 to 29.
        _world.Wild.Start(_me, [.. _rows.Monster.Take(5)]);
        FightTests.Say(_me, BattleCmd.MAGIC, place, $"{rain}");
        var offsets = BattleLogic.m_BattleInitPosOffset;
        // The target has distance 0 and so counts among the three. Distance is taken from the X on
        // the screen, as neighbouring numbers need not stand side by side. Both sides are sorted,
        // so the order of the hits doesn't matter.
        Assert.Equal(Enumerable.Range(25, 5).OrderBy(other => Math.Abs(offsets[other].X - offsets[place].X)).Take(3).Order(),
            Hits(StepOf(Me)!).Select(hit => (int)hit.battleNo).Order());
    }

    [Fact]
    public void FoodHelpsAsMuchAsItPromisesInBattleAndOutside()
    {
        const long honey = 2002, promised = 300;
        // One for the meal outside and one for the battle, which make the two meals counted at the
        // end.
        _world.Bag.Give(_me, honey, 2);
        var pile = _me.Items.Values.Single();
        // Far below the maximum, so that nothing of what is promised gets cut off.
        _me.Role.hp = 1000;
        _world.Receive(_me, new Item_ItemUse.request { itemIndex = pile.itemIndex, itemNum = 1, itemScriptId = 1003 }, null);
        Assert.Equal(1000 + promised, _me.Role.hp);
        Assert.Equal(promised, Hits(Act(BattleCmd.ITEM, Me, $"{pile.itemIndex}")).Single().heal);
        Assert.Equal(2, _me.Feats[(long)Feat.Meals]);
    }

    [Fact]
    public void WhatHelpsNobodyIsKept()
    {
        const long honey = 2002;
        const int raisesTheFallen = 2;
        // Makes honey a remedy for the fallen. As everybody stands, it finds no target.
        _rows.GetSkillBattleByID(_rows.GetItemByID(honey)!.skillBattleId)!.healRule = raisesTheFallen;
        _world.Bag.Give(_me, honey, 1);
        var step = Act(BattleCmd.ITEM, Me, $"{_me.Items.Keys.Single()}");
        // The refusal and the pile are compared together: a failed use must not cost the thing.
        Assert.Equal(((long)SkillResult.NO_TARGET, 1), (step.skillInfo!.skillResult, Bag.CountOf(_me, honey)));
    }

    [Theory]
    [InlineData(2001)]
    [InlineData(2004)]
    public void NobodyEatsWhatRestoresNothing(long meal)
    {
        (_me.Role.hp, _me.Role.mp) = (_me.Role.hpMax, _me.Role.mpMax);
        // Health and mana are both full here, so neither kind of meal has anything to restore.
        _world.Bag.Give(_me, meal, 1);
        Act(BattleCmd.ITEM, Me, $"{_me.Items.Keys.Single()}");
        Assert.Equal(1, Bag.CountOf(_me, meal));
    }

    [Fact]
    public void WhatIsLockedIsKept()
    {
        const long honey = 2002;
        _world.Bag.Give(_me, honey, 1);
        var pile = _me.Items.Values.Single();
        pile.itemLock = true;
        Act(BattleCmd.ITEM, Me, $"{pile.itemIndex}");
        // Same asks for the very object, so a pile that was taken and given back would not pass.
        Assert.Same(pile, _me.Items.Values.Single());
    }

    /// <summary>By the effect that the row of the state names.</summary>
    [Theory]
    [InlineData(2003, SkillResult.SEALED)]
    [InlineData(2104, null)]
    [InlineData(1201, SkillResult.SUCCESS)]
    public void StatesForbidWhatTheirRowsSay(int effect, SkillResult? result)
    {
        // Takes up the first turn, so the commands below belong to the second, when the state is
        // at work.
        Leave(effect);
        FightTests.Say(_me, BattleCmd.DEFENSE, Me);
        FightTests.Say(_other, BattleCmd.MAGIC, Enemy, $"{Meditation}");
        Assert.Equal((long?)result, StepOf(Enemy)?.skillInfo!.skillResult);
    }

    [Theory]
    [InlineData(BattleCmd.DEFENSE, 3)]
    [InlineData(BattleCmd.ATTACK, 1)]
    public void SleepersWakeInTimeOrWhenTheyAreHit(BattleCmd mine, int turn)
    {
        Leave(effect: 2104);
        var turns = 0;
        do
        {
            turns++;
            FightTests.Say(_me, mine, Enemy);
            FightTests.Say(_other, BattleCmd.MAGIC, Enemy, $"{Meditation}");
        }
        while (StepOf(Enemy) == null && turns < 9);
        Assert.Equal(turn, turns);
    }

    /// <summary>Without a target of their own, a blow and a spell go to whom they can hurt.</summary>
    [Fact]
    public void StoneIsSpared()
    {
        const int stone = 2105;
        _world.Pets.Give(_other, _rows.Monster[0], 1).hpMax = 50_000;
        Leave(stone);
        foreach (var command in new[] { BattleCmd.ATTACK, BattleCmd.MAGIC })
        {
            // The skill is given along with the blow too, though a blow is no spell. With no
            // target named, both have to pass over the player of stone and reach his pet.
            FightTests.Say(_me, command, Battles.AnyTarget, $"{Poisoning}");
            Assert.Equal([Enemy + 5], Hits(StepOf(Me)!).Select(hit => hit.battleNo));
        }
    }

    /// <summary>Or whoever is raised would strike his friends at once.</summary>
    [Theory]
    [InlineData(0, BattleCmd.DEFENSE, false)]
    [InlineData(0, BattleCmd.MAGIC, false)]
    [InlineData(40_000, BattleCmd.DEFENSE, true)]
    public void TheFallenKeepNoState(int life, BattleCmd command, bool isKept)
    {
        const int confusion = 1004;
        _world.Pets.Give(_me, _rows.Monster[0], 1).hpMax = 50_000;
        _world.Battles.StartDuel(_me, _other);
        var pet = _me.Fight!.Fighters.Single(fighter => fighter.Place == MyPet);
        // Set on the fighter after the duel has begun. Life 0 makes the pet one of the fallen, and
        // the state is then put on it directly.
        pet.Attr.hp = life;
        pet.States[confusion] = new() { index = confusion, type = confusion, level = 1, turn = 5 };
        FightTests.Say(_me, command, MyPet, $"{Reviving}");
        FightTests.Say(_me, BattleCmd.DEFENSE, Me, who: RoleType.PET);
        FightTests.Say(_other, BattleCmd.DEFENSE, Enemy);
        // The pet stands if it was alive from the start, or if Reviving was cast on it.
        Assert.Equal(life > 0 || command == BattleCmd.MAGIC, pet.IsUp);
        // Raised or not, a pet that fell has lost its state. The third case shows that a living
        // one keeps it, so the turn itself doesn't clear states.
        Assert.Equal(isKept, pet.States.Count > 0);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PoisonHurtsNoStone(bool isStone)
    {
        const int poison = 1001, stone = 1003;
        _world.Battles.StartDuel(_me, _other);
        var poisoned = _me.Fight!.Fighters.Single(fighter => fighter.Place == Enemy);
        // Stone is added to the poison, not put in its place, so the poison is there to do harm in
        // both cases.
        foreach (var state in isStone ? new[] { poison, stone } : [poison])
            poisoned.States[state] = new() { index = state, type = state, level = 1, turn = 5 };
        var life = poisoned.Attr.hp;
        FightTests.Say(_me, BattleCmd.DEFENSE, Me);
        FightTests.Say(_other, BattleCmd.DEFENSE, Enemy);
        // Both only guard, which leaves the poison as the cause of any loss of life.
        Assert.Equal(isStone, poisoned.Attr.hp == life);
    }

    [Theory]
    [InlineData(1002)]
    [InlineData(1003)]
    public void NoSleeperOrStoneDodges(int state)
    {
        // Set before the duel starts and high enough that the blow would be expected to miss
        // somebody who can move.
        _other.Role.physicalDodge = 200;
        _world.Battles.StartDuel(_me, _other);
        var held = _me.Fight!.Fighters.Single(fighter => fighter.Place == Enemy);
        held.States[state] = new() { index = state, type = state, level = 1, turn = 5 };
        FightTests.Say(_me, BattleCmd.ATTACK, Enemy);
        FightTests.Say(_other, BattleCmd.DEFENSE, Enemy);
        Assert.Equal(0, Hits(StepOf(Me)!).Single().flag & (long)BattleFlag.DODGE);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(100_000)]
    public void NoShieldTakesTheStrengthOfABetterOne(long before)
    {
        const int shield = 38;
        _me.Role.skills = [new() { skillId = shield, skillLevel = 1 }];
        _world.Battles.StartDuel(_me, _other);
        var caster = _me.Fight!.Fighters.Single(fighter => fighter.Place == Me);
        caster.Shield = before;
        FightTests.Say(_me, BattleCmd.MAGIC, Me, $"{shield}");
        FightTests.Say(_other, BattleCmd.DEFENSE, Enemy);
        // The new shield is worth one and a half times the attack: an attack of 1000 gives 1500.
        // That replaces a shield of 1, while one of 100,000 stays as it is. The other one guards,
        // so no blow wears it down before it is read.
        Assert.Equal(Math.Max(before, caster.Attack * 3 / 2), caster.Shield);
    }

    /// <summary>Clients would wait for the end of a blow that a stone can't show.</summary>
    [Fact]
    public void AStoneJoinsNoCompanionsBlow()
    {
        const int stone = 1003;
        const long pet = Enemy + 5;
        _me.Role.agile = _other.Role.agile = 1000;
        _world.Pets.Give(_other, _rows.Monster[0], 1);
        _world.Battles.StartDuel(_me, _other);
        var still = _me.Fight!.Fighters.Single(fighter => fighter.Place == pet);
        // If joining a blow hangs on chance, a single turn would prove little.
        for (var turn = 0; turn < 40; turn++)
        {
            // Put on anew in each turn, so that it can't run out before the last.
            still.States[stone] = new() { index = stone, type = stone, level = 1, turn = 5 };
            FightTests.Say(_me, BattleCmd.DEFENSE, Me);
            FightTests.Say(_other, BattleCmd.ATTACK, Me);
            FightTests.Say(_other, BattleCmd.ATTACK, Me, who: RoleType.PET);
            // StepOf looks through all attackers of a step, so a pet that joined the blow of its
            // player would be found here as well.
            Assert.Null(StepOf(pet));
        }
    }

    /// <summary>It would have to strike itself.</summary>
    [Fact]
    public void AConfusedPetProtectsNobodyFromItself()
    {
        const int state = 1001, confused = 2102;
        const long always = 800, pet = Enemy + 5;
        // Poisoning leaves state 1001, so with this row each cast on the pet confuses it instead.
        _rows.GetSkillStatusByID(state * 1000 + 1)!.statusEffect = [new() { statusType = (statusEffectType)confused }];
        var devoted = _world.Pets.Give(_other, _rows.Monster[0], 1);
        // Makes the pet shield its player from blows. When it strikes that player itself,
        // protector and attacker would be one and the same.
        devoted.allegiance = always;
        devoted.hp = devoted.hpMax = 50_000;
        _world.Battles.StartDuel(_me, _other);
        var struck = new List<long>();
        for (var turn = 0; turn < 8; turn++)
        {
            FightTests.Say(_me, BattleCmd.MAGIC, pet, $"{Poisoning}");
            FightTests.Say(_other, BattleCmd.DEFENSE, Enemy);
            FightTests.Say(_other, BattleCmd.DEFENSE, Enemy, who: RoleType.PET);
            // The pet is told to guard, so a step of its own with damage comes from the confusion.
            // Steps without damage are passed over, because Hits can't read them.
            if (StepOf(pet) is { damageInfos: not null } step)
                struck.AddRange(Hits(step).Select(hit => hit.battleNo));
        }

        // Needed beside the next check: it proves that the pet did strike its own player, the case
        // in which it might have protected him.
        Assert.Contains(Enemy, struck);
        Assert.DoesNotContain(pet, struck);
    }

    /// <summary>Each time the role is badly hurt. It has all its mana, or none, and its pet stands, or has fallen.</summary>
    [Theory]
    [InlineData(Reviving, true, true, false)]
    [InlineData(Reviving, true, false, true)]
    [InlineData(Meditation, true, true, false)]
    [InlineData(Meditation, false, true, true)]
    [InlineData(Healing, true, true, true)]
    public void CompanionsHelpWhereTheyCan(int skill, bool hasMana, bool hasPet, bool isOfUse)
    {
        const long companion = 1;
        // The companion gets this as its sole skill, so it can't fall back on another one.
        _rows.GetPartnerByID(companion)!.skills = [new() { skillId = skill, skillLevel = 1 }];
        _me.Partners[companion] = new() { partnerId = companion, isBattle = true };
        _world.Pets.Give(_me, _rows.Monster[0], 1);
        (_me.Role.hp, _me.Role.mp) = (10_000, hasMana ? _me.Role.mpMax : 0);
        _world.Battles.StartDuel(_me, _other);
        if (!hasPet)
            _me.Fight!.Fighters.Single(fighter => fighter.Place == MyPet).Attr.hp = 0;
        var casts = 0;
        for (var turn = 0; turn < 6; turn++)
        {
            FightTests.Say(_me, BattleCmd.DEFENSE, Me);
            FightTests.Say(_me, BattleCmd.DEFENSE, Me, who: RoleType.PET);
            FightTests.Say(_other, BattleCmd.DEFENSE, Enemy);
            if (StepOf(Me + 1)?.skillInfo!.skillId == skill)
                casts++;
        }

        Assert.Equal(isOfUse, casts > 0);
    }

    [Fact]
    public void CompanionsBlessNobodyWhoIsBlessed()
    {
        const long companion = 1;
        _rows.GetPartnerByID(companion)!.skills = [new() { skillId = Blessing, skillLevel = 1 }];
        _me.Partners[companion] = new() { partnerId = companion, isBattle = true };
        _me.Role.hp = 10_000;
        _world.Battles.StartDuel(_me, _other);
        // Plenty of mana for the companion, so that a turn without the blessing isn't due to a
        // lack of it.
        _me.Fight!.Fighters.Single(fighter => fighter.Place == Me + 1).Attr.mp = 1000;
        List<bool> casts = [];
        for (var turn = 0; turn < 8; turn++)
        {
            FightTests.Say(_me, BattleCmd.DEFENSE, Me);
            FightTests.Say(_other, BattleCmd.DEFENSE, Enemy);
            casts.Add(StepOf(Me + 1)?.skillInfo!.skillId == Blessing);
        }

        Assert.Contains(true, casts);
        // Zip pairs each turn with the one after it: true, false, true gives (true, false) and
        // (false, true). A pair of two trues would be a blessing cast on somebody who still has
        // one.
        Assert.DoesNotContain((true, true), casts.Zip(casts.Skip(1)));
    }

    [Fact]
    public void LastingSkillsStrengthenPets()
    {
        const int hardy = 41;
        var pet = _world.Pets.Give(_me, _rows.Monster[0], 1);
        (pet.status, pet.skills) = ((long)PetStatus.BATTLE, []);
        var fighter = Fighter.Of(_me, pet, 0);
        var plain = fighter.Attr.hpMax;
        pet.skills = [new() { skillId = hardy, skillLevel = 2 }];
        // The fighter was made before the pet learned the skill, so Follow has to take over the
        // change. The second level adds 120.
        Assert.Equal(plain + 120, fighter.Follow().Attr.hpMax);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(100, true)]
    public void LooksWardOffBlows(int chance, bool isWarded)
    {
        const int aura = 1;
        // The row is reached through the aura, and is changed before Strengthen works out the
        // attributes of both players.
        var looks = _rows.GetSkillAttrByID((int)_rows.GetAruaByID(aura)!.attrId)!;
        (looks.blockFix, looks.physicalHitFix) = (chance, 100);
        foreach (var player in new[] { _me, _other })
        {
            player.Role.aruaAttrIdList = [aura];
            _world.Equipment.Strengthen(player);
        }

        _world.Battles.StartDuel(_me, _other);
        FightTests.Say(_me, BattleCmd.ATTACK, Enemy);
        FightTests.Say(_other, BattleCmd.ATTACK, Me);
        // Both flags are looked at, so with a chance of 0 the blow has to land plainly, and with
        // 100 it must be blocked and not dodged.
        Assert.Equal(isWarded ? (long)BattleFlag.BLOCK : 0, Hits(StepOf(Me)!).Single().flag & (long)(BattleFlag.BLOCK | BattleFlag.DODGE));
    }

    /// <summary>
    /// Joins the hits of all parts of a step. It throws for a step without damage, so callers need
    /// one that has reached somebody.
    /// </summary>
    private static IEnumerable<BattleDamageInfo> Hits(BattleSequence step) =>
        step.damageInfos!.SelectMany(damage => damage.defenseDamages!);

    /// <summary>Leaves a state with this effect on the other one, who is the slower.</summary>
    private void Leave(int effect)
    {
        const int state = 1001;
        // Rewrites the first level of the state that Poisoning leaves, row 1001 * 1000 + 1 =
        // 1001001.
        _rows.GetSkillStatusByID(state * 1000 + 1)!.statusEffect = [new() { statusType = (statusEffectType)effect, para1 = 10 }];
        // This and the agility have to be set before Cast, which starts the duel. The negative
        // dodge lets the spell land.
        _other.Role.physicalDodge = -100;
        _other.Role.agile = 1;
        Cast(Poisoning, Enemy);
    }

    private BattleSequence Cast(long skill, long target) => Act(BattleCmd.MAGIC, target, $"{skill}");

    /// <summary>What I do in the first turn of a duel, in which the other one only guards.</summary>
    private BattleSequence Act(BattleCmd command, long target, string arg)
    {
        // Starts a duel with each call, so a test that wants a further turn goes on with Say and
        // StepOf instead.
        _world.Battles.StartDuel(_me, _other);
        FightTests.Say(_me, command, target, arg);
        FightTests.Say(_other, BattleCmd.DEFENSE, Enemy);
        // Is null in truth if the role took no step, so tests in which that may happen don't read
        // the answer.
        return StepOf(Me)!;
    }

    /// <summary>Plays the turn that has been commanded.</summary>
    private BattleSequence? StepOf(long place)
    {
        _world.Pass(40);
        // Both have to say that they have seen the turn, as real clients do after showing it,
        // before the battle goes on.
        foreach (var player in new[] { _me, _other })
            _world.Receive(player, new Battle_BattlePlayOver.request(), null);
        _world.Pass(5);
        // Packets pile up over the turns, so the last sequence is the one just played. The step is
        // found by its attackers, not by whom it hits.
        return RuleTests.Heard<Battle_BattleCmdSeq.request>(_me)[^1].battleSeq?.Find(step => step.attackNos!.Contains(place));
    }

    private Player Newcomer(string name)
    {
        var player = _world.Create(new() { name = name, imageId = 100000 });
        player.Online = true;
        (player.Role.hp, player.Role.hpMax) = (49_000, 50_000);
        (player.Role.mp, player.Role.mpMax) = (450, 500);
        player.Role.skills =
            [.. new long[] { Poisoning, Shot, Healing, Reviving, Meditation }.Select(id => new SkillInfo { skillId = id, skillLevel = 1 })];
        return player;
    }
}
