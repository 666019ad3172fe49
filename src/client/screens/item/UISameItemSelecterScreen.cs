using ECombinItem = Client.DataManager.ECombinItem;

namespace Client;

public enum EUISameItemSelecterScreenMode { Item, Equip, Pet }

public partial class UISameItemSelecterScreenParam(DataManager.CombinItemInfo combinItemInfo, int selectIndex, Role role) : ScreenParameter
{
    public DataManager.CombinItemInfo combinItemInfo = combinItemInfo;
    public int selectIndex = selectIndex;
    public List<long>? listId;
    public Role role = role;
}

public partial class UISameItemSelecterCtrl : UICtrlBase
{
    public ButtonBase btnClose, btnOk;
    public ReuseLayout reuseLayout;
    public UISameItemSelecterRightItemCtrl rightItemCtrl;
    public UISameItemSelecterRightEquipCtrl rightEquipCtrl;
    public UISameItemSelecterRightPetCtrl rightPetCtrl;
    public UIImgHuanPi huanPi;
}

/// <summary>Which of several things or pets of a kind to give. Whoever asked hears of the choice.</summary>
public partial class UISameItemSelecterScreen(ScreenParameter? p) : Screen<UISameItemSelecterCtrl, UISameItemSelecterScreenParam>(UIConst.UISameItemSelecter, p)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        foreach (var panel in new UISubCtrlBase[] { m_Ctrl.rightItemCtrl, m_Ctrl.rightEquipCtrl, m_Ctrl.rightPetCtrl })
            panel.SetActiveEx(false);
        if (m_Param is not { } asked)
            return;
        var rows = new Rows<object>(Now, m_Ctrl.reuseLayout, typeof(UISameItemSelecterItemScreen), one => one);
        rows.Picked += (one, _) => ShowDetails(asked.combinItemInfo.ctype, one);
        rows.Show(Candidates(asked));
        Now.On(m_Ctrl.btnOk.Clicked, () =>
        {
            if (rows.Chosen.FirstOrDefault() is not { } chosen)
                return;
            EventManager.OnSelectItemInfo.BroadcastMessage(chosen, asked.selectIndex);
            CloseSelf();
        });
    }

    private static List<object> Candidates(UISameItemSelecterScreenParam asked)
    {
        const int severalKinds = -1;
        var (net, wanted, rid) = (NetDataManager.Instance, asked.combinItemInfo, asked.role.roleAttr.rid);
        return wanted.ctype switch
        {
            ECombinItem.Pet => [.. net.GetBagPetsById(wanted.id, rid)],
            ECombinItem.PetDna => [.. net.GetBagPetsByPetDna((int)wanted.id, rid)],
            _ when wanted.id == severalKinds => [.. asked.listId.OrEmpty().SelectMany(id => net.GetBagItemsByItemId(id, rid))],
            _ => [.. net.GetBagItemsByItemId(wanted.id, rid)],
        };
    }

    private void ShowDetails(ECombinItem kind, object one)
    {
        switch (kind)
        {
            case ECombinItem.Pet:
                m_Ctrl.rightPetCtrl.SetActiveEx(true);
                m_Ctrl.rightPetCtrl.Use<UISameItemSelecterRightPetScreen>().InitScreen((PetInfo)one);
                break;
            case ECombinItem.Equip:
                m_Ctrl.rightEquipCtrl.SetActiveEx(true);
                m_Ctrl.rightEquipCtrl.Use<UISameItemSelecterRightEquipScreen>().InitScreen((ItemInfo)one);
                break;
            case ECombinItem.Item:
                m_Ctrl.rightItemCtrl.SetActiveEx(true);
                m_Ctrl.rightItemCtrl.Use<UISameItemSelecterRightItemScreen>().InitScreen((ItemInfo)one);
                break;
        }
    }
}

public partial class UISameItemSelecterItemCtrl : UISubCtrlBase { public Image imgIcon, imgAngle, imgSelect; public Label txtName; public ButtonBase btn; }

public partial class UISameItemSelecterItemScreen(UISubCtrlBase control, ScreenParameter? p) : Cell<UISameItemSelecterItemCtrl, object>(control, p)
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        SetSelectOk(false);
        if (Row is PetInfo pet)
            (m_Ctrl.imgIcon.Sprite, m_Ctrl.txtName.Text) = (UITool.GetPetStaticImage(pet.imageId), Singleton<PetLogic>.Instance.GetPetName(pet));
        else if (Row is ItemInfo item && Common.m_Configs!.GetItemByID(item.itemId) is { } row)
        {
            m_Ctrl.imgIcon.Sprite = UITool.GetItemSprite(row.imageId);
            UITool.ShowItemName(m_Ctrl.txtName, row);
        }
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);
    public void SetSelectOk(bool isMarked) => m_Ctrl.imgAngle.SetActiveEx(isMarked);
}
