using System.Text.RegularExpressions;
using Server;

namespace Tests;

/// <summary>All that people and tables offer, in the windows which offer it: what is taken and given has been named before.</summary>
public sealed class OfferTests : IDisposable
{
    private const int Plenty = 10_000_000;

    private readonly Rig _game = new();
    private readonly List<string> _faults = [];
    private readonly List<string> _texts = [];
    private readonly HashSet<string> _pictures = [];
    private readonly HashSet<long> _chosen = [];

    /// <summary>Every thing has a picture.</summary>
    public OfferTests()
    {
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
    private static Configs Tables => Common.m_Configs!;
    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ExchangesNameWhatTheyTakeAndGive()
    {
        foreach (var offer in Tables.ExchangeItem)
        {
            foreach (var vip in offer.requireInfosVip.Select(terms => (long)terms.vip).Prepend(0).Distinct())
            {
                var ways = WaysTo(offer).ToList();
                if (ways.Count == 0)
                    _faults.Add($"{offer.ID}: nobody offers it");
                foreach (var (open, button) in ways)
                {
                    Own(offer, vip, spare: button == "btnSynthesis" ? 0 : 1);           // elsewhere the player chooses
                    open();
                    _game.Frames(5);
                    var where = $"{offer.ID} at {Windows.uiContainer.Keys.Last()}, VIP {vip}";
                    Press(where, button);
                    var needs = Me.Belongings.NeedsOf(offer);
                    foreach (var condition in needs.SelectMany(need => new[] { need.petLevel, need.petPoint, need.petTrans }))
                    {
                        if (condition > 0 && !IsSaid(condition))
                            _faults.Add($"{where}: doesn't say {condition}");
                    }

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
            foreach (var line in npc.script.Select(id => Tables.GetNpcScriptByID(id, null)).OfType<NpcScriptDefine>()
                .Where(line => line.script?.func is { Length: > 0 } and not "transferRole" and not "fightBattle"))
            {
                Own(null, 0);
                GoTo(npc);
                Windows.CloseAllUI();
                Windows.OpenUI<UINPCDialogScreen>(new UINPCDialogScreenParam(new() { rid = npc.ID, roleType = (long)RoleType.NPC }));
                _game.Frames(20);
                if (!Windows.uiRoot.AllDown<ButtonBase>(hidden: false).Exists(button => button.Node.Name == $"{line.ID}"))
                    continue;
                var before = Money();
                Press($"{npc.nameTn} {line.nameTn}", $"{line.ID}", isThing: false);
                paid += Money().SequenceEqual(before) ? 0 : 1;
            }
        }

        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
        Assert.True(paid > 3, $"Only {paid} services cost anything.");
    }

    /// <summary>Each window that offers it, opened with the offer chosen and what the player has to choose put in.</summary>
    private IEnumerable<(Action Open, string Button)> WaysTo(ExchangeItemDefine offer)
    {
        foreach (var npc in Tables.Npc.Where(npc => npc.composeArg.OrEmpty().Contains(offer.ID)))
        {
            var row = npc.composeArg.IndexOf(offer.ID);
            if (npc.openUIName == nameof(UIDuiHuanScreen))
            {
                yield return (() =>
                {
                    GoTo(npc);
                    Choose(((UIDuiHuanCtrl)Open<UIDuiHuanScreen>(new UIDuiHuanScreenParam(npc.ID)).ctrl).itemReuseLayout, row);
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
        foreach (var (need, place) in asked)
        {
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

    private S Open<S>(ScreenParameter p) where S : ScreenBase
    {
        Windows.CloseAllUI();
        return _game.Open<S>(p);
    }

    private void Choose(ReuseLayout list, int row)
    {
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
        var (things, money, pets, said) = (Things(), Money(), Me.Pets.ToDictionary(), _game.Log.Count);
        Read();
        _game.Window.Click(_game.Find(button));
        _game.Frames(6);
        for (var i = 0; i < 3 && Windows.GetUI<UIConfirmMsgBoxScreen>() is { } question; i++)
        {
            _game.Until(() => question.ctrl.Node.LocalScale == Vector3.One ? question : null);
            Read();
            _game.Window.Click(((UIConfirmMsgBoxCtrl)question.ctrl).mBtnYes.Node);
            _game.Frames(3);
        }

        _game.Frames(20, isThing ? 1 / 60.0 : 1);                           // coaches wait for a while
        var now = Things();
        var changes = now.Keys.Union(things.Keys).Select(id => (Id: id, By: now.GetValueOrDefault(id) - things.GetValueOrDefault(id)))
            .Where(change => change.By != 0).ToList();
        if (isThing && changes.Count == 0)
            _faults.Add($"{where}: nothing comes of it. {string.Join(" / ", _game.Log.Skip(said).Where(line => !line.Contains("图片")).TakeLast(3))}");
        foreach (var (id, by) in changes)
        {
            var row = Tables.GetItemByID(id)!;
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

        foreach (var pet in pets.Values.Where(pet => !Me.Pets.ContainsKey(pet.petIndex) && !_chosen.Contains(pet.petIndex)))
        {
            if (!_texts.Exists(text => text.Contains(pet.name)))
                _faults.Add($"{where}: took {pet.name}, whom nobody chose");
        }
    }

    private void Read()
    {
        _texts.AddRange(Windows.uiRoot.AllDown<Label>(hidden: false).Select(label => Regex.Replace(label.Text, "<.*?>", "")));
        _pictures.UnionWith(Windows.uiRoot.AllDown<Image>(hidden: false).Select(image => image.Sprite?.Name ?? ""));
    }

    private bool IsSaid(long number) => _texts.Exists(text => Regex.IsMatch(text, $@"(?<!\d){number}(?!\d)"));

    private Dictionary<long, long> Things() =>
        Me.Items.Values.GroupBy(item => item.itemId).ToDictionary(kind => kind.Key, kind => kind.Sum(item => Math.Max(1, item.overlay)));

    private Dictionary<ECurrecyType, long> Money() => Enum.GetValues<ECurrecyType>().Distinct()
        .Select(kind => (kind, Me.Role.Owned(kind))).Where(sum => sum.Item2 != null).ToDictionary(sum => sum.kind, sum => sum.Item2!.Value);

    /// <summary>More than enough for an offer.</summary>
    private void Own(ExchangeItemDefine? offer, long vip, int spare = 0)
    {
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
        foreach (var need in offer == null ? [] : offer.requireInfos.Concat(offer.petRateInfo))
        {
            if (need.itemId >= 1)
                _game.World.Bag.Give(Me, need.itemId, 2 * Math.Max(1, need.itemNum) + 1);
            for (var i = 0; need.petId >= 1 && i < need.petNum + spare; i++)
            {
                _game.World.Pets.Give(Me, Tables.GetMonsterByID(need.petId)!, Math.Max(1, need.petLevel));
                var pet = Me.Pets.Values.Last();
                pet.status = (long)PetStatus.REST;
                (pet.name, pet.score) = ($"Pet{pet.petIndex}x", need.petPoint + 100);
            }
        }

        _game.Frames(2);
        Role.itemInfos = Me.Items.Values.Select(item => new ItemInfo(item.encode())).ToDictionary(item => item.itemIndex);
        Role.petInfos = Me.Pets.Values.Select(pet => new PetInfo(pet.encode())).ToDictionary(pet => pet.petIndex);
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
