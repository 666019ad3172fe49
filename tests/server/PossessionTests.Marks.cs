/*
 * Checks that looks, binding and lessons leave a pet's own nature intact, and that looks gained
 * from items are counted once. The tests send requests as a player would and compare the stored
 * pet or role with what it was before. For looks the pet's own image and elements are kept apart
 * from what a fighter shows: the pet stays as it is, while Fighter.Of applies the look. The
 * storage test sends pets through Write and Read to see the same rule restored.
 */
using Server;

namespace Tests;

// A thing stays what it is, whatever it wears and wherever it lies.
public sealed partial class PossessionTests
{
    /// <summary>
    /// WinterFox is the look's ID as requests and pets hold it; WinterFoxImage is the image a
    /// fighter shows while wearing it.
    /// </summary>
    private const long Fox = 1001, WinterFox = 1, WinterFoxImage = 101020;

    private static (long, long, long, long, long) BeingOf(PetInfo pet) => (pet.imageId, pet.earth, pet.water, pet.fire, pet.wind);

    [Fact]
    public void AWornLookLeavesAPetAsItIs()
    {
        var pet = Pet(Fox, 20);
        _world.PetCare.ChangeLooks(pet, [WinterFox]);
        (pet.earth, pet.fire) = (60, 40);
        // Taken after the elements are set to 60 and 40, which differ from the look's 100 water,
        // so any overwriting would show.
        var being = BeingOf(pet);
        void Wear(long look) =>
            Assert.True(Ask<PetSkin_GetUsePetSkinInfo.response>(_ann,
                new PetSkin_GetUsePetSkinInfo.request { petID = pet.petIndex, skinIndex = look }).isOK);

        Wear(WinterFox);
        Assert.Equal(being, BeingOf(pet));
        // In battle the look does count: the fighter has 0 earth and 100 water although the pet
        // keeps 60 earth.
        var fighter = Fighter.Of(_ann, pet, 1).Attr;
        Assert.Equal((WinterFoxImage, 0, 100), (fighter.imageId, fighter.earth, fighter.water));
        Say(_ann, new NewRank_NewRankUploadPet.request { petIndex = pet.petIndex });
        // Gives the kinds of Ann's pets listed under an image. A pet uploaded in a look must
        // appear under its own image and not under the look's.
        long[] Ranked(long image) => [.. Ask<NewRank_GetNewRankInfo.response>(_ann, new NewRank_GetNewRankInfo.request { imageId = image })
            .rankList!.Where(row => row.rid == _ann.Role.rid).Select(row => row.id)];
        Assert.Equal([Fox], Ranked(pet.imageId));
        Assert.Empty(Ranked(WinterFoxImage));

        Wear(0);
        Assert.Equal(being, BeingOf(pet));
        // Built anew, because the earlier fighter holds the values of the look worn then.
        fighter = Fighter.Of(_ann, pet, 1).Attr;
        Assert.Equal((pet.imageId, 60, 0), (fighter.imageId, fighter.earth, fighter.water));
    }

    /// <summary>Earlier versions put a look in the place of what the pet was.</summary>
    [Fact]
    public void PetsThatWereStoredInALookAreThemselvesAgain()
    {
        var kind = Common.m_Configs.GetMonsterByID(Fox)!;
        // Makes a pet whose image and elements were overwritten by its look. Every call makes a
        // new one, so the five places below don't share an instance.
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
        // Writing and reading back is the step that restores the pets, so they are collected from
        // the world again afterwards.
        _world.Read(_world.Write());

        var pets = _world.Possessions().Select(owned => owned.Pet).OfType<PetInfo>().ToList();
        // The count comes first because Assert.All also passes on an empty list. The five are the
        // role's own, the depot's, the one set free, the given one and the one on the market.
        Assert.Equal(5, pets.Count);
        // Image and elements are those of a fresh pet, yet the look is still marked as worn.
        Assert.All(pets, pet => Assert.Equal((BeingOf(PetMaker.Make(kind, 1)), WinterFox), (BeingOf(pet), pet.usePetSkin)));
    }

    [Fact]
    public void WhatComesOfBoundPetsIsBound()
    {
        var (pet, other) = (Pet(Fox, 50), Pet(Fox, 50));
        pet.bind = 1;
        pet.status = (long)PetStatus.REST;
        // No recipe may accept the bound pet. As every attempt is refused, the pet is still there
        // for the fusion below.
        Assert.All(Common.m_Configs.KillPet, recipe => Assert.False(Ask<Other_KillPet.response>(_ann,
            new Other_KillPet.request { targetId = recipe.ID, petIndexList = [new() { index = pet.petIndex }] }).isOK));
        Assert.True(Ask<Pet_PetFusion.response>(_ann, new Pet_PetFusion.request
        {
            mainPetIndex = other.petIndex,
            subPetIndex = pet.petIndex,
            subExPetIndex = -1,
        }).isOK);
        // The main pet was unbound, so the mark can only come from the bound second one.
        Assert.Equal(1, Assert.Single(_ann.Pets).Value.bind);
    }

    [Fact]
    public void ShardsOfLooksBecomeTheFullSet()
    {
        const long shard = 3004, box = 4032, giveLook = 5018;
        var tables = Common.m_Configs;
        var pet = Pet(Fox, 5);
        _world.PetCare.ChangeLooks(pet, []);
        var set = tables.GetPetSkinNumberByID((int)Fox)!;
        // Read while the pet has no looks, as the base for the comparison at the end.
        var (plain, all) = (pet.hpMax, tables.GetMonsterAttrByID(set.fullSkinAttrID)!.hpMax);
        var offer = tables.ExchangeItem.Find(row => row.targetId == box)!;
        // The exchange must be offered by some NPC, or players couldn't reach it.
        Assert.Contains(tables.Npc, npc => npc.composeArg.OrEmpty().Contains(offer.ID));
        // Runs maxLimit + 1 times, once more than there are looks to gain. The last box finds
        // nothing left to give and must stay in the bag, hence the count of 1 below.
        for (var i = 0; i <= set.maxLimit; i++)
        {
            _world.Bag.Give(_ann, shard, offer.requireInfos[0].itemNum);
            Say(_ann, new Item_NewExchangeItem.request { ID = offer.ID });
            Say(_ann, new Item_ItemUse.request
            {
                itemIndex = _ann.Items.Values.First(item => item.itemId == box).itemIndex,
                itemNum = 1,
                itemScriptId = giveLook,
                data = [$"{pet.petIndex}"],
            });
        }

        Assert.Equal(set.skinArr.Select(look => (long)look), pet.petSkinArr);
        Assert.Equal(1, Bag.CountOf(_ann, box));
        // Only a lower bound, so single looks may add life of their own beside the bonus of the
        // full set.
        Assert.True(pet.hpMax >= plain + all);
    }

    [Fact]
    public void ALessonSkipsNoWatch()
    {
        const long sprite = 1028;
        var pet = Pet(sprite, 5);
        _ann.Role.level = 100;
        var lesson = new NewPet_NewPetOneKeyLevelUp.request { petIndex = pet.petIndex, level = 80 };
        Assert.Equal(TextId.PetMustWatchFirst, WhyNot(_ann, lesson));
        // The same lesson is sent again with only this changed, so the watch alone decided the
        // refusal.
        pet.levelUpLimit = [0];
        Assert.True(Ask<NewPet_NewPetOneKeyLevelUp.response>(_ann, lesson).isOK);
        Assert.Equal(80, pet.level);
    }

    /// <summary>The button says so, and the thing's own words name what it adds.</summary>
    [Theory]
    [InlineData(4021, 1041)]
    [InlineData(4012, 1052)]
    [InlineData(4041, 1091)]
    [InlineData(4051, 1092)]
    [InlineData(4061, 1093)]
    public void ALookOutOfTheBagIsWorn(long thing, long script)
    {
        // Zero stands for no objection.
        Assert.Equal((TextId)0, _ann.Belongings.WhyNotAgain(thing));
        _world.Bag.Give(_ann, thing, 1);
        Assert.True(_ann.Belongings.HasInStock(thing));
        Say(_ann, new Item_ItemUse.request { itemIndex = _ann.Items.Keys.Last(), itemNum = 1, itemScriptId = script });
        Assert.Equal(TextId.LookOwned, _ann.Belongings.WhyNotAgain(thing));
        Assert.False(_ann.Belongings.HasInStock(thing));
        var role = _ann.Role;
        var look = long.Parse(Common.m_Configs.GetItemByID(thing)!.arg[0]);
        Assert.Equal(0, Bag.CountOf(_ann, thing));
        // The thing may belong to any of five slots. The other four are 0, so the sum is the
        // look's ID whichever slot it went to.
        Assert.Equal(look, role.skinUse + role.useAruaId + role.useTileId + role.useTrailId + role.useWingId);
        // The five lists together hold the look exactly once; a list that is null counts as empty.
        Assert.Equal([look], new[]
        {
            role.skinAttrIdList, role.aruaAttrIdList, role.titleAttrIdList, role.trailAttrIdList, role.wingAttrIdList,
        }.SelectMany(ids => ids ?? []));
    }
}
