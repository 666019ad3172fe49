/*
 * Fills a window with the growth ranges of one pet and the points it has reached. Open moves the
 * pos node to where the caller's node is and hands the pet to ShowInfo, which gets the bounds from
 * PetLogic. Labels 1 to 5 of symbolTexts take the ranges and 6 to 9 the points, so the template
 * must hold at least ten, in that order.
 */
namespace Client;

public partial class UIGrowthScreenParameter(PetInfo info, Node pos) : ScreenParameter
{
    public PetInfo info = info;
    public Node pos = pos;
}

public partial class UIGrowthCtrl : UICtrlBase { public List<Label> symbolTexts = []; public Node pos; public UIImgHuanPi huanPi; }

/// <summary>How a pet may grow, and how far it has come.</summary>
public partial class UIGrowthScreen(ScreenParameter? p) : Screen<UIGrowthCtrl, UIGrowthScreenParameter>(UIConst.UIGrowth, p)
{
    private const int MaxPoints = 50;

    protected override void Open()
    {
        if (m_Param == null)
            return;
        if (m_Param.pos.Alive())
            m_Ctrl.pos.LocalPosition = m_Param.pos.LocalPosition;
        ShowInfo(m_Param.info);
    }

    private void ShowInfo(PetInfo pet)
    {
        var pets = Singleton<PetLogic>.Instance;
        pets.CaclePetMaxGrow((int)pet.petId, out var maxVit, out var maxAtk, out var maxDef, out var maxDex, pet, 1);
        pets.CaclePetMinGrow((int)pet.petId, out var minVit, out var minAtk, out var minDef, out var minDex, pet, 1);
        Range(1, minVit, maxVit);
        Range(2, minAtk, maxAtk);
        Range(3, minDef, maxDef);
        Range(4, minDex, maxDex);
        // The sum of atk, def and dex; vit is left out.
        Range(5, minAtk + minDef + minDex, maxAtk + maxDef + maxDex);

        // Without caps the ranges stand, and labels 6 to 9 keep their text.
        if (pets.GetGrowthCaps(pet) is not { } caps)
            return;
        // The same index picks the cap and the label, so this order must match that of the caps.
        long[] points = [pet.vitArg, pet.atkArg, pet.defArg, pet.dexArg];
        for (var i = 0; i < points.Length; i++)
        {
            var cap = pets.isMM(pet.petId) ? MaxPoints : caps[i];
            var full = points[i] == cap ? "<color=#ff0800>MAX</color>" : "";
            // At 50 of 50 this reads "50/50  MAX"; from trans 1 on only the bare number is shown.
            m_Ctrl.symbolTexts[6 + i].Text = pet.trans >= 1 ? points[i].ToString() : $"{points[i]}/{cap}  {full}";
        }
    }

    private void Range(int line, float from, float to) => m_Ctrl.symbolTexts[line].Text = $"{from:F2}~{to:F2}";
}
