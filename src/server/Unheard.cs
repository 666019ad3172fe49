namespace Server;

// Words to somebody whose line may be dead. They are said again when he is back.
public sealed partial class Player
{
    /// <summary>In seconds: clients speak more than twice in that time, whatever their players do.</summary>
    internal const double LongestPause = 12;

    /// <summary>How long words are on their way.</summary>
    private const double OnTheWay = 1;

    private readonly List<(double At, Other_SystemTip.request Tip)> _unheard = [];

    /// <summary>When the last sign of life came from the player's side, by the age of the world.</summary>
    internal double HeardAt { get; private set; }

    /// <summary>His role fights on without him, and he isn't back.</summary>
    internal bool IsLeftBehind;

    /// <summary>His client has spoken, and so has taken what was said before.</summary>
    internal void ShowLife()
    {
        var isBack = IsMissed;
        HeardAt = World.Age;
        if (isBack)
            Fight?.CommandByItself(this);
        _unheard.RemoveAll(said => said.At < HeardAt - OnTheWay);
    }

    /// <summary>A new line begins, perhaps before anybody has noticed the end of the one before.</summary>
    internal void Resume(long? login)
    {
        KeepUnheard();
        (IsLeftBehind, MissedSince) = (false, null);
        Replies.Resume(login);
    }

    /// <summary>Something that he should read later if he can't have read it now.</summary>
    internal void Note(Other_SystemTip.request tip)
    {
        const int most = 20;
        if (IsAlone || IsScripted || ((TextId)tip.lanID).IsOfTheMoment())
            return;
        if (!Online && IsLeftBehind)
            Add(tip);
        // What answers him comes at once.
        if (Online && World.Age > HeardAt)
            _unheard.Add((World.Age, tip));
        if (_unheard.Count > most)
            _unheard.RemoveAt(0);
    }

    /// <summary>As his line has ended, or another one begins. Who has spoken just before has heard almost everything.</summary>
    private void KeepUnheard()
    {
        var heardUntil = World.Age - HeardAt > LongestPause ? HeardAt : World.Age - OnTheWay;
        foreach (var (at, tip) in _unheard)
        {
            if (at > heardUntil)
                Add(tip);
        }

        _unheard.Clear();
    }

    /// <summary>What several battles have brought, or what has become of several things, is one sentence.</summary>
    private void Add(Other_SystemTip.request tip)
    {
        var isSum = (TextId)tip.lanID is TextId.BattleWonAway or TextId.BattleWonAwayGrown or TextId.UsedUpMeanwhile
            or TextId.CaughtWithoutYou or TextId.CaughtIntoDepot or TextId.CaughtTooWeak
            or TextId.FindLeftBehind or TextId.GiftsAreInMailbox;
        if (isSum && Untold.FindLast(news => news.Tip?.lanID == tip.lanID) is { Tip: { } earlier })
            earlier.paraList = [.. earlier.paraList!.Zip(tip.paraList!, Together)];
        else
            TellLater(tip);

        static string Together(string one, string other) =>
            long.TryParse(one, out var number) && long.TryParse(other, out var more) ? $"{number + more}"
                : other is "" or ['、', ..] ? one + other : $"{one}、{other}";
    }
}
