/*
 * Shows the materials of a recipe and takes in the player's choices. A MakingSlot holds the state
 * of one place, and its cell draws it as a cost if Price is set, else as a choice. A click on a
 * choice opens a list, whose answer comes back through Put, is stored in the slot and is broadcast
 * by OnFangRuCaiLiao. The things that raise the chance have their own screen, which keeps a number
 * and reports changes by OnCGL.
 */
namespace Client;

/// <summary>A place for a thing that the player chooses out of a list (kinds 0 to 2), or a fixed cost.</summary>
public sealed class MakingSlot(int kind, List<itemMakeForNewInfo> fitting, itemMakeForNewInfo? cost)
{
    /// <summary>
    /// The kind after the three that can be chosen. The cell itself tells a cost by Price, not by
    /// this value.
    /// </summary>
    public const int Cost = 3;

    public readonly int Kind = kind;
    public readonly List<itemMakeForNewInfo> Fitting = fitting;
    public readonly itemMakeForNewInfo? Price = cost;
    /// <summary>
    /// Null while the place is empty.
    /// </summary>
    public ItemInfo? Chosen;

    /// <summary>Indexes of what lies in all places: it doesn't pay costs.</summary>
    public List<long> Given = [];
}

public class UICaiLiaoHeChengPetItemCtrl : UISubCtrlBase
{
    public Image imgIcon;
    public Label txtNum;
    [Optional] public Label? txtName;
    public ButtonBase btn;
}

public class UICaiLiaoHeChengPetItemScreen : Cell<UICaiLiaoHeChengPetItemCtrl, MakingSlot>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, OnClick);
        if (Row.Price is { } cost)
            ShowCost(cost);
        else
        {
            // An empty place is drawn by its kind, which indexes the three letters and so must be
            // 0 to 2: kind 1 gives hc_type_B and the second of the texts from MainMaterials on.
            m_Ctrl.imgIcon.Sprite = Row.Chosen == null ? UITool.FromAtlas("uispr_uinpcmanorlog", $"hc_type_{"ABC"[Row.Kind]}")
                : UITool.GetItemSprite(Common.m_Configs.GetItemByID(Row.Chosen.itemId)!.imageId);
            Write(Row.Chosen == null ? "0/1" : "1/1", Row.Chosen != null,
                Row.Chosen == null ? Text(TextId.MainMaterials + Row.Kind) : DataManager.Instance.GetItemNameById(Row.Chosen.itemId));
        }
    }

    private void ShowCost(itemMakeForNewInfo cost)
    {
        // An id below 1 marks a cost in currency, whose type and amount stand in fields of their
        // own.
        if (cost.itemId < 1)
        {
            var kind = (ECurrecyType)cost.currencyType;
            m_Ctrl.imgIcon.Sprite = UITool.GetCurrencyImage(cost.currencyType);
            Write($"{cost.currencyValue}", DataManager.Instance.GetCurrency(kind, cost.currencyValue, ShownRid),
                StringUtil.CurrecyToName(kind) ?? "");
            return;
        }

        m_Ctrl.imgIcon.Sprite = UITool.GetItemSprite(Common.m_Configs.GetItemByID(cost.itemId)?.imageId ?? 0);
        // Given must be up to date before the cell is filled, because the count leaves out what
        // lies in the places.
        Write(StringUtil.GetItemCountAndNum(cost.itemId, cost.itemNum, ShownRid, Row.Given), true,
            DataManager.Instance.GetItemNameById(cost.itemId));
    }

    private void Write(string number, bool isEnough, string name)
    {
        (m_Ctrl.txtNum.Text, m_Ctrl.txtNum.Color) = (number, isEnough ? ColorConst.Enough : ColorConst.Short);
        if (m_Ctrl.txtName != null)
            m_Ctrl.txtName.Text = name;
    }

    private void OnClick()
    {
        if (Row.Price is { } cost)
            UITool.OpenUIItemDetailsScreen(cost.itemId, null, EUIItemMode.Look, ShownRid);
        else
        {
            // The list offers the kinds that the recipe names and returns the index of an item,
            // not the item, to Put.
            GameUIManager.Instance.OpenUI<UISelectItemMsgBoxScreen>(
                new UISelectItemMsgBoxScreenParameter(UISelectItemType.All, [.. Row.Fitting.Select(fitting => (long)fitting.itemId)],
                    Put, 0)
                { WhyNot = item => WhyNot((ItemInfo)item) }, true);
        }
    }

    /// <summary>
    /// If no entry of the recipe has this kind, there is nothing to lack, and only the general
    /// reasons of the role's belongings are asked.
    /// </summary>
    private string? WhyNot(ItemInfo item) => WhyNot(Shown, item, Row.Fitting.Find(fitting => fitting.itemId == item.itemId)
        ?.Lacking(item.hpMaxFix, item.physicalAttackFix, item.physicalDefenseFix, item.agileFix));

    /// <summary>Why a role can't give a piece for a recipe, which may ask for more than it has in it.</summary>
    public static string? WhyNot(Role role, ItemInfo item, (int Value, int Least)? lacking) =>
        lacking is var (value, least) ? LanguageUtil.InBothScripts(TextId.AttackMustReach + value, least)
            : Told(role.Belongings.WhyNot(item, Aim.Use));

    private void Put(int index)
    {
        // The item may have gone while the list was open; then the earlier choice stays and nobody
        // is told.
        if (!Shown.itemInfos.TryGetValue(index, out var item))
            return;
        Row.Chosen = item;
        // The cell sends itself along, so that listeners can tell which place was filled.
        EventManager.OnFangRuCaiLiao.BroadcastMessage(this);
    }
}

public class UICaiLiaoHeChengCGCtrl : UISubCtrlBase { public Image imgIcon, imgAdd; public Label txtNum; public ButtonBase btn; }

/// <summary>Things that raise the chance.</summary>
public class UICaiLiaoHeChengCGScreen : Sub<UICaiLiaoHeChengCGCtrl>
{
    private int _number;

    public void Updata(itemMakeForNewInfo itemMake, int chance)
    {
        // Updata can run again for another recipe. Ending the scope first drops the earlier
        // handlers, which would otherwise still act for the old material.
        Now.End();
        // Goes back to 0 without a broadcast, so the caller has to start its own count at 0 too.
        Show(0);
        m_Ctrl.imgIcon.Sprite = UITool.GetItemSprite(Common.m_Configs.GetItemByID(itemMake.itemId)?.imageId ?? 0);
        // The parameter is built at the click, so the window opens with the number as it is then.
        Now.Opens<UICaiLiaoFangRuScreen>(m_Ctrl.btn, () => new UICaiLiaoFangRuScreenParameter(chance, itemMake, _number, Put));
        Now.OnOwned(() =>
        {
            // If fewer are left than were added, the number falls to what is held, and listeners
            // hear of it: 5 added and 3 left gives 3.
            if (Singleton<ItemLogic>.Instance.GetItemCount(itemMake.itemId, ShownRid) is var held && held < _number)
                Put((int)held);
        });
    }

    private void Put(int number)
    {
        Show(number);
        EventManager.OnCGL.BroadcastMessage(number);
    }

    private void Show(int number)
    {
        _number = number;
        m_Ctrl.txtNum.Text = $"{number}";
        m_Ctrl.imgAdd.SetActiveEx(number == 0);
    }
}
