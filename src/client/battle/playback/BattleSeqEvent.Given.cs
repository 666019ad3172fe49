/*
 * Asks or updates several fighters at once, and tells whether a hit carries a given flag.
 */
using static Client.Fighters;

namespace Client;

// Names that the game gives to the playback, whatever part of it does the work.
public partial class BattleSeqEvent
{
    /// <summary>
    /// A side without figures counts as back, because All is true for an empty sequence; an
    /// attacker then doesn't wait for it.
    /// </summary>
    public bool checkSideIsAllMoveBack(long position) => SideOf(position).All(f => f.IsMoveBack());
    public bool checkSideIsAllHurtBack(long position) => SideOf(position).All(f => f.IsHurtBack());
    public void RefreshRoleBuffStatus(bool newTurnRefresh) => ForEach(f => f.SubRoleBuffTurn(newTurnRefresh));
    public void ShowHp(bool show) => ForEach(f => f.ShowHp(show));

    public bool IsExistFlagByDamageInfo(BattleFlag checkFlag, long battleNo, DamgeInfo? damageInfo)
    {
        var hit = damageInfo
            ?? m_CurAttackSeqInfo?.m_AttackDamageInfo.Find(d => d.m_DefenseDamageInfo.m_DefenseBattleNo == battleNo)?.m_DefenseDamageInfo;
        // False when there is no hit, or when the one passed in belongs to another fighter.
        return hit?.m_DefenseBattleNo == battleNo && hit.Has(checkFlag);
    }
}
