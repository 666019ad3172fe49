using TipInfo = SprotoType.Other_GetRoleMessageTip.response.roleMessageTipInfo;

namespace Client;

public record UIWuKaiScreenParameter(HeadType headType, Dictionary<long, TipInfo>? roleMessageTips) : ScreenParameter
{
    /// <summary>The role that the window shows; 0 until one has been chosen.</summary>
    internal long ChosenRid;

    /// <summary>As long as this lives, the window needs the panel.</summary>
    internal Scope? Life;
}

public class UIWuKaiCtrl : UICtrlBase { public UIMessageHeadCtrl headCtrl; public Node content; }

/// <summary>
/// The roles that are logged in, at the side of a window that shows one of them. The choice is heard by whoever opened
/// the panel, at once when it opens.
/// </summary>
public class UIWuKaiScreen() : Screen<UIWuKaiCtrl, UIWuKaiScreenParameter>(UIConst.UIWuKai)
{
    private const float SlideSeconds = 0.2f, SlideWidth = 160;

    /// <summary>The windows that the panel stands beside, the one that it serves last.</summary>
    internal readonly List<UIWuKaiScreenParameter> Users = [];

    private readonly List<UIMessageHeadScreen> _heads = [];

    internal Component? ChosenHead => _heads.Find(head => head.IsChosen)?.ctrl;

    internal override ScreenBase? Beside => Users.LastOrDefault()?.Life?.Window;

    protected override void Open()
    {
        _heads.Clear();
        m_Ctrl.headCtrl.SetActiveEx(false);
        var type = m_Param?.headType ?? HeadType.bag;
        Now.On(EventManager.OnMessageHead, (rid, _, of) =>
        {
            if (m_Param != null && of == type)
                m_Param.ChosenRid = rid;
        });
        var shown = Role.hadLoginRid.GetValueOrDefault(m_Param?.ChosenRid ?? 0) ? m_Param!.ChosenRid : Role.realCurLoginRid;
        foreach (var rid in Role.hadLoginRid.Where(role => role.Value).Select(role => role.Key).Order())
        {
            var cell = Now.Copy(m_Ctrl.headCtrl, m_Ctrl.content);
            cell.SetActiveEx(true);
            var head = cell.Use<UIMessageHeadScreen>();
            _heads.Add(head);
            head.Updata(MultiDataMgr<Role>.GetEx(rid), HasTips(rid), type, rid == shown);
        }
    }

    /// <summary>Marks those for whom something waits.</summary>
    public void ShowTips() => _heads.ForEach(head => head.ShowTip(HasTips(head.rid)));

    public override void OnShow()
    {
        var place = m_Ctrl.content.LocalPosition;
        m_Ctrl.content.LocalPosition = place with { X = place.X + SlideWidth };
        Tween.MoveLocal(m_Ctrl.content, place, SlideSeconds);
    }

    private bool HasTips(long rid) => m_Param?.roleMessageTips?.GetValueOrDefault(rid)?.IsAny == true;
}
