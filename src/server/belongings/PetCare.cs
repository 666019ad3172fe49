namespace Server;

/// <summary>What the pet window asks for besides orders to a pet: loyalty, lessons, places for skills, looks and auras.</summary>
internal sealed partial class PetCare(World world) : Topic(world)
{
    internal const int VictoriesForAura = 15;
    private const int MostDoubled = 7;
    private const long Raise = 1, MostLoyal = 1, TooPoorForLoyalty = 2;

    /// <summary>Levels that can be bought, each with its place among the prices.</summary>
    private static readonly Dictionary<long, int> _lessons = new() { [80] = 2, [131] = 0, [140] = 1 };

    /// <summary>The first one comes soon. Each takes twice as long as the one before, or they would only be in the way.</summary>
    internal static bool IsAuraDue(Player player) =>
        player.Victories >= (long)VictoriesForAura << Math.Min(player.AurasOffered, MostDoubled);

    /// <summary>An offer that has been put off comes again, and not another one.</summary>
    internal void OfferAura(Player player)
    {
        player.Victories = 0;
        var auras = Tables.Arua.Select(row => (long)row.ID).ToList();
        if (!AuraOfferedTo(player).Any() && auras.Count > 0 && Battles.PetOf(player) is { } pet)
        {
            player.AurasOffered++;
            player.OfferedAura = (World.Contests.NumberOf(player, pet), auras[(auras.IndexOf(pet.petUseAruaId) + 1) % auras.Count]);
        }

        foreach (var offer in AuraOfferedTo(player))
            player.Send(offer);
    }

    /// <summary>What the player hasn't answered yet, as long as he has the pet. Who fights on and on hears of it only when he rests,
    /// which may be after another login.</summary>
    internal static IEnumerable<SprotoTypeBase> AuraOfferedTo(Player player) =>
        player.Pets.Values.Where(pet => player.OfferedAura.Aura > 0 && pet.rankNum == player.OfferedAura.Pet)
            .Select(pet => new NewPet_SendRandAruaRequest.request
            {
                petIndex = pet.petIndex,
                aruaId = pet.petUseAruaId,
                newAruaId = player.OfferedAura.Aura,
            });

    [Rule]
    internal IEnumerable<SprotoTypeBase> AnswerAura(Player player, NewPet_HandleRandArua.request q)
    {
        var (number, aura) = player.OfferedAura;
        var isOK = aura > 0 && player.Pets.TryGetValue(q.petIndex, out var pet) && pet.rankNum == number;
        if (isOK)
            player.OfferedAura = default;
        else
            yield return Tell(TextId.NothingToFetch);
        if (isOK && !q.cancle)
            World.Uses.DressPet(player, aura, player.Pets[q.petIndex]);
        yield return new NewPet_HandleRandArua.response { isOK = isOK, cancle = q.cancle };
    }

    [Rule(Needs.Hatched)]
    internal IEnumerable<SprotoTypeBase> ChangeLoyalty(Player player, Pet_NewPetAllegiance.request q)
    {
        var pet = player.Pets[q.petIndex];
        if (Tables.GetConfig().changeZc is not { } price)
            return [Tell(TextId.NotOpenYet), new Pet_NewPetAllegiance.response { isOK = false }];
        var sum = ((ECurrecyType)price.currencyType, (long)price.currencyValue);
        var wanted = pet.LoyaltyAfter(q.action == Raise);
        if (wanted == pet.allegiance && q.action != Raise)
            return [Tell(TextId.LoyaltyIsLowest), new Pet_NewPetAllegiance.response { isOK = false }];
        // Clients find words for these two themselves.
        var fault = wanted == pet.allegiance ? MostLoyal : Bag.CanPay(player, sum) ? 0 : TooPoorForLoyalty;
        if (fault == 0)
        {
            World.Bag.Pay(player, sum);
            pet.allegiance = wanted;
            Pets.Tell(player, pet);
        }

        return [new Pet_NewPetAllegiance.response { isOK = fault == 0, ErrorTip = fault }];
    }

    [Rule(Needs.Peace | Needs.Hatched)]
    internal IEnumerable<SprotoTypeBase> Lift(Player player, NewPet_NewPetOneKeyLevelUp.request q)
    {
        var (settings, pet) = (Tables.GetConfig(), player.Pets[q.petIndex]);
        var isFar = q.level > player.Role.HighestLed;
        var watch = pet.WatchBefore(q.level, Tables);
        var isOK = !isFar && watch == 0 && _lessons.TryGetValue(q.level, out var place)
            && q.level > pet.level && q.level <= settings.HighestPetLevel(pet.trans)
            && settings.petLevelUpFeed.ElementAtOrDefault(place) is > 0 and var price
            ? World.Bag.Pay(player, (ECurrecyType.Diamond, price))
            : isFar ? Refuse(player, TextId.PetFarAhead, pet.name, $"{Lessons.MostAhead}")
            : watch > 0 ? Refuse(player, TextId.PetMustWatchFirst, pet.name, $"{watch}")
            : Refuse(player, TextId.PetCannotReachLevel, pet.name, $"{q.level}");
        if (isOK)
        {
            pet.exp = 0;
            pet.levelUpLimit = pet.WatchesIn(Tables);
            PetMaker.Grow(pet, q.level);
            Pets.Tell(player, pet);
        }

        yield return new NewPet_NewPetOneKeyLevelUp.response { isOK = isOK, level = q.level, petIndex = q.petIndex };
    }

    [Rule(Needs.OwnPet)]
    internal IEnumerable<SprotoTypeBase> MoveSkill(Player player, NewPet_ChangePetSkillPos.request q)
    {
        var pet = player.Pets[q.petIndex];
        var isOK = q.skillIndex >= 1 && q.skillIndex <= pet.skills.OrEmpty().Count && q.toPos >= 1 || Refuse(player, TextId.NothingThere);
        if (isOK)
        {
            SettleSkills(pet, Tables);
            var moved = pet.skills![(int)q.skillIndex - 1];
            if (pet.skills.Find(s => s.skillPos == q.toPos) is { } other)
                other.skillPos = moved.skillPos;
            moved.skillPos = q.toPos;
            Pets.Tell(player, pet);
        }

        yield return new NewPet_ChangePetSkillPos.response { isOK = isOK, petIndex = q.petIndex, skillIndex = q.skillIndex };
    }

    [Rule(Needs.Hatched)]
    internal IEnumerable<SprotoTypeBase> OpenSkillPlace(Player player, NewPet_UnlockPetSkillPos.request q)
    {
        var pet = player.Pets[q.petIndex];
        var isOK = Tables.GetConfig().extraCanLearnSkillNum.ElementAtOrDefault((int)pet.extraSkillNum) is { } price
            ? World.Bag.Pay(player, ((ECurrecyType)price.currencyType, price.currencyValue)) : Refuse(player, TextId.PetSkillsAreFull);
        if (isOK)
        {
            pet.extraSkillNum++;
            Pets.Tell(player, pet);
        }

        yield return new NewPet_UnlockPetSkillPos.response { isOK = isOK, petIndex = q.petIndex };
    }

    /// <summary>
    /// Gives each skill a place of its own: those without one, or behind the last that is open, get the first that are free.
    /// Under the old rule what all pets know stands before these places.
    /// </summary>
    internal static void SettleSkills(PetInfo pet, Configs tables)
    {
        var rule = tables.GetConfig();
        var skills = pet.skills.OrEmpty().FindAll(s => rule.newPetSkillRule || !Lessons.KnownToAll.Contains(s.skillId));
        var open = skills.Count(s => s.skillType != PetMaker.Taught) + rule.petSkillMax + Math.Max(0, pet.extraSkillNum);
        foreach (var skill in skills.Where(s => s.skillPos < 1 || s.skillPos > open).ToList())
            skill.skillPos = Enumerable.Range(1, skills.Count + 1).First(place => skills.TrueForAll(s => s.skillPos != place));
    }

    [Rule(Needs.OwnPet, nameof(PetSkin_GetUsePetSkinInfo.request.petID))]
    internal IEnumerable<SprotoTypeBase> Dress(Player player, PetSkin_GetUsePetSkinInfo.request q)
    {
        var pet = player.Pets[q.petID];
        var isOK = q.skinIndex == 0 || pet.petSkinArr?.Contains(q.skinIndex) == true || Refuse(player, TextId.LookNotOwned);
        if (isOK)
            Dress(player, pet, q.skinIndex);
        yield return new PetSkin_GetUsePetSkinInfo.response { isOK = isOK };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> ThrowAway(Player player, PetSkin_RemovePetSkin.request q)
    {
        var fault = Undress(player, q.petID, q.skinIndex, look => (look.removeNeedItem, []));
        if (fault != 0)
            yield return Tell(fault);
        yield return new PetSkin_RemovePetSkin.response { isOK = fault == 0 };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Extract(Player player, PetSkin_ExtractPetSkin.request q)
    {
        var fault = Undress(player, q.petID, q.skinIndex, look => (look.extractNeedItem, look.extractGiveItem));
        if (fault != 0)
            yield return Tell(fault);
        yield return new PetSkin_ExtractPetSkin.response { isOK = fault == 0 };
    }

    /// <summary>0 is how it is by itself.</summary>
    private static void Dress(Player player, PetInfo pet, long look)
    {
        pet.usePetSkin = look;
        Pets.Tell(player, pet);
    }

    /// <summary>Up to 2026 a look took the place of the picture and the elements that a pet had itself.</summary>
    internal void TakeLookOff(PetInfo pet)
    {
        if (pet.usePetSkin <= 0 || pet.ImageIn(Tables) != pet.imageId || Tables.GetMonsterByID(pet.petId) is not { } kind
            || kind.imageId == pet.imageId)
            return;
        pet.imageId = kind.imageId;
        pet.earth = kind.property.earth;
        pet.water = kind.property.water;
        pet.fire = kind.property.fire;
        pet.wind = kind.property.wind;
    }

    /// <summary>Takes a look away for its price, and gives what remains of it. Says why not, or 0.</summary>
    private TextId Undress(Player player, long index, long look, Func<PetSkinConfigDefine, (List<int> Price, List<int> Gain)> terms)
    {
        if (!player.Pets.TryGetValue(index, out var pet) || pet.petSkinArr?.Contains(look) != true
            || Tables.GetPetSkinConfigByID((int)look) is not { } skin)
            return TextId.ItemsMissing;
        var (price, gain) = terms(skin);
        if (price is not [var item, var number, ..])
            return TextId.ItemsMissing;
        var bill = new Bill(World, player);
        bill.Add(new requireInfo { itemId = item, itemNum = number });
        if (gain is [var given, var count, ..])
            bill.Gain(given, count);
        if (bill.Charge() is not 0 and var lack)
            return lack;
        if (gain is [var shard, var shards, ..])
            World.Bag.Give(player, shard, shards);
        ChangeLooks(pet, [.. pet.petSkinArr.Where(owned => owned != look)]);
        Dress(player, pet, pet.usePetSkin == look ? 0 : pet.usePetSkin);
        return 0;
    }

    /// <summary>Each look that a pet owns makes it stronger, and so does the full set.</summary>
    internal void ChangeLooks(PetInfo pet, List<long> looks)
    {
        Adorn(pet, -1);
        pet.petSkinArr = looks;
        Adorn(pet, 1);
    }

    /// <summary>What all looks of a pet add, or without it with a minus.</summary>
    internal void Adorn(PetInfo pet, int sign)
    {
        var (life, attack, defence, agility) = pet.DressedIn(Tables);
        PetMaker.Add(pet, sign * life, sign * attack, sign * defence, sign * agility);
    }

    /// <summary>The handbook calls a pet for the things that it names.</summary>
    [Rule(Needs.Peace)]
    internal IEnumerable<SprotoTypeBase> Call(Player player, NewPet_CatchPetByBook.request q)
    {
        var needed = Tables.PetData.SelectMany(group => group.CatchInfo.OrEmpty())
            .FirstOrDefault(entry => entry.petId == q.petId && (entry.itemId > 0 || entry.currencyType > 0));
        var fault = Tables.GetTeamCountLimitByID((int)player.Role.map) is { banPetBook: true } ? TextId.NotUsableHere
            : player.Role.teamIndex >= 1 ? TextId.LeaveTeamFirst
            : player.Pets.Count >= Pets.Most ? TextId.PetPlacesAreFull
            : needed == null ? TextId.ItemsMissing
            : player.Belongings.WhyNot(needed.itemId, needed.itemNum, Aim.Use);
        var isOK = fault == 0 ? World.Bag.Pay(player, ((ECurrecyType)needed!.currencyType, needed.currencyValue)) : Refuse(player, fault);
        if (isOK)
        {
            World.Bag.Take(player, needed!.itemId, needed.itemNum);
            // Looks of their own are for those who are met: a net is no price for one.
            Pets.Present(player, World.Pets.Give(player, PetMaker.Make(Tables.GetMonsterByID(q.petId)!, 1)));
        }

        yield return new NewPet_CatchPetByBook.response { isOK = isOK };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> BuyAtOnce(Player player, Item_oneKeyBuyItem.request q)
    {
        const int most = 99;
        var prices = Tables.GetOneKeyBuyByID(q.itemId)?.Info;
        (ECurrecyType, long)[] sum = [.. prices.OrEmpty()
            .SelectMany(p =>
                new[]
                {
                    (ECurrecyType.Stone, p.stone * q.itemNum), (ECurrecyType.Diamond, p.denar * q.itemNum),
                    (ECurrecyType.Medal, p.lockdenar * q.itemNum), (ECurrecyType.OnLine, p.gold * q.itemNum),
                })];
        var isOK = sum.Length == 0 || q.itemNum is < 1 or > most ? Refuse(player, TextId.NotForSaleNow)
            : World.Bag.Sell(player, q.itemId, q.itemNum, sum);
        yield return new Item_oneKeyBuyItem.response { isOK = isOK };
    }
}

public sealed partial class Player
{
    /// <summary>By the number of the pet. None is open while the aura is 0.</summary>
    [Kept] internal (long Pet, long Aura) OfferedAura;
    [Kept] internal int AurasOffered;
}
