/*
 * Drives the server's world in process, without a network, to prove that the helper's settings
 * take effect. A test makes a player with Newcomer, sends it requests through the world's Receive,
 * lets time run with Pass and reads with Heard what the server answered. The larger part is a
 * table of cases: ChangesTheNextFight plays each one through Fight twice, once without the
 * requests and once with them, and the sight the case describes must appear in the second run
 * alone. Heard empties the player's packets, so where it is called decides which messages a later
 * check can still see.
 */
using Server;
using static SprotoType.Battle_BattleCmdSeq.request;

namespace Tests;

/// <summary>Each switch of the helper, sent as its window sends it, changes the next
/// fight. Role and pet stand at 0 and 5, wild pets from 25.</summary>
public sealed class HelperRulesTests : IDisposable
{
    /// <summary>
    /// Role and Pet are places in a fight, compared with attackNos and battleNo. Heal to Drink are
    /// skill ids, which the requests below carry as text, so "31" there must stay equal to Heal.
    /// Fox and Rabbit serve both as monster ids for starting a fight and as petId.
    /// </summary>
    private const long Role = 0, Pet = 5, Heal = 31, Revive = 33, Meditate = 34, Meal = 36, Drink = 37, Fox = 1001, Rabbit = 1003;

    /// <summary>
    /// xUnit makes a new instance of the class for each test, so this runs anew each time. Within
    /// one test both fights of a case share the world, each with a player of its own.
    /// </summary>
    private readonly World _world = Worlds.Shipped();
    private readonly Folder _folder = new();

    public void Dispose()
    {
        _folder.Dispose();
    }

    /// <summary>What a client sees of a fight.</summary>
    private sealed record Seen(Player Me, Dictionary<long, BattleRoleInfo> Start, List<BattleSequence> Steps)
    {
        /// <summary>
        /// Asked when the condition is evaluated, so after the last turn: it shows how the player
        /// stands then, while Start and Steps keep what was sent during the fight.
        /// </summary>
        public A Answer<A>(SprotoTypeBase request) where A : SprotoTypeBase => RuleTests.Ask<A>(Me, request);

        /// <summary>
        /// Asks for entries 1 to 10 of the fox alone, so a rabbit let go would not be looked for
        /// here. A missing list counts as empty.
        /// </summary>
        public List<WaiGua_CatchPetSettingDelInfo.response.CatchPetDelInfo> LetGo =>
            Answer<WaiGua_CatchPetSettingDelInfo.response>(new WaiGua_CatchPetSettingDelInfo.request
            {
                petId = Fox,
                beginIndex = 1,
                lastIndex = 10,
            }).list.OrEmpty();
        /// <summary>
        /// Reads page 1 only, which is enough for the few pets that a case can catch.
        /// </summary>
        public Dictionary<long, PetInfo> Depot =>
            Answer<NewPet_GetNewPetDepotInfo.response>(new NewPet_GetNewPetDepotInfo.request { page = 1 }).petInfoList.OrEmpty();

        /// <summary>
        /// True if one step fits in all respects: the attacker, the kind of command, the skill
        /// unless it is 0, and a hit on the given place unless that is null. The target is nullable
        /// because 0 is a real place, the role's. Does(Role, MAGIC, Heal, Pet) thus needs a step
        /// with 0 among attackNos, skillId 31 and a hit whose battleNo is 5.
        /// </summary>
        public bool Does(long who, BattleCmd what, long skill = 0, long? on = null) => Steps.Exists(s =>
            s.attackNos!.Contains(who) && s.skillInfo!.skillType == (long)what && (skill == 0 || s.skillInfo.skillId == skill)
            && (on == null || s.damageInfos.OrEmpty().Exists(d => d.defenseDamages!.Exists(hit => hit.battleNo == on))));

        /// <summary>Nothing is shown of somebody who stands on guard.</summary>
        public bool Guards(long who) => !Steps.Exists(s => s.attackNos!.Contains(who));
    }

    /// <summary>How things stand, what the player sets, what is then seen, and for how many turns one has to look.</summary>
    private sealed record Case(Func<Seen, bool> Sees, SprotoTypeBase[] Set, Action<Player>? Given = null, int Turns = 1, long Enemy = Fox);

    /// <summary>
    /// Given prepares the player in both runs, Set is sent in the second alone. Where two fields
    /// work together, Given stores one of them, or another value of the same one, so that the
    /// request has to make the whole difference. Such a request leaves its other fields null, and
    /// the case then also shows that stored values survive it. The key is the name under which the
    /// test runs.
    /// </summary>
    private static readonly Dictionary<string, Case> _cases = new()
    {
        ["the role's first command"] = new(f => f.Guards(Role),
            [new WaiGua_FastBattleSettingChange.request { firstRoleCmdFlg = true, firstRoleCmd = (long)BattleCmd.DEFENSE }]),
        ["the pet's first command"] = new(f => f.Guards(Pet),
            [new WaiGua_FastBattleSettingChange.request { firstPetCmdFlg = true, firstPetCmd = (long)BattleCmd.DEFENSE }]),
        ["the target of the role's first command"] = new(f => f.Does(Role, BattleCmd.MAGIC, Heal, Pet),
            [new WaiGua_FastBattleSettingChange.request { firstRoleCmdArgTargetRule = 2 }],
            Grazed(p => p.Role.battleSetting = new()
            {
                firstRoleCmdFlg = true,
                firstRoleCmd = (long)BattleCmd.MAGIC,
                firstRoleCmdArg = "31",
                firstRoleCmdArgEx = "1",
                firstRoleCmdArgTargetRule = 1,
            })),
        ["the target of the pet's first command"] = new(f => f.Does(Pet, BattleCmd.MAGIC, Heal, Role),
            [new WaiGua_FastBattleSettingChange.request { firstPetCmdArgTargetRule = 1 }],
            Grazed(p => p.Role.battleSetting = new()
            {
                firstPetCmdFlg = true,
                firstPetCmd = (long)BattleCmd.MAGIC,
                firstPetCmdArg = "31",
                firstPetCmdArgEx = "1",
                firstPetCmdArgTargetRule = 2,
            })),
        ["the role's standing command"] =
            new(f => f.Guards(Role), [new Role_SwitchRoleMange.request { action = 2, changeCmdType = (long)BattleCmd.DEFENSE }]),
        ["what a worn bow can do"] = new(f => f.Does(Role, BattleCmd.MAGIC, 24),
            [new Role_SwitchRoleMange.request
            {
                // Action 2 sets the standing command of the role; the pet's, in the next case,
                // goes by action 3.
                action = 2,
                changeCmdType = (long)BattleCmd.MAGIC,
                changeSkillId = 24,
                changeSkillLevel = 1,
            }],
            p =>
            {
                // Give puts the bow into the bag under a key that isn't known here, so the next
                // line finds it by its item id. Single fails if the role has another one of the
                // kind.
                p.World.Bag.Give(p, 1105, 1);
                // Puts the bow into the weapon's place directly, without the request by which a
                // client would wear it.
                p.Items.Values.Single(item => item.itemId == 1105).itemStorge = (long)ItemStorge.WEAPON;
            }),
        ["the pet's standing command"] =
            new(f => f.Guards(Pet), [new Role_SwitchRoleMange.request { action = 3, changeCmdType = (long)BattleCmd.DEFENSE }]),
        ["the target of the role's standing command"] =
            new(f => f.Does(Role, BattleCmd.MAGIC, Heal, Pet), [new WaiGua_FastBattleSettingChange.request { roleCmdArgTargetRule = 2 }],
            Grazed(p =>
            {
                // Written into the stored fields, so that both runs have the same standing
                // command, skill 31 at level 1, and differ in the target alone.
                p.Role.autoCmd = 3;
                p.Role.autoCmdArg = "31";
                p.Role.autoCmdArgEx = "1";
                // Replaces the whole settings object. Rule 1 stands in both runs, and the request
                // turns it into 2, which must lead the heal to the pet.
                p.Role.battleSetting = new() { roleCmdArgTargetRule = 1 };
            })),
        ["the target of the pet's standing command"] =
            new(f => f.Does(Pet, BattleCmd.MAGIC, Heal, Role), [new WaiGua_FastBattleSettingChange.request { petCmdArgTargetRule = 1 }],
            Grazed(p =>
            {
                // The mirror of the case above, with the pet casting. The rules count the same for
                // both casters: 2 leads the role's heal to the pet, 1 leads the pet's heal to the
                // role.
                p.Role.petAutoCmdType = 3;
                p.Role.petAutoCmdArg = "31";
                p.Role.petAutoCmdArgEx = "1";
                // Starts from the other rule than the one sent, or the first run would see the
                // heal on the role too.
                p.Role.battleSetting = new() { petCmdArgTargetRule = 2 };
            })),
        ["running away"] = new(f => f.Does(Role, BattleCmd.ESCAPE), [new WaiGua_FastBattleSettingChange.request { isAutoEscape = true }]),

        ["healing the role by its skill"] = new(f => f.Does(Role, BattleCmd.MAGIC, Heal, Role),
            [new WaiGua_FastBattleSettingHpChange.request
            {
                // In these fields the first part names who heals and the ending whose health is
                // watched. HurtRole leaves 300 of 1000, which is 30 percent and so under the 50
                // set here.
                hpRoleCmdFlg = true,
                hpRoleCmdArg = "31",
                hpRoleCmdArgEx = "1",
                hpRoleHpRolePer = 50,
            }], HurtRole),
        ["healing the pet by the role's skill"] = new(f => f.Does(Role, BattleCmd.MAGIC, Heal, Pet),
            [new WaiGua_FastBattleSettingHpChange.request
            {
                // The role still heals, but the pet's health is watched: HurtPet leaves 500 of
                // 2000, or 25 percent. The role has 999 of 1000 and no limit of its own in this
                // request, so the heal has to go to the pet.
                hpRoleCmdFlg = true,
                hpRoleCmdArg = "31",
                hpRoleCmdArgEx = "1",
                hpRoleHpPetPer = 50,
            }], HurtPet),
        ["healing the mount by the role's skill"] = new(f => f.Does(Role, BattleCmd.MAGIC, Heal, Role),
            [new WaiGua_FastBattleSettingHpChange.request
            {
                // The mount has no place of its own in the fight, so healing it is seen as a heal
                // on the role that rides it. The role's own health is nearly full and can't be the
                // reason for it.
                hpRoleCmdFlg = true,
                hpRoleCmdArg = "31",
                hpRoleCmdArgEx = "1",
                hpRoleHpRidePer = 50,
            }], HurtMount),
        ["healing the role by the pet's skill"] = new(f => f.Does(Pet, BattleCmd.MAGIC, Heal, Role),
            [new WaiGua_FastBattleSettingHpChange.request
            {
                // The role's own switch stays off, so a heal on the role has to come from the pet
                // at place 5.
                hpPetCmdFlg = true,
                hpPetCmdArg = "31",
                hpPetCmdArgEx = "1",
                hpPetHpRolePer = 50,
            }], HurtRole),
        ["healing the pet by its own skill"] = new(f => f.Does(Pet, BattleCmd.MAGIC, Heal, Pet),
            [new WaiGua_FastBattleSettingHpChange.request
            {
                // The pet is both caster and target. The case after this one names skill 32
                // without a level and still expects 31, so a skill that can't be used must not
                // leave the pet idle.
                hpPetCmdFlg = true,
                hpPetCmdArg = "31",
                hpPetCmdArgEx = "1",
                hpPetHpPetPer = 50,
            }], HurtPet),
        ["healing by what the pet knows instead"] = new(f => f.Does(Pet, BattleCmd.MAGIC, Heal, Pet),
            [new WaiGua_FastBattleSettingHpChange.request { hpPetCmdFlg = true, hpPetCmdArg = "32", hpPetHpPetPer = 50 }], HurtPet),
        ["healing the mount by the pet's skill"] = new(f => f.Does(Pet, BattleCmd.MAGIC, Heal, Role),
            [new WaiGua_FastBattleSettingHpChange.request
            {
                // As with the role's skill, a heal for the mount shows as a hit on place 0, now
                // cast from place 5.
                hpPetCmdFlg = true,
                hpPetCmdArg = "31",
                hpPetCmdArgEx = "1",
                hpPetHpRidePer = 50,
            }], HurtMount),
        ["feeding the role"] = new(f => f.Does(Role, BattleCmd.MAGIC, Meal, Role),
            [new WaiGua_FastBattleSettingHpChange.request { hpItemCmdFlg = true, hpItemHpRolePer = 50 }], HurtRole),
        ["feeding the pet"] = new(f => f.Does(Role, BattleCmd.MAGIC, Meal, Pet),
            [new WaiGua_FastBattleSettingHpChange.request { hpItemCmdFlg = true, hpItemHpPetPer = 50 }], HurtPet),
        ["feeding the mount"] = new(f => f.Does(Role, BattleCmd.MAGIC, Meal, Role),
            [new WaiGua_FastBattleSettingHpChange.request { hpItemCmdFlg = true, hpItemHpRidePer = 50 }], HurtMount),

        ["magic by the role's skill"] = new(f => f.Does(Role, BattleCmd.MAGIC, Meditate, Role),
            [new WaiGua_FastBattleSettingMpSkillChange.request
            {
                // Tire leaves 30 of 200 magic, 15 percent, which is under the 50 set here.
                mpRoleCmdFlg = true,
                mpRoleCmdArg = "34",
                mpRoleCmdArgEx = "1",
                mpRoleMpRolePer = 50,
            }], Tire),
        ["magic by the pet's skill"] = new(f => f.Does(Pet, BattleCmd.MAGIC, Meditate, Role),
            [new WaiGua_FastBattleSettingMpSkillChange.request
            {
                // Watches the role's magic and lets the pet restore it, so the caster is 5 and the
                // target 0.
                mpPetCmdFlg = true,
                mpPetCmdArg = "34",
                mpPetCmdArgEx = "1",
                mpPetMpRolePer = 50,
            }], Tire),
        ["magic by drinks"] = new(f => f.Does(Role, BattleCmd.MAGIC, Drink, Role),
            [new WaiGua_FastBattleSettingMpChange.request { MpRoleItemFlg = true, MpRoleItemPer = 50 }], Tire),

        ["reviving by skill"] = new(f => f.Does(Role, BattleCmd.MAGIC, Revive, Pet),
            [new WaiGua_FastBattleSettingReviveSkillChange.request
            {
                // The pet has to fall before it can be revived, so this case and the ones for
                // herbs look at up to 12 turns. Doom sees to it that it falls.
                reviveRoleFlg = true,
                reviveRoleCmdArg = "33",
                reviveRoleCmdArgEx = "1",
                reviveTargetRule = 2,
            }], Doom, 12),
        ["reviving by herbs"] = new(f => f.Does(Role, BattleCmd.MAGIC, Revive, Pet),
            [new WaiGua_FastBattleSettingReviveSkillChange.request { reviveItemFlg = true, reviveItemTargetRule = 2 }], Doom, 12),
        ["whom herbs revive"] = new(f => f.Does(Role, BattleCmd.MAGIC, Revive, Pet),
            [new WaiGua_FastBattleSettingReviveSkillChange.request { reviveItemTargetRule = 2 }], p =>
        {
            // Called here by hand, because a case has one Given and this one needs the weak pet as
            // well as a stored setting.
            Doom(p);
            // Herbs are switched on in both runs, and with rule 4 they must not reach the pet. The
            // request changes the rule to 2 and nothing else.
            p.Role.battleSetting = new() { reviveItemFlg = true, reviveItemTargetRule = 4 };
        }, 12),
        ["whom herbs revive where only the role itself was chosen"] = new(f => f.Does(Role, BattleCmd.MAGIC, Revive, Pet),
            [new WaiGua_FastBattleSettingReviveSkillChange.request { reviveItemFlg = true, reviveItemTargetRule = 1 }], Doom, 12),

        ["catching"] = new(f => f.Does(Role, BattleCmd.CAPTURE) && f.Guards(Pet),
            [new WaiGua_CatchPetSetting.request { catchPetSettingFlg = true, petId = Fox }]),
        ["healing before catching"] = new(f => f.Does(Role, BattleCmd.MAGIC, Heal, Role),
            [new WaiGua_FastBattleSettingHpChange.request
            {
                // Catching is on in both runs and would take up the role's turn. The heal has to
                // come first once its limit of 50 percent is set and the role has 30.
                hpRoleCmdFlg = true,
                hpRoleCmdArg = "31",
                hpRoleCmdArgEx = "1",
                hpRoleHpRolePer = 50,
            }],
            p =>
            {
                HurtRole(p);
                // Catching has a settings object of its own beside battleSetting, so the request
                // for healing leaves it as it is.
                p.Role.catchPetSetting = new() { catchPetSettingFlg = true, petId = Fox };
            }),
        ["the first command before catching"] = new(f => f.Guards(Role),
            [new WaiGua_FastBattleSettingChange.request { firstRoleCmdFlg = true, firstRoleCmd = (long)BattleCmd.DEFENSE }],
            p => p.Role.catchPetSetting = new() { catchPetSettingFlg = true, petId = Fox }),
        ["which pet is caught"] = new(f => f.Does(Role, BattleCmd.CAPTURE), [new WaiGua_CatchPetSetting.request { petId = Rabbit }],
            p => p.Role.catchPetSetting = new() { catchPetSettingFlg = true, petId = Fox }, Enemy: Rabbit),
        ["when it is caught"] = new(f => !f.Does(Role, BattleCmd.CAPTURE), [new WaiGua_CatchPetSetting.request { hp = 1 }],
            p => p.Role.catchPetSetting = new() { catchPetSettingFlg = true, petId = Fox }),
        ["the depot for what was caught"] = new(f => f.Me.Pets.Count == 2 && f.Depot.Values.Any(pet => pet.petId == Fox),
            [new WaiGua_CatchPetSetting.request { autoSaveDepot = true }],
            p => p.Role.catchPetSetting = new() { catchPetSettingFlg = true, petId = Fox }, 40),
        ["letting weak ones go"] =
            new(f => f.Me.Pets.Count == 2 && f.LetGo is [{ gj: > 0 and < 900 }], [new WaiGua_CatchPetSetting.request { autoDelete = true }],
            p => p.Role.catchPetSetting = new() { catchPetSettingFlg = true, petId = Fox, gj = 900 }, 40),
        ["how weak they must be"] = new(f => f.Me.Pets.Count == 2, [new WaiGua_CatchPetSetting.request { mj = 900 }],
            p => p.Role.catchPetSetting = new() { catchPetSettingFlg = true, petId = Fox, autoDelete = true }, 40),

        ["the pet to ride"] = new(f => f.Start[Role].rideAttr != null, [new WaiGua_NomalSettingHandlePet.request { ridePetIndex = 2 }]),
        ["the pet that fights"] =
            new(f => f.Start[Pet].roleAttr!.sroleId == Fox, [new WaiGua_NomalSettingHandlePet.request { fightPetIndex = 2 }]),
        ["changing the pet by its level"] =
            new(f => f.Start[Pet].roleAttr!.sroleId == Fox, [new WaiGua_NomalSettingHandlePet.request { autoChangeFightPetFlg = true }],
            p => p.Role.wgNomalSetting = new()
            {
                autoChangeFightPetSet = new() { [1] = new() { petIndex = 1, level = 10 }, [2] = new() { petIndex = 2, level = 30 } },
            }),
        ["the levels for that"] = new(f => f.Start[Pet].roleAttr!.sroleId == Fox,
            [new WaiGua_NomalSettingHandlePet.request { autoChangeFightPetSet = new() { [2] = new() { petIndex = 2, level = 30 } } }],
            p => p.Role.wgNomalSetting = new() { autoChangeFightPetFlg = true }),
        ["eating experience"] = new(f => f.Start[Pet].roleAttr!.level > 10,
            [new WaiGua_NomalSettingEatExpItem.request { autoEatExpItemFlg = true }],
            p => p.Role.wgNomalSetting = new() { eatTypeList = [2023] }),
        ["what is eaten"] = new(f => f.Start[Pet].roleAttr!.level > 10,
            [new WaiGua_NomalSettingEatExpItem.request { eatTypeList = [2023] }],
            p => p.Role.wgNomalSetting = new() { autoEatExpItemFlg = true }),
        ["healing the role before"] = new(f => f.Start[Role].roleAttr!.hp * 2 > f.Start[Role].roleAttr!.hpMax,
            [new WaiGua_NomalSettingHandleHeal.request
            {
                // Works outside the fight: Fight lets two seconds pass before it starts one, and
                // the heal must show in the health with which the role enters. From 300 of 1000 it
                // has to rise above 500; 300 * 2 is not more than 1000, so the first run fails as
                // it must.
                autoRoleSkillHealFlg = true,
                autoRoleSkillHealSkillId = 31,
                autoRoleSkillHealSkillLevel = 1,
                autoRoleSkillHealRolePer = 60,
            }], HurtRole),
        ["healing the pet before"] = new(f => f.Start[Pet].roleAttr!.hp * 2 > f.Start[Pet].roleAttr!.hpMax,
            [new WaiGua_NomalSettingHandleHeal.request
            {
                // The role's skill again, but the pet's limit. The pet comes with 500 of 2000 and
                // has to enter the fight with more than 1000.
                autoRoleSkillHealFlg = true,
                autoRoleSkillHealSkillId = 31,
                autoRoleSkillHealSkillLevel = 1,
                autoRoleSkillHealPetPer = 60,
            }], HurtPet),
        ["drinking before"] = new(f => f.Start[Role].roleAttr!.mp > 50,
            [new WaiGua_NomalSettingHandleHeal.request { autoItemMpFlg = true, autoItemMpPer = 50 }], Tire),
        ["drinking when the bag is full"] = new(f => f.Start[Role].roleAttr!.mp > 50,
            [new WaiGua_NomalSettingHandleHeal.request { autoUseMpItemBagFullFlg = true, autoUseMpItemBagFullNum = 15 }], p =>
        {
            // With 30 magic left the role has a use for drinks, and the condition asks for more
            // than 50.
            Tire(p);
            // The switch goes by the places still free. Newcomer gives four kinds of goods, so at
            // most 14 of the 18 places are free, fewer than the 15 in the request.
            p.Role.bagNum = 18;
        }),
        ["spending points by the own plan"] = new(f => f.Start[Role].roleAttr!.hpMax >= 1040,
            [new WaiGua_AutoRolePointSet.request { autoSetPointType = 1, autoPointDiyList = Plan(vitality: 10) }],
            p => p.Role.potentialPoint = 10),
        ["spending points as recommended"] = new(f => f.Start[Role].roleAttr!.hpMax > 1000,
            [new WaiGua_AutoRolePointSet.request { autoSetPointType = 2 }], p => p.Role.potentialPoint = 10),
    };

    /// <summary>
    /// Hands out names instead of the cases themselves, which hold delegates that a test runner
    /// can't write down. The test looks its case up again by the name.
    /// </summary>
    public static TheoryData<string> Cases => [.. _cases.Keys];

    /// <summary>
    /// Covers the whole table, so a new switch needs an entry there and no method of its own.
    /// </summary>
    [Theory]
    [MemberData(nameof(Cases))]
    public void ChangesTheNextFight(string name)
    {
        var it = _cases[name];
        // The counterproof. Conditions such as Guards are true when something is missing, so
        // without this run they could hold for reasons that have nothing to do with the switch.
        Assert.False(it.Sees(Fight(it, isSet: false)), "without the switch too");
        Assert.True(it.Sees(Fight(it, isSet: true)));
    }

    /// <summary>
    /// Newcomer simply adds Meditate to the pet. This makes sure that the shipped tables have
    /// somebody who teaches the skills on which the pet's cases rest, or else those cases would
    /// prove something that no player can reach.
    /// </summary>
    [Fact]
    public void PetsAreTaughtWhatTheirRulesNeed()
    {
        // Gathers the skill of each offer of each npc. An npc without offers counts as an empty
        // list.
        var taught = _world.Tables.Npc.SelectMany(npc => npc.npcArgs.OrEmpty()).Select(offer => (long)offer.skillId).ToHashSet();
        Assert.All([Heal, Meditate], skill => Assert.Contains(skill, taught));
    }

    /// <summary>
    /// The same for the role, whose skills come from two sources: those that items carry and those
    /// that lessons teach. Each of the three must be in at least one of them.
    /// </summary>
    [Fact]
    public void RolesCanHaveWhatTheirRulesNeed()
    {
        var had = _world.Tables.Item.SelectMany(item => item.skill.OrEmpty()).Select(skill => (long)skill.skillId)
            .Concat(_world.Tables.Lessons.Select(lesson => lesson.Skill.skillId)).ToHashSet();
        Assert.All([Heal, Meditate, Revive], skill => Assert.Contains(skill, had));
    }

    /// <summary>The smallest meal that is enough, or else the largest. What a skill does as well saves the food; for a pet it does less.
    /// </summary>
    [Theory]
    [InlineData(Role, 90, false, 2001)]
    [InlineData(Role, 700, false, 2003)]
    [InlineData(Role, 4000, false, 2007)]
    [InlineData(Role, 4000, true, 2007)]
    [InlineData(Role, 90, true, 0)]
    [InlineData(Pet, 90, false, 2001)]
    [InlineData(Pet, 90, true, 2001)]
    public void HealsByWhatFitsTheWound(long hurt, long missing, bool hasSkill, long eaten)
    {
        // Names no skill, because a meal and a healing skill are both shown as magic. Which of
        // them it was is told by healItemId at the end.
        var it = new Case(f => f.Does(Role, BattleCmd.MAGIC, on: hurt),
            [new WaiGua_FastBattleSettingHpChange.request
            {
                // No skill is named beside the switch, so the server has to find one that the role
                // knows. The limits of 99 percent make even the small wound count: 90 missing of
                // 5000 leaves 98.2 percent.
                hpRoleCmdFlg = hasSkill,
                hpRoleHpRolePer = 99,
                hpRoleHpPetPer = 99,
                hpItemCmdFlg = true,
                hpItemHpRolePer = 99,
                hpItemHpPetPer = 99,
            }],
            p =>
            {
                (p.Role.hpMax, p.Role.hp) = (5000, hurt == Role ? 5000 - missing : 5000);
                (p.Pets[1].hpMax, p.Pets[1].hp) = (5000, hurt == Pet ? 5000 - missing : 5000);
                // Beside the 2001 from Newcomer these give a choice of sizes: 90 missing takes
                // 2001, 700 takes 2003, and 4000 takes 2007.
                foreach (var meal in new[] { 2003, 2007 })
                    p.World.Bag.Give(p, meal, 1);
            });
        var seen = Fight(it, isSet: true);
        Assert.True(it.Sees(seen));
        // Looks at the role's first step, which exists because the line above has passed. An id of
        // 0 means that no food was used: the skill was enough for the role's 90, but not for its
        // 4000, nor for the pet's 90.
        Assert.Equal(eaten, seen.Steps.Find(step => step.attackNos!.Contains(Role))!.skillInfo!.healItemId);
    }

    /// <summary>
    /// The limit of 1000 percent lies above full magic, so the limit alone would call for a drink
    /// in each turn. The role has 200 of 200 and must not take one.
    /// </summary>
    [Fact]
    public void NobodyDrinksWhoHasAllHisMagic()
    {
        var it = new Case(f => f.Does(Role, BattleCmd.MAGIC, Drink),
            [new WaiGua_FastBattleSettingMpChange.request { MpRoleItemFlg = true, MpRoleItemPer = 1000 }]);
        Assert.False(it.Sees(Fight(it, isSet: true)));
    }

    /// <summary>Not the whole supply for one more place in the bag, and in one go, since the player reads of each.</summary>
    [Theory]
    [InlineData(true, 100, 0, 0)]
    [InlineData(true, 20, 2, 1)]
    [InlineData(false, 20, 0, 0)]
    public void AFullBagIsRelievedOfWhatTheRoleCanUse(bool isFull, long share, int drunk, int told)
    {
        // A drink that restores magic and is the one thing in the bag here, so each change in the
        // bag comes from it.
        const long tea = 2004;
        var me = Newcomer();
        // Takes away Newcomer's goods, which would fill places and offer other drinks.
        me.Items.Clear();
        _world.Bag.Give(me, tea, 30);
        // With 10 places fewer than 15 can be free whatever is in them. With 40 the tea leaves
        // more than that, and nothing may be drunk.
        me.Role.bagNum = isFull ? 10 : 40;
        me.Role.wgNomalSetting = new() { autoUseMpItemBagFullFlg = true, autoUseMpItemBagFullNum = 15 };
        // Multiplies first, since dividing whole numbers first would make 20 / 100 into 0. A share
        // of 20 gives 200 * 20 / 100 = 40 magic.
        me.Role.mp = me.Role.mpMax * share / 100;
        // Throws away the messages about the tea just given, which would be counted below.
        Heard(me);
        // Goes on for five single seconds, so that a bag which stays too full would show if it
        // were relieved again each second.
        for (var second = 0; second < 5; second++)
            _world.Pass(1);
        // Two cups gone but one message: both have to be taken before the client is told.
        Assert.Equal((30 - drunk, told), (Bag.CountOf(me, tea), Heard(me).OfType<Item_ItemInfo.request>().Count()));
    }

    /// <summary>What can't be done is said when it is set, and then left alone.</summary>
    [Theory]
    [InlineData(false, 0, 1)]
    [InlineData(true, 2, 0)]
    public void APetThatCannotBeRiddenOrFightsIsNotCalledEachSecond(bool canRide, long fighter, int told)
    {
        var me = Newcomer();
        // Pet 2 is the fox. An empty rule forbids riding it; with [2] it can be ridden, but in
        // that row it is asked to fight as well.
        me.Role.rideRule = canRide ? [2] : [];
        Heard(me);
        // Both fields go in one request. In the second row they name the same pet, and fighting
        // wins over riding without a word to the player.
        _world.Receive(me, new WaiGua_NomalSettingHandlePet.request { ridePetIndex = 2, fightPetIndex = fighter }, null);
        // Ten seconds, each of which would bring another tip or another change of the pet if the
        // wish were kept and tried again.
        for (var second = 0; second < 10; second++)
            _world.Pass(1);
        var heard = Heard(me);
        Assert.Equal(told, heard.OfType<Other_SystemTip.request>().Count());
        // Set back to 0 in both rows, whether the fox can't be ridden or has to fight.
        Assert.Equal(0, me.Role.wgNomalSetting!.ridePetIndex);
        // One message about the pet may come from the change itself. More would mean that its
        // status is sent over and over.
        Assert.InRange(heard.OfType<Pet_PetInfo.request>().Count(), 0, 1);
        Assert.Equal(fighter == 2 ? (long)PetStatus.BATTLE : (long)PetStatus.REST, me.Pets[2].status);
    }

    /// <summary>
    /// The same fight goes through both halves: for five seconds nothing happens, then action 1
    /// turns the automatic play on and one round is fought in the next five.
    /// </summary>
    [Fact]
    public void NobodyFightsByItselfBeforeItIsTold()
    {
        var me = Newcomer();
        me.Role.isAuto = 0;
        _world.Wild.Start(me, [_world.Tables.GetMonsterByID(Fox)!]);
        _world.Pass(5);
        Assert.Empty(Heard(me).OfType<Battle_BattleCmdSeq.request>());
        _world.Receive(me, new Role_SwitchRoleMange.request { action = 1 }, null);
        _world.Pass(5);
        Assert.Single(Heard(me).OfType<Battle_BattleCmdSeq.request>());
    }

    /// <summary>
    /// The reason has to come at the start of the fight, since no time passes between Start and the
    /// check.
    /// </summary>
    [Fact]
    public void WhoeverHasNoRoomHearsWhyNothingIsCaught()
    {
        var (me, fox) = (Newcomer(), _world.Tables.GetMonsterByID(Fox)!);
        me.Role.catchPetSetting = new() { catchPetSettingFlg = true, petId = Fox };
        // Ends because each Give adds a pet; the limit is read from Belongings and not repeated
        // here.
        while (me.Pets.Count < Belongings.MostPets)
            _world.Pets.Give(me, fox, 1);
        // Drops what was sent while the pets were given, so the tip can only come from starting
        // the fight.
        Heard(me);
        _world.Wild.Start(me, [fox]);
        Assert.Contains(Heard(me).OfType<Other_SystemTip.request>(), tip => tip.lanID == (long)TextId.NoRoomToCatch);
    }

    /// <summary>Or of another kind than the one that the role looks for.</summary>
    [Theory]
    [InlineData(false, Fox)]
    [InlineData(true, Rabbit)]
    public void WhatThePlayerCatchesHimselfGoesToTheDepotButIsNotLetGo(bool catchesByItself, long wanted)
    {
        var me = Newcomer();
        // The pet is weak enough for gj = 900 and autoDelete is on, so only the reason for the
        // catch can save it: in one row the automatic catching is off, in the other it is on but
        // looks for a rabbit.
        me.Role.catchPetSetting = new()
        {
            catchPetSettingFlg = catchesByItself,
            petId = wanted,
            autoSaveDepot = true,
            autoDelete = true,
            gj = 900,
        };
        // Brings the fox in directly, without a fight in which catching might fail.
        _world.Catching.Bring(me, _world.Tables.GetMonsterByID(Fox)!, 5);
        Assert.Equal(Fox, Assert.Single(me.Depot.Pets.Values).petId);

        // So it needs no place beside the others.
        while (me.Pets.Count < Belongings.MostPets)
            _world.Pets.Give(me, _world.Tables.GetMonsterByID(Fox)!, 1);
        // The role's own places are full by now, and catching is still allowed, because the depot
        // takes what is caught.
        Assert.Equal(TextId.None, me.Belongings.WhyNotCatch());
    }

    /// <summary>The character window gives the same advice for all of them at once.</summary>
    [Fact]
    public void PointsSpentLevelByLevelGoWhereTheAdviceLeads()
    {
        var me = Newcomer();
        // Clears all the points, and the next line the unspent ones, so that what is counted at
        // the end comes from the levels gained here.
        _world.Character.SetPoints(me, 0, 0, 0, 0);
        me.Role.potentialPoint = 0;
        _world.Receive(me, new WaiGua_AutoRolePointSet.request { autoSetPointType = 2 }, null);
        // Goes level by level from 11 to 100, so the points are spent in 90 small portions.
        // Setting level 100 at once would not show whether roundings add up.
        for (var level = me.Role.level + 1; level <= 100; level++)
            _world.Levels.Set(me, level);
        // The order matters: RolePoints.Speed is used as an index into it, and Advise gives its
        // result in the same order.
        int[] spent = [(int)me.Role.vitality, (int)me.Role.strength, (int)me.Role.stamina, (int)me.Role.speed];
        Assert.Equal((0, 100), (me.Role.potentialPoint, spent[RolePoints.Speed]));
        // Asks for the advice on the whole sum at once, which must agree with the many small
        // steps.
        Assert.Equal(RolePoints.Advise(spent.Sum(), speed: 0), spent);
    }

    /// <summary>
    /// Spreading a setting over an account must not tie its roles together for good. After it is
    /// taken back, a change on the second role has to stay with that role.
    /// </summary>
    [Fact]
    public void WhatWasSetForAllRolesCanBeTakenBack()
    {
        var (me, other) = (Newcomer(), _world.Create(new() { name = "ben", imageId = 100000 }));
        // The account is what joins the two roles; without it there is no telling which others are
        // meant by all of them.
        _world.Accounts.Add(new() { Name = "owner", Roles = [me.Role.rid, other.Role.rid] });
        _world.Receive(me, new WaiGua_AutoRolePointSet.request { allRoleSetFlg = true, autoSetPointType = 2 }, null);
        Assert.Equal((true, 2), (other.Role.allRoleSetFlg, other.Role.autoSetPointType));
        // Sends only the flag, so the kind of spending, 2, stays as it was on both roles.
        _world.Receive(me, new WaiGua_AutoRolePointSet.request { allRoleSetFlg = false }, null);
        _world.Receive(other, new WaiGua_AutoRolePointSet.request { autoSetPointType = 0 }, null);
        // The second role has its own choice, 0, and the first one keeps 2.
        Assert.Equal((false, 0, false, 2),
            (other.Role.allRoleSetFlg, other.Role.autoSetPointType, me.Role.allRoleSetFlg, me.Role.autoSetPointType));
    }

    [Theory]
    [InlineData(true, PetStatus.RIDE)]
    [InlineData(false, PetStatus.BATTLE)]
    public void OnePetRidesOrFightsAsWasChosenLast(bool isRiddenLast, PetStatus status)
    {
        var me = Newcomer();
        // Both choices name pet 2, which can't do both at once. In this order riding comes last,
        // and reversed, fighting does.
        SprotoTypeBase[] choices = [new WaiGua_NomalSettingHandlePet.request { fightPetIndex = 2 },
            new WaiGua_NomalSettingHandlePet.request { ridePetIndex = 2 }];
        foreach (var choice in isRiddenLast ? choices : choices.Reverse())
            _world.Receive(me, choice, null);
        _world.Pass(2);
        Assert.Equal((long)status, me.Pets[2].status);
    }

    /// <summary>A rabbit fights and a fox carries the role, by its settings or by a plan in which each grows up to some level.</summary>
    [Theory]
    [InlineData(false, 2, PetStatus.BATTLE, 2, 0)]
    [InlineData(false, 1, PetStatus.REST, 0, 2)]
    [InlineData(false, 2, PetStatus.REST, 1, 0)]
    [InlineData(true, 2, PetStatus.BATTLE, 0, 0)]
    [InlineData(true, 1, PetStatus.REST, 0, 0)]
    public void WhatThePlayerTellsAPetHimselfIsNotUndone(bool isPlanned, long pet, PetStatus status, long fighter, long mount)
    {
        var me = Newcomer();
        // Without a plan the rabbit is chosen to fight and the fox to ride. With one, the rabbit
        // is to fight until level 30, and as both pets start at 10 the plan would go on calling
        // it.
        SprotoTypeBase set = isPlanned
            ? new WaiGua_NomalSettingHandlePet.request
            {
                autoChangeFightPetFlg = true,
                autoChangeFightPetSet = new() { [1] = new() { petIndex = 1, level = 30 } },
            }
            : new WaiGua_NomalSettingHandlePet.request { ridePetIndex = 2, fightPetIndex = 1 };
        _world.Receive(me, set, null);
        // Lets the settings take hold first, so that the player's own order goes against something
        // that is already in force.
        _world.Pass(2);
        _world.Receive(me, new Pet_PetChangeStatus.request { petIndex = pet, status = (long)status }, null);
        // Here a setting left as it was would bring the pets back to their old places.
        _world.Pass(2);
        Assert.Equal((long)status, me.Pets[pet].status);
        var settings = me.Role.wgNomalSetting!;
        // The settings have to follow the order. If the fox that was ridden is told to fight, 1
        // and 2 become 2 and 0; if the rabbit is told to rest, 0 and 2 remain. With a plan both
        // are 0 and the plan is off.
        Assert.Equal((fighter, mount, false), (settings.fightPetIndex, settings.ridePetIndex, settings.autoChangeFightPetFlg));
        // Only the end of a plan is worth a tip; a changed choice goes without one.
        Assert.Equal(isPlanned, Heard(me).OfType<Other_SystemTip.request>().Any(tip => tip.lanID == (long)TextId.FighterNoLongerChanged));
    }

    /// <summary>The first one is said to fight, then a plan sends out the second, and then the first is wanted again.</summary>
    [Fact]
    public void ThePetThatIsSaidToFightIsTheOneThatDoes()
    {
        var me = Newcomer();
        (long, long, bool) Fighter() => (me.Role.wgNomalSetting!.fightPetIndex,
            me.Pets.Values.Single(pet => pet.status == (long)PetStatus.BATTLE).petIndex, me.Role.wgNomalSetting.autoChangeFightPetFlg);
        _world.Receive(me, new WaiGua_NomalSettingHandlePet.request { fightPetIndex = 1 }, null);
        // Names pet 2 alone, so the plan goes against the choice of pet 1 made just before.
        _world.Receive(me, new WaiGua_NomalSettingHandlePet.request
        {
            autoChangeFightPetFlg = true,
            autoChangeFightPetSet = new() { [2] = new() { petIndex = 2, level = 30 } },
        }, null);
        _world.Pass(2);
        // The setting shows the pet that the plan has sent out and not the older choice, so window
        // and fight agree.
        Assert.Equal((2, 2, true), Fighter());
        // The same request as at the beginning. It must not pass for unchanged, and it has to end
        // the plan.
        _world.Receive(me, new WaiGua_NomalSettingHandlePet.request { fightPetIndex = 1 }, null);
        _world.Pass(2);
        Assert.Equal((1, 1, false), Fighter());
    }

    [Fact]
    public void EachPetEatsOnlyUpToTheLevelThatItIsToReach()
    {
        var me = Newcomer();
        // Far more than is needed, so that the levels and not the supply put an end to the eating.
        _world.Bag.Give(me, 2023, 200);
        _world.Receive(me, new WaiGua_NomalSettingEatExpItem.request { autoEatExpItemFlg = true, eatTypeList = [2023] }, null);
        _world.Receive(me, new WaiGua_NomalSettingHandlePet.request
        {
            autoChangeFightPetFlg = true,
            autoChangeFightPetSet = new() { [1] = new() { petIndex = 1, level = 12 }, [2] = new() { petIndex = 2, level = 15 } },
        }, null);
        // In the first second pet 1 eats from 10 to its 12 and stops there, with food left over.
        // Then the plan moves on, and in the next second pet 2 eats up to 15.
        _world.Pass(1);
        Assert.Equal((12, 10), (me.Pets[1].level, me.Pets[2].level));
        _world.Pass(1);
        Assert.Equal((12, 15), (me.Pets[1].level, me.Pets[2].level));
    }

    /// <summary>The window would show another one in its place.</summary>
    [Fact]
    public void APetThatIsGoneIsNoLongerChosen()
    {
        var me = Newcomer();
        _world.Receive(me, new WaiGua_NomalSettingHandlePet.request { ridePetIndex = 2, fightPetIndex = 1 }, null);
        // Loses the fighter. Its index is cleared to 0, while the mount keeps its 2: the indexes
        // don't move up when a pet is gone.
        _world.Pets.Lose(me, 1);
        Assert.Equal((2, 0), (me.Role.wgNomalSetting!.ridePetIndex, me.Role.wgNomalSetting.fightPetIndex));
    }

    /// <summary>For the fight and for the window, which looks for the skill at its level.</summary>
    [Fact]
    public void AStandingCommandRisesWithItsSkill()
    {
        var me = Newcomer();
        _world.Receive(me, new Role_SwitchRoleMange.request
        {
            action = 3,
            changeCmdType = (long)BattleCmd.MAGIC,
            changeSkillId = Meditate,
            changeSkillLevel = 1,
        }, null);
        // Raises the skill on the pet itself, past any request, so the stored command still says
        // level 1 until somebody asks.
        me.Pets[1].skills!.Find(skill => skill.skillId == Meditate)!.skillLevel = 3;
        var told = RuleTests.Ask<Role_SwitchRoleGetInfo.response>(me, new Role_SwitchRoleGetInfo.request { getAll = true });
        Assert.Equal("3", told.cmdInfo![me.Role.rid].petAutoCmdArgEx);

        // The role's heal outside of fights is kept by skill and level as well, and has to rise in
        // the same way.
        _world.Receive(me, new WaiGua_NomalSettingHandleHeal.request { autoRoleSkillHealSkillId = Heal, autoRoleSkillHealSkillLevel = 1 },
            null);
        me.Role.skills!.Find(skill => skill.skillId == Heal)!.skillLevel = 2;
        // The answer isn't looked at. Asking is what brings the stored level up to that of the
        // skill.
        RuleTests.Ask<Role_SwitchRoleGetInfo.response>(me, new Role_SwitchRoleGetInfo.request { getAll = true });
        Assert.Equal(2, me.Role.wgNomalSetting.autoRoleSkillHealSkillLevel);
    }

    /// <summary>
    /// Each order comes with the command that has to be seen. Neither turns on the automatic play,
    /// which the test below leaves off.
    /// </summary>
    public static TheoryData<BattleCmd, SprotoTypeBase> Orders =>
        new()
        {
            { BattleCmd.ESCAPE, new WaiGua_FastBattleSettingChange.request { isAutoEscape = true } },
            { BattleCmd.CAPTURE, new WaiGua_CatchPetSetting.request { catchPetSettingFlg = true, petId = Fox } },
        };

    /// <summary>Before the fight or in the middle of it, and without any other switch.</summary>
    [Theory]
    [MemberData(nameof(Orders))]
    public void WhoIsToldToRunOrToCatchDoesIt(BattleCmd what, SprotoTypeBase order)
    {
        var me = Newcomer();
        me.Role.isAuto = 0;
        _world.Wild.Start(me, [_world.Tables.GetMonsterByID(Fox)!]);
        _world.Pass(3);
        // Shows that the role waits for a command, and empties the packets, so that the single
        // round found below comes after the order.
        Assert.Empty(Heard(me).OfType<Battle_BattleCmdSeq.request>());
        _world.Receive(me, order, null);
        _world.Pass(3);
        Assert.Contains(Heard(me).OfType<Battle_BattleCmdSeq.request>().Single().battleSeq!,
            step => step.attackNos!.Contains(Role) && step.skillInfo!.skillType == (long)what);
    }

    /// <summary>Nobody shows their flights, nor sees to them after a defeat.</summary>
    [Theory]
    [InlineData(true, false, true)]
    [InlineData(false, true, true)]
    [InlineData(false, true, false)]
    public void RolesThatNobodyWatchesGoOnAfterAFlightOrADefeat(bool isFast, bool isAway, bool flees)
    {
        const long meadow = 102;
        var me = Newcomer();
        me.Role.map = meadow;
        me.Role.nowPos = new() { x = 10, y = 10 };
        me.Role.autoEncountFlag = true;
        me.Role.fastBattleFlg = isFast;
        (me.Role.isAfk, me.IsAlone) = (isAway, isAway);
        // Gives an absent role an hour to go on, far more than the loops below let pass.
        me.Role.offLineTime = 3600;
        me.Role.battleSetting = new() { isAutoEscape = flees };
        // Whoever flees gets all of this, to live until the flight succeeds. The other rows leave
        // the role and its pet 1 each, so that they lose.
        me.Role.hpMax = 50_000;
        (me.Role.hp, me.Pets[1].hp) = (flees ? 50_000 : 1, 1);
        // Ten foxes at once make the defeat certain for a role with 1 health.
        _world.Wild.Start(me, [.. Enumerable.Repeat(_world.Tables.GetMonsterByID(Fox)!, 10)]);
        // Waits for the end of the fight, but not without limit, so that a fight which hangs fails
        // the test and doesn't block it.
        for (var i = 0; i < 200 && me.Fight != null; i++)
            _world.Pass(1);
        // Back to normal, and still looking for fights. A role that lost this flag would stand
        // still with nobody there to set it again.
        Assert.Equal(((long)RoleStatus.NORMAL, true), (me.Role.status, me.Role.autoEncountFlag));
        if (!isAway)
            return;
        // An absent role has to meet the next wild pets by itself, so no fight is started here.
        for (var i = 0; i < 100 && me.Fight == null; i++)
            _world.Pass(1);
        Assert.NotNull(me.Fight);
    }

    /// <summary>Neither the commands nor the showing are waited for.</summary>
    [Fact]
    public void AFastBattleIsOverSoon()
    {
        var me = Newcomer();
        // The automatic play is off, so a fight that is won anyway shows that the fast one doesn't
        // wait for commands.
        me.Role.isAuto = 0;
        _world.Receive(me, new WaiGua_FastBattleHandle.request { flg = true }, null);
        _world.Wild.Start(me, [_world.Tables.GetMonsterByID(Fox)!]);
        // Sends no Battle_BattlePlayOver at all, which would otherwise tell the server that a turn
        // has been shown.
        for (var i = 0; i < 60; i++)
            _world.Pass(1);
        Assert.Equal((long)EBattleEnd.Win, Assert.Single(Heard(me).OfType<Battle_BattleEnd.request>()).win);
    }

    /// <summary>Whoever chooses no interval speaks at the first, as the window shows.</summary>
    [Theory]
    [InlineData(5, 2500, new[] { "two", "one" }, 500)]
    [InlineData(0, 9000, new[] { "two", "one", "two" }, 6000)]
    public void LinesAreSaidInTurnAndPaidFor(long minutes, long stones, string[] said, long left)
    {
        // The world's clock reads this variable through the lambda, so counting it up below moves
        // the time on. Pass alone does not.
        var now = 1_000_000L;
        _world.Now = () => now;
        var me = Newcomer();
        me.Role.stone = stones;
        // The third line is entered but not in use, and must never be heard.
        foreach (var (text, isUsed) in new[] { ("one", true), ("two", true), ("three", false) })
            _world.Receive(me, new WaiGua_AddAutoTalkToWorldInfo.request { autoTalkInfo = new() { str = text, color = 2, flg = isUsed } },
                null);
        // Moves the second line to the first place, so "two" is said before "one".
        _world.Receive(me, new WaiGua_AutoTalkToWorldInfoChangeIndex.request { beginIndex = 2, toIndex = 1 }, null);
        _world.Receive(me, new WaiGua_AddAutoTalkToWorldInfo.request { talkFlg = true }, null);
        // Without an interval the request is left out altogether, and the server has to use its
        // first one.
        if (minutes > 0)
            _world.Receive(me, new WaiGua_AddAutoTalkToWorldInfo.request { delayTime = minutes }, null);
        // Twenty minutes, with the clock moved by the same 60 seconds that Pass lets go by.
        for (var minute = 0; minute < 20; minute++, now += 60)
            _world.Pass(60);

        var own = Heard(me).OfType<Chat_PushMsg.request>().Where(line => line.roleAttr.rid == me.Role.rid);
        Assert.Equal(said, own.Select(line => line.msg));
        // A line costs 1000. Of 2500 two can be paid, which leaves 500 though time remains; of
        // 9000 three are paid, which leaves 6000, so there the interval sets the limit.
        Assert.Equal(left, me.Role.stone);
    }

    /// <summary>
    /// Makes an entry for each of the four types and gives the points to type 1 alone, so that the
    /// whole plan goes into vitality.
    /// </summary>
    private static Dictionary<long, diyPointListInfo> Plan(long vitality) =>
        new long[] { 1, 2, 3, 4 }.ToDictionary(type => type,
            type => new diyPointListInfo { type = type, sort = type, value = type == 1 ? vitality : 0 });

    /// <summary>Nobody heals those who lack nothing.</summary>
    private static Action<Player> Grazed(Action<Player> more) => p =>
    {
        (p.Role.hp, p.Pets[1].hp) = (p.Role.hp - 1, p.Pets[1].hp - 1);
        // Comes after the scratch, so a case could still set another health.
        more(p);
    };

    /// <summary>
    /// 30 percent of Newcomer's 1000, under the limits of 50 and 60 that the cases use.
    /// </summary>
    private static void HurtRole(Player p) => p.Role.hp = 300;
    /// <summary>Badly, but not so that one blow ends it.</summary>
    private static void HurtPet(Player p) => (p.Pets[1].hp, p.Pets[1].hpMax) = (500, 2000);
    /// <summary>
    /// 15 percent of Newcomer's 200.
    /// </summary>
    private static void Tire(Player p) => p.Role.mp = 30;

    private static void HurtMount(Player p)
    {
        (p.Role.ridePetImage, p.Pets[2].status) = (103001, (long)PetStatus.RIDE);
        // About a tenth of the full health, and at least 1, since the division can give 0: of 245
        // it leaves 1 + 24 = 25.
        p.Pets[2].hp = 1 + p.Pets[2].hpMax / 10;
    }

    /// <summary>
    /// Makes the pet fall early without ending the fight: one health and no defence against the
    /// first blow, and an attack of 1, so that it doesn't beat the enemy first.
    /// </summary>
    private static void Doom(Player p)
    {
        (p.Pets[1].hp, p.Pets[1].agile) = (1, 1);
        (p.Pets[1].physicalAttack, p.Pets[1].physicalDefense) = (1, 0);
    }

    /// <summary>Strong enough for any of the fights, with a rabbit that fights, a fox beside it, and food and drinks in the bag.
    /// A scratch gives whoever heals something to do.</summary>
    private Player Newcomer()
    {
        var me = _world.Create(new() { name = "ann", imageId = 100000 });
        me.Online = true;
        // Lets the fights go on without commands. Tests that want a role to wait set it back to 0.
        me.Role.isAuto = 1;
        me.Role.level = 10;
        me.Role.hp = 999;
        me.Role.hpMax = 1000;
        me.Role.mp = 200;
        me.Role.mpMax = 200;
        // The cases need these two beyond what a new role has. Heal isn't added, as the role knows
        // it from its creation.
        me.Role.skills!.AddRange([new() { skillId = Revive, skillLevel = 1 }, new() { skillId = Meditate, skillLevel = 1 }]);
        me.Role.rideRule = [2];
        // The order counts: the rabbit becomes pet 1, which fights, and the fox pet 2. The
        // settings in all the tests name them by these numbers.
        foreach (var kind in new[] { Rabbit, Fox })
            _world.Pets.Give(me, _world.Tables.GetMonsterByID(kind)!, 10);
        me.Pets[1].hp--;
        me.Pets[1].skills!.Add(new() { skillId = Meditate, skillLevel = 1 });
        // Nine of each, so that no case runs out of them.
        foreach (var item in new[] { 2001, 2004, 2006, 2023 })
            _world.Bag.Give(me, item, 9);
        return me;
    }

    private Seen Fight(Case it, bool isSet)
    {
        var me = Newcomer();
        // Before the requests, so that these meet the prepared player and change what is stored
        // there.
        it.Given?.Invoke(me);
        foreach (var request in isSet ? it.Set : [])
            _world.Receive(me, request, null);
        // Gives the settings that work outside of fights, such as healing, eating or changing the
        // pet, time to act before the fight shows their result.
        _world.Pass(2);
        // Removes what the preparation brought, so that Start and Steps hold messages of this
        // fight alone.
        Heard(me);
        _world.Wild.Start(me, [_world.Tables.GetMonsterByID(it.Enemy)!]);
        // Has to be read right after the start, before the first turn changes anyone's health.
        // First throws if no fight has begun.
        var (start, steps) = (Heard(me).OfType<Battle_BattleRoleInfo.request>().First().battleRoleInfo!, new List<BattleSequence>());
        // Ends early when the fight is over and the role's status is 0 again, so Turns is a limit
        // and not a count.
        for (var turn = 0; turn < it.Turns && me.Role.status != 0; turn++)
        {
            _world.Pass(40);
            steps.AddRange(Heard(me).OfType<Battle_BattleCmdSeq.request>().SelectMany(message => message.battleSeq.OrEmpty()));
            // Tells the server, as a client would, that the turn has been shown, so that the next
            // one can begin.
            _world.Receive(me, new Battle_BattlePlayOver.request(), null);
        }

        return new(me, start, steps);
    }

    /// <summary>What the server has sent since it was asked last.</summary>
    private static List<SprotoTypeBase> Heard(Player player)
    {
        var heard = RuleTests.Heard<SprotoTypeBase>(player);
        // Cleared after reading, so each call gives only what is new and a message is never
        // counted twice.
        player.Packets.Clear();
        return heard;
    }
}
