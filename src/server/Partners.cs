/*
 * Keeps which companions each player has and which of them fight beside him. Meet fills a player's
 * Partners from the table, and List, Welcome and Join send the client the whole collection, while
 * Send and MakeRoom switch isBattle and send just what changed. Players and companions share the
 * places up to Teams.Largest: Send checks that before adding one, and MakeRoom sends the surplus
 * to rest when a team has grown.
 */
namespace Server;

/// <summary>Companions who fight beside a role.</summary>
internal sealed class Partners(World world) : Topic(world)
{
    /// <summary>
    /// A level that Meet and Welcome both test, so that whoever Meet adds on reaching it is also
    /// announced.
    /// </summary>
    private const int LaterCompanions = 20;

    [Rule]
    internal IEnumerable<SprotoTypeBase> List(Player player, NewPet_GetPartnerInfo.request q)
    {
        Meet(player);
        yield return new Partner_PartnerInfo.request { partnerInfo = player.Partners };
        yield return new NewPet_GetPartnerInfo.response { isOK = true };
    }

    [Rule(Needs.Peace)]
    internal IEnumerable<SprotoTypeBase> Send(Player player, Partner_ChangePartnerStatus.request q)
    {
        var partner = player.Partners.GetValueOrDefault(q.partnerId);
        // Players who take up places. With three of them and one other companion fighting, Largest
        // must be above 4 for one more. The chosen partner isn't counted among the others, so
        // asking twice for the same one does no harm.
        var beside = Battles.HasSteppedAside(player) ? 1 : player.Team?.Count ?? 1;
        // Companions fight beside whoever is alone, or leads.
        if (q.isBattle && player.IsFollowing)
            yield return Tell(TextId.OnlyTheTeamLeader);
        else if (partner == null || q.isBattle
            && beside + player.Partners.Values.Count(p => p != partner && p.isBattle) >= Teams.Largest)
            yield return Tell(partner == null ? TextId.NothingThere : TextId.TeamIsFull);
        else
        {
            partner.isBattle = q.isBattle;
            yield return new Partner_PartnerInfo.request { partnerInfo = new() { [q.partnerId] = partner } };
            if (player.Team is { } team)
                Teams.ShowPlaces(team);
        }

        yield return new Partner_ChangePartnerStatus.response();
    }

    /// <summary>One of each kind from the beginning on, the others when the role has made a name for itself.</summary>
    private void Meet(Player player)
    {
        foreach (var kind in Tables.Partner.GroupBy(row => row.partnerType))
        {
            // TryAdd leaves companions already there as they are, so this may run at each request.
            foreach (var row in kind.Take(player.Role.level >= LaterCompanions || player.Role.trans > 0 ? int.MaxValue : 1))
                player.Partners.TryAdd(row.ID, new() { partnerId = row.ID, partnerLevel = 1 });
        }
    }

    /// <summary>Whom a new level has won over.</summary>
    internal void Welcome(Player player, long levelBefore)
    {
        // Only the step across the threshold counts: from 19 to 20 goes on, from 20 to 21 doesn't.
        if (levelBefore >= LaterCompanions || player.Role.level < LaterCompanions || player.Role.trans > 0)
            return;
        var first = Tables.Partner.DistinctBy(row => row.partnerType).Select(row => row.ID).ToHashSet();
        // Taken before Meet adds anybody. The first of each kind count as known even if they are
        // only added now, so they aren't announced as newcomers.
        var known = player.Partners.Keys.Union(first).ToHashSet();
        Meet(player);
        var names = player.Partners.Keys.Except(known).Select(id => Tables.Both(Tables.GetPartnerByID(id)!.name)).ToList();
        if (names.Count == 0)
            return;
        player.Send(new Partner_PartnerInfo.request { partnerInfo = player.Partners });
        player.Send(Tell(TextId.CompanionsJoin, string.Join('、', names)));
    }

    /// <summary>One who doesn't wait until the role has made a name for itself.</summary>
    internal void Join(Player player, long id)
    {
        if (Tables.GetPartnerByID(id) != null && player.Partners.TryAdd(id, new() { partnerId = id, partnerLevel = 1 }))
            player.Send(new Partner_PartnerInfo.request { partnerInfo = player.Partners });
    }

    /// <summary>Those whose places friends have taken rest again.</summary>
    internal static void MakeRoom(List<Player> team)
    {
        // The earliest in the leader's collection keep their places. The list is complete before
        // isBattle changes, as the query filters by it.
        var crowded = CompanionsOf(team).Skip(Math.Max(0, Teams.Largest - team.Count)).Select(place => place.partnerInfo!).ToList();
        if (crowded.Count == 0)
            return;
        crowded.ForEach(partner => partner.isBattle = false);
        team[0].Send(new Partner_PartnerInfo.request { partnerInfo = crowded.ToDictionary(partner => partner.partnerId) });
        var tables = team[0].World.Tables;
        var names = crowded.Select(partner => tables.GetPartnerByID(partner.partnerId) is { } row ? tables.Both(row.name) : "");
        team[0].Send(Tell(TextId.CompanionRests, string.Join('、', names)));
    }

    /// <summary>They take the places that the leader's team leaves free.</summary>
    internal static IEnumerable<TeamInfo> CompanionsOf(List<Player> team) =>
        team is [{ Team: not null } leader, ..]
            ? leader.Partners.Values.Where(p => p.isBattle).Select(p => new TeamInfo { partnerInfo = p }) : [];
}

public sealed partial class Player
{
    [Kept] internal readonly Dictionary<long, PartnerInfo> Partners = [];
}
