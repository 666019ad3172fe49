using Server;

namespace Tests;

public static class FreePets
{
    extension(Pets pets)
    {
        /// <summary>A pet that rests, as nobody takes one that fights for material.</summary>
        public PetInfo GiveFree(Player player, long kind, long level)
        {
            var pet = pets.Give(player, player.World.Tables.GetMonsterByID((int)kind)!, level);
            pet.status = (long)PetStatus.REST;
            Pets.Tell(player, pet);
            return pet;
        }
    }
}
