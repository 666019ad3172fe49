/*
 * Draws a pet in a widget that other windows embed, either from an id with given numbers or from a
 * PetInfo. Both UpdatePet methods first remember the pet in the fields, then set the picture and
 * the labels. A click hands those fields to the handlers of the parameter, or opens the pet's
 * details if there is no parameter.
 */
namespace Client;

public class CommonPetCtrl : UISubCtrlBase
{
    public ButtonBase btnBg;
    public Image imgIcon;
    [Optional] public Label? txtNum, txtName;
    public bool showName, showNum = true;
}

public record CommonPetScreenParameter : ScreenParameter
{
    public Action<PetInfo?, int>? onConfirm;
    public Action<int>? onConfirmInfo;

    public CommonPetScreenParameter(Action<PetInfo?, int>? onConfirm) => this.onConfirm = onConfirm;
    public CommonPetScreenParameter(Action<int>? onConfirmInfo) => this.onConfirmInfo = onConfirmInfo;
}

/// <summary>A pet's picture with its rebirths, level and name.</summary>
public partial class CommonPetScreen : Sub<CommonPetCtrl>
{
    public PetInfo? info;
    public int index;
    public long itemId;

    /// <summary>
    /// Null without a parameter and also for one of another type; OnClickItem treats both alike.
    /// </summary>
    public CommonPetScreenParameter? m_Param => param as CommonPetScreenParameter;

    public override void OnInit()
    {
        m_Ctrl.txtName.SetActiveEx(m_Ctrl.showName);
        m_Ctrl.txtNum.SetActiveEx(m_Ctrl.showNum);
        m_Ctrl.btnBg.AddListener(OnClickItem);
    }

    /// <summary>
    /// Takes back the listener of OnInit, so the button no longer holds on to this object. A
    /// missing control is passed over.
    /// </summary>
    public override void OnDestroy()
    {
        base.OnDestroy();
        (ctrl as CommonPetCtrl)?.btnBg.Clicked.Remove(OnClickItem);
    }

    /// <summary>
    /// For a pet known by its id alone, so info becomes null. An id without a row in the monster
    /// table gives image 0, which hides the picture.
    /// </summary>
    public void UpdatePet(long itemId, int tran, int level, bool head, string name)
    {
        (this.itemId, info) = (itemId, null);
        var row = Common.m_Configs.GetMonsterByID(itemId);
        if (head)
            PetHeadImage(row?.imageId ?? 0);
        else
            PetStaticImage(row?.imageId ?? 0);
        Petlevel(tran, level);
        ShowName(name, itemId);
    }

    public void UpdatePet(PetInfo pet)
    {
        SetInfo(pet);
        PetHeadImage((int)pet.ShownImage);
        Petlevel((int)pet.trans, (int)pet.level);
        ShowName(pet.name, pet.petId);
    }

    /// <summary>
    /// Remembers the pet for a later click without drawing anything; UpdatePet does both.
    /// </summary>
    public void SetInfo(PetInfo info)
    {
        this.info = info;
        itemId = info.petId;
        index = (int)info.petIndex;
    }

    public void PetHeadImage(int imageId) => Show(imageId, UITool.GetHeadSprite);
    public void PetStaticImage(long imageId) => Show(imageId, UITool.GetPetStaticImage);

    public void Petlevel(int trans, int level)
    {
        if (m_Ctrl.txtNum != null)
            m_Ctrl.txtNum.Text = Text(TextId.RebirthsAndLevel, trans, level);
    }

    /// <summary>Where the window does nothing else with it, it tells more about the pet.</summary>
    public void OnClickItem()
    {
        // Each handler is optional, and a parameter with neither makes a click do nothing.
        m_Param?.onConfirm?.Invoke(info, index);
        m_Param?.onConfirmInfo?.Invoke((int)itemId);
        if (m_Param == null)
            UITool.OpenUIPetDetailsScreen(itemId, info);
    }

    /// <summary>
    /// An id of 0 or less hides the picture and is not looked up.
    /// </summary>
    private void Show(long imageId, Func<long, Sprite?> picture)
    {
        m_Ctrl.imgIcon.SetActiveEx(imageId > 0);
        if (imageId > 0)
            m_Ctrl.imgIcon.Sprite = picture(imageId);
    }

    /// <summary>
    /// A pet without a name of its own is shown under the one that belongs to its id.
    /// </summary>
    private void ShowName(string? name, long petId)
    {
        if (m_Ctrl.txtName != null)
            m_Ctrl.txtName.Text = string.IsNullOrEmpty(name) ? DataManager.Instance.GetPetNameById(petId) : StringUtil.TypedName(name);
    }
}
