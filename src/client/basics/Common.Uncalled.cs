using System.Text.Json;

namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public static partial class Common
{
    public static string getHbStr(bool isTai) => isTai ? "NT$" : "￥";
    public static bool isDownloadCharAbMode() => true;
    public static bool isOpenVisitorLogin() => false;
    public static int GetMaxChatLine() => 10;
    public static bool CheckLanaugeLeftOrRight(long id, int step) => true;

    public static float getGameSpeed() =>
        StateMachine.Instance.CurrentState is WatchBattle replay ? replay.fastLevel : m_Configs.GetConfig().normalSpeed;

    public static ushort ToUnt16(byte[]? data)
    {
        if (data is { Length: >= 2 })
            return (ushort)(data[0] << 8 | data[1]);
        Log.Error("源数据有问题");
        return 0;
    }

    public static long GetTimeStamp() => (long)Math.Round((DateTime.UtcNow - DateTime.UnixEpoch).TotalSeconds);
    public static DateTime ConvertIntDateTime(double d) => DateTime.SpecifyKind(DateTime.UnixEpoch, DateTimeKind.Local).AddSeconds(d);
    public static string getFileNameFromPath(string path) => Path.GetFileName(path);

    /// <summary>A copy that shares nothing with its source.</summary>
    public static T DeepCopy<T>(T source) =>
        JsonSerializer.Deserialize<T>(JsonSerializer.SerializeToUtf8Bytes(source, _allFields), _allFields)!;

    public static bool IsNumAndEnCh(string text) => LettersAndDigits().IsMatch(text);

    /// <summary>The number that a text's digits make up to the first point; 0 without any.</summary>
    public static long GetNumberInt(string? text) =>
        tonum64(string.Concat((text ?? "").Where(c => char.IsAsciiDigit(c) || c == '.').TakeWhile(c => c != '.')));
}
