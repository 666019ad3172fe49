/*
 * Lets a role try outfits on a figure, wear them and use their bonus. A tab leads to SetShowMode,
 * which fills the rows and picks the first; a pick leads to ShowChoice, which draws the outfit's
 * state, lists what it adds, dresses the figure and sends it for a walk. The two toggles pass the
 * player's wish to Wardrobe. Role info about the wearer goes through Refresh, which redraws rows
 * and state but starts no walk.
 */
namespace Client;

public record UIRoleMakeupScreenParam(EUIRoleShowDressMode showMode, Role role, UIRoleResult? uiRoleResult) : RoleParameter(role)
{
    /// <summary>The opener's figure, which is shown again at the end.</summary>
    public UIRoleResult? uiRoleResult = uiRoleResult;
}

public class UIRoleMakeupCtrl : UICtrlBase
{
    public ToggleBase togChangeRide, togAura, togTria, togTile;
    public ReuseLayout reuseLayout;
    public Label txtTime;
    public ToggleEx togUse, togAdd;
    public Label txtUse, txtCancel, txtUseAttr, txtCancelAttr;
    public RawImage rawImage;
    public UIRoleMakeupAttrCtrl attrCtrl;
}

/// <summary>What a role can dress in: seen on its figure, put on, and used for its bonus.</summary>
public class UIRoleMakeupScreen() : Screen<UIRoleMakeupCtrl, UIRoleMakeupScreenParam>(UIConst.UIRoleMakeup)
{
    private const string Key = "makeup";
    private const float Way = 0.55f;

    private Rows<OutfitRow> _outfits;
    private UIRoleResult? roleResult;
    private EUIRoleShowDressMode showMode;
    private Stroll _stroll;
    /// <summary>
    /// True while ShowState sets the toggles, so that their handlers don't take this for a click
    /// and send a request.
    /// </summary>
    private bool _isFilling;

    private RoleAttr Wearer => m_Param!.role.roleAttr;
    private Outfit? Chosen => _outfits.Chosen.FirstOrDefault()?.Outfit;

    protected override void Loaded()
    {
        Life.Atlas("uispr_uirolemakeup");
        Life.Own(() => m_Param?.uiRoleResult?.m_UIRole.SetActiveEx(true));
    }

    protected override void Open()
    {
        if (m_Param is not { } asked)
            return;
        // Without this reset, opening the window again on the tab it was left on would look like
        // no change to SetShowMode, and the list would not be filled.
        showMode = EUIRoleShowDressMode.none;
        _stroll = new(Now);
        _outfits = new(Now, m_Ctrl.reuseLayout, typeof(UIRoleShowDressItemScreen), row => row.Outfit.Id);
        _outfits.Picked += (row, _) => ShowChoice(row.Outfit);
        Now.On(m_Ctrl.togUse.onValueChanged, UseItem);
        Now.On(m_Ctrl.togAdd.onValueChanged, AddAttrItem);
        Now.On(EventManager.OnRoleInfo, rid => { if (rid == Wearer.rid) Refresh(); });
        m_Ctrl.attrCtrl.SetActiveEx(false);
        ShowSwitches(false);

        var looks = Wearer;
        roleResult = UIRoleAgenter.Instance.ShowUIRoleToRawImage(
            Key, m_Ctrl.rawImage, looks.imageId, looks.ridePetImage, (int)DirEnum.LEFT_DOWN, (int)ActionEnum.STAND, 0, 0, 0, true,
            UIRoleAgenter.RiderWithTitle, ERenderLayer.NewUiRole);
        Now.Own(() => UIRoleAgenter.Instance.HideUIRole(Key));
        Wardrobe.Follow(Now, asked.role, () => roleResult);

        var tabs = new[]
        {
            (m_Ctrl.togChangeRide, EUIRoleShowDressMode.ChangeRide), (m_Ctrl.togAura, EUIRoleShowDressMode.Aura),
            (m_Ctrl.togTria, EUIRoleShowDressMode.Trail), (m_Ctrl.togTile, EUIRoleShowDressMode.Appellation),
        };
        // Bound before a tab is switched on below, since that switch is what fills the first list.
        foreach (var (tab, mode) in tabs)
            Now.WhenOn(tab.Changed, () => SetShowMode(mode));
        // Wings have no tab here, so they open the first one, as none does. A further mode needs a
        // tab or a place in this condition, because First throws when nothing matches.
        tabs.First(tab => tab.Item2 == asked.showMode
            || asked.showMode is EUIRoleShowDressMode.none or EUIRoleShowDressMode.Wing).Item1.NewIsOn = true;
    }

    private void SetShowMode(EUIRoleShowDressMode mode)
    {
        if (mode == showMode)
            return;
        showMode = mode;
        _outfits.Forget();
        // Only ShowState brings the switches back, once a row of the new kind is picked.
        ShowSwitches(false);
        m_Ctrl.attrCtrl.SetActiveEx(false);
        _outfits.Show(Rows());
        _outfits.PickFirst();
    }

    private List<OutfitRow> Rows() => [.. Wardrobe.Of(showMode).All(Common.m_Configs).Select(outfit => new OutfitRow(outfit, Wearer))];

    /// <summary>After the server has changed something.</summary>
    private new void Refresh()
    {
        if (showMode == EUIRoleShowDressMode.none)
            return;
        _outfits.Show(Rows(), stay: true);
        // ShowState rather than ShowChoice, so that an answer from the server neither dresses the
        // figure again nor sends it walking.
        if (Chosen is { } outfit)
            ShowState(outfit);
    }

    private void ShowChoice(Outfit outfit)
    {
        ShowState(outfit);
        // An AttrId of 0 hides the panel as a whole, though its lines are still written below.
        m_Ctrl.attrCtrl.SetActiveEx(outfit.AttrId != 0);
        m_Ctrl.attrCtrl.Use<UIRoleMakeupAttrScreen>().UpdateScreen(outfit);
        if (roleResult == null)
            return;
        Wardrobe.TryOn(roleResult, Wearer, outfit);
        // The steps are measured from the starting place: 0.55 to one side in 2 seconds, 1.1
        // across in 4, and 0.55 back in 2, which keeps the speed even. A pick during a walk
        // changes the clothes but lets that walk finish.
        _stroll.Start(roleResult, DirEnum.RIGHT, new('x', Way, 2, DirEnum.LEFT), new('x', -Way, 4, DirEnum.RIGHT),
            new('x', 0, 2, DirEnum.DOWN));
    }

    private void ShowState(Outfit outfit)
    {
        var (kind, until) = (Wardrobe.Of(outfit.Kind), Wardrobe.Of(outfit.Kind).UntilOf(Wearer, outfit.Id));
        // The first case that fits wins: owned with its time, lying in the bag under the item's
        // name, for sale, or simply not owned. A thing both in the bag and for sale is therefore
        // reported as in the bag.
        m_Ctrl.txtTime.Text = until != null ? OutfitRow.TextOf(until)
            : kind.InBagOf(Wearer, outfit.Id) is { } held
                ? $"{Text(TextId.NotOwned)}，{Text(TextId.LookIsInBag, DataManager.Instance.GetItemNameById(held.ID))}"
            : kind.SoldFor(outfit.Id) != null ? Text(TextId.NotOwnedButSold) : OutfitRow.TextOf(null);
        // Setting the toggles can run UseItem and AddAttrItem, which then still swap their labels
        // but ask for nothing.
        _isFilling = true;
        (m_Ctrl.togUse.IsOn, m_Ctrl.togAdd.IsOn) = (kind.Worn(Wearer) == outfit.Id, kind.GivesBonus(Wearer, outfit.Id));
        _isFilling = false;
        ShowSwitches(until != null);
        // ShowSwitches has just hidden the text along with the toggles if the outfit isn't owned,
        // yet that is when it tells where to find one.
        m_Ctrl.txtTime.SetActiveEx(true);
    }

    private void ShowSwitches(bool isShown)
    {
        m_Ctrl.togUse.SetActiveEx(isShown);
        m_Ctrl.togAdd.SetActiveEx(isShown);
        m_Ctrl.txtTime.SetActiveEx(isShown);
    }

    private void UseItem(bool isOn)
    {
        m_Ctrl.txtUse.SetActiveEx(isOn);
        m_Ctrl.txtCancel.SetActiveEx(!isOn);
        // If Wear returns false, the toggle is set back to what the role's data says. Otherwise it
        // stays as clicked until role info arrives.
        if (!_isFilling && Chosen is { } outfit && !Wardrobe.Of(outfit.Kind).Wear(Wearer, outfit.Id, isOn))
            ShowState(outfit);
    }

    private void AddAttrItem(bool isOn)
    {
        m_Ctrl.txtUseAttr.SetActiveEx(isOn);
        m_Ctrl.txtCancelAttr.SetActiveEx(!isOn);
        // Works like UseItem, but for the bonus, which is switched independently of wearing.
        if (!_isFilling && Chosen is { } outfit && !Wardrobe.Of(outfit.Kind).Strengthen(Wearer, outfit.Id, isOn))
            ShowState(outfit);
    }
}

public class UIRoleMakeupAttrCtrl : UISubCtrlBase { public Label txtAttr, txtSkill; public Node parent; public Image imgAttr, imgSkill; }

/// <summary>What a thing adds, and the skills that come with a title.</summary>
public class UIRoleMakeupAttrScreen : Page<UIRoleMakeupAttrCtrl>
{
    /// <summary>
    /// Holds the copied lines of the outfit on show. Being apart from Now, it can be ended and
    /// filled again for each outfit while the page stays open.
    /// </summary>
    private readonly Scope _lines = new();

    protected override void Open()
    {
        Now.Own(_lines.End);
        // Both labels serve only as templates for the copies that Write makes.
        m_Ctrl.txtAttr.SetActiveEx(false);
        m_Ctrl.txtSkill.SetActiveEx(false);
    }

    public void UpdateScreen(Outfit outfit)
    {
        _lines.End();
        var (attributes, skills) = (OutfitLines.ParseAttrId(outfit.AttrId), OutfitLines.SkillsOf(outfit));
        m_Ctrl.imgAttr.SetActiveEx(attributes.Count > 0);
        Write(m_Ctrl.txtAttr, m_Ctrl.imgAttr, attributes);
        m_Ctrl.imgSkill.SetActiveEx(skills.Count > 0);
        Write(m_Ctrl.txtSkill, m_Ctrl.imgSkill, skills);
    }

    /// <summary>Each line right below the heading, so that the last stands first.</summary>
    private void Write(Label template, Image below, List<string> texts)
    {
        _lines.Copies(template, m_Ctrl.parent, texts, (line, text) =>
        {
            line.Text = text;
            // With the heading at index 2, the first line goes to 3; the second then takes 3 and
            // pushes the first to 4.
            line.Node.Index = below.Node.Index + 1;
        });
    }
}
