using static Client.Fighters;

namespace Client;

// Each hit of an attack from afar.
public partial class Volleys
{
    internal void PlayRemotePhysicalEffectOver(DamgeInfo hit)
    {
        Log.Info("PlayRemotePhysicalEffectOver");
        Turn.GiveSignOfLife();
        if (Figure(hit.m_DefenseBattleNo) is not { } defender)
        {
            EndVolley(hit);
            return;
        }

        var (isDefending, isFlying) = (hit.Has(BattleFlag.DEFENSE), hit.Has(BattleFlag.ROLE_FLY));
        var isUnharmed = HitMarks.MarkUnharmed(defender, hit, 0.4f);
        if (isUnharmed)
            Log.Info("PlayRemotePhysicalEffectOver INVINCIBLE");
        if (isFlying)
        {
            defender.PlayHurtBack(null, null, isUnharmed, false, hit, isDefending);
            EndVolley(hit);
        }
        else if (hit.m_isLastRemoteAttack)
        {
            Log.Error("m_isLastRemoteAttack");
            defender.PlayHurtBack(null, Lead(Turn.Returns.RoleHurtBackCallBack), isUnharmed, false, hit, isDefending);
        }

        var isCrit = (hit.m_RideFlag & (long)BattleFlag.CRIT) != 0;
        if (hit.m_Damage > 0 && isCrit)
            MarkCritical(defender);
        if (hit.m_Damage > 0 && hit.Has(BattleFlag.BLOCK))
            defender.PlayBlockImage();
        else if (hit.m_Damage <= 0 && hit.Has(BattleFlag.MISS))
            defender.PlayMiss();

        ShowHit(defender, hit, isCrit, hit.Has(BattleFlag.ROLE_DIE), isDefending);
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

        var isCrit = hit.Has(BattleFlag.CRIT);
        var isUnharmed = HitMarks.MarkUnharmed(defender, hit, 0.4f);
        if (hit.m_Damage >= 1)
        {
            defender.m_bloodEffect.SetActiveEx(true);
            if (isCrit)
                MarkCritical(defender);
        }
        else if (hit.Has(BattleFlag.MISS))
        {
            defender.PlayMiss();
        }
        else if (hit.Has(BattleFlag.BLOCK))
        {
            defender.PlayBlockImage();
        }

        if (hit.m_isLastRemoteAttack)
            defender.PlayHurtBack(null, Lead(Turn.Returns.RoleHurtBackCallBack), isUnharmed, false, hit, hit.Has(BattleFlag.DEFENSE));
        ShowHit(defender, hit, isCrit, roleDie: false, isDefending: false);
    }

    internal void PhysicalRemoteActionOver(Node? attackGo, List<Node> targets, DamgeInfo? hit) => FigureOf(attackGo)?.PlayStand(false);

    private void EndVolley(DamgeInfo hit)
    {
        if (hit.m_isLastRemote)
            NextSeq();
    }

    private static void ShowHit(RoleBattleEvent defender, DamgeInfo hit, bool isCrit, bool roleDie, bool isDefending)
    {
        HitMarks.ShowPlain(
            defender, hit.m_Damage, hit.m_Heal, (BattleDamage)(int)hit.m_DamageType, hit.m_RideDamage, hit.m_RideHeal, isCrit, null, true,
            (hit.m_RideFlag & (long)BattleFlag.ROLE_DIE) != 0, roleDie, isRemoteAttack: true, isDefending);
        if (hit.m_AfterBuffInfo != null && (hit.m_Damage > 0 || hit.m_Heal > 0 || hit.Has(BattleFlag.INVINCIBLE)))
            HitMarks.DealAfterBuff(hit);
    }

    private static void MarkCritical(RoleBattleEvent defender) =>
        defender.SetSelfEffect(HitMarks.CriticalHitEffect, BattleEffectType.FRONT, new(0, 0.1f, 0), null, null,
            isOverDelete: true, isRepeat: true, RoleImageType.ATTACKEFFECT);
}
