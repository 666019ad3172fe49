using Server;

namespace Tests;

// A thing stays what it is, whatever it wears and wherever it lies.
public sealed partial class PossessionTests
{
    private const long Fox = 1001, WinterFox = 1, WinterFoxImage = 101020;

    private static (long, long, long, long, long) BeingOf(PetInfo pet) => (pet.imageId, pet.earth, pet.water, pet.fire, pet.wind);

    [Fact]
    public void AWornLookLeavesAPetAsItIs()
    {
        var pet = Pet(Fox, 20);
        _world.PetCare.ChangeLooks(pet, [WinterFox]);
        (pet.earth, pet.fire) = (60, 40);
        var being = BeingOf(pet);
        void Wear(long look) =>
            Assert.True(Ask<PetSkin_GetUsePetSkinInfo.response>(_ann,
                new PetSkin_GetUsePetSkinInfo.request { petID = pet.petIndex, skinIndex = look }).isOK);

        Wear(WinterFox);
        Assert.Equal(being, BeingOf(pet));
        var fighter = Fighter.Of(_ann, pet, 1).Attr;
        Assert.Equal((WinterFoxImage, 0, 100), (fighter.imageId, fighter.earth, fighter.water));
        Say(_ann, new NewRank_NewRankUploadPet.request { petIndex = pet.petIndex });
        long[] Ranked(long image) => [.. Ask<NewRank_GetNewRankInfo.response>(_ann, new NewRank_GetNewRankInfo.request { imageId = image })
            .rankList!.Where(row => row.rid == _ann.Role.rid).Select(row => row.id)];
        Assert.Equal([Fox], Ranked(pet.imageId));
        Assert.Empty(Ranked(WinterFoxImage));

        Wear(0);
        Assert.Equal(being, BeingOf(pet));
        fighter = Fighter.Of(_ann, pet, 1).Attr;
        Assert.Equal((pet.imageId, 60, 0), (fighter.imageId, fighter.earth, fighter.water));
    }

    /// <summary>Earlier versions put a look in the place of what the pet was.</summary>
    [Fact]
    public void PetsThatWereStoredInALookAreThemselvesAgain()
    {
        var kind = Common.m_Configs!.GetMonsterByID(Fox)!;
        PetInfo Dressed()
        {
            var pet = PetMaker.Make(kind, 1);
            (pet.usePetSkin, pet.imageId) = (WinterFox, WinterFoxImage);
            (pet.fire, pet.water) = (0, 100);
            return pet;
        }

        _ann.Pets[1] = Dressed();
        _ann.Depot.Pets[1] = Dressed();
        _ann.SetFree.Add(Dressed());
        _ann.Given[1] = new() { [Fox] = Dressed() };
        _world.Market.Goods.Add(new() { Seller = _ann.Role.rid, Pet = Dressed() });
        _world.Read(_world.Write());

        var pets = _world.Possessions().Select(owned => owned.Pet).OfType<PetInfo>().ToList();
        Assert.Equal(5, pets.Count);
        Assert.All(pets, pet => Assert.Equal((BeingOf(PetMaker.Make(kind, 1)), WinterFox), (BeingOf(pet), pet.usePetSkin)));
    }
}
