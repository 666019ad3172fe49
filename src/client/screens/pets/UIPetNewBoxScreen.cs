/*
 * Shows the chosen pet: experience, loyalty, values and skills, with its looks behind a second
 * tab. Every redraw goes through ShowInfo, which is reached from the OnClickPetHead event, from
 * SetRid and from opening the looks tab. It stores the pet and its index, then fills each part in
 * turn, down to SkinInit and the inner info page. Both tabs share Pet, PetIndex and role.
 */
namespace Client;

public class UIPetNewBoxCtrl : UISubCtrlBase
{
    public Image expBar;
    public Label expText, txtAtc, txtMWAtc, txtDef, txtMWDef, txtAgi, txtMWAgi, loyal, melt, allGrow, power, hpText;
    public ButtonBase add, minus, useSkinBtn, cancelSkinBtn, forgetSkinBtn, extractSkinBtn;
    public UISetProperty property;
    [Optional] public Image? hpBar;
    [Optional] public Label? txtHp, txtMWHp;
    public Node objInfo, objSkin, noSkin, ownSkins;
    [Optional] public ToggleBase? petInfoTog, petSkinTog;
    public UIPetNewBoxInfoCtrl infoCtrl;
    public RawImage raw;
    public ReuseLayout Content;
    public Image useImageMark;
    public Label txtSkinName, txtSkinDes, txtSkinAdds, txtSetCount, txtSetDes, txtSetAdds;
}

/// <summary>The values and skills of the chosen pet, and behind a second tab its looks.</summary>
public partial class UIPetNewBoxScreen : Page<UIPetNewBoxCtrl>
{
    private const int Info = 1, Skin = 2;

    public PetInfo? Pet;
    /// <summary>
    /// Sent along with the requests about looks; it is -1 until a pet is shown.
    /// </summary>
    public int PetIndex = -1;
    public Role? role;
    public UIPetNewBoxInfoScreen newBoxInfoScreen;

    protected override void Open()
    {
        newBoxInfoScreen = m_Ctrl.infoCtrl.Use<UIPetNewBoxInfoScreen>();
        // Passed as a function, so a click works on the pet and role of that moment and not on
        // those present at opening.
        PetBox.BindLoyalty(Now, m_Ctrl.add, m_Ctrl.minus, () => (Pet, role));
        // Has to precede the first ShowInfo, whose SkinInit uses the list and figure created here.
        BindSkins();
        Now.On(EventManager.OnClickPetHead, ShowInfo);
        Now.WhenOn(m_Ctrl.petInfoTog?.Changed, () => ShowPetInfoSkin(Info));
        Now.WhenOn(m_Ctrl.petSkinTog?.Changed, () =>
        {
            // The panel must be active before ShowInfo, because ShowSkinFacade draws the figure
            // only then.
            ShowPetInfoSkin(Skin);
            ShowInfo(Pet, null, PetIndex);
        });
        // The toggle is optional; it is turned on last, when its handler is already bound.
        if (m_Ctrl.petInfoTog != null)
            m_Ctrl.petInfoTog.NewIsOn = true;
    }

    /// <summary>
    /// The role may come before any pet; the page is then redrawn blank.
    /// </summary>
    public void SetRid(Role role)
    {
        this.role = role;
        ShowInfo(Pet, null, PetIndex);
    }

    public void ShowPetInfoSkin(int n)
    {
        m_Ctrl.objInfo.SetActiveEx(n == Info);
        m_Ctrl.objSkin.SetActiveEx(n == Skin);
    }

    public void ShowInfo(PetInfo? pet, Node? select, int petNum)
    {
        (Pet, PetIndex) = (pet, petNum);
        PetBox.ShowExperience(pet, m_Ctrl.expBar, m_Ctrl.expText);
        PetBox.ShowLoyalty(pet, m_Ctrl.loyal, m_Ctrl.add, m_Ctrl.minus);
        PetBox.ShowCounts(pet, m_Ctrl.melt, m_Ctrl.allGrow, m_Ctrl.power, m_Ctrl.property);
        SetHpAtcDefAgi(pet);
        SkinInit();
        newBoxInfoScreen.ShowInfo(pet, role, petNum);
    }

    /// <summary>The values without what blessings and looks add, and that beside them.</summary>
    private void SetHpAtcDefAgi(PetInfo? pet)
    {
        var values = pet == null ? null : new PetValues(pet);
        var added = values == null ? default : values.Blessed + values.Dressed;
        // Current includes both extras, so they are taken off again: 120 with 10 blessed and 5
        // dressed gives 105 own and 15 added. Without a pet everything is zero.
        var own = (values?.Current ?? default) - added;
        (Label? Own, Label? Added)[] texts = [(m_Ctrl.txtHp, m_Ctrl.txtMWHp), (m_Ctrl.txtAtc, m_Ctrl.txtMWAtc),
            (m_Ctrl.txtDef, m_Ctrl.txtMWDef), (m_Ctrl.txtAgi, m_Ctrl.txtMWAgi)];
        for (var i = 0; i < texts.Length; i++)
        {
            // A row is written only if the view has both labels. The index also picks the value
            // from All, so the rows must keep the order life, attack, defence, agility.
            if (texts[i] is not ({ } value, { } bonus))
                continue;
            (value.Text, bonus.Text) = pet == null ? ("", "") : ($"{own.All[i]}", PetValues.Added(i, added.All[i]));
            // The parent is hidden too, so that nothing around the empty bonus stays in view.
            bonus.Node.Parent.SetActiveEx(pet != null);
        }

        // The maximum is split in two: 90 hp with 80 own and 20 added life reads 90/80+(20).
        m_Ctrl.hpText.Text = pet == null ? "" : $"{pet.hp}/{own.Life}+<color=#ffffff>({added.Life})</color>";
        // The cast comes before the division, so that 50 of 200 fills 0.25 and is not cut to 0.
        if (m_Ctrl.hpBar != null)
            m_Ctrl.hpBar.Fill = pet == null ? 0 : (float)pet.hp / pet.hpMax;
    }
}
