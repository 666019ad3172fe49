namespace Client;

/// <summary>A place in the bag or on a page of a depot. Requests name the thing in it by its index.</summary>
public sealed record BagPlace(long Pos, long Index, ItemInfo? Item, Role Role, EUIItemMode Mode)
{
    /// <summary>Still to be bought.</summary>
    public bool IsLocked { get; init; }

    /// <summary>Marked to be thrown away.</summary>
    public bool IsDoomed { get; init; }
}

public class UIBagBaseItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl itemCtrl;
    public Image imgLock, imgSelect, imgDel;
    public ButtonBase btn;
    public Label txtQiangHua;
    [Optional] public Image? imgBang, imgGift;
}

public class UIBagBaseItemScreen : Cell<UIBagBaseItemCtrl, BagPlace>
{
    private const float IconSize = 68;

    protected override void Fill()
    {
        var item = Row.Item;
        Now.On(m_Ctrl.btn.Clicked, Pick);
        m_Ctrl.imgLock.SetActiveEx(Row.IsLocked);
        m_Ctrl.imgDel.SetActiveEx(Row.IsDoomed);
        m_Ctrl.imgBang.SetActiveEx(item?.bind == 1);
        // The dot on the way to the bag means these.
        m_Ctrl.imgGift.SetActiveEx(item != null && Row.Mode != EUIItemMode.TakeOut && Row.Role.Belongings.IsUnopenedGift(item));
        m_Ctrl.txtQiangHua.SetActiveEx(item?.itemUpLevel > 0);
        m_Ctrl.itemCtrl.SetActiveEx(item != null);
        if (item == null)
            return;

        m_Ctrl.txtQiangHua.Text = $"+{item.itemUpLevel}";
        var cell = m_Ctrl.itemCtrl.Use<UICommonItemScreen>(new UICommonItemScreenParameter(Row.Role));
        cell.UpdateItemByInfo(item, Row.Index);
        cell.SetItemMode(Row.Mode);
        m_Ctrl.itemCtrl.imgLock.SetActiveEx(item.itemLock);
        UITool.SetImageSize(m_Ctrl.itemCtrl.imgIcon, EImageSizeType.MatchWidthAdaptive, new(IconSize));
        SetName(BagNames.AreShown);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);
    public void SetName(bool isShown) => m_Ctrl.itemCtrl.txtName.SetActiveEx(isShown);
}

/// <summary>Whether bag and depots show the names of things: a setting of the device.</summary>
internal static class BagNames
{
    public static bool AreShown => LocalStore.GetIntValue(LocalName.BagShowName) == 1;

    public static void Toggle()
    {
        LocalStore.SetIntValue(LocalName.BagShowName, AreShown ? 0 : 1, 0);
        EventManager.OnShowBagName.BroadcastMessage(AreShown);
    }

    /// <summary>Lets the cells of a list follow the setting.</summary>
    public static void Follow(Scope scope, ReuseLayout list) => scope.On(EventManager.OnShowBagName, isShown =>
    {
        foreach (var cell in list.subScreenList.OfType<UIBagBaseItemScreen>().Where(c => c.ctrl != null))
            cell.SetName(isShown);
    });
}

/// <summary>A click on a thing shows its details. Beside an open depot two quick ones store it or take it out.</summary>
internal sealed class PlaceClicks
{
    private const float DoubleClickSeconds = 0.3f;

    private BagPlace? _clicked;
    private Scheduler? _single;

    public PlaceClicks(Scope scope) => scope.Own(Forget);

    public void Click(BagPlace place)
    {
        if (place.Item is not { } item)
            return;
        var (before, isDepot) = (_clicked, place.Mode is EUIItemMode.Deposit or EUIItemMode.TakeOut);
        Forget();
        if (!isDepot)
        {
            ShowDetails(place, item);
        }
        else if (before?.Item == item)
        {
            var function = place.Mode == EUIItemMode.Deposit ? EItemScripts.TakeIn : EItemScripts.TakeOut;
            EventManager.OnClickItemDetailsFunc.BroadcastMessage(item.itemId, (long)function, place.Index, (int)item.overlay);
        }
        else
        {
            _clicked = place;
            _single = Scheduler.DaleyScheduler(DoubleClickSeconds, () =>
            {
                Forget();
                ShowDetails(place, item);
            });
        }
    }

    private static void ShowDetails(BagPlace place, ItemInfo item) =>
        UITool.OpenUIItemDetailsScreen(item.itemId, item, place.Mode, place.Role.roleAttr.rid);

    /// <summary>What was clicked is no longer there.</summary>
    public void Forget()
    {
        _single?.StopScheduler();
        (_clicked, _single) = (null, null);
    }
}
