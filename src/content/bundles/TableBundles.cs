using System.Security.Cryptography;
using Data;

namespace Content;

/// <summary>The configuration tables, and the icons that their rows describe.</summary>
internal sealed class TableBundles
{
    private const int IconsInAtlas = 200;

    private readonly TableText _text;
    private readonly SortedDictionary<int, string> _items = [];

    /// <summary>Reads the written tables, and beside them those that follow from other sources.</summary>
    public TableBundles(string folder, IEnumerable<(string Table, string Text)> made, Action<string> say)
    {
        string beside = Directory.CreateTempSubdirectory("content-tables").FullName;
        try
        {
            foreach (var (table, text) in made)
                File.WriteAllText(Path.Combine(beside, table + ".txt"), text);
            File.WriteAllText(Path.Combine(beside, "Config.txt"), $"MD5Version = {NumberOf(folder, beside)}");
            _text = TableText.Build(folder, beside);
        }
        finally
        {
            Directory.Delete(beside, true);
        }
        foreach (string problem in _text.Problems)
            say(problem);
    }

    public bool HasFaults => _text.Problems.Count > 0;

    /// <summary>Other tables have another number: so players hear when the server goes by newer ones than their game.</summary>
    private static uint NumberOf(params string[] folders)
    {
        var lines = folders.SelectMany(folder => Directory.EnumerateFiles(folder, "*.txt", SearchOption.AllDirectories)
            .Order(StringComparer.Ordinal)).SelectMany(File.ReadLines);
        return Convert.ToUInt32(Stamp.Of(lines)[..8], 16);
    }

    public IEnumerable<string> OfNewcomers() => NewcomerBundles.Names(Data.Configs.Read(_text.Bytes));

    public BundleJob Configs() =>
        new("configs", Stamp.Of(Convert.ToHexString(SHA256.HashData(_text.Bytes))),
            () => new Parcel().File("Configs.txt", _text.Bytes));

    /// <summary>Figures that rows describe, under the number that the row names.</summary>
    public IEnumerable<Figure> Figures() =>
        from row in _text.ArtRows
        let parts = row.Art.Split(':', 2)
        where parts.Length == 2 && parts[0] is "pet" or "person" or "mount" && row.Table is "Monster" or "Npc" or "Ride"
        let image = row.Cells.GetValueOrDefault(row.Table == "Ride" ? "ID" : "imageId", row.Key)
        select new Figure(long.Parse(image), parts[0], parts[1].Split(' ', StringSplitOptions.RemoveEmptyEntries));

    public void Icons(SpriteBundles sprites)
    {
        foreach (var row in _text.ArtRows)
            switch (row.Table)
            {
                case "Item": _items[int.Parse(row.Cells.GetValueOrDefault("imageId", row.Key))] = row.Art; break;
                case "Skill" or "SkillStatus" or "RoleBuff":
                    sprites.Add("skillicon", row.Cells.GetValueOrDefault("skillIcon") ?? row.Cells.GetValueOrDefault("icon", row.Key),
                        row.Art); break;
                case "PetData": sprites.Add("petgroupicon", row.Cells.GetValueOrDefault("ImageID", row.Key), row.Art); break;
                case "Monster" or "Npc" or "Ride": break;
                default:
                    sprites.Add("ui_icon", row.Cells.GetValueOrDefault("iconId") ?? row.Cells.GetValueOrDefault("icon", row.Key), row.Art);
                    break;
            }
        foreach (var (atlas, icons) in Atlases())
            foreach (var (id, art) in icons)
                sprites.Add($"itemalt_{atlas}", id.ToString(), art);
    }

    /// <summary>Which atlas holds the item icons from one number to another.</summary>
    public BundleJob ItemList()
    {
        string list = string.Concat(Atlases().Select(a => $"{a.Icons[0].Key},{a.Icons[^1].Key},{a.Atlas}\n"));
        return new("itemaltlist", Stamp.Of(list), () => new Parcel().Text("ItemAltList.txt", list));
    }

    private IEnumerable<(int Atlas, KeyValuePair<int, string>[] Icons)> Atlases() =>
        _items.Chunk(IconsInAtlas).Select((icons, i) => (i + 1, icons));
}
