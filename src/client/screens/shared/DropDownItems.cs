/*
 * Provides the entries of drop-down lists, one kind for lists within a widget and three for the
 * pop-up list. Whoever builds a list calls UpdateItem, which stores text, index and sign through
 * Keep and draws the entry. A click broadcasts these values through EventManager, and the
 * listening drop-downs recognise their own by the sign.
 */
namespace Client;

public class CommonDropDownItemCtrl : UISubCtrlBase { public Image imgLock; public ButtonBase btn; public Label txt; }
public class CommonDropDownNewItemCtrl : UISubCtrlBase { public Image imgSelect; public ButtonBase btn; public Label txt; }
public class CommonDropDownNewDuoItemCtrl : UISubCtrlBase { public Image imgSelect; public ButtonBase btn; public List<Label> txts = []; }
public class CommonDropDownNewLTItemCtrl : UISubCtrlBase { public ButtonBase btn; public Label txt; }

/// <summary>An entry of a drop-down list. A click announces it to all drop-downs with its sign.</summary>
public abstract class DropDownEntry<C> : Sub<C> where C : UISubCtrlBase
{
    /// <summary>
    /// Stays false in the pop-up entries, whose UpdateItem takes no lock.
    /// </summary>
    protected bool isLock;

    public int index { get; private set; }
    public string content { get; private set; } = "";
    public string sign { get; private set; } = "";
    protected abstract ButtonBase Button { get; }

    /// <summary>
    /// The handler reads the fields at the time of the click, so UpdateItem may fill an entry again
    /// without wiring it anew.
    /// </summary>
    public override void OnInit() => Button.AddListener(OnClickBtn);

    protected void Keep(string content, int index, string sign)
    {
        this.content = content;
        this.index = index;
        this.sign = sign;
    }

    private void OnClickBtn()
    {
        // Sent before the pop-up closes, since closing it may end this very entry.
        EventManager.OnClickDropDownItem.BroadcastMessage(content, index, isLock, sign);
        GameUIManager.Instance.CloseUI<UIXiaLaScreen>();
    }
}

public class CommonDropDownItemScreen : DropDownEntry<CommonDropDownItemCtrl>
{
    protected override ButtonBase Button => m_Ctrl.btn;

    public void UpdateItem(string content, bool isLock, int index, string sign)
    {
        Keep(content, index, sign);
        this.isLock = isLock;
        // A locked entry shows the lock in place of its text, so just one of the two is visible.
        m_Ctrl.txt.SetActiveEx(!isLock);
        m_Ctrl.imgLock.SetActiveEx(isLock);
        m_Ctrl.txt.Text = content;
    }
}

/// <summary>An entry of the pop-up list; show is the index of the one chosen now.</summary>
public interface IPopUpEntry { void UpdateItem(string content, int index, string sign, int show); }

public class CommonDropDownNewItemScreen : DropDownEntry<CommonDropDownNewItemCtrl>, IPopUpEntry
{
    protected override ButtonBase Button => m_Ctrl.btn;

    public void UpdateItem(string content, int index, string sign, int show)
    {
        Keep(content, index, sign);
        m_Ctrl.txt.Text = content;
        m_Ctrl.imgSelect.SetActiveEx(show == index);
        // Goes with the highlight: white for the entry whose index equals show, black for the
        // others.
        m_Ctrl.txt.Color = show == index ? new(1, 1, 1) : new(0, 0, 0);
    }
}

public class CommonDropDownNewDuoItemScreen : DropDownEntry<CommonDropDownNewDuoItemCtrl>, IPopUpEntry
{
    protected override ButtonBase Button => m_Ctrl.btn;

    public void UpdateItem(string content, int index, string sign, int show)
    {
        Keep(content, index, sign);
        m_Ctrl.imgSelect.SetActiveEx(show == index);
        // Zip stops at the shorter side: with two labels "a_b_c" fills in a and b, while "a"
        // leaves the second label untouched.
        foreach (var (label, part) in m_Ctrl.txts.Zip(content.Split('_')))
        {
            label.Text = part;
            label.Color = show == index ? new(1, 1, 1) : new(0, 0, 0);
        }
    }
}

public class CommonDropDownNewLTItemScreen : DropDownEntry<CommonDropDownNewLTItemCtrl>, IPopUpEntry
{
    protected override ButtonBase Button => m_Ctrl.btn;

    /// <summary>
    /// The content is a key for ColorConst here and only tints the label. It is still kept as text,
    /// so that the drop-down can look up the same colour after a click.
    /// </summary>
    public void UpdateItem(string content, int index, string sign, int show)
    {
        Keep(content, index, sign);
        m_Ctrl.txt.Color = ColorConst.Get(content);
    }
}
