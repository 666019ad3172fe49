using System.Diagnostics;
using System.Globalization;

namespace Benchmarks;

/// <summary>One measured value and what it may be at most.</summary>
public sealed record Figure(string Name, double Value, double Limit, string Unit)
{
    public bool IsHeld => Value <= Limit;

    public override string ToString() =>
        string.Create(null, $"{Name,-58} {Value,10:0.##} {Unit,-4} limit {Limit,8:0.##}  {(IsHeld ? "held" : "not held")}");
}

/// <summary>Measures one thing. Every class of this kind runs; a name on the command line chooses some.</summary>
public interface IBenchmark
{
    IEnumerable<Figure> Measure();
}

public static class Program
{
    /// <summary>What dice begin with: always the same, but for a number on the command line.</summary>
    public static int Seed { get; private set; } = 7;

    /// <summary>How often something is tried that is tried over and over; a second number makes it less or more.</summary>
    public static int Times { get; private set; } = 1000;

    public static int Main(string[] names)
    {
        if (EmptyWindow.IsAsked(names) || FullWorld.IsServer(names) || Crashes.IsServer(names))
            return 0;
        var numbers = Array.FindAll(names, name => int.TryParse(name, out _)).Select(name => int.Parse(name, CultureInfo.InvariantCulture))
            .ToList();
        (Seed, Times) = (numbers.FirstOrDefault(Seed), numbers.ElementAtOrDefault(1) is > 0 and var times ? times : Times);
        names = Array.FindAll(names, name => !int.TryParse(name, out _));

        var all = typeof(Program).Assembly.GetTypes().Where(t => t.IsClass && t.IsAssignableTo(typeof(IBenchmark))).ToList();
        var chosen = all.Where(t => names.Length == 0 || names.Any(n => t.Name.Contains(n, StringComparison.OrdinalIgnoreCase)))
            .OrderBy(t => t.Name, StringComparer.Ordinal).ToList();
        if (chosen.Count == 0)
        {
            Console.Error.WriteLine($"Nothing is called that. There are {string.Join(", ", all.Select(t => t.Name).Order())}.");
            return 1;
        }

        var isHeld = true;
        Engine.Log.Handler = null;                                         // a figure is a line; what the client tells would drown it
        foreach (var type in chosen)
        {
            foreach (var figure in ((IBenchmark)Activator.CreateInstance(type)!).Measure())
            {
                Console.WriteLine(figure);
                isHeld &= figure.IsHeld;
            }
        }

        return isHeld ? 0 : 1;
    }

    /// <summary>The quickest of many runs, in milliseconds: what the machine does meanwhile only makes runs longer.</summary>
    public static double Quickest(int runs, Action run)
    {
        var best = double.MaxValue;
        for (var i = 0; i < runs; i++)
        {
            var start = Stopwatch.GetTimestamp();
            run();
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        return best;
    }

    /// <summary>How long this thread itself worked, in milliseconds, for what can run only once:
    /// other programs don't count where the system tells them apart.</summary>
    public static double Busy(Action run)
    {
        var start = Server.WorkClock.Now;
        run();
        return 1000 * (Server.WorkClock.Now - start);
    }

    /// <summary>The whole program as a player starts it.</summary>
    public static Process Play(params IEnumerable<string> options)
    {
        var game = Process.Start(new ProcessStartInfo("dotnet",
            [Path.Combine(AppContext.BaseDirectory, "QuorvaneArena.dll"), .. options])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        game.ErrorDataReceived += (_, _) => { };
        game.BeginErrorReadLine();
        return game;
    }
}
