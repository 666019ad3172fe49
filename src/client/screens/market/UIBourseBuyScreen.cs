/*
 * Shows what others sell as a chain of choices: booth, group of the booth, then kinds or offers.
 * Picking a booth broadcasts an event, on which UIBourseRightScreen lists the booth's groups and
 * picks the first; picking a group asks for its kinds. The answers decide which of the two pages
 * beside the groups is seen. The currency toggles only broadcast their number, which the right
 * side remembers for its next request.
 */
namespace Client;

public class UIBourseBuyCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public UIBourseRightCtrl bourseRightCtrl;
    public ToggleBase toggle1, toggle2, toggle3, toggle4, toggle5;
}

/// <summary>What others sell, for any currency or for one.</summary>
public class UIBourseBuyScreen : Page<UIBourseBuyCtrl>
{
    /// <summary>
    /// One of the toggles must be on already, since First throws if none is. Setting that toggle
    /// again at the end lets the screens opened in between hear of its currency.
    /// </summary>
    protected override void Open()
    {
        (ToggleBase Tab, int Currency)[] kinds =
            [(m_Ctrl.toggle1, 0), (m_Ctrl.toggle2, 1), (m_Ctrl.toggle3, 8), (m_Ctrl.toggle4, 2), (m_Ctrl.toggle5, 3)];
        foreach (var (toggle, currency) in kinds)
            Now.WhenOn(toggle.Changed, () => EventManager.OnBoursePriceType.BroadcastMessage(currency));

        // The right side has to listen before PickFirst below, or it would miss the first booth
        // and show no groups.
        m_Ctrl.bourseRightCtrl.Use<UIBourseRightScreen>();
        var booths = new Rows<ShopBoothNameDefine>(Now, m_Ctrl.reuseLayout, typeof(UIBourseTabItemScreen), booth => booth);
        booths.Picked += (booth, _) => EventManager.OnClickBourseTabItem.BroadcastMessage(booth);
        booths.Show(Common.m_Configs.ShopBoothName);
        booths.PickFirst();
        // A window that begins anew goes on with the currency that is chosen.
        kinds.First(kind => kind.Tab.IsOn).Tab.NewIsOn = true;
    }

    /// <summary>Meanwhile the player may have put up or taken down something.</summary>
    public void Renew()
    {
        // Only the page in view is asked for anew. If its screen isn't there, nothing happens.
        var shown = m_Ctrl.bourseRightCtrl;
        if (shown.bourseGoodsCtrl.GetActiveEx())
            (shown.bourseGoodsCtrl.screenBase as UIBourseGoodsScreen)?.AskPage();
        else
            (shown.bourseCategoryCtrl.screenBase as UIBourseCategoryScreen)?.AskPage();
    }
}

public class UIBourseTabItemCtrl : UISubCtrlBase { public ButtonBase toggle; public Image select, icon; public Label symbol; }

public class UIBourseTabItemScreen : Cell<UIBourseTabItemCtrl, ShopBoothNameDefine>
{
    protected override void Fill()
    {
        m_Ctrl.symbol.Text = Text(Row.mainName);
        m_Ctrl.icon.Sprite = BoothGroup.Icon(Row.ID, 0);
        Now.On(m_Ctrl.toggle.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen);
}

public class UIBourseRightCtrl : UISubCtrlBase
{
    public UIBourseCategoryCtrl bourseCategoryCtrl;
    public UIBourseGoodsCtrl bourseGoodsCtrl;
    public ReuseLayout reuseLayout;
    [Optional] public ButtonBase? btnFanhui;
}

/// <summary>The groups of a booth, and beside them either the kinds of one group or the offers of one kind.</summary>
public class UIBourseRightScreen : Page<UIBourseRightCtrl>
{
    private int piceType, id;

    protected override void Open()
    {
        (piceType, id) = (0, 0);
        m_Ctrl.bourseCategoryCtrl.Use<UIBourseCategoryScreen>();
        m_Ctrl.bourseGoodsCtrl.Use<UIBourseGoodsScreen>();
        Show(isGoods: false);
        // The pages follow the answers and not the clicks, so the offers come into view once they
        // have arrived.
        Now.Answer<Other_GetNewShopBoothGoodType.response>(_ => Show(isGoods: false));
        Now.Answer<Other_GetNewShopBoothGoodInfo.response>(_ => Show(isGoods: true));
        Now.On(m_Ctrl.btnFanhui?.Clicked, () =>
        {
            Show(isGoods: false);
            // Meanwhile the player may have chosen another currency, and others have bought.
            Now.Asks(() => (m_Ctrl.bourseCategoryCtrl.screenBase as UIBourseCategoryScreen)?.AskPage());
        });
        // Nothing is asked for here; the currency goes out with the next group picked.
        Now.On(EventManager.OnBoursePriceType, currency => piceType = currency);

        var groups = new Rows<BoothGroup>(Now, m_Ctrl.reuseLayout, typeof(UIBourseRightItemScreen), group => group);
        groups.Picked += (group, _) =>
        {
            // A group of pets has index 0 and is told by its pet ID; a group of things has pet ID
            // 0 and is told by its index. If both are 0, it is the whole booth.
            ClientSendProtocolMsg.SendGetNewShopBoothGoodType(id, 1, group.Index, group.Pets?.ID ?? 0, piceType, ShownRid);
            EventManager.OnClickBourseGoods.BroadcastMessage(group.Index, group.Pets?.ID ?? 0);
            Show(isGoods: false);
        };
        // The id must be set before PickFirst, as the Picked handler above sends it. Forget comes
        // before Show, so that the last booth's choice isn't carried over to the new groups.
        Now.On(EventManager.OnClickBourseTabItem, booth =>
        {
            id = booth.ID;
            groups.Forget();
            groups.Show(BoothGroup.Of(booth));
            groups.PickFirst();
        });
    }

    private void Show(bool isGoods)
    {
        m_Ctrl.bourseCategoryCtrl.SetActiveEx(!isGoods);
        m_Ctrl.bourseGoodsCtrl.SetActiveEx(isGoods);
        m_Ctrl.btnFanhui.SetActiveEx(isGoods);
    }
}

/// <summary>Part of a booth: some kinds of things, the pets of one group, or, without either, all there is.</summary>
public sealed record BoothGroup(int Booth, int Index, groupInfo? Things, PetDataDefine? Pets)
{
    /// <summary>
    /// Group 0 is the picture of the booth as a whole, used by its tab and by its first group.
    /// Booth 2 with group 3 looks for booth_2_3.
    /// </summary>
    public static Sprite? Icon(int booth, int group) => UITool.FromAtlas("uispr_uibourse", $"booth_{booth}_{group}");

    /// <summary>
    /// The whole booth comes first with index 0, so groups of things count from 1: two of them give
    /// the indexes 0, 1 and 2. Pet groups are sorted by their order and all keep index 0.
    /// </summary>
    public static List<BoothGroup> Of(ShopBoothNameDefine booth) =>
    [
        new(booth.ID, 0, null, null),
        .. booth.showPetType
            ? Common.m_Configs.PetData.OrderBy(pets => pets.order).Select(pets => new BoothGroup(booth.ID, 0, null, pets))
            : booth.showGroupInfo.OrEmpty().Select((things, i) => new BoothGroup(booth.ID, i + 1, things, null)),
    ];
}

public class UIBourseRightItemCtrl : UISubCtrlBase
{
    public Image select, petImg, icon;
    public Label txtPet, txtItem;
    public ButtonBase btn;
}

public class UIBourseRightItemScreen : Cell<UIBourseRightItemCtrl, BoothGroup>
{
    protected override void Fill()
    {
        var pets = Row.Pets;
        if (pets != null)
            (m_Ctrl.txtPet.Text, m_Ctrl.petImg.Sprite) = (Text(pets.GroupName), UITool.GetPetGroupIcon($"{pets.ImageID}"));
        else
            m_Ctrl.txtItem.Text = Row.Things == null ? Text(TextId.All) : LocalStore.GetStringValue(LocalName.Language) == "scn"
                ? Row.Things.cnName : Row.Things.tnName;
        // Things have a booth icon and pets a picture of their group, so the control that isn't
        // used is hidden below. Setting null clears what the icon may have shown before.
        m_Ctrl.icon.Sprite = pets == null ? BoothGroup.Icon(Row.Booth, Row.Index) : null;
        m_Ctrl.icon.SetActiveEx(pets == null);
        m_Ctrl.txtPet.SetActiveEx(pets != null);
        m_Ctrl.petImg.SetActiveEx(pets != null);
        m_Ctrl.txtItem.SetActiveEx(pets == null);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen);
}
