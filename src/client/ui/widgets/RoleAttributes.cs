/*
 * Drives two kinds of attribute control, each a progress bar with a button to add and one to take
 * away. A click only broadcasts the screen and its attribute type; bar and buttons change when
 * UpdateScreen is called with a new fill. OnInit calls it with 0, so both buttons start disabled.
 */
namespace Client;

public class UIRoleAttrCtrl : UISubCtrlBase { public ButtonBase btnAdd, btnSub; public AttrProgress attrProgress; }

/// <summary>One element of a role, to which points are given or taken.</summary>
public class UIRoleAttrScreen : Sub<UIRoleAttrCtrl>
{
    public override void OnInit()
    {
        m_Ctrl.btnAdd.AddListener(() => EventManager.OnAddEleAttr.BroadcastMessage(this, m_Ctrl.attrProgress.type));
        m_Ctrl.btnSub.AddListener(() => EventManager.OnSubEleAttr.BroadcastMessage(this, m_Ctrl.attrProgress.type));
        UpdateScreen(0);
    }

    public void UpdateScreen(float fill, bool canAdd = false)
    {
        m_Ctrl.attrProgress.SetProgress(fill);
        // A full bar blocks adding whatever canAdd says: fill 1 with canAdd true leaves only
        // btnSub usable.
        m_Ctrl.btnAdd.Interactable = canAdd && fill < 1;
        m_Ctrl.btnSub.Interactable = fill > 0;
    }
}

public class UIRoleBaseAttrCtrl : UISubCtrlBase { public ButtonBase btnAdd, btnSub; public BaseAttrProgress attrProgress; }
public class BaseAttrProgress : Component { public Image imgProgress; public EBaseAttrType type; }

/// <summary>One base attribute of a role, to which points are given or taken.</summary>
public class UIRoleBaseAttrScreen : Sub<UIRoleBaseAttrCtrl>
{
    public override void OnInit()
    {
        m_Ctrl.btnAdd.AddListener(() => EventManager.OnAddBaseAttr.BroadcastMessage(this, m_Ctrl.attrProgress.type));
        m_Ctrl.btnSub.AddListener(() => EventManager.OnSubBaseAttr.BroadcastMessage(this, m_Ctrl.attrProgress.type));
        UpdateScreen(0);
    }

    public void UpdateScreen(float fill, bool canAdd = false)
    {
        m_Ctrl.attrProgress.imgProgress.Mode = ImageMode.FillX;
        m_Ctrl.attrProgress.imgProgress.Fill = fill;
        // Here canAdd alone decides, so the caller must pass false when a full bar is to block
        // adding.
        m_Ctrl.btnAdd.Interactable = canAdd;
        m_Ctrl.btnSub.Interactable = fill > 0;
    }
}
