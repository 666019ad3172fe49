using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;

namespace Client;

/// <summary>State and helpers that the whole game shares.</summary>
public static partial class Common
{
    /// <summary>The loaded tables; none before the first load.</summary>
    public static Configs m_Configs = new();

    /// <summary>The role whose message is being handled.</summary>
    public static long dispatchRid;

    /// <summary>What the answer that is being taken was asked with; none for what the server sends by itself.</summary>
    internal static SprotoTypeBase? dispatchRequest;
    internal static double dispatchAskedAt;

    /// <summary>Whether an answer is to such a request. What comes unasked is for everybody.</summary>
    internal static bool IsAnswerTo<Q>(Func<Q, bool> suits) where Q : SprotoTypeBase => dispatchRequest is not Q asked || suits(asked);

    public static bool roleLoginResponse, swithRoleFlag, Init;

    /// <summary>Asks every socket thread to end.</summary>
    public static volatile bool m_ThreadStopFlag;

    public static bool isTaiwanServer() => m_Configs.GetConfig().isTaiwanServer;
    public static string GetLanguageMsgByIDEx(TextId id, int index, string color, int size, bool flag) =>
        LanguageUtil.GetLanguageMsgByID(id);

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

    public static long tonum64(string? text) =>
        long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;

    private static readonly JsonSerializerOptions _allFields = new() { IncludeFields = true };
}

/// <summary>The roots of what stands in the scene, made when first asked for and again after a scene has gone.</summary>
public static partial class GameObjectMgr
{
    private static Node? _map, _roles, _battleRoles, _pool;

    public static Node MapRoot => Root(ref _map);
    public static Node RoleGoRoot => Root(ref _roles);
    public static Node BattleRoleGoRoot => Root(ref _battleRoles);

    private static Node Root(ref Node? root, [System.Runtime.CompilerServices.CallerMemberName] string name = "") =>
        root.Alive() ? root : root = new(name);
}
