/*
 * Lists the kinds of things or pets for sale in one group of a booth, page by page. Broadcast
 * events set the booth, the group and the currency; AskPage turns these fields into a request, and
 * the answer is taken only while its request still matches them. Choosing a booth or a group
 * merely empties the rows, so a call to AskPage has to follow before anything is shown. A picked
 * row goes out as OnClickBourseCategoryItem, which this page also hears itself to request the
 * offers of that kind.
 */
namespace Client;

public class UIBourseCategoryCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public Label symbol;
    public ButtonBase left, right;
    public Node no;
}

/// <summary>The kinds of things or pets that are for sale in a group.</summary>
public class UIBourseCategoryScreen : Page<UIBourseCategoryCtrl>
{
    private PageTurner _page;
    private ShopBoothNameDefine? ShopBooth;
    private int goodsIndex, petDataId, priceType;

    /// <summary>The player has turned the page since he has chosen a group: no older answer turns it back.</summary>
    private bool _isTurned;

    protected override void Open()
    {
        ShopBooth = null;
        goodsIndex = 0;
        petDataId = 0;
        priceType = 0;
        _page = new(Now, m_Ctrl.left, m_Ctrl.right, m_Ctrl.symbol, 1, () =>
        {
            _isTurned = true;
            AskPage();
        });
        m_Ctrl.no.SetActiveEx(false);
        var kinds = new Rows<BourseKind>(Now, m_Ctrl.reuseLayout, typeof(UIBourseCategoryItemScreen), kind => kind);
        kinds.Picked += (kind, _) => EventManager.OnClickBourseCategoryItem.BroadcastMessage((int)kind.Id);
        kinds.Show([]);

        Now.On(EventManager.OnClickBourseTabItem, booth =>
        {
            ShopBooth = booth;
            kinds.Show([]);
        });
        // The page turner is not set back here. With _isTurned false, whatever page the next
        // matching answer carries is taken over.
        Now.On(EventManager.OnClickBourseGoods, (group, pets) =>
        {
            (goodsIndex, petDataId) = (group, pets);
            _isTurned = false;
            m_Ctrl.no.SetActiveEx(false);
            kinds.Show([]);
        });
        // The offers of a newly picked kind start at page 1, in the currency that is set here.
        // UIBourseGoodsScreen hears the same event and waits for the answer.
        Now.On(EventManager.OnClickBourseCategoryItem,
            id => ClientSendProtocolMsg.SendGetNewShopBoothGoodInfo(ShopBooth?.groupType ?? 0, id, 1, priceType, ShownRid));
        Now.On(EventManager.OnBoursePriceType, currency =>
        {
            if (priceType == currency)
                return;
            priceType = currency;
            // Has to precede AskPage, which sends _page.First.
            _page.Begin();
            m_Ctrl.no.SetActiveEx(false);
            kinds.Show([]);
            // A hidden page asks for nothing; its rows stay empty until AskPage is called.
            if (m_Ctrl.Node.ActiveInTree)
                AskPage();
        });
        // An answer to an earlier booth, group or currency fails this test and is dropped. The
        // page number counts only once the player has turned the page.
        Now.Answer<Other_GetNewShopBoothGoodType.request, Other_GetNewShopBoothGoodType.response>(asked =>
            asked.shopBoothNameId == ShopBooth?.ID && asked.priceType == priceType
            && (asked.groupIndex, asked.petImage) == (goodsIndex, petDataId) && (!_isTurned || asked.page == _page.First), answer =>
        {
            var ids = answer.goodId.OrEmpty();
            m_Ctrl.no.SetActiveEx(ids.Count == 0);
            // Pages count from 1 in the answer and from 0 in Open: answer page 3 becomes Open(2).
            _page.Open((int)answer.page - 1);
            _page.Count(answer.maxPage);
            kinds.Forget();
            // Whether the ids are pets follows from the booth and not from the answer: a groupType
            // other than Items makes pets of them all.
            kinds.Show([.. ids.Select(id => new BourseKind(id, ShopBooth?.groupType != BourseGoods.Items))]);
        });
    }

    public void AskPage()
    {
        if (ShopBooth != null)
            ClientSendProtocolMsg.SendGetNewShopBoothGoodType(ShopBooth.ID, _page.First, goodsIndex, petDataId, priceType, ShownRid);
    }
}

public sealed record BourseKind(long Id, bool IsPet);

public class UIBourseCategoryItemCtrl : UISubCtrlBase
{
    public ButtonBase btn;
    public CommonPetCtrl petCtrl;
    public UICommonItemCtrl itemCtrl;
    public Label _name;
    public RawImage raw;
}

public class UIBourseCategoryItemScreen : Cell<UIBourseCategoryItemCtrl, BourseKind>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        m_Ctrl.petCtrl.SetActiveEx(Row.IsPet);
        m_Ctrl.itemCtrl.SetActiveEx(!Row.IsPet);
        if (Row.IsPet)
        {
            var kind = Common.m_Configs.GetMonsterByID(Row.Id);
            // A pet id without a definition gets image 0 instead of failing.
            m_Ctrl.petCtrl.Use<CommonPetScreen>().PetHeadImage(kind?.imageId ?? 0);
            (m_Ctrl._name.Text, m_Ctrl._name.Color) = (StringUtil.GetPetNameById(Row.Id), UITool.GetQualityInk(0));
            // ShowMount runs for things only, so a pet has to hide this image itself.
            m_Ctrl.raw.SetActiveEx(false);
            return;
        }

        var item = Common.m_Configs.GetItemByID(Row.Id);
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemByItemDefine(item, 0, -1, true);
        UITool.ShowItemName(m_Ctrl._name, item);
        BourseGoods.ShowMount(m_Ctrl.raw, item, Now);
    }
}
