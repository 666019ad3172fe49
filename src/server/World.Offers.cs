/*
 * Runs automatic fights in the wild, aura offers after enough victories, gift codes, and cheques
 * that hold currency as an item. Seeking switches the automatic fights, Attend starts the next one
 * or makes an aura offer, and CountVictory feeds both by counting wins and ending the series on a
 * loss. OfferAura leaves its offer on the player until AnswerAura settles it. MakeCheque takes the
 * money and creates the item, and Cash later turns that item back into money.
 */
namespace Server;

// What the main screen offers besides: fights one after the other, codes, cheques, and auras for faithful pets.
public sealed partial class World
{
    internal const int ChequeItem = 2090, VictoriesForAura = 15;
    internal const long NoWildPets = 910000761, CodeUnknown = 910000762, CodeUsed = 910000763, CodeTaken = 910000764, ChequeMade = 910000765, ChequeCashed = 910000766;

    /// <summary>
    /// The position of a currency here is the position of its rate in the config's checkRate, so
    /// the two must keep the same order.
    /// </summary>
    internal static readonly ECurrecyType[] s_cheques = [ECurrecyType.Diamond, ECurrecyType.OnLine, ECurrecyType.Stone, ECurrecyType.Medal];

    internal static readonly Dictionary<string, (long Item, long Number)[]> s_codes = new(StringComparer.OrdinalIgnoreCase)
    {
        ["MORNINGBELL"] = [(2001, 10), (2004, 10), (2031, 5)],
        ["FIRSTFRIEND"] = [(2031, 10), (2021, 5)],
    };

    /// <summary>
    /// The flag follows whether the role stands in a wild area, so asking elsewhere also switches
    /// it off. It has to be set before Attend, which reads it.
    /// </summary>
    internal static IEnumerable<SprotoTypeBase> SeekFights(Player player, Role_LoopBattle.request q)
    {
        var isWild = player.World.WildAt(player) != null;
        foreach (var message in Seeking(player, isWild))
            yield return message;
        if (isWild)
            player.World.Attend(player);
        else
            yield return Tell(NoWildPets);
    }

    internal static IEnumerable<SprotoTypeBase> RestFromFights(Player player, Role_UnLoopBattle.request q) => Seeking(player, false);

    /// <summary>
    /// Not an iterator: the flag changes at the call itself, and the caller only has to pass on the
    /// two messages.
    /// </summary>
    internal static SprotoTypeBase[] Seeking(Player player, bool isOn)
    {
        player.Role.autoEncountFlag = isOn;
        return [new Role_RoleInfo.request { roleAttr = new() { rid = player.Role.rid, autoEncountFlag = isOn } }, new Role_LoopBattleFlg.request { isLoop = isOn }];
    }

    /// <summary>What comes to a role by itself while it stands on its map.</summary>
    internal void Attend(Player player)
    {
        if (player.Role.status != (long)RoleStatus.NORMAL)
            return;
        // If no pets are drawn, the role can still get its aura offer in the same call.
        if (player.Role.autoEncountFlag && WildAt(player) is { } area && Pick(area, player) is { Count: > 0 } pets)
            StartBattle(player, pets);
        else if (player.Victories >= VictoriesForAura)
            OfferAura(player);
    }

    internal EncountDefine? WildAt(Player player) => player.Role.nowPos is { } at ? WildAt(player.Role.map, at.x, at.y) : null;
    /// <summary>
    /// Borders belong to the area, and where areas overlap the first in the table wins.
    /// </summary>
    internal EncountDefine? WildAt(long map, long x, long y) => Tables?.Encount.Find(e => e.mapId == map && x >= e.beginX && x <= e.endX && y >= e.beginY && y <= e.endY);

    internal void CountVictory(Player player, bool isWon)
    {
        if (isWon)
        {
            player.Victories++;
            Achieve(player, Feat.Battles);
            CountForPass(player, "#102");
        }
        else if (player.Role.autoEncountFlag)
            Array.ForEach(Seeking(player, false), message => player.Send(message));
    }

    internal void OfferAura(Player player)
    {
        // The count starts again even if no offer follows, for example because the role has no
        // pet.
        player.Victories = 0;
        var auras = Tables?.Arua.Select(row => (long)row.ID).ToList() ?? [];
        if (auras.Count == 0 || PetOf(player) is not { } pet)
            return;
        // Offers the aura after the pet's present one, wrapping round: with 11, 12 and 13, a pet
        // with 13 is offered 11. A pet whose aura is not in the table gives IndexOf -1, and so the
        // first.
        player.OfferedAura = (pet.petIndex, auras[(auras.IndexOf(pet.petUseAruaId) + 1) % auras.Count]);
        player.Send(new NewPet_SendRandAruaRequest.request { petIndex = pet.petIndex, aruaId = pet.petUseAruaId, newAruaId = player.OfferedAura.Aura });
    }

    internal static IEnumerable<SprotoTypeBase> AnswerAura(Player player, NewPet_HandleRandArua.request q)
    {
        var (index, aura) = player.OfferedAura;
        // An answer for another pet, or without an open offer, fails and leaves the offer as it
        // was. A matching one closes it, whether taken or declined; declining also gives isOK, but
        // the pet keeps its aura.
        var isOK = aura > 0 && index == q.petIndex && player.Pets.ContainsKey(index);
        if (isOK)
            player.OfferedAura = default;
        if (isOK && !q.cancle)
        {
            player.Pets[index].petUseAruaId = aura;
            yield return new Pet_PetInfo.request { petInfo = new() { [index] = player.Pets[index] } };
        }

        yield return new NewPet_HandleRandArua.response { isOK = isOK, cancle = q.cancle };
    }

    /// <summary>Each code serves an account once.</summary>
    internal Other_SystemTip.request Redeem(Player player, string typed)
    {
        // Codes are stored in upper case because the search through each role's list minds the
        // case, unlike s_codes.
        var code = typed.Trim().ToUpperInvariant();
        if (!s_codes.TryGetValue(code, out var gifts))
            return Tell(CodeUnknown);
        if (RolesOf(player).Any(role => role.Codes.Contains(code)))
            return Tell(CodeUsed);
        // Checked before the code is noted, so a full bag does not use it up.
        if (!Array.TrueForAll(gifts, gift => HasRoom(player, gift.Item, gift.Number)))
            return Tell(BagIsFull);
        player.Codes.Add(code);
        Array.ForEach(gifts, gift => Give(player, gift.Item, gift.Number));
        return Tell(CodeTaken);
    }

    internal static IEnumerable<SprotoTypeBase> MakeCheque(Player player, NewRole_MakeCheck.request q)
    {
        var (world, kind) = (player.World, (ECurrecyType)q.checktType);
        // A currency outside s_cheques, or one without a rate, gets 0 and is refused below.
        var rate = Array.IndexOf(s_cheques, kind) is >= 0 and var slot ? world.Tables?.GetConfig()?.checkRate.OrEmpty().ElementAtOrDefault(slot) ?? 0 : 0;
        var isOK = false;
        if (rate <= 0 || q.checktValue is < 1 or > int.MaxValue)
            yield return Tell(NotOpen);
        else if (!world.HasRoom(player, ChequeItem, 1))
            yield return Tell(BagIsFull);
        else if (!world.Pay(player, (kind, q.checktValue + (q.checktValue * rate + 99) / 100)))
            yield return Tell(TooPoor);
        else
        {
            var cheque = new ItemInfo { itemIndex = NextIndex(player), itemId = ChequeItem, overlay = 1, itemStorge = (long)ItemStorge.BAG, itemPos = FreePlace(player), checktType = q.checktType, checktValue = q.checktValue };
            player.Items[cheque.itemIndex] = cheque;
            isOK = true;
            yield return new Item_ItemInfo.request { itemInfo = new() { [cheque.itemIndex] = cheque }, rid = player.Role.rid };
            yield return Tell(ChequeMade);
        }

        yield return new NewRole_MakeCheck.response { isOK = isOK };
    }

    internal void Cash(Player player, ItemInfo cheque)
    {
        // Only the face value is paid out; the fee was spent when the cheque was made.
        var (kind, amount) = ((ECurrecyType)cheque.checktType, cheque.checktValue);
        Take(player, cheque, 1);
        Earn(player, (kind, amount));
        player.Send(Tell(ChequeCashed, $"{amount}"));
    }
}

public sealed partial class Player
{
    [Kept] internal readonly List<string> Codes = [];
    /// <summary>
    /// Victories since the last aura offer, not in all; OfferAura sets it back to 0.
    /// </summary>
    [Kept] public long Victories;

    /// <summary>None is open while the aura is 0.</summary>
    internal (long Pet, long Aura) OfferedAura;
}
