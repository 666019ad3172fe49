/*
 * Shows which elements an item may give a pet, and sends the item's use when the player agrees.
 * Open turns the given ids into monster rows, drops those whose elements the pet has already, and
 * shows one row for each remaining combination. The rows only inform: the message carries the
 * pet's index and not a chosen kind.
 */
namespace Client;

public record UIPropertyConvertScreenParameter(List<long> petId, int petIndex, long ItemIndex, long funcId, Role role)
    : RoleParameter(role);

public class UIPropertyConvertCtrl : UICtrlBase
{
    public ButtonBase btnOk;
    public Label txtContent;
    public ReuseLayout reuseLayout;
}

/// <summary>Shows which elements a pet may get from a thing, and lets the player go through with it.</summary>
public class UIPropertyConvertScreen() : Screen<UIPropertyConvertCtrl, UIPropertyConvertScreenParameter>(UIConst.UIPropertyConvert)
{
    protected override void Loaded() => Life.Atlas("uispr_uipropertyconvert");

    protected override void Open()
    {
        if (m_Param is not { } asked)
            return;
        var kinds = new Rows<MonsterDefine>(Now, m_Ctrl.reuseLayout, typeof(UIPropertyConvertItemScreen), kind => kind);
        // Ids without a monster row become null and are dropped by OfType. Of several kinds with
        // the same four elements only the first in petId is shown.
        kinds.Show([.. asked.petId.Select(id => Common.m_Configs.GetMonsterByID(id)).OfType<MonsterDefine>()
            .Where(kind => !isSameSx(kind)).DistinctBy(ElementsOf)]);
        if (asked.role.petInfos.GetValueOrDefault(asked.petIndex) is { } pet)
        {
            // The wording depends on how many rows are left, so it must be set after Show.
            m_Ctrl.txtContent.Text = Text(kinds.All.Count > 1 ? TextId.PetBecomesOneOf : TextId.PetBecomes,
                Singleton<PetLogic>.Instance.GetPetName(pet));
            // The pet is looked up by index again at each check, so the window closes if it leaves
            // meanwhile.
            CloseUnless(Now, () => IsFine(asked.role.petInfos.ContainsKey(asked.petIndex) ? 0 : TextId.NoSuchPet));
        }

        Now.On(m_Ctrl.btnOk.Clicked, () =>
        {
            ClientSendProtocolMsg.SendItemUse(asked.ItemIndex, 1, asked.funcId, asked.role.roleAttr.rid, [$"{asked.petIndex}"], false);
            CloseSelf();
        });
    }

    /// <summary>Whether the pet has the elements of this kind already.</summary>
    public bool isSameSx(MonsterDefine kind) =>
        m_Param?.role.petInfos.GetValueOrDefault(m_Param.petIndex) is { } pet
            && (pet.earth, pet.water, pet.fire, pet.wind) == ElementsOf(kind);

    /// <summary>
    /// Tuples compare by value, which lets DistinctBy and isSameSx compare all four elements at
    /// once. The order must match the tuple that isSameSx builds from the pet.
    /// </summary>
    private static (long, long, long, long) ElementsOf(MonsterDefine kind) =>
        (kind.property.earth, kind.property.water, kind.property.fire, kind.property.wind);
}

public class UIPropertyConvertItemCtrl : UISubCtrlBase { public Image icon; public UISetProperty property; public Label txtName; }

public class UIPropertyConvertItemScreen : Cell<UIPropertyConvertItemCtrl, MonsterDefine>
{
    protected override void Fill()
    {
        m_Ctrl.icon.Sprite = UITool.GetPetStaticImage(Row.imageId);
        UITool.SetImageSize(m_Ctrl.icon, EImageSizeType.MatchWidthAdaptive, new(120, 180));
        m_Ctrl.txtName.Text = DataManager.Instance.GetPetNameById(Row.ID);
        m_Ctrl.property.SetMonsterProperty(Row);
    }
}
