using Server;

namespace Tests;

/// <summary>Windows that let the player choose a pet, against what the server then says of it.</summary>
public sealed class ChoiceTests : IDisposable
{
    private const int MostTaught = 8;
    private const long Teacher = 7007, SkillBook = 2024;

    private static readonly (string Name, Action<PetInfo> Make)[] s_states =
    [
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

    /// <summary>What is told of a pet that was taken, and of people who are well.</summary>
    private static readonly TextId[] s_fine = [TextId.PetWears, TextId.PetHasLook, TextId.PetHasNewElements, TextId.HealingUseless];

    private readonly Rig _game = new();
    private readonly Presser _presser;
    private readonly Scope _now = new();
    private readonly List<string> _told = [];
    private readonly Dictionary<string, HashSet<string>> _faults = [];

    public ChoiceTests()
    {
        _presser = new(_game);
        _now.Answer<Other_SystemTip.request>(tip =>
        {
            if (!s_fine.Contains((TextId)tip.lanID))
                _told.Add($"{(TextId)tip.lanID}");
        });
        _now.On(EventManager.OnRefused, answer => _told.Add($"{answer.GetType().DeclaringType!.Name} refused"));
        WindowSheet.MakeArguments();
        Samples.Of(() => new UIExtractSkillsScreenParam(PlaceOf(2018), Own));
        Samples.Of(() => new UIPetSkillStoreScreenParam(Teacher));
    }

    private Player Me => _game.Player;
    private static Role Own => Singleton<Role>.Instance;
    private static Configs Tables => Common.m_Configs!;
    private static int PlaceOf(long item) => (int)Own.itemInfos.Values.First(held => held.itemId == item).itemIndex;
    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose()
    {
        _now.End();
        _game.Dispose();
    }

    [Fact]
    public void WhoeverIsOfferedIsTaken()
    {
        OwnThings();
        var teacher = Tables.GetNpcByID(Teacher)!;
        Me.Role.map = teacher.map;
        (Me.Role.nowPos.x, Me.Role.nowPos.y) = (teacher.x, teacher.y + 1);
        foreach (var (name, make) in s_states)
        {
            GivePets(make);
            foreach (var screen in s_screens)
            {
                Assert.True(_presser.Opens(screen), $"{screen.Name} doesn't open.");
                _presser.PressAll(screen, widget => Press(name, make, screen.Name, () => _presser.Press(widget)));
            }

            UseThings(name, make);
        }

        Windows.CloseAllUI();
        Assert.True(_faults.Count == 0, string.Join('\n', _faults.Select(fault => $"{fault.Key}: {string.Join(' ', fault.Value)}")));
    }

    /// <summary>Another role of the same player is no friend, and who follows a leader invites nobody.</summary>
    [Fact]
    public void MembersOfAFamilyAreOfferedWhatTheyMayBeAskedFor()
    {
        const long stranger = 70, mine = 71;
        Role.hadLoginRid[mine] = true;
        Assert.Equal((true, true), OfferedTo(stranger));
        (Own.roleAttr.teamIndex, Own.roleAttr.teamStatus) = (1, (long)TeamStatus.MEMBER);
        Assert.Equal((false, false), OfferedTo(mine));

        (bool Friend, bool Invited) OfferedTo(long rid)
        {
            Windows.CloseAllUI();
            var menu = (UIFamilyFunctionCtrl)_game.Open<UIFamilyFunctionScreen>(
                new UIFamilyFunctionScreenParameter(new() { rid = rid, name = "Ann" }, new Node("row"))).ctrl;
            return (menu.addFriend.Node.Active, menu.invited.Node.Active);
        }
    }

    private void OwnThings() => _presser.Own(item =>
    {
        if (item.itemId == SkillBook)
            item.skillSave = [new() { skillId = 10, skillLevel = 1 }];
    });

    private void UseThings(string state, Action<PetInfo> make)
    {
        foreach (var function in Tables.ItemScript.Where(row => row is { selectPet: true } or { selectPetNewWin.isOpen: true }))
        {
            if (Tables.Item.Find(item => item.scripts.Contains((int)function.ID)) is not { } item)
                continue;
            Windows.CloseAllUI();
            _game.Open<UIBagPanelScreen>(new UIBagPanelScreenParam(EUIBagMode.Bag));
            Press(state, make, item.nameTn, () =>
            {
                if (!Me.Items.Values.Any(held => held.itemId == item.ID))
                    OwnThings();
                EventManager.OnClickItemDetailsFunc.BroadcastMessage(item.ID, function.ID, PlaceOf(item.ID), 1);
                _game.Frames(3);
            });
        }
    }

    /// <summary>Where that leads to a choice, each one on offer is taken in turn.</summary>
    private void Press(string state, Action<PetInfo> make, string where, Action press)
    {
        for (var row = 0; ; row++)
        {
            var asked = Me.Requests.Count;
            _told.Clear();
            press();
            if (Windows.IsHasUI(typeof(UISelectPetMsgBoxScreen)))
                _game.Until(Windows.GetUI<UISelectPetMsgBoxScreen>);
            var rows = Windows.GetUI<UISelectPetMsgBoxScreen>()?.ctrl.Node.AllDown<UISelectPetMsgBoxItemCtrl>(hidden: false) ?? [];
            if (row < rows.Count)
            {
                _game.Window.Click(rows[row].togClick.Node);
                _presser.Press(((UISelectPetMsgBoxCtrl)Windows.GetUI<UISelectPetMsgBoxScreen>()!.ctrl).btnSelect);
            }

            var requests = Me.Requests.Skip(asked).Where(NamesAPet).ToList();
            foreach (var text in _told.Where(_ => requests.Count > 0))
            {
                var key = $"{where}, {requests[^1].GetType().DeclaringType!.Name}: {text}";
                (_faults.TryGetValue(key, out var states) ? states : _faults[key] = []).Add(state);
            }

            if (requests.Count > 0)
                GivePets(make);
            if (row + 1 >= rows.Count)
                return;
            Windows.CloseUI<UISelectPetMsgBoxScreen>();
        }
    }

    private static bool NamesAPet(SprotoTypeBase request) =>
        request is Item_ItemUse.request || request.GetType().GetProperties().Any(field =>
            field.Name.StartsWith("petIndex", StringComparison.OrdinalIgnoreCase)
            && field.GetValue(request) is > 0L or List<long> { Count: > 0 });

    private void GivePets(Action<PetInfo> make)
    {
        Me.Pets.Clear();
        Me.Given.Clear();
        Me.Album.Clear();
        foreach (var kind in new[] { 1001, 1002, 1008 })
        {
            var pet = _game.World.Pets.Give(Me, Tables.GetMonsterByID(kind)!, 30);
            pet.status = (long)PetStatus.REST;
            make(pet);
        }

        Own.petInfos = Me.Pets.Values.Select(pet => new PetInfo(pet.encode())).ToDictionary(pet => pet.petIndex);
        Me.Send(new Pet_PetInfo.request { petInfo = Me.Pets });
        _game.Frames(1);
    }
}
