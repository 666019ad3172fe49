namespace Server;

// What people do when a line of their menu is chosen.
public sealed partial class World
{
    internal static IEnumerable<SprotoTypeBase> Interact(Player player, Npc_NpcInteract.request q)
    {
        yield return new Npc_NpcInteract.response();
        var world = player.World;
        if (world.Tables?.GetNpcByID((int)q.npcId, null) is not { } npc || world.Tables.GetNpcScriptByID((int)(q.npcArg?.scriptId ?? 0), null) is not { } line)
            yield break;
        switch (line.script?.func)
        {
            case "fightBattle" when IsFree(player):
                world.Challenge(player, npc);
                break;
        }
    }
}
