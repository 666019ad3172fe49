using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;

namespace Client;

/// <summary>State and helpers that the whole game shares.</summary>
public static partial class Common
{
    /// <summary>The loaded tables; none before the first load.</summary>
    public static Configs? m_Configs;

    /// <summary>The role whose message is being handled.</summary>
    public static long dispatchRid;

    public static bool roleLoginResponse, swithRoleFlag, Init;

    /// <summary>Asks every socket thread to end.</summary>
    public static volatile bool m_ThreadStopFlag;

    public static bool isTaiwanServer() => m_Configs?.GetConfig()?.isTaiwanServer ?? false;
    public static string getHbStr(bool isTai) => isTai ? "NT$" : "￥";
    public static bool isDownloadCharAbMode() => true;
    public static bool isOpenVisitorLogin() => false;
    public static int GetMaxChatLine() => 10;
    public static bool CheckLanaugeLeftOrRight(long id, int step) => true;
    public static string GetLanguageMsgByIDEx(TextId id, int index, string color, int size, bool flag) =>
        LanguageUtil.GetLanguageMsgByID(id);

    public static float getGameSpeed() =>
        StateMachine.Instance.CurrentState is WatchBattle replay ? replay.fastLevel : m_Configs?.GetConfig()?.normalSpeed ?? 1;

    public static ushort ToUnt16(byte[]? data)
    {
        if (data is { Length: >= 2 })
            return (ushort)(data[0] << 8 | data[1]);
        Log.Error("源数据有问题");
        return 0;
    }

    public static long GetTimeStamp() => (long)Math.Round((DateTime.UtcNow - DateTime.UnixEpoch).TotalSeconds);
    public static DateTime ConvertIntDateTime(double d) => DateTime.SpecifyKind(DateTime.UnixEpoch, DateTimeKind.Local).AddSeconds(d);

    public static string SizeToString(long size)
    {
        const float kilo = 1 << 10, mega = 1 << 20, giga = 1 << 30;
        float x = size;
        return x > giga ? $"{x / giga:F1}G" : size > mega ? $"{x / mega:F1}M" : size > kilo ? $"{x / kilo:F1}K" : $"{x:F1}B";
    }

    public static string GetMD5HashFromFile(string path)
    {
        try
        {
            using var file = File.OpenRead(path);
            return Convert.ToHexStringLower(MD5.HashData(file));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new IOException("GetMD5HashFromFile() fail,error:" + e.Message, e);
        }
    }

    public static string getFileNameFromPath(string path) => Path.GetFileName(path);
    public static long tonum64(string? text) =>
        long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>A copy that shares nothing with its source.</summary>
    public static T DeepCopy<T>(T source) =>
        JsonSerializer.Deserialize<T>(JsonSerializer.SerializeToUtf8Bytes(source, _allFields), _allFields)!;

    private static readonly JsonSerializerOptions _allFields = new() { IncludeFields = true };
}

/// <summary>The roots of what stands in the scene, made when first asked for and again after a scene has gone.</summary>
public static class GameObjectMgr
{
    private static Node? _map, _roles, _battleRoles, _pool;

    public static Node MapRoot => Root(ref _map);
    public static Node RoleGoRoot => Root(ref _roles);
    public static Node BattleRoleGoRoot => Root(ref _battleRoles);
    public static Node GoPoolRoot => Root(ref _pool);

    private static Node Root(ref Node? root, [System.Runtime.CompilerServices.CallerMemberName] string name = "") =>
        root.Alive() ? root : root = new(name);
}
