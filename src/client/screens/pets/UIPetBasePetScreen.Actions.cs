/*
 * Checks and sends what the player orders for the shown pet: riding, fighting or resting, buying
 * levels, locking, releasing and renaming. Each order is first tested here, where the first
 * objection found becomes a tip, and only then goes to the server. Nothing here changes the pet
 * itself. Orders that wait for an answer in a box keep the role and index from the click, since
 * another pet may be shown by then.
 */
namespace Client;

// Orders to the pet itself. Its new state shows when the server has sent the pet.
public partial class UIPetBasePetScreen
{
    /// <summary>
    /// Paired with LevelButtons by position, so both must keep the same order. Price and SeenBy are
    /// places in petLevelUpFeed: the second button teaches level 131 for entry 0 and is shown when
    /// entry 1 is above zero.
    /// </summary>
    private static readonly (int Level, int Price, int SeenBy)[] _lessons = [(80, 2, 2), (131, 0, 1), (140, 1, 0)];

    private bool IsFighting => role.roleAttr.status == (long)RoleStatus.BATTLE;
    private bool IsTraded => Pet?.tradeInfo is { rid: >= 1 };

    private void BindStates()
    {
        On(m_Ctrl.btnRiding, pet => ChangeStatus(pet, PetStatus.RIDE));
        On(m_Ctrl.btnPlayed, pet => ChangeStatus(pet, PetStatus.BATTLE));
        On(m_Ctrl.btnAwait, pet =>
        {
            // Only a pet that fights or is ridden can be sent to rest; for others the click does
            // nothing.
            if (pet.status is not ((long)PetStatus.BATTLE or (long)PetStatus.RIDE))
                return;
            if (IsFighting)
                Tip(TextId.NotWhileInBattle);
            else
                ClientSendProtocolMsg.SendPetChangeStatus((long)PetStatus.REST, PetIndex, role.roleAttr.rid);
        });
    }

    private void ChangeStatus(PetInfo pet, PetStatus status)
    {
        // A limit below 1 means none. With a limit of 2, a pet reborn twice passes this test and
        // one reborn three times doesn't.
        var limit = Settings.ridePetTranLimit;
        if (pet.status == (long)status)
            return;
        if (IsTraded)
            Tip(TextId.NotWhileTrading);
        else if (IsFighting)
            Tip(TextId.NotWhileInBattle);
        else if (status == PetStatus.RIDE && limit >= 1 && pet.trans > limit)
            Tip(TextId.TooOftenRebornToRide, limit);
        else if (status == PetStatus.RIDE && role.Belongings.WhyNotRide(pet) is not 0 and var fault)
            Tip(fault, Pets.GetPetName(pet));
        else if (status == PetStatus.BATTLE && pet.isFusionEgg)
            Tip(TextId.EggMustHatchFirst);
        else
            ClientSendProtocolMsg.SendPetChangeStatus((long)status, PetIndex, role.roleAttr.rid);
    }

    private void SetPetStatus(PetStatus status)
    {
        // At most one picture is shown; a status other than these three hides them all.
        m_Ctrl.imgRiding.SetActiveEx(status == PetStatus.RIDE);
        m_Ctrl.imgPlayed.SetActiveEx(status == PetStatus.BATTLE);
        m_Ctrl.imgAwait.SetActiveEx(status == PetStatus.REST);
    }

    private ButtonBase[] LevelButtons => [m_Ctrl.exp1, m_Ctrl.exp2, m_Ctrl.exp3];

    private void BindPrices()
    {
        // The price is read at the click, and a list too short for the entry gives 0.
        foreach (var (button, (level, price, _)) in LevelButtons.Zip(_lessons))
            On(button, pet => Teach(pet, level, Settings.petLevelUpFeed.ElementAtOrDefault(price)));
    }

    /// <summary>Levels that can be bought. The second and third button go by each other's price.</summary>
    private void ShowPrices(PetInfo? pet)
    {
        // A missing entry counts as 0 and hides the button, as does having no pet.
        foreach (var (button, (_, _, seenBy)) in LevelButtons.Zip(_lessons))
            button.SetActiveEx(pet != null && Settings.petLevelUpFeed.ElementAtOrDefault(seenBy) > 0);
    }

    private void Teach(PetInfo pet, int level, int price)
    {
        if (pet.level >= level)
        {
            Tip(TextId.PetHasThatLevel, Pets.GetPetName(pet), level);
            return;
        }

        // Rebirths set the highest level: one the pet can't reach yet is refused before any price
        // is asked.
        if (level > Settings.HighestPetLevel(pet.trans))
        {
            Tip(TextId.PetCannotReachLevel, Pets.GetPetName(pet), level);
            return;
        }

        var (index, attr) = (PetIndex, role.roleAttr);
        // Keeps the pet from getting too far ahead of its role, by the bound in HighestLed.
        if (level > attr.HighestLed)
        {
            Tip(TextId.PetFarAhead, Pets.GetPetName(pet), Lessons.MostAhead);
            return;
        }

        // A result above zero is the watch that the pet still owes before this level, and the tip
        // names it.
        if (pet.WatchBefore(level, Common.m_Configs) is > 0 and var watch)
        {
            Tip(TextId.PetMustWatchFirst, Pets.GetPetName(pet), watch);
            return;
        }

        // Warns only when this purchase would carry a pet fed with spirit stones past LastFedLevel
        // while one of its stone values is still below the most. Past that level already, it gets
        // no warning.
        var isStillFed = Pets.isMM(pet.petId) && pet.level <= PetGrowth.LastFedLevel && level > PetGrowth.LastFedLevel
            && SpiritStones.Levels(pet).Any(value => value < SpiritStones.Most);
        AskToPay(Text(TextId.AskToRaisePet, Pets.GetPetName(pet), level, price)
            + (isStillFed ? "\n" + Text(TextId.TooGrownForStones, PetGrowth.LastFedLevel) : ""), ECurrecyType.Diamond, price, attr.rid,
            () => ClientSendProtocolMsg.SendNewPetOneKeyLevelUp(level, index, attr.rid), () => IsTraded ? TextId.NotWhileTrading : 0);
    }

    /// <summary>
    /// Needs a shown pet, as Pet is read without a check.
    /// </summary>
    private void Lock()
    {
        if (IsFighting || IsTraded)
        {
            Tip(IsFighting ? TextId.NoPetLockInBattle : TextId.NotWhileTrading);
            return;
        }

        // Read before the order goes out, so a pet that is locked now is told as unlocked. The
        // request names only the pet, not the wanted state.
        Tip(Pet!.petLock == 1 ? TextId.PetUnlocked : TextId.PetLocked);
        ClientSendProtocolMsg.SendNewPetLock(PetIndex, role.roleAttr.rid);
    }

    private void Release(PetInfo pet)
    {
        var (owner, index) = (role, PetIndex);
        // The conditions are given as a function that looks up the index again, so a pet that has
        // gone, or one of another petId in its place, counts as no such pet.
        Ask(Text(TextId.AskToReleasePet, Pets.GetNamesAndLevels([pet]).Replace("<so c=black>", "")),
            () => IsFighting ? TextId.NoPetReleaseInBattle : IsTraded ? TextId.NotWhileTrading
                : owner.petInfos.GetValueOrDefault(index) is { } now && now.petId == pet.petId ? owner.Belongings.WhyNot(now, Aim.Use)
                : TextId.NoSuchPet,
            () => ClientSendProtocolMsg.SendDropPet(index, owner.roleAttr.rid));
    }

    /// <summary>Without a name of its own a pet is called like its kind. The answer doesn't say whether the server has taken the name.
    /// The pet does, which arrives before it.</summary>
    private void Rename(PetInfo pet)
    {
        var (owner, index, name) = (role, pet.petIndex, "");
        var kind = pet.isFusionEgg ? LanguageUtil.InBothScripts(TextId.PetEgg) : Common.m_Configs.GetMonsterByID(pet.petId)?.Name;
        // A pet named like its kind starts with an empty box, so that confirming it unchanged
        // doesn't make the kind's name its own.
        GameUIManager.Instance.OpenUI<UIInputMsgBoxScreen>(new UIInputMsgBoxScreenParam(Text(TextId.Rename),
            Text(TextId.NameWhenEmpty, kind ?? ""), Confirm, null, "", "")
        {
            Typed = pet.name == kind ? "" : pet.name,
            Shown = owner,
            Taken = (box, close) => box.Answer<Pet_ChangePetName.response>(_ =>
            {
                // An emptied name closes the box at any answer, since the pet then bears some
                // other name that can't be compared. Otherwise the box stays open until the pet
                // has the new name.
                if (name == "" || owner.petInfos.GetValueOrDefault(index)?.name == name)
                    close();
            }),
        }, isAsycLoad: true);

        void Confirm(string typed)
        {
            // Must be set before sending, because the answer is judged by it. Spaces alone count
            // as empty.
            name = typed.Trim();
            ClientSendProtocolMsg.SendChangePetName(index, typed, true, owner.roleAttr.rid);
        }
    }
}
