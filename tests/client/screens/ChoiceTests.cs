using Server;

namespace Tests;

/// <summary>Windows that let the player choose a pet, against what the server then says of it.</summary>
public sealed class ChoiceTests : IDisposable
{
    private const int MostTaught = 8;
    private const long Teacher = 7007, SkillBook = 2024;

    private static readonly (string Name, Action<PetInfo> Make)[] s_states =
    [
        ("plain", _ => { }),
        ("egg", pet => pet.isFusionEgg = true),
        ("locked", pet => pet.petLock = 1),
        ("bound", pet => pet.bind = 1),
        ("ridden", pet => pet.status = (long)PetStatus.RIDE),
        ("fighting", pet => pet.status = (long)PetStatus.BATTLE),
        ("young", pet => (pet.level, pet.skills) = (1, [])),
        ("grown", pet =>
        {
            (pet.level, pet.trans) = (160, 2);
            pet.skills = [.. Enumerable.Range(30, MostTaught).Select(id => new SkillInfo { skillId = id, skillLevel = 1, skillType = 1 })];
        }),
    ];

    private static readonly Type[] s_screens =
    [
        typeof(UIBuJiScreen), typeof(UIExtractSkillsScreen), typeof(UIRongHeScreen), typeof(UIPetNewHuiLuScreen),
        typeof(UIPetSuicideScreen), typeof(UIPetSynthesisScreen), typeof(UIPetXianJiScreen), typeof(UIPutInPetScreen),
        typeof(UISacrificePetScreen), typeof(UIShouJiScreen), typeof(UIShouJiBiChuTiJiaoScreen), typeof(UIShouJiMyTiJiaoScreen),
        typeof(UIPetSkillStoreScreen), typeof(UIBillboardScreen), typeof(UIActivityScreen), typeof(UIPetPanelScreen),
        typeof(UIPetGemScreen),
    ];

    private readonly Chooser _chooser = new(TextId.PetWears, TextId.PetHasLook, TextId.PetHasNewElements, TextId.HealingUseless);

    public ChoiceTests()
    {
        Samples.Of(() => new UIExtractSkillsScreenParam(PlaceOf(2018), Own));
        Samples.Of(() => new UIPetSkillStoreScreenParam(Teacher));
    }

    private Rig Game => _chooser.Game;
    private Player Me => Game.Player;
    private static Role Own => Singleton<Role>.Instance;
    private static Configs Tables => Common.m_Configs!;
    private static int PlaceOf(long item) => (int)Own.itemInfos.Values.First(held => held.itemId == item).itemIndex;
    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose() => _chooser.Dispose();

    [Fact]
    public void PetsOnOfferAreTaken()
    {
        OwnThings();
        var teacher = Tables.GetNpcByID(Teacher)!;
        Me.Role.map = teacher.map;
        (Me.Role.nowPos.x, Me.Role.nowPos.y) = (teacher.x, teacher.y + 1);
        _chooser.Try(s_states.Select(state => (state.Name, (Action)(() => GivePets(state.Make)))), Seen, () =>
        {
            foreach (var screen in s_screens)
                _chooser.PressAll(screen);
            UseThings();
        });
    }

    private string Seen() => string.Join(' ', Me.Pets.Values.Select(pet => Convert.ToHexString(pet.encode())));

    private void OwnThings() => _chooser.Presser.Own(item =>
    {
        if (item.itemId == SkillBook)
            item.skillSave = [new() { skillId = 10, skillLevel = 1 }];
    });

    private void UseThings()
    {
        foreach (var function in Tables.ItemScript.Where(row => row is { selectPet: true } or { selectPetNewWin.isOpen: true }))
        {
            if (Tables.Item.Find(item => item.scripts.Contains((int)function.ID)) is not { } item)
                continue;
            Windows.CloseAllUI();
            Game.Open<UIBagPanelScreen>(new UIBagPanelScreenParam(EUIBagMode.Bag));
            _chooser.Press(item.nameTn, () =>
            {
                if (!Me.Items.Values.Any(held => held.itemId == item.ID))
                    OwnThings();
                EventManager.OnClickItemDetailsFunc.BroadcastMessage(item.ID, function.ID, PlaceOf(item.ID), 1);
                Game.Frames(3);
            });
        }
    }

    private void GivePets(Action<PetInfo> make)
    {
        Me.Pets.Clear();
        Me.Given.Clear();
        Me.Album.Clear();
        foreach (var kind in new[] { 1001, 1002, 1008 })
        {
            var pet = Game.World.Pets.Give(Me, Tables.GetMonsterByID(kind)!, 30);
            pet.status = (long)PetStatus.REST;
            make(pet);
        }

        Own.petInfos = Me.Pets.Values.Select(pet => new PetInfo(pet.encode())).ToDictionary(pet => pet.petIndex);
        Me.Send(new Pet_PetInfo.request { petInfo = Me.Pets });
        Game.Frames(1);
    }
}
