namespace Client;

public class UIChatPanelWeiToItemCtrl : UISubCtrlBase { public Image imgIcon; public Label txtNum; public ButtonBase btn; }
public class UIChatPanelWeiToCtrl : UISubCtrlBase { public UIChatPanelWeiToItemCtrl itemCtrl; public Node trans; }

/// <summary>The things that the day's commission asks for, above the chat. They fly in from the window that announces them.</summary>
public class UIChatPanelWeiToScreen : Sub<UIChatPanelWeiToCtrl>
{
    private const int Commissions = 3, AsksForThings = 1;
    private const float Flight = 2, Reveal = 1.8f;

    private readonly Scope _flights = new(), _cells = new();
    private List<long> itemIds = [];

    public override void OnInit()
    {
        Now.End();
        m_Ctrl.itemCtrl.SetActiveEx(false);
        Now.Own(_cells.End);
        Now.Own(_flights.End);
        Now.On(EventManager.OnWeiTuo, (ids, _) => OnWeiTuo(ids));
        Now.On(EventManager.OnWeiTuoImg, OnWeiTuoImg);
        Now.On(EventManager.OnMapDrawOk, _ => Show(Reveal));
        Now.Answer<Item_ItemInfo.request>(_ => Show(0));
        // Errands end with their day, and the next one may begin when their window has been closed.
        Now.Answer<Role_RoleInfo.request>(_ => Follow());
        Follow();
    }

    private void Follow()
    {
        var me = Shown.roleAttr;
        var asked = me.randTaskTimes < RandTaskGetMaxNum() && me.randTaskType == AsksForThings ? me.randTaskId.OrEmpty() : [];
        if (!asked.SequenceEqual(itemIds))
            OnWeiTuo(asked);
    }

    private static long RandTaskGetMaxNum() =>
        Common.m_Configs.GetActivityByID(Commissions)?.reward?.Find(r => r.maxRoleNum >= 1)?.maxRoleNum ?? 0;

    private void OnWeiTuo(List<long>? ids)
    {
        itemIds = ids.OrEmpty();
        Show(Reveal);
    }

    /// <summary>Cells that wait to be seen are dropped with those shown before.</summary>
    private void Show(float delay)
    {
        _cells.End();
        foreach (var id in itemIds)
        {
            var cell = _cells.Copy(m_Ctrl.itemCtrl, m_Ctrl.trans);
            cell.imgIcon.Sprite = UITool.GetItemSprite(Common.m_Configs.GetItemByID(id)?.imageId ?? 0);
            cell.txtNum.Text = StringUtil.GetItemCountAndNum(id, 1, ShownRid);
            _cells.Opens<UITipsItemSynthesisScreen>(cell.btn, () => new UITipsItemSynthesisScreenParameter((int)id, true, Shown, 0));
            if (delay > 0)
                _cells.Own(Scheduler.DaleyScheduler(delay, () => cell.SetActiveEx(true)));
            else
                cell.SetActiveEx(true);
        }
    }

    private void OnWeiTuoImg(Image img)
    {
        img.SetActiveEx(true);
        _flights.Own(Tween.Move(img.Node, m_Ctrl.trans.Position, Flight).OnDone(img.Node.Destroy).Kill);
    }
}
