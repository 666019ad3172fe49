using Client;
using Engine;
using Play;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>A window is open while its role, or another of the same player, buys, gives and learns elsewhere. Afterwards it shows
/// what it shows when it is opened anew.</summary>
public sealed class Freshness : IBenchmark
{
    private const double Frame = 0.05;
    private const int Deeds = 12;

    /// <summary>What leads away from where windows are open.</summary>
    private static readonly string[] s_leading =
        ["Login", "Logout", "LoginOut", "Heart", "Transfer", "Warp", "Walk", "BattleCreate", "Watch", "Afk", "OffLine", "JoinorLeave"];

    private readonly string _user = Directory.CreateTempSubdirectory("quorvane-bench").FullName;
    private readonly World _world;
    private readonly LocalGame _game;
    private readonly Player _me, _twin;
    private readonly Forger _forger;
    private readonly Ways _ways;
    private readonly List<Type> _requests;
    private long _later;

    public Freshness()
    {
        Device.UserFolder = _user;
        TownStage.Ship();
        var maps = Common.m_Configs!.MapName.ToDictionary(map => (long)map.ID, map => Interruptions.Map(map.ID));
        _world = new World(seed: 1)
        {
            Tables = Common.m_Configs,
            MapFile = maps.GetValueOrDefault,
            Wild = { IsOn = false },
            Now = () => Interrupter.Noon + _later + (long)Clock.Now,
        };
        _game = new(new TestBackend(), _world, hasFonts: false);
        Rng.Seed(Program.Seed);
        _world.Accounts.Add(new() { Name = "ann", Roles = [1, 2] });
        _twin = _world.Players[1];
        _me = _world.Create(new() { rid = 2, name = "二", imageId = 100005, headId = 2 });
        LocalGame.Enter();
        Pass(10);
        LocalGame.Enter(rid: 2);
        Pass(10);
        _forger = new(_world, [_me, _twin], Program.Seed) { IsHonest = true };
        _ways = new(_world, new(Program.Seed));
        _requests = [.. typeof(Protocol).Assembly.GetTypes().Where(type => type.Name == "request" && _world.Knows(type)
            && !Refusals.Know(type) && !s_leading.Any(word => type.DeclaringType!.Name.Contains(word, StringComparison.Ordinal)))];
    }

    public IEnumerable<Figure> Measure()
    {
        WindowSheet.MakeArguments();
        Pass(10);
        var windows = Reopening.Windows;
        var faults = 0;
        for (var i = 0; i < Program.Times; i++)
        {
            Care(_me);
            Care(_twin);
            var window = _forger.Any(windows);
            Reopening.Open(window, Samples.ParameterOf(window), Pass);
            var deeds = new HashSet<string>();
            if (i % 2 == 0)
            {
                for (var deed = 0; deed < Deeds; deed++)
                    deeds.Add(Do(_forger.Any([_me, _me, _twin])));
            }
            else
            {
                foreach (var request in _ways.Any(_me, _twin))
                    deeds.Add(Do(_me, request));
            }

            _me.Fight?.Abandon(_me);
            _twin.Fight?.Abandon(_twin);
            Pass(1);
            foreach (var other in Reopening.Opened.Where(other => other.GetType() != window))
                GameUIManager.Instance.CloseUI(other);
            if (StateMachine.Instance.CurrentState is Gaming && Reopening.Opened.Find(open => open.GetType() == window) is { } open
                && Reopening.Compare(open, Pass) is { } fault)
            {
                faults++;
                Console.WriteLine($"  {i}. {fault}, after {string.Join(' ', deeds.Where(deed => deed != ""))}");
            }

            Reopening.Opened.ForEach(GameUIManager.Instance.CloseUI);
            Pass(0.1);
        }

        App.Quit();
        Client.Setup.Clear();
        Directory.Delete(_user, recursive: true);
        yield return new($"{Program.Times} open windows, those that show what was", faults, 0, "");
    }

    private void Pass(double seconds)
    {
        for (var end = Clock.Now + seconds; Clock.Now < end;)
            _game.Step(Frame);
    }

    private string Do(Player player) => Do(player, _forger.Make(_forger.Any(_requests), player));

    /// <summary>As another window would. Answers with its name if it has changed anything.</summary>
    private string Do(Player player, SprotoTypeBase request)
    {
        _later += Ways.WaitOf(request);
        Acquaint(player);
        var (place, before) = ((player.Role.map, player.Role.nowPos), StateOf(player));
        ClientSendProtocolMsg.SendProtocolMsg(request, Protocol.Instance[request.MessageTag].NewResponse != null, player.Role.rid);
        Pass(0.1);
        (player.Role.map, player.Role.nowPos) = place;
        return before == StateOf(player) ? "" : $"{player.Role.rid} {request.GetType().DeclaringType!.Name}";
    }

    private static string StateOf(Player player) => string.Join('|', player.Pets.Values.Select(pet => pet.encode())
        .Concat(player.Items.Values.Select(item => item.encode())).Prepend(player.Role.encode()).Select(Convert.ToHexString));

    /// <summary>Pets are made ready for some deeds without a word.</summary>
    private static void Acquaint(Player player)
    {
        var known = MultiDataMgr<Role>.GetEx(player.Role.rid).petInfos;
        foreach (var (index, pet) in player.Pets.ToList())
        {
            if (known.GetValueOrDefault(index)?.encode().AsSpan().SequenceEqual(pet.encode()) != true)
                Pets.Tell(player, pet);
        }
    }

    private void Care(Player player)
    {
        if (player.Role.level < 60)
            _world.Levels.Set(player, 60);
        foreach (var money in new[] { ECurrecyType.Diamond, ECurrecyType.OnLine, ECurrecyType.Stone, ECurrecyType.Medal })
            _world.Bag.Earn(player, (money, Math.Max(0, 100_000 - Rules.Purse.Owned(player.Role, money) ?? 0)));
        while (player.Items.Count < 35)
            _world.Bag.Give(player, _forger.Any(_world.Tables!.Item).ID, 3);
        while (player.Pets.Count < 8)
            _world.Pets.Give(player, _forger.Any(_world.Tables!.Monster), 60);
    }
}
