/*
 * Collects name, manifesto, side and badge of a new family and asks the server to found it. The
 * two texts live in the input fields, side and badge in elfIndex and huizhang, which elfSelect and
 * OnBadge keep in step with the picture shown. Now.Keeps takes all four as a FamilyPlan, and GoOn
 * puts them back. OnClickOk checks them and sends the request once the payment is confirmed.
 */
namespace Client;

public class UICreateFamilyCtrl : UICtrlBase
{
    public ButtonBase btnAdd;
    public RawImage raw;
    public TextField InputName, InputTenet;
    public ButtonBase muriel, dark;
    public Node murielSelect, darkSelect;
    public Label elfName;
    public UISetCurrecy price;
    public ButtonBase butok;
}

/// <summary>A family that hasn't been founded yet.</summary>
internal sealed record FamilyPlan(string Name, string Tenet, int Side, string Badge);

/// <summary>Name, manifesto, side and badge of a new family.</summary>
public class UICreateFamilyScreen() : Screen<UICreateFamilyCtrl>(UIConst.UICreateFamily)
{
    private const int Light = 1, Dark = 2;

    private static cardReward Price => Common.m_Configs.GetConfig().guildCreateNeed ?? new();

    public int elfIndex = Light;
    public string huizhang = "";

    /// <summary>
    /// The badge window holds OnBadge of this screen, so it is closed together with it.
    /// </summary>
    protected override void Loaded() => Life.Own(GameUIManager.Instance.CloseUI<UIFamlyBadgeScreen>);

    protected override void Open()
    {
        m_Ctrl.raw.SetActiveEx(huizhang.Length > 0);
        elfSelect(elfIndex);
        // Whoever goes to earn what it costs finds it again as well.
        Now.Keeps(UIConst.UICreateFamily, () => new FamilyPlan(m_Ctrl.InputName.Text, m_Ctrl.InputTenet.Text, elfIndex, huizhang),
            GoOn, isOver: () => Shown.roleAttr.guildId > 0);
        m_Ctrl.price.Use<UISetCurrecyScreen>().SetCurrecy((ECurrecyType)Price.currencyType, Price.currencyValue);
        Now.On(m_Ctrl.muriel.Clicked, () => elfSelect(Light));
        Now.On(m_Ctrl.dark.Clicked, () => elfSelect(Dark));
        Now.On(m_Ctrl.btnAdd.Clicked, () =>
        {
            // Painting starts from the badge last shown, which may have been another family's, or one that was given up.
            UIFamilyHelper.Instance.famlyBadgeColor = huizhang;
            Now.Open<UIFamlyBadgeScreen>(new UIFamlyBadgeScreenParameter(true, OnBadge));
        });
        Now.On(m_Ctrl.butok.Clicked, OnClickOk);
        // It may be this one, or another that has taken the role in meanwhile.
        Now.Answer<Role_RoleInfo.request>(_ =>
        {
            if (Shown.roleAttr.guildId > 0)
                CloseSelf();
        });
    }

    private void GoOn(FamilyPlan plan)
    {
        (m_Ctrl.InputName.Text, m_Ctrl.InputTenet.Text) = (plan.Name, plan.Tenet);
        elfSelect(plan.Side);
        // An empty badge is passed over because OnBadge would make the picture visible with
        // nothing painted.
        if (plan.Badge.Length > 0)
            OnBadge(plan.Badge);
    }

    private void elfSelect(int side)
    {
        elfIndex = side;
        m_Ctrl.murielSelect.Active = side == Light;
        m_Ctrl.darkSelect.Active = side == Dark;
        m_Ctrl.elfName.Text = Text(side == Light ? TextId.SpiritOfLight : TextId.SpiritOfDark);
    }

    private void OnBadge(string badge)
    {
        // The badge window calls back later, when the controls here may already be gone.
        if (!m_Ctrl.Alive())
            return;
        huizhang = badge;
        UIFamilyHelper.Instance.SetFamlyBadgeTexture(m_Ctrl.raw, badge);
        m_Ctrl.raw.SetActiveEx(true);
    }

    private void OnClickOk()
    {
        // Copied before the dialog opens, so what is sent is what was checked, even if a field or
        // the side changes while the player thinks.
        var (name, tenet, side, badge) = (m_Ctrl.InputName.Text, m_Ctrl.InputTenet.Text, elfIndex, huizhang);
        var price = Price;
        var cost = StringUtil.CurrecyToString((ECurrecyType)price.currencyType, price.currencyValue, 24) ?? "";
        // The first failing check decides the tip: without a badge and without money, the player
        // is told about the badge. The balance comes last, when the plan itself is in order.
        TextId? fault = badge.Length == 0 ? TextId.DesignBadgeFirst
            : !Spelling.IsFamilyName(name) ? TextId.FamilyNameRules
            : !Spelling.IsDeclaration(tenet) ? TextId.DeclarationRules
            : !DataManager.Instance.GetCurrency((ECurrecyType)price.currencyType, price.currencyValue, ShownRid) ? TextId.TooPoorForFamily
            : null;
        if (fault is { } text)
        {
            Tip(text, cost);
            return;
        }

        AskToPay(Text(TextId.AskToFoundFamily, cost), (ECurrecyType)price.currencyType, price.currencyValue, ShownRid,
            () => ClientSendProtocolMsg.SendNewCreateGuild(name, side, tenet, badge, ShownRid));
    }
}
