/*
 * Draws a cell of the prize board and a slot for a won prize. A draw lights the cell's frame;
 * after a delay the frame goes out, and a prize is broadcast with the icon's position for its
 * flight, or a cell without luck goes into a dark phase. The delays belong to Now, the dark phase
 * to _dark. OnInit ends both, an unselect only the dark phase.
 */
namespace Client;

public class UILotteryGiftCtrl : UISubCtrlBase
{
    public Image bg, select, icon;
    public Node chouone, hongshan;
}

/// <summary>A prize on the board.</summary>
public class UILotteryGiftScreen : Sub<UILotteryGiftCtrl>
{
    private const float Lit = 3.5f, LitForAnother = 2.5f, Dark = 5;

    private readonly Scope _dark = new();

    public override void OnInit()
    {
        // Drops timers and handlers of the cell's earlier use. It empties Now, so the end of _dark
        // has to be registered again after it.
        Now.End();
        Now.Own(_dark.End);
        SetSelect(false, null);
        SetHong(false);
        Grey(m_Ctrl.icon, false);
        Grey(m_Ctrl.bg, false);
    }

    public void Updata(LotteryDefine row)
    {
        m_Ctrl.icon.Sprite = UITool.GetLotterySprite($"{row.imageId}");
        m_Ctrl.bg.Sprite = UITool.GetLotterySprite(row.diId);
        Now.OnTap(m_Ctrl.icon, () => LotteryBoard.Tell(row, ShownRid));
    }

    public void SetHong(bool on) => m_Ctrl.hongshan.SetActiveEx(on);

    public void SetSelect(bool selected, LotteryRewardInfo? reward)
    {
        m_Ctrl.chouone.SetActiveEx(selected);
        if (!selected)
        {
            _dark.End();                                                   // the next draw doesn't wait for the lights
            m_Ctrl.select.SetActiveEx(false);
            return;
        }

        // From here reward must not be null: after 3.5 seconds Fly sends it on.
        var sound = LotterySound.Play("505");
        Later(Lit, () =>
        {
            m_Ctrl.select.SetActiveEx(true);
            LotterySound.Stop(sound);
            Fly(reward!);
        });
    }

    /// <summary>The lucky cell, or a prize that it brings.</summary>
    public void SelectLuckey(int rule, LotteryRewardInfo? reward, Animator? deng)
    {
        m_Ctrl.chouone.SetActiveEx(true);
        if (reward != null)
        {
            Later(Lit, () => Fly(reward));
            return;
        }

        // Rules 1 to 3 play sounds 511 to 513, any other none. Rule 1 goes dark after 3.5 seconds,
        // rule 2 ends after 2.5, rule 3 after 3.5.
        var sound = rule is >= 1 and <= 3 ? LotterySound.Play($"{510 + rule}") : 0;
        if (rule == 1)
            Later(Lit, () => GoDark(deng, sound));
        else if (rule is 2 or 3)
            Later(rule == 2 ? LitForAnother : Lit, () => LotterySound.Stop(sound));
    }

    /// <summary>No luck: the lights go out, all but that of this cell, and the round is over.</summary>
    private void GoDark(Animator? deng, int sound)
    {
        // Later has just put the frame out, so it is lit again for the dark phase.
        m_Ctrl.chouone.SetActiveEx(true);
        Grey(m_Ctrl.icon, true);
        Grey(m_Ctrl.bg, true);
        deng?.Set("meideng", 1);
        GameUIManager.Instance.GetUI<UILotteryScreen>()?.InitButton();
        Tip(TextId.NothingDrawn);
        // Undoes the dark phase, whether its 5 seconds run out or SetSelect or OnInit ends it
        // sooner. The timer lies in the same scope, so an early end takes it along and it can't
        // cut into the next round.
        _dark.Own(() =>
        {
            m_Ctrl.chouone.SetActiveEx(false);
            Grey(m_Ctrl.icon, false);
            Grey(m_Ctrl.bg, false);
            deng?.Set("meideng", 0);
            LotterySound.Stop(sound);
        });
        _dark.Own(Scheduler.DaleyScheduler(Dark, _dark.End));
    }

    private void Fly(LotteryRewardInfo reward) => EventManager.OnflyLottery.BroadcastMessage(reward, m_Ctrl.icon.Node.Position);

    // A cell can be drawn several times at once: each keeps its own time.
    private void Later(float seconds, Action then) => Now.Own(Scheduler.DaleyScheduler(seconds, () =>
    {
        m_Ctrl.chouone.SetActiveEx(false);
        then();
    }));

    private static void Grey(Image image, bool on)
    {
        // The component is added at first use and then kept.
        var grey = image.Node.Get<UIGrey>() ?? image.Node.Add<UIGrey>();
        if (on)
            grey.Apply();
        else
            grey.UnApply();
    }
}

public class UILotteryItemCtrl : UISubCtrlBase { public Image bg, icon; public Label txtNum; public ButtonBase btn; }

/// <summary>A prize that has been won in this round, or a place for one.</summary>
public class UILotteryItemScreen : Cell<UILotteryItemCtrl, LotteryRewardInfo?>
{
    public Node GetTransform => m_Ctrl.icon.Node;

    protected override void Fill()
    {
        // A place without a prize shows 000, hides its background and gets no click handler.
        m_Ctrl.bg.SetActiveEx(Row != null);
        m_Ctrl.txtNum.Text = Row == null ? "000" : $"{Row.itemNum}";
        if (Row is not { } reward)
            return;
        m_Ctrl.icon.Sprite = LotteryBoard.IconOf(reward);
        Now.On(m_Ctrl.btn.Clicked, () => UITool.OpenUIItemDetailsScreen(LotteryBoard.ItemOf(reward), null, EUIItemMode.Look, ShownRid));
    }
}
