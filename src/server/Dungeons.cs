namespace Server;

/// <summary>Caves: whoever beats the master of one has finished it, and may take its prizes once.</summary>
internal sealed class Dungeons(World world) : Topic(world)
{
    internal void Finish(Player player)
    {
        if (Tables?.Dungeo.Find(row => row.mapsID.Contains((int)player.Role.map)) is not { } dungeon)
            return;
        player.FinishedDungeon = dungeon.ID;
        player.Send(new Dungeo_FinishDungeo.request { dungeoId = dungeon.ID });
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> IsFinished(Player player, Dungeo_RequestFinishFlag.request q) =>
        player.FinishedDungeon > 0 ? [new Dungeo_FinishDungeo.request { dungeoId = player.FinishedDungeon }] : [Tell(TextId.NothingToFetch)];

    [Rule]
    internal IEnumerable<SprotoTypeBase> TakePrizes(Player player, Dungeo_RequestReward.request q)
    {
        var prizes = World.WarOrder.GivePrizes(player, Tables?.GetDungeoByID((int)player.FinishedDungeon, null)?.reward);
        player.FinishedDungeon = 0;
        if (prizes is not [var first, ..])
            return [Tell(TextId.NothingToFetch), new Dungeo_RequestReward.response()];
        return [new Dungeo_RequestReward.response { rewardType = (long)first.type, rewardId = first.id, rewardNum = first.num }];
    }
}

public sealed partial class Player
{
    /// <summary>Whose prizes it has not taken yet; 0 for none.</summary>
    [Kept] internal long FinishedDungeon;
}
