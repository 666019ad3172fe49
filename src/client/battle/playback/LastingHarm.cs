/*
 * Shows the collected damage and healing over time on the figures together, then ends the step.
 * PlayAllDotHot empties the scene's list, starts the numbers and counts those still open; their
 * callbacks count down and let the figure stand or die.
 */
using static Client.Fighters;

namespace Client;

/// <summary>Poison and blessings, shown together after the last step of a turn.</summary>
public class LastingHarm(BattleSeqEvent turn) : TurnPart(turn)
{
    private const float LongestShown = 4;

    /// <summary>
    /// Narrows the hit's long values to int, so they are expected to fit.
    /// </summary>
    internal static DotHotInfo Of(DamgeInfo hit) => new()
    {
        battleNo = (int)hit.m_DefenseBattleNo,
        damgeType = (int)hit.m_DamageType,
        damge = (int)hit.m_Damage,
        heal = (int)hit.m_Heal,
        flag = (BattleFlag)(int)hit.m_Flag,
        newFlag = hit.m_NewFlag,
        rideDamage = (int)hit.m_RideDamage,
        rideHeal = (int)hit.m_RideHeal,
    };

    internal IEnumerator PlayAllDotHot()
    {
        // The step is remembered so that the wait can notice when the turn has moved on.
        var (scene, step, open) = (BattleScene.Instance, Step, 0);
        List<DotHotInfo> all = [.. scene.m_DotHotList];
        scene.m_DotHotList.Clear();
        foreach (var entry in all)
        {
            if (Figure(entry.battleNo) is not { } figure)
                continue;
            // Counted before the number starts, so that a callback fired at once still balances.
            open++;
            var isCrit = entry.newFlag.Contains((long)BattleFlag.CRIT) || entry.flag.HasFlag(BattleFlag.CRIT);
            HitMarks.ShowPlain(figure, entry.damge, entry.heal, (BattleDamage)entry.damgeType, entry.rideDamage, entry.rideHeal, isCrit,
                (go, _) =>
                {
                    open--;
                    StandOrDie(go);
                }, entry.damge > 0);
            if (figure.m_Role.roleAttr.hp < 1)
                figure.SetOverDie();
            if (entry.heal > 0 || entry.rideHeal > 0)
                Sound.PlayImpl(SoundEnum.HEAL);
        }

        // The next commands or the end of the battle would cover the numbers. A fighter who has gone never reports his.
        for (var end = Clock.Now + LongestShown; open > 0 && step == Step && Clock.Now < end;)
            yield return null;
        // If another step has begun meanwhile, calling NextSeq would cut that one short.
        if (step == Step)
            NextSeq();
    }

    private static void StandOrDie(Node? go)
    {
        if (FigureOf(go) is not { } figure)
            return;
        if (figure.m_Role.roleAttr.hp < 1)
            figure.SetOverDie();
        else
            figure.PlayStand(false);
    }
}
