/*
 * Turns an item's mode into a list of function numbers and shows them as buttons, with a menu if
 * there are more than two. Open builds the list once; a click broadcasts the chosen function with
 * the item's id, index and number, and then as a rule closes the screen that holds this page.
 * `ItemScripts`, the button names and the menu entries are tied by position, so their order must
 * stay the same.
 */
namespace Client;

public record UIItemBottomScreenParam(long itemId, long itemIndx, long uniqueIndex, EUIItemMode mode, int num) : ScreenParameter
{
    /// <summary>
    /// A field that can be written, because Open's callback keeps it at the size of the pile; a
    /// click then broadcasts the present number.
    /// </summary>
    public int num = num;
}

public class UIItemBottomCtrl : UISubCtrlBase { public ButtonBase btnLeft, btnRight, btnDiscard; public MenuButton menu; }

/// <summary>What can be done with an item where it lies. Whoever owns the place hears of the choice and does it.</summary>
public class UIItemBottomScreen : Page<UIItemBottomCtrl, UIItemBottomScreenParam>
{
    private const int Discard = 1000, TakeOff = 1006, UseSeveral = 1028, Deposit = 1029, TakeOut = 1030, Split = 1065;

    private List<int> ItemScripts = [];

    protected override void Open()
    {
        ItemScripts = m_Param == null || Common.m_Configs.GetItemByID(m_Param.itemId) is not { } row ? [] : Functions(m_Param, row);
        m_Ctrl.SetActiveEx(m_Param is { mode: not EUIItemMode.Look });
        BuildBottom(ItemScripts);
        // Blessings lie on their pet, and not among the role's things.
        if (m_Param is { mode: EUIItemMode.Useable or EUIItemMode.Used, itemIndx: > 0 } item
            && Shown.itemInfos.GetValueOrDefault(item.itemIndx)?.itemId == item.itemId)
            Now.OnOwned(() =>
            {
                // A pile that went from 5 to 3 makes the next click report 3; an item that has
                // gone closes the host.
                if (Shown.itemInfos.TryGetValue(item.itemIndx, out var held))
                    item.num = (int)held.overlay;
                else
                    CloseHost();
            });
    }

    private static List<int> Functions(UIItemBottomScreenParam item, ItemDefine row)
    {
        switch (item.mode)
        {
            case EUIItemMode.Useable:
                // Copied, because the additions below mustn't get into the config row.
                List<int> functions = [.. row.scripts];
                if (item.num >= 2)
                    functions.Add(Split);
                if (!row.isNotDiscarded)
                    functions.Add(Discard);
                if (row.canUseMuch && item.num >= 2)
                    functions.Add(UseSeveral);
                return functions;
            case EUIItemMode.Used:
                return [TakeOff];
            case EUIItemMode.Deposit:
                return [Deposit];
            case EUIItemMode.TakeOut:
                return [TakeOut];
            default:
                return [];
        }
    }

    /// <summary>Two functions have a button each; of more the first has one and the others a menu.</summary>
    private void BuildBottom(List<int> functions)
    {
        var names = DataManager.Instance.GetItemButtonName(functions);
        // The order of the cases matters: [_, Discard] must stand before [_, _], or Discard would
        // land on btnRight. With three or more functions only the first gets a button.
        List<ButtonBase> buttons = functions switch
        {
            [] => [],
            [Discard] => [m_Ctrl.btnDiscard],
            [_, Discard] => [m_Ctrl.btnLeft, m_Ctrl.btnDiscard],
            [_, _] => [m_Ctrl.btnLeft, m_Ctrl.btnRight],
            _ => [m_Ctrl.btnLeft],
        };
        foreach (var button in new[] { m_Ctrl.btnLeft, m_Ctrl.btnRight, m_Ctrl.btnDiscard })
            button.SetActiveEx(buttons.Contains(button));
        foreach (var (i, button) in buttons.Index())
            SetButton(button, names[i], functions[i]);
        m_Ctrl.menu.SetActiveEx(functions.Count > 2);
        // The menu leaves out the first function, so positions move down by one: in [script,
        // Split, Discard, UseSeveral] Discard is at 2 and becomes 1. Without Discard the result is
        // -2, which fits no entry.
        if (functions.Count > 2)
            SetMenuButton(names[1..], functions.IndexOf(Discard) - 1, OnClickMenuBtn);
    }

    private void SetButton(ButtonBase button, string text, int function)
    {
        if (button.Node.Down<Label>() is { } label)
            label.Text = text;
        Now.On(button.Clicked, () => OnClickBtn(function));
    }

    private void SetMenuButton(List<string> texts, int destroys, Action<int> action)
    {
        m_Ctrl.menu.Init(texts, destroys);
        m_Ctrl.menu.onClickButton = action;
    }

    private void OnClickBtn(int function)
    {
        var item = m_Param!;
        EventManager.OnClickItemDetailsFunc.BroadcastMessage(item.itemId, function, item.itemIndx, item.num);
        // Differs from the event above only in the index it carries: uniqueIndex in place of
        // itemIndx.
        EventManager.OnClickItemDetailsNewFunc.BroadcastMessage(item.itemId, function, item.uniqueIndex, item.num);
        CloseAfter(function);
    }

    private void OnClickMenuBtn(int index)
    {
        var item = m_Param!;
        // The menu starts at the second function, so its entry 0 is `ItemScripts[1]`.
        EventManager.OnClickItemDetailsFunc.BroadcastMessage(item.itemId, ItemScripts[index + 1], item.itemIndx, item.num);
        CloseAfter(ItemScripts[index + 1]);
    }

    /// <summary>Whoever is told to unlock a thing first still sees its lock.</summary>
    private void CloseAfter(int function)
    {
        if (function != Discard || Shown.itemInfos.GetValueOrDefault(m_Param!.itemIndx)?.itemLock != true)
            CloseHost();
    }

    private void CloseHost()
    {
        if (parentScreen != null)
            GameUIManager.Instance.CloseUI(parentScreen);
    }
}
