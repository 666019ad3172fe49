/*
 * Tells whether a role can pay for an exchange, without taking anything from it. CheckCondition
 * finds the exchange id among an NPC's offers, CheckExchange goes through the needs that
 * Belongings.NeedsOf yields, and Check decides a single need. The first need that isn't met ends
 * the search and gives the result.
 */
namespace Client;

public partial class NetDataManager
{
    /// <summary>
    /// Callers of the two public checks get these as plain numbers, so the values can't change
    /// without them.
    /// </summary>
    private const int Met = 1, NotMet = 0, TooMany = 2;

    /// <summary>Whether the current role has what an NPC asks for: 0 not, 1 yes, 2 when it would not
    /// be clear which pet to give. What is met is told in the chat.</summary>
    public int CheckCondition(long npcId, int index) =>
        Common.m_Configs.GetNpcByID(npcId)?.composeArg is { } offers && index >= 0 && index < offers.Count
            ? CheckExchange(offers[index], 0) : NotMet;

    /// <summary>The same for any exchange and any role of the account.</summary>
    public int CheckExchange(long exchangeId, long rid)
    {
        if (Common.m_Configs.GetExchangeItemByID(exchangeId) is not { } exchange)
            return NotMet;
        // Needs met before a failing one have already been told in the chat by then. An exchange
        // without needs counts as met.
        foreach (var need in MultiDataMgr<Role>.GetEx(rid).Belongings.NeedsOf(exchange))
        {
            if (Check(need, rid) is not Met and var result)
                return result;
        }

        return Met;
    }

    private static int Check(requireInfo need, long rid)
    {
        var pets = Singleton<PetLogic>.Instance;
        switch (need)
        {
            // This case must stand before the next one, which would also match a need with both a
            // pet id and an image.
            case { petId: >= 1, petImage: >= 1 }:
                return NotMet;
            case { petId: >= 1 } or { petImage: >= 1 }:
                // A petNum of 0 asks for one pet. With one asked, holding none gives 0, one gives
                // 1 and two give 2, because the player would have to choose.
                var (held, asked) = (MultiDataMgr<Role>.GetEx(rid).Belongings.PetsFor(need).Count, Math.Max(1, need.petNum));
                var name = need.petId >= 1 ? pets.GetPetNameById(need.petId) : pets.GetMyPetNameByImage(need.petImage);
                return held < asked ? NotMet : held > asked ? TooMany : Tell(TextId.HasPets, name, asked);
            case { itemId: >= 1 }:
                var items = Singleton<ItemLogic>.Instance;
                return items.CheckItemNum(need.itemId, need.itemNum, rid)
                    ? Tell(TextId.HasItems, items.GetItemName(need.itemId), need.itemNum) : NotMet;
            case { currencyType: not currencyEnum.none }:
                var type = (RewardType)need.currencyType;
                return Singleton<RoleLogic>.Instance.CheckCurrencyEnough(type, need.currencyValue, rid)
                    ? Tell(TextOf(type), need.currencyValue) : NotMet;
            // A need that names no pet, item or currency is met, and nothing is told.
            default:
                return Met;
        }
    }

    private static TextId TextOf(RewardType type) => type switch
    {
        RewardType.STONE => TextId.HasStones,
        RewardType.GOLD => TextId.HasGold,
        RewardType.DENAR => TextId.HasDiamonds,
        RewardType.LOCK_DENAR => TextId.HasBoundDiamonds,
        _ => TextId.HasContribution,
    };

    /// <summary>
    /// Returns Met so that a check can tell the player and give its result in one expression.
    /// </summary>
    private static int Tell(TextId text, params object[] values)
    {
        ChatLogic.SendToSubChatTip(ChannelType.SYSTEM, LanguageUtil.InBothScripts(text, values));
        return Met;
    }
}
