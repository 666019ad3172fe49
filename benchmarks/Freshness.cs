using Client;
using Engine;
using Play;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>A window is open while its role, or another of the same player, buys, gives and learns elsewhere, while others do so, and
/// while time goes by. Afterwards it shows what it shows when it is opened anew. And whatever it says before the server has answered
/// still holds with the answer.</summary>
public sealed class Freshness : IBenchmark
{
    private const double Frame = 0.05;
    private const int Deeds = 12, FewDeeds = 3, BetweenBeats = 12;

    /// <summary>What leads away from where windows are open.</summary>
    private static readonly string[] _leading =
        ["Login", "Logout", "LoginOut", "Heart", "Transfer", "Warp", "Walk", "BattleCreate", "Watch", "Afk", "OffLine", "JoinorLeave"];

    private readonly string _user = Directory.CreateTempSubdirectory("quorvane-bench").FullName;
    private readonly World _world;
    private readonly LocalGame _game;
    private readonly Player _me, _twin, _friend;
    private readonly Player[] _everybody;
    private readonly Forger _forger;
    private readonly Ways _ways;
    private readonly Happenings _happenings;
    private readonly List<Type> _requests;
    private readonly HashSet<Question> _questions = [];
    private long _skipped;

    /// <summary>What a window has asked the server when it was opened.</summary>
    private sealed record Question(Type Window, Type Kind, string Fields)
    {
        public SprotoTypeBase Ask()
        {
            var request = (SprotoTypeBase)Activator.CreateInstance(Kind)!;
            request.decode(Convert.FromHexString(Fields));
            return request;
        }
    }

    public Freshness()
    {
        Device.UserFolder = _user;
        TownStage.Ship();
        var maps = Common.m_Configs.MapName.ToDictionary(map => (long)map.ID, map => Interruptions.Map(map.ID));
        _world = new World(seed: 1)
        {
            Tables = Common.m_Configs,
            MapFile = maps.GetValueOrDefault,
            Wild = { IsOn = false },
            KeepsRequests = true,
            Now = () => Interrupter.Noon + _skipped + (long)Clock.Now,
        };
        _game = new(new TestBackend(), _world, hasFonts: false);
        Rng.Seed(Program.Seed);
        _world.Accounts.Add(new() { Name = "ann", Roles = [1, 2] });
        _twin = _world.Players[1];
        _me = _world.Create(new() { rid = 2, name = "二", imageId = 100005, headId = 2 });
        _friend = _world.Create(new() { rid = 3, name = "三", imageId = 100030, headId = 3 });
        _world.Accounts.Add(new() { Name = "bob", Roles = [3] });
        LocalGame.Enter();
        Pass(10);
        LocalGame.Enter(rid: 2);
        Pass(10);
        _everybody = [_me, _twin, _friend];
        _forger = new(_world, [.. _everybody], Program.Seed) { IsHonest = true };
        _ways = new(_world, new(Program.Seed));
        _happenings = new(_world, _forger, Skip);
        _requests = [.. typeof(Protocol).Assembly.GetTypes().Where(type => type.Name == "request" && _world.Knows(type)
            && !Refusals.Know(type) && !_leading.Any(word => type.DeclaringType!.Name.Contains(word, StringComparison.Ordinal)))];
    }

    public IEnumerable<Figure> Measure()
    {
        WindowSheet.MakeArguments();
        Pass(10);
        var windows = Reopening.Windows;
        var hasty = windows.Select(ReadBeforeTheAnswer).OfType<string>().ToList();
        hasty.ForEach(fault => Console.WriteLine($"  {fault}"));
        yield return new($"{windows.Count} windows before the answer, those that say too much", hasty.Count, 0, "");
        var faults = 0;
        for (var i = 0; i < Program.Times; i++)
        {
            if (Watch(_forger.Any(windows), i) is not { } fault)
                continue;
            faults++;
            Console.WriteLine($"  {i}. {fault}");
        }

        App.Quit();
        Client.Setup.Clear();
        Directory.Delete(_user, recursive: true);
        yield return new($"{Program.Times} open windows, those that show what was", faults, 0, "");
    }

    /// <summary>What a window says until the answer takes it back; nothing if it waits.</summary>
    private string? ReadBeforeTheAnswer(Type window)
    {
        _game.IsAnswerLate = true;
        GameUIManager.Instance.OpenUI(window, Samples.ParameterOf(window));
        Pass(1);
        var said = Read();
        Pass(1.1);
        said.IntersectWith(Read());                                         // clocks go on
        _game.IsAnswerLate = false;
        Pass(1.5);
        if (Read() is { Count: > 0 } now)
            said.ExceptWith(now);
        else
            said.Clear();
        Reopening.Opened.ForEach(GameUIManager.Instance.CloseUI);
        Pass(0.5);
        return said.Count == 0 ? null : $"{window.Name} takes back {string.Join(' ', said.Take(5))}";

        // The answer may well choose a tab, and a die shows any face while it rolls.
        HashSet<string> Read() => GameUIManager.Instance.GetUI(window) is not { isClosing: false } open ? []
            : [.. Reopening.Seen(open).Select(seen => seen.Split(" × ")[0])
                .Where(seen => !seen.Contains(" is on") && !seen.Contains("touzi"))];
    }

    /// <summary>What a window doesn't follow, and what has happened; nothing if it follows everything.</summary>
    private string? Watch(Type window, int turn)
    {
        foreach (var player in _everybody)
            _happenings.Provide(player);
        var asked = Open(window);
        if (turn % 3 == 0)
            Reopening.ChooseAnything(GameUIManager.Instance.GetUI(window), _forger, Pass);
        List<string> deeds = (turn % 4) switch
        {
            0 => [.. _ways.Any(_me, _twin).Select(request => Do(_me, request))],
            1 => [.. _ways.Any(_friend, _me).Select(request => Do(_friend, request))],
            2 => [.. Enumerable.Range(0, FewDeeds).Select(_ => _happenings.Any(_me, _friend))],
            _ => [.. asked.Select(request => Do(_me, request)),
                .. Enumerable.Range(0, Deeds).Select(_ => Do(_forger.Any([_me, _me, _twin, _friend])))],
        };
        foreach (var player in _everybody)
        {
            player.Role.autoEncountFlag = false;
            player.Fight?.Abandon(player);
        }

        // What others do is seen at the next look.
        Pass(turn % 4 == 0 ? 1 : BetweenBeats);
        foreach (var other in Reopening.Opened.Where(other => other.GetType() != window))
            GameUIManager.Instance.CloseUI(other);
        var fault = StateMachine.Instance.CurrentState is Gaming && Reopening.Opened is [var open] ? Reopening.Compare(open, Pass) : null;
        Reopening.Opened.ForEach(GameUIManager.Instance.CloseUI);
        Pass(0.1);
        return fault == null ? null : $"{fault}, after {string.Join(", ", deeds)}";
    }

    /// <summary>Answers with what another window asks by the same message: that isn't meant for this one.</summary>
    private List<SprotoTypeBase> Open(Type window)
    {
        _me.Requests.Clear();
        Reopening.Open(window, Samples.ParameterOf(window), Pass);
        var own = _me.Requests.ConvertAll(request => new Question(window, request.GetType(), Convert.ToHexString(request.encode())));
        _questions.UnionWith(own);
        List<Question> others = [.. _questions.Where(asked => asked.Window != window && own.Exists(one => one.Kind == asked.Kind)
            && !own.Exists(one => one.Fields == asked.Fields))];
        return others.Count == 0 ? [] : [_forger.Any(others).Ask()];
    }

    /// <summary>The client hears of it with the next beat of its heart.</summary>
    private void Skip(long seconds)
    {
        _skipped += seconds;
        Pass(BetweenBeats);
    }

    private void Pass(double seconds)
    {
        for (var end = Clock.Now + seconds; Clock.Now < end;)
            _game.Step(Frame);
        _friend.Packets.Clear();
    }

    private string Do(Player player) => Do(player, _forger.Make(_forger.Any(_requests), player));

    /// <summary>As another window would. Answers with its name if it has changed anything.</summary>
    private string Do(Player player, SprotoTypeBase request)
    {
        var (place, before) = ((player.Role.map, player.Role.nowPos), StateOf(player));
        if (player == _friend)
            _world.Receive(player, request, null);
        else
        {
            Acquaint(player);
            ClientSendProtocolMsg.SendProtocolMsg(request, Protocol.Instance[request.MessageTag].NewResponse != null, player.Role.rid);
        }

        Pass(0.1);
        (player.Role.map, player.Role.nowPos) = place;
        return $"{player.Role.rid} {request.GetType().DeclaringType!.Name}{(before == StateOf(player) ? "" : "!")}";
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
}
