namespace Client;

/// <summary>What the windows show of a pet, whatever it is.</summary>
public static class ShownPet
{
    extension(PetInfo pet)
    {
        public long ShownImage => pet.ImageIn(Common.m_Configs);
        public List<long> ShownElements => pet.ElementsIn(Common.m_Configs);
    }
}
