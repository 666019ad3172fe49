/*
 * Shows one role's name, level, figure and worn equipment. SetRole fills it and has to come first,
 * because InitScreen and InitEquip need role to be set; the event handlers compare rids
 * null-safely and so pass over whatever arrives earlier. Later events for the same rid repeat one
 * half each: OnRoleInfo the texts and the figure, OnItemInfo the level and the equipment cells.
 */
namespace Client;

public class UIBagBaseCtrl : UISubCtrlBase
{
    public Label txtName, txtLev;
    public RawImage rawImage;
    public UIRoleBaseInfoCtrl roleBaseInfoCtrl;
    public List<UICommonEquip> commonEquips = [];
}

/// <summary>What a role wears and what it is worth. From here the functions of things in the bag go to the server.</summary>
public partial class UIBagBaseScreen : Page<UIBagBaseCtrl>
{
    private Role? role;
    private UIRoleResult? uiRoleResult;

    private long Rid => role!.roleAttr.rid;
    private string Key => $"bag:{m_Ctrl.Node.Name}";

    protected override void Open()
    {
        Now.On(EventManager.OnClickItemDetailsFunc, OnClickItemDetailsFunc);
        Now.On(EventManager.OnItemInfo, rid => { if (rid == role?.roleAttr.rid) InitEquip(); });
        Now.On(EventManager.OnRoleInfo, rid => { if (rid == role?.roleAttr.rid) InitScreen(); });
        Now.On(m_Ctrl.rawImage.Node.Down<ButtonBase>()?.Clicked, () => uiRoleResult?.m_UIRole?.ClickRole(false));
        // Key is the one InitRoleShow shows the figure under, so this hides the same figure.
        Now.Own(() => UIRoleAgenter.Instance.HideUIRole(Key));
    }

    public void SetRole(Role shown)
    {
        if (shown.roleAttr.rid == role?.roleAttr.rid)
            return;
        role = shown;
        m_Ctrl.roleBaseInfoCtrl.Use<UIRoleBaseInfoScreen>().SetRole(role);
        InitScreen();
        InitEquip();
    }

    private void InitScreen()
    {
        var attr = role!.roleAttr;
        m_Ctrl.txtName.Text = StringUtil.TypedName(attr.name);
        m_Ctrl.txtLev.Text = StringUtil.GetRoleLevel(attr);
        InitRoleShow(attr);
    }

    private void InitEquip()
    {
        m_Ctrl.txtLev.Text = StringUtil.GetRoleLevel(role!.roleAttr);
        // Cell i shows storage WEAPON + i, so the order of the list must follow the storage
        // numbers: cell 0 is WEAPON itself, cell 2 is WEAPON + 2.
        for (var i = 0; i < m_Ctrl.commonEquips.Count; i++)
            m_Ctrl.commonEquips[i].Use<UICommonEquipScreen>(new UICommonEquipScreenParam(ItemStorge.WEAPON + i, role));
    }

    /// <summary>A figure that looks the same stays as it was turned.</summary>
    private void InitRoleShow(RoleAttr attr)
    {
        if (uiRoleResult?.m_Role?.roleAttr is { } shown
            && (shown.imageId, shown.ridePetImage, shown.useAruaId, shown.lightEffectId, shown.useWingId)
                == (attr.imageId, attr.ridePetImage, attr.useAruaId, attr.lightEffectId, attr.useWingId))
            return;
        // Reached when no figure is shown yet or one of the five looks differs; the new result is
        // what the next call compares with.
        uiRoleResult = CloseUp.Of(UIRoleAgenter.Instance.ShowUIRoleToRawImage(
            Key, m_Ctrl.rawImage, attr.imageId, attr.ridePetImage, (int)DirEnum.LEFT_DOWN, (int)ActionEnum.STAND, attr.useAruaId, 0,
            attr.lightEffectId, true, 1, ERenderLayer.NewUiRole, wing: attr.useWingId));
        m_Ctrl.rawImage.SetActiveEx(true);
    }
}
