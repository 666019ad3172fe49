using static SprotoType.Battle_BattleEnd.request;

namespace Server;

// What a battle brings: experience, stones and now and then a thing.
public sealed partial class Battles
{
    private const int BreathOfWinner = 4, BreathOfBeaten = 8, WoundsOfWinner = 20, LossPerLevel = 2, FindsOfHundred = 30;

    internal BattleReward Reward(Player player, List<Fighter> beaten, IReadOnlyList<Fighter> all)
    {
        World.Tasks.CountBeaten(player, beaten);
        World.Tasks.TellOfMissed(player, beaten);
        var exp = beaten.Sum(f => (8 + 5 * f.Attr.level) * (f.IsBoss ? 4 : 1))
            * (100 + World.WarOrder.Gain(player, PassPrivilege.BattleExperience)) / 100
            * (100 + player.Buffs.Sum(buff => buff.addeExp)) / 100;
        var stones = beaten.Sum(f => 3 + f.Attr.level);
        player.Role.stone += stones;
        World.Levels.Learn(player, exp,
            all.Where(f => f.Player == player && f.Pet != null).Select(f => f.Pet!).Where(player.Pets.ContainsValue));

        var reward = new BattleReward
        {
            battleExp = [new() { roleType = (long)RoleType.ROLE, exp = exp }],
            battleStone = new() { [0] = new() { number = stones } },
        };
        var find = World.Tasks.Find(player) ?? (Dice.Next(100) < FindsOfHundred ? World.Wild.FindAt(player) : 0);
        if (Tables.GetItemByID(find) is not { } thing)
            return reward;
        var number = thing.scripts.Contains((int)Belongings.FeedPet) ? Meals(beaten.Select(f => f.Attr.level).DefaultIfEmpty(1).Max()) : 1;
        if (player.Belongings.HasRoom(find, number))
        {
            World.Bag.Give(player, find, number);
            reward.battleItems = [new() { itemId = find, itemNum = number }];
        }
        else
        {
            player.Tell(LateNews.Of(TextId.FindLeftBehind, (thing.Name, number)));
        }

        return reward;
    }

    /// <summary>What feeds a pet still brings it on when levels have become long.</summary>
    private long Meals(long level)
    {
        const int oneIsEnough = 50;
        return Math.Max(1, World.Levels.NextLevel(Math.Min(level, Tables.HighestLevel - 1)) / World.Levels.NextLevel(oneIsEnough));
    }

    /// <summary>A breath after the battle. The beaten get back on their feet, but no further, and the wounds of a winner hardly close: the
    /// rest is for food, a bed or a healer. Nobody is worse off for having won, or for a fight that nobody won.</summary>
    internal void Recover(Player player, bool isWon)
    {
        var (role, share) = (player.Role, isWon ? BreathOfWinner : BreathOfBeaten);
        var faster = player.Buffs.Exists(buff => buff.isBreathe) ? 2 : 1;
        share /= faster;
        CountVictory(player, isWon);
        var healed = isWon ? faster * role.hpMax / WoundsOfWinner : 0;
        role.hp = Math.Min(role.hpMax, Math.Max(role.hp + healed, 1 + faster * role.hpMax / BreathOfBeaten));
        role.mp = Math.Min(role.mpMax, role.mp + role.mpMax / share);
        foreach (var pet in player.Pets.Values.Where(p => p.status is (long)PetStatus.BATTLE or (long)PetStatus.RIDE))
        {
            pet.hp = Math.Min(pet.hpMax, Math.Max(1, pet.hp) + pet.hpMax / share);
            pet.mp = Math.Min(pet.mpMax, pet.mp + pet.mpMax / share);
            player.Send(new Pet_PetInfo.request { petInfo = new() { [pet.petIndex] = pet } });
        }
    }

    /// <summary>What falls out of the purse of somebody whom the wild has beaten, and what he is told. Who was sent there by somebody loses
    /// nothing, and hears it from him. His record shows it once the battle is over.</summary>
    internal SprotoTypeBase Lose(Player player, Battlefield battle, NpcDefine? adviser)
    {
        var advice = Advise(player, battle);
        if (adviser != null)
            return Tell(TextId.MasterWon, adviser.Name, advice);
        var lost = Math.Min(player.Role.stone, LossPerLevel * player.Role.level);
        player.Role.stone -= lost;
        if (player.IsAlone)
            player.LostAway = (player.LostAway.Battles + 1, player.LostAway.Stones + lost);
        return lost > 0 ? Tell(TextId.BattleLostStones, $"{lost}", advice) : Tell(TextId.BattleLost, advice);
    }

    private void CountVictory(Player player, bool isWon)
    {
        if (isWon)
        {
            player.Victories++;
            World.Days.Achieve(player, Feat.Battles);
        }
        else if (player.Role is { autoEncountFlag: true, isAfk: false })
            Array.ForEach(Wild.Seeking(player, false), message => player.Send(message));
    }
}

public sealed partial class Player
{
    [Kept] public long Victories;
}
