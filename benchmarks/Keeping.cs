using System.Diagnostics;
using Server;

namespace Benchmarks;

/// <summary>How long the world stands still while what three thousand players own is
/// copied, and until the next start has read it.</summary>
public sealed class Keeping : IBenchmark
{
    private const int Roles = 3000, Items = 30, Pets = 5;

    public IEnumerable<Figure> Measure()
    {
        var world = new World();
        for (var i = 0; i < Roles; i++)
        {
            var player = world.Create(new() { name = $"旅人{i}" });
            for (var item = 0; item < Items; item++)
                player.Items[item] = new() { itemIndex = item, itemId = 2001 + item, overlay = 5 };
            for (var pet = 0; pet < Pets; pet++)
                player.Pets[pet] =
                    new() { petIndex = pet, petId = 1001, name = "火尾狐", level = 12, skills = [new() { skillId = 2, skillLevel = 1 }] };
        }

        var kept = new List<(Place, object)>();
        yield return new($"copying what {Roles} roles own", Enumerable.Range(0, 20).Min(_ => Program.Busy(() => world.Copy(kept))),
            50, "ms");

        var folder = Directory.CreateTempSubdirectory("quorvane-keeping").FullName;
        var file = Path.Combine(folder, "world.db");
        new Archive(world, file).Dispose();
        yield return new($"opening the world of {Roles} roles", Enumerable.Range(0, 5).Min(_ => Opening(file)), 5000, "ms");
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>In milliseconds. What the world notes meanwhile is written after that.</summary>
    private static double Opening(string file)
    {
        var start = Stopwatch.GetTimestamp();
        using var archive = new Archive(new(), file);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
