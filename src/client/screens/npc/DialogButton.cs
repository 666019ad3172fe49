/*
 * Makes one answer button in an NPC talk and carries out its click. The constructor copies the
 * template next to itself, labels the copy and hooks OnClick. OnClick either moves the talk on,
 * with the buttons that ShowTalkMsg lists, or runs the script through TaskFuncHandler and closes
 * the dialog. The copy and its click handler belong to _scope, which DestroyScreen ends.
 */
namespace Client;

/// <summary>An answer in the talk with somebody. It outlives the window: boxes that it has opened report to it.</summary>
public partial class DialogButton
{
    private readonly Scope _scope = new();

    public readonly ButtonBase btn;
    public readonly Label? txt;
    public readonly NpcMenuButtonInfo menuButtonInfo;
    public readonly UINPCDialogScreen dialogScreen;

    public DialogButton(UINPCDialogScreen dialogScreen, ButtonBase template, NpcMenuButtonInfo menuButtonInfo)
    {
        (this.dialogScreen, this.menuButtonInfo) = (dialogScreen, menuButtonInfo);
        btn = _scope.Copy(template, template.Node.Parent!);
        btn.Node.Name = menuButtonInfo.scriptId.ToString();
        txt = btn.Node.Down<Label>();
        if (txt != null)
            txt.Text = DataManager.Instance.GetNpcScriptNameById(menuButtonInfo.scriptId);
        _scope.On(btn.Clicked, OnClick);
        // Whoever clicks on and on gets his task, but neither a fight nor a journey that he hasn't read of.
        if ((NpcConst)menuButtonInfo.scriptId is NpcConst.NpcBattleScript or NpcConst.NpcTransferScript or NpcConst.NpcTransmigraPet)
            btn.Node.Opened = Clock.Now;
        btn.SetActiveEx(true);
    }

    private static Configs Tables => Common.m_Configs;

    public void DestroyScreen() => _scope.End();

    public void OnClick()
    {
        Log.Info("进来了");
        var row = Tables.GetNpcScriptByID(menuButtonInfo.scriptId);
        dialogScreen.SetTextContent(DataManager.Instance.GetNpcScriptMsgById(menuButtonInfo.scriptId));
        // For scripts of type enum2 the script behind serverScirptId decides about a refusal and
        // the next menu; the others are judged by their own row.
        var server = row?.scriptType?.typeName == npcScriptTypeName.enum2 ? Tables.GetNpcScriptByID(menuButtonInfo.serverScirptId) : null;
        if (WhyNotLeave(server ?? row) is { } refusal)
            Tip(refusal, inChat: true);
        else if (row?.scriptType?.typeName == npcScriptTypeName.enum2)
        {
            // Scripts outside NpcConst only talk. Their click shows the next menu and returns
            // before the lines that close the dialog; a click on one of the entries made there has
            // an NpcConst id and runs the script.
            if (!IsComplateDialog(menuButtonInfo.scriptId))
            {
                var menu = ShowTalkMsg(server?.script?.func ?? "", menuButtonInfo.taskId, menuButtonInfo.npcId, menuButtonInfo.scriptId);
                // The entry for leaving is added in each case, so a count of 1 means that there is
                // nothing to confirm, and the present buttons stay.
                if (menu.Count > 1)
                    dialogScreen.ResetButton(menu, this);
                return;
            }

            EventManager.OnTaskFuncHandler.BroadcastMessage(menuButtonInfo);
            TaskFuncHandler(server);
        }
        else
        {
            TaskFuncHandler(row);
        }

        // Also reached after a refusal. Switching the button off keeps a further click from
        // running the script again while the dialog closes.
        btn.Interactable = false;
        GameUIManager.Instance.CloseUI<UINPCDialogScreen>();
    }

    public bool IsComplateDialog(long scriptId) => Enum.IsDefined((NpcConst)(int)scriptId);

    /// <summary>After something that wants to be thought over the menu offers to go through with it, or to leave.</summary>
    public List<NpcMenuButtonInfo> ShowTalkMsg(string func, long taskId, long npcId, long scriptId)
    {
        (NpcConst Confirms, long Task)? asked = func switch
        {
            "taskAccept" => (NpcConst.NpcTaskAcceptScript, taskId),
            "taskFinish" => (NpcConst.NpcTaskFinishScript, taskId),
            "taskBattle" => (NpcConst.NpcBattleScript, taskId),
            "fightBattle" => (NpcConst.NpcBattleScript, 0),
            "transferRole" or "enterDungeo" or "NpcAnwser" => (NpcConst.NpcTransferScript, 0),
            "transmigraPet" or "trans" => (NpcConst.NpcTransmigraPet, 0),
            _ => null,
        };
        var menu = new List<NpcMenuButtonInfo>();
        // The task travels with the entry: "taskBattle" for task 7 confirms a battle with task 7,
        // while "fightBattle" confirms the same script with task 0. An unknown func adds nothing
        // here.
        if (asked is { } entry)
            menu.Add(new(npcId, (long)entry.Confirms, entry.Task, scriptId, false, 0, 0));
        menu.Add(new(npcId, (long)NpcConst.NpcDefaultMsgScript, 0, 0, false, 0, 0));
        return menu;
    }
}
