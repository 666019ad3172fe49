namespace Rules;

public static class PetRewards
{
    extension(NpcScriptDefine line)
    {
        /// <summary>What somebody gives for a pet: the rows for the best that it has reached, in points or level; none for one
        /// that he doesn't want.</summary>
        public List<anwserScript> RewardsFor(PetInfo pet)
        {
            var offers = line.anwserinfo.OrEmpty();
            var best = offers.Max(o => o.petPoint >= 1 && pet.score >= o.petPoint ? o.petPoint
                : o.petLevel >= 1 && pet.level >= o.petLevel ? o.petLevel : (int?)null);
            return best == null ? [] : offers.FindAll(o => o.petLevel == best || o.petPoint == best);
        }
    }
}
