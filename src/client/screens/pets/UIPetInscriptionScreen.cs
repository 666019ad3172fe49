namespace Client;

public class UIPetInscriptionScreenParameter(PetInfo petInfo, int petNum, Role role) : RoleParameter(role)
{
    public PetInfo petInfo = petInfo;
    public int petNum = petNum;
}

public class UIPetInscriptionCtrl : UISubCtrlBase { public Image icon; public ButtonBase add; }

/// <summary>A place of a pet for a blessing: the one that it has there, or a way to those that it lacks.</summary>
public class UIPetInscriptionScreen(UISubCtrlBase control, ScreenParameter? p) : Sub<UIPetInscriptionCtrl>(control, p)
{
    private static readonly ItemType[] s_kinds = [ItemType.PETZFDI, ItemType.PETZFSHUI, ItemType.PETZFHUO, ItemType.PETZFFENG];

    private Role role;

    public override void OnInit()
    {
        base.OnInit();
        Now.End();
        if (param is UIPetInscriptionScreenParameter shown)
            Updata(shown.petInfo, shown.petNum, shown.role);
    }

    public void Updata(PetInfo? pet, int slot, Role role)
    {
        Now.End();
        this.role = role;
        if (pet == null)
            return;
        List<ItemInfo> worn = [.. pet.petNewZfSave.OrEmpty().Values];
        List<ItemType> missing = [.. s_kinds.Where(kind => !worn.Exists(item => Row(item)?.type == (int)kind))];
        var item = worn.ElementAtOrDefault(slot);
        m_Ctrl.icon.SetActiveEx(item != null);
        m_Ctrl.add.SetActiveEx(item == null && missing.Count > 0);
        if (item != null)
        {
            m_Ctrl.icon.Sprite = UITool.GetItemSprite(Row(item)?.imageId ?? 0);
            Now.On(m_Ctrl.icon.Node.Get<ButtonBase>()!.Clicked,
                () => UITool.OpenUIItemDetailsScreen(item.itemId, item, EUIItemMode.Used, ShownRid));
        }
        else if (missing.Count > 0)
        {
            var kind = missing[(slot - worn.Count) % missing.Count];
            Now.On(m_Ctrl.add.Clicked,
                () => GameUIManager.Instance.OpenUI<UIPetAddInstallScreen>(new UIPetAddInstallScreenParameter(pet.petId, pet.petIndex,
                    this.role, (int)kind), true));
        }
    }

    private static ItemDefine? Row(ItemInfo item) => Common.m_Configs?.GetItemByID(item.itemId);
}
