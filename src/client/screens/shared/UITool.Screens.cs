namespace Client;

/// <summary>What every window needs: pictures by id, short notices, sizes, and the ways to the detail views.</summary>
public static partial class UITool
{
    public static void ShowTipMsgBox(string text)
    {
        if (GameUIManager.Instance.GetUI<UITipMsgBoxScreen>() is { } open)
            open.SetContent(text);
        else
            GameUIManager.Instance.OpenUI<UITipMsgBoxScreen>(new UITipMsgBoxScreenParam(text), true);
    }

    /// <summary>A tip for a moment; also a line of the chat when asked, or that alone.</summary>
    public static void ShowRollTipMsgBox(string text, bool isSendToChat, bool isOnScreen = true)
    {
        Log.Remark(LanguageUtil.InOwnScript(text));
        if (isOnScreen && !ShowTip(text))
            return;

        // What was said about accounts and new roles means nothing in the town.
        if (isSendToChat && StateMachine.Instance.CurrentState is not (Login or NewLoginOut))
            ChatLogic.SendToChatMsg(text);
    }

    /// <summary>Answers no where it has just been said.</summary>
    private static bool ShowTip(string text)
    {
        var windows = GameUIManager.Instance;
        if (windows.GetUI<UIRollTipMsgBoxScreen>() is { } open)
            return open.ShowUIFlapScreen(text);
        if (windows.loadingList.GetValueOrDefault(nameof(UIRollTipMsgBoxScreen))?.param is UIRollTipMsgBoxParameter loading)
            loading.More.Add(text);
        else
            windows.OpenUI<UIRollTipMsgBoxScreen>(new UIRollTipMsgBoxParameter(text), true);
        return true;
    }

    public static partial void ShowNavigation(bool show)
    {
        if (!show)
            GameUIManager.Instance.CloseUI<UINavigateScreen>();
        else if (!GameUIManager.Instance.IsHasUI<UINavigateScreen>())
            GameUIManager.Instance.OpenUI<UINavigateScreen>();
    }

    public static partial void CloseMapTransfer() => GameUIManager.Instance.CloseUI<UIMapTransferScreen>();

    public static void ShowMainScene()
    {
        GameUIManager.Instance.OpenUI<UIHomeScreen>(null, isAsycLoad: !IsAfterBattle);
        SetSceneActive(true);
    }

    public static void HideMainScene()
    {
        Singleton<MainLogic>.Instance.EndTransfer();
        GameUIManager.Instance.CloseUI<UIHomeScreen>();
        // Usually the main screen has done so. It doesn't come to it where the role that is turned to fights already.
        UIHomeScreen.OpenLasting();
        SetSceneActive(false);
        ShowHideUI(false);
    }

    public static void ShowHideUI(bool show) => GameUIManager.Instance.GetUI<ChatPanelScreen>()?.SetBoolMessage(show);

    public static void ShowHideBulletin(bool show)
    {
        if (GameUIManager.Instance.GetUI<UIBulletinScreen>() is { } open)
            open.ShowHide(show);
        else if (show)
            GameUIManager.Instance.OpenUI<UIBulletinScreen>(null, true);
    }

    public static void BulletinString(string text) => GameUIManager.Instance.GetUI<UIBulletinScreen>()?.SetString(text);

    public static void ShowGetItem(long itemId) => ShowGain<UIGetItemScreen>(new UIGetItemScreenParam(itemId));
    public static void ShowGetMultItem(List<ItemAddInfo> items) => ShowGain<UIGetMultItemScreen>(new UIGetMultItemScreenParam(items));
    public static void ShowGetPet(PetInfo petInfo) => ShowGain<UIGetPetScreen>(new UIGetPetScreenParam(petInfo));

    public static partial bool IsGainShown =>
        GameUIManager.Instance.IsHasUI<UIGetItemScreen>() || GameUIManager.Instance.IsHasUI<UIGetMultItemScreen>()
            || GameUIManager.Instance.IsHasUI<UIGetPetScreen>();

    /// <summary>After a battle the map comes first. The tips and flying pictures that came with it say the same, and would lie over
    /// it. Of several that come together it shows the first, and tips tell of the others.</summary>
    private static void ShowGain<S>(ScreenParameter gain) where S : ScreenBase
    {
        var windows = GameUIManager.Instance;
        if (windows.IsLoading(typeof(S)))
            return;
        if (windows.GetUI<UIRollTipMsgBoxScreen>() is { } tips)
            tips.Clear();
        else
            windows.CloseUI<UIRollTipMsgBoxScreen>();                      // the first tip of all still waits for its box
        windows.GetUI<UICurrencyFlyScreen>()?.Clear();
        if (CameraMgr.Instance.IsMapComing)
            CameraMgr.Instance.WhenMapIsNear(() => windows.OpenUI<S>(gain, isAsycLoad: true));
        else
            windows.OpenUI<S>(gain, isAsycLoad: true);
    }

    /// <summary>Hands over the picture of this frame once it is complete.</summary>
    public static IEnumerator ScreenShotTex(Action<Texture>? taken)
    {
        yield return Wait.EndOfFrame;
        var picture = Bitmap.Screen();
        var texture = new Texture(picture.Width, picture.Height);
        texture.Put(picture);
        taken?.Invoke(texture);
    }

    /// <summary>All of the main screen is at hand then, and comes back at once.</summary>
    internal static bool IsAfterBattle =>
        StateMachine.Instance is { CurrentState: Gaming, PreviousState: Battle or WatchBattle };

    private static void SetSceneActive(bool active)
    {
        Singleton<MapLogic>.Instance.ShowMapBuildWarp(active);
        Singleton<MainLogic>.Instance.SetAllRoleActive(active);
    }
}
