/*
 * Carries out the functions of things that act on a pet: new elements, experience, an aura, a
 * look, a hatched pet, and moving a skill into a book and back out. Most methods change the
 * PetInfo, tell the player and return how many pieces were used up, which the caller then takes
 * from the bag. Extract is a request of its own, so it takes its item itself. The book it makes is
 * what ReadBook later reads.
 */
namespace Server;

// Things that do something for a pet.
internal sealed partial class Uses
{
    private const int MostTold = 50, FirstLevel = 1;

    /// <summary>Any of the kinds that the thing names, but with elements that the pet doesn't have yet.</summary>
    private long ConvertPet(Player player, ItemDefine kind, PetInfo pet)
    {
        // Kinds without a table row or a property drop out, as do those whose four elements equal
        // the pet's. The draw below therefore can't leave the pet unchanged, and an empty list
        // costs no piece.
        var offers = kind.arg.Select((_, i) => Tables.GetMonsterByID(NumberIn(kind.arg, i))?.property).OfType<property>()
            .Where(p => (p.earth, p.water, p.fire, p.wind) != (pet.earth, pet.water, pet.fire, pet.wind)).ToList();
        if (offers.Count == 0)
            return NotUsed;
        var chosen = offers[Dice.Next(offers.Count)];
        pet.earth = chosen.earth;
        pet.water = chosen.water;
        pet.fire = chosen.fire;
        pet.wind = chosen.wind;
        Pets.Tell(player, pet);
        player.Send(Tell(TextId.PetHasNewElements, pet.name, BothScripts.Join(NamesOf("地水火風", "無"), NamesOf("地水火风", "无"))));
        return 1;

        string NamesOf(string all, string none)
        {
            // The order must match the characters of the names: values 0, 3, 0, 5 pick the second
            // and fourth. This runs after the pet has been changed, so it names the new elements.
            long[] values = [pet.earth, pet.water, pet.fire, pet.wind];
            return values.Any(value => value > 0) ? string.Concat(all.Where((_, i) => values[i] > 0)) : none;
        }
    }

    internal long FeedWithBread(Player player, ItemDefine kind, long number, PetInfo pet, long upTo = long.MaxValue)
    {
        var (worth, hunger) = (BreadExp * NumberIn(kind.arg, 0), player.Belongings.LeftToTeach(pet, upTo));
        // Rounds up, so the last bread may be partly wasted: with worth 500 and hunger 1200, (1200
        // + 499) / 500 gives 3. Only the breads eaten are returned, so the rest of the pile stays.
        var eaten = Math.Min(number, (hunger + worth - 1) / worth);
        World.Levels.Teach(player, pet, worth * eaten);
        return eaten;
    }

    internal long DressPet(Player player, long aura, PetInfo pet)
    {
        if (Tables.GetAruaByID(aura) is not { } row)
            return NotUsed;
        pet.petUseAruaId = aura;
        Pets.Tell(player, pet);
        player.Send(Tell(TextId.PetWears, pet.name, Tables.Both(row.name)));
        return 1;
    }

    private long GivePetALook(Player player, PetInfo pet)
    {
        var look = pet.NextLookIn(Tables)!;
        // The looks already owned are kept without ids of 0 or less, and the new one goes last.
        World.PetCare.ChangeLooks(pet, [.. pet.petSkinArr.OrEmpty().Where(id => id > 0), look.ID]);
        Pets.Tell(player, pet);
        player.Send(Tell(TextId.PetHasLook, pet.name, BothScripts.Join(look.nameTn, look.nameCn)));
        return 1;
    }

    /// <summary>A pet whose four values its owner has named.</summary>
    private long HatchToOrder(Player player, ItemDefine kind, List<string> values)
    {
        if (Tables.GetMonsterByID(NumberIn(kind.arg, 0)) is not { } breed)
            return NotUsed;
        // Checked before a pet is made. Settled rather than NotUsed, because the player has just
        // been told the reason.
        if (player.Pets.Count >= Pets.Most)
        {
            player.Send(Tell(TextId.PetPlacesAreFull));
            return Settled;
        }

        var pet = PetMaker.Make(breed, FirstLevel);
        pet.isMM = true;
        World.Furnace.Remake(pet, new(Value(0), Value(1), Value(2), Value(3)));
        World.Pets.Welcome(player, pet);
        Pets.Present(player, pet);
        return 1;

        // Missing or unreadable text counts as 0, and a number such as 80 is cut to MostTold, so
        // the player's input can't go outside 0 to 50.
        long Value(int at) => Math.Clamp(NumberIn(values, at), 0, MostTold);
    }

    /// <summary>The skill leaves the pet and stands in a book, from which another pet may learn it.</summary>
    [Rule(Needs.OwnPet | Needs.OwnItem)]
    internal IEnumerable<SprotoTypeBase> Extract(Player player, Other_GetPetSkillFromItem.request q)
    {
        // Indexed without a check, so both must exist; the needs named in the rule above stand for
        // that.
        var (pet, item) = (player.Pets[q.petIndex], player.Items[q.itemIndex]);
        var fault = player.Belongings.WhyNotExtract(item, pet, q.skillBattleId);
        var isOK = fault == 0 || Refuse(player, fault);
        if (isOK)
        {
            var skill = pet.skills!.Find(known => known.BattleId == q.skillBattleId)!;
            // The skill has to be gone before the score is worked out, and the score has to be set
            // before the pet is told.
            pet.skills.Remove(skill);
            pet.score = PetMaker.Score(pet);
            Pets.Tell(player, pet);
            World.Bag.Take(player, item, 1);
            World.Bag.Put(player, new()
            {
                itemId = Belongings.SkillBook,
                overlay = 1,
                skillSave = [new() { skillId = skill.skillId, skillLevel = skill.skillLevel }],
            });
        }

        yield return new Other_GetPetSkillFromItem.response { isOK = isOK };
    }

    private static long ReadBook(Player player, ItemInfo book, PetInfo pet)
    {
        // Relies on the book holding at least one skill, as the books made by Extract do.
        var taught = book.skillSave![0];
        Pets.Learn(player, pet, taught.skillId, taught.skillLevel);
        return 1;
    }
}
