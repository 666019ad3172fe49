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
    private const float Plate = 38, Gap = 2, Margin = 12, InBattles = 0.8f, BetweenLooks = 0.2f;

    private readonly List<string> strs = [];
    private readonly List<Scheduler> Schedulers = [];
    private List<Label> txts = [];
    private double _saidAt = double.NegativeInfinity;
    private Vector2? _usual;
    private bool _isPlaced;

    /// <summary>Whether the latest tip has only just come.</summary>
    public bool IsFresh => Clock.Now < _saidAt + Moment;

    protected override void Open()
    {
        Now.Own(Clear);
        txts = [.. m_Ctrl.imgs.Select(row => row.Node.Down<Label>()!)];
        Now.On(EventManager.OnChangeStateMachine, (_, _) => ShowStr());
        Now.Own(Scheduler.Get(m_Ctrl, -1, BetweenLooks, Place).StartScheduler());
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
        Last(str, seconds);
        return true;
    }

    /// <summary>What comes with the end of a battle is read once the view has come to rest.</summary>
    private void Last(string str, float seconds)
    {
        var isSwinging = CameraMgr.Instance.IsMapComing;
        Scheduler? end = null;
        end = Scheduler.DaleyScheduler(isSwinging ? BetweenLooks : seconds, () =>
        {
            Schedulers.Remove(end!);
            if (isSwinging)
            {
                Last(str, seconds);
                return;
            }

            strs.Remove(str);
            ShowStr();
        });
        Schedulers.Add(end);
    }

    /// <summary>For a window that says the same.</summary>
    public void Clear()
    {
        strs.Clear();
        Schedulers.ForEach(timer => timer.StopScheduler());
        Schedulers.Clear();
        ShowStr();
    }

    internal void ShowStr()
    {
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

        Place();
    }

    /// <summary>Where nothing is read, also when a window opens meanwhile, and as long as tips follow each other in the same place. In
    /// battles nobody stands that low.</summary>
    private void Place()
    {
        var list = m_Ctrl.imgs[0].Node.Parent!.Parent!.Box!;
        _usual ??= list.Position;
        if (strs.Count == 0)
        {
            _isPlaced = false;
            return;
        }

        var (low, high) = m_Ctrl.Node.Box!.Corners;
        var (top, unit) = (new Vector2((low.X + high.X) / 2, high.Y), (high.X - low.X) / m_Ctrl.Node.Box.Rect.Width);
        var isNew = !_isPlaced;
        if (isNew)
            list.Position = StateMachine.Instance.CurrentState is Battle or WatchBattle
                ? new(0, -InBattles * m_Ctrl.Node.Box.Rect.Height) : _usual.Value;
        _isPlaced = true;
        var shown = m_Ctrl.imgs.Take(strs.Count).Select(image => image.Node.Box!.Rect).ToList();
        // Each row ends with a gap, and the list adds its own.
        var size = new Vector2(shown.Max(plate => plate.Width), shown.Sum(plate => plate.Height + 2 * Gap)) * unit;
        list.Position = (FreePlace.Near(top + list.Position * unit, size, m_Ctrl, isNew) - top) / unit;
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
