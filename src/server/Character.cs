/*
 * Handles what players change about their own role: attribute points, elements, stored plans of
 * both, name, looks, mounts and rebirth. Requests come in through the methods marked as rules, and
 * each checks, pays and only then changes the role. Both kinds of plan share StatesOf and Handle,
 * which decide what may be done with a place, while SetPoints and SetElements do the real change,
 * for plans as well as for direct requests. These two refuse by themselves and tell the player the
 * new numbers, so their callers only pass the result on.
 */
using System.Globalization;

namespace Server;

/// <summary>Points, elements, plans, name and looks of a role.</summary>
internal sealed partial class Character(World world) : Topic(world)
{
    /// <summary>
    /// States of a place for plans. They are kept with the player and sent to him as they are, so
    /// the numbers can't change freely.
    /// </summary>
    private const long PlanLocked = 1, PlanEmpty = 2, PlanUsed = 4;
    internal const int ChangeLook = 49, ChooseRide = 14;
    private const long RebirthsForPlans = 5, LevelForPlans = 140;
    private const int PointPlans = 3, ElementPlans = 5, FullElement = 100, ElementStep = 10;
    internal const int FirstLife = 100;
    /// <summary>
    /// Free points after a rebirth are this times the count of rebirths: the third gives 180.
    /// </summary>
    private const int PointsPerLife = 60;
    /// <summary>
    /// What a request asks to be done with a place. Handle pairs these with the states above.
    /// </summary>
    private const long PlanUnlock = 1, PlanSave = 2, PlanApply = 3, PlanDelete = 4;

    [Rule]
    internal IEnumerable<SprotoTypeBase> Spend(Player player, Role_RoleAddBasePoint.request q)
    {
        // Each number is checked by itself before they are summed, so negative or huge ones never
        // reach the sum. With 10 free points, 4, 4 and 4 pass singly but fail together as 12.
        // Spending nothing is refused as well.
        var (role, added) = (player.Role, new[] { q.addVit, q.addStr, q.addStam, q.addSpeed });
        if (added.Any(points => points < 0 || points > role.potentialPoint)
            || added.Sum() is var all && (all == 0 || all > role.potentialPoint))
            return [Tell(TextId.TooFewAttributePoints)];
        // SetPoints wants the new totals, not what is added, and does the telling.
        SetPoints(player, role.vitality + q.addVit, role.strength + q.addStr, role.stamina + q.addStam, role.speed + q.addSpeed);
        return [];
    }

    /// <summary>
    /// Even asking fills up the kept list of states, so a player's first look gives 2, 1, 1: one
    /// empty place and two locked ones.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Plans(Player player, Role_GetRolePointSave.request q) =>
        [new Role_GetRolePointSave.response { statusList = StatesOf(player.PointPlans, PointPlans) }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Plans(Player player, Role_GetRoleAttributePlan.request q) =>
        [new Role_GetRoleAttributePlan.response { statusList = StatesOf(player.ElementPlans, ElementPlans) }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Plan(Player player, Role_RolePointSave.request q)
    {
        var (role, states) = (player.Role, StatesOf(player.PointPlans, PointPlans));
        var plans = role.pointSave ??= [];
        // Saving and applying reach into the plans by the same index as the states, so there must
        // be at least as many plans before Handle runs.
        while (plans.Count < states.Count)
            plans.Add(new());
        // Both lambdas must pair the fields with the attributes in the same way, or a plan would
        // come back with its points swapped. Applying fails if the plan needs more points than the
        // role has now, as can happen after a rebirth.
        var isOK = Handle(player, states, q.action, q.addIndex,
            at => plans[at] = new() { hp = role.vitality, gj = role.strength, fy = role.stamina, mj = role.speed },
            at => plans[at] is var plan && SetPoints(player, plan.hp, plan.gj, plan.fy, plan.mj));
        if (isOK)
            yield return player.Changed(new() { pointSave = plans });
        yield return new Role_RolePointSave.response { isOK = isOK, action = q.action, addIndex = q.addIndex };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Plan(Player player, Role_RoleAttributePlanSave.request q)
    {
        var (role, states) = (player.Role, StatesOf(player.ElementPlans, ElementPlans));
        var plans = role.attributePlanList ??= [];
        while (plans.Count < states.Count)
            plans.Add(new());
        // Applying goes through SetElements, so a plan whose sum differs from that of the role's
        // present elements is refused.
        var isOK = Handle(player, states, q.action, q.addIndex,
            at => plans[at] = new() { earth = role.earth, water = role.water, fire = role.fire, wind = role.wind },
            at => plans[at] is var plan && SetElements(player, plan.earth, plan.water, plan.fire, plan.wind));
        if (isOK)
            yield return player.Changed(new() { attributePlanList = plans });
        yield return new Role_RoleAttributePlanSave.response { isOK = isOK, action = q.action, addIndex = q.addIndex };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Reshape(Player player, Role_changeRoleAttribute.request q)
    {
        var money = (ECurrecyType)q.currency;
        // A currency without a price is refused like a wrong spread. The spread is checked before
        // paying, since SetElements would find the fault only when the money is gone.
        var isOK = Tables.GetConfig().ElementsPrice(money) is { } price && AreElements(player.Role, q.earth, q.water, q.fire, q.wind)
            ? World.Bag.Pay(player, (money, price)) && SetElements(player, q.earth, q.water, q.fire, q.wind)
            : Refuse(player, TextId.ElementsNotPossible);
        yield return new Role_changeRoleAttribute.response { isOK = isOK };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Rename(Player player, Role_NewChangeRoleName.request q)
    {
        var (role, name) = (player.Role, q.newName?.Trim() ?? "");
        // The spelling comes first, so a malformed name is never looked up, and the message below
        // can tell the two faults apart.
        var isFree = Spelling.IsRoleName(name) && World.Names.IsFree(name, World.Friends.UidOf(player), player);
        if (!isFree)
            yield return Tell(Spelling.IsRoleName(name) ? TextId.NameTakenOrForbidden : TextId.NameRules);
        var isOK = isFree && World.Bag.Pay(player, (ECurrecyType.Diamond, Tables.GetConfig().changeName));
        if (isOK)
        {
            World.Roles.Rename(player, name);
            yield return player.Changed(new() { name = name });
        }

        // Carries the name from the role, not the one asked for, so after a refusal the player
        // gets the name he still has.
        yield return new Role_NewChangeRoleName.response { isOK = isOK, newName = role.name };
    }

    /// <summary>Another character, or another colour. What is worn over it stays on.</summary>
    internal void Remodel(Player player, long image, string? currency)
    {
        var role = player.Role;
        // A currency that can't be read becomes the default kind, and one without a price costs 0.
        // As a price below 1 is refused, neither way leads to a free look.
        var kind = long.TryParse(currency, CultureInfo.InvariantCulture, out var number) ? (ECurrecyType)number : default;
        var price = Tables.GetConfig().LookPrice(kind) ?? 0;
        var head = Characters.HeadOf(image);
        var isOK = price < 1 || head < 1 ? Refuse(player, TextId.ConditionsNotMet)
            : role.WhyNotBecome(image) is not 0 and var fault ? Refuse(player, fault)
            : World.Bag.Pay(player, (kind, price));
        if (!isOK)
            return;
        (role.rawImageId, role.headId) = (image, head);
        World.Looks.ShowBody(player);
        World.Roles.TellOfCard(player);
        player.Send(Tell(TextId.LookChanged));
    }

    /// <summary>The mount at this place of those that a thing offers.</summary>
    internal void TakeRide(Player player, long place, string? itemIndex)
    {
        // The index comes as text from outside, so it must name a thing that the player has, that
        // lies in his bag and whose kind carries this script.
        if (long.TryParse(itemIndex, CultureInfo.InvariantCulture, out var index) && player.Items.TryGetValue(index, out var item)
            && item.itemStorge == (long)ItemStorge.BAG
            && Tables.GetItemByID(item.itemId) is { } kind && kind.scripts.Contains(1071))
        {
            // Places count from 1 and the list from 0. The thing is used up only if LearnToRide
            // gives more than 0.
            if (World.Uses.LearnToRide(player, Uses.NumberIn(kind.arg, (int)place - 1)) > 0)
                World.Bag.Take(player, item, 1);
        }
        else
            Refuse(player, TextId.ItemUselessNow);
    }

    /// <summary>Back to the first level, with more points to spend than the last time.</summary>
    [Word("trans")]
    internal IEnumerable<SprotoTypeBase> LiveAgain(Player player, Talk talk)
    {
        // The line of talk sets both bounds: trans is the count of rebirths at which no more are
        // given, level the least level needed.
        var (role, needs) = (player.Role, talk.Line.script!);
        if (role.trans >= needs.trans)
            return [Tell(TextId.NoMoreLives, $"{needs.trans}")];
        if (role.level < needs.level)
            return [Tell(TextId.TaskNeedsLevel, Tables.LevelInWords(role.trans, needs.level))];
        Renew(player);
        // Comes after Renew, so the choice of useful gifts is made for the reborn role, not for
        // the one before.
        World.Gifts.Give(player, talk.Line.anwserinfo.OrEmpty().Where(gift => World.Tasks.HasUseFor(player, gift.itemId))
            .Select(gift => new Gift(gift.itemId, gift.itemNum)));
        return [Tell(TextId.FirstDayAgain)];
    }

    /// <summary>
    /// Starts the role over. Attributes and level are reset before Strengthen and Spend run, and
    /// life and mana are filled after them, to whatever maximum they leave. Stored plans stay.
    /// </summary>
    internal void Renew(Player player)
    {
        var role = player.Role;
        role.trans++;
        role.level = 1;
        role.exp = 0;
        role.nextExp = World.Levels.NextLevel(1);
        role.vitality = 0;
        role.strength = 0;
        role.stamina = 0;
        role.speed = 0;
        // Needs the count already raised above. Points that were spent or free before are gone, as
        // this replaces them.
        role.potentialPoint = role.trans * PointsPerLife;
        (role.hpMax, role.mpMax) = (FirstLife + player.WornLife, FirstLife + player.WornMagic);
        World.Equipment.Strengthen(player);
        World.Points.Spend(player);
        (role.hp, role.mp) = (role.hpMax, role.mpMax);
        player.Show(new() { rid = role.rid, level = role.level, trans = role.trans });
        player.Send(new Role_RoleInfo.request { roleAttr = role });
        World.Roles.TellOfCard(player);
    }

    /// <summary>
    /// Lengthens the kept list itself and returns it, so changes to the result last. The first
    /// place starts empty, later ones locked, and existing states aren't touched.
    /// </summary>
    private static List<long> StatesOf(List<long> states, int count)
    {
        while (states.Count < count)
            states.Add(states.Count == 0 ? PlanEmpty : PlanLocked);
        return states;
    }

    /// <summary>
    /// Does one action on one place and says whether it worked. Only the pairs of action and state
    /// below are possible: a used place must be deleted before it can be saved again, and a locked
    /// one must be bought first.
    /// </summary>
    private bool Handle(Player player, List<long> states, long action, long index, Action<int> save, Func<int, bool> apply)
    {
        if (player.Role is { trans: < RebirthsForPlans } or { level: < LevelForPlans })
            return Refuse(player, TextId.RoleNeedsFiveRebirths);
        // Checked as a long, before the cast, so a huge index can't wrap round to a valid one.
        if (index < 0 || index >= states.Count)
            return Refuse(player, TextId.NothingThere);
        var at = (int)index;
        switch (action, states[at])
        {
            case (PlanUnlock, PlanLocked):
                if (!World.Bag.Pay(player, (ECurrecyType.Diamond, Tables.GetConfig().rolePointSaveCost)))
                    return false;
                states[at] = PlanEmpty;
                return true;
            case (PlanSave, PlanEmpty):
                save(at);
                states[at] = PlanUsed;
                return true;
            case (PlanApply, PlanUsed):
                return apply(at);
            case (PlanDelete, PlanUsed):
                // Only the state changes. The old plan stays in its list, out of reach until a
                // save overwrites it.
                states[at] = PlanEmpty;
                return true;
            default:
                return Refuse(player, TextId.NothingThere);
        }
    }

    /// <summary>
    /// Gives all spent points back as free ones. With none spent the player is told so and nothing
    /// changes; 1 means that they were taken back.
    /// </summary>
    internal long TakeBackPoints(Player player)
    {
        var role = player.Role;
        if (role.vitality + role.strength + role.stamina + role.speed <= 0)
        {
            Refuse(player, TextId.NoPointsGiven);
            return Uses.Settled;
        }

        if (!SetPoints(player, 0, 0, 0, 0))
            return Uses.NotUsed;
        player.Send(Tell(TextId.PointsTakenBack));
        return 1;
    }

    /// <summary>Spreads all the points that the role has anew; what is left over is free.</summary>
    internal bool SetPoints(Player player, long vitality, long strength, long stamina, long speed)
    {
        var role = player.Role;
        // The sum of free and spent points stays the same. With 10 free and 20 in vitality, asking
        // for 25 vitality leaves 5 free; asking for 31 gives -1 and is refused.
        var free = role.potentialPoint + role.vitality + role.strength + role.stamina + role.speed - vitality - strength - stamina - speed;
        if (free < 0)
            return Refuse(player, TextId.TooFewAttributePoints);
        // Must be worked out before the old values are overwritten. Only the difference is added
        // to the maximum, so life from other sources stays in it: 5 points moved from strength to
        // vitality bring 15.
        var life = LifeOf(vitality, strength, stamina, speed) - LifeOf(role.vitality, role.strength, role.stamina, role.speed);
        role.vitality = vitality;
        role.strength = strength;
        role.stamina = stamina;
        role.speed = speed;
        role.potentialPoint = free;
        // Whoever spreads them to and fro isn't healed by it.
        (role.hp, role.hpMax) = (Fighter.ShareOf(role.hp, role.hpMax, role.hpMax + life), Math.Max(1, role.hpMax + life));
        // Has to run on the new points and before the message, which reads attack, defence and
        // agility from the role.
        World.Equipment.Strengthen(player);
        player.TellSelf(new()
        {
            vitality = vitality,
            strength = strength,
            stamina = stamina,
            speed = speed,
            potentialPoint = free,
            hp = role.hp,
            hpMax = role.hpMax,
            physicalAttack = role.physicalAttack,
            physicalDefense = role.physicalDefense,
            agile = role.agile,
        });
        return true;
    }

    /// <summary>
    /// A point of vitality counts four times, the others once: 10, 5, 5 and 0 make 50.
    /// </summary>
    internal static long LifeOf(long vitality, long strength, long stamina, long speed) => 4 * vitality + strength + stamina + speed;

    /// <summary>As many points as before, in full steps, and never two that fight each other.</summary>
    private static bool AreElements(RoleAttr role, long earth, long water, long fire, long wind) =>
        new[] { earth, water, fire, wind }.All(e => e is >= 0 and <= FullElement && e % ElementStep == 0)
        && earth + water + fire + wind == role.earth + role.water + role.fire + role.wind && !(earth > 0 && fire > 0)
        && !(wind > 0 && water > 0);

    /// <summary>
    /// Checks again by itself, because stored plans come here unchecked. Nothing is changed on a
    /// refusal.
    /// </summary>
    private static bool SetElements(Player player, long earth, long water, long fire, long wind)
    {
        var role = player.Role;
        if (!AreElements(role, earth, water, fire, wind))
            return Refuse(player, TextId.ElementsNotPossible);
        role.earth = earth;
        role.water = water;
        role.fire = fire;
        role.wind = wind;
        player.TellSelf(new() { earth = earth, water = water, fire = fire, wind = wind });
        return true;
    }
}

public sealed partial class Player
{
    /// <summary>
    /// The states of the places only. The plans themselves lie in the role's record under the same
    /// indexes.
    /// </summary>
    [Kept] internal readonly List<long> PointPlans = [], ElementPlans = [];
}
