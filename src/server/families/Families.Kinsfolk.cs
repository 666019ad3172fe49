namespace Server;

// People of the sample world who belong to a family, or look for one.
public sealed partial class Families
{
    internal const long FirstKin = 950_000_000;
    internal const int Kinsfolk = 100;
    private const int PerFamily = 10;

    private static readonly string[] _firstNames = ["微糖", "半夢", "晴空", "銀色", "迷路", "早起", "深海", "午後", "不睡", "薄荷"];
    private static readonly string[] _lastNames = ["鯨魚", "貓草", "旅人", "松果", "風鈴", "雲朵", "麥田", "燈塔", "糰子", "狐狸"];

    internal static readonly (string Name, string Declaration, int Members, bool TakesAll)[] Samples =
    [
        ("晨星旅團", "早起的人有糖吃，早到的人有地圖。", 10, false),
        ("月見草", "夜裡開花，白天打盹，誰來都歡迎。", 8, true),
        ("鐵壁同盟", "盾在前，朋友在後。", 9, false),
        ("海風商會", "買低賣高，請客不手軟。", 7, true),
        ("松果信使", "再遠的信，也會送到。", 8, false),
        ("慢慢來", "不趕路，只看風景。", 6, true),
        ("紅龍學院", "今天也要好好孵蛋。", 7, false),
        ("燈塔守夜人", "有人晚歸，就替他留一盞燈。", 5, true),
    ];

    /// <summary>The same person each time.</summary>
    internal static RoleAttr? Kin(long rid)
    {
        var number = rid - FirstKin;
        if (number is < 0 or >= Kinsfolk)
            return null;
        var (first, last) = ((int)(number % 10 + number / 10) % 10, (int)(number % 10 + number / 10 * 2) % 10);
        return new()
        {
            rid = rid,
            roleType = (long)RoleType.ROLE,
            name = _firstNames[first] + _lastNames[last],
            level = 12 + number * 17 % 70,
            trans = number % 3,
            imageId = People.Faces[number % People.Faces.Length].Image,
            headId = 1 + number % 12,
            action = (long)ActionEnum.STAND,
            teamInviteFlag = true,
        };
    }

    /// <summary>Who speaks for a family that takes whoever comes.</summary>
    internal RoleAttr Recruiter()
    {
        var open = All.Values.Where(family => family.TakesAll && Kin(family.Leader) != null).ToList();
        return Kin(open.Count > 0 ? open[World.Townsfolk.Whim.Next(open.Count)].Leader : FirstKin)!;
    }

    /// <summary>A role as its family knows it, whether or not it is in the game.</summary>
    internal RoleAttr? RoleOf(long rid) => Players.GetValueOrDefault(rid)?.Role.Card() ?? Kin(rid);

    /// <summary>People have other things to do as well.</summary>
    internal bool IsAround(long rid) => Players.TryGetValue(rid, out var player) ? player.Online : (rid + Now / 3600) % 3 != 0;

    private static Dictionary<long, Family> FoundSamples(long now)
    {
        const long day = 86400;
        return Samples.Select((family, i) => new Family
        {
            Id = i + 1,
            Name = family.Name,
            Declaration = family.Declaration,
            Badge = Badges.Draw(i),
            Side = 1 + i % 2,
            Fame = 5200 - 610 * i,
            Founded = now - (300 - 23 * i) * day,
            TakesAll = family.TakesAll,
            Members = Enumerable.Range(0, family.Members).ToDictionary(n => FirstKin + PerFamily * i + n, n => new Membership
            {
                Job = n == 0 ? GuildJob.LEADER : n < 3 ? GuildJob.ELDER : GuildJob.NORMAL,
                Joined = now - (n * 37 + i * 11) % 90 * day,
            }),
        }).ToDictionary(family => family.Id);
    }
}
