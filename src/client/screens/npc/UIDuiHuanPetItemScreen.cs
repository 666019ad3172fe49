/*
 * Draws one thing that an exchange asks for and opens the fitting window on a click. Fill sorts
 * the need into item, pet, money or nothing, and passes it to ShowItem, ShowPet or ShowMoney. The
 * cell changes no choice itself: a click on a pet need opens the selector with Row.Index, the
 * place by which UIDuiHuanScreen keeps its pets, and new rows from that screen bring the chosen
 * pet back here.
 */
namespace Client;

/// <summary>One thing that an exchange asks for, and the pet put in for it.</summary>
public sealed record ExchangeNeed(int Index, requireInfo Info, PetInfo? Pet, IEnumerable<PetInfo> Given)
{
    public const long AnyPet = 999999;
}

public class UIDuiHuanPetItemCtrl : UISubCtrlBase
{
    public Image imgIcon, petIcon, imgAdd, imgGou;
    public Label txtNum, txtQiangHua, txtPoint;
    public ButtonBase btn;
}

public class UIDuiHuanPetItemScreen : Cell<UIDuiHuanPetItemCtrl, ExchangeNeed>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, OnClick);
        var info = Row.Info;
        // An item goes before a pet, and a pet before money: itemId 0 with petId 5 is a pet even
        // if a currencyValue is set. OnClick must test for a pet in the same way.
        var (isItem, isPet) = (info.itemId >= 1, info is { itemId: < 1, petId: > 0 });
        m_Ctrl.imgIcon.Node.Parent!.Active = !isPet && (isItem || info.currencyValue >= 1);
        m_Ctrl.petIcon.Node.Parent!.Active = isPet;
        m_Ctrl.txtPoint.SetActiveEx(isPet);
        m_Ctrl.imgAdd.SetActiveEx(isPet && Row.Pet == null);
        m_Ctrl.imgGou.SetActiveEx(isPet && Row.Pet != null);
        m_Ctrl.txtQiangHua.SetActiveEx(isItem && info.itemLevel >= 1);
        (m_Ctrl.txtNum.Color, m_Ctrl.txtNum.Text) = (new(1, 1, 1), "");
        // Number and colour have been reset above because ShowItem sets no colour, and a cell
        // filled before may still bear that of a pet or a price.
        if (isItem)
            ShowItem(info);
        else if (isPet)
            ShowPet(info);
        else if (info.currencyValue >= 1)
            ShowMoney(info);
        else
            m_Ctrl.txtNum.Text = Text(TextId.ForNothing);
    }

    private void ShowItem(requireInfo info)
    {
        if (Common.m_Configs.GetItemByID(info.itemId) is { } row)
            (m_Ctrl.imgIcon.Sprite, m_Ctrl.txtNum.Text) = (UITool.GetItemSprite(row.imageId),
                StringUtil.GetItemCountAndNum(info.itemId, info.itemNum, info.itemLevel, ShownRid));
        m_Ctrl.txtQiangHua.Text = $"+{info.itemLevel}";
    }

    private void ShowPet(requireInfo info)
    {
        // Without a pet the comparison with petPoint is false, so the terms stay in the Short
        // colour. With one they can still be Short while the count says 1/1: the count tells that
        // a pet is in, the colour whether its score suffices.
        var pet = Row.Pet;
        // The chosen pet's own picture comes first, then that of the wanted kind.
        m_Ctrl.petIcon.Sprite = UITool.GetHeadSprite(pet?.ShownImage ?? Common.m_Configs.GetMonsterByID(info.petId)?.imageId ?? 0);
        (m_Ctrl.txtPoint.Text, m_Ctrl.txtPoint.Color) = (StringUtil.PetTerms(info, TextId.ScoreReaches), pet?.score >= info.petPoint
            ? ColorConst.Enough : ColorConst.Short);
        (m_Ctrl.txtNum.Text, m_Ctrl.txtNum.Color) = pet == null ? ("0/1", new(1, 1, 1)) : ("1/1", ColorConst.Enough);
    }

    private void ShowMoney(requireInfo info)
    {
        m_Ctrl.imgIcon.Sprite = UITool.GetCurrencyImage((int)info.currencyType);
        m_Ctrl.txtNum.Text = $"{info.currencyValue}";
        m_Ctrl.txtNum.Color = Recipe.ColorOfPrice(info, ShownRid);
    }

    private void OnClick()
    {
        if (Row.Info is { itemId: < 1, petId: > 0 and var kind })
        {
            // The pet already in this cell isn't marked as given, only those in other places. Both
            // tests read the row when the selector calls them, and WhyNot measures a pet against
            // this need.
            var wanted = new DataManager.CombinItemInfo { ctype = DataManager.ECombinItem.Pet, id = kind };
            GameUIManager.Instance.OpenUI<UISameItemSelecterScreen>(new UISameItemSelecterScreenParam(wanted, Row.Index, Shown)
            {
                isGiven = one => one != Row.Pet && Row.Given.Contains(one),
                WhyNot = one => Told(Shown.Belongings.WhyNot((PetInfo)one, Row.Info)),
            }, true);
        }
        else
            UITool.OpenDetails(Row.Info, ShownRid);
    }
}
