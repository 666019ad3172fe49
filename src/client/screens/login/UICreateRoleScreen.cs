/*
 * Lets the player dress a role, name it and spend its points, then sends it off. The edits gather
 * in one RoleEditData, which Open makes anew, while _look and _direction serve the pictures.
 * Buttons, toggles and EventManager events lead to Dress, Turn, MoveElement and MovePoint, and
 * each of these redraws what it changed. Create only checks and sends; the screen closes when
 * OnCreateRoleSuccess arrives.
 */
namespace Client;

public class UICreateRoleCtrl : UICtrlBase
{
    public List<UICreateRoleHeadCtrl> heads;
    public List<ToggleBase> togColors;
    public List<Image> imgColors;
    public RawImage rawFigure;
    public Image imgHero;
    public TextField inputName;
    public ButtonBase btnRandom, btnLeft, btnRight, btnSuggest, btnCreate, btnBack;
    public Label txtKind, txtColor, txtElements, txtPoints;
    public List<UIRoleAttrCtrl> elements;
    public List<UIRoleBaseAttrCtrl> attributes;
    public List<Label> txtAttributes;
}

/// <summary>Makes a new role: its looks, its name, its elements and its first points.</summary>
public class UICreateRoleScreen() : Screen<UICreateRoleCtrl>(UIConst.UICreateRole)
{
    /// <summary>
    /// The figure is shown and hidden under this one key, so ShowFigure and the clean-up in Open
    /// must agree on it.
    /// </summary>
    private const string Figure = nameof(UICreateRoleScreen);
    private const float FigureScale = 1.0f;
    private const int Directions = 8;

    private RoleEditData _role;
    private int _look, _direction;

    protected override void Open()
    {
        _role = new();
        Now.On(m_Ctrl.btnBack.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnRandom.Clicked, OfferName);
        Now.On(m_Ctrl.inputName.Changed, _ => m_Ctrl.inputName.MarksAll = false);
        Now.On(m_Ctrl.btnLeft.Clicked, () => Turn(-1));
        Now.On(m_Ctrl.btnRight.Clicked, () => Turn(1));
        Now.On(m_Ctrl.btnCreate.Clicked, Create);
        Now.On(m_Ctrl.btnSuggest.Clicked, () =>
        {
            _role.Suggest();
            ShowPoints();
        });
        Now.On(EventManager.OnSelectCreateRoleHead, Choose);
        Now.On(EventManager.OnAddEleAttr, (_, element) => MoveElement(element, RoleEditData.ElementStep));
        Now.On(EventManager.OnSubEleAttr, (_, element) => MoveElement(element, -RoleEditData.ElementStep));
        Now.On(EventManager.OnAddBaseAttr, (_, attribute) => MovePoint(attribute, 1));
        Now.On(EventManager.OnSubBaseAttr, (_, attribute) => MovePoint(attribute, -1));
        Now.On(EventManager.OnCreateRoleSuccess, _ => CloseSelf());
        Now.On(EventManager.OnREPLACE, CloseSelf);
        Now.Own(() => UIRoleAgenter.Instance.HideUIRole(Figure));

        m_Ctrl.elements.ForEach(bar => bar.Use<UIRoleAttrScreen>());
        m_Ctrl.attributes.ForEach(bar => bar.Use<UIRoleBaseAttrScreen>());
        for (var i = 0; i < m_Ctrl.heads.Count; i++)
            m_Ctrl.heads[i].Use<UICreateRoleHeadScreen>().Show(i);
        for (var i = 0; i < m_Ctrl.togColors.Count; i++)
        {
            // Each handler needs its own copy; a captured loop variable would have its final value
            // by the time of a click.
            var color = i;
            Now.WhenOn(m_Ctrl.togColors[i].Changed, () => Dress(_look, color));
        }

        OfferName();
        ShowPoints();
        // Dress runs before the toggle is set, because the toggle's handler reads _look. It also
        // fills the screen if the toggle was on already and raises no change.
        Dress(Rng.Int(0, RoleDefine.m_RoleMetamoList.Length), 0);
        m_Ctrl.togColors[0].IsOn = true;
    }

    /// <summary>Whoever wants another name types it in the place of this one, not behind it.</summary>
    private void OfferName()
    {
        m_Ctrl.inputName.Text = StringUtil.RandomName();
        // This is set after the text, because a Changed event raised by the new text would clear
        // the mark.
        m_Ctrl.inputName.MarksAll = true;
    }

    private void Choose(UICreateRoleHeadScreen head) => Dress(head.Look, _role.color);

    private void Turn(int step)
    {
        // Adding Directions keeps the sum from going below zero: from 0 a step of -1 gives 7, and
        // from 7 a step of 1 gives 0.
        _direction = (_direction + step + Directions) % Directions;
        ShowFigure();
    }

    /// <summary>
    /// The look and colour count from 0 and must be valid indexes into m_RoleMetamoList, while
    /// headId counts from 1. Both are stored first, since Hero reads _look and ShowFigure reads
    /// imageId. Every change of dress also turns the figure back to direction 1.
    /// </summary>
    private void Dress(int look, int color)
    {
        (_look, _role.color) = (look, color);
        (_role.headId, _role.imageId) = (look + 1, RoleDefine.m_RoleMetamoList[look][color]);
        m_Ctrl.txtKind.Text = Text(UIRoleShowChangeScreen.LookNames[look]);
        // The colour names must follow ColourSky in unbroken order, as the colour is added to its
        // id.
        m_Ctrl.txtColor.Text = Text(TextId.ColourSky + color);
        m_Ctrl.imgHero.Sprite = Hero(color);
        for (var i = 0; i < m_Ctrl.imgColors.Count; i++)
            m_Ctrl.imgColors[i].Sprite = Hero(i);
        foreach (var head in m_Ctrl.heads)
            head.Use<UICreateRoleHeadScreen>().Mark(look);
        _direction = 1;
        ShowFigure();
    }

    /// <summary>
    /// The look counts from 1 in the sprite name but the colour from 0: look 0 in colour 2 is
    /// hero_1_2.
    /// </summary>
    private Sprite? Hero(int color) => UITool.FromAtlas("uispr_createrole", $"hero_{_look + 1}_{color}");

    private void ShowFigure() => UIRoleAgenter.Instance.ShowUIRoleToRawImage(
        Figure, m_Ctrl.rawFigure, _role.imageId, 0, _direction, (int)ActionEnum.STAND, 0, 0, 0, true, FigureScale,
        ERenderLayer.NewUiRole, 0, 0, null, 0);

    private void MoveElement(EAttrProgressType element, int step)
    {
        ref var value = ref _role.Of(element);
        // Adding needs a whole step of free points and a value below the limit; taking away needs
        // only a value above zero.
        if (step > 0 ? _role.FreeElements < step || value >= RoleEditData.MaxCanEleValue : value <= 0)
            return;
        value += step;
        // The check reads all four elements from the role, so the step is made first through the
        // reference and taken back if the mixture is refused.
        if (!DataManager.Instance.RoleEleAttrConfig(_role.earth, _role.wind, _role.water, _role.fire))
        {
            value -= step;
            Tip(TextId.OpposedElements);
        }

        ShowPoints();
    }

    private void MovePoint(EBaseAttrType attribute, int step)
    {
        ref var value = ref _role.Of(attribute);
        if (step > 0 ? _role.FreePoints <= 0 : value <= 0)
            return;
        value += step;
        ShowPoints();
    }

    private void ShowPoints()
    {
        m_Ctrl.txtElements.Text = $"{_role.FreeElements / RoleEditData.ElementStep}";
        m_Ctrl.txtPoints.Text = $"{_role.FreePoints}";
        foreach (var bar in m_Ctrl.elements)
            bar.Use<UIRoleAttrScreen>().UpdateScreen(_role.Of(bar.attrProgress.type) / RoleEditData.MaxEleAttr, _role.FreeElements > 0);
        // Row i of txtAttributes belongs to row i of attributes, so both lists must have the same
        // order and the labels must not be fewer.
        for (var i = 0; i < m_Ctrl.attributes.Count; i++)
        {
            var value = _role.Of(m_Ctrl.attributes[i].attrProgress.type);
            m_Ctrl.attributes[i].Use<UIRoleBaseAttrScreen>()
                .UpdateScreen(value / (float)RoleEditData.MaxCanBaseValue, _role.FreePoints > 0);
            m_Ctrl.txtAttributes[i].Text = $"{value}";
        }
    }

    /// <summary>
    /// The first rule that fails gives the only tip: the name is checked before unspent points.
    /// Nothing is sent until both kinds of points are used up.
    /// </summary>
    private void Create()
    {
        _role.name = m_Ctrl.inputName.Text.Trim();
        if (!StringUtil.CheckNameTest(_role.name))
            Tip(TextId.NameRules);
        else if (_role.FreeElements > 0 || _role.FreePoints > 0)
            Tip(TextId.PointsNotSpent);
        else if (LoginWay.IsByPhone)
            AccountNetManager.Instance.NewSendCreateRole(_role);
        else
            AccountNetManager.Instance.SendCreateRole(_role);
    }
}

public class UICreateRoleHeadCtrl : UISubCtrlBase { public ButtonBase btn; public Image imgHead, imgChosen; }

public class UICreateRoleHeadScreen : Sub<UICreateRoleHeadCtrl>
{
    public int Look { get; private set; }

    public void Show(int look)
    {
        Look = look;
        m_Ctrl.imgHead.Sprite = UITool.FromAtlas("uispr_newlogin", RoleDefine.m_RoleHeadList[look][0]);
        // Ends what an earlier Show has registered, so that a click isn't broadcast twice.
        Now.End();
        Now.On(m_Ctrl.btn.Clicked, () => EventManager.OnSelectCreateRoleHead.BroadcastMessage(this));
    }

    public void Mark(int chosen) => m_Ctrl.imgChosen.SetActiveEx(chosen == Look);
}
