using System.Security.Cryptography;
using Data;

namespace Content;

/// <summary>The configuration tables, and the icons that their rows describe.</summary>
internal sealed class TableBundles
{
    private const int IconsInAtlas = 200;

    private readonly SortedDictionary<int, ArtRow> _items = [];

    /// <summary>Reads the written tables, and beside them those that follow from other sources.</summary>
    /// <param name="folder">Where they lie.</param>
    /// <param name="made">Tables that follow from other sources.</param>
    /// <param name="lists">What rows name besides other rows: each list with one of its keys.</param>
    public TableBundles(string folder, IEnumerable<(string Table, string Text)> made, IEnumerable<(string List, string Key)> lists)
    {
        string beside = Directory.CreateTempSubdirectory("content-tables").FullName;
        try
        {
            foreach (var (table, text) in made)
                File.WriteAllText(Path.Combine(beside, table + ".txt"), text);
            File.WriteAllText(Path.Combine(beside, "Config.txt"), $"MD5Version = {NumberOf(folder, beside)}");
            Text = TableText.Build(art => lists.Concat(Figures(art).Select(figure => (Figure.List, $"{figure.Image}"))), folder, beside);
        }
        finally
        {
            Directory.Delete(beside, true);
        }
    }

    public TableText Text { get; }

    /// <summary>Other tables have another number: so players hear when the server goes by newer ones than their game.</summary>
    private static uint NumberOf(params string[] folders)
    {
        var lines = folders.SelectMany(folder => Directory.EnumerateFiles(folder, "*.txt", SearchOption.AllDirectories)
            .Order(StringComparer.Ordinal)).SelectMany(File.ReadLines);
        return Convert.ToUInt32(Stamp.Of(lines)[..8], 16);
    }

    public IEnumerable<string> OfNewcomers() => NewcomerBundles.Names(Data.Configs.Read(Text.Bytes));

    public BundleJob Configs() =>
        new("configs", Stamp.Of(Convert.ToHexString(SHA256.HashData(Text.Bytes))),
            () => new Parcel().File("Configs.txt", Text.Bytes));

    /// <summary>Figures that rows describe, under the number that the row names.</summary>
    public IEnumerable<Figure> Figures() => Figures(Text.ArtRows);

    private static IEnumerable<Figure> Figures(IEnumerable<ArtRow> rows) =>
        from row in rows
        let parts = row.Art.Split(':', 2)
        where parts.Length == 2 && parts[0] is "pet" or "person" or "mount" && row.Table is "Monster" or "Npc" or "Ride"
        let image = row.Cells.GetValueOrDefault(row.Table == "Ride" ? "ID" : "imageId", row.Key)
        where long.TryParse(image, out _)
        select new Figure(long.Parse(image), parts[0], parts[1].Split(' ', StringSplitOptions.RemoveEmptyEntries), row.Place);

    public void Icons(SpriteBundles sprites)
    {
        foreach (var row in Text.ArtRows)
            switch (row.Table)
            {
                case "Item":
                    if (int.TryParse(row.Cells.GetValueOrDefault("imageId", row.Key), out var item))
                        _items[item] = row;
                    break;
                case "Skill" or "SkillStatus" or "RoleBuff":
                    var icon = row.Cells.GetValueOrDefault("skillIcon") ?? row.Cells.GetValueOrDefault("icon", row.Key);
                    sprites.Add("skillicon", icon, row.Art, row.Place);
                    if (row.Table == "Skill")                              // texts show it, too
                        sprites.Add("uispr_emoji", icon, row.Art, row.Place);
                    break;
                case "PetData": sprites.Add("petgroupicon", row.Cells.GetValueOrDefault("ImageID", row.Key), row.Art, row.Place); break;
                case "Monster" or "Npc" or "Ride": break;
                default:
                    sprites.Add("ui_icon", row.Cells.GetValueOrDefault("iconId") ?? row.Cells.GetValueOrDefault("icon", row.Key),
                        row.Art, row.Place);
                    break;
            }
        foreach (var (atlas, icons) in Atlases())
            foreach (var (id, row) in icons)
                sprites.Add($"itemalt_{atlas}", id.ToString(), row.Art, row.Place);
    }

    /// <summary>Which atlas holds the item icons from one number to another.</summary>
    public BundleJob ItemList()
    {
        string list = string.Concat(Atlases().Select(a => $"{a.Icons[0].Key},{a.Icons[^1].Key},{a.Atlas}\n"));
        return new("itemaltlist", Stamp.Of(list), () => new Parcel().Text("ItemAltList.txt", list));
    }

    private IEnumerable<(int Atlas, KeyValuePair<int, ArtRow>[] Icons)> Atlases() =>
        _items.Chunk(IconsInAtlas).Select((icons, i) => (i + 1, icons));
}
