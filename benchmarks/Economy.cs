using Client;

namespace Benchmarks;

/// <summary>A million forged requests and some ordinary days, after which nobody may have more than rules give, or less; and
/// years in which roles go and come, after which nobody may have more than those who keep theirs.</summary>
public sealed class Economy : IBenchmark
{
    /// <summary>Worlds that know nothing of each other, so that all of the machine works.</summary>
    private const int Worlds = 8;
    private const int Forged = 1_000_000, Ordinary = 20_000, Deeds = 20_000, Days = 40, Months = 14, Years = 3;

    public IEnumerable<Figure> Measure()
    {
        var (maps, tables, errors) = (SampleData.Ship(), Common.m_Configs, Console.Error);
        Console.SetError(TextWriter.Null);                                 // numbers out of bounds are told there, one by one
        var forged = Begin(seed => new Dealings(tables, maps, seed));
        var ordinary = Begin(seed => new Dealings(tables, maps, seed));
        var (same, halfway) = (new Sameness(tables, maps, Program.Seed), new int[Worlds]);
        var (faithful, greedy) = (new Household(tables, maps, isGreedy: false), new Household(tables, maps, isGreedy: true));
        Parallel.Invoke(
        [
            .. forged.Select((world, i) => (Action)(() =>
            {
                world.Play(Forged / Worlds / 2, isForged: true);
                halfway[i] = world.Size;
                world.Play(Forged / Worlds / 2, isForged: true);
            })),
            () => greedy.Live(Days, Months, Years),
            () => faithful.Live(Days, Months, Years),
            () => same.Play(Deeds),
            .. ordinary.Select(world => (Action)(() => world.Play(Ordinary / Worlds, isForged: false))),
        ]);
        Console.SetError(errors);

        var surplus = greedy.Gains.Where(gain => gain.Value > faithful.Gains.GetValueOrDefault(gain.Key) + 1).ToList();
        surplus.ForEach(gain =>
            errors.WriteLine($"{gain.Key}: {gain.Value:0} instead of {faithful.Gains.GetValueOrDefault(gain.Key):0} stones"));
        Dictionary<string, int>[] faults = [same.Faults, .. forged.Select(world => world.Silences),
            .. ordinary.Concat(forged).SelectMany(world => new[] { world.Escapes, world.Faults })];
        foreach (var fault in faults.SelectMany(all => all).GroupBy(fault => fault.Key, fault => fault.Value)
            .OrderByDescending(times => times.Sum()))
            errors.WriteLine($"{fault.Sum()} times {fault.Key}");

        yield return new($"{Deeds} times dressed, locked, stored, sent …, and no longer the same", same.Faults.Values.Sum(), 0, "");
        yield return new($"{Ordinary} ordinary requests, gone, hidden or from nothing",
            ordinary.Sum(world => world.Escapes.Count + world.Faults.Count), 0, "");
        yield return new($"{Forged} forged requests of {forged[0].Kinds.Count} kinds, not answered", Sum(world => world.Escapes), 0, "");
        yield return new("the same, refused without a word", Sum(world => world.Silences), 0, "");
        yield return new("the same, money, things or pets that no rule gives", Sum(world => world.Faults), 0, "");
        // Larger top-ups bring somewhat more for their price.
        var (source, fold) = forged.SelectMany(world => world.Prices).GroupBy(price => price.Key, price => price.Value)
            .Select(prices => (prices.Key, prices.Sum(price => price.Got) / prices.Sum(price => price.Given))).MaxBy(price => price.Item2);
        yield return new($"the same, worth for its price ({source})", fold, 1.5, "fold");
        // Histories and depots fill up to their ends.
        var size = forged.Sum(world => (double)world.Size);
        yield return new($"the same, what a world keeps of them: {size / Worlds / 1e6:0.0} MB, against half of them", size / halfway.Sum(),
            1.4, "fold");
        yield return new($"{faithful.Gains.Count} gifts to roles made anew for {Days} days, {Months} months and {Years} years, too many",
            surplus.Count, 0, "");

        Dealings[] Begin(Func<int, Dealings> make) => [.. Enumerable.Range(Program.Seed, Worlds).Select(make)];
        int Sum(Func<Dealings, Dictionary<string, int>> faults) => forged.Sum(world => faults(world).Values.Sum());
    }
}
