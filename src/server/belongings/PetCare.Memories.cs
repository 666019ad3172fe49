/*
 * Keeps snapshots of a pet's growth in numbered places on the pet itself, to be put back or
 * emptied later. Remember takes the request: it picks the place, lets MayReturn or MayKeep judge,
 * takes diamonds for a new snapshot only, then changes the list and tells the client. Record and
 * Restore mirror each other: one takes off what blessings and looks add, the other puts it on
 * again, so both must treat the same fields.
 */
using static SprotoType.PetInfo;

namespace Server;

// States of a pet that its owner pays to keep, and to which it can return.
internal sealed partial class PetCare
{
    private const long ReturnTo = -1, ForgetState = 0, LeastLevelToKeep = 140, LeastRebirthsToKeep = 1;

    [Rule(Needs.Hatched)]
    internal IEnumerable<SprotoTypeBase> Remember(Player player, Pet_SaveInfo.request q)
    {
        var (settings, pet) = (Tables.GetConfig(), player.Pets[q.petIndex]);
        // A type above 0 is itself the place to record in, counted from 1; otherwise extra names
        // it. Type 3 gives slot 2, and type 0 with extra 2 gives slot 1.
        var slot = (int)(q.type > ForgetState ? q.type : q.extra) - 1;
        var kept = pet.saveInfo.OrEmpty();
        // Level 0 marks an empty place. Filling up lets slot index the list even if the pet has
        // kept nothing yet.
        while (kept.Count < settings.petSaveMaxCount)
            kept.Add(new() { level = 0 });
        // The range is checked before kept[slot] is read, and payment comes last, so a refused
        // state costs nothing.
        var isOK = slot < 0 || slot >= settings.petSaveMaxCount ? Refuse(player, TextId.NothingThere) : q.type switch
        {
            ForgetState => true,
            ReturnTo => MayReturn(player, pet, kept[slot]),
            _ => MayKeep(player, pet, kept) && World.Bag.Pay(player, (ECurrecyType.Diamond, settings.petSaveCost)),
        };
        if (!isOK)
            return [];

        if (q.type == ReturnTo)
            Restore(pet, kept[slot]);
        else
            kept[slot] = q.type == ForgetState ? new() { level = 0 } : Record(pet);
        pet.saveInfo = kept;
        Pets.Tell(player, pet);
        return q.type == ReturnTo ? [Tell(TextId.PetIsAsRemembered)] : [];
    }

    private static bool MayReturn(Player player, PetInfo pet, saveDetailInfo then) =>
        !IsFree(player) ? Refuse(player, TextId.ForbiddenInBattle)
            : pet.status == (long)PetStatus.RIDE ? Refuse(player, TextId.NotWhileRidden)
            : then.level > 0 || Refuse(player, TextId.NothingThere);

    /// <summary>Nobody pays twice for the same, in whichever place it is kept.</summary>
    private bool MayKeep(Player player, PetInfo pet, List<saveDetailInfo> kept) =>
        World.Growth.EatsStones(pet) ? Refuse(player, TextId.ConditionsNotMet)
            : pet.level < LeastLevelToKeep || pet.trans < LeastRebirthsToKeep
            ? Refuse(player, TextId.PetSaveNeedsLevel, $"{LeastRebirthsToKeep}", $"{LeastLevelToKeep}")
            : !kept.Exists(then => IsAs(pet, then)) || Refuse(player, TextId.StateIsKept);

    /// <summary>Whatever it has been taught since.</summary>
    private bool IsAs(PetInfo pet, saveDetailInfo then)
    {
        // Record builds a new object, so borrowing the old score below leaves the pet alone. The
        // score also counts skills, which would make equal states differ.
        var now = Record(pet);
        now.score = then.score;
        return now.encode().AsSpan().SequenceEqual(then.encode());
    }

    /// <summary>Blessings, looks and skills can leave the pet, so a state is kept without them.</summary>
    private saveDetailInfo Record(PetInfo pet)
    {
        // A copy, because the subtractions would otherwise weaken the living pet. If looks add 50
        // to an hpMax of 1000, 950 is kept; should they add 80 on return, it becomes 1030
        // (blessings aside).
        var plain = new PetInfo(pet.encode());
        Growth.Bless(plain, -1);
        Adorn(plain, -1);
        return RecordPlain(plain);
    }

    /// <summary>
    /// Skills stay unset, by which Restore knows that looks must be added.
    /// </summary>
    private static saveDetailInfo RecordPlain(PetInfo pet) => new()
    {
        initInfo = pet.initInfo,
        atkArg = pet.atkArg,
        vitArg = pet.vitArg,
        defArg = pet.defArg,
        dexArg = pet.dexArg,
        level = pet.level,
        trans = pet.trans,
        hpMax = pet.hpMax,
        physicalAttack = pet.physicalAttack,
        physicalDefense = pet.physicalDefense,
        agile = pet.agile,
        petStar = pet.petStar,
        score = pet.score,
    };

    private void Restore(PetInfo pet, saveDetailInfo then)
    {
        // Read before hpMax is overwritten; the comparisons below likewise need the pet's old
        // level, trans and star.
        var (life, whole) = (pet.hp, pet.hpMax);
        if ((pet.trans, pet.level) != (then.trans, then.level))
            pet.exp = 0;
        // What was thrown for another life doesn't suit this one.
        if (!pet.KeepsResultsAt(then.trans, then.petStar))
            pet.reHeatingSave = [];
        pet.initInfo = then.initInfo;
        pet.atkArg = then.atkArg;
        pet.vitArg = then.vitArg;
        pet.defArg = then.defArg;
        pet.dexArg = then.dexArg;
        pet.level = then.level;
        pet.trans = then.trans;
        pet.petStar = then.petStar;
        pet.score = then.score;
        pet.hpMax = then.hpMax;
        pet.physicalAttack = then.physicalAttack;
        pet.physicalDefense = then.physicalDefense;
        pet.agile = then.agile;
        // An earlier star asks for less.
        World.Growth.LearnAsStar(pet, 0);
        // Up to 2026 states were kept with skills, and with what looks add.
        if (then.skills.OrEmpty().Count == 0)
            Adorn(pet, 1);
        // Life and score follow last, as both depend on the final hpMax and attributes.
        Growth.Bless(pet, 1);
        (pet.hp, pet.score) = (Fighter.ShareOf(life, whole, pet.hpMax), PetMaker.Score(pet));
    }
}
