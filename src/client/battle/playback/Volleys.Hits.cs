/*
 * Handles the moment a shot from Volleys lands: it marks the outcome, makes the defender reel, and
 * shows numbers and buffs. Two flags set before the flight steer it: m_isLastRemoteAttack lets the
 * defender reel, m_isLastRemote marks the hit that ends the volley. The step goes on either
 * through the callback of the reeling or, where there is none, through EndVolley.
 */
using static Client.Fighters;

namespace Client;

// Each hit of an attack from afar.
public partial class Volleys
{
    internal void PlayRemotePhysicalEffectOver(DamgeInfo hit)
    {
        Log.Info("PlayRemotePhysicalEffectOver");
        Turn.GiveSignOfLife();
        // A defender who is gone can't reel, so the last hit must end the step without him.
        if (Figure(hit.m_DefenseBattleNo) is not { } defender)
        {
            EndVolley(hit);
            return;
        }

        var (isDefending, isFlying) = (hit.Has(BattleFlag.DEFENSE), hit.Has(BattleFlag.ROLE_FLY));
        var staysThere = MarkOutcome(defender, hit);
        // One who is sent flying gets no callback with his reeling, so EndVolley leads on for him.
        // For others only their last hit makes them reel, and Returns takes over from there;
        // earlier hits show just their outcome and numbers.
        if (isFlying)
        {
            defender.PlayHurtBack(null, null, staysThere, false, hit, isDefending);
            EndVolley(hit);
        }
        else if (hit.m_isLastRemoteAttack)
        {
            Log.Remark("m_isLastRemoteAttack");
            defender.PlayHurtBack(null, Lead(Turn.Returns.RoleHurtBackCallBack), staysThere, false, hit, isDefending);
        }

        ShowHit(defender, hit, hit.Has(BattleFlag.ROLE_DIE), isDefending);
        // Flying goes before dying: a defender with both flags flies off, and SetOverDie is not
        // called here.
        if (isFlying)
        {
            defender.PlayFly(true, null);
        }
        else if (hit.Has(BattleFlag.ROLE_DIE))
        {
            Log.Info("SetOverDie");
            defender.SetOverDie();
        }
    }

    /// <summary>
    /// Differs from the physical landing in that it neither lets the defender fly nor handles his
    /// death; roleDie is passed as false.
    /// </summary>
    internal void PlayRemoteWaponEffectOver(DamgeInfo hit)
    {
        Log.Info("PlayRemoteWaponEffectOver");
        Turn.GiveSignOfLife();
        if (Figure(hit.m_DefenseBattleNo) is not { } defender)
        {
            if (hit.m_isLastRemote)
                Log.Error("PlayRemoteWaponEffectOver !BattleScene.Instance.m_battleRoleGo.ContainsKey(defenseNo) ");
            EndVolley(hit);
            return;
        }

        var staysThere = MarkOutcome(defender, hit);
        // Only a hit that does damage switches this node on; Volleys also uses it as the point to
        // aim at.
        if (hit.m_Damage >= 1)
            defender.m_bloodEffect.SetActiveEx(true);
        if (hit.m_isLastRemoteAttack)
            defender.PlayHurtBack(null, Lead(Turn.Returns.RoleHurtBackCallBack), staysThere, false, hit, hit.Has(BattleFlag.DEFENSE));
        ShowHit(defender, hit, roleDie: false, hit.Has(BattleFlag.DEFENSE));
    }

    /// <summary>
    /// Only brings the attacker back to standing. The step is led on by the hits, not by the end of
    /// his swing.
    /// </summary>
    internal void PhysicalRemoteActionOver(Node? attackGo, List<Node> targets, DamgeInfo? hit) => FigureOf(attackGo)?.PlayStand(false);

    /// <summary>
    /// Of three hits only the third carries m_isLastRemote, so calling this for the first two does
    /// nothing.
    /// </summary>
    private void EndVolley(DamgeInfo hit)
    {
        if (hit.m_isLastRemote)
            NextSeq();
    }

    /// <summary>How the shot has gone. Whoever it doesn't harm stays where he stands.</summary>
    private static bool MarkOutcome(RoleBattleEvent defender, DamgeInfo hit)
    {
        // One outcome is shown at most: a miss or dodge before a block, a block before a guard.
        // The critical effect is separate and needs real damage.
        var isMissed = hit.Has(BattleFlag.MISS) || hit.Has(BattleFlag.DODGE);
        if (isMissed)
            defender.PlayMiss();
        else if (hit.Has(BattleFlag.BLOCK))
            defender.PlayBlockImage();
        else if (hit.Has(BattleFlag.DEFENSE))
            defender.PlayGuard();
        if (hit.m_Damage > 0 && hit.Has(BattleFlag.CRIT))
            defender.SetSelfEffect(HitMarks.CriticalHitEffect, BattleEffectType.FRONT, new(0, 0.1f, 0), null, null,
                isOverDelete: true, isRepeat: true, RoleImageType.ATTACKEFFECT);
        // MarkUnharmed has to stand first: it also marks the figure, and after a true isMissed the
        // || would skip it.
        return HitMarks.MarkUnharmed(defender, hit, 0.4f) || isMissed;
    }

    /// <summary>
    /// The mount's death is read from its own bit mask, m_RideFlag, apart from the rider's flags.
    /// </summary>
    private void ShowHit(RoleBattleEvent defender, DamgeInfo hit, bool roleDie, bool isDefending)
    {
        HitMarks.ShowPlain(
            defender, hit.m_Damage, hit.m_Heal, (BattleDamage)(int)hit.m_DamageType, hit.m_RideDamage, hit.m_RideHeal,
            hit.Has(BattleFlag.CRIT), null, true, (hit.m_RideFlag & (long)BattleFlag.ROLE_DIE) != 0, roleDie, isRemoteAttack: true,
            isDefending);
        // -1 stands in for the attacker's number when no step is being played any more.
        HitMarks.ShowCovers(Figure(Step?.m_AttackBattleNos.FirstOrDefault() ?? -1), defender, hit);
        // Buffs follow a hit that did damage, healed or met an invincible defender; a plain miss
        // with 0 and 0 brings none.
        if (hit.m_AfterBuffInfo != null && (hit.m_Damage > 0 || hit.m_Heal > 0 || hit.Has(BattleFlag.INVINCIBLE)))
            HitMarks.DealAfterBuff(hit);
    }
}
