/*
 * Shows what the next star of a pet costs and sends the request to raise it. ShowInfo is the
 * centre: it runs on opening, when belongings change and after a successful rise, and it refreshes
 * the fields for cost, needed experience and money that Rise later checks. Rise itself works out
 * only the item check anew. The server's answer names the index of the risen pet, which then takes
 * the place of the old one on the screen. Each cost cell shows either an item or a currency, in
 * green or red.
 */
namespace Client;

public record UIPetRiseScreenParameter(PetInfo pet, int petIndex, Role role) : PetParameter(pet, role);

public class UIPetRiseCtrl : UICtrlBase
{
    public ButtonBase btnOk, tips;
    public UIPetBaseInfoCtrl petBaseInfoCtrl;
    public Image star, star1, exp;
    public List<UIPetRiseItemCtrl> ItemCtrl = [];
    public Label expText;
    public Node gameUp, gameMax, risen;
}

/// <summary>Raises a pet by a star, for things, money and what it has learned as a star.</summary>
public class UIPetRiseScreen() : Screen<UIPetRiseCtrl, UIPetRiseScreenParameter>(UIConst.UIPetRise)
{
    public const int MostStars = 5;
    private const float BarWidth = 222, BarHeight = 21;

    private static readonly string[] _grades = ["D", "C", "B", "A", "S", "SS", "SSR"];

    private PetInfo? pet;
    /// <summary>
    /// The index follows the pet: OnPetUpStar replaces it, and both the next request and the filter
    /// on answers use it.
    /// </summary>
    private long index, currencyValue, need;
    private bool currencyTypeBool;
    private familyBattleReward? _cost;
    private int currencyType;

    protected override void Open()
    {
        pet = m_Param?.pet;
        currencyTypeBool = false;
        Now.Opens<UIRefineryManualTipsScreen>(m_Ctrl.tips, () => new UIRefineryManualTipsScreenParameter(TextId.StarUpHelp));
        if (m_Param is not { } shown)
            return;
        index = shown.petIndex;
        Now.On(m_Ctrl.btnOk.Clicked, Rise);
        Now.Answer<Pet_petUpStar.request, Pet_petUpStar.response>(asked => asked.petIndex == index, OnPetUpStar);
        // Reads the field when it is called and not the opening parameter, because after a rise
        // the field holds another pet.
        Now.OnOwned(() => ShowInfo(pet!));
        ShowInfo(shown.pet);
    }

    private void ShowInfo(PetInfo shown)
    {
        pet = shown;
        m_Ctrl.petBaseInfoCtrl.Use<UIPetBaseInfoScreen>(new UIPetBaseInfoScreenParameter(pet));
        var canRise = pet.petStar < MostStars;
        m_Ctrl.gameUp.SetActiveEx(canRise);
        m_Ctrl.gameMax.SetActiveEx(!canRise);
        m_Ctrl.btnOk.SetActiveEx(canRise);
        // At the top star the cost fields keep their earlier values, and the hidden button keeps
        // the player from Rise.
        if (!canRise)
            return;
        (m_Ctrl.star.Sprite, m_Ctrl.star1.Sprite) = (GetLevelSprite(pet.petStar, pet.petId), GetLevelSprite(pet.petStar + 1, pet.petId));
        // Both cells are hidden first because ShowCost switches on only those that the row asks
        // for. A row with money alone must not leave the item of the previous star in view.
        m_Ctrl.ItemCtrl.ForEach(cell => cell.SetActiveEx(false));
        need = 0;
        _cost = null;
        // Rows are keyed by the star to be reached, so a pet with 2 stars reads the row for 3.
        // Without a matching row, need stays 0 and no item is asked for.
        foreach (var row in Common.m_Configs.GetConfig().upStarExp.Where(row => row.star == pet.petStar + 1))
        {
            need = row.needExp;
            ShowCost(row);
        }

        // Guards the division. Otherwise the bar grows in proportion: 50 of 100 gives 111 of its
        // 222 units.
        if (need >= 1)
            m_Ctrl.exp.Node.Box!.SizeDelta = new((float)pet.petStarExp / need * BarWidth, BarHeight);
        m_Ctrl.expText.Text = $"{pet.petStarExp}/{need}";
    }

    private void ShowCost(familyBattleReward row)
    {
        var rid = m_Param!.role.roleAttr.rid;
        if (row.itemId > 0)
        {
            _cost = row;
            var count = Singleton<ItemLogic>.Instance.GetItemCount(row.itemId, rid);
            // The colour follows WhyNot, where 0 means no objection, while the number shown comes
            // from GetItemCount.
            var isMet = ItemLogic.WhyNot(row.itemId, row.itemNum, TextId.TooFewItems, rid) == 0;
            Show(0, row.itemId, 0, row.itemNum, isMet, $"{count}/{row.itemNum}");
        }

        if (row.currencyType > 0)
        {
            (currencyType, currencyValue) = (row.currencyType, row.currencyValue);
            currencyTypeBool = DataManager.Instance.GetCurrency((ECurrecyType)currencyType, currencyValue, rid);
            // An item id of 0 makes the cell take its currency branch. Place 0 belongs to the item
            // and place 1 to the money, so ItemCtrl needs at least two cells.
            Show(1, 0, currencyType, (int)currencyValue, currencyTypeBool, $"{currencyValue}");
        }

        void Show(int place, int itemId, int currency, int num, bool isEnough, string text)
        {
            m_Ctrl.ItemCtrl[place].SetActiveEx(true);
            m_Ctrl.ItemCtrl[place].Use<UIPetRiseItemScreen>().Update(itemId, currency, num, isEnough, text);
        }
    }

    /// <summary>Rare kinds have a grade of their own, whatever their stars.</summary>
    public static Sprite? GetLevelSprite(long petStar, long petId)
    {
        // Quality 2 gives "SSR" and 1 gives "SS". Any other quality, or an unknown pet, goes by
        // stars, held within the table: 0 stars still give "D" and 5 give "S".
        var grade = Common.m_Configs.GetMonsterByID(petId)?.quality switch
        {
            2 => 7,
            1 => 6,
            _ => Math.Clamp(petStar, 1, _grades.Length),
        };
        return UITool.Public("img_Leavel_" + _grades[grade - 1]);
    }

    private void Rise()
    {
        // The order decides what the player hears first: the item, then the experience, then the
        // money. Only lacking money leads on to the offer of the shop.
        if (_cost != null && !CanGive(m_Param!.role.roleAttr.rid, _cost.itemId, _cost.itemNum, TextId.TooFewItems))
            return;
        if (pet!.petStarExp < need)
            Tip(TextId.StarUpFailed);
        else if (currencyTypeBool)
            ClientSendProtocolMsg.SendPetUpStar(index, m_Param!.role.roleAttr.rid);
        else
        {
            GameUIManager.Instance.OpenUI<UIConfirmMsgBoxScreen>(
                new UIConfirmMsgBoxScreenParam(
                    Text(TextId.CurrencyLacking, Common.GetCurrencyTypeImage((RewardType)currencyType), currencyValue)
                        + "\n" + Text(TextId.AskToVisitShop),
                    answer => { if (answer == EResult.Yes) Now.Open<UIStoreScreen>(); },
                    EButtonType.B4, EButtonType.B1, Text(TextId.Yes), Text(TextId.DoNot), true),
                isAsycLoad: true);
        }
    }

    /// <summary>
    /// The pet may come back under a new index. If that index is not among the role's pets, the
    /// screen stays as it was.
    /// </summary>
    private void OnPetUpStar(Pet_petUpStar.response answer)
    {
        if (!m_Param!.role.petInfos.TryGetValue(answer.newPetIndex, out var risen))
            return;
        // Set before anything else, so that another rise asks for the new index and its answer
        // passes the filter made in Open.
        index = answer.newPetIndex;
        ShowInfo(risen);
        m_Ctrl.risen.Active = false;                                       // so that it begins anew
        m_Ctrl.risen.Active = true;
    }
}

public class UIPetRiseItemCtrl : UISubCtrlBase { public UICommonItemCtrl UICommonItem; public Label red, green; }

public class UIPetRiseItemScreen : Sub<UIPetRiseItemCtrl>
{
    public void Update(int itemId, int currencyType, int num, bool isMet, string text)
    {
        var item = m_Ctrl.UICommonItem.Use<UICommonItemScreen>();
        if (itemId > 0)
            item.UpdateItemById(itemId, num, -1);
        else if (currencyType > 0)
            item.UpdateItemByType(currencyType, num);
        UITool.SetImageSize(m_Ctrl.UICommonItem.imgIcon, EImageSizeType.MatchWidthAdaptive, new(60, 60));
        // Only the label that is shown gets the text; the other keeps its old one, unseen.
        var shown = isMet ? m_Ctrl.green : m_Ctrl.red;
        shown.Text = text;
        m_Ctrl.green.SetActiveEx(isMet);
        m_Ctrl.red.SetActiveEx(!isMet);
    }
}
