/*
 * Sets the values a pet was born with beside its present ones and its forecast, together with its
 * growth. PetForecastScreen does the work for two windows: Open takes the pet, and ShowInfo
 * computes and writes the table, then and at every Pet_PetInfo request. The windows supply only
 * the pet and the texts of Kind, which are ranges and arguments in one and ranges with born values
 * in the other.
 */
namespace Client;

/// <summary>How a pet grows, and what will become of it.</summary>
public abstract class PetForecastCtrl : UICtrlBase
{
    public List<Label> symbolTexts = [], initial = [], now = [], forecast = [], growth = [];
    public Label txtAll;
}

public abstract class PetForecastScreen<C, P>(string template) : Screen<C, P>(template)
    where C : PetForecastCtrl where P : ScreenParameter
{
    /// <summary>
    /// Read once, in Open. Null leaves the window unfilled and binds no handler.
    /// </summary>
    protected abstract PetInfo? Pet { get; }

    protected override void Open()
    {
        if (Pet is not { } pet)
            return;
        // The handler holds the pet of the opening, so it shows what has been changed in that same
        // object.
        Now.Answer<Pet_PetInfo.request>(_ => ShowInfo(pet));
        ShowInfo(pet);
    }

    public void ShowInfo(PetInfo pet)
    {
        // Computed anew at each call, since level and growth may have changed since the last one.
        var values = new PetValues(pet);
        PetTable.Write(m_Ctrl.symbolTexts, Kind(pet));
        PetTable.Write(m_Ctrl.initial, values.BornLevel, values.Born);
        PetTable.Write(m_Ctrl.now, pet.level, values.Current);
        // The number of lives stands before the growths, which get two decimals: 1.5 is written as
        // 1.50.
        PetTable.Write(m_Ctrl.growth, [values.Lives, .. values.Growth.Select(each => $"{each:F2}")]);
        PetTable.Write(m_Ctrl.forecast, values.TopLevel, values.Forecast);
        m_Ctrl.txtAll.Text = $"{values.ForecastPower}";
    }

    /// <summary>Nine texts: five ranges of growth, then one for each value.</summary>
    protected abstract List<string> Kind(PetInfo pet);
}

public record UIPetGrowScreenParameter(PetInfo info) : ScreenParameter;
public class UIPetGrowCtrl : PetForecastCtrl;

public class UIPetGrowScreen() : PetForecastScreen<UIPetGrowCtrl, UIPetGrowScreenParameter>(UIConst.UIPetGrow)
{
    protected override PetInfo? Pet => m_Param?.info;

    protected override List<string> Kind(PetInfo pet) =>
        [.. PetGrowthTexts.Ranges(pet).Select(PetGrowthTexts.Range), .. PetGrowthTexts.Arguments(pet)];
}

public record UINewPetGrowScreenParameter(PetInfo info) : ScreenParameter;
public class UINewPetGrowCtrl : PetForecastCtrl;

/// <summary>The same with the values that pets of this kind are born with.</summary>
public class UINewPetGrowScreen() : PetForecastScreen<UINewPetGrowCtrl, UINewPetGrowScreenParameter>(UIConst.UINewPetGrow)
{
    protected override PetInfo? Pet => m_Param?.info;

    protected override List<string> Kind(PetInfo pet)
    {
        // The first four ranges use the common format. The fifth is broken over three lines, so
        // 1.1 to 1.25 becomes 1.10, ~ and 1.25 below each other.
        var (pets, ranges) = (Singleton<PetLogic>.Instance, PetGrowthTexts.Ranges(pet));
        // Both lists must have the same order, because Zip pairs them by position: a low of 20 and
        // a high of 35 give 20~35.
        var (low, high) = (pets.GetBornRange(pet, getLow: true), pets.GetBornRange(pet, getLow: false));
        return [.. ranges.Take(4).Select(PetGrowthTexts.Range), $"{ranges[4].Least:F2}\n~\n{ranges[4].Most:F2}",
            .. low.Zip(high, (least, most) => $"{least}~{most}")];
    }
}

public record UINewGrowthScreenParameter(PetInfo info, Node pos) : UIGrowthScreenParameter(info, pos);
public class UINewGrowthCtrl : UIGrowthCtrl;
public class UINewGrowthScreen() : GrowthPanel(UIConst.UINewGrowth);
