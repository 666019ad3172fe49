/*
 * Buys, exchanges, learns and combines whatever the tables offer, and checks that each change in
 * the player's belongings could be read on screen beforehand. A test first calls Own, which
 * empties the record of what was read and sets up server and client alike, then opens a window,
 * chooses a row and calls Press. Press reads the visible labels and pictures, clicks through the
 * questions that follow, and compares items, money and pets with its snapshot from before. What
 * was read gathers in _texts and _pictures until the next Own, while _faults grows over the whole
 * test and is asserted at its end.
 */
using System.Text.RegularExpressions;
using Server;

namespace Tests;

/// <summary>All that people and tables offer, in the windows which offer it: what is taken and given has been named before.</summary>
public sealed class OfferTests : IDisposable
{
    private const int Plenty = 10_000_000;

    /// <summary>
    /// The order is that of the tabs in the mall: Medal stands at index 2 and so turns on tab3. A
    /// group missing here gives index -1 and the test throws.
    /// </summary>
    private static readonly ECurrecyType[] _pagesOfMall =
        [ECurrecyType.Diamond, ECurrecyType.OnLine, ECurrecyType.Medal, ECurrecyType.Stone];

    private readonly Rig _game = new();
    private readonly Afterwards _afterwards;
    private readonly List<string> _faults = [];
    private readonly List<string> _texts = [];
    private readonly HashSet<string> _pictures = [];
    /// <summary>
    /// Holds the petIndex of pets put in or picked on purpose. They are not offered for a second
    /// place, and Press doesn't complain when they are gone.
    /// </summary>
    private readonly HashSet<long> _chosen = [];

    /// <summary>Every thing has a picture.</summary>
    public OfferTests()
    {
        _afterwards = new(_game);
        // One pixel will do for all, since Read notes the name of a sprite and not what it shows.
        var png = new Bitmap(1, 1).ToPng();
        Write("itemaltlist", ("ItemAltList.txt", System.Text.Encoding.UTF8.GetBytes("0,999999999,1\n")));
        Write("itemalt_1", [.. Tables.Item.Select(item => item.imageId).Distinct().Select(image => ($"{image}.png", png))]);
        ItemAtlasManager.Instance.ClearAllItemSpriteAtlas();
        ItemAtlasManager.Instance.ReadTxtAb();

        static void Write(string name, params (string Name, byte[] Bytes)[] files) =>
            Bundle.Write(Common.GetAssetBundlePath($"{name}.assetbundle"), AssetBundleMgr.offsetValue, files);
    }

    private Player Me => _game.Player;
    private static Role Role => Singleton<Role>.Instance;
    private static Configs Tables => Common.m_Configs;
    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ExchangesNameWhatTheyTakeAndGive()
    {
        foreach (var offer in Tables.ExchangeItem)
        {
            // Level 0 comes first, then each level with terms of its own, once: terms for 3, 3 and
            // 5 give 0, 3 and 5.
            foreach (var vip in offer.requireInfosVip.Select(terms => (long)terms.vip).Prepend(0).Distinct())
            {
                var ways = WaysTo(offer).ToList();
                if (ways.Count == 0)
                    _faults.Add($"{offer.ID}: nobody offers it");
                foreach (var (open, button) in ways)
                {
                    // Each way starts from fresh belongings, because the press before has used
                    // some up. The windows are opened only by open(), after this.
                    Own(offer, vip);
                    open();
                    _game.Frames(5);
                    var where = $"{offer.ID} at {Windows.uiContainer.Keys.Last()}, VIP {vip}";
                    Press(where, button);
                    var needs = Me.Belongings.NeedsOf(offer);
                    // Conditions on a pet never show up as a change in belongings, so Press can't
                    // check them. Zero means no condition.
                    foreach (var condition in needs.SelectMany(need => new[] { need.petLevel, need.petPoint, need.petTrans }))
                    {
                        if (condition > 0 && !IsSaid(condition))
                            _faults.Add($"{where}: doesn't say {condition}");
                    }

                    // The rate counts in thousandths and is looked for in percent: 250 needs a 25
                    // on screen. From 1000 on nothing has to be said.
                    if (offer.rate < 1000 && !IsSaid(offer.rate / 10))
                        _faults.Add($"{where}: doesn't say how often it succeeds");
                }
            }
        }

        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    [Fact]
    public void ShopsNameWhatTheyTakeAndGive()
    {
        foreach (var npc in Tables.Npc)
        {
            // The place is numbered before the filter, as the window is told the position among
            // all npcArgs. An item behind one lesson keeps place 1.
            foreach (var (good, place) in npc.npcArgs.OrEmpty().Select((good, i) => (good, i)).Where(one => one.good.itemId > 0))
            {
                Own(null, 0);
                GoTo(npc);
                Open<UINpcCommonStoreScreen>(new UINpcCommonStoreScreenParam(npc.ID));
                EventManager.OnSelectNpcItem.BroadcastMessage(good, place);
                _game.Frames(2);
                Press($"{npc.nameTn} {good.itemId}", "rightCtrl/btnBuy");
            }
        }

        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>What somebody's menu sells besides goods: a ride, luck, a new look.</summary>
    [Fact]
    public void ServicesNameWhatTheyTake()
    {
        var paid = 0;
        foreach (var npc in Tables.Npc.Where(npc => npc.openUIName.Length == 0))
        {
            foreach (var line in npc.script.Select(id => Tables.GetNpcScriptByID(id)).OfType<NpcScriptDefine>()
                .Where(line => line.script?.func is { Length: > 0 } and not "transferRole" and not "fightBattle"))
            {
                Own(null, 0);
                GoTo(npc);
                Windows.CloseAllUI();
                Windows.OpenUI<UINPCDialogScreen>(new UINPCDialogScreenParam(new() { rid = npc.ID, roleType = (long)RoleType.NPC }));
                _game.Frames(20);
                // The dialog names its buttons by the ID of the script line, so a line without a
                // visible button isn't offered now and is passed over.
                if (!Windows.uiRoot.AllDown<ButtonBase>(hidden: false).Exists(button => button.Node.Name == $"{line.ID}"))
                    continue;
                var before = Money();
                Press($"{npc.nameTn} {line.nameTn}", $"{line.ID}", isThing: false);
                // Counts services that changed any currency. Without the count the test would also
                // pass if no press had any effect.
                paid += Money().SequenceEqual(before) ? 0 : 1;
            }
        }

        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
        Assert.True(paid > 3, $"Only {paid} services cost anything.");
    }

    [Fact]
    public void TheMallNamesWhatItTakesAndGives()
    {
        foreach (var page in Tables.ShopMall.GroupBy(good => good.group))
        {
            foreach (var (row, good) in DataManager.Instance.GetShopMallByGroup(page.Key).Index())
            {
                Own(null, 0);
                var mall = (UIStoreCtrl)Open<UIStoreScreen>().ctrl;
                var tabs = new[] { mall.tab1, mall.tab2, mall.tab3, mall.tab4 };
                tabs[Array.IndexOf(_pagesOfMall, (ECurrecyType)page.Key)].NewIsOn = true;
                _game.Frames(2);
                Choose(mall.reuseLayout, row);
                Press($"mall {good.ID}", "btnOk");
            }
        }

        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    [Fact]
    public void LessonsNameWhatTheyTakeAndTeach()
    {
        foreach (var teacher in Tables.Npc)
        {
            foreach (var (row, offer) in teacher.npcArgs.OrEmpty().Index().Where(one => one.Item.skillId > 0))
            {
                // A skillRequire below 1 accepts any pet, so the first kind in the table is taken;
                // otherwise the kind's imageId has to match it.
                var kind = Tables.Monster.Find(kind => offer.skillRequire < 1 || kind.imageId == offer.skillRequire)!;
                // The pet is given through the callback because Own clears the pets first and
                // copies them to the client afterwards. It stays the only one, which Single below
                // relies on.
                Own(null, 0, () => GivePet(kind, new()));
                GoTo(teacher);
                var lessons = (UIPetSkillStoreCtrl)Open<UIPetSkillStoreScreen>(new UIPetSkillStoreScreenParam(teacher.ID)).ctrl;
                Choose(lessons.reuseLayout, row);
                var skill = DataManager.Instance.GetSkillName(offer.skillId, offer.skillLevel);
                var where = $"{teacher.nameTn} {skill}";
                Press(where, "btnLearn", isThing: false);
                if (!Me.Pets.Values.Single().skills.OrEmpty().Exists(learnt => learnt.skillId == offer.skillId))
                    _faults.Add($"{where}: isn't learnt");
                // The skill must always be named, the kind of pet only where the lesson requires
                // one.
                foreach (var name in offer.skillRequire > 0 ? [skill, kind.nameTn] : new[] { skill })
                {
                    if (!_texts.Exists(text => text.Contains(name)))
                        _faults.Add($"{where}: {name} isn't named");
                }
            }
        }

        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>With each thing that fits into one of its places.</summary>
    [Fact]
    public void TheAlchemistNamesWhatHeTakesAndGives()
    {
        var alchemist = Tables.Npc.Single(npc => npc.openUIName == nameof(UICaiLiaoHeChengScreen));
        foreach (var (row, recipe) in alchemist.composeArg.Select(id => Tables.GetItemMakeForNewByID((int)id)!).Index())
        {
            List<itemMakeForNewInfo>[] places = [.. new[] { recipe.aList, recipe.bList, recipe.cList }.Where(list => list.Count > 0)];
            // Runs as often as the longest list has entries, and shorter lists start over: with
            // lists of three and two, the second gives entries 0, 1, 0. Each entry is used at
            // least once, though not each combination.
            for (var way = 0; way < places.Max(list => list.Count); way++)
            {
                List<itemMakeForNewInfo> given = [.. places.Select(list => list[way % list.Count])];
                Own(null, 0, () => GiveFor([.. given, .. recipe.extraNeed]));
                GoTo(alchemist);
                var window = (UICaiLiaoHeChengCtrl)Open<UICaiLiaoHeChengScreen>(new UICaiLiaoHeChengScreenParameter(alchemist.ID)).ctrl;
                Choose(window.itemReuseLayout, row);
                for (var place = 0; place < given.Count; place++)
                    PutIn(window, place);

                var where = $"{recipe.ID}, way {way}";
                Press(where, "btnCombin");
                // Asked only after Press, which has read the window by then. Minimum values and
                // the success rate of 0 need no mention.
                foreach (var least in given.SelectMany(need => new[] { need.hpNeed, need.gjNeed, need.fyNeed, need.mjNeed, recipe.okRate }))
                {
                    if (least > 0 && !IsSaid(least))
                        _faults.Add($"{where}: doesn't say {least}");
                }
            }
        }

        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>Reads what fits into a place, and puts in what there is of it.</summary>
    private void PutIn(UICaiLiaoHeChengCtrl window, int place)
    {
        // The list of what fits is a window of its own, so it has to be read while open and closed
        // again before the cell behind it can be clicked.
        _game.Window.Click(new[] { window.btnA, window.btnB, window.btnC }[place].Node);
        _game.Until(Windows.GetUI<UICaiLiaoTuJianScreen>);
        Read();
        Windows.CloseUI<UICaiLiaoTuJianScreen>();
        // Cells without a ctrl aren't built and can't be clicked, so they are skipped before the
        // place is compared.
        var cell = window.desReuseLayout.subScreenList.OfType<UICaiLiaoHeChengPetItemScreen>()
            .First(cell => cell.ctrl != null && cell.Row.Kind == place);
        _game.Window.Click(((UICaiLiaoHeChengPetItemCtrl)cell.ctrl!).btn.Node);
        var choice = (SelecterCtrl)_game.Until(Windows.GetUI<UISelectItemMsgBoxScreen>).ctrl;
        Choose(choice.reuseLayout, 0);
        Read();
        _game.Window.Click(choice.btnOk.Node);
        _game.Frames(6);
    }

    /// <summary>Each window that offers it, opened with the offer chosen and what the player has to choose put in.</summary>
    private IEnumerable<(Action Open, string Button)> WaysTo(ExchangeItemDefine offer)
    {
        // Nothing is opened while the ways are listed: each action runs later, after Own, and so
        // finds the belongings of that moment. An NPC whose openUIName is neither empty nor that
        // of the exchange window yields no way here.
        foreach (var npc in Tables.Npc.Where(npc => npc.composeArg.OrEmpty().Contains(offer.ID)))
        {
            var row = npc.composeArg.IndexOf(offer.ID);
            if (npc.openUIName == nameof(UIDuiHuanScreen))
            {
                yield return (() =>
                {
                    GoTo(npc);
                    Choose(((UIDuiHuanCtrl)Open<UIDuiHuanScreen>(new UIDuiHuanScreenParam(npc.ID)).ctrl).itemReuseLayout, row);
                    // Only needs without an itemId, those for pets, have to be put in by hand.
                    // They keep the place they have among all needs.
                    PutIn(Me.Belongings.NeedsOf(offer).Select((need, place) => (need, place)).Where(one => one.need.itemId < 1));
                }, "btnCombin");
            }
            else if (npc.openUIName.Length == 0)
            {
                yield return (() =>
                {
                    GoTo(npc);
                    Choose(((UINPCCommonCombinCtr)Open<UINPCCommonCombinScreen>(new UINPCCommonCombinScreenParam(npc.ID)).ctrl)
                        .itemReuseLayout, row);
                }, "btnCombin");
            }
        }

        if (Tables.ExchangeItemManage.Exists(group => group.exchangeId.Contains((int)offer.ID)))
        {
            yield return (() =>
            {
                Open<UIItemCombinScreen>(new UIItemCombinScreenParameter(EUIItemCombinType.Equip));
                EventManager.OnItemCombinSelect.BroadcastMessage(offer.ID, EUIItemCombinMode.Combin);
                _game.Frames(3);
                PutIn(DataManager.Instance.GetCombinItems(offer).Select((need, place) => (need.terms!, place))
                    .Where(one => one.Item1.isSeletItemIndex));
            }, "itemRightInfoCtrl/btn");
        }

        if (Tables.PetData.Exists(group => group.MakeInfo.OrEmpty().Exists(made => made.scId == offer.ID)))
            yield return (() => Open<UIPetSynthesisScreen>(new UIPetSynthesisParameter((int)offer.ID, Role)), "btnSynthesis");
    }

    private void PutIn(IEnumerable<(requireInfo Need, int Place)> asked)
    {
        Read();                                                            // what it asks of a pet goes once there is one
        foreach (var (need, place) in asked)
        {
            // An item is found by its ID; a pet must satisfy WhyNot and not be chosen yet, so two
            // needs for pets get two different ones. Where nothing fits, the place stays empty.
            object? fitting = need.itemId >= 1 ? Role.itemInfos.Values.FirstOrDefault(item => item.itemId == need.itemId)
                : Role.petInfos.Values.FirstOrDefault(pet => Me.Belongings.WhyNot(pet, need) == 0 && !_chosen.Contains(pet.petIndex));
            if (fitting == null)
                continue;
            if (fitting is PetInfo pet)
                _chosen.Add(pet.petIndex);
            EventManager.OnSelectItemInfo.BroadcastMessage(fitting, place);
            _game.Frames(2);
        }
    }

    private S Open<S>(ScreenParameter? p = null) where S : ScreenBase
    {
        // Other windows are closed first, or Read would take their labels for something this offer
        // has said.
        Windows.CloseAllUI();
        return _game.Open<S>(p);
    }

    private void Choose(ReuseLayout list, int row)
    {
        // Selecting a cell is a coroutine, which needs frames to finish before anything that
        // depends on the choice is clicked.
        CoroutineMgr.Instance.StartCoroutine(EWorkType.Geming, list.SelectCell(row, true));
        _game.Frames(5);
    }

    private void GoTo(NpcDefine npc)
    {
        Me.Role.map = npc.map;
        (Me.Role.nowPos.x, Me.Role.nowPos.y) = (npc.x, npc.y + 1);
    }

    /// <summary>Says yes to whatever is asked, and compares what has gone and come with all that could be read till then.</summary>
    private void Press(string where, string button, bool isThing = true)
    {
        // The state before the click. The pets are copied into a new dictionary, since Me.Pets
        // itself loses those that are taken.
        var (things, money, pets, said) = (Things(), Money(), Me.Pets.ToDictionary(), _game.Log.Count);
        Read();
        var pressed = _game.Find(button);
        // Looked up before the click, which may close the window that _afterwards is to look at.
        var window = pressed.Up<UICtrlBase>()?.screenBase;
        _game.Window.Click(pressed);
        _game.Frames(6);
        if (Windows.GetUI<UISelectPetMsgBoxScreen>()?.ctrl is UISelectPetMsgBoxCtrl { reuseLayout.cellCount: > 0 } choice)
            PickPet(choice);
        // One question may lead to the next, and up to three are answered. Each is read before its
        // yes is clicked, because its text goes with it.
        for (var i = 0; i < 3 && Windows.GetUI<UIConfirmMsgBoxScreen>() is { } question; i++)
        {
            // The box grows to full scale as it opens, and is clicked only then.
            _game.Until(() => question.ctrl.Node.LocalScale == Vector3.One ? question : null);
            Read();
            _game.Window.Click(Presser.YesTo(question));
            _game.Frames(3);
        }

        // Twenty frames make a third of a second for things, but twenty seconds where isThing is
        // false.
        _game.Frames(20, isThing ? 1 / 60.0 : 1);                           // coaches wait for a while
        var now = Things();
        // Joining the keys of both sides catches items wholly gone or new: five before and none
        // now gives -5. Items with an unchanged sum drop out.
        var changes = now.Keys.Union(things.Keys).Select(id => (Id: id, By: now.GetValueOrDefault(id) - things.GetValueOrDefault(id)))
            .Where(change => change.By != 0).ToList();
        if (isThing && changes.Count == 0)
            _faults.Add($"{where}: nothing comes of it. {string.Join(" / ", _game.Log.Skip(said).Where(line => !line.Contains("图片")).TakeLast(3))}");
        foreach (var (id, by) in changes)
        {
            var row = Tables.GetItemByID(id)!;
            // A picture will do in place of the name. A change by one needs no number, while two
            // or more must also be read as a number.
            if (!_pictures.Contains($"{row.imageId}") && !_texts.Exists(text => text.Contains(row.nameTn)))
                _faults.Add($"{where}: {row.nameTn} {by} isn't named");
            else if (by is > 1 or < -1 && !IsSaid(Math.Abs(by)))
                _faults.Add($"{where}: {row.nameTn} {by}, and no such number");
        }

        foreach (var (kind, before) in money)
        {
            var by = Money()[kind] - before;
            if (by != 0 && !IsSaid(Math.Abs(by)))
                _faults.Add($"{where}: {kind} {by} isn't named");
        }

        // A pet that has gone without being chosen must at least have been named before.
        foreach (var pet in pets.Values.Where(pet => !Me.Pets.ContainsKey(pet.petIndex) && !_chosen.Contains(pet.petIndex)))
        {
            if (!_texts.Exists(text => text.Contains(pet.name)))
                _faults.Add($"{where}: took {pet.name}, whom nobody chose");
        }

        if (changes.Count > 0)
            _afterwards.Look(window, button);
        // The faults are taken over and then cleared, or the next press would report them again.
        _faults.AddRange(_afterwards.Faults);
        _afterwards.Faults.Clear();
    }

    /// <summary>The last one on offer: what is taken unasked is the first.</summary>
    private void PickPet(UISelectPetMsgBoxCtrl choice)
    {
        // With three cells this is row 2, and the chosen pet is the third by petIndex. The list
        // must show the role's pets in that order for _chosen to hold the right one.
        var last = choice.reuseLayout.cellCount - 1;
        Choose(choice.reuseLayout, last);
        _chosen.Add(Role.petInfos.Values.OrderBy(pet => pet.petIndex).ElementAt(last).petIndex);
        _game.Window.Click(choice.btnSelect.Node);
        _game.Frames(6);
    }

    private void GiveFor(List<itemMakeForNewInfo> needs)
    {
        // A need with itemNum 0 still gets one. Afterwards everything in the bag gets 1000 in four
        // attributes.
        foreach (var need in needs.Where(need => need.itemId > 0))
            _game.World.Bag.Give(Me, need.itemId, Math.Max(1, need.itemNum));
        foreach (var item in Me.Items.Values)
            item.hpMaxFix = item.physicalAttackFix = item.physicalDefenseFix = item.agileFix = 1000;
    }

    private void GivePet(MonsterDefine kind, requireInfo need)
    {
        _game.World.Pets.Give(Me, kind, Math.Max(1, need.petLevel));
        var pet = Me.Pets.Values.Last();
        // The x at the end keeps names apart: without it, Pet1 would be found in Pet12 as well.
        // The score lies 100 above what is asked.
        pet.status = (long)PetStatus.REST;
        (pet.name, pet.score) = ($"Pet{pet.petIndex}x", need.petPoint + 100);
    }

    private void Read()
    {
        // Markup is removed so that numbers inside tags don't count: "<size=20>3</size>" says 3
        // but not 20. Texts are only added here, so those of windows already closed still count
        // until Own clears them.
        _texts.AddRange(Windows.uiRoot.AllDown<Label>(hidden: false).Select(label => Regex.Replace(label.Text, "<.*?>", "")));
        _pictures.UnionWith(Windows.uiRoot.AllDown<Image>(hidden: false).Select(image => image.Sprite?.Name ?? ""));
    }

    /// <summary>
    /// Matches whole numbers only, with the commas of thousands removed: "1,500" says 1500, but
    /// neither 500 nor 50.
    /// </summary>
    private bool IsSaid(long number) => _texts.Exists(text => Regex.IsMatch(text.Replace(",", ""), $@"(?<!\d){number}(?!\d)"));

    /// <summary>
    /// Sums all stacks of an item. A stack with overlay 0 counts as one, so stacks of 5 and 0 make
    /// 6.
    /// </summary>
    private Dictionary<long, long> Things() =>
        Me.Items.Values.GroupBy(item => item.itemId).ToDictionary(kind => kind.Key, kind => kind.Sum(item => Math.Max(1, item.overlay)));

    /// <summary>
    /// Distinct is needed because an enum may have two names for one value, which would be a
    /// duplicate key. Currencies for which Owned gives null are left out.
    /// </summary>
    private Dictionary<ECurrecyType, long> Money() => Enum.GetValues<ECurrecyType>().Distinct()
        .Select(kind => (kind, Me.Role.Owned(kind))).Where(sum => sum.Item2 != null).ToDictionary(sum => sum.kind, sum => sum.Item2!.Value);

    /// <summary>More than enough for an offer.</summary>
    private void Own(ExchangeItemDefine? offer, long vip, Action? more = null)
    {
        // The record is emptied along with the belongings, or texts from the last offer would
        // vouch for this one.
        _texts.Clear();
        _pictures.Clear();
        _chosen.Clear();
        Me.Items.Clear();
        Me.Pets.Clear();
        var role = Me.Role;
        role.bagNum = 100;
        role.exchangeVipLimit = [];
        (role.vip ??= new()).level = vip;
        role.denar = role.gold = role.stone = role.lockDenar = Plenty;
        // Gives more than is needed, so that something is left over: an itemNum of 5 gives 11 and
        // 0 gives 3, while a petNum of 2 gives three pets.
        foreach (var need in offer == null ? [] : offer.requireInfos.Concat(offer.petRateInfo))
        {
            if (need.itemId >= 1)
                _game.World.Bag.Give(Me, need.itemId, 2 * Math.Max(1, need.itemNum) + 1);
            for (var i = 0; need.petId >= 1 && i < need.petNum + 1; i++)
                GivePet(Tables.GetMonsterByID(need.petId)!, need);
        }

        more?.Invoke();

        _game.Frames(2);
        // The client gets objects of its own, built from the encoded ones, so what the server
        // changes later reaches it only by messages. Anything given after this point would be
        // unknown to it.
        Role.itemInfos = Me.Items.Values.Select(item => new ItemInfo(item.encode())).ToDictionary(item => item.itemIndex);
        Role.petInfos = Me.Pets.Values.Select(pet => new PetInfo(pet.encode())).ToDictionary(pet => pet.petIndex);
        // Tells the client of the sums and limits that were set directly on the server's role
        // above.
        Me.Send(new Role_RoleInfo.request
        {
            roleAttr = new()
            {
                rid = role.rid,
                bagNum = role.bagNum,
                exchangeVipLimit = role.exchangeVipLimit,
                vip = role.vip,
                denar = Plenty,
                gold = Plenty,
                stone = Plenty,
                lockDenar = Plenty,
            },
        });
        _game.Frames(2);
    }
}
