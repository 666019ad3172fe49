/*
 * Plays caves, wars and melees with one seed after another and counts what players weren't told;
 * the limit is 0. Each class here says how its outing starts, who takes part, when it is over and
 * which texts explain an end. Outing.Play calls Start once and then, after each step, puts these
 * answers to the test for whoever is online and awake. The worlds share the tables and maps that
 * Measure has prepared.
 */
using Client;
using Data;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>Wars for manors, melees and caves of four players, from the sign-up to the prize, whatever happens to their leaders.</summary>
public sealed class OutingInterruptions : IBenchmark
{
    /// <summary>Each of them is a long way.</summary>
    private static readonly int _times = Math.Max(1, Program.Times / 25);

    public IEnumerable<Figure> Measure()
    {
        TownStage.Ship();
        var tables = Common.m_Configs;
        var maps = tables.MapName.ToDictionary(map => (long)map.ID, map => Interruptions.Map(map.ID));
        yield return Play("caves", seed => new CaveOuting(() => Begin(seed), seed));
        yield return Play("wars", seed => new WarOuting(() => Begin(seed), seed));
        yield return Play("melees", seed => new MeleeOuting(() => Begin(seed), seed));

        // Called again whenever an outing restarts its server, so each new world begins with the
        // same seed. A map number that isn't in the table gives a default instead of an exception.
        World Begin(int seed) => new(seed) { Tables = tables, MapFile = maps.GetValueOrDefault };
    }

    private static Figure Play(string what, Func<int, Outing> begin)
    {
        // With seed 7 and 1000 times this plays 40 outings, seeds 7 to 46. One outing can bring
        // several faults, and the seed printed with each lets it be played again.
        var faults = Enumerable.Range(Program.Seed, _times)
            .SelectMany(seed => begin(seed).Play(), (seed, fault) => $"  {what} {seed}, {fault}").ToList();
        faults.ForEach(Console.WriteLine);
        return new($"{_times} {what} of four players, what somebody isn't told", faults.Count, 0, "");
    }
}

/// <summary>One team goes down the cave of the first boss.</summary>
internal sealed class CaveOuting(Func<World> begin, int seed) : Outing(begin, seed)
{
    protected override TextId[] Reasons =>
    [
        TextId.CaveGoesOnWithoutYou, TextId.CaveIsLeft, TextId.CaveCloses, TextId.DrivenOutOfCave, TextId.LeaderFledFromCave,
        TextId.CaveIsWon, TextId.CaveWonWithoutYou,
    ];

    protected override bool IsOver => !Guests.Exists(TakesPart);
    protected override bool TakesPart(Guest guest) => guest.Player.Role.mapTimeLimited is { Count: > 0 };

    /// <summary>
    /// Times has map numbers as keys: a time that runs for another map than the one he is on means
    /// that he is out and still sees it.
    /// </summary>
    protected override string? WhatIsMissing(Guest guest) => guest.Times is not { Count: > 0 } times ? "sees no time run"
        : !times.ContainsKey(guest.Map) ? "has left the cave, and its time runs on" : null;

    /// <summary>
    /// The team is formed first, because only the first guest walks to the keeper and asks. The
    /// second that passes comes before the first check.
    /// </summary>
    protected override void Start()
    {
        var keeper = Tables.MowangFuben[0].actionNpc;
        var place = Tables.GetNpcByID(keeper.npcId)!;
        World.Teams.Form(Guests.ConvertAll(guest => guest.Player));
        World.Walking.Travel(Guests[0].Player, place.map, place.x + 1, place.y + 1);
        Guests[0].Ask(new Npc_NpcInteract.request { npcId = keeper.npcId, npcArg = new() { scriptId = keeper.npcScId } });
        Pass(1);
    }
}

/// <summary>Three families, the first of them with two players, fight for a manor.</summary>
internal sealed class WarOuting(Func<World> begin, int seed) : Outing(begin, seed)
{
    protected override TextId[] Reasons =>
    [
        TextId.ManorWarDecided, TextId.ManorWarDecidedByTime, TextId.OwnManorWarWon, TextId.ManorWarWithoutWinner, TextId.NoManorWar,
        TextId.FamilyNotInManorWar,
    ];

    protected override bool IsOver => World.Wars.Current is null or { IsTraining: true };

    /// <summary>
    /// Whoever leaves the field no longer takes part, even if his family still fights, and must
    /// then have heard one of the reasons.
    /// </summary>
    protected override bool TakesPart(Guest guest) =>
        World.Wars.Current is { IsTraining: false } war && war.SideOf(World.Families.Of(guest.Player)) != null
            && World.Wars.IsField(guest.Player.Role.map);

    /// <summary>
    /// Asked only of those who take part, so there is a war. Told at second 1000 that 100 are left,
    /// he counts 70 at 1030: a war with 67 left passes, one with 66 is a fault.
    /// </summary>
    protected override string? WhatIsMissing(Guest guest) =>
        World.Wars.Current is var war && guest.War?.status != war!.Stage ? "doesn't know how the war stands"
        : Math.Abs(guest.WarEnds - World.Now() - war.SecondsLeft) > 3 ? "counts other seconds than the war has left" : null;

    protected override void Start()
    {
        foreach (var (i, guest) in Guests.Index())
        {
            var leader = Guests[i == 1 ? 0 : i].Player;
            if (leader == guest.Player)
            {
                // The second guest founds nothing and takes the first one's family number, so the
                // first must be enrolled before him. For the others the highest number is the
                // family just made.
                var number = World.Families.All.Keys.Max() + 1;
                World.Families.All[number] = new() { Id = number, Name = $"家{i}" };
            }

            World.Families.Enrol(guest.Player, i == 1 ? leader.Role.guildId : World.Families.All.Keys.Max(),
                i == 1 ? GuildJob.NORMAL : GuildJob.LEADER);
        }

        foreach (var guest in Guests)
        {
            guest.Ask(new NewGuild_NewManorFightReg.request());
            Pass(5);
        }

        // Needs the war that the sign-ups and the seconds after them have brought about: without a
        // current one this throws.
        foreach (var guest in Guests)
            guest.Ask(new NewGuild_NewGuildWarp.request { manorId = World.Wars.Current!.Manor });
        Pass(1);
    }
}

/// <summary>All four go into one, two of them through each door.</summary>
internal sealed class MeleeOuting(Func<World> begin, int seed) : Outing(begin, seed)
{
    protected override TextId[] Reasons => [TextId.MeleeEnded, TextId.MeleeResultsSoon];
    protected override bool IsOver => !Guests.Exists(TakesPart);
    protected override bool TakesPart(Guest guest) => guest.Player.InMelee != MeleeKind.None;
    /// <summary>
    /// Beyond his map and the reason for an end, which Outing checks itself, nothing is asked here.
    /// </summary>
    protected override string? WhatIsMissing(Guest guest) => null;

    protected override void Start()
    {
        World.Melees.Open(600);
        foreach (var guest in Guests)
        {
            guest.Ask(Guests.IndexOf(guest) < 2 ? new RandomPkRec_JoinorLeaveRandomPk.request { action = 1 }
                : new NewRandomPkRec_JoinorLeaveRandomPk.request { action = 1 });
        }

        Pass(1);
    }
}
