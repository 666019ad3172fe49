/*
 * Plays Program.Times rounds with one Interrupter, whose worlds use the client's tables and the
 * maps read here, and prints the story of each round that ends in a fault. The faults are counted
 * into one Figure, and the temporary user folder goes once the client has quit.
 */
using Client;
using Engine;

namespace Benchmarks;

/// <summary>A thousand times something comes between a player and what he does. Never may
/// he be left unable to walk, or see what isn't there.</summary>
public sealed class Interruptions : IBenchmark
{
    public IEnumerable<Figure> Measure()
    {
        var user = Directory.CreateTempSubdirectory("quorvane-bench").FullName;
        Device.UserFolder = user;
        TownStage.Ship();
        var tables = Common.m_Configs;
        // Each map is read before the first round, so the worlds share these bytes, and an unknown
        // ID gives null.
        var maps = tables.MapName.ToDictionary(map => (long)map.ID, map => Map(map.ID));
        var faults = 0;
        var player = new Interrupter(new() { DrawsWhenAsked = true },
            () => new(Program.Seed) { Tables = tables, MapFile = maps.GetValueOrDefault }, Program.Seed);
        for (var i = 0; i < Program.Times; i++)
        {
            if (player.Interrupt() is not { } fault)
                continue;
            faults++;
            Console.WriteLine($"  {i}. {player.Story}: {fault}");
        }

        App.Quit();
        Client.Setup.Clear();
        Directory.Delete(user, recursive: true);
        yield return new($"{Program.Times} interruptions, those not got over", faults, 0, "");
    }

    internal static byte[]? Map(long map)
    {
        // A bundle that can't be opened, or has no such text, gives null instead of an exception.
        var bundle = Bundle.Open(Common.GetAssetBundlePath("mapdata.assetbundle"), AssetBundleMgr.offsetValue);
        var file = bundle?.Load<TextAsset>($"{map}.txt")?.Bytes;
        bundle?.Close(dropLoaded: true);
        return file;
    }
}
