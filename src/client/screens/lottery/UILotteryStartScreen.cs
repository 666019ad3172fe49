/*
 * Runs a light round the cells of a board and broadcasts the prize on which it lands. Start clears
 * the goal and sets two things going under _run: Update, which moves the light on whenever
 * rewardTime seconds have passed, and StarDrawAni, which changes rewardTime and finally sets
 * endBool. The goal must be named with SetGift or GoodLuckey after Start, while the light runs.
 * Land ends the run and, after a lucky cell or within a list of prizes, starts the next one by
 * itself.
 */
namespace Client;

/// <summary>
/// The cells must lie in the order of LotteryBoard.Rows, since SetLight compares a place in this
/// list with a row index from GetGiftIndex.
/// </summary>
public record UILotteryStartScreenParameter(List<UILotteryGiftCtrl> giftCtrls) : ScreenParameter;
public class UILotteryStartCtrl : UISubCtrlBase { public List<Image> images = []; }

/// <summary>The light that runs round the board and stops at the prize.</summary>
public class UILotteryStartScreen : Page<UILotteryStartCtrl, UILotteryStartScreenParameter>
{
    private const float SlowStep = 0.8f, FullLight = 0.4f, Fading = 4;
    private const int RunUp = 4;

    private readonly Dictionary<Image, Tween> _fading = [];
    private List<LotteryDefine> lotteryDefines = [];
    private List<LotteryRewardInfo> lotteries = [];
    private LotteryRewardInfo? lotteryReward;
    private Scope _run = new();
    private int giftIndex, imgIndex, gift = LotteryBoard.NoCell, LuckeyIndex, sanIndex;
    private long goodLuckeyId;
    private double time;
    private float rewardTime = SlowStep;
    private bool endBool, goodLuckey, sanBool;

    protected override void Open()
    {
        Now.Own(Stop);
        HideLights();
        lotteryDefines = LotteryBoard.Rows;
        goodLuckeyId = Common.m_Configs.Lottery.LastOrDefault(row => row.extraRule.Count > 0)?.ID ?? 0;
        Now.On(EventManager.OnLuckeyNext, OnLuckeyNext);
    }

    public void Start()
    {
        // Also drops a follow-up run that still waits in _run, so that two runs don't drive the
        // light at once. giftIndex is kept: the light goes on from where it stopped.
        Stop();
        imgIndex = 0;
        gift = LotteryBoard.NoCell;
        lotteryReward = null;
        endBool = false;
        time = Clock.Now;
        _run.Own(Scheduler.Get(m_Ctrl, -1, 0.01f, Update).StartScheduler());
        _run.Own(CoroutineMgr.Instance.StartCoroutine(EWorkType.Geming, StarDrawAni()).Stop);
    }

    public void Stop()
    {
        _run.End();
        HideLights();
    }

    public void SetGift(long id, LotteryRewardInfo reward) => (lotteryReward, gift) = (reward, GetGiftIndex(id));

    public void GoodLuckey(int rule, List<LotteryRewardInfo> rewards)
    {
        gift = GetGiftIndex(goodLuckeyId);
        lotteries = rewards;
        LuckeyIndex = rule;
        goodLuckey = true;
    }

    public int GetGiftIndex(long id) => lotteryDefines.FindIndex(row => row.ID == id) is >= 0 and var at ? at : LotteryBoard.NoCell;

    private void OnLuckeyNext(int next)
    {
        const int first = 4, all = 5;
        if (next is not (first or all))
            return;
        if (next == all)
            (sanBool, sanIndex) = (true, 0);
        Start();
        // Has to follow Start, which clears gift and lotteryReward.
        Aim(0);
    }

    private void Aim(int prize)
    {
        if (lotteries.ElementAtOrDefault(prize) is { } reward)
            SetGift(reward.targetId, reward);
    }

    private void Update()
    {
        if (Clock.Now - time < rewardTime)
            return;
        time = Clock.Now;
        SetLight();
    }

    private void SetLight()
    {
        var cells = m_Param!.giftCtrls;
        var cell = giftIndex % cells.Count;
        var light = m_Ctrl.images[imgIndex % m_Ctrl.images.Count];
        light.Node.Position = cells[cell].Node.Position;
        light.SetActiveEx(true);
        light.Color = new(1, 1, 1);
        // The images are used in turn, so an old fade may still run here and would dim the light
        // just lit.
        if (_fading.Remove(light, out var before))
            before.Kill();
        _fading[light] = Tween.Tint(light, () => light.Color, colour => light.Color = colour, new(1, 1, 1, 0), Fading).Delay(FullLight);
        LotterySound.Play("504");
        giftIndex++;
        imgIndex++;
        if (endBool && gift == cell)
            Land();
        else if (endBool && gift == LotteryBoard.NoCell && lotteryReward != null)
            Land();                                                        // no cell shows this prize
    }

    private void Land()
    {
        Stop();
        if (goodLuckey)
        {
            const int noLuck = 1, another = 2, all = 3;
            goodLuckey = false;
            // 1 ends the luck here, 2 leads to one more run for the first prize, and anything else
            // counts as 3, with one run for each prize in lotteries.
            var rule = LuckeyIndex is noLuck or another ? LuckeyIndex : all;
            EventManager.OnLotteryLuckey.BroadcastMessage(gift, rule, null!);
            if (rule != noLuck)
                _run.Own(Scheduler.DaleyScheduler(rule == another ? 3 : 3.5f, () => OnLuckeyNext(rule == another ? 4 : 5)));
            return;
        }

        EventManager.OnLottery.BroadcastMessage(gift, lotteryReward!);
        if (!sanBool)
            return;
        // With three prizes sanIndex becomes 1, 2 and 3 at the landings, and the third clears
        // sanBool.
        sanBool = ++sanIndex < lotteries.Count;
        if (sanBool)
        {
            _run.Own(Scheduler.DaleyScheduler(2, () =>
            {
                Start();
                Aim(sanIndex);
            }));
        }
    }

    /// <summary>Faster and faster, then full speed, then slower and slower, so that the light comes to rest at its goal.</summary>
    private IEnumerator StarDrawAni()
    {
        if (sanBool)
        {
            rewardTime = 0.01f;
            yield return Wait.Seconds(1);
            endBool = true;
            yield break;
        }

        rewardTime = SlowStep;
        // Fifteen steps of 0.05 bring the interval from 0.8 down to about 0.05 seconds.
        for (var i = 0; i < 15; i++)
        {
            yield return Wait.Seconds(0.15f);
            rewardTime -= 0.05f;
        }

        yield return Wait.Seconds(5);
        // Waits until the goal lies four cells after the next one to be lit. With ten cells and
        // goal 2 that is when giftIndex % 10 is 8: (2 - 8 + 10) % 10 = 4. A prize without a cell
        // has no such place, so its reward alone ends the wait.
        while (gift == LotteryBoard.NoCell ? lotteryReward == null
            : (gift - giftIndex % m_Param!.giftCtrls.Count + m_Param.giftCtrls.Count) % m_Param.giftCtrls.Count != RunUp)
            yield return null;
        for (var i = 0; i < 6; i++)
        {
            yield return Wait.Seconds(0.1f);
            rewardTime += 0.1f;
        }

        // Set only now, so that passing the goal at full speed doesn't end the run.
        endBool = true;
    }

    private void HideLights()
    {
        foreach (var fading in _fading.Values)
            fading.Kill();
        _fading.Clear();
        m_Ctrl.images.ForEach(light => light.SetActiveEx(false));
    }
}
