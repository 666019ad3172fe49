using Client;

namespace Benchmarks;

/// <summary>A million forged requests and some ordinary days, after which nobody may have more than rules give, or less; and
/// years in which roles go and come, after which nobody may have more than those who keep theirs.</summary>
public sealed class Economy : IBenchmark
{
    private const int Forged = 1_000_000, Ordinary = 20_000, Deeds = 20_000, Days = 40, Months = 14, Years = 3;

    public IEnumerable<Figure> Measure()
    {
        var town = TownStage.Ship();
        var maps = Common.m_Configs!.Npc.Select(npc => (long)npc.map).ToHashSet();
        Dealings Begin() => new(Common.m_Configs!, map => maps.Contains(map) ? town : null);

        Household Live(bool isGreedy)
        {
            var household = new Household(Common.m_Configs!, map => maps.Contains(map) ? town : null, isGreedy);
            household.Live(Days, Months, Years);
            return household;
        }

        var errors = Console.Error;
        Console.SetError(TextWriter.Null);                                 // numbers out of bounds are told there, one by one
        var (ordinary, forged) = (Begin(), Begin());
        ordinary.Play(Ordinary, isForged: false);
        forged.Play(Forged / 2, isForged: true);
        var halfway = forged.Size;
        forged.Play(Forged / 2, isForged: true);
        var same = new Sameness(Common.m_Configs!, map => maps.Contains(map) ? town : null, Program.Seed);
        same.Play(Deeds);
        var (faithful, greedy) = (Live(isGreedy: false).Gains, Live(isGreedy: true).Gains);
        Console.SetError(errors);
        var surplus = greedy.Where(gain => gain.Value > faithful.GetValueOrDefault(gain.Key) + 1).ToList();
        surplus.ForEach(gain => errors.WriteLine($"{gain.Key}: {gain.Value:0} instead of {faithful.GetValueOrDefault(gain.Key):0} stones"));
        foreach (var (what, times) in same.Faults.Concat(ordinary.Escapes).Concat(ordinary.Faults).Concat(forged.Escapes)
            .Concat(forged.Faults).Concat(forged.Silences)
            .OrderByDescending(fault => fault.Value))
            errors.WriteLine($"{times} times {what}");

        yield return new($"{Deeds} times dressed, locked, stored, sent …, and no longer the same", same.Faults.Values.Sum(), 0, "");
        yield return new($"{Ordinary} ordinary requests, gone, hidden or from nothing",
            ordinary.Escapes.Count + ordinary.Faults.Count, 0, "");
        yield return new($"{Forged} forged requests of {forged.Kinds.Count} kinds, not answered", forged.Escapes.Values.Sum(), 0, "");
        yield return new("the same, refused without a word", forged.Silences.Values.Sum(), 0, "");
        yield return new("the same, money, things or pets that no rule gives", forged.Faults.Values.Sum(), 0, "");
        yield return new($"the same, worth for its price ({forged.BestPrice.Source})", forged.BestPrice.Fold, 12, "fold");
        yield return new($"the same, what the world keeps of them: {forged.Size / 1e6:0.0} MB, against half of them",
            (double)forged.Size / halfway, 1.25, "fold");
        yield return new($"{faithful.Count} gifts to roles made anew for {Days} days, {Months} months and {Years} years, too many",
            surplus.Count, 0, "");
    }
}
