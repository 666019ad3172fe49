/*
 * Puts a question with its shuffled answers to the player and sends the chosen one to the npc.
 * Open looks the question up by taskId, copies the template cell once per answer and gives each
 * copy a callback to Choose. Choose remembers the answer and has the cells redraw their marks, and
 * OnClickOk sends the remembered answer and closes the screen.
 */
namespace Client;

public record UINPCAnswerScreenParameter(long taskId, long npcId, NpcInteractArgInfo argInfo) : ScreenParameter;

public class UINPCAnswerCtrl : UICtrlBase
{
    public Label _name;
    public UINPCAnswerItemCtrl itemCtrl;
    public Node parent;
    public ButtonBase btn;
}

/// <summary>A question with its answers in any order. The server knows the right one.</summary>
public class UINPCAnswerScreen() : Screen<UINPCAnswerCtrl, UINPCAnswerScreenParameter>(UIConst.UINPCAnswer, "uispr_uinpcanswer")
{
    private readonly List<UINPCAnswerItemScreen> uINPCs = [];
    private answerInfo? _chosen;

    protected override void Open()
    {
        _chosen = null;
        uINPCs.Clear();
        // The cell is only the pattern for the copies below: it stays hidden, and each copy is
        // shown once it is filled.
        m_Ctrl.itemCtrl.SetActiveEx(false);
        Now.On(m_Ctrl.btn.Clicked, OnClickOk);
        if (Common.m_Configs.GetAnswerByID((int)(m_Param?.taskId ?? 0)) is not { } question)
            return;
        m_Ctrl._name.Text = Text(question.title, 0, "whitewhite", 0).Replace("{{", "{").Replace("}}", "}");
        foreach (var (place, answer) in Common.RandomSortList(question.answerInfo).Index())
        {
            var cell = Now.Copy(m_Ctrl.itemCtrl, m_Ctrl.parent);
            var shown = cell.Use<UINPCAnswerItemScreen>();
            // The place is counted after the shuffle, so the letters run A, B, C down the screen
            // whatever the order in the table.
            shown.UpdateScreen(answer, place, () => Choose(answer));
            uINPCs.Add(shown);
            cell.SetActiveEx(true);
        }
    }

    private void Choose(answerInfo answer)
    {
        _chosen = answer;
        uINPCs.ForEach(cell => cell.SetSelect(answer));
    }

    private void OnClickOk()
    {
        if (_chosen == null)
        {
            Tip(TextId.ChooseOption);
            return;
        }

        // The answerId is the taskId by which the question was looked up, while scriptId and
        // taskId are passed on from argInfo.
        var answer = new NpcInteractArgInfo
        {
            scriptId = m_Param!.argInfo.scriptId,
            taskId = m_Param.argInfo.taskId,
            answerId = m_Param.taskId,
        };
        // The picture goes before the text: img 0 and txt 512 send 512, img 7 and txt 512 send 7.
        if (_chosen.img > 0 || _chosen.txt > 0)
            answer.result = _chosen.img > 0 ? _chosen.img : (long)_chosen.txt;
        ClientSendProtocolMsg.SendNpcInteract(m_Param.npcId, answer, ShownRid);
        CloseSelf();
    }
}

public class UINPCAnswerItemCtrl : UISubCtrlBase { public ButtonBase tog; public Image img, select; public Label txtContent, txtTitle; }

public class UINPCAnswerItemScreen : Sub<UINPCAnswerItemCtrl>
{
    public answerInfo info;

    public void UpdateScreen(answerInfo answer, int place, Action chosen)
    {
        Now.End();
        info = answer;
        // Comes after info is set: in a new cell info is still null, and null would match it and
        // show the mark.
        SetSelect(null);
        Now.On(m_Ctrl.tog.Clicked, chosen);
        m_Ctrl.txtTitle.Text = $"{(char)('A' + place)}";
        m_Ctrl.img.SetActiveEx(answer.img > 0);
        if (answer.img > 0)
            m_Ctrl.img.Sprite = UITool.GetPetStaticImage(answer.img);
        m_Ctrl.txtContent.SetActiveEx(answer.txt > 0);
        if (answer.txt > 0)
            m_Ctrl.txtContent.Text = Text(answer.txt);
    }

    public void SetSelect(answerInfo? chosen) => m_Ctrl.select.SetActiveEx(chosen == info);
}
