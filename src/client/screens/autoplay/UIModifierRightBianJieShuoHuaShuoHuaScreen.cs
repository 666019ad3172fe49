/*
 * Shows and edits the lines that a role says to the world, with their colours, their fee and their
 * order. The list of the last answer is kept in _talk, and everything on the page is drawn from
 * it. Adding, moving, turning or deleting a line sends a request, and its answer or refusal makes
 * the page ask for the list again. Show then takes the new list and ends the wait that Change
 * began. The rows don't send by themselves but call back through TalkLine or, for sorting, through
 * an event.
 */
using static Client.ClientSendProtocolMsg;

namespace Client;

public class UIModifierRightBianJieShuoHuaShuoHuaCtrl : UISubCtrlBase
{
    public ButtonBase btnQiCai, btnZiDong, btnTianjia, btnPaiXu, btnWC;
    public Image imgQiCai, imgZiDong, imgSelect;
    public CommonNewDropDown dropDown;
    public CommonNewDuoDropDown dropDownXiaoHao;
    public TextField txtHua;
    public ReuseLayout reuseLayout;
}

public class UIModifierRightBianJieShuoHuaShuoHuaItemCtrl : UISubCtrlBase
{
    public Label txt;
    public ButtonBase btnSyong, btnYSyong, btnDel, btnSelect;
    public Image imgSelect;
}

/// <summary>Lines that the server says to the world for a role. Requests name them by their
/// place, so each change waits until the list has been read again.</summary>
public class UIModifierRightBianJieShuoHuaShuoHuaScreen : HelperPage<UIModifierRightBianJieShuoHuaShuoHuaCtrl>
{
    private const double LongestWait = 2;

    /// <summary>Sorting goes on when the page is opened again.</summary>
    private static bool isSelect;

    /// <summary>
    /// A line stores its colour as the place in this list plus one.
    /// </summary>
    private readonly List<string> _colours = Common.m_Configs.GetConfig().chatColors;
    private Rows<TalkLine> _lines;
    private Choice<string> _colour;
    private Choice<familyBattleReward> _fee;
    /// <summary>
    /// Null from the opening for a role until its first answer, which counts as no lines and
    /// switches that are off.
    /// </summary>
    private WaiGua_GetAutoTalkToWorldInfo.response? _talk;
    /// <summary>
    /// Not null while a change is under way. Change refuses further ones until then.
    /// </summary>
    private Scheduler? _waits;
    /// <summary>
    /// Zero-based place of the row that was picked first while sorting, or -1 for none.
    /// </summary>
    private int _moved = -1;
    /// <summary>
    /// Set when a line was accepted and used up by the next list, which then scrolls to its end.
    /// </summary>
    private bool _hasAdded;

    protected override void Bind()
    {
        var c = m_Ctrl;
        _lines = new(Now, c.reuseLayout, typeof(UIModifierRightBianJieShuoHuaShuoHuaItemScreen), key: line => line.Place);
        // Picking a colour sends nothing. Its index is read when a line is added.
        _colour = new(Now, c.dropDown, XiaLaType.Yanse2, "dropDownYS", colour => colour, _ => { });
        _colour.Fill(_colours, _ => false);
        // A fee with the value 100 and a serverTime of 30 ends in "100_30min". Picking it sends
        // only the delay.
        _fee = new(Now, c.dropDownXiaoHao, XiaLaType.DuoKuang1, "dropDownXiaoHao",
            fee => $"{StringUtil.CurrecyToName((ECurrecyType)fee.currencyType)}  {fee.currencyValue}_{fee.serverTime}min",
            fee => Send(delay: fee.serverTime));
        Switch(c.btnQiCai, c.imgQiCai, () => _talk?.colorTalkFlg == true, on => Send(isColourful: on));
        Switch(c.btnZiDong, c.imgZiDong, () => _talk?.talkFlg == true, on =>
        {
            // A line counts only if its flg is on. This tip and the check of the money only warn:
            // the request follows in either case.
            if (on && !(_talk?.list).OrEmpty().Exists(line => line.flg))
                Tip(TextId.EnterTextFirst);
            // Paid is when a line is said; whoever lacks the money hears it in time.
            else if (on && _fee.Chosen is { } fee)
                Affords(Rid, ((ECurrecyType)fee.currencyType, fee.currencyValue));
            Send(isOn: on);
        });
        // A new line starts turned on. The third colour has index 2 and is sent as 3.
        Press(c.btnTianjia, () =>
        {
            if (string.IsNullOrWhiteSpace(c.txtHua.Text))
                Tip(TextId.EnterTextFirst);
            else
                Send(new() { str = c.txtHua.Text, color = _colour.Index + 1, flg = true });
        });
        Press(c.btnPaiXu, () => Sort(true));
        Press(c.btnWC, () => Sort(false));
        Now.On(EventManager.OnSHuaHuanWei, place => Move((int)place));
        // Stops a wait that is still running when the page goes, so its callback doesn't come
        // later.
        Now.Own(() => _waits?.StopScheduler());

        Now.Answer<WaiGua_GetAutoTalkToWorldInfo.response>(answer => Show(answer));
        Now.AnswerOrRefusal<WaiGua_AddAutoTalkToWorldInfo.response>(_ => SendGetAutoTalkToWorldInfo(Rid));
        // The field is emptied only if it still holds the text that was asked for. What the player
        // has typed since then stays.
        Now.Answer<WaiGua_AddAutoTalkToWorldInfo.request, WaiGua_AddAutoTalkToWorldInfo.response>(
            asked => asked.autoTalkInfo?.str == c.txtHua.Text, _ => (c.txtHua.Text, _hasAdded) = ("", true));
        Now.Answer<WaiGua_AutoTalkEnded.request>(_ => SendGetAutoTalkToWorldInfo(Rid));
        Now.AnswerOrRefusal<WaiGua_AutoTalkToWorldInfoChangeIndex.response>(_ => SendGetAutoTalkToWorldInfo(Rid));
        Now.AnswerOrRefusal<WaiGua_AutoTalkToWorldInfoOpenOrClose.response>(_ => SendGetAutoTalkToWorldInfo(Rid));
        Now.AnswerOrRefusal<WaiGua_AutoTalkToDelWorldInfo.response>(_ => SendGetAutoTalkToWorldInfo(Rid));
        // The fee has no number of its own in the answer, so it is found by its serverTime, which
        // equals delayTime.
        Shows(() => _fee.Fill(Common.m_Configs.GetConfig().autoTalkFee, fee => fee.serverTime == _talk?.delayTime));
    }

    protected override void Begin()
    {
        // Begins without a picked row and without lines, so those of the role before can't be
        // changed while the new list is on its way.
        _moved = -1;
        Show(null);
        SendGetAutoTalkToWorldInfo(Rid);
    }

    private void Show(WaiGua_GetAutoTalkToWorldInfo.response? talk)
    {
        _talk = talk;
        // Another role may have no lines to sort.
        isSelect &= talk == null || talk.list is [_, _, ..];
        // The list is fresh now and its places are right, so the next change may go out.
        Rest(false);
        ShowRecord();
        ShowLines();
        // Comes after ShowLines, since the new last row has to be there before it can be scrolled
        // to.
        if (_hasAdded && talk?.list is { Count: > 0 } lines)
            m_Ctrl.reuseLayout.Reveal(lines.Count - 1);
        _hasAdded = false;
    }

    private void ShowLines()
    {
        m_Ctrl.imgSelect.SetActiveEx(isSelect);
        m_Ctrl.btnWC.SetActiveEx(isSelect);
        // Sorting takes at least two lines, so the button is hidden for fewer.
        m_Ctrl.btnPaiXu.SetActiveEx(!isSelect && _talk?.list is [_, _, ..]);
        _lines.Show([.. (_talk?.list).OrEmpty().Select((line, i) => new TalkLine(line, i, ColourOf(line), isSelect, i == _moved, Change))],
            stay: true);
    }

    /// <summary>
    /// Colours are one-based: 1 is the first in the list. With eight colours, 0 or 9 lies outside
    /// and gives black.
    /// </summary>
    private Color ColourOf(AutoTalkInfo line) =>
        line.color >= 1 && line.color <= _colours.Count ? ColorConst.Get(_colours[(int)line.color - 1]) : new(0, 0, 0);

    /// <summary>
    /// Each caller fills one argument, and the rest go out as null or 0.
    /// </summary>
    private void Send(AutoTalkInfo? line = null, bool? isOn = null, bool? isColourful = null, long delay = 0) =>
        SendAddAutoTalkToWorldInfo(line, isOn, isColourful, delay, 0, Rid);

    private void Change(Action<long, long> send, int place)
    {
        // A press during the wait is dropped, because its place may belong to another line once
        // the list has changed.
        if (_waits != null)
            return;
        Rest(true);
        // Rows count from 0 and requests from 1, so the first row is sent as 1.
        send(place + 1, Rid);
    }

    /// <summary>An error brings no answer, so nothing rests for ever.</summary>
    private void Rest(bool on)
    {
        // The old timer has to stop first, or its callback would end the wait that begins here.
        _waits?.StopScheduler();
        _waits = on ? Scheduler.DaleyScheduler((float)LongestWait, () => _waits = null) : null;
    }

    /// <summary>
    /// Starting and finishing both forget a picked row, so a half-made move doesn't carry over.
    /// </summary>
    private void Sort(bool on)
    {
        (isSelect, _moved) = (on, -1);
        ShowLines();
    }

    /// <summary>The first row that is picked moves to the second; picked twice it stays.</summary>
    private void Move(int place)
    {
        // Picking place 3 stores it. Picking place 1 next clears it and sends 4 and 2, counted
        // from one.
        var from = _moved;
        _moved = from < 0 ? place : -1;
        ShowLines();
        // Change adds one to the place it is given but doesn't know about from, so that one is
        // added here.
        if (from >= 0 && from != place)
            Change((to, rid) => SendAutoTalkToWorldInfoChangeIndex(from + 1, to, rid), place);
    }
}

/// <summary>
/// Change takes the request as a function, so a row can ask for any change while the page decides
/// whether it may go out.
/// </summary>
public sealed record TalkLine(AutoTalkInfo Info, int Place, Color Colour, bool IsSorting, bool IsPicked,
    Action<Action<long, long>, int> Change);

public class UIModifierRightBianJieShuoHuaShuoHuaItemScreen : Cell<UIModifierRightBianJieShuoHuaShuoHuaItemCtrl, TalkLine>
{
    protected override void Fill()
    {
        var c = m_Ctrl;
        (c.txt.Text, c.txt.Color) = ($"{Row.Place + 1}.{StringUtil.TypedText(Row.Info.str)}", Row.Colour);
        // One of the two buttons shows, depending on flg, and neither does while sorting.
        c.btnSyong.SetActiveEx(!Row.IsSorting && !Row.Info.flg);
        c.btnYSyong.SetActiveEx(!Row.IsSorting && Row.Info.flg);
        c.btnDel.SetActiveEx(!Row.IsSorting);
        c.imgSelect.SetActiveEx(Row.IsPicked);
        // Both buttons send the same request, which names the line but not the wanted state.
        Now.On(c.btnSyong.Clicked, () => Row.Change(SendAutoTalkToWorldInfoOpenOrClose, Row.Place));
        Now.On(c.btnYSyong.Clicked, () => Row.Change(SendAutoTalkToWorldInfoOpenOrClose, Row.Place));
        Now.On(c.btnDel.Clicked, () => Row.Change(SendAutoTalkToDelWorldInfo, Row.Place));
        Now.On(c.btnSelect.Clicked, () =>
        {
            // The broadcast ends in Move on the page. Outside sorting a press on the row does
            // nothing.
            if (Row.IsSorting)
                EventManager.OnSHuaHuanWei.BroadcastMessage(Row.Place);
        });
    }
}
