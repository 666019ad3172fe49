/*
 * Lists what one fixed teacher offers and hands a chosen offer to AskToTeach, with CloseSelf as
 * its last argument.
 */
namespace Client;

public record UILearningSkillsScreenParameter(PetInfo pet, int petIndex, Role role) : PetParameter(pet, role);

public class UILearningSkillsCtrl : UIPetSkillStoreCtrl;

/// <summary>Skills that a pet can learn wherever it is.</summary>
public class UILearningSkillsScreen() : SkillOffersScreen<UILearningSkillsCtrl, UILearningSkillsScreenParameter>(UIConst.UILearningSkills)
{
    private const int npcid = 2794;

    protected override long Teacher => npcid;

    protected override void Learn(npcArgs offer)
    {
        // Looks the pet up again by its index, so one that has left the role meanwhile gives a tip
        // instead.
        if (m_Param is { petIndex: > 0 and var index, role: var role } && role.petInfos.TryGetValue(index, out var pet))
            AskToTeach(role, pet, offer, CloseSelf);
        else
            Tip(TextId.NoSuchPet);
    }
}
