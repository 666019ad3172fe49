/*
 * Carries out the function that was chosen for a thing in the bag, told apart by its number.
 * OnClickItemDetailsFunc handles discarding, wearing and splitting itself, offers the rest to
 * Special, and leaves what that doesn't claim to RunScript, which goes by the script table. Many
 * functions first open a window for a number, a pet or another item and send their request from
 * its callback. Role and item index are therefore captured before the window opens, and many
 * checks look the item up again by its index when the answer comes.
 */
namespace Client;

// What the buttons of a thing do, by the number of their function.
public partial class UIBagBaseScreen
{
    /// <summary>
    /// These must equal the function numbers that the event carries. Split, PutOn and TakeOff are
    /// matched in the handler, most others in Special; UseOnGiven and OpenHole pass through
    /// RunScript and matter only in OpenItem.
    /// </summary>
    private const long
        PutOn = 1005, TakeOff = 1006, UseMany = 1028, Split = 1065, UseOnGiven = 1067, OpenHole = 1068,
        ChoosePet = 1070, ChooseRide = 1071, DesignPet = 1072, OpenForMoney = 1073, ConvertElements = 1076,
        ChooseUpgrade = 1084;

    private static Configs Tables => Common.m_Configs;

    private void OnClickItemDetailsFunc(long itemId, long funcId, long itemIndex, int num)
    {
        // Storing and taking out belong to the depot pages, which listen to the same event.
        if (role == null || funcId is (long)EItemScripts.TakeIn or (long)EItemScripts.TakeOut)
            return;
        // Stands before the switch, so it holds for every function handled here, discarding
        // included.
        if (role.roleAttr.status == (long)RoleStatus.BATTLE)
        {
            Tip(TextId.ForbiddenInBattle);
            return;
        }

        // The item may be null when nothing is found; the cases below and the methods they call
        // have to allow for that.
        var (rid, item) = (Rid, NetDataManager.Instance.GetItemInfo(itemId, itemIndex, NetDataManager.EItemForm.Bag, Rid));
        switch (funcId)
        {
            case (long)EItemScripts.Discarded:
                AskToDiscard(itemId, itemIndex, num, role);
                break;
            case PutOn:
                AskToPutOn(itemId, role, () => ClientSendProtocolMsg.SendItemEquipOn(itemIndex, rid));
                break;
            case TakeOff:
                AskToTakeOff(role.itemInfos.GetValueOrDefault(itemIndex), role,
                    () => ClientSendProtocolMsg.SendItemEquipOff(itemIndex, rid));
                break;
            // Also matches when there is no item, so the last Split case can rely on a pile of at
            // least two.
            case Split when item is not { overlay: > 1 }:
                Tip(TextId.OnlyOneLeft);
                break;
            // The part split off needs a place of its own.
            case Split when role.Belongings.FreePlaces < 1:
                Tip(TextId.BagIsFull);
                break;
            case Split:
                // At least one must stay behind, so a pile of 10 offers at most 9.
                AskHowMany(item, count => ClientSendProtocolMsg.SendItemBreak(itemIndex, count, rid), item.overlay - 1);
                break;
            default:
                // Special goes first, because a function with its own window must not be sent as a
                // plain script as well.
                if (!Special(funcId, itemId, itemIndex, item))
                    RunScript((int)funcId, itemId, itemIndex, num, item);
                break;
        }
    }

    /// <summary>What would make room for a thing that the role can wear.</summary>
    private static ItemInfo? WornInPlaceOf(long itemId, Role owner) =>
        Tables.GetItemByID(itemId) is { } row && row.level <= owner.roleAttr.level
            ? owner.itemInfos.Values.FirstOrDefault(worn => worn.itemStorge == (long)((ItemType)row.type).Place()) : null;

    /// <summary>Also in battle: what gives way to it may be out of reach from then on.</summary>
    internal static void AskToPutOn(long itemId, Role owner, Action yes) => AskToTakeOff(WornInPlaceOf(itemId, owner), owner, yes);

    /// <summary>Reborn roles go on wearing what they couldn't put on again for a long time.</summary>
    private static void AskToTakeOff(ItemInfo? worn, Role owner, Action yes)
    {
        // A question is needed only if the worn thing asks for a higher level than the role has
        // now. A role of level 10 is asked before it takes off a piece of level 80, but not one of
        // level 10. With nothing worn, or no table row, the action runs at once.
        if (worn == null || Tables.GetItemByID(worn.itemId) is not { } row || row.level <= owner.roleAttr.level)
        {
            yes();
            return;
        }

        // Remembered so that the condition below can tell whether the thing is still worn in the
        // same place; if it was moved or is gone, the comparison fails.
        var place = worn.itemStorge;
        Ask(Text(TextId.AskToTakeOff, DataManager.Instance.GetItemNameById(row.ID), row.level),
            () => owner.itemInfos.GetValueOrDefault(worn.itemIndex)?.itemStorge == place, yes);
    }

    private static void AskToDiscard(long itemId, long itemIndex, int num, Role owner)
    {
        // Used twice: before the window opens, and by the window itself, since the thing may be
        // moved or lost while it is open. The item is looked up anew each time.
        bool IsPossible() => IsFine(owner.Belongings.WhyNotDiscard(owner.itemInfos.GetValueOrDefault(itemIndex)));
        if (IsPossible())
            Open<UIItemConfirmMsgBoxScreen>(new UIItemConfirmMsgBoxParam(itemId, num, answer =>
            {
                // The request names the pile by its index alone; the number is only handed to the
                // window.
                if (answer == EResult.Yes)
                    ClientSendProtocolMsg.SendBatchDelItem([itemIndex], owner.roleAttr.rid);
            }, TextId.DoUse, TextId.DoNot)
            { IsPossible = IsPossible });
    }

    /// <summary>Functions with a window of their own.</summary>
    private bool Special(long funcId, long itemId, long itemIndex, ItemInfo? item)
    {
        // Callbacks below use these copies, so they keep to the role for which the window was
        // opened even if the screen shows another one by then.
        var (row, index, owner, rid) = (Tables.GetItemByID(itemId), (int)itemIndex, role!, Rid);
        switch (funcId)
        {
            case UseMany:
                // Only the first script of the row counts. A row that doesn't allow use in numbers
                // opens nothing, yet the function counts as handled and never reaches RunScript.
                if (row is { canUseMuch: true, scripts: [var script, ..] })
                    AskHowMany(item, count =>
                    {
                        // A script for pets needs a second choice, so the number is carried on to
                        // the pet window and the request is sent from there.
                        if (IsForPet(script))
                            ChoosePetFor(itemIndex, count, script, useMuch: true);
                        else
                            ClientSendProtocolMsg.SendItemUse(itemIndex, count, script, rid, [$"{count}"], useMuch: true);
                    });
                return true;
            case ChoosePet:
                Open<UISelectPetScreen>(new UISelectPetScreenParameter(index, owner));
                return true;
            case ChooseRide:
                Open<UISelectRidingScreen>(new UISelectRidingScreenParameter(index, owner));
                return true;
            case DesignPet:
                Open<UICustomMMScreen>(new UICustomMMScreenParameter(index, owner));
                return true;
            case OpenForMoney:
                AskHowMany(item, count =>
                {
                    // Multiplied as long: 30 boxes at a price of 20 cost 600. Without a table row
                    // the price is 0.
                    var price = (long)(row?.price ?? 0) * count;
                    // The last function is the check for the time of payment: the pile must still
                    // exist, still hold the chosen number, and pass WhyNotOpen.
                    AskToPay(Text(TextId.AskToOpenAll, count, price), ECurrecyType.Diamond, price, rid,
                        () => ClientSendProtocolMsg.SendOneKeyOpenPic(itemIndex, count, rid), () =>
                            owner.itemInfos.GetValueOrDefault(itemIndex) is not { } box ? TextId.NoSuchItem
                                : box.overlay < count ? TextId.TooFewItems : owner.Belongings.WhyNotOpen(box, count));
                });
                return true;
            case ConvertElements:
                // The ids from the table row go to both windows, first for choosing the pet and
                // then for the conversion.
                var kinds = ArgumentsOf(row);
                Open<UISelectPetMsgBoxScreen>(new UISelectPetMsgBoxScreenParam(
                    (_, petIndex, _, _) =>
                        Open<UIPropertyConvertScreen>(new UIPropertyConvertScreenParameter(kinds, (int)petIndex, itemIndex, funcId, owner)),
                            kinds, TextId.ChoosePet, rid, false)
                { Fits = UISelectPetMsgBoxScreenParam.IsHatched, WhyNot = pet => WhyNotUse(owner, itemIndex, funcId, pet) });
                return true;
            case Belongings.ExtractSkill:
                Open<UIExtractSkillsScreen>(new UIExtractSkillsScreenParam(index, owner));
                return true;
            case ChooseUpgrade:
                Open<UISelectQingHuaScreen>(new UISelectQingHuaScreenParameter(index, owner));
                return true;
            // Tells the caller to go on with RunScript.
            default:
                return false;
        }
    }

    /// <summary>What else a thing can do says the table, and what has to be chosen for it.</summary>
    private void RunScript(int funcId, long itemId, long itemIndex, int num, ItemInfo? item)
    {
        // The order of the branches decides when a row sets several flags: pets come first, then a
        // chosen item, then digging, then a kind of item. A number without a row falls through to
        // the plain use at the end.
        var (row, rid) = (Tables.GetItemScriptByID(funcId), Rid);
        if (IsForPet(funcId))
        {
            ChoosePetFor(itemIndex, 1, funcId, useMuch: false);
        }
        else if (row is { selectItem: true })
        {
            // The index of the chosen item travels as text in the arguments, while itemIndex goes
            // on naming the tool.
            OpenItem(funcId, itemId, item, chosen => ClientSendProtocolMsg.SendItemUse(itemIndex, 1, funcId, rid, [$"{chosen}"], false));
        }
        else if (row is { Navigate: true } && item is { digTreasure: > 0 })
        {
            // Navigation works only for the role that is logged in right now, so a thing of
            // another role ends with a tip.
            if (rid != Role.realCurLoginRid)
            {
                Tip(TextId.SwitchToThisRole);
                return;
            }

            ClientSendProtocolMsg.SendRoleNomalHandle(18, 0, null, false, ShownRid);
            RoleNavigate.Instance.ItemDigNavigate(funcId, itemIndex);
            parentScreen?.CloseSelf();
        }
        else if (row is { selectItemType: > 0 and var type })
        {
            if (type == 1)
                Open<UISelectItemMsgBoxScreen>(new UISelectItemMsgBoxScreenParameter(UISelectItemType.All, null,
                    chosen => ClientSendProtocolMsg.SendItemUse(itemIndex, num, funcId, rid, [$"{chosen}"], false), rid));
        }
        else
        {
            // Uses a single piece without arguments, whatever number the event carried; larger
            // numbers go through UseMany.
            ClientSendProtocolMsg.SendItemUse(itemIndex, 1, funcId, rid, null, false);
        }
    }

    /// <summary>
    /// Either flag is enough, and a function without a script row is not for pets.
    /// </summary>
    private static bool IsForPet(int funcId) =>
        Tables.GetItemScriptByID(funcId) is { selectPet: true } or { selectPetNewWin.isOpen: true };

    private void ChoosePetFor(long itemIndex, int count, int funcId, bool useMuch)
    {
        // Captured for the callbacks, as the screen's role may change before a pet is chosen.
        var (rid, owner) = (Rid, role!);
        Open<UISelectPetMsgBoxScreen>(new UISelectPetMsgBoxScreenParam(
            (_, petIndex, _, _) => Confirm(petIndex, () =>
                ClientSendProtocolMsg.SendItemUse(itemIndex, count, funcId, rid, [$"{petIndex}", $"{Role.realCurLoginRid}"], useMuch)),
            0, 0, ShowPetType.bag, StatusType.noOperability, TextId.ChoosePet, rid, false)
        {
            // Fits decides which pets are listed at all, WhyNot what speaks against one of them.
            // The latter looks the item up at each call, so a thing used up meanwhile is noticed.
            Fits = UISelectPetMsgBoxScreenParam.IsHatched,
            WhyNot = pet => WhyNotUse(owner, itemIndex, funcId, pet),
        });

        void Confirm(long petIndex, Action use)
        {
            var pets = Singleton<PetLogic>.Instance;
            // Asks only when a dress would cost the pet some aura. Another function, a missing pet
            // or item, or an empty loss text all lead straight to the use, without a question.
            if (funcId != Belongings.DressPet || !owner.petInfos.TryGetValue(petIndex, out var pet)
                || pets.GetLossOfAura(pet) is not { Length: > 0 } loss || !owner.itemInfos.TryGetValue(itemIndex, out var item))
                use();
            else
                Ask(Text(TextId.AskToDressPet, pets.GetPetName(pet), DataManager.Instance.GetItemNameById(item.itemId)) + "\n" + loss,
                    () => WhyNotUse(owner, itemIndex, funcId, owner.petInfos.GetValueOrDefault(petIndex)), use);
        }
    }

    /// <summary>
    /// A result of 0 means that nothing speaks against the use. Taking the index instead of the
    /// item lets every call judge the current state.
    /// </summary>
    private static TextId WhyNotUse(Role owner, long itemIndex, long funcId, PetInfo? pet) =>
        owner.itemInfos.TryGetValue(itemIndex, out var item) ? owner.Belongings.WhyNotUse(item, funcId, pet) : TextId.NoSuchItem;

    /// <summary>Lets the player choose what a thing is used on.</summary>
    private void OpenItem(int funcId, long itemId, ItemInfo? item, Action<int> use)
    {
        // OpenItem serves two questions: UseOnGiven offers the kinds that TakersOf finds, while
        // other functions offer the kinds that can have more holes than they start with.
        var (rid, owner, isGiven) = (Rid, role!, funcId == UseOnGiven);
        // Faults of the tool itself are told here, before the player chooses a target in vain.
        if (owner.Belongings.WhyNot(item, isGiven ? Aim.Use : Aim.Show) is not 0 and var fault)
        {
            Tip(fault);
            return;
        }

        Open<UISelectItemMsgBoxScreen>(new UISelectItemMsgBoxScreenParameter(UISelectItemType.All,
            isGiven ? TakersOf(itemId) : [.. Tables.Item.Where(row => row.maxInslay.Count > row.OpenHoles).Select(row => row.ID)],
            Chosen, rid)
        {
            WhyNot = piece => Told(WhyNot((ItemInfo)piece)),
            TakesWorn = true,
        });

        // Judges the target, not the tool, and gets null when the target has vanished. Functions
        // other than these two have no objection.
        TextId WhyNot(ItemInfo? piece) => isGiven ? owner.Belongings.WhyNotSet(item, piece)
            : funcId == OpenHole ? owner.Belongings.WhyNotDrill(piece) : 0;

        void Chosen(int index)
        {
            // Ends silently if the chosen thing is gone, now lies in the depot, or has no table
            // row, since the window may have been open for a while.
            if (owner.itemInfos.GetValueOrDefault(index) is not { itemStorge: not (long)ItemStorge.ITEM_DEPOT } chosen
                || Tables.GetItemByID(chosen.itemId) is not { } row)
                return;
            var (tool, piece) = (DataManager.Instance.GetItemNameById(itemId),
                DataManager.Instance.GetItemNameById(chosen.itemId, chosen.itemUpLevel));
            // These two functions ask before they use anything, and check the target again, looked
            // up anew by its index. The others run at once.
            if (isGiven)
                Ask(Text(TextId.AskToUseOnItem, tool, piece), () => WhyNot(owner.itemInfos.GetValueOrDefault(index)), () => use(index),
                    EBoxStyle.Yes);
            else if (funcId == OpenHole)
                Ask(() => Text(TextId.AskToOpenSocket, tool, piece, $"{ChanceOfNext()}%"),
                    () => IsFine(WhyNot(owner.itemInfos.GetValueOrDefault(index))), () => use(index), EBoxStyle.Yes);
            else
                use(index);

            // The list holds one chance per hole, and the number of holes already open is the
            // position of the next: with chances 100, 60, 30 and one hole open it gives 60. Past
            // the end of the list it gives 0.
            int ChanceOfNext() => row.maxInslay.ElementAtOrDefault((int)(owner.itemInfos.GetValueOrDefault(index) ?? chosen).inslayNum);
        }
    }

    /// <summary>The kinds of things that something is used on: those that it names, and for a gem all that have holes for it.</summary>
    private static List<long> TakersOf(long itemId) => ArgumentsOf(Tables.GetItemByID(itemId)) is { Count: > 0 } named ? named
        : DataManager.Instance.GetItemBig((int)itemId) != DataManager.EItemBigType.Gem ? []
        : [.. Tables.Item.Where(row => row.Holes > 0 && DataManager.Instance.IsCanSetupGem(row.ID, itemId)).Select(row => row.ID)];

    /// <summary>
    /// Split alone passes a limit of its own; the other callers leave it at -1.
    /// </summary>
    private static void AskHowMany(ItemInfo? item, Action<int> chosen, long most = -1) =>
        Open<UITradingInputScreen>(new UITradingInputScreenParam(item, count =>
    {
        // An answer of 0 or less ends here, and the caller's action never runs.
        if (count >= 1)
            chosen(count);
    }, true, most));

    /// <summary>
    /// Text that is no number becomes 0 and is dropped together with negative numbers, so "12",
    /// "x", "-3" gives just 12. A missing row or argument list gives an empty list, never null.
    /// </summary>
    private static List<long> ArgumentsOf(ItemDefine? row) =>
        [.. (row?.arg).OrEmpty().Select(text => long.TryParse(text, out var id) ? id : 0).Where(id => id > 0)];
    private static void Open<S>(ScreenParameter p) where S : ScreenBase => GameUIManager.Instance.OpenUI<S>(p, isAsycLoad: true);
}
