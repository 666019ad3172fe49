namespace Client;

// Rare things are told from common ones by colour, wherever they are shown.
public static partial class UITool
{
    private static readonly Color[] _inks =
        [.. new uint[] { 0x5C3D26, 0x5C3D26, 0x2F8427, 0x2774BA, 0x9350D4, 0xB9600A, 0xD23626 }.Select(Color.Rgb)];

    /// <summary>Ink on light paper for a quality, from gray to red.</summary>
    public static Color GetQualityInk(long quality) => _inks[Math.Clamp(quality, 0, _inks.Length - 1)];

    public static Sprite? GetItemFrame(ItemDefine item) => Public(Singleton<ItemLogic>.Instance.GetItemQualityIcon(item.ID));

    /// <summary>A thing in the cell that its picture lies in, framed as in the bag.</summary>
    public static void ShowInCell(Image icon, ItemDefine item)
    {
        icon.Sprite = GetItemSprite(item.imageId);
        if (icon.Node.Parent?.Get<Image>() is { } cell)
            cell.Sprite = GetItemFrame(item);
    }

    /// <summary>Pets of one star are common, those of five rare.</summary>
    public static Color GetStarInk(long stars) => GetQualityInk(stars);
    public static Sprite? GetStarFrame(long stars) =>
        Public(Singleton<ItemLogic>.Instance.m_ItemQualityIcon[(ItemQuality)Math.Clamp(stars, 0, 5)]);

    public static void ShowItemName(Label label, ItemDefine? item)
    {
        label.Text = item == null ? "" : DataManager.Instance.GetItemNameById(item.ID);
        label.Color = GetQualityInk(item?.quality ?? 0);
    }

    /// <summary>From which level on a role can wear a thing, red as long as it is too young; empty where nothing is asked.</summary>
    public static string LevelToWear(ItemDefine? item, Role role)
    {
        if (item is not { level: > 1 and var level })
            return "";
        var text = Text(TextId.LevelToWear, level);
        return role.roleAttr.level < level ? $"<color=#E0402A>{text}</color>" : text;
    }

    /// <summary>The story of a thing, and what it brings, each value apart from the one before.</summary>
    public static (string Story, string Values) Describe(ItemDefine item)
    {
        var (story, all) = (DataManager.Instance.GetItemDescriptionById(item.ID), DataManager.Instance.GetItemDes(item.ID, hasName: false));
        var values = all.StartsWith(story, StringComparison.Ordinal) ? all[story.Length..] : all;
        return (values == all ? "" : story, values.Replace(")", ") ").Replace("  ", " ").Trim());
    }

    /// <summary>A word before the question for a look or a mount that the role has already, or for several of one.</summary>
    public static string OwnedBefore(long item, Role role, int number = 1) =>
        role.Belongings.WhyNotAgain(item) is not 0 and var why ? Text(why) + "\n"
        : role.Belongings.HasInStock(item) ? Text(TextId.LookLiesInBag) + "\n"
        : number > 1 && role.Belongings.IsHadOnce(item) ? Text(TextId.OneLookIsEnough) + "\n"
        : "";

    /// <summary>What a shop says about a thing.</summary>
    public static string DescribeGood(ItemDefine item, Role role)
    {
        var (story, values) = Describe(item);
        return $"{LevelToWear(item, role)}\n{story}\n{values}".Trim('\n');
    }
}
