/*
 * Makes pets stronger by stars, blessings and spirit stones. LearnAsStar gathers experience that
 * Rise spends on a star, while gems become stones in ExchangeGems and Nourish feeds those to the
 * pets that eat them. Both ways change growth through Furnace.Remake. Blessings instead are items
 * kept on the pet, whose values Strengthen adds straight to the pet's own. Carry and Strengthen
 * therefore belong together: whoever changes what a pet carries must also add or subtract its
 * values.
 */
namespace Server;

/// <summary>Stars, blessings and spirit stones of pets.</summary>
internal sealed class Growth(World world) : Topic(world)
{
    internal const int MostStars = 5;
    /// <summary>
    /// Each starts a run of four ids, and the same offset links gem and stone: 19626 is exchanged
    /// for 19630.
    /// </summary>
    internal const long FirstGem = 19625, FirstStone = 19629;
    private const int StarExperienceOf = 4, FastRebirths = 2;

    /// <summary>What stands for each kind of spirit stone: defence, life, attack and agility.</summary>
    private enum Stone { Defence = 1, Life, Attack, Agility }

    /// <summary>
    /// Payment is the last condition, so nothing is paid when no further star is open or experience
    /// lacks.
    /// </summary>
    [Rule(Needs.Peace | Needs.Hatched)]
    internal IEnumerable<SprotoTypeBase> Rise(Player player, Pet_petUpStar.request q)
    {
        var pet = player.Pets[q.petIndex];
        // Clients say themselves that experience is lacking.
        var isOK = PriceOfStar(pet) is { } price && pet.petStarExp >= price.needExp && World.Bag.Pay(player, [price]);
        if (isOK)
        {
            // Nothing is lost by starting from zero, as LearnAsStar stops at the needed sum.
            pet.petStarExp = 0;
            // No star counts as one, so the first rise leads to two.
            Raise(pet, Math.Max(1, pet.petStar) + 1);
            Pets.Tell(player, pet);
        }

        yield return new Pet_petUpStar.response { isOK = isOK, newPetIndex = q.petIndex };
    }

    /// <summary>With its stars grows what a pet has in it.</summary>
    internal void Raise(PetInfo pet, long stars)
    {
        // Must be read before the star changes, because the limit depends on it. If the most life
        // rises from 100 to 110, a pet with 80 gets 90, and stored results gain the same 10.
        var before = pet.GrowthIn(Tables).Most;
        pet.petStar = stars;
        var gains = pet.GrowthIn(Tables).Most - before;
        World.Furnace.Remake(pet, pet.Growth + gains, found => found + gains);
    }

    internal bool EatsStones(PetInfo pet) => Tables.GetConfig().eatSpriteStonePet.Contains((int)pet.petId);

    /// <summary>Only ordinary pets can become more than they are.</summary>
    internal bool MayRise(PetInfo pet) => Tables.GetMonsterByID(pet.petId) is { quality: 0 };

    /// <summary>
    /// Null means that no star can be had: the pet has the most, isn't ordinary, the settings are
    /// closed or no row fits. Rows are found by the star to be reached, so a pet with 0 or 1 uses
    /// row 2.
    /// </summary>
    private familyBattleReward? PriceOfStar(PetInfo pet) =>
        pet.petStar >= MostStars || !MayRise(pet) || Tables.GetConfig() is not { isOpenPetUpStar: true, petUpstarNewSystem: true } ? null
            : Tables.GetConfig().upStarExp.Find(row => row.star == Math.Max(1, pet.petStar) + 1);

    /// <summary>A part of what a pet learns in battle counts towards its next star.</summary>
    internal void LearnAsStar(PetInfo pet, long exp)
    {
        // Whole numbers only: 10 experience add 2, and 3 add nothing. The sum stops at what the
        // next star needs.
        if (PriceOfStar(pet) is { } next)
            pet.petStarExp = Math.Min(next.needExp, pet.petStarExp + exp / StarExperienceOf);
    }

    [Rule(Needs.Peace | Needs.Hatched | Needs.OwnItem)]
    internal IEnumerable<SprotoTypeBase> Bless(Player player, NewPet_UsePetNewZf.request q)
    {
        var (pet, item) = (player.Pets[q.petIndex], player.Items[q.itemIndex]);
        var kind = Tables.GetItemByID(item.itemId);
        // A pet carries one blessing of each item type at most. An empty petEquipLimit lets any
        // pet that shows blessings carry the item.
        var fault = item.itemStorge != (long)ItemStorge.BAG ? TextId.TakeItOffFirst
            : Tables.GetConfig().petEquipOpen != true || Tables.GetMonsterByID(pet.petId)?.showZf != true
                || kind is not { type: >= (int)ItemType.PETZFDI and <= (int)ItemType.PETZFFENG }
                || kind.petEquipLimit is { Count: > 0 } limits && !limits.Exists(limit => limit.petId == pet.petId)
                ? TextId.PetCannotCarryThat
            : pet.petNewZfSave.OrEmpty().Values.Any(other => Tables.GetItemByID(other.itemId)?.type == kind.type)
                ? TextId.BlessedAlready : 0;
        var isOK = fault == 0 || Refuse(player, fault);
        if (isOK)
        {
            // One above the highest place in use, so gaps aren't filled: after 1 and 3 comes 4.
            // With nothing carried the default 0 leads to 1.
            var (kept, place) = (pet.petNewZfSave.OrEmpty(), pet.petNewZfSave.OrEmpty().Keys.DefaultIfEmpty().Max() + 1);
            var blessing = World.Bag.TakePart(player, item, 1);
            // Has to equal the key in the dictionary, because Equip passes it to Unbless, which
            // looks it up there.
            blessing.uniqueIndex = place;
            Carry(pet, new(kept) { [place] = blessing });
            Strengthen(pet, blessing, 1);
            Pets.Tell(player, pet);
        }

        yield return new NewPet_UsePetNewZf.response { isOK = isOK };
    }

    [Rule(Needs.Peace | Needs.OwnPet)]
    internal IEnumerable<SprotoTypeBase> Unbless(Player player, NewPet_DelPetNewZf.request q)
    {
        var pet = player.Pets[q.petIndex];
        var blessing = pet.petNewZfSave.OrEmpty().GetValueOrDefault(q.uniqueIndex);
        // Room in the bag is checked before the fee is taken, so a full bag costs nothing.
        var isOK = blessing == null ? Refuse(player, TextId.NothingThere)
            : (Bag.FreePlace(player) > 0 || Refuse(player, TextId.BagIsFull))
                && World.Bag.Pay(player, [Tables.GetConfig().unloadPetZfSave]);
        if (isOK)
        {
            Carry(pet, pet.petNewZfSave!.Where(kept => kept.Key != q.uniqueIndex).ToDictionary());
            // The same values that were added at the blessing are subtracted before the item goes
            // back to the bag.
            Strengthen(pet, blessing!, -1);
            Pets.Tell(player, pet);
            World.Bag.Put(player, blessing!);
        }

        yield return new NewPet_DelPetNewZf.response { isOK = isOK };
    }

    /// <summary>Orders about what a pet carries, by the thing's place in the bag or on the pet.</summary>
    [Rule(Needs.Peace | Needs.Hatched)]
    internal IEnumerable<SprotoTypeBase> Equip(Player player, Pet_HandlePet.request q)
    {
        const long install = 3, takeOff = 4;
        // Here extra is compared with the itemIndex of a worn thing; Unbless wants its
        // uniqueIndex.
        var worn = player.Pets[q.petIndex].petNewZfSave.OrEmpty().Values.FirstOrDefault(item => item.itemIndex == q.extra);
        // Bless and Unbless are called directly, so the existence of the item or blessing is
        // tested here first.
        var done = q.action switch
        {
            install when player.Items.ContainsKey(q.extra) =>
                Bless(player, new NewPet_UsePetNewZf.request { petIndex = q.petIndex, itemIndex = q.extra }),
            takeOff when worn != null =>
                Unbless(player, new NewPet_DelPetNewZf.request { petIndex = q.petIndex, uniqueIndex = worn.uniqueIndex }),
            _ => [Tell(TextId.PetCannotCarryThat)],
        };
        // Their own answers are dropped for the one that fits this request, while other messages
        // pass. The work is done only as the caller goes through the sequence.
        return done.Where(said => !said.IsAnswer).Append(new Pet_HandlePet.response());
    }

    /// <summary>
    /// Two forms of the same blessings, by place and as a list, which must be set together.
    /// </summary>
    private static void Carry(PetInfo pet, Dictionary<long, ItemInfo> blessings) =>
        (pet.petNewZfSave, pet.zfSave) = (blessings, [.. blessings.Values]);

    /// <summary>A pet goes, and its blessings stay with the role.</summary>
    internal void TakeBack(Player player, PetInfo pet)
    {
        // Before Carry empties the pet, since Bless goes through what it still carries.
        Bless(pet, -1);
        var blessings = pet.petNewZfSave.OrEmpty().Values.ToList();
        Carry(pet, []);
        blessings.ForEach(blessing => World.Bag.Put(player, blessing));
    }

    /// <summary>All blessings of a pet at once, or without them with a minus.</summary>
    internal static void Bless(PetInfo pet, int sign)
    {
        // Furnace.TakeDraw calls this with 1 after it has overwritten the pet's values, to put the
        // blessings on top again.
        foreach (var blessing in pet.petNewZfSave.OrEmpty().Values)
            Strengthen(pet, blessing, sign);
    }

    private static void Strengthen(PetInfo pet, ItemInfo by, int sign)
    {
        pet.hpMax += sign * by.hpMaxFix;
        // Life is cut with its maximum but doesn't come back: 100 of 100 without a blessing of 20
        // is 80 of 80, and with it again 80 of 100.
        pet.hp = Math.Min(pet.hp, pet.hpMax);
        pet.physicalAttack += sign * by.physicalAttackFix;
        pet.physicalDefense += sign * by.physicalDefenseFix;
        pet.agile += sign * by.agileFix;
        pet.score = PetMaker.Score(pet);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> ExchangeGems(Player player, Other_ExChangeMMItem.request q)
    {
        long[] numbers = [q.earthNum, q.warterNum, q.fireNum, q.windNum];
        // The limits are tested before the sum, which would throw on an overflow of huge numbers.
        var fault = numbers.Any(n => n < 0 || n > Tables.LargestPile) || numbers.Sum() == 0 ? TextId.ItemsMissing : 0;
        var bill = new Bill(World, player);
        // The place in the list, earth first, is the offset of both gem and stone. The bill is
        // filled even after a fault, but then never settled.
        foreach (var (kind, number) in numbers.Index().Where(n => n.Item > 0))
        {
            bill.Add(new requireInfo { itemId = FirstGem + kind, itemNum = (int)number });
            bill.Gain(FirstStone + kind, number);
        }

        var isOK = fault == 0 ? bill.Settle() : Refuse(player, fault);
        if (isOK)
        {
            foreach (var (kind, number) in numbers.Index())
                World.Bag.Give(player, FirstStone + kind, number);
        }

        yield return new Other_ExChangeMMItem.response { isOK = isOK };
    }

    /// <summary>Every spirit stone has values of its own; the one that it is known for is never bad.</summary>
    internal void Charge(ItemInfo item)
    {
        // FirstStone becomes 1, Defence, and the three ids after it the other kinds. Any other
        // item is left as it is.
        var kind = (Stone)(item.itemId - FirstStone + 1);
        if (!Enum.IsDefined(kind))
            return;
        // The upper ends are left out: the stone's own value is 2 to 5, the others are -1 to 1.
        long Of(Stone one) => one == kind ? Dice.Next(2, 6) : Dice.Next(-1, 2);
        item.physicalDefenseFix = Of(Stone.Defence);
        item.hpMaxFix = Of(Stone.Life);
        item.physicalAttackFix = Of(Stone.Attack);
        item.agileFix = Of(Stone.Agility);
    }

    /// <summary>To the teacher who exchanges stones.</summary>
    [Rule(Needs.Peace | Needs.OwnWay)]
    internal IEnumerable<SprotoTypeBase> GoAndExchange(Player player, Other_WarpToExChangeMMItem.request q)
    {
        const int town = 101, besideX = 23, besideY = 29;
        World.Walking.Travel(player, town, besideX, besideY);
        return [Tell(TextId.TeacherIsBesideYou)];
    }

    [Rule(Needs.Peace | Needs.Hatched)]
    internal IEnumerable<SprotoTypeBase> Nourish(Player player, Other_eatMMItem.request q)
    {
        var settings = Tables.GetConfig();
        var pet = player.Pets[q.petIndex];
        // Each stone counts once, however often it is named. Unknown indexes stay as null and are
        // refused by the comparison of ids below.
        var stones = q.itemIndexList.OrEmpty().Select(i => i.itemIndex).Distinct()
            .Select(index => player.Items.GetValueOrDefault(index)).ToList();
        // All stones must be of the kind asked for: eatType 2 allows only 19630. The check for
        // free items comes last, when no null is left.
        var fault = !EatsStones(pet) || pet.level > PetGrowth.LastFedLevel || !Enum.IsDefined((Stone)q.eatType) ? TextId.ItemUselessNow
            : stones.Count == 0 ? TextId.ItemsMissing
            : stones.Exists(stone => stone?.itemId != FirstStone + q.eatType - 1) ? TextId.ItemUselessNow
            : stones.ConvertAll(stone => Needs.FreeItem.FaultOf(player, stone)).Find(lack => lack != 0);
        var isOK = fault == 0 || Refuse(player, fault);
        if (isOK)
        {
            // A stone has all four values, so each kind feeds all of them, and a sum can be below
            // zero.
            long Grown(long now, Func<ItemInfo, long> more) =>
                PetGrowth.Fed(now, stones.Sum(stone => more(stone!)), settings.eatSpriteStoneMaxLevel);
            // No gain is given, so results stored by an earlier reheating are emptied.
            World.Furnace.Remake(pet, new(Grown(pet.vitArg, s => s.hpMaxFix), Grown(pet.atkArg, s => s.physicalAttackFix),
                Grown(pet.defArg, s => s.physicalDefenseFix), Grown(pet.dexArg, s => s.agileFix)));
            stones.ForEach(stone => Bag.Drop(player, stone!));
            Pets.Tell(player, pet);
        }

        yield return new Other_eatMMItem.response { isOK = isOK, petIndex = q.petIndex, eatType = q.eatType };
    }

    /// <summary>A pet begins anew at any level if one that eats spirit stones gives itself up for it.</summary>
    [Rule(Needs.Peace | Needs.Hatched)]
    internal IEnumerable<SprotoTypeBase> FastTransPet(Player player, Other_FastTransPet.request q)
    {
        var (pet, helper) = (player.Pets[q.petIndex], player.Pets.GetValueOrDefault(q.mmIndex));
        // A pet can't be its own helper: it would have to eat stones and not eat them. Only pets
        // reborn fewer than two times are let through.
        var fault = player.Belongings.WhyNot(helper, Aim.Exchange) is not 0 and var lack ? lack
            : pet.trans >= FastRebirths || EatsStones(pet) || !EatsStones(helper!) ? TextId.ConditionsNotMet : 0;
        var isOK = fault == 0 || Refuse(player, fault);
        if (isOK)
        {
            World.Pets.Lose(player, q.mmIndex);
            World.Strays.Renew(pet);
            Pets.Tell(player, pet);
        }

        yield return new Other_FastTransPet.response { isOK = isOK, petIndex = q.petIndex };
    }
}
