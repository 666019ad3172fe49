/*
 * Keeps the wars that had a winner, at most 60 for a manor, and answers the newspaper's requests
 * from them. Remember stores what RecordOf makes of a war, and the war under way is saved in the
 * same form. A manor's wars may first have to be made up by FightOld, which adds to _former, so
 * the requests call it before they look for their answer. The beginDate that ListDays gives for a
 * war is the key by which Report finds it again, together with the manor.
 */
using Paper = SprotoType.Other_GetManorFightNewspaper.response;

namespace Server;

// What the newspaper writes about the wars for manors.
internal sealed partial class Wars
{
    /// <summary>
    /// Listed limits the fighters in one report. MostFormer counts for each manor by itself, so a
    /// manor with many wars doesn't push out those of another.
    /// </summary>
    private const int Listed = 30, MostFormer = 60;

    /// <summary>
    /// In the order in which they were remembered, which Remember relies on to drop the oldest
    /// entry of a manor.
    /// </summary>
    [Kept("FormerWars")] private readonly List<FormerWar> _former = [];

    private void Remember(War war)
    {
        // Report takes the first side of a record for the winner, so a war that nobody has won
        // must not get in.
        if (war.Winner == null)
            return;
        // The new war is added before counting: with the 61st of a manor, the one remembered first
        // goes and 60 stay.
        _former.Add(RecordOf(war));
        if (_former.FindAll(other => other.Manor == war.Manor) is { Count: > MostFormer } told)
            _former.Remove(told[0]);
    }

    /// <summary>
    /// True sorts before false, so the winner comes first and the others keep their order; without
    /// a winner nothing moves. Names, badge, leader and size are taken as they are now, so that a
    /// family can still be told of when it has changed or is gone. Wins and Seconds are the side's
    /// own dictionaries, not copies: while the war goes on, its record changes with them.
    /// </summary>
    private FormerWar RecordOf(War war) => new()
    {
        Manor = war.Manor,
        Begins = war.Begins,
        Sides = [.. war.Sides.OrderByDescending(side => side == war.Winner).Select(side => new FormerSide
        {
            Family = side.Family.Id,
            Name = side.Family.Name,
            Badge = side.Family.Badge,
            Leader = World.Families.RoleOf(side.Family.Leader)?.name ?? "",
            All = side.Family.Members.Count,
            Won = side.Won,
            SecondsToWin = side.SecondsToWin,
            Wins = side.Wins,
            Seconds = side.Seconds,
        })],
    };

    /// <summary>The manors with wars to tell of, and the one that was fought for last.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> ListNews(Player player, Other_GetManorFightNewspaperManorList.request q)
    {
        // A manor is listed if a war for it is remembered, or if it has both a holder and a next
        // fight, as FightOld can make up wars only for such a one.
        List<long> manors = [.. Tables.ManorSet.Select(manor => (long)manor.ID).Where(manor =>
            _former.Exists(war => war.Manor == manor) || World.Manors.HolderOf(manor) != null && World.Manors.NextFight(manor) > 0)];
        // Wars that nobody has asked about yet count by the calendar.
        if (manors.Count > 0)
            FightOld(manors.MaxBy(manor => _former.Where(war => war.Manor == manor).Select(war => war.Begins)
                .DefaultIfEmpty(World.Manors.FormerFights(manor).FirstOrDefault()).Max()));
        // Looked up only now, as FightOld may just have added a later war. Without any, manor and
        // date are 0.
        var last = _former.MaxBy(war => war.Begins);
        yield return new Other_GetManorFightNewspaperManorList.response
        {
            manorIdList = manors,
            newManorId = last?.Manor ?? 0,
            newBeginDate = last?.Begins ?? 0,
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListDays(Player player, Other_GetManorFightNewspaperDateList.request q)
    {
        FightOld(q.manorId);
        yield return new Other_GetManorFightNewspaperDateList.response
        {
            manorId = q.manorId,
            timeList = [.. _former.Where(war => war.Manor == q.manorId).OrderByDescending(war => war.Begins).Select(war =>
            {
                // The date is only for showing. Report compares beginDate exactly, so it has to be
                // passed on unchanged.
                var day = Days.DateOf(war.Begins);
                return new Other_GetManorFightNewspaperDateList.response.timesInfo
                {
                    year = day.Year,
                    month = day.Month,
                    day = day.Day,
                    beginDate = war.Begins,
                };
            })],
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Report(Player player, Other_GetManorFightNewspaper.request q)
    {
        FightOld(q.manorId);
        // Also fails for a war without sides, as there would be no winner to name. The answer then
        // carries only what was asked for, without isOK.
        if (_former.Find(war => war.Manor == q.manorId && war.Begins == q.beginDate) is not { Sides: [var winner, ..] } war)
        {
            yield return new Paper { manorId = q.manorId, beginDate = q.beginDate };
            yield break;
        }

        // Who has only lost has seconds but no wins, hence the union of both. Of two with as many
        // wins the quicker comes first: 3 wins in 90 seconds go before 3 in 120. Fighters whose
        // role is no longer found are left out.
        var heroes = war.Sides.SelectMany(side =>
            side.Wins.Keys.Union(side.Seconds.Keys)
                .Select(who => (Side: side, Role: World.Families.RoleOf(who), Wins: side.Wins.GetValueOrDefault(who))))
                .Where(hero => hero.Role != null)
                .OrderByDescending(hero => hero.Wins).ThenBy(hero => hero.Side.Seconds.GetValueOrDefault(hero.Role!.rid)).ToList();
        // Where the record has no number of fights won, the wins of its fighters are added up: 2
        // and 1 make 3. Seconds lose their fraction, so 95.8 is shown as 95.
        var paper = new Paper
        {
            isOK = true,
            manorId = war.Manor,
            beginDate = war.Begins,
            GuildInfo = war.Sides.ToDictionary(side => side.Family,
                side => new Paper.guildInfo
                {
                    guildId = side.Family,
                    guildName = side.Name,
                    guildAllRoleNum = side.All,
                    guildDiyIcon = side.Badge,
                }),
            winGuildInfo = new()
            {
                winGuildName = winner.Name,
                winGuilderName = winner.Leader,
                winGuildWinNum = winner.Won ?? winner.Wins.Values.Sum(),
                winGuildDiyIcon = winner.Badge,
                winGuildRoleNum = winner.All,
            },
            roleFightInfoList = [.. heroes.Take(Listed)
                .Select(hero =>
                    new Paper.roleFightInfo
                    {
                        rid = hero.Role!.rid,
                        roleName = hero.Role.name,
                        roleGuildName = hero.Side.Name,
                        roleWinNum = hero.Wins,
                        useTime = (long)hero.Side.Seconds.GetValueOrDefault(hero.Role.rid),
                    })],
        };
        // The list is sorted, so its first has the most wins. If even he has none, nobody is
        // named.
        if (heroes is [{ Wins: > 0 } best, ..])
            paper.mvpInfo = new()
            {
                mvpName = best.Role!.name,
                mvpGuildName = best.Side.Name,
                mvpWinNum = best.Wins,
                mvpImageId = best.Role.imageId,
                mvpRideImageId = best.Role.ridePetImage,
            };
        yield return paper;
    }
}
