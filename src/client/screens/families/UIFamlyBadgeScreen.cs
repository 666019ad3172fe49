/*
 * Lets the player paint a family badge and then hands it to the caller, for a family still to be
 * founded, or has it paid for and sent to the server. The window has the palette, the buttons and
 * the ending; the editor has the cells, and Badge is worked out from their colours whenever it is
 * read. The chosen colour travels by EventManager.OnSelectColor, to which both listen. Each change
 * to the cells also goes into the helper's famlyBadgeColor, so that shared value moves on before
 * anything is sent.
 */
namespace Client;

public record UIFamlyBadgeScreenParameter(bool create, Action<string>? action) : ScreenParameter
{
    /// <summary>For a family still to be founded: the badge goes to the action and costs nothing.</summary>
    public bool create = create;
}

public class UIFamlyBadgeCtrl : UICtrlBase
{
    public ButtonBase btnCreate, btnRandom, btnClear;
    public ToggleBase togSelectColor, togClearColor;
    public ReuseLayout reuseLayout;
    public UIFamlyBadgeEditorCtrl editorCtrl;
    public UISetCurrecy txtCreate;
    [Optional] public ButtonBase? btnSave;
    public Node huobi;
}

/// <summary>Where a badge is painted: 16 colours, an eraser, and a grid of cells.</summary>
public class UIFamlyBadgeScreen() : Screen<UIFamlyBadgeCtrl, UIFamlyBadgeScreenParameter>(UIConst.UIFamlyBadge)
{
    private UIFamlyBadgeEditorScreen badgeEditorScreen;

    /// <summary>The badge as it was when the window came, which also opens anew after a lost line.</summary>
    private string? _before;

    public Color curColor;

    /// <summary>
    /// Without a price in the config an empty one stands in, so its fields can be read without a
    /// null check.
    /// </summary>
    private static familyBattleReward Price => Common.m_Configs.GetConfig().familyIconDiyCost ?? new();
    private static UIFamilyHelper Helper => UIFamilyHelper.Instance;

    protected override void Open()
    {
        // A missing parameter counts as changing the badge of a family that exists, which shows
        // the price.
        m_Ctrl.huobi.Active = m_Param?.create != true;
        m_Ctrl.btnSave.SetActiveEx(false);
        // Has to come before the next step, as Badge reads the cells that the editor makes in its
        // Open.
        badgeEditorScreen = CreateSubScreen<UIFamlyBadgeEditorScreen>(m_Ctrl.editorCtrl, null)!;
        _before ??= badgeEditorScreen.Badge;
        // Founding a family and changing a badge keep their drafts under different keys, so one
        // doesn't turn up in the other. An unchanged badge gives null instead of a draft.
        Now.Keeps(m_Ctrl.huobi.Active ? UIConst.UIFamlyBadge : UIConst.UIFamlyBadge + UIConst.UICreateFamily,
            () => badgeEditorScreen.Badge is var painted && painted != _before ? painted : null, badgeEditorScreen.GoOn);
        Now.On(m_Ctrl.btnCreate.Clicked, Finish);
        Now.On(m_Ctrl.btnRandom.Clicked, () => Replace(badgeEditorScreen.RandomData));
        Now.On(m_Ctrl.btnClear.Clicked, () => Replace(badgeEditorScreen.ClearAll));
        Now.WhenOn(m_Ctrl.togSelectColor.Changed, () => EventManager.OnSelectColor.BroadcastMessage(curColor));
        // The eraser changes the colour in the editor but not `curColor` here, so going back to
        // the brush can broadcast the colour that was picked before.
        Now.WhenOn(m_Ctrl.togClearColor.Changed, () => badgeEditorScreen.ClearColor());
        Now.On(EventManager.OnSelectColor, OnSelectColor);
        Now.Answer<NewGuild_NewGuildChangeDiyIcon.response>(_ =>
        {
            Tip(TextId.BadgeChanged);
            // Whoever has painted on since goes on with that.
            _before = (Common.dispatchRequest as NewGuild_NewGuildChangeDiyIcon.request)?.newDiyIcon ?? _before;
            // The player may have painted while the answer was on its way. Then the window stays,
            // and what he has now is compared with the badge just accepted.
            if (badgeEditorScreen.Badge == _before)
                CloseSelf();
        });
        var palette = new Rows<string>(Now, m_Ctrl.reuseLayout, typeof(UIFamlyBadgeItemScreen), color => color);
        palette.Picked += (color, _) => EventManager.OnSelectColor.BroadcastMessage(UIFamilyHelper.ColorOf(color));
        palette.Show(Helper.colorList);
        // Comes after Picked and both listeners are bound, so that window and editor start with
        // the first colour of the palette.
        palette.PickFirst();
        m_Ctrl.txtCreate.Use<UISetCurrecyScreen>().SetCurrecy((ECurrecyType)Price.currencyType, Price.currencyValue);
        m_Ctrl.togSelectColor.IsOn = true;
    }

    protected override void OnClickClose()
    {
        // Compares the badges themselves, so painting something and then painting it back closes
        // without a question.
        if (badgeEditorScreen.Badge == _before)
            CloseSelf();
        else
            Ask(Text(TextId.AskToDropChanges), CloseSelf, EBoxStyle.Yes);
    }

    private void OnSelectColor(Color color)
    {
        // Set before the toggle, whose handler broadcasts `curColor`. The other way round, leaving
        // the eraser by picking a colour could send out the old one.
        curColor = color;
        m_Ctrl.togSelectColor.IsOn = true;
    }

    private void Replace(Action change)
    {
        // Random and cleared grids don't count as handmade, so the player can try one after
        // another without being asked.
        if (badgeEditorScreen.IsHandmade)
            Ask(Text(TextId.AskToPaintOver), change);
        else
            change();
    }

    private void Finish()
    {
        if (m_Param?.create == true)
        {
            // Read before the window closes, because it is worked out from the cells on it.
            var painted = badgeEditorScreen.Badge;
            CloseSelf();
            m_Param.action?.Invoke(painted);
            return;
        }

        // What is paid for is what the question was about.
        var (badge, money, price) = (badgeEditorScreen.Badge, (ECurrecyType)Price.currencyType, Price.currencyValue);
        if (badge == _before)
        {
            Tip(TextId.NothingChanged);
            return;
        }

        AskToPay(Text(TextId.AskToChangeBadge, StringUtil.CurrecyToString(money, price, 24) ?? ""), money, price, ShownRid, () =>
        {
            // Painting can go on after the question has come up and moves this value along, so it
            // is set back to the badge that is being paid for.
            Helper.famlyBadgeColor = badge;
            ClientSendProtocolMsg.SendNewGuildChangeBadge(badge, ShownRid);
        }, style: EBoxStyle.Yes);
    }
}

public class UIFamlyBadgeItemCtrl : UISubCtrlBase { public Image imgColor; public Node imgSelect; public ButtonBase btn; }

public class UIFamlyBadgeItemScreen : Cell<UIFamlyBadgeItemCtrl, string>
{
    protected override void Fill()
    {
        m_Ctrl.imgColor.Color = UIFamilyHelper.ColorOf(Row);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.Active = chosen;
}

public class UIFamlyBadgeEditorCtrl : UISubCtrlBase
{
    /// <summary>The template of a cell.</summary>
    public ButtonBase colorBtn;

    public Grid layoutGroup;
    public Node root;
    public RawImage raw;
}

/// <summary>The grid, and beside it the badge as others will see it.</summary>
public class UIFamlyBadgeEditorScreen : Page<UIFamlyBadgeEditorCtrl>
{
    /// <summary>
    /// The greatest distance between two probes along a stroke. A value larger than a cell would
    /// let quick strokes skip cells.
    /// </summary>
    private const float Stroke = 8;
    private static readonly Color _white = new(1, 1, 1);

    /// <summary>
    /// Where the pointer was last seen, and the start of the next piece of a stroke. Null until the
    /// first press or move.
    /// </summary>
    private Vector2? _brush;

    private readonly List<(ButtonBase Button, Image Image)> colorBtns = [];

    public Color curColor;

    /// <summary>Nothing brings back what is painted cell by cell.</summary>
    public bool IsHandmade { get; private set; }

    private static UIFamilyHelper Helper => UIFamilyHelper.Instance;

    public string Badge => Helper.ColorIndexToString(Helper.ColorStringToColorIndex(SaveColorData()));

    /// <summary>
    /// In the order in which the cells were made, the same that LoadColorData fills them in. The
    /// first character of each hex text is cut off.
    /// </summary>
    public List<string> SaveColorData() => [.. colorBtns.Select(cell => cell.Image.Color.ToHex()[1..])];
    public void ClearColor() => curColor = _white;
    public void ClearAll() => LoadColorData([]);

    public void RandomData()
    {
        // Without a result the grid stays as it is. Empty entries are left out and the later
        // colours move up, so they leave no white cells between.
        if (Helper.RandomData() is { Count: > 0 } badge)
            LoadColorData([.. badge.Where(color => color.Length > 0).Select(UIFamilyHelper.ColorOf)]);
    }

    /// <summary>Cells for which there is no colour become white.</summary>
    public void LoadColorData(IReadOnlyList<Color> colors)
    {
        // Past the end of a short list, or where A is 0, the cell gets white. ClearAll relies on
        // this when it passes an empty list.
        foreach (var (i, cell) in colorBtns.Index())
            cell.Image.Color = colors.ElementAtOrDefault(i) is { A: > 0 } color ? color : _white;
        IsHandmade = false;
        SetRaw();
    }

    /// <summary>With what was painted before.</summary>
    public void GoOn(string badge)
    {
        LoadColorData(Helper.GetColors(Helper.StringToColorIndex(badge)));
        // Set after LoadColorData, which resets it.
        IsHandmade = true;
    }

    protected override void Open()
    {
        // Paint finds a cell by its index here, so cells of an earlier opening must not stay in
        // front of the new ones.
        colorBtns.Clear();
        var (columns, rows, room) = (Helper.col, Helper.row, m_Ctrl.root.Box!.Rect);
        // Leaves one unit for each column and row: a room 340 wide with 20 columns gives cells of
        // (340 - 20) / 20 = 16.
        m_Ctrl.layoutGroup.Cell = new((room.Width - columns) / columns, (room.Height - rows) / rows);
        for (var i = 0; i < columns * rows; i++)
        {
            // `place` is a copy for each cell. The handlers would otherwise share `i` and all see
            // its last value.
            var (button, place) = (Now.Copy(m_Ctrl.colorBtn, m_Ctrl.root), i);
            button.SetActiveEx(true);
            colorBtns.Add((button, button.Node.Get<Image>()!));
            Now.On(button.Clicked, () => Paint(place));
        }

        Now.On(EventManager.OnSelectColor, color => curColor = color);
        Now.On(EventManager.OnMouseDown, (_, position) => _brush = position);
        Now.On(EventManager.OnMouseMove, OnMouseMove);
        LoadColorData(Helper.GetColors() ?? []);
    }

    private void Paint(int cell)
    {
        // A stroke probes the same cell many times, and this spares the preview a new drawing for
        // each probe.
        if (colorBtns[cell].Image.Color == curColor)
            return;
        colorBtns[cell].Image.Color = curColor;
        IsHandmade = true;
        SetRaw();
    }

    /// <summary>A quick stroke leaves no gaps. A question that lies over the grid covers it.</summary>
    private void OnMouseMove(int touch, Vector2 position)
    {
        if (touch != 0)
            return;
        // A move of 20 gives 1 + (int)2.5 = 3 steps, so four probes from end to end, less than 7
        // apart. The added 1 keeps the division below from being by zero when the pointer hasn't
        // moved. Without an earlier position the stroke starts where the pointer is.
        var (from, steps) = (_brush ?? position, 1 + (int)(Vector2.Distance(_brush ?? position, position) / Stroke));
        _brush = position;
        for (var i = 0; i <= steps; i++)
        {
            if (Pointer.Hits(Vector2.Lerp(from, position, (float)i / steps)) is [var top, ..]
                && colorBtns.FindIndex(c => c.Button.Node == top) is >= 0 and var cell)
                Paint(cell);
        }
    }

    private void SetRaw()
    {
        Helper.famlyBadgeColor = Badge;
        Helper.SetFamlyBadgeTexture(m_Ctrl.raw, Helper.famlyBadgeColor);
    }
}
