/*
 * Lets the player trade gems for stones one for one, in a row of cells that each hold a number.
 * Gems, stones, cells and numbers are matched by position alone, so the lists must keep the same
 * order. A change in a cell goes through OnChange to the screen's Fitting, which weighs it
 * together with the numbers of the other cells, and only a number that fits is stored in num.
 * OnExchange reads those stored numbers, checks the gems and sends one request; its answer closes
 * the screen.
 */
namespace Client;

public class UISwapSpiritStoneCtrl : UICtrlBase
{
    public List<Label> gemNum = [];
    public List<UISwapSpiritStoneItemCtrl> stoneItemCtrls = [];
    public ButtonBase btnExchange;
}

/// <summary>Exchanges the gems of the four elements for the stones that pets eat.</summary>
public class UISwapSpiritStoneScreen() : Screen<UISwapSpiritStoneCtrl>(UIConst.UISwapSpiritStone, "uispr_uiswapspiritstone")
{
    private List<UISwapSpiritStoneItemScreen> stoneItemScreens = [];

    protected override void Open()
    {
        Now.On(m_Ctrl.btnExchange.Clicked, OnExchange);
        Now.Done<Other_ExChangeMMItem.request, Other_ExChangeMMItem.response>(_ => true, _ => CloseSelf());
        stoneItemScreens = [.. m_Ctrl.stoneItemCtrls.Select(cell => cell.Use<UISwapSpiritStoneItemScreen>())];
        for (var i = 0; i < stoneItemScreens.Count; i++)
            stoneItemScreens[i].Updata(SpiritStones.Stones[i], Fitting);
        // Needs the cells made above, since it also sets the maximum of each. It runs again when
        // the belongings change.
        ShowGems();
        Now.OnOwned(ShowGems);
        Now.Keeps<List<int>>(UIConst.UISwapSpiritStone, () => stoneItemScreens.ConvertAll(cell => cell.num),
            left => left.Zip(m_Ctrl.stoneItemCtrls).ToList().ForEach(row => row.Second.valueAdd.Num = row.First));
    }

    private void ShowGems()
    {
        foreach (var (i, gem) in SpiritStones.Gems.Index())
        {
            var held = (int)SpiritStones.InBag(gem, ShownRid).Sum(pile => pile.overlay);
            m_Ctrl.gemNum[i].Text = $"<color=#{(held > 0 ? "6bff2a" : "ffffff")}>{held}</color>";
            stoneItemScreens[i].Limit(held);
        }
    }

    /// <summary>Each stone takes a place in the bag, and a pile of gems that is used up leaves one.</summary>
    private int Fitting(UISwapSpiritStoneItemScreen cell, int wanted)
    {
        // Counts down until the whole choice fits, with the other cells as they stand. If 5 are
        // wanted and there is room for 3, it tries 5, 4 and 3 and returns 3; 0 is returned
        // untested.
        while (wanted > 0 && !Fits([.. stoneItemScreens.Select(each => each == cell ? wanted : each.num)]))
            wanted--;
        return wanted;
    }

    private bool Fits(int[] numbers)
    {
        // Holds the gems that would be handed over, so that HasRoom can count the places they
        // free. The same number serves for gem and stone.
        var given = new Dictionary<ItemInfo, long>();
        Shown.Belongings.Gather(numbers.Index().Where(chosen => chosen.Item > 0)
            .Select(chosen => new requireInfo { itemId = SpiritStones.Gems[chosen.Index], itemNum = chosen.Item }), given);
        return Shown.Belongings.HasRoom(SpiritStones.Stones.Zip(numbers, (stone, number) => ((long)stone, (long)number)), given);
    }

    private void OnExchange()
    {
        var numbers = stoneItemScreens.Select(cell => cell.num).ToList();
        if (numbers.TrueForAll(number => number <= 0))
        {
            // With nothing chosen, one gem is tested in place of all: the first kind that is in
            // the bag, else the first of the list. The hint to enter a number appears only if one
            // such gem can be given.
            var gem = SpiritStones.Gems.FirstOrDefault(gem => SpiritStones.InBag(gem, ShownRid).Any(), SpiritStones.Gems[0]);
            if (CanGive(ShownRid, gem, 1))
                Tip(TextId.EnterNumber);
            return;
        }

        if (SpiritStones.Gems.Zip(numbers).All(gem => CanGive(ShownRid, gem.First, gem.Second)))
            ClientSendProtocolMsg.SendExChangeMMItem(numbers[0], numbers[1], numbers[2], numbers[3], ShownRid);
    }
}

public class UISwapSpiritStoneItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl itemCtrl;
    public ValueAddSub valueAdd;
    public Label txtNum;
}

public class UISwapSpiritStoneItemScreen : Sub<UISwapSpiritStoneItemCtrl>
{
    /// <summary>
    /// Takes the cell and the number wanted, and returns the number that the bag allows.
    /// </summary>
    private Func<UISwapSpiritStoneItemScreen, int, int> _fitting;

    public int num { get; private set; }

    public void Updata(int id, Func<UISwapSpiritStoneItemScreen, int, int> fitting)
    {
        // Drops the handler of an earlier call. The new one is added last, after the control is
        // back at 0.
        Now.End();
        (num, _fitting) = (0, fitting);
        m_Ctrl.txtNum.Text = "0";
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(id, 0, -1);
        m_Ctrl.valueAdd.minNum = 0;
        m_Ctrl.valueAdd.Num = 0;
        Now.On(m_Ctrl.valueAdd.onValueChange, OnChange);
    }

    public void Limit(int gems)
    {
        m_Ctrl.valueAdd.MAX = gems;
        // Only ever lowers the choice: 5 chosen with 3 gems left becomes 3, while 2 stays 2.
        m_Ctrl.valueAdd.Num = Math.Min(m_Ctrl.valueAdd.Num, gems);
    }

    private void OnChange(int value)
    {
        // The pattern with var matches any result and merely names it. A number that is too high
        // is put back in the control and not stored, as Fits reads num of the other cells.
        if (_fitting(this, value) is var room && value > room)
        {
            Tip(TextId.BagRoomFor, room);
            m_Ctrl.valueAdd.Num = room;
            return;
        }

        num = value;
        m_Ctrl.txtNum.Text = $"{num}";
    }
}
