namespace Client;

public class UIItemQianghuaTuJianCtrl : UISubCtrlBase { public ReuseLayout reuseEquip, reuseJiaC; }
public class UIItemQianghuaTuJianEquipCtrl : UISubCtrlBase { public Image imgSelect, imgIcon; public Label txtName; public ButtonBase btn; }
public class UIItemQianghuaTuJianItemCtrl : UISubCtrlBase { public Label txtAdd; public UIItemEquipPVPCtrl pVPCtrl, pVECtrl; }

/// <summary>All pieces that can be strengthened, and what each of their steps adds up to.</summary>
public class UIItemQianghuaTuJianScreen(UISubCtrlBase control, ScreenParameter? p)
    : Page<UIItemQianghuaTuJianCtrl, ScreenParameter>(control, p)
{
    protected override void Open()
    {
        var pieces = new Rows<ItemUpDefine>(Now, m_Ctrl.reuseEquip, typeof(UIItemQianghuaTuJianEquipScreen), row => row.ID);
        var steps = new Rows<(int Level, List<long> PvP, List<long> PvE)>(Now, m_Ctrl.reuseJiaC,
            typeof(UIItemQianghuaTuJianItemScreen), row => row.Level);
        Now.On(EventManager.OnSelectQZhuangBei,
            list =>
                steps.Show([.. list.Select((step, i) => (step.upLevel, Sum(list.Take(i + 1), s => s.PvP),
                    Sum(list.Take(i + 1), s => s.PvE)))]));
        pieces.Picked += (row, _) => EventManager.OnSelectQZhuangBei.BroadcastMessage(row.upNeedInfo);
        pieces.Show(Common.m_Configs!.ItemUp);
        pieces.PickFirst();
    }

    private static List<long> Sum(IEnumerable<itemUpInfo> steps, Func<itemUpInfo, long[]> gains) =>
        [.. steps.Select(gains).Aggregate((sum, one) => [.. sum.Zip(one, (a, b) => a + b)])];
}

public class UIItemQianghuaTuJianEquipScreen(UISubCtrlBase control, ScreenParameter? p)
    : Cell<UIItemQianghuaTuJianEquipCtrl, ItemUpDefine>(control, p)
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        if (Common.m_Configs!.GetItemByID(Row.ID) is not { } item)
            return;
        m_Ctrl.imgIcon.Sprite = UITool.GetItemSprite(item.imageId);
        UITool.ShowItemName(m_Ctrl.txtName, item);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);
}

public class UIItemQianghuaTuJianItemScreen(UISubCtrlBase control, ScreenParameter? p)
    : Cell<UIItemQianghuaTuJianItemCtrl, (int Level, List<long> PvP, List<long> PvE)>(control, p)
{
    protected override void Fill()
    {
        m_Ctrl.txtAdd.Text = $"+{Row.Level}";
        m_Ctrl.pVPCtrl.Use<UIItemEquipPVPScreen>().UpdateScreen(Row.PvP);
        m_Ctrl.pVECtrl.Use<UIItemEquipPVPScreen>().UpdateScreen(Row.PvE);
    }
}
