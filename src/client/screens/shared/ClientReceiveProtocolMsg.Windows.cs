namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    /// <summary>Windows of the login show no role, though they count as those of the one that is coming in.</summary>
    private static partial bool IsInWindow(long rid) =>
        !Role.IsOnWay && (RolesBeside.Serves(rid) || GameUIManager.Instance.uiContainer.Values.Any(window => window.ShownRid == rid));

    private static partial bool IsCommanded(long rid) =>
        StateMachine.Instance.CurrentState is Battle && UIBattleTeamScreen.OwnRoles().Contains(rid);

    private static partial bool IsGuessAwaited(long rid) =>
        GameUIManager.Instance.GetUI<UILotteryScreen>() is { lotteyType: lotteyType.shaizi } dice && dice.ShownRid == rid
        || GameUIManager.Instance.GetUI<UINewLotteryScreen>() is { IsGuessing: true } miners && miners.ShownRid == rid;

    /// <summary>Not over a window that the player reads, nor in the midst of a talk, nor while he goes from fight to fight.</summary>
    private static bool IsAtLeisure(long rid) => !GameUIManager.Instance.IsMapCovered && StateMachine.Instance.CurrentState is Gaming
        && !MultiDataMgr<Role>.GetEx(rid).roleAttr.autoEncountFlag;

    /// <summary>Comes again where a battle has taken it away unanswered, or once the player has seen to his pets who has put it off,
    /// unless the server has offered something since.</summary>
    private static partial void OfferAura(NewPet_SendRandAruaRequest.request offer, PetInfo pet)
    {
        var (windows, rid) = (GameUIManager.Instance, Role.realCurLoginRid);
        if (windows.IsHasUI<UIGuangHuanMesScreen>())
            return;
        var role = MultiDataMgr<Role>.GetEx(rid);
        role.AuraOffer = offer;
        offer.aruaId = pet.petUseAruaId;                                   // it may have got another one since
        var shown = new UIGuangHuanMesScreenParameter(pet.ShownImage, offer.aruaId, pet.ShownImage, offer.newAruaId, offer.petIndex);
        if (IsAtLeisure(rid))
            windows.OpenUI<UIGuangHuanMesScreen>(shown, isAsycLoad: true);
        CallWaiter.CallBackByConditios(() =>
        {
            shown.IsPutOff &= !windows.IsHasUI<UIPetPanelScreen>();
            return shown.IsAnswered || role.AuraOffer != offer
                || !shown.IsPutOff && IsAtLeisure(rid) && !windows.IsHasUI<UIGuangHuanMesScreen>();
        }, () =>
        {
            if (!shown.IsAnswered && role.AuraOffer == offer)
                SendRandAruaRequest(offer, rid);
        });
    }

    private static partial void OpenTrade(RoleTrade_TradeBegin.request trade) =>
        GameUIManager.Instance.OpenUI<UITradingScreen>(new UITradingScreenParam(trade.targetRid, trade.targetName), isAsycLoad: true);
}
