namespace Client;

/// <summary>Two piles of one thing meet: they become one, or change places. Only the cross leaves both where they are.</summary>
internal static class PileQuestion
{
    public static void Ask(Func<bool> areThere, Action<bool> answered) =>
        GameUIManager.Instance.OpenUI<UIConfirmMsgBoxScreen>(new UIConfirmMsgBoxScreenParam(Text(TextId.AskToJoinStacks),
            answer => answered(answer == EResult.Yes), EButtonType.B1, EButtonType.B1, Text(TextId.Yes), Text(TextId.No),
            isCanClose: true)
        { IsPossible = () => IsFine(areThere() ? 0 : TextId.NoSuchItem) }, isAsycLoad: true);
}
