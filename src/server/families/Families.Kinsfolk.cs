namespace Server;

// People of the sample world who belong to a family, or look for one.
public sealed partial class Families
{
    internal const long FirstKin = 950_000_000;
    internal const int Kinsfolk = 100;
    internal const int PerFamily = 10;

    /// <summary>The same person each time.</summary>
    internal RoleAttr? Kin(long rid)
    {
        var number = rid - FirstKin;
        if (number is < 0 or >= Kinsfolk)
            return null;
        var face = World.People.Face(number);
        var family = All.Values.FirstOrDefault(family => family.Members.ContainsKey(rid));
        return new RoleAttr
        {
            rid = rid,
            roleType = (long)RoleType.ROLE,
            name = World.People.NameOf(number),
            level = 12 + number * 17 % 70,
            trans = number % 3,
            imageId = face.imageId,
            headId = Characters.HeadOf(face.imageId),
            action = (long)ActionEnum.STAND,
            guildId = family?.Id ?? 0,
            guildName = family?.Name ?? "",
        }.Welcoming();
    }

    /// <summary>Who speaks for a family that takes whoever comes.</summary>
    internal RoleAttr Recruiter()
    {
        var open = All.Values.Where(family => family.TakesAll && family.Members.Count < Largest && Kin(family.Leader) != null).ToList();
        return Kin(open.Count > 0 ? open[World.Townsfolk.Whim.Next(open.Count)].Leader : FirstKin)!;
    }

    /// <summary>A role as its family knows it, whether or not it is in the game.</summary>
    internal RoleAttr? RoleOf(long rid) => Players.GetValueOrDefault(rid)?.CardFromAfar() ?? Kin(rid);

    /// <summary>Whether a role would come to a war. People have other things to do as well. In somebody's team they are with him,
    /// and stand up against no friend.</summary>
    internal bool HasTime(long rid)
    {
        if (!World.Friends.IsPresent(rid) || Kin(rid) == null)
            return World.Friends.IsPresent(rid);
        var team = World.People.Met(rid)?.Self.Team;
        return team == null ? (rid + Now / 3600) % 3 != 0
            : team[0] is { IsScripted: false } leader && Of(leader)?.Members.ContainsKey(rid) == true;
    }

    private Dictionary<long, Family> FoundThoseOfTheWorld(long now)
    {
        const long day = 86400;
        return Tables.FolkFamily.Index().ToDictionary(row => row.Index + 1L, row => new Family
        {
            Id = row.Index + 1,
            Name = BothScripts.Join(row.Item.nameTn, row.Item.nameCn),
            Declaration = BothScripts.Join(row.Item.declarTn, row.Item.declarCn),
            Badge = Badges.Draw(row.Index),
            Side = 1 + row.Index % 2,
            Fame = 5200 - 610 * row.Index,
            Founded = now - DaysOf(row.Index) * day,
            TakesAll = row.Item.takesAll,
            Members = Enumerable.Range(0, Math.Min(row.Item.members, PerFamily))
                .ToDictionary(n => FirstKin + PerFamily * row.Index + n, n => new Membership
                {
                    Job = n == 0 ? GuildJob.LEADER : n < 3 ? GuildJob.ELDER : GuildJob.NORMAL,
                    Joined = now - (n == 0 ? DaysOf(row.Index) : (n * 37 + row.Index * 11) % 90) * day,
                }),
        });

        static long DaysOf(int family) => 300 - 23 * family;
    }
}
