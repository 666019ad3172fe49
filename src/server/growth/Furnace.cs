/*
 * Throws the growth of a pet anew, in three ways that Reheat chooses between. Sample takes payment
 * and stores results in pet.reHeatingSave without changing the pet's values; Keep takes one of
 * them over; Perfect pays to raise the growth to its limit. Keep and Perfect end in Remake, which
 * Eggs and Growth call too and which has BearAnew set the growth and compute the values from it.
 * BearAnew also empties the stored results or carries them along, depending on whether it is given
 * a gain.
 */
namespace Server;

/// <summary>Pets whose values are thrown anew, with their aura or without.</summary>
internal sealed partial class Furnace(World world) : Topic(world)
{
    /// <summary>
    /// The numbers are those of q.action in the request, so their order must stay. Any other number
    /// ends as a plain false in Reheat.
    /// </summary>
    private enum Heating { Sample = 1, Keep, Perfect }

    [Rule(Needs.Peace | Needs.Hatched)]
    internal IEnumerable<SprotoTypeBase> Reheat(Player player, Pet_newPetReHeating.request q)
    {
        var pet = player.Pets[q.petIndex];
        var isOK = pet.petLock != 0 ? Refuse(player, TextId.PetIsLocked) : (Heating)q.action switch
        {
            Heating.Sample => Heat(player, pet, q),
            Heating.Keep => KeepResult(pet, (int)q.reHeatingSaveIndex) || Refuse(player, TextId.NothingThere),
            Heating.Perfect => MakePerfect(player, pet, q.fullReheatPayMode),
            _ => false,
        };
        if (isOK)
            Pets.Tell(player, pet);
        yield return new Pet_newPetReHeating.response
        {
            isOK = isOK,
            reHeatingSave = isOK && q.action == (long)Heating.Sample ? pet.reHeatingSave : [],
        }.Take(q);
    }

    /// <summary>As many throws as the request says; the player then keeps the best.</summary>
    [Rule(Needs.Peace | Needs.Hatched)]
    internal IEnumerable<SprotoTypeBase> Reheat(Player player, Pet_PetReHeating.request q) =>
        Reheat(player, new Pet_newPetReHeating.request { petIndex = q.petIndex, times = q.times, action = (long)Heating.Sample })
            .Where(said => !said.IsAnswer).Append(new Pet_PetReHeating.response { petIndex = q.petIndex, times = q.times });

    /// <summary>
    /// The pet changes only after the bill is settled; a refusal leaves its earlier results as they
    /// were. New results replace the old ones.
    /// </summary>
    private bool Heat(Player player, PetInfo pet, Pet_newPetReHeating.request q)
    {
        var settings = Tables.GetConfig();
        if (q.times is not (1 or 5 or 10) || settings.banReHeating.Contains((int)pet.imageId) || World.Growth.EatsStones(pet)
            || Tables.ReheatingOf(pet.imageId, pet.petStar) is not { } price)
            return Refuse(player, TextId.ConditionsNotMet);

        var (bill, given) = (new Bill(World, player),
            q.delPetList.OrEmpty().Select(index => player.Pets.GetValueOrDefault(index)).OfType<PetInfo>().ToList());
        foreach (var (row, each) in price.For((int)q.times, q.isSaveAruaFlg))
        {
            if (row is { itemId: > 0, itemNum: > 0 })
                bill.Add(new requireInfo { itemId = row.itemId, itemNum = settings.ReheatNeed((int)q.times, each, pet.reheatTimes) });
            if (row.currencyType != 0)
                bill.Add((currencyEnum)row.currencyType, row.currencyValue);
            // When the aura is kept, a row asks for a pet of the same petId, and a score below
            // zero means none is needed. Otherwise the row names the kind itself, and a petId of 0
            // or less means none.
            if (q.isSaveAruaFlg ? row.score < 0 : row.petId <= 0)
                continue;
            var kind = q.isSaveAruaFlg ? pet.petId : row.petId;
            // The pet in the furnace can't pay for itself, even if it is in the list.
            if (given.Find(other => other != pet && player.Belongings.WhyNot(other, Aim.Exchange) == 0
                    && other.petId == kind && other.score >= row.score)
                is not { } other
                || !bill.Add(other))
                return Refuse(player, TextId.ItemsMissing);
            // One offered pet pays for one row only: two rows that ask for a pet need two pets.
            given.Remove(other);
        }

        if (!bill.Settle())
            return false;
        pet.reheatTimes += q.times;
        // The windows recommend the first: the one that makes the strongest pet when it has grown up.
        var top = settings.HighestPetLevel(pet.trans);
        // Compared at the highest level the pet can reach at its present rebirth, not at level 1.
        // KeepResult finds the strongest as number 1.
        pet.reHeatingSave = [.. Enumerable.Range(0, (int)q.times).Select(_ => Throw(pet, price, q.isSaveAruaFlg))
            .OrderByDescending(result => result.NaturalAt(top).Worth)];
        return true;
    }

    private PetInitReHeatInfo Throw(PetInfo pet, HuiluDefine price, bool keepsAura)
    {
        var (least, most) = pet.GrowthIn(Tables);
        // The upper end of NextInt64 is left out, so the 1 lets the limit itself be thrown: from
        // 10 to 12 means 10, 11 or 12.
        var growth = new PetFour(Dice.NextInt64(least.Life, most.Life + 1), Dice.NextInt64(least.Attack, most.Attack + 1),
            Dice.NextInt64(least.Defence, most.Defence + 1), Dice.NextInt64(least.Agile, most.Agile + 1));
        var result = ResultOf(pet, growth, keepsAura ? pet.petUseAruaId : 0);

        // One throw decides over the whole list, each rate taking its share of 100. With rates 20
        // and 30, a 45 fails the first, becomes 25 and wins the second; from 50 on there is no
        // aura.
        var chance = Dice.Next(100);
        foreach (var aura in keepsAura ? [] : price.aruaList)
        {
            if (chance < aura.rate)
            {
                result.aruaId = aura.aruaId;
                break;
            }

            chance -= aura.rate;
        }

        return result;
    }

    /// <summary>What the pet would be born with if it had this in it.</summary>
    private PetInitReHeatInfo ResultOf(PetInfo pet, PetFour growth, long aura)
    {
        // Born on a pet made only for this, so the real one stays untouched; only its scale is
        // used.
        var born = new PetInfo { Growth = growth };
        PetMaker.Bear(born, ScaleOf(pet));
        var first = born.initInfo!;
        return new()
        {
            vitArg = growth.Life,
            atkArg = growth.Attack,
            defArg = growth.Defence,
            dexArg = growth.Agile,
            aruaId = aura,
            level = 1,
            hp = first.hp,
            mp = first.mp,
            physicalAttack = first.physicalAttack,
            physicalDefense = first.physicalDefense,
            agile = first.agile,
        };
    }

    private bool KeepResult(PetInfo pet, int number)
    {
        // Numbers count from 1. Zero, a number past the end or an empty store finds nothing.
        if (pet.reHeatingSave.OrEmpty().ElementAtOrDefault(number - 1) is not { } result)
            return false;
        // Without a gain this empties the stored results, so only one of them can be kept. The
        // chosen one is already in hand.
        Remake(pet, new(result.vitArg, result.atkArg, result.defArg, result.dexArg));
        // A result without an aura carries 0 and takes away the one the pet had.
        pet.petUseAruaId = result.aruaId;
        return true;
    }

    /// <summary>All that the pet can have in it, for diamonds or bound diamonds by its stars.</summary>
    private bool MakePerfect(Player player, PetInfo pet, long payMode)
    {
        const int diamonds = 1, bound = 2;
        var settings = Tables.GetConfig();
        // An unknown way to pay has no prices, so the star check below refuses it.
        var prices = payMode switch { diamonds => settings.fullAttrDenar, bound => settings.fullAttrLockDenar, _ => [] };
        // Pets without a star pay as those with one: 0 and 1 both use prices[0], 3 uses prices[2].
        var star = (int)Math.Max(1, pet.petStar);
        var best = pet.Growth.Or(pet.GrowthIn(Tables).Most);
        if (best == pet.Growth)
            return Refuse(player, TextId.PetIsPerfect);
        if (!settings.fullArgOpen || star > prices.Count || !World.Growth.MayRise(pet))
            return Refuse(player, TextId.ConditionsNotMet);
        if (!World.Bag.Pay(player, (payMode == diamonds ? ECurrecyType.Diamond : ECurrecyType.Medal, prices[star - 1])))
            return false;
        // A gain that changes nothing keeps the stored results; without it they would be emptied.
        Remake(pet, best, found => found);
        // Counts like one throw, and so enters the need for items at later samples.
        pet.reheatTimes++;
        return true;
    }

    /// <summary>How large the values are that the pet is born with.</summary>
    internal int ScaleOf(PetInfo pet) => pet.StarIn(Tables)?.initArg ?? Tables.GetMonsterByID(pet.GrowsAs)?.growArg?.initArg ?? 0;

    /// <summary>As if the pet had been born with these.</summary>
    internal void Remake(PetInfo pet, PetFour growth, Func<PetFour, PetFour>? gain = null) =>
        PetMaker.Change(pet, () => BearAnew(pet, growth, gain));

    /// <summary>Results that the player has paid for gain what the pet gains; without a gain they don't suit it any more.</summary>
    internal void BearAnew(PetInfo pet, PetFour growth, Func<PetFour, PetFour>? gain)
    {
        // With a gain of 2 in life, a stored 10 becomes 12, and its values are computed anew at
        // the pet's present scale. Raise sets the new star before it calls this, so the results
        // follow that too.
        pet.reHeatingSave = gain == null ? [] : pet.reHeatingSave.OrEmpty()
            .ConvertAll(one => ResultOf(pet, gain(new(one.vitArg, one.atkArg, one.defArg, one.dexArg)), one.aruaId));
        pet.Growth = growth;
        // Bear computes from Growth, which must be set by now.
        PetMaker.Bear(pet, ScaleOf(pet));
    }
}
