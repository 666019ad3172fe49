namespace Server;

/// <summary>The rules of waiting: for whom, and how many seconds. First players say what is to be done, then their clients show what has
/// come of it.</summary>
internal sealed class Waiting(World world, Battlefield battle, IReadOnlyList<Player> players, IReadOnlyList<Player> watchers)
{
    /// <summary>Players see <see cref="Grace"/> less: their commands take a while to come.</summary>
    public const int ForCommands = 30, Grace = 3, LongestShown = 120;

    private const int ShownPerStep = 3, ShownPerSpell = 5;

    /// <summary>No client shows a step in less than a second, and nobody waits much longer than those who look elsewhere do.</summary>
    private const int LeastShown = 5;

    /// <summary>How much longer than those who show a turn slowly somebody is waited for, and when the others hear of it.</summary>
    private const int Patience = 10, WithoutWord = 6;

    private double _commandsUntil, _shownAt, _slowlyShownAt;
    private double? _wordAt;

    /// <summary>Whose clients still show the turn; also those who get away in it, and see it up to there.</summary>
    private List<Player> _showing = [];

    /// <summary>Clients still show the last turn.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Since the battle began.</summary>
    public double Lasted { get; private set; }

    /// <summary>Until the battle goes on, whoever is still missing.</summary>
    public double Left { get; private set; }

    /// <summary>How long those wait who fight by themselves.</summary>
    private double AutoPause => Math.Max(1, world.Tables.GetConfig().AutoCountTime);

    /// <summary>Nobody waits for those who don't watch their battles.</summary>
    public static bool IsShown(Player player) => !player.IsMissed && HasClient(player);

    public static bool HasClient(Player player) => player is { Online: true, Role: { fastBattleFlg: false, isAfk: false } }
        && ((player.Fight ?? player.FledFrom) is not { } fight || fight != player.Overlooked);

    /// <summary>Nor for their commands. Who has told his role to run away or to catch a pet needs no more than that.</summary>
    public bool FightsByItself(Player player) =>
        player.Role.isAuto >= 1 || !IsShown(player) || battle.Tactics.Flees(player) || battle.PreyOf(player) != null;

    public void AwaitCommands()
    {
        (IsPlaying, Left) = (false, ForCommands + Grace);
        _commandsUntil = Lasted + Left;
    }

    public void AwaitCommandsAgain() => Left = _commandsUntil - Lasted;

    public void AwaitPlayback()
    {
        (IsPlaying, Left) = (true, LongestShown);
        (_showing, _wordAt) = ([.. players], null);
        _shownAt = Lasted + Math.Min(LeastShown, battle.Steps.Count);
        _slowlyShownAt = Lasted
            + battle.Steps.Sum(step => step.skillInfo!.skillType == (long)BattleCmd.MAGIC ? ShownPerSpell : ShownPerStep);
    }

    /// <summary>A client has shown the turn: the slow ones get some time more.</summary>
    public void Report(Player player)
    {
        _showing.Remove(player);
        _wordAt ??= Lasted + WithoutWord;
        WaitAtMost(Math.Max(0, _slowlyShownAt - Lasted) + Patience);
        EndOnceSeen();
    }

    public void Forget(Player player) => _showing.Remove(player);

    /// <summary>One less is awaited: he has commanded, has gone, or no longer sees the turn that is being shown.</summary>
    public void WaitForTheRest()
    {
        if (!IsPlaying && (battle.HasAllOrders || battle.IsWon != null))
            WaitAtMost(AutoPause);
        else if (IsPlaying && players.Any(IsShown))
            EndOnceSeen();
        else if (IsPlaying)                                                // none of those sees it who fight
            WaitAtMost(players.Count > 0 && watchers.Count == 0 ? 1 : 2 + ShownPerStep * battle.Steps.Count);
    }

    /// <summary>Somebody has begun to watch. If nobody else has seen this turn from its beginning, the next one follows at once.</summary>
    public void WaitForWatcher()
    {
        if (IsPlaying && watchers.Count == 1 && !players.Any(IsShown))
            WaitAtMost(AutoPause);
    }

    /// <summary>Clients may say at once that they have shown it all.</summary>
    private void EndOnceSeen()
    {
        if (!_showing.Exists(IsShown))
            WaitAtMost(_shownAt - Lasted);
    }

    private void WaitAtMost(double seconds) => Left = Math.Min(Left, seconds);

    public void Pass(double seconds)
    {
        var before = Lasted;
        (Lasted, Left) = (Lasted + seconds, Left - seconds);
        if (IsPlaying && before < _wordAt && _wordAt <= Lasted)
            TellOfWait();
    }

    /// <summary>Those who have shown a turn hear whom they wait for.</summary>
    private void TellOfWait()
    {
        var slower = string.Join('、', players.Intersect(_showing).Where(IsShown).Select(player => player.Role.name));
        if (slower.Length > 0)
            Player.Send(players.Except(_showing), Topic.Tell(TextId.WaitingForSlower, slower));
    }

    /// <summary>A line may be dead without a word. Whoever has let all the time go by and gives no sign of life isn't waited for again
    /// until he does; one who thinks has a client that speaks for him.</summary>
    public List<Player> MissTheSilent()
    {
        var silent = players.Where(player => IsShown(player) && world.Age - player.HeardAt >= Player.LongestPause).ToList();
        silent.ForEach(player => player.MissedSince = player.HeardAt);
        return silent;
    }
}

public sealed partial class Player
{
    /// <summary>When he was heard last, if a whole turn has gone by without a sign of life since.</summary>
    internal double? MissedSince;

    internal bool IsMissed => MissedSince == HeardAt;
}
