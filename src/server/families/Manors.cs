/*
 * Keeps who holds each manor and works out when fights for it take place. HolderOf and HeldBy are
 * the two ways to read a holding, by manor and by family; Hand and Vacate change it. Hand also has
 * the roles of both families brought up to date, which works only after the holding has changed.
 * Fight times aren't stored: FightsAhead derives the coming ones from the weekly table, and the
 * former ones are those moved back by whole weeks.
 */
namespace Server;

/// <summary>Manors: which family holds them, since when, and what it gives its members there.</summary>
internal sealed class Manors(World world) : Topic(world)
{
    /// <summary>
    /// The first three go to clients as the status in ListWars, where 0 stands beside them; Week is
    /// in seconds.
    /// </summary>
    private const long Peace = 1, Guarded = 2, Contested = 3, Week = 7 * Days.SecondsOfDay;

    /// <summary>
    /// Read it through Holdings, which fills it first.
    /// </summary>
    [Kept] private readonly Dictionary<long, Holding> _holdings = [];

    /// <summary>The last manor of the table has never been held.</summary>
    internal Dictionary<long, Holding> Holdings
    {
        get
        {
            var manors = Tables.ManorSet;
            if (_holdings.Count == 0)
            {
                // Family 1 gets the first manor, family 2 the second, and so on. The first two
                // have held theirs since the latest former fight, the next two since the one
                // before, then the third; from the seventh on, or without fights, it is since now.
                foreach (var (i, manor) in manors.SkipLast(1).Index())
                    _holdings[manor.ID] = new() { Family = i + 1, Since = FormerFights(manor.ID).Skip(i / 2).FirstOrDefault(Now) };
            }

            return _holdings;
        }
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> List(Player player, NewGuild_NewGuildManorInfo.request q)
    {
        yield return new NewGuild_NewGuildManorInfo.response
        {
            manorList = Tables.ManorSet.ToDictionary(manor => (long)manor.ID, manor =>
            {
                // A manor without a holder stays in the list, with empty names and zeros.
                var family = HolderOf(manor.ID);
                var leader = family == null ? null : World.Families.RoleOf(family.Leader);
                return new NewGuildManorListInfo
                {
                    manorId = manor.ID,
                    mode = World.Wars.PerSide(manor.ID),
                    fmName = family?.Name ?? "",
                    leaderName = leader?.name ?? "",
                    leaderImageId = leader?.imageId ?? 0,
                    leaderRideImageId = leader?.ridePetImage ?? 0,
                    holdTime = family == null ? 0 : Holdings[manor.ID].Since,
                    nextFightTime = NextFight(manor.ID),
                };
            }),
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListWars(Player player, NewGuild_NewGuildWarInfo.request q)
    {
        // Where families only practise nobody can join them.
        var (war, own) = (World.Wars.Current is { IsTraining: false } current ? current : null, World.Families.Of(player));
        // Status is 0 without a fight in the table, or if the current war is here and the player's
        // family isn't in it. If it is in it, the status is Contested; otherwise it is Guarded for
        // the holder and Peace for the rest.
        yield return new NewGuild_NewGuildWarInfo.response
        {
            warList = Tables.ManorSet.ToDictionary(manor => (long)manor.ID, manor => new NewGuildWarListInfo
            {
                manorId = manor.ID,
                mode = World.Wars.PerSide(manor.ID),
                fightTime = war?.Manor == manor.ID ? war.Begins : NextFight(manor.ID),
                status = NextFight(manor.ID) == 0 ? 0
                    : war?.Manor == manor.ID ? war.SideOf(own) == null ? 0 : Contested
                    : own != null && HolderOf(manor.ID) == own ? Guarded : Peace,
            }),
        };
    }

    /// <summary>Once a day, for everybody of the family who is there.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> MakeGift(Player player, NewGuild_NewGuildManorGift.request q)
    {
        // Days are compared, not hours, so a gift made late in one day doesn't hold up the next
        // day's.
        var today = Days.DayOf(Now);
        var manor = Tables.ManorSet.Find(manor => manor.ID == q.manorId);
        // The item must be one of this manor's own gifts; the number handed out comes from the
        // table, not from the request.
        var gift = manor?.giftInfo.OrEmpty().Find(g => g.itemId == q.itemId);
        var family = World.Families.LedBy(player);
        if (gift == null || family == null || HolderOf(q.manorId) != family || family.Gifts.GetValueOrDefault(q.manorId) == today)
        {
            yield return Tell(family == null ? TextId.OnlyFamilyLeader : HolderOf(q.manorId) == family ? TextId.ManorGiftMadeToday
                : TextId.ManorIsNotYours);
            yield return new NewGuild_NewGuildManorGift.response();
            yield break;
        }

        // Noted by manor, not by item, so a family with two manors can make two gifts a day.
        family.Gifts[q.manorId] = today;
        // Only members who are online get something; the leader gets his share without the
        // message.
        foreach (var member in family.Members.Keys.Select(rid => Players.GetValueOrDefault(rid)).OfType<Player>()
            .Where(member => member.Online))
        {
            World.Gifts.Give(member, new Gift(gift.itemId, gift.itemNum));
            if (member != player)
                member.Send(Tell(TextId.ManorGiftFrom, player.Role.name, NameOf(q.manorId)));
        }

        yield return new NewGuild_NewGuildManorGift.response { isOK = true };
    }

    /// <summary>
    /// Null for an unknown manor, for family 0 and for a family that no longer exists.
    /// </summary>
    internal Family? HolderOf(long manor) =>
        Holdings.TryGetValue(manor, out var holding) ? World.Families.All.GetValueOrDefault(holding.Family) : null;

    /// <summary>
    /// A fresh list each time, so callers may change holdings while they go through it.
    /// </summary>
    internal List<long> HeldBy(Family? family) =>
        family == null ? [] : [.. Holdings.Where(holding => holding.Value.Family == family.Id).Select(holding => holding.Key)];

    /// <summary>
    /// A manor missing from the table has an empty name.
    /// </summary>
    internal string NameOf(long manor) =>
        Tables.GetManorSetByID((int)manor) is { } row ? Tables.Both(row.manorName) : "";

    /// <summary>Who holds it already keeps the day since when.</summary>
    internal void Hand(long manor, Family family, long since = 0)
    {
        // Must be read before the entry is replaced, or the loser couldn't be told.
        var before = HolderOf(manor);
        if (before == family)
        {
            TellOf(manor, family, TextId.FamilyKeptManor);
            return;
        }

        // A time of 0 or less means now. The entry changes before TellOf, because that recounts
        // each member's manors from Holdings.
        Holdings[manor] = new() { Family = family.Id, Since = since > 0 ? since : Now };
        TellOf(manor, family, TextId.FamilyTookManor);
        if (before != null)
            TellOf(manor, before, TextId.FamilyLostManor);
    }

    /// <summary>Who isn't there learns later that a manor has come or gone, but not that all is as before.</summary>
    private void TellOf(long manor, Family family, TextId news)
    {
        // Roles come first, so clients know the new list of manors when the news arrives.
        World.Families.TellMembers(family);
        foreach (var member in family.Members.Keys.Select(Players.GetValueOrDefault).OfType<Player>())
        {
            if (news == TextId.FamilyKeptManor)
                member.Send(Tell(news, NameOf(manor)));
            else
                World.News.Report(member, news, NameOf(manor));
        }
    }

    internal void Vacate(Family family)
    {
        // The entry stays and only loses its family; an emptied dictionary would be filled with
        // the first holders again.
        foreach (var manor in HeldBy(family))
            Holdings[manor].Family = 0;
    }

    /// <summary>
    /// 0 if the table has no fight for this manor.
    /// </summary>
    internal long NextFight(long manor) => FightsAhead(manor).DefaultIfEmpty().Min();

    /// <summary>The latest that has begun; 0 where nobody fights.</summary>
    internal long LastFight(long manor) => FightsAhead(manor).Select(at => at - Week).DefaultIfEmpty().Max();

    /// <summary>The last ones that are over, the latest first.</summary>
    internal IEnumerable<long> FormerFights(long manor)
    {
        // With two fights a week, four weeks back give eight times, of which the latest three that
        // began at least an hour ago are kept.
        const int weeks = 3;
        const long longest = 3600;
        // One more than is told of: the latest may still be going on.
        return Enumerable.Range(1, weeks + 1).SelectMany(before => FightsAhead(manor).Select(at => at - before * Week))
            .Where(at => at <= Now - longest).OrderDescending().Take(weeks);
    }

    /// <summary>Those of the next seven days. Hours in the tables are those of the clock that windows show.</summary>
    private IEnumerable<long> FightsAhead(long manor)
    {
        // The table's hours are read at eight hours ahead of UTC, whatever zone the server runs
        // in.
        var now = DateTimeOffset.FromUnixTimeSeconds(Now).ToOffset(TimeSpan.FromHours(8));
        return Tables.GetConfig().manorFight.Where(fight => fight.manorId == manor).Select(fight =>
        {
            // On a Wednesday (3) a fight on Monday (1) is (1 - 3 + 7) % 7 = 5 days ahead; one on
            // the same weekday gives 0, so it is today.
            var at = new DateTimeOffset(now.Date, now.Offset).AddDays((fight.week - (int)now.DayOfWeek + 7) % 7)
                .AddHours(fight.hour).AddMinutes(fight.min);
            // Today's fight moves on a week as soon as it begins, even in that very second, and
            // LastFight then finds it by going a week back.
            return (at > now ? at : at.AddDays(7)).ToUnixTimeSeconds();
        });
    }
}

/// <summary>
/// Which family has a manor, and since when; a class, so Vacate can change the entry in place.
/// </summary>
public sealed class Holding
{
    /// <summary>
    /// Family is 0 while nobody holds the manor, and Since is in Unix seconds.
    /// </summary>
    public long Family, Since;
}
