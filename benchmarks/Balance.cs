using Client;

namespace Benchmarks;

/// <summary>
/// A role plays from the first level to the fiftieth: for each ten levels how long it takes, how often it loses, what it earns and
/// spends, and how long nothing is new. "DIARY=1 ./bench balance" tells what it finds, and when. Beyond, whether it can go on alone.
/// </summary>
public sealed class Balance : IBenchmark
{
    private const int Stretch = 10, Last = 50;

    public IEnumerable<Figure> Measure()
    {
        var maps = SampleData.Ship();
        yield return new("won in the hardest place at level 10, with all that money buys", WinsOfARichBeginner(maps), 20, "%");
        foreach (var level in (int[])[70, 90, 120])
            yield return new($"lost alone among wild pets of level {level}", 100 - WinsOf(level, maps), 20, "%");

        var me = new Traveller(Common.m_Configs, maps);
        if (Environment.GetEnvironmentVariable("DIARY") != null)
            me.Diary = what => Console.Error.WriteLine($"{me.Clock / 60,6:0} min, level {me.Me.Role.level}: {what}");
        for (var to = Stretch; to <= Last; to += Stretch)
        {
            var (clock, fights, lost, earned, spent) = (me.Clock, me.Fights, me.Lost, me.Earned, me.Spent);
            me.Boredom = 0;
            me.PlayUntil(to);
            var name = $"level {to - Stretch} to {to}";
            // Ten minutes for a level at 10, half an hour at 50.
            yield return new(name, (me.Clock - clock) / 3600, Stretch * (5 + (to - 5) / 2.0) / 60, "h");
            yield return new($"{name}, of {me.Fights - fights} fights lost", 100.0 * (me.Lost - lost) / (me.Fights - fights), 20, "%");
            yield return new($"{name}, of {me.Earned - earned} stones spent", 100.0 * (me.Spent - spent) / (me.Earned - earned), 110, "%");
            yield return new($"{name}, longest without anything new", Math.Max(me.Boredom, me.Clock - me.LastNews) / 60, 30, "min");
        }
    }

    private static double WinsOf(int level, Func<long, byte[]?> maps)
    {
        var grown = new Traveller(Common.m_Configs, maps);
        grown.GrowUpTo(level);
        return grown.WinsAmongItsEquals();
    }

    /// <summary>Nothing that beginners can buy may spare them the journey.</summary>
    private static double WinsOfARichBeginner(Func<long, byte[]?> maps)
    {
        const int level = 10;
        var rich = new Traveller(Common.m_Configs, maps);
        rich.World.Levels.Set(rich.Me, level);
        rich.BuyAll();
        return rich.WinsAtTheEndOfTheWorld();
    }
}
