/*
 * Runs the talk window of an npc: name, head, greeting and a button for each menu entry with a
 * known script. Open turns away a role that stands too far off, shows the talking sign over the
 * npc and leaves the rest to InitScreen. The buttons live in list, which ResetButton replaces as a
 * whole when the menu changes and Clear empties, also when the opening ends. With a single offer
 * and nothing missing, InitScreen clicks the first button itself instead of greeting.
 */
namespace Client;

public record UINPCDialogScreenParam(RoleAttr npc) : ScreenParameter;

public class UINPCDialogCtrl : UICtrlBase
{
    public Label txtName, txtContent;
    public Image imgHead;
    public Node funcLayout, line;
    public ButtonBase btnFunc;
}

/// <summary>The talk with somebody on the map: a text, and what one can answer.</summary>
public class UINPCDialogScreen() : Screen<UINPCDialogCtrl, UINPCDialogScreenParam>(UIConst.UINPCDialog)
{
    /// <summary>
    /// The last resort in Greeting: as it isn't empty, the search there finds a text even if both
    /// others are missing.
    /// </summary>
    private const string LastGreeting = "hello welcome to be here!";

    private readonly List<DialogButton> list = [];

    protected override ButtonBase? MainButton => list.FirstOrDefault()?.btn;

    /// <summary>
    /// The button is only the pattern from which each DialogButton is made, so it stays hidden
    /// itself.
    /// </summary>
    protected override void Loaded() => m_Ctrl.btnFunc.SetActiveEx(false);

    protected override void Open()
    {
        Now.Own(Clear);
        // The null test has to come first, as CheckMapTalk reads m_Param without asking.
        // CheckMapTalk has already told the player why the window closes.
        if (m_Param == null || CheckMapTalk())
        {
            CloseSelf();
            return;
        }

        MainLogic.RestFromFights();
        // Only an npc that is present among the map's scripts gets the sign; it is handed to Now
        // together with its removal, so it goes with the window.
        if (Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.GetValueOrDefault(m_Param.npc.rid) is { } speaker)
        {
            var dots = HUDManager.Instance.CreateRoleHUD<HUDNpcTalkEntity>(speaker.Node, null, default);
            Now.Own(() => HUDManager.Instance.DelRoleHUD(dots));
        }

        InitScreen(m_Param.npc);                                           // last, as an only offer is taken at once, and closes the talk
    }

    public void SetTextContent(string text) => m_Ctrl.txtContent.Text = text.TrimEnd('\n');

    /// <summary>What is asked back lies where the answer to it was: whoever clicks on there agrees, and doesn't leave.</summary>
    public void ResetButton(List<NpcMenuButtonInfo> menu, DialogButton? answer = null)
    {
        var column = m_Ctrl.funcLayout.Get<Column>()!;
        // Counts the rows from the answer to the end, less those of the new menu. With 5 buttons,
        // the answer at index 1 and 2 new entries that is 5 - 1 - 2 = 2 rows of margin; without an
        // answer it is 0. It must be worked out before Clear, which empties the list it counts.
        var rowsBelow = answer == null ? 0 : list.Count - list.IndexOf(answer) - menu.Count;
        column.Margin.Y = rowsBelow * (m_Ctrl.btnFunc.Node.Box!.Rect.Height + column.Gap);
        Clear();
        m_Ctrl.line.SetActiveEx(menu.Count > 0);
        menu.ForEach(CreateButton);
    }

    public void CreateButton(NpcMenuButtonInfo info)
    {
        // The lookup logs a number that the tables don't know.
        if (Common.m_Configs.GetNpcScriptByID(info.scriptId) != null)
            list.Add(new(this, m_Ctrl.btnFunc, info));
    }

    /// <summary>Whether the role stands too far away; then it has been told.</summary>
    public bool CheckMapTalk()
    {
        var isTooFar = Singleton<NpcLogic>.Instance.IsOutOfEarshot(m_Param!.npc);
        if (isTooFar)
            Tip(TextId.TooFarAway);
        return isTooFar;
    }

    /// <summary>
    /// A pet npc is named by its headId and anybody who isn't an NPC gets an empty name; for the
    /// rest npcExtraType chooses the source. In type 3 a name such as "7_512" is split into the
    /// owner "7", put in brackets, and the title "512", looked up as a text. Without an underscore
    /// the split has one part, the first pattern fails, and the whole name goes through Named.
    /// </summary>
    public string getNpcName()
    {
        var npc = m_Param!.npc;
        if (npc.isPetNpc)
            return StringUtil.GetPetNameById(npc.headId);
        if (npc.roleType != (long)RoleType.NPC)
            return "";
        return npc.npcExtraType switch
        {
            0 => Singleton<NpcLogic>.Instance.GetNpcName((int)npc.rid),
            1 => DataManager.Instance.GetAttackCityNpcNameById(npc.npcExtraId),
            2 => Named(npc.name),
            3 when (npc.name ?? "").Split('_') is [var owner, var title, ..] => $"[{StringUtil.TypedName(owner)}]{Named(title)}",
            3 => Named(npc.name),
            4 => StringUtil.TypedName(npc.name),
            _ => "",
        };
    }

    /// <summary>
    /// A name that is a number is taken as a text id; any other is shown as it stands, and null
    /// becomes empty.
    /// </summary>
    private static string Named(string? number) => long.TryParse(number, out var id) ? Text((TextId)id) : number ?? "";

    private void InitScreen(RoleAttr npc)
    {
        m_Ctrl.txtName.Text = getNpcName();
        m_Ctrl.imgHead.Sprite = UITool.GetHeadSprite(npc.imageId);
        m_Ctrl.imgHead.Node.Parent!.Active = m_Ctrl.imgHead.Sprite != null;
        var row = Common.m_Configs.GetNpcByID(npc.rid);
        // An offer counts if it is the only one, or if the npc has no task for the role at the
        // moment; then the first of them is taken.
        var offer = row?.beginTask is { Count: > 0 } offers && (offers.Count == 1 || !Singleton<NpcLogic>.Instance.HasTaskFor(npc.rid))
            ? offers[0] : null;
        var begin = offer == null ? null : Common.m_Configs.GetNpcScriptByID(offer.scriptId);
        // Fills list, whose count is tested below; entries without a known script have already
        // dropped out of it.
        ResetButton(Singleton<NpcLogic>.Instance.GetNpcMenu(npc.rid, true, npc.isPetNpc, npc));
        var missing = NotYet(npc);
        // Takes the offer at once only if its script is of type enum2, exactly two buttons were
        // made and NotYet found nothing missing. Any one of these failing leaves the choice to the
        // player.
        if (begin?.scriptType?.typeName == npcScriptTypeName.enum2 && list.Count == 2 && missing.Length == 0)
            list[0].OnClick();
        else
            SetTextContent(Greeting(npc, row) + missing);
    }

    private static string Greeting(RoleAttr npc, NpcDefine? row)
    {
        var own = npc.isPetNpc ? Text(Common.m_Configs.GetConfig().pickupPetTip)
            : LanguageUtil.IsTraditional ? row?.defaultMsgTw : row?.defaultMsg;
        // In order of preference: the npc's own text, a random announcement, the fixed one. The
        // first that isn't empty wins, and a backslash followed by n in it becomes a line break.
        string?[] greetings = [own, DataManager.Instance.getRanAnnounceStr(), LastGreeting];
        return greetings.First(text => !string.IsNullOrEmpty(text))!.Replace("\\n", "\n");
    }

    /// <summary>Whoever bears a grey mark says what is still missing: of the task in hand first, then of the next one.</summary>
    private static string NotYet(RoleAttr npc)
    {
        if (npc.isPetNpc)
            return "";
        // Only null from WhatIsLeft leads on to the next offer. An empty string counts as an
        // answer, so nothing is added to the greeting then.
        var (tasks, next) = (Singleton<TaskLogic>.Instance, Singleton<NpcLogic>.Instance.NextOffer(npc.rid));
        var missing = tasks.WhatIsLeft(npc.rid)
            ?? (next == null || tasks.CheckTaskAcceptCondition(next.ID) ? "" : tasks.WhyNotYet(next));
        return missing.Length == 0 ? "" : $"\n<color=#7a5c3c>{missing}</color>";
    }

    private void Clear()
    {
        // The buttons are destroyed before the list forgets them, since afterwards nothing here
        // could reach them.
        list.ForEach(button => button.DestroyScreen());
        list.Clear();
    }
}
