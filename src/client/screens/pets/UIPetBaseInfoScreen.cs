namespace Client;

public class UIPetBaseInfoScreenParameter(PetInfo Pet) : ScreenParameter { public PetInfo Pet = Pet; }
public class UIPetBaseInfoCtrl : UISubCtrlBase
{
    public CommonPetCtrl petCtrl;
    public Label trait;
    public UISetProperty property;
    public Node traitObj;
}

/// <summary>A pet with its grade and its elements.</summary>
public class UIPetBaseInfoScreen(UISubCtrlBase control, ScreenParameter? p)
    : Page<UIPetBaseInfoCtrl, UIPetBaseInfoScreenParameter>(control, p)
{
    private static readonly string[] s_grades = ["D", "C", "B", "A", "S", "SS", "SSR"];

    protected override void Open()
    {
        m_Ctrl.traitObj.SetActiveEx(DataManager.Instance.isOpenPetUpStar);
        if (m_Param?.Pet is not { } pet)
            return;
        m_Ctrl.petCtrl.Use<CommonPetScreen>().UpdatePet(pet);
        var grade = Common.m_Configs?.GetMonsterByID(pet.petId)?.quality switch { 2 => 7, 1 => 6, _ => pet.petStar };
        if (grade >= 1 && grade <= s_grades.Length)
            m_Ctrl.trait.Text = s_grades[grade - 1];
        m_Ctrl.property.SetProperty(pet);
    }
}
