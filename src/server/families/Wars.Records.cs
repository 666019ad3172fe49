namespace Server;

// What is left of wars: battles to be watched again.
internal sealed partial class Wars
{
    /// <summary>For each manor: players fight most for one of them, and the wars for the others can't be fought again.</summary>
    internal const int MostRecords = 80;

    [Kept("WarRecords")] internal readonly List<Recording> Records = [];

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListVideos(Player player, Other_GetManorFightVideos.request q)
    {
        FightOld(q.manorId);
        var records = Records.Where(r => r.Manor == q.manorId).ToList();
        var answer = new Other_GetManorFightVideos.response
        {
            manorId = q.manorId,
            year = q.year,
            month = q.month,
            day = q.day,
            getTimeList = q.isGetTimeList,
        };
        if (q.isGetTimeList)
            answer.timeList = [.. records.Select(r => Days.DateOf(r.Info.time)).Distinct()
                .Select(day => new Other_GetManorFightVideos.response.timesInfo { year = day.Year, month = day.Month, day = day.Day })];
        else
            answer.videosInfos = [.. records.Where(r => Days.DateOf(r.Info.time) == (q.year, q.month, q.day)).Select(VideoOf)];
        yield return answer;
    }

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
            leftRoleRideImage = info.leftRoleRideImage,
            leftRoleNum = record.LeftStanding,
            leftRoleGuildName = record.LeftFamily,
            rightRoleName = info.rightRoleName,
            rightRoleImage = info.rightRoleImage,
            rightRoleRideImage = info.rightRoleRideImage,
            rightRoleNum = record.RightStanding,
            rightRoleGuildName = record.RightFamily,
        };
    }

    /// <summary>Of all manors, the latest first. People tell of some before anybody has fought.</summary>
    internal List<Recording> Told()
    {
        if (Records.Count == 0 && Tables.ManorSet.Find(row => World.Manors.NextFight(row.ID) > 0) is { } manor)
            FightOld(manor.ID);
        return [.. Records.OrderByDescending(record => record.Info.time)];
    }

    /// <summary>Those that people tell of when a manor's last wars are asked for. Since its family holds it, it has won them.</summary>
    private void FightOld(long manor)
    {
        var isKnown = _former.Exists(war => war.Manor == manor);
        if (World.Manors.HolderOf(manor) is not { } holder || World.Manors.NextFight(manor) == 0
            || isKnown && Records.Exists(r => r.Manor == manor))
            return;
        foreach (var (i, begins) in World.Manors.FormerFights(manor).Reverse().Index())
        {
            var war = new War(manor, begins, Fighters().Union([holder]).Where(family => family.Founded < begins), isTraining: false);
            var isHeld = war.Begins >= World.Manors.Holdings[manor].Since;
            var champion = war.Sides.Find(side => side.Family == holder == isHeld && PeopleOf(side).Count > 0);
            FightOut(war, duels: 5 - i, champion);
            if (!isKnown)
                Remember(war);
        }
    }
}
