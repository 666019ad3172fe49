/*
 * Checks with two processes whether a saved world survives being killed. Measure starts a server
 * process on a folder, reads the line that sums up what it has loaded, lets it run for a random
 * time, kills it, often damages one of two files, and starts the next one on the same folder.
 * IsServer is the other side: it fills or loads the world, reports, and lets players trade until
 * it is killed. Trades leave the totals of pets and stones unchanged, so any other total betrays a
 * loss or a copy.
 */
using System.Diagnostics;
using Data;
using Server;

namespace Benchmarks;

/// <summary>
/// A server is torn away in the middle of the game, over and over, and then often finds one of its files damaged. Three thousand players
/// deal with each other meanwhile: whatever passes from hand to hand must be there once, and nobody may be thrown back by more than
/// seconds.
/// </summary>
public sealed class Crashes : IBenchmark
{
    private const int Roles = 3000, PetsEach = 3, Stones = 1000, DealsAtOnce = 20, OneKillIn = 20, Longest = 5000, LongestWriting = 2000,
        Page = 4096;
    private const string Option = "--crashes";

    /// <summary>Whether this process was only started to be the server. It says what is wrong, and then how many deals have been
    /// made.</summary>
    public static bool IsServer(string[] options)
    {
        if (options is not [Option, var folder])
            return false;
        var (file, settled) = (Path.Combine(folder, "world.db"), new World());
        if (!File.Exists(file))
        {
            for (var i = 0; i < Roles; i++)
                Settle(settled, i);
            // Written and closed here, then read into a second World below, so that the first
            // start loads from the file like the later ones.
            new Archive(settled, file).Dispose();
        }

        var (world, dice) = (new World(), new Random());
        using var archive = new Archive(world, file);
        var accounts = Enumerable.Range(0, Roles).Select(i => world.Accounts.Find($"{i}")).ToList();
        var players = accounts.ConvertAll(account => account?.Roles is [var rid] ? world.Players.GetValueOrDefault(rid) : null);
        var pets = players.OfType<Player>().SelectMany(player => player.Pets.Values).ToList();
        // Six numbers, of which the first five must be 0: players missing, pets missing, pets
        // there twice, stones missing (below zero if there are too many), and players with a
        // letter about damage. One lost pet gives "0 1 0 0 0 ...". The last is the saved count of
        // rounds.
        Console.WriteLine(string.Join(' ',
            players.Count(player => player == null),
            Roles * PetsEach - pets.DistinctBy(pet => pet.name).Count(),
            pets.Count - pets.DistinctBy(pet => pet.name).Count(),
            Roles * Stones - players.Sum(player => player?.Role.stone ?? 0),
            world.Players.Values.Count(player => player.Mails.Exists(mail =>
                mail.systemMsgInfo?.languageId is (long)TextId.SomethingIsDamaged or (long)TextId.SomethingMayBeMissing)),
            players[0]?.Role.exp));
        while (players.TrueForAll(player => player != null))
        {
            lock (world)
            {
                for (var i = 0; i < DealsAtOnce; i++)
                    Deal(players[dice.Next(Roles)]!, players[dice.Next(Roles)]!, dice);
                // Raised under the same lock as the deals, so that it tells how many rounds a
                // loaded world contains. A round is up to twenty deals.
                players[0]!.Role.exp++;
            }

            Console.WriteLine(players[0]!.Role.exp);
            Thread.Sleep(10);
        }

        return true;
    }

    private static void Settle(World world, int number)
    {
        var player = world.Create(new() { name = $"旅人{number}", stone = Stones });
        for (var i = 1; i <= PetsEach; i++)
            player.Pets[i] = new() { petIndex = i, petId = 1001, name = $"{number}-{i}", skills = [new() { skillId = 2, skillLevel = 1 }] };
        player.Role.stone = Stones;
        world.Accounts.Add(new() { Name = $"{number}", Roles = [player.Role.rid] });
    }

    /// <summary>
    /// Nothing is made or lost here: the price, 0 to 9, is capped by what the buyer has, and the
    /// pet gets the buyer's highest index plus one, or 1 if there are no pets.
    /// </summary>
    private static void Deal(Player seller, Player buyer, Random dice)
    {
        var price = Math.Min(dice.Next(10), buyer.Role.stone);
        if (seller == buyer || seller.Pets.Count == 0)
            return;
        seller.Pets.Remove(seller.Pets.Keys.First(), out var pet);
        pet!.petIndex = buyer.Pets.Keys.DefaultIfEmpty().Max() + 1;
        buyer.Pets[pet.petIndex] = pet;
        buyer.Role.stone -= price;
        seller.Role.stone += price;
    }

    public IEnumerable<Figure> Measure()
    {
        var (dice, kills) = (new Random(Program.Seed), Math.Max(1, Program.Times / OneKillIn));
        var folder = Directory.CreateTempSubdirectory("quorvane-crashes").FullName;
        var (faults, thrownBack, harm) = (0, 0.0, "");
        var told = new List<(long Deals, long At)>();
        // One start more than the kills that are judged: the first finds a fresh world, each later
        // one shows what the kill before it did.
        for (var i = 0; i <= kills; i++)
        {
            using var server = FullWorld.StartServer(Option, folder);
            var found = server.StandardOutput.ReadLine() ?? "nothing";
            if (!found.StartsWith("0 0 0 0 0 ", StringComparison.Ordinal))
            {
                faults++;
                Console.WriteLine($"  {i}. {harm}: {found}");
            }
            else if (told.Find(one => one.Deals > long.Parse(found.Split(' ')[^1])) is { At: > 0 } lost)
                thrownBack = Math.Max(thrownBack, Stopwatch.GetElapsedTime(lost.At, told[^1].At).TotalSeconds);

            // Cleared only now: the lines of the killed process were still needed to see how long
            // before its last line the first lost round was reported.
            told.Clear();
            var listening = Task.Run(() =>
            {
                while (server.StandardOutput.ReadLine() is { } line)
                    told.Add((long.Parse(line), Stopwatch.GetTimestamp()));
            });
            string[] files = [Path.Combine(folder, "world.db"), Path.Combine(folder, "world.db.copy")];
            Thread.Sleep(dice.Next(Longest));
            // Half of the crashes come while something is being written.
            _ = dice.Next(2) == 0 && SpinWait.SpinUntil(() => Directory.GetFiles(folder, "*-journal").Length > 0, Longest);
            Thread.Sleep(dice.Next(LongestWriting));
            server.Kill();
            // Waits for the end of the output, so that nothing is added to told while the next
            // round reads it.
            listening.Wait();
            harm = "a crash";
            dice.Shuffle(files);
            // Two files don't help against damage in both.
            if (dice.Next(2) == 0 && IsWhole(files[0]))
                harm += Harm(new(files[1]), dice);
        }

        Directory.Delete(folder, recursive: true);
        yield return new($"{kills} crashes, those after which something is missing or there twice", faults, 0, "");
        yield return new("the same, how far players are thrown back at most", thrownBack, 12, "s");
    }

    private static bool IsWhole(string file)
    {
        using var store = new Store(file);
        store.Read();
        return store.IsWhole;
    }

    private static string Harm(FileInfo file, Random dice)
    {
        var anywhere = dice.NextInt64(file.Length);
        var (at, size) = dice.Next(6) switch
        {
            0 => (0, 512),
            1 => (0, 16 * Page),
            2 => (anywhere, 16 * Page),
            3 => (anywhere, 1),
            4 => (0, file.Length),
            _ => (anywhere, file.Length),
        };
        // Cut at the end of the file: 65536 bytes from 90000 in a file of 100000 become 10000.
        // Damage that reaches the end shortens the file, other damage is overwritten with sevens
        // and keeps the length.
        size = Math.Min(size, file.Length - at);
        using var open = file.OpenWrite();
        if (at + size == file.Length)
            open.SetLength(at);
        else
        {
            open.Position = at;
            open.Write([.. Enumerable.Repeat((byte)'7', (int)size)]);
        }

        return $", and {file.Name} loses {size} of {file.Length} bytes at {at}";
    }
}
