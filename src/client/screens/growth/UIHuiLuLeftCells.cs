/*
 * Fills the three kinds of cells that list the price of a re-heating: an item, a pet to give up,
 * and money. The left page copies a cell and calls its Updata once; after that the cell follows
 * the role's belongings by itself through Now.OnOwned. The pet cell also holds a choice: a pet
 * comes in through OnSelectItemInfo, stays in Given, and is read from there by the page.
 */
namespace Client;

public class UIHuiLuLeftItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl itemCtrl;
    public Image imgKuang, imgAdd, imgGou;
    public Label txtNum;
}

public class UIHuiLuLeftItemScreen : Sub<UIHuiLuLeftItemCtrl>
{
    public override void OnInit()
    {
        m_Ctrl.imgKuang.SetActiveEx(false);
        m_Ctrl.imgAdd.SetActiveEx(false);
        m_Ctrl.imgGou.SetActiveEx(false);
    }

    public void Updata(long itemId, int num, long rid)
    {
        void Count() => m_Ctrl.txtNum.Text = StringUtil.GetItemCountAndNum(itemId, num, rid);

        Now.End();
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(itemId, num, -1);
        Count();
        Now.OnOwned(Count);
    }
}

public class UIHuiLuLeftPetCtrl : UISubCtrlBase
{
    public CommonPetCtrl petCtrl;
    public Image imgKuang, imgAdd, imgGou;
    public Label txtNum, txtPf;
    public ButtonBase btn;
}

/// <summary>A place for a pet that is given up.</summary>
public partial class UIHuiLuLeftPetScreen : Sub<UIHuiLuLeftPetCtrl>
{
    private long petIndex, point;

    public long petId { get; private set; }
    public PetInfo? Given { get; private set; }

    /// <summary>
    /// The pet with the index without can't be taken here, and -1 excludes none; place is the
    /// cell's number in the page's list. Earlier hooks aren't ended here, so call this once for
    /// each copy of the cell.
    /// </summary>
    public void Updata(long species, long without, long leastPoints, Role role, int place, Func<PetInfo, bool> isGiven)
    {
        petId = species;
        petIndex = without;
        point = leastPoints;
        Given = null;
        m_Ctrl.petCtrl.Use<CommonPetScreen>().UpdatePet(species, 0, 0, true, "");
        m_Ctrl.txtPf.Text = Text(TextId.ScoreReaches, leastPoints);
        Now.OnOwned(ShowPlace);
        ShowPlace();
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            // Without another pet of this species and enough score, the selection window would
            // have nothing to offer, so a tip takes its place.
            if (!CanNeed())
            {
                Tip(TextId.NoPetFits);
                return;
            }

            var wanted = new DataManager.CombinItemInfo { id = species, ctype = DataManager.ECombinItem.Pet, petPoint = (int)leastPoints };
            GameUIManager.Instance.OpenUI<UISameItemSelecterScreen>(new UISameItemSelecterScreenParam(wanted, place, role)
            {
                isGiven = one => one is PetInfo pet && (pet.petIndex == without || pet != Given && isGiven(pet)),
                WhyNot = one => Told(WhyNot((PetInfo)one)),
            }, isAsycLoad: true);
        });

        bool CanNeed() =>
            role.petInfos.Values.Any(pet => pet.petIndex != without && pet.petId == species && pet.score >= leastPoints);

        void ShowPlace()
        {
            // A chosen pet that has since left the role frees its place, so that it isn't counted
            // as given.
            if (Given != null && !role.petInfos.ContainsValue(Given))
                Given = null;
            Show(isEmpty: Given == null, CanNeed());
        }
    }

    public void OnSelectItemInfo(PetInfo pet)
    {
        if (!IsFine(WhyNot(pet)))
            return;
        Given = pet;
        Show(isEmpty: false, canNeed: false);
    }

    /// <summary>
    /// The first fault wins: what Belongings objects to, then the score, then being the very pet
    /// that is heated. With point at 500, a pet of 480 gives ScoreTooLow; 0 means that it may go
    /// in.
    /// </summary>
    private TextId WhyNot(PetInfo pet) => Shown.Belongings.WhyNot(pet, Aim.Exchange) is not 0 and var fault ? fault
        : pet.score < point ? TextId.ScoreTooLow : pet.petIndex == petIndex ? TextId.PetBeingReheated : 0;

    /// <summary>
    /// An empty place invites a choice only if a fitting pet exists; otherwise it shows just 0/1.
    /// Once it is filled, canNeed no longer matters.
    /// </summary>
    private void Show(bool isEmpty, bool canNeed)
    {
        m_Ctrl.imgKuang.SetActiveEx(isEmpty && canNeed);
        m_Ctrl.imgAdd.SetActiveEx(isEmpty && canNeed);
        m_Ctrl.imgGou.SetActiveEx(!isEmpty);
        (m_Ctrl.txtNum.Text, m_Ctrl.txtNum.Color) = isEmpty ? ("0/1", ColorConst.Short) : ("1/1", ColorConst.Enough);
    }
}

public class UIHuiLuLeftHuoBiCtrl : UISubCtrlBase { public UICommonItemCtrl itemCtrl; public Label txtNum; }

public class UIHuiLuLeftHuoBiScreen : Sub<UIHuiLuLeftHuoBiCtrl>
{
    public void Updata(int kind, int num, Role role)
    {
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemByType(kind, num);
        m_Ctrl.txtNum.Text = $"{num}";
        Now.End();
        Now.OnOwned(Weigh);
        Weigh();

        // The number stays as asked, and only its colour tells whether the role has that much, so
        // it is weighed again when belongings change.
        void Weigh() => m_Ctrl.txtNum.Color = DataManager.Instance.GetCurrency((ECurrecyType)kind, num, role.roleAttr.rid)
            ? ColorConst.Enough : ColorConst.Short;
    }
}
