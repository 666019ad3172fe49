/*
 * Draws the days and chests of the sign-in for a host screen and hands clicks back to it through
 * callbacks. SigninState.Of reads the role's record; the host passes that state to ShowDays and
 * ShowChests. ShowDays packs it with each reward and the sign callback into a SigninDay, from
 * which a cell such as UISigninItemScreen fills itself. A click calls sign or open with the number
 * of the day or chest and changes no state here, so the host has to call both Show methods again
 * with a fresh state.
 */
namespace Client;

/// <summary>A chest of the sign-in. It can be clicked until it has been opened.</summary>
public class UISigninBtnCtrl : Component
{
    public Image imgNot, imgOk;
    public ButtonBase? btn;
    /// <summary>
    /// True while a click may raise onValueChanged, the opposite of what SetBool is given. It
    /// starts as false, so nothing is raised before the first SetBool.
    /// </summary>
    public bool b;
    public readonly Signal onValueChanged = new();

    public void SetBool(bool opened)
    {
        imgNot.SetActiveEx(!opened);
        imgOk.SetActiveEx(opened);
        b = !opened;
    }

    protected override void OnCreated()
    {
        // Takes the node's own button or adds one, so btn is set from here on. SigninBoard's
        // constructor relies on that when it reads btn without a null check.
        btn = Node.Get<ButtonBase>() ?? Node.Add<ButtonBase>();
        btn.AddListener(() =>
        {
            if (b)
                onValueChanged.Raise();
        });
    }
}

/// <summary>How far a role has come with signing in. The window may stay open over midnight.</summary>
public sealed record SigninState(long Times, IReadOnlyCollection<long> Opened, Func<bool> AskSigned)
{
    public bool IsSignedToday => AskSigned();

    public static SigninState Of(RoleAttr role)
    {
        var signed = role.everyDayReward;
        // The function reads the server time anew whenever it is asked, so the answer changes with
        // the day, while Times and Opened stay as they were read. Without a record null is
        // compared with a number, which is false: not signed.
        return new(signed?.times ?? 0, signed?.extra ?? [], () => signed?.day == Timer.ConvertUnixTimeToDateTime(Role.serverTime).Day);
    }

    /// <summary>
    /// With Times at 7 and Opened holding 3, chest 7 may be opened, but 3 is already taken and 14
    /// is too far off.
    /// </summary>
    public bool MayOpen(long days) => Times >= days && !Opened.Contains(days);

    /// <summary>Whether a day or a chest can be had now.</summary>
    public bool IsDue => !IsSignedToday || SignInChests.Gifts.Keys.Any(MayOpen);
}

/// <summary>One day of the sign-in, as it stands now.</summary>
public sealed record SigninDay(int Day, activityrequireInfo Reward, SigninState State, Action<long> Sign);

public sealed record SigninChest(int Days, Label Name, UISigninBtnCtrl Box, Image Light);

/// <summary>The days and chests of the sign-in, for the page and the window that show them.</summary>
internal sealed class SigninBoard
{
    private const int Row = 5;

    private readonly Label _signed;
    private readonly SigninChest[] _chests;
    private readonly Rows<SigninDay> _days;
    private readonly Action<long> _sign;
    /// <summary>
    /// Starts at the highest value so that the first ShowDays brings the next day into view. Later
    /// calls do so only if Times has fallen, as when a new round begins.
    /// </summary>
    private long _shownTimes = long.MaxValue;

    public SigninBoard(Scope scope, ReuseLayout days, Type cell, Label signed, ButtonBase rules, SigninChest[] chests,
        Action<long> sign, Action<long> open)
    {
        _signed = signed;
        _chests = chests;
        _sign = sign;
        _days = new(scope, days, cell, key: day => day.Day);
        scope.Opens<UIRefineryManualTipsScreen>(rules, () => new UIRefineryManualTipsScreenParameter(TextId.SignInHelp));
        foreach (var chest in chests)
        {
            chest.Name.Text = Text(TextId.Days, chest.Days);
            chest.Box.imgOk.SetActiveEx(false);
            chest.Light.SetActiveEx(false);
            scope.On(chest.Box.onValueChanged, () => open(chest.Days));
            scope.On(chest.Box.btn!.Clicked, () =>
            {
                if (!chest.Box.imgNot.GetActiveEx())
                    Tip(TextId.ChestOpenedAlready);
            });
        }
    }

    /// <summary>Begins with the next day to sign in view.</summary>
    public void ShowDays(SigninState state)
    {
        _signed.Text = Text(TextId.Days, state.Times);
        _days.Show([.. (Common.m_Configs.GetActivityByID(Row)?.reward ?? [])
            .Select((reward, i) => new SigninDay(i + 1, reward, state, _sign))], stay: true);
        // Times is also the zero-based place of the next day: after 5 sign-ins, index 5 is day 6.
        // Once all days are signed, the last row is taken instead.
        if (state.Times < _shownTimes)
            _days.PickSoon((int)Math.Min(state.Times, _days.All.Count - 1));
        _shownTimes = state.Times;
    }

    public void ShowChests(SigninState state)
    {
        foreach (var chest in _chests)
        {
            var opened = state.Opened.Contains(chest.Days);
            chest.Box.SetBool(opened);
            chest.Light.SetActiveEx(state.MayOpen(chest.Days));
        }
    }
}

public class UISigninItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl CommonItem;
    public Label txtTitle;
    public Image imgReceive, imgMask;
    public ButtonBase btn;
    public Node effect;
}

public class UISigninItemScreen : Cell<UISigninItemCtrl, SigninDay>
{
    private bool IsNext => Row.State.Times + 1 == Row.Day;

    protected override void Fill()
    {
        var (day, reward, state, _) = Row;
        var item = m_Ctrl.CommonItem.Use<UICommonItemScreen>();
        if (reward.itemId < 1)
            item.UpdateItemByType((int)reward.currencyType, reward.currencyValue);
        else
            item.UpdateItemById(reward.itemId, reward.itemNum, -1);
        m_Ctrl.imgReceive.SetActiveEx(state.Times >= day);
        m_Ctrl.imgMask.SetActiveEx(state.Times >= day);
        m_Ctrl.btn.SetActiveEx(state.Times < day);
        m_Ctrl.effect.SetActiveEx(IsNext && !state.IsSignedToday);
        // The next day to sign reads as tomorrow's once today is signed, and as today's until
        // then; the others show their number.
        m_Ctrl.txtTitle.Text = !IsNext ? Text(TextId.DayNumber, day) : state.IsSignedToday
            ? Text(TextId.SignInTomorrow) : Text(TextId.SignInToday);
        if (m_Ctrl.txtTitle.Node.Get<RichTextConfig>() is { } look)
        {
            look.SetConfig(IsNext ? ETextColor.C16 : ETextColor.C1, ETextSize.S3, IsNext ? ETextOutLine.O4 : ETextOutLine.None);
            look.NewApp();
        }

        Now.On(m_Ctrl.btn.Clicked, OnClickBtn);
    }

    /// <summary>What can't be had yet can be looked at.</summary>
    public void OnClickBtn()
    {
        var signed = Row.State.IsSignedToday;
        if (IsNext && !signed)
        {
            Row.Sign(Row.Day);
            return;
        }

        // The button is hidden for days already had, so the difference is positive here: day 8
        // after 5 sign-ins says 3.
        if (signed)
            Tip(TextId.SignedInToday);
        else
            Tip(TextId.SignInNotYet, Row.Day - Row.State.Times);
        (m_Ctrl.CommonItem.screenBase as UICommonItemScreen)?.OnClickItem();
    }
}
