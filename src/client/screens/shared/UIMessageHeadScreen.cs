/*
 * Draws one role's head with a tip mark and a mark for the role now logged in. Updata fills it,
 * role info events redraw it, and a change of the toggle broadcasts the role, the tip's node and
 * the head type.
 */
namespace Client;

public enum HeadType { bag, pet, role, message, store, pay, mail, warOrder }

public class UIMessageHeadCtrl : UISubCtrlBase
{
    public UICommonHeadCtrl headCtrl;
    public Node point;
    public Image nowRole;
    public ToggleBase toggle;
}

/// <summary>One of the logged-in roles in a strip of heads. Its toggle tells which role is shown.</summary>
public partial class UIMessageHeadScreen : Sub<UIMessageHeadCtrl>
{
    public long rid;
    public HeadType type;

    public override void OnInit()
    {
        // Ends earlier subscriptions, so that a second OnInit doesn't leave two handlers on the
        // toggle.
        Now.End();
        m_Ctrl.nowRole.SetActiveEx(false);
        Now.On(m_Ctrl.toggle.Changed, _ => Now.Asks(() => EventManager.OnMessageHead.BroadcastMessage(rid, m_Ctrl.point, type)));
        Now.On(EventManager.OnRoleInfo, changed =>
        {
            if (changed == rid)
                ShowHead(MultiDataMgr<Role>.GetEx(rid).roleAttr);
        });
    }

    public void Updata(Role role, bool tipInfo, HeadType type, bool isShown)
    {
        // The handlers read rid and type when they run, so both are set before the toggle is
        // touched.
        var attr = role.roleAttr;
        (rid, this.type) = (attr.rid, type);
        ShowHead(attr);
        ShowTip(tipInfo);
        m_Ctrl.nowRole.SetActiveEx(rid == Role.realCurLoginRid);
        if (isShown)
            m_Ctrl.toggle.NewIsOn = true;
    }

    public bool IsChosen => m_Ctrl.toggle.IsOn;

    private void ShowHead(RoleAttr attr) =>
        m_Ctrl.headCtrl.Use<UICommonHeadScreen>(new UICommonHeadScreenParam(attr.rid, attr.headId, attr.name));

    public void ShowTip(bool waits) => m_Ctrl.point.SetActiveEx(waits);
}
