namespace Client;

public record UIPetInscriptionScreenParameter(PetInfo petInfo, int petNum, Role role) : RoleParameter(role);

public class UIPetInscriptionCtrl : UISubCtrlBase { public Image icon; public ButtonBase add; [Optional] public Image? imgPro; }

/// <summary>A place of a pet for a blessing: those that it has come first, then a way to each that it lacks.</summary>
public class UIPetInscriptionScreen : Sub<UIPetInscriptionCtrl>
{
    public override void OnInit()
    {
        Now.End();
        if (param is UIPetInscriptionScreenParameter shown)
            Updata(shown.petInfo, shown.petNum, shown.role);
    }

    /// <summary>Who only looks at a pet takes nothing off it.</summary>
    public void Updata(PetInfo? pet, int slot, Role role, EUIItemMode mode = EUIItemMode.Used)
    {
        Now.End();
        if (pet == null)
            return;
        var (kind, sign) = PetBlessings.Elements.OrderBy(element => PetBlessings.Of(pet, element.Kind) == null).ElementAt(slot);
        var item = PetBlessings.Of(pet, kind);
        m_Ctrl.icon.SetActiveEx(item != null);
        m_Ctrl.add.SetActiveEx(item == null);
        if (m_Ctrl.imgPro != null)
            m_Ctrl.imgPro.Sprite = UITool.Public(sign);
        if (item != null)
            m_Ctrl.icon.Sprite = UITool.GetItemSprite(Common.m_Configs.GetItemByID(item.itemId)!.imageId);
        Now.On(m_Ctrl.icon.Node.Get<ButtonBase>()!.Clicked,
            () => UITool.OpenUIItemDetailsScreen(item!.itemId, item, mode, ShownRid));
        Now.On(m_Ctrl.add.Clicked, () => GameUIManager.Instance.OpenUI<UIPetAddInstallScreen>(
            new UIPetAddInstallScreenParameter(pet.petId, pet.petIndex, role, (int)kind), true));
    }
}
