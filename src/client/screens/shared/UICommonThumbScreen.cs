/*
 * Shows head and name of someone on the map and acts on a click by the type of the role. The
 * overload with RoleDetailInfo keeps the info, chooses picture and name, and lets the plain
 * overload write them into the cell. OnClick works from the kept info, so a cell that was only
 * ever filled by the plain overload does nothing when clicked.
 */
namespace Client;

/// <summary>A role's data with the figure that stands for it on the map.</summary>
public class RoleDetailInfo
{
    public Role role = new();
    public RoleNormalEvent? roleNormalEvent;
}

public class UICommonThumbCtrl : UISubCtrlBase { public Image imgIcon; public Label txtName; public ButtonBase btn; }

/// <summary>Someone who stands on the map. A click talks to an NPC and shows the details of a player.</summary>
public class UICommonThumbScreen : Sub<UICommonThumbCtrl>
{
    private const string OfTown = "#FFCA00";

    public RoleDetailInfo? m_roleDetailInfo;
    public Vector3 uiPos;

    public override void OnInit() => m_Ctrl.btn.AddListener(OnClick);

    public void UpdateScreen(Sprite? sprite, string name)
    {
        m_Ctrl.imgIcon.Sprite = sprite;
        m_Ctrl.txtName.Text = StringUtil.TypedName(name);
    }

    public void UpdateScreen(RoleDetailInfo info, Vector3 pos)
    {
        (m_roleDetailInfo, uiPos) = (info, pos);
        var attr = info.role.roleAttr;
        // A player's picture comes from headId, that of all others from imageId.
        if (attr.roleType == (long)RoleType.ROLE)
            UpdateScreen(UITool.GetHeadSprite(attr.headId), attr.name);
        else
        {
            // The event's name goes before the role's own. If the chosen name has no letters, a
            // pet NPC is named after the pet whose id stands in headId.
            var name = info.roleNormalEvent?.m_npcName ?? attr.name ?? "";
            UpdateScreen(UITool.GetHeadSprite(attr.imageId),
                StringUtil.GetItemColor(name.Length == 0 && attr.isPetNpc ? StringUtil.GetPetNameById(attr.headId) : name, OfTown));
        }
    }

    public void OnClick()
    {
        if (m_roleDetailInfo?.role?.roleAttr is not { } attr)
            return;
        // An NPC with a living event is clicked through that event, and one without is opened from
        // its attributes. Every other type gets the role window.
        if (attr.roleType == (long)RoleType.NPC && m_roleDetailInfo.roleNormalEvent.Alive())
            m_roleDetailInfo.roleNormalEvent.ClickRole(true);
        else if (attr.roleType == (long)RoleType.NPC)
            UITool.OpenNpc(attr);
        else
            GameUIManager.Instance.OpenUI<UIRoleInfoScreen>(new UIRoleInfoScreenParam(attr, Vector3.Zero, true), true);
    }
}
