/*
 * Runs a guess with the die and shows whether a guess was right. The die window sends the guess as
 * it opens and keeps rolling until an answer comes; two seconds later it shows the face, and four
 * seconds after that it closes. Ten seconds without an answer close it with a tip. The result
 * window broadcasts OnLuckeyNext with its index when its scope ends, so listeners go on only after
 * it.
 */
namespace Client;

public record UILotterySaiziScreenParameter(int num) : ScreenParameter;
public class UILotterySaiziCtrl : UICtrlBase { public Image raw; }

/// <summary>The die of a guess: it sends the guess itself, and rests on what the server has rolled.</summary>
public class UILotterySaiziScreen() : Screen<UILotterySaiziCtrl, UILotterySaiziScreenParameter>(UIConst.UILotterySaizi)
{
    private const long Collect = 3;
    private const float LongestSilence = 10, Rolling = 2, Rattling = 1.5f, Resting = 4, BetweenFaces = 0.08f;

    /// <summary>
    /// 0 while the die rolls; Turn shows any higher number as the face at rest.
    /// </summary>
    private long _face;

    public override void OnClickMask() { }

    protected override void Open()
    {
        var sound = LotterySound.Play("508", loop: true);
        Now.Own(() => LotterySound.Stop(sound));
        _face = 0;
        Now.Own(Scheduler.Get(m_Ctrl, -1, BetweenFaces, Turn).StartScheduler());
        var answered = false;
        Now.Answer<Lottery_LotteryBigOrSmall.response>(answer =>
        {
            // Answers to collecting and any second answer are passed over, so the timers below
            // start only once.
            if (answer.action == Collect || answered)
                return;
            answered = true;
            After(Rolling, () =>
            {
                _face = answer.result;
                // Both count from the moment the face is set: the rattle stops after 1.5 seconds,
                // the window closes after 4, which is 6 after the answer.
                After(Rattling, () => LotterySound.Stop(sound));
                After(Resting, CloseSelf);
            });
        });
        After(LongestSilence, () =>
        {
            if (answered)
                return;
            Tip(TextId.GuessTimedOut);
            GameUIManager.Instance.GetUI<UILotteryScreen>()?.Get();
            CloseSelf();
        });
        // Windows open with questions, whose answers are passed over after a lost line. A guess counts once.
        OpenRequests.Ask(null, () => ClientSendProtocolMsg.SendLotteryBigOrSmall(m_Param?.num ?? 1, ShownRid));
    }

    private void Turn()
    {
        // Rng.Int leaves out its upper bound, so the rolling faces run from 1 to 6 and the tilt
        // from -25 to 25.
        m_Ctrl.raw.Sprite = UITool.GetLotterySprite($"lottery_touzi{(_face > 0 ? _face : Rng.Int(1, 7))}");
        m_Ctrl.raw.Node.LocalAngles = new(0, 0, _face > 0 ? 0 : Rng.Int(-25, 26));
    }

    /// <summary>
    /// Owned by Now, so timers still running when the window closes are dropped.
    /// </summary>
    private void After(float seconds, Action then) => Now.Own(Scheduler.DaleyScheduler(seconds, then));
}

public record UILotteryResultScreenParameter(int index) : ScreenParameter;
public class UILotteryResultCtrl : UICtrlBase { public Image ok, no; public ButtonBase btn; }

/// <summary>Whether the guess was right.</summary>
public class UILotteryResultScreen() : Screen<UILotteryResultCtrl, UILotteryResultScreenParameter>(UIConst.UILotteryResult)
{
    public override void OnClickMask() { }

    protected override void Open()
    {
        const int right = 1, wrong = 2;
        var index = m_Param?.index ?? 0;
        m_Ctrl.ok.SetActiveEx(index == right);
        m_Ctrl.no.SetActiveEx(index == wrong);
        Now.On(m_Ctrl.btn.Clicked, CloseSelf);
        // An index other than 1 or 2 shows neither picture and plays nothing.
        var sound = index is right or wrong ? LotterySound.Play(index == right ? "509" : "510") : 0;
        Now.Own(() =>
        {
            LotterySound.Stop(sound);
            EventManager.OnLuckeyNext.BroadcastMessage(index);
        });
    }
}
