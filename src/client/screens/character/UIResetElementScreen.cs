/*
 * Moves points between a role's four elements in a draft, and asks the server to make the draft
 * real for a price. InitScreen fills the draft from the role, and the events of the bars reach Add
 * and Sub, which change _values and remaining and then redraw. The OK button is lit only once the
 * freed points are placed again and the result differs from what the role has. New element values
 * or an applied plan start the draft over.
 */
namespace Client;

public record UIResetElementScreenParameter(Role role) : RoleParameter(role);

public class UIResetElementCtrl : UICtrlBase
{
    public ButtonBase btnOk;
    public Label txtNum, costNum;
    public UIRoleAttrCtrl earthAttr, waterAttr, fireAttr, windAttr;
    public List<UIRoleShowAttrPlanCtrl> planCtrls = [];
}

/// <summary>Moves the points of a role's elements from one to another, for money.</summary>
public class UIResetElementScreen() : Screen<UIResetElementCtrl, UIResetElementScreenParameter>(UIConst.UIResetElement)
{
    /// <summary>
    /// Elements move in steps of 10 up to 100. An element at 30 fills its bar to 0.3, and 20 freed
    /// points are shown as 2.
    /// </summary>
    private const int Point = 10, Full = 100, PriceSize = 24;

    private readonly Dictionary<EAttrProgressType, int> _values = [];
    /// <summary>
    /// The role's values when the draft was begun. Comparing them with the present ones tells a
    /// real change of elements from other role info.
    /// </summary>
    private List<int> _begun = [];
    /// <summary>
    /// Freed points in units of value, not in steps. Together with the sum of _values they always
    /// make the sum the draft began with.
    /// </summary>
    private int remaining;
    private Role role;

    private static EAttrProgressType[] Elements => Enum.GetValues<EAttrProgressType>();
    private int this[EAttrProgressType element] => _values.GetValueOrDefault(element);
    /// <summary>
    /// Compares results, not clicks, so a point that was taken away and put back counts as not
    /// moved.
    /// </summary>
    private bool IsMoved => _values.Any(value => value.Value != Owned(value.Key));

    protected override void Loaded() => Life.Atlas("uispr_uiresetelement");

    protected override void Open()
    {
        role = Shown;
        Now.On(m_Ctrl.btnOk.Clicked, OnClickOk);
        // The event reaches every listener, so bars that belong to another screen have to be
        // sorted out.
        Now.On(EventManager.OnAddEleAttr, (bar, element) => { if (bar.parentScreen == this) Add(element); });
        Now.On(EventManager.OnSubEleAttr, (bar, element) => { if (bar.parentScreen == this) Sub(element); });
        // Role info also comes for other reasons, and starting over each time would throw away
        // what the player is moving.
        Now.On(EventManager.OnRoleInfo, rid =>
        {
            if (rid == role.roleAttr.rid && !_begun.SequenceEqual(Elements.Select(Owned)))
                InitScreen();
        });
        Now.Answer<Role_RoleAttributePlanSave.response>(answer => { if (UIRoleShowAttrPlanScreen.IsApplied(answer.action)) InitScreen(); });
        Now.Done<Role_changeRoleAttribute.request, Role_changeRoleAttribute.response>(_ => true, _ => CloseSelf());
        Now.Answer<Role_GetRoleAttributePlan.response>(answer =>
            UIRoleShowAttrPlanScreen.Show(m_Ctrl.planCtrls, answer.statusList, UIRoleAttributeOrPointPlanType.Attribute, role,
                () => IsMoved));
        var (currency, price) = Price;
        m_Ctrl.costNum.Text = StringUtil.CurrecyToString(currency, price, PriceSize)!;
        InitScreen();
        UIRoleShowAttrPlanScreen.Forget(m_Ctrl.planCtrls);
        // Sent last, when the handler that shows the plans is already listening for the answer.
        ClientSendProtocolMsg.SendGetRoleAttributePlan(role.roleAttr.rid);
    }

    /// <summary>The last currency that buys them is offered.</summary>
    private static (ECurrecyType Currency, int Amount) Price => Terms.OfElements
        .Select(money => (money, Common.m_Configs.GetConfig().ElementsPrice(money) ?? 0)).Last(price => price.Item2 > 0);

    private int Owned(EAttrProgressType element) => (int)(element switch
    {
        EAttrProgressType.Earth => role.roleAttr.earth,
        EAttrProgressType.Water => role.roleAttr.water,
        EAttrProgressType.Fire => role.roleAttr.fire,
        _ => role.roleAttr.wind,
    });

    /// <summary>What the player has moved is forgotten.</summary>
    private void InitScreen()
    {
        (remaining, _begun) = (0, [.. Elements.Select(Owned)]);
        foreach (var element in Elements)
            _values[element] = Owned(element);
        ShowAll();
    }

    private void Add(EAttrProgressType element)
    {
        if (remaining < 1 || this[element] >= Full)
            return;
        // The check takes all four values as they would be, so the step is made first and taken
        // back if refused. With fire at 20 and 10 points free, 30 is tested; on refusal fire
        // returns to 20 and the 10 stay free.
        _values[element] += Point;
        if (DataManager.Instance.RoleEleAttrConfig(this[EAttrProgressType.Earth], this[EAttrProgressType.Wind],
            this[EAttrProgressType.Water], this[EAttrProgressType.Fire]))
        {
            remaining -= Point;
        }
        else
        {
            _values[element] -= Point;
            Tip(TextId.OpposedElements);
        }

        ShowAll();
    }

    private void Sub(EAttrProgressType element)
    {
        if (this[element] <= 0)
            return;
        _values[element] -= Point;
        remaining += Point;
        ShowAll();
    }

    private void ShowAll()
    {
        m_Ctrl.txtNum.Text = $"{remaining / Point}";
        foreach (var bar in new[] { m_Ctrl.earthAttr, m_Ctrl.waterAttr, m_Ctrl.fireAttr, m_Ctrl.windAttr })
        {
            // A bar gets its screen on the first pass, and later passes use the same one.
            if (bar.screenBase is not UIRoleAttrScreen shown)
                shown = bar.Use<UIRoleAttrScreen>();
            shown.UpdateScreen((float)this[bar.attrProgress.type] / Full, remaining > 0);
        }

        m_Ctrl.btnOk.Interactable = remaining < 1 && IsMoved;
    }

    private void OnClickOk()
    {
        if (remaining >= 1)
            return;
        // Copied before the question is asked, so that the request carries the very price and
        // values the player agreed to, even if the draft starts over meanwhile.
        var ((currency, price), rid) = (Price, role.roleAttr.rid);
        var (earth, water, fire, wind) = (this[EAttrProgressType.Earth], this[EAttrProgressType.Water], this[EAttrProgressType.Fire],
            this[EAttrProgressType.Wind]);
        AskToPay(Text(TextId.AskToChangeElement, StringUtil.CurrecyToString(currency, price, PriceSize)!,
            StringUtil.SetProperty(earth, water, fire, wind).TrimEnd()), currency, price, rid,
            () => ClientSendProtocolMsg.SendChangeRoleAttribute((long)currency, earth, water, fire, wind, rid));
    }
}
