/*
 * Fills one cell for a war order task and turns its buttons into requests for that task. Updata
 * has to run first, as it stores the role, the table row and the index that the other methods
 * read, and hooks the buttons. Claiming and paid finishing are sent through Action; handing in
 * first opens a window to choose the item or pet, and the request goes out with that choice. Which
 * buttons can be seen follows from the task's status and the row's type.
 */
namespace Client;

public class UIWarOrderTaskItemCtrl : UISubCtrlBase
{
    public Label taskTitle, taskDesc;
    public Node scrollRectTaskItem, FinishBiaoJi;
    public ButtonBase btn_qianwang, btn_lingqu, btn_tijiao, btn_zhiyin, btn_yijianFihish;
    public UICommonItemCtrl ItemClone;
    public CommonPetCtrl PetClone;
}

/// <summary>A task of the war order: something to do, or a thing or a pet to hand in.</summary>
public class UIWarOrderTaskItemScreen : Sub<UIWarOrderTaskItemCtrl>
{
    /// <summary>
    /// What SendWarOrderHandle is told to do. GiveItem and GivePet are also compared with row.type,
    /// so their numbers have to agree with the types in the task table.
    /// </summary>
    internal const int Go = 1;
    private const int GiveItem = 2, GivePet = 3, Claim = 4, Finish = 5;
    private const int Open = 0, Done = 1, Claimed = 2;

    private Role role;
    private WarOrderTaskDefine row;
    private int taskIndex;

    private bool IsHandIn => row.type is GiveItem or GivePet;

    public void Updata(Role role, WarOrderTaskData task, int index)
    {
        // Drops the handlers of the last Updata, or a click on a refilled cell would be answered
        // twice. It comes before the lookup, so a cell whose task has no row is left without
        // handlers.
        Now.End();
        if (Common.m_Configs.GetWarOrderTaskByID(task.taskID) is not { } found)
            return;
        this.role = role;
        row = found;
        taskIndex = index;
        m_Ctrl.ItemClone.SetActiveEx(false);
        m_Ctrl.PetClone.SetActiveEx(false);
        m_Ctrl.taskTitle.Text = LanguageUtil.IsTraditional ? row.nameTn : row.nameCn;
        ShowProgress(task);
        Now.On(EventManager.OnItemInfo, _ => ShowProgress(task));
        PassGifts.Fill(Now, row.reward, m_Ctrl.scrollRectTaskItem, m_Ctrl.ItemClone, m_Ctrl.PetClone);

        m_Ctrl.FinishBiaoJi.SetActiveEx(task.taskStatus == Claimed);
        m_Ctrl.btn_lingqu.SetActiveEx(task.taskStatus == Done);
        // An open task shows either this button or the one for handing in, never both. With status
        // 0 and type 2 the player sees those for handing in, synthesis and paid finishing.
        m_Ctrl.btn_qianwang.SetActiveEx(task.taskStatus == Open && !IsHandIn);
        m_Ctrl.btn_tijiao.SetActiveEx(task.taskStatus == Open && IsHandIn);
        m_Ctrl.btn_zhiyin.SetActiveEx(task.taskStatus == Open && row.type == GiveItem);
        m_Ctrl.btn_yijianFihish.SetActiveEx(task.taskStatus == Open);
        Now.On(m_Ctrl.btn_qianwang.Clicked, GoThere);
        Now.On(m_Ctrl.btn_tijiao.Clicked, HandIn);
        Now.On(m_Ctrl.btn_zhiyin.Clicked,
            () => GameUIManager.Instance.OpenUI<UITipsItemSynthesisScreen>(new UITipsItemSynthesisScreenParameter((int)Wanted(), true,
                role, 0), isAsycLoad: true));
        Now.On(m_Ctrl.btn_lingqu.Clicked, () => Handle(Claim));
        var price = Common.m_Configs.GetConfig().warOrderOneKeyPrice;
        Now.On(m_Ctrl.btn_yijianFihish.Clicked, () =>
            AskToPay(PassGifts.Question(TextId.AskToFinishWarOrder, StringUtil.CurrecyToString(ECurrecyType.Diamond, price, 24) ?? "",
                    role.roleAttr),
                ECurrecyType.Diamond, price, role.roleAttr.rid, Action(Finish),
                () => WhyNotFinish(role.roleAttr, index, found.ID)));
    }

    /// <summary>Of things, as many as the role has ready.</summary>
    private void ShowProgress(WarOrderTaskData task)
    {
        // With row.num 5, a role that has 8 ready sees 5/5 in green, and one with 3 sees 3/5 in
        // red. Other types, and tasks no longer open, show the count kept in the task.
        var number = row.type == GiveItem && task.taskStatus == Open
            ? Math.Min(row.num, role.Belongings.CountOf(Wanted(), Aim.Use)) : task.taskCount;
        var progress = row.type == GivePet ? "" : $"<color={(number >= row.num ? "green" : "red")}>({number}/{row.num})</color>";
        m_Ctrl.taskDesc.Text = string.Format(LanguageUtil.IsTraditional ? row.descTn : row.descCn, row.num) + progress;
    }

    /// <summary>Battles go on while the player is asked, and at midnight another task takes the place of this one.</summary>
    private static TextId WhyNotFinish(RoleAttr owner, int index, long id) =>
        owner.warOrderTaskList.OrEmpty().ElementAtOrDefault(index) is not { taskStatus: Open } task || task.taskID != id
            ? TextId.WarOrderTaskIsOver
            : owner.WarOrderRoom(Common.m_Configs) > 0 ? 0 : TextId.WarOrderFinishTomorrow;

    /// <summary>
    /// The condition is text; where it holds no number the result is 0.
    /// </summary>
    private long Wanted() => long.TryParse(row.condition, out var id) ? id : 0;

    /// <summary>For the task as it stands now, whatever the cell shows when the answer comes.</summary>
    private Action Action(int type, long thing = 0)
    {
        var (index, rid) = (taskIndex, role.roleAttr.rid);
        return () => ClientSendProtocolMsg.SendWarOrderHandle(index, type, thing, rid);
    }

    private void Handle(int type, long thing = 0) => Action(type, thing)();

    private bool IsShownRole()
    {
        if (role.roleAttr.rid == Role.realCurLoginRid)
            return true;
        Tip(TextId.SwitchToThisRole);
        return false;
    }

    private void GoThere()
    {
        // "2#UIBagPanel" is split into "2" and the name of a window to open here. With any other
        // first part, even an empty one, Go is sent instead.
        var (windows, way) = (GameUIManager.Instance, row.callGoto.Split('#'));
        if (way[0] != "2")
        {
            Handle(Go);
            return;
        }

        if (!IsShownRole())
            return;
        // A name that isn't listed, or none after the 2, opens nothing, so a new window needs its
        // own case.
        switch (way.ElementAtOrDefault(1))
        {
            case "UINewStore":
                windows.OpenUI<UINewStoreScreen>(null, isAsycLoad: true);
                break;
            case "UIBagPanel":
                windows.OpenUI<UIBagPanelScreen>(new UIBagPanelScreenParam(EUIBagMode.Bag), isAsycLoad: true);
                break;
            case "UIPetPanel":
                windows.OpenUI<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Pet, -1), isAsycLoad: true);
                break;
        }
    }

    private void HandIn()
    {
        if (!IsShownRole())
            return;
        // Copied now, as the choice comes later, when another Updata may have changed the fields.
        var (windows, index, rid) = (GameUIManager.Instance, taskIndex, role.roleAttr.rid);
        // The button for this shows only while IsHandIn holds, so what isn't GiveItem here is
        // GivePet.
        if (row.type == GiveItem)
            windows.OpenUI<UISelectItemMsgBoxScreen>(new UISelectItemMsgBoxScreenParameter(UISelectItemType.All, [Wanted()],
                item => ClientSendProtocolMsg.SendWarOrderHandle(index, GiveItem, item, rid), rid)
            { WhyNot = item => WhyNotGive(rid, ((ItemInfo)item).itemId, row.num) }, isAsycLoad: true);
        else
            windows.OpenUI<UISelectPetMsgBoxScreen>(new UISelectPetMsgBoxScreenParam((_, pet, _, _) =>
                ClientSendProtocolMsg.SendWarOrderHandle(index, GivePet, pet, rid), [Wanted()], TextId.ChoosePet, rid, false)
            { WhyNot = pet => role.Belongings.WhyNot(pet, Aim.Use), IsHandIn = true }, isAsycLoad: true);
    }
}
