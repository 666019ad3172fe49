/*
 * Shows the ranking of the peak duels and, stage by stage, the rewards for right guesses. Opening
 * hooks up the buttons and answers, asks the server for the data and draws once with what is
 * there. The answer is kept in _data, from which ShowAll builds the ranking cells and ShowRewards
 * the reward rows of curStage. PeakGuesses watches the role's record and has the data asked for
 * again when guesses or taken rewards change. The two item classes fill single cells and are
 * handed their values through setData.
 */
namespace Client;

public class UIPeakPKCtrl : UICtrlBase
{
    public ButtonBase btnEnterPeakPK, btnPeakPKInfoView, leftBtn, rightBtn;
    public Label mJCTitleText, txtFare;
    [Optional] public Label? stageText, stageInfoText, stageOpenTimeText, myInfoText;
    [Optional] public ButtonBase? btnInfo;
    public Node scrollhxRank, scrolljcReward;
    public UIPeakPKPlayerItemCtrl ItemClone;
    public UIPeakPKJCRewardItemCtrl JCItemClone;

    /// <summary>Whose rewards are shown.</summary>
    public int curStage;
}

/// <summary>The duels of the peak: who has made it into them, and what right guesses bring.</summary>
public class UIPeakPKScreen() : Screen<UIPeakPKCtrl>(UIConst.UIPeakPK)
{
    /// <summary>
    /// The fare shown and the journey asked for both go by this id, so they can't come apart.
    /// </summary>
    private const int Arena = 59;

    private readonly Scope _ranking = new(), _rewards = new();
    private PeakPK_GetPeakPKData.response? _data;                          // none until the server has told it

    protected override void Open()
    {
        Now.Own(_ranking.End);
        Now.Own(_rewards.End);
        m_Ctrl.curStage = 1;
        m_Ctrl.ItemClone.SetActiveEx(false);
        m_Ctrl.JCItemClone.SetActiveEx(false);
        m_Ctrl.txtFare.Text = MapItemScreen.FareTo(Common.m_Configs.GetTransferByID(Arena));
        Now.On(m_Ctrl.btnEnterPeakPK.Clicked, () => ClientSendProtocolMsg.SendOtherTransfer(Arena, ShownRid));
        Now.On(EventManager.OnMapDrawOk, _ => CloseSelf());
        Now.Opens<UIPeakGroupInfoScreen>(m_Ctrl.btnPeakPKInfoView);
        Now.On(m_Ctrl.leftBtn.Clicked, () => Turn(-1));
        Now.On(m_Ctrl.rightBtn.Clicked, () => Turn(1));
        Now.Answer<PeakPK_GetPeakPKData.response>(data =>
        {
            _data = data;
            ShowAll();
        });
        // The content of this answer isn't read here: its arrival is the sign to count the guesses
        // in the role's record again.
        Now.Answer<PeakPK_GetMyPeakPKInfo.response>(_ => ShowAll());
        PeakGuesses.Heed(Now, Shown, () => ClientSendProtocolMsg.SendPeakPKAllData(ShownRid));
        ClientSendProtocolMsg.SendPeakPKAllData(ShownRid);
        // Draws before the server has answered: _data is still null, so the ranking and the reward
        // rows stay empty, but title and arrows already stand.
        ShowAll();
    }

    private void Turn(int step)
    {
        // Stages run from 1 to PeakDuels.Final and don't wrap round: a step of -1 from stage 1
        // gives 0 and is clamped back to 1.
        m_Ctrl.curStage = Math.Clamp(m_Ctrl.curStage + step, 1, PeakDuels.Final);
        ShowRewards();
    }

    private void ShowAll()
    {
        // Ends the scope of the cells drawn before, as the whole list is copied anew on each call.
        _ranking.End();
        foreach (var (place, fighter) in (_data?.peakHXList).OrEmpty().Index())
        {
            var cell = _ranking.Copy(m_Ctrl.ItemClone, m_Ctrl.scrollhxRank);
            cell.Use<UIPeakPKPlayerItemScreen>().setData(fighter.showName, fighter.peakScore, fighter.allDamage, place);
            cell.SetActiveEx(true);
        }

        ShowRewards();
    }

    private void ShowRewards()
    {
        // The rewards have a scope of their own, so turning the stage rebuilds these rows and
        // leaves the ranking alone.
        _rewards.End();
        var stage = m_Ctrl.curStage;
        PageArrows.Show(m_Ctrl.leftBtn, m_Ctrl.rightBtn, stage, PeakDuels.Final);
        var rows = Common.m_Configs.PeakPKRewardJC.FindAll(row => row.stage == stage);
        // The title comes from the first row of the stage, and is empty when the tables have no
        // row for it.
        m_Ctrl.mJCTitleText.Text = rows is [var first, ..] ? LanguageUtil.IsTraditional ? first.titleNameTw : first.titleNameCn : "";
        _rewards.Copies(m_Ctrl.JCItemClone, m_Ctrl.scrolljcReward, _data == null ? [] : rows, (cell, row) =>
            cell.Use<UIPeakPKJCRewardItemScreen>().setData(row, stage, GetZhongJiangCount(stage)));
    }

    /// <summary>How often the role has guessed right.</summary>
    public int GetZhongJiangCount(int stage) =>
        _data == null ? 0 : PeakDuels.CountRight(_data.PairsOf(stage), Shown.roleAttr.GuessesOf(stage));
}

/// <summary>What the role has guessed and taken comes with its record, which changes for many other reasons as well.</summary>
internal static class PeakGuesses
{
    public static void Heed(Scope scope, Role role, Action changed)
    {
        // The state to compare with is taken at once, so the first message about the role counts
        // only if something differs from now.
        var before = Kept(role.roleAttr);
        scope.On(EventManager.OnRoleInfo, rid =>
        {
            if (rid != role.roleAttr.rid || Kept(role.roleAttr) == before)
                return;
            // Remembered before the callback runs, so that the same change isn't reported a second
            // time.
            before = Kept(role.roleAttr);
            changed();
        });
    }

    /// <summary>
    /// The tuple's parts are compared as objects, that is by reference: a list that was replaced
    /// counts as changed even with equal content, while an entry added to the same list isn't
    /// noticed.
    /// </summary>
    private static (object?, object?, object?, object?, object?) Kept(RoleAttr role) =>
        (role.peakPKJCGroup1List, role.peakPKJCGroup2List, role.peakPKJCGroup3List, role.peakPKJCGroup4List, role.peakPKJCReceiveList);
}

public class UIPeakPKPlayerItemCtrl : UISubCtrlBase
{
    public Label mNameTmp, mScoreTmp, mHurtTmp, mRankTmp;
    public Image rankImg;
    [Optional] public Image? headImg;
}

public class UIPeakPKPlayerItemScreen : Sub<UIPeakPKPlayerItemCtrl>
{
    private const int Medals = 5;

    /// <summary>
    /// The rank counts from 0. Ranks 0 to 4 get a picture, paiming1 to paiming5, and rank 5 is the
    /// first to be written out, as 第6名.
    /// </summary>
    public void setData(string name, long score, long hurt, long rank)
    {
        m_Ctrl.mNameTmp.Text = StringUtil.TypedName(name);
        (m_Ctrl.mScoreTmp.Text, m_Ctrl.mHurtTmp.Text) = (Text(TextId.PeakScore, score), Text(TextId.PeakDamage, hurt));
        m_Ctrl.rankImg.SetActiveEx(rank < Medals);
        m_Ctrl.mRankTmp.SetActiveEx(rank >= Medals);
        if (rank < Medals)
            m_Ctrl.rankImg.Sprite = UITool.FromAtlas("uispr_billboard", $"paiming{rank + 1}");
        else
            m_Ctrl.mRankTmp.Text = $"第{rank + 1}名";
    }
}

public class UIPeakPKJCRewardItemCtrl : UISubCtrlBase
{
    public Label mTitle;
    public Node scrollRewardList;
    public ButtonBase mReceive;
    public Image mYiLingQu;
    public UICommonItemCtrl ItemClone;
    public CommonPetCtrl PetClone;
}

public class UIPeakPKJCRewardItemScreen : Sub<UIPeakPKJCRewardItemCtrl>
{
    /// <summary>
    /// A reward entry needs at least this many parts between commas to be taken as a gift.
    /// </summary>
    private const int PartsOfGift = 3;

    public void setData(PeakPKRewardJCDefine row, int stage, int count)
    {
        // A row may be filled more than once. Without ending what the last call hooked up, one
        // click on the button would send the request again for each earlier call.
        Now.End();
        m_Ctrl.ItemClone.SetActiveEx(false);
        m_Ctrl.PetClone.SetActiveEx(false);
        // Reaching the number is enough: with 3 right guesses and countJC 2 the row is won and
        // reads (3/2) in green.
        var isWon = count >= row.countJC;
        // A reward counts as taken only if stage and row ID both match, and a missing list means
        // nothing was taken.
        var isTaken = Shown.roleAttr.peakPKJCReceiveList.OrEmpty()
            .Exists(taken => taken.stage == stage && taken.rewardID == row.ID);
        m_Ctrl.mTitle.Text =
            Text(TextId.PeakGuessedTimes, row.countJC) + $"<color={(isWon ? "green" : "red")}>({count}/{row.countJC})</color>";
        m_Ctrl.mReceive.SetActiveEx(isWon && !isTaken);
        m_Ctrl.mYiLingQu.SetActiveEx(isTaken);
        Now.On(m_Ctrl.mReceive.Clicked, () =>
        {
            Log.Info("发送领奖协议给服务器");
            ClientSendProtocolMsg.SendPeakPKReceiveJCReward(stage, row.ID, ShownRid);
        });
        // TakeWhile stops at the first entry that is too short, so whatever follows it is left out
        // too, even if complete.
        PassGifts.Fill(Now, [.. row.reward.OrEmpty().TakeWhile(gift => gift.Split(',').Length >= PartsOfGift)], m_Ctrl.scrollRewardList,
            m_Ctrl.ItemClone, m_Ctrl.PetClone);
    }
}
