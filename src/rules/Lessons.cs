namespace Rules;

/// <summary>How far beyond their owner pets can be taught without fights, be caught, and use all their strength for him: not far, or
/// money would win every battle.</summary>
public static class Lessons
{
    public const int MostAhead = 10;

    /// <summary>To strike and to guard: all pets can, and none may lose it.</summary>
    public static readonly long[] KnownToAll = [8000, 9000];

    extension(RoleAttr owner)
    {
        /// <summary>Those who live again have been further.</summary>
        public long HighestLed => owner.trans > 0 ? long.MaxValue : owner.level + MostAhead;

        /// <summary>Whether pets of this level are too much for it. To whoever lives again they are as much as to anybody.</summary>
        public bool IsNoMatchFor(long level) => level > owner.level + MostAhead;
    }

    extension(SkillInfo skill)
    {
        public long BattleId => skill.skillId * 1000 + skill.skillLevel;
    }

    extension(PetInfo pet)
    {
        /// <summary>The watch that the pet has still to keep before it reaches a level, or 0.</summary>
        public long WatchBefore(long level, Configs tables) =>
            pet.WatchesIn(tables) is [> 0 and var watch, ..] && watch < level ? watch : 0;

        /// <summary>Whether it has come to the level of its next watch, and grows no further before that.</summary>
        public bool WaitsForWatch => pet.levelUpLimit is [var limit, ..] && pet.level == limit;

        /// <summary>The levels that are still to come. Without any there is a level that no
        /// pet has, as an empty list wouldn't reach the player.</summary>
        public List<long>? WatchesIn(Configs tables) =>
            tables.GetConfig().eatSpriteStonePet.Contains((int)pet.petId) != true ? pet.levelUpLimit
            : [.. (pet.levelUpLimit ?? [.. tables.MMWatch.Select(watch => watch.ID)]).Where(level => level >= pet.level).DefaultIfEmpty()];
    }
}
