/*
 * Flattens the actions of a turn into the queue from which BattleSeqEvent takes its steps.
 * Dispatch goes depth first: passives that precede an action are queued before it, the action
 * follows as one step with its hits, and the actions those hits set off come next, through
 * Dispatch again. The queue, m_BattleAttackSeq of BattleScene, is only appended to here, so steps
 * already waiting in it stay in front.
 */
using static SprotoType.Battle_BattleCmdSeq.request;

namespace Client;

/// <summary>Turns what the server says of a turn, a tree in which one action triggers
/// others, into steps in the order in which they are shown.</summary>
public class BattleSeqDispatch : SingletonTemplate<BattleSeqDispatch>
{
    public void Dispatch(List<BattleSequence> list)
    {
        foreach (var sequence in list)
        {
            // Reactions are gathered over the whole action, so its hits are shown together before
            // anybody reacts. If A hits two defenders, the first answering with B and C and the
            // second with D, the queue becomes A, B, C, D; if B sets off E, it becomes A, B, E, C,
            // D.
            var followUps = new List<BattleSequence>();
            // An action without skillInfo gets a blank one, so that players of the step such as
            // Charges.Attack can read m_SkillInfo without a null test.
            var step = new AttackSeqInfo { m_AttackBattleNos = sequence.attackNos.OrEmpty(), m_SkillInfo = sequence.skillInfo ?? new() };
            if (sequence.skillInfo?.beforePassiveSkillSeq is { } before)
                Dispatch(UnPackPassiveSkillData(before));

            foreach (var group in sequence.damageInfos.OrEmpty())
            {
                var protectors = group.protectDamages.OrEmpty();
                foreach (var (i, hit) in group.defenseDamages.OrEmpty().Index())
                {
                    // A protector belongs to the hit with the same index. A shorter list gives
                    // null for the rest, and an entry with battleNo 0 counts as nobody protecting,
                    // so the indexes must stay aligned.
                    var protector = protectors.ElementAtOrDefault(i);
                    step.m_AttackDamageInfo.Add(new()
                    {
                        m_DefenseDamageInfo = SetDamageInfo(hit),
                        m_ProtectDamageInfo = protector is { battleNo: not 0 } ? SetDamageInfo(protector) : null,
                    });
                    followUps.AddRange(UnPackPassiveSkillData(hit.spurtSkillSeq));
                    followUps.AddRange(UnPackPassiveSkillData(hit.beatBackSkillSeq is { } back ? [back] : null));
                    followUps.AddRange(UnPackPassiveSkillData(hit.afterPassiveSkillSeq));
                    followUps.AddRange(UnPackPassiveSkillData(protector?.afterPassiveSkillSeq));
                }
            }

            BattleScene.Instance.m_BattleAttackSeq.Enqueue(step);
            // The recursion ends at an action without reactions, since an empty list queues
            // nothing.
            Dispatch(followUps);
        }
    }

    /// <summary>
    /// A missing list gives an empty one, and passives that carry no action are dropped.
    /// </summary>
    private static List<BattleSequence> UnPackPassiveSkillData(List<BattlePassiveSeq>? list) =>
        [.. list.OrEmpty().Select(UnPackPassiveOne).OfType<BattleSequence>()];

    private static BattleSequence? UnPackPassiveOne(BattlePassiveSeq passive) => passive.passiveSkillBinary;

    // Fields that are absent read as zero, false or none: copying them says the same as leaving them out.
    private static DamgeInfo SetDamageInfo(BattleDamageInfo hit) => new()
    {
        m_DefenseBattleNo = hit.battleNo,
        m_Damage = hit.damage,
        m_DamageType = hit.damageType,
        m_ReflexDamage = hit.reflexDamage,
        m_Flag = hit.flag,
        m_NewFlag = hit.newFlag.OrEmpty(),
        m_Heal = hit.heal,
        m_MpRecover = hit.mpRecover,
        m_SpRecover = hit.spRecover,
        m_RideDamage = hit.rideDamage,
        m_RideHeal = hit.rideHeal,
        m_RideFlag = hit.rideFlag,
        m_StealFlag = hit.stealInfo != null,
        m_StealHp = hit.stealInfo?.stealHp ?? 0,
        m_StealMp = hit.stealInfo?.stealMp ?? 0,
        m_StealCrit = hit.stealInfo?.stealCrit ?? false,
        m_StealRideHp = hit.stealInfo?.stealRideHp ?? 0,
        m_ShieldAbsorb = Math.Max(0, hit.shieldAbsorb),
        m_AfterBuffInfo = hit.afterBuff,
        m_MonsterCallInfo = hit.monsterCallInfo,
        m_AllEventInfos = hit.allEventInfos,
        m_RoleCallInfo = hit.roleCallInfo,
        m_EquipItemId = hit.equipItemId,
        m_AttackNoReflexDamage = hit.attackNoRideReflexDamage,
        m_AttackNoRideFlag = hit.attackNoRideFlag,
        m_AttackNoFlag = hit.attackNoFlyFlg,
        m_ProtectRoleStatus = hit.protectRoleStatus,
        m_SelfRever = hit.selfRever,
        m_isProtected = hit.isProtected,
        m_BeatBackDamge = hit.beatBackDamge,
        m_BeatBackDie = hit.beatBackDie,
        m_BeatBackFly = hit.beatBackFly,
        m_BeatBackFlg = hit.beatBackFlg,
        m_BeatBackRideDamge = hit.beatBackRideDamge,
        m_BeatBackRideDie = hit.beatBackRideDie,
        m_defRoleBuff = hit.defRoleBuff,
        m_livePetToBagFlg = hit.livePetToBagFlg,
        m_hitPetDieToBagFlg = hit.hitPetDieToBagFlg,
    };
}
