/*
 * Shows the materials of a thing's recipe and lets the player have it made for them or for money.
 * Open finds the recipe, fills the rows and wires both buttons; without a recipe it explains where
 * the thing comes from and leaves both buttons disabled. Either button sends the same request with
 * a different way of paying, and a successful answer for this recipe closes the window. The rows
 * come from UITipsItemSynthesisItemScreen, which shows a need as an item or as a currency.
 */
namespace Client;

public record UITipsItemSynthesisScreenParameter(int itemId, bool synthesis, Role role, long itembookIdx) : RoleParameter(role);

public class UITipsItemSynthesisCtrl : UICtrlBase
{
    public UICommonItemCtrl itemCtrl;
    public ReuseLayout reuseLayout;
    public ButtonBase btnSynthesis, btnkey;
    [Optional] public Node? noRecipe, needed;
}

/// <summary>What a thing is made of. It can be made here, for the materials or for money.</summary>
public class UITipsItemSynthesisScreen() : Screen<UITipsItemSynthesisCtrl, UITipsItemSynthesisScreenParameter>(UIConst.UITipsItemSynthesis)
{
    /// <summary>
    /// Sent with the recipe's ID to tell the two ways of paying apart.
    /// </summary>
    private const long ForMaterials = 0, ForMoney = 999;

    protected override void Loaded() => Life.Atlas("uispr_uipetsynthesis");

    protected override void Open()
    {
        if (m_Param is not { } asked)
            return;
        var role = asked.role;
        var recipe = GetItemBook(asked);
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(asked.itemId, 1, -1);
        m_Ctrl.noRecipe.SetActiveEx(recipe == null);
        m_Ctrl.needed.SetActiveEx(recipe != null);
        if (m_Ctrl.noRecipe?.Get<Label>() is { } label)
        {
            // Line breaks become spaces because the seller is set into a sentence. An empty text
            // means that nobody sells the thing, and the cases below test its length for that.
            var seller = DataManager.Instance.GetSeller(asked.itemId).Replace('\n', ' ');
            if (DataManager.Instance.IsMadeAtForge(asked.itemId))
                label.Text = Text(TextId.MadeAtForge) + (seller.Length > 0 ? "\n" + Text(TextId.SoldAt, seller) : "");
            else if (seller.Length > 0)
                label.Text = Text(TextId.BoughtNotMade, seller);
            else if (DataManager.Instance.GetFindPlace(asked.itemId) is { Length: > 0 } place)
                label.Text = Text(TextId.FoundNotMade, place);
            else
                label.Text = $"{Text(TextId.NeverMade)}\n{DataManager.Instance.GetSource(asked.itemId)}";
        }

        m_Ctrl.btnSynthesis.Interactable = recipe != null;
        m_Ctrl.btnkey.Interactable = recipe != null;
        // The configured flag decides when its row exists; only without the row does the caller's
        // synthesis count.
        m_Ctrl.btnkey.SetActiveEx(Common.m_Configs.GetUiManagerByID("WTaskOneKeyBtn")?.showFlg ?? asked.synthesis);
        // A missing recipe gives an empty list, so this has to run before the return below to
        // leave no rows showing.
        new Rows<ItemBookInfo>(Now, m_Ctrl.reuseLayout, typeof(UITipsItemSynthesisItemScreen), need => need).Show(recipe?.needItem ?? []);
        if (recipe == null)
            return;

        // Answers to requests for another recipe are passed over, and a failed one leaves the
        // window open for another try.
        Now.Done<Item_ItemBook.request, Item_ItemBook.response>(sent => sent.ID == recipe.ID, answer =>
        {
            if (answer.success)
                CloseSelf();
        });
        Now.On(m_Ctrl.btnSynthesis.Clicked, () =>
        {
            var rid = role.roleAttr.rid;
            // A need with an itemId below 1 is a sum of money, unless its currency type is none.
            // These sums are checked together, apart from the items.
            var price = recipe.needItem.Where(need => need.itemId < 1 && need.currencyType != ItemBookInfoEnumA.none)
                .Select(need => ((ECurrecyType)need.currencyType, (long)need.currencyValue));
            // Items come first: when one is lacking, the && stops there and the money isn't
            // checked. The request goes out only when both checks pass.
            if (recipe.needItem.Where(need => need.itemId >= 1).All(need => CanGive(rid, need.itemId, need.itemNum, TextId.NeedsLacking))
                && Affords(rid, TextId.NeedsLacking, [.. price]))
                ClientSendProtocolMsg.SendItemBook(recipe.ID, ForMaterials, rid);
        });
        var price = recipe.okprice.currencyValue;
        // The materials aren't looked at here, since the price in stones stands in for them. Room
        // for one piece of the result is checked through WhyNoRoom.
        Now.On(m_Ctrl.btnkey.Clicked, () =>
        {
            var rid = role.roleAttr.rid;
            AskToPay(Text(TextId.AskToMakeForStones, price), ECurrecyType.Stone, price, rid,
                () => ClientSendProtocolMsg.SendItemBook(recipe.ID, ForMoney, rid), () => role.Belongings.WhyNoRoom(recipe.itemId, 1),
                EBoxStyle.Yes, TextId.MoneyLacking);
        });
    }

    /// <summary>The given recipe, or the first ordinary one of the thing.</summary>
    private static ItemBookDefine? GetItemBook(UITipsItemSynthesisScreenParameter asked) => asked.itembookIdx != 0
        ? Common.m_Configs.GetItemBookByID(asked.itembookIdx)
        : Common.m_Configs.ItemBook.Find(row => row.isMain == 0 && row.itemId == asked.itemId);
}

public class UITipsItemSynthesisItemCtrl : UISubCtrlBase { public UICommonItemCtrl itemCtrl; public Label txtNum; }

public class UITipsItemSynthesisItemScreen : Cell<UITipsItemSynthesisItemCtrl, ItemBookInfo>
{
    protected override void Fill()
    {
        var cell = m_Ctrl.itemCtrl.Use<UICommonItemScreen>();
        var role = MultiDataMgr<Role>.GetEx(ShownRid);
        // From 1 upwards the need is an item; otherwise itemId says nothing and the currency
        // fields hold the need.
        if (Row.itemId >= 1)
        {
            cell.UpdateItemById(Row.itemId, Row.itemNum, -1);
            m_Ctrl.txtNum.Text = StringUtil.GetItemCountAndNum(Row.itemId, Row.itemNum, role.roleAttr.rid);
            return;
        }

        cell.UpdateItemByType((int)Row.currencyType, Row.currencyValue);
        m_Ctrl.txtNum.Text = $"<color={(Currency(role, Row) ? "#2bff00" : "#d20607")}>{Row.currencyValue}</color>";
    }

    /// <summary>
    /// Having exactly enough counts: for a need of 500, owning 500 gives green and 499 gives red. A
    /// need without a currency is met by anyone.
    /// </summary>
    internal static bool Currency(Role role, ItemBookInfo need) =>
        need.currencyType == ItemBookInfoEnumA.none || role.roleAttr.Owned((ECurrecyType)need.currencyType) >= need.currencyValue;
}

public class UITipsItemSynthesis_qe : Component { public UIImgHuanPi_qe huanPi_Qe; public Node up, down; }
