/*
 * Takes a copy of the attacker from the role pool for each hit that still has a defender, and
 * sends it there. The copies are entered in m_AttackBackDic, which is emptied first. Only the
 * first copy's arrival leads on to the strike, through RoleMoveOverCallBack; the others just stand
 * in front.
 */
using static Client.Fighters;

namespace Client;

// A skill with which an attacker strikes everybody at once: a copy of it runs to each defender.
public partial class Charges
{
    private const int CopyPlaces = 1000;

    internal void GroupAttackHandle(Node attackGo, SkillDefine skill)
    {
        var (attacker, logic) = (FigureOf(attackGo)!, Singleton<BattleLogic>.Instance);
        var place = attacker.m_RoleBattlePos;
        m_AttackBackDic.Clear();
        // Must come before the copies are made: the loop relies on each defender having a node.
        Hits.RemoveAll(d => Figure(d.m_DefenseDamageInfo.m_DefenseBattleNo) == null);
        if (Hits.Count == 0)
        {
            NextSeq();
            return;
        }

        foreach (var (i, hit) in Hits.Index().ToList())
        {
            var defenseNo = hit.m_DefenseDamageInfo.m_DefenseBattleNo;
            Log.Info(" 群公 defenseNo:" + defenseNo);
            // Keys of different places don't overlap below 1000 hits: place 3 uses 4000, 4001 and
            // so on, place 4 starts at 5000.
            var copy = BattleRolePoolMange.Instance.getRoleBattleGo(place * CopyPlaces + CopyPlaces + i);
            copy.Node.SetParent(GameObjectMgr.BattleRoleGoRoot);
            var image =
                skill.groupPhysicalImage is { Count: > 0 } images ? images[Rng.Int(0, images.Count)] : attacker.m_Role.roleAttr.imageId;
            copy.Init(place, clone: true, isInitPos: true, callBattlePos: -1, image);
            m_AttackBackDic[copy.Node] = Go(defenseNo)!;
            var to = logic.GetBattleMoveToPos(place, defenseNo);
            copy.MoveTo(to.X, to.Y, to.Z, 2, Lead(i == 0 ? RoleMoveOverCallBack : AttackGroupRoleMoveOverCallBack), Go(defenseNo),
                moveOverDelete: false, changeDir: true, changeAction: true);
        }
    }

    private IEnumerator AttackGroupRoleMoveOverCallBack(Node? copy, Node? defenseGo)
    {
        FigureOf(copy)?.SetHighestOrderLayer1();
        FigureOf(copy)?.PlayStand(false);
        yield break;
    }
}
