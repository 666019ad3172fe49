/*
 * Shows the places for roles on the account, with each role's state, and lets the player switch,
 * command, create or buy a place. SwitchRoleWindow asks the server for the roles on opening and
 * then again by a scheduler, and keeps the answers in _infos, _open and _most. ShowAll turns these
 * into RoleSlot rows, and UISwitchRoleItemScreen draws each as taken, free or locked. Clicks in a
 * cell send requests or open other windows; the window redraws when the answers come. Three small
 * classes run the same logic on different templates.
 */
namespace Client;

public class UISwitchRoleCtrl : UICtrlBase
{
    public ReuseLayout reuseLayout;
    public ButtonBase btnFastTeam;
    public Label txtCount;
}

public class UISwitchRoleItemCtrl : UISubCtrlBase
{
    public Node role, create, locked;
    public ButtonBase btnCreate, btnUnlock, btnSwitch, btnCmd, btnPetCmd, btnAuto;
    public Image imgHead, imgCurrent, imgManual, imgAuto, imgEarth, imgWater, imgFire, imgWind;
    public Label txtName, txtLevel, txtTeam, txtState, txtCmd, txtPetCmd, txtAttack, txtDefense, txtHp, txtAgile, txtPrice;
}

/// <summary>
/// If the table row is missing, the comparison with true fails and UISwitchRoleScreen is opened.
/// </summary>
public static class SwitchRoleWindows
{
    /// <summary>The one of the plain game, as its tables have it.</summary>
    public static void OpenUsual() => GameUIManager.Instance.OpenUI(
        Common.m_Configs.GetUiManagerByID("wgFunctionOpen")?.showFlg == true ? typeof(UINewSwitchRoleScreen)
            : typeof(UISwitchRoleScreen), null, isAsycLoad: true);
}

/// <summary>All roles of the account: what they do, what they do by themselves in battle, and which of them is shown.</summary>
public abstract class SwitchRoleWindow(string template) : Screen<UISwitchRoleCtrl>(template)
{
    /// <summary>
    /// Kept by role id, so the answer to a single change can replace one entry without fetching the
    /// rest.
    /// </summary>
    private readonly Dictionary<long, RoleSwitchInfo> _infos = [];
    private Rows<RoleSlot> _slots;
    /// <summary>
    /// How many places are opened, and how many there can be. Both are 0 until the first full
    /// answer, and then no slots are shown.
    /// </summary>
    private long _open, _most;

    protected override void Open()
    {
        Now.On(m_Ctrl.btnFastTeam.Clicked, () => GameUIManager.Instance.OpenUI<UIFastTeamScreen>(isAsycLoad: true));
        Now.On(EventManager.OnCreateRoleSuccess, _ => AskForRoles());
        // What the others do is told to nobody else.
        Now.Own(Scheduler.Get(m_Ctrl, -1, 1, AskForRoles).StartScheduler());
        Now.AnswerOfAnyRole<Role_SwitchRoleGetInfo.response>(answer =>
        {
            // An answer to a request for one role, or an empty one, must not replace the full
            // list, so the old one stays.
            if (Common.dispatchRequest is Role_SwitchRoleGetInfo.request { getAll: false } || answer.cmdInfo is not { Count: > 0 } roles)
                return;
            // Cleared first, so that a role missing from the new answer goes from the window too.
            _infos.Clear();
            foreach (var role in roles.Values)
                _infos[role.rid] = role;
            (_open, _most) = (answer.canCreateNum, answer.maxCreateNum);
            ShowAll();
        });
        Now.AnswerOfAnyRole<Role_SwitchRoleMange.response>(answer =>
        {
            // The changed role must be among the records sent; otherwise the window is left as it
            // is.
            if (answer.cmdInfo?.GetValueOrDefault(answer.changeRid) is not { } changed)
                return;
            _infos[changed.rid] = changed;
            ShowAll();
        });
        Now.Answer<NewRole_UnlockCreateRoleNum.response>(answer =>
        {
            _open = answer.canCreateNum;
            ShowAll();
        });
        // Must exist before ShowAll, which fills it. Rows are known by their place and not by
        // their role.
        _slots = new(Now, m_Ctrl.reuseLayout, typeof(UISwitchRoleItemScreen), slot => slot.Index);
        ShowAll();
        AskForRoles();
    }

    /// <summary>
    /// Goes out on StandingLine: the shown role if its line stands, else another logged-in one, or
    /// 0 when every line is lost.
    /// </summary>
    private static void AskForRoles() => ClientSendProtocolMsg.SendSwitchRoleGetInfo(true, 0, StandingLine);

    /// <summary>Whoever has lost the line of the role that is shown wants to turn to another, whose line stands.</summary>
    internal static long StandingLine => Role.hadLoginRid.Keys
        .OrderBy(rid => rid != Role.realCurLoginRid).FirstOrDefault(rid => !Common.m_ThreadPoolMgr.IsLost(rid));

    private void ShowAll()
    {
        m_Ctrl.txtCount.Text = _most > 0 ? $"{_infos.Count} / {_open}" : "";
        // Roles are sorted by pos and then closed up, so a gap in pos leaves no empty place
        // between them. With 2 roles, 4 places open and 6 at most, slots 0 and 1 are taken, 2 and
        // 3 free, 4 and 5 locked.
        var roles = _infos.Values.OrderBy(role => role.pos).ToList();
        _slots.Show([.. Enumerable.Range(0, (int)_most).Select(i => new RoleSlot(i, i < roles.Count ? roles[i] : null, _open))],
            stay: true);
    }
}

public class UISwitchRoleScreen() : SwitchRoleWindow(UIConst.UISwitchRole);
public class UINewSwitchRoleScreen() : SwitchRoleWindow(UIConst.UINewSwitchRole);
public class UIQieHuanRoleScreen() : SwitchRoleWindow(UIConst.UIQieHuanRole);

/// <summary>A place for a role: taken, free, or still to be bought, as the account has opened so and so many.</summary>
public sealed record RoleSlot(int Index, RoleSwitchInfo? Role, long Open);

public class UISwitchRoleItemScreen : Cell<UISwitchRoleItemCtrl, RoleSlot>
{
    private const string Calm = "#4f7a3a", Busy = "#c4641a", Off = "#7a5c3c";

    protected override void Fill()
    {
        // Index counts from 0 and Open is a number of places: with 4 open, index 3 is open and
        // index 4 is not.
        var isOpen = Row.Index < Row.Open;
        // Just one of the three nodes is active. A role comes before the question of openness, so
        // it is shown even in a place beyond those opened.
        m_Ctrl.role.Active = Row.Role != null;
        m_Ctrl.create.Active = Row.Role == null && isOpen;
        m_Ctrl.locked.Active = Row.Role == null && !isOpen;
        Now.On(m_Ctrl.btnCreate.Clicked, () => GameUIManager.Instance.OpenUI<UICreateRoleScreen>(isAsycLoad: true));
        Now.On(m_Ctrl.btnUnlock.Clicked, Unlock);
        // The price table counts places from 1, hence the index plus one. A place without a price,
        // or with price 0, shows no text.
        if (Row.Role is { } role)
            Show(role);
        else
            m_Ctrl.txtPrice.Text = PriceOf(Row.Index + 1) is { currencyValue: > 0 } price ? $"{price.currencyValue}" : "";
    }

    /// <summary>None when nothing is asked for this place.</summary>
    private static familyBattleReward? PriceOf(long place) =>
        Common.m_Configs.GetConfig().newUnlockRoleFeed.Find(price => price.itemNum == place);

    /// <summary>
    /// Also used by the cells of the fast team window. An unknown status reads as being without a
    /// team.
    /// </summary>
    internal static TextId PlaceInTeam(RoleSwitchInfo role) => (TeamStatus)role.teamStatus switch
    {
        TeamStatus.LEADER => TextId.TeamLeader,
        TeamStatus.MEMBER => TextId.InTeam,
        _ => TextId.WithoutTeam,
    };

    private void Show(RoleSwitchInfo role)
    {
        var isCurrent = role.rid == Role.realCurLoginRid;
        m_Ctrl.txtName.Text = StringUtil.TypedName(role.name);
        m_Ctrl.txtLevel.Text = $"Lv:{role.level}";
        m_Ctrl.imgHead.Sprite = UITool.GetHeadSprite(role.headId);
        m_Ctrl.imgCurrent.SetActiveEx(isCurrent);
        m_Ctrl.btnSwitch.SetActiveEx(!isCurrent);
        // The four values are taken as parts of 100: 40 fills 0.4 of the bar.
        foreach (var (bar, value) in new[]
        {
            (m_Ctrl.imgEarth, role.earth), (m_Ctrl.imgWater, role.water), (m_Ctrl.imgFire, role.fire), (m_Ctrl.imgWind, role.wind),
        })
            (bar.Mode, bar.Fill) = (ImageMode.FillX, value / 100f);
        (m_Ctrl.txtAttack.Text, m_Ctrl.txtDefense.Text) = ($"{role.physicalAttack}", $"{role.physicalDefense}");
        (m_Ctrl.txtHp.Text, m_Ctrl.txtAgile.Text) = ($"{role.hpMax}", $"{role.agile}");
        // The colour goes by the bare number and the word by PlaceInTeam, so a new status has to
        // be added in both.
        m_Ctrl.txtTeam.Text = Coloured(role.teamStatus switch { 1 => Busy, 2 => Calm, _ => Off }, PlaceInTeam(role));
        // An offline role gets two words, idle and offline. Any status not named here reads as
        // idle.
        m_Ctrl.txtState.Text = (RoleStatus)role.status switch
        {
            RoleStatus.BATTLE => Coloured(Busy, TextId.InBattle),
            RoleStatus.TRANS => Coloured(Off, TextId.Trading),
            RoleStatus.OFFLINE => $"{Coloured(Off, TextId.Idle)} {Coloured(Off, TextId.Offline)}",
            _ => Coloured(Calm, TextId.Idle),
        };
        m_Ctrl.txtCmd.Text = Text(TextId.RoleCommand, StandingCommand.NameOf(role.autoCmd, role.autoCmdArg, role.roleSkills));
        // A petIndex below 1 means that no pet is out. The pet button below makes the same test,
        // so the label and the click agree.
        m_Ctrl.txtPetCmd.Text = role.petIndex < 1 ? Text(TextId.NoPetInBattle)
            : Text(TextId.PetCommand, StandingCommand.OfPet(role.petAutoCmdType, role.petAutoCmdArg, role.petSkills).Name);
        m_Ctrl.imgManual.SetActiveEx(role.isAuto != 1);
        m_Ctrl.imgAuto.SetActiveEx(role.isAuto == 1);

        Now.On(m_Ctrl.btnSwitch.Clicked, () => SwitchRole.To(role.rid));
        m_Ctrl.btnAuto.Node.Subject = role.rid;                            // it says what holds now: each click turns it
        // Nothing is redrawn here: the server's answer replaces the record and shows the rows
        // again. A role that isn't logged in only gets a tip.
        Now.On(m_Ctrl.btnAuto.Clicked, () =>
        {
            if (Role.hadLoginRid.ContainsKey(role.rid))
                ClientSendProtocolMsg.SendSwitchRoleMange(role.rid, ClientSendProtocolMsg.ERoleAction.Auto, 0, 0, 0,
                    SwitchRoleWindow.StandingLine);
            else
                Tip(TextId.RoleNotLoggedIn);
        });
        Now.On(m_Ctrl.btnCmd.Clicked, () => Choose(role, isPet: false));
        Now.On(m_Ctrl.btnPetCmd.Clicked, () =>
        {
            if (role.petIndex < 1)
                Tip(TextId.NoPetSentOut);
            else
                Choose(role, isPet: true);
        });
    }

    private static string Coloured(string color, TextId text) => $"<color={color}>{Text(text)}</color>";

    private static void Choose(RoleSwitchInfo role, bool isPet) =>
        GameUIManager.Instance.OpenUI<UISwitchSelectSkillScreen>(new UISwitchSelectSkillScreenParam(role, isPet), isAsycLoad: true);

    private void Unlock()
    {
        // Nothing is left to buy once the opened places reach the highest place in the price
        // table; without a table nothing is sent either.
        if (Common.m_Configs.GetConfig().newUnlockRoleFeed is not { Count: > 0 } prices || Row.Open >= prices.Max(price => price.itemNum))
            return;
        // A place without a price row yields the default amount 0, so it is opened without a
        // question.
        if (Price().Amount <= 0)
        {
            ClientSendProtocolMsg.SendUnlockCreateRoleNum(ShownRid);
            return;
        }

        // Text and price go in as functions, so each reckons from Row.Open when it is called. With
        // 4 places open, the price looked up is that of place 5.
        AskToPay(() => Text(TextId.AskToOpenRolePlace, StringUtil.CurrecyToString([Price()])), Price, ShownRid,
            () => ClientSendProtocolMsg.SendUnlockCreateRoleNum(ShownRid));

        (ECurrecyType Money, long Amount) Price() =>
            PriceOf(Row.Open + 1) is { } price ? ((ECurrecyType)price.currencyType, price.currencyValue) : default;
    }
}
