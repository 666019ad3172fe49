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

/// <summary>Who can be talked to, what is on offer, and what people do for those who ask.</summary>
internal sealed partial class Talks(World world) : Topic(world)
{
    /// <summary>A client's role is some steps ahead of what its server knows.</summary>
    private const int StepsAhead = 4;

    private readonly Dictionary<string, Func<Player, Talk, IEnumerable<SprotoTypeBase>>> _words = [];

    /// <summary>Takes over what a topic does for words. A rule that can't be called, or
    /// a second one for the same word, ends the start.</summary>
    internal void Heed(Topic topic)
    {
        foreach (var method in topic.GetType()
            .GetMethods(BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
        {
            foreach (var word in method.GetCustomAttribute<WordAttribute>()?.Words ?? [])
                _words.Add(word, method.CreateDelegate<Func<Player, Talk, IEnumerable<SprotoTypeBase>>>(topic));
        }
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Interact(Player player, Npc_NpcInteract.request q)
    {
        var chosen = q.npcArg ?? new();
        if (chosen.isPetNpc)
            World.Strays.PickUp(player, q.npcId);
        else
        {
            foreach (var message in Hears(player, q.npcId, chosen) is { } talk ? Answer(player, talk) : [Tell(TextId.TooFarAway)])
                yield return message;
        }

        yield return new Npc_NpcInteract.response();
    }

    private IEnumerable<SprotoTypeBase> Answer(Player player, Talk talk) =>
        !IsFree(player) ? [Tell(TextId.ForbiddenInBattle)]
        : _words.TryGetValue(talk.Line.script?.func ?? "", out var rule) ? rule(player, talk)
        : [Tell(TextId.NotOpenYet)];

    /// <summary>Only who stands near is heard, and only about what this person has to say.</summary>
    private Talk? Hears(Player player, long npcId, NpcInteractArgInfo chosen) =>
        Tables?.GetNpcByID(npcId, null) is { } npc && Tables.GetNpcScriptByID(chosen.scriptId, null) is { } line
            && IsNear(player, npc.map, npc.x, npc.y) && Offers(npc, chosen)
            ? new(npc, line, chosen)
            : null;

    internal bool IsNear(Player player, long map, long x, long y)
    {
        var (role, limit) = (player.Role, Tables?.GetMapNpcTalkByID(map, null)?.talkLimit ?? 0);
        return role.map == map && (limit < 1 || Math.Max(Math.Abs(role.nowPos.x - x), Math.Abs(role.nowPos.y - y)) <= limit + StepsAhead);
    }

    private bool Offers(NpcDefine npc, NpcInteractArgInfo chosen) =>
        npc.script.OrEmpty().Contains((int)chosen.scriptId)
        || npc.beginTask.OrEmpty().Exists(begin => begin.scriptId == chosen.scriptId && begin.taskId == chosen.taskId)
        || Tables!.GetTaskByID((int)chosen.taskId, null) is { } task && task.endNpc == npc.ID && task.endScript == chosen.scriptId
        || Tables.MowangFuben.Exists(row => row.actionNpc is { } gate && gate.npcId == npc.ID && gate.npcScId == chosen.scriptId);
}
