using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>
/// Players who deal with the server and with each other while the clock stands still.
/// After each request all money, things and pets are counted.
/// They may only become more where a rule gives something: so often, or for a price.
/// </summary>
public sealed class Dealings
{
    private const int Roles = 8, BetweenCares = 400, Stretch = 60, WaysOneIn = 4, WaysForged = 20, LockedOneIn = 6;

    /// <summary>Where players get something new, but give something for it at once.</summary>
    private static readonly HashSet<string> _sold =
    [
        "ShopMall_BuyShopMallItem", "Pet_NewPetStudySkill", "Other_NewShopBuyGood", "Item_oneKeyBuyItem",
        "Npc_NpcInteract itemShopSell", "Other_BuyRechargeItem",
        "ReCharge_rechargeAction", "Role_SureTrans", "RoleTrade_TradeSure", "Item_Compose", "Item_NewExchangeItem", "Item_ItemBook",
        "ItemHandle_NewItemForNewHandle", "Other_NewItemMake", "Other_KillItem", "Other_KillPet", "Other_ExChangeMMItem",
        "Other_GetPetSkillFromItem",
        "PetSkin_ExtractPetSkin", "Item_ItemUse", "ItemHandle_oneKeyOpenPic", "Lottery_LotteryBegin",
        "NewPet_CatchPetByBook", "Pet_PetFusion",
        "NewPet_AddEggGrow", "Npc_NpcInteract petRecycle", "Npc_NpcInteract digTreasure", "NewRoleWTask_UploadWTask",
        "NewRoleWTask_FinishMarketWtask", "RoleTaskWTask_finishWTRoleTaskToMarket", "Role_RandTask",
        // People do what was asked for while somebody looks at the lists.
        "NewRoleWTask_GetTaskInfo", "NewRoleWTask_GetWtaskMarketInfo", "NewRoleWTask_GetMyHelpWtask",
        "RoleTaskWTask_GetTaskFromMarket", "RoleTaskWTask_GetTaskUploadInfo",
    ];

    /// <summary>Where something comes that was staked, paid or fought for before. Who has lost what a story needs
    /// gets it again with the task, which costs more than the thing would bring.</summary>
    private static readonly HashSet<string> _earned =
    [
        "WarOrder_HandleWarOrderTask", "NewRole_MonthJiCardExtraGift", "PetCollect_GetPetCollectReward", "Lottery_LotteryBigOrSmall",
        "Battle_BattleRoleCmd", "Battle_BattlePlayOver", "Battle_BattleAllInfo", "Battle_MustExistBattle", "Npc_NpcInteract taskAccept",
        "System_Heart", "Npc_NpcInteract trans", "WarOrder_RefreshWarOrderTask", "Role_RoleLogin",
    ];

    /// <summary>What takes things of which neither the request nor a row that it names
    /// speaks: tickets, stakes, materials by the pet's kind.</summary>
    private static readonly HashSet<string> _spent =
    [
        "Lottery_LotteryBegin", "Lottery_LotteryBigOrSmall", "Other_ExChangeMMItem", "Npc_NpcInteract digTreasure", "Pet_petUpStar",
        "PetSkin_ExtractPetSkin", "PetSkin_RemovePetSkin", "NewPet_CatchPetByBook", "Pet_PetReHeating",
        "Pet_newPetReHeating", "NewPet_petRandAttrCale",
        "NewPet_petRandAttrSet", "Item_itemUpAndRand", "NewRoleWTask_UploadWTask", "NewRoleWTask_FinishMarketWtask", "Role_RandTask",
        "RoleTaskWTask_finishWTRoleTaskToMarket", "PetCollect_CleanPetCollectInfo", "Email_NewEmailInfo",
        "RoleTrade_TradeSure", "Role_SureTrans",
    ];

    /// <summary>Where pets begin anew, return to what they were, or give up a skill.</summary>
    private static readonly HashSet<string> _humbling =
        ["Npc_NpcInteract transmigraPet", "Other_FastTransPet", "Pet_SaveInfo", "Pet_ForgetPetSkill",
            "Other_GetPetSkillFromItem", "NewPet_AddEggGrow"];

    /// <summary>What is paid for elsewhere than with the role: places and names of the
    /// account, taxes, a journey to where one stands, tasks of another own role.</summary>
    private static readonly HashSet<string> _elsewhere =
    [
        "Other_MyItemShopGoods", "Other_MyPetShopGoods", "NewRole_UnlockCreateRoleNum",
        "NewEmail_ChangeNewFriendRoleInfo", "Transfer_OtherTransfer",
        "Transfer_TransferTo", "NewRoleWTask_GetTaskInfo", "NewRoleWTask_GetWtaskMarketInfo", "NewRoleWTask_GetMyHelpWtask",
        "RoleTaskWTask_GetTaskFromMarket",
        "RoleTaskWTask_GetTaskUploadInfo", "System_Heart", "WarOrder_RefreshWarOrderTask", "WarOrder_HandleWarOrderTask",
    ];

    /// <summary>Where clients find words of their own for a refusal, and lists that belong to nobody.</summary>
    private static readonly HashSet<string> _worded =
    [
        "Item_ItemChangePos", "ItemHandle_SortItemToNewDepot", "Item_NewItemDepotSave", "Item_NewItemDepotUnlock",
        "Pet_NewPetDepotUnlock", "Pet_NewPetAllegiance", "Pet_NewPetStudySkill", "Pet_petUpStar", "Pet_newPetReHeating",
        "NewRole_ChangeTalkColor", "WaiGua_AutoRolePointSet", "Role_SwitchRoleMange", "Role_RoleWarp", "Other_HandleRoleMessage",
        "NewEmail_GetNewEmailFriendInfo", "NewEmail_GetNewFrendThingsInfo", "NewEmail_GetNewFriendRoleInfo",
        "NewGuild_NewGuildApplyList", "Other_getFamilyBattleInfo", "Other_GetManorFightNewspaper", "Other_GetRoleMessage",
        "RechargeRankProtocl_GetRechargeRankInfo",
        // These tell the role that is meant, and not the one that asks.
        "WarOrder_HandleWarOrderTask", "WarOrder_ReceiveWarOrderLevelGift", "WarOrder_ReceiveWarOrderDayWages",
    ];

    /// <summary>Tasks of which each day brings a few, and stories that come once. They reward the trouble, and nobody
    /// can make money of them. A bounty brings what somebody else has laid down, and the own deposit.</summary>
    private static readonly HashSet<string> _troublesome =
        ["NewRoleWTask_UploadWTask", "NewRoleWTask_FinishMarketWtask", "Role_RandTask", "Npc_NpcInteract taskFinish"];

    /// <summary>How often each role may have something for nothing, or ask for it for the other one of its account.</summary>
    private static readonly Dictionary<string, int> _timesFree = new()
    {
        ["Role_NomalHandle"] = 2,
        ["Activity_EveryDayRewardGet"] = 1,
        ["Role_EveryDayReward"] = 1,
        ["Activity_RoleLevelActivityGetReward"] = 1,
        ["Other_GetActivityRank"] = 1,
        ["Role_Active"] = 5,
        ["Item_NewExchangeItem"] = 4,
        ["Item_Compose"] = 4,
        ["Role_EveryDayQuestion"] = 1,
        ["NewRole_RechargeCard"] = 2,
        ["ReCharge_GetFirstReChargeReward"] = 1,
        ["ReCharge_GetMonthCardReward"] = 1,
        ["ReCharge_GetJiCardReward"] = 1,
        ["Role_Vip"] = 1,
        ["ReCharge_GetAddChargeReward"] = 6,
        ["ReCharge_rechargeEveryGetReward"] = 6,
        ["RechargeRankProtocl_MobaiRechargeNpc"] = 1,
        ["Npc_NpcInteract NpcAnwser"] = 6,
        ["Npc_NpcInteract taskFinish"] = 30,
        ["WarOrder_ReceiveWarOrderDayWages"] = 2,
        ["WarOrder_ReceiveWarOrderLevelGift"] = 10,
    };

    private readonly World _world;
    private readonly List<Player> _players = [];
    private readonly List<Listener> _listeners = [];
    private readonly Holdings _holdings;
    private readonly Witness _witness;
    private readonly Forger _forger;
    private readonly Ways _ways;
    private readonly Random _dice;

    private Dictionary<long, long> _before = [], _after = [];
    private long _mark, _now;

    /// <summary>What each kind of request has been answered with so far. Whatever is new is worth trying again.</summary>
    private readonly HashSet<(Type, int)> _answers = [];

    private readonly Dictionary<(string Source, long Role), int> _gifts = [];

    /// <summary>What players have had for what they gave, in stone coins.</summary>
    public readonly Dictionary<string, (double Got, double Given)> Prices = [];

    /// <summary>What went wrong, and how often.</summary>
    public readonly Dictionary<string, int> Escapes = [], Faults = [];

    /// <summary>What was refused without a word.</summary>
    public readonly Dictionary<string, int> Silences = [];

    /// <summary>What can be asked.</summary>
    public readonly List<Type> Kinds;

    public Dealings(Data.Configs tables, Func<long, byte[]?> mapFile, int seed = 3, long? begin = null)
    {
        _now = begin ?? DateTimeOffset.UtcNow.ToUnixTimeSeconds();
        _dice = new(seed);
        _world = new(seed: 1)
        {
            Tables = tables,
            MapFile = mapFile,
            Wild = { IsOn = false },
            Now = () => _now,
            MostPerSecond = int.MaxValue,
            Stumbled = (where, e) => Count(Escapes, $"{where}: {e}"),
        };
        for (var i = 0; i < Roles; i++)
            Settle($"旅人{i}");
        // Everybody has had the first letters.
        foreach (var player in _world.Players.Values)
            _world.Friends.PostOf(_world.Friends.UidOf(player));
        _holdings = new(_world);
        _witness = new(_world);
        _forger = new(_world, _players);
        _ways = new(_world, _dice);
        Kinds = [.. typeof(Protocol).Assembly.GetTypes()
            .Where(type => type.Name == "request" && _world.Knows(type) && !Refusals.Know(type))];
    }

    public int Size => _world.Write().Length;

    /// <summary>Either with numbers of all sorts, as a changed client would send them, or only as
    /// clicks would. Then nothing may be gone without a reason, either.</summary>
    public void Play(int requests, bool isForged)
    {
        // Many deeds take several requests about one thing, so these come together for a while.
        var topics = Kinds.GroupBy(kind => kind.DeclaringType!.Name.Split('_')[0]).Select(topic => topic.ToList()).ToList();
        string[] trades = ["RoleTrade_", "NewEmail_", "Shop", "WTask", "Item", "Depot", "Recycle", "Gem", "Zf", "Npc_", "Pet"];
        topics.AddRange(trades.SelectMany(word =>
            Enumerable.Repeat(Kinds.FindAll(kind => kind.DeclaringType!.Name.Contains(word, StringComparison.Ordinal)),
                topics.Count / trades.Length)));
        _forger.IsHonest = !isForged;

        var topic = Kinds;
        for (var n = 0; n < requests; n++)
        {
            if (n % BetweenCares == 0)
            {
                _players.ForEach(Care);
                if (isForged && _dice.Next(3) == 0)
                    Disturb(_forger.Any(_players), _forger.Any(_players));
                _world.Pass(1);
                Note();
            }

            if (_dice.Next(Stretch) == 0)
            {
                topic = _dice.Next(3) == 0 ? Kinds : _forger.Any(topics);
                _forger.Company = _dice.Next(2) == 0 ? _players : [_forger.Any(_players), _forger.Any(_players)];
            }

            var player = _forger.Any(_forger.Company);
            if (_dice.Next(isForged ? WaysForged : WaysOneIn) > 0)
            {
                Ask(player, _forger.Make(_forger.Any(topic), player), isForged);
                continue;
            }

            foreach (var request in _ways.Any(player,
                _players.Find(other => other != player && _dice.Next(3) == 0) ?? _players.First(other => other != player)))
            {
                Note();
                Ask(player, isForged ? _forger.Tamper(request, player) : request, isForged);
            }

            Note();
        }
    }

    /// <summary>Takes what there is now as it is.</summary>
    private void Note()
    {
        if (HasChanged())
            _holdings.Count(_before);
        if (_forger.IsHonest)
            _listeners.ForEach(listener => listener.Differences().Count());
    }

    private bool HasChanged()
    {
        var before = _mark;
        return (_mark = _holdings.Mark()) != before;
    }

    private void Ask(Player player, SprotoTypeBase request, bool isForged)
    {
        var listener = _listeners[_players.IndexOf(player)];
        if (!isForged)
            _witness.Look(player, request, _players);
        for (var seconds = isForged ? 0 : Ways.WaitOf(request); seconds > 0; seconds -= Math.Max(1, seconds / 2))
        {
            _now += Math.Max(1, seconds / 2);
            _world.Pass(1);
            _gifts.Clear();
        }

        _world.Receive(player, request, listener.Ask(request));
        var source = SourceOf(request);
        if (listener.IsLeftInTheDark && !_worded.Contains(source))
            Count(Silences, source);
        List<(long Kind, long By)> changes = [];
        if (HasChanged())
        {
            changes = Changes(_before, _holdings.Count(_after));
            (_before, _after) = (_after, _before);
        }

        if (!isForged)
        {
            var gone = _spent.Contains(source) ? [] : changes.Where(change => change.By < 0).Select(change => change.Kind);
            foreach (var fault in _witness.Miss(gone).Concat(_players.SelectMany(_witness.Search))
                .Concat(_listeners.SelectMany(each => each.Differences())))
                Count(Faults, $"{source}: {fault}");
        }

        if (!isForged && !_humbling.Contains(source))
        {
            foreach (var fault in _witness.Worse(player))
                Count(Faults, $"{source}: {fault}");
        }

        if (!isForged && !_elsewhere.Contains(source) && changes.Count > 0
            && changes.TrueForAll(change => change.By < 0 && change.Kind < Holdings.Things)
            && _witness.HasPaidForNothing(player))
            Count(Faults, $"{source}: paid for nothing");
        if (Judge(changes, source, player) | _answers.Add((request.GetType(), listener.Heard)))
            _forger.Remember(request);
    }

    /// <summary>People do many things, by the word of the line that was chosen.</summary>
    private string SourceOf(SprotoTypeBase request) => request.GetType().DeclaringType!.Name
        + (request is Npc_NpcInteract.request talk ? $" {_world.Tables.GetNpcScriptByID(talk.npcArg?.scriptId ?? 0)?.script?.func}"
            : "");

    private static List<(long Kind, long By)> Changes(Dictionary<long, long> before, Dictionary<long, long> after) =>
        [.. after.Keys.Union(before.Keys).Select(kind => (Kind: kind, By: after.GetValueOrDefault(kind) - before.GetValueOrDefault(kind)))
            .Where(change => change.By != 0)];

    /// <summary>Whether anything has become more or less.</summary>
    private bool Judge(List<(long Kind, long By)> changes, string source, Player player)
    {
        var (more, less) = (changes.FindAll(change => change.By > 0), changes.FindAll(change => change.By < 0));
        var isFree = more.Count > 0 && less.Count == 0;
        var times = isFree ? _gifts[(source, player.Role.rid)] = _gifts.GetValueOrDefault((source, player.Role.rid)) + 1 : 0;
        var isRight = more.Count == 0 || _earned.Contains(source)
            || (isFree ? times <= _timesFree.GetValueOrDefault(source) : _sold.Contains(source) || _timesFree.ContainsKey(source));
        if (!isRight || _players.Exists(IsInDebt))
            Count(Faults, $"{source}: {string.Join(", ", changes.Select(change => $"{change.By} {_witness.NameOf(change.Kind)}"))}");
        if (more.Count > 0 && less.Count > 0 && !_troublesome.Contains(source))
        {
            var (got, given) = Prices.GetValueOrDefault(source);
            Prices[source] = (got + more.Sum(change => _holdings.WorthOf(change.Kind, change.By)),
                given - less.Sum(change => _holdings.WorthOf(change.Kind, change.By)));
        }

        return changes.Count > 0;
    }

    private static bool IsInDebt(Player player) =>
        player.Role is { denar: < 0 } or { gold: < 0 } or { stone: < 0 } or { lockDenar: < 0 } or { cashPoint: < 0 };

    private static void Count(Dictionary<string, int> all, string what) => all[what] = all.GetValueOrDefault(what) + 1;

    private void Settle(string name)
    {
        var player = _world.Create(new() { name = name, imageId = 100000, headId = 1 });
        // The first two belong to one account.
        if (_players.Count == 1)
            _world.Accounts.Of(_players[0])!.Roles.Add(player.Role.rid);
        else
            _world.Accounts.Add(new() { Name = name, Roles = [player.Role.rid] });
        _listeners.Add(new(player));
        player.Role.level = 60;
        _world.Receive(player, new Role_RoleLogin.request { loginRid = player.Role.rid }, null);
        _players.Add(player);
    }

    /// <summary>Much is asked at the wrong moment: in a battle or a trade, or behind a leader.</summary>
    private void Disturb(Player one, Player other)
    {
        if (one == other)
            return;
        switch (_dice.Next(4))
        {
            case 0: _world.Battles.StartDuel(one, other); break;
            case 1: _world.Wild.Start(one, [_forger.Any(_world.Tables.Monster)]); break;
            case 2: _world.Teams.Form([one, other]); break;
            case 3 when one.Trade == null && other.Trade == null: Trade.Begin(one, other); break;
        }
    }

    /// <summary>Nobody stays poor, without things or pets, in a battle or out of the game,
    /// and everybody stands beside somebody to talk to.</summary>
    private void Care(Player player)
    {
        var (role, tables) = (player.Role, _world.Tables);
        player.Fight?.Abandon(player);
        player.Watched?.StopWatching(player);
        player.Online = true;
        role.status = (long)RoleStatus.NORMAL;
        role.hp = 500;
        role.cashPoint = Math.Max(role.cashPoint, 2000);
        foreach (var money in new[] { ECurrecyType.Diamond, ECurrecyType.OnLine, ECurrecyType.Stone, ECurrecyType.Medal })
            _world.Bag.Earn(player, (money, Math.Max(0, 100_000 - Rules.Purse.Owned(role, money) ?? 0)));
        while (player.Items.Count > 45)
            Bag.Drop(player, _forger.Any([.. player.Items.Values]));
        while (player.Items.Count < 35)
            _world.Bag.Give(player, _forger.Any(tables.Item).ID, _dice.Next(1, 10));
        foreach (var item in player.Items.Values)
            item.itemLock = _dice.Next(LockedOneIn) == 0;
        while (player.Pets.Count > 14)
            _world.Pets.Lose(player, _forger.Any([.. player.Pets.Keys]));
        while (player.Pets.Count < 8)
            _world.Pets.Give(player, _forger.Any(tables.Monster), _dice.Next(10, 150));
        var npc = _forger.Any(tables.Npc);
        (role.map, role.nowPos) = (npc.map, new() { x = npc.x, y = npc.y });
    }
}
