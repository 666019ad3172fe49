/*
 * Holds one trade between two players, from Begin until it is swapped, broken off or stopped. Both
 * players point to the same object through their Trade, and each has a Side with what was laid
 * down and whether its owner agrees. Lay changes one side and withdraws both agreements; Agree,
 * once both are sure, checks that all is still there as shown, has World.Trades swap it and ends
 * the trade. Each way out goes through End, which frees both players.
 */
namespace Server;

/// <summary>Two who trade face to face. Nothing moves before both have agreed to what lies there.</summary>
internal sealed class Trade
{
    private readonly Side _first, _second;

    /// <summary>
    /// Private, so that a trade comes about through Begin, which also enters it with both players.
    /// </summary>
    private Trade(Player first, Player second) => (_first, _second) = (new(first), new(second));

    public static void Begin(Player first, Player second)
    {
        // Both get the same object before their status is shown, just as End clears it before
        // showing the status again.
        first.Trade = second.Trade = new(first, second);
        first.ShowStatus();
        second.ShowStatus();
        foreach (var (one, other) in new[] { (first, second), (second, first) })
        {
            one.Send(new RoleTrade_TradeBegin.request { targetRid = other.Role.rid, targetName = other.Role.name });
            one.Send(new Role_TransBeginNotify.request { rid = other.Role.rid, name = other.Role.name });
        }
    }

    public sealed class Side(Player player)
    {
        public readonly Player Player = player;

        /// <summary>How many pieces of which of the player's piles.</summary>
        public readonly Dictionary<long, long> Items = [];
        /// <summary>
        /// By index. As a set it holds a pet once, however often it is laid down.
        /// </summary>
        public readonly HashSet<long> Pets = [];
        /// <summary>
        /// Changed through Agree alone, which also tells the partner.
        /// </summary>
        public bool IsSure;

        /// <summary>When something was laid down or taken back last.</summary>
        public double ChangedAt = double.NegativeInfinity;

        /// <summary>What each piece was like when it was laid down: another may have come to
        /// its place since, or something been taken out of it.</summary>
        private readonly Dictionary<(bool IsPet, long Index), byte[]> _shown = [];

        /// <summary>
        /// Piles that have gone are left out, as reading them would throw. The count is the number
        /// laid down, not the size of the pile.
        /// </summary>
        public Dictionary<long, RoleTradeUploadInfo> ItemList => Items.Where(part => Player.Items.ContainsKey(part.Key))
            .Select(part => (Item: Player.Items[part.Key], part.Value))
            .ToDictionary(part => part.Item.itemIndex, part => new RoleTradeUploadInfo
            {
                id = part.Item.itemId,
                count = part.Value,
                index = part.Item.itemIndex,
                level = part.Item.itemUpLevel,
                sum = part.Item.checktValue,
            });

        public Dictionary<long, RoleTradeUploadInfo> PetList => Pets.Where(Player.Pets.ContainsKey).Select(index => Player.Pets[index])
            .ToDictionary(pet => pet.petIndex,
                pet => new RoleTradeUploadInfo { id = pet.petId, count = 1, index = pet.petIndex, level = pet.level, trans = pet.trans });

        /// <summary>What lies there may have been used up or given away meanwhile.</summary>
        public bool IsWhole =>
            Items.All(part => Player.Belongings.MayGive(Player.Items.GetValueOrDefault(part.Key), part.Value)
                && IsAsShown(isPet: false, part.Key))
            && Pets.All(index => Player.Belongings.MayGive(Player.Pets.GetValueOrDefault(index)) && IsAsShown(isPet: true, index));

        /// <summary>
        /// Replaces the number and doesn't add to it: 5 pieces and then 3 leaves 3. The look is
        /// taken anew, which needs the pile to exist, and Lay has checked that before.
        /// </summary>
        public void Add(long item, long number)
        {
            Items[item] = number;
            _shown[(false, item)] = LookOf(isPet: false, item);
        }

        /// <summary>
        /// Taking a single number, this one is for pets; the other overload is for piles.
        /// </summary>
        public void Add(long pet)
        {
            Pets.Add(pet);
            _shown[(true, pet)] = LookOf(isPet: true, pet);
        }

        /// <summary>
        /// Both Add methods store a look, so there is one for whatever lies here. Looks of things
        /// taken back stay behind unread, as IsWhole goes by Items and Pets. LookOf blanks the
        /// changeable fields on a copy made from encoded bytes, so the player's own piece isn't
        /// touched.
        /// </summary>
        private bool IsAsShown(bool isPet, long index) => _shown[(isPet, index)].AsSpan().SequenceEqual(LookOf(isPet, index));

        /// <summary>Places in the bag, the size of a pile and the health of a pet may change meanwhile.</summary>
        private byte[] LookOf(bool isPet, long index) => isPet
            ? new PetInfo(Player.Pets[index].encode()) { hp = 0, mp = 0 }.encode()
            : new ItemInfo(Player.Items[index].encode()) { itemPos = 0, overlay = 0 }.encode();
    }

    public bool IsWhole => _first.IsWhole && _second.IsWhole;

    /// <summary>
    /// Whoever isn't the first is taken for the second, so ask for one of the two traders only.
    /// </summary>
    public Side Of(Player player) => _first.Player == player ? _first : _second;
    public Side Against(Player player) => _first.Player == player ? _second : _first;

    /// <summary>Lays pieces of a pile down, or takes them back with 0.</summary>
    public void Lay(Player player, long type, long index, long number)
    {
        const long item = 1, pet = 2;
        var side = Of(player);
        // Taking back comes before the question whether a piece may be given, so that something
        // locked or used up meanwhile can still be removed. An unknown type ends in the refusal.
        if (type == item && number <= 0)
            side.Items.Remove(index);
        else if (type == item && player.Belongings.MayGive(player.Items.GetValueOrDefault(index), number))
            side.Add(index, number);
        else if (type == pet && number <= 0)
            side.Pets.Remove(index);
        else if (type == pet && player.Belongings.MayGive(player.Pets.GetValueOrDefault(index)))
            side.Add(index);
        else
        {
            player.Send(Topic.Tell(TextId.LockedNotTradable));
            return;
        }

        // Reached by accepted changes alone; a refused one returns above and leaves the time and
        // the agreements as they are.
        side.ChangedAt = player.World.Trades.Clock;
        TellOfPiece(player, type == item ? player.Items.GetValueOrDefault(index) : null,
            type == pet ? player.Pets.GetValueOrDefault(index) : null, isLaid: number > 0);
        // Both have to agree again after any change. Otherwise one could agree, the other take a
        // piece back, and the first would be bound to something never accepted.
        Agree(player, false);
        Agree(Against(player).Player, false);
        // The partner gets the whole lists of this side, so its window needn't work out the change
        // itself.
        Against(player).Player.Send(new RoleTrade_TradeChangeThing.request
        {
            targetRid = player.Role.rid,
            itemList = side.ItemList,
            petList = side.PetList,
        });
    }

    /// <summary>
    /// Laying down and taking back have their own messages with the same fields, hence the two
    /// branches. A piece that is no longer there, as when taking back something used up, sends
    /// nothing here.
    /// </summary>
    private void TellOfPiece(Player by, ItemInfo? item, PetInfo? pet, bool isLaid)
    {
        if (item == null && pet == null)
            return;
        SprotoTypeBase change =
            isLaid ? new Role_NewUpload.request { uploadRid = by.Role.rid } : new Role_NewDownload.request { downloadRid = by.Role.rid };
        // Copied by way of its bytes, so the message doesn't share the object in the player's bag.
        var thing = item == null ? null : new ItemInfo(item.encode());
        if (change is Role_NewUpload.request up)
            (up.itemInfo, up.petInfo) = (thing, pet);
        else if (change is Role_NewDownload.request down)
            (down.itemInfo, down.petInfo) = (thing, pet);
        Against(by).Player.Send(change);
    }

    public void Agree(Player player, bool isSure)
    {
        var (side, other) = (Of(player), Against(player));
        // Nothing is sent if nothing changes, so Lay may withdraw agreements without asking
        // whether there were any.
        if (side.IsSure == isSure)
            return;
        side.IsSure = isSure;
        other.Player.Send(new RoleTrade_TradeSureSend.request { sure = isSure, targetRid = player.Role.rid });
        other.Player.Send(new Role_LockTrans.request { transLock = isSure });
        if (!side.IsSure || !other.IsSure)
            return;
        // Checked at the last moment, since pieces can change between being laid down and the
        // second agreement. If anything has, neither side gives anything.
        if (!IsWhole)
        {
            BreakOff();
            return;
        }

        // Stage 1 goes out before the swap and 2 after it. End clears the players' Trade in
        // between, but this object still knows both sides and can tell them.
        Tell(1);
        player.World.Trades.Swap(side, other);
        End();
        Tell(2);
        foreach (var (one, partner) in new[] { (side, other), (other, side) })
            one.Player.Send(new Role_TransOverNotify.request { name = partner.Player.Role.name });
    }

    /// <summary>Something keeps one of them from trading on, and nobody has cancelled it.</summary>
    public void BreakOff()
    {
        End();
        TellOfStop(_first.Player, by: 0);
        TellOfStop(_second.Player, by: 0);
    }

    /// <summary>
    /// Tells the partner alone, with the rid of the one who stopped; BreakOff tells both and gives
    /// 0, as neither did it.
    /// </summary>
    public void Stop(Player player)
    {
        End();
        TellOfStop(Against(player).Player, player.Role.rid);
    }

    private static void TellOfStop(Player player, long by)
    {
        player.Send(new RoleTrade_TradeStopSend.request { targetRid = by });
        player.Send(new Role_SuspendTrans.request());
    }

    /// <summary>
    /// Frees both players together. If one kept the reference, that player would still be in a
    /// trade the other has left.
    /// </summary>
    private void End()
    {
        foreach (var player in new[] { _first.Player, _second.Player })
        {
            player.Trade = null;
            player.ShowStatus();
        }
    }

    private void Tell(long stage)
    {
        foreach (var (side, other) in new[] { (_first, _second), (_second, _first) })
            side.Player.Send(new RoleTrade_TradeHandleing.request { stauts = stage, targetName = other.Player.Role.name });
    }
}
