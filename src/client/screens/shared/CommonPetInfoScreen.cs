/*
 * Opens a window with a pet's picture, drawn by CommonPetScreen, and a line on its series or else
 * its home.
 */
namespace Client;

public record CommonPetInfoScreenParameter(int petID) : ScreenParameter;
public class CommonPetInfoCtrl : UICtrlBase { public CommonPetCtrl petCtrl; public Label type; }

/// <summary>A pet and the group it belongs to, or where it lives.</summary>
public class CommonPetInfoScreen() : Screen<CommonPetInfoCtrl, CommonPetInfoScreenParameter>(UIConst.CommonPetInfo)
{
    protected override void Open()
    {
        if (m_Param == null)
            return;
        // Null alone would fit both constructors, so the cast picks one. As a parameter is
        // present, though without handlers, a click on the picture opens no details.
        m_Ctrl.petCtrl.Use<CommonPetScreen>(new CommonPetScreenParameter((Action<int>?)null)).UpdatePet(m_Param.petID, 0, 0, true, "");
        var series = GetPetID(m_Param.petID);
        m_Ctrl.type.Text = series.Length > 0 ? Text(TextId.Series, series) : DataManager.Instance.TellPetHome(m_Param.petID);
        m_Ctrl.type.SetActiveEx(m_Ctrl.type.Text.Length > 0);
    }

    /// <summary>
    /// Returns the name of the first group that contains the pet, not an id; empty if there is
    /// none.
    /// </summary>
    public static string GetPetID(int id) =>
        Common.m_Configs.PetData.FirstOrDefault(row => row.PetId?.Contains(id) == true) is { } row ? Text(row.GroupName) : "";
}
