/*
 * Answers what clients ask about manors and the wars for them, and lets a family's leader hand out
 * a manor's daily gift. Ownership lives in _holdings, which is read through Holdings so that
 * starting owners are filled in; HolderOf turns a manor's entry into a family. NextManorFight
 * works out fight times from the tables, and its result of 0 means that the manor has none, which
 * Wars sends as status 0.
 */
namespace Server;

// Manors: which family holds them, since when, and what it gives its members there.
public sealed partial class World
{
    internal const long Peace = 1, Guarded = 2, Contested = 3;

    [Kept] private readonly Dictionary<long, Holding> _holdings = [];

    /// <summary>The last manor of the table has never been held.</summary>
    internal Dictionary<long, Holding> Holdings
    {
        // Seeds on a read that finds the dictionary empty: the manor at index 0 goes to family 1,
        // held for 302400 seconds (half a week), index 1 to family 2, held for a whole week, and
        // so on.
        get
        {
            const long week = 604800;
            var manors = Tables?.ManorSet ?? [];
            if (_holdings.Count == 0)
            {
                foreach (var (i, manor) in manors.SkipLast(1).Index())
                    _holdings[manor.ID] = new() { Family = i + 1, Since = Now() - (i + 1) * week / 2 };
            }

            return _holdings;
        }
    }

    internal static IEnumerable<SprotoTypeBase> Manors(Player player, NewGuild_NewGuildManorInfo.request q)
    {
        var world = player.World;
        yield return new NewGuild_NewGuildManorInfo.response
        {
            manorList = (world.Tables?.ManorSet ?? []).ToDictionary(manor => (long)manor.ID, manor =>
            {
                var family = world.HolderOf(manor.ID);
                var leader = family == null ? null : world.RoleOf(family.Leader);
                return new NewGuildManorListInfo
                {
                    manorId = manor.ID,
                    mode = FightersPerSide,
                    fmName = family?.Name ?? "",
                    leaderName = leader?.name ?? "",
                    leaderImageId = leader?.imageId ?? 0,
                    leaderRideImageId = leader?.ridePetImage ?? 0,
                    holdTime = family == null ? 0 : world.Holdings[manor.ID].Since,
                    nextFightTime = world.NextManorFight(manor.ID),
                };
            }),
        };
    }

    internal static IEnumerable<SprotoTypeBase> Wars(Player player, NewGuild_NewGuildWarInfo.request q)
    {
        var world = player.World;
        // Once a war's start has come, NextManorFight points to a later fight, so the current war
        // gives its own Begins. Guarded and Contested need that war to be for this manor and to
        // concern the asker's family.
        yield return new NewGuild_NewGuildWarInfo.response
        {
            warList = (world.Tables?.ManorSet ?? []).ToDictionary(manor => (long)manor.ID, manor => new NewGuildWarListInfo
            {
                manorId = manor.ID,
                mode = FightersPerSide,
                fightTime = world._war?.Manor == manor.ID ? world._war.Begins : world.NextManorFight(manor.ID),
                status = world.NextManorFight(manor.ID) == 0 ? 0
                    : world._war?.Manor != manor.ID || world.FamilyOf(player) is not { } family || !world._war.Concerns(family) ? Peace
                    : world.HolderOf(manor.ID) == family ? Guarded : Contested,
            }),
        };
    }

    /// <summary>Once a day, for everybody of the family who is there.</summary>
    internal static IEnumerable<SprotoTypeBase> MakeGift(Player player, NewGuild_NewGuildManorGift.request q)
    {
        var (world, today) = (player.World, DayOf(player.World.Now()));
        var gift = world.Tables?.ManorSet.Find(manor => manor.ID == q.manorId)?.giftInfo.OrEmpty().Find(g => g.itemId == q.itemId);
        var family = world.LedBy(player);
        // Gifts stores the last day per manor, so a manor without an entry reads as 0 and passes.
        if (gift == null || family == null || world.HolderOf(q.manorId) != family || family.Gifts.GetValueOrDefault(q.manorId) >= today)
        {
            yield return new NewGuild_NewGuildManorGift.response();
            yield break;
        }

        // The day is spent before anything is given: members who are offline or have no room get
        // nothing, and there is no second try until tomorrow.
        family.Gifts[q.manorId] = today;
        foreach (var member in family.Members.Keys.Select(rid => world.Players.GetValueOrDefault(rid)).OfType<Player>().Where(member => member.Online && world.HasRoom(member, gift.itemId, gift.itemNum)))
            world.Give(member, gift.itemId, gift.itemNum);
        yield return new NewGuild_NewGuildManorGift.response { isOK = true };
    }

    internal Family? HolderOf(long manor) => Holdings.TryGetValue(manor, out var holding) ? Families.GetValueOrDefault(holding.Family) : null;

    /// <summary>
    /// Entries stay, with family 0, instead of being removed: an emptied dictionary would be seeded
    /// again by the next read of Holdings.
    /// </summary>
    internal void Vacate(Family family)
    {
        foreach (var manor in Holdings.Where(holding => holding.Value.Family == family.Id).Select(holding => holding.Key).ToList())
            Holdings[manor].Family = 0;
    }

    /// <summary>Hours in the tables are those of the clock that windows show.</summary>
    internal long NextManorFight(long manor)
    {
        var now = DateTimeOffset.FromUnixTimeSeconds(Now()).ToOffset(TimeSpan.FromHours(8));
        return (Tables?.GetConfig().manorFight).OrEmpty().Where(fight => fight.manorId == manor).Select(fight =>
        {
            // Counts days forward from today, with Sunday as 0: on a Wednesday (3), week 1 gives
            // (1 - 3 + 7) % 7 = 5 days, and 7 means Sunday just as 0 does. A fight of today that
            // has already begun moves on by seven days.
            var at = new DateTimeOffset(now.Date, now.Offset).AddDays((fight.week - (int)now.DayOfWeek + 7) % 7).AddHours(fight.hour).AddMinutes(fight.min);
            return (at > now ? at : at.AddDays(7)).ToUnixTimeSeconds();
        }).DefaultIfEmpty().Min();
    }
}

public sealed class Holding
{
    public long Family, Since;
}
