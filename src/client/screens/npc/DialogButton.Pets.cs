namespace Client;

// Pets that are handed over: to begin anew, or for a reward.
public partial class DialogButton
{
    private const long BeginAnew = 100021;

    public void OnSelectTransmigraPet(long petId, long petIndex, bool isDepot, string indexes)
    {
        void Answer(EResult result)
        {
            if (result == EResult.Yes)
                ClientSendProtocolMsg.SendNpcInteractPet(NpcId, menuButtonInfo.serverScirptId, menuButtonInfo.taskId, petIndex,
                    dialogScreen.ShownRid);
            else
                GameUIManager.Instance.OpenLuaUI("UIStore", null);
        }

        var question = Text(menuButtonInfo.serverScirptId == BeginAnew ? TextId.AskForPetRebirth : TextId.AskToHandPetOver);
        Open<UIConfirmMsgBoxScreen>(new UIConfirmMsgBoxScreenParam(question, Answer, EButtonType.B1, EButtonType.B4, Text(TextId.Confirm),
            Text(TextId.ToShop), isCanClose: true));
    }

    public void OnSelectPet(long petId, long petIndex, bool isDepot, string indexes)
    {
        if (Tables.GetNpcScriptByID(menuButtonInfo.serverScirptId) is not { } row)
            return;

        var several = petIndex < 0;
        var chosen = several ? indexes.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(long.Parse).ToList() : [petIndex];
        var rewards = chosen.Select(index => dialogScreen.Shown.petInfos.GetValueOrDefault(index) is { } pet
            ? GetPetRecycleText(pet, row) : "");
        if (chosen.Count == 0 || rewards.Any(reward => reward.Length == 0))
            Say(Text(TextId.SomePetsNotWanted), null);
        else if (several)
            ClientSendProtocolMsg.SendNpcInteract(NpcId,
                new NpcInteractArgInfo { scriptId = row.ID, petIndex = -1, petIndexList = chosen }, dialogScreen.ShownRid);
        else
            Say(rewards.First(), () => ClientSendProtocolMsg.SendNpcInteract(
                NpcId, new NpcInteractArgInfo { scriptId = row.ID, petIndex = petIndex }, dialogScreen.ShownRid));
    }

    /// <summary>What one gets for a pet; empty if nobody wants it.</summary>
    public string GetPetRecycleText(PetInfo pet, NpcScriptDefine row)
    {
        var offers = row.anwserinfo.OrEmpty();
        var best = offers.Max(offer => offer.petPoint >= 1 && pet.score >= offer.petPoint ? offer.petPoint
            : offer.petLevel >= 1 && pet.level >= offer.petLevel ? offer.petLevel : (int?)null);
        if (best == null)
            return "";

        var given = offers.Where(offer => offer.petLevel == best || offer.petPoint == best).ToList();
        var items = given.Where(offer => offer.itemId >= 1)
            .Select(offer => $"[{Singleton<ItemLogic>.Instance.GetItemName(offer.itemId)}X{Count(offer)}]\n");
        return Text(TextId.RecyclingGives, Singleton<PetLogic>.Instance.GetPetName(pet.petIndex, dialogScreen.ShownRid),
            string.Concat(items) + string.Concat(given.Select(Money)));
    }

    private static string Count(anwserScript offer) =>
        !string.IsNullOrEmpty(offer.itemRandNum) ? offer.itemRandNum : Math.Max(1, offer.itemNum).ToString();

    private static string Money(anwserScript offer)
    {
        TextId text = offer.currencyType switch
        {
            anwsercurrencyEnum.denar => TextId.Diamonds,
            anwsercurrencyEnum.gold => TextId.GoldCoins,
            anwsercurrencyEnum.stone => TextId.Stones,
            anwsercurrencyEnum.lockdenar => TextId.BoundDiamonds,
            _ => 0,
        };
        return text == 0 || offer.currencyValue < 1 ? "" : Text(text, offer.currencyValue);
    }

    private static void Say(string text, Action? confirmed) =>
        Open<UIConfirmMsgBoxScreen>(new UIConfirmMsgBoxScreenParam(text, _ => confirmed?.Invoke(), isCanClose: true));
}
