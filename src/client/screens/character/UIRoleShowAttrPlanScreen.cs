/*
 * Runs the row of places in which a role's point or element plans are kept. Show turns the
 * server's state numbers into a mode per place, and a click then buys, fills or opens the place
 * according to that mode. The click itself leaves the mode alone; it changes when the server's
 * answer reaches Take, which each place hears and filters by its index. The mode lives in the
 * place's parameter, so drawing and clicking read the same value.
 */
namespace Client;

public enum EUIRoleShowAttrPlanMode { Lock, Add, Used, Del }

public record UIRoleShowAttrPlanScreenParam(
    UIRoleAttributeOrPointPlanType type, EUIRoleShowAttrPlanMode mode, RoleAttr.pointSaveInfo? pointSaveInfo, int index, Role role)
        : RoleParameter(role)
{
    /// <summary>
    /// A field in place of the record's read-only property, because UpdateScreen overwrites it when
    /// a place is bought, filled or emptied.
    /// </summary>
    public EUIRoleShowAttrPlanMode mode = mode;

    /// <summary>Whether the player has moved points that he hasn't confirmed.</summary>
    public Func<bool>? IsPending { get; init; }
}

public class UIRoleShowAttrPlanCtrl : UISubCtrlBase { public ButtonBase btn; public Label txtName; public Image imgLock, imgAdd; }

/// <summary>A place for a plan: to be bought, free, or with a plan in it.</summary>
public partial class UIRoleShowAttrPlanScreen : Page<UIRoleShowAttrPlanCtrl, UIRoleShowAttrPlanScreenParam>
{
    private const int PriceSize = 24;

    /// <summary>Until the server has told of a role's places, they are neither locked nor free.</summary>
    public static void Forget(List<UIRoleShowAttrPlanCtrl> places)
    {
        // A place's parameter carries its role, so one left over from the former role would still
        // act for that role's rid.
        foreach (var place in places)
        {
            place.Free();
            foreach (var mark in new Component[] { place.imgLock, place.imgAdd, place.txtName })
                mark.SetActiveEx(false);
        }
    }

    /// <summary>Whoever applies a plan wants what it says, even if the role has it already, and not what he has moved since.</summary>
    public static bool IsApplied(long action) => action == (long)ClientSendProtocolMsg.EPointSaveAction.Export;

    /// <summary>Fills a row of places by what the server says of each.</summary>
    public static void Show(List<UIRoleShowAttrPlanCtrl> places, List<long>? states, UIRoleAttributeOrPointPlanType type, Role role,
        Func<bool> isPending)
    {
        for (var i = 0; i < places.Count; i++)
        {
            // A missing list, or one shorter than the row, yields 0 and thus a locked place:
            // states 4, 2 for three places give Used, Add, Lock.
            var mode = states.OrEmpty().ElementAtOrDefault(i) switch
            {
                2 or 3 => EUIRoleShowAttrPlanMode.Add,
                4 => EUIRoleShowAttrPlanMode.Used,
                _ => EUIRoleShowAttrPlanMode.Lock,
            };
            places[i].Use<UIRoleShowAttrPlanScreen>(new UIRoleShowAttrPlanScreenParam(type, mode, null, i, role) { IsPending = isPending });
        }
    }

    protected override void Open()
    {
        if (m_Param is not { } place)
            return;
        Now.On(m_Ctrl.btn.Clicked, OnClickBtn);
        // Point and element plans have their own answers, and a place listens for those of its own
        // type; the index alone could not tell them apart.
        if (place.type == UIRoleAttributeOrPointPlanType.Point)
            Now.Answer<Role_RolePointSave.response>(answer => Take(answer.action, answer.addIndex));
        else
            Now.Answer<Role_RoleAttributePlanSave.response>(answer => Take(answer.action, answer.addIndex));
        Now.On(EventManager.OnRoleInfo, rid => { if (rid == place.role.roleAttr.rid) Light(); });
        UpdateScreen(place.type, place.mode);
        Light();
    }

    /// <summary>Plans are for roles that have come far.</summary>
    private void Light()
    {
        // The same test as in OnClickBtn, so a grey place is one whose click yields only a tip.
        // OnRoleInfo runs it again, as the role may have grown since.
        var isTooYoung = !NetDataManager.Instance.IsMaxLev(m_Param!.role.roleAttr.rid);
        m_Ctrl.imgLock.Node.SetGrey(isTooYoung);
        m_Ctrl.imgAdd.Node.SetGrey(isTooYoung);
    }

    public void UpdateScreen(UIRoleAttributeOrPointPlanType type, EUIRoleShowAttrPlanMode mode)
    {
        if (m_Param is not { } place || type != place.type)
            return;
        place.mode = mode;
        m_Ctrl.txtName.Text = $"{place.index + 1}";
        m_Ctrl.imgLock.SetActiveEx(mode == EUIRoleShowAttrPlanMode.Lock);
        m_Ctrl.imgAdd.SetActiveEx(mode == EUIRoleShowAttrPlanMode.Add);
        m_Ctrl.txtName.SetActiveEx(mode == EUIRoleShowAttrPlanMode.Used);
    }

    private void OnClickBtn()
    {
        var place = m_Param!;
        var (rid, price) = (place.role.roleAttr.rid, Common.m_Configs.GetConfig().rolePointSaveCost);
        // Checked before the mode, so a role that is too young can neither buy, fill nor open a
        // place.
        if (!NetDataManager.Instance.IsMaxLev(rid))
        {
            Tip(TextId.RoleNeedsFiveRebirths);
            return;
        }

        switch (place.mode)
        {
            case EUIRoleShowAttrPlanMode.Lock:
                AskToPay(Text(place.type == UIRoleAttributeOrPointPlanType.Attribute ? TextId.AskToUnlockElementPlan
                    : TextId.AskToUnlockPointPlan, StringUtil.CurrecyToString(ECurrecyType.Diamond, price, PriceSize)!),
                    ECurrecyType.Diamond, price, rid, () => Send(place, rid, ClientSendProtocolMsg.EPointSaveAction.Unlock),
                    style: EBoxStyle.Yes);
                break;
            // Must stand before the plain Add case. The request carries just action, place and
            // rid, so points not yet confirmed would be missing from the saved plan. Without an
            // IsPending, nothing counts as pending.
            case EUIRoleShowAttrPlanMode.Add when place.IsPending?.Invoke() == true:
                Tip(TextId.ConfirmBeforeSaving);
                break;
            case EUIRoleShowAttrPlanMode.Add:
                Send(place, rid, ClientSendProtocolMsg.EPointSaveAction.Import);
                break;
            case EUIRoleShowAttrPlanMode.Used:
                GameUIManager.Instance.OpenUI<UIRoleAttrImportScreen>(new UIRoleAttrImportScreenParam(place.type, place.index, place.role),
                    isAsycLoad: true);
                break;
        }
    }

    private static void Send(UIRoleShowAttrPlanScreenParam place, long rid, ClientSendProtocolMsg.EPointSaveAction action)
    {
        if (place.type == UIRoleAttributeOrPointPlanType.Attribute)
            ClientSendProtocolMsg.SendRoleAttributePlanSave(action, place.index, rid);
        else
            ClientSendProtocolMsg.SendRolePointSave(action, place.index, rid);
    }

    /// <summary>
    /// The index counts from 0 while the player reads index + 1: an answer for index 2 is passed
    /// over by the other places and announced as plan 3.
    /// </summary>
    private void Take(long action, long index)
    {
        if (index != m_Param!.index)
            return;
        if (action == (long)ClientSendProtocolMsg.EPointSaveAction.Import)
            Tip(TextId.PlanSaved, index + 1);
        else if (IsApplied(action))
            Tip(TextId.PlanApplied, index + 1);
        switch ((ClientSendProtocolMsg.EPointSaveAction)action)
        {
            // A deleted plan leaves its place bought, so the place goes back to Add and not to
            // Lock. Import fills the place and Export applies what is in it, so both end as Used;
            // other actions change nothing.
            case ClientSendProtocolMsg.EPointSaveAction.Unlock or ClientSendProtocolMsg.EPointSaveAction.Delete:
                UpdateScreen(m_Param.type, EUIRoleShowAttrPlanMode.Add);
                break;
            case ClientSendProtocolMsg.EPointSaveAction.Import or ClientSendProtocolMsg.EPointSaveAction.Export:
                UpdateScreen(m_Param.type, EUIRoleShowAttrPlanMode.Used);
                break;
        }
    }
}
