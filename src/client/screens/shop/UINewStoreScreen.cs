/*
 * Shows the shop with a panel that describes the chosen good and sells it. The counter from
 * ShopCounter does the choosing and paying and calls Describe, which switches on one of three
 * layouts: text alone, attribute lines alone, or both. AttributeLines makes the lines for the
 * latter two.
 */
namespace Client;

public class UINewStoreCtrl : MallCtrl
{
    public UINewStoreRightCtrl storeRightCtrl;
    public Node up, down;
}

/// <summary>The shop with what a good does for its bearer, line by line.</summary>
public class UINewStoreScreen() : MallScreen<UINewStoreCtrl>(UIConst.UINewStore)
{
    protected override IShopCounter Counter => m_Ctrl.storeRightCtrl.Use<UINewStoreRightScreen>();

    /// <summary>
    /// The broadcast is not sent here but handed to Life, to run when the window goes.
    /// </summary>
    protected override void Loaded()
    {
        // The role may look different in what has been bought.
        Life.Own(EventManager.OnShowRole.BroadcastMessage);
        base.Loaded();
    }
}

public class UINewStoreRightCtrl : ShopCounterCtrl
{
    public UICommonItemCtrl itemCtrl;
    public UINewStoreRightItem1Ctrl item1Ctrl;
    public UINewStoreRightItem2Ctrl item2Ctrl;
    public UINewStoreRightItem3Ctrl item3Ctrl;
}

public class UINewStoreRightScreen : ShopCounter<UINewStoreRightCtrl>
{
    protected override void Describe(ItemDefine item)
    {
        var (text, lines) = (DataManager.Instance.GetItemDescriptionById(item.ID),
            NetDataManager.Instance.GetItemAttributes(item).OrEmpty());
        // No lines gives the text layout, even when the text is empty too; lines with an empty
        // text give the second, and 3 lines with a text the third.
        var (onlyText, onlyLines) = (lines.Count == 0, lines.Count > 0 && text.Length == 0);
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(item.ID, 1, -1);
        m_Ctrl.item1Ctrl.SetActiveEx(onlyText);
        m_Ctrl.item2Ctrl.SetActiveEx(onlyLines);
        m_Ctrl.item3Ctrl.SetActiveEx(!onlyText && !onlyLines);
        if (onlyText)
            m_Ctrl.item1Ctrl.Use<UINewStoreRightItem1Screen>().Updata(text);
        else if (onlyLines)
            m_Ctrl.item2Ctrl.Use<UINewStoreRightItem2Screen>().Updata(lines);
        else
            m_Ctrl.item3Ctrl.Use<UINewStoreRightItem3Screen>().Updata(text, lines);
    }
}

public class UINewStoreRightItem1Ctrl : UISubCtrlBase { public Label txt; }

public class UINewStoreRightItem1Screen : Sub<UINewStoreRightItem1Ctrl>
{
    public void Updata(string text) => m_Ctrl.txt.Text = text;
}

public class UINewStoreRightItem2Ctrl : UISubCtrlBase { public Node trans; public Image img; }

public class UINewStoreRightItem2Screen : Sub<UINewStoreRightItem2Ctrl>
{
    public void Updata(List<ItemAttribute> lines)
    {
        // Describe runs again when the belongings change, not just for another good, so the last
        // copies must go first or the lines would pile up.
        Now.End();
        AttributeLines.Fill(Now, m_Ctrl.img, m_Ctrl.trans, lines);
    }
}

public class UINewStoreRightItem3Ctrl : UISubCtrlBase { public Image img; public Node trans; public Label txt; }

public class UINewStoreRightItem3Screen : Sub<UINewStoreRightItem3Ctrl>
{
    public void Updata(string text, List<ItemAttribute> lines)
    {
        Now.End();
        m_Ctrl.txt.Text = text;
        AttributeLines.Fill(Now, m_Ctrl.img, m_Ctrl.trans, lines);
        // Comes after the text and the lines, as both decide how much room is needed.
        Layout.Settle(m_Ctrl.Node);
    }
}

internal static class AttributeLines
{
    private const float LineHeight = 28;

    public static void Fill(Scope scope, Image template, Node into, List<ItemAttribute> lines)
    {
        // The first two children of the template must carry a Label each, name then value. Equal
        // bounds show once: 5 and 5 give 5, while 5 and 8 give 5~8.
        scope.Copies(template, into, lines, (copy, line) =>
        {
            (copy.Node.Children[0].Get<Label>()!.Text, copy.Node.Children[1].Get<Label>()!.Text) = (line.name,
                line.min == line.max ? $"{line.min}" : $"{line.min}~{line.max}");
        });

        // The height follows the number of lines: 3 make 84 and none makes 0. The width stays as
        // it was.
        into.Box!.SizeDelta = into.Box.SizeDelta with { Y = lines.Count * LineHeight };
    }
}
