/*
 * Lets the player tick stones in the bag and feed them to a pet in one request. The screen owns
 * the list of ticked stones and hands that same list, with its Tick method, to each row, so rows
 * and totals read one state. A click on a row runs Tick, which checks the limits and rewrites the
 * totals, and then the row redraws its own mark. When belongings change, the list of stones is
 * rebuilt and ticks on vanished stones are dropped.
 */
namespace Client;

public record UINourishScreenParameter(int itemId, PetInfo petInfo, int type, Role role) : RoleParameter(role);

public class UINourishCtrl : UICtrlBase
{
    public ButtonBase btnNourish;
    public Label txtName;
    public List<Label> txtPro = [];
    public ReuseLayout reuseLayout;
    public Node none;
}

/// <summary>Feeds stones of one kind to a pet, up to what it can take.</summary>
public class UINourishScreen() : Screen<UINourishCtrl, UINourishScreenParameter>(UIConst.UINourish, "uispr_uinourish")
{
    /// <summary>
    /// Rows hold a reference to this very list, so it is cleared and edited in place and must not
    /// be replaced by a new one.
    /// </summary>
    private readonly List<ItemInfo> _ticked = [];                          // in the order in which they were ticked
    private Rows<NourishStone> _stones;

    protected override void Open()
    {
        Now.On(m_Ctrl.btnNourish.Clicked, OnNourish);
        if (m_Param is not { } shown)
            return;
        _ticked.Clear();
        m_Ctrl.txtName.Text = DataManager.Instance.GetItemNameById(shown.itemId);
        _stones = new(Now, m_Ctrl.reuseLayout, typeof(UINourishItemScreen), stone => stone.Item.itemIndex);
        Now.OnOwned(ShowStones);
        ShowStones();
    }

    private void ShowStones()
    {
        var own = SpiritStones.ValueOf(m_Param!.type);
        // The value that this type raises decides the order, and the sum of the values breaks
        // ties. With a negative position there is no such value: the first key is 0 for each stone
        // and only the sum counts.
        var stones = SpiritStones.InBag(m_Param.itemId, ShownRid).OrderByDescending(stone => own < 0 ? 0 : SpiritStones.In(stone)[own])
            .ThenByDescending(stone => SpiritStones.In(stone).Sum()).ToList();
        // Ticks on stones that have left the bag go first, so that neither the totals nor the next
        // request includes them.
        _ticked.RemoveAll(stone => !stones.Contains(stone));
        m_Ctrl.none.SetActiveEx(stones.Count == 0);
        m_Ctrl.btnNourish.Interactable = stones.Count > 0;
        _stones.Show([.. stones.Select(stone => new NourishStone(stone, _ticked, Tick))], stay: true);
        SetMMPro();
    }

    /// <summary>
    /// Adds up each of the four values over the ticked stones, and gives four zeros when nothing is
    /// ticked. It is worked out anew at each reading, which is why SetMMPro keeps it in a local.
    /// </summary>
    private long[] Added => [.. Enumerable.Range(0, 4).Select(i => _ticked.Sum(stone => SpiritStones.In(stone)[i]))];

    /// <summary>The last stone may lead beyond the most, but none may follow.</summary>
    private void Tick(ItemInfo stone)
    {
        var own = SpiritStones.ValueOf(m_Param!.type);
        // Remove is also the test: it succeeds when the stone was ticked, so a second click
        // unticks it without passing the checks below.
        if (!_ticked.Remove(stone))
        {
            // Compares the sum before this stone is added. If the most were 100, a level of 90
            // with 8 ticked would still let in a stone of 5, and the resulting 103 would stop the
            // next one.
            if (own >= 0 && SpiritStones.Levels(m_Param.petInfo)[own] + Added[own] >= SpiritStones.Most)
                Tip(TextId.ValueIsHighest);
            else if (Shown.Belongings.WhyNot(stone, Aim.Use) is not 0 and var fault)
                Tip(fault);
            else
                _ticked.Add(stone);
        }

        SetMMPro();
    }

    private void SetMMPro()
    {
        var (levels, added) = (SpiritStones.Levels(m_Param!.petInfo), Added);
        for (var i = 0; i < m_Ctrl.txtPro.Count; i++)
        {
            // A stone can also lower a value. A loss brings its own minus sign, while a gain needs
            // the plus written out: level 20 with 5 added begins "20(+5)".
            var change = added[i] switch
            {
                0 => "",
                > 0 and var more => $"(<color=#6bff2a>+{more}</color>)",
                var less => $"(<color=#ff0800>{less}</color>)",
            };
            m_Ctrl.txtPro[i].Text = $"{levels[i]}{change}/{SpiritStones.Most}";
        }
    }

    private void OnNourish()
    {
        // The ticks are not cleared on sending; ShowStones drops the used stones once they are
        // gone from the bag.
        if (_ticked.Count > 0)
            ClientSendProtocolMsg.SendeatMMItem([.. _ticked.Select(stone =>
                new Other_eatMMItem.request.mmitemIndex { itemIndex = stone.itemIndex })],
                    m_Param!.petInfo.petIndex, m_Param.type, ShownRid);
        else
            Tip(TextId.ChooseItemFirst);
    }
}

/// <summary>A stone in the list, and those that are ticked.</summary>
public sealed record NourishStone(ItemInfo Item, List<ItemInfo> Ticked, Action<ItemInfo> Tick);

public class UINourishItemCtrl : UISubCtrlBase { public Image icon, select, gou; public List<Label> pro = []; public ButtonBase btn; }

public class UINourishItemScreen : Cell<UINourishItemCtrl, NourishStone>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            var item = Row.Item;
            Row.Tick(item);
            // Tick may have refused the stone, so both the mark and the broadcast read the list
            // again instead of assuming that the click took effect.
            SetSelect();
            EventManager.OnClickMM.BroadcastMessage(new(item.itemId, item.itemIndex, item), Row.Ticked.Contains(item), this);
        });
        m_Ctrl.icon.Sprite = UITool.GetItemSprite(Common.m_Configs.GetItemByID(Row.Item.itemId)?.imageId ?? 0);
        var values = SpiritStones.In(Row.Item);
        for (var i = 0; i < m_Ctrl.pro.Count; i++)
            m_Ctrl.pro[i].Text = $"<color=#{(values[i] > 0 ? "6bff2a" : values[i] == 0 ? "ffffff" : "ff0000")}>{values[i]}</color>";
        SetSelect();
    }

    private void SetSelect()
    {
        var isTicked = Row.Ticked.Contains(Row.Item);
        m_Ctrl.select.SetActiveEx(isTicked);
        m_Ctrl.gou.SetActiveEx(isTicked);
    }
}
