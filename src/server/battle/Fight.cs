using static SprotoType.Battle_BattleCmdSeq.request;

namespace Server;

/// <summary>
/// One battle, and who is there. In turns: everybody who may command does so, the turn is worked out and sent, the clients show it and
/// report, and the next one begins. What happens in a turn, <see cref="Battlefield"/> says; for whom all that waits, <see cref="Waiting"/>.
/// </summary>
internal sealed class Fight(World world, long map, long kind)
{
    /// <summary>In turns. Whoever can win has won by then.</summary>
    private const int LongestUnseen = 300;

    public const long Wild = 1, Duel = 3;

    public bool IsDuel => kind == Duel;

    private readonly Battlefield _battle = new(world, map, kind == Duel);
    private Waiting Waiting => field ??= new(world, _battle, _players, _watchers);
    private Homecoming Homecoming => field ??= new(world, _battle);
    private readonly List<Player> _players = [], _watchers = [];

    public readonly long Number = ++world.Battles.LastFight;
    public bool IsOver { get; private set; }

    public string Title = "";

    /// <summary>Who has sent the players here.</summary>
    public NpcDefine? Adviser;

    /// <summary>Called when the side below has won.</summary>
    public Action? Won;

    /// <summary>Called at the end, with whether the side below has won.</summary>
    public Action<bool>? Ended;

    /// <summary>Called when somebody has run away.</summary>
    internal Action<Player>? Fled;

    /// <summary>Whose lines were lost in a duel that others fight on for them. They hear how it ends.</summary>
    internal readonly List<Player> LeftToOthers = [];

    /// <summary>How much life one side has lost.</summary>
    public long Harm(bool toBelow) =>
        Fighters.Where(f => f.IsBelow == toBelow).Sum(f => f.Attr.hpMax - Math.Clamp(f.Attr.hp, 0, f.Attr.hpMax));

    /// <summary>Who stands for either side, and how many fight besides pets.</summary>
    public RoleAttr? Above => Fighters.FirstOrDefault(f => !f.IsBelow)?.Attr;
    public RoleAttr? Below => Fighters.FirstOrDefault(f => f.IsBelow)?.Attr;
    public int People => Fighters.Count(fighter => fighter.IsPerson);

    public IReadOnlyList<Player> Players => _players;
    public IReadOnlyList<Fighter> Fighters => _battle.Fighters;
    public bool IsPlaying => Waiting.IsPlaying;
    internal double Lasted => Waiting.Lasted;

    /// <summary>By which clients ask to watch it: that of a role that fights, if there is one.</summary>
    public long NumberToWatch => _players.Count > 0 ? _players[0].Role.rid : Server.People.FirstTraveller + Number;

    /// <summary>The kinds of those above, and what the last turn has to show.</summary>
    public IEnumerable<long> Kinds => Fighters.Where(f => !f.IsBelow && f.Kind != null).Select(f => f.Kind!.ID).Distinct();
    public IReadOnlyList<BattleSequence> Steps => _battle.Steps;

    /// <summary>For those who think before they act.</summary>
    internal Battlefield Battle => _battle;

    /// <summary>Everybody who sees the battle.</summary>
    public IEnumerable<Player> Audience => _players.Concat(_watchers);
    public Recording Record { get; } = new();

    /// <summary>Nobody tells of those who have met wild pets.</summary>
    private bool IsRecorded => IsDuel || Title.Length > 0 || IsExhibition;

    public void Add(Fighter fighter)
    {
        _battle.Add(fighter);
        if (fighter is { IsCharacter: true, Player: { } player })
            _players.Add(player);
    }

    public void Start()
    {
        foreach (var player in _players)
        {
            player.Fight = this;
            player.Walk.Stop();
            player.Trade?.BreakOff();
            Pets.Rally(player);
            player.SetStatus(RoleStatus.BATTLE);
            if (player.Hears)
            {
                player.Send(new Battle_BattleInit.request { battleScene = Scene() });
                player.Send(Everybody(player));
            }

            if (_battle.WantedBy(player) is { } wanted && _battle.WhyNotCatch(player, wanted) is { } why)
                player.Send(why);
        }

        if (IsRecorded)
            Record.Begin(world.Now(), Everybody(null));
        BeginTurn();
    }

    /// <summary>For a client that has shown something else meanwhile. It shows no turn whose beginning it has missed.</summary>
    public void ShowAgain(Player player)
    {
        player.Send(new Battle_BattleInit.request { battleScene = Scene() });
        player.Send(Everybody(player));
        if (IsPlaying)
        {
            Report(player);
            return;
        }

        // Those who have gone on alone obey again.
        RolesOf(player).FindAll(own => !Waiting.FightsByItself(own)).ForEach(CommandByItself);
        player.Send(Awaited(player));
        player.Send(WhoIsReady(Present));
    }

    public void Watch(Player watcher)
    {
        _watchers.Add(watcher);
        watcher.Watched = this;
        watcher.Walk.Stop();
        watcher.SetStatus(RoleStatus.WATCH);
        Waiting.WaitForWatcher();
        ShowToWatcher(watcher);
    }

    public void ShowToWatcher(Player watcher)
    {
        var scene = Scene();
        scene.isWatch = true;
        watcher.Send(new Battle_BattleInit.request { battleScene = scene });
        watcher.Send(Everybody(null));
        watcher.Send(Expected());
        if (!IsPlaying)
            watcher.Send(WhoIsReady(Present));
        CountWatchers();
    }

    public void StopWatching(Player watcher)
    {
        if (!_watchers.Remove(watcher))
            return;
        watcher.Watched = null;
        watcher.SetStatus(RoleStatus.NORMAL);
        if (!IsOver)
            CountWatchers();
    }

    private void CountWatchers() => Tell(new Battle_BattleWatchCount.request { watchCount = _watchers.Count });

    public void Command(Player player, Battle_BattleRoleCmd.request q)
    {
        var order = new Order((BattleCmd)q.cmdType, q.cmdTarget, q.cmdArg ?? "", q.cmdArgEx ?? "");
        if (IsPlaying || IsOver || _battle.Command(player, isPet: q.roleType == (long)RoleType.PET, order) is not { } fighter)
            return;
        TellWhoIsReady([fighter]);
        if (_battle.HasAllOrders)
            PlayTurn();
        else
            Waiting.WaitForTheRest();
    }

    /// <summary>A client has shown the turn.</summary>
    public void Report(Player player)
    {
        if (!IsPlaying || IsOver)
            return;
        Waiting.Report(player);
        EndTurnOnceSeen();
    }

    private void EndTurnOnceSeen()
    {
        if (IsPlaying && Waiting.Left <= 0)
            EndTurn();
    }

    public void Pass(double seconds)
    {
        Waiting.Pass(seconds);
        if (IsOver || Waiting.Left > 0)
            return;
        foreach (var silent in Waiting.MissTheSilent())
        {
            Homecoming.TakeStock(silent);
            _battle.CommandByItself(silent);
        }

        if (IsPlaying)
        {
            EndTurn();
            return;
        }

        // Nobody is late whose opponents have all gone: the battle has ended before his time did.
        var late = _players.FindAll(player => _battle.IsWon == null && Fighters.Any(f => f.Player == player && f.AwaitsOrder));
        late.ForEach(player => Battles.LetGo(player, _players.Except(late).Except(RolesOf(player)).Any(Waiting.IsShown)));
        PlayTurn();
    }

    /// <summary>A player has gone: the others fight on without it.</summary>
    public void Abandon(Player player)
    {
        Homecoming.HandOver(player);
        Homecoming.Keep(player);
        (player.Fight, player.IsLeftBehind) = (null, false);
        player.SetStatus(RoleStatus.NORMAL);
        _players.Remove(player);
        Waiting.Forget(player);
        TellWhoIsReady(_battle.Dismiss(player));
        if (IsDuel)
            Tell(Topic.Tell(TextId.LeftTheDuel, player.Role.name ?? ""));
        if (IsDeserted)
            Finish(isWon: _battle.IsWon == true);
        else
            WaitForTheRest();
    }

    /// <summary>The line of a player is lost: his role goes on by itself, and nobody waits until he has seen a turn.</summary>
    public void GoOnWithout(Player player)
    {
        player.IsLeftBehind = true;
        Homecoming.TakeStock(player);
        GoOnAlone(player);
        WaitForTheRest();
    }

    internal void WaitForTheRest()
    {
        Waiting.WaitForTheRest();
        EndTurnOnceSeen();
    }

    /// <summary>Something went wrong, and everybody returns to the map.</summary>
    public void BreakOff()
    {
        Close();
        TellThoseWhoLeft(_ => TextId.DuelUndecided);
        foreach (var player in _players)
        {
            (player.Fight, player.IsLeftBehind) = (null, false);
            player.Send(new Battle_ServerClose.request());
            player.SetStatus(RoleStatus.NORMAL);
        }

        SendWatchersHome(new Battle_BattleWatchInterrupt.request());
    }

    private void SendWatchersHome(params SprotoTypeBase[] last)
    {
        foreach (var watcher in _watchers.ToList())
        {
            StopWatching(watcher);
            Array.ForEach(last, watcher.Send);
        }
    }

    /// <summary>Whoever is there has chosen not to see it. Only wild pets that one meets wait with the next fight as long as this one would
    /// have lasted; masters and caves don't.</summary>
    internal bool IsSkipped => !IsRecorded && Ended == null && _watchers.Count == 0 && _players.Exists(player => player.Hears)
        && !_players.Exists(Waiting.HasClient);

    /// <summary>Nobody is left of those whose battle it was.</summary>
    private bool IsDeserted => _players.Count == 0 && !IsExhibition;
    private bool IsExhibition => Fighters.All(f => f.Player == null);
    private IEnumerable<Fighter> Present => Fighters.Where(f => !f.IsGone);

    private void BeginTurn()
    {
        Waiting.AwaitCommands();
        foreach (var player in _players)
        {
            player.Send(Awaited(player));
            if (Waiting.FightsByItself(player))
                _battle.CommandByItself(player);
        }

        // Clients await everybody after a turn, also those who have fallen in it.
        TellWhoIsReady(Present);
        Waiting.WaitForTheRest();
        _watchers.ForEach(w => w.Send(Expected()));
    }

    /// <summary>How long watchers wait for the next turn at most.</summary>
    private Battle_BattleCmdBegin.request Expected() =>
        new() { cmdTimeOut = world.Now() + (long)Math.Min(Waiting.Left, Waiting.ForCommands), turn = _battle.Turn };

    /// <summary>Which commands of a player are still to come, and until when.</summary>
    private Battle_BattleCmdBegin.request Awaited(Player player)
    {
        var awaited = Fighters.Where(f => f.Player == player && f.AwaitsOrder && !Waiting.FightsByItself(player)).ToList();
        return new()
        {
            cmdTimeOut = world.Now() + (long)Math.Max(0, Waiting.Left - Waiting.Grace),
            canRoleSend = awaited.Exists(f => f.IsCharacter),
            canPetSend = awaited.Exists(f => !f.IsCharacter),
            turn = _battle.Turn,
        };
    }

    /// <summary>Commands a role and its pet, if it fights by itself now; otherwise the player does that again, in this turn already unless
    /// it is being shown.</summary>
    public void CommandByItself(Player player)
    {
        if (Waiting.FightsByItself(player))
            GoOnAlone(player);
        else if (!IsPlaying && _battle.AwaitAgain(player) is { Count: > 0 } awaited)
        {
            Waiting.AwaitCommandsAgain();
            TellWhoIsReady(awaited);
            player.Send(Awaited(player));
        }
    }

    public void GoOnAlone(Player player)
    {
        var ready = _battle.CommandByItself(player);
        if (IsPlaying || ready.Count == 0)
            return;
        TellWhoIsReady(ready);
        Waiting.WaitForTheRest();
    }

    private void TellWhoIsReady(IEnumerable<Fighter> fighters) => Tell(WhoIsReady(fighters));

    private Battle_BattleRoleInfo.request WhoIsReady(IEnumerable<Fighter> fighters) => new()
    {
        battleRoleInfo = fighters.ToDictionary(f => f.Place,
            f => new BattleRoleInfo { rolePos = f.Place, readyStatus = f.AwaitsOrder ? 2 : 1 }),
    };

    /// <summary>The player, or a pet of his, is called otherwise from now on.</summary>
    public void TellOfNames(Player player) => Tell(new Battle_BattleRoleInfo.request
    {
        battleRoleInfo = Fighters.Where(f => f.Player == player && f is { IsGone: false, IsNew: false })
            .ToDictionary(f => f.Place, f => f.Follow().Change()),
    });

    private void PlayTurn()
    {
        _battle.WorkOut();
        Waiting.AwaitPlayback();
        foreach (var (player, why) in _battle.Refused)
            player.Send(why);
        if (IsRecorded || !IsSkipped && Audience.Any(player => player.Hears))
            ShowTurn();
        foreach (var fighter in Fighters.Where(f => f is { Pet: not null, IsGone: false } && f.Pet.battleHp > 0 != f.Attr.hp > 0))
        {
            fighter.KeepReadiness();
            Pets.TellReadiness(fighter.Player!, [fighter.Pet!]);
        }

        foreach (var fled in _players.Where(p => Fighters.Any(f => f.Player == p && f.IsCharacter && f.IsGone)).ToList())
        {
            _players.Remove(fled);
            (fled.Fight, fled.FledFrom) = (null, this);
            Homecoming.Flee(fled);
            Fled?.Invoke(fled);
        }

        Waiting.WaitForTheRest();
    }

    private void ShowTurn()
    {
        var turn = new Battle_BattleCmdSeq.request
        {
            battleSeq = _battle.Steps,
            battleScene = Scene(),
            playTimeOut = world.Now() + Waiting.LongestShown,
        };
        Tell(turn);
        var known = Fighters.Where(f => f is { IsGone: false, IsNew: false }).ToDictionary(f => f.Place, f => f.Change());
        if (IsRecorded)
            Record.Add(turn, [.. known.Values]);
        Tell(new Battle_BattleRoleInfo.request { battleRoleInfo = known });
    }

    private void EndTurn()
    {
        _players.ForEach(Homecoming.HandOver);
        if (IsDeserted || _battle.IsWon != null)
            Finish(isWon: _battle.IsWon == true);
        else if (_battle.Turn >= LongestUnseen && !_players.Exists(Waiting.IsShown))
            EndUndecided();
        else
        {
            _battle.BeginTurn();
            BeginTurn();
        }
    }

    /// <summary>Roles that only guard themselves would fight for ever, and nobody is there to tell them otherwise. What follows from a duel
    /// has to follow.</summary>
    private void EndUndecided()
    {
        if (IsDuel && Ended == null)
            Decide();
        else
            Finish(isWon: IsDuel && Harm(toBelow: false) > Harm(toBelow: true));
    }

    /// <summary>No time is left: those win who have done more harm. Where nobody has done any, nobody wins.</summary>
    public void Decide()
    {
        var lead = Harm(toBelow: false) - Harm(toBelow: true);
        if (lead == 0)
            BreakOff();
        else
            Finish(isWon: lead > 0);
    }

    public bool IsBelow(Player player) => Fighters.Any(f => f.Player == player && f.IsBelow);

    /// <summary>None while both sides fight on.</summary>
    internal bool? HasWon(Player player) => _battle.IsWon == null ? null : _battle.IsWon == IsBelow(player);

    /// <summary>Nobody finds it any more who wants to watch it.</summary>
    private void Close()
    {
        IsOver = true;
        world.Battles.Fights.Remove(this);
    }

    private void Finish(bool isWon)
    {
        Close();
        foreach (var player in _players.ToList())
        {
            player.Fight = null;
            Homecoming.Return(player, hasWon: isWon == IsBelow(player), Adviser);
        }

        TellThoseWhoLeft(player => isWon == IsBelow(player) ? TextId.BattleWon : TextId.DuelLost);
        if (isWon && _players.Count > 0)
            Won?.Invoke();
        Ended?.Invoke(isWon);
        foreach (var player in _players)
        {
            if (isWon && IsBelow(player))
                Homecoming.TellOfSpoils(player);
            player.IsLeftBehind = false;
        }

        // Without anybody left to fight there is no end to be shown.
        if (IsDeserted)
            SendWatchersHome(new Battle_BattleWatchInterrupt.request());
        else
            SendWatchersHome(new Battle_BattleEnd.request { win = (long)EBattleEnd.Win },
                Fighters.FirstOrDefault(f => f.IsBelow == isWon && f is { IsPerson: true, IsGone: false })?.Attr.name is { } winner
                    ? Topic.Tell(TextId.DuelIsWonBy, winner) : Topic.Tell(TextId.WildPetsWon, _players.FirstOrDefault()?.Role.name ?? ""));

        if (!IsRecorded)
            return;
        Record.End(Fighters, _battle.Turn, isWon, Title);
        Record.IsDuel = kind == Duel;
        world.Recordings.Keep(Record);
    }

    private void TellThoseWhoLeft(Func<Player, TextId> end)
    {
        foreach (var player in LeftToOthers)
        {
            var told = Topic.Tell(end(player));
            if (player.Hears)
                player.Send(told);
            else
                player.TellLater(told);
        }
    }

    private void Tell(SprotoTypeBase message) => Audience.ToList().ForEach(player => player.Send(message));

    private BattleSceneInfo Scene()
    {
        var scene = _battle.Covers.All;
        scene.mode = IsPlaying ? 2 : 3;
        scene.turn = _battle.Turn;
        scene.battleIndex = Number;
        scene.battleType = kind;
        scene.battleMap = map;
        scene.cmdTimeOut = world.Now() + (IsPlaying ? 0 : Waiting.ForCommands);
        return scene;
    }

    /// <summary>A player commands all of his roles here, whichever is shown to him.</summary>
    internal List<Player> RolesOf(Player player) => [.. world.Roles.Of(player).Where(_players.Contains)];

    private Battle_BattleRoleInfo.request Everybody(Player? player)
    {
        var own = player == null ? [] : RolesOf(player);
        return new() { battleRoleInfo = Present.ToDictionary(f => f.Place, f => f.Record(f.Player != null && own.Contains(f.Player))) };
    }
}
