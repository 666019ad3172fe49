namespace Server;

// What a player should read stays here until his client has spoken after it. Whoever comes back reads the rest.
public sealed partial class Player
{
    /// <summary>In seconds: clients speak more than twice in that time, whatever their players do.</summary>
    internal const double LongestPause = 12;

    /// <summary>How long words are on their way.</summary>
    private const double OnTheWay = 1;

    [Kept] internal readonly List<LateNews> Untold = [];
    private double _readsSince;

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
    }

    /// <summary>At a heartbeat: what was said before may only have crossed it. The first one comes before he sees where he is, and only
    /// from there on he reads what he was told as he came in.</summary>
    internal void ConfirmTold()
    {
        Untold.RemoveAll(news => (news.SaidAt ?? _readsSince) < World.Age - OnTheWay);
        _readsSince = Math.Min(_readsSince, World.Age);
    }

    /// <summary>A new line begins, perhaps before anybody has noticed the end of the one before.</summary>
    internal void Resume(long? login)
    {
        LoseLine(isNoticed: false);
        (IsLeftBehind, MissedSince) = (false, null);
        Replies.Resume(login);
    }

    /// <summary>Who has spoken just before his line ended has heard almost everything, but perhaps not seen yet what he was told as he came
    /// in. Where nobody has noticed the end, it may have been dead since he spoke last.</summary>
    private void LoseLine(bool isNoticed)
    {
        var heardAt = isNoticed && World.Age - HeardAt < LongestPause ? World.Age : HeardAt;
        Untold.RemoveAll(news => news.SaidAt < heardAt - OnTheWay);
        Untold.ForEach(news => news.SaidAt = null);
    }

    /// <summary>With amounts, which are added up for who was away.</summary>
    internal void Tell(LateNews news)
    {
        Note(news);
        if (Hears)
            Send(Parcels.Pack(news.Tip!, null));
    }

    /// <summary>He has just read or seen it, unless his line was dead or his role fights on without him. What answers him comes at
    /// once.</summary>
    internal void Note(LateNews news)
    {
        if (!IsAlone && !IsScripted && !news.IsOfTheMoment && (Online ? World.Age > HeardAt : IsLeftBehind))
            TellLater(news);
    }

    /// <summary>News that is no longer so makes room for what has replaced it, and the oldest for the latest. Whoever is there reads it so
    /// many seconds later by himself.</summary>
    internal void TellLater(LateNews news, double after = 0)
    {
        const int most = 100;
        Untold.RemoveAll(news.Replaces);
        if (Untold.Count >= most)
            Untold.RemoveAt(0);
        news.SaidAt = Hears ? World.Age + after : null;
        Untold.Add(news);
    }

    /// <summary>For who comes in.</summary>
    internal List<SprotoTypeBase> CatchUp()
    {
        _readsSince = double.PositiveInfinity;
        Untold.ForEach(news => news.SaidAt = null);
        return [.. Untold.GroupBy(news => news.Amounts == null ? news : (object)news.Tip!.lanID)
            .Select(same => LateNews.Sum([.. same]).Message).OfType<SprotoTypeBase>()];
    }
}

/// <summary>What a player is told, now or later. Only tips outlast the server; how his team changes he sees then.</summary>
public sealed class LateNews
{
    public Other_SystemTip.request? Tip { get; set; }

    /// <summary>How much of what it tells of. The name may have a place for the sum, {0}, or for the highest, {1}.</summary>
    public Dictionary<string, long>? Amounts { get; set; }

    internal Team_TeamNotify.request? OfTeam { get; set; }

    /// <summary>By the age of the world; none if the player is told as he comes in.</summary>
    internal double? SaidAt;

    /// <summary>None once the server has begun anew, if it was of a team.</summary>
    internal SprotoTypeBase? Message => Tip ?? (SprotoTypeBase?)OfTeam;

    internal bool IsOfTheMoment => Tip != null && ((TextId)Tip.lanID).IsOfTheMoment();

    internal static LateNews Of(TextId text, params IEnumerable<(string Name, long Number)> amounts)
    {
        var all = amounts.GroupBy(amount => amount.Name, amount => amount.Number)
            .ToDictionary(same => same.Key, same => same.Key.Contains("{1}") ? same.Max() : same.Sum());
        return new() { Tip = Topic.Tell(text, string.Join('、', all.Select(amount => InWords(amount.Key, amount.Value)))), Amounts = all };
    }

    /// <summary>One sentence in place of several with the same text.</summary>
    internal static LateNews Sum(List<LateNews> same) => same is [var only] ? only
        : Of((TextId)same[0].Tip!.lanID, same.SelectMany(news => news.Amounts!).Select(amount => (amount.Key, amount.Value)));

    private static string InWords(string name, long number) =>
        (number == 1 || name.Contains('{') ? name : $"{name} × {{0}}").Replace("{0}", $"{number}").Replace("{1}", $"{number}");

    internal bool Replaces(LateNews older) => OfTeam != null && older.OfTeam is { } team ? Teams.Replaces(OfTeam, team)
        : Amounts == null && Tip != null && older.Tip is { } tip && Tip.encode().AsSpan().SequenceEqual(tip.encode());

    public static implicit operator LateNews(Other_SystemTip.request tip) => new() { Tip = tip };
}
