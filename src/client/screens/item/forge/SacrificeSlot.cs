/*
 * Shows one offered item or pet in a slot, with a button to take it out again. The public Updata
 * overloads end in Show, which turns on the filled look, picks the item or the pet parts and binds
 * the button. The slot changes no selection itself: the button only broadcasts what is to go. A
 * change of mode prepares the matching parts before anything is offered.
 */
namespace Client;

/// <summary>Some pieces of a thing that are offered up.</summary>
public class ItemCombinRightDownItem(ItemInfo itemInfo, int num)
{
    public ItemInfo itemInfo = itemInfo;
    public int num = num;
}

public class UIItemCombinRightDownItemPetItemCtrl : UISubCtrlBase
{
    public Node bg, bg1, bg2;
    public UICommonItemCtrl itemCtrl;
    public CommonPetCtrl petCtrl;
    public Label score;
    public ButtonBase onClose;
}

/// <summary>One of the places for what is offered up. Its button takes the thing or pet out again.</summary>
public class UIItemCombinRightDownItemPetItemScreen : Sub<UIItemCombinRightDownItemPetItemCtrl>
{
    public override void OnInit()
    {
        // Ends what an earlier init has subscribed, so that a slot that is set up again doesn't
        // answer one broadcast twice.
        Now.End();
        Now.On(EventManager.OnClickCombinMode, OnClickCombinMode);
        InitScreen();
    }

    public void InitScreen() => m_Ctrl.bg2.Active = false;

    public void OnClickCombinMode(EUIItemCombinMode mode)
    {
        if (mode is EUIItemCombinMode.Item or EUIItemCombinMode.Pet)
            ShowFor(isPet: mode == EUIItemCombinMode.Pet);
    }

    /// <summary>
    /// The button sends a count of 0 for this item, while num is only the amount that is displayed.
    /// </summary>
    public void Updata(ItemInfo itemInfo, int num)
    {
        Show(isPet: false, () => EventManager.OnClickItemCombin.BroadcastMessage(itemInfo, 0));
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(itemInfo.itemId, num, itemInfo.itemIndex);
    }

    public void Updata(PetInfo petInfo) => Updata(petInfo, petInfo, null, 0);
    public void Updata(PetInfo depotInfo, long petDepotIndex) => Updata(depotInfo, null, depotInfo, petDepotIndex);

    /// <summary>
    /// Just one of carried and stored is set. It tells listeners where the pet came from, and
    /// depotIndex counts only with stored.
    /// </summary>
    private void Updata(PetInfo pet, PetInfo? carried, PetInfo? stored, long depotIndex)
    {
        Show(isPet: true, () => EventManager.OnClickRightPetItem.BroadcastMessage(carried, false, stored, depotIndex));
        m_Ctrl.petCtrl.Use<CommonPetScreen>().UpdatePet(pet);
        m_Ctrl.score.Text = $"{Text(TextId.PetScore)}：{pet.score}";
    }

    private void Show(bool isPet, Action takeOut)
    {
        m_Ctrl.bg2.Active = true;
        ShowFor(isPet);
        m_Ctrl.onClose.AddListener(takeOut);
    }

    private void ShowFor(bool isPet)
    {
        (m_Ctrl.bg.Active, m_Ctrl.bg1.Active) = (!isPet, isPet);
        m_Ctrl.itemCtrl.SetActiveEx(!isPet);
        m_Ctrl.petCtrl.SetActiveEx(isPet);
        m_Ctrl.score.SetActiveEx(isPet);
    }
}
