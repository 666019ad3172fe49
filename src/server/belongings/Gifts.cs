namespace Server;

/// <summary>A thing, a pet or money, as rows of many tables name them.</summary>
internal readonly record struct Gift(long Item = 0, long Number = 1, long Currency = 0, long Amount = 0, long Pet = 0, long VipExp = 0);

/// <summary>How roles come by what they have won or earned.</summary>
internal sealed class Gifts(World world) : Topic(world)
{
    /// <summary>All of it, or nothing while something finds no room, which the player hears.</summary>
    internal bool GiveAll(Player player, IEnumerable<Gift> gifts)
    {
        var all = gifts.ToList();
        var free = player.Role.bagNum - player.Items.Values.Count(item => item.itemStorge == (long)ItemStorge.BAG);
        if (all.Exists(gift => gift.Item > 0 && !World.Bag.HasRoom(player, gift.Item, gift.Number)) || all.Count(gift => gift.Item > 0 && Bag.CountOf(player, gift.Item) == 0) > free)
        {
            player.Send(Tell(TextId.BagIsFull));
            return false;
        }

        if (player.Pets.Count + all.Count(gift => gift.Pet > 0) > Pets.Most)
        {
            player.Send(Tell(TextId.TooManyPets));
            return false;
        }

        all.ForEach(gift => Give(player, gift));
        return true;
    }

    /// <summary>What finds no room comes as a letter.</summary>
    internal void GiveOrSend(Player player, Gift gift)
    {
        var hasRoom = gift.Pet > 0 ? player.Pets.Count < Pets.Most : gift.Item == 0 || World.Bag.HasRoom(player, gift.Item, gift.Number);
        if (hasRoom)
            Give(player, gift);
        else
            World.News.Mail(player, "替您保管的東西", "您身邊已經放不下了，所以我們先替您保管。", new EmailAttach { itemId = gift.Item, itemNum = gift.Number, petId = gift.Pet });
    }

    private void Give(Player player, Gift gift)
    {
        if (gift.Item > 0)
            World.Bag.Give(player, gift.Item, Math.Max(1, gift.Number));
        if (gift is { Currency: > 0, Amount: > 0 })
            World.Bag.Earn(player, ((ECurrecyType)gift.Currency, gift.Amount));
        if (gift.Pet > 0 && Tables?.GetMonsterByID(gift.Pet, null) is { } kind)
            World.Pets.Give(player, kind, 1);
        World.Payments.AddExperience(player, gift.VipExp);
    }
}
