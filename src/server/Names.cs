using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Server;

/// <summary>Which names are taken. What counts is how a name looks, not how it is written.</summary>
internal sealed partial class Names(World world)
{
    /// <summary>Every new name is compared with those of everybody.</summary>
    private static readonly ConditionalWeakTable<string, string[]> _looks = [];

    /// <summary>Whoever bears one of them speaks for the game, as it seems.</summary>
    private static readonly string[] _ofSystem =
    [
        .. new[]
        {
            "系統", "官方", "客服", "公告", "營運", "管理員", "管理者", "工作人員", "遊戲管理", "巡查員", "鎮公所",
            "system", "admin", "official", "moderator",
        }.SelectMany(word => new[] { word, word.ToUpperInvariant() }).Select(Spelling.Seen),
    ];

    /// <summary>Others that only look like them, or stand in ordinary words as well: 迷宮方塊, 出版主編, observer.</summary>
    private static readonly Regex _alike = new(ChineseSign().Replace(
        "糸統|^宮方|宮方$|菅理員|官網|伺服器|服務器|網管|開發[者組團]|(?<![出老地平])[版板]主|(?<![車驛])站長"
        + "|(?<![a-z])(server|staff|webmaster)(?![a-z])", sign => Spelling.Seen(sign.Value)));

    /// <summary>In which one of the words stands by chance.</summary>
    private static readonly string[] _ordinary = [.. new[] { "badminton", "ecosystem" }.Select(Spelling.Seen)];

    /// <summary>Signs between others that keep nobody from reading them as one word. Some of these dots count as letters.</summary>
    private const string Dots = @"\W_\u02D1\u0660\u06F0\u119E\u1427\u30FD\u4E36\uA78F";

    /// <summary>One of the words with dots in it. Where other words on both sides share its signs, as in 劍客·服部, it isn't meant.</summary>
    private static readonly Regex _dotted = new(string.Join('|', _ofSystem.Select(word =>
    {
        var signs = string.Join($"[{Dots}]*", word.ToCharArray());
        return char.IsAscii(word[0]) ? $"(?<![a-z]){signs}(?![a-z])" : $"(?<![^{Dots}]){signs}|{signs}(?![^{Dots}])";
    })));

    private (Configs? Of, HashSet<string> Names) _town = (null, []);

    /// <summary>Whether somebody who reads a name could take it for that of the system, or of those who run the game.</summary>
    internal static bool IsOfSystem(string name)
    {
        var seen = _ordinary.Aggregate(Spelling.Seen(name), (left, word) => left.Replace(word, "·"));
        return Array.Exists(_ofSystem, seen.Contains) || _dotted.IsMatch(seen) || GameMaster().IsMatch(WithoutDigits(name))
            || _alike.IsMatch(WithoutDots(WithoutDigits(name)));

        // Some look like letters.
        static string WithoutDigits(string name) => Spelling.Seen(Digits().Replace(name, "號"));
    }

    [GeneratedRegex(@"\p{Lo}")]
    private static partial Regex ChineseSign();

    [GeneratedRegex($"(?<![a-z])gms?(?![a-z])|(?<![a-z][{Dots}]*)g[{Dots}]+m(?![{Dots}]*[a-z])")]
    private static partial Regex GameMaster();

    [GeneratedRegex(@"\d")]
    private static partial Regex Digits();

    /// <summary>Tells of other names whether somebody who reads one could take it for this, in either script.</summary>
    internal static Func<string?, bool> AlikeTo(string name)
    {
        var seen = Spelling.Seen(name);
        return known => known != null && Looks(known).Contains(seen);
    }

    /// <summary>Nobody passes for another player, or for somebody of the town, whether by a role's name or by the one in
    /// letters. Whoever has a name may write it in another way.</summary>
    internal bool IsFree(string name, long uid, Player? owner = null)
    {
        if (_town.Of != world.Tables)
            _town = (world.Tables, Town());
        var isAlike = AlikeTo(name);
        return !IsOfSystem(name) && !_town.Names.Contains(WithoutDots(Spelling.Seen(name))) && !world.Players.Values.Any(player =>
            isAlike(player.Role.name) && (player != owner || player.Role.name == name))
            && !world.Friends.Posts.Any(post => post.Key != uid && isAlike(post.Value.Name));
    }

    private HashSet<string> Town() =>
    [
        .. world.Tables.Npc.Select(npc => npc.Name).Concat(world.Tables.Folk.Select(someone => someone.Name))
            .Concat(world.People.Names).Append(world.Tables.Both(TextId.TownOffice)).Append(world.Tables.Both(TextId.TownName))
            .SelectMany(Looks).Select(WithoutDots).Where(look => look.Length > 0),
    ];

    private static string WithoutDots(string text) => AllDots().Replace(text, "");

    [GeneratedRegex($"[{Dots}]")]
    private static partial Regex AllDots();

    private static string[] Looks(string text) => _looks.GetValue(text, static text =>
        [Spelling.Seen(BothScripts.Pick(text, () => false)), Spelling.Seen(BothScripts.Pick(text, () => true))]);
}
