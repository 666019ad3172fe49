/*
 * Lets the player pick a language and restarts the client's windows with it. A row's toggle
 * broadcasts its code, the screen keeps the latest in selectLan, and the button applies it.
 */
namespace Client;

public class UISelectLanguageCtrl : UICtrlBase { public ButtonBase btn; public ReuseLayout reuseLayout; }

/// <summary>The language of all texts. Every look-up reads it, so all windows start anew with it.</summary>
public class UISelectLanguageScreen() : Screen<UISelectLanguageCtrl>(UIConst.UISelectLanguage, "uispr_uiselectlanguage")
{
    private static readonly List<string> lanList = ["scn", "tcn"];
    /// <summary>
    /// Empty until a row is chosen; the button then only shows a tip.
    /// </summary>
    private string selectLan = "";

    /// <summary>
    /// Does nothing, so a click on the mask doesn't close the window.
    /// </summary>
    public override void OnClickMask() { }

    protected override void Open()
    {
        Now.On(EventManager.OnSelectLanguage, code => selectLan = code);
        Now.On(m_Ctrl.btn.Clicked, OnClick);
        new Rows<string>(Now, m_Ctrl.reuseLayout, typeof(UISelectLanguageItemScreen), key: code => code).Show(lanList);
    }

    private void OnClick()
    {
        if (selectLan.Length == 0)
        {
            Tip(TextId.ChooseOption);
            return;
        }

        // Stored before the texts are reread and OnLogin runs, so that look-ups from here on find
        // the new language.
        LocalStore.SetStringValue(LocalName.Language, selectLan);
        Singleton<ItemLogic>.Instance.Init();
        CloseSelf();
        GameUIManager.Instance.CloseAllUI();
        Texts.Reread();
        NetDataManager.Instance.OnLogin();
    }
}

public class UISelectLanguageItemCtrl : UISubCtrlBase { public ToggleBase tog; public Label txt; }

public class UISelectLanguageItemScreen : Cell<UISelectLanguageItemCtrl, string>
{
    protected override void Fill()
    {
        // Any code other than scn is labelled as traditional, so a third language needs its own
        // case here.
        m_Ctrl.txt.Text = Text(Row == "scn" ? TextId.LanguageSimplified : TextId.LanguageTraditional);
        Now.WhenOn(m_Ctrl.tog.Changed, () => EventManager.OnSelectLanguage.BroadcastMessage(Row));
    }
}
