/*
 * Turns the outcome of a battle into experience, stones, items and healing, and takes new pets in.
 * Reward works out the sums from the beaten, lets Learn spread the experience, and returns a
 * summary of what was won. Learn passes role and pets through the two GainExperience methods,
 * which raise levels by the thresholds of NextLevel, and then sends the new values to the player.
 * GivePet ends in Welcome, which finds the pet its key in player.Pets, and Recover heals after
 * victory and defeat alike.
 */
using static SprotoType.Battle_BattleEnd.request;

namespace Server;

// What a battle brings: experience, stones, now and then a thing, and pets that were caught.
public sealed partial class World
{
    internal const int MostPets = 20;

    /// <summary>Some pets are met in a look of their own.</summary>
    internal const int DressedOneIn = 4;

    internal const int LifePerLevel = 14, MagicPerLevel = 8, PointsPerLevel = 4;

    private static readonly long[] _finds = [2001, 2002, 2021, 3011, 3012, 3013];

    public PetInfo GivePet(Player player, MonsterDefine kind, long level)
    {
        var pet = PetMaker.Make(kind, level);
        // Takes the battle status only if no other pet of the player has it, so a newcomer never
        // pushes out the present one.
        if (!player.Pets.Values.Any(p => p.status == (long)PetStatus.BATTLE))
            pet.status = (long)PetStatus.BATTLE;
        // Without tables, or for a kind with no looks listed, the pet stays as it was made. This
        // comes before Welcome, so that Tell gets the finished pet.
        if (Tables?.GetPetSkinNumberByID((int)kind.ID, null) is { skinArr: { Count: > 0 } looks } && _dice.Next(DressedOneIn) == 0)
            ChangeLooks(pet, [looks[_dice.Next(looks.Count)]]);

        Welcome(player, pet);
        return pet;
    }

    /// <summary>Gives a pet the first place that is free, so that all stand where the player sees them.</summary>
    internal static void Welcome(Player player, PetInfo pet)
    {
        // Gaps are filled first: with 1 and 3 taken, the pet gets 2. The range goes one past
        // MostPets, so a pet that comes on top of 20 gets place 21; if that is taken too, First
        // throws.
        pet.petIndex = Enumerable.Range(1, MostPets + 1).First(place => !player.Pets.ContainsKey(place));
        player.Pets[pet.petIndex] = pet;
        Tell(player, pet);
    }

    internal BattleReward Reward(Player player, List<Fighter> beaten, List<Fighter> all)
    {
        CountBeaten(player, beaten);
        // At level 10 an ordinary fighter brings 8 + 50 = 58 experience and a boss 232, while
        // either brings 13 stones.
        var exp = beaten.Sum(f => (8 + 5 * f.Attr.level) * (f.IsBoss ? 4 : 1));
        var stones = beaten.Sum(f => 3 + f.Attr.level);
        // Has to happen before Learn, whose message to the player carries the new total of stones.
        player.Role.stone += stones;
        // The experience isn't shared out: the role and each of its pets in the fight get the full
        // sum.
        Learn(player, exp, all.Where(f => f.Player == player && f.Pet != null).Select(f => f.Pet!));

        var reward = new BattleReward
        {
            battleExp = [new() { roleType = (long)RoleType.ROLE, exp = exp }],
            battleStone = new() { [0] = new() { number = stones } },
        };
        // A find for a task goes first. Otherwise 30 battles in 100 bring one of six things, so 5
        // in 100 for each; a number that the item table doesn't know gives nothing.
        var find = FindForTask(player) ?? (_dice.Next(100) < 30 ? _finds[_dice.Next(_finds.Length)] : 0);
        if (Tables?.GetItemByID(find, null) != null)
        {
            Give(player, find, 1);
            reward.battleItems = [new() { itemId = find, itemNum = 1 }];
        }

        return reward;
    }

    /// <summary>Experience for a role and those of its pets that were there.</summary>
    internal void Learn(Player player, long exp, IEnumerable<PetInfo> pets)
    {
        GainExperience(player, exp);
        foreach (var pet in pets)
        {
            GainExperience(pet, exp);
            player.Send(new Pet_PetInfo.request { petInfo = new() { [pet.petIndex] = pet } });
        }

        var role = player.Role;
        player.Send(new Role_RoleInfo.request
        {
            roleAttr = new()
            {
                rid = role.rid,
                exp = role.exp,
                nextExp = role.nextExp,
                level = role.level,
                stone = role.stone,
                potentialPoint = role.potentialPoint,
                hpMax = role.hpMax,
                mpMax = role.mpMax,
                physicalAttack = role.physicalAttack,
                physicalDefense = role.physicalDefense,
                agile = role.agile,
            },
        });
    }

    /// <summary>A breath after the battle; the beaten get back on their feet.</summary>
    internal void Recover(Player player, bool isWon)
    {
        // The divisor of the healing: a third of the maximum after a victory, all of it after a
        // defeat.
        var (role, share) = (player.Role, isWon ? 3 : 1);
        CountVictory(player, isWon);
        // With 0 of 100 life a winner gets 1 + 33 = 34, and a loser is capped at 100. Magic has no
        // such floor of 1.
        role.hp = Math.Min(role.hpMax, Math.Max(1, role.hp) + role.hpMax / share);
        role.mp = Math.Min(role.mpMax, role.mp + role.mpMax / share);
        foreach (var pet in player.Pets.Values.Where(p => p.status == (long)PetStatus.BATTLE))
        {
            pet.hp = Math.Min(pet.hpMax, Math.Max(1, pet.hp) + pet.hpMax / share);
            pet.mp = Math.Min(pet.mpMax, pet.mp + pet.mpMax / share);
            player.Send(new Pet_PetInfo.request { petInfo = new() { [pet.petIndex] = pet } });
        }
    }

    /// <summary>
    /// A level without an entry can't be passed, which ends the loops in both GainExperience
    /// methods.
    /// </summary>
    internal long NextLevel(long level) => Tables?.GetExpByID((int)level, null)?.exp ?? long.MaxValue;

    internal void GainExperience(Player player, long exp)
    {
        var role = player.Role;
        role.exp += exp;
        // The level rises only after the body, so the threshold subtracted is the one just
        // reached. If two levels need 100 and 150, 270 experience gives two levels and leaves 20.
        for (; role.exp >= NextLevel(role.level); role.level++)
        {
            role.exp -= NextLevel(role.level);
            (role.hpMax, role.mpMax, role.potentialPoint) = (role.hpMax + LifePerLevel, role.mpMax + MagicPerLevel, role.potentialPoint + PointsPerLevel);
            (role.hp, role.mp) = (role.hpMax, role.mpMax);
        }

        role.nextExp = NextLevel(role.level);
        Strengthen(player);
    }

    internal void GainExperience(PetInfo pet, long exp)
    {
        pet.exp += exp;
        LearnAsStar(pet, exp);
        SetWatches(pet);
        // While WaitsForWatch holds, the experience stays with the pet, and a later gain can turn
        // it into levels. The loop counts on Grow to raise pet.level.
        while (pet.exp >= NextLevel(pet.level) && !WaitsForWatch(pet))
        {
            pet.exp -= NextLevel(pet.level);
            PetMaker.Grow(pet, pet.level + 1);
        }
    }
}
