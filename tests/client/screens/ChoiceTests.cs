/*
 * Puts the player's pets into one state after another and, in each, presses through the windows,
 * items and townsfolk that take a pet. The test gives the items first, then hands Chooser the
 * states, Seen as a fingerprint of the server's pets, and the round of presses. GivePets builds a
 * state on the server's player and copies it to the client, and has to come before the round,
 * which looks up First and PlaceOf in the client's Role. Me is the server's side throughout, Own
 * the client's.
 */
using Server;

namespace Tests;

/// <summary>Windows that let the player choose a pet, against what the server then says of it.</summary>
public sealed class ChoiceTests : IDisposable
{
    private const int MostTaught = 8, Old = 100, Journey = 60, Score = 500;
    private const long Teacher = 7007, SkillBook = 2024, Fox = 1001;

    /// <summary>
    /// Make runs once for each pet that GivePets hands out, so a state meant for one pet has to
    /// test petId, as "ridden" does to put only Fox on RIDE.
    /// </summary>
    private static readonly (string Name, Action<PetInfo> Make)[] _states =
    [
        ("plain", _ => { }),
        ("egg", pet => (pet.isFusionEgg, pet.name) = (true, LanguageUtil.InBothScripts(TextId.PetEgg))),
        ("locked", pet => pet.petLock = 1),
        ("bound", pet => pet.bind = 1),
        ("ridden", pet => pet.status = (long)(pet.petId == Fox ? PetStatus.RIDE : PetStatus.REST)),
        ("fighting", pet => pet.status = (long)PetStatus.BATTLE),
        ("blessed", pet =>
        {
            pet.petNewZfSave = new() { [1] = new() { itemId = 3202, uniqueIndex = 1, overlay = 1 } };
            // Taken from the dictionary set just above, so both hold the same entry; in the other
            // order it would read the old values.
            pet.zfSave = [.. pet.petNewZfSave.Values];
        }),
        ("young", pet => (pet.level, pet.skills) = (1, [])),
        ("dressed", pet => (pet.petSkinArr, pet.usePetSkin) = ([Tables.PetSkinConfig[0].ID], Tables.PetSkinConfig[0].ID)),
        ("grown", pet =>
        {
            (pet.level, pet.trans) = (160, 2);
            // Range takes a start and a count, so these are the eight ids 30 to 37.
            pet.skills = [.. Enumerable.Range(30, MostTaught).Select(id => new SkillInfo { skillId = id, skillLevel = 1, skillType = 1 })];
        }),
    ];

    private static readonly Type[] _screens =
    [
        typeof(UIBuJiScreen), typeof(UIExtractSkillsScreen), typeof(UIRongHeScreen), typeof(UIPetNewHuiLuScreen),
        typeof(UIPetSuicideScreen), typeof(UIPetSynthesisScreen), typeof(UIPetXianJiScreen), typeof(UIPutInPetScreen),
        typeof(UISacrificePetScreen), typeof(UIShouJiScreen), typeof(UIShouJiBiChuTiJiaoScreen), typeof(UIShouJiMyTiJiaoScreen),
        typeof(UIPetSkillStoreScreen), typeof(UIBillboardScreen), typeof(UIActivityScreen), typeof(UIPetPanelScreen),
        typeof(UIPetGemScreen), typeof(UIBourseScreen), typeof(UITradingScreen), typeof(UIMailEnclosureScreen), typeof(UIWarOrderScreen),
        typeof(UIMeiRiWeiTuoScreen), typeof(UIPetRiseScreen), typeof(UINourishScreen), typeof(UIXiShuiScreen), typeof(UIPetZhuFuScreen),
        typeof(UIHuiShouPetScreen), typeof(UIMeiRiRenWuScreen),
    ];

    /// <summary>Those that no egg opens.</summary>
    private static readonly Type[] _ofHatched =
    [
        typeof(UIPetNewHuiLuScreen), typeof(UIPetGemScreen), typeof(UIPetZhuFuScreen), typeof(UINourishScreen), typeof(UIXiShuiScreen),
    ];

    private readonly Chooser _chooser = new(least: 15, TextId.PetWears, TextId.PetHasLook,
        TextId.PetHasNewElements, TextId.LifeIsFull, TextId.NoSuchPet, TextId.TooLittleForTownsfolk);

    public ChoiceTests()
    {
        // Passed as lambdas, so PlaceOf and First are looked up when a sample is made; both throw
        // if the item or a pet isn't there yet.
        Samples.Of(() => new UIExtractSkillsScreenParam(PlaceOf(2018), Own));
        Samples.Of(() => new UIPetSkillStoreScreenParam(Teacher));
        Samples.Of(() => new UIPetRiseScreenParameter(First, 2, Own));
        Samples.Of(() => new UINourishScreenParameter(19631, First, 3, Own));
        Samples.Of(() => new UIXiShuiScreenParameter(First, Own));
    }

    private Rig Game => _chooser.Game;
    private Player Me => Game.Player;
    private static Role Own => Singleton<Role>.Instance;
    private static Configs Tables => Common.m_Configs;
    private static int PlaceOf(long item) => (int)Own.itemInfos.Values.First(held => held.itemId == item).itemIndex;
    private static PetInfo First => Own.petInfos.Values.First();
    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose() => _chooser.Dispose();

    [Fact]
    public void PetsOnOfferAreTaken()
    {
        OwnThings();
        _chooser.Try(_states.Select(state => (state.Name, (Action)(() => GivePets(state.Make)))), Seen, () =>
        {
            GoTo(Tables.GetNpcByID(Teacher)!);
            // First is read again for each screen while the loop runs, so the filter follows the
            // state just set and leaves out _ofHatched when the first pet is an egg.
            foreach (var screen in _screens.Where(screen => !First.isFusionEgg || !_ofHatched.Contains(screen)))
                _chooser.PressAll(screen);
            Game.Frames(Journey);
            UseThings();
            AskPeople();
        });
    }

    /// <summary>
    /// Encodes whole pets from both stores, so a change shows whichever field or store a window
    /// touches.
    /// </summary>
    private string Seen() => string.Join(' ', Me.Pets.Values.Concat(Me.Depot.Pets.Values).Select(pet => Convert.ToHexString(pet.encode())));

    private void OwnThings() => _chooser.Presser.Own(item =>
    {
        if (item.itemId == SkillBook)
            item.skillSave = [new() { skillId = 10, skillLevel = 1 }];
    });

    private void UseThings()
    {
        foreach (var function in Tables.ItemScript.Where(row => row is { selectPet: true } or { selectPetNewWin.isOpen: true }))
        {
            // The first item that carries the function stands for the others; a function that no
            // item carries is passed over.
            if (Tables.Item.Find(item => item.scripts.Contains((int)function.ID)) is not { } item)
                continue;
            Windows.CloseAllUI();
            Game.Open<UIBagPanelScreen>(new UIBagPanelScreenParam(EUIBagMode.Bag));
            _chooser.Press(item.nameTn, () =>
            {
                // An earlier press may have used up the last one, and PlaceOf throws when the
                // client holds none.
                if (!Me.Items.Values.Any(held => held.itemId == item.ID))
                    OwnThings();
                EventManager.OnClickItemDetailsFunc.BroadcastMessage(item.ID, function.ID, PlaceOf(item.ID), 1);
                Game.Frames(3);
            });
        }
    }

    /// <summary>Those who want a pet for something.</summary>
    private void AskPeople()
    {
        foreach (var npc in Tables.Npc)
        {
            foreach (var line in npc.script.Select(id => Tables.GetNpcScriptByID(id)).OfType<NpcScriptDefine>()
                .Where(line => line.script?.func is "transmigraPet" or "petRecycle"))
            {
                GoTo(npc);
                _chooser.Press($"{npc.nameTn} {line.nameTn}", () =>
                {
                    Windows.CloseAllUI();
                    var talk = Game.Open<UINPCDialogScreen>(
                        new UINPCDialogScreenParam(new() { rid = npc.ID, roleType = (long)RoleType.NPC }));
                    // Clicks at most two answers: the button named after the line's ID, then the
                    // one named after NpcTransmigraPet. The buttons are searched anew each round
                    // because the first click may change what is shown, and a name that isn't
                    // found ends the loop.
                    for (var i = 0; i < 2 && talk.ctrl.Node.AllDown<ButtonBase>(hidden: false)
                        .Find(button => button.Node.Name == $"{(i == 0 ? line.ID : (long)NpcConst.NpcTransmigraPet)}") is { } answer; i++)
                    {
                        Game.Window.Click(answer.Node);
                        Game.Frames(3);
                    }
                });
            }
        }
    }

    private void GoTo(NpcDefine npc)
    {
        // Moves the server's role next to the person: one who stands at (10, 20) puts it at (10,
        // 21).
        Me.Role.map = npc.map;
        (Me.Role.nowPos.x, Me.Role.nowPos.y) = (npc.x, npc.y + 1);
    }

    private void GivePets(Action<PetInfo> make)
    {
        Me.Pets.Clear();
        Me.Given.Clear();
        Me.Album.Clear();
        foreach (var kind in new[] { Fox, 1002, 1008 })
        {
            var pet = Game.World.Pets.Give(Me, Tables.GetMonsterByID(kind)!, 30);
            (pet.status, pet.level) = ((long)PetStatus.REST, kind == 1008 ? Old : pet.level);
            pet.score = Score;
            // Comes after the defaults so that the state wins: "young" takes even the 1008 pet,
            // just set to 100, down to level 1.
            make(pet);
        }

        var kept = Me.Depot.Pets;
        kept.Clear();
        // The copies get the keys 1, 2 and 3, as Count doesn't grow until key and uniqueIndex are
        // both worked out. They keep what make has set except status, which returns to REST, so no
        // pet in the depot is ridden or fighting.
        foreach (var pet in Me.Pets.Values)
            kept[kept.Count + 1] = new(pet.encode()) { uniqueIndex = kept.Count + 1, status = (long)PetStatus.REST };
        // Encoded and built anew, so client and server share no pet object. The new dictionary
        // also drops the client's pets of the state before.
        Own.petInfos = Me.Pets.Values.Select(pet => new PetInfo(pet.encode())).ToDictionary(pet => pet.petIndex);
        Me.Send(new Pet_PetInfo.request { petInfo = Me.Pets });
        (Me.Role.randTaskType, Me.Role.randTaskId) = (2, [Fox, 1]);
        Me.Role.allRideTime = long.MaxValue;
        Me.DayTasks.Clear();
        Me.DayTasks[1] = new()
        {
            uniqueIndex = 1,
            needList = [new() { type = 2, id = Fox, num = 1, level = 20 }],
            overDate = Game.World.Now() + 10_000,
        };
        Me.Role.warOrderTaskList =
            [.. Tables.WarOrderTask.Where(row => row.type is 2 or 3).Select(row => new WarOrderTaskData { taskID = row.ID })];
        // Carries the values as they stand now, so they have to be set on Me.Role before this.
        Me.Send(new Role_RoleInfo.request
        {
            roleAttr = new()
            {
                rid = Me.Role.rid,
                randTaskType = Me.Role.randTaskType,
                randTaskId = Me.Role.randTaskId,
                warOrderTaskList = Me.Role.warOrderTaskList,
                allRideTime = Me.Role.allRideTime,
            },
        });
        Game.Frames(1);
    }
}
