/*
 * Shows a role's figure with its name, level, experience and family, and lets the player rename
 * it. Role news, a new role and the end of the riding card all pass through OnRoleInfo, which
 * rewrites the texts and then has InitRoleShow draw the figure. The mount events and the drawing
 * share _tried, which replaces the role's own mount when it is above 0. The figure is held under
 * Key and hidden when the page ends.
 */
namespace Client;

public class UIRoleShowLeftCtrl : UISubCtrlBase
{
    public RawImage rawImage;
    public Label txtName, txtLv, txtExp, txtRide, txtFamily;
    public Slider sliderExp;
    public ButtonBase btnChangeName, btnChageRole, btnHead;
    public Image imgHead;
}

/// <summary>The role itself: its figure, its name, its level and its family.</summary>
public class UIRoleShowLeftScreen : Page<UIRoleShowLeftCtrl>, IOfRole
{
    private const string Key = "roleShow";

    private readonly Scope _card = new();
    private Role? role;
    private UIRoleResult? uiRoleResult;
    /// <summary>
    /// ID of a mount being tried, 0 for none. It outlives role news, but not a change of role or
    /// OnShowRole.
    /// </summary>
    private long _tried;

    protected override void Open()
    {
        m_Ctrl.btnHead.SetActiveEx(Common.m_Configs.GetConfig().roleFaceUpFlg);
        Now.On(m_Ctrl.btnChangeName.Clicked, AskForName);
        Now.On(m_Ctrl.btnChageRole.Clicked, () => uiRoleResult?.m_UIRole?.ClickRole(false));
        Now.On(m_Ctrl.btnHead.Clicked, () =>
        {
            uiRoleResult?.m_UIRole.SetActiveEx(false);
            GameUIManager.Instance.OpenUI<UIRoleMakeupScreen>(new UIRoleMakeupScreenParam(EUIRoleShowDressMode.ChangeRide, role!,
                uiRoleResult), isAsycLoad: true);
        });
        Now.On(EventManager.OnSelectShowRide, ride => ShowFigure(_tried = ride.ID));
        Now.On(EventManager.OnRoleInfo, OnRoleInfo);
        Now.On(EventManager.OnShowRole, () =>
        {
            // In the dressing room it may have mounted another.
            _tried = 0;
            InitRoleShow();
        });
        Now.Answer<Role_NewChangeRoleName.response>(answer => m_Ctrl.txtName.Text = StringUtil.TypedName(answer.newName));
        Now.Own(() => UIRoleAgenter.Instance.HideUIRole(Key));
        Now.Own(_card.End);
    }

    public void SetRole(Role shown)
    {
        // Setting the same role again changes nothing, so a tried mount stays on view.
        if (role?.roleAttr.rid == shown.roleAttr.rid)
            return;
        role = shown;
        _tried = 0;
        OnRoleInfo(role.roleAttr.rid);
    }

    public void InitRoleShow()
    {
        if (role == null)
            return;
        ShowFigure(_tried > 0 ? _tried : role.roleAttr.ridePetImage);
        // ShowFigure has just asked for the figure to be shown, so it has to be hidden again while
        // that other screen is open. The result is sent out either way.
        if (GameUIManager.Instance.IsHasUI<UINewzhuangbanScreen>())
            uiRoleResult?.m_UIRole.SetActiveEx(false);
        EventManager.OnSendUIRole.BroadcastMessage(uiRoleResult!);
    }

    /// <summary>A mount that was only tried stays with the page of the mounts.</summary>
    public void GetOff()
    {
        // The broadcast comes back to this page's own OnShowRole handler, which clears _tried and
        // draws the role's own mount.
        if (_tried > 0)
            EventManager.OnShowRole.BroadcastMessage();
    }

    private void OnRoleInfo(long rid)
    {
        if (rid != role?.roleAttr.rid)
            return;
        InitScreen(role.roleAttr);
        InitRoleShow();
    }

    private void InitScreen(RoleAttr attr)
    {
        // With allRideTime 1000 the line shows at 999 and no longer at 1000, the moment for which
        // the alarm below is set.
        var isFreeToRide = TimeUtil.Instance.UnifiedStandardTimeSeconds < attr.allRideTime;
        m_Ctrl.txtRide.SetActiveEx(isFreeToRide);
        if (isFreeToRide)
            m_Ctrl.txtRide.Text = Text(TextId.AllMountsUntil, TimeUtil.ConvertUnixTimeToString(attr.allRideTime));
        // No word comes from the server when the card runs out, and the page of the mounts has to hear of it too.
        _card.End();
        // Ending the scope first drops the earlier alarm; otherwise each piece of role news would
        // add another. When it fires, OnRoleInfo leads back here and the line is hidden.
        _card.At(attr.allRideTime, () => EventManager.OnRoleInfo.BroadcastMessage(attr.rid));
        m_Ctrl.txtName.Text = StringUtil.TypedName(attr.name);
        m_Ctrl.txtLv.Text = $"{StringUtil.GetRoleLevel(attr)}({attr.rid})";
        m_Ctrl.imgHead.Sprite = UITool.GetHeadSprite(attr.headId);
        m_Ctrl.txtFamily.Text = attr.guildId < 1 ? Text(TextId.NoFamily) : StringUtil.TypedName(attr.guildName);
        RolePanels.ShowExp(attr, m_Ctrl.sliderExp, m_Ctrl.txtExp);
    }

    private void ShowFigure(long ride)
    {
        if (role?.roleAttr is { } attr)
            uiRoleResult = CloseUp.Of(UIRoleAgenter.Instance.ShowUIRoleToRawImage(
                Key, m_Ctrl.rawImage, attr.imageId, ride, (int)DirEnum.LEFT_DOWN, (int)ActionEnum.STAND, attr.useAruaId,
                attr.useTileId, attr.lightEffectId, true, 1, ERenderLayer.NewUiRole, attr.itemAruaUseId, attr.useWingId, null,
                attr.itemAruaUseIdA));
    }

    private void AskForName()
    {
        // Price and rid are taken once, so question, check and request agree even if another role
        // is shown while the box is open.
        var (price, rid) = (Common.m_Configs.GetConfig().changeName, role!.roleAttr.rid);
        var cost = StringUtil.CurrecyToString(ECurrecyType.Diamond, price) ?? "";
        var question = Text(TextId.EnterNewName, cost);
        GameUIManager.Instance.OpenUI<UIInputMsgBoxScreen>(new UIInputMsgBoxScreenParam(Text(TextId.Rename), question, Confirm, null,
            Text(TextId.OK), Text(TextId.Cancel))
        { Shown = role, Taken = (box, close) => box.Answer<Role_NewChangeRoleName.response>(_ => close()) }, isAsycLoad: true);

        // Blank or badly formed names end in a tip. Any other still needs a yes and has to pass
        // Affords before the request goes out; the server's answer then closes the box through
        // Taken.
        void Confirm(string name)
        {
            if (string.IsNullOrWhiteSpace(name))
                Tip(TextId.EnterTextFirst);
            else if (!Spelling.IsRoleName(name.Trim()))
                Tip(TextId.NameRules);
            else
                Ask(Text(TextId.AskToRenameFor, StringUtil.TypedName(name), cost),
                    () => Affords(rid, TextId.TooPoorToRename, (ECurrecyType.Diamond, price)),
                    () => ClientSendProtocolMsg.SendChangeRoleName(name, rid), EBoxStyle.Yes);
        }
    }
}
