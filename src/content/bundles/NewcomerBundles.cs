/*
 * Works out which picture, background and music bundles the first five task steps of the story
 * call for. FirstTasks walks the task groups in the order in which they open, and Names gathers
 * the people and maps of those steps, then the pets and bystanders on the same maps.
 */
using Data;

namespace Content;

/// <summary>What a newcomer meets on the first tasks of the story, whoever is first met first.</summary>
internal static class NewcomerBundles
{
    private const int Tasks = 5;

    public static IEnumerable<string> Names(Configs tables)
    {
        // Take counts steps, not groups, and ends the lazy walk as soon as it has five.
        var tasks = FirstTasks(tables).Take(Tasks).ToList();
        var people = tasks.SelectMany(task => (int[])[task.startNpc, task.endNpc]).Select(id => tables.GetNpcByID(id))
            .OfType<NpcDefine>().ToList();
        var maps = people.Select(person => person.map).Concat(tasks.SelectMany(task => task.taskNavigate).Select(place => place.map))
            .Distinct().ToList();
        var pets = from map in maps
                   from home in tables.Homes
                   where home.Area.mapId == map
                   select tables.GetMonsterByID((int)home.Kind)?.imageId ?? 0;
        // Sorted by position in maps, so bystanders of the map met first come first.
        var others = tables.Npc.Where(npc => npc.visable && maps.Contains(npc.map)).OrderBy(npc => maps.IndexOf(npc.map));
        var places = maps.Select(map => tables.GetMapNameByID(map)).OfType<MapNameDefine>().ToList();
        return Figures(people.Select(person => person.imageId))
            .Concat(places.Select(map => $"mapbg{map.fightBg}"))
            .Concat(Figures(pets))
            .Concat(Figures(others.Select(npc => npc.imageId)))
            .Concat(places.Select(map => $"bgm_{map.mapBgm}"))
            .Distinct();

        static IEnumerable<string> Figures(IEnumerable<int> images) => images.Select(image => $"char{image}");
    }

    /// <summary>From the task that waits for none, each with those that begin when it is over.</summary>
    private static IEnumerable<TaskDefine> FirstTasks(Configs tables)
    {
        // Holds group numbers, which finishTasks are checked against. An empty finishTasks passes
        // at once and so starts the chain; each round adds a new group, so the walk ends.
        var done = new HashSet<int>();
        while (tables.Task.Find(task => task.isImportant && !done.Contains(task.group) && task.finishTasks.TrueForAll(done.Contains))
            is { } next)
        {
            done.Add(next.group);
            foreach (var step in tables.Task.Where(task => task.group == next.group).OrderBy(task => task.step))
                yield return step;
        }
    }
}
