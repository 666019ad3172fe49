namespace Client;

public partial class GameUIManager
{
    /// <summary>What opens beneath another window that has a say in it, as the main screen
    /// does after a battle, waits until that one closes.</summary>
    internal partial void SetCurrency(ScreenBase screen)
    {
        if (!uiContainer.Values.Any(other => other is not UICurrencyScreen && other.ctrl.isJoinCurrecy
            && other.ctrl.Node.Index > screen.ctrl.Node.Index))
            ShowPurses(screen);
    }

    private void ShowPurses(ScreenBase screen)
    {
        if (screen is UICurrencyScreen || !screen.ctrl.isJoinCurrecy)
            return;
        if (screen.ctrl.currecyShowMode == ECurrecyShowMode.None)
            CloseUI<UICurrencyScreen>();
        else if (GetUI<UICurrencyScreen>() == null)
            OpenUI<UICurrencyScreen>(new UICurrencyScreenParam(screen.ctrl.currecyShowMode, screen.ShownRid),
                isAsycLoad: !UITool.IsAfterBattle);
    }

    private partial void SetCurrencyByCloseUI(ScreenBase closed)
    {
        if (closed is UICurrencyScreen)
            return;
        for (var i = closed.ctrl.Node.Index - 1; i >= 0; i--)
        {
            if (GetSibling(i) is { isClosing: false, ctrl.isJoinCurrecy: true } below)
            {
                ShowPurses(below);
                return;
            }
        }

        // They may only be on their way, and would come in over a battle.
        if (closed.ctrl.isJoinCurrecy && !uiContainer.Values.Any(other => other != closed && other.ctrl.isJoinCurrecy))
            CloseUI<UICurrencyScreen>();
    }
}
