using static SprotoType.Lottery_LotteryInfoGet.response;

namespace Client;

public class UILotteryLogCtrl : UICtrlBase
{
    public ButtonBase btnClose;
    public ToggleBase tog1, tog2;
    public Node bigSmall, choujiang;
    public ReuseLayout reuse1, reuse2;
    public Label txt, txtAll;
}

/// <summary>The guesses and draws of a role.</summary>
public class UILotteryLogScreen(ScreenParameter? p) : Screen<UILotteryLogCtrl>(UIConst.UILotteryLog, p)
{
    private const int Guesses = 1, Draws = 2, Most = 300;

    protected override void Open()
    {
        m_Ctrl.txt.SetActiveEx(DataManager.Instance.GetLotteryLuckCount() >= 1);
        m_Ctrl.txtAll.Text = $"{Singleton<Role>.Instance.roleAttr.lotteryAllTimes}";
        var guesses = new Rows<resultListInfo>(Now, m_Ctrl.reuse1, typeof(UILotteryLogItem1Screen), record => record);
        var draws = new Rows<rewardListInfo>(Now, m_Ctrl.reuse2, typeof(UILotteryLogItem2Screen), record => record);
        guesses.Show([]);
        draws.Show([]);
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        Now.On(m_Ctrl.tog1.Changed, on => SetMode(on, Guesses));
        Now.On(m_Ctrl.tog2.Changed, on => SetMode(on, Draws));
        Now.Answer<Lottery_LotteryInfoGet.response>(answer =>
        {
            if (answer.type == Guesses)
                guesses.Show(answer.resultInfoList.OrEmpty());
            else
                draws.Show(answer.rewardInfoList.OrEmpty());
        });
        m_Ctrl.tog1.NewIsOn = true;
    }

    private void SetMode(bool on, int type)
    {
        if (!on)
            return;
        m_Ctrl.bigSmall.SetActiveEx(type == Guesses);
        m_Ctrl.choujiang.SetActiveEx(type == Draws);
        ClientSendProtocolMsg.SendLotteryInfoGet(type, 1, Most);
    }
}

public class UILotteryLogItem1Ctrl : UISubCtrlBase { public Label time, point, result, stage; }
public class UILotteryLogItem1Screen(UISubCtrlBase control, ScreenParameter? p) : Cell<UILotteryLogItem1Ctrl, resultListInfo>(control, p)
{
    protected override void Fill()
    {
        const int highestSmall = 3;
        m_Ctrl.time.Text = TimeUtil.ConvertUnixTimeToString(Row.date);
        m_Ctrl.point.Text = $"{Row.result}";
        m_Ctrl.result.Text = Text(Row.result <= highestSmall ? TextId.SmallCame : TextId.LargeCame);
        m_Ctrl.stage.Text = Text(Row.isCorrect ? TextId.GuessedRight : TextId.GuessedWrong);
    }
}

public class UILotteryLogItem2Ctrl : UISubCtrlBase { public Label txtTime, txtWay; public ButtonBase btn; }
public class UILotteryLogItem2Screen(UISubCtrlBase control, ScreenParameter? p) : Cell<UILotteryLogItem2Ctrl, rewardListInfo>(control, p)
{
    protected override void Fill()
    {
        m_Ctrl.txtTime.Text = TimeUtil.ConvertUnixTimeToString(Row.date);
        m_Ctrl.txtWay.Text = Text(Row.times == 1 ? TextId.DrawOnce : TextId.DrawTenTimes);
        Now.On(m_Ctrl.btn.Clicked, () => GameUIManager.Instance.OpenUI<UILotteryLogLookScreen>(new UILotteryLogLookScreenParameter(Row.date, Row.itemList.OrEmpty())));
    }
}

public class UILotteryLogLookScreenParameter(long time, List<LotteryRewardInfo> lottery) : ScreenParameter { public long time = time; public List<LotteryRewardInfo> lottery = lottery; }
public class UILotteryLogLookCtrl : UICtrlBase { public Label txtTime; public ButtonBase btnClose; public ReuseLayout reuseLayout; }

/// <summary>What a draw has brought.</summary>
public class UILotteryLogLookScreen(ScreenParameter? p) : Screen<UILotteryLogLookCtrl, UILotteryLogLookScreenParameter>(UIConst.UILotteryLogLook, p)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        m_Ctrl.txtTime.Text = TimeUtil.ConvertUnixTimeToString(m_Param?.time ?? 0);
        new Rows<LotteryRewardInfo>(Now, m_Ctrl.reuseLayout, typeof(UILotteryLogLookItemScreen), prize => prize).Show(m_Param?.lottery ?? []);
    }
}

public class UILotteryLogLookItemCtrl : UISubCtrlBase { public UICommonItemCtrl itemCtrl; public ButtonBase btn; }
public class UILotteryLogLookItemScreen(UISubCtrlBase control, ScreenParameter? p) : Cell<UILotteryLogLookItemCtrl, LotteryRewardInfo>(control, p)
{
    protected override void Fill()
    {
        var item = LotteryBoard.ItemOf(Row);
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemByItemDefine(Common.m_Configs?.GetItemByID(item), (int)Row.itemNum, -1, true);
        Now.On(m_Ctrl.btn.Clicked, () => UITool.OpenUIItemDetailsScreen(item, null, EUIItemMode.Look, 0));
    }
}

public class UILotteryTipsCtrl : UICtrlBase { public ButtonBase btnClose; public ReuseLayout reuseLayout; }

/// <summary>The prizes and what they are.</summary>
public class UILotteryTipsScreen(ScreenParameter? p) : Screen<UILotteryTipsCtrl>(UIConst.UILotteryTips, p)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        new Rows<LotteryDefine>(Now, m_Ctrl.reuseLayout, typeof(UILotteryTipsItemScreen), row => row.ID).Show(Common.m_Configs?.Lottery ?? []);
    }
}

public class UILotteryTipsItemCtrl : UISubCtrlBase { public Image bg, icon; public Label txtName, txtInfo; }
public class UILotteryTipsItemScreen(UISubCtrlBase control, ScreenParameter? p) : Cell<UILotteryTipsItemCtrl, LotteryDefine>(control, p)
{
    protected override void Fill()
    {
        (m_Ctrl.bg.Sprite, m_Ctrl.icon.Sprite) = (UITool.GetLotterySprite(Row.diId), UITool.GetLotterySprite($"{Row.imageId}"));
        (m_Ctrl.txtName.Text, m_Ctrl.txtInfo.Text) = (DataManager.Instance.GetLotteryName(Row.ID), DataManager.Instance.GetLotteryDes(Row.ID));
    }
}
