/*
 * Lists the manors as folds with their gifts beneath, shows the chosen gift and lets the family's
 * leader have it made. A tap on a gift is broadcast as OnClickGiftItem: the screen keeps manor and
 * item and fills the details, while the gift cells set or drop their marks. GiftDays remembers per
 * manor the day of the last gift; it lives in the GuildInfo singleton, so it outlasts this screen.
 * ShowWhatIsLeft turns that, the player's post and the manors held into the state of the button.
 */
namespace Client;

public class UIFamilyGiftCtrl : UICtrlBase
{
    public FoldReuseLayout foldReuseLayout;
    public Node noClick, clickInfo;
    public Image icon;
    public Label _name, info, condition;
    public ButtonBase btnMake;
}

/// <summary>The gifts that the manors of a family have for its members.</summary>
public class UIFamilyGiftScreen() : Screen<UIFamilyGiftCtrl>(UIConst.UIFamilyGift)
{
    /// <summary>
    /// Both 0 until a gift is chosen. The pair is needed to tell gifts apart, as two manors may
    /// give the same item.
    /// </summary>
    public long manorId, itemId;

    private static List<ManorSetDefine> manorSetDefines => Common.m_Configs.ManorSet;
    private static Dictionary<long, long> GiftDays => Singleton<GuildInfo>.Instance.GiftDays;
    /// <summary>
    /// The day as the role info counts it, 0 while that has no activity record. It is only compared
    /// with the days in GiftDays.
    /// </summary>
    private long Today => Shown.roleAttr.active?.day ?? 0;

    protected override void Open()
    {
        (manorId, itemId) = (0, 0);
        m_Ctrl.noClick.Active = true;
        m_Ctrl.clickInfo.Active = false;
        var (list, manors) = (m_Ctrl.foldReuseLayout, manorSetDefines);
        (list.cellScreenBase, list.subCellScreenBase) = (typeof(UIFamilyGiftItemScreen), typeof(UIFamilyGiftSubItemScreen));
        list.onUpdateCell = (cell, i) => ((UIFamilyGiftItemScreen)cell).UpdataItem(manors[i]);
        list.onUpdateSubCell = (cell, i, j) =>
        {
            var (gift, manor) = (manors[i].giftInfo[j], manors[i].ID);
            ((UIFamilyGiftSubItemScreen)cell).UpdataItem(gift, manor, isChosen: (manor, gift.itemId) == (manorId, itemId));
        };
        // One count for each manor, in the order of the manors, since the callbacks use the same
        // index. A manor without gifts counts 0.
        list.subCellCount = [.. manors.Select(manor => manor.giftInfo.OrEmpty().Count)];
        list.cellCount = manors.Count;
        // The cells are built before one is chosen. FindIndex gives -1 when the family holds none
        // of these manors, and Max makes that 0, the first manor.
        list.Rebuild();
        // Those of the family's own manor, if it has one.
        list.ChangeCell(Math.Max(0, manors.FindIndex(manor => Shown.roleAttr.manorIdList.OrEmpty().Contains(manor.ID))));
        list.Rebuild(isMandatory: false);
        Now.On(EventManager.OnClickGiftItem, OnClickGiftItem);
        // Post, manors held and day all decide about the button, so it is judged again when role
        // info comes or a day begins.
        Now.On(EventManager.OnRoleInfo, _ => ShowWhatIsLeft());
        Now.OnNewDay(ShowWhatIsLeft);
        // Leaders are only refused today's gift of a manor that the family holds: it has been made before this login.
        Now.AnswerOrRefusal<NewGuild_NewGuildManorGift.response>(answer =>
        {
            // The manor is taken from the request, not from manorId: the player may have chosen
            // another one while the answer was on its way.
            if (Common.dispatchRequest is NewGuild_NewGuildManorGift.request asked && (answer.isOK || MayGive(asked.manorId)))
                GiftDays[asked.manorId] = Today;
            ShowWhatIsLeft();
        });
        Now.On(m_Ctrl.btnMake.Clicked, () => ClientSendProtocolMsg.SendNewGuildManorGift(manorId, itemId, ShownRid));
    }

    private void OnClickGiftItem(manorsetInfo gift, long manor)
    {
        (manorId, itemId) = (manor, gift.itemId);
        if (Common.m_Configs.GetItemByID(gift.itemId) is not { } item)
            return;
        m_Ctrl.icon.Sprite = UITool.GetItemSprite(item.imageId);
        (m_Ctrl._name.Text, m_Ctrl.info.Text) = (DataManager.Instance.GetItemNameById(item.ID),
            DataManager.Instance.GetItemDescriptionById(item.ID));
        m_Ctrl.noClick.Active = false;
        m_Ctrl.clickInfo.Active = true;
        ShowWhatIsLeft();
    }

    /// <summary>Only a manor that the family holds has gifts for it, one a day.</summary>
    private void ShowWhatIsLeft()
    {
        // With day 120 noted and Today 120 the gift is made; on day 121 it is open again. A manor
        // without an entry has had none.
        var isMade = GiftDays.TryGetValue(manorId, out var day) && day == Today;
        m_Ctrl.condition.Text = Text(TextId.ManorGiftHelp) + (isMade ? Text(TextId.ManorGiftMadeToday) : "");
        // Grey for either reason, but the text above only mentions a gift already made.
        m_Ctrl.btnMake.Node.SetGrey(isMade || !MayGive(manorId));
    }

    /// <summary>
    /// Decides about the button and also how a refusal is read in Open.
    /// </summary>
    private bool MayGive(long manor) =>
        Shown.roleAttr.manorPost == (long)GuildJob.LEADER && Shown.roleAttr.manorIdList.OrEmpty().Contains(manor);
}

public class UIFamilyGiftItemCtrl : UISubCtrlBase { public ButtonBase btn; public Label _name; public Image img; }

public class UIFamilyGiftItemScreen : Sub<UIFamilyGiftItemCtrl>
{
    private const float Turned = 180;

    public ScrollCellParameter? m_Param => param as ScrollCellParameter;
    /// <summary>
    /// Null without a cell parameter, so m_Param! behind "List?." is only reached when there is
    /// one.
    /// </summary>
    private FoldReuseLayout? List => m_Param?.reuseLayout as FoldReuseLayout;

    public override void OnInit()
    {
        // Ends earlier hooks first, or a second init would make one tap run OnClickBtn twice.
        Now.End();
        Now.On(m_Ctrl.btn.Clicked, OnClickBtn);
    }

    public void UpdataItem(ManorSetDefine manor)
    {
        m_Ctrl._name.Text = Text(manor.manorName);
        ShowArrow();
    }

    private void OnClickBtn()
    {
        List?.ChangeCell(m_Param!.index);
        // After ChangeCell, because the arrow asks the list how the cell stands now.
        ShowArrow();
    }

    private void ShowArrow() => m_Ctrl.img.Node.LocalAngles = new(0, 0, List?.IsCellFold(m_Param!.index) == true ? Turned : 0);
}

public class UIFamilyGiftSubItemCtrl : UISubCtrlBase { public ButtonBase btn; public Node select; public UICommonItemCtrl itemCtrl; }

public class UIFamilyGiftSubItemScreen : Sub<UIFamilyGiftSubItemCtrl>
{
    public void UpdataItem(manorsetInfo gift, long manor, bool isChosen)
    {
        // A cell is filled again for other gifts, and the old handlers still hold the old gift and
        // manor. They must go before new ones are hooked up.
        Now.End();
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(gift.itemId, (int)gift.itemNum, -1);
        m_Ctrl.select.Active = isChosen;
        Now.On(m_Ctrl.btn.Clicked, () => EventManager.OnClickGiftItem.BroadcastMessage(gift, manor));
        // Its own broadcast comes back here as well, so the tapped cell gets its mark by the same
        // way in which the others lose theirs.
        Now.On(EventManager.OnClickGiftItem, (chosen, of) => m_Ctrl.select.Active = chosen == gift && of == manor);
    }
}
