/*
 * Sets up the forge window and keeps its right side in step with the chosen mode. The window
 * creates its parts once per opening, the left page last. From then on the sides talk through
 * broadcasts: OnClickCombinMode decides which right pages are visible, and OnItemCombinSelect
 * carries the recipe. The enums and CombinModes are shared by both sides, and UIItemCombinTab is
 * the tab used for the types on the left.
 */
namespace Client;

/// <summary>
/// Combin and Refining work with grouped recipes, Pet and Item with offerings. The number of a mode
/// is also a key for looking up recipe groups, so the order must stay: Combin is 1, Refining 2.
/// </summary>
public enum EUIItemCombinMode { None, Combin, Refining, Pet, Item }

/// <summary>
/// Cast to a number as the second key of the recipe groups, so new members must not shift the
/// existing ones.
/// </summary>
public enum EUIItemCombinType { None, Equip, Item, Gem, Pet }

/// <summary>
/// For a Combin recipe whose row has targetId 340 Makes returns 340, and for 340 in Refining it
/// returns 340 as well. An unknown recipe gives 0.
/// </summary>
public static class CombinModes
{
    /// <summary>The thing that a recipe makes. What is refined is its own recipe.</summary>
    public static long Makes(this EUIItemCombinMode mode, long recipe) =>
        mode == EUIItemCombinMode.Refining ? recipe : Common.m_Configs.GetExchangeItemByID(recipe)?.targetId ?? 0;
}

public record UIItemCombinScreenParameter(EUIItemCombinType combinType) : ScreenParameter;

public class UIItemCombinCtrl : UICtrlBase
{
    public UIItemCombinLeftCtrl leftCtrl;
    public UIItemCombinRightCtrl rightCtrl;
    public UIItemCombinCurrencyCtrl currencyCtrl;
    public UIItemCombinBgCtrl bgCtrl;
}

/// <summary>Making things out of others, refining equipment, and offering up pets or
/// things. Its left side chooses, the right side follows.</summary>
public class UIItemCombinScreen() : Screen<UIItemCombinCtrl, UIItemCombinScreenParameter>(UIConst.UIItemCombin)
{
    protected override void Loaded()
    {
        Life.Atlas("uispr_itemcombin");
        // Tied to the loaded window rather than to a single opening, as is the atlas.
        Life.Own(SoundBgmManager.Instance.UnloadSynSoundSoundAsset);
    }

    protected override void Open()
    {
        // The left side comes last because it sends its first recipe while it opens, and the right
        // pages must be there to hear it.
        m_Ctrl.bgCtrl.Use<UIItemCombinBgScreen>();
        m_Ctrl.rightCtrl.Use<UIItemCombinRightScreen>();
        m_Ctrl.currencyCtrl.Use<UIItemCombinCurrencyScreen>();
        m_Ctrl.leftCtrl.Use<UIItemCombinLeftScreen>(new UIItemCombinLeftScreenParam(m_Param?.combinType ?? EUIItemCombinType.Equip));
    }
}

public class UIItemCombinRightCtrl : UISubCtrlBase
{
    public UIItemCombinRightItemInfoCtrlCtrl rightItemInfoCtrlCtrl;
    public UIItemCombinRightItemInfoCtrl rightItemInfoCtrl;
    public UIItemCombinRightItemRefineryCtrl rightItemRefineryCtrl;
    public UIItemCombinRightItemPetPanelCtrl rightItemPetPanelCtrl;
    public UIItemCombinRightDownItemPetCtrl rightDownitemPetCtrl;
    public UIItemCombinRightRightItemPetCtrl rightRightItemPetItemCtrl;
    public UIItemCombinRightRightPetCtrl rightRightPetCtrl;
    public ItemRightInfoCtrl itemRightInfoCtrl;
}

/// <summary>Shows the pages of the chosen mode.</summary>
public class UIItemCombinRightScreen : Page<UIItemCombinRightCtrl>
{
    protected override void Open()
    {
        m_Ctrl.rightItemInfoCtrl.Use<UIItemCombinRightItemInfoScreen>();
        m_Ctrl.rightItemPetPanelCtrl.Use<UIItemCombinRightItemPetPanelScreen>();
        m_Ctrl.rightDownitemPetCtrl.Use<UIItemCombinRightDownItemPetScreen>();
        m_Ctrl.rightRightItemPetItemCtrl.Use<UIItemCombinRightRightItemPetScreen>();
        m_Ctrl.rightRightPetCtrl.Use<UIItemCombinRightRightPetScreen>();
        Now.On(EventManager.OnClickCombinMode, OnClickCombinMode);
        // Called by hand, since the left side starts in Combin and broadcasts a mode only when it
        // changes.
        OnClickCombinMode(EUIItemCombinMode.Combin);
    }

    private void OnClickCombinMode(EUIItemCombinMode mode)
    {
        var (combines, refines) = (mode == EUIItemCombinMode.Combin, mode == EUIItemCombinMode.Refining);
        // Hidden at every change of mode, whichever mode comes next.
        m_Ctrl.rightItemInfoCtrl.SetActiveEx(false);
        m_Ctrl.itemRightInfoCtrl.SetActiveEx(combines || refines);
        m_Ctrl.rightItemInfoCtrlCtrl.SetActiveEx(combines);
        m_Ctrl.rightItemRefineryCtrl.SetActiveEx(refines);
        // The panel and the lower places serve both kinds of offering; only the right-hand page
        // differs between items and pets.
        m_Ctrl.rightItemPetPanelCtrl.SetActiveEx(!combines && !refines);
        m_Ctrl.rightDownitemPetCtrl.SetActiveEx(!combines && !refines);
        m_Ctrl.rightRightItemPetItemCtrl.SetActiveEx(mode == EUIItemCombinMode.Item);
        m_Ctrl.rightRightPetCtrl.SetActiveEx(mode == EUIItemCombinMode.Pet);

        // Recipes begin anew in each of their modes.
        if (combines || refines)
        {
            m_Ctrl.rightItemInfoCtrlCtrl.Use<UIItemCombinRightItemInfoCtrlScreen>();
            m_Ctrl.rightItemRefineryCtrl.Use<UIItemCombinRightItemRefineryScreen>();
            m_Ctrl.itemRightInfoCtrl.Use<ItemRightInfoScreen>();
        }
    }
}

/// <summary>A tab with a picture and a look of its label for each state.</summary>
public class UIItemCombinTab : Component
{
    public ToggleBase toggle;
    public Image imgActive, imgUnActive;
    public Label txt;
    [Optional] public NewTxtConfig? active, unActive;
    public readonly Signal<bool> onValueChanged = new();

    public bool isOn
    {
        get => toggle.IsOn;
        // Raises onValueChanged even if the toggle already had this value. The left page needs
        // that: turning on a tab that is on already must still load its recipes. The state is read
        // back from the toggle, so the pictures follow what it really took.
        set
        {
            toggle.IsOn = value;
            OnValueChanged(toggle.IsOn);
        }
    }

    /// <summary>
    /// Brings the pictures and the label up to date before listeners run. Without a configured look
    /// for the state the label stays as it is.
    /// </summary>
    public void OnValueChanged(bool b)
    {
        imgActive.SetActiveEx(b);
        imgUnActive.SetActiveEx(!b);
        if ((b ? active : unActive) is { } look)
            txt.Node.Get<RichTextConfig>()?.SetConfig(look);
        onValueChanged.Raise(b);
    }

    protected override void OnCreated()
    {
        toggle.Changed.Add(OnValueChanged);
        // Draws the starting state, which no change of the toggle would announce.
        OnValueChanged(toggle.IsOn);
    }
}
