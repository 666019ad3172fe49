using System.Text;

namespace Client;

public class WatchBattleStateData(string path, string url) : StateEvent
{
    public string path = path, url = url;

    /// <summary>Opens the list again from which the player has chosen it.</summary>
    public Action? Back { get; init; }
}

/// <summary>A recorded battle: who fought, each turn, and in newer records how everybody was after it.</summary>
public class WatchBattleData
{
    public List<Battle_BattleCmdSeq.request> seqList = [];
    public Battle_BattleRoleInfo.request? battleVideoRoleInfo;
    public List<List<BattleRoleInfo>>? battleVideoTurnRoleInfo;
}

/// <summary>Reads recorded battles: JSON, written as base64.</summary>
public class WatchBattleUtillty : SingletonTemplate<WatchBattleUtillty>
{
    public List<Battle_BattleCmdSeq.request> cmdSeqList = [];
    public readonly List<Battle_BattleRoleInfo.request> roleInfoList = [];

    public WatchBattleData? LoadData(string path)
    {
        Log.Info("path :" + path);
        if (path.Length == 0 || !File.Exists(path))
            return null;
        try
        {
            return SprotoJson.Read<WatchBattleData>(Encoding.UTF8.GetString(Convert.FromBase64String(File.ReadAllText(path))));
        }
        catch (Exception e) when (e
            is FormatException or System.Text.Json.JsonException or NotSupportedException or IOException or ArgumentException)
        {
            Log.Error(e.Message + e.StackTrace);
            // The next look at it fetches it anew.
            if (e is not IOException)
                File.Delete(path);
            Tip(TextId.RecordingDamaged);
            return null;
        }
    }

    /// <summary>A record that lies open in the program's folder, for tests.</summary>
    public void Load()
    {
        cmdSeqList = SprotoJson.Read<List<Battle_BattleCmdSeq.request>>(File.ReadAllText(Path.Combine(Device.ProgramFolder, "seq.json")));
        roleInfoList.Add(SprotoJson.Read<Battle_BattleRoleInfo.request>(File.ReadAllText(Path.Combine(Device.ProgramFolder,
            "roleInfo.json"))));
    }

    public void Save() { }
}
