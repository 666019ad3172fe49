using Client;
using Data;

namespace Benchmarks;

/// <summary>
/// What fights ask of a player who buys his gear on the way. Wild pets fall in two or three turns. The masters to whom tasks lead beat him
/// every other time if he only strikes, and hardly ever if he also eats and aims.
/// </summary>
public sealed class Masters : IBenchmark
{
    private const int Times = 100, Last = 50, AtHome = 4;

    public IEnumerable<Figure> Measure()
    {
        var maps = SampleData.Ship();
        var tables = Common.m_Configs;
        var me = new Traveller(tables, maps);
        var masters = from task in tables.Task
                      where task.condition.Exists(c => c.fightCount > 0)
                          && tables.Monster.Exists(kind => kind.imageId == tables.GetNpcByID(task.endNpc)?.imageId)
                      select (Level: task.condition.Max(c => Math.Max(c.level, c.roleLevel)), Task: task, Area: default(EncountDefine));
        var lands = from area in tables.Encount
                    select (Level: tables.PlaceOf(area).levelMin + AtHome, Task: default(TaskDefine), Area: area);
        foreach (var (level, task, area) in masters.Concat(lands).OrderBy(goal => goal.Level))
        {
            if (level > Last)
                (me = new(tables, maps)).GrowUpTo(level);
            if (task != null)
            {
                var (met, master) = (level > Last ? level : me.PlayUntil(task, level), tables.GetNpcByID(task.endNpc)!);
                var name = $"level {met}, {master.nameTn}";
                yield return new($"{name}: won by 連斬 on auto", me.TryMaster(master, Times, thinks: false).Won, 50, "%");
                yield return new($"{name}: lost with food and skills", 100 - me.TryMaster(master, Times, thinks: true).Won, 10, "%");
                continue;
            }

            me.PlayUntil(level);
            var (blind, wise) = (me.TryWild(area!, Times, thinks: false), me.TryWild(area!, Times, thinks: true));
            var land = $"level {level}, area {area!.ID}";
            yield return new($"{land}: turns", blind.Turns, 4, "");
            yield return new($"{land}: life lost by 連斬 on auto", blind.Wounds, 20, "%");
            yield return new($"{land}: life lost by the right answer", wise.Wounds, 0.7 * blind.Wounds, "%");
        }
    }
}
