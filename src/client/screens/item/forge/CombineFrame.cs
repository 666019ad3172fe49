/*
 * Dresses the forge window with its background and its row of currencies. The background swaps two
 * sets of nodes and the help text whenever the mode changes, and the currencies are filled again
 * whenever what the role owns changes.
 */
namespace Client;

public class UIItemCombinBgCtrl : UISubCtrlBase
{
    public List<Node> bg1 = [], bg2 = [];
    public Label txtInfo;
    [Optional] public Label? txtStage;
}

/// <summary>The ground of the window: one look for making and refining, another for offerings.</summary>
public class UIItemCombinBgScreen : Page<UIItemCombinBgCtrl>
{
    protected override void Open()
    {
        Now.On(EventManager.OnClickCombinMode, OnClickCombinMode);
        // The event tells only of later changes, so the starting look is set by hand.
        OnClickCombinMode(EUIItemCombinMode.Combin);
    }

    private void OnClickCombinMode(EUIItemCombinMode mode)
    {
        // Pet and Item modes share the offering look; any other mode gets the one for making.
        var isOffering = mode is EUIItemCombinMode.Pet or EUIItemCombinMode.Item;
        m_Ctrl.bg1.ForEach(part => part.Active = !isOffering);
        m_Ctrl.bg2.ForEach(part => part.Active = isOffering);
        m_Ctrl.txtInfo.Text = Text(isOffering ? TextId.SacrificeHelp : TextId.MakingHelp);
        if (m_Ctrl.txtStage != null)
            m_Ctrl.txtStage.Text = Text(TextId.MakingStage);
    }
}

public class UIItemCombinCurrencyCtrl : UISubCtrlBase { public List<CurrecyItemCtrl> list = []; }

public class UIItemCombinCurrencyScreen : Page<UIItemCombinCurrencyCtrl>
{
    protected override void Open()
    {
        Now.OnOwned(Refill);
        Refill();
    }

    private void Refill() => m_Ctrl.list.ForEach(sum => sum.Use<CurrecyItemScreen>());
}
