namespace Data;

/// <summary>All configuration tables: a list of rows for each, and an index for those that have a key.</summary>
public partial class Configs
{
    private const int RowTag = 0xA0000;
    private const string BuildID = "d41d8cd98f00b204e9800998ecf8427e";

    private readonly ConfigDefine _presets = new() { normalSpeed = 1, initItemPlace = 60 };

    public readonly TableLogger TableLogger = new();

    public static DeserializeHandler<Configs> ConfigsDeserializeHandler => field ??= Deserialize;

    public static string GetBuildID() => BuildID;

    public static Configs Read(byte[] bytes)
    {
        var reader = new DataReader(bytes);
        if (!reader.ReadHeader())
            throw new InvalidDataException("No configuration tables of this version");
        var configs = new Configs();
        Deserialize(configs, reader);
        return configs;
    }

    /// <summary>Reads the rows of all tables into a fresh container.</summary>
    public static void Deserialize(Configs ins, DataReader reader)
    {
        for (int tag; (tag = reader.ReadTag()) != -1;)
        {
            if (tag is >= RowTag and < RowTag + TableCount)
                ins.ReadRow(tag - RowTag, reader);
            else
                reader.Skip(tag);
        }

        ins.Index();
    }

    /// <summary>Whether the rows are complete; those that nobody has filled yet have none.</summary>
    public bool IsRead { get; private set; }

    /// <summary>The one row of global settings; without it the presets.</summary>
    public ConfigDefine GetConfig() => Config.Count > 0 ? Config[0] : _presets;

    private T? Find<K, T>(Dictionary<K, T> index, K key, T? def, string failure) where K : notnull where T : class
    {
        if (index.TryGetValue(key, out var row))
            return row;
        if (def == null)
            TableLogger.ErrorLine(failure, key);
        return def;
    }
}
