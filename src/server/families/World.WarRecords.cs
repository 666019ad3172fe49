/*
 * Serves recordings of manor fights, by day for one manor, and names the manors that have fights
 * scheduled. Both requests first call FightOldWars, which stages past wars for a manor without
 * recordings by running fights to their end and dating them back. Days are reckoned at UTC+8, both
 * when they are listed and when they are looked up.
 */
namespace Server;

// What is left of wars: battles to be watched again.
public sealed partial class World
{
    private const int KeptOfWars = 80;

    private static readonly int[] _oldWarDays = [1, 4, 8];

    private readonly List<Recording> _warRecordings = [];

    internal static IEnumerable<SprotoTypeBase> ListWarVideos(Player player, Other_GetManorFightVideos.request q)
    {
        var world = player.World;
        world.FightOldWars(q.manorId);
        var records = world._warRecordings.Where(r => r.Manor == q.manorId).ToList();
        var answer = new Other_GetManorFightVideos.response { manorId = q.manorId, year = q.year, month = q.month, day = q.day, getTimeList = q.isGetTimeList };
        if (q.isGetTimeList)
            answer.timeList = [.. records.Select(DayOf).Distinct().Select(day => new Other_GetManorFightVideos.response.timesInfo { year = day.Year, month = day.Month, day = day.Day })];
        else
            answer.videosInfos = [.. records.Where(r => DayOf(r) is var day && (day.Year, day.Month, day.Day) == (q.year, q.month, q.day)).Select(VideoOf)];
        yield return answer;
    }

    /// <summary>The manors with wars to tell of, and the one that was fought for last.</summary>
    internal static IEnumerable<SprotoTypeBase> ListWarNews(Player player, Other_GetManorFightNewspaperManorList.request q)
    {
        var world = player.World;
        List<long> manors = [.. (world.Tables?.ManorSet ?? []).Select(manor => (long)manor.ID).Where(manor => world.NextManorFight(manor) > 0)];
        manors.ForEach(world.FightOldWars);
        // MaxBy gives null on an empty list, and both fields of the answer then fall back to 0.
        var last = world._warRecordings.MaxBy(record => record.Info.time);
        yield return new Other_GetManorFightNewspaperManorList.response { manorIdList = manors, newManorId = last?.Manor ?? 0, newBeginDate = last?.Info.time ?? 0 };
    }

    private static DateOnly DayOf(Recording record) => DateOnly.FromDateTime(DateTimeOffset.FromUnixTimeSeconds(record.Info.time).ToOffset(TimeSpan.FromHours(8)).DateTime);

    private static Other_GetManorFightVideos.response.videosInfo VideoOf(Recording record)
    {
        var info = record.Info;
        return new()
        {
            fname = info.fname,
            time = info.time,
            turn = info.turn,
            manorId = record.Manor,
            isLeftWin = info.isLeftWin,
            leftRoleName = info.leftRoleName,
            leftRoleImage = info.leftRoleImage,
            leftRoleNum = record.LeftStanding,
            leftRoleGuildName = record.LeftFamily,
            rightRoleName = info.rightRoleName,
            rightRoleImage = info.rightRoleImage,
            rightRoleRideImage = info.rightRoleRideImage,
            rightRoleNum = record.RightStanding,
            rightRoleGuildName = record.RightFamily,
        };
    }

    /// <summary>Those that people tell of when a manor's last wars are asked for.</summary>
    private void FightOldWars(long manor)
    {
        // A recording of the manor stops it, so wars aren't staged again on each request.
        if (Tables?.ManorSet.Exists(row => row.ID == manor) != true || NextManorFight(manor) == 0 || _warRecordings.Exists(r => r.Manor == manor))
            return;
        // Oldest first: 8 days ago, then 4, then 1. A war has 3 + days % 3 duels, so 5, 4 and 4.
        foreach (var days in _oldWarDays.Reverse())
        {
            var war = new War(manor, Now(), Fighters().Select(family => new WarSide(family)), isTraining: true);
            for (var i = 0; i < 3 + days % 3; i++)
            {
                Pair(war);
                // Relies on Pair to put the new duel at the end of the list. The fight is then
                // played through within this call, one step at a time.
                var fight = war.Duels[^1].Fight;
                while (!fight.IsOver)
                    fight.Pass(1);
                // Duels of one war lie 240 seconds apart: for 4 days ago, the third one gets Now()
                // - 345600 + 480.
                fight.Record.Info.time = Now() - days * 86400 + i * 240;
            }
        }

        // The staged fights are over by now, so any of them that got into _fights go, together
        // with other finished ones.
        _fights.RemoveAll(fight => fight.IsOver);
    }
}
