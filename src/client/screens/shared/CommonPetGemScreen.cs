/*
 * Shows which gem of the widget's item type a pet carries, and leads from there to the gem's
 * details or to the window for adding one. The gem is looked up once in Open, and both the picture
 * and the click go by that result until the page opens again.
 */
namespace Client;

public class CommonPetGemCtrl : UISubCtrlBase { public Image icon, add; public ButtonBase btn; public ItemType itemType; }

public record CommonPetGemScreenParameter(PetInfo? pet, int index, Role role) : RoleParameter(role);

/// <summary>One place of a pet for one kind of gem: the gem, or a mark that offers to put one in.</summary>
public class CommonPetGemScreen : Page<CommonPetGemCtrl, CommonPetGemScreenParameter>
{
    protected override void Open()
    {
        // Without a pet the widget is left as it is and its button gets no handler.
        if (m_Param?.pet is not { } pet)
            return;
        var gem = PetBlessings.Of(pet, m_Ctrl.itemType);
        m_Ctrl.icon.SetActiveEx(gem != null);
        m_Ctrl.add.SetActiveEx(gem == null);
        // Relies on the item table having a row for each gem; a missing one would throw here.
        if (gem != null)
            m_Ctrl.icon.Sprite = UITool.GetItemSprite(Common.m_Configs.GetItemByID(gem.itemId)!.imageId);

        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            if (gem != null)
                UITool.OpenUIItemDetailsScreen(gem.itemId, gem, EUIItemMode.Used, ShownRid);
            else
                GameUIManager.Instance.OpenUI<UIPetAddInstallScreen>(new UIPetAddInstallScreenParameter(pet.petId, pet.petIndex,
                    m_Param.role, (int)m_Ctrl.itemType), true);
        });
    }
}
