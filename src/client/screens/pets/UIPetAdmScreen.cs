/*
 * Shows the chosen pet's four values with the share of its blessings, and a cell for each
 * blessing. ShowInfo does all the drawing from Pet, petIndex and role; a click on a pet's head,
 * SetRole and PetBlessings all lead to it.
 */
namespace Client;

public class UIPetAdmCtrl : UISubCtrlBase
{
    public List<ButtonBase> addSkills = [];
    public ReuseLayout reuseLayout;
    public Label hp, atc, def, aig;
}

/// <summary>The blessings of the chosen pet and what they add to it, beside its skills.</summary>
public class UIPetAdmScreen : Page<UIPetAdmCtrl>
{
    public PetInfo? Pet;
    public int petIndex = -1;
    public Role? role;

    protected override void Open()
    {
        (m_Ctrl.reuseLayout.cellScreenBase, m_Ctrl.reuseLayout.cellCount) = (typeof(UIPetInscriptionScreen), 0);
        // The role may be missing here only while there are no cells, which ShowInfo sees to.
        m_Ctrl.reuseLayout.onUpdateCell = (cell, i) => ((UIPetInscriptionScreen)cell).Updata(Pet, i, role!);
        Now.On(EventManager.OnClickPetHead, ShowInfo);
        // The window of blessings, when it lies above, asks for itself.
        PetBlessings.Bind(Now, () => GameUIManager.Instance.GetUI<UIPetZhuFuScreen>() == null ? (Pet, role) : default,
            () => ShowInfo(Pet, null, petIndex));
        foreach (var button in m_Ctrl.addSkills)
        {
            // Reads the fields at the click, so it concerns the pet chosen then and not the one at
            // opening.
            Now.On(button.Clicked, () =>
            {
                if (Pet != null && role != null)
                    GameUIManager.Instance.OpenUI<UILearningSkillsScreen>(new UILearningSkillsScreenParameter(Pet, petIndex, role),
                        isAsycLoad: true);
            });
        }
    }

    public void SetRole(Role role)
    {
        this.role = role;
        ShowInfo(Pet, null, petIndex);
    }

    public void ShowInfo(PetInfo? pet, Node? select, int petNum)
    {
        (Pet, petIndex) = (pet, petNum);
        // Without a pet both lists are null, which empties the texts below. Otherwise their order
        // must match that of the labels.
        var (now, added) = pet == null ? default : (new PetValues(pet).Current.All, PetFour.Of(PetValues.WornBy(pet) ?? []).All);
        Label[] lines = [m_Ctrl.hp, m_Ctrl.atc, m_Ctrl.def, m_Ctrl.aig];
        for (var i = 0; i < lines.Length; i++)
            lines[i].Text = now == null ? "" : PetValues.WithBlessed(i, now[i], added![i]);
        // With 120 life of which 20 come from blessings, the line above reads 100 + 20.
        m_Ctrl.reuseLayout.cellCount = pet == null || role == null ? 0 : PetBlessings.Elements.Length;
        m_Ctrl.reuseLayout.Rebuild();
    }
}
