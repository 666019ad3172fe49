/*
 * Drives the pet window and the windows around it (saved states, depot, handbook, blessings,
 * watch) by clicks, with a server's world behind them in the same rig. The constructor gives the
 * player money and two pets and waits for the client to have them; a test then changes the
 * server's side through _game.Player and _game.World, clicks, and checks the client's copy in
 * Mine, the page behind Window, the log or the requests sent. What is written straight to the
 * server's objects stays unknown to the client until a message carries it, so such writes come
 * before a Send, a Tell or a window's own request.
 */
namespace Tests;

/// <summary>The pet window with a server behind it.</summary>
public sealed class PetWindowTests : IDisposable
{
    /// <summary>
    /// Kinds of pets, not indices. The heads in the panel carry the kind in their node name, so a
    /// path such as UIPetPanel/{Drop}/btn finds a head as long as just one pet of that kind is
    /// there.
    /// </summary>
    private const long Fox = 1001, Drop = 1002;

    private readonly Rig _game = new();

    /// <summary>
    /// Each test starts with a fox of level 30 at index 1 and a drop of level 12 at index 2, and
    /// the next pet gets 3. Many tests use these numbers, so the order of the two gifts matters.
    /// The money is written to the role's fields and therefore has to be sent.
    /// </summary>
    public PetWindowTests()
    {
        var (me, tables) = (_game.Player, _game.World.Tables);
        (me.Role.denar, me.Role.stone) = (5000, 50_000);
        me.Send(new Role_RoleInfo.request { roleAttr = me.Role });
        _game.World.Pets.Give(me, tables.GetMonsterByID(Fox)!, 30);
        _game.World.Pets.Give(me, tables.GetMonsterByID(Drop)!, 12);
        _game.Until(() => Mine.Count == 2 ? Mine : null);
    }

    /// <summary>
    /// The client's pets, while _game.Player.Pets are the server's. Tests wait with Until on this
    /// one to know that a change has arrived.
    /// </summary>
    private static Dictionary<long, PetInfo> Mine => Singleton<Role>.Instance.petInfos;

    private T Window<T>() where T : SubScreenBase => _game.Until(GameUIManager.Instance.GetUI<UIPetPanelScreen>).GetSubScreen<T>()!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void SendsThePetThatIsShownIntoBattleOrToRest()
    {
        _game.Open<UIPetPanelScreen>();
        _game.Click($"UIPetPanel/{Drop}/btn");
        _game.Click("UIPetPanel/btnPlayed");
        Assert.Equal(((long)PetStatus.REST, (long)PetStatus.BATTLE), (Mine[1].status, Mine[2].status));
        Assert.True(_game.Find("UIPetPanel/imgPlayed").Active);
        Assert.Equal("水滴團子", LanguageUtil.InOwnScript(Window<UIPetBasePetScreen>().Pet!.name));
    }

    /// <summary>As long as the lock hasn't changed, a second press means the same.</summary>
    [Fact]
    public void TheLockOpensOnceItIsSeenToBeClosed()
    {
        _game.Open<UIPetPanelScreen>();
        // With the answers held back, the client still sees an open lock at the second press. That
        // press must ask for a closed lock again; if it toggled, the pet would end up open and
        // petLock would be 0 below.
        _game.IsAnswerLate = true;
        _game.Click("UIPetPanel/btnLock");
        _game.Click("UIPetPanel/btnLock");
        Assert.DoesNotContain(_game.Log, line => line.Contains(Text(TextId.PetUnlocked)));
        _game.IsAnswerLate = false;
        _game.Frames(5);
        Assert.Equal(1, Window<UIPetBasePetScreen>().Pet!.petLock);

        _game.Click("UIPetPanel/btnLock");
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.PetUnlocked)));
        Assert.Equal(0, Window<UIPetBasePetScreen>().Pet!.petLock);
    }

    /// <summary>The next one does what it says.</summary>
    [Fact]
    public void APressOnTheLockMayBeLostWithTheLine()
    {
        _game.Open<UIPetPanelScreen>();
        _game.LoseTheLine(() => _game.Click("UIPetPanel/btnLock"));
        // Emptied so that the message found below can only come from the second press. That press
        // must lock the pet: had the client taken the lost one as done, it would now ask to
        // unlock.
        _game.Log.Clear();
        _game.Click("UIPetPanel/btnLock");
        Assert.Equal(1, Window<UIPetBasePetScreen>().Pet!.petLock);
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.PetLocked)));
    }

    [Fact]
    public void TheHeadOfTheFightingPetLeadsToThatPet()
    {
        _game.Open<UIPetPanelScreen>();
        _game.Click($"UIPetPanel/{Drop}/btn");
        _game.Click("UIPetPanel/btnPlayed");
        _game.Click("UIPetPanel/btnClose");
        _game.Click("UIHome/btnPet");
        Assert.Equal(Drop, Window<UIPetBasePetScreen>().Pet!.petId);
    }

    /// <summary>Whoever sets free what he has caught goes on with the next one, not with his best.</summary>
    [Fact]
    public void TheNextPetIsChosenWhenOneHasGone()
    {
        // Indices are now 1 for the fox, 2 for the drop, 3 and 4 for the new ones. From 2 the
        // choice goes on to 3 and 4, and after the last it begins again at 1, which is the fox
        // with the highest level.
        foreach (var level in new[] { 3, 4 })
            _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(1003)!, level);
        _game.Open<UIPetPanelScreen>();
        _game.Click($"UIPetPanel/{Drop}/btn");
        foreach (var next in new[] { 3, 4, 1 })
        {
            _game.World.Pets.Lose(_game.Player, Window<UIPetBasePetScreen>().Pet!.petIndex);
            _game.Frames(5);
            Assert.Equal(next, Window<UIPetBasePetScreen>().Pet!.petIndex);
        }
    }

    [Theory]
    [InlineData(RoleStatus.BATTLE, PetStatus.REST)]
    [InlineData(RoleStatus.NORMAL, PetStatus.RIDE)]
    public void NobodyIsAskedAboutAStateToWhichAPetCannotReturnNow(RoleStatus role, PetStatus pet)
    {
        // The state isn't empty, so the lack of one can't be why no question comes. Each row of
        // data has one obstacle: the role is fighting, or the pet is being ridden.
        var state = new PetInfo.saveDetailInfo { level = 140, trans = 1, hpMax = 900 };
        var shown = new PetInfo { petIndex = 2, status = (long)pet, saveInfo = [state] };
        _game.Player.Send(new Pet_PetInfo.request { petInfo = new() { [2] = shown } });
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, status = (long)role } });
        _game.Frames(5);
        _game.Open<UIPetSaveScreen>(new UIPetSaveScreenParameter(Mine[2], 2, 1));
        _game.Click("UIPetSave/load");
        Assert.False(GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
        Assert.True(GameUIManager.Instance.IsHasUI<UIPetSaveScreen>());
    }

    /// <summary>What it has won since is named before it goes. What it was taught stays.</summary>
    [Fact]
    public void APetReturnsToTheStateThatWasPromised()
    {
        var pet = _game.Player.Pets[2];
        pet.trans = 1;
        Server.PetMaker.Grow(pet, 140);
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Diamond, Common.m_Configs.GetConfig().petSaveCost));
        ClientSendProtocolMsg.SendPetSaveInfo(1, 2, 0, 1);
        _game.Until(() => Mine[2].saveInfo is [{ level: 140 }, ..] ? pet : null);
        (pet.petStar, pet.physicalAttack) = (3, pet.physicalAttack + 50);
        Server.Pets.Learn(_game.Player, pet, 10, 1);
        // No line here sends the new star and attack by itself, so this waits until the client has
        // them. A score read earlier could be the old one, and the promise below would be compared
        // with the wrong number.
        _game.Until(() => Mine[2].petStar == 3 ? pet : null);
        var former = Mine[2].score;

        _game.Open<UIPetSaveScreen>(new UIPetSaveScreenParameter(Mine[2], 2, 1));
        _game.Click("UIPetSave/load");
        // Read before yes is pressed, while the box is still there. Its labels are joined, so it
        // doesn't matter which of them names the score. The score promised has to equal the one
        // the pet really has afterwards.
        var question = string.Concat(_game.Find("UIConfirmMsgBox").AllDown<Label>(hidden: false).Select(label => label.Text));
        _game.Click("UIConfirmMsgBox/mBtnYes");
        _game.Until(() => Mine[2].petStar == 1 ? pet : null);
        Assert.Contains(Text(TextId.ScoreFalls, former, Mine[2].score), question, StringComparison.Ordinal);
    }

    /// <summary>Nobody is asked to pay for it a second time.</summary>
    [Fact]
    public void TheSameStateIsNotKeptTwice()
    {
        var pet = _game.Player.Pets[2];
        pet.trans = 1;
        Server.PetMaker.Grow(pet, 140);
        Server.Pets.Tell(_game.Player, pet);
        // Enough for two savings, so that the second one can't be refused for want of money.
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Diamond, 2 * Common.m_Configs.GetConfig().petSaveCost));
        _game.Frames(5);
        var window = (UIPetSaveCtrl)_game.Open<UIPetSaveScreen>(new UIPetSaveScreenParameter(Mine[2], 2, 1)).ctrl;
        Keep(0);
        _game.Click("UIConfirmMsgBox/mBtnYes");
        _game.Frames(30);
        // The first place is filled now, which shows in the button that clears it. The second
        // place is then offered the same unchanged pet, and the refusal has to come before any
        // question.
        Assert.True(window.del.Node.ActiveInTree);
        Keep(1);
        Assert.Null(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>());
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.StateIsKept)));
        _game.Click("UIPetSave/del");
        _game.Click("UIConfirmMsgBox/mBtnYes");
        // A cleared place stays in the list as a state of level 0, so the test looks for that and
        // not for a shorter list.
        _game.Until(() => Mine[2].saveInfo is [{ level: 0 }, ..] ? pet : null);

        void Keep(int place)
        {
            _game.Window.Click(window.btnTabs[place].Node);
            _game.Frames(5);
        }
    }

    /// <summary>Those of others are shown in a window of their own, market goods above all.</summary>
    [Fact]
    public void APetThatNeverHadABlessingHasItsValuesAllTheSame()
    {
        const long dragon = 1008;
        var pet = _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(dragon)!, 30);
        var window = (UIBoursePetInfoCtrl)_game.Open<UIBoursePetInfoScreen>(new UIBoursePetInfoScreenParameter(pet)).ctrl;
        window.tabGlyph.isOn = true;
        _game.Frames(5);
        Assert.StartsWith($"{pet.hpMax} + (", window.boursePetInfoGlyphCtrl.hp.Text);
        Assert.True(window.boursePetInfoGlyphCtrl.no.ActiveInTree);
    }

    [Fact]
    public void WhoLooksAtAPetIsNotOfferedItsBlessings()
    {
        const long dragon = 1008, blessing = 3202;
        var pet = _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(dragon)!, 30)!;
        // Written to the very pet that is handed to the window, so nothing has to be sent. The
        // icon still opens the blessing's own window, and only the bottomCtrl in it is switched
        // off.
        pet.petNewZfSave = new() { [1] = new() { itemId = blessing, uniqueIndex = 1, overlay = 1, hpMaxFix = 12 } };
        var window = (UIBoursePetInfoCtrl)_game.Open<UIBoursePetInfoScreen>(new UIBoursePetInfoScreenParameter(pet)).ctrl;
        window.tabGlyph.isOn = true;
        _game.Click("boursePetInfoGlyphCtrl/icon");
        Assert.False(((UIItemGemCtrl)_game.Until(GameUIManager.Instance.GetUI<UIItemGemScreen>).ctrl).bottomCtrl.GetActiveEx());
    }

    [Theory]
    [InlineData("<b>", true)]
    [InlineData("小火", false)]
    [InlineData("", false)]
    public void ANameThatIsRefusedNeedNotBeTypedAgain(string name, bool isRefused)
    {
        _game.Open<UIPetPanelScreen>();
        _game.Click("UIPetPanel/btnName");
        _game.Find("UIInputMsgBox/m_Input").Get<TextField>()!.Text = name;
        _game.Click("UIInputMsgBox/btnOk");
        // Each of the three names goes to the server, so the box can't decide by itself and has to
        // wait for the answer. Where the name is taken the box has closed, box is null, and so is
        // the text that is compared.
        _game.Sent<Pet_ChangePetName.request>();
        _game.Frames(20);
        var box = (UIInputMsgBoxCtrl?)GameUIManager.Instance.GetUI<UIInputMsgBoxScreen>()?.ctrl;
        Assert.Equal(isRefused ? name : null, box?.m_Input.Text);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APetKeepsItsOwnNameUntilItIsCleared(bool isEgg)
    {
        // Index 1 is emptied first and the egg is laid into that gap, which is why the wait looks
        // at 1 and not at 3.
        if (isEgg)
        {
            _game.World.Pets.Lose(_game.Player, 1);
            _game.World.Eggs.Lay(_game.Player, _game.World.Tables.GetMonsterByID(Fox)!);
            _game.Until(() => Mine.GetValueOrDefault(1) is { isFusionEgg: true } egg ? egg : null);
        }

        _game.Open<UIPetPanelScreen>();
        // Null leaves the field as the box filled it and just presses OK. The four results build
        // on each other from left to right: a name stays when it is confirmed unchanged, an empty
        // one brings back the name of the kind, and the next OK must not make that a name of its
        // own, as the empty field at the end shows.
        string Renamed(string? typed)
        {
            _game.Click("UIPetPanel/btnName");
            if (typed != null)
                _game.Find("UIInputMsgBox/m_Input").Get<TextField>()!.Text = typed;
            _game.Click("UIInputMsgBox/btnOk");
            _game.Frames(20);
            return _game.Find("UIPetPanel/_name").Get<Label>()!.Text;
        }

        var kind = _game.Find("UIPetPanel/_name").Get<Label>()!.Text;
        Assert.Equal(["小火", "小火", kind, kind], [Renamed("小火"), Renamed(null), Renamed(""), Renamed(null)]);
        _game.Click("UIPetPanel/btnName");
        Assert.Equal("", _game.Find("UIInputMsgBox/m_Input").Get<TextField>()!.Text);
    }

    [Fact]
    public void KeepsALockedPetAndCallsBackOneThatIsFree()
    {
        _game.Open<UIPetPanelScreen>();
        _game.Click($"UIPetPanel/{Drop}/btn");
        _game.Click("UIPetPanel/btnLock");
        _game.Click("UIPetPanel/btnDel");
        // The lock is checked before the question, so no box may appear. The same button does ask
        // once the lock is open.
        Assert.Null(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>());

        _game.Click("UIPetPanel/btnLock");
        _game.Click("UIPetPanel/btnDel");
        _game.Click("UIConfirmMsgBox/mBtnYes");
        Assert.Equal([1], Mine.Keys);
        Assert.Equal(Mine[1], Window<UIPetBaseScreen>().Pet);

        _game.Click("UIPetPanel/tabHuishou");
        _game.Click("UIPetPanel/huiShouCtrl/cellClone0/btn");
        _game.Click("UIPetPanel/huiShouCtrl/btn");
        Assert.Equal(Drop, _game.Until(() => Mine.GetValueOrDefault(2)).petId);
    }

    [Theory]
    [InlineData(false, "petRespotiCtrl", false)]
    [InlineData(true, "petNewRespotiCtrl", true)]
    public void StoresAPetAndTakesItOut(bool isNew, string depot, bool isPublic)
    {
        // Set before the panel opens, as it decides which of the two depots is shown. The public
        // half is opened only in the row for the new one.
        Common.m_Configs.GetConfig().openNewPetDepot = isNew;
        _game.Open<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Warehouse, -1));
        if (isPublic)
            _game.Click($"UIPetPanel/{depot}/tabPublic");
        _game.Click($"UIPetPanel/{Fox}/btn");
        _game.Click("UIPetPanel/deposit");
        _game.Click("UIConfirmMsgBox/mBtnYes");
        _game.Until(() => Mine.Count == 1 ? Mine : null);
        Assert.Null(Window<UIPetWarehouseScreen>().Pet);                       // a double click moves one pet only
        _game.Find("UIPetPanel/petWarehouseCtrl/hint");

        _game.Click($"UIPetPanel/{depot}/cellClone0/btn");
        Assert.Equal("火尾狐", Window<UIPetWarehouseScreen>().Pet!.name);
        _game.Click("UIPetPanel/takeOut");
        _game.Until(() => Mine.Count == 2 ? Mine : null);
        // The fox comes back to index 1, the gap it had left, and it comes back at rest.
        Assert.Equal((Fox, (long)PetStatus.REST), (Mine[1].petId, Mine[1].status));
        Assert.Null(Window<UIPetWarehouseScreen>().Pet);
        Assert.Equal(2, _game.Log.Count(line => line.Contains("獲得寵物")));       // the gifts: this one was the player's all the time
        Assert.DoesNotContain(_game.Log, line => line.Contains("離開了身邊"));
    }

    /// <summary>A pet chosen in one half of the depot has nothing to do with its place in the other.</summary>
    [Fact]
    public void TakesNoOtherPetOutOfTheOtherHalf()
    {
        Common.m_Configs.GetConfig().openNewPetDepot = true;
        var (me, tables) = (_game.Player, _game.World.Tables);
        // Two different pets at the same place number, one in each half. If the choice of place 1
        // outlived the change of tab, takeOut would fetch the drop.
        Server.Depots.Place(me.Depot.Pets, Server.PetMaker.Make(tables.GetMonsterByID(Fox)!, 1), 1);
        Server.Depots.Place(_game.World.Depots.Of(me, isPublic: true).Pets, Server.PetMaker.Make(tables.GetMonsterByID(Drop)!, 1), 1);
        _game.Open<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Warehouse, -1));
        _game.Click("UIPetPanel/petNewRespotiCtrl/cellClone0/btn");
        _game.Click("UIPetPanel/petNewRespotiCtrl/tabPublic");
        Assert.Null(Window<UIPetWarehouseScreen>().Pet);
        _game.Click("UIPetPanel/takeOut");
        _game.Frames(5);
        Assert.DoesNotContain(me.Requests, q => q is NewPet_GetPetFromNewDepot.request);
    }

    [Theory]
    [InlineData(false, "petRespotiCtrl")]
    [InlineData(true, "petNewRespotiCtrl")]
    public void APetThatAnotherRoleHasTakenOutIsOfferedNoMore(bool isNew, string depot)
    {
        Common.m_Configs.GetConfig().openNewPetDepot = isNew;
        // The server's own list. Clearing it below takes the pet away without a word to the
        // client, which goes on showing it until takeOut fails; then both the choice and the pet
        // in the cell have to go.
        var shared = _game.World.Depots.Of(_game.Player, isPublic: true).Pets;
        Server.Depots.Place(shared, Server.PetMaker.Make(_game.World.Tables.GetMonsterByID(Drop)!, 1), 1);
        _game.Open<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Warehouse, -1));
        _game.Click($"UIPetPanel/{depot}/tabPublic");
        _game.Click($"UIPetPanel/{depot}/cellClone0/btn");
        shared.Clear();
        _game.Click("UIPetPanel/takeOut");
        _game.Frames(5);
        Assert.Null(Window<UIPetWarehouseScreen>().Pet);
        Assert.DoesNotContain(GameUIManager.Instance.uiRoot.AllDown<UIPetRespotiItemCtrl>(hidden: false),
            place => place.petCtrl.ActiveInTree);
    }

    /// <summary>Until then the page would show the pets of another one under its number.</summary>
    [Theory]
    [InlineData(false, "petRespotiCtrl")]
    [InlineData(true, "petNewRespotiCtrl")]
    public void ADepotPageTurnedToWithoutALineIsFilledOnceItIsBack(bool isNew, string depot)
    {
        Common.m_Configs.GetConfig().openNewPetDepot = isNew;
        Server.Depots.Place(_game.Player.Depot.Pets, Server.PetMaker.Make(_game.World.Tables.GetMonsterByID(Drop)!, 1), 1);
        // Gives the player a second page on both sides, as no message is sent. The drop lies on
        // page 1 and page 2 is empty, so the count of pets tells which page is shown.
        _game.Player.Role.petDepotPlace = Singleton<Role>.Instance.roleAttr.petDepotPlace = 2;
        _game.Open<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Warehouse, -1));
        _game.Click($"UIPetPanel/{depot}/btnRight");
        Assert.Empty(Stored());
        _game.LoseTheLine(() => _game.Click($"UIPetPanel/{depot}/btnLeft"));
        Assert.Single(Stored());

        IEnumerable<UIPetRespotiItemCtrl> Stored() =>
            GameUIManager.Instance.uiRoot.AllDown<UIPetRespotiItemCtrl>(hidden: false).Where(place => place.petCtrl.ActiveInTree);
    }

    [Fact]
    public void AStoredPetStaysMarkedWhenAnotherOneChanges()
    {
        Server.Depots.Place(_game.Player.Depot.Pets, Server.PetMaker.Make(_game.World.Tables.GetMonsterByID(Drop)!, 1), 1);
        _game.Open<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Warehouse, -1));
        _game.Click("UIPetPanel/cellClone0/btn");
        // The same pets once more. Nothing in the depot has changed, so the message must not wipe
        // out the mark on its cell.
        _game.Player.Send(new Pet_PetInfo.request { petInfo = _game.Player.Pets });
        _game.Frames(10);
        Assert.True(_game.Find("UIPetPanel/cellClone0/select").ActiveInTree);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheHandbookOpensWithoutAPet(bool isNew)
    {
        using var columns = new Columns();
        // Set before the panel opens, so that both handbooks are tried. The -1 below names no pet;
        // then a notice stands there and the guide finds no button for catching.
        columns.Fill(_game.World.Tables.GetUiManagerByID("NewPetPanel")!, nameof(UiManagerDefine.showFlg), isNew);
        _game.Open<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Manual, -1));
        Assert.True(_game.Find("UIPetPanel/nothing").ActiveInTree);
        Assert.Null(Play.Guide.Seen("UIPetPanel/btnArrest"));
    }

    /// <summary>He may buy what it takes before he leaves the team.</summary>
    [Fact]
    public void WhoeverIsInATeamReadsWhatCatchingTakesAndIsRefusedLast()
    {
        const long net = 2031;
        var me = Singleton<Role>.Instance.roleAttr;
        // Only the client's role is put into a team, so the refusal must be the client's, and the
        // request to catch is never sent. The net can be bought before that, since the team is
        // looked at only when btnOk is pressed.
        me.teamIndex = 1;
        _game.Open<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Manual, (int)Fox));
        _game.Click("UIPetPanel/btnArrest");
        _game.Click("UINeedConfirmMsgBox/btnBuy");
        _game.Click("UIConfirmMsgBox/mBtnYes");
        _game.Until(() => _game.Player.Belongings.CountOf(net, Aim.Use) == 1 ? "bought" : null);
        Assert.DoesNotContain(_game.Log, line => line.Contains(Text(TextId.LeaveTeamFirst)));
        _game.Click("UINeedConfirmMsgBox/btnOk");
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.LeaveTeamFirst)));
        Assert.DoesNotContain(_game.Player.Requests, q => q is NewPet_CatchPetByBook.request);
    }

    [Fact]
    public void NamesThePriceOfLoyaltyOnce()
    {
        _game.Open<UIPetPanelScreen>();
        _game.Click("UIPetPanel/newboxCtrl/add");
        Assert.Null(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>());   // it is as loyal as can be
        // The first press only asks. Yes sends one request, and the three presses after it send
        // one each without a further question: 1 + 3 = 4.
        _game.Click("UIPetPanel/newboxCtrl/minus");
        Assert.DoesNotContain(_game.Player.Requests, q => q is Pet_NewPetAllegiance.request);
        _game.Click("UIConfirmMsgBox/mBtnYes");
        for (var i = 0; i < 3; i++)
            _game.Click("UIPetPanel/newboxCtrl/minus");                    // as quickly as one likes
        Assert.Equal(4, _game.Player.Requests.Count(q => q is Pet_NewPetAllegiance.request));
    }

    [Fact]
    public void MovesASkillWithTwoTaps()
    {
        _game.Open<UIPetPanelScreen>();
        // Taken before the move. The two taps swap cells 2 and 0 and leave 1 alone, so the fox
        // must know at least three skills.
        var skills = Mine[1].skills!.Select(s => s.skillId).ToList();
        _game.Click("UIPetPanel/newboxCtrl/btnJiaoHuan");
        _game.Click("UIPetPanel/newboxCtrl/cellClone2/btn");
        _game.Click("UIPetPanel/newboxCtrl/cellClone0/btn");
        _game.Frames(5);
        var slots = new PetSkillSlots(Mine[1], hasCommon: false);
        Assert.Equal([skills[2], skills[1], skills[0]], Enumerable.Range(0, 3).Select(i => slots[i].Skill!.ID));
    }

    /// <summary>That of another role may stand at the same place.</summary>
    [Fact]
    public void AMoveUnderWayEndsWhereAnotherPetIsShown()
    {
        _game.Open<UIPetPanelScreen>();
        _game.Click("UIPetPanel/newboxCtrl/btnJiaoHuan");
        _game.Click("UIPetPanel/newboxCtrl/cellClone2/btn");
        var page = Window<UIPetNewBoxInfoScreen>();
        // The same pet shown again keeps the move that began at cell 2. The next call has the same
        // petIndex but another petId, and that has to end the move: the index alone doesn't tell
        // pets apart.
        page.ShowInfo(Mine[1], page.role, 1);
        Assert.Equal(2, page.moveSkill);
        page.ShowInfo(new() { petIndex = 1, petId = Drop, level = 1 }, page.role, 1);
        Assert.Equal(-1, page.moveSkill);
    }

    [Fact]
    public void SaysWhetherAnyPetFits()
    {
        const long bear = 1005;
        var wanted = new DataManager.CombinItemInfo { ctype = DataManager.ECombinItem.Pet, id = bear };
        var choice = _game.Open<UISameItemSelecterScreen>(new UISameItemSelecterScreenParam(wanted, 0, Singleton<Role>.Instance));
        var hint = ((SelecterCtrl)choice.ctrl).hint!.Get<Label>()!;
        // While no pet fits, the hint names the kind that is wanted. Once one arrives, the text
        // has to change in the window that is already open.
        Assert.Contains(_game.World.Tables.GetMonsterByID(bear)!.nameTn, hint.Text);
        _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(bear)!, 1);
        _game.Until(() => Mine.GetValueOrDefault(3));
        _game.Frames(3);
        Assert.Equal(Text(TextId.ChooseOnTheLeft), hint.Text);
    }

    [Fact]
    public void ShowsWhatCanBeLearnedAtAFreePlace()
    {
        _game.Open<UIPetPanelScreen>();
        // Cells count from 0, so the one numbered by the count of skills is the first free place.
        _game.Click($"UIPetPanel/newboxCtrl/cellClone{Mine[1].skills!.Count}/btnAdd");
        _game.Find("UILearningSkills");
        _game.Frames(10);
        _game.Click("UILearningSkills/btnLearn");
        _game.Click("UIConfirmMsgBox/mBtnYes");
        var lesson = _game.Sent<Pet_NewPetStudySkill.request>();
        _game.Until(() => Mine[1].skills!.Find(skill => skill.skillId == lesson.skillId));
    }

    [Fact]
    public void ReadsTheScoreAsTheRankingWritesIt()
    {
        _game.Player.Pets[1].score = 1080;
        _game.Player.Send(new Pet_PetInfo.request { petInfo = _game.Player.Pets });
        _game.Until(() => Mine[1].score == 1080 ? Mine : null);
        _game.Open<UIPetPanelScreen>();
        var read = _game.Find("UIPetPanel").AllDown<UIPetNewBoxCtrl>(hidden: false).Single().power.Text;

        _game.Open<UIBillboardScreen>();
        var board = _game.Find("UIBillboard");
        var row = _game.Until(() => board.AllDown<CreateFamilyItemCtrl>(hidden: false).FirstOrDefault());
        ((CreateFamilyItemScreen)row.screenBase!).UpdateItem(new newRankGetInfo { name = "Ann", score = 1080 }, 1, false);
        Assert.Equal(["Ann", read], row.symbols.Select(text => text.Text).Take(2));
    }

    [Fact]
    public void SellsNoLevelThatThePetHas()
    {
        _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(Fox)!, 90);
        _game.Until(() => Mine.GetValueOrDefault(3));
        _game.Open<UIPetPanelScreen>();
        // Two foxes share the node name 1001, so the head is taken by its place in the list: the
        // third.
        _game.Window.Click(_game.Find("UIPetPanel").AllDown<UIPetHeadCtrl>(hidden: false)[2].Node);
        _game.Frames(3);
        var orders = _game.Find("UIPetPanel").AllDown<UIPetBasePetCtrl>(hidden: false).Single();
        Assert.Equal((true, true, true), (orders.exp1.GetActiveEx(), orders.exp2.GetActiveEx(), orders.exp3.GetActiveEx()));
        // This button sells level 80. The pet has 90, so the press is answered with a message and
        // no question about a price follows, even though the button is shown.
        _game.Window.Click(orders.exp1.Node);
        _game.Frames(3);
        var told = Text(TextId.PetHasThatLevel, Singleton<PetLogic>.Instance.GetPetName(Mine[3]), 80);
        Assert.Contains(_game.Log, line => line.Contains(told));
        Assert.False(GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
    }

    [Fact]
    public void PutsALookOnAndOff()
    {
        // Look 1 is owned but not worn. The image follows usePetSkin: 101020 with look 1 and
        // 101001 with 0.
        var pet = _game.Player.Pets[1];
        (pet.petSkinArr, pet.usePetSkin) = ([1], 0);
        _game.Player.Send(new Pet_PetInfo.request { petInfo = _game.Player.Pets });
        _game.Open<UIPetPanelScreen>();
        _game.Click("UIPetPanel/petSkinTog");
        _game.Click("UIPetPanel/useSkinBtn");
        Assert.Equal((1, 101020), (Mine[1].usePetSkin, Mine[1].ShownImage));
        _game.Click("UIPetPanel/cancelSkinBtn");
        Assert.Equal((0, 101001), (Mine[1].usePetSkin, Mine[1].ShownImage));

        // Whoever lacks what the window never shows reads what it is.
        var price = Common.m_Configs.GetPetSkinConfigByID(1)!.removeNeedItem;
        // removeNeedItem holds the item's id and then its number. The player has none, so the
        // refusal has to name both.
        _game.Click("UIPetPanel/forgetSkinBtn");
        Assert.Contains(_game.Log, line =>
            line.Contains(Text(TextId.TicketNeeded, DataManager.Instance.GetItemNameById(price[0]), price[1]), StringComparison.Ordinal));
    }

    /// <summary>Skills as id and place, what each cell shows (0 for room, -1 for a locked place).</summary>
    [Theory]
    [InlineData(true, "10@2 21", 0, "8000 9000 21 10 0 0 -1 -1")]
    [InlineData(false, "10@2 21", 0, "21 10 0 0 -1 -1")]
    [InlineData(false, "10@2 21@2", 1, "0 21 0 0 0 -1")]
    [InlineData(false, "10@5 21@2", 0, "10 21 0 0 -1 -1")]
    [InlineData(false, "", 2, "0 0 0 0 0 0")]
    public void GivesEachSkillItsPlace(bool hasCommon, string skills, int bought, string cells)
    {
        // Four places are open, and each one bought opens another of the six; common skills add
        // two cells in front. In the data 10@2 means skill 10 at place 2, counted from 1, and a
        // skill without @ gets 0, which is no place. Such a skill takes the first free cell: "10@2
        // 21" gives 21 10 0 0 -1 -1. So does 10@5 while place 5 is locked. If two want place 2,
        // the later one is shown.
        var pet = new PetInfo
        {
            extraSkillNum = bought,
            skills = [.. skills.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(s => s.Split('@'))
                .Select(s =>
                    new SkillInfo
                    {
                        skillId = int.Parse(s[0]),
                        skillLevel = 1,
                        skillType = 1,
                        skillPos = s.Length > 1 ? int.Parse(s[1]) : 0,
                    })],
        };
        var slots = new PetSkillSlots(pet, hasCommon);
        Assert.Equal(cells,
            string.Join(' ',
                Enumerable.Range(0, slots.Count).Select(i => slots[i] is var slot && slot.IsLocked ? -1 : slot.Skill?.ID ?? 0)));
    }

    [Theory]
    [InlineData("btn")]
    [InlineData("btnClose")]
    public void KeepsWatchBeforeAPetGrowsOn(string end)
    {
        const long sprite = 1028, meal = 2023;
        var (me, tables) = (_game.Player, _game.World.Tables);
        _game.World.Pets.Give(me, tables.GetMonsterByID(sprite)!, 9);
        _game.World.Bag.Give(me, meal, 9);
        var index = _game.Until(() => Singleton<Role>.Instance.itemInfos.Values.FirstOrDefault(item => item.itemId == meal)).itemIndex;
        ClientSendProtocolMsg.SendItemUse(index, 9, 1081, me.Role.rid, ["3"], false);
        // The pet stops at 10 although it has eaten enough for more: the rest counts only after
        // the watch, when its level passes 10 without another meal.
        _game.Until(() => Mine[3].level == 10 ? Mine : null);
        Hear(TextId.PetWaitsForWatch);

        var (watch, elsewhere) = (tables.GetMMWatchByID(10)!.WatchInfo, tables.GetMMWatchByID(60)!.WatchInfo);
        Assert.True(_game.World.GroundOf(watch.map)!.IsOpen(watch.x, watch.y));
        void SetOut()
        {
            // Kept from before the click, because Until has to notice the change of map; it gets
            // null for as long as the player is still on the old one.
            var from = me.Role.map;
            _game.Open<UIPetPanelScreen>();
            _game.Click($"UIPetPanel/{sprite}/btn");
            _game.Click("UIPetPanel/btnMMsee");
            Assert.Equal(watch.map, _game.Until(() => me.Role.map == from ? null : me.Role).map);
            _game.Frames(20, 1);
        }

        SetOut();
        // Whoever is called away sees the watch no longer, and may go there again, and back to where he is now.
        _game.World.Walking.Travel(me, elsewhere.map, elsewhere.x, elsewhere.y);
        // The window must close without a press when the player is called away. The second SetOut
        // starts from elsewhere, so that is the map he has to be back on at the end, not the first
        // one.
        _game.Until(() => GameUIManager.Instance.GetUI<UIMMSeeScreen>() == null ? me : null);
        _game.Frames(5, 1);
        SetOut();
        _game.Find("UIMMSee/btn");                                         // all has been said
        // This press is lost with the line, so the watch isn't over and the same button must work
        // once more. Both ways out, btn and btnClose, count as having kept watch.
        _game.LoseTheLine(() => _game.Click($"UIMMSee/{end}"));            // nobody has heard it
        _game.Click($"UIMMSee/{end}");
        _game.Until(() => Mine[3].level > 10 ? Mine : null);
        Assert.Equal((elsewhere.map, 30), (me.Role.map, Mine[3].levelUpLimit![0]));
        Hear(TextId.PetHasWatched);
        Assert.Null(GameUIManager.Instance.GetUI<UIMMSeeScreen>());

        // Name and level are read anew at each try, so the news must carry the level the pet has
        // at that moment: 10 for the first, a higher one for the second. Lines without msg are
        // passed over.
        void Hear(TextId news) => _game.Until(() => NetDataManager.Instance.m_ChatList.Find(line =>
            line.msg?.Contains(Text(news, Mine[3].name!, Mine[3].level), StringComparison.Ordinal) == true));
    }

    [Theory]
    [InlineData(1008, 3201)]
    [InlineData(1029, 5101)]                                               // a hat that few pets wear
    public void PutsABlessingIntoAPetAndTakesItOut(long kind, long ofEarth)
    {
        const long ofWater = 3202;
        var me = _game.Player;
        _game.World.Pets.Give(me, _game.World.Tables.GetMonsterByID(kind)!, 20);
        // Water is given first, so that simply taking the first thing in the bag would put in the
        // wrong one. The blessing installed is expected to be the other.
        _game.World.Bag.Give(me, ofWater, 1);
        _game.World.Bag.Give(me, ofEarth, 1);
        _game.Until(() => Singleton<Role>.Instance.itemInfos.Count == 2 && Mine.Count == 3 ? Mine : null);
        _game.Open<UIPetPanelScreen>();
        _game.Click($"UIPetPanel/{kind}/btn");
        _game.Click("UIPetPanel/tog3");
        _game.Click("UIPetPanel/admCtrl/add");
        _game.Click("UIInstallInscription/btnInstall");
        Assert.Equal(ofEarth, _game.Until(() => Mine[3].petNewZfSave?.Values.FirstOrDefault()).itemId);

        _game.Click("UIPetPanel/admCtrl/icon");
        _game.Click("UIItemGem/btnLeft");
        _game.Click("UIConfirmMsgBox/mBtnYes");
        _game.Until(() => Mine[3].petNewZfSave!.Count == 0 && Singleton<Role>.Instance.itemInfos.Count == 2 ? Mine : null);
        Assert.Single(me.Requests.OfType<NewPet_DelPetNewZf.request>());
    }

    [Fact]
    public void NamesWhoSellsABlessingThatTheBagLacks()
    {
        const int nurse = 7071;
        _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(1008)!, 20);
        _game.Until(() => Mine.Count == 3 ? Mine : null);
        _game.Open<UIPetPanelScreen>();
        _game.Click("UIPetPanel/1008/btn");
        _game.Click("UIPetPanel/tog3");
        _game.Click("UIPetPanel/admCtrl/add");
        // The bag holds no blessing, so the way on is btnNoGem. It has to close the pet panel and
        // name the seller in the log.
        _game.Click("UIInstallInscription/btnNoGem");
        _game.Frames(5);
        Assert.Null(GameUIManager.Instance.GetUI<UIPetPanelScreen>());
        Assert.Contains(_game.Log, line => line.Contains(DataManager.Instance.GetNpcNameById(nurse), StringComparison.Ordinal));
    }

    /// <summary>Whoever looks at a pet sees the skills where its owner has put them, and each blessing at its element.</summary>
    [Fact]
    public void ShowsOthersAPetAsItsOwnerSeesIt()
    {
        const int dragon = 1008, fire = 10, lastPlace = 5, ofFire = 3203;
        var pet = Mine[1];
        pet.petId = dragon;
        // Places count from 1 and cells from 0, hence cellClone4 below. As the only skill it would
        // stand in the first cell if its place were ignored.
        pet.skills = [new() { skillId = fire, skillLevel = 2, skillPos = lastPlace }];
        // The key is 1, yet the cell expected below is number 2: the item decides where a blessing
        // stands, not its key.
        pet.petNewZfSave = new() { [1] = new() { itemId = ofFire } };
        _game.Open<UIPetInfoScreen>(new UIPetInfoScreenParameter(pet));
        _game.Click("UIPetInfo/tabSkill");
        _game.Frames(5);
        _game.Click($"UIPetInfo/boursePetInfoSkillCtrl/cellClone{lastPlace - 1}/btn");
        Assert.Equal("火球術 II", LanguageUtil.InOwnScript(_game.Find("UIPetInfo/boursePetInfoSkillCtrl/_name").Get<Label>()!.Text));

        _game.Click("UIPetInfo/tabGlyph");
        _game.Frames(5);
        Assert.Equal("cellClone2", _game.Find("UIPetInfo/boursePetInfoGlyphCtrl/imgIcon").Parent!.Name);
    }

    /// <summary>Also what it was taught counts, and pets that were reborn twice grow further than others.</summary>
    [Theory]
    [InlineData(0, 139, 140)]
    [InlineData(2, 145, 150)]
    public void PromisesTheScoreThatAPetWillReach(int rebirths, int level, int last)
    {
        const int rounding = 3, strike = 12;
        var pet = _game.Player.Pets[1];
        pet.trans = rebirths;
        Server.PetMaker.Grow(pet, level);
        Server.Pets.Learn(_game.Player, pet, strike, 1);
        _game.Open<UIPetPanelScreen>();
        _game.Click("UIPetPanel/infoCtrl/tog2");
        // Read while the pet is still at the lower level. Then the server really raises it to its
        // last level, 140, or 150 after two rebirths, and the two scores may differ by 3 at most.
        var promised = long.Parse(_game.Find("UIPetPanel/txtPF").Get<Label>()!.Text);
        Server.PetMaker.Grow(pet, last);
        Assert.InRange(promised, pet.score - rounding, pet.score + rounding);
    }

    [Theory]
    [InlineData("btnOK", 1)]
    [InlineData("togLock", 2)]
    public void PaysForAPerfectPetAsChosen(string clicked, int way)
    {
        // Written on both sides, as nothing is sent. The gifts in the next line cover either way
        // to pay, 400 diamonds or 600 medals, so neither row of data can fail for want of money.
        _game.Player.Pets[1].petStar = Mine[1].petStar = 3;
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Diamond, 400), (ECurrecyType.Medal, 600));
        _game.Open<UIMaeltTipsScreen>(new UIMaeltTipsScreenParameter(Mine[1], Singleton<Role>.Instance));
        Assert.Equal(("400", "600"),
            (_game.Find("UIMaeltTips/textDener").Get<Label>()!.Text, _game.Find("UIMaeltTips/textLock").Get<Label>()!.Text));
        _game.Click($"UIMaeltTips/{clicked}");
        // togLock only changes the way of paying from 1 to 2, so btnOK has to follow; pressed
        // alone, btnOK sends way 1.
        if (clicked != "btnOK")
            _game.Click("UIMaeltTips/btnOK");
        Assert.Equal((1, 3, way),
            _game.Sent<Pet_newPetReHeating.request>() is var sent ? (sent.petIndex, sent.action, sent.fullReheatPayMode) : default);
        _game.Find("UIRollTipMsgBox");                                     // that it has worked
        Assert.Equal(1, _game.Player.Pets[1].reheatTimes);
    }

    [Theory]
    [InlineData(Fox, "住在楓紅山道。")]
    [InlineData(1042, "野外遇不到牠，到「市場」（5 級開放）找找看。")]
    public void TheHandbookTellsWhereAPetComesFrom(int kind, string told)
    {
        _game.Open<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Manual, kind));
        // The hint is the last line of the text, after whatever the description says. A pet that
        // isn't met in the wild gets the market there instead of a map.
        Assert.EndsWith($"\n{told}", _game.Find("UIPetPanel/txtJS").Get<Label>()!.Text);
    }

    [Fact]
    public void TheOldHandbookSellsWhatCatchesAPet()
    {
        using var columns = new Columns();
        // Set before the panel opens, to get the old handbook. Its request must name one piece of
        // 2031, the same net that the new one sells.
        columns.Fill(_game.World.Tables.GetUiManagerByID("NewPetPanel")!, nameof(UiManagerDefine.showFlg), false);
        _game.Open<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Manual, (int)Fox));
        _game.Click("petMapGetPetCtrl/tab1");
        _game.Click("petMapGetPetCtrl/btnBuy");
        _game.Click("UIConfirmMsgBox/mBtnYes");
        Assert.Equal((2031L, 1L), _game.Sent<Item_oneKeyBuyItem.request>() is { } sent ? (sent.itemId, sent.itemNum) : default);
    }
}
