namespace Server;

/// <summary>
/// The players of one battle, and whom it waits for. In turns: everybody who may command does so, the turn is worked out and sent, the
/// clients show it and report, and the next one begins. Nobody is waited for longer than a while.
/// </summary>
internal sealed class Fight(World world, long map, long kind)
{
    /// <summary>In turns. Whoever can win has won by then.</summary>
    private const int LongestUnseen = 300;

    public const long Wild = 1, Duel = 3;

    public bool IsDuel => kind == Duel;

    /// <summary>How long those wait who fight by themselves.</summary>
    private double AutoPause => Math.Max(1, world.Tables.GetConfig().AutoCountTime);

    private readonly Battlefield _field = new(world, map, kind == Duel);
    private readonly TurnClock _clock = new();
    private readonly List<Player> _players = [], _watchers = [];

    /// <summary>Whose clients still show the turn; also those who get away in it, and see it up to there.</summary>
    private List<Player> _showing = [];

    /// <summary>The last one that each player has caught himself: he sees it once the battle is over.</summary>
    private readonly Dictionary<Player, PetInfo> _prey = [];
    private readonly Dictionary<Player, (double HeardAt, Spoils Had)> _stocks = [];

    public readonly long Number = ++world.Battles.LastFight;
    public bool IsOver { get; private set; }

    /// <summary>Clients still show the last turn.</summary>
    public bool IsPlaying { get; private set; }

    public string Title = "";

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
    public RoleAttr? Above => Fighters.Find(f => !f.IsBelow)?.Attr;
    public RoleAttr? Below => Fighters.Find(f => f.IsBelow)?.Attr;
    public int People => Fighters.Count(fighter => fighter.IsPerson);

    public IReadOnlyList<Player> Players => _players;
    public List<Fighter> Fighters => _field.Fighters;
    internal double Lasted => _clock.Lasted;

    /// <summary>By which clients ask to watch it: that of a role that fights, if there is one.</summary>
    public long NumberToWatch => _players.Count > 0 ? _players[0].Role.rid : Server.People.FirstTraveller + Number;

    /// <summary>The kinds of those above, and how much the last turn has to show.</summary>
    public IEnumerable<long> Kinds => Fighters.Where(f => !f.IsBelow && f.Kind != null).Select(f => f.Kind!.ID).Distinct();
    public int Steps => _field.Steps.Count;

    /// <summary>Everybody who sees the battle.</summary>
    public IEnumerable<Player> Audience => _players.Concat(_watchers);
    public Recording Record { get; } = new();

    /// <summary>Nobody tells of those who have met wild pets.</summary>
    private bool IsRecorded => IsDuel || Title.Length > 0 || IsExhibition;

    public void Add(Fighter fighter)
    {
        _field.Add(fighter);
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
            SetStatus(player, RoleStatus.BATTLE);
            if (player.Hears)
            {
                player.Send(new Battle_BattleInit.request { battleScene = Scene() });
                player.Send(Everybody(player));
            }

            if (!world.Catching.HasRoom(player) && _field.WantedBy(player) is { } wanted)
                player.Send(Topic.Tell(TextId.NoRoomToCatch, wanted.Kind!.Name));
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
        RolesOf(player).FindAll(own => !FightsByItself(own)).ForEach(AwaitAgain);
        player.Send(Awaited(player));
        player.Send(WhoIsReady(Present));
    }

    public void Watch(Player watcher)
    {
        _watchers.Add(watcher);
        watcher.Watched = this;
        watcher.Walk.Stop();
        SetStatus(watcher, RoleStatus.WATCH);
        // Nobody has seen this turn from its beginning, so the next one follows at once.
        if (IsPlaying && _watchers.Count == 1 && !_players.Exists(IsShown))
            _clock.WaitAtMost(AutoPause);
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
        SetStatus(watcher, RoleStatus.NORMAL);
        if (!IsOver)
            CountWatchers();
    }

    private void CountWatchers() => Tell(new Battle_BattleWatchCount.request { watchCount = _watchers.Count });

    /// <summary>Pets strike, guard and cast; the rest is for those who lead them.</summary>
    internal static bool Obeys(bool isPet, long command) =>
        command is (long)BattleCmd.STANDBY or (long)BattleCmd.ATTACK or (long)BattleCmd.DEFENSE or (long)BattleCmd.MAGIC
        || !isPet && command
            is (long)BattleCmd.ITEM or (long)BattleCmd.CALL or (long)BattleCmd.ESCAPE or (long)BattleCmd.CAPTURE or (long)BattleCmd.EQUIP;

    public void Command(Player player, Battle_BattleRoleCmd.request q)
    {
        var isPet = q.roleType == (long)RoleType.PET;
        if (IsPlaying || IsOver || !Obeys(isPet, q.cmdType)
            || _field.Own(player, isCharacter: !isPet) is not { } fighter)
            return;
        fighter.Order = new((BattleCmd)q.cmdType, q.cmdTarget, q.cmdArg ?? "", q.cmdArgEx ?? "");
        if (fighter.Order.Command == BattleCmd.ATTACK || fighter.Order.Command == BattleCmd.MAGIC
            && _field.MagicOf(fighter.Order) is { Helps: false })
            (player.LastOrder, player.LastOrderOfPet) = isPet ? (player.LastOrder, fighter.Order) : (fighter.Order, player.LastOrderOfPet);
        TellWhoIsReady([fighter]);
        if (Commanded.All(f => f.Order != null))
            PlayTurn();
    }

    /// <summary>A client has shown the turn.</summary>
    public void Report(Player player)
    {
        if (!IsPlaying || IsOver)
            return;
        _showing.Remove(player);
        _clock.AwaitTheSlow();
        EndTurnOnceSeen();
    }

    /// <summary>Those who have shown a turn hear whom they wait for.</summary>
    private void TellOfWait()
    {
        var slower = string.Join('、', _players.Where(player => _showing.Contains(player) && IsShown(player))
            .Select(player => player.Role.name));
        if (slower.Length > 0)
            Player.Send(_players.Except(_showing), Topic.Tell(TextId.WaitingForSlower, slower));
    }

    /// <summary>Clients may say at once that they have shown it all. Nobody waits for those who don't watch their battles.</summary>
    private void EndTurnOnceSeen()
    {
        if (_showing.Exists(IsShown))
            return;
        if (_clock.UntilShown > 0)
            _clock.WaitAtMost(_clock.UntilShown);
        else
            EndTurn();
    }

    public void Pass(double seconds)
    {
        if (_clock.Pass(seconds) && IsPlaying)
            TellOfWait();
        if (IsOver || _clock.Left > 0)
            return;
        MissTheSilent();
        if (IsPlaying)
            EndTurn();
        else
            PlayTurn();
    }

    /// <summary>A line may be dead without a word. Whoever has let all the time go by and gives no sign of life isn't waited for again
    /// until he does; one who thinks has a client that speaks for him.</summary>
    private void MissTheSilent()
    {
        foreach (var player in _players.Where(player => IsShown(player) && world.Age - player.HeardAt >= Player.LongestPause).ToList())
        {
            player.MissedSince = player.HeardAt;
            TakeStock(player);
            GiveOrders(player);
        }
    }

    /// <summary>A player has gone: the others fight on without it.</summary>
    public void Abandon(Player player)
    {
        HandOver(player);
        Keep(player);
        (player.Fight, player.IsLeftBehind) = (null, false);
        SetStatus(player, RoleStatus.NORMAL);
        _players.Remove(player);
        _showing.Remove(player);
        TellWhoIsReady(_field.Dismiss(player));
        if (IsDuel)
            Tell(Topic.Tell(TextId.LeftTheDuel, player.Role.name ?? ""));
        if (_players.Count == 0 && !IsExhibition)
            Finish(isWon: _field.IsWon == true);
        else
            WaitForTheRest();
    }

    /// <summary>The line of a player is lost: his role goes on by itself, and nobody waits until he has seen a turn.</summary>
    public void GoOnWithout(Player player)
    {
        player.IsLeftBehind = true;
        TakeStock(player);
        GoOnAlone(player);
        WaitForTheRest();
    }

    /// <summary>One less has to command, or sees the turn that is being shown.</summary>
    private void WaitForTheRest()
    {
        if (!IsPlaying && (Commanded.All(f => f.Order != null) || _field.IsWon != null))
            _clock.WaitAtMost(AutoPause);
        else if (IsPlaying && _players.Exists(IsShown))
            EndTurnOnceSeen();
        else if (IsPlaying)
            _clock.WaitAtMost(WaitUnseen);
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
            SetStatus(player, RoleStatus.NORMAL);
        }

        foreach (var watcher in _watchers.ToList())
        {
            StopWatching(watcher);
            watcher.Send(new Battle_BattleWatchInterrupt.request());
        }
    }

    private Tactics Tactics => new(world, _field);

    /// <summary>Who has told somebody to run away or to catch a pet needs no more than that.</summary>
    private bool FightsByItself(Player player) =>
        player.Role.isAuto >= 1 || !IsShown(player) || Tactics.Flees(player) || _field.PreyOf(player) != null;

    internal static bool IsShown(Player player) => !player.IsMissed && HasClient(player);

    private static bool HasClient(Player player) => player is { Online: true, Role: { fastBattleFlg: false, isAfk: false } };

    private bool IsExhibition => Fighters.TrueForAll(f => f.Player == null);
    private IEnumerable<Fighter> Present => Fighters.Where(f => !f.IsGone);
    private IEnumerable<Fighter> Commanded => Fighters.Where(f => f is { Player: not null, IsUp: true });
    private List<Fighter> WithoutOrder(Player player) => [.. Commanded.Where(f => f.Player == player && f.Order == null)];

    private void BeginTurn()
    {
        IsPlaying = false;
        _clock.AwaitCommands();
        foreach (var player in _players)
        {
            player.Send(Awaited(player));
            if (FightsByItself(player))
                GiveOrders(player);
        }

        // Clients await everybody after a turn, also those who have fallen in it.
        TellWhoIsReady(Present);
        WaitForTheRest();
        _watchers.ForEach(w => w.Send(Expected()));
    }

    /// <summary>How long watchers wait for the next turn at most.</summary>
    private Battle_BattleCmdBegin.request Expected() =>
        new() { cmdTimeOut = world.Now() + (long)Math.Min(_clock.Left, TurnClock.ForCommands), turn = _field.Turn };

    /// <summary>Which commands of a player are still to come, and until when.</summary>
    private Battle_BattleCmdBegin.request Awaited(Player player)
    {
        var awaited = FightsByItself(player) ? [] : WithoutOrder(player);
        return new()
        {
            cmdTimeOut = world.Now() + (long)Math.Max(0, _clock.Left - TurnClock.Grace),
            canRoleSend = awaited.Exists(f => f.IsCharacter),
            canPetSend = awaited.Exists(f => !f.IsCharacter),
            turn = _field.Turn,
        };
    }

    /// <summary>Commands a role and its pet, if it fights by itself now; otherwise the player does that again.</summary>
    public void CommandByItself(Player player)
    {
        if (FightsByItself(player))
            GoOnAlone(player);
        else
            AwaitAgain(player);
    }

    public void GoOnAlone(Player player)
    {
        var ready = GiveOrders(player);
        if (IsPlaying || ready.Count == 0)
            return;
        TellWhoIsReady(ready);
        WaitForTheRest();
    }

    /// <summary>In place of the player. Returns those who had none yet.</summary>
    private List<Fighter> GiveOrders(Player player)
    {
        var awaited = WithoutOrder(player);
        awaited.ForEach(f => f.Order = Tactics.OrderFor(f));
        return awaited;
    }

    /// <summary>In this turn already, unless it is being shown.</summary>
    private void AwaitAgain(Player player)
    {
        var own = Commanded.Where(f => f.Player == player && f.Order is { IsByItself: true }).ToList();
        if (IsPlaying || own.Count == 0)
            return;
        own.ForEach(f => f.Order = null);
        _clock.AwaitCommandsAgain();
        TellWhoIsReady(own);
        player.Send(Awaited(player));
    }

    private void TellWhoIsReady(IEnumerable<Fighter> fighters) => Tell(WhoIsReady(fighters));

    private Battle_BattleRoleInfo.request WhoIsReady(IEnumerable<Fighter> fighters) => new()
    {
        battleRoleInfo = fighters.ToDictionary(f => f.Place,
            f => new BattleRoleInfo { rolePos = f.Place, readyStatus = Commanded.Contains(f) && f.Order == null ? 2 : 1 }),
    };

    /// <summary>The player, or a pet of his, is called otherwise from now on.</summary>
    public void TellOfNames(Player player) => Tell(new Battle_BattleRoleInfo.request
    {
        battleRoleInfo = Fighters.Where(f => f.Player == player && f is { IsGone: false, IsNew: false })
            .ToDictionary(f => f.Place, f => f.Follow().Change()),
    });

    private void PlayTurn()
    {
        IsPlaying = true;
        _showing = [.. _players];
        _field.WorkOut(Tactics.OrderFor);
        _clock.Show(_field.Steps);
        if (IsRecorded || Audience.Any(player => player.Hears))
            ShowTurn();
        foreach (var fighter in Fighters.Where(f => f is { Pet: not null, IsGone: false } && f.Pet.battleHp > 0 != f.Attr.hp > 0))
        {
            fighter.KeepReadiness();
            Pets.TellReadiness(fighter.Player!, [fighter.Pet!]);
        }

        foreach (var fled in _players.Where(p => Fighters.Exists(f => f.Player == p && f.IsCharacter && f.IsGone)).ToList())
            LetGo(fled);
        _clock.Left = _players.Exists(IsShown) ? TurnClock.LongestShown : WaitUnseen;
    }

    /// <summary>How long a turn takes that none of those sees who fight.</summary>
    private double WaitUnseen => _players.Count > 0 && _watchers.Count == 0 ? 1 : 2 + TurnClock.ShownPerStep * _field.Steps.Count;

    private void ShowTurn()
    {
        var turn = new Battle_BattleCmdSeq.request
        {
            battleSeq = _field.Steps,
            battleScene = Scene(),
            playTimeOut = world.Now() + TurnClock.LongestShown,
        };
        Tell(turn);
        var known = Fighters.Where(f => f is { IsGone: false, IsNew: false }).ToDictionary(f => f.Place, f => f.Change());
        if (IsRecorded)
            Record.Add(turn, [.. known.Values]);
        Tell(new Battle_BattleRoleInfo.request { battleRoleInfo = known });
    }

    /// <summary>A pet comes into the bag when its capture has been shown.</summary>
    private void HandOver(Player player)
    {
        foreach (var (_, pet, isByHand) in _field.Caught.Where(c => c.By == player).ToList())
        {
            if (world.Catching.Bring(player, pet.Kind!, pet.Attr.level) is { } prey)
            {
                _stocks.GetValueOrDefault(player).Had?.Know(prey);
                if (isByHand)
                    _prey[player] = prey;
            }

            world.Tasks.CountBeaten(player, [pet]);
            world.Days.Achieve(player, Feat.Catches);
        }

        _field.Caught.RemoveAll(c => c.By == player);
    }

    private void EndTurn()
    {
        _players.ForEach(HandOver);
        if (_players.Count == 0 && !IsExhibition || _field.IsWon != null)
            Finish(isWon: _field.IsWon == true);
        else if (_field.Turn >= LongestUnseen && !_players.Exists(IsShown))
            EndUndecided();
        else
        {
            _field.BeginTurn();
            BeginTurn();
        }
    }

    /// <summary>Its client shows how it runs away, and returns to the map by itself; without one it is there at once.</summary>
    private void LetGo(Player player)
    {
        _players.Remove(player);
        (player.Fight, player.FledFrom) = (null, this);
        player.IsFleeing = HasClient(player);
        Keep(player);
        if (!player.IsFleeing)
            SetStatus(player, RoleStatus.NORMAL);
        if (!IsDuel && !IsShown(player))
            player.Note(Topic.Tell(Tactics.Flees(player) ? TextId.HelperFledWithoutYou : TextId.FledWithoutYou));
        player.IsLeftBehind = false;
        player.Send(new Battle_BattleEnd.request { win = (long)EBattleEnd.Escape });
        // What comes of it he reads once he has seen himself get away.
        player.AfterFlight = IsDuel ? Topic.Tell(TextId.DuelLost) : _prey.TryGetValue(player, out var prey) ? Pets.Presented(prey) : null;
        if (!player.IsFleeing)
            player.TellAfterFlight();
        Fled?.Invoke(player);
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

    public bool IsBelow(Player player) => Fighters.Exists(f => f.Player == player && f.IsBelow);

    /// <summary>None while both sides fight on.</summary>
    internal bool? HasWon(Player player) => _field.IsWon == null ? null : _field.IsWon == IsBelow(player);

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
            var hasWon = isWon == IsBelow(player);
            TakeStock(player);
            player.Fight = null;
            Keep(player);
            var reward = hasWon && !IsDuel
                ? world.Battles.Reward(player, Fighters.Where(f => f is { IsBelow: false, Kind: not null, Attr.hp: <= 0 }).ToList(),
                    Fighters) : null;
            if (!IsDuel)
                world.Battles.Recover(player, hasWon);
            var defeat = IsDuel || hasWon ? null : world.Battles.LoseStones(player, wantsCompanions: Title.Length > 0
                && Fighters.TrueForAll(f => !f.IsBelow || f.Player == player));
            SetStatus(player, RoleStatus.NORMAL);
            player.Send(new Battle_BattleEnd.request { win = (long)(hasWon ? EBattleEnd.Win : EBattleEnd.Lose), battleReward = reward });
            if (_prey.TryGetValue(player, out var prey))
                Pets.Present(player, prey);
            if (IsDuel)
                player.Send(Topic.Tell(hasWon ? TextId.BattleWon : TextId.DuelLost));
            else if (defeat != null)
                player.Send(defeat);
        }

        TellThoseWhoLeft(player => isWon == IsBelow(player) ? TextId.BattleWon : TextId.DuelLost);
        if (isWon && _players.Count > 0)
            Won?.Invoke();
        Ended?.Invoke(isWon);
        foreach (var player in _players)
        {
            if (!IsDuel && isWon && IsBelow(player) && !player.IsAlone)
                _stocks[player].Had.Tell().ToList().ForEach(player.Note);
            player.IsLeftBehind = false;
        }

        foreach (var watcher in _watchers.ToList())
        {
            StopWatching(watcher);
            // Without anybody left to fight there is no end to be shown.
            watcher.Send(_players.Count == 0 && !IsExhibition ? new Battle_BattleWatchInterrupt.request()
                : new Battle_BattleEnd.request { win = (long)EBattleEnd.Win });
            if (_players.Count > 0 || IsExhibition)
                watcher.Send(Fighters.Find(f => f.IsBelow == isWon && f is { IsPerson: true, IsGone: false })?.Attr.name is { } winner
                    ? Topic.Tell(TextId.DuelIsWonBy, winner) : Topic.Tell(TextId.WildPetsWon, _players[0].Role.name ?? ""));
        }

        if (!IsRecorded)
            return;
        Record.End(Fighters, _field.Turn, isWon, Title);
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

    /// <summary>What his role has as he is heard for the last time. The rest he reads when he is back.</summary>
    private void TakeStock(Player player)
    {
        if (!player.IsAlone && (!_stocks.TryGetValue(player, out var stock) || stock.HeardAt < player.HeardAt))
            _stocks[player] = (player.HeardAt, new(player));
    }

    private void Keep(Player player)
    {
        var own = Fighters.FindAll(f => f.Player == player);
        own.ForEach(f => f.Keep());
        foreach (var pet in player.Pets.Values.Where(pet => own.Exists(f => f.Pet == pet || f.Ridden == pet)).ToList())
            Pets.Tell(player, pet);
    }

    private void Tell(SprotoTypeBase message) => Audience.ToList().ForEach(player => player.Send(message));

    private BattleSceneInfo Scene()
    {
        var scene = _field.Covers.All;
        scene.mode = IsPlaying ? 2 : 3;
        scene.turn = _field.Turn;
        scene.battleIndex = Number;
        scene.battleType = kind;
        scene.battleMap = map;
        scene.cmdTimeOut = world.Now() + (IsPlaying ? 0 : TurnClock.ForCommands);
        return scene;
    }

    /// <summary>A player commands all of his roles here, whichever is shown to him.</summary>
    internal List<Player> RolesOf(Player player) => [.. world.Roles.Of(player).Where(_players.Contains)];

    private Battle_BattleRoleInfo.request Everybody(Player? player)
    {
        var own = player == null ? [] : RolesOf(player);
        return new() { battleRoleInfo = Present.ToDictionary(f => f.Place, f => f.Record(f.Player != null && own.Contains(f.Player))) };
    }

    private static void SetStatus(Player player, RoleStatus status)
    {
        var role = player.Role;
        role.status = (long)status;
        // Its own client may be a step ahead, or one behind.
        player.TellSelf(new()
        {
            status = role.status,
            hp = role.hp,
            mp = role.mp,
            stone = role.stone,
            nowPos = role.nowPos,
            targetPos = role.nowPos,
        });
        player.Show(new() { rid = role.rid, status = role.status, nowPos = role.nowPos, targetPos = role.nowPos });
    }
}
