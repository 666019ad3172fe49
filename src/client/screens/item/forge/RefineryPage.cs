/*
 * Lets the player forge one piece of equipment from two others, with luck stones to raise the
 * chance. A recipe arrives through OnItemCombinSelect, and Show stores it, lists its costs and
 * empties the places. Equipment and stones then come in from selection screens or OnPutIn, and
 * each change ends in ShowPlaces, which redraws and broadcasts OnClickRefineryItem, upon which
 * ShowChance rewrites the percentage. Refine sends the request and NewItemMake handles the answer.
 * Until a recipe is there the buttons stay hidden, because much of the code relies on
 * newItemMakeDefine being set.
 */
namespace Client;

public class UIItemCombinRightItemRefineryCtrl : UISubCtrlBase
{
    public UIItemCombinRightItemRefineryItemCtrl itemCtrl1, itemCtrl2, itemCtrl3;
    public Node obj, Layout;
    public ButtonBase btnManual, btnPutIn, btnSynthesis;
    public Label success, Currency;
}

/// <summary>Makes a new piece of equipment out of two, with stones for luck.</summary>
public class UIItemCombinRightItemRefineryScreen : Page<UIItemCombinRightItemRefineryCtrl>
{
    /// <summary>
    /// Holds the cost lines of the recipe shown. It is ended apart from the page, since another
    /// recipe can be picked while the page stays open.
    /// </summary>
    private readonly Scope _costs = new();
    private NewItemMakeDefine? newItemMakeDefine;
    /// <summary>
    /// Index 0 is place 1 and index 1 is place 2; null is an empty place. Events and selection
    /// screens count places from 1.
    /// </summary>
    private readonly ItemInfo?[] _equipment = new ItemInfo?[2];
    private int _stones;
    /// <summary>
    /// The chance as it read when the request was sent, so that it can be shown again beside the
    /// result after the places are emptied.
    /// </summary>
    private string _chanceTaken = "0%";

    protected override void Open()
    {
        newItemMakeDefine = null;
        Now.Own(_costs.End);
        // Currency serves as the pattern that Show copies for each cost, so it is itself kept out
        // of sight.
        m_Ctrl.Currency.SetActiveEx(false);
        Iinitialize();
        Now.On(EventManager.OnItemCombinSelect, (id, mode) =>
        {
            if (mode == EUIItemCombinMode.Refining)
                Show(Common.m_Configs.GetNewItemMakeByID((int)id));
        });
        Now.On(EventManager.OnClickRefineryItem, ShowChance);
        Now.On(EventManager.OnSelectItemInfo, (one, place) =>
        {
            // The event can carry other things and places, so whatever isn't equipment for place 1
            // or 2 is passed over, as is all that comes before a recipe is chosen.
            if (one is ItemInfo item && place is 1 or 2 && newItemMakeDefine != null)
                Put(item, place);
        });
        Now.On(m_Ctrl.itemCtrl1.btn.Clicked, () => Choose(1));
        Now.On(m_Ctrl.itemCtrl2.btn.Clicked, () => Choose(2));
        Now.On(m_Ctrl.itemCtrl3.btn.Clicked, ChooseStones);
        Now.Opens<UIRefineryManualScreen>(m_Ctrl.btnManual, () => new UIRefineryManualScreenParameter(newItemMakeDefine!));
        Now.On(m_Ctrl.btnPutIn.Clicked, OnPutIn);
        Now.On(m_Ctrl.btnSynthesis.Clicked, Refine);
        Now.OnOwned(TakeOutWhatIsGone);
        Now.Answer<Other_NewItemMake.response>(NewItemMake);
    }

    /// <summary>Closed places until a recipe is chosen.</summary>
    private void Iinitialize()
    {
        m_Ctrl.obj.Active = false;
        m_Ctrl.success.Text = "0%";
        foreach (var button in new[] { m_Ctrl.btnManual, m_Ctrl.btnPutIn, m_Ctrl.btnSynthesis })
            button.SetActiveEx(false);
        foreach (var place in new[] { m_Ctrl.itemCtrl1, m_Ctrl.itemCtrl2, m_Ctrl.itemCtrl3 })
        {
            place.gameLock.Active = true;
            place.bg.Active = false;
        }
    }

    private void Show(NewItemMakeDefine? recipe)
    {
        if (recipe == null)
            return;
        newItemMakeDefine = recipe;
        // Ends the lines of the recipe before, so that the costs of two recipes don't stand
        // together in the layout.
        _costs.End();
        _costs.Copies(m_Ctrl.Currency, m_Ctrl.Layout, recipe.needInfo, (line, cost) =>
            line.Text = StringUtil.CurrecyToString((ECurrecyType)cost.currencyType, cost.currencyValue, 35) ?? "");

        m_Ctrl.obj.Active = true;
        foreach (var button in new[] { m_Ctrl.btnManual, m_Ctrl.btnPutIn, m_Ctrl.btnSynthesis })
            button.SetActiveEx(true);
        // Equipment and stones were picked for the former recipe, so all of it is dropped. This
        // also draws the places, which takes off the locks set by Iinitialize.
        UpdateRightPanel();
    }

    private void UpdateRightPanel()
    {
        _equipment[0] = null;
        _equipment[1] = null;
        _stones = 0;
        ShowPlaces();
    }

    private void ShowPlaces()
    {
        // The limit depends on the second piece, so it can be applied only once that is there. If
        // 8 stones were chosen and the piece put in allows 5, 5 remain; taking the piece out
        // doesn't bring back the other 3.
        if (_equipment[1] is { } second)
            _stones = Math.Min(_stones, newItemMakeDefine!.MostStones(second.itemId));
        foreach (var (place, item) in new[] { m_Ctrl.itemCtrl1, m_Ctrl.itemCtrl2 }.Zip(_equipment))
            place.Show(item == null ? null : UITool.GetItemSprite(Common.m_Configs.GetItemByID(item.itemId)!.imageId));

        // The luck stone of a recipe may be an item, a pet or nothing. The item id is tried first,
        // and with neither the place shows its empty look.
        var luck = newItemMakeDefine!.luckStone;
        m_Ctrl.itemCtrl3.Show(luck switch
        {
            { itemId: >= 1 } => UITool.GetItemSprite(Common.m_Configs.GetItemByID(luck.itemId)?.imageId ?? 0),
            { petId: >= 1 } => UITool.GetHeadSprite(Common.m_Configs.GetMonsterByID(luck.petId)?.imageId ?? 0),
            _ => null,
        });
        if (m_Ctrl.itemCtrl3.symbol != null)
            m_Ctrl.itemCtrl3.symbol.Text = $"{_stones}";
        // ShowChance listens to this, so the percentage is rewritten within each call. A caller
        // that wants another text there must set it afterwards.
        EventManager.OnClickRefineryItem.BroadcastMessage();
    }

    /// <summary>
    /// Both places must be filled, but the kind of the second piece and the number of stones alone
    /// decide the figure.
    /// </summary>
    private void ShowChance() =>
        m_Ctrl.success.Text = _equipment is [not null, { } second] ? $"{newItemMakeDefine!.Chance(second.itemId, _stones)}%" : "0%";

    /// <summary>
    /// Place 1 takes the kinds of aList, place 2 those of all three lists. A kind may occur in more
    /// than one list, which is why Held makes them distinct.
    /// </summary>
    private List<long> ListOf(int place) =>
        newItemMakeDefine is not { } recipe ? [] : place == 1 ? recipe.aList : [.. recipe.aList, .. recipe.bList, .. recipe.cList];

    private void Choose(int place)
    {
        // The index from the end points at the other place: place 1 gives ^1, which is index 1,
        // and place 2 gives ^2, which is index 0. So isPlaced is true for a piece that already
        // lies in the other place.
        if (newItemMakeDefine != null)
            GameUIManager.Instance.OpenUI<UIRefinerySelecterScreen>(new UIRefinerySelecterScreenParam(EUISameItemSelecterScreenMode.Equip,
                ListOf(place), place, Shown)
            { WhyNot = one => WhyNot((ItemInfo)one), isPlaced = item => _equipment[^place] == item }, true);
    }

    private void ChooseStones()
    {
        if (newItemMakeDefine == null)
            return;
        var kind = newItemMakeDefine.luckStone?.itemId ?? 0;
        // Without a single pile there is no number to ask for, so the player is told the reason
        // instead. The details of the stone open only if the reason is that there are none, not if
        // something else forbids their use.
        var stones = Shown.Belongings.PilesOf(kind, Aim.Use);
        if (stones.Count == 0)
        {
            var lack = ItemLogic.WhyNot(kind, 1, TextId.NoLuckyStone, ShownRid);
            Tip(lack);
            if (lack == TextId.NoLuckyStone)
                UITool.OpenUIItemDetailsScreen(kind, null, EUIItemMode.Look, ShownRid);      // says who sells it
        }
        else
            GameUIManager.Instance.OpenUI<UITradingInputScreen>(new UITradingInputScreenParam(stones, OnClickInputOk, false), true);
    }

    private void OnClickInputOk(int number)
    {
        _stones = number;
        // Redrawing also cuts the number down to what the second piece allows.
        ShowPlaces();
    }

    /// <summary>
    /// The least upgraded pieces come first, so that OnPutIn, which takes the first that fits,
    /// spends those before better ones.
    /// </summary>
    private List<ItemInfo> Held(List<long> kinds) =>
        [.. kinds.Distinct().SelectMany(id => NetDataManager.Instance.GetBagItemsByItemId(id, ShownRid)).OrderBy(item => item.itemUpLevel)];

    /// <summary>
    /// Null means that the piece meets the demands of the recipe; otherwise the pair tells what it
    /// has and the least it needs.
    /// </summary>
    private (int Value, int Least)? Lacking(ItemInfo item) =>
        newItemMakeDefine!.Lacking(item.itemId, item.physicalAttackFix, item.physicalDefenseFix, item.agileFix,
            item.hpMaxFix, item.inslayNum);

    private string? WhyNot(ItemInfo item) => UICaiLiaoHeChengPetItemScreen.WhyNot(Shown, item, Lacking(item));

    /// <summary>One thing lies in one place only.</summary>
    private void Put(ItemInfo item, int place)
    {
        if (!IsFine(WhyNot(item)))
            return;
        // If the piece lay in the other place it is moved, not doubled. With X in place 1 and
        // Put(X, 2), index 0 becomes null and index 1 becomes X.
        for (var i = 0; i < _equipment.Length; i++)
            _equipment[i] = i == place - 1 ? item : _equipment[i] == item ? null : _equipment[i];
        ShowPlaces();
    }

    /// <summary>With the stones that were to go with it.</summary>
    private void TakeOutWhatIsGone()
    {
        // A piece counts as gone if the role no longer holds it or if it has left the bag for
        // another storage.
        var gone = Array.FindAll(_equipment,
            item => item != null && !(Shown.Holds(item) && item.itemStorge == (long)ItemStorge.BAG));
        // One missing piece sets the stones to 0. Otherwise they shrink to what is still owned: 6
        // chosen and 4 left gives 4.
        var stones = gone.Length > 0 ? 0
            : (int)Math.Min(_stones, Shown.Belongings.CountOf(newItemMakeDefine?.luckStone?.itemId ?? 0, Aim.Use));
        // If nothing has changed there is no redraw. With empty places and no stones the method
        // ends here too, before ShowPlaces, which needs a recipe.
        if (gone.Length == 0 && stones == _stones)
            return;
        for (var i = 0; i < _equipment.Length; i++)
            _equipment[i] = gone.Contains(_equipment[i]) ? null : _equipment[i];
        _stones = stones;
        ShowPlaces();
    }

    private void OnPutIn()
    {
        if (newItemMakeDefine == null)
            return;
        // Starts from empty places, so pieces and stones chosen by hand are dropped as well.
        UpdateRightPanel();
        for (var place = 1; place <= _equipment.Length; place++)
        {
            // Locked pieces and those below the demands are skipped, and place 2 skips what has
            // just gone into place 1. Put checks the piece once more and may still refuse it, in
            // which case the place stays empty.
            if (Held(ListOf(place)).Find(item => item != _equipment[0] && !item.itemLock && Lacking(item) == null) is { } fitting)
                Put(fitting, place);
        }

        if (_equipment is [null, null])
            Tip(TextId.NothingFits);
    }

    private void Refine()
    {
        var price = newItemMakeDefine!.needInfo.Select(cost => ((ECurrecyType)cost.currencyType, (long)cost.currencyValue));
        if (_equipment is not [{ } first, { } second])
            Tip(TextId.PutMaterialsInFirst);
        else if (Affords(ShownRid, [.. price]))
        {
            // Taken at the click, so that the request carries this recipe and these stones even if
            // the page changes before the callback runs.
            var (recipe, stones, rid) = (newItemMakeDefine.ID, _stones, ShownRid);
            GivenPieces.Give([first, second], rid, () =>
            {
                _chanceTaken = m_Ctrl.success.Text;
                ClientSendProtocolMsg.SendNewItemMake(recipe, first.itemIndex, second.itemIndex, stones, rid);
            });
        }
    }

    private void NewItemMake(Other_NewItemMake.response answer)
    {
        GameUIManager.Instance.OpenUI<UIItemCombinEffectScreen>(new UIItemCombinEffectScreenParameter(answer.success,
            answer.success ? (int)answer.targetId : -1), true);
        // What has been put in since stays.
        if (newItemMakeDefine != null && Common.IsAnswerTo<Other_NewItemMake.request>(asked => asked.targetId == newItemMakeDefine.ID
            && Array.TrueForAll(_equipment,
                item => item == null || item.itemIndex == asked.itemIndexA || item.itemIndex == asked.itemIndexB)))
        {
            // Reached only if the answer belongs to the recipe shown and each piece now placed was
            // part of the request. If 4 and 7 were sent and 4 and 9 lie there now, nothing is
            // emptied here.
            UpdateRightPanel();
            // Must follow UpdateRightPanel, which has just set the text to 0% by way of
            // ShowChance.
            m_Ctrl.success.Text = _chanceTaken;
        }
    }
}

public class UIItemCombinRightItemRefineryItemCtrl : UISubCtrlBase
{
    public Node gameLock, bg;
    public Image icon;
    [Optional] public Image? add;
    [Optional] public Label? symbol;
    public ButtonBase btn;

    /// <summary>
    /// Opens the place in either case; null gives an open but empty place with the add sign instead
    /// of a picture.
    /// </summary>
    internal void Show(Sprite? held)
    {
        (gameLock.Active, bg.Active) = (false, true);
        icon.Sprite = held;
        icon.SetActiveEx(held != null);
        add.SetActiveEx(held == null);
    }
}
