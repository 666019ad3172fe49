/*
 * Runs the page of a pet contest, with its ranking, prizes and buttons, from what the server
 * answers. AskHowItStands sends a request, and OnGetRankResponse alone decides from the answer's
 * flags which buttons show. Getting a pet, entering it and taking the reward go out through the
 * same SendNewGetActivityRank, told apart by its first argument, and don't touch the view
 * themselves. The page asks again on a new day and after the closing hour, and each answer sets
 * the timer for that hour anew.
 */
namespace Client;

public class UIActivityPetCtrl : UISubCtrlBase
{
    public ButtonBase btnRemine, btnReceived, btnSubmit;
    public Label txtName;
    public RawImage raw;
    public ReuseLayout topList;
    public Label txtTime;
    public ReuseLayout award;
    public Image btnApplied, btnCommitted;
    public ButtonBase btnGet;
    public Image imgEnd, btnGeted;
}

/// <summary>A contest round one kind of pet: get one, raise it, enter it, and win by its points.</summary>
public class UIActivityPetScreen : Page<UIActivityPetCtrl>
{
    internal const int Row = 1, ForAllOthers = 9999999;
    /// <summary>
    /// The first argument of SendNewGetActivityRank; UIGetActivityPetScreen sends 2 for its own
    /// request. NoPet fills the place of a pet's index in requests that concern none.
    /// </summary>
    private const int Look = 1, Enter = 3, GetReward = 4, NoPet = -1;
    private const int LeastLevel = 140;
    /// <summary>
    /// The name under which the figure is shown and hidden again, so both calls must use the same
    /// one.
    /// </summary>
    private const string Figure = "JiangLi";

    private readonly ActivityDefine? actDef = Common.m_Configs.GetActivityByID(Row);
    private Rows<ActvityRankInfo> _ranking;
    private Scheduler? _end;

    private activityrequireInfo? Contest => actDef?.need.FirstOrDefault();

    protected override void Open()
    {
        Now.Answer<Other_GetActivityRank.response>(OnGetRankResponse);
        Now.Opens<UIRefineryManualTipsScreen>(m_Ctrl.btnRemine, () => new UIRefineryManualTipsScreenParameter(TextId.ContestHelp));
        Now.On(m_Ctrl.btnGet.Clicked, () => ClientSendProtocolMsg.SendNewGetActivityRank(GetReward, NoPet, ShownRid));
        // Has to exist before AskHowItStands is called below, because the answer is shown through
        // it.
        _ranking = new(Now, m_Ctrl.topList, typeof(UIActivityPetItemScreen), key: row => row.order);
        if (Contest is { } contest)
        {
            Now.Opens<UIGetActivityPetScreen>(m_Ctrl.btnReceived, () => new UIGetActivityPetScreenParameter((int)contest.petId));
            // WhyNot gives 0 for a pet that may enter, otherwise the text that says why not. Level
            // 140 with trans 1 passes; level 139, or trans 0 at any level, doesn't.
            Now.Opens<UISelectPetMsgBoxScreen>(m_Ctrl.btnSubmit,
                () => new UISelectPetMsgBoxScreenParam((_, index, _, _) => Submit(index), [contest.petId], TextId.ChoosePet, 0, false)
                { WhyNot = pet => pet.level >= LeastLevel && pet.trans != 0 ? 0 : TextId.ContestNeedsRebornPet });
            ActivityList(contest);
        }

        // Reads _end when the page goes, not now, and so stops the latest timer, whichever answer
        // set it.
        Now.Own(() => _end?.StopScheduler());
        Now.OnNewDay(AskHowItStands);
        Now.LookAgain(m_Ctrl.topList, AskHowItStands);
        AskHowItStands();
    }

    public void AskHowItStands() => ClientSendProtocolMsg.SendNewGetActivityRank(Look, NoPet, ShownRid);

    /// <summary>The round may end while the page is open.</summary>
    private void AwaitEnd()
    {
        _end?.StopScheduler();
        if (Contest is not { } contest)
            return;
        var now = Timer.ConvertUnixTimeToDateTime(Role.serverTime);
        // Only the hour and minute are laid on the server's current date. With an end at 22:30 and
        // the time at 22:00 the wait is 1800 + 1 seconds; the extra second puts the question after
        // the end. Past that hour no timer is set, and the question on a new day leads back here.
        var end = now.Date.AddHours(contest.hour).AddMinutes(contest.min);
        if (now < end)
            _end = Scheduler.DaleyScheduler((float)(end - now).TotalSeconds + 1, () => Now.Asks(AskHowItStands));
    }

    private void ActivityList(activityrequireInfo contest)
    {
        m_Ctrl.txtName.Text = Text(TextId.ContestOf, DataManager.Instance.GetPetNameById(contest.petId));
        m_Ctrl.txtTime.Text = Text(TextId.ContestEnds, contest.year, contest.month, contest.day, contest.hour, contest.min);
        var figures = UIRoleAgenter.Instance;
        figures.HideUIRole(Figure);
        if (Common.m_Configs.GetMonsterByID(contest.petId) is { } kind)
            CloseUp.Of(figures.ShowUIRoleToRawImage(Figure, m_Ctrl.raw, kind.imageId, 0, 1, (int)ActionEnum.STAND, 0, 0, 0,
                true, 1, ERenderLayer.NewUiRole));
        Now.Own(() => figures.HideUIRole(Figure));
        // A rank with several prizes gets a single row, whose cell gathers them. actDef can't be
        // null here, since the contest was taken from it.
        new Rows<int>(Now, m_Ctrl.award, typeof(UIActivityPetAwardScreen), key: rank => rank)
            .Show([.. actDef!.reward.Select(reward => reward.rankNum).Distinct()]);
    }

    private void Submit(long index)
    {
        // The pet may have left the role while the choice was open, so its index is looked up
        // again before it is sent.
        if (Shown.petInfos.ContainsKey(index))
            ClientSendProtocolMsg.SendNewGetActivityRank(Enter, index, ShownRid);
    }

    public void OnGetRankResponse(Other_GetActivityRank.response answer)
    {
        // Taken before Show replaces the rows. The list moves to the player's own row only when it
        // newly appears, so a refresh doesn't pull away someone who has scrolled.
        var wasIn = PlaceOfOwn() >= 0;
        _ranking.Show([.. answer.rankInfo.OrEmpty().Values], stay: true);
        if (!wasIn && PlaceOfOwn() is >= 0 and var own)
            m_Ctrl.topList.Reveal(own);
        AwaitEnd();
        var (isOpen, hasEntered) = (answer.isOpen, answer.sendPetFlg);
        m_Ctrl.imgEnd.SetActiveEx(!isOpen);
        m_Ctrl.raw.SetActiveEx(isOpen);
        m_Ctrl.btnReceived.SetActiveEx(isOpen && !answer.getPetFlg);
        // After the round has ended, a fetched pet is still marked for those who entered it, but
        // no longer for those who didn't.
        m_Ctrl.btnApplied.SetActiveEx(answer.getPetFlg && (isOpen || hasEntered));
        m_Ctrl.btnSubmit.SetActiveEx(isOpen && !hasEntered);
        m_Ctrl.btnCommitted.SetActiveEx(isOpen && hasEntered);
        // The reward can be taken after the end, by those who entered, until getRewardFlg is set;
        // then btnGeted takes its place.
        m_Ctrl.btnGet.SetActiveEx(!isOpen && hasEntered && !answer.getRewardFlg);
        m_Ctrl.btnGeted.SetActiveEx(!isOpen && hasEntered && answer.getRewardFlg);

        int PlaceOfOwn() => _ranking.All.ToList().FindIndex(row => row.name == Shown.roleAttr.name);
    }
}

public class UIActivityPetItemCtrl : UISubCtrlBase { public Node top; public Image mine; public Label txtName, score, timer; }

public class UIActivityPetItemScreen : Cell<UIActivityPetItemCtrl, ActvityRankInfo>
{
    protected override void Fill()
    {
        OnTop(Index + 1);
        m_Ctrl.mine.SetActiveEx(Row.name == Shown.roleAttr.name);
        (m_Ctrl.txtName.Text, m_Ctrl.score.Text) = (StringUtil.TypedName(Row.name), $"{Row.point}");
        m_Ctrl.timer.Text = $"{Timer.ConvertUnixTimeToSpString(Row.time, true)}\n{Timer.ConvertUnixTimeToSpString(Row.time)}";
    }

    /// <summary>The first three wear a badge, the others their number.</summary>
    public void OnTop(int order)
    {
        // Orders 1 to 3 light children 0 to 2. Order 7 becomes Math.Min(7, 4) - 1 = 3, the child
        // that holds the label for the number.
        foreach (var (i, badge) in m_Ctrl.top.Children.Index())
            badge.SetActiveEx(i == Math.Min(order, 4) - 1);
        if (order > 3)
            m_Ctrl.top.Children[3].Get<Label>()!.Text = $"{order}";
    }
}

public class UIActivityPetAwardCtrl : UISubCtrlBase { public Label top; public UICommonItemCtrl item1, item2; }

public class UIActivityPetAwardScreen : Cell<UIActivityPetAwardCtrl, int>
{
    protected override void Fill()
    {
        m_Ctrl.top.Text = Row == UIActivityPetScreen.ForAllOthers ? Text(TextId.PrizeForAll) : Text(TextId.RankNumber, Row);
        var gifts = (Common.m_Configs.GetActivityByID(UIActivityPetScreen.Row)?.reward ?? [])
            .FindAll(gift => gift.rankNum == Row && (gift.itemId >= 1 || gift.currencyValue >= 1));
        Show(m_Ctrl.item1, gifts.FirstOrDefault());
        // With a single gift nothing is left after Skip(1), so null is passed and Show hides the
        // second cell.
        Show(m_Ctrl.item2, gifts.Skip(1).LastOrDefault());
    }

    private static void Show(UICommonItemCtrl cell, activityrequireInfo? gift)
    {
        cell.SetActiveEx(gift != null);
        if (gift == null)
            return;
        if (gift.itemId >= 1)
            cell.Use<UICommonItemScreen>().UpdateItemById(gift.itemId, gift.itemNum, -1);
        else
            cell.Use<UICommonItemScreen>().UpdateItemByType((int)gift.currencyType, gift.currencyValue);
    }
}

public record UIGetActivityPetScreenParameter(int petId) : ScreenParameter;
public class UIGetActivityPetCtrl : UICtrlBase
{
    public ButtonBase btnOk, btnCancel;
    public Image icon;
    public Label info;
}

public class UIGetActivityPetScreen() : Screen<UIGetActivityPetCtrl, UIGetActivityPetScreenParameter>(UIConst.UIGetActivityPet)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnCancel.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnOk.Clicked, () =>
        {
            ClientSendProtocolMsg.SendNewGetActivityRank(2, -1, ShownRid);
            CloseSelf();
        });
        // Without a parameter, id 0 is looked up. If no kind is found, picture and text stay as
        // they are, but both buttons already work.
        if (Common.m_Configs.GetMonsterByID(m_Param?.petId ?? 0) is not { } kind)
            return;
        m_Ctrl.icon.Sprite = UITool.GetPetStaticImage(kind.imageId);
        m_Ctrl.info.Text = Text(TextId.RaiseForContest, DataManager.Instance.GetPetNameById(kind.ID));
        Now.TellsOfPet(m_Ctrl.icon, kind.ID);
    }
}
