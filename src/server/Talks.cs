namespace Server;

/// <summary>A line of somebody's menu that a player has chosen, and what was chosen with it.</summary>
public sealed record Talk(NpcDefine Npc, NpcScriptDefine Line, NpcInteractArgInfo Chosen);

/// <summary>Marks the rule that answers the lines with these words. It takes a player and a <see cref="Talk"/>,
/// and hears only those who are in no battle.</summary>
[AttributeUsage(AttributeTargets.Method)]
internal sealed class WordAttribute(params string[] words) : Attribute
{
    public string[] Words => words;

    /// <summary>What else must be so.</summary>
    public Needs Needs { get; init; }
}

/// <summary>Who can be talked to, what is on offer, and what people do for those who ask.</summary>
internal sealed partial class Talks(World world) : Topic(world)
{
    /// <summary>A client's role is some steps ahead of what its server knows.</summary>
    private const int StepsAhead = 4;

    private readonly Dictionary<string, (Needs Needs, Func<Player, Talk, IEnumerable<SprotoTypeBase>> Rule)> _words = [];

    /// <summary>Takes over what a topic does for words. A rule that can't be called, or
    /// a second one for the same word, ends the start.</summary>
    internal void Heed(Topic topic)
    {
        foreach (var (method, mark) in Marked<WordAttribute>.In(topic))
            foreach (var word in mark.Words)
                _words.Add(word, (Needs.Peace | mark.Needs, method.CreateDelegate<Func<Player, Talk, IEnumerable<SprotoTypeBase>>>(topic)));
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
        !_words.TryGetValue(talk.Line.script?.func ?? "", out var word) ? [Tell(TextId.NotOpenYet)]
        : word.Needs.FaultOf(player) is not 0 and var fault ? [Tell(fault)]
        : word.Rule(player, talk);

    /// <summary>Only who stands near is heard, and only about what this person has to say.</summary>
    private Talk? Hears(Player player, long npcId, NpcInteractArgInfo chosen) =>
        Tables.GetNpcByID(npcId) is { } npc && Tables.GetNpcScriptByID(chosen.scriptId) is { } line
            && (World.Treasures.KeptBy(npc, chosen) is { pos: { } at } place
                ? IsNear(player, at.map, at.x, at.y) && place.npcScId == chosen.scriptId
                : IsNear(player, npc.map, npc.x, npc.y) && Offers(npc, chosen))
            ? new(npc, line, chosen)
            : null;

    internal bool IsNear(Player player, long map, long x, long y)
    {
        var (role, limit) = (player.Role, Tables.GetMapNpcTalkByID(map)?.talkLimit ?? 0);
        return role.map == map && (limit < 1 || Math.Max(Math.Abs(role.nowPos.x - x), Math.Abs(role.nowPos.y - y)) <= limit + StepsAhead);
    }

    private bool Offers(NpcDefine npc, NpcInteractArgInfo chosen) =>
        npc.script.OrEmpty().Contains((int)chosen.scriptId)
        || npc.beginTask.OrEmpty().Exists(begin => begin.scriptId == chosen.scriptId && begin.taskId == chosen.taskId)
        || Tables.GetTaskByID((int)chosen.taskId) is { } task && task.endNpc == npc.ID && task.endScript == chosen.scriptId
        || Tables.MowangFuben.Exists(row => row.actionNpc is { } gate && gate.npcId == npc.ID && gate.npcScId == chosen.scriptId);
}
