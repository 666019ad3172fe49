/*
 * Lets the player choose one entry of a list and shows the choice in the widget.
 * CommonDropDownScreen builds its entries inside the widget, while the heirs of PopUpDropDown hand
 * theirs to UIXiaLaScreen. Either way the choice comes back as an OnClickDropDownItem message that
 * reaches all listeners, so a widget compares the sign before it reacts. Two open widgets with the
 * same sign would follow each other's clicks.
 */
namespace Client;

public enum XiaLaType { ChangDu1, ChangDu2, ChangDu3, Yanse, Yanse2, DuoKuang1 }

public record CommonDropDownScreenParam(List<string> itemContents, int showIndex, bool isLock, string sign) : ScreenParameter;

/// <summary>
/// The type goes on to the pop-up list and also decides in CommonNewDropDownScreen whether an entry
/// is a text or a colour.
/// </summary>
public record CommonNewDropDownScreenParam(List<string> itemContents, int showIndex, bool down, XiaLaType xiaLaType, string sign)
    : ScreenParameter;

public class CommonDropDown : UISubCtrlBase
{
    public ButtonBase btn;
    public Label txtContent;
    public CommonDropDownItemCtrl itemCtrl;
    public Node content;
    public ScrollView scrollRect;
}

public class CommonNewDropDown : UISubCtrlBase { public ButtonBase btn; public Label txtContent; public Node content; }
public class CommonNewDuoDropDown : UISubCtrlBase { public ButtonBase btn; public List<Label> txtContent = []; public Node content; }

/// <summary>A choice whose list is part of the widget. It hears the entries that carry its own sign.</summary>
public class CommonDropDownScreen : Page<CommonDropDown, CommonDropDownScreenParam>
{
    protected override void Open()
    {
        if (m_Param is not { } choice)
            return;
        Now.On(EventManager.OnClickDropDownItem, OnClickDropDownItem);
        PopUpList.Bind(Now, m_Ctrl.btn, m_Ctrl.scrollRect.Node);
        for (var i = 0; i < choice.itemContents.Count; i++)
            CreateItem(choice.itemContents[i], false, i);
        // The locked entry follows the real ones and takes the next index: after three texts it is
        // 3, which lies outside itemContents.
        if (choice.isLock)
            CreateItem("", true, choice.itemContents.Count);
        // An index outside the list, negative ones included, yields null and so an empty label.
        m_Ctrl.txtContent.Text = choice.itemContents.ElementAtOrDefault(choice.showIndex) ?? "";
    }

    private void CreateItem(string text, bool isLock, int index)
    {
        var entry = Now.Copy(m_Ctrl.itemCtrl, m_Ctrl.content);
        // The copy is switched on in case the pattern it was made from is hidden.
        entry.SetActiveEx(true);
        entry.Use<CommonDropDownItemScreen>().UpdateItem(text, isLock, index, m_Param!.sign);
    }

    private void OnClickDropDownItem(string text, int index, bool isLock, string sign)
    {
        if (sign != m_Param?.sign)
            return;
        // A click on the locked entry closes the list but leaves the chosen text.
        if (!isLock)
            m_Ctrl.txtContent.Text = text;
        m_Ctrl.scrollRect.SetActiveEx(false);
    }
}

/// <summary>A choice whose list is a pop-up at the widget.</summary>
public abstract class PopUpDropDown<C> : Page<C, CommonNewDropDownScreenParam>
    where C : UISubCtrlBase
{
    /// <summary>
    /// Begins with the parameter's index and follows the clicks, so a list that is opened again
    /// marks the latest choice.
    /// </summary>
    public int showIndex { get; private set; }
    protected abstract ButtonBase Opener { get; }
    protected abstract Node Place { get; }

    protected override void Open()
    {
        if (m_Param is not { } choice)
            return;
        showIndex = choice.showIndex;
        Now.On(EventManager.OnClickDropDownItem, OnClickDropDownItem);
        Now.On(Opener.Clicked, OnClickOpen);
        // The list is a window of its own and would outlive this page. The sign is compared
        // because the open list may belong to another widget.
        Now.Own(() =>
        {
            if (GameUIManager.Instance.GetUI<UIXiaLaScreen>() is { } list && list.IsOf(choice.sign))
                list.CloseSelf();
        });
        Show(choice.itemContents.ElementAtOrDefault(showIndex) ?? "");
    }

    protected abstract void Show(string entry);

    private void OnClickOpen()
    {
        var choice = m_Param!;
        GameUIManager.Instance.OpenUI<UIXiaLaScreen>(new UIXiaLaParam(Place, choice.itemContents, choice.down, showIndex,
            choice.xiaLaType, choice.sign), true);
    }

    private void OnClickDropDownItem(string text, int index, bool isLock, string sign)
    {
        // A locked entry changes neither the index nor what is shown.
        if (sign != m_Param?.sign || isLock)
            return;
        showIndex = index;
        Show(text);
    }
}

public class CommonNewDropDownScreen : PopUpDropDown<CommonNewDropDown>
{
    protected override ButtonBase Opener => m_Ctrl.btn;
    protected override Node Place => m_Ctrl.content;

    protected override void Show(string entry)
    {
        // For the two colour types the entry is a key for ColorConst: the label changes its colour
        // and keeps its text.
        if (m_Param!.xiaLaType is XiaLaType.Yanse or XiaLaType.Yanse2)
            m_Ctrl.txtContent.Color = ColorConst.Get(entry);
        else
            m_Ctrl.txtContent.Text = entry;
    }
}

public class CommonNewDuoDropDownScreen : PopUpDropDown<CommonNewDuoDropDown>
{
    protected override ButtonBase Opener => m_Ctrl.btn;
    protected override Node Place => m_Ctrl.content;

    protected override void Show(string entry)
    {
        // Split at '_' in the same way as the entries of the list. An empty entry still gives one
        // empty part, so it clears the first label only.
        foreach (var (label, part) in m_Ctrl.txtContent.Zip(entry.Split('_')))
            label.Text = part;
    }
}
