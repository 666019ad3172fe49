using static SprotoType.PetInfo;

namespace Server;

// States of a pet that its owner pays to keep, and to which it can return.
internal sealed partial class PetCare
{
    private const long ReturnTo = -1, ForgetState = 0, LeastLevelToKeep = 140, LeastRebirthsToKeep = 1;

    [Rule(Needs.Hatched)]
    internal IEnumerable<SprotoTypeBase> Remember(Player player, Pet_SaveInfo.request q)
    {
        var settings = Tables?.GetConfig();
        var slot = (int)(q.type > ForgetState ? q.type : q.extra) - 1;
        if (settings == null || !player.Pets.TryGetValue(q.petIndex, out var pet) || slot < 0 || slot >= settings.petSaveMaxCount)
            return [];

        var kept = pet.saveInfo.OrEmpty();
        while (kept.Count < settings.petSaveMaxCount)
            kept.Add(new() { level = 0 });
        switch (q.type)
        {
            case ForgetState:
                kept[slot] = new() { level = 0 };
                break;
            case ReturnTo when kept[slot].level > 0 && pet.status != (long)PetStatus.RIDE && IsFree(player):
                Restore(pet, kept[slot]);
                break;
            case > ForgetState
                when pet.level >= LeastLevelToKeep && pet.trans >= LeastRebirthsToKeep
                    && !Record(pet).encode().AsSpan().SequenceEqual(kept[slot].encode())
                    && World.Bag.Pay(player, (ECurrecyType.Diamond, settings.petSaveCost)):
                kept[slot] = Record(pet);
                break;
            default:
                return [];
        }

        pet.saveInfo = kept;
        Pets.Tell(player, pet);
        return [];
    }

    /// <summary>Blessings, looks and skills can leave the pet, so a state is kept without them.</summary>
    private saveDetailInfo Record(PetInfo pet)
    {
        var plain = new PetInfo(pet.encode());
        Growth.Bless(plain, -1);
        Adorn(plain, -1);
        return RecordPlain(plain);
    }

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
        pet.exp = 0;
        // Up to 2026 states were kept with skills, and with what looks add.
        if (then.skills.OrEmpty().Count == 0)
            Adorn(pet, 1);
        Growth.Bless(pet, 1);
        (pet.hp, pet.score) = (pet.hpMax, PetMaker.Score(pet));
    }
}
