namespace Client;

public class UIBuffCtrl : UICtrlBase
{
    public UIBuffItemCtrl buff;
    public Node content;
    public ButtonBase btn;
}

public class UIBuffItemCtrl : UISubCtrlBase
{
    public Image icon;
    [Optional] public ButtonBase? btn;
    public int size;
}

/// <summary>A strip with one picture for each lasting effect on the role shown.</summary>
public class UIBuffScreen() : Screen<UIBuffCtrl>(UIConst.UIBuff)
{
    private readonly Scope _icons = new();
    private int _shown;
    private bool _isHeadAway;

    /// <summary>The head that it lies beside. A battle that is only watched shows none.</summary>
    internal bool IsHeadAway
    {
        set
        {
            _isHeadAway = value;
            if (m_Ctrl.Alive())                                            // a logout closes both windows
                UpdateBuffInfo();
        }
    }

    private RoleAttr Me => Shown.roleAttr;

    protected override void Open()
    {
        Now.Own(_icons.End);
        Now.Answer<Role_RoleInfo.request>(_ => UpdateBuffInfo());
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            if (Me.LiveBuffCount > 0)
                GameUIManager.Instance.OpenUI<UIBuffInfoScreen>(null, true);
        });
        // Goes on while another window hides the strip.
        Now.Own(Scheduler.Get(CoroutineMgr.Instance, -1, 1, () =>
        {
            if (Me.LiveBuffCount != _shown)
                UpdateBuffInfo();
        }).StartScheduler());
        UpdateBuffInfo();
    }

    public void UpdateBuffInfo()
    {
        _icons.End();
        m_Ctrl.buff.SetActiveEx(false);
        _shown = Me.LiveBuffCount;
        var buffs = _isHeadAway ? [] : Me.LiveBuffs;
        m_Ctrl.btn.SetActiveEx(buffs.Count > 0);                           // or it would lie over the map unseen
        _icons.Copies(m_Ctrl.buff, m_Ctrl.content, buffs, (icon, buff) => icon.Use<UIBuffItemScreen>().Updata(buff));
    }
}

public class UIBuffItemScreen : Sub<UIBuffItemCtrl>
{
    public newRolebuffs? buffInfo;

    public override void OnInit()
    {
        Now.End();
        Now.On(m_Ctrl.btn?.Clicked, () => GameUIManager.Instance.OpenUI<UIBuffInfoScreen>(null, true));
    }

    public void Updata(newRolebuffs buff)
    {
        buffInfo = buff;
        if (Common.m_Configs.GetRoleBuffByID(buff.buffId) is not { } row)
            return;
        m_Ctrl.icon.Sprite = UITool.GetSkillSprite(row.icon);
        var edge = m_Ctrl.size > 0 ? m_Ctrl.size : m_Ctrl.icon.Node.Box!.Rect.Width;
        UITool.SetImageSize(m_Ctrl.icon, EImageSizeType.MatchWidthAdaptive, new(edge, edge));
        m_Ctrl.Node.Name = $"{buff.buffId}";
    }
}
