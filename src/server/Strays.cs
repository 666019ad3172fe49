/*
 * Runs two menu services for pets, rebirth and trade-in, and keeps a stray on one map for players
 * to pick up. Both services are reached through their words with a Talk, and refuse before they
 * change anything. Pass and PickUp share All and _untilStray: Pass sets a stray out while All is
 * empty and the wait is over, and PickUp takes it away and starts the wait again.
 */
namespace Server;

/// <summary>Pets that are handed to people, and those that wait on a map for somebody who takes them along.</summary>
internal sealed class Strays(World world) : Topic(world)
{
    internal const long Gone = -1;
    /// <summary>
    /// The rid of a stray is FirstStray plus the ID of its kind, so kind 12 gets 800_000_013.
    /// </summary>
    private const long FirstStray = 800_000_001, StrayMap = 102;
    private const double StrayReturns = 60;

    internal readonly List<RoleAttr> All = [];
    /// <summary>
    /// Seconds until a stray may come. It starts at zero and runs on below it, so the first visitor
    /// needn't wait.
    /// </summary>
    private double _untilStray;

    [Word("transmigraPet")]
    internal IEnumerable<SprotoTypeBase> BeginAnew(Player player, Talk talk)
    {
        var needs = talk.Line.script!;
        if (player.Pets.GetValueOrDefault(talk.Chosen.petIndex) is not { } pet)
            return [Tell(TextId.NoSuchPet)];
        // The level must lie above the bound: with needPetLevel 50, a pet of level 50 is refused
        // and one of 51 passes.
        if (pet.trans != needs.trans || pet.level <= needs.needPetLevel)
            return [Tell(TextId.ConditionsNotMet)];

        Renew(pet);
        return [new Pet_PetInfo.request { petInfo = new() { [pet.petIndex] = pet } }, Tell(TextId.BegunAnew, pet.name)];
    }

    /// <summary>The pet starts at the first level again, and grows better from there.</summary>
    internal void Renew(PetInfo pet) => PetMaker.Change(pet, () =>
    {
        pet.trans++;
        pet.exp = 0;
        pet.level = 1;
        World.Furnace.BearAnew(pet, PetGrowth.Reborn(pet.Growth), PetGrowth.Reborn);
    });

    [Word("petRecycle")]
    internal IEnumerable<SprotoTypeBase> TakeIn(Player player, Talk talk)
    {
        // A single index from 0 up wins over the list. Distinct keeps a pet that is named twice
        // from being rewarded twice.
        var indexes = talk.Chosen.petIndex >= 0 ? [talk.Chosen.petIndex] : talk.Chosen.petIndexList.OrEmpty().Distinct().ToList();
        var pets = indexes.Select(index => player.Pets.GetValueOrDefault(index)).ToList();
        // One fault keeps all the pets where they are. An index without a pet arrives as null, and
        // the pet! below relies on WhyNot finding fault with it.
        if (pets.ConvertAll(pet => player.Belongings.WhyNot(pet, Aim.Exchange)).Find(why => why != 0) is not 0 and var fault)
            return [Tell(fault)];
        var rewards = pets.ConvertAll(pet => talk.Line.RewardsFor(pet!));
        // An empty choice gets past the check above, as Find gives 0 for an empty list.
        if (pets.Count == 0 || rewards.Exists(reward => reward.Count == 0))
            return [Tell(TextId.SomePetsNotWanted)];

        indexes.ForEach(index => World.Pets.Lose(player, index));
        // NumberOf turns "2-5" into Dice.Next(2, 6). Text that isn't such a range, like "5-2",
        // falls back to itemNum, and to 1 if that is lower.
        World.Gifts.Give(player,
            rewards.SelectMany(reward => reward)
                .Select(part => new Gift(part.itemId, NumberOf(part), (long)part.currencyType, part.currencyValue)));
        return [];
    }

    /// <summary>"2-5" is any number between them.</summary>
    private long NumberOf(anwserScript reward) =>
        (reward.itemRandNum ?? "").Split('-') is [var from, var to] && int.TryParse(from, out var least)
            && int.TryParse(to, out var most) && most >= least
        ? Dice.Next(least, most + 1)
        : Math.Max(1, reward.itemNum);

    /// <summary>A pet that somebody has left behind sits in the meadow, and after a while another one.</summary>
    internal override void Pass(double seconds)
    {
        _untilStray -= seconds;
        if (All.Count > 0 || _untilStray > 0 || !Players.Values.Any(p => p.Online && p.Role.map == StrayMap))
            return;
        if (Tables.Monster.Where(kind => kind is { quality: 0, petType: < Fusion.Types }).ToList() is not { Count: > 0 } kinds
            || World.GroundOf(StrayMap) is not { } ground)
            return;
        var (kind, at) = (kinds[Dice.Next(kinds.Count)], World.People.Somewhere(ground, cell => ground.IsInView(cell.X, cell.Y)));
        All.Add(new()
        {
            rid = FirstStray + kind.ID,
            roleType = (long)RoleType.NPC,
            isPetNpc = true,
            headId = kind.ID,
            imageId = kind.imageId,
            map = StrayMap,
            nowPos = World.Cell(at.X, at.Y),
            targetPos = World.Cell(at.X, at.Y),
            action = (long)ActionEnum.STAND,
            dir = 1,
        });
        foreach (var player in Players.Values.Where(p => p.Online && p.Role.map == StrayMap))
            player.Send(new Role_RoleInfoList.request { roleAttr = All });
    }

    /// <summary>
    /// Talks.Interact comes here without asking Hears, so nearness is checked here. Somebody else
    /// may have been quicker, and that test comes first because the next one reads the stray.
    /// </summary>
    internal void PickUp(Player player, long rid)
    {
        var stray = All.Find(s => s.rid == rid);
        var fault = stray == null ? TextId.NothingThere
            : !World.Talks.IsNear(player, stray.map, stray.nowPos.x, stray.nowPos.y) ? TextId.TooFarAway
            : !IsFree(player) ? TextId.ForbiddenInBattle
            : player.Pets.Count >= Pets.Most ? TextId.PetPlacesAreFull : 0;
        if (fault != 0)
        {
            Refuse(player, fault);
            return;
        }

        All.Remove(stray!);
        _untilStray = StrayReturns;
        World.Pets.Give(player, Tables.GetMonsterByID(stray!.headId)!, 1);
        foreach (var other in Players.Values.Where(p => p.Online && p.Role.map == stray.map))
            other.Send(new Role_RoleInfoList.request { roleAttr = [new() { rid = rid, aoiDelete = true, aoiDelMap = stray.map }] });
    }
}
