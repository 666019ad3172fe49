using System.Reflection;

namespace Server;

/// <summary>A line of somebody's menu that a player has chosen, and what was chosen with it.</summary>
public sealed record Talk(NpcDefine Npc, NpcScriptDefine Line, NpcInteractArgInfo Chosen);

/// <summary>Marks the rule that answers the lines with these words. It takes a player and a <see cref="Talk"/>.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class WordAttribute(params string[] words) : Attribute
{
    public string[] Words => words;
}

// Who can be talked to, and what is on offer.
public sealed partial class World
{
    internal const long NotOpen = 910000500, Fighting = 6020;

    /// <summary>A client's role is some steps ahead of what its server knows.</summary>
    internal const int StepsAhead = 4;

    internal static readonly Dictionary<string, MethodInfo> _words = typeof(World).GetMethods(BindingFlags.Static | BindingFlags.NonPublic)
        .SelectMany(method => (method.GetCustomAttribute<WordAttribute>()?.Words ?? []).Select(word => (word, method)))
        .ToDictionary(rule => rule.word, rule => rule.method);

    internal static IEnumerable<SprotoTypeBase> Interact(Player player, Npc_NpcInteract.request q)
    {
        var chosen = q.npcArg ?? new();
        if (chosen.isPetNpc)
            player.World.PickUp(player, q.npcId);
        else if (player.World.Hears(player, q.npcId, chosen) is { } talk)
        {
            foreach (var message in Answer(player, talk))
                yield return message;
        }

        yield return new Npc_NpcInteract.response();
    }

    /// <summary>A short text on the player's screen.</summary>
    internal static Other_SystemTip.request Tell(long text, params string[] values) => new() { lanID = text, paraList = [.. values] };

    internal static IEnumerable<SprotoTypeBase> Answer(Player player, Talk talk) =>
        !IsFree(player) ? [Tell(Fighting)]
        : _words.TryGetValue(talk.Line.script?.func ?? "", out var rule) ? (IEnumerable<SprotoTypeBase>)rule.Invoke(null, [player, talk])!
        : [Tell(NotOpen)];

    /// <summary>Only who stands near is heard, and only about what this person has to say.</summary>
    internal Talk? Hears(Player player, long npcId, NpcInteractArgInfo chosen) =>
        Tables?.GetNpcByID(npcId, null) is { } npc && Tables.GetNpcScriptByID(chosen.scriptId, null) is { } line && IsNear(player, npc.map, npc.x, npc.y) && Offers(npc, chosen)
            ? new(npc, line, chosen)
            : null;

    internal bool IsNear(Player player, long map, long x, long y)
    {
        var (role, limit) = (player.Role, Tables?.GetMapNpcTalkByID(map, null)?.talkLimit ?? 0);
        return role.map == map && (limit < 1 || Math.Max(Math.Abs(role.nowPos.x - x), Math.Abs(role.nowPos.y - y)) <= limit + StepsAhead);
    }

    internal bool Offers(NpcDefine npc, NpcInteractArgInfo chosen) =>
        npc.script.OrEmpty().Contains((int)chosen.scriptId)
        || npc.beginTask.OrEmpty().Exists(begin => begin.scriptId == chosen.scriptId && begin.taskId == chosen.taskId)
        || Tables!.GetTaskByID((int)chosen.taskId, null) is { } task && task.endNpc == npc.ID && task.endScript == chosen.scriptId
        || Tables.MowangFuben.Exists(row => row.actionNpc is { } gate && gate.npcId == npc.ID && gate.npcScId == chosen.scriptId);
}
