namespace Server;

/// <summary>What each player takes home from a battle: the pets he has caught, his wounds, and what he has won or lost. How much that is,
/// <see cref="Battles.Reward"/> and its neighbours say.</summary>
internal sealed class Homecoming(World world, Battlefield battle)
{
    /// <summary>The last one that each player has caught himself: he sees it once the battle is over.</summary>
    private readonly Dictionary<Player, PetInfo> _prey = [];
    private readonly Dictionary<Player, (double HeardAt, Spoils Had)> _stocks = [];

    /// <summary>What his role has as he is heard for the last time. The rest he reads when he is back.</summary>
    public void TakeStock(Player player)
    {
        if (!player.IsAlone && (!_stocks.TryGetValue(player, out var stock) || stock.HeardAt < player.HeardAt))
            _stocks[player] = (player.HeardAt, new(player));
    }

    /// <summary>A pet comes into the bag when its capture has been shown.</summary>
    public void HandOver(Player player)
    {
        foreach (var (_, pet, isByHand) in battle.Caught.Where(c => c.By == player))
        {
            if (world.Catching.Bring(player, pet.Kind!, pet.Attr.level) is { } prey)
            {
                _stocks.GetValueOrDefault(player).Had?.Know(prey);
                if (isByHand)
                    _prey[player] = prey;
            }

            world.Tasks.CountBeaten(player, [pet]);
            world.Days.Achieve(player, Feat.Catches);
        }
    }

    /// <summary>The life and the magic that his role and its pets have left.</summary>
    public void Keep(Player player)
    {
        var own = battle.Fighters.Where(f => f.Player == player).ToList();
        own.ForEach(f => f.Keep());
        foreach (var pet in player.Pets.Values.Where(pet => own.Exists(f => f.Pet == pet || f.Ridden == pet)).ToList())
            Pets.Tell(player, pet);
    }

    /// <summary>Its client shows how it runs away, and returns to the map by itself; without one it is there at once.</summary>
    public void Flee(Player player)
    {
        player.IsFleeing = Waiting.HasClient(player);
        Keep(player);
        if (!player.IsFleeing)
            player.SetStatus(RoleStatus.NORMAL);
        if (!battle.IsDuel && !Waiting.IsShown(player))
            player.Note(Topic.Tell(battle.Tactics.Flees(player) ? TextId.HelperFledWithoutYou : TextId.FledWithoutYou));
        player.IsLeftBehind = false;
        player.Send(new Battle_BattleEnd.request { win = (long)EBattleEnd.Escape });
        // What comes of it he reads once he has seen himself get away.
        player.AfterFlight = battle.IsDuel ? Topic.Tell(TextId.DuelLost)
            : _prey.TryGetValue(player, out var prey) ? Pets.Presented(prey) : null;
        if (!player.IsFleeing)
            player.TellAfterFlight();
    }

    /// <summary>At the end of a battle.</summary>
    public void Return(Player player, bool hasWon, NpcDefine? adviser)
    {
        TakeStock(player);
        Keep(player);
        var reward = hasWon && !battle.IsDuel
            ? world.Battles.Reward(player, battle.Fighters.Where(f => f is { IsBelow: false, Kind: not null, Attr.hp: <= 0 }).ToList(),
                battle.Fighters) : null;
        if (!battle.IsDuel)
            world.Battles.Recover(player, hasWon);
        var told = battle.IsDuel ? Topic.Tell(hasWon ? TextId.BattleWon : TextId.DuelLost)
            : hasWon ? world.Battles.Hint(player, battle) : world.Battles.Lose(player, battle, adviser);
        player.SetStatus(RoleStatus.NORMAL);
        player.Send(new Battle_BattleEnd.request { win = (long)(hasWon ? EBattleEnd.Win : EBattleEnd.Lose), battleReward = reward });
        if (_prey.TryGetValue(player, out var prey))
            Pets.Present(player, prey);
        if (told != null)
            player.Send(told);
    }

    /// <summary>For a winner who wasn't there to see it.</summary>
    public void TellOfSpoils(Player player)
    {
        if (!battle.IsDuel && !player.IsAlone)
            _stocks[player].Had.Tell().ToList().ForEach(player.Note);
    }
}
