/*
 * Carries a blow or a cure from the record to the screen. ShowDamageHeal changes the values at
 * once and then runs Show, which puts up the numbers, waits for the last to end, answers the
 * callback and calls MeetFate. The two early displays set _isNumberShown, so that the next
 * ShowDamageHeal can leave out damage already seen. Shares of a protector or a reflected blow go
 * through ShowDamageHeal on the other fighter, with nothing further to pass on.
 */
using System.Text;

namespace Client;

// What a blow takes and a cure gives: first the values, then the numbers, then what becomes of the figure.
public partial class RoleBattleEvent
{
    private const float BetweenNumbers = 0.2f, BeforeMana = 0.3f;

    /// <summary>
    /// The side the last number flew to. It is kept between calls, so the next blow's number takes
    /// the other side.
    /// </summary>
    public PiaoXueType m_xueType;

    // A strike shows its number when it lands, and tells the damage again when it is over.
    private bool _isNumberShown;

    public void ShowDamageHeal(
        long damage, long heal, BattleDamage type, long rideDamage, long rideHeal, bool rideDie, bool crit,
        BuffDotHotCallBack? cb, bool showDamageAction,
        long protectDamage, List<long> protectFlags, int skillCombo, long mpRecover, long spRecover, bool shield,
        long reflexDamage, Node? attacker,
        BuffDotHotCallBack? reflexCb, long attackerRideReflexDamage, bool roleDie, bool attackNoFly,
        bool isRemoteAttack, bool isDefense, int spurt)
    {
        ChangeValues(damage, heal, type, rideDamage, rideHeal, mpRecover, spRecover);
        if (rideDie)
            FallHorse();
        if (showDamageAction && damage > 0)
            OnlyPlayHurt(isDefense);

        // A strike that showed 300 on landing comes here again with showDamageAction false: the
        // values still change, but 300 is not shown twice. The flag is cleared either way and so
        // covers one call only.
        var isTold = _isNumberShown && !showDamageAction;
        _isNumberShown = false;
        var numbers = new List<NewDamageShowInfo>();
        if (!isTold)
            numbers.AddRange(Parts(damage, rideDamage, skillCombo, type is BattleDamage.MPDAMAGE ? "b" : "r", isHeal: false));
        // A cure is never held back by isTold and is not split, as its count is 1.
        numbers.AddRange(Parts(heal, rideHeal, 1, type == BattleDamage.HEAL_MP ? "b" : "g", isHeal: true));
        Run(Show());

        // The protector's own call passes 0 for protection and reflection, which ends the chain
        // after one step. The type is kept, so a blow on mana takes his mana.
        if (protectDamage > 0 && _protector?.Get<RoleBattleEvent>() is { m_Role: not null } protector)
            protector.ShowDamageHeal(protectDamage, 0, type, 0, 0, false, false, null, true, 0, [], 1, 0, 0, false, 0, null, null, 0, false,
                false, isRemoteAttack, false, 0);
        else if (protectDamage > 0)
            CoroutineMgr.Instance.StartCoroutine(EWorkType.Battle,
                ShowNumbers([new() { roleValue = protectDamage, color = "r" }], 0, 0, null));
        if (reflexDamage > 0 && attacker?.Get<RoleBattleEvent>() is { m_Role: not null } struck)
            struck.ShowDamageHeal(reflexDamage, 0, BattleDamage.REFLEX_DAMAGE, attackerRideReflexDamage, 0, false, false, reflexCb, true, 0,
                [], 1, 0, 0, false, 0, null, null, 0, false, attackNoFly, isRemoteAttack, false, 0);

        IEnumerator Show()
        {
            // Waits a frame, so that cb is not called before ShowDamageHeal has returned.
            yield return null;
            // With nothing to show there is no end to wait for, and the callback follows directly.
            var isOver = numbers.Count == 0 && mpRecover <= 0;
            if (!isOver)
                Run(ShowNumbers(numbers, mpRecover, 0, () => isOver = true));
            while (!isOver)
                yield return null;
            cb?.Invoke(Node, cb);
            // The figure may have lost its record while the numbers were up or during cb; cb has
            // been answered by then, and the rest needs the record.
            if (m_Role == null)
                yield break;
            MeetFate();
            // Each condition guards something begun meanwhile: a walk, a reel or another pose is
            // not cut off, and the dead do not stand up.
            if (showDamageAction && Hp > 0 && _move == null && IsHurtBack() && GetAction() is ActionEnum.DAMAGE or ActionEnum.DEFENSE)
                PlayStand(false);                                          // of several that a skill hits, only the first is told to
        }
    }

    public IEnumerator NewShowDamageHealImpl(List<NewDamageShowInfo> infos, long mpRecover, float delay)
    {
        // Set when the method is called, before the steps are run; in ShowDamageHealImpl, an
        // iterator, the flag is set only when its first step runs.
        _isNumberShown = true;
        return ShowNumbers(infos, mpRecover, delay, null);
    }

    public IEnumerator ShowDamageHealImpl(List<StringBuilder> texts, long mpRecover, long spRecover, float delay)
    {
        _isNumberShown = true;
        foreach (var text in texts)
            ShowText(text.ToString(), texts.Count > 1, delay, null);
        if (mpRecover > 0)
            ShowText($"<color=#4FB4F0>+{mpRecover}", false, delay, null);
        yield return null;
    }

    /// <summary>One number after the other, from side to side. The last one's end ends the display.</summary>
    private IEnumerator ShowNumbers(List<NewDamageShowInfo> infos, long mpRecover, float delay, Action? ended)
    {
        if (delay > 0)
            yield return Wait.Seconds(delay);
        // Each entry gives up to two numbers, the fighter's and then the mount's, and zeros drop
        // out: (300, 80) and (0, 50) become 300, 80, 50.
        var numbers = infos.SelectMany(info => new[] { (info.roleValue, info.color), (info.rideValue, info.rideColor) })
            .Where(n => n.Item1 > 0).ToList();
        // Counts the numbers still to end, mana included, and is fixed before the first is shown.
        // An early end therefore cannot close the display while others are to come.
        var open = numbers.Count + (mpRecover > 0 ? 1 : 0);
        if (open == 0)
            ended?.Invoke();

        foreach (var (i, (value, color)) in numbers.Index())
        {
            // Three numbers start at 0, 0.2 and 0.4 seconds after the delay, and mana follows 0.3
            // later, at 0.7.
            if (i > 0)
                yield return Wait.Seconds(BetweenNumbers);
            ShowNumber(value, color);
        }

        if (mpRecover <= 0)
            yield break;
        if (numbers.Count > 0)
            yield return Wait.Seconds(BeforeMana);
        ShowNumber(mpRecover, "b");

        void ShowNumber(long value, string color)
        {
            if (m_Role == null)
                return;
            if (!DataManager.Instance.UseNewBattleDamageShow())
            {
                ShowText($"<color={(color == "g" ? "#3F9A34" : color == "b" ? "#4FB4F0" : "#FF3200")}>{value}",
                    numbers.Count > 1, 0, Ended);
                return;
            }

            var (own, other) = Side == BattleSide.SIDE_UP ? (PiaoXueType.Left, PiaoXueType.Right) : (PiaoXueType.Right, PiaoXueType.Left);
            // The upper side begins on the left and the other on the right, then they alternate.
            m_xueType = m_xueType == own ? other : own;
            BattleRolePoolMange.Instance.GetNewDamageHealGo()?.OnPiaoXue(m_RoleBattleUIGo.Position, value, m_xueType, Ended,
                color.Length == 0 ? "r" : color, true, this);
        }

        void Ended()
        {
            if (--open == 0)
                ended?.Invoke();
        }
    }

    private void ShowText(string text, bool isFloating, float delay, PlayBattleDamageHealCallback? cb) =>
        BattleRolePoolMange.Instance.getDamageHealGo(m_RoleBattlePos)?.ShowNewDamageHeal(text, m_battleDamgeCanva,
            cb, isFloating, delay, this);

    /// <summary>Several blows of one skill show as that many numbers, which add up.</summary>
    private static IEnumerable<NewDamageShowInfo> Parts(long value, long rideValue, int count, string color, bool isHeal)
    {
        if (value <= 0 && rideValue <= 0)
            yield break;
        // No more parts than points: 5 blows for 2 damage show two numbers. Damage to the mount
        // alone still gets one part.
        count = (int)Math.Clamp(count, 1, Math.Max(1, value));
        for (var i = 0; i < count; i++)
        {
            // The last part takes what division leaves over: 100 in 3 blows gives 33, 33 and 34.
            // The mount's whole value goes with it, so it is counted once.
            var isLast = i == count - 1;
            yield return new()
            {
                roleValue = isLast ? value - value / count * i : value / count,
                rideValue = isLast ? rideValue : 0,
                color = color,
                rideColor = color,
                isHeal = isHeal,
            };
        }
    }

    private void ChangeValues(long damage, long heal, BattleDamage type, long rideDamage, long rideHeal, long mpRecover, long spRecover)
    {
        var attr = m_Role.roleAttr;
        // Damage of a type not listed takes nothing from the fighter's own values; the mount's
        // share further down applies whatever the type.
        switch (type)
        {
            case BattleDamage.MPDAMAGE:
                attr.mp = Math.Max(0, attr.mp - damage);
                break;
            case BattleDamage.SPDAMAGE:
                attr.sp = Math.Max(0, attr.sp - damage);
                break;
            case BattleDamage.PHYSICAL or BattleDamage.MAGIC or BattleDamage.DOT_PHYSICAL or BattleDamage.DOT_MAGIC
                or BattleDamage.REFLEX_DAMAGE:
                attr.hp = Math.Max(0, attr.hp - damage);
                break;
        }

        // Only this method's copy of mpRecover grows. The caller's stays as it was, so a mana cure
        // shows once, as the heal number.
        if (type == BattleDamage.HEAL_MP)
            mpRecover += heal;
        else if (type == BattleDamage.HEAL_SP)
            spRecover += heal;
        else
            attr.hp = Up(attr.hp, heal, attr.hpMax);
        attr.mp = Up(attr.mp, mpRecover, attr.mpMax);
        attr.sp = Up(attr.sp, spRecover, attr.spMax);
        // Damage goes before the cure: a mount with 50 that loses 80 and gains 30 ends at 30, not
        // at 0.
        if (m_Role.rideAttr is { } mount)
            mount.hp = Up(Math.Max(0, mount.hp - rideDamage), rideHeal, mount.hpMax);
        roleScreen?.UpdateScreen();

        // Raises up to the limit but never lowers: 95 plus 10 of 100 gives 100, while a value of
        // 120 of 100 stays 120.
        static long Up(long value, long by, long most) => by <= 0 ? value : Math.Max(value, Math.Min(value + by, most));
    }
}
