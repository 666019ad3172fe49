namespace Client;

public record UIRollTipMsgBoxParameter(string content) : ScreenParameter
{
    /// <summary>Tips that came while the box was loading.</summary>
    public List<string> More = [];
}

public class UIRollTipMsgBoxCtrl : UICtrlBase { public List<Image> imgs = []; }

/// <summary>The latest ten tips, newest on top. Each goes once there was time to read it.</summary>
public class UIRollTipMsgBoxScreen() : Screen<UIRollTipMsgBoxCtrl, UIRollTipMsgBoxParameter>(UIConst.UIRollTipMsgBox)
{
    private const float Moment = 0.5f;
    private const int ShortText = 15;
    private const float Plate = 38, Gap = 2, Margin = 12, Banner = 50, Highest = -70;

    private readonly List<string> strs = [];
    private readonly List<Scheduler> Schedulers = [];
    private List<Label> txts = [];
    private double _saidAt = double.NegativeInfinity;
    private float? _top;

    /// <summary>Whether the latest tip has only just come.</summary>
    public bool IsFresh => Clock.Now < _saidAt + Moment;

    protected override void Open()
    {
        Now.Own(Clear);
        txts = [.. m_Ctrl.imgs.Select(row => row.Node.Down<Label>()!)];
        Now.On(EventManager.OnChangeStateMachine, (_, _) => ShowStr());
        ShowStr();
        if (m_Param == null)
            return;
        foreach (var tip in m_Param.More.Prepend(m_Param.content))
            ShowUIFlapScreen(tip);
    }

    /// <summary>What a double click says twice, and a held button again and again, stands once. Answers whether it is new.</summary>
    public bool ShowUIFlapScreen(string str)
    {
        var isRepeated = IsFresh && strs.LastOrDefault() == str;
        _saidAt = Clock.Now;
        if (isRepeated)
            return false;
        // Whoever presses the same button again and again has read what it says.
        var seconds = Reading.Seconds(strs.Contains(str) ? "" : str);
        strs.Add(str);
        ShowStr();
        Scheduler? end = null;
        end = Scheduler.DaleyScheduler(seconds, () =>
        {
            Schedulers.Remove(end!);
            strs.Remove(str);
            ShowStr();
        });
        Schedulers.Add(end);
        return true;
    }

    /// <summary>For a window that says the same.</summary>
    public void Clear()
    {
        strs.Clear();
        Schedulers.ForEach(timer => timer.StopScheduler());
        Schedulers.Clear();
        ShowStr();
    }

    /// <summary>Below the banner of the whole server, which may begin while there are tips.</summary>
    internal void ShowStr()
    {
        var isBannerShown = GameUIManager.Instance.GetUI<UIBulletinScreen>()?.IsRunning == true;
        var list = m_Ctrl.imgs[0].Node.Parent!.Parent!.Box!;
        _top ??= list.Position.Y;
        // Or they would hide whoever stands farthest back, and what he suffers, or what has been won.
        var top = StateMachine.Instance.CurrentState is Battle or WatchBattle || UITool.IsGainShown ? Highest : _top.Value;
        list.Position = list.Position with { Y = top - (isBannerShown ? Banner : 0) };

        for (var row = 0; row < txts.Count; row++)
        {
            var shown = row < strs.Count;
            var image = m_Ctrl.imgs[row].Node;
            image.Parent.SetActiveEx(shown);
            if (!shown)
                continue;
            var label = txts[row];
            label.Text = strs[^(row + 1)];
            FitText(label.Node, label.SignCount >= ShortText, new(370, 60));
            Layout.Settle(image);
            var height = Math.Max(Plate, label.Laid.Height + Margin);      // more for several lines
            image.Box!.SizeDelta = image.Box.SizeDelta with { Y = height };
            image.Parent!.Box!.SizeDelta = image.Parent.Box.SizeDelta with { Y = height + Gap };
        }
    }

    /// <summary>Short texts get a fixed frame, long ones make their own.</summary>
    internal static void FitText(Node node, bool fits, Vector2 size)
    {
        if (node.Get<FitSize>() is { } fitter)
            fitter.Enabled = fits;
        if (!fits)
            node.Box!.SizeDelta = size;
    }
}
