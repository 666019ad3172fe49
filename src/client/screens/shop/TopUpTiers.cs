/*
 * Shows rewards for reaching amounts of top-up, over all time or for today, and puts dots where
 * something waits to be claimed. TopUpTiers builds the rows: a derived class gives the amount paid
 * and turns table rows into TopUpTier records, which carry their own claim action down to the
 * cells. TopUpsOfAll reads the amount from the role, while TopUpsOfDay must ask the server and
 * stays empty until it answers. TopUpDots tests the same conditions on its own, so a change to
 * when a reward can be claimed has to be made in both places.
 */
namespace Client;

/// <summary>A window with a page on which one can top up.</summary>
public interface IPayWindow { void GoToPay(); }

/// <summary>The way to where diamonds are sold. Some editions have a window of their own for it,
/// which gives more for the same price.</summary>
public static class PayWindows
{
    /// <summary>
    /// True where the atlas manager gives another name than the one it was asked for; getting the
    /// same name back counts as not having the window.
    /// </summary>
    private static bool HasOwn => UIAtlasManager.GetABName(UIConst.UINewStonePay) != UIConst.UINewStonePay;

    /// <summary>Also for whoever has that window open already, but beneath another.</summary>
    public static void Lead(Scope scope)
    {
        if (HasOwn)
            scope.Open<UINewStonePayScreen>();
        else
            scope.Open<UIStonePayScreen>(new UIStonePayScreenParameter(UIStonePayShowMode.Pay));
    }
}

public abstract class TopUpTiersCtrl : UISubCtrlBase
{
    public ButtonBase btnGo;
    public Label TopUpNum, txtTime;
    public ReuseLayout reuseLayout;
}

/// <summary>One amount to reach, with its rewards, which are taken all at once.</summary>
public sealed record TopUpTier(long Id, long Goal, long Reached, bool IsClaimed, List<TopUpGift> Gifts, Action Claim)
{
    public bool IsReached => Reached >= Goal;
}

/// <summary>
/// An item or a sum of a currency. The item comes first when both are set, and with neither Show
/// fills in nothing.
/// </summary>
public sealed record TopUpGift(long Item, int Number, int Currency, long Amount)
{
    public static TopUpGift Of(ReChargeReward gift) => new(gift.itemId, gift.num, gift.currencyType, gift.currencyValue);
    public static TopUpGift Of(ReChargeEReward gift) => new(gift.itemId, gift.num, gift.currencyType, gift.currencyValue);
    public static TopUpGift Of(familyBattleReward gift) => new(gift.itemId, gift.itemNum, gift.currencyType, gift.currencyValue);

    public void Show(UICommonItemCtrl where)
    {
        var cell = where.Use<UICommonItemScreen>();
        if (Item > 0)
            cell.UpdateItemById(Item, Number, -1);
        else if (Currency > 0)
            cell.UpdateItemByType(Currency, (int)Amount);
    }
}

/// <summary>Rewards for having topped up so much.</summary>
public abstract class TopUpTiers<C> : Page<C>, IOfRole
    where C : TopUpTiersCtrl
{
    private Rows<TopUpTier> _tiers;

    /// <summary>What has been paid; null until the server has told it.</summary>
    protected abstract long? Amount { get; }
    protected abstract string Period { get; }

    /// <summary>
    /// Builds _tiers before the first Fill, which needs it. A derived class whose Amount rests on
    /// its own fields must reset them before calling this, since Fill reads them at once.
    /// </summary>
    protected override void Open()
    {
        m_Ctrl.txtTime.Text = Period;
        _tiers = new(Now, m_Ctrl.reuseLayout, typeof(TopUpTierScreen), tier => tier.Id);
        Now.On(m_Ctrl.btnGo.Clicked, () => (m_Ctrl.parentScreen as IPayWindow)?.GoToPay());
        Now.OnShown(EventManager.OnRoleInfo, Fill);
        Fill();
    }

    public virtual void SetRole(Role role)
    {
        Shown = role;
        Fill();
    }

    protected abstract IEnumerable<TopUpTier> Tiers(long paid);

    /// <summary>
    /// An unknown amount clears the label and the rows; an amount of 0 is known and lists the tiers
    /// with the whole goal still missing.
    /// </summary>
    protected void Fill()
    {
        var paid = Amount;
        m_Ctrl.TopUpNum.Text = paid == null ? "" : Text(TextId.PaidSoFar, paid);
        _tiers.Show(paid == null ? [] : [.. Tiers(paid.Value)], stay: true);
    }
}

/// <summary>Where the dots of a window stand.</summary>
internal sealed record DotsOfTopUps(Node Day, Node All, Node Cards, Node First, Node BothCards);

/// <summary>Dots on the tabs of both kinds of rewards, of cards and of gifts, while something waits there.</summary>
internal static class TopUpDots
{
    private const long Query = 1, IsOpen = 1;

    /// <returns>Shows them anew, for another role, say.</returns>
    public static Action Follow(Scope now, Func<Role> shown, DotsOfTopUps dots)
    {
        var awaitEnds = WhenCardsEnd(now, shown, () => dots.Cards.Active = IsOfCardsDue(shown().roleAttr));
        now.Answer<ReCharge_rechargeEveryGetReward.response>(day => dots.Day.Active = IsDue(day));
        now.Answer<NewRole_MonthJiCardExtraGift.response>(gift => dots.BothCards.Active = gift.status == IsOpen);
        now.On(EventManager.OnRoleInfo, rid =>
        {
            if (rid == shown().roleAttr.rid)
                Show();
        });
        Show();
        return Show;

        // Three dots follow from the role at once. Day and BothCards wait for the answers to the
        // two queries sent here, and keep their last state until then.
        void Show()
        {
            var of = shown().roleAttr;
            dots.All.Active = IsOfAllDue(of);
            dots.Cards.Active = IsOfCardsDue(of);
            dots.First.Active = IsOfFirstDue(of);
            awaitEnds();
            ClientSendProtocolMsg.SendRechargeEveryGetReward(Query, 0, of.rid);
            ClientSendProtocolMsg.SendMonthJiCardExtraGift(Query, of.rid);
        }
    }

    /// <summary>One for all of them, on the way to the window.</summary>
    public static void Lead(Scope now, Func<Role> shown, Node way)
    {
        // paid starts at -1, which no sum of amounts and times from 0 up can equal, so the first
        // Look asks the server in any case.
        var (ofDay, ofBothCards, paid) = (false, false, -1L);
        var awaitEnds = WhenCardsEnd(now, shown, Show);
        now.Answer<ReCharge_rechargeEveryGetReward.response>(day =>
        {
            ofDay = IsDue(day);
            Show();
        });
        now.Answer<NewRole_MonthJiCardExtraGift.response>(gift =>
        {
            ofBothCards = gift.status == IsOpen;
            Show();
        });
        now.On(EventManager.OnRoleInfo, rid =>
        {
            if (rid == shown().roleAttr.rid)
                Look();
        });
        // The daily amounts start again with the day, while the sum in Look stays the same, so the
        // server must be asked here.
        now.OnNewDay(Ask);
        Look();

        void Look()
        {
            var of = shown().roleAttr;
            // Amounts and times are added only to notice a change: a top-up of 60 or a longer card
            // moves the sum, and only then does Look send the two queries again. Other role info
            // just redraws the dot from what is known.
            var total = of.rechargeDenar + of.monthCardTime + of.jiCardTime;
            if (paid != total)
                Ask();
            paid = total;
            awaitEnds();
            Show();
        }

        void Ask()
        {
            ClientSendProtocolMsg.SendRechargeEveryGetReward(Query, 0, shown().roleAttr.rid);
            ClientSendProtocolMsg.SendMonthJiCardExtraGift(Query, shown().roleAttr.rid);
        }

        void Show() => way.Active = ofDay || ofBothCards
            || shown().roleAttr is var of && (IsOfAllDue(of) || IsOfCardsDue(of) || IsOfFirstDue(of));
    }

    /// <summary>What a card would still have brought that day is lost with it.</summary>
    /// <returns>Waits for the ends of the cards that the role has now.</returns>
    private static Action WhenCardsEnd(Scope now, Func<Role> shown, Action ended)
    {
        // Remembers the end times that already have a timer. Without it, each new role info would
        // add timers for the same ends. A card made longer has a new end and gets its own timer;
        // two cards that end together share one, as Add is false for a time it already holds.
        HashSet<long> awaited = [];
        return () =>
        {
            var of = shown().roleAttr;
            foreach (var end in new[] { of.monthCardTime, of.jiCardTime }.Where(awaited.Add))
                now.At(end + 1, ended);
        };
    }

    /// <summary>
    /// In this table the row id is itself the amount to reach. With 30 paid, rows 10 and 30, and
    /// only 10 in the list of those fetched, row 30 makes it due.
    /// </summary>
    private static bool IsDue(ReCharge_rechargeEveryGetReward.response day) => Common.m_Configs.ReChargeEveryDay
        .Exists(row => day.rechargeMoneryEvery >= row.ID && !day.rechargeEveryDayGetList.OrEmpty().Contains(row.ID));

    private static bool IsOfAllDue(RoleAttr of) => Common.m_Configs.ReCharge
        .Exists(row => of.rechargeDenar >= row.needRechargeDenar && !of.addRechargeGetList.OrEmpty().Contains(row.ID));

    private static bool IsOfCardsDue(RoleAttr of) => CardWage.IsDue(of, isMonth: true) || CardWage.IsDue(of, isMonth: false);
    private static bool IsOfFirstDue(RoleAttr of) => !of.firstReChargeReward && UIPayFristScreen.HasToppedUp(of);
}

/// <summary>For all top-ups together.</summary>
public abstract class TopUpsOfAll<C> : TopUpTiers<C> where C : TopUpTiersCtrl
{
    protected override long? Amount => Shown.roleAttr.rechargeDenar;
    protected override string Period => Text(TextId.PaymentRewardHelp);

    protected override void Open()
    {
        base.Open();
        Now.Answer<ReCharge_GetAddChargeReward.response>(_ => Fill());
    }

    protected override IEnumerable<TopUpTier> Tiers(long paid)
    {
        var (claimed, rid) = (Shown.roleAttr.addRechargeGetList.OrEmpty(), ShownRid);
        return Common.m_Configs.ReCharge.Select(row => new TopUpTier(
            row.ID, row.needRechargeDenar, paid, claimed.Contains(row.ID), [.. row.items.Select(TopUpGift.Of)],
            () => ClientSendProtocolMsg.SendGetAddChargeReward(row.ID, rid)));
    }
}

/// <summary>For the top-ups of today, which the server counts.</summary>
public abstract class TopUpsOfDay<C> : TopUpTiers<C> where C : TopUpTiersCtrl
{
    /// <summary>
    /// The same message asks for the numbers and claims a row; the first argument tells which, and
    /// a query sends 0 for the row.
    /// </summary>
    private const long Query = 1, Claim = 2;

    private long? rechargeMoneryEvery;
    private List<long> rechargeEveryDayGetList = [];

    protected override long? Amount => rechargeMoneryEvery;
    protected override string Period => Text(TextId.CountedAnewDaily);

    /// <summary>
    /// The fields are emptied before base.Open, whose Fill would otherwise draw what was left from
    /// the last time. The answer handler is in place before Ask sends the query.
    /// </summary>
    protected override void Open()
    {
        (rechargeMoneryEvery, rechargeEveryDayGetList) = (null, []);
        base.Open();
        Now.Answer<ReCharge_rechargeEveryGetReward.response>(day =>
        {
            (rechargeMoneryEvery, rechargeEveryDayGetList) = (day.rechargeMoneryEvery, day.rechargeEveryDayGetList.OrEmpty());
            Fill();
        });
        Now.OnShown(EventManager.OnRoleInfo, Ask);
        Ask();
    }

    /// <summary>
    /// Numbers of another role must not show while the answer is on its way. For the same role they
    /// stay, so coming back to the page asks anew without a blank list.
    /// </summary>
    public override void SetRole(Role role)
    {
        if (role != Shown)
            (rechargeMoneryEvery, rechargeEveryDayGetList) = (null, []);
        base.SetRole(role);
        Ask();
    }

    private void Ask() => ClientSendProtocolMsg.SendRechargeEveryGetReward(Query, 0, ShownRid);

    protected override IEnumerable<TopUpTier> Tiers(long paid)
    {
        var rid = ShownRid;
        return Common.m_Configs.ReChargeEveryDay.Select(row => new TopUpTier(
            row.ID, row.ID, paid, rechargeEveryDayGetList.Contains(row.ID), [.. row.items.Select(TopUpGift.Of)],
            () => ClientSendProtocolMsg.SendRechargeEveryGetReward(Claim, row.ID, rid)));
    }
}

public class TopUpTierCtrl : UISubCtrlBase
{
    public Label txtNum;
    [Optional] public Label? txtNeed;
    public TopUpGiftCtrl item;
    public Node reuseLayout;
}

public class TopUpTierScreen : Cell<TopUpTierCtrl, TopUpTier>
{
    protected override void Fill()
    {
        // Never below 0: 150 paid for a goal of 100 misses 0, not -50.
        var missing = Math.Max(0, Row.Goal - Row.Reached);
        var state = Row.IsReached ? "\n" + Text(Row.IsClaimed ? TextId.TakenAlready : TextId.CanBeTaken) : "";
        // With a label of its own for what is missing, the goal stands alone in txtNum; without it
        // one text holds both.
        if (m_Ctrl.txtNeed is { } need)
            (m_Ctrl.txtNum.Text, need.Text) = ($"{Row.Goal}", Text(TextId.StillMissing, missing) + state);
        else
            m_Ctrl.txtNum.Text = Text(TextId.NeedsAndMissing, Row.Goal, missing) + state;
        Now.Copies(m_Ctrl.item, m_Ctrl.reuseLayout, Row.Gifts, (cell, gift) => cell.Use<TopUpGiftScreen>().Updata(Row, gift));
    }
}

public class TopUpGiftCtrl : UISubCtrlBase
{
    public UICommonItemCtrl itemCtrl;
    public Image imgOk;
    public Node effect;
    public ButtonBase btn;
}

public class TopUpGiftScreen : Sub<TopUpGiftCtrl>
{
    public void Updata(TopUpTier tier, TopUpGift gift)
    {
        // The same cell may be filled again for another state or tier, so the claim of the earlier
        // one has to go before the new one is added.
        Now.End();
        gift.Show(m_Ctrl.itemCtrl);
        var isOpen = tier is { IsReached: true, IsClaimed: false };
        m_Ctrl.imgOk.SetActiveEx(tier is { IsReached: true, IsClaimed: true });
        if (tier.IsReached)
            m_Ctrl.itemCtrl.btnBg.Clicked.Clear();                         // all gifts come with one press, and the next still means them
        m_Ctrl.effect.SetActiveEx(isOpen);
        m_Ctrl.btn.SetActiveEx(isOpen);
        Now.On(m_Ctrl.btn.Clicked, tier.Claim);
    }
}
