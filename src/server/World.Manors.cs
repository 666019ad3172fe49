/*
 * Answers a request for the manors with one entry per row of ManorSet. The holders come from a
 * fixed list of families, dealt out by row position, while the next fight time is worked out from
 * the weekly schedule in the config.
 */
namespace Server;

// Families, as far as people tell of them.
public sealed partial class World
{
    private static readonly (string Family, string Leader, int Look)[] _families = [("晨星旅團", "晴天", 3), ("月見草", "月兒", 5), ("鐵壁同盟", "石頭", 1), ("海風商會", "南風", 7)];

    internal static IEnumerable<SprotoTypeBase> Manors(Player player, NewGuild_NewGuildManorInfo.request q)
    {
        var world = player.World;
        yield return new NewGuild_NewGuildManorInfo.response
        {
            manorList = (world.Tables?.ManorSet ?? []).Index().ToDictionary(m => (long)m.Item.ID, m =>
            {
                // Row index 5 gets 5 % 4 = 1, the second family, so reordering the table changes
                // the holders.
                var (family, leader, look) = _families[m.Index % _families.Length];
                return new NewGuildManorListInfo { manorId = m.Item.ID, mode = 5, fmName = family, leaderName = leader, leaderImageId = _looks[look].Image, nextFightTime = world.NextManorFight(m.Item.ID) };
            }),
        };
    }

    /// <summary>Hours in the tables are those of the clock that windows show.</summary>
    private long NextManorFight(long manor)
    {
        var now = DateTimeOffset.FromUnixTimeSeconds(Now()).ToOffset(TimeSpan.FromHours(8));
        // The earliest coming fight wins; a manor without any gets 0.
        return (Tables?.GetConfig().manorFight).OrEmpty().Where(fight => fight.manorId == manor).Select(fight =>
        {
            // On a Wednesday (3), week 1 is (1 - 3 + 7) % 7 = 5 days ahead.
            var at = new DateTimeOffset(now.Date, now.Offset).AddDays((fight.week - (int)now.DayOfWeek + 7) % 7).AddHours(fight.hour).AddMinutes(fight.min);
            return (at > now ? at : at.AddDays(7)).ToUnixTimeSeconds();
        }).DefaultIfEmpty().Min();
    }
}
