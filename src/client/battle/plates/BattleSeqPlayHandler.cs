/*
 * Applies one attack step to the field. PlayBattleSeq calls freshBattleInfo only if the first
 * attacker stands there, with -1 for an empty list, so m_CurAttackSeqInfo has to be filled before.
 * freshBattleInfo hands on the skill, then gives each struck fighter still present its
 * m_SelfRever.
 */
namespace Client;

/// <summary>Brings the state of the field in line with a step.</summary>
public class BattleSeqPlayHandler : SingletonTemplate<BattleSeqPlayHandler>
{
    public AttackSeqInfo m_CurAttackSeqInfo = new();

    public IEnumerator PlayBattleSeq()
    {
        if (BattleScene.Instance.m_battleRoleGo.ContainsKey(m_CurAttackSeqInfo.m_AttackBattleNos.DefaultIfEmpty(-1).First()))
            freshBattleInfo();
        yield return null;
    }

    public void freshBattleInfo()
    {
        StepStarts.CopyField(m_CurAttackSeqInfo.m_SkillInfo);
        foreach (var hit in m_CurAttackSeqInfo.m_AttackDamageInfo.Select(damage => damage.m_DefenseDamageInfo))
        {
            if (BattleScene.Instance.m_battleRoleGo.GetValueOrDefault(hit.m_DefenseBattleNo)?.Get<RoleBattleEvent>()
                is { m_Role: not null } figure)
                figure.SendRever(hit.m_SelfRever);
        }
    }
}
