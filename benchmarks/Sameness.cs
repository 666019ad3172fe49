/*
 * Plays random deeds on the pets and piles of a server world and checks after each that nothing
 * has changed but what the deed is about. Play repeats one round: Prepare fills up what earlier
 * rounds have used, a random deed goes through Check, and then HandlePiles does. A deed acts on
 * the world at once and returns a function from the pet's former Being to the expected one. Check
 * applies that to the chosen pet and holds the others to what they were. Differences are counted
 * in Faults, not thrown, and the seed goes to both the dice and the world.
 */
using Data;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>Dresses, locks, binds, stores, shows, sends, sells, joins and dates pets and things at random,
/// and compares each with itself before and after. Only what a deed is about may change.</summary>
public sealed class Sameness
{
    private const int Fox = 1001, Berry = 1002, Drawable = 1008, LifeSkill = 41, FewPets = 6;
    /// <summary>
    /// Piles limits the bag's entries of whatever kind, while PilesNow compares Meal alone, so
    /// stones and drawing material that deeds bring in don't upset the totals.
    /// </summary>
    private const int Meal = 2001, ElementStone = 2017, DrawingMaterial = 3002, Converting = 1076, Piles = 12;

    /// <summary>What a pet is, and what belongs to it.</summary>
    private readonly record struct Being(
        string Kind, string Elements, string Values, long Life, long Bind, long Lock, long Look, long Until);

    private readonly World _world;
    private readonly Random _dice;
    private readonly Player _me, _friend;
    private readonly (string Name, Func<PetInfo, Func<Being, Being>> Do)[] _deeds;
    /// <summary>
    /// The world reads this field through the lambda given as Now, so its time stands still during
    /// a deed and moves on by 60 in each Prepare.
    /// </summary>
    private long _now = 1_800_000_000;

    /// <summary>What has changed by something else, and how often.</summary>
    public readonly Dictionary<string, int> Faults = [];

    public Sameness(Configs tables, Func<long, byte[]?> mapFile, int seed)
    {
        _dice = new(seed);
        _world = new(seed) { Tables = tables, MapFile = mapFile, Wild = { IsOn = false }, Now = () => _now, MostPerSecond = int.MaxValue };
        (_me, _friend) = (Enter("一"), Enter("二"));
        _world.Friends.Befriend(_world.Friends.UidOf(_me), _world.Friends.UidOf(_friend));
        _deeds =
        [
            ("wear", Wear), ("lock", Lock), ("bind", Bind), ("date", Date), ("convert", Convert), ("store", Store), ("send", Send),
            ("sell", Sell), ("set free", SetFree), ("collect", Collect), ("fight", Fight), ("remember", Remember), ("draw", Draw),
        ];
    }

    public void Play(int deeds)
    {
        for (var i = 0; i < deeds; i++)
        {
            Prepare();
            var pet = Any([.. _me.Pets.Values]);
            var (name, deed) = Any(_deeds);
            // The deed is wrapped in a lambda because Check must record the world before it runs.
            Check(name, pet.rankNum, () => deed(pet));
            // Pets() leaves out numbers below 1, so 0 matches no pet, and handling piles may
            // change none of them.
            Check("pile", 0, HandlePiles);
        }
    }

    /// <summary>
    /// Makes a player with no client: it counts as online, and its Wire takes each message and
    /// drops it.
    /// </summary>
    private Player Enter(string name)
    {
        var player = _world.Create(new() { name = name, imageId = 100000, headId = 1 });
        _world.Accounts.Add(new() { Name = name, Roles = [player.Role.rid] });
        (player.Online, player.Wire) = (true, (_, _) => { });
        player.Role.level = 150;
        return player;
    }

    private void Prepare()
    {
        _me.Fight?.Abandon(_me);
        _me.Role.status = (long)RoleStatus.NORMAL;
        _now += 60;
        _world.Bag.Earn(_me, (ECurrecyType.Diamond, 100_000), (ECurrecyType.Stone, 100_000), (ECurrecyType.OnLine, 100_000));
        while (_me.Pets.Count < FewPets)
        {
            var pet = _world.Pets.Give(_me, _world.Tables.GetMonsterByID(Any([Fox, Drawable, Berry]))!, 140);
            pet.trans = 1;
            pet.skills!.Add(new() { skillId = LifeSkill, skillLevel = 1, skillType = 1 });
            if (_world.Tables.GetPetSkinNumberByID((int)pet.petId) is { } looks)
                _world.PetCare.ChangeLooks(pet, [looks.skinArr[0]]);
            // Check follows pets by rankNum, and Pets() passes over those without a positive one,
            // so a new pet needs its number before the first deed.
            _world.Contests.NumberOf(_me, pet);
        }

        // Health is drawn anew, since a pet that was always at its full hpMax could not show that
        // a deed had healed it. The upper bound of Next is exclusive, hence the + 1: hpMax 300
        // gives 1 to 300.
        foreach (var pet in _me.Pets.Values)
            pet.hp = _dice.Next(1, (int)pet.hpMax + 1);
        while (_me.Items.Count < Piles)
        {
            var pile = new ItemInfo { itemId = Meal, overlay = _dice.Next(1, 99) };
            (pile.itemLock, pile.bind) = (_dice.Next(3) == 0, _dice.Next(3) == 0 ? 1 : 0);
            // About a third of the piles expire, at one of two times 90,000 apart. In seconds that
            // is more than a day (86,400), so the two have different dates and count as different
            // kinds in PilesNow.
            if (_dice.Next(3) == 0)
                pile.limitTime = _now + 10_000_000 + 90_000 * _dice.Next(2);
            _world.Bag.Put(_me, pile);
        }
    }

    private void Check(string deed, long about, Func<Func<Being, Being>> perform)
    {
        var (pets, piles) = (Pets(), PilesNow());
        var change = perform();
        var now = Pets();
        foreach (var (number, was) in pets)
        {
            // A pet that is wholly unchanged passes, even if the deed foresaw a change, so a
            // refused request is no fault. Only the pet numbered by the deed may differ, and then
            // it must equal the foretold Being in every field.
            if (!now.TryGetValue(number, out var pet))
                Fault(deed, "a pet is gone");
            else if (pet != was && !(number == about && pet == change(was)))
                Fault(deed, $"{was} became {pet}");
        }

        var after = PilesNow();
        // The union also covers kinds found on one side only; the missing side counts as (0, 0).
        foreach (var kind in piles.Keys.Union(after.Keys))
        {
            var (had, has) = (piles.GetValueOrDefault(kind), after.GetValueOrDefault(kind));
            // Pieces may become locked but not unlocked, as when a locked pile joins an open one.
            // With 10 locked and 5 open of one kind, (15, 10) may become (15, 15), but neither
            // (15, 5) nor (14, 10).
            if (had.Number != has.Number || has.Locked < had.Locked)
                Fault(deed, $"{had} things, marked {kind}, became {has}");
        }
    }

    private void Fault(string deed, string what) => Faults[$"{deed}: {what}"] = Faults.GetValueOrDefault($"{deed}: {what}") + 1;

    /// <summary>
    /// The key is rankNum because Draw swaps petIndex between pets. ToDictionary throws if two
    /// possessions bear the same number, so a doubled pet ends the run.
    /// </summary>
    private Dictionary<long, Being> Pets() => _world.Possessions().Select(owned => owned.Pet).OfType<PetInfo>()
        .Where(pet => pet.rankNum > 0).ToDictionary(pet => pet.rankNum, BeingOf);

    /// <summary>
    /// Lists are joined into text so that the record's equality compares their contents, not their
    /// references. Status and petIndex are left out, since deeds change them in passing.
    /// </summary>
    private static Being BeingOf(PetInfo pet) => new(
        $"{pet.petId} {pet.imageId} {pet.level} {pet.trans} {pet.petStar} {pet.name}",
        $"{pet.earth} {pet.water} {pet.fire} {pet.wind}",
        $"{pet.hpMax} {pet.physicalAttack} {pet.physicalDefense} {pet.agile} {string.Join(',', pet.petSkinArr.OrEmpty())}",
        pet.hp, pet.bind, pet.petLock, pet.usePetSkin, pet.petTime);

    /// <summary>Each kind of pile with its marks: how many pieces, and how many of them locked.</summary>
    private Dictionary<string, (long Number, long Locked)> PilesNow() =>
        _world.Possessions().Select(owned => owned.Item).OfType<ItemInfo>().Where(item => item.itemId == Meal)
            .GroupBy(item => $"{item.bind} {Days.DateOf(item.limitTime)}")
            .ToDictionary(piles => piles.Key,
                piles => (piles.Sum(pile => pile.overlay), piles.Where(pile => pile.itemLock).Sum(pile => pile.overlay)));

    /// <summary>
    /// Needs at least one element: for an empty list the index is 0 and the access throws.
    /// </summary>
    private T Any<T>(IReadOnlyList<T> all) => all[_dice.Next(all.Count)];
    private void Say(SprotoTypeBase request) => _world.Receive(_me, request, null);
    private static Being Same(Being being) => being;

    private Func<Being, Being> Wear(PetInfo pet)
    {
        // The added 0 leaves something to choose for a pet that has no looks.
        var look = Any([0, .. pet.petSkinArr.OrEmpty()]);
        Say(new PetSkin_GetUsePetSkinInfo.request { petID = pet.petIndex, skinIndex = look });
        return was => was with { Look = look };
    }

    private Func<Being, Being> Lock(PetInfo pet)
    {
        Say(new NewPet_NewPetLock.request { petIndex = pet.petIndex });
        // The request names no wanted state, so the expected one is the opposite of the former: 0
        // becomes 1, and 1 becomes 0.
        return was => was with { Lock = 1 - was.Lock };
    }

    private Func<Being, Being> Bind(PetInfo pet)
    {
        // Set directly, without a request, so that later deeds meet both bound and unbound pets.
        pet.bind = _dice.Next(3) == 0 ? 1 : 0;
        return was => was with { Bind = pet.bind };
    }

    private Func<Being, Being> Date(PetInfo pet)
    {
        // At 60 a round, this date lies more than 1.6 million rounds ahead, so pets don't run out
        // during shorter runs.
        pet.petTime = _now + 100_000_000;
        return was => was with { Until = pet.petTime };
    }

    private Func<Being, Being> Convert(PetInfo pet)
    {
        var stone = _world.Bag.Make(ElementStone, 1).Single();
        _world.Bag.Put(_me, stone);
        Say(new Item_ItemUse.request { itemIndex = stone.itemIndex, itemNum = 1, itemScriptId = Converting, data = [$"{pet.petIndex}"] });
        // If the use was refused, the stone would stay and take up one of the bag's Piles.
        Bag.Drop(_me, stone);
        // The new elements are read from the pet after the deed, so whatever they are is accepted;
        // only the other fields are held to their former values.
        return was => was with { Elements = BeingOf(pet).Elements };
    }

    private Func<Being, Being> Store(PetInfo pet)
    {
        var isPublic = _dice.Next(2) == 0;
        pet.status = (long)PetStatus.REST;
        Say(new NewPet_SavePetToNewDepot.request { petIndex = pet.petIndex, page = 1, isPublic = isPublic });
        // This request is built after the first has been handled, so it takes uniqueIndex as it is
        // by then. Page and isPublic must match those of the storing.
        Say(new NewPet_GetPetFromNewDepot.request { uniqueIndex = pet.uniqueIndex, page = 1, isPublic = isPublic });
        return Same;
    }

    private Func<Being, Being> Send(PetInfo pet)
    {
        pet.status = (long)PetStatus.REST;
        Say(new NewEmail_SendNewEmailMsg.request { toRid = _world.Friends.UidOf(_friend), msg = "", petIndexList = [pet.petIndex] });
        // Without a letter that holds this very pet, nothing was sent and there is nothing to
        // fetch back.
        if (_world.Letters.To(_world.Friends.UidOf(_friend)).FirstOrDefault(letter => letter.Pets.ContainsValue(pet)) is { } letter)
        {
            _world.Receive(_friend, new NewEmail_GetNewFrendThings.request
            {
                fRid = _world.Friends.UidOf(_me),
                msgUniqueIndex = letter.Text.msgUniqueIndex,
                petUniqueIndex = letter.Pets.Keys.Single(),
            }, null);
            // The pet goes home directly, without a second letter, so that the next round finds it
            // with _me again.
            _world.Pets.Release(_friend, pet);
            _world.Pets.Welcome(_me, pet);
        }

        return Same;
    }

    private Func<Being, Being> Sell(PetInfo pet)
    {
        pet.status = (long)PetStatus.REST;
        Say(new Other_MyPetShopGoods.request { action = 2, petIndex = pet.petIndex, currency = 3, price = 100 });
        // Here the petIndex field carries the index of the good, not of the pet. The list is
        // copied because the requests may change Market.Goods during the loop.
        foreach (var good in _world.Market.Goods.Where(good => good.Pet == pet).ToList())
            Say(new Other_MyPetShopGoods.request { action = 3, petIndex = good.Index });
        return Same;
    }

    private Func<Being, Being> SetFree(PetInfo pet)
    {
        pet.status = (long)PetStatus.REST;
        Say(new Pet_DropPet.request { petIndex = pet.petIndex });
        Say(new NewPet_GetPetFromRecycle.request { uniqueIndex = pet.uniqueIndex });
        return Same;
    }

    private Func<Being, Being> Collect(PetInfo pet)
    {
        pet.status = (long)PetStatus.REST;
        Say(new PetCollect_UploadPetCollect.request { petIndex = pet.petIndex });
        Say(new PetCollect_CleanPetCollectInfo.request { petId = pet.petId });
        return Same;
    }

    /// <summary>A battle that is left at once hurts nobody, and heals nobody.</summary>
    private Func<Being, Being> Fight(PetInfo pet)
    {
        // Only the chosen pet goes into battle, whatever status earlier deeds have left on the
        // others.
        foreach (var other in _me.Pets.Values)
            other.status = (long)(other == pet ? PetStatus.BATTLE : PetStatus.REST);
        _world.Wild.Start(_me, [_world.Tables.GetMonsterByID(Fox)!]);
        _me.Fight?.Abandon(_me);
        return Same;
    }

    /// <summary>What a pet returns to is what it was.</summary>
    private Func<Being, Being> Remember(PetInfo pet)
    {
        Say(new Pet_SaveInfo.request { petIndex = pet.petIndex, type = 0, extra = 1 });
        Say(new Pet_SaveInfo.request { petIndex = pet.petIndex, type = 1 });
        Say(new Pet_SaveInfo.request { petIndex = pet.petIndex, type = -1, extra = 1 });
        return Same;
    }

    /// <summary>Values are drawn for one pet; whichever takes its place has nothing of them.</summary>
    private Func<Being, Being> Draw(PetInfo pet)
    {
        _world.Bag.Give(_me, DrawingMaterial, 5);
        Say(new NewPet_petRandAttrCale.request { petIndex = pet.petIndex });
        var heir = Any([.. _me.Pets.Values]);
        if (heir != pet)
            _me.MarrowDraws.Remove(heir.rankNum);
        (pet.petIndex, heir.petIndex) = (heir.petIndex, pet.petIndex);
        (_me.Pets[pet.petIndex], _me.Pets[heir.petIndex]) = (pet, heir);
        // After the swap the heir holds the index the values were drawn under. If pet had 3 and
        // heir 5, the drawing named 3, and so does this request, but 3 is now the heir.
        Say(new NewPet_petRandAttrSet.request { petIndex = heir.petIndex, recordIndex = 1, freeSave = true });
        // If the heir is the pet itself, the swap does nothing and its new values are accepted as
        // they are. Otherwise both must stay as they were.
        return was => heir == pet ? BeingOf(pet) : was;
    }

    /// <summary>Lays one pile onto another, in the bag or in a depot.</summary>
    private Func<Being, Being> HandlePiles()
    {
        var (pile, other) = (Any([.. _me.Items.Values]), Any([.. _me.Items.Values]));
        if (_dice.Next(2) == 0)
            Say(new Item_ItemChangePos.request { itemIndex = pile.itemIndex, targetPos = other.itemPos, isMerge = true });
        else if (pile != other)
        {
            foreach (var stored in new[] { pile, other })
                Say(new ItemHandle_SaveItemToNewDepot.request { itemIndex = stored.itemIndex, page = 1 });
            var places = _me.Depot.Items.Keys.ToList();
            // The pattern matches only with two or more entries, as one alone has nothing to be
            // merged with.
            if (places is [var first, .., var last])
                Say(new ItemHandle_SortItemToNewDepot.request { page = 1, beginPos = first, toPos = last, isMerge = true });
            // Everything is taken out again, so the depot doesn't fill up over the rounds; the
            // keys are copied because taking changes the dictionary.
            foreach (var place in _me.Depot.Items.Keys.ToList())
                Say(new ItemHandle_GetItemToNewDepot.request { page = 1, uniqueIndex = place });
        }

        return Same;
    }
}
