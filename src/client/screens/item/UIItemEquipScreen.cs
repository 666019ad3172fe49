/*
 * Joins the equipment panel with two side panels by broadcasts. A click on a hole arrives as
 * OnClickGem and opens the list of gems, the panel of the gem in it, or the question about
 * drilling; a choice in the list arrives as OnSelectGem and opens the gem's panel. When gems or
 * the number of open holes change for the shown role, the screen opens anew with the same
 * parameter.
 */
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
        // Remembered for OnItemInfo, which brings only a role id: the screen is rebuilt just when
        // this number differs.
        var open = shown.itemInfo?.inslayNum;
        Now.On(EventManager.OnRefreshItemGem, arg => ShowAnew(arg.rid));
        Now.On(EventManager.OnItemInfo, rid =>
        {
            if (shown.itemInfo?.inslayNum != open)
                ShowAnew(rid);
        });

        void ShowAnew(long rid)
        {
            if (rid == shown.role.roleAttr.rid)
                GameUIManager.Instance.OpenUI<UIItemEquipScreen>(shown, true);
        }
    }

    private void OnClickGem(UIItemEquipGemScreen cell, bool isOn, int hole)
    {
        var shown = m_Param!;
        var holes = m_Ctrl.leftCtrl.Use<UIItemEquipLeftScreen>().Holes;
        // The event reaches all who listen, so clicks from another screen's holes are dropped
        // here.
        if (holes.TrueForAll(h => h.screenBase != cell))
            return;
        // Stands before the panels are set: any event from a cell switched off would run through
        // this method with isOn false, which hides both panels.
        if (isOn)
            holes.FindAll(h => h.screenBase != cell).ForEach(h => h.togGem.IsOn = false);

        var (isHeld, gem) = (shown.role.Holds(shown.itemInfo), shown.itemInfo?.inslaySave.OrEmpty().ElementAtOrDefault(hole));
        // With inslayNum 2 the holes 0 and 1 are open, and 2 leads to the question. The toggle
        // goes off again, so that the hole can be clicked anew.
        if (isOn && isHeld && hole >= shown.itemInfo!.inslayNum)
        {
            holes[hole].togGem.IsOn = false;
            AskToDrill(shown.role, shown.itemInfo);
            return;
        }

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

    /// <summary>The same as using the tool from the bag. Whoever has none reads where to get one.</summary>
    private static void AskToDrill(Role owner, ItemInfo piece)
    {
        const int openHole = 1068;
        var (rid, index) = (owner.roleAttr.rid, piece.itemIndex);
        // maxInslay is read at the number of open holes, so a piece with 2 open takes entry 2,
        // that of its third hole.
        if (Common.m_Configs.Item.Find(row => row.scripts.Contains(openHole)) is not { } tool
            || Common.m_Configs.GetItemByID(piece.itemId)?.maxInslay.ElementAtOrDefault((int)piece.inslayNum) is not { } chance)
            return;
        // The check looks the piece up again by index, as it may have gone in the meantime. First
        // needs a pile of the tool, so the check must come before the send.
        Ask(Text(TextId.AskToOpenSocket, DataManager.Instance.GetItemNameById(tool.ID), Singleton<ItemLogic>.Instance.GetFullName(piece),
                $"{chance}%"),
            () => IsFine(owner.Belongings.WhyNotDrill(owner.itemInfos.GetValueOrDefault(index))) && CanGive(rid, tool.ID, 1),
            () => ClientSendProtocolMsg.SendItemUse(owner.Belongings.PilesOf(tool.ID, Aim.Use).First().itemIndex, 1, openHole, rid,
                [$"{index}"], false), EBoxStyle.Yes);
    }

    private void OnSelectItem(long itemId, long index, ItemInfo gem)
    {
        var shown = m_Param!;
        m_Ctrl.rightRightCtrl.SetActiveEx(true);
        var panel = m_Ctrl.rightRightCtrl.Use<UIItemGemRightScreen>(new UIItemGemRightScreenParameter(shown.role));
        // Must come before UpdateScreen, which shows btnInstall only if there is a target.
        if (shown.role.Holds(shown.itemInfo))
            panel.SetEqupGem(shown.itemId, shown.index);
        panel.UpdateScreen(itemId, index, gem, EUIItemMode.Useable);
    }
}
