namespace Client;

/// <summary>How a pet grows, and what will become of it.</summary>
public abstract class PetForecastCtrl : UICtrlBase
{
    public ButtonBase btnClose;
    public List<Label> symbolTexts = [], initial = [], now = [], forecast = [], growth = [];
    public Label txtAll;
    public UIImgHuanPi huanPi;
}

public abstract class PetForecastScreen<C, P>(string template, ScreenParameter? p) : Screen<C, P>(template, p)
    where C : PetForecastCtrl where P : ScreenParameter
{
    protected abstract PetInfo? Pet { get; }

    protected override void Open()
    {
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        if (Pet is not { } pet)
            return;
        Now.Answer<Pet_PetInfo.request>(_ => ShowInfo(pet));
        ShowInfo(pet);
    }

    public void ShowInfo(PetInfo pet)
    {
        var values = new PetValues(pet);
        PetTable.Write(m_Ctrl.symbolTexts, Kind(pet));
        PetTable.Write(m_Ctrl.initial, values.BornLevel, values.Born);
        PetTable.Write(m_Ctrl.now, pet.level, values.Current);
        PetTable.Write(m_Ctrl.growth, [values.Lives, .. values.Growth.Select(each => $"{each:F2}")]);
        PetTable.Write(m_Ctrl.forecast, values.TopLevel, values.Forecast);
        m_Ctrl.txtAll.Text = $"{values.ForecastPower}";
    }

    /// <summary>Nine texts: five ranges of growth, then one for each value.</summary>
    protected abstract List<string> Kind(PetInfo pet);
}

public class UIPetGrowScreenParameter(PetInfo info) : ScreenParameter { public PetInfo info = info; }
public class UIPetGrowCtrl : PetForecastCtrl;

public class UIPetGrowScreen(ScreenParameter? p) : PetForecastScreen<UIPetGrowCtrl, UIPetGrowScreenParameter>(UIConst.UIPetGrow, p)
{
    protected override PetInfo? Pet => m_Param?.info;

    protected override List<string> Kind(PetInfo pet) =>
        [.. PetGrowthTexts.Ranges(pet).Select(PetGrowthTexts.Range), .. PetGrowthTexts.Arguments(pet)];
}

public class UINewPetGrowScreenParameter(PetInfo info) : ScreenParameter { public PetInfo info = info; }
public class UINewPetGrowCtrl : PetForecastCtrl;

/// <summary>The same with the values that pets of this kind are born with.</summary>
public class UINewPetGrowScreen(ScreenParameter? p)
    : PetForecastScreen<UINewPetGrowCtrl, UINewPetGrowScreenParameter>(UIConst.UINewPetGrow, p)
{
    protected override PetInfo? Pet => m_Param?.info;

    protected override List<string> Kind(PetInfo pet)
    {
        var (pets, ranges) = (Singleton<PetLogic>.Instance, PetGrowthTexts.Ranges(pet));
        var (low, high) = (pets.GetBornRange(pet, getLow: true), pets.GetBornRange(pet, getLow: false));
        return [.. ranges.Take(4).Select(PetGrowthTexts.Range), $"{ranges[4].Least:F2}\n~\n{ranges[4].Most:F2}",
            .. low.Zip(high, (least, most) => $"{least}~{most}")];
    }
}

public class UINewGrowthScreenParameter(PetInfo info, Node pos) : UIGrowthScreenParameter(info, pos);
public class UINewGrowthCtrl : UIGrowthCtrl;
public class UINewGrowthScreen(ScreenParameter? p) : GrowthPanel(UIConst.UINewGrowth, p);
