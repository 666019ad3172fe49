using Client;
using Data;

namespace Benchmarks;

/// <summary>
/// What fights ask of a player who buys his gear on the way. Wild pets fall in two or three turns. The masters to whom tasks lead beat him
/// every other time if he only strikes, and hardly ever if he also eats and aims. He and his pet do about as much. Who comes unprepared
/// wins once he has done what he was told.
/// </summary>
public sealed class Masters : IBenchmark
{
    private const int Times = 50, Last = 50, AtHome = 4, MostAdvice = 6;

    public IEnumerable<Figure> Measure()
    {
        var maps = SampleData.Ship();
        var tables = Common.m_Configs;
        var (me, earned) = (new Traveller(tables, maps), 0L);
        var masters = from task in tables.Task
                      where task.condition.Exists(c => c.fightCount > 0)
                          && tables.Monster.Exists(kind => kind.imageId == tables.GetNpcByID(task.endNpc)?.imageId)
                      select (Level: task.condition.Max(c => Math.Max(c.level, c.roleLevel)), Task: task, Area: default(EncountDefine));
        var lands = from area in tables.Encount
                    select (Level: tables.PlaceOf(area).levelMin + AtHome, Task: default(TaskDefine), Area: area);
        var halves = from level in (int[])[10, 30, 45] select (Level: level, Task: default(TaskDefine), Area: default(EncountDefine));
        foreach (var (level, task, area) in masters.Concat(lands).Concat(halves).OrderBy(goal => goal.Level))
        {
            if (level > Last)
                (me = new(tables, maps)).GrowUpTo(level);
            if (task != null)
            {
                var (met, master) = (level > Last ? level : me.PlayUntil(task, level), tables.GetNpcByID(task.endNpc)!);
                var name = $"level {met}, {master.nameTn}";
                yield return new($"{name}: won by blows alone", me.TryMaster(master, Times, thinks: false).Won, 50, "%");
                yield return new($"{name}: lost with food and skills", 100 - me.TryMaster(master, Times, thinks: true).Won, 10, "%");
                if (level > Last)
                    continue;
                var careless = new Traveller(tables, maps);
                careless.GrowUpCareless(met, earned = Math.Max(earned, me.Earned));
                yield return new($"{name}: defeats until advice has helped",
                    careless.LearnFrom(master, tables.GetNpcByID(task.startNpc)!, 2 * MostAdvice), MostAdvice, "");
                continue;
            }

            me.PlayUntil(level);
            if (area == null)
            {
                var byPet = me.TryWild(Times).ByPet;
                yield return new($"level {level}, harm done by the pet", byPet, 65, "%");
                yield return new($"level {level}, harm done by its owner", 100 - byPet, 65, "%");
                continue;
            }

            var fight = me.TryWild(area, Times, thinks: false);
            yield return new($"level {level}, wild pets of area {area.ID}: turns", fight.Turns, 3.5, "");
            yield return new($"level {level}, wild pets of area {area.ID}: life lost", fight.Wounds, 20, "%");
        }
    }
}
