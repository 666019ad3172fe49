namespace Client;

public class UIItemEquipCtrl : UICtrlBase
{
    public UIItemEquipLeftCtrl leftCtrl;
    public UIItemEquipRightCtrl rightCtrl;
    public UIItemGemRightCtrl rightRightCtrl;
    public Node layoutGroup;
}

/// <summary>A piece of equipment. Its holes lead to the gems that fit, and these to a panel that sets or takes them.</summary>
public class UIItemEquipScreen() : Screen<UIItemEquipCtrl, UIItemDetailsParam>(UIConst.UIItemEquip)
{
    protected override void Open()
    {
        m_Ctrl.rightCtrl.SetActiveEx(false);
        m_Ctrl.rightRightCtrl.SetActiveEx(false);
        if (m_Param is not { } shown)
            return;
        m_Ctrl.leftCtrl.Use<UIItemEquipLeftScreen>().UpdateScreen(shown);
        Now.On(EventManager.OnClickGem, OnClickGem);
        Now.On(EventManager.OnSelectGem, OnSelectItem);
        Now.On(EventManager.OnRefreshItemGem, arg =>
        {
            if (arg.rid == shown.role.roleAttr.rid)
                GameUIManager.Instance.OpenUI<UIItemEquipScreen>(shown, true);
        });
    }

    private void OnClickGem(UIItemEquipGemScreen cell, bool isOn, int hole)
    {
        var shown = m_Param!;
        var holes = m_Ctrl.leftCtrl.Use<UIItemEquipLeftScreen>().Holes;
        if (holes.TrueForAll(h => h.screenBase != cell))
            return;
        if (isOn)
            holes.FindAll(h => h.screenBase != cell).ForEach(h => h.togGem.IsOn = false);

        var (isHeld, gem) = (shown.role.Holds(shown.itemInfo), shown.itemInfo?.inslaySave.OrEmpty().ElementAtOrDefault(hole));
        m_Ctrl.rightRightCtrl.SetActiveEx(false);
        m_Ctrl.rightCtrl.SetActiveEx(isOn && gem == null && isHeld);
        if (!isOn)
            return;
        if (gem != null)
            OnSelectItem(gem.itemId, gem.itemIndex, gem);
        else if (isHeld)
            m_Ctrl.rightCtrl.Use<UIItemEquipRightScreen>(new UIItemEquipRightScreenParam(shown.itemId, shown.index, shown.role))
                .UpdateScreen();
    }

    private void OnSelectItem(long itemId, long index, ItemInfo gem)
    {
        var shown = m_Param!;
        m_Ctrl.rightRightCtrl.SetActiveEx(true);
        var panel = m_Ctrl.rightRightCtrl.Use<UIItemGemRightScreen>(new UIItemGemRightScreenParameter(shown.role));
        if (shown.role.Holds(shown.itemInfo))
            panel.SetEqupGem(shown.itemId, shown.index);
        panel.UpdateScreen(itemId, index, gem, EUIItemMode.Useable);
    }
}
