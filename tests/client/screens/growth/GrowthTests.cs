/*
 * Plays through how pets are raised, reheated, redrawn, fused, reborn, collected and given away,
 * and checks the client's windows against the server's state. Me is the player as the server holds
 * him, Role the client's record of him. A test usually gives pets and goods through _game.World,
 * then clicks in a window or sends a request, and lets Frames or Until run before it looks at the
 * other side. Own returns the client's PetInfo, so changes on the server go through Me.Pets with
 * the same petIndex. Some tests open no window and compare PetMaker, PetValues and PetLogic with
 * each other.
 */
using Server;

namespace Tests;

/// <summary>What players do to make their pets better, through the windows and the server's rules.</summary>
public sealed class GrowthTests : IDisposable
{
    private const long Coal = 3002;

    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so no pets, goods or open
    /// windows pass from one case to the next; Dispose ends the game after each.
    /// </summary>
    private readonly Rig _game = new();

    private Player Me => _game.Player;
    private static Role Role => Singleton<Role>.Instance;

    public void Dispose() => _game.Dispose();

    /// <summary>The client's own record of a pet that the server has just given.</summary>
    private PetInfo Own(long kind, long level = 10)
    {
        // Give isn't asked for the new index, so it is found as the one key that wasn't there
        // before. The snapshot must therefore be taken before the pet is given.
        var before = Me.Pets.Keys.ToHashSet();
        _game.World.Pets.Give(Me, _game.World.Tables.GetMonsterByID(kind)!, level);
        var index = Me.Pets.Keys.First(key => !before.Contains(key));
        // The server has the pet at once, the client only after its message has come, so this
        // waits until the record is there. Tests that change the server's pet need Me.Pets[index]
        // instead.
        return _game.Until(() => Role.petInfos.GetValueOrDefault(index));
    }

    /// <summary>
    /// Reads the confirm box that is open now, so it must be called after the click that asks and
    /// before Yes, which answers it.
    /// </summary>
    private string Question() => _game.Find("UIConfirmMsgBox/mTxtContent").Get<Label>()!.Text;
    private void Yes() => _game.Click("UIConfirmMsgBox/mBtnYes");

    /// <summary>
    /// Growth must come from the kind and the level, not from a percentage of the current values.
    /// Both pets rise from 5 to 50, and the 40, 30, 20 and 10 added to one at level 5 must still be
    /// exactly the difference at the end.
    /// </summary>
    [Fact]
    public void WhatAPetHasGainedBesidesStaysWhenItGrows()
    {
        var plain = PetMaker.Make(Common.m_Configs.GetMonsterByID(1001)!, 5);
        // Made from the encoded data of the first, so that both start from the same values and
        // only the later Add sets them apart.
        var strong = new PetInfo(plain.encode());
        PetMaker.Add(strong, 40, 30, 20, 10);
        foreach (var pet in new[] { plain, strong })
            PetMaker.Grow(pet, 50);
        Assert.Equal((40, 30, 20, 10), (strong.hpMax - plain.hpMax, strong.physicalAttack - plain.physicalAttack,
            strong.physicalDefense - plain.physicalDefense, strong.agile - plain.agile));
    }

    [Fact]
    public void NoPetGrowsWorseOnceItBeginsAnew()
    {
        // With 58, 50, 50, 58 a rebirth brings nothing, with 58, 30, 30, 30 it does, although the
        // first value is the same in both: the low ones decide.
        var pet = new PetInfo { Growth = new(58, 50, 50, 58) };
        Assert.False(pet.GainsByRebirth);
        pet.Growth = new(58, 30, 30, 30);
        Assert.True(pet.GainsByRebirth);
        // For the pet that gains, Or must give exactly the reborn growth, so nothing of the old
        // growth outdoes it here.
        Assert.Equal(pet.Growth.Or(PetGrowth.Reborn(pet.Growth)), PetGrowth.Reborn(pet.Growth));
    }

    [Fact]
    public void NamesAllThatWasLearnedWhenItWasEnoughForALevel()
    {
        var pet = Own(1001, level: 1);
        // Three more than level 1 needs, so that both the role and the pet end at level 2 with 3
        // left over. The tips must name the whole amount and not only those 3.
        var enough = _game.World.Levels.NextLevel(1) + 3;

        _game.World.Levels.Learn(Me, enough, [Me.Pets[pet.petIndex]]);

        // Waiting for the tips also lets the new levels reach the client before its record is
        // compared below.
        SeeTip(Text(TextId.GainedLevel, enough));
        SeeTip(Text(TextId.PetGainedLevel, pet.name, enough));
        Assert.Equal((2, 3, 2, 3), (Role.roleAttr.level, Role.roleAttr.exp, pet.level, pet.exp));
        // The role's current hp and mp on the client must equal the server's maxima, so a new
        // level also fills them up.
        Assert.Equal((Me.Role.hpMax, Me.Role.mpMax), (Role.roleAttr.hp, Role.roleAttr.mp));
    }

    /// <summary>Buttons and companions that come with a level would else be found by chance.</summary>
    [Fact]
    public void ANewLevelNamesWhatItBrings()
    {
        var tables = _game.World.Tables;
        // The level is read from the function table, so the test follows when the market opens at
        // another level; 20 and 35 below are fixed.
        var market = tables.GetFunctionsByID((int)ModuleType.Trading)!.level;
        Rise(market, Text(TextId.FeatureOpened, Text(TextId.FeatureMarket)));
        Rise(20, Text(tables.Partner[1].name));
        _game.Frames(30);                                                  // what has come so far has been told
        Rise(35, Text(TextId.CaveOpened, "雪見冰窟", "雪見高原", RichTextUtils.LinkTo(RichTextLinkSet.Person, 7226)));

        void Rise(long level, string told)
        {
            // Puts the role one level below and then gives exactly what that level needs, so that
            // only the wanted level is reached and its news can't come from another one.
            _game.World.Levels.Set(Me, level - 1);
            _game.World.Levels.Learn(Me, _game.World.Levels.NextLevel(level - 1), []);
            // The text is looked for inside the labels, since a tip may say more than the name
            // alone. SeeTip, by contrast, wants the whole label to match.
            _game.Until(() => GameUIManager.Instance.uiRoot.AllDown<Label>(hidden: false).Find(label => label.Text.Contains(told)));
        }
    }

    /// <summary>
    /// Until goes on asking until the answer isn't null, so this waits for a visible label with
    /// exactly this text. Tests also use it as a sign that the server's answer has come.
    /// </summary>
    private void SeeTip(string text) =>
        _game.Until(() => GameUIManager.Instance.uiRoot.AllDown<Label>(hidden: false).Find(label => label.Text == text));

    /// <summary>
    /// The rate counts in tenths and a fraction is rounded up: 10 * 3 = 30, times 0.9 is 27, times
    /// 0.9 is 24.3, so 25 are needed. With 9 reheatings no row is reached yet and the full 10
    /// remain; with 30 the first row counts, 10 * 0.7 = 7.
    /// </summary>
    [Theory]
    [InlineData(10, 0.9f, 5, 12, 6, 27)]
    [InlineData(10, 0.9f, 3, 12, 9, 25)]
    [InlineData(5, 1f, 5, 12, 6, 15)]
    [InlineData(1, 1f, 1, 12, 9, 1)]
    [InlineData(1, 1f, 10, 9, 5, 10)]
    [InlineData(1, 1f, 10, 30, 5, 7)]
    public void PricesBatchesOfReheatings(int times, float batch, int each, long heated, int rate, int need)
    {
        // The rows are out of order on purpose and two share petNum 10. At 12 reheatings the one
        // with rate 3 must not win: 5 * 5 = 25 at rate 6 gives 15, where rate 3 would give 8.
        var settings = new ConfigDefine
        {
            reHeatFiveDiscount = batch,
            reHeatTenDiscount = batch,
            petReheatDiscount = [new() { petNum = 30, rate = 7 }, new() { petNum = 10, rate = 3 }, new() { petNum = 10, rate = rate }],
        };

        Assert.Equal(need, settings.ReheatNeed(times, each, heated));
    }

    /// <summary>The question names all that it costs; the look changes nothing of what such a pet can have in it.</summary>
    [Fact]
    public void ReheatsAPetInAnotherLook()
    {
        var pet = Own(1001);
        // The server's pet gets three stars and owns look 1 before the request, since the look can
        // only be put on if the server knows it as the pet's.
        var mine = Me.Pets[pet.petIndex];
        (mine.petStar, mine.petSkinArr) = (3, [1]);
        ClientSendProtocolMsg.SendUsePetSkin(pet.petIndex, 1, Role.roleAttr.rid);
        // The pet is taken again from the client's record once it wears the look, so the window
        // below opens on the dressed pet.
        pet = _game.Until(() => Role.petInfos[pet.petIndex] is { usePetSkin: 1 } dressed ? dressed : null);
        // Exactly what one reheating costs. The stones must be at 0 afterwards, which would also
        // show a second payment.
        _game.World.Bag.Give(Me, Coal, 1);
        _game.World.Bag.Earn(Me, (ECurrecyType.Stone, 200));
        _game.Open<UIPetNewHuiLuScreen>(new UIPetNewHuiLuScreenParameter(pet, (int)pet.petIndex, Role));
        _game.Click("UIPetNewHuiLu/btn1");
        Assert.Contains("200", Question());
        Yes();
        var result = _game.Until(() => mine.reHeatingSave is [var one] ? one : null);
        // Row 101001 belongs to kind 1001, and upStarArg3 to the three stars set above. A result
        // drawn for the dressed pet must lie within 2 of that row's value, so the look doesn't
        // lead to another row.
        Assert.InRange(result.vitArg, _game.World.Tables.GetUpStarByID(101001)!.upStarArg3.vitArg - 2,
            _game.World.Tables.GetUpStarByID(101001)!.upStarArg3.vitArg + 2);
        Assert.Equal(0, Me.Role.stone);

        // What the window promises is what the pet then has.
        var promised = new ReheatResult(result, pet).Then;
        // The third argument tells what to do: 1 draws results, 2 takes a saved one, and 3 lifts
        // the growth to the most that the pet can have. The emptied reHeatingSave shows that the
        // server has taken it.
        ClientSendProtocolMsg.SendNewPetReHeating(pet.petIndex, 1, 2, 1, 0, Role.roleAttr.rid, false, null);
        _game.Until(() => mine.reHeatingSave is [] ? mine : null);
        // The wait above watches the server only; these frames bring the new values to the
        // client's pet.
        _game.Frames(3);
        Assert.Equal(promised, new PetValues(pet).Own);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(-1, false)]
    public void SaysBeforehandThatAReheatCannotMakeThePetStronger(int lifeGrowth, bool isSaid)
    {
        var pet = Own(1001);
        // Only the client's pet is changed, which is enough because the window writes its question
        // before anything is sent. At the most in all four values no result can be better; with
        // life one below it, one still can, and the warning must be missing.
        pet.Growth = pet.GrowthIn(_game.World.Tables).Most + new PetFour(lifeGrowth, 0, 0, 0);
        _game.World.Bag.Give(Me, Coal, 1);
        _game.World.Bag.Earn(Me, (ECurrecyType.Stone, 200));
        _game.Open<UIPetNewHuiLuScreen>(new UIPetNewHuiLuScreenParameter(pet, (int)pet.petIndex, Role));
        _game.Click("UIPetNewHuiLu/btn1");
        Assert.Equal(isSaid, Question().Contains(Text(TextId.ReheatBringsNoGrowth)));
    }

    /// <summary>What the pet had before it doesn't get back, so one press isn't enough.</summary>
    [Fact]
    public void KeepsTheChosenResultOfAReheating()
    {
        const long aura = 4, life = 100_000;
        // Aura and life are set on the server's pet only. The client learns of them with the
        // answer to the reheating, as the check before the last Yes shows.
        var pet = Own(1003);
        (Me.Pets[pet.petIndex].petUseAruaId, Me.Pets[pet.petIndex].initInfo!.hp) = (aura, life);
        _game.World.Bag.Give(Me, Coal, 20);
        _game.World.Bag.Earn(Me, (ECurrecyType.Stone, 1000));
        _game.Open<UIHuiLuScreen>(new UIHuiLuScreenParameter(pet, Role));
        _game.Click("tog2");
        _game.Click("leftCtrl/btn");
        // Five reheatings in one batch cost 4 coals, and the question must say so before they are
        // paid.
        Assert.Contains(Text(TextId.UsesItems, DataManager.Instance.GetItemNameById(Coal), 4), Question(), StringComparison.Ordinal);
        Yes();
        var results = _game.Until(() => Me.Pets[pet.petIndex].reHeatingSave is { Count: 5 } found ? found : null);
        // The server saves the results best first, measured by what they are worth at level 140.
        // The third is then chosen because it is neither the best nor the last, so a window that
        // takes a fixed place would be found out.
        var totals = results.Select(r => r.NaturalAt(140).Worth).ToList();
        Assert.Equal(totals.OrderDescending(), totals);
        var third = results[2];
        // 20 - 4 = 16 coals and 1000 - 200 = 800 stones are left, and the batch counts as 5
        // reheatings.
        Assert.Equal((5, 20 - 4, 800),
            (pet.reheatTimes, Role.itemInfos.Values.Sum(i => i.itemId == Coal ? i.overlay : 0), Role.roleAttr.stone));

        // They are paid for, and still there for whoever has closed the window.
        GameUIManager.Instance.CloseUI<UIHuiLuScreen>();
        _game.Frames(5);
        _game.Open<UIHuiLuScreen>(new UIHuiLuScreenParameter(pet, Role));
        _game.Click("tog1");
        // The label follows the five results that wait and not the toggle that was just pressed.
        Assert.Equal(Text(TextId.ReheatFiveTimes), _game.Find("obj2/txtNames").Get<Label>()!.Text);
        _game.Click("leftCtrl/btn");
        // Drawing again would throw away what was paid for, so the window asks first, and No
        // leaves the five results for the choice below.
        Assert.EndsWith(Text(TextId.ReheatReplacesResults), Question(), StringComparison.Ordinal);
        _game.Click("UIConfirmMsgBox/mBtnNo");

        // Cell 2 shows the third result, the same one as results[2], so window and server must
        // keep the same order.
        _game.Window.Click(_game.Find("reuse1").AllDown<UIHuiLuRightItemCtrl>(hidden: false)[2].btn.Node);
        Assert.Contains(Text(Common.m_Configs.GetAruaByID(aura)!.name), Question(), StringComparison.Ordinal);
        // Choosing alone changes nothing: until Yes, the pet keeps its life and its aura, and the
        // question names the aura that it would lose.
        Assert.Equal((life, aura), (pet.initInfo!.hp, pet.petUseAruaId));
        Yes();
        _game.Find("rightCtrl/obj1");

        // The four growth values must be those of the third result, while the level stays at the
        // 10 that the pet was given with.
        Assert.Equal((third.vitArg, third.atkArg, third.defArg, third.dexArg), (pet.vitArg, pet.atkArg, pet.defArg, pet.dexArg));
        Assert.Equal(10, pet.level);
    }

    /// <summary>Whoever hasn't chosen yet still can when the pet has become better, and the results are better by as much.</summary>
    [Fact]
    public void PaidResultsWaitWhateverMakesThePetBetter()
    {
        // Here pet is the server's own object, unlike in most tests, because the saved results are
        // read and changed there.
        var pet = Me.Pets[Own(1003).petIndex];
        _game.World.Bag.Give(Me, Coal, 1);
        _game.World.Bag.Earn(Me, (ECurrecyType.Stone, 200), (ECurrecyType.Diamond, 100));
        ClientSendProtocolMsg.SendNewPetReHeating(pet.petIndex, 1, 1, 1, 0, Role.roleAttr.rid, false, null);
        _game.Until(() => pet.reHeatingSave is [_] ? pet : null);
        // The aura is put on the result, not on the pet, so that the last check can tell whether
        // it comes along when the result is taken.
        pet.reHeatingSave![0].aruaId = 4;
        var (found, most) = (Found(), Most());

        // Lifts the pet's growth to its most with the diamonds. The result that waits must neither
        // vanish nor change with it.
        ClientSendProtocolMsg.SendNewPetReHeating(pet.petIndex, 1, 3, 1, 1, Role.roleAttr.rid, false, null);
        _game.Until(() => pet.Growth == most ? pet : null);
        Assert.Equal(found, Found());
        _game.World.Growth.Raise(pet, 3);
        // More stars raise the most that the pet can have, and the result must rise by the same
        // difference in each value. If the most goes from 50 to 54, say, a result of 45 becomes
        // 49.
        Assert.Equal(found + Most() - most, Found());
        found = Found();
        _game.World.Strays.Renew(pet);
        // A rebirth changes a waiting result by the same rule as a pet's growth, so found is read
        // again before each step and compared only with what that step should do.
        Assert.Equal(PetGrowth.Reborn(found), Found());

        found = Found();
        ClientSendProtocolMsg.SendNewPetReHeating(pet.petIndex, 1, 2, 1, 0, Role.roleAttr.rid, false, null);
        _game.Until(() => pet.reHeatingSave is [] ? pet : null);
        Assert.Equal((found, 4), (pet.Growth, pet.petUseAruaId));

        PetFour Most() => pet.GrowthIn(_game.World.Tables).Most;
        // Gives four zeros unless exactly one result is saved, so a result that got lost shows up
        // as a difference and not as an exception.
        PetFour Found() => pet.reHeatingSave is [var one] ? new(one.vitArg, one.atkArg, one.defArg, one.dexArg) : default;
    }

    [Fact]
    public void APaidResultIsThereAfterTheLineWasLost()
    {
        var pet = Own(1003);
        _game.World.Bag.Give(Me, Coal, 1);
        _game.World.Bag.Earn(Me, (ECurrecyType.Stone, 200));
        // The coal and the stones must have reached the client before the window asks for them.
        _game.Frames(5);
        _game.Open<UIPetNewHuiLuScreen>(new UIPetNewHuiLuScreenParameter(pet, (int)pet.petIndex, Role));
        _game.Click("UIPetNewHuiLu/btn1");
        // The server gets the request and is paid, but its answer never arrives. After the line is
        // back, the result can only come from what the server has saved.
        _game.LoseTheAnswer("UIConfirmMsgBox/mBtnYes");
        _game.LoseTheLine();
        _game.Until(() => _game.Find("UIPetNewHuiLu").Down<UIPetNewHuiLuItemCtrl>(hidden: false));
    }

    [Fact]
    public void APetCannotBeGivenUpForItsOwnReheating()
    {
        var pet = Own(1008, 50);
        // The aura is set on the client's pet only; the server isn't asked for anything in this
        // test.
        pet.petUseAruaId = 1;
        _game.Open<UIHuiLuScreen>(new UIHuiLuScreenParameter(pet, Role));
        _game.Click("UIHuiLu/tog2");
        _game.Click("UIHuiLu/btnTog");
        var place = _game.Until(() => _game.Find("UIHuiLu").Down<UIHuiLuLeftPetCtrl>(hidden: false));
        // The only pet at hand is the one to be reheated, so the place must say that none fits
        // instead of offering it.
        _game.Window.Click(place.btn.Node);
        SeeTip(Text(TextId.NoPetFits));
        Assert.False(place.imgAdd.Node.Active);
        // A second pet of the same kind and level does fit. The window stays open and must notice
        // it by itself.
        Own(1008, 50);
        Assert.True(place.imgAdd.Node.Active);
    }

    [Fact]
    public void ResultsOfAReheatingNameTheirAuras()
    {
        var pet = Own(1003);
        var screen = _game.Open<UIPetNewHuiLuScreen>(new UIPetNewHuiLuScreenParameter(pet, (int)pet.petIndex, Role));
        // The answer is handed to the window without a server, so that exactly one of the two
        // results has an aura. The cell without one must show an empty text, also when cells are
        // used again.
        screen.PetReHeatingResponse(new() { times = 5, reHeatingSave = [new(), new() { aruaId = 4 }] });
        _game.Frames(2);
        Assert.Equal(["", Text(Common.m_Configs.GetAruaByID(4)!.name)],
            _game.Find("reuseLayout").AllDown<UIPetNewHuiLuItemCtrl>(hidden: false).Select(cell => cell.txtAura.Text));
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(100_000, true)]
    public void OnlyAResultThatIsNoLossIsRecommended(long life, bool isRecommended)
    {
        var pet = Own(1003);
        var screen = _game.Open<UIPetNewHuiLuScreen>(new UIPetNewHuiLuScreenParameter(pet, (int)pet.petIndex, Role));
        // All values left out are 0. A result with nothing is worse than the pet and gets no mark;
        // 100,000 life alone outweighs the zeros in the rest.
        screen.PetReHeatingResponse(new() { times = 1, reHeatingSave = [new() { hp = life }] });
        _game.Frames(2);
        Assert.Equal(isRecommended, _game.Find("reuseLayout").Down<UIPetNewHuiLuItemCtrl>(hidden: false)!.recommend.Active);
    }

    /// <summary>Both play from one bundle, which gives nothing to a second owner.</summary>
    [Fact]
    public void AReheatingIsHeardAndLeavesTheForgeItsSounds()
    {
        // Has to be written before either sound is asked for, since the client loads the bundle
        // from the update path. Both names are in one file, so the second can only be heard if the
        // first hasn't kept the bundle to itself.
        Bundle.Write(Common.GetAssetBundleUpdatePath("synsound.assetbundle"), AssetBundleMgr.offsetValue,
            [("huilu_up.wav", EngineEffectTests.Beep(1)), ("514.wav", EngineEffectTests.Beep(1))]);
        var pet = Own(1003);
        _game.World.Bag.Give(Me, Coal, 1);
        _game.World.Bag.Earn(Me, (ECurrecyType.Stone, 200));
        _game.Open<UIHuiLuScreen>(new UIHuiLuScreenParameter(pet, Role));
        _game.Click("leftCtrl/btn");
        Yes();
        Hear("huilu_up");
        _game.Open<UIItemCombinEffectScreen>(new UIItemCombinEffectScreenParameter(true, (int)Coal));
        Hear("514");

        // Looks for a visible source whose clip has the name, below the node of the music manager,
        // so it doesn't depend on which window started the sound.
        void Hear(string sound) =>
            _game.Until(() => GameMusicMgr.Instance.Node.AllDown<AudioSource>(hidden: false).Find(source => source.Clip?.Name == sound));
    }

    /// <summary>Battles go on while they are open, lines break, and other clients give pets away.</summary>
    [Fact]
    public void WindowsAboutAPetFollowItUntilItGoes()
    {
        var pet = Own(1008, 20);
        _game.Open<UIPetZhuFuScreen>(new UIPetZhuFuScreenParameter(pet, Role));
        _game.Open<UIHuiLuScreen>(new UIHuiLuScreenParameter(pet, Role));
        // Changed on the server and then told, as a battle would do it. Both windows hold the
        // client's pet and must write their texts anew without being opened again.
        PetMaker.Grow(Me.Pets[pet.petIndex], 30);
        Server.Pets.Tell(Me, Me.Pets[pet.petIndex]);
        _game.Until(() => pet.level == 30 ? pet : null);
        Assert.Equal(("30", $"{pet.hpMax} + (<color=#ff0000>0</color>)"),
            (_game.Find("UIHuiLu/txtDji").Get<Label>()!.Text, _game.Find("UIPetZhuFu/txtHp").Get<Label>()!.Text));

        _game.LoseTheLine();
        // Losing the line fetches the role's data afresh. The pet is still there, so neither
        // window may close.
        Assert.True(AreOpen(typeof(UIHuiLuScreen), typeof(UIPetZhuFuScreen)));
        _game.World.Pets.Lose(Me, pet.petIndex);
        // The new pet is told after the loss, and Own waits for it, so the client has heard of
        // both when the windows are checked.
        Own(1003);
        _game.Frames(30);
        // AreOpen is true only if all the windows it gets are open. It is asked for each window by
        // itself, since one call with both would also be false if only one had closed.
        Assert.False(AreOpen(typeof(UIHuiLuScreen)) || AreOpen(typeof(UIPetZhuFuScreen)));

        static bool AreOpen(params Type[] windows) => windows.All(window => GameUIManager.Instance.GetUI(window) != null);
    }

    [Fact]
    public void ABlessingOnAPetStaysInViewWhileOtherThingsCome()
    {
        const int blessing = 3202;
        var pet = Own(1008, 20);
        _game.World.Bag.Give(Me, blessing, 1);
        // Given to the server directly, without a window, as only the blessing that the pet then
        // wears matters here.
        _game.World.Receive(Me, new NewPet_UsePetNewZf.request
        {
            petIndex = pet.petIndex,
            itemIndex = Me.Items.Values.Single(item => item.itemId == blessing).itemIndex,
        }, null);
        // There may be no record of blessings at all before the first one comes, hence OrEmpty;
        // the wait ends when there is exactly one.
        var worn = _game.Until(() => pet.petNewZfSave.OrEmpty().Values.SingleOrDefault());
        UITool.OpenUIItemDetailsScreen(blessing, worn, EUIItemMode.Used, Role.roleAttr.rid);
        _game.Until(() => GameUIManager.Instance.GetUI<UIItemGemScreen>());
        // Any gain makes the client refresh its windows. The blessing is no longer in the bag, so
        // a window that looked for it there would close.
        _game.World.Bag.Earn(Me, (ECurrecyType.Stone, 5));
        _game.Frames(30);
        Assert.NotNull(GameUIManager.Instance.GetUI<UIItemGemScreen>());
    }

    [Fact]
    public void TellsWhichValuesOfAPetCanGrowNoFurther()
    {
        var pet = Own(1003);
        var caps = Singleton<PetLogic>.Instance.GetGrowthCaps(pet)!;
        (pet.vitArg, pet.atkArg) = (caps[0], caps[1] - 1);
        var texts = PetGrowthTexts.Arguments(pet);
        Assert.Equal(($"{caps[0]}/{caps[0]}  <color=#ff0800>MAX</color>", $"{caps[1] - 1}/{caps[1]}  "), (texts[0], texts[1]));
    }

    [Fact]
    public void RaisesPetsByAStar()
    {
        var pet = Own(1003);
        _game.Open<UIPetRiseScreen>(new UIPetRiseScreenParameter(pet, (int)pet.petIndex, Role));
        _game.Click("btnOk");
        // Without materials the press must change nothing, and the pet keeps the one star that it
        // was born with.
        Assert.Equal(1, pet.petStar);

        var attack = pet.physicalAttack;
        _game.World.Bag.Give(Me, 3001, 2);
        // Star experience is set on the server alone, so the request for all pets below brings it
        // to the client before the second press.
        Me.Pets[pet.petIndex].petStarExp = 100;
        Me.Send(new Pet_PetInfo.request { petInfo = Me.Pets });
        _game.World.Bag.Earn(Me, (ECurrecyType.Stone, 1000));
        _game.Frames(40);
        _game.Click("btnOk");
        _game.Until(() => pet.petStar == 2 ? pet : null);
        SeeTip(Text(TextId.StarRisen));
        Assert.True(pet.physicalAttack > attack);
        // The star costs 1000 stones, all that the role had.
        Assert.Equal(0, Role.roleAttr.stone);
    }

    /// <summary>What it leaves stays in the bag until the owner has come further, too.</summary>
    [Fact]
    public void APetEatsOnlyUntilItIsFarAhead()
    {
        const long feast = 2023;
        var pet = Own(1003);
        _game.World.Bag.Give(Me, feast, 99);
        (Me.Role.level, var mine) = (1, Me.Pets[pet.petIndex]);
        // With the role at level 1 the pet stops at 11, ten levels ahead. What it couldn't eat
        // must remain, so between 1 and 98 of the 99 are left.
        Eat();
        var left = Bag.CountOf(Me, feast);
        Assert.Equal(11, mine.level);
        Assert.InRange(left, 1, 98);
        // The pet is at its limit, so the same request may use up nothing.
        Eat();
        Assert.Equal(left, Bag.CountOf(Me, feast));
        // One level more for the role allows the pet exactly one more, from 11 to 12, out of what
        // was left.
        Me.Role.level = 2;
        Eat();
        Assert.Equal(12, mine.level);

        // Asks for 99 each time, also when fewer are left, so the server must cut the number down.
        // Single relies on the feast being the only item in the bag and would throw if it were all
        // gone.
        void Eat() =>
            _game.World.Receive(Me,
                new Item_ItemUse.request
                {
                    itemIndex = Me.Items.Values.Single().itemIndex,
                    itemNum = 99,
                    itemScriptId = 1081,
                    data = [$"{pet.petIndex}"],
                }, null);
    }

    [Fact]
    public void PetsStayChosenForTheFusionUntilTheyAreGone()
    {
        PetInfo[] pets = [Own(1001), Own(1009)];
        // The first two places take the parents, and the list is kept so that the same places can
        // be read again after each change.
        var places = _game.Open<UIRongHeScreen>().ctrl!.Node.AllDown<UIRongHeItemCtrl>(hidden: false).Take(2).ToList();
        foreach (var (place, pet) in places.Zip(pets))
        {
            _game.Window.Click(place.btn.Node);
            _game.Frames(5);
            _game.Window.Click(_game.Until(() => GameUIManager.Instance.GetUI<UISelectPetMsgBoxScreen>()?.ctrl!.Node
                .AllDown<UISelectPetMsgBoxItemCtrl>(hidden: false)
                .FirstOrDefault(row => ((UISelectPetMsgBoxItemScreen)row.screenBase!).Row.Index == pet.petIndex)).togClick.Node);
            _game.Click("UISelectPetMsgBox/btnSelect");
        }

        // A new pet makes the window draw its lists anew, which must not drop or shift what was
        // chosen.
        Own(1001);
        Assert.Equal(pets, Chosen());
        _game.World.Pets.Lose(Me, pets[0].petIndex);
        // Role is returned only because Until needs something that isn't null; what counts is that
        // the client no longer knows the pet.
        _game.Until(() => Role.petInfos.ContainsKey(pets[0].petIndex) ? null : Role);
        // Only the place of the lost pet is emptied. The second keeps its pet and doesn't move up.
        Assert.Equal([null, pets[1]], Chosen());

        // Read lazily from the screens at each comparison, so it shows the present choice and not
        // the one from the first call.
        IEnumerable<PetInfo?> Chosen() => places.Select(place => ((UIRongHeItemScreen)place.screenBase!).petInfo);
    }

    /// <summary>Also where it hasn't been reborn, and both parents have.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void AThirdPetAlwaysMakesTheChildStronger(long rebirths)
    {
        // The third pet is worth exactly one point of vitality. That this can be compared at all
        // needs fusions that give the same child for the same parents.
        Assert.Equal(StrengthOfChild(isHelped: false) + 1, StrengthOfChild(isHelped: true));

        long StrengthOfChild(bool isHelped)
        {
            // A third pet is owned in both cases, but only named in the request when it should
            // help; -1 stands for none. It keeps 0 rebirths even when both parents have one.
            var (main, second, third) = (Own(1001).petIndex, Own(1009).petIndex, Own(1003).petIndex);
            (Me.Pets[main].trans, Me.Pets[second].trans) = (rebirths, rebirths);
            _game.World.Receive(Me, new Pet_PetFusion.request
            {
                mainPetIndex = main,
                subPetIndex = second,
                subExPetIndex = isHelped ? third : -1,
            }, null);
            var egg = Me.Pets.Values.Single(pet => pet.isFusionEgg);
            // Without this the second call would find two eggs, and Single would throw.
            Me.Pets.Remove(egg.petIndex);
            return egg.fusionGrows!.vitality;
        }
    }

    /// <summary>Both parents are gone, and in the egg's place there is what it promised.</summary>
    [Fact]
    public void HatchesAnEggOfTwoPets()
    {
        const long pill = 1550;
        const long strongBody = 41;
        var (main, second) = (Own(1001), Own(1009));
        Me.Pets[second.petIndex].skills = [new() { skillId = strongBody, skillLevel = 2 }];
        var screen = _game.Open<UIRongHeScreen>();
        // A pet can't be fused with itself. The server must refuse this and leave both parents.
        _game.World.Receive(Me, new Pet_PetFusion.request { mainPetIndex = main.petIndex, subPetIndex = main.petIndex, subExPetIndex = -1 },
            null);
        Assert.Equal(2, Me.Pets.Count);
        ClientSendProtocolMsg.SendPetFusion(main.petIndex, second.petIndex, -1, 0);
        var egg = _game.Until(() => Role.petInfos.Values.FirstOrDefault(pet => pet.isFusionEgg));
        // The egg is the only pet that the client still has, so both parents left together with
        // its arrival.
        Assert.Single(Role.petInfos);
        var child = _game.World.Tables.GetMonsterByID(egg.fusionPetId)!;
        // An egg already foretells what a fresh level 1 pet of its future kind would become.
        Assert.Equal(new PetValues(PetMaker.Make(child, 1)).Forecast, new PetValues(egg).Forecast);
        screen.CloseSelf();
        var window = _game.Open<UIPetPanelScreen>();
        var orders = _game.Until(() => _game.Find("UIPetPanel").AllDown<UIPetBasePetCtrl>(hidden: false).FirstOrDefault());
        // Of these six buttons an egg may show only the one for feeding; the others make no sense
        // before it hatches.
        Assert.Equal([orders.btnWeiYang],
            new[] { orders.btnWeiYang, orders.petMelted, orders.petSvae, orders.petRise, orders.btnMelt, orders.exp1 }
                .Where(button => button!.Node.Active));
        window.CloseSelf();

        ClientSendProtocolMsg.SendChangePetName(egg.petIndex, "阿福", true, 0);
        // The kind is remembered now because the client's egg object itself turns into the child
        // later.
        var (time, kind) = (_game.World.Now(), egg.fusionPetId);
        // The clock returns the captured variable, so raising time in the loop moves the server's
        // clock without waiting.
        _game.World.Now = () => time;
        _game.World.Bag.Give(Me, pill, 9);
        _game.Open<UIWeiYangPetScreen>(new UIWeiYangPetScreenParameter(egg, Role));
        // Each round asks twice at the same moment, and only the first may count. Four rounds
        // therefore use 4 of the 9 pills and leave 5, and the fourth hatches the egg.
        for (var fed = 1; fed <= 4; fed++)
        {
            time += 100;
            ClientSendProtocolMsg.SendAddEggGrow(egg.petIndex, pill, 1);
            ClientSendProtocolMsg.SendAddEggGrow(egg.petIndex, pill, 1);
            _game.Frames(5);
        }

        Assert.Equal((false, kind, "阿福", 5), (egg.isFusionEgg, egg.petId, egg.name, Me.Items.Values.Sum(item => item.overlay)));
        // Each of the four pills adds 2 to the growth, so the child has 8 more than its kind is
        // born with.
        Assert.Equal(child.growArg.vitArg + 4 * 2, egg.vitArg);
        // The skill comes from the second parent and keeps its level 2.
        Assert.Contains(Me.Pets.Values.Single().skills!, skill => skill is { skillId: strongBody, skillLevel: 2 });
        Assert.Null(GameUIManager.Instance.GetUI<UIWeiYangPetScreen>());
        // The feeding window has closed by itself, and the window that shows the new pet takes its
        // turn.
        _game.Until(GameUIManager.Instance.GetUI<UIGetPetScreen>);
    }

    [Fact]
    public void TheWindowOfARecipeStaysUntilItIsMade()
    {
        const int recipe = 302;
        const long cat = 1004, crystal = 3013, egg = 2042;
        _game.World.Bag.Give(Me, crystal, 2);
        _game.World.Bag.Earn(Me, (ECurrecyType.Stone, 1000));
        _game.Frames(5);
        _game.Open<UIPetSynthesisScreen>(new UIPetSynthesisParameter(recipe, Role));
        _game.Click("UIPetSynthesis/btnSynthesis");
        // Crystals and stones are there but the cat isn't, so pressing only tells that no pet
        // fits, and the window stays open.
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.NoPetFits)));
        _game.World.Pets.GiveFree(Me, cat, 40);
        _game.Frames(5);
        _game.Click("UIPetSynthesis/btnSynthesis");
        _game.Click("UIConfirmMsgBox/mBtnNo");
        // No must leave the window and everything that was picked, so that the second press can
        // ask again.
        _game.Click("UIPetSynthesis/btnSynthesis");
        Yes();
        _game.Frames(5);
        // The egg is the only item left and no pet remains, so both crystals and the cat were used
        // for it.
        Assert.Equal((egg, 0), (Me.Items.Values.Single().itemId, Me.Pets.Count));
        Assert.Null(GameUIManager.Instance.GetUI<UIPetSynthesisScreen>());
    }

    [Fact]
    public void BlessesAPetAndTakesTheBlessingBack()
    {
        const long ofWater = 3202;
        var pet = Own(1008);
        var life = pet.hpMax;
        _game.World.Bag.Give(Me, ofWater, 2);
        // Gives the blessings a fixed value, so that the pet's life can be checked against an
        // exact number.
        foreach (var item in Me.Items.Values)
            item.hpMaxFix = 120;
        ClientSendProtocolMsg.SendUsePetNewZf(pet.petIndex, Me.Items.Keys.First(), 1);
        // The second request is refused, because the pet has this blessing already: life rises by
        // 120 once, one blessing is worn, and the other isn't used up.
        ClientSendProtocolMsg.SendUsePetNewZf(pet.petIndex, Me.Items.Keys.First(), 1);
        _game.Frames(5);
        Assert.Equal((life + 120, 1), (pet.hpMax, pet.petNewZfSave!.Count));

        _game.Open<UIPetZhuFuScreen>(new UIPetZhuFuScreenParameter(pet, Role));
        EventManager.OnClickItemDetailsNewFunc.BroadcastMessage(ofWater, 0, pet.petNewZfSave.Keys.Single(), 1);
        _game.Frames(5);
        // Taking it back costs 50 diamonds. Without them nothing is asked, and the same event asks
        // as soon as they are there.
        Assert.Null(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>());
        _game.World.Bag.Earn(Me, (ECurrecyType.Diamond, 50));
        _game.Frames(5);
        EventManager.OnClickItemDetailsNewFunc.BroadcastMessage(ofWater, 0, pet.petNewZfSave.Keys.Single(), 1);
        Yes();
        _game.Until(() => pet.petNewZfSave.Count == 0 ? pet : null);
        // Everything is as before: life without the 120, both blessings in the bag, and the 50
        // diamonds spent.
        Assert.Equal((life, 2, 0), (pet.hpMax, Role.itemInfos.Values.Sum(i => i.overlay), Role.roleAttr.denar));
    }

    [Fact]
    public void ExchangesGemsForStonesAndFeedsThem()
    {
        const long fireGem = 19627;
        const int fireStone = 19631, attack = 3;
        var pet = Own(1025);
        // The server needs the room before the gems come, and the client's record gets the same
        // number below, or the two sides would disagree about the bag.
        Me.Role.bagNum = 20;
        _game.World.Bag.Give(Me, fireGem, 3);
        _game.Frames(5);
        Role.roleAttr.bagNum = 20;
        var exchange = _game.Open<UISwapSpiritStoneScreen>();
        ((UISwapSpiritStoneCtrl)exchange.ctrl).stoneItemCtrls[2].valueAdd.Num = 2;
        _game.Click("btnExchange");
        // Two are chosen, so two stones come and one of three gems is left. The stones lie in
        // separate places, because each has a value of its own.
        _game.Until(() => Role.itemInfos.Values.Count(item => item.itemId == fireStone) == 2 ? pet : null);
        Assert.Equal(1, Role.itemInfos.Values.Single(item => item.itemId == fireGem).overlay);

        // Taken before feeding, as the stone is gone afterwards. Clicking the first cell below
        // must give this greatest value, so the list begins with the strongest stone.
        var (before, gain) = (pet.atkArg,
            Role.itemInfos.Values.Where(item => item.itemId == fireStone).Max(item => item.physicalAttackFix));
        var feeding = _game.Open<UINourishScreen>(new UINourishScreenParameter(fireStone, pet, attack, Role));
        _game.Window.Click(_game.Find("reuseLayout").AllDown<UINourishItemCtrl>(hidden: false)[0].btn.Node);
        _game.Frames(3);
        // Those that come meanwhile are listed, and the choice stays.
        _game.World.Bag.Give(Me, fireStone, 1);
        _game.Frames(3);
        Assert.Equal(3, _game.Find("reuseLayout").AllDown<UINourishItemCtrl>(hidden: false).Count);
        _game.Click("btnNourish");
        _game.Until(() => pet.atkArg != before ? pet : null);
        Assert.Equal(before + gain, pet.atkArg);
        // 2 + 1 that came later - 1 that was eaten.
        Assert.Equal(2, Role.itemInfos.Values.Count(item => item.itemId == fireStone));
        feeding.CloseSelf();

        // Before one is traded or thrown away.
        var stone = Role.itemInfos.Values.First(item => item.itemId == fireStone);
        var details = _game.Open<UIItemDetailsScreen>(new UIItemDetailsParam(fireStone, stone, EUIItemMode.Look, 0));
        Assert.Contains($"{Text(TextId.Attack)} +{stone.physicalAttackFix}", ((UIItemDetailsCtrl)details.ctrl).txtContent.Text);
        // The value is drawn when the stone is made and lies from 2 to 5.
        Assert.InRange(_game.World.Bag.Make(fireStone, 1).Single().physicalAttackFix, 2, 5);
    }

    /// <summary>Windows show the worst and the best that pets with so many stars are born with.</summary>
    [Fact]
    public void PetsAreBornAsTheirWindowsForetell()
    {
        var (tables, logic) = (_game.World.Tables, Singleton<PetLogic>.Instance);
        foreach (var row in tables.UpStar)
        {
            // The rows for stars are found by the picture of a kind, so each row is checked with
            // the first kind that uses it.
            var kind = tables.Monster.Find(kind => kind.imageId == row.ID)!;
            for (var stars = 1; stars <= 5; stars++)
            {
                var pet = PetMaker.Make(kind, 1);
                _game.World.Growth.Raise(pet, stars);
                var worst = logic.GetPetInitLowMaxValueList(kind.ID, stars, true);
                var best = logic.GetPetInitLowMaxValueList(kind.ID, stars, false);
                var (least, most) = pet.GrowthIn(tables);
                // The three growths are fixed before the loop, so Remake doesn't change what comes
                // next. Besides the pet's own draw, both ends are tried, because a random draw
                // would seldom reach them.
                foreach (var growth in new[] { pet.Growth, least, most })
                {
                    _game.World.Furnace.Remake(pet, growth);
                    var born = pet.initInfo!;
                    // Index pairs each of the four values with its place, since worst and best are
                    // lists in the same order: life, attack, defence, agility.
                    Assert.All(new[] { born.hp, born.physicalAttack, born.physicalDefense, born.agile }.Index(),
                        value => Assert.InRange(value.Item, worst[value.Index], best[value.Index]));
                }
            }
        }
    }

    [Fact]
    public void AYoungPetIsForetoldWhatItGrowsUpTo()
    {
        foreach (var (i, kind) in _game.World.Tables.Monster.Where(kind => kind.growArg.vitArg > 0).Index())
        {
            // Starts at levels 1 to 7 in turn, so the forecast must hold from different levels and
            // not only from the first.
            var young = new PetValues(PetMaker.Make(kind, 1 + i % 7));
            var grown = PetMaker.Make(kind, young.TopLevel);
            // The forecast may be off by 1 through rounding. For a pet that has reached its top,
            // there is nothing left to foretell, and it must match exactly.
            Assert.All(young.Forecast.All.Zip([grown.hpMax, grown.physicalAttack, grown.physicalDefense, grown.agile]),
                value => Assert.InRange(value.First, value.Second - 1, value.Second + 1));
            Assert.Equal(new PetValues(grown).Current, new PetValues(grown).Forecast);
        }
    }

    /// <summary>Each level is rounded by itself, which must not add up.</summary>
    [Theory]
    [InlineData(85)]
    [InlineData(99)]
    [InlineData(120)]
    public void APetThatWasDrawnAnewGrowsAfterItsRebirthAsForetold(int percent)
    {
        // A blank PetValues gives the top level of a pet that wasn't reborn. The percentage then
        // makes life and attack look as if they had been drawn worse or better than usual.
        var pet = PetMaker.Make(_game.World.Tables.GetMonsterByID(1008)!, new PetValues(new()).TopLevel);
        (pet.hpMax, pet.physicalAttack) = (pet.hpMax * percent / 100, pet.physicalAttack * percent / 100);
        _game.World.Strays.Renew(pet);
        var (foretold, top, growth) = (new PetValues(pet).Forecast, new PetValues(pet).TopLevel, new PetValues(pet).Growth);
        // Goes up one level at a time, as in play, where each step rounds. One jump to the top
        // would hide an error that grows with each level.
        while (pet.level < top)
            PetMaker.Grow(pet, pet.level + 1);
        // The forecast must be hit exactly. A bad draw isn't carried into the new life either:
        // with 85 percent, 1000 would stay 850, but more than 900 is asked for.
        Assert.Equal((foretold, true), (pet.Current, pet.physicalAttack > pet.Natural.Attack * 9 / 10));
        Assert.Equal(growth, new PetValues(pet).Growth);
    }

    [Fact]
    public void APetThatBeginsAnewCanBecomeWhatTheHandbookSays()
    {
        var (tables, logic) = (_game.World.Tables, Singleton<PetLogic>.Instance);
        foreach (var kind in tables.Monster.Where(kind => kind is { quality: 0, growArg.vitArg: > 0 }))
        {
            var pet = PetMaker.Make(kind, 1);
            // Growth is set to its most twice, because the rebirth changes the range and the
            // second most is higher than what the pet brings along.
            _game.World.Furnace.Remake(pet, pet.GrowthIn(tables).Most);
            _game.World.Strays.Renew(pet);
            _game.World.Furnace.Remake(pet, pet.GrowthIn(tables).Most);
            // The highest level depends on the rebirths, so it is read after Renew, when trans is
            // 1, the same number that the handbook is asked for.
            PetMaker.Grow(pet, tables.GetConfig().HighestPetLevel(pet.trans));
            var best = logic.GetPetFourGrowInfoByTrans((int)kind.ID, 1, out _, out _, out _, out _, isGetLow: false)!;
            Assert.All(best.Zip([pet.hpMax, pet.physicalAttack, pet.physicalDefense, pet.agile]),
                value => Assert.InRange(value.First, value.Second - 1, value.Second + 1));
        }
    }

    [Fact]
    public void WhatAPetGrowsByLiesWhereItsWindowsSay()
    {
        foreach (var kind in _game.World.Tables.Monster.Where(kind => kind is { quality: 0, growArg.vitArg: > 0 }))
        {
            var pet = PetMaker.Make(kind, 1);
            for (var life = 0; life < 3; life++)
            {
                Singleton<PetLogic>.Instance.CaclePetMaxGrow((int)kind.ID, out var most, out var attack, out var defence, out var agility,
                    pet, 1);
                // Two separate calculations of the most must agree, the one in PetLogic and the
                // one behind the texts. It is checked in three lives, with a rebirth after each.
                Assert.Equal([most, attack, defence, agility], PetGrowthTexts.Ranges(pet).Take(4).Select(range => range.Most));
                GrowsAsSaid(pet);
                _game.World.Strays.Renew(pet);
            }
        }

        var fed = PetMaker.Make(_game.World.Tables.GetMonsterByID(1001)!, 1);
        // Raises all four values by 20, beyond the usual most. The shown range has to stretch so
        // far that the pet still lies in it, and each text says MAX.
        _game.World.Furnace.Remake(fed, fed.Growth + 20);
        GrowsAsSaid(fed);
        Assert.All(PetGrowthTexts.Arguments(fed), text => Assert.Contains("MAX", text));

        var drawn = PetMaker.Make(_game.World.Tables.GetMonsterByID(1008)!, new PetValues(new()).TopLevel);
        // Growth is worked out from the values a pet has, so one whose life was drawn at 85
        // percent tests the lower end.
        drawn.hpMax = drawn.hpMax * 85 / 100;
        GrowsAsSaid(drawn);

        static void GrowsAsSaid(PetInfo pet) => Assert.All(PetGrowthTexts.Ranges(pet).Zip(new PetValues(pet).Growth),
            value => Assert.InRange(value.Second, value.First.Least, value.First.Most));
    }

    /// <summary>What a look adds comes at once, and no level brings it again.</summary>
    [Fact]
    public void LooksDontMakeAPetGrowFaster()
    {
        var fox = _game.World.Tables.GetMonsterByID(1001)!;
        var (plain, dressed) = (PetMaker.Make(fox, 5), PetMaker.Make(fox, 5));
        // Both pets are otherwise the same, so any difference comes from looks 1 and 2.
        _game.World.PetCare.ChangeLooks(dressed, [1, 2]);
        Assert.Equal(new PetValues(plain).Growth, new PetValues(dressed).Growth);
        // What the looks add is in the forecast once. If it went into the growth, each level would
        // add it again.
        Assert.Equal(new PetValues(plain).Forecast + new PetValues(dressed).Dressed, new PetValues(dressed).Forecast);
    }

    [Theory]
    [InlineData(1008)]
    [InlineData(1025)]
    [InlineData(1026)]
    [InlineData(1845)]
    public void GrownPetsCanDrawBetterValuesThanTheyHave(long kind)
    {
        var tables = _game.World.Tables;
        var pet = PetMaker.Make(tables.GetMonsterByID(kind)!, 1);
        // Each top level belongs to one life: the pet grows up to it, is checked and reborn for
        // the next.
        foreach (var top in tables.GetConfig().petMaxLevel)
        {
            PetMaker.Grow(pet, top);
            var ranges = tables.GetPetAttrRandByID(pet.imageId)!.RangesFor(pet.trans);
            // The range is written as least-most, and the part after the dash must leave room for
            // a fifth more. A natural value of 1000 needs an upper end of at least 1200.
            Assert.All(PetMaker.Natural(pet).All.Zip(ranges),
                value => Assert.InRange(1.2 * value.First, 0, long.Parse(value.Second.Split('-')[1])));
            _game.World.Strays.Renew(pet);
        }
    }

    /// <summary>The newest result is free to keep as long as it is shown; out of the records each costs another drawing.</summary>
    [Fact]
    public void KeepsDrawnValues()
    {
        const int price = 10;
        var pet = Own(1025, 140);
        _game.World.Bag.Give(Me, Coal, 4);
        // Enough for exactly two drawings and two results kept out of the records, 20 and 20, so
        // one payment too many would leave the later steps without diamonds.
        _game.World.Bag.Earn(Me, (ECurrecyType.Diamond, 4 * price));
        _game.Frames(5);
        _game.Open<UIXiShuiScreen>(new UIXiShuiScreenParameter(pet, Role));
        // Nothing has been drawn yet, so this press may not even send a request.
        _game.Click("btnBaoCun");
        Assert.DoesNotContain(Me.Requests, q => q is NewPet_petRandAttrSet.request);

        for (var drawn = 1; drawn <= 2; drawn++)
        {
            _game.Click("rightCtrl/btnOk");
            _game.Window.ClickAgain(_game.Find("rightCtrl/btnOk"));     // a double click draws, and pays, once
            _game.Frames(40);
            Assert.Equal(drawn, Me.MarrowDraws[pet.rankNum].Count);
        }

        var (first, second) = (Me.MarrowDraws[pet.rankNum][0], Me.MarrowDraws[pet.rankNum][1]);
        Keep("btnBaoCun", second);
        // Keeping the newest costs nothing: of 40 diamonds only the 20 for the two drawings are
        // gone.
        Assert.Equal((second.hp, second.gj, 2 * price), (pet.hpMax, pet.physicalAttack, Role.roleAttr.denar));

        // Nobody pays for what the pet has already.
        Choose(1);
        // The pet has just kept the second result, so choosing it from the records ends with a tip
        // and never opens the window that would ask for payment.
        SeeTip(Text(TextId.PetHasTheseValues));
        Assert.False(GameUIManager.Instance.IsHasUI<UIXiSuiSaveScreen>());
        GameUIManager.Instance.CloseUI<UIXiSuiRZScreen>();

        // Goes from the second result to the first and back, so that each differs from what the
        // pet has at that moment. 10 diamonds are left after one and 0 after the other.
        foreach (var (place, result) in new[] { (0, first), (1, second) })
        {
            Choose(place);
            Keep("UIXiSuiSave/btnOk", result);
            Assert.Equal((result.hp, result.gj, (1 - place) * price), (pet.hpMax, pet.physicalAttack, Role.roleAttr.denar));

            // What isn't shown any more doesn't take the place of what has just been paid for.
            _game.Click("btnBaoCun");
            _game.Frames(5);
            Assert.Equal(result.hp, pet.hpMax);
        }

        void Choose(int place)
        {
            _game.Click("btnRZ");
            _game.Window.Click(_game.Until(() =>
                _game.Find("UIXiSuiRZ/reuseLayout").AllDown<UIXiSuiRZItemCtrl>(hidden: false)
                    .Find(row => ((UIXiSuiRZItemScreen)row.screenBase!).Index == place)).btn.Node);
            _game.Frames(3);
            _game.Click("UIXiSuiRZ/btnSave");
        }

        void Keep(string button, petRandAttrGetRecordInfo result)
        {
            // Worked out before the click, since keeping changes the pet's score. Life counts a
            // quarter: 4000 life with 300, 200 and 100 makes 1600, and only below the score must
            // the player be asked first.
            var isWeaker = result.hp / 4 + result.gj + result.fy + result.mj < pet.score;
            _game.Click(button);
            _game.Frames(5);
            Assert.Equal(isWeaker, GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
            if (isWeaker)
                _game.Click("mBtnYes");
            SeeTip(Text(TextId.ResultKept));
            _game.Frames(5);
        }
    }

    /// <summary>Looks add to whatever was drawn, and are no part of what is compared.</summary>
    [Fact]
    public void AKeptResultReadsAsItWasDrawn()
    {
        var pet = Own(1025, 140);
        // Needs a look that surely adds life, or the last check couldn't tell the drawn value from
        // the pet's whole life.
        var look = Common.m_Configs.PetSkinConfig.First(look => Common.m_Configs.GetMonsterAttrByID(look.skinAttrID)?.hpMax > 0);
        _game.World.PetCare.ChangeLooks(Me.Pets[pet.petIndex], [look.ID]);
        // The look was put on at the server only, and the client has to know it before the window
        // opens.
        Pets.Tell(Me, Me.Pets[pet.petIndex]);
        _game.World.Bag.Give(Me, Coal, 1);
        _game.World.Bag.Earn(Me, (ECurrecyType.Diamond, 10));
        _game.Frames(5);
        var values = ((UIXiShuiCtrl)_game.Open<UIXiShuiScreen>(new UIXiShuiScreenParameter(pet, Role)).ctrl).leftCtrl.itemCtrls;
        _game.Click("rightCtrl/btnOk");
        _game.Frames(5);
        // Kept as plain texts, because the same cells are read again after the result has been
        // kept.
        var drawn = values.ConvertAll(value => value.txtNow.Text);
        Assert.All(values, value =>
        {
            var range = value.txtMinMax.Text.Split('-').Select(long.Parse).ToArray();
            Assert.InRange(long.Parse(value.txtNow.Text), range[0], range[1]);
            // The upper end may be at most half as much again as the lower: 200-300 passes,
            // 200-301 doesn't.
            Assert.InRange(range[1], range[0], range[0] * 3 / 2);           // and no dream that never comes true
        });
        _game.Click("btnBaoCun");
        _game.Frames(5);
        if (GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>())
            _game.Click("mBtnYes");
        _game.Frames(5);
        Assert.Equal(drawn, values.ConvertAll(value => value.txtNow.Text));
        // The window shows life without the look, so it must differ from the life that the pet has
        // with it.
        Assert.NotEqual(drawn[0], $"{pet.hpMax}");
    }

    [Fact]
    public void TakesWhatWasChosen()
    {
        const long wishCard = 2014, star = 3001;
        Me.Role.bagNum = Role.roleAttr.bagNum = 20;
        _game.World.Bag.Give(Me, wishCard, 2);
        _game.Frames(5);
        // Uses up one card for each choice, the second cell and then the third. Together they must
        // give one pet of kind 1003 with two stars and two of item 3001.
        foreach (var choice in new[] { 1, 2 })
        {
            _game.Open<UISelectPetScreen>(new UISelectPetScreenParameter((int)Role.itemInfos.Values.First(i =>
                i.itemId == wishCard).itemIndex, Role));
            _game.Window.Click(_game.Find("UISelectPet/reuseLayout").AllDown<UISelectPetItemCtrl>(hidden: false)[choice].btn.Node);
            _game.Frames(3);
            // Clicking a cell also opens the details of what it holds, and these are closed before
            // the button beneath is pressed.
            GameUIManager.Instance.CloseUI<UIItemEquipScreen>();
            _game.Click("UISelectPet/btnGet");
            _game.Frames(5);
            GameUIManager.Instance.CloseUI<UIGetPetScreen>();
        }

        Assert.Equal((1003, 2), (Role.petInfos.Values.Single().petId, Role.petInfos.Values.Single().petStar));
        Assert.Equal((star, 2), Role.itemInfos.Values.Select(item => (item.itemId, item.overlay)).Single());
    }

    [Theory]
    [InlineData(0, 0, 5)]
    [InlineData(1, 1, 4)]
    public void StrengthensThePieceThatIsChosenAmongThoseWornAndInTheBag(int chosen, long inBag, long onRole)
    {
        const long scroll = 2016, gloves = 1101;
        Me.Role.bagNum = Role.roleAttr.bagNum = 20;
        _game.World.Bag.Give(Me, scroll, 1);
        _game.World.Bag.Give(Me, gloves, 2);
        // One of the two pieces is put on at the server and raised to 4, one step below where the
        // light effect comes, and then told to the client.
        var worn = Me.Items.Values.Last(item => item.itemId == gloves);
        worn.itemStorge = (long)ItemStorge.WEAPON;
        worn.itemUpLevel = 4;
        _game.World.Equipment.TellChanged(Me, worn);
        _game.Frames(5);
        _game.Open<UISelectQingHuaScreen>(new UISelectQingHuaScreenParameter((int)Role.itemInfos.Values.First(i =>
            i.itemId == scroll).itemIndex, Role));
        // Nothing is chosen yet, so this press may not use the scroll. The levels at the end show
        // one step in all: 0 and 5, or 1 and 4.
        _game.Click("UISelectQiangHua/btn");
        _game.Frames(3);
        _game.Window.Click(_game.Find("UISelectQiangHua/reuseLayout").AllDown<UISelectQingHuaItemCtrl>(hidden: false)[chosen].btn.Node);
        _game.Frames(3);
        _game.Click("UISelectQiangHua/btn");
        _game.Frames(5);
        // Order puts the lower level first, which is the piece in the bag in both cases. The
        // scroll is no longer listed, so it was used up.
        Assert.Equal([(gloves, inBag), (gloves, onRole)], Role.itemInfos.Values.Select(item => (item.itemId, item.itemUpLevel)).Order());
        // The effect belongs to a worn piece at level 5. Raising the one in the bag must not bring
        // it.
        Assert.Equal(onRole == 5 ? 1 : 0, Role.roleAttr.lightEffectId);
    }

    [Fact]
    public void CallsBackPetsThatWereSetFree()
    {
        var (stays, leaves) = (Own(1001), Own(1002));
        ClientSendProtocolMsg.SendDropPet(leaves.petIndex, 1);
        // Any pet would do as the answer; the wait ends when the client has only one left.
        _game.Until(() => Role.petInfos.Count == 1 ? stays : null);
        _game.Open<UIHuiShouPetScreen>();
        var row = _game.Until(() => _game.Find("UIHuiShouPet/reuse").AllDown<UIHuiShouPetItemCtrl>(hidden: false).FirstOrDefault());
        // What another window asks for isn't shown in this one.
        ClientSendProtocolMsg.SendGetPetRecycleInfo(101, 200, 1);
        _game.Frames(5);
        Assert.True(row.imgGou.Node.Active, "the only one needs no tick");
        // The row starts out ticked, so the first click takes the tick away and the second brings
        // it back for the button below.
        foreach (var isTicked in new[] { false, true })
        {
            _game.Window.Click(row.btn.Node);
            _game.Frames(3);
            Assert.Equal(isTicked, row.imgGou.Node.Active);
        }

        _game.Click("UIHuiShouPet/btn");
        // Looked for by kind, and no longer by the index it had before it was set free.
        _game.Until(() => Role.petInfos.Values.FirstOrDefault(pet => pet.petId == leaves.petId));
        Assert.Empty(Me.SetFree);
    }

    /// <summary>From the first pet that is handed over to the reward, and to a new beginning.</summary>
    [Fact]
    public void CollectsASeriesForItsReward()
    {
        const long legends = 3;
        Me.Role.bagNum = Role.roleAttr.bagNum = 20;
        var (dragon, golem) = (Own(1008, 40), Own(1012, 40));
        // The dragon is set to rest on both sides, so that neither the window nor the server holds
        // it back from being given.
        Me.Pets[dragon.petIndex].status = dragon.status = (long)PetStatus.REST;
        _game.World.Bag.Give(Me, 3202, 1);
        _game.Frames(3);
        // Puts the blessing on the dragon, so that it can be seen later whether it comes back when
        // its owner is handed over.
        ClientSendProtocolMsg.SendUsePetNewZf(dragon.petIndex, Role.itemInfos.Keys.Single(), 1);
        _game.Frames(3);
        _game.Open<UIShouJiScreen>();
        _game.Frames(10);
        _game.Window.Click(_game.Find("JiTijiaoCtrl").AllDown<UIShouJiTijiaoXiItemCtrl>(hidden: false)
            .Find(cell => ((UIShouJiTijiaoXiItemScreen)cell.screenBase!).Row.Row.ID == legends)!.btn.Node);
        _game.Frames(10);
        // Only cells that offer to take a pet are counted, and these are just the two that the
        // player owns.
        Assert.Equal([1008L, 1012], _game.Find("petReuse").AllDown<UIShouJiTijiaoPetItemCtrl>(hidden: false)
            .Where(cell => cell.canGive.Active).Select(cell => ((UIShouJiTijiaoPetItemScreen)cell.screenBase!).Row.PetId).Order());
        Give(dragon);
        Give(golem);
        Assert.Empty(Role.petInfos);
        Assert.Equal([1008L, 1012], Me.Given[legends].Keys);

        _game.Click("btnQingChu");
        _game.Frames(5);
        // Without stones the press isn't followed by the box with the code; with 2500 it is.
        Assert.Null(GameUIManager.Instance.GetUI<UIConfirmMsgNewBoxScreen>());
        _game.World.Bag.Earn(Me, (ECurrecyType.Stone, 2500));
        _game.Frames(5);
        _game.Click("btnQingChu");
        TypeCode();
        // One of the given pets comes back to the role and is handed over again, so the series is
        // full once more before the reward is taken.
        var back = _game.Until(() => Role.petInfos.Values.FirstOrDefault());
        Give(back);

        var tier = _game.Until(() =>
            _game.Find("reuseJiangLi").AllDown<UIShouJiTijiaoGiftCtrl>(hidden: false).Find(gift => gift.open.Node.Active));
        _game.Window.Click(tier.open.Node);
        // No must claim nothing, and a press on the item itself has to lead to the question again.
        _game.Click("UIConfirmMsgBox/mBtnNo");
        _game.Window.Click(tier.item.btnBg.Node);
        _game.Frames(10);
        // The details that open with it are closed by the start of their names, or they would lie
        // over the question.
        foreach (var details in GameUIManager.Instance.uiContainer.Values.Where(window =>
            window.GetType().Name.StartsWith("UIItem", StringComparison.Ordinal)).ToList())
            details.CloseSelf();
        Assert.Empty(Me.ClaimedTiers);
        _game.Click("UIConfirmMsgBox/mBtnYes");
        _game.Frames(10);
        Assert.Single(Me.ClaimedTiers);
        Assert.Equal(2, Role.itemInfos.Count);                             // with the blessing that the dragon had

        // What holds for one series isn't offered for the next.
        var series = _game.Find("JiTijiaoCtrl").AllDown<UIShouJiTijiaoXiItemCtrl>(hidden: false);
        var again = _game.Find("btnChongZi");
        Assert.True(again.Active);
        Assert.Contains("點還沒交出的寵物可以繼續收集", _game.Find("txtTiJiao").Get<Label>()!.Text, StringComparison.Ordinal);
        _game.Window.Click(_game.Find("petReuse").AllDown<UIShouJiTijiaoPetItemCtrl>(hidden: false)
            .Find(cell => cell.grey.isHui)!.btn.Node);
        _game.Frames(5);
        // A pet that hasn't been given yet is chosen, so it can be handed over, and the button for
        // beginning anew makes room.
        Assert.Equal((true, false), (_game.Find("btnTiJiao").Active, again.Active));
        // Raised directly and checked without a frame between, so the button must be hidden at
        // once and not only when an answer comes.
        series.Find(cell => ((UIShouJiTijiaoXiItemScreen)cell.screenBase!).Row.Row.ID != legends)!.btn.Clicked.Raise();
        Assert.False(again.Active);
        series.Find(cell => ((UIShouJiTijiaoXiItemScreen)cell.screenBase!).Row.Row.ID == legends)!.btn.Clicked.Raise();
        _game.Frames(10);

        // Who begins anew although a better reward waits is told so.
        Me.ClaimedTiers[legends] = 1;
        ClientSendProtocolMsg.SendGetPetCollectList(Role.roleAttr.rid);
        _game.Frames(10);
        _game.Click("btnChongZi");
        Assert.Contains("還沒領取的獎勵也會消失", _game.Find("UIConfirmMsgNewBox/mTxtContent").Get<Label>()!.Text, StringComparison.Ordinal);
        TypeCode();
        _game.Frames(10);
        // Beginning anew clears both the given pets and the claimed tiers, and gives no pet back.
        Assert.Equal((0, 0, 0), (Me.Given.Count, Me.ClaimedTiers.Count, (int)Role.roleAttr.stone));
        Assert.Empty(Role.petInfos);

        void TypeCode()
        {
            var box = (UIConfirmMsgNewBoxCtrl)_game.Until(GameUIManager.Instance.GetUI<UIConfirmMsgNewBoxScreen>).ctrl;
            // The box shows the code and wants it typed, so the text is copied over from its own
            // label.
            box.inputField.Text = box.txtYZM.Text;
            _game.Click("UIConfirmMsgNewBox/mBtnYes");
        }

        void Give(PetInfo pet)
        {
            _game.Window.Click(_game.Find("petReuse").AllDown<UIShouJiTijiaoPetItemCtrl>(hidden: false)
                .Find(cell => ((UIShouJiTijiaoPetItemScreen)cell.screenBase!).Row.PetId == pet.petId)!.btn.Node);
            _game.Frames(5);
            _game.Click("btnTiJiao");
            _game.Window.Click(_game.Until(() =>
                _game.Find("UIShouJiBiChuTiJiao/reuseBag").AllDown<UIShouJiBiChuTiJiaoBagItemCtrl>(hidden: false)
                    .FirstOrDefault()).btn.Node);
            _game.Frames(3);
            // Read before the pet is handed over, since the score that the server writes down is
            // compared with it afterwards.
            var promised = _game.Find("UIShouJiBiChuTiJiao/txtPoint").Get<Label>()!.Text;
            _game.Click("UIShouJiBiChuTiJiao/btn");
            Assert.Contains("500", _game.Find("UIConfirmMsgBox/mTxtContent").Get<Label>()!.Text, StringComparison.Ordinal);
            Yes();
            _game.Until(() => Role.petInfos.ContainsKey(pet.petIndex) ? null : pet);
            _game.Frames(10);
            // The colon is part of the comparison, so that a promise of 1500 doesn't pass for a
            // score of 500.
            Assert.EndsWith($":{Me.Given[legends][pet.petId].score}", promised, StringComparison.Ordinal);
            // The window keeps showing the pet that was just given and doesn't jump to another
            // cell.
            Assert.Equal(DataManager.Instance.GetPetNameById(pet.petId),
                _game.Find("JiTijiaoCtrl").Get<UIShouJiTijiaoCtrl>()!.txtName.Text);
        }
    }

    [Fact]
    public void HangsPhotosInTheAlbum()
    {
        var pet = Own(1002);
        // Set on the server only. The photo must take the look from there, as the album entry
        // shows.
        var look = Me.Pets[pet.petIndex].usePetSkin = Common.m_Configs.GetPetSkinNumberByID(1002)!.skinArr[0];
        _game.Open<UIShouJiScreen>();
        _game.Click("toggle3");
        // Index 2 is the third place, and the album counts its places from 1, so the photo lands
        // under key 3.
        _game.Window.Click(_game.Until(() =>
            _game.Find("ShouJiMyCtrl").AllDown<UIShouJiMyItemCtrl>(hidden: false).ElementAtOrDefault(2)).btn.Node);
        _game.Window.Click(_game.Until(() =>
            _game.Find("UIShouJiMyTiJiao/reuseBag").AllDown<UIShouJiMyTiJiaoBagItemCtrl>(hidden: false).FirstOrDefault()).btn.Node);
        _game.Frames(3);
        _game.Click("UIShouJiMyTiJiao/btn");
        _game.Frames(10);
        Assert.Equal((3, pet.petId, look), (Me.Album.Keys.Single(), Me.Album[3].petId, Me.Album[3].usePetSkin));

        // Two empty places can't be exchanged; the first waits for the photo.
        _game.Click("btnZhengli");
        // The first click chooses empty place 1, the second does nothing as place 2 is empty too,
        // and the third exchanges 1 with 3. The photo's own pos must move with its key.
        foreach (var place in new[] { 0, 1, 2 })
        {
            _game.Window.Click(_game.Find("ShouJiMyCtrl").AllDown<UIShouJiMyItemCtrl>(hidden: false)[place].btn.Node);
            _game.Frames(10);
        }

        Assert.Equal((1, 1), (Me.Album.Keys.Single(), Me.Album[1].pos));
        // A photo doesn't cost the pet, unlike the offerings.
        Assert.Single(Role.petInfos);
    }

    [Fact]
    public void OffersUpPets()
    {
        const long star = 3001;
        Me.Role.bagNum = Role.roleAttr.bagNum = 20;
        var (fighter, given) = (Own(1003, 40), Own(1002, 40));
        // Stays at level 10 and must be missing from the list, which holds only the two pets at
        // level 40.
        Own(1004);
        _game.Open<UIPetXianJiScreen>();
        _game.Frames(10);
        var offered = _game.Find("UIPetXianJi/bagLayout").AllDown<UIItemCombinRightPetRightItemCtrl>(hidden: false);
        // OfType leaves out the cells without a pet, so the order of the real ones can be
        // compared.
        Assert.Equal([given.petIndex, fighter.petIndex],
            offered.Select(cell => ((UIItemCombinRightPetRightItemScreen)cell.screenBase!).Row.Pet?.petIndex).OfType<long>());

        // The same pet is put in twice, as with a double click. It may count only once, since the
        // number shown must equal what is paid out.
        EventManager.OnClickRightPetItem.BroadcastMessage(given, true, null, 0);
        EventManager.OnClickRightPetItem.BroadcastMessage(given, true, null, 0);
        _game.Frames(3);
        var units = long.Parse(_game.Find("UIPetXianJi/goodsNum").Get<Label>()!.Text);
        _game.Click("btnXianJi");
        _game.Click("mBtnYes");
        _game.Until(() => Role.itemInfos.Values.FirstOrDefault(item => item.itemId == star && item.overlay == units && units > 0));
        Assert.DoesNotContain(given.petIndex, Role.petInfos.Keys);
    }

    [Theory]
    [InlineData(false, "UIPetXianJi/reuseLayout", "btnXianJi")]
    [InlineData(true, "UIShouJiMyTiJiao/reuseBichu", "btn")]
    public void APetChosenInTheDepotCanBeGivenFromAnEmptyPage(bool isForAlbum, string list, string button)
    {
        var pet = PetMaker.Make(_game.World.Tables.GetMonsterByID(1002)!, 40);
        pet.score = 350;
        // The pet lies only in the depot, on page 1, so the next page is empty and the role has no
        // pet with it.
        Depots.Place(Me.Depot.Pets, pet, 1);
        if (isForAlbum)
            _game.Open<UIShouJiMyTiJiaoScreen>(new UIShouJiMyTiJiaoScreenParameter(1));
        else
            _game.Open<UIPetXianJiScreen>();
        var window = list.Split('/')[0];
        _game.Frames(10);
        _game.Click(list + "/cellClone0/btn");
        if (!isForAlbum)
            _game.Click("putIn");
        // Turning to the empty page must not drop the choice, so the button stays usable. A
        // missing UIGrey counts as usable too.
        _game.Click(window + "/btnRight");
        _game.Frames(10);
        Assert.False(_game.Find($"{window}/{button}").Get<UIGrey>() is { isHui: true });
    }

    /// <summary>The only pet at hand is chosen to begin with, but not once more.</summary>
    [Fact]
    public void APetChosenInTheDepotStaysChosenWhateverTheRoleGains()
    {
        Own(1003);
        Depots.Place(Me.Depot.Pets, PetMaker.Make(_game.World.Tables.GetMonsterByID(1002)!, 40), 1);
        _game.Open<UIShouJiMyTiJiaoScreen>(new UIShouJiMyTiJiaoScreenParameter(1));
        // Time for the window to choose the one pet at hand by itself, so the click below really
        // changes the choice.
        _game.Frames(10);
        _game.Click("UIShouJiMyTiJiao/reuseBichu/cellClone0/btn");
        // One stone is enough to make the window refresh, which is when the first choice could
        // come back.
        _game.World.Bag.Earn(Me, (ECurrecyType.Stone, 1));
        _game.Frames(10);
        _game.Click("UIShouJiMyTiJiao/btn");
        _game.Frames(10);
        // The photo shows the pet from the depot, not the 1003 at hand.
        Assert.Equal(1002, Me.Album[1].petId);
    }

    [Fact]
    public void APetThatEatsStonesGivesItselfUpForTheRebirthOfAnother()
    {
        var (pet, helper) = (Own(1003), Own(1025));
        // Noted beforehand, to be compared with the reborn pet's growth at the end.
        var growth = pet.atkArg;
        // Three requests that must be refused: each pet for itself, and the helper reborn with the
        // other's help. Refusals change nothing to wait for, hence the fixed frames before both
        // are checked.
        foreach (var (index, other) in new[] { (pet, pet), (helper, helper), (helper, pet) })
            ClientSendProtocolMsg.SendFastTransPet(index.petIndex, other.petIndex, Role.roleAttr.rid);
        _game.Frames(5);
        Assert.Equal((0, 0), (Me.Pets[pet.petIndex].trans, Me.Pets[helper.petIndex].trans));

        _game.Open<UIPetPanelScreen>();
        _game.Click("btnRebirth");
        _game.Until(() => GameUIManager.Instance.GetUI<UIPetSuicideScreen>());
        _game.Click("btnOk");
        Yes();
        // Waits for the client's record with one rebirth and goes on with that one, as the server
        // may send a new object.
        pet = _game.Until(() => Role.petInfos.GetValueOrDefault(pet.petIndex) is { trans: 1 } born ? born : null);
        Assert.Equal((1, false), (pet.level, Role.petInfos.ContainsKey(helper.petIndex)));
        // The pet begins at level 1 again, the helper is gone, and the growth must have become
        // better for it.
        Assert.True(pet.atkArg > growth);
    }

    /// <summary>Whoever has nobody to give himself up for a grown pet hears where its way goes on.</summary>
    [Theory]
    [InlineData(0, 81, TextId.TeacherRenewsPet)]
    [InlineData(1, 140, TextId.FriendRenewsPet)]
    public void SaysHowAGrownPetBeginsAnew(long rebirths, int level, TextId way)
    {
        var pet = PetMaker.Make(_game.World.Tables.GetMonsterByID(1003)!, level);
        pet.trans = rebirths;
        // The finished pet is given as it is, because its rebirths have to be set first. No other
        // pet is owned, so the press can only tell the way: at level 81 without a rebirth one
        // text, at 140 after the first another.
        _game.World.Pets.Give(Me, pet);
        _game.Frames(5);
        _game.Open<UIPetPanelScreen>();
        _game.Click("btnRebirth");
        Assert.Contains(_game.Log, line => line.Contains(Text(way, "雪絨兔", "蒼海龍、薄荷靈")));
    }
}
