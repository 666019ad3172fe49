namespace Server;

/// <summary>A thing, a pet or money, as rows of many tables name them. Only pets are bound by it; things say so in their rows. The player
/// is shown each pet, unless they are usual: whoever sweeps one cave after the other would be held up.</summary>
internal readonly record struct Gift(long Item = 0, long Number = 1, long Currency = 0, long Amount = 0, long Pet = 0, long VipExp = 0,
    bool IsBound = false, bool IsUsual = false);

/// <summary>How roles come by whatever they win, buy or are given. Nothing of it is lost for want of room.</summary>
internal sealed class Gifts(World world) : Topic(world)
{
    /// <summary>All of it. What finds no room comes by letter.</summary>
    internal void Give(Player player, params IEnumerable<Gift> gifts)
    {
        var left = new List<EmailAttach>();
        foreach (var gift in gifts)
        {
            if (gift.Item > 0 && World.Bag.Fill(player, gift.Item, Math.Max(1, gift.Number)) is > 0 and var rest)
                left.Add(new() { itemId = gift.Item, itemNum = rest });
            if (gift is { Currency: > 0, Amount: > 0 })
                World.Bag.Earn(player, ((ECurrecyType)gift.Currency, gift.Amount));
            if (gift.Pet > 0 && Tables.GetMonsterByID(gift.Pet) is { } kind)
            {
                if (player.Pets.Count < Pets.Most)
                {
                    var pet = World.Pets.Meet(kind, 1);
                    pet.bind = gift.IsBound ? (long)ItemBind.YES : 0;
                    World.Pets.Give(player, pet);
                    if (!gift.IsUsual)
                        Pets.Present(player, pet);
                }
                else
                    left.Add(new() { petId = gift.Pet, bind = gift.IsBound });
            }

            World.Payments.AddExperience(player, gift.VipExp);
        }

        if (left.Count == 0)
            return;
        World.News.Keep(player, left);
        TellOfMailbox(player, left);
    }

    private void TellOfMailbox(Player player, List<EmailAttach> gifts) =>
        player.Tell(LateNews.Of(TextId.GiftsAreInMailbox, gifts.Select(gift => gift.petId > 0
            ? (Tables.GetMonsterByID(gift.petId)?.Name ?? "", 1) : ($"{Tables.GetItemByID(gift.itemId)?.Name} × {{0}}", gift.itemNum))));

    /// <summary>All of it, or nothing while something finds no room, which the player hears. For what can wait where it is.</summary>
    internal bool GiveAll(Player player, params IEnumerable<Gift> gifts) => GiveFor(player, [], gifts);

    /// <summary>The same for pieces that are gone then, and leave it their room.</summary>
    internal bool GiveFor(Player player, Dictionary<ItemInfo, long> pieces, params IEnumerable<Gift> gifts)
    {
        var all = gifts.ToList();
        if (LackOf(player, all, pieces) is not 0 and var lack)
            return Refuse(player, lack);
        foreach (var (pile, number) in pieces)
            World.Bag.Take(player, pile, number);
        Give(player, all);
        return true;
    }

    /// <summary>By letter, as it was due when its time was over and nobody had fetched it.</summary>
    internal void Send(Player player, params IEnumerable<Gift> gifts)
    {
        var all = gifts.ToList();
        List<EmailAttach> things =
        [
            .. all.Where(gift => gift.Item > 0).Select(gift => new EmailAttach { itemId = gift.Item, itemNum = Math.Max(1, gift.Number) }),
            .. all.Where(gift => gift.Pet > 0).Select(gift => new EmailAttach { petId = gift.Pet, bind = gift.IsBound }),
            .. all.Where(gift => gift is { Currency: > 0, Amount: > 0 })
                .Select(gift => new EmailAttach { currencyType = gift.Currency, currencyNum = gift.Amount }),
        ];
        if (things.Count > 0)
            World.News.Forward(player, things);
        World.Payments.AddExperience(player, all.Sum(gift => gift.VipExp));
    }

    /// <summary>The place that all of it together would need and not find; 0 if there is room.</summary>
    internal static TextId LackOf(Player player, List<Gift> gifts, Dictionary<ItemInfo, long>? going = null) =>
        !player.Belongings.HasRoom(gifts.Where(gift => gift.Item > 0).Select(gift => (gift.Item, Math.Max(1, gift.Number))), going)
            ? TextId.BagIsFull
        : player.Pets.Count + gifts.Count(gift => gift.Pet > 0) is > Pets.Most && gifts.Exists(gift => gift.Pet > 0) ? TextId.TooManyPets
        : 0;

    /// <summary>Puts a thing or a pet that belonged to somebody else into a role's bag. Says which room lacks; 0 if none does.</summary>
    internal TextId Receive(Player player, ItemInfo? item, PetInfo? pet)
    {
        if (pet != null)
        {
            if (player.Pets.Count >= Pets.Most)
                return TextId.TooManyPets;
            (pet.uniqueIndex, pet.status) = (0, (long)PetStatus.REST);
            World.Pets.Welcome(player, pet);
        }

        if (item == null)
            return 0;
        if (Tables.SizeOfPile(item.itemId) > 1 && item is { itemUpLevel: 0, limitTime: 0 })
        {
            if (!player.Belongings.HasRoom(item.itemId, item.overlay))
                return TextId.BagIsFull;
            World.Bag.Give(player, item.itemId, item.overlay);
            return 0;
        }

        if (Bag.FreePlace(player) == 0)
            return TextId.BagIsFull;
        World.Bag.Put(player, item);
        return 0;
    }

    /// <summary>Things and pets that are like no others come by letter just as they are.</summary>
    internal void Keep(Player player, List<ItemInfo> items, List<PetInfo> pets, TextId why = TextId.KeptForYouWhy, params string[] values)
    {
        List<EmailAttach> kinds =
        [
            .. items.Select(item => new EmailAttach { itemId = item.itemId, itemNum = item.overlay }),
            .. pets.Select(pet => new EmailAttach { petId = pet.petId }),
        ];
        player.Enclosed[World.News.Keep(player, kinds, TextId.KeptForYou, why, values)] = new()
        {
            Items = items.Index().ToDictionary(item => (long)item.Index, item => item.Item),
            Pets = pets.Index().ToDictionary(pet => (long)(items.Count + pet.Index), pet => pet.Item),
        };
        if (why == TextId.KeptForYouWhy)
            TellOfMailbox(player, kinds);
    }

    /// <summary>What lay where it can't be read any more, or was owed there, comes by letter. Nobody is there for what people of the town
    /// have offered.</summary>
    internal void Return(long owner, ItemInfo? item, PetInfo? pet, long currency = 0, long amount = 0)
    {
        if (!Players.TryGetValue(owner, out var player))
            return;
        if (item != null || pet != null)
            Keep(player, item == null ? [] : [item], pet == null ? [] : [pet], TextId.KeptSinceDamaged);
        if (currency > 0 && amount > 0)
            World.News.Keep(player, [new() { currencyType = currency, currencyNum = amount }], why: TextId.KeptSinceDamaged);
    }

    /// <summary>After something of a stored world couldn't be read: what is left of things and pets is whole again, or gone.</summary>
    internal void Mend()
    {
        foreach (var owned in World.Possessions().ToList())
        {
            if (owned.Item is { overlay: < 1 } item)
                item.overlay = 1;
            if (owned.Pet is { petId: < 1 } pet)
                pet.petId = Tables.Monster.Find(kind => kind.imageId == pet.imageId)?.ID ?? 0;
            if (owned is { Item.itemId: < 1 } or { Pet.petId: < 1 })
                owned.Remove();
        }
    }

    /// <summary>The same for what only this role has, and for its letters.</summary>
    internal void Mend(Player player)
    {
        foreach (var (index, item) in player.Items)
            item.itemIndex = index;
        foreach (var (index, pet) in player.Pets)
            pet.petIndex = index;
        var orphans = player.Enclosed.Keys.Where(letter => !player.Mails.Exists(mail => mail.emailIndex == letter)).ToList();
        foreach (var mail in player.Mails)
        {
            mail.systemMsgInfo ??= new() { emailSystemLanguage = (long)TextId.KeptForYou, languageId = (long)TextId.KeptSinceDamaged };
            if (mail.emailExpire < 1)
                mail.emailExpire = Now + Letters.SecondsKept;
            if (mail.emailIndex > 0)
                continue;
            mail.emailIndex = orphans.Count == 1 ? orphans[0] : ++player.LastMail;
            orphans.Remove(mail.emailIndex);
        }

        foreach (var letter in orphans)
        {
            player.Enclosed.Remove(letter, out var left);
            Keep(player, [.. left!.Items.Values], [.. left.Pets.Values], TextId.KeptSinceDamaged);
        }
    }

    /// <summary>Up to 2026 what found no room went where no window shows it.</summary>
    internal void BringBack(Player player)
    {
        var taken = new HashSet<long>();
        var items = player.Items.Values.Where(item => item.itemStorge == (long)ItemStorge.BAG
            && (item.itemPos < 1 || item.itemPos > player.Role.bagNum || !taken.Add(item.itemPos))).ToList();
        var pets = player.Pets.Values.Where(pet => pet.petIndex > Pets.Most).ToList();
        if (items.Count + pets.Count == 0)
            return;
        items.ForEach(item => player.Items.Remove(item.itemIndex));
        pets.ForEach(pet => player.Pets.Remove(pet.petIndex));
        Keep(player, items, pets);
    }
}

public sealed partial class Player
{
    /// <summary>Things and pets in letters that are like no others, by the letter and by their place among its gifts.</summary>
    [Kept] internal readonly Dictionary<long, Depot> Enclosed = [];
}
