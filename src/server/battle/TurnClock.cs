namespace Server;

/// <summary>How long a battle waits: for commands, and then for those who see the turn. All in seconds.</summary>
internal sealed class TurnClock
{
    public const int ForCommands = 30, LongestShown = 120, ShownPerStep = 3, Grace = 3;
    private const int ShownPerSpell = 5;

    /// <summary>No client shows a step in less than a second, and nobody waits much longer than those who look elsewhere do.</summary>
    private const int LeastShown = 5;

    /// <summary>How much longer than those who show a turn slowly somebody is waited for, and when the others hear of it.</summary>
    private const int Patience = 10, WaitWithoutWord = 6;

    private double _commandsUntil, _shownAt, _slowlyShownAt;
    private double? _wordAt;

    /// <summary>Since the battle began.</summary>
    public double Lasted { get; private set; }

    /// <summary>Until it goes on, whoever is still missing.</summary>
    public double Left { get; set; }

    public double UntilShown => _shownAt - Lasted;

    /// <summary>Answers whether it is time to say whom everybody waits for.</summary>
    public bool Pass(double seconds)
    {
        var before = Lasted;
        (Lasted, Left) = (Lasted + seconds, Left - seconds);
        return before < _wordAt && _wordAt <= Lasted;
    }

    public void WaitAtMost(double seconds) => Left = Math.Min(Left, seconds);
    public void AwaitCommands() => (Left, _commandsUntil) = (ForCommands + Grace, Lasted + (ForCommands + Grace));
    public void AwaitCommandsAgain() => Left = _commandsUntil - Lasted;

    public void Show(List<Battle_BattleCmdSeq.request.BattleSequence> steps)
    {
        _shownAt = Lasted + Math.Min(LeastShown, steps.Count);
        _slowlyShownAt = Lasted + steps.Sum(step => step.skillInfo!.skillType == (long)BattleCmd.MAGIC ? ShownPerSpell : ShownPerStep);
        _wordAt = null;
    }

    /// <summary>Somebody has seen the turn: the slow ones get some time more.</summary>
    public void AwaitTheSlow()
    {
        _wordAt ??= Lasted + WaitWithoutWord;
        WaitAtMost(Math.Max(0, _slowlyShownAt - Lasted) + Patience);
    }
}
