using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Server;

/// <summary>Which names are taken. What counts is how a name looks, not how it is written.</summary>
internal sealed partial class Names(World world)
{
    /// <summary>Every new name is compared with those of everybody.</summary>
    private static readonly ConditionalWeakTable<string, string[]> _looks = [];

    /// <summary>Signs between others that keep nobody from reading them as one word. Some of these dots count as letters.</summary>
    private const string Dots = @"\W_\u02D1\u0660\u06F0\u119E\u1427\u30FD\u4E36\uA78F";

    /// <summary>What only those have to do with who run the game, what else they may be called by, and where they say they work.</summary>
    private const string Offices = "系統|糸統|官方|宮方|官網|客服|營運|運營|網管|伺服器|服務器|[版板]主|(?<![車驛])站長|鎮公所"
            + "|[遊游]戲(大師|管理)|(管理|菅理|開發|巡查)[員者組]",
        Work = "[遊游]戲|客戶|服務|工作|製作|管理|開發", Workers = "服務|人員|團隊|小組|中心|公司",
        Places = "線上|[遊游]戲|晨光鎮?";

    /// <summary>Whoever's name begins or ends with an office speaks for the game, as it seems: 客服小美, 晨光營運團隊. Between other signs it
    /// stands by chance: 小客服飾. Of letters each word counts for itself, and the short ones only as a whole: observer.</summary>
    private static readonly Regex _ofGame = new(ChineseSign().Replace(
        $@"(?<!\p{{Lo}})({Places})?({Offices}|({Work})({Workers}))|({Offices}|公告|({Work})({Workers}))({Workers}|[員者組])*(?!\p{{Lo}})"
        + "|(?<![a-z])(adm[il]n|system|off[il]c[il]al|moderator|gamemaster|(gms?|server|staff|support|webmaster)(?![a-z]))"
        + "|(adm[il]n|(?<!eco)system|off[il]c[il]al|moderator|gamemaster)(?![a-z])", sign => Spelling.Seen(sign.Value)));

    private (Configs? Of, HashSet<string> Names) _town = (null, []);

    /// <summary>Whether somebody who reads a name could take it for that of the system, or of those who run the game.</summary>
    internal static bool IsOfSystem(string name)
    {
        // Digits may stand for letters, or behind a name.
        return new[] { name, Digits().Replace(name, "") }.Select(Spelling.Seen)
            .Any(seen => _ofGame.IsMatch(AllDots().Replace(seen, "·")) || _ofGame.IsMatch(WithoutDots(seen)));
    }

    [GeneratedRegex(@"\p{Lo}")]
    private static partial Regex ChineseSign();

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
