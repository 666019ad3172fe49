/*
 * Turns the record of a hit into what the player sees: numbers, effects, poses and the marks that
 * decide whether a fighter dies, flies off or returns to the bag. A blow passes through twice:
 * ShowDefenseHurtEffect plays the contact, then Returns calls ShowDamageHeal for the numbers and
 * uses its answer to choose how the turn goes on. Magic gets its poses from ShowDamageHeal itself.
 * The static helpers serve the other parts of the turn, which need numbers or marks without the
 * rest. Hits is read but not shortened here; Returns removes what has been dealt with.
 */
using System.Text;
using static Client.Fighters;

namespace Client;

/// <summary>What a blow or a skill does to its defenders, as numbers and marks.</summary>
public class HitMarks(BattleSeqEvent turn) : TurnPart(turn)
{
    /// <summary>
    /// DefaultHitEffect also stands for "no special effect chosen": ShowBlow replaces only this
    /// value by the critical or guarded one.
    /// </summary>
    internal const int DefaultHitEffect = 160000, CriticalHitEffect = 200221;
    private const int GuardedHitEffect = 160001, InvincibleMark = 160006, AbsorbMark = 160007;
    internal static readonly int[] OfBlows = [DefaultHitEffect, GuardedHitEffect, CriticalHitEffect];
    private const string LostLine = "<color=#FF3200>{0}";

    /// <summary>
    /// Judged by damage and reflected damage of at least 1, so a pure heal is Nothing. Returns goes
    /// on at once after Nothing, waits for the reflex callback after Reflection, and plays the
    /// defender's recoil after the other two.
    /// </summary>
    internal enum Shown { Nothing, Both, Damage, Reflection }

    /// <summary>Shows the damage of all defenders, or of one. Answers with what the last of them took.</summary>
    internal Shown ShowDamageHeal(Node? attackGo, long? target, BuffDotHotCallBack? cb, bool showDamageAction, bool isMagic,
        BuffDotHotCallBack? reflexCb)
    {
        // Neither callback is used on this way out. Returns takes the answer Nothing as its cue to
        // continue by itself.
        if (FigureOf(attackGo) is not { } attacker || Step == null)
            return Shown.Nothing;

        // Thorns hurt whoever leads the strike, not a companion or a copy that lands it. Where nothing else hurts, the step waits for
        // the striker.
        var leader = Figure(Step.m_AttackBattleNos.FirstOrDefault(-1))?.Node ?? attackGo;
        var combo = StepSkill?.skillCombo ?? 1;
        var (stolenHp, stolenMp, stolenRideHp, isStealCrit, isHealed) = (0L, 0L, 0L, false, false);
        // Also tells whether a defender has been shown yet: cb goes only to the first one, so that
        // several defenders don't continue the turn several times.
        DamgeInfo? last = null;
        // Works on a copy, because callbacks can lead to CheckAttackIsBack, which removes hits,
        // and a list must not change while it is enumerated.
        foreach (var entry in Hits.Where(d => target == null || d.m_DefenseDamageInfo.m_DefenseBattleNo == target).ToList())
        {
            var hit = entry.m_DefenseDamageInfo;
            if (Figure(hit.m_DefenseBattleNo) is not { } defender)
                continue;
            MarkFate(attacker, defender, hit);
            // Theft is summed over the defenders and shown once on the attacker after the loop: 30
            // and 20 HP stolen from two defenders appear as one heal of 50.
            if (hit.m_StealFlag)
            {
                stolenHp += hit.m_StealHp;
                stolenMp += hit.m_StealMp;
                stolenRideHp += hit.m_StealRideHp;
                isStealCrit |= hit.m_StealCrit;
            }

            defender.RefreshShieldAbsorb((int)hit.m_ShieldAbsorb);
            // The reflex callback is passed only if the hit itself does no damage. With damage 0
            // and reflection 40 the answer is Reflection, and RoleReflexCallback carries on; with
            // damage 25 and reflection 40 it is Both, and the recoil carries on instead.
            defender.ShowDamageHeal(
                hit.m_Damage, hit.m_Heal, (BattleDamage)(int)hit.m_DamageType, hit.m_RideDamage, hit.m_RideHeal,
                (hit.m_RideFlag & (long)BattleFlag.ROLE_DIE) != 0,
                hit.Has(BattleFlag.CRIT), last == null ? cb : null, showDamageAction, entry.m_ProtectDamageInfo?.m_Damage ?? 0,
                entry.m_ProtectDamageInfo?.m_NewFlag ?? [], combo,
                hit.m_MpRecover, hit.m_SpRecover, hit.Has(BattleFlag.SHIELD), hit.m_ReflexDamage, hit.m_Damage < 1 ? attackGo : leader,
                hit.m_Damage < 1 ? reflexCb : null, hit.m_AttackNoReflexDamage,
                roleDie: false, (hit.m_AttackNoFlag & (long)BattleFlag.ROLE_FLY) != 0, isMagic, hit.Has(BattleFlag.DEFENSE), spurt: 0);
            // For blows the pose has already been chosen by ShowDefenseHurtEffect.
            if (isMagic)
                ShowMagicOutcome(defender, hit);
            if (hit.m_AfterBuffInfo != null)
                DealAfterBuff(hit);
            if (hit.Has(BattleFlag.FALLHORSE))
                defender.FallHorse();
            isHealed |= hit.m_Heal > 0 || hit.m_RideHeal > 0;
            last = hit;
            // A defender may be listed more than once. Only the first entry is shown, matching
            // CheckAttackIsBack, which takes off one entry at a time.
            if (target != null)
                break;
        }

        // HP has precedence: with 50 HP and 20 MP stolen, only the 50 appear, as HEAL_HP. MP is
        // shown when no HP was stolen.
        if (stolenHp > 0 || stolenMp >= 1)
        {
            ShowPlain(attacker, 0, stolenHp > 0 ? stolenHp : stolenMp, stolenHp > 0 ? BattleDamage.HEAL_HP : BattleDamage.HEAL_MP, 0,
                stolenRideHp, isStealCrit, null, false, isRemoteAttack: isMagic);
            isHealed = true;
        }

        // Played once after the loop, however many were healed.
        if (isHealed)
            Sound.PlayImpl(SoundEnum.HEAL);
        // Only the last defender shown counts: damage of 120 and then 0, without reflection, gives
        // Nothing. If no defender was found, both comparisons with null are false, which gives
        // Nothing too.
        return (last?.m_Damage >= 1, last?.m_ReflexDamage >= 1) switch
        {
            (true, true) => Shown.Both,
            (true, false) => Shown.Damage,
            (false, true) => Shown.Reflection,
            _ => Shown.Nothing,
        };
    }

    /// <summary>Numbers without anything that a blow brings with it.</summary>
    internal static void ShowPlain(
        RoleBattleEvent figure, long damage, long heal, BattleDamage type, long rideDamage, long rideHeal, bool crit,
        BuffDotHotCallBack? cb, bool showDamageAction,
        bool rideDie = false, bool roleDie = false, bool isRemoteAttack = false, bool isDefense = false, int spurt = 0) =>
        figure.ShowDamageHeal(
            damage, heal, type, rideDamage, rideHeal, rideDie, crit, cb, showDamageAction, 0, [], 1, 0, 0, false, 0, null, null, 0, roleDie,
            false, isRemoteAttack, isDefense, spurt);

    /// <summary>What a hit leaves of a shield, and what thorns give back for it.</summary>
    internal static void ShowCovers(RoleBattleEvent? attacker, RoleBattleEvent defender, DamgeInfo hit)
    {
        // Refreshed even when the attacker is gone; only the reflected damage needs someone to
        // show it on.
        defender.RefreshShieldAbsorb((int)hit.m_ShieldAbsorb);
        if (attacker != null && hit.m_ReflexDamage > 0)
            ShowPlain(attacker, hit.m_ReflexDamage, 0, BattleDamage.REFLEX_DAMAGE, hit.m_AttackNoReflexDamage, 0, crit: false, cb: null,
                showDamageAction: true);
    }

    /// <summary>What becomes of both once their numbers have been shown.</summary>
    private static void MarkFate(RoleBattleEvent attacker, RoleBattleEvent defender, DamgeInfo hit)
    {
        // These flags belong to the attacker, who can fall to thorns. Death wins over flying off,
        // while the mount below is judged separately from its rider.
        if ((hit.m_AttackNoFlag & (long)BattleFlag.ROLE_DIE) != 0)
            attacker.SetOverDie();
        else if ((hit.m_AttackNoFlag & (long)BattleFlag.ROLE_FLY) != 0)
            attacker.SetOverReflexFly();
        if ((hit.m_AttackNoRideFlag & (long)BattleFlag.ROLE_DIE) != 0)
            attacker.FallHorse();

        // The dead pet's flag is tested first, so a hit carrying both flags is treated as a death.
        if (hit.m_hitPetDieToBagFlg)
        {
            Log.Info("尸体回宠物栏");
            defender.SetDieOverToBag();
        }
        else if (hit.m_livePetToBagFlg)
        {
            Log.Info("宠物回宠物栏");
            defender.SetOverToBag();
        }
    }

    private static void ShowMagicOutcome(RoleBattleEvent defender, DamgeInfo hit)
    {
        // The first match wins: a guarded hit that kills marks the death and plays no guard.
        if (hit.Has(BattleFlag.ROLE_DIE))
            defender.SetOverDie();
        else if (hit.Has(BattleFlag.ROLE_FLY))
            defender.SetOverFly();
        else if (hit.Has(BattleFlag.MAGIC_DODGE) || hit.Has(BattleFlag.DODGE))
            defender.PlayMiss();
        else if (hit.Has(BattleFlag.BLOCK))
            defender.PlayBlockImage();
        else if (hit.Has(BattleFlag.DEFENSE))
            defender.PlayGuard();
    }

    /// <summary>The moment of a blow: marks, the defender's pose, and the number that belongs to it.</summary>
    internal void ShowDefenseHurtEffect(Node attackGo, List<Node> defenders, int effect, BattleEffectType effectType,
        bool isMoveFall, DamgeInfo? hit)
    {
        foreach (var defender in defenders.Select(FigureOf).OfType<RoleBattleEvent>())
        {
            var place = defender.m_RoleBattlePos;
            // One blow can strike several defenders, so each is shown by its own hit, and the hit
            // passed in serves only those without one.
            var own = Hits.Find(d => d.m_DefenseDamageInfo.m_DefenseBattleNo == place)?.m_DefenseDamageInfo ?? hit;
            defender.ChangeDir();
            if (own == null)
                continue;
            // Flags are tested in order of precedence, and an invincible defender shows only that
            // mark even if DODGE is set as well. Only the last branch plays a hit effect and lets
            // the defender reel.
            if (own.Has(BattleFlag.INVINCIBLE))
            {
                Mark(defender, InvincibleMark, effectType, 0.4f);
                Log.Info($"isInvincible:{true}#defenseNo:{place}");
            }
            else if (own.Has(BattleFlag.DODGE))
            {
                // True only for the first defender of the blow.
                defender.PlayDodge(defender.Node == defenders[0]);
            }
            else if (own.Has(BattleFlag.PHYSICAL_ABSORB))
            {
                Mark(defender, AbsorbMark, effectType, 0.2f);
            }
            else if (own.Has(BattleFlag.MISS))
            {
                defender.PlayMiss();
            }
            else
            {
                ShowBlow(defender, own, effect < 1 ? DefaultHitEffect : effect, effectType);
                // A reflected blow still shows its effect, but the defender does not reel.
                if (!own.Has(BattleFlag.PHYSICAL_REFLEX))
                    Reel(defender, own, isMoveFall);
            }
        }
    }

    private static void ShowBlow(RoleBattleEvent defender, DamgeInfo hit, int effect, BattleEffectType type)
    {
        // An effect chosen by the skill is left alone. For the default, 160000 becomes 200221 on a
        // critical hit and 160001 on a guarded one, and critical wins if both flags are set. With
        // the new damage display a critical hit shows "crit" in place of the effect.
        if (effect == DefaultHitEffect && hit.Has(BattleFlag.CRIT))
        {
            if (DataManager.Instance.UseNewBattleDamageShow())
            {
                defender.SetDamageEffect("crit", false);
                return;
            }

            effect = CriticalHitEffect;
        }
        else if (effect == DefaultHitEffect && hit.Has(BattleFlag.DEFENSE))
        {
            effect = GuardedHitEffect;
        }

        defender.SetSelfEffect(effect, type, new(0, 0.1f, 0), null, null, isOverDelete: false, isRepeat: true, RoleImageType.ATTACKEFFECT);
    }

    private static void Reel(RoleBattleEvent defender, DamgeInfo hit, bool isMoveFall)
    {
        var isDefending = hit.Has(BattleFlag.DEFENSE);
        // Without a fall only the pose is played, and no number is shown here.
        if (!isMoveFall)
        {
            defender.OnlyPlayHurt(isDefending);
            return;
        }

        defender.MoveFall(1, false, 1);
        defender.PlayHurt(null, isDefending, 0, hit.Has(BattleFlag.BLOCK));
        // Nothing was lost by rider or mount, so there is no number to show.
        if (hit.m_Damage <= 0 && hit.m_RideDamage <= 0)
            return;
        if (DataManager.Instance.UseNewBattleDamageShow())
            Run(defender.NewShowDamageHealImpl([LostNow(hit.m_Damage, hit.m_RideDamage)], 0, 0));
        else
            Run(defender.ShowDamageHealImpl(LostAsText(hit.m_Damage, hit.m_RideDamage), 0, 0,
                hit.Has(BattleFlag.FLY) || hit.Has(BattleFlag.DIE) ? 0.8f : 0));
    }

    /// <summary>
    /// Sets value and colour only for what was really lost: (120, 0) fills the rider's pair and
    /// leaves the mount's at its defaults.
    /// </summary>
    internal static NewDamageShowInfo LostNow(long damage, long rideDamage)
    {
        var lost = new NewDamageShowInfo();
        if (damage > 0)
            (lost.roleValue, lost.color) = (damage, "r");
        if (rideDamage > 0)
            (lost.rideValue, lost.rideColor) = (rideDamage, "r");
        return lost;
    }

    /// <summary>
    /// The rider's line is written even for 0, the mount's only above 0: (120, 30) gives two lines
    /// in one builder, (120, 0) a single line.
    /// </summary>
    internal static List<StringBuilder> LostAsText(long damage, long rideDamage)
    {
        var text = new StringBuilder().AppendFormat(null, LostLine, damage);
        if (rideDamage > 0)
            text.Append('\n').AppendFormat(null, LostLine, rideDamage);
        return [text];
    }

    internal static void DealAfterBuff(DamgeInfo hit)
    {
        foreach (var entry in hit.m_AfterBuffInfo.OrEmpty()
            .Where(e => e is { miss: false, buffInfo: not null } && e.battleNo == hit.m_DefenseBattleNo))
        {
            Figure(entry.battleNo)?.DealBuff(entry.buffInfo!);
            Log.Remark("DealAfterBuff");
        }

        // Cleared so that a second call for the same hit, from ShowDamageHeal or
        // RoleReflexCallback, does not apply the buffs again.
        hit.m_AfterBuffInfo = null;
    }

    /// <summary>A mark on someone whom the blow cannot hurt.</summary>
    internal static bool MarkUnharmed(RoleBattleEvent defender, DamgeInfo hit, float height)
    {
        // Absorption decides the mark if both flags are set. False means nothing was marked and
        // the caller has to show the hit itself.
        var isAbsorbed = hit.Has(BattleFlag.PHYSICAL_ABSORB);
        if (!isAbsorbed && !hit.Has(BattleFlag.INVINCIBLE))
            return false;
        Mark(defender, isAbsorbed ? AbsorbMark : InvincibleMark, BattleEffectType.FRONT, height);
        return true;
    }

    private static void Mark(RoleBattleEvent defender, int effectId, BattleEffectType type, float height) =>
        defender.SetSelfEffect(effectId, type, new(0, height, 0), null, null, isOverDelete: true, isRepeat: false, RoleImageType.EFFECT);
}
