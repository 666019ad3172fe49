/*
 * Answers clients that ask about the running melee, the past ones and recorded duels. Most
 * questions come in an older and a newer message type, but both read the same _current, Times and
 * _curious, and only MeleeKind keeps their players apart. Past melees come from Past(), which
 * fills Over first if it is empty, so even a question can add to the kept list. Clients first
 * fetch a list and then send back a key from it: the begin time for a paper, the text of NameOf
 * for a ranking.
 */
using Hero = SprotoType.NewRank_GetRandPkMvpRankInfo.response.getRandPkMvpRankInfo;
using NewVideo = SprotoType.NewRandomPkRec_GetRandomPkVideos.response;
using OldVideo = SprotoType.RandomPkRec_GetRandomPkVideos.response;
using Paper = SprotoType.RandomPkRec_RandomPkPaper.response;

namespace Server;

// What clients ask about the melees.
public sealed partial class Melees
{
    [Rule]
    internal IEnumerable<SprotoTypeBase> TellMelee(Player player, RandomPkRec_GetRandomPkInfo.request q)
    {
        // With no melee under way and none opened by hand, Times works from the hour: at 4000 it
        // gives 3600 to 5400, at 6000 that half is over and it gives 7200 to 9000.
        var (begin, over) = Times;
        // TellOfFighters sends to those in this set and empties it, so one question brings at most
        // one such notice, and a client has to ask again for the next.
        _curious.Add(player);
        // A player who has left stays in Fighters with his wins, but Names hides him until he is
        // back. Before anyone has joined, an open melee shows the travellers.
        yield return new RandomPkRec_GetRandomPkInfo.response { isBegin = IsOpen, beginDate = begin, overDate = over, nameList = Names };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> TellMelee(Player player, NewRandomPkRec_GetRandomPkInfo.request q)
    {
        var (begin, over) = Times;
        _curious.Add(player);
        yield return new NewRandomPkRec_GetRandomPkInfo.response { isBegin = IsOpen, beginDate = begin, overDate = over, nameList = Names };
    }

    /// <summary>
    /// Action 1 joins and any other number leaves. The kind picks the map and is kept in
    /// player.InMelee, which the round status checks.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Enter(Player player, RandomPkRec_JoinorLeaveRandomPk.request q) =>
        [new RandomPkRec_JoinorLeaveRandomPk.response { isOK = JoinOrLeave(player, q.action, MeleeKind.Older), action = q.action }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Enter(Player player, NewRandomPkRec_JoinorLeaveRandomPk.request q) =>
        [new NewRandomPkRec_JoinorLeaveRandomPk.response { isOK = JoinOrLeave(player, q.action, MeleeKind.Newer), action = q.action }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> TellRound(Player player, RandomPkRec_GetRandomPkRoleStatus.request q)
    {
        // A player in the newer melee counts as outside here and gets zeros. For one inside, the
        // time left is at least 1, even when the round is already due.
        var isIn = player.InMelee == MeleeKind.Older;
        yield return new RandomPkRec_GetRandomPkRoleStatus.response { status = isIn ? 1 : 0, leftTime = isIn ? ToNextRound : 0 };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> TellRound(Player player, NewRandomPkRec_GetRandomPkRoleStatus.request q)
    {
        var isIn = player.InMelee == MeleeKind.Newer;
        yield return new NewRandomPkRec_GetRandomPkRoleStatus.response { status = isIn ? 1 : 0, leftTime = isIn ? ToNextRound : 0 };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListPapers(Player player, RandomPkRec_GetRandomPkNewspaperDateList.request q)
    {
        // Oldest first, as Over keeps them. The client needs beginDate as well as the calendar
        // day, since a day can have many melees and PrintPaper looks for the exact begin time.
        yield return new RandomPkRec_GetRandomPkNewspaperDateList.response
        {
            timeList = [.. Past().Select(melee =>
            {
                var (year, month, day) = Days.DateOf(melee.Begin);
                return new RandomPkRec_GetRandomPkNewspaperDateList.response.timesInfo
                {
                    year = year,
                    month = month,
                    day = day,
                    beginDate = melee.Begin,
                };
            })],
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> PrintPaper(Player player, RandomPkRec_RandomPkPaper.request q)
    {
        // An unknown begin time gives an empty ranking instead of an error. FindIndex then yields
        // -1, and so it does for a role that didn't fight, which makes myRanNum 0; the best
        // fighter has 1.
        var ranked = Past().Find(melee => melee.Begin == q.beginDate)?.Ranked ?? [];
        var paper = new Paper
        {
            myRanNum = ranked.FindIndex(fighter => fighter.Rid == player.Role.rid) + 1,
            roleFightInfoList = [.. ranked.Select(fighter =>
                new Paper.roleFightInfo
                {
                    rid = fighter.Rid,
                    roleName = fighter.Name,
                    roleGuildName = fighter.Family,
                    roleWinNum = fighter.Wins,
                    damage = fighter.Damage,
                })],
        };
        // Without fighters there is no best one, and mvpInfo stays unset.
        if (ranked is [var best, ..])
            paper.mvpInfo = new()
            {
                mvpName = best.Name,
                mvpGuildName = best.Family,
                mvpWinNum = best.Wins,
                mvpDamage = best.Damage,
                mvpImageId = best.Image,
                mvpRideImageId = best.Ride,
            };
        yield return paper;
    }

    /// <summary>
    /// AsEnumerable matters: Reverse on the list itself would turn round Over in place, whose order
    /// Keep relies on to drop the oldest. This way only the answer has the latest first.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> List(Player player, NewRank_GetRandPkMvpRankDateInfo.request q) =>
        [new NewRank_GetRandPkMvpRankDateInfo.response { dateList = [.. Past().AsEnumerable().Reverse().Select(NameOf)] }];

    /// <summary>Whoever wins a fight is the most valuable one in it.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Rank(Player player, NewRank_GetRandPkMvpRankInfo.request q)
    {
        // The text has to match NameOf exactly, as "3600-5400" does for a melee from 3600 to 5400.
        // Anything else gives an empty list.
        var ranked = Past().Find(melee => NameOf(melee) == q.dateStr)?.Ranked ?? [];
        yield return new NewRank_GetRandPkMvpRankInfo.response
        {
            rankList = [.. ranked.Select(fighter => new Hero
            {
                rid = fighter.Rid,
                name = fighter.Name,
                guildName = fighter.Family,
                imageId = fighter.Image,
                ridePetImage = fighter.Ride,
                mvpTimes = fighter.Wins,
                allDamge = fighter.Damage,
            })],
        };
    }

    /// <summary>
    /// Fighters hold copies of name and looks, so a role that changes them has to be carried over
    /// into past melees and the running one. Family is left as it was when the role joined.
    /// </summary>
    internal void TakeFace(RoleAttr role)
    {
        // _current is null between melees, hence the null checks after it is appended.
        foreach (var fighter in Over.Append(_current).SelectMany(melee => melee?.Fighters ?? []).Where(one => one.Rid == role.rid))
        {
            fighter.Name = role.name ?? "";
            (fighter.Image, fighter.Ride) = (role.imageId, role.ridePetImage);
        }
    }

    /// <summary>
    /// List hands this text out and Rank compares against it, so both have to go through here.
    /// </summary>
    private static string NameOf(Melee melee) => $"{melee.Begin}-{melee.Over}";

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListDuels(Player player, RandomPkRec_GetRandomPkVideos.request q)
    {
        var duels = Duels();
        var answer = new OldVideo().Take(q);
        // The client asks twice: first for the days that have duels, then for the duels of one
        // day. The dates compare by value, so Distinct leaves one entry a day.
        if (q.isGetTimeList)
            answer.timeList = [.. duels.Select(video => Days.DateOf(video.time)).Distinct()
                .Select(date => new OldVideo.timesInfo { year = date.Year, month = date.Month, day = date.Day })];
        else
            answer.videosInfos = [.. duels.Where(video => Days.DateOf(video.time) == (q.year, q.month, q.day))
                .Select(video => new OldVideo.videosInfo().Take(video))];
        yield return answer;
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListDuels(Player player, NewRandomPkRec_GetRandomPkVideos.request q)
    {
        var duels = Duels();
        var answer = new NewVideo().Take(q);
        if (q.isGetTimeList)
        {
            answer.timeList = [.. duels.Select(video => Days.DateOf(video.time)).Distinct()
                .Select(date => new NewVideo.timesInfo { year = date.Year, month = date.Month, day = date.Day })];
        }
        else
        {
            var ofDay = duels.FindAll(video => Days.DateOf(video.time) == (q.year, q.month, q.day));
            // Counted before the page is cut out, so that the client learns how many duels the
            // whole day has.
            answer.allNum = ofDay.Count;
            answer.videosInfos = [.. PageOf(ofDay, q.beginIndex, q.lastIndex).Select(video => new NewVideo.videosInfo().Take(video))];
        }

        yield return answer;
    }

    /// <summary>Who is in it now.</summary>
    private List<string> Names => [.. (_current?.Fighters ?? (IsOpen ? Travellers : []))
        .Where(fighter => !Players.TryGetValue(fighter.Rid, out var player) || player.InMelee != MeleeKind.None)
        .Select(fighter => fighter.Name)];

    /// <summary>No round begins any more once it is over.</summary>
    private long ToNextRound => Math.Max(1, Math.Min(_nextRound, _current?.Over ?? _nextRound) - Now);

    /// <summary>Recorded fights with their scores, the latest first.</summary>
    private List<Other_GetVideos.response.videosInfo> Duels()
    {
        // Friendly fights are left out, so neither the days nor the counts include them.
        return [.. World.Recordings.Duels().Where(recording => !recording.IsFriendly).Select(recording => Scored(recording.Info))];

        static Other_GetVideos.response.videosInfo Scored(Other_GetVideos.response.videosInfo video)
        {
            // The score goes into a new object, since the recording's own info is not to be
            // changed by a question. A duel has one winner, so it is 1 to 0 or 0 to 1.
            var scored = new Other_GetVideos.response.videosInfo().Take(video);
            (scored.leftRoleNum, scored.rightRoleNum) = video.isLeftWin ? (1, 0) : (0, 1);
            return scored;
        }
    }
}
