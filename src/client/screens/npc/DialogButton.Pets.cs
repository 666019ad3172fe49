/*
 * Handles the pets a player picks for an NPC, either one to be reborn or handed over, or several
 * given for a reward. OnSelectTransmigraPet asks in a confirm box and sends SendNpcInteractPet on
 * Yes. OnSelectPet checks the choice, lets GetPetRecycleText word the reward, and sends
 * SendNpcInteract once the player agrees. Both hold on to the role shown when the pet was picked,
 * so the request goes out for that role even if another is shown by the time of the answer.
 */
namespace Client;

// Pets that are handed over: to begin anew, or for a reward.
public partial class DialogButton
{
    /// <summary>
    /// Compared with serverScirptId: a button with this script asks the rebirth question, any other
    /// the hand-over question.
    /// </summary>
    private const long BeginAnew = 100021;

    public void OnSelectTransmigraPet(long petId, long petIndex, bool isDepot, string indexes)
    {
        var owner = dialogScreen.Shown;
        var (pet, isRebirth) = (owner.petInfos.GetValueOrDefault(petIndex), menuButtonInfo.serverScirptId == BeginAnew);
        var question = Text(isRebirth ? TextId.AskForPetRebirth : TextId.AskToHandPetOver,
            Singleton<PetLogic>.Instance.GetNamesAndLevels(pet != null ? [pet] : []));
        if (isRebirth)
            question += "\n" + Text(pet?.GainsByRebirth == false ? TextId.RebirthBringsNoGrowth : TextId.RebirthBringsGrowth);
        if (IsThere())
            GameUIManager.Instance.OpenUI<UIConfirmMsgBoxScreen>(new UIConfirmMsgBoxScreenParam(question, Answer,
                EButtonType.B1, EButtonType.B4, Text(TextId.Decided), Text(TextId.ToShop), isCanClose: true)
            { IsPossible = IsThere }, isAsycLoad: true);

        // Looks the pet up again at each call. The box gets this as IsPossible, so it judges the
        // pet as it is then, not as it was when the box opened.
        bool IsThere() => IsFine(owner.Belongings.WhyNot(owner.petInfos.GetValueOrDefault(petIndex), Aim.Show));

        void Answer(EResult answer)
        {
            if (answer == EResult.Yes)
                ClientSendProtocolMsg.SendNpcInteractPet(NpcId, menuButtonInfo.serverScirptId, menuButtonInfo.taskId, petIndex,
                    owner.roleAttr.rid);
            else
                GameUIManager.Instance.OpenUI<UIStoreScreen>(isAsycLoad: true);
        }
    }

    public void OnSelectPet(long petId, long petIndex, bool isDepot, string indexes)
    {
        if (Tables.GetNpcScriptByID(menuButtonInfo.serverScirptId) is not { } row)
            return;

        // An index of zero or more means that one pet; a negative one means the list, so -1 with
        // "12,,15" gives 12 and 15. The parts must be numbers, as long.Parse throws otherwise.
        List<long> chosen = petIndex >= 0 ? [petIndex]
            : [.. indexes.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(long.Parse)];
        var (npc, role) = (NpcId, dialogScreen.Shown);
        var pets = chosen.ConvertAll(index => role.petInfos.GetValueOrDefault(index));
        // Find returns 0 when no pet has a reason against it, so 0 stands for no objection;
        // otherwise the first reason in order of choice is told.
        var fault = pets.ConvertAll(pet => role.Belongings.WhyNot(pet, Aim.Exchange)).Find(why => why != 0);
        var reward = fault == 0 ? GetPetRecycleText(pets!, row) : "";
        if (reward.Length == 0)
            Note(Text(fault == 0 ? TextId.SomePetsNotWanted : fault));
        else
            Ask(reward, () => role.Belongings.WhyNot(pets!, Aim.Exchange), () => ClientSendProtocolMsg.SendNpcInteract(npc,
                new NpcInteractArgInfo { scriptId = row.ID, petIndex = -1, petIndexList = chosen }, role.roleAttr.rid), EBoxStyle.Yes);
    }

    /// <summary>What one gets for pets; empty if one of them isn't wanted.</summary>
    public string GetPetRecycleText(List<PetInfo> pets, NpcScriptDefine row)
    {
        var rewards = pets.ConvertAll(row.RewardsFor);
        if (rewards.Count == 0 || rewards.Exists(reward => reward.Count == 0))
            return "";

        // Equal offers become one entry with the number of times they occur. That number
        // multiplies the amount: itemNum 2 for three pets gives 6, and a range "1-3" for two pets
        // gives "2-6". A range goes before itemNum, and an itemNum of 0 counts as 1.
        var given = rewards.SelectMany(reward => reward).CountBy(offer => offer).ToList();
        var items = given.Where(part => part.Key.itemId >= 1)
            .Select(part => (Name: Singleton<ItemLogic>.Instance.GetItemName(part.Key.itemId), Number: Count(part.Key, part.Value)))
            .Select(item => pets.Count == 1 ? $"[{item.Name}X{item.Number}]\n" : $"{item.Name} × {item.Number}\n");
        var money = given.Select(part => Money(part.Key, part.Value));
        return Text(TextId.RecyclingGives, Singleton<PetLogic>.Instance.GetNamesAndLevels(pets),
            string.Concat(items) + string.Concat(money));
    }

    /// <summary>A number, or the least and the most that the dice may give.</summary>
    private static string Count(anwserScript offer, int pets) => string.Join('-',
        (string.IsNullOrEmpty(offer.itemRandNum) ? $"{Math.Max(1, offer.itemNum)}" : offer.itemRandNum).Split('-')
            .Select(number => int.TryParse(number, out var each) ? $"{each * pets}" : number));

    /// <summary>
    /// Empty for a currency without a text or a value below 1, so an offer of an item alone adds no
    /// line about money.
    /// </summary>
    private static string Money(anwserScript offer, int pets)
    {
        var text = ((ECurrecyType)offer.currencyType).Sum;
        return text == 0 || offer.currencyValue < 1 ? "" : Text(text, offer.currencyValue * pets);
    }
}
