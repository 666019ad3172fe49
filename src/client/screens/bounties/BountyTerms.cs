namespace Client;

public class BountyPriceCtrl : UISubCtrlBase
{
    public ToggleBase tog1, tog2, tog3, tog4;
    public Image imgHuobi;
    public ButtonBase btnJiaGeLeft, btnJiaGeRight;
    public Label txtJiaGe;
    public ButtonBase btnFB, btnInputJG;
}

/// <summary>What a role offers for each of its bounties.</summary>
internal readonly record struct Bid(long Rid, ECurrecyType Kind, long Price)
{
    public string Money(long amount) => StringUtil.CurrecyToString(Kind, amount) ?? "";

    /// <summary>Follows the question whether to publish: what several cost, and that nobody of the town would do it for the price.
    /// </summary>
    public string Remarks(int number, long fair) =>
        (number > 1 ? "\n" + Text(TextId.BountiesTogether, number, Money(number * Price)) : "")
        + (Price < fair ? "\n" + Text(TextId.TownsfolkWantMore, Money(fair)) : "");

    /// <summary>Whether the role has that much for each of them; else a tip says so.</summary>
    public bool IsCovered(int bounties) => Affords(Rid, (Kind, bounties * Price));
}

/// <summary>What a bounty pays, and in which currency.</summary>
internal sealed class BountyPrice
{
    /// <summary>For the buttons: more can be typed.</summary>
    private const long Highest = 99999999;

    private readonly Scope _scope;
    private readonly BountyPriceCtrl _ctrl;
    private readonly Action? _changed;
    private readonly ConfigDefine _config = Common.m_Configs.GetConfig();

    public BountyPrice(Scope scope, BountyPriceCtrl ctrl, Action? changed = null)
    {
        _scope = scope;
        (_ctrl, _changed) = (ctrl, changed);
        foreach (var (i, toggle) in new[] { ctrl.tog1, ctrl.tog2, ctrl.tog3, ctrl.tog4 }.Index())
            scope.WhenOn(toggle.Changed, () => SetMode(i));

        scope.On(ctrl.btnJiaGeLeft.Clicked, () => Choose(Price - 1));
        scope.On(ctrl.btnJiaGeRight.Clicked, () => Choose(Price + 1));
        scope.AsksNumber(ctrl.btnInputJG, () => Price, Choose);
    }

    public ECurrecyType Kind { get; private set; }
    public long Price { get; private set; }
    public Bid Bid => new(_scope.ShownRid, Kind, Price);

    /// <summary>Each currency has its own.</summary>
    private long Least => _config.wtaskLowLimitValue.Find(low => low.currencyType == (int)Kind)?.currencyValue ?? 0;

    /// <summary>Twice the fee. The taker pays it in, so that bounties are not taken in vain.</summary>
    public long Deposit => 2 * _config.BountyFee(Kind, Price);

    public void Begin() => _ctrl.tog1.NewIsOn = true;

    public Tuple<int, long> Begun => Tuple.Create(Terms.OfMarket.IndexOf(Kind), Price);

    public void GoOn(Tuple<int, long> begun)
    {
        new[] { _ctrl.tog1, _ctrl.tog2, _ctrl.tog3, _ctrl.tog4 }[begun.Item1].NewIsOn = true;
        Choose(begun.Item2);
    }

    private void SetMode(int place)
    {
        Kind = Terms.OfMarket[place];
        _ctrl.imgHuobi.Sprite = UITool.GetCurrencyImage((int)Kind);
        Choose(Price);
    }

    /// <summary>The least price of a currency only ever raises what was chosen in another one.</summary>
    private void Choose(long price)
    {
        Price = Math.Max(price, Least);
        _ctrl.txtJiaGe.Text = $"{Price}";
        Stepper.Bound(_ctrl.btnJiaGeLeft, _ctrl.btnJiaGeRight, Price, Least, Highest);
        _changed?.Invoke();
    }
}

public class UIFaBuXuanShangRightCtrl : BountyPriceCtrl
{
    public Label txtBaoZheng;
    public ReuseLayout reuseLayout;
}

internal sealed record BegunBounties(List<long> Tasks, Tuple<int, long> Price, int Minutes);

/// <summary>Price, deposit and duration of bounties, up to the question whether to publish.</summary>
internal sealed class BountyTerms
{
    private readonly BountyPrice _price;
    private readonly Rows<int> _durations;
    private readonly OpenTasks _tasks;

    /// <summary>Waits for the tasks.</summary>
    private BegunBounties? _begun;

    public BountyTerms(Scope scope, UIFaBuXuanShangRightCtrl ctrl, OpenTasks tasks, IEnumerable<newWtTaskInfo> known)
    {
        _tasks = tasks;
        _price = new(scope, ctrl, () => ctrl.txtBaoZheng.Text = $"{_price!.Deposit}");
        _durations = new(scope, ctrl.reuseLayout, typeof(UIFaBuXuanShangRightItemScreen), key: minutes => minutes);
        scope.On(ctrl.btnFB.Clicked, AskToPublish);
        scope.Answer<NewRoleWTask_GetTaskInfo.response>(answer => Offer(answer.wtList.OrEmpty().Values));
        scope.Answer<NewRoleWTask_UploadWtaskMarket.response>(_ => AskAgain());
        scope.Answer<NewRoleWTask_UploadWTask.response>(_ => AskAgain());
        scope.OnNewDay(AskAgain);
        scope.LookAgain(ctrl.reuseLayout, AskAgain);                       // the tasks' time goes by
        _price.Begin();
        scope.Keeps(nameof(BountyTerms), () => _begun ?? new([.. tasks.Chosen], _price.Begun, _durations.Chosen.FirstOrDefault()), left =>
        {
            _begun = left;
            _price.GoOn(left.Price);
        });
        Offer(known);

        void AskAgain() => ClientSendProtocolMsg.SendGetTaskInfo(scope.ShownRid);
    }

    /// <summary>Nothing can be published for longer than the task itself lasts.</summary>
    private void Offer(IEnumerable<newWtTaskInfo> tasks)
    {
        var minutesLeft = _tasks.Show(tasks);
        var offered = Common.m_Configs.GetConfig().wtaskTimeList.FindAll(minutes => minutes < minutesLeft);
        _durations.Show(offered, stay: true);
        if (_begun is { } left && minutesLeft > 0)
        {
            _tasks.Tick(left.Tasks);
            if (offered.Contains(left.Minutes))
                _durations.Choose((object)left.Minutes);
            _begun = null;
        }

        if (offered.Count > 0 && !_durations.Chosen.Any())
            _durations.PickFirst();
    }

    private void AskToPublish()
    {
        List<long> chosen = [.. _tasks.Chosen];
        var (ticked, minutes) = (chosen.Count, _durations.Chosen.FirstOrDefault());
        if (ticked == 0 || minutes == 0)
        {
            Tip(ticked == 0 ? TextId.ChooseTaskFirst : TextId.TooLateForBounties);
            return;
        }

        var (deposit, bid, fair) = (_price.Deposit, _price.Bid, _tasks.FairPrice(_price.Kind));
        var question = Text(TextId.AskToPostBounty, bid.Money(bid.Price - deposit / 2), bid.Money(deposit), bid.Money(bid.Price),
            $"<color=#FFFF00>{StringUtil.SetTime(minutes)}</color>");
        Ask(question + bid.Remarks(ticked, fair),
            () => IsFine(chosen.SequenceEqual(_tasks.Chosen) ? 0 : TextId.WarOrderTaskIsOver) && bid.IsCovered(ticked),
            () => _tasks.Publish(_price, minutes));
    }
}

internal static class BountyButtons
{
    extension(long date)
    {
        /// <summary>0 is no date at all.</summary>
        public bool IsPast => date > 0 && Role.serverTime >= date;
    }

    /// <summary>Looks again as soon as the player reads what has become of a bounty.</summary>
    public static void LookOnceTold(this Scope scope, Action look) => scope.Answer<Other_SystemTip.request>(tip =>
    {
        if ((TextId)tip.lanID is TextId.BountyFulfilled or TextId.ErrandFulfilled or TextId.BountyFailedForYou or TextId.BountyTookTooLong
            or TextId.NobodyTookBounty)
            look();
    });

    /// <summary>Buttons that lead to where tasks are published, once these are known. Other windows ask for them as well.</summary>
    public static void Publishes(this Scope scope, Action<Dictionary<long, newWtTaskInfo>> open, params ButtonBase[] buttons)
    {
        var isPressed = false;
        foreach (var button in buttons)
        {
            scope.On(button.Clicked, () =>
            {
                isPressed = true;
                ClientSendProtocolMsg.SendGetTaskInfo(scope.ShownRid);
            });
        }

        scope.Answer<NewRoleWTask_GetTaskInfo.response>(answer =>
        {
            if (isPressed)
                open(answer.wtList.OrEmpty());
            isPressed = false;
        });
    }
}

public class UIFaBuXuanShangRightItemCtrl : UISubCtrlBase { public ButtonBase btn; public Image imgSelect; public Label txt; }

public class UIFaBuXuanShangRightItemScreen : Cell<UIFaBuXuanShangRightItemCtrl, int>
{
    protected override void Fill()
    {
        m_Ctrl.txt.Text = StringUtil.SetTime(Row);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);

    public override void Announce() => EventManager.OnXuanShangSj.BroadcastMessage(Row);
}
