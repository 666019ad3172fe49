namespace Client;

public partial class UICommonItemScreen
{
    private Sprite? _ground;
    private bool _isFramed;

    /// <summary>What the cell shows, if it is no thing.</summary>
    private string _money = "";

    public void UpdateItem(Sprite? sprite, int num, string name)
    {
        ShowIcon(sprite);
        Write(num.ToString(), name);
    }

    public void UpdateItemById(long itemId, int num, long itemIndex) =>
        UpdateItemByItemDefine(Common.m_Configs.GetItemByID(itemId), num, itemIndex, true);

    public void UpdateItemByItemDefine(ItemDefine? def, int num, long itemIndex, bool size)
    {
        if (def == null)
            return;
        // A record that was shown before would open its own details.
        if (itemInfo?.itemId != def.ID)
            itemInfo = null;
        this.itemIndex = itemIndex;
        itemNum = num;
        itemId = def.ID;
        UpdateItem(UITool.GetItemSprite(def.imageId), num, DataManager.Instance.GetItemNameById(def.ID));
        itemType = GetItemType(def);
        Frame(UITool.GetItemFrame(def));
        if (m_Ctrl.txtName != null)
            m_Ctrl.txtName.Color = UITool.GetQualityInk(def.quality);
    }

    public void UpdateItemByInfo(ItemInfo? info, long itemIndex) => UpdateItemByInfo(info, info?.overlay ?? 0, itemIndex);

    /// <summary>A thing that somebody has.</summary>
    public void UpdateItemByInfo(ItemInfo? info, long num, long itemIndex)
    {
        if (info == null)
            return;
        itemInfo = info;
        info.itemIndex = itemIndex;
        UpdateItemById(info.itemId, (int)num, itemIndex);
        Specify(Common.m_Configs.ContentOf(info));
        ShowLevel(info.itemUpLevel);
    }

    /// <summary>What is written on a cheque.</summary>
    public void ShowSum(long sum)
    {
        if (sum > 0)
            Write(StringUtil.NumberIndentation(sum), null);
    }

    /// <summary>Adds to the name what tells the thing from others that are called the same.</summary>
    public void Specify(string? mark)
    {
        if (mark?.Length > 0)
            Write(null, DataManager.Instance.GetItemNameById(itemId) + mark);
    }

    /// <summary>How far a thing has been strengthened.</summary>
    public void ShowLevel(long level)
    {
        m_Ctrl.txtLevel.SetActiveEx(m_Ctrl.showLevel && level > 0);
        if (m_Ctrl.txtLevel != null)
            m_Ctrl.txtLevel.Text = $"+{level}";
    }

    public void UpdateItemByType(int currency, int num)
    {
        Forget();
        var (sprite, name, stars) = MoneyOf(currency);
        _money = InWords(currency, num);
        if (sprite != null)
        {
            ShowIcon(UITool.Public(sprite));
            Frame(UITool.GetStarFrame(stars));
            Write(null, Text(name));
        }

        Write(StringUtil.NumberIndentation(num), null);
    }

    /// <summary>What a press on a sum of money tells.</summary>
    public static string InWords(int currency, int num) =>
        MoneyOf(currency).Name is not 0 and var name ? $"{Text(name)} {num}" : "";

    /// <summary>Among things it is framed by what it is worth.</summary>
    private static (string? Picture, TextId Name, long Stars) MoneyOf(int currency) => currency switch
    {
        1 => ("denar", TextId.CurrencyDiamonds, 3),
        2 => ("gold", TextId.CurrencyGold, 2),
        3 => ("stone", TextId.CurrencyStones, 1),
        8 => ("lockDenar", TextId.CurrencyBoundDiamonds, 3),
        10 => ("active", TextId.ActivePoints, 1),
        12 => ("exp3", TextId.WarOrderExperience, 1),
        _ => (null, TextId.None, 0),
    };

    public void UpdateVIPItem(viprequireInfo info)
    {
        if (info.itemId > 0)
            UpdateItemById(info.itemId, info.itemNum, -1);
        else if (info.currencyType > 0)
            UpdateItemByType((int)info.currencyType, info.currencyValue);
    }

    public void UpdateItemByReward(taskexinfo r)
    {
        if (r.itemId > 0)
        {
            UpdateItemById(r.itemId, r.itemNum, -1);
            return;
        }

        foreach (var (currency, amount) in new[] { (2, r.gold), (3, r.stone), (1, r.denar), (10, r.active), (8, r.lockDenar) })
        {
            if (amount > 0)
                UpdateItemByType(currency, amount);
        }
    }

    /// <summary>A currency has no details, and those of the item shown before must not open.</summary>
    private void Forget()
    {
        itemId = 0;
        itemIndex = -1;
        itemInfo = null;
        _money = "";
    }

    private void ShowIcon(Sprite? sprite)
    {
        Frame(null);
        ShowLevel(0);
        m_Ctrl.imgIcon.SetActiveEx(sprite != null);
        m_Ctrl.imgIcon.Sprite = sprite;
    }

    /// <summary>Without a frame of its own a thing lies on the cell as the window has drawn it.</summary>
    private void Frame(Sprite? frame)
    {
        if (m_Ctrl.btnBg.Node.Get<Image>() is not { } ground || ground.Sprite == (frame ?? _ground))
            return;
        if (!_isFramed)
            _ground = ground.Sprite;
        _isFramed = frame != null;
        ground.Sprite = frame ?? _ground;
    }

    private void Write(string? num, string? name)
    {
        if (num != null && m_Ctrl.txtNum != null)
            m_Ctrl.txtNum.Text = num;
        if (name != null && m_Ctrl.txtName != null)
            m_Ctrl.txtName.Text = name;
    }
}
