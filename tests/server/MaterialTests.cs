/*
 * Tries the ways by which a pet can be used up, and checks that none takes a pet which is busy.
 * Takers pairs a name and the needed kinds of pets with a function that prepares the role and
 * builds the request. The test makes the pets, builds the request once and sends it for three busy
 * states and then for a free pet. Only the last time may the pet be gone.
 */
using Server;

namespace Tests;

/// <summary>Whoever takes a pet for something else takes none that fights, is ridden or carries something.</summary>
public sealed class MaterialTests
{
    private const long Fox = 1001, Maker = 141, Shard = 3001, Breeder = 1015, BreedersTask = 7, StoneEater = 1025;

    private readonly World _world = Worlds.Shipped();
    private readonly Player _me, _other;

    public MaterialTests()
    {
        _world.MapFile = SampleWorld.Map;
        (_me, _other) = (Enter("安"), Enter("月見草"));
        // Currency and things are plentiful, so that nothing but the pet's state stands in the
        // way.
        _world.Bag.Earn(_me, (ECurrecyType.Stone, 100_000), (ECurrecyType.Diamond, 1000));
        _world.Bag.Give(_me, 3014, 10);
        _world.Bag.Give(_me, 3002, 10);
    }

    /// <summary>The kinds that are given, and who takes them.</summary>
    public static TheoryData<string, long[], Func<MaterialTests, PetInfo[], SprotoTypeBase>> Takers => new()
    {
        { "an exchange", [Fox, Fox], (_, pets) => new Item_NewExchangeItem.request
            { ID = Maker, petIndexList = [.. pets.Select(pet => new petIndexListInfo { petIndex = pet.petIndex })] } },
        { "a recipe", [Fox, Fox], (_, _) => new Item_Compose.request { ID = Maker } },
        { "a sacrifice", [Fox], (_, pets) => new Other_KillPet.request
            { targetId = Shard, petIndexList = [new() { index = pets[0].petIndex }] } },
        { "the woman who takes pets in", [Fox], (t, pets) => t.Recycle(pets[0]) },
        { "a rebirth", [StoneEater], (t, pets) => new Other_FastTransPet.request
            { petIndex = t.Pet(1003).petIndex, mmIndex = pets[0].petIndex } },
        { "an entrusted task", [Fox], (t, pets) =>
        {
            // Whatever task this brings is overwritten at once by one that wants a single Fox, so
            // chance plays no part.
            t._world.Receive(t._me, new Role_RandTask.request { type = 1 }, 7);
            (t._me.Role.randTaskType, t._me.Role.randTaskId) = (2, [Fox, 1]);
            return new Role_RandTask.request { type = 2, extra = pets[0].petIndex };
        } },
        { "a task of the day", [Fox], (t, pets) =>
        {
            // Put in by hand with an end that never comes, so that it can't lapse before the pet
            // is handed in.
            t._me.DayTasks[5] = new() { uniqueIndex = 5, overDate = long.MaxValue, needList = [new() { type = 2, id = Fox, level = 1 }] };
            return new NewRoleWTask_UploadWTask.request { uniqueIndex = 5, petIndex = pets[0].petIndex };
        } },
        { "an errand", [Breeder, Breeder], (t, pets) =>
        {
            t._me.Role.finishTasks = [BreedersTask];
            // The other role offers step 1 of chapter 7, task 700001, which _me may take over
            // after finishing that chapter.
            var errand = t._world.Errands.Offer(t._other.Role.rid, BreedersTask * 100_000 + 1, ECurrecyType.Stone, 1000);
            return new RoleTaskWTask_finishWTRoleTaskToMarket.request
            {
                uniqueIndex = errand.Info.uniqueIndex,
                petIndexList = [.. pets.Select(pet => pet.petIndex)],
            };
        } },
    };

    /// <summary>
    /// The functions can't be written down as text for the list of tests, so the rows are only read
    /// when the test runs. They get the test's own instance as an argument because Takers is
    /// static.
    /// </summary>
    [Theory, MemberData(nameof(Takers), DisableDiscoveryEnumeration = true)]
    public void OnlyPetsThatAreFreeAreMaterial(string taker, long[] kinds, Func<MaterialTests, PetInfo[], SprotoTypeBase> ask)
    {
        var pets = Array.ConvertAll(kinds, Pet);
        // This may also move the role or give it a task. The request names pets by index, so it
        // holds for all four states.
        var request = ask(this, pets);
        // The free state has to come last, since it uses the pet up.
        foreach (var (state, make) in new (string, Action<PetInfo>)[]
        {
            ("fights", pet => pet.status = (long)PetStatus.BATTLE),
            ("is ridden", pet => pet.status = (long)PetStatus.RIDE),
            ("carries something", pet => pet.zfSave = [new() { itemId = 3202, overlay = 1 }]),
            ("", _ => { }),
        })
        {
            // Only the last pet is busy. Where two are asked for, one that is free must not be
            // enough.
            make(pets[^1]);
            _me.Packets.Clear();
            _world.Receive(_me, request, 7);
            // True means that the pet must still be there. Names are put into both texts so that a
            // failure tells which case it was.
            Assert.Equal($"{taker}, {state}: {state != ""}", $"{taker}, {state}: {_me.Pets.ContainsValue(pets[^1])}");
            (pets[^1].status, pets[^1].zfSave) = ((long)PetStatus.REST, []);
        }
    }

    private Player Enter(string name)
    {
        var player = _world.Create(new() { name = name, imageId = 100000, headId = 1 });
        player.Online = true;
        return player;
    }

    private PetInfo Pet(long kind)
    {
        var pet = _world.Pets.GiveFree(_me, kind, 30);
        pet.score = 500;
        return pet;
    }

    private Npc_NpcInteract.request Recycle(PetInfo pet)
    {
        const int takesPetsIn = 5022;
        // The first person whose scripts include this one. The role is placed one step beside her,
        // on her map.
        var npc = _world.Tables.Npc.Find(npc => npc.script.Contains(takesPetsIn))!;
        _me.Role.map = npc.map;
        (_me.Role.nowPos.x, _me.Role.nowPos.y) = (npc.x, npc.y + 1);
        return new() { npcId = npc.ID, npcArg = new() { scriptId = takesPetsIn, petIndex = -1, petIndexList = [pet.petIndex] } };
    }
}
