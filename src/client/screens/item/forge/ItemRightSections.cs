/*
 * Fills the single sections of an item's page: element, values, gem holes, skills, set pieces, set
 * bonus, pets and description. A section's Updata may be called again for another item, so those
 * that create copies or cells end their scope first. Whether a section is visible is left to the
 * caller, which can ask HasData about the values. The two sections on sets share the List method.
 */
namespace Client;

// The sections of an item's page. Other windows use them too.
public class ItemRightInfoPropertyCtrl : UISubCtrlBase { public Label property; }

public class ItemRightInfoPropertyScreen : Sub<ItemRightInfoPropertyCtrl>
{
    public void Updata(ItemDefine row) => m_Ctrl.property.Text = StringUtil.SetProperty(row, true);
}

public class ItemRightInfoDataCtrl : UISubCtrlBase { public List<Label> symbols = []; }

public class ItemRightInfoDataScreen : Sub<ItemRightInfoDataCtrl>
{
    /// <summary>
    /// The order has to match that of the labels in symbols, because Updata pairs the two by
    /// position. Moving an entry here would put values beside the wrong names.
    /// </summary>
    private static readonly GemAddType[] _order =
    [
        GemAddType.HP, GemAddType.MP, GemAddType.ATTACKCOUNT, GemAddType.ATTACK, GemAddType.DEFENSE, GemAddType.AGILE, GemAddType.LUCK,
        GemAddType.CHARM, GemAddType.DODGE,
        GemAddType.CRIT, GemAddType.POSION, GemAddType.PARALYSIS, GemAddType.SLEEP, GemAddType.STONE, GemAddType.DRUNK, GemAddType.CHAOS,
        GemAddType.DIZZINESS, GemAddType.BARRIER,
    ];

    /// <summary>
    /// One bound other than 0 is enough, so a range from 0 to 5 counts as data.
    /// </summary>
    public static bool HasData(ItemDefine row) => Bounds(row).Any(b => b is not (0, 0));

    /// <summary>Only what the thing brings; among many noughts nobody would find it.</summary>
    public void Updata(ItemDefine row)
    {
        // Zip stops at the shorter side, so types without a label aren't shown and labels without
        // a type keep their state.
        foreach (var (label, (min, max)) in m_Ctrl.symbols.Zip(Bounds(row)))
        {
            // The parent is switched instead of the label, so that whatever else stands in the row
            // disappears with it.
            label.Node.Parent!.Active = (min, max) != (0, 0);
            // Equal bounds give one number, such as 12; bounds of 10 and 15 give 10~15.
            label.Text = min == max ? $"{min}" : $"{min}~{max}";
        }
    }

    private static IEnumerable<(int Min, int Max)> Bounds(ItemDefine row) =>
        _order.Select(type => (ItemAttributeSource.All[type].Min(row), ItemAttributeSource.All[type].Max(row)));
}

public class ItemRightInfoGemCtrl : UISubCtrlBase { public List<Node> gem = []; }

public class ItemRightInfoGemScreen : Sub<ItemRightInfoGemCtrl>
{
    /// <summary>Holes that are open from the beginning, then those that can be opened.</summary>
    public void Updata(int count, int num)
    {
        foreach (var (i, hole) in m_Ctrl.gem.Index())
        {
            // With count 3 and num 2, nodes 0 to 4 are shown and the rest hidden. The first child
            // is off on 0 and 1, which are open, and on for 2 to 4. Each node therefore needs at
            // least one child.
            hole.Active = i < num + count;
            hole.Children[0].Active = i >= num;
        }
    }
}

public class ItemRightInfoSkillsCtrl : UISubCtrlBase { public ReuseLayout reuseLayout; }

public class ItemRightInfoSkillsScreen : Sub<ItemRightInfoSkillsCtrl>
{
    public void Updata(List<itemSkill> skills)
    {
        // Ends what the skills shown before have left in the scope, before the cells are filled
        // anew.
        Now.End();
        m_Ctrl.reuseLayout.Show<UICommonSkillScreen>(skills.Count, (cell, i) =>
            cell.UpdateItemBySkillId(skills[i].skillId, skills[i].skillLevel, cell.ctrl!.Node, false, true));
    }
}

public class ItemRightInfoCombineCtrl : UISubCtrlBase { public Label symbol; public Node layOut; }

public class ItemRightInfoCombineScreen : Sub<ItemRightInfoCombineCtrl>
{
    /// <summary>
    /// An unknown set gives no lines, and pieces without an item row are skipped, as they would
    /// have no name to show.
    /// </summary>
    public void Updata(int suitCode) => ItemRightInfoSetBonusScreen.List(Now, m_Ctrl.symbol, m_Ctrl.layOut,
        (Common.m_Configs.GetSuitByID(suitCode)?.allSuit).OrEmpty().Where(id => Common.m_Configs.GetItemByID(id) != null)
            .Select(id => DataManager.Instance.GetItemNameById(id)));
}

public class ItemRightInfoSetBonusCtrl : UISubCtrlBase { public Label symbol; public Node layOut; }

public class ItemRightInfoSetBonusScreen : Sub<ItemRightInfoSetBonusCtrl>
{
    public void Updata(int suitCode) => List(Now, m_Ctrl.symbol, m_Ctrl.layOut,
        (Common.m_Configs.GetSuitByID(suitCode)?.effect).OrEmpty()
            .Select(effect => Text(TextId.Pieces, effect.suitCount) + Text(effect.suitDes)));

    /// <summary>
    /// Ends the given scope before copying the template once per line, so a second call replaces
    /// the lines instead of adding to them. The scope must therefore hold nothing that should
    /// outlast a refill.
    /// </summary>
    internal static void List(Scope now, Label template, Node place, IEnumerable<string> lines)
    {
        now.End();
        now.Copies(template, place, lines, (line, text) => line.Text = text);
    }
}

public class ItemRightInfoSetPetCtrl : UISubCtrlBase { public CommonPetCtrl petCtrl; public Node petObj; }

public class ItemRightInfoSetPetScreen : Sub<ItemRightInfoSetPetCtrl>
{
    public void Updata(List<petEquipLimitInfo> pets)
    {
        // Clears the pets of the item before; ShowPets then adds its own to the same scope.
        Now.End();
        ItemTip.ShowPets(Now, m_Ctrl.petObj, m_Ctrl.petObj, m_Ctrl.petCtrl, pets);
    }
}

public class ItemRightInfoInfoCtrl : UISubCtrlBase { public Label symbol; }

public class ItemRightInfoInfoScreen : Sub<ItemRightInfoInfoCtrl>
{
    public void Updata(long itemId) => m_Ctrl.symbol.Text = DataManager.Instance.GetItemDescriptionById(itemId);
}
