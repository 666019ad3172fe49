/*
 * Shows a role's VIP level, its progress, and the privileges and rewards of a level the player can
 * leaf to. ShowRole reads the role's data, updates the digits, the bar and the daily gift, and
 * calls ShowLevel for the part that depends on showVIP. Turn changes showVIP and calls ShowLevel
 * alone. A role without VIP data is at level 0, but its display starts at level 1.
 */
namespace Client;

public class UIVIPCtrl : UICtrlBase
{
    public ButtonBase sponsor, active, get, nextVIP, UPVIP;
    public Label tips, progress, getText, privilege;
    public Image next1, next2, Fill;
    public List<Node> Items = [];
    public ReuseLayout award;
    public Node noGet;
}

/// <summary>The VIP level of a role, and what each level brings.</summary>
public class UIVIPScreen() : Screen<UIVIPCtrl>(UIConst.UIVIP)
{
    /// <summary>The level of the role, and the one that is shown.</summary>
    private long m_NowVipLevel, showVIP;

    /// <summary>Whether the gift of the day waits.</summary>
    internal static bool IsDue(RoleAttr role) => role.vip is { level: > 0 } vip && vip.date != Today;

    /// <summary>
    /// A day of the month by the server's clock, the form in which vip.date and active.day are
    /// compared.
    /// </summary>
    private static int Today => TimeUtil.UnixTimeToDateTime(Role.serverTime).Day;

    /// <summary>The level after the role's own. The last one stays.</summary>
    private long Next => Math.Clamp(m_NowVipLevel + 1, 1, Math.Max(1, Common.m_Configs.Vip.Count));

    /// <summary>The shown level while the role has yet to reach it, or else the next one.</summary>
    private long Aim => Math.Max(showVIP, Next);

    private long Exp => Shown.roleAttr.vip?.exp ?? 0;

    protected override void Open()
    {
        Now.On(m_Ctrl.get.Clicked, () => ClientSendProtocolMsg.SendGetVipReward(ShownRid));
        // The value of activity is read from row 1, whatever level is shown.
        Now.On(m_Ctrl.active.Clicked, () => Note(Text(TextId.VipExperienceHelp, Row(1)?.setup.act ?? 0)));
        Now.On(m_Ctrl.sponsor.Clicked, () => PayWindows.Lead(Now));
        Now.On(m_Ctrl.nextVIP.Clicked, () => Turn(1));
        Now.On(m_Ctrl.UPVIP.Clicked, () => Turn(-1));
        Now.OnShown(EventManager.OnRoleInfo, ShowRole);

        // Reports activity when the day on record isn't today; with no record, or a day of 0,
        // nothing is sent.
        if (Shown.roleAttr.active is { day: > 0 } day && day.day != Today)
            ClientSendProtocolMsg.SendRoleActive(Today, ShownRid);
        showVIP = Math.Max(1, Shown.roleAttr.vip?.level ?? 0);
        ShowRole();
    }

    /// <summary>The lowest level stands for none.</summary>
    private static VipDefine? Row(long level) => Common.m_Configs.GetVipByID(Math.Max(1, level));

    /// <summary>
    /// A level without a row counts as needing 99,999,999.
    /// </summary>
    private static long NeedOf(long level) => Row(level)?.need.needExp ?? 99_999_999;

    /// <summary>
    /// Has no limits of its own: ShowLevel hides the button that would lead below the role's level
    /// or beyond the last one.
    /// </summary>
    private void Turn(int levels)
    {
        showVIP += levels;
        ShowLevel();
    }

    private void ShowRole()
    {
        m_NowVipLevel = Shown.roleAttr.vip?.level ?? 0;
        // Never turns back: a role that rises from 3 to 4 while 3 is shown moves on to 4, while a
        // player who looks at 6 stays there.
        showVIP = Math.Max(showVIP, m_NowVipLevel);
        ShowLevel();
        // One image for each digit: level 12 uses vip_1 and vip_2, while level 7 uses vip_7 and
        // hides the second image.
        var digits = $"{m_NowVipLevel}";
        foreach (var (i, place) in new[] { m_Ctrl.next1, m_Ctrl.next2 }.Index())
        {
            place.SetActiveEx(i < digits.Length);
            place.Sprite = i < digits.Length ? UITool.GetNumberSprite($"vip_{digits[i]}") : null;
            place.NativeSize();
        }

        var needed = NeedOf(Next);
        // Experience beyond the need isn't shown, so 1,200 of 1,000 reads 1000/1000.
        m_Ctrl.progress.Text = $"{Math.Min(Exp, needed)}/{needed}";
        // A need of 0 would divide by zero, so the bar is left empty then.
        m_Ctrl.Fill.Fill = needed > 0 ? Math.Clamp((float)Exp / needed, 0, 1) : 0;
        // Without VIP data this is true, but ShowLevel hides the button from a role at level 0.
        m_Ctrl.get.Interactable = Shown.roleAttr.vip?.date != Today;
        m_Ctrl.getText.Text = Text(m_Ctrl.get.Interactable ? TextId.Take : TextId.TakenAlready);
    }

    private void ShowLevel()
    {
        var level = Math.Max(1, showVIP);
        // Missing rounds up to whole units of money: with a need of 1,000, experience of 250 and
        // 100 for each unit, (750 + 99) / 100 gives 8. An rmb of 0 gives 0.
        m_Ctrl.tips.Text = Text(TextId.UntilNextVip, Missing(), Aim);
        // Aim equals the role's level once the last one is reached, and the hint goes away.
        m_Ctrl.tips.SetActiveEx(m_NowVipLevel < Aim);
        m_Ctrl.nextVIP.SetActiveEx(showVIP < Common.m_Configs.Vip.Count);
        // For a role at level 3 in a table of 10, this button is hidden at 3 and the other one at
        // 10.
        m_Ctrl.UPVIP.SetActiveEx(Math.Max(1, m_NowVipLevel) < showVIP);
        m_Ctrl.privilege.Text = Text(TextId.VipPrivileges, level);
        // Only the rewards of the role's own level can be taken.
        m_Ctrl.get.SetActiveEx(m_NowVipLevel == level);
        m_Ctrl.noGet.Active = m_NowVipLevel != level;
        if (Row(level) is not { } row)
            return;
        // Rides with a vipLevel of 0 are not tied to a level and are left out; the others count
        // from their level upwards.
        var mounts = string.Join("、", Common.m_Configs.Ride.Where(mount => mount.vipLevel > 0 && mount.vipLevel <= level)
            .Select(mount => DataManager.Instance.GetRideShowName(mount.ID)));
        // Texts and lines are paired by position, so Items must be in this order. An empty text
        // hides its line.
        foreach (var (line, text) in m_Ctrl.Items.Zip([
            row.vipPower.damgeProtect > 0 ? Text(TextId.DamageTakenLess, row.vipPower.damgeProtect) : "",
            row.vipPower.damgeAdd > 0 ? Text(TextId.DamageDoneMore, row.vipPower.damgeAdd) : "",
            mounts != "" ? Text(TextId.RidesWithVip, mounts) : "",
        ]))
        {
            line.Active = text != "";
            line.Find("DR")!.Get<Label>()!.Text = text;
        }

        // Three rewards in cells 100 wide with a space of 10 make the view 330 wide.
        if (m_Ctrl.award.scrollRect?.Node.Box is { } view)                 // keeps a short row in the middle
            view.SizeDelta = view.SizeDelta with { X = row.reward.Count * (m_Ctrl.award.cellSize.X + m_Ctrl.award.space) };
        m_Ctrl.award.Show<UICommonItemScreen>(row.reward.Count, (cell, i) => cell.UpdateVIPItem(row.reward[i]));
    }

    /// <summary>What must be topped up for the next level.</summary>
    private long Missing() =>
        Row(1) is not { } first ? 999_999_999 : first.setup.rmb == 0 ? 0 : (NeedOf(Aim) - Exp + first.setup.rmb - 1) / first.setup.rmb;
}
