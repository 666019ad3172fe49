/*
 * Lists the outfits of one kind at a time and lets the player wear the chosen one or use its
 * bonus, asking Wardrobe for whatever depends on the kind. SetMode chooses the kind and fills the
 * rows, and a pick or new role info then redraws the two switches. A click in a cell picks its row
 * and also broadcasts the cell, which lets the wardrobe window try the outfit on its figure. The
 * buttons only pass on a wish, as the switches are drawn from the role's data.
 */
namespace Client;

public record UIPiFuScreenParameter(int num, Role role) : RoleParameter(role);

public class UIPiFuCtrl : UISubCtrlBase
{
    public ReuseLayout reuse;
    public ButtonBase btnZX, btnJC, btnShou;
    public Image imgZXOn, imgZXOff, imgJCOn, imgJCOff;
    public Node transShou;
}

/// <summary>Skins, auras, titles or wings, and whether the chosen one is worn and gives its bonus.</summary>
public class UIPiFuScreen : Page<UIPiFuCtrl, UIPiFuScreenParameter>
{
    private Rows<OutfitRow> _outfits;
    private EUIRoleShowDressMode mode;
    private Action? _unfold;

    private RoleAttr Wearer => m_Param!.role.roleAttr;
    private Outfit? Chosen => _outfits.Chosen.FirstOrDefault()?.Outfit;

    protected override void Open()
    {
        // The kind is part of the key, so that outfits of two kinds with the same id count as
        // different rows.
        _outfits = new(Now, m_Ctrl.reuse, typeof(UIPiFuItemScreen), row => (row.Outfit.Kind, row.Outfit.Id));
        _outfits.Picked += (_, _) => SetOnOff();
        Now.On(EventManager.OnRoleInfo, rid => { if (rid == Wearer.rid) ShowAll(stay: true); });
        _unfold = FoldingPanel.Bind(Now, m_Ctrl.btnShou, m_Ctrl.transShou, m_Ctrl.transShou.Box!.Rect.Width);
        // The wish is the opposite of what the image shows now: with imgZXOn active, Wear is asked
        // to take the outfit off.
        Now.On(m_Ctrl.btnZX.Clicked,
            () => WithChosen(outfit => Wardrobe.Of(mode).Wear(Wearer, outfit.Id, !m_Ctrl.imgZXOn.GetActiveEx())));
        Now.On(m_Ctrl.btnJC.Clicked,
            () => WithChosen(outfit => Wardrobe.Of(mode).Strengthen(Wearer, outfit.Id, !m_Ctrl.imgJCOn.GetActiveEx())));
    }

    private void WithChosen(Action<Outfit> act)
    {
        if (Chosen is { } outfit)
            act(outfit);
        else
            Tip(TextId.ChooseLookFirst);
    }

    public void SetMode(EUIRoleShowDressMode kind)
    {
        // Set before ShowAll, which reads it both for the rows and, through SetOnOff, for the
        // switches.
        mode = kind;
        _outfits.Forget();
        ShowAll(stay: false);
        _unfold?.Invoke();
    }

    private void ShowAll(bool stay)
    {
        if (mode == EUIRoleShowDressMode.none)
            return;
        _outfits.Show([.. Wardrobe.Of(mode).All(Common.m_Configs).Select(outfit => new OutfitRow(outfit, Wearer))], stay);
        SetOnOff();
    }

    /// <summary>The switches show what the server has said, whatever was clicked.</summary>
    private void SetOnOff()
    {
        // Worn and used are asked separately, so an outfit can give its bonus without being worn.
        // With nothing chosen both count as off.
        var (isWorn, isUsed) = Chosen is { } outfit
            ? (Wardrobe.Of(mode).Worn(Wearer) == outfit.Id, Wardrobe.Of(mode).GivesBonus(Wearer, outfit.Id)) : (false, false);
        m_Ctrl.imgZXOn.SetActiveEx(isWorn);
        m_Ctrl.imgZXOff.SetActiveEx(!isWorn);
        m_Ctrl.imgJCOn.SetActiveEx(isUsed);
        m_Ctrl.imgJCOff.SetActiveEx(!isUsed);
    }
}

public class UIPiFuItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl commonItemCtrl;
    public ButtonBase btn;
    public Image imgSelect, imgUse, imgAdd;
    public Label txtName, txtHas, txtNot, txtTime, txtLines;
}

public class UIPiFuItemScreen : Cell<UIPiFuItemCtrl, OutfitRow>
{
    private const float IconSize = 68;

    protected override void Fill()
    {
        var (outfit, role) = (Row.Outfit, Row.Role);
        var kind = Wardrobe.Of(outfit.Kind);
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            Pick();
            EventManager.OnSelectRolePiFu.BroadcastMessage(this);
        });
        m_Ctrl.commonItemCtrl.Use<UICommonItemScreen>().UpdateItem(outfit.Picture, 0, "");
        UITool.SetImageSize(m_Ctrl.commonItemCtrl.imgIcon, EImageSizeType.MatchWidthAdaptive, new(IconSize));
        m_Ctrl.txtName.Text = Text(outfit.Name);
        // Two bonuses share a line and each skill gets its own: five bonuses and one skill make
        // four lines, the third with a single bonus.
        var bonuses = OutfitLines.ParseAttrId(outfit.AttrId).Chunk(2).Select(two => string.Join('　', two));
        m_Ctrl.txtLines.Text = string.Join('\n', bonuses.Concat(OutfitLines.SkillsOf(outfit)));
        m_Ctrl.imgUse.SetActiveEx(kind.Worn(role) == outfit.Id);
        m_Ctrl.imgAdd.SetActiveEx(kind.GivesBonus(role, outfit.Id));

        // Just one of three labels shows: txtNot for null, which means not owned, txtHas for
        // Forever, and txtTime for an end in between.
        var until = kind.UntilOf(role, outfit.Id);
        m_Ctrl.txtNot.SetActiveEx(until == null);
        m_Ctrl.txtNot.Text = Text(kind.InBagOf(role, outfit.Id) != null ? TextId.LiesInBag : TextId.NotOwned);
        m_Ctrl.txtHas.SetActiveEx(until == Wardrobe.Forever);
        m_Ctrl.txtTime.SetActiveEx(until is not (null or Wardrobe.Forever));
        m_Ctrl.txtTime.Text = OutfitRow.TextOf(until);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);
}
