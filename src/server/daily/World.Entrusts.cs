/*
 * Handles errands with the role's own fields as their only record: randTaskTimes, randTaskId and
 * randTaskType. RunErrand begins the day, works out how many errands are left and passes the
 * request to MakeErrand or EndErrands, then tells the role's new state whatever came of it.
 * EndErrands is given the payment as a function, so that handing in and buying off share one
 * order: room, payment, record, reward.
 */
namespace Server;

// Errands: somebody wants some things from the shops, or a pet from the wild.
public sealed partial class World
{
    internal const int ForThings = 1, ForPet = 2, MostThings = 3, PetsOfHundred = 25, DearestThing = 300;

    internal static IEnumerable<SprotoTypeBase> RunErrand(Player player, Role_RandTask.request q)
    {
        const int row = 3, accept = 1, handIn = 2, finishAll = 3;
        var (world, role) = (player.World, player.Role);
        world.BeginDay(player);
        // The second row rewards with a thing and the third with money, so at least three are
        // needed before anything is done.
        if (world.Tables?.GetActivityByID(row, null)?.reward is [_, var thing, var money, ..] rewards)
        {
            var left = (rewards.Find(reward => reward.maxRoleNum >= 1)?.maxRoleNum ?? 0) - role.randTaskTimes;
            var isUnderWay = role.randTaskId is { Count: > 0 };
            // An errand counts as under way as long as randTaskId has entries; a second one can't
            // replace it. Buying off needs none under way.
            if (q.type == accept && left > 0 && !isUnderWay)
                world.MakeErrand(player);
            else if (q.type == handIn && left > 0 && isUnderWay)
                world.EndErrands(player, 1, () => world.GiveWished(player, q.extra), thing, money);
            else if (q.type == finishAll && left > 0)
                world.EndErrands(player, left, () => world.Pay(player, (ECurrecyType.Diamond, world.Tables.GetConfig().randTaskCost)), thing, money);
        }

        yield return new Role_RoleInfo.request { roleAttr = new() { rid = role.rid, randTaskTimes = role.randTaskTimes, randTaskId = role.randTaskId ?? [], randTaskType = role.randTaskType } };
        yield return new Role_RandTask.response { randTaskTimes = role.randTaskTimes, randTaskId = role.randTaskId ?? [], randTaskType = role.randTaskType, type = q.type };
    }

    internal void MakeErrand(Player player)
    {
        var role = player.Role;
        var kinds = WildKinds();
        // A pet is wished for at half the role's level, rounded down but at least 1: level 61 asks
        // for 30, level 1 for 1. Without wild kinds it is always things, one to three of them.
        if (kinds.Count > 0 && _dice.Next(100) < PetsOfHundred)
        {
            (role.randTaskType, role.randTaskId) = (ForPet, [kinds[_dice.Next(kinds.Count)], Math.Max(1, role.level / 2)]);
            return;
        }

        (role.randTaskType, role.randTaskId) = (ForThings, [.. CheapThings().OrderBy(_ => _dice.Next()).Take(_dice.Next(1, MostThings + 1)).Select(good => good.Id)]);
    }

    internal bool GiveWished(Player player, long petIndex)
    {
        var (wished, bill) = (player.Role.randTaskId.OrEmpty(), new Bill(this, player));
        if (player.Role.randTaskType == ForThings)
            wished.ForEach(id => bill.Add(new requireInfo { itemId = id, itemNum = 1 }));
        else if (wished is not [var kind, var level, ..] || !player.Pets.TryGetValue(petIndex, out var pet) || !Bill.Fits(pet, new() { petId = kind, petLevel = (int)level }) || !bill.Add(pet))
            return false;
        return bill.Settle();
    }

    internal void EndErrands(Player player, long number, Func<bool> pay, activityrequireInfo thing, activityrequireInfo money)
    {
        // Asked before pay, which already takes what is owed: a full bag must not cost the player
        // anything. For several errands the room is for all their things, so 3 errands of 2 things
        // need room for 6.
        if (!HasRoom(player, thing.extraItemId, number * thing.extraItemNum))
        {
            player.Send(Tell(BagIsFull));
            return;
        }

        if (!pay())
        {
            player.Send(Tell(Lacking));
            return;
        }

        // The wish is cleared together with the counting, so that the same errand can't be handed
        // in twice.
        var role = player.Role;
        (role.randTaskTimes, role.randTaskId, role.randTaskType) = (role.randTaskTimes + number, [], 0);
        Award(player, thing.extraItemId, number * thing.extraItemNum, ((ECurrecyType)money.currencyType, number * money.currencyValue));
        Achieve(player, Feat.Entrusts, (int)number);
    }
}
