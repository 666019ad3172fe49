namespace Client;

/// <summary>Tells over the screen what comes together, in a row or two. The chat has each on a line of its own.</summary>
internal sealed class ChangeSummary
{
    private const float Moment = 0.1f;
    private const int MostRows = 2, SignsInRow = 30;

    private readonly List<(TextId Kind, string Thing, long By, string Text)> _changes = [];

    /// <summary>Amounts of one kind, and pieces of one thing, become their sum.</summary>
    public void Add(string text, TextId kind = 0, long by = 0, string thing = "")
    {
        if (Rank(kind) > 1 && GameMainHandler.IsFightBehindWindow)
            return;
        if (_changes.Count == 0)
            Scheduler.DaleyScheduler(Moment, () => Show(isAfterBattle: false));
        var earlier = by == 0 ? -1 : _changes.FindIndex(change => (change.Kind, change.Thing) == (kind, thing));
        if (earlier < 0)
        {
            _changes.Add((kind, thing, by, LanguageUtil.InOwnScript(text)));
            return;
        }

        by += _changes[earlier].By;
        _changes[earlier] = (kind, thing, by, thing.Length > 0 ? Text(kind, thing, by) : Text(kind, by));
    }

    /// <summary>Where the rows are too few, what a level opens comes first, as it is told only once, and things and levels come before
    /// money, and money before what it makes of the role. What has been handed in is known.</summary>
    private static int Rank(TextId kind) => kind switch
    {
        TextId.FeatureOpened or TextId.CaveOpened => 0,
        TextId.GainedItems or TextId.GainedLevel or TextId.PetGainedLevel or TextId.PointsWait => 1,
        TextId.AttackRaised or TextId.DefenceRaised or TextId.AgilityRaised or TextId.LargestLifeRaised or TextId.LargestManaRaised => 3,
        TextId.LostItems => 4,
        _ => 2,
    };

    /// <summary>After a battle the view comes to rest first, and then nothing lies over a new pet or the word of a new level.</summary>
    private void Show(bool isAfterBattle)
    {
        if (CameraMgr.Instance.IsMapComing
            || isAfterBattle && (UITool.IsGainShown || Singleton<MainLogic>.Instance.m_MainRoleScript?.Looks.ShowsWord == true))
        {
            Scheduler.DaleyScheduler(Moment, () => Show(isAfterBattle: true));
            return;
        }

        var rows = new List<string>();
        // A window that says what has been won shows things or a pet, but not what else came with them.
        var isWon = UITool.IsGainShown;
        if (isWon)
            _changes.RemoveAll(change => change.Kind == TextId.LostItems
                || change.Kind == TextId.GainedItems && !GameUIManager.Instance.IsHasUI<UIGetPetScreen>());
        foreach (var (_, _, _, text) in _changes.OrderBy(change => Rank(change.Kind)))
        {
            var withRoom = rows.FindIndex(row => Reading.Signs(row) + Reading.Signs(text) <= SignsInRow);
            if (withRoom >= 0)
                rows[withRoom] += " " + text;
            else
                rows.Add(text);
        }

        _changes.Clear();
        foreach (var row in rows.Take(isWon ? 1 : MostRows).Reverse())     // the newest tip stands on top
            UITool.ShowRollTipMsgBox(row, isSendToChat: false);
    }
}
