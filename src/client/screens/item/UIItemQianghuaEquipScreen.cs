/*
 * Shows one piece of the bag with its next step, and sends that step to the server. ShowItem is
 * the centre: it drops what belonged to the piece before, then fills gains, price and chances. On
 * the way it leaves onHuoBi, _material, _luck and xinYun behind, which Strengthen reads, so a step
 * can be sent only after a piece has been shown. Strengthen notes the level in _tried, and the
 * answer redraws the piece and opens the result window with the old and the new level.
 */
namespace Client;

public class UIItemQianghuaEquipCtrl : UISubCtrlBase
{
    public Label txtNowQiangHua, txtNextQiangHua, txtXingNum;
    public List<Label> textName = [], txtHuoBi = [], txtGai = [];
    public UIItemEquipPVPCtrl leftItemPVP, leftItemPVE, rightItemPVP, rightItemPVE;
    public ButtonBase AddItem, btnXingYun, btnLuck, btnGoShop, btn;
    public List<Image> imgIcon = [];
    public Image imgXingYun;
    public Node imgAdd, itemTrans, trans, luck, gains;
    public List<Node> imgMax = [];
    public UIItemQianghuaEquipItemCtrl ItemCtrl;
}

/// <summary>Strengthens a piece of the bag by one step: its price, its chances, and what it gives.</summary>
public class UIItemQianghuaEquipScreen : Page<UIItemQianghuaEquipCtrl>
{
    /// <summary>
    /// Four zeros for a side without attributes. The one list is shared by all uses, so it must not
    /// be changed in place.
    /// </summary>
    private static readonly List<long> _nothing = [0, 0, 0, 0];

    /// <summary>
    /// Holds the copied material cell. ShowItem ends it before ShowPrice copies a new one, or cells
    /// would pile up.
    /// </summary>
    private readonly Scope _materials = new();
    /// <summary>
    /// Amounts above zero that the step shown costs. Its Count also tells ShowPrice which label is
    /// next.
    /// </summary>
    private readonly Dictionary<ECurrecyType, int> onHuoBi = [];
    /// <summary>
    /// The bag index of the piece shown; -1 until one is chosen. Strengthen refuses anything below
    /// 1.
    /// </summary>
    private long itemIndex = -1;
    /// <summary>
    /// Whether luck goes with the next step. It is worked out from _wish and the stock, and
    /// OnXinYun turns it off where the step has no luck item.
    /// </summary>
    private bool xinYun;
    private (long Item, long Number)? _material;

    /// <summary>Whether the player wants luck to help; until he says so, it does while there is enough for another step.</summary>
    private bool? _wish;

    /// <summary>
    /// The luck item and amount for the step shown, or null if that step has none.
    /// </summary>
    private itemUpInfo? _luck;
    private int _success, _loss;                                           // percent

    /// <summary>Pieces whose steps haven't been answered yet, and the level that they had.</summary>
    private readonly Dictionary<long, (ItemInfo Item, long Level)> _tried = [];
    /// <summary>
    /// Set once a step is sent and cleared by ShowItem, so a second click before the redraw does
    /// nothing.
    /// </summary>
    private bool _isTrying;

    /// <summary>Of the piece shown, or 0.</summary>
    public long Kind => Shown.itemInfos.GetValueOrDefault(itemIndex)?.itemId ?? 0;

    protected override void Open()
    {
        itemIndex = -1;
        xinYun = false;
        _wish = null;
        _tried.Clear();
        Now.Own(_materials.End);
        // The cell is only a template: ShowPrice copies it and makes the copy visible.
        m_Ctrl.ItemCtrl.SetActiveEx(false);
        ShowNothing();
        Now.On(m_Ctrl.AddItem.Clicked, () => GameUIManager.Instance.OpenUI<UISelectItemMsgBoxScreen>(
            new UISelectItemMsgBoxScreenParameter(UISelectItemType.All, [.. Common.m_Configs.ItemUp.Select(row => row.ID)],
                index =>
                {
                    // Has to precede ShowItem, whose ShowLuck reads _wish; otherwise a wish made
                    // for the last piece would count for this one.
                    AskAgain();
                    ShowItem(index);
                }, 0), true));
        Now.On(m_Ctrl.btnXingYun.Clicked, SwitchLuck);
        Now.On(m_Ctrl.btnGoShop.Clicked, () =>
        {
            if (_luck != null)
                Now.Open<UIStoreScreen>(new MallParam(_luck.needItemId));
        });
        Now.On(m_Ctrl.btnLuck.Clicked, () => UITool.OpenUIItemDetailsScreen(_luck?.needItemId ?? 0, null, EUIItemMode.Look, ShownRid));
        Now.On(m_Ctrl.btn.Clicked, Strengthen);
        Now.AnswerOrRefusal<Item_itemUpAndRand.response>(answer =>
        {
            // Runs for a refusal too, which frees the button again by clearing _isTrying.
            ShowItem(itemIndex);
            // The request tells which piece was meant, as another may be in view by now. Remove
            // stands before the test of isOK, so a refused step is forgotten as well, but only an
            // accepted one opens the result. There answer.success says whether it worked, before
            // is the noted level, and itemUpLevel is read from the item now.
            if (Common.dispatchRequest is Item_itemUpAndRand.request asked && _tried.Remove(asked.itemIndex, out var tried)
                && (answer.isOK, tried) is (true, var (item, before)))
                GameUIManager.Instance.OpenUI<UIItemQianghuaJieGuoScreen>(
                    new UIItemQianghuaJieGuoParameter(answer.success, before, item.itemUpLevel, item.itemId), true);
        });
        // This redraw can come before the answer and clears _isTrying; the entry in _tried then
        // still marks the step as open.
        Now.OnShown(EventManager.OnItemInfo, () => ShowItem(itemIndex));
    }

    private void ShowNothing()
    {
        m_Ctrl.trans.Active = m_Ctrl.gains.Active = false;
        m_Ctrl.btn.SetActiveEx(false);
        m_Ctrl.imgMax.ForEach(mark => mark.Active = false);
        Clear();
    }

    private void Clear()
    {
        m_Ctrl.imgIcon.ForEach(icon => icon.SetActiveEx(false));
        m_Ctrl.textName.ForEach(name => name.Text = "");
        m_Ctrl.txtHuoBi.ForEach(sum => sum.SetActiveEx(false));
        // Doubles as the sign that no piece is shown: Strengthen stops while it is active.
        m_Ctrl.imgAdd.Active = true;
        m_Ctrl.txtNowQiangHua.Text = m_Ctrl.txtNextQiangHua.Text = m_Ctrl.txtXingNum.Text = "";
        m_Ctrl.imgXingYun.SetActiveEx(false);
        // Must be null before OnXinYun, which then switches luck off.
        _luck = null;
        OnXinYun();
        // Comes after OnXinYun, which has just written the percentages of the last piece into
        // these labels.
        m_Ctrl.txtGai.ForEach(chance => chance.Text = "");
        foreach (var block in new[] { m_Ctrl.leftItemPVP, m_Ctrl.leftItemPVE, m_Ctrl.rightItemPVP, m_Ctrl.rightItemPVE })
            block.Use<UIItemEquipPVPScreen>().UpdateScreen(_nothing);
    }

    /// <summary>
    /// Redraws everything for the piece at this bag index. If it is not in the bag, has no item row
    /// or has no steps, the page goes blank, but itemIndex keeps the value.
    /// </summary>
    public void ShowItem(long index)
    {
        (_material, itemIndex) = (null, index);
        _isTrying = false;
        onHuoBi.Clear();
        _materials.End();
        if (DataManager.Instance.GetBagAllItem(ShownRid, ItemStorge.BAG).Values
            .FirstOrDefault(held => held.itemInfo.itemIndex == index)?.itemInfo is not { } item
            || Common.m_Configs.GetItemByID(item.itemId) is not { } row || Common.m_Configs.GetItemUpByID(item.itemId) is not { } steps)
        {
            ShowNothing();
            return;
        }

        // Empties the page first, since it turns imgAdd on and the next line must turn it off.
        Clear();
        (m_Ctrl.imgAdd.Active, m_Ctrl.gains.Active) = (false, true);
        m_Ctrl.textName.ForEach(name => UITool.ShowItemName(name, row));
        foreach (var icon in m_Ctrl.imgIcon)
        {
            icon.Sprite = UITool.GetItemSprite(row.imageId);
            icon.SetActiveEx(true);
        }

        // A piece at +4 looks for the step with upLevel 5. Finding none means the top is reached:
        // both sides show the same level, the imgMax marks appear, and price and button are
        // hidden.
        var step = steps.upNeedInfo.Find(s => s.upLevel == item.itemUpLevel + 1);
        m_Ctrl.txtNowQiangHua.Text = $"+{item.itemUpLevel}";
        m_Ctrl.txtNextQiangHua.Text = $"+{step?.upLevel ?? item.itemUpLevel}";
        ShowGains(item, step);
        m_Ctrl.imgMax.ForEach(mark => mark.Active = step == null);
        m_Ctrl.trans.Active = step != null;
        m_Ctrl.btn.SetActiveEx(step != null);
        if (step != null)
        {
            ShowPrice(step);
            ShowChances(steps, step);
        }
    }

    private void ShowGains(ItemInfo item, itemUpInfo? step)
    {
        // An empty list has to become four zeros, because Zip ends with the shorter list and the
        // right side would come out empty.
        var pvp = item.itemUpPvPAttr.OrEmpty() is { Count: > 0 } held ? held : _nothing;
        var pve = item.itemUpPvEAttr.OrEmpty() is { Count: > 0 } heldToo ? heldToo : _nothing;
        m_Ctrl.leftItemPVP.Use<UIItemEquipPVPScreen>().UpdateScreen(pvp);
        m_Ctrl.leftItemPVE.Use<UIItemEquipPVPScreen>().UpdateScreen(pve);
        // Adds place by place: [10, 0, 5, 0] with gains [2, 1, 0, 0] gives [12, 1, 5, 0]. Without
        // a step the gains are zeros and both sides agree.
        m_Ctrl.rightItemPVP.Use<UIItemEquipPVPScreen>().UpdateScreen([.. pvp.Zip(step?.PvP ?? [0, 0, 0, 0], (has, gains) => has + gains)]);
        m_Ctrl.rightItemPVE.Use<UIItemEquipPVPScreen>().UpdateScreen([.. pve.Zip(step?.PvE ?? [0, 0, 0, 0], (has, gains) => has + gains)]);
    }

    private void ShowPrice(itemUpInfo step)
    {
        if (Common.m_Configs.GetItemByID(step.needItemId) is { } material)
        {
            var cell = _materials.Copy(m_Ctrl.ItemCtrl, m_Ctrl.itemTrans);
            cell.Use<UIItemQianghuaEquipItemScreen>().Updata(material, step.needItemNum);
            _material = (material.ID, step.needItemNum);
            cell.SetActiveEx(true);
        }

        // The order here decides which label a currency gets. Those at zero are skipped without
        // leaving a gap: with denar 0, gold 500 and stone 3, gold takes the first label and stone
        // the second.
        foreach (var (kind, amount) in new[]
        {
            (ECurrecyType.Diamond, step.denar), (ECurrecyType.OnLine, step.gold), (ECurrecyType.Medal, step.lockdenar),
            (ECurrecyType.Stone, step.stone), (ECurrecyType.Active, step.active),
        })
        {
            if (amount <= 0)
                continue;
            // Count is the index of the next free label, so the entry may be added only after
            // this. A currency beyond the last label is still recorded, and Strengthen checks it.
            if (m_Ctrl.txtHuoBi.ElementAtOrDefault(onHuoBi.Count) is { } label)
            {
                label.Text = StringUtil.CurrecyToString(kind, amount, 24) ?? "";
                label.SetActiveEx(true);
            }

            onHuoBi[kind] = amount;
        }
    }

    private void ShowChances(ItemUpDefine steps, itemUpInfo step)
    {
        (_success, _loss) = (step.rate, steps.LossChance(step));
        // Luck counts only with an item and an amount of at least 1, and for this very level.
        _luck = steps.delInfo.Find(loss => loss is { needItemId: >= 1, needItemNum: >= 1 } && loss.upLevel == step.upLevel);
        m_Ctrl.luck.Active = _luck != null;
        if (_luck != null)
            ShowLuck(_luck);
        // After ShowLuck, which settles xinYun, as the percentages depend on it.
        OnXinYun();
    }

    private void ShowLuck(itemUpInfo loss)
    {
        m_Ctrl.imgXingYun.Sprite = UITool.GetItemSprite(Common.m_Configs.GetItemByID(loss.needItemId)?.imageId ?? 0);
        m_Ctrl.imgXingYun.SetActiveEx(true);
        m_Ctrl.txtXingNum.Text = StringUtil.GetItemCountAndNum(loss.needItemId, (int)loss.needItemNum, ShownRid);
        var held = Singleton<ItemLogic>.Instance.GetItemCount(loss.needItemId, ShownRid);
        // With 2 needed: holding 1 is off whatever the wish, holding 2 is on only if the player
        // asked for it, and holding 3 is on unless he declined.
        xinYun = held >= loss.needItemNum && (_wish ?? held > loss.needItemNum);
    }

    private void SwitchLuck()
    {
        if (_luck == null || !CanGive(ShownRid, _luck.needItemId, _luck.needItemNum, TextId.TooFewItems))
            return;

        xinYun = !xinYun;
        // Kept apart from xinYun so that ShowLuck finds the choice again at the next redraw.
        _wish = xinYun;
        OnXinYun();
    }

    /// <summary>Who has called for luck did so for one step; who goes without it goes on without it.</summary>
    private void AskAgain() => _wish = _wish == false ? false : null;

    /// <summary>Success, no change, and the loss of a level, from which luck keeps.</summary>
    private void OnXinYun()
    {
        xinYun &= _luck != null;
        var loss = xinYun ? 0 : _loss;
        // The three add up to 100. Success 60 and loss 15 read 60, 25, 15 without luck and 60, 40,
        // 0 with it: luck moves the loss to "no change" and leaves success alone.
        foreach (var (label, chance) in m_Ctrl.txtGai.Zip([_success, 100 - _success - loss, loss]))
            label.Text = $"{chance}%";
        // The first child is the mark for luck on, the second for luck off.
        m_Ctrl.btnXingYun.Node.Children[0].Active = xinYun;
        m_Ctrl.btnXingYun.Node.Children[1].Active = !xinYun;
    }

    /// <summary>The piece stays in view until the answer to the last step shows it anew. Another step would go without the luck
    /// that was chosen.</summary>
    private void Strengthen()
    {
        if (itemIndex < 1 || m_Ctrl.imgAdd.Active || _isTrying)
            return;
        // Waiting matters only for a piece whose last step is unanswered; others go on to the
        // checks of currency and material.
        if (_tried.ContainsKey(itemIndex) && !IsFine(WhyWait(ShownRid, nameof(Item_itemUpAndRand))))
            return;
        if (!Affords(ShownRid, [.. onHuoBi.Select(sum => (sum.Key, sum.Value))]))
            return;
        if (_material is var (needed, number) && !CanGive(ShownRid, needed, number, TextId.MaterialsLacking))
            return;
        // The level is saved as a number because the answer reads itemUpLevel from this same
        // object again, when it may have changed.
        if (Shown.itemInfos.TryGetValue(itemIndex, out var item))
            _tried[itemIndex] = (item, item.itemUpLevel);
        ClientSendProtocolMsg.sendItemUpAndRand(1, itemIndex, xinYun ? "1" : "0", ShownRid);
        // A wish for luck lapses here to null, a refusal stays. What was just sent is not touched
        // by it.
        AskAgain();
        _isTrying = true;
    }
}

public class UIItemQianghuaEquipItemCtrl : UISubCtrlBase { public Image icon; public Label txtNum; public ButtonBase btn; }

public class UIItemQianghuaEquipItemScreen : Sub<UIItemQianghuaEquipItemCtrl>
{
    /// <summary>
    /// ShowPrice calls this for a freshly copied cell. A click opens the details by kind, with null
    /// for the ItemInfo, since no particular stack is meant.
    /// </summary>
    public void Updata(ItemDefine item, long num)
    {
        m_Ctrl.icon.Sprite = UITool.GetItemSprite(item.imageId);
        m_Ctrl.txtNum.Text = StringUtil.GetItemCountAndNum(item.ID, (int)num, ShownRid);
        Now.On(m_Ctrl.btn.Clicked, () => UITool.OpenUIItemDetailsScreen(item.ID, null, EUIItemMode.Look, ShownRid));
    }
}
