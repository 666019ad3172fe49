/*
 * Presents a pet with its name, grade and figure, and opens its details on a tap. Without a
 * monster row the grade picture and the colour of the light stay as the template has them, while
 * the figure is still shown.
 */
namespace Client;

public record UIGetPetScreenParam(PetInfo petInfo) : ScreenParameter;
public class UIGetPetCtrl : UICtrlBase
{
    public RawImage rawImage;
    public Label txtName;
    public ButtonBase btn;
    public Image imgLev;
}

public class UIGetPetScreen() : Screen<UIGetPetCtrl, UIGetPetScreenParam>(UIConst.UIGetPet, "uispr_getpet")
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btn.Clicked, CloseSelf);
        if (m_Param?.petInfo is not { } pet)
            return;
        m_Ctrl.txtName.Text = StringUtil.TypedName(pet.name);
        if (Common.m_Configs.GetMonsterByID(pet.petId) is { } row)
        {
            m_Ctrl.imgLev.Sprite = UITool.GetLevelSprite(row, (int)pet.petStar);
            Shine(UITool.GetLevelColor(row, (int)pet.petStar));
        }

        Now.OnTap(m_Ctrl.rawImage, () => UITool.OpenUIPetDetailsScreen(pet.petId, pet));
        var figures = UIRoleAgenter.Instance;
        // Hides the figure under the same name by which it is shown below, so the two names have
        // to stay equal.
        Now.Own(() => figures.HideUIRole(nameof(UIGetPetScreen)));
        CloseUp.Of(figures.ShowUIRoleToRawImage(
            nameof(UIGetPetScreen), m_Ctrl.rawImage, pet.ShownImage, 0, 1, 3, 0, 0, pet.lightEffectId, true, 1.4f,
            ERenderLayer.NewUiRole, 0, 0, null, 0), leaps: true);
    }

    /// <summary>All light of the window takes the colour of the pet's grade.</summary>
    private void Shine(Color grade)
    {
        // Lights are found by the names of their nodes, so a renamed one keeps its colour. Each
        // keeps its own alpha, and with it its strength.
        foreach (var light in m_Ctrl.Node.AllDown<Image>().Where(image => image.Node.Name is "light" or "rays" or "beams"))
            light.Color = grade with { A = light.Color.A };
    }
}
