namespace Client;

public partial class GameUIManager
{
    internal partial void SetCurrency(ScreenBase screen)
    {
        if (screen is UICurrencyScreen || !screen.ctrl.isJoinCurrecy)
            return;
        if (screen.ctrl.currecyShowMode == ECurrecyShowMode.None)
            CloseUI<UICurrencyScreen>();
        else if (GetUI<UICurrencyScreen>() == null)
            OpenUI<UICurrencyScreen>(new UICurrencyScreenParam(screen.ctrl.currecyShowMode), true);
    }

    private partial void SetCurrencyByCloseUI(ScreenBase closed)
    {
        if (closed is UICurrencyScreen)
            return;
        for (var i = closed.ctrl.Node.Index - 1; i >= 0; i--)
        {
            if (GetSibling(i) is { isClosing: false, ctrl.isJoinCurrecy: true } below)
            {
                SetCurrency(below);
                return;
            }
        }
    }
}
