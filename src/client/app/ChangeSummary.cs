using System.Text.RegularExpressions;

namespace Client;

/// <summary>Tells over the screen what comes together, in a row or two. The chat has each on a line of its own.</summary>
internal sealed partial class ChangeSummary
{
    private const float Moment = 0.1f;
    private const int MostRows = 2, SignsInRow = 30;

    private readonly List<string> _rows = [];

    public void Add(string text)
    {
        if (_rows.Count == 0)
            Scheduler.DaleyScheduler(Moment, Show);
        text = LanguageUtil.InOwnScript(text);
        if (_rows.Count > 0 && Signs(_rows[^1]) + Signs(text) <= SignsInRow)
            _rows[^1] += " " + text;
        else
            _rows.Add(text);
    }

    private void Show()
    {
        var rows = _rows.Take(MostRows).Reverse().ToList();                // the newest tip stands on top
        _rows.Clear();
        if (!UITool.IsGainShown)
            rows.ForEach(row => UITool.ShowRollTipMsgBox(row, isSendToChat: false));
    }

    private static int Signs(string text) => Mark().Replace(text, "").Length;

    [GeneratedRegex("<[^<>]*>")]
    private static partial Regex Mark();
}
