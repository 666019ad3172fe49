using System.Numerics;
using Client;
using Engine;
using Play;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>
/// Two roles of one player, who is interrupted in whatever he does: a line breaks, the server begins anew, he turns to the other
/// role, or a battle comes. Once everything has calmed down the client must show what the server has. Messages take their time here.
/// </summary>
public sealed class Interrupter
{
    private const long First = 1, Second = 2, Rival = 3, Idler = 4;
    private const double Frame = 0.05, LongestBattle = 200;

    private static readonly Type[] _windows =
        [typeof(UIBagPanelScreen), typeof(UIGoodFriendScreen), typeof(UIMapTransferScreen), typeof(UITeamScreen)];

    private readonly Random _dice;
    private readonly TestBackend _window;
    private readonly Func<World> _begin;
    private readonly Dictionary<long, Line> _lines = new() { [First] = new(), [Second] = new() };
    private readonly string _video = Path.GetTempFileName();
    private World _world;

    /// <summary>What a role has sent and been told, and when it arrives.</summary>
    private sealed class Line
    {
        public readonly Queue<(double Due, byte[] Packet)> Up = [], Down = [];

        /// <summary>When a broken line stands again; 0 while it isn't broken.</summary>
        public double Mended;
    }

    public Interrupter(TestBackend window, Func<World> begin, int seed)
    {
        _window = window;
        _begin = begin;
        _dice = new(seed);
        _world = begin();
        _world.Accounts.Register("ann", "secret");
        var account = _world.Accounts.Find("ann")!;
        account.Roles.Add(First);
        _world.Accounts.CreateRole(account, new() { name = "二", imageId = 100005, headId = 2 });
        _world.Create(new() { rid = Rival, name = "三", imageId = 100030, headId = 3 });
        _world.Create(new() { rid = Idler, name = "四", imageId = 100055, headId = 4 });
        _world.Players[First].Role.imageId = 100000;

        _ = new LocalGame(window, _world, hasFonts: false);
        LocalGame.Enter();
        Until(10, () => StateMachine.Instance.CurrentState is Gaming);
        LocalGame.Connect(Second);
        Singleton<MapLogic>.Instance.Clear();
        Singleton<MainLogic>.Instance.Clear();
        Role.realCurLoginRid = Second;
        LocalGame.Enter();
        Until(10, () => StateMachine.Instance.CurrentState is Gaming);
        Prepare();
    }

    /// <summary>What the player was doing, and what came between.</summary>
    public string Story { get; private set; } = "";

    private static long Me => Role.realCurLoginRid;
    private static IState? State => StateMachine.Instance.CurrentState;
    private Player Player => _world.Players[Me];
    private static RoleNormalEvent? Figure => Singleton<MainLogic>.Instance.m_MainRoleScript;

    /// <summary>One interruption. Answers with what is wrong afterwards; nothing if all is well.</summary>
    public string? Interrupt()
    {
        (string Name, Action Do)[] doings =
        [
            ("walk", Walk), ("warp", Warp), ("talk", Talk), ("fight", Fight), ("watch", Watch), ("replay", Replay), ("trade", Trade),
            ("window", OpenWindow), ("journey", Travel),
        ];
        (string Name, Action Do)[] interruptions = [("line", () => Cut(Me)), ("server", Restart), ("switch", Switch), ("battle", Fight)];
        var doing = doings[_dice.Next(doings.Length)];
        var interruption = interruptions[_dice.Next(interruptions.Length)];
        Story = $"{doing.Name}, {interruption.Name}";
        doing.Do();
        Pass(_dice.NextDouble() * 3);
        interruption.Do();
        Pass(_dice.NextDouble() * 2);
        if (interruption.Name == "switch")
        {
            Switch();
            Story += " and back";
        }

        return Calm() ?? Check();
    }

    /// <summary>The player waits until battles are over, leaves what he watches and closes his windows.</summary>
    private string? Calm()
    {
        var limit = Clock.Now + LongestBattle;
        for (; Clock.Now < limit; Pass(0.5))
        {
            if (State is WatchBattle || State is Battle && BattleScene.Instance.isWatchBattle)
            {
                // A recording that is over says so, with a box over the button.
                Press("btnEndWatch");
                Press("mBtn");
            }

            if (State is Gaming && !_lines.Values.Any(line => line.Mended > 0) && Player.Role.status == (long)RoleStatus.NORMAL
                && !Singleton<Role>.Instance.isTransfering)
                break;
        }

        Pass(4);
        CloseWindows();
        return State is Gaming ? null : $"is left in {State?.GetType().Name} with status {Player.Role.status}";
    }

    private string? Check()
    {
        var (role, map) = (Player.Role, Singleton<MapLogic>.Instance);
        if (map.m_LastMap != role.map)
            return $"sees map {map.m_LastMap} and is on {role.map}";
        if (Wrong(role) is { } place)
            return place;
        var seen = AOIHandler.Instance.m_OtherRoleScriptMaps.Where(o => o.Value.Alive() && !o.Value.m_Role.isStaticNpc)
            .Select(o => o.Key).ToHashSet();
        var there = _world.People.Around(Player).roleAttr!.Select(other => other.rid).ToHashSet();
        if (!seen.SetEquals(there))
        {
            var (missed, ghosts) = (string.Join(' ', there.Except(seen)), string.Join(' ', seen.Except(there)));
            return $"doesn't see {missed}, sees {ghosts} who aren't there";
        }

        return CanWalk() ? null
            : $"can't walk: status {Singleton<Role>.Instance.roleAttr.status}, transfering {Singleton<Role>.Instance.isTransfering}, "
            + $"open {string.Join(' ', GameUIManager.Instance.uiContainer.Keys)}";
    }

    private static string? Wrong(RoleAttr role)
    {
        var (at, now) = (Figure!.m_curPos, role.nowPos);
        var isThere = at == new Vector2(now.x, now.y)
            && Vector3.Distance(Figure.Node.Position, Singleton<MapLogic>.Instance.MapToWorld(now.x, now.y)) < 0.01;
        return isThere ? null : $" stands on {at.X},{at.Y} and not on {now.x},{now.y}";
    }

    /// <summary>Clicks the ground here and there round the figure.</summary>
    private bool CanWalk()
    {
        foreach (var (x, y) in Around(4))
        {
            var to = (X: Player.Role.nowPos.x + x, Y: Player.Role.nowPos.y + y);
            var point = Singleton<MapLogic>.Instance.MapToWorld(to.X, to.Y);
            if (_world.GroundOf(Player.Role.map)?.IsOpen(to.X, to.Y) != true || IsWarp(to)
                || AOIHandler.Instance.m_OtherRoleScriptMaps.Values.Any(other => Vector2.Distance(other.m_curPos, new(to.X, to.Y)) < 2))
                continue;
            _window.Press(CameraMgr.Instance.TileCamera!.ToScreen(point));
            _window.Release();
            var from = Player.Walk.At;
            if (Until(4, () => Player.Walk.At != from && !Figure!.isRoleMoving() && Wrong(Player.Role) == null))
                return true;
            CloseWindows();
        }

        return false;
    }

    private static IEnumerable<(int X, int Y)> Around(int cells)
    {
        var reach = Enumerable.Range(-cells, 2 * cells + 1).ToList();
        return reach.SelectMany(x => reach.Select(y => (x, y))).Where(step => step != (0, 0));
    }

    private void CloseWindows()
    {
        foreach (var screen in GameUIManager.Instance.uiContainer.Values.Where(screen => screen.ctrl.uIType == EUIType.Game).ToList())
            GameUIManager.Instance.CloseUI(screen.GetType().Name);
        GameUIManager.Instance.CloseUI<UIConfirmMsgBoxScreen>();
        Pass(0.5);
    }

    private bool IsWarp((long X, long Y) cell) =>
        _world.Tables!.GetMapWarpByID(Player.Role.map * 1_000_000 + cell.X * 1000 + cell.Y, null) != null;

    private void Walk()
    {
        var at = Player.Role.nowPos;
        Singleton<MainLogic>.Instance.MainRoleMove(new(at.x + _dice.Next(-8, 9), at.y + _dice.Next(-8, 9), 0));
    }

    /// <summary>From a few cells away onto a way to another map.</summary>
    private void Warp()
    {
        var ways = _world.Tables!.MapWarp.Where(way => !way.isNotUse && way.fMap is 101 or 102).ToList();
        var to = ways[_dice.Next(ways.Count)];
        var ground = _world.GroundOf(to.fMap)!;
        var (x, y) = Around(3).Select(step => (X: to.fX + step.X, Y: to.fY + step.Y))
            .Where(cell => ground.IsOpen(cell.X, cell.Y)
                && _world.Tables.GetMapWarpByID(to.fMap * 1_000_000L + cell.X * 1000 + cell.Y, null) == null)
            .First(cell => ground.Way((cell.X, cell.Y), (to.fX, to.fY)) != null);
        _world.Walking.Travel(Player, to.fMap, x, y);
        Pass(4);
        Singleton<MainLogic>.Instance.MainRoleMove(new(to.fX, to.fY, 0));
    }

    private void Talk()
    {
        var people = AOIHandler.Instance.m_OtherRoleScriptMaps.Values.Where(o => o.m_Role.roleAttr.roleType == (long)RoleType.NPC).ToList();
        if (people.Count > 0)
            people[_dice.Next(people.Count)].ClickRole(true);
    }

    private void Fight()
    {
        if (Player.Role.status == (long)RoleStatus.NORMAL)
            _world.Wild.Start(Player, [.. _world.Tables!.Monster.Take(2)]);
    }

    private void Watch()
    {
        if (_world.Players[Rival].Fight == null)
            _world.Battles.StartDuel(_world.Players[Rival], _world.Players[Idler]);
        ClientSendProtocolMsg.SendBattleWatch(Rival, 0);
    }

    private void Replay()
    {
        if (_world.Recordings.All.Count == 0)
            _world.Recordings.FightOldMatches();
        File.WriteAllText(_video, _world.Recordings.All[0].File());
        StateMachine.Instance.ChangeState<WatchBattle>(new WatchBattleStateData(_video, ""));
    }

    private void Trade()
    {
        if (_world.People.Travellers.Find(traveller => traveller.Role.map == Player.Role.map) is { } traveller)
            ClientSendProtocolMsg.SendTradeRequest(traveller.Role.rid, 0);
    }

    private void OpenWindow() => GameUIManager.Instance.OpenUI(_windows[_dice.Next(_windows.Length)]);

    private void Travel()
    {
        var places = _world.Tables!.Transfer.Where(row => row.point is { map: > 0 }).ToList();
        ClientSendProtocolMsg.SendMapTransferTo(places[_dice.Next(places.Count)].ID, 0);
    }

    private void Switch() =>
        StateMachine.Instance.ChangeState<SwitchRole>(new SwitchRoleData(State!, First + Second - Me, isCreateRoleLogin: false));

    /// <summary>What is on its way may still reach the server; its answers don't come back.</summary>
    private void Cut(long rid)
    {
        var line = _lines[rid];
        if (line.Mended > 0)
            return;
        if (_dice.Next(2) == 0)
            Deliver(rid, line.Up, double.MaxValue);
        line.Up.Clear();
        line.Down.Clear();
        _world.Players[rid].Leave();
        _world.Players[rid].Packets.Clear();
        Common.m_ThreadPoolMgr.GetGameSocketDriver(rid).ConnectException();
        line.Mended = Clock.Now + 0.2 + 3 * _dice.NextDouble();
    }

    private void Restart()
    {
        foreach (var rid in _lines.Keys)
            Cut(rid);
        var kept = _world.Write();
        _world = _begin();
        _world.Read(kept);
        Prepare();
    }

    /// <summary>Whoever fights does it by himself, and wins.</summary>
    private void Prepare()
    {
        _world.Wild.IsOn = false;
        foreach (var role in _world.Players.Values.Select(player => player.Role))
        {
            role.isAuto = 1;
            role.autoCmd = 1;
            role.hp = 9000;
            role.hpMax = 9000;
            role.physicalAttack = 900;
        }
        foreach (var rid in new[] { Rival, Idler })
        {
            _world.Players[rid].Online = true;
            _world.Players[rid].Show(_world.Players[rid].Role);
        }
    }

    private void Pass(double seconds) => Until(seconds, () => false);

    private bool Until(double seconds, Func<bool> done)
    {
        for (var limit = Clock.Now + seconds; !done(); Step())
        {
            if (Clock.Now >= limit)
                return false;
        }

        return true;
    }

    private void Step()
    {
        _world.Pass(Frame);
        foreach (var (rid, line) in _lines)
        {
            var driver = Common.m_ThreadPoolMgr.GetGameSocketDriver(rid);
            if (line.Mended > 0 && Clock.Now >= line.Mended)
            {
                line.Mended = 0;
                driver.Init(resetSession: true);
                LocalGame.Connect(rid);
                AccountNetManager.Reenter(rid);
            }

            if (line.Mended > 0)
                continue;
            driver.m_SendList.ForEach(sent => Send(line.Up, sent.msg));
            driver.m_SendList.Clear();
            Deliver(rid, line.Up, Clock.Now);
            while (_world.Players[rid].Packets.TryDequeue(out var packet))
                Send(line.Down, packet);
            while (line.Down.TryPeek(out var next) && next.Due <= Clock.Now)
                driver.m_RecvList.Add(line.Down.Dequeue().Packet);
        }

        foreach (var rid in new[] { Rival, Idler })
            _world.Players[rid].Packets.Clear();
        App.Step(Frame);
    }

    private void Send(Queue<(double Due, byte[] Packet)> way, byte[] packet) =>
        way.Enqueue((Math.Max(way.LastOrDefault().Due, Clock.Now + 0.2 * _dice.NextDouble()), packet));

    private void Deliver(long rid, Queue<(double Due, byte[] Packet)> up, double now)
    {
        while (up.TryPeek(out var next) && next.Due <= now)
            _world.Receive(rid, up.Dequeue().Packet);
    }

    private void Press(string button)
    {
        if (GameUIManager.Instance.uiRoot.AllDown<ButtonBase>(hidden: false).Find(b => b.Node.Name == button && b.Node.ActiveInTree)
            is { } found)
            _window.Click(found.Node);
    }
}
