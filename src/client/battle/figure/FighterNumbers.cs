using System.Text;

namespace Client;

/// <summary>What a blow or a cure does to a fighter and its mount.</summary>
public sealed class FighterHarm
{
    public BattleDamage Type;
    public long Damage, Heal, RideDamage, RideHeal, Mana, Power;
    public int Hits = 1;
    public bool IsRideDead, Hurts, IsDefending;
    public Action? Ended;
}

/// <summary>What a blow takes and a cure gives: first the values, then the numbers, then what becomes of the fighter.</summary>
public class FighterNumbers(RoleBattleEvent figure) : FighterPart(figure)
{
    private const float BetweenNumbers = 0.2f, BeforeMana = 0.3f, RowHeight = 0.45f;

    /// <summary>A strike shows its number when it lands, and tells the damage again when it is over.</summary>
    private bool _isTold;

    /// <summary>The way that the last number goes, as long as it can be seen.</summary>
    public PiaoXueType Way;

    public void Show(FighterHarm harm)
    {
        ChangeValues(harm);
        if (harm.IsRideDead)
            Figure.FallHorse();
        if (Role.isBattleDie && Record.hp > 0)
            Figure.Pose.Stand();                                           // gets up as soon as its life comes back
        if (harm is { Hurts: true, Damage: > 0 })
            Figure.Hits.Flinch(harm.IsDefending);

        var numbers = new List<NewDamageShowInfo>();
        if (harm.Hurts || !_isTold)
            numbers.AddRange(Parts(harm.Damage, harm.RideDamage, harm.Hits, harm.Type == BattleDamage.MPDAMAGE ? "b" : "r", isHeal: false));
        numbers.AddRange(Parts(harm.Heal, harm.RideHeal, 1, harm.Type == BattleDamage.HEAL_MP ? "b" : "g", isHeal: true));
        _isTold = false;
        Figure.Run(Steps());

        IEnumerator Steps()
        {
            yield return null;
            var isOver = numbers.Count == 0 && harm.Mana <= 0;
            if (!isOver)
                Figure.Run(OneByOne(numbers, harm.Mana, 0, () => isOver = true));
            while (!isOver || numbers.Count == 0 && IsBound && Figure.Icon.IsShown)
                yield return null;                                         // who is missed is read before the next one acts
            harm.Ended?.Invoke();
            if (!IsBound)
                yield break;
            Figure.Fate.Meet();
            var isHeld = Figure.Moves.IsMoving || Figure.Hits.IsReeling || !harm.Hurts || Record.hp <= 0;
            if (!isHeld && Figure.Pose.Now is ActionEnum.DAMAGE or ActionEnum.DEFENSE)
                Figure.Pose.Stand();                                       // of several that a skill hits, only the first is told to
        }
    }

    /// <summary>Numbers of a strike that is still under way.</summary>
    public IEnumerator ShowEarly(List<NewDamageShowInfo> infos, long mana, float delay)
    {
        _isTold = true;
        return OneByOne(infos, mana, delay, null);
    }

    public IEnumerator ShowEarly(List<StringBuilder> texts, long mana, float delay)
    {
        _isTold = true;
        foreach (var text in texts)
            ShowText(text.ToString(), texts.Count > 1, delay, null);
        if (mana > 0)
            ShowText($"<color=#4FB4F0>+{mana}", false, delay, null);
        yield return null;
    }

    /// <summary>One number after the other, from side to side, two in a row. The last one's end ends the display.</summary>
    public IEnumerator OneByOne(List<NewDamageShowInfo> infos, long mana, float delay, Action? ended)
    {
        if (delay > 0)
            yield return Wait.Seconds(delay);
        var numbers = infos.SelectMany(info => new[] { (info.roleValue, info.color), (info.rideValue, info.rideColor) })
            .Where(((long Value, string) n) => n.Value > 0).ToList();
        var open = numbers.Count + (mana > 0 ? 1 : 0);
        if (open == 0)
            ended?.Invoke();

        var place = IsBound ? Figure.m_RoleBattleUIGo.Position : default;  // a blow throws him back meanwhile
        foreach (var (i, (value, color)) in numbers.Index())
        {
            if (i > 0)
                yield return Wait.Seconds(BetweenNumbers);
            ShowNumber(value, color, At(i), numbers.Count > 1, Ended);
        }

        if (mana <= 0)
            yield break;
        if (numbers.Count > 0)
            yield return Wait.Seconds(BeforeMana);
        ShowNumber(mana, "b", At(numbers.Count), numbers.Count > 1, Ended);

        Vector3 At(int before) => place + new Vector3(0, before / 2 * RowHeight, 0);

        void Ended()
        {
            if (--open == 0)
                ended?.Invoke();
        }
    }

    public void Clear() => (Way, _isTold) = (PiaoXueType.None, false);

    private void ShowNumber(long value, string color, Vector3 place, bool isOneOfMany, PlayBattleDamageHealCallback ended)
    {
        if (!IsBound)
            return;
        if (!DataManager.Instance.UseNewBattleDamageShow())
        {
            ShowText($"<color={(color == "g" ? "#3F9A34" : color == "b" ? "#4FB4F0" : "#FF3200")}>{value}", isOneOfMany, 0, ended);
            return;
        }

        var (own, other) = Side == BattleSide.SIDE_UP ? (PiaoXueType.Left, PiaoXueType.Right) : (PiaoXueType.Right, PiaoXueType.Left);
        Way = Way == own ? other : own;
        BattleRolePoolMange.Instance.GetNewDamageHealGo()?.OnPiaoXue(
            place, value, Way, ended, color.Length == 0 ? "r" : color, true, Figure);
    }

    private void ShowText(string text, bool isFloating, float delay, PlayBattleDamageHealCallback? cb)
    {
        var number = BattleRolePoolMange.Instance.getDamageHealGo(Spot);
        number?.ShowNewDamageHeal(text, Figure.m_battleDamgeCanva, cb, isFloating, delay, Figure);
    }

    /// <summary>Several blows of one skill show as that many numbers, which add up.</summary>
    private static IEnumerable<NewDamageShowInfo> Parts(long value, long rideValue, int count, string color, bool isHeal)
    {
        if (value <= 0 && rideValue <= 0)
            yield break;
        count = (int)Math.Clamp(count, 1, Math.Max(1, value));
        for (var i = 0; i < count; i++)
        {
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

    private void ChangeValues(FighterHarm harm)
    {
        var attr = Record;
        switch (harm.Type)
        {
            case BattleDamage.MPDAMAGE:
                attr.mp = Math.Max(0, attr.mp - harm.Damage);
                break;
            case BattleDamage.SPDAMAGE:
                attr.sp = Math.Max(0, attr.sp - harm.Damage);
                break;
            case BattleDamage.PHYSICAL or BattleDamage.MAGIC or BattleDamage.REFLEX_DAMAGE:
            case BattleDamage.DOT_PHYSICAL or BattleDamage.DOT_MAGIC:
                attr.hp = Math.Max(0, attr.hp - harm.Damage);
                break;
        }

        if (harm.Type is not (BattleDamage.HEAL_MP or BattleDamage.HEAL_SP))
            attr.hp = Up(attr.hp, harm.Heal, attr.hpMax);
        attr.mp = Up(attr.mp, harm.Mana + (harm.Type == BattleDamage.HEAL_MP ? harm.Heal : 0), attr.mpMax);
        attr.sp = Up(attr.sp, harm.Power + (harm.Type == BattleDamage.HEAL_SP ? harm.Heal : 0), attr.spMax);
        if (Role.rideAttr is { } mount)
            mount.hp = Up(Math.Max(0, mount.hp - harm.RideDamage), harm.RideHeal, mount.hpMax);
        Figure.roleScreen?.UpdateScreen();

        static long Up(long value, long by, long most) => by <= 0 ? value : Math.Max(value, Math.Min(value + by, most));
    }
}
