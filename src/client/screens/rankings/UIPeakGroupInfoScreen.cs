/*
 * Draws a knockout bracket with a tab for each stage and lets the role guess the winners of the
 * stage that is open. Fetch asks for replays and pairings; each pairing answer drops outdated
 * picks and redraws through UpdateUI, which hands every pair to its cell. A click in a cell
 * broadcasts the pick, PickPlayer stores it in mJCInfoList, and Submit sends the picks once the
 * stage is complete. Guesses already sent are read from the role and go before unsent picks.
 */
using VideoInfo = SprotoType.Other_GetPeakPKVideos.response.videosInfo;

namespace Client;

public record UIPeakGroupInfoScreenParameter(int stage, List<peakPKJCInfo> picks) : ScreenParameter
{
    /// <summary>Guesses that haven't been sent yet.</summary>
    public List<peakPKJCInfo> picks = picks;
}

public class UIPeakGroupInfoCtrl : UICtrlBase
{
    public ButtonBase btn16jin8, btn8jin4, btnbanjuesai, btnguanjunsai, btnJCconfirm;
    public Node panel16jin8, panel8jin4, panelbanjuesai, panelguanjunsai;
    public Image JCIcon;
    [Optional] public Label? txtTime;
}

/// <summary>The bracket of the peak, a tab for each stage: who meets whom, who has
/// won, and guesses about the stage that is to come.</summary>
public class UIPeakGroupInfoScreen() : Screen<UIPeakGroupInfoCtrl, UIPeakGroupInfoScreenParameter>(UIConst.UIPeakGroupInfo)
{
    /// <summary>From this stage on the pairings are told apart by their order, whatever they are called.</summary>
    private const int FirstByOrder = 3;

    private static readonly Color _shown = new(1, 1, 1, 1), _other = new(0.5f, 0.5f, 0.5f, 1);

    /// <summary>
    /// Unsent picks. PickPlayer removes the former one of a group before adding, so a changed mind
    /// does not leave two.
    /// </summary>
    private readonly List<peakPKJCInfo> mJCInfoList = [];
    /// <summary>
    /// In the order of the stages, so stage 1 is at index 0. Within each, cells are matched by
    /// position with PeakDuels.Groups.
    /// </summary>
    private List<(ButtonBase Tab, Node Panel, List<UIPeakPKGroupItemScreen> Cells)> _stages = [];
    private PeakPK_GetPeakPKData.response _data = new();
    private List<VideoInfo> videosInfos = [];
    private int m_selcetIdx;
    /// <summary>
    /// When guessing closes, in seconds on the clock, or 0 as long as nothing has been told.
    /// </summary>
    private double _openUntil;

    private int Stage => m_selcetIdx + 1;
    /// <summary>
    /// The tab shown has to be the current stage and jcStage must be 1; other tabs can be looked at
    /// but not guessed about.
    /// </summary>
    private bool IsOpen => Stage == _data.stage && _data.jcStage == 1;

    /// <summary>
    /// Passes a copy of the picks, because Open clears mJCInfoList and must not empty the list it
    /// is about to read.
    /// </summary>
    internal override ScreenParameter ForReplays => new UIPeakGroupInfoScreenParameter(Stage, [.. mJCInfoList]);

    protected override void Open()
    {
        mJCInfoList.Clear();
        mJCInfoList.AddRange((m_Param?.picks).OrEmpty());
        _data = new();
        _stages =
        [
            (m_Ctrl.btn16jin8, m_Ctrl.panel16jin8, CellsOf(m_Ctrl.panel16jin8)),
            (m_Ctrl.btn8jin4, m_Ctrl.panel8jin4, CellsOf(m_Ctrl.panel8jin4)),
            (m_Ctrl.btnbanjuesai, m_Ctrl.panelbanjuesai, CellsOf(m_Ctrl.panelbanjuesai)),
            (m_Ctrl.btnguanjunsai, m_Ctrl.panelguanjunsai, CellsOf(m_Ctrl.panelguanjunsai)),
        ];
        Now.On(m_Ctrl.btnJCconfirm.Clicked, Submit);
        foreach (var (i, stage) in _stages.Index())
            Now.On(stage.Tab.Clicked, () => Choose(i));

        Now.On(EventManager.OnPeakPKSelectJC, PickPlayer);
        Now.Answer<PeakPK_GetPeakPKData.response>(data =>
        {
            // The stage the dropped picks belonged to, so it is taken before _data is replaced. On
            // the first answer it comes from the parameter, or is 1.
            var before = _data.stage > 0 ? (int)_data.stage : m_Param?.stage ?? 1;
            _data = data;
            // What was not sent in time is no guess, least of all about others who meet under the same name.
            var late = mJCInfoList.RemoveAll(pick => data.jcStage != 1 || !data.PairsOf((int)data.stage).Exists(pair =>
                pair.groupName == pick.groupName && (pair.player1RID == pick.jcPlayerRid || pair.player2RID == pick.jcPlayerRid)));
            // Tells the role only if nothing was sent for that stage; leftovers of a guess that
            // did go out are dropped silently.
            if (late > 0 && Shown.roleAttr.GuessesOf(before).Count == 0)
                Tip(TextId.PeakGuessesNotSent);
            // A new draw begins with the groups.
            if (data.PairsOf(Stage).Count == 0)
                m_selcetIdx = 0;
            UpdateUI();
            ShowTime();
        });
        // Turns the seconds left into a fixed end: 90 told at 1000 gives 1090, and at 1030
        // ShowTime has 60 left. The display thus needs no further messages.
        Now.Answer<PeakPK_TimeToGuess.request>(told => _openUntil = Clock.Now + told.seconds);
        if (m_Ctrl.txtTime is { } time)
            Now.Own(Scheduler.Get(time, -1, 1, ShowTime).StartScheduler());
        // An answer without a list keeps the replays known so far.
        Now.Answer<Other_GetPeakPKVideos.response>(answer => videosInfos = answer.videosInfos ?? videosInfos);
        PeakGuesses.Heed(Now, Shown, Fetch);
        Now.Own(GameUIManager.Instance.CloseUI<UIWuKaiScreen>);
        // A remembered place goes first, then the stage of the parameter: stage 3 opens index 2,
        // none opens index 0.
        m_selcetIdx = BattleVideo.PlaceOf(m_Ctrl, () => new(m_selcetIdx))?.Page ?? (m_Param?.stage ?? 1) - 1;
        UpdateUI();
        Fetch();
    }

    /// <summary>
    /// Children without the control are skipped, and the rest keep their order, which UpdateUI
    /// relies on.
    /// </summary>
    private static List<UIPeakPKGroupItemScreen> CellsOf(Node panel) =>
        [.. panel.Children.Select(child => child.Get<UIPeakPKGroupItemCtrl>()).OfType<UIPeakPKGroupItemCtrl>()
            .Select(cell => cell.Use<UIPeakPKGroupItemScreen>())];

    /// <summary>The replays first: cells look for theirs when the pairings come.</summary>
    private void Fetch()
    {
        ClientSendProtocolMsg.SendGetPeakPKVideos(ShownRid);
        ClientSendProtocolMsg.SendPeakPKAllData(ShownRid);
    }

    /// <summary>Another stage than the one that is guessed about may be shown.</summary>
    private void ShowTime()
    {
        // Before the first answer stage is 0, so the index is -1 and yields no tab and an empty
        // text. Time left never falls below zero; 75 seconds read 1:15.
        var stage = _stages.ElementAtOrDefault((int)_data.stage - 1).Tab?.Node.Down<Label>()?.Text ?? "";
        var left = TimeSpan.FromSeconds(Math.Max(0, Math.Round(_openUntil - Clock.Now)));
        if (m_Ctrl.txtTime is { } time && _data.stage > 0)
            time.Text = left > TimeSpan.Zero ? Text(TextId.PeakGuessesLeft, stage, $"{left:m\\:ss}") : Text(TextId.PeakGuessesClosed);
    }

    /// <summary>
    /// The first tab can be opened even while nothing is drawn; later ones need pairings.
    /// </summary>
    private void Choose(int tab)
    {
        if (tab > 0 && _data.PairsOf(tab + 1).Count == 0)
        {
            Tip(TextId.PeakStageNotDrawn);
            return;
        }

        m_selcetIdx = tab;
        UpdateUI();
    }

    private void UpdateUI()
    {
        foreach (var (i, stage) in _stages.Index())
        {
            stage.Tab.Node.Get<Image>()!.Color = i == m_selcetIdx ? _shown : _other;
            stage.Panel.Active = i == m_selcetIdx;
        }

        var pairs = _data.PairsOf(Stage);
        // For stages 1 and 2 a cell finds its pair by group name, so the order of the answer does
        // not matter. From stage 3 on the first cell takes the first pair, and so on. A cell
        // without a pair is hidden.
        foreach (var (i, (cell, group)) in _stages[m_selcetIdx].Cells.Zip(PeakDuels.Groups[m_selcetIdx]).Index())
        {
            var pair = Stage < FirstByOrder ? GetPeakPKGroupInfo(pairs, group) : pairs.ElementAtOrDefault(i);
            cell.ctrl.SetActiveEx(pair != null);
            if (pair != null)
                cell.setData(pair, GetJCInfo(Stage, pair.groupName), mJCInfoList.Find(pick => pick.groupName == pair.groupName),
                    IsOpen, GetPeakPKGroupUrl(group));
        }

        ShowJCBtn();
    }

    private static peakPKGroupInfo? GetPeakPKGroupInfo(List<peakPKGroupInfo> pairs, string group) =>
        pairs.Find(pair => pair.groupName == group);
    private peakPKJCInfo? GetJCInfo(int stage, string group) =>
        Shown.roleAttr.GuessesOf(stage).Find(guess => guess.groupName == group);
    /// <summary>
    /// Takes the first replay whose name contains the group, with case counted. An empty result
    /// makes the cell hide its watch button.
    /// </summary>
    private string GetPeakPKGroupUrl(string group) =>
        videosInfos.Find(video => video.fname?.Contains(group, StringComparison.Ordinal) == true)?.fname ?? "";

    /// <summary>Of the stage that is shown only: others are not asked for.</summary>
    private List<peakPKJCInfo> Picks => mJCInfoList.FindAll(pick => GetPeakPKGroupInfo(_data.PairsOf(Stage), pick.groupName) != null);

    /// <summary>
    /// The confirm button appears from the first pick on, though Submit still asks for the rest,
    /// and goes away once guesses are sent.
    /// </summary>
    private void ShowJCBtn()
    {
        var isSubmitted = Shown.roleAttr.GuessesOf(Stage).Count > 0;
        m_Ctrl.JCIcon.SetActiveEx(IsOpen && isSubmitted);
        m_Ctrl.btnJCconfirm.SetActiveEx(IsOpen && !isSubmitted && Picks.Count > 0);
    }

    private void PickPlayer(string group, long rid, string name)
    {
        mJCInfoList.RemoveAll(pick => pick.groupName == group);
        mJCInfoList.Add(new() { groupName = group, jcPlayerRid = rid, jcPlayerName = name });
        ShowJCBtn();
        Log.Info($"{group} {rid} {name}");
    }

    /// <summary>
    /// Sends a stage as a whole: with 8 groups, 7 picks bring just the tip.
    /// </summary>
    private void Submit()
    {
        if (Picks.Count < PeakDuels.Groups[m_selcetIdx].Length)
            Tip(TextId.PeakGuessAll);
        else
            ClientSendProtocolMsg.SendPeakPKJCInfo(Stage, Picks, ShownRid);
    }
}

public class UIPeakPKGroupItemCtrl : UISubCtrlBase
{
    public Label mtopName, mdownName, mwinName, mGroupName, mSelectName, txtWatch;
    public ButtonBase mBtnWatch, mJCBtn;
    public Node mSelectNameObj, top, down;
    public Image mBingoIcon;
    [Optional] public Image? topWinTiao, downWinTiao;
    [Optional] public Label? txtGuess;
}

/// <summary>Two who meet: the winner, the role's guess, and the battle to be watched again.</summary>
public class UIPeakPKGroupItemScreen : Sub<UIPeakPKGroupItemCtrl>
{
    /// <summary>
    /// Fills the cell anew at each redraw. Ending the scope first removes the click handlers of the
    /// last filling, which would otherwise pile up and act for an old pair.
    /// </summary>
    public void setData(peakPKGroupInfo pair, peakPKJCInfo? guess, peakPKJCInfo? pick, bool isOpen, string url)
    {
        Now.End();
        var isDecided = pair.winRID > 0;
        (m_Ctrl.mtopName.Text, m_Ctrl.mdownName.Text) = (StringUtil.TypedName(pair.player1Name), StringUtil.TypedName(pair.player2Name));
        m_Ctrl.mwinName.Text = isDecided ? StringUtil.TypedName(pair.winName) : "";
        m_Ctrl.mGroupName.Text = pair.groupName switch
        {
            "Guan" => Text(TextId.PeakFinal),
            "Ji" => Text(TextId.PeakThirdPlace),
            var group => Text(TextId.PeakGroup, group),
        };
        (m_Ctrl.top.Active, m_Ctrl.down.Active) = (isDecided && pair.winRID == pair.player1RID,
            isDecided && pair.winRID == pair.player2RID);

        ShowGuess((guess ?? pick)?.jcPlayerName);
        m_Ctrl.mBingoIcon.SetActiveEx(isDecided && guess != null);
        // Without a guess the comparison fails and picks the second sprite, but the line above has
        // already hidden the icon.
        m_Ctrl.mBingoIcon.Sprite = UITool.FromAtlas("uispr_uipeakpk", guess?.jcPlayerRid == pair.winRID ? "gougou" : "chacha");
        // Each redraw closes the choice of the two players, even if it was open.
        m_Ctrl.mSelectNameObj.Active = false;
        m_Ctrl.mJCBtn.SetActiveEx(isOpen && guess == null);
        Now.On(m_Ctrl.mJCBtn.Clicked, () => m_Ctrl.mSelectNameObj.Active = true);
        Offer("Button", Text(TextId.PickFirst), pair.groupName, pair.player1RID, pair.player1Name);
        Offer("Button (1)", Text(TextId.PickSecond), pair.groupName, pair.player2RID, pair.player2Name);

        m_Ctrl.mBtnWatch.SetActiveEx(isDecided && url.Length > 0);
        if (isDecided && url.Length > 0)
            BattleVideo.Offer(Now, m_Ctrl.mBtnWatch, m_Ctrl.txtWatch, url);
    }

    /// <summary>
    /// Sets up one of the two players as a choice. The broadcast reaches PickPlayer, which stores
    /// the pick but refreshes only the confirm button, so the cell writes the name itself.
    /// </summary>
    private void Offer(string button, string logged, string group, long rid, string name)
    {
        var choice = m_Ctrl.mSelectNameObj.Find("Image/" + button)!;
        choice.Children[0].Get<Label>()!.Text = StringUtil.TypedName(name);
        Now.On(choice.Get<ButtonBase>()!.Clicked, () =>
        {
            Log.Info(logged);
            EventManager.OnPeakPKSelectJC.BroadcastMessage(group, rid, name);
            ShowGuess(name);
            m_Ctrl.mSelectNameObj.Active = false;
        });
    }

    private void ShowGuess(string? name)
    {
        m_Ctrl.mSelectName.Text = StringUtil.TypedName(name);
        m_Ctrl.txtGuess.SetActiveEx(!string.IsNullOrEmpty(name));
    }
}
