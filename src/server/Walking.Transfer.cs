namespace Server;

// Journeys to the places of the map window, and what they cost whoever goes to his team that way.
public sealed partial class Walking
{
    [Rule(Needs.Peace | Needs.OwnWay)]
    internal IEnumerable<SprotoTypeBase> TransferTo(Player player, Transfer_TransferTo.request q)
    {
        yield return new Transfer_TransferTo.response { isOK = Transfer(player, q.point) };
    }

    [Rule(Needs.Peace | Needs.OwnWay)]
    internal IEnumerable<SprotoTypeBase> TransferTo(Player player, Transfer_OtherTransfer.request q)
    {
        Transfer(player, q.point);
        yield return new Transfer_OtherTransfer.response();
    }

    private bool Transfer(Player player, long place)
    {
        if (Tables.GetTransferByID((int)place) is not { point: { map: > 0 } to } row)
            return Refuse(player, TextId.NotOpenYet);
        // Nobody pays for a step or two.
        if (player.Role.map == to.map && Teams.IsBeside(player, to.x, to.y))
            return Refuse(player, TextId.AlreadyThere);
        if (FareOf(player, row, out var fare) is not 0 and var fault)
            return Refuse(player, fault);
        if (!fare.Settle())
            return false;
        Travel(player, to.map, to.x, to.y);
        foreach (var need in row.condtion.OrEmpty())
            TellFare(player, (ECurrecyType)need.currencyType, need.currencyValue);
        return true;
    }

    /// <summary>To somebody, or to the wild pets of a land, of whom the player has read: no further than his level lets him go.</summary>
    [Rule(Needs.Peace | Needs.OwnWay)]
    internal IEnumerable<SprotoTypeBase> LeadTo(Player player, Transfer_LeadTo.request q)
    {
        var (who, role) = (Tables.GetNpcByID(q.npcId), player.Role);
        var map = who?.map ?? q.map;
        if (!MaySetOut(player))
            return [Tell(TextId.NoWayFromThisMap)];
        if (Tables.Transfer.Find(place => place.point?.map == map)?.point is not { } camp || who is { visable: false }
            || role.trans < 1 && role.level < Tables.LevelOf(map))
            return [Tell(TextId.NotAllowedThere)];
        if (who != null)
            BringTo(player, who);
        else if (World.Wild.NearestTo(map, (camp.x, camp.y), role.level) is { } home)
            Travel(player, map, home.X, home.Y);
        return [];
    }

    /// <summary>To a free cell from which one can talk to somebody.</summary>
    internal void BringTo(Player player, NpcDefine who)
    {
        var cells = from far in new[] { 1, 2 }
                    from dx in new[] { 0, far, -far }
                    from dy in new[] { far, 0, -far }
                    select (X: (long)who.x + dx, Y: (long)who.y + dy);
        var (x, y) = cells.Where(c => c != (who.x, who.y) && World.GroundOf(who.map)?.IsOpen(c.X, c.Y) == true)
            .DefaultIfEmpty((who.x, who.y)).First();
        Travel(player, who.map, x, y);
    }

    /// <summary>What a place asks of a role. Answers why money alone doesn't get it there, or 0.</summary>
    private TextId FareOf(Player player, TransferDefine place, out Bill fare)
    {
        var (role, needs) = (player.Role, place.condtion.OrEmpty());
        fare = new(World, player);
        foreach (var need in needs)
        {
            if (need.itemId > 0)
                fare.Add(new requireInfo { itemId = need.itemId, itemNum = need.itemNum });
            if (need.currencyValue > 0)
                fare.Add((currencyEnum)need.currencyType, need.currencyValue);
        }

        return (role.vip?.level ?? 0) < place.vip
            || needs.Exists(n => n.finshTaskId > 0 && role.finishTasks?.Contains(n.finshTaskId) != true) ? TextId.NotAllowedThere : 0;
    }

    /// <summary>What the way to a map costs a role that goes there by itself, in words; nothing on foot or home, where everybody gets
    /// for nothing.</summary>
    internal string? PriceOfWay(Player player, long map) =>
        PlaceOn(player, map)?.condtion.Find(need => need.currencyValue > 0) is { } price
            ? Tables.InWords((ECurrecyType)price.currencyType, price.currencyValue) : null;

    /// <summary>Those who have travelled with a leader hear what he has paid for all of them.</summary>
    internal void TellFare(Player leader, ECurrecyType money, long amount)
    {
        if (amount > 0)
            Player.Send(leader.Followers, Tell(TextId.LeaderPaidForAll, leader.Role.name ?? "", Tables.InWords(money, amount)));
    }

    /// <summary>Why a role couldn't go there by itself; nothing if it could.</summary>
    internal Other_SystemTip.request? Bars(Player player, long map) => Bars(player, map, out _);

    /// <summary>Says why a role can't, or takes what the way costs.</summary>
    internal Other_SystemTip.request? PayWay(Player player, long map)
    {
        var refusal = Bars(player, map, out var fare);
        if (refusal == null)
            fare?.Charge();
        return refusal;
    }

    private Other_SystemTip.request? Bars(Player player, long map, out Bill? fare)
    {
        fare = null;
        return PlaceOn(player, map) is not { } place ? null
            : FareOf(player, place, out fare) is not 0 and var fault ? Tell(fault)
            : fare.Lack == 0 ? null
            : Tell(TextId.WayIsTooDear, NameOf(map), PriceOfWay(player, map) ?? "");
    }

    internal string NameOf(long map) => Tables.GetMapNameByID((int)map) is { } row ? Tables.Both(row.mapName) : "";

    private TransferDefine? PlaceOn(Player player, long map)
    {
        var land = Tables.InTheOpen(map).Map;
        return player.IsScripted || land == Tables.InTheOpen(player.Role.map).Map || land == World.StartMap ? null
            : Tables.Transfer.Find(row => row.point?.map == land && row.condtion.OrEmpty().Count > 0);
    }
}
