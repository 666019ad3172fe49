namespace Client;

public partial class GameUIManager
{
    /// <summary>The window that closes does so because the player is done with it.</summary>
    internal bool IsLeft { get; private set; }

    /// <summary>Of one that is closed already, the next of its kind may be open.</summary>
    public void CloseUI(ScreenBase screenBase)
    {
        if (!screenBase.isClosing)
            CloseUI(screenBase.GetType().Name);
    }

    public void CloseUI<T>() where T : ScreenBase => CloseUI(typeof(T).Name);

    public void CloseUI(string name)
    {
        // A window that is loaded and waits for data stands in both tables.
        var loading = loadingList.Remove(name);
        if (uiContainer.TryGetValue(name, out var screen) && !screen.isClosing)
            Close(name, screen);
        if (loading || screen != null)
            OpenNext();
    }

    public void CloseAllUI()
    {
        _waiting.Clear();
        loadingList.Clear();
        foreach (var screen in uiContainer.Values.ToList())
        {
            uiContainer.Remove(screen.GetType().Name);
            if (!screen.isClosing)
                Guarded(screen.Close);
        }

        uiStatus.Clear();
        LiftVeil();
        HideStill();
    }

    private void Close(string name, ScreenBase screen)
    {
        SetCurrencyByCloseUI(screen);
        uiStatus.Remove(screen);
        uiContainer.Remove(name);
        ResumeHideScreen(screen);
        LeaveVeil(screen);
        Forget(screen);
        var isWithin = IsLeft;
        IsLeft = !UIRegister.Instance.IsClosing;
        Guarded(screen.Close);
        IsLeft = isWithin;
        foreach (var open in uiContainer.Values.ToList())
            open.Refresh();
    }

    /// <summary>Whatever a window does wrong while it closes, the others must come back.</summary>
    private static void Guarded(Action close)
    {
        try
        {
            close();
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }
}
