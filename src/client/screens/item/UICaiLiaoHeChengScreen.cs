/*
 * Lets the player pick one of an NPC's recipes, fill its material places and ask the server to
 * make the thing. A pick in the recipe list goes out as OnCaiLiaoHec and comes back to this
 * screen, which builds `_slots` from the recipe: material places first, then extra costs.
 * OnFangRuCaiLiao and OnCGL report a changed material and the number of boosters, and a change of
 * the role's belongings empties places whose item has gone. The button sends the item indexes held
 * in the slots.
 */
namespace Client;

public record UICaiLiaoHeChengScreenParameter(long npcId) : ScreenParameter;

public class UICaiLiaoHeChengCtrl : UICtrlBase
{
    public ButtonBase btnCombin, btnA, btnB, btnC;
    public ReuseLayout itemReuseLayout, desReuseLayout;
    public Label txtCg, txtBtn;
    public UICaiLiaoHeChengCGCtrl caiLiaoHeChengCgCtrl;
    public Node TransCG;
}

/// <summary>Somebody makes new things out of up to three that the player chooses, with some luck.</summary>
public class UICaiLiaoHeChengScreen() : Screen<UICaiLiaoHeChengCtrl, UICaiLiaoHeChengScreenParameter>(UIConst.UICaiLiaoHeCheng)
{
    private ItemMakeForNewDefine? exchangeItemDefine;
    /// <summary>
    /// Replaced as a whole with each recipe, so choices don't carry over to the next one.
    /// </summary>
    private List<MakingSlot> _slots = [];
    private Rows<MakingSlot> _rows;
    private int _boosters;

    protected override void Loaded() => Life.Atlas("uispr_uinpccommoncombin");

    protected override void Open()
    {
        const long visit = 6;
        ClientSendProtocolMsg.SendRoleNomalHandle(visit, 0, null, true, ShownRid);
        exchangeItemDefine = null;
        _slots = [];
        _boosters = 0;
        Now.On(m_Ctrl.btnCombin.Clicked, OnClickBtnCombin);
        foreach (var (book, title, list) in new (ButtonBase, TextId, Func<ItemMakeForNewDefine, List<itemMakeForNewInfo>>)[]
        {
            (m_Ctrl.btnA, TextId.MainMaterials, r => r.aList), (m_Ctrl.btnB, TextId.SecondMaterials, r => r.bList),
            (m_Ctrl.btnC, TextId.HelpingMaterials, r => r.cList),
        })
            Now.Opens<UICaiLiaoTuJianScreen>(book,
                () => new UICaiLiaoTuJianScreenParameter(exchangeItemDefine == null ? [] : list(exchangeItemDefine), Text(title)));
        Now.On(EventManager.OnCaiLiaoHec, OnCaiLiaoHec);
        Now.On(EventManager.OnFangRuCaiLiao, OnFangRuCaiLiao);
        Now.On(EventManager.OnCGL, OnCGL);
        Now.OnOwned(TakeOutWhatIsGone);
        // The slots are emptied only if the recipe is still the one asked for and each filled
        // place was part of the request. If items 5 and 8 were sent and a place now holds 9, the
        // slots stay as they are; the effect screen opens either way.
        Now.Answer<ItemHandle_NewItemForNewHandle.response>(answer =>
        {
            // What has been put in since stays.
            if (exchangeItemDefine != null && Common.IsAnswerTo<ItemHandle_NewItemForNewHandle.request>(asked =>
                asked.targetId == exchangeItemDefine.ID && _slots.TrueForAll(slot => slot.Chosen == null
                    || new[] { asked.aItemIndex, asked.bItemIndex, asked.cItemIndex }.Contains(slot.Chosen.itemIndex))))
                OnCaiLiaoHec(exchangeItemDefine);
            GameUIManager.Instance.OpenUI<UIItemCombinEffectScreen>(new UIItemCombinEffectScreenParameter(answer.isSuccess,
                (int)answer.targetId), true);
        });

        m_Ctrl.TransCG.Active = false;
        _rows = new(Now, m_Ctrl.desReuseLayout, typeof(UICaiLiaoHeChengPetItemScreen), slot => slot);
        var npc = Common.m_Configs.GetNpcByID(m_Param?.npcId ?? 0);
        if (npc?.script is [var first, ..])
            m_Ctrl.txtBtn.Text = DataManager.Instance.GetNpcScriptNameById(first);
        var recipes = new Rows<ItemMakeForNewDefine>(Now, m_Ctrl.itemReuseLayout, typeof(UICaiLiaoHeChengItemScreen), recipe => recipe.ID);
        recipes.Picked += (recipe, _) => EventManager.OnCaiLiaoHec.BroadcastMessage(recipe);
        recipes.Show([.. (npc?.composeArg).OrEmpty().Select(id => Common.m_Configs.GetItemMakeForNewByID((int)id))
            .OfType<ItemMakeForNewDefine>()]);
        // Must come last: the pick is broadcast to OnCaiLiaoHec, which needs its registration and
        // `_rows` from above.
        recipes.PickFirst();
    }

    private void OnCaiLiaoHec(ItemMakeForNewDefine recipe)
    {
        exchangeItemDefine = recipe;
        // Needs `exchangeItemDefine` set first, as the chance shown is worked out from the new
        // recipe.
        OnCGL(0);
        m_Ctrl.TransCG.Active = recipe.addRate is { itemId: > 0 };
        if (m_Ctrl.TransCG.Active)
            m_Ctrl.caiLiaoHeChengCgCtrl.Use<UICaiLiaoHeChengCGScreen>().Updata(recipe.addRate, recipe.okRate);
        m_Ctrl.btnA.SetActiveEx(recipe.aList.Count > 0);
        m_Ctrl.btnB.SetActiveEx(recipe.bList.Count > 0);
        m_Ctrl.btnC.SetActiveEx(recipe.cList.Count > 0);
        List<itemMakeForNewInfo>[] lists = [recipe.aList, recipe.bList, recipe.cList];
        // Index runs before Where, so a slot's kind is the place of its list even if an earlier
        // list is empty. With only aList and cList filled the kinds are 0 and 2, and
        // OnClickBtnCombin finds the slots by them.
        _slots = [.. lists.Index().Where(list => list.Item.Count > 0).Select(list => new MakingSlot(list.Index, list.Item, null)),
            .. recipe.extraNeed.Select(cost => new MakingSlot(MakingSlot.Cost, [], cost))];
        _rows.Show(_slots);
    }

    /// <summary>A thing lies in one place only, and there it doesn't pay a cost.</summary>
    private void OnFangRuCaiLiao(UICaiLiaoHeChengPetItemScreen sender)
    {
        // If the sender was emptied, its Chosen is null and only empty places match, so nothing
        // changes.
        foreach (var other in _slots.Where(slot => slot != sender.Row && slot.Chosen == sender.Row.Chosen))
            other.Chosen = null;
        ShowSlots();
    }

    private void TakeOutWhatIsGone()
    {
        var gone = _slots.FindAll(slot => slot.Chosen is { } item && !(Shown.Holds(item) && item.itemStorge == (long)ItemStorge.BAG));
        gone.ForEach(slot => slot.Chosen = null);
        if (gone.Count > 0)
            ShowSlots();
    }

    private void ShowSlots()
    {
        // Indexes of what is put in, the same list for each slot: choices 12, none and 7 give [12,
        // 7].
        var given = _slots.Select(slot => slot.Chosen?.itemIndex ?? 0).Where(index => index > 0).ToList();
        _slots.ForEach(slot => slot.Given = given);
        _rows.Show(_slots, stay: true);
    }

    private void OnCGL(int number)
    {
        _boosters = number;
        // With okRate 40, a booster rate of 5 and 3 boosters this shows 55. Without addRate the
        // boosters add nothing.
        if (exchangeItemDefine is { } recipe)
            m_Ctrl.txtCg.Text = Text(TextId.ChanceOfSuccess, $"{recipe.okRate + number * (recipe.addRate?.rate ?? 0)}");
    }

    private void OnClickBtnCombin()
    {
        if (exchangeItemDefine is not { } recipe)
            return;
        var (boosters, rid) = (recipe.addRate is { itemId: > 0 } ? _boosters : 0, ShownRid);
        // One entry for each kind below Cost, null where the recipe has no such place or it is
        // empty; null is sent as index 0. Cost must be at least 3, as three entries are read
        // below.
        ItemInfo?[] chosen = [.. Enumerable.Range(0, MakingSlot.Cost).Select(kind => _slots.Find(slot => slot.Kind == kind)?.Chosen)];
        GivenPieces.Give([.. chosen.OfType<ItemInfo>()], rid, () => ClientSendProtocolMsg.SendNewItemForNewHandle(recipe.ID,
            chosen[0]?.itemIndex ?? 0, chosen[1]?.itemIndex ?? 0, chosen[2]?.itemIndex ?? 0, boosters, rid));
    }
}

public class UICaiLiaoHeChengItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl commonItemCtrl;
    public ButtonBase togSelect;
    public Label txtName;
    public Image imgSelect;
}

public class UICaiLiaoHeChengItemScreen : Cell<UICaiLiaoHeChengItemCtrl, ItemMakeForNewDefine>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.togSelect.Clicked, Pick);
        UITool.ShowItemName(m_Ctrl.txtName, Common.m_Configs.GetItemByID(Row.ID));
        // The recipe's ID is also the id of the thing it makes.
        m_Ctrl.commonItemCtrl.Use<UICommonItemScreen>().UpdateItemById(Row.ID, 0, -1);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);
}
