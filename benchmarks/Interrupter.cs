using Client;
using Engine;
using Play;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>
/// Two roles of one player, who is interrupted in whatever he does: a line breaks, the server begins anew, he turns to the other
/// role, a battle comes, or a new day. Once everything has calmed down the client must show what the server has. Messages take
/// their time here.
/// </summary>
public sealed partial class Interrupter
{
    private const long First = 1, Second = 2, Rival = 3, Idler = 4;
    internal const long Noon = 1_800_000_000 / Days.SecondsOfDay * Days.SecondsOfDay + 4 * 3600;
    private const long Strength = 2000;
    private const double Frame = 0.05, LongestBattle = 200;

    private readonly Random _dice;
    private readonly TestBackend _window;
    private readonly Func<World> _begin;
    private readonly Dictionary<long, Line> _lines = new() { [First] = new(), [Second] = new() };
    private readonly string _video = Path.GetTempFileName();
    private readonly HashSet<string> _resident;
    private readonly List<Type> _windows;
    private World _world;
    private long _skipped;

    /// <summary>What a role has sent and been told, and when it arrives.</summary>
    private sealed class Line
    {
        public readonly Queue<(double Due, byte[] Packet)> Up = [], Down = [];

        /// <summary>When a broken line stands again; 0 while it isn't broken.</summary>
        public double Mended;

        /// <summary>Nobody has spoken on it yet: what the server tells still goes into the one before.</summary>
        public bool IsNew;
    }

    public Interrupter(TestBackend window, Func<World> begin, int seed)
    {
        _window = window;
        _begin = () =>
        {
            // Time goes by with the frames, however fast the machine is.
            var world = begin();
            world.Now = () => Noon + _skipped + (long)Clock.Now;
            world.Melees.Open(int.MaxValue);                               // also after a restart
            return world;
        };
        _dice = new(seed);
        _world = _begin();
        _world.Accounts.Register("ann", "secret");
        var account = _world.Accounts.Find("ann")!;
        account.Roles.Add(First);
        _world.Accounts.CreateRole(account, new() { name = "二", imageId = 100005, headId = 2 });
        _world.Create(new() { rid = Rival, name = "三", imageId = 100030, headId = 3 });
        _world.Create(new() { rid = Idler, name = "四", imageId = 100055, headId = 4 });
        _world.Players[First].Role.imageId = 100000;

        _ = new LocalGame(window, _world, hasFonts: false);
        Rng.Seed(seed);
        LocalGame.Enter();
        Until(10, () => StateMachine.Instance.CurrentState is Gaming);
        LocalGame.Enter(Second);
        Until(10, () => StateMachine.Instance.CurrentState is Gaming);
        Pass(5);
        _resident = [.. GameUIManager.Instance.uiContainer.Keys.Where(window => window != nameof(UIRollTipMsgBoxScreen))];
        _windows = Reopening.Windows;
        foreach (var player in _lines.Keys.Select(rid => _world.Players[rid]))
        {
            Furnish(player);
            LifeOf(player).Provide(player);
        }

        Pass(1);
        EventManager.OnGetChatMsg.AddEventListener(line => _told.Add(line.msg ?? ""));
        Prepare();
    }

    /// <summary>What the player was doing, and what came between.</summary>
    public string Story { get; private set; } = "";

    private static long Me => Role.realCurLoginRid;
    private static long Other => First + Second - Me;
    private static IState? State => StateMachine.Instance.CurrentState;
    private Player Player => _world.Players[Me];
    private static RoleNormalEvent? Figure => Singleton<MainLogic>.Instance.m_MainRoleScript;

    /// <summary>One interruption. Answers with what is wrong afterwards; nothing if all is well.</summary>
    public string? Interrupt()
    {
        (string Name, Action Do)[] doings =
        [
            ("walk", Walk), ("warp", Warp), ("talk", Talk), ("fight", Fight), ("watch", Watch), ("replay", Replay), ("trade", Trade),
            ("window", OpenWindow), ("journey", Travel), ("route", Route), ("dig", Dig), ("melee", JoinMelee), ("team", Follow),
            ("team on its way", WalkBehind), ("spar", Spar), ("clicks", ClickAbout), ("cave", EnterCave), ("ride", Ride),
            ("task", GoToTask), ("gift", GiveAway), ("team in a fight", FightTogether),
        ];
        (string Name, Action Do)[] interruptions =
        [
            ("line", () => Cut(Me)), ("line in the login", CutTwice), ("server", Restart), ("switch", Switch), ("battle", Fight),
            ("another way", Walk), ("halt", Halt), ("call", JoinTeam), ("sleep", Sleep), ("there and back", LookAtOther),
            ("switch to a lost line", SwitchToLost), ("lost leader", LoseLeader), ("new login", LogInAnew),
            ("life", () => LetLive(Me)), ("life of the other role", () => LetLive(Other)), ("life without a line", LiveUnheard),
        ];
        Prepare();
        Remember();
        var doing = doings[_dice.Next(doings.Length)];
        // One trouble seldom comes alone.
        var troubles = Enumerable.Range(0, _dice.Next(1, 3)).Select(_ => interruptions[_dice.Next(interruptions.Length)]).ToList();
        Story = $"{doing.Name}, {string.Join(", ", troubles.Select(trouble => trouble.Name))}";
        // What is done in a window may be a choice that ends with it.
        _mayCompare = doing.Do != ClickAbout;
        if (_mayCompare && _dice.Next(3) == 0)
            OpenWindow();
        doing.Do();
        Pass(_dice.NextDouble() * 3);
        _hadCompany = Player.Team is { Count: > 1 };
        var me = Me;
        foreach (var trouble in troubles)
        {
            trouble.Do();
            Pass(_dice.NextDouble() * 2);
        }

        if (Me != me)
        {
            Switch();
            Story += " and back";
        }

        return Calm() ?? Check();
    }

    /// <summary>The player waits until battles are over, leaves whatever he watches or takes part in, and closes his windows.</summary>
    private string? Calm()
    {
        Pass(0.5);
        var limit = Clock.Now + LongestBattle;
        for (; Clock.Now < limit; Pass(0.5))
        {
            if (Player.Role.autoEncountFlag)
                ClientSendProtocolMsg.SendRoleUnLoopBattle(Me);
            if (State is WatchBattle || State is Battle && BattleScene.Instance.isWatchBattle)
            {
                // A recording that is over says so, with a box over the button.
                Press("btnEndWatch");
                Press("mBtn");
            }

            if (State is Gaming && !_lines.Values.Any(line => line.Mended > 0)
                && Player.Role is { status: (long)RoleStatus.NORMAL, autoEncountFlag: false }
                && !Singleton<Role>.Instance.isTransfering && !Figure!.isRoleMoving())
                break;
        }

        if (Player.Role.mapTimeLimited is { Count: > 0 } || Player.InMelee != MeleeKind.None)
        {
            _world.Walking.Travel(Player, 101, 12, 12);
            // The town fills little by little.
            Pass(15);
        }

        // A team waits for its leader, but not for ever.
        Until(60, () => !Player.IsFollowing || Player.Team![0].Online);
        // What came while the other role was shown is told once nothing covers the map any more.
        Until(10, () => Singleton<Role>.Instance.missed.Count == 0);
        Pass(0.5);
        var fault = WhatIsToldOtherwise() ?? (_mayCompare && State is Gaming ? WhatIsShownOtherwise() : null);
        _world.Teams.Leave(Player);
        if (Player.Role.hideMode != 0)
            ClientSendProtocolMsg.SendRealHideMode(0);
        Pass(4);
        var isCovered = GameUIManager.Instance.IsHasUI<UILoadingScreen>() || GameUIManager.Instance.IsHasUI<UINetMsgScreen>();
        CloseWindows();
        return State is not Gaming ? $"is left in {State?.GetType().Name} with status {Player.Role.status}, "
                + $"after {Player.Fight?.Lasted:0} s with {Player.Fight?.Below?.hp} against {Player.Fight?.Above?.hp}"
            : isCovered ? "still sees that he has to wait" : fault;
    }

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
        // Sometimes it learns only from the next login that the line was lost.
        if (_dice.Next(3) > 0)
            _world.Players[rid].Leave();
        GoOn(_world.Players[rid]);
        _world.Players[rid].Packets.Clear();
        Common.m_ThreadPoolMgr.GetGameSocketDriver(rid).ConnectException();
        line.Mended = Clock.Now + 0.2 + 3 * _dice.NextDouble();
    }

    private void CutTwice()
    {
        Cut(Me);
        Until(10, () => _lines[Me].Mended == 0);
        Pass(_dice.NextDouble() / 2);
        Cut(Me);
    }

    private void LookAtOther()
    {
        Switch();
        Pass(_dice.NextDouble());
        Switch();
    }

    private void SwitchToLost()
    {
        Cut(Other);
        Switch();
    }

    /// <summary>The player goes back to the choice of his roles, and takes the same one.</summary>
    private void LogInAnew()
    {
        var me = Me;
        if (State is not Gaming || _lines[me].Mended > 0)
            return;
        StateMachine.Instance.ChangeState<NewLoginOut>(new LoginOutParam(isLoginOutAll: false));
        Until(10, () => GameUIManager.Instance.IsHasUI<UISelectRoleScreen>());
        _world.Players[me].Leave();
        _lines[me] = new() { IsNew = true };
        GameUIManager.Instance.CloseUI<UISelectRoleScreen>();
        LocalGame.Enter(me);
        Until(10, () => State is Gaming);
    }

    private void LiveUnheard()
    {
        Cut(Me);
        LetLive(Me);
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

    private void Prepare()
    {
        _world.Wild.IsOn = false;
        foreach (var player in _world.Players.Values)
            Strengthen(player);
        foreach (var other in new[] { _world.Players[Rival], _world.Players[Idler] }.Where(other => !other.Online))
        {
            _world.Teams.Reunite(other);
            other.Online = true;
            other.Show(other.Role);
        }
    }

    /// <summary>Whoever fights does it by himself, and wins. Nor does he look for battles, whatever he has pressed.</summary>
    private static void Strengthen(Player player)
    {
        var strong = new RoleAttr
        {
            rid = player.Role.rid,
            isAuto = 1,
            autoCmd = 1,
            autoEncountFlag = false,
            hp = 9000,
            hpMax = 9000,
            physicalAttack = Strength,
        };
        player.Role.Take(strong);
        player.Send(new Role_RoleInfo.request { roleAttr = strong });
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
        NoteGains();
        // A new level, title or day counts anew how strong somebody is.
        foreach (var player in _world.Players.Values.Where(player => player.Role.physicalAttack != Strength))
            Strengthen(player);
        foreach (var (rid, line) in _lines)
        {
            var driver = Common.m_ThreadPoolMgr.GetGameSocketDriver(rid);
            if (line.Mended > 0 && Clock.Now >= line.Mended)
            {
                (line.Mended, line.IsNew) = (0, true);
                driver.Init(resetSession: true);
                LocalGame.Connect(rid);
                AccountNetManager.Reenter(rid);
            }

            if (line.Mended > 0)
                continue;
            driver.m_SendList.ForEach(sent => Send(line.Up, sent.msg));
            driver.m_SendList.Clear();
            Deliver(rid, line.Up, Clock.Now);
            while (!line.IsNew && _world.Players[rid].Packets.TryDequeue(out var packet))
                Send(line.Down, packet);
            while (line.Down.TryPeek(out var next) && next.Due <= Clock.Now)
                driver.m_RecvList.Add(line.Down.Dequeue().Packet);
        }

        foreach (var other in new[] { _world.Players[Rival], _world.Players[Idler] })
        {
            other.Packets.Clear();
            other.Fight?.Report(other);
        }

        App.Step(Frame);
    }

    private void Send(Queue<(double Due, byte[] Packet)> way, byte[] packet) =>
        way.Enqueue((Math.Max(way.LastOrDefault().Due, Clock.Now + 0.2 * _dice.NextDouble()), packet));

    private void Deliver(long rid, Queue<(double Due, byte[] Packet)> up, double now)
    {
        while (up.TryPeek(out var next) && next.Due <= now)
        {
            if (_lines[rid].IsNew)
                _world.Players[rid].Packets.Clear();
            _lines[rid].IsNew = false;
            _world.Receive(rid, up.Dequeue().Packet);
        }
    }
}
