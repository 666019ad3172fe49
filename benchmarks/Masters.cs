using Client;
using Data;

namespace Benchmarks;

/// <summary>
/// What fights ask of a player who buys his gear on the way. Each land and each master has an answer of its own: whoever leaves it to his
/// best blow, and only eats, pays more in the wild, and loses to masters every other time. He and his pet do about as much. Who comes
/// unprepared wins once he has done what he was told.
/// </summary>
public sealed class Masters : IBenchmark
{
    internal const int Times = 100, Last = 50, AtHome = 4, FirstHour = 8, MostAdvice = 10;

    /// <summary>Whom somebody meets at a level: a master, to whom a task or a party leads him, or wild pets.</summary>
    internal sealed record Goal(int Level, NpcDefine? Master = null, TaskDefine? Task = null, int Party = 1, EncountDefine? Area = null);

    public IEnumerable<Figure> Measure()
    {
        var maps = SampleData.Ship();
        var tables = Common.m_Configs;
        var (me, earned) = (new Traveller(tables, maps), 0L);
        foreach (var goal in Goals(tables).OrderBy(goal => goal.Level))
        {
            long level = goal.Level;
            if (level > Last)
                (me = new(tables, maps)).GrowUpTo(level);
            else if (goal.Task != null)
                level = me.PlayUntil(goal.Task, level);
            else
                me.PlayUntil(level);
            if (goal is { Master: null, Area: null })
            {
                // An ordinary pet falls a little behind as its owner finds better gear.
                var byPet = me.TryWild(Times).ByPet;
                yield return new($"level {level}, harm done by the pet", byPet, 60, "%");
                yield return new($"level {level}, harm done by its owner", 100 - byPet, 70, "%");
                continue;
            }

            Traveller.Outcome Try(bool thinks) =>
                goal.Master != null ? me.TryMaster(goal.Master, goal.Party, Times, thinks) : me.TryWild(goal.Area!, 10 * Times, thinks);
            var (blind, wise) = (Try(thinks: false), Try(thinks: true));
            var name = $"level {level}, {goal.Master?.nameTn ?? $"area {goal.Area!.ID}"}";
            if (goal.Master != null)
            {
                // Parties in caves, and whoever comes back later, meet him with the numbers that fit the story.
                var isOfTheStory = level <= Last && goal.Task != null;
                yield return new($"{name}: lost with the right answer", 100 - wise.Won, isOfTheStory ? 15 : 25, "%");
                yield return new($"{name}: won by 連斬 on auto", blind.Won, isOfTheStory && level > FirstHour ? 80 : 100, "%");
                if (!isOfTheStory)
                    continue;
                var careless = new Traveller(tables, maps);
                careless.GrowUpCareless(level, earned = Math.Max(earned, me.Earned));
                yield return new($"{name}: defeats until advice has helped",
                    careless.LearnFrom(goal.Master, tables.GetNpcByID(goal.Task!.startNpc)!, MostAdvice + 1), MostAdvice, "");
                continue;
            }

            // The meadow asks for nothing that a pet doesn't do by itself.
            var isFirst = level <= FirstHour;
            yield return new($"{name}: turns", blind.Turns, 4, "");
            yield return new($"{name}: a fight", blind.Seconds, 35, "s");
            yield return new($"{name}: a fight with two companions",
                me.TryWild(goal.Area!, 2 * Times, thinks: false, party: 3).Seconds, 1.25 * blind.Seconds, "s");
            yield return new($"{name}: life lost by 連斬 on auto", blind.Wounds, 18, "%");
            yield return new($"{name}: life left by 連斬 on auto", 100 - blind.Wounds, isFirst ? 97 : 94, "%");
            yield return new($"{name}: life lost with the right answer", wise.Wounds, (isFirst ? 1 : 0.9) * blind.Wounds, "%");
        }
    }

    internal static IEnumerable<Goal> Goals(Configs tables) =>
    [
        .. from task in tables.Task
           where task.condition.Exists(c => c.fightCount > 0)
           select new Goal(task.condition.Max(c => Math.Max(c.level, c.roleLevel)), tables.GetNpcByID(task.endNpc), task),
        .. from cave in tables.MowangFuben
           let image = tables.RemoteSweeping.First(row => row.sweepScriptID == cave.actionNpc.npcScId).npcImage
           select new Goal(cave.condiction.level, tables.Npc.Find(npc => npc.imageId == image), Party: cave.condiction.roleNum),
        .. from area in tables.Encount
           select new Goal(tables.PlaceOf(area).levelMin + AtHome, Area: area),
        new(10), new(30), new(45),
    ];
}
