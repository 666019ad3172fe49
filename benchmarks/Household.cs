/*
 * Plays one account against a world of its own and adds up what each kind of request brings in, as
 * a worth in stone coins. Live goes through the days, and Visit logs the roles in, lets them
 * guess, fight and collect, and logs them out. Requests go through Ask, which counts all holdings
 * before and after and books the increase in Gains. The world reads its time from _now, so moving
 * that field moves the calendar. After each day's visits the world is written out and read back.
 */
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>
/// An account whose player takes whatever is free, day after day, and begins anew with the server in between.
/// A faithful one keeps its roles; a greedy one lets them fight each other, and makes new ones in their place many times a day.
/// </summary>
internal sealed class Household
{
    private const string Name = "household";
    /// <summary>
    /// Duels need two roles, as Visit takes the first and the second of the list.
    /// </summary>
    private const int Roles = 2, Generations = 4, Duels = 20, BetweenGuesses = 10;
    /// <summary>
    /// Numbered as Holdings numbers pets, so that Ask can compare it with a kind.
    /// </summary>
    private const long FirstPet = Holdings.Pets + 1001;

    private readonly World _world;
    private readonly Holdings _holdings;
    private readonly bool _isGreedy;
    /// <summary>
    /// Two dictionaries, because Count clears the one it fills and the earlier count must outlast
    /// the later; they are reused for each request.
    /// </summary>
    private Dictionary<long, long> _before = [], _after = [];
    private DateTimeOffset _now = new(2026, 12, 24, 12, 0, 0, TimeSpan.FromHours(8));
    private int _made;

    public Household(Data.Configs tables, Func<long, byte[]?> mapFile, bool isGreedy)
    {
        _isGreedy = isGreedy;
        _world = new(seed: 1) { Tables = tables, MapFile = mapFile, Wild = { IsOn = false }, Now = () => _now.ToUnixTimeSeconds() };
        _holdings = new(_world);
        _world.Accounts.Register(Name, Name);
        // All places have been used before, so that nobody is a newcomer any more.
        for (var i = 0; i < _world.Accounts.PlacesOf(Account); i++)
            Make();
        // The roles at the end of the list go, until two are left.
        while (Account.Roles.Count > Roles)
            _world.Accounts.DeleteRole(Account, Account.Roles[^1]);
    }

    /// <summary>What each kind of request has brought, in stone coins.</summary>
    public Dictionary<string, double> Gains { get; } = [];

    /// <summary>
    /// Looked up anew each time, so that no account object is held on to while Live reads the world
    /// back.
    /// </summary>
    private Account Account => _world.Accounts.Find(Name)!;
    private Data.Configs Tables => _world.Tables;

    private void Make() => _world.Accounts.CreateRole(Account, new() { name = $"家{++_made}", imageId = 100000 });

    /// <summary>Many days in a row, then the same day of many months, and of some years.</summary>
    public void Live(int days, int months, int years)
    {
        // With 30 days, 12 months and 2 years there are 44 rounds: 0 to 29 move on a day each, 30
        // to 41 a month, 42 and 43 a year. Guessing falls on rounds 0, 10, 20, 30 and 40.
        for (var i = 0; i < days + months + years; i++)
        {
            for (var life = 0; life < (_isGreedy ? Generations : 1); life++)
                Visit(guesses: i % BetweenGuesses == 0);
            _world.Read(_world.Write());
            _now = i < days ? _now.AddDays(1) : i < days + months ? _now.AddMonths(1) : _now.AddYears(1);
        }
    }

    private void Visit(bool guesses)
    {
        // A list of its own, so the loop below can delete and make roles without disturbing what
        // it runs through.
        var roles = Account.Roles.ConvertAll(rid => _world.Players[rid]);
        roles.ForEach(Enter);
        if (guesses)
            GuessRight(roles);
        for (var i = 0; i < Duels && _isGreedy; i++)
            Fight(roles[0], roles[1]);
        roles.ForEach(Take);
        foreach (var role in roles)
        {
            role.Leave();
            if (!_isGreedy)
                continue;
            // Deleting comes first and frees the place that the new role takes.
            _world.Accounts.DeleteRole(Account, role.Role.rid);
            Make();
        }
    }

    /// <summary>A whole season of the peak, of which several go by on a day.</summary>
    private void GuessRight(List<Player> roles)
    {
        // Asks the world afresh at each call, since the pairs and their winners change as it
        // passes; Single throws unless exactly one such answer comes.
        PeakPK_GetPeakPKData.response Season() => _world.Peak.TellSeason(roles[0], new()).OfType<PeakPK_GetPeakPKData.response>().Single();
        Season();
        _now = _now.AddSeconds(Peak.SecondsToCelebrate);
        _world.Pass(1);
        for (var stage = 1; stage <= PeakDuels.Final; stage++)
        {
            _now = _now.AddSeconds(Peak.SecondsToGuess);
            // A winner of 0 means that the duel is undecided, so the world goes on until every
            // pair of this stage has one.
            while (Season().PairsOf(stage).Exists(pair => pair.winRID == 0))
                _world.Pass(1);
            // The guesses are copied from the results once these are known, so each is right. They
            // are set on the role directly, not by a request.
            var winners = Season().PairsOf(stage)
                .ConvertAll(pair => new peakPKJCInfo { groupName = pair.groupName, jcPlayerRid = pair.winRID });
            // The property is found by its name, so RoleAttr needs one for every stage from 1 to
            // the final; a missing one throws here.
            roles.ForEach(role => typeof(RoleAttr).GetProperty($"peakPKJCGroup{stage}List")!.SetValue(role.Role, winners));
        }

        foreach (var (role, reward) in roles.SelectMany(role => Tables.PeakPKRewardJC.Select(reward => (role, reward))))
            Ask(role, new PeakPK_ReceiveJCReward.request { stage = reward.stage, rewardID = reward.ID });
    }

    private void Enter(Player player)
    {
        const int level = 60, sponsor = 2;
        // The login goes through Ask, so whatever it hands out is booked as well. What follows is
        // written straight into the role; the sponsor's date is carried over while level and
        // experience are replaced.
        Ask(player, new Role_RoleLogin.request { loginRid = player.Role.rid });
        player.Role.level = level;
        player.Role.vip = new() { level = sponsor, exp = Tables.GetVipByID(sponsor)!.need.needExp, date = player.Role.vip.date };
        player.Role.bagNum = 200;
        // Nobody waits for a client that would show its battles.
        player.Role.fastBattleFlg = true;
    }

    private void Fight(Player one, Player other)
    {
        (one.Role.hp, other.Role.hp) = (1, 1);
        _world.Battles.StartDuel(one, other);
        while (one.Fight != null)
            _world.Pass(1);
        // Both went in with 1 point of health, so more than that means healing. The full health of
        // the first is booked, whichever of them was healed.
        if (one.Role.hp > 1 || other.Role.hp > 1)
            Gain("a duel heals", one.Role.hpMax);
        // Cleared so that the flag doesn't carry over into the next duel.
        one.IsFleeing = other.IsFleeing = false;
    }

    /// <summary>Each request twice, as nobody has anything twice.</summary>
    private void Take(Player player)
    {
        var rid = player.Role.rid;
        Ask(player, new Email_NewEmailInfo.request { extra = -1 });
        for (var times = 0; times < 2; times++)
        {
            Ask(player, new Role_EveryDayReward.request { day = -2 });
            // Asks for the day after those taken already: 3 taken asks for day 4, and no record
            // yet asks for day 1.
            Ask(player, new Role_EveryDayReward.request { day = (player.Role.everyDayReward?.times ?? 0) + 1 });
            foreach (var chest in new[] { 7, 15, 22, 30 })
                Ask(player, new Activity_EveryDayRewardGetExtra.request { extra = chest });
            Ask(player, new Role_EveryDayQuestion.request { ID = -1 });
            // The number is read again for each request, since an answer may have moved it on.
            for (var i = 0; i < 10; i++)
                Ask(player, new Role_EveryDayQuestion.request { ID = player.Role.questionTimes.no });
            foreach (var points in new[] { 40, 80, 120, 160, 200 })
                Ask(player, new Role_Active.request { type = points });
            Ask(player, new Other_GetActivityRank.request { action = 2 });
            Ask(player, new Other_GetActivityRank.request { action = 4 });
            Ask(player, new Role_Vip.request());
            Ask(player, new WarOrder_ReceiveWarOrderDayWages.request { pcRid = rid });
            Ask(player, new WarOrder_ReceiveWarOrderLevelGift.request { pcRid = rid, levelID = 1 });
            Ask(player, new ReCharge_GetFirstReChargeReward.request());
            foreach (var code in Tables.GiftCode)
            {
                // Each code is tried by both requests that accept one, and the gains are booked
                // under their separate names.
                Ask(player, new Role_NomalHandle.request { type = 10, str = code.ID });
                Ask(player, new NewRole_RechargeCard.request { cdkeyStr = code.ID });
            }

            foreach (var npc in Tables.Npc.Where(npc => npc.visable))
                Talk(player, npc);
        }
    }

    /// <summary>To those who pay for an answer, and to the statue.</summary>
    private void Talk(Player player, Data.NpcDefine npc)
    {
        const int statue = 7113;
        // Others without topics have nothing to ask. The player is then put on the spot of the
        // character, with no walking.
        if (npc.ID != statue && npc.topicArg.Count == 0)
            return;
        (player.Role.map, player.Role.nowPos) = (npc.map, new() { x = npc.x, y = npc.y });
        if (_world.Rankings.StatueFor(player).FirstOrDefault() is { } honoured)
            Ask(player, new RechargeRankProtocl_MobaiRechargeNpc.request { trid = honoured.npcExtraId });
        // Tries every line with every topic: 2 lines and 3 topics make 6 pairs. Only a line whose
        // function has exactly this name, with a topic that has an answer row, leads to a request.
        foreach (var (line, topic) in npc.script.OrEmpty().SelectMany(line => npc.topicArg.Select(topic => (line, topic))))
        {
            if (Tables.GetNpcScriptByID(line)?.script?.func != "NpcAnwser" || Tables.GetAnswerByID((int)topic) is not { } row)
                continue;
            // The first entry is taken for the right answer, told by its picture if that number is
            // above 0 and by its text otherwise.
            var right = row.answerInfo[0];
            Ask(player, new Npc_NpcInteract.request
            {
                npcId = npc.ID,
                npcArg = new() { scriptId = line, answerId = topic, result = right.img > 0 ? right.img : (long)right.txt },
            });
        }
    }

    private void Ask(Player player, SprotoTypeBase request)
    {
        _holdings.Count(_before);
        _world.Receive(player, request, null);
        // The answers aren't needed, and would pile up over the years.
        player.Packets.Clear();
        // Only what has grown is booked, and a kind not there before counts from 0: stone coins
        // going from 100 to 150 add 50. What a request costs isn't taken off, so an exchange shows
        // the full worth of what came in. The name is that of the type around the request, such as
        // Role_Vip.
        foreach (var (kind, number) in _holdings.Count(_after))
        {
            // Whoever begins anew is given a first pet, which stays with its role.
            if (number > _before.GetValueOrDefault(kind) && kind != FirstPet)
                Gain(request.GetType().DeclaringType!.Name, _holdings.WorthOf(kind, number - _before.GetValueOrDefault(kind)));
        }
    }

    private void Gain(string source, double worth) => Gains[source] = Gains.GetValueOrDefault(source) + worth;
}
