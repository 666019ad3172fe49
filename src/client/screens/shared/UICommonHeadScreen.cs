namespace Client;

public class UICommonHeadCtrl : UISubCtrlBase
{
    public Image imgHead;
    public Label txtName;
    public ButtonBase btn;
    public bool isShowName = true;
}

public record UICommonHeadScreenParam : ScreenParameter
{
    public long id, rid;
    public string name;
    public RoleAttr? roleAttr;

    public UICommonHeadScreenParam(long rid, long id, string name)
    {
        this.rid = rid;
        this.id = id;
        this.name = name;
    }

    public UICommonHeadScreenParam(RoleAttr roleAttr) : this(roleAttr.rid, roleAttr.headId, roleAttr.name) => this.roleAttr = roleAttr;
    public UICommonHeadScreenParam(RoleAttr roleAttr, int id) : this(roleAttr.rid, id, roleAttr.name) => this.roleAttr = roleAttr;
}

/// <summary>A head with its name. A click shows who it is, or does what the row does that has it for a picture.</summary>
public partial class UICommonHeadScreen : Page<UICommonHeadCtrl, UICommonHeadScreenParam>
{
    public Vector3 pos;
    public RoleAttr? roleAttr;

    protected override void Open()
    {
        roleAttr = null;
        m_Ctrl.btn.AddListener(OnClickHead);
        m_Ctrl.txtName.SetActiveEx(m_Ctrl.isShowName);
        if (m_Param != null)
            UpdateScreen(m_Param.id, m_Param.name);
        else
            m_Ctrl.btn.Node.AllDown<Graphic>().ForEach(picture => picture.HitTarget = false);
    }

    public void UpdateScreen(long id, string name) => UpdateScreen(UITool.GetHeadSprite(id), name);

    public void UpdateScreen(Sprite? sprite, string name)
    {
        m_Ctrl.imgHead.Sprite = sprite;
        m_Ctrl.txtName.Text = StringUtil.TypedName(name);
    }

    public void OnClickHead()
    {
        if (roleAttr == null)
            UITool.OpenCard(m_Param?.rid ?? 0, ShownRid);
        else if (roleAttr.roleType == (long)RoleType.NPC)
            GameUIManager.Instance.OpenUI<UINPCDialogScreen>(new UINPCDialogScreenParam(roleAttr), true);
        else if (roleAttr.rid != Role.realCurLoginRid)
            GameUIManager.Instance.OpenUI<UIRoleInfoScreen>(new UIRoleInfoScreenParam(roleAttr, pos, false), true);
    }
}
