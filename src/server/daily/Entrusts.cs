/*
 * Runs a role's errands of the day, each a wish for up to three things or for one pet. Run answers
 * the client: it begins the day if need be, counts what is left, and goes on to Make for a new
 * errand or to End for one handed in or for all the rest bought off. The wish is kept in the role
 * as randTaskType and randTaskId; the number done stands both in the role and in the ledger.
 */
namespace Server;

/// <summary>Errands: somebody wants some things from the shops, or a pet from the wild.</summary>
internal sealed class Entrusts(World world) : Topic(world)
{
    internal const int PetsOfHundred = 25;
    private const int ForThings = 1, ForPet = 2, MostThings = 3;

    /// <summary>How many a role has done today.</summary>
    internal static readonly Once Done = new("entrust", Each.Role, Per.Day);

    [Rule]
    internal IEnumerable<SprotoTypeBase> Run(Player player, Role_RandTask.request q)
    {
        const int row = 3, accept = 1, handIn = 2, finishAll = 3;
        var role = player.Role;
        // Has to come before the counting: on a new day it sets randTaskTimes anew and drops the
        // errand of the day before.
        World.Days.Begin(player);
        if (Tables.OpenActivity(row)?.reward is [_, var thing, var money, ..] rewards)
        {
            // The first row with a maxRoleNum of at least 1 holds the day's limit: 10 there and 7
            // done leave 3. Without such a row nothing is left, and no branch below is taken.
            var left = (rewards.Find(reward => reward.maxRoleNum >= 1)?.maxRoleNum ?? 0) - role.randTaskTimes;
            var isUnderWay = role.randTaskId is { Count: > 0 };
            if (q.type == accept && left > 0 && !isUnderWay)
                Make(player);
            else if (q.type == handIn && left > 0 && isUnderWay)
                End(player, 1, () => GiveWished(player, q.extra), thing, money);
            else if (q.type == finishAll && left > 0)
                End(player, left, () => World.Bag.Pay(player, (ECurrecyType.Diamond, Tables.GetConfig().randTaskCost)),
                    thing, money);
        }

        yield return player.Changed(new()
        {
            randTaskTimes = role.randTaskTimes,
            randTaskId = role.randTaskId ?? [],
            randTaskType = role.randTaskType,
        });
        // There is no flag for a refusal: the same answer goes out with the values unchanged.
        yield return new Role_RandTask.response
        {
            randTaskTimes = role.randTaskTimes,
            randTaskId = role.randTaskId ?? [],
            randTaskType = role.randTaskType,
            type = q.type,
        };
    }

    private void Make(Player player)
    {
        var role = player.Role;
        // Next(100) gives 0 to 99, so 25 numbers in a hundred ask for a pet. If Wish gives null
        // the pattern fails, and things are chosen instead.
        if (Dice.Next(100) < PetsOfHundred && World.Wild.Wish(role.level) is var (kind, level))
        {
            (role.randTaskType, role.randTaskId) = (ForPet, [kind, level]);
            return;
        }

        (role.randTaskType, role.randTaskId) = (ForThings,
            [.. Tables.CheapThings(role.level).OrderBy(_ => Dice.Next()).Take(Dice.Next(1, MostThings + 1)).Select(good => good.Id)]);
    }

    private bool GiveWished(Player player, long petIndex)
    {
        var (wished, bill) = (player.Role.randTaskId.OrEmpty(), new Bill(World, player));
        if (player.Role.randTaskType == ForThings)
            wished.ForEach(id => bill.Add(new requireInfo { itemId = id, itemNum = 1 }));
        else
        {
            var (kind, level) = wished is [var asked, var least, ..] ? (asked, least) : default;
            if (!bill.Add(player.Pets.GetValueOrDefault(petIndex), new() { petId = kind, petLevel = (int)level }))
                return false;
        }

        return bill.Settle();
    }

    private void End(Player player, long number, Func<bool> pay, activityrequireInfo thing, activityrequireInfo money)
    {
        // Nothing has changed yet, so an errand that could not be paid for stays under way.
        if (!pay())
            return;

        var role = player.Role;
        // Days.Begin reads randTaskTimes back from this note, so both must grow by the same
        // number.
        World.Ledger.Note(player, Done, times: number);
        role.randTaskTimes += number;
        role.randTaskId = [];
        role.randTaskType = 0;
        World.Gifts.Give(player,
            new Gift(thing.extraItemId, number * thing.extraItemNum, (long)money.currencyType, number * money.PaidAt(role.level)));
        World.Days.Achieve(player, Feat.Entrusts, (int)number);
    }
}
