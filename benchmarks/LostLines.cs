/*
 * Plays a tenth of Program.Times rounds with one CutOff, which holds a world, a real client and
 * two scripted mates. Each round gathers the team, starts a battle in a random situation, cuts the
 * client's line, brings him back and lets the battle end. What he owns before and after is then
 * held against the gains read in his chat, and the mates' waits against fixed limits. All time
 * passes in Step, which moves world, mates and client by the same 0.1 s. The world lives on from
 * round to round, so Gather has to undo what the last one left.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Client;
using Engine;
using Play;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>Players fight side by side, and one of them loses his line, at any moment and for any time. Nobody waits long for him, his role
/// goes on as he has told it, and when he is back he reads once what has come of it.</summary>
public sealed class LostLines : IBenchmark
{
    public IEnumerable<Figure> Measure()
    {
        var user = Directory.CreateTempSubdirectory("quorvane-bench").FullName;
        Device.UserFolder = user;
        TownStage.Ship();
        var tables = Common.m_Configs;
        var maps = tables.MapName.ToDictionary(map => (long)map.ID, map => Interruptions.Map(map.ID));
        // At least one round is played, even if Program.Times is below 10.
        var (faults, times) = (0, Math.Max(1, Program.Times / 10));
        var player = new CutOff(new() { DrawsWhenAsked = true },
            () => new(Program.Seed) { Tables = tables, MapFile = maps.GetValueOrDefault }, Program.Seed);
        for (var i = 0; i < times; i++)
        {
            foreach (var fault in player.Play())
            {
                faults++;
                Console.WriteLine($"  {i}. {player.Story}: {fault}");
            }
        }

        App.Quit();
        Client.Setup.Clear();
        Directory.Delete(user, recursive: true);
        yield return new($"{times} lost lines, what is wrong with them", faults, 0, "");
    }
}

/// <summary>One player with his client, whose line is cut, and two others, of whom only what they hear and send matters.</summary>
public sealed partial class CutOff
{
    /// <summary>
    /// After ServersPatience seconds of a silent line Step lets the player leave on the server. Of
    /// the times away only 100 s reaches that.
    /// </summary>
    private const long Me = 1, Town = 101, ServersPatience = 60;
    /// <summary>
    /// One wait above LongestTurn is a fault at once. Waits above LongestMoment are allowed once a
    /// round, or twice if the player returns in a new program.
    /// </summary>
    private const double Frame = 0.1, LongestTurn = 36, LongestMoment = 15;

    /// <summary>A moment after a login the server can't know yet whether its news has arrived, and a while later it should.</summary>
    private const double Unsure = 2, Sure = 12;

    private readonly Random _dice;
    private readonly World _world;
    private readonly List<Mate> _mates = [];
    private readonly List<string> _told = [], _faults = [];
    private double _cutAt, _thinksUntil;
    private bool _isCut;

    public CutOff(TestBackend window, Func<World> begin, int seed)
    {
        _dice = new(seed);
        _world = begin();
        // World and client read the same Clock, so deadlines on both sides run at the pace of
        // Step.
        _world.Now = () => Interrupter.Noon + (long)Clock.Now;
        // Only the battles that a round starts itself shall happen; a chance meeting would upset
        // the count of gains.
        _world.Wild.IsOn = false;
        _world.Accounts.Register("ann", "secret");
        _world.Accounts.Find("ann")!.Roles.Add(Me);
        _world.Players[Me].Role.imageId = 100000;
        _ = new LocalGame(window, _world, hasFonts: false);
        Rng.Seed(seed);
        LocalGame.Enter();
        Until(10, () => StateMachine.Instance.CurrentState is Gaming);
        foreach (var name in new[] { "bo", "cy" })
        {
            _world.Accounts.Register(name, name);
            var (_, rid) = _world.Accounts.CreateRole(_world.Accounts.Find(name)!, new() { name = name, imageId = 100005 });
            _mates.Add(new(_world.Players[rid]));
        }

        // Lines with a roleAttr come from somebody speaking. Only the others can tell of gains.
        EventManager.OnGetChatMsg.AddEventListener(line =>
        {
            if (line.roleAttr == null)
                _told.Add(LanguageUtil.InOwnScript(line.msg ?? ""));
        });
    }

    public string Story { get; private set; } = "";

    private Player Player => _world.Players[Me];
    /// <summary>
    /// Read anew at each use, since teams change in the middle of a round. Without a team the
    /// player leads himself.
    /// </summary>
    private Player Leader => Player.Team?[0] ?? Player;

    /// <summary>One lost line. Answers with what the players would say about it.</summary>
    public List<string> Play()
    {
        (string Name, Action Begin)[] situations =
        [
            ("wild pets", MeetPets), ("a cave", EnterCave), ("a boss", MeetBoss), ("alone", () => { _world.Teams.Leave(Player); MeetPets(); }),
            ("a pet to catch", Catch), ("a flight", Flee), ("a full bag", () => { Fill(); MeetPets(); }), ("a duel", Duel),
        ];
        double[] times = [2, 20, 50, 100];
        // The caller gets a copy of the list at the end, as this clears it again in the next
        // round.
        _faults.Clear();
        var (situation, away) = (situations[_dice.Next(situations.Length)], times[_dice.Next(times.Length)]);
        var (isSilent, isNew, isLeader) = (_dice.Next(2) == 0, _dice.Next(3) == 0, _dice.Next(2) == 0);
        // Between 2 and 22 s. A roll of 0.25 gives 2 + 2 * 10 * 0.25 = 7, so the line is lost
        // again after 7 s; a roll of 0.75 gives 17, which is not below Sure, and there is no
        // second cut.
        var again = Unsure + 2 * (Sure - Unsure) * _dice.NextDouble();
        Story = $"{situation.Name}, {(isLeader ? "leads" : "follows")}, {(isSilent ? "silent" : "cut")} for {away} s"
            + (isNew ? " and in another program" : "") + (again < Sure ? $", again after {again:0.0} s" : "");
        Gather(isLeader);
        situation.Begin();
        if (!Until(30, () => Player.Fight != null))
            return ["no battle begins"];
        // Lets the cut fall anywhere in the first 15 s: while commands are given, while a turn
        // plays, or even after a short battle.
        Pass(_dice.NextDouble() * 15);
        // The lines and the belongings must start from the same moment, or a gain would be counted
        // on one side only.
        _told.Clear();
        var before = Held();
        Cut(isSilent);
        Pass(away);
        ComeBack(isNew);
        if (again < Sure)
        {
            Pass(again);
            Cut(isSilent);
            Pass(times[0]);
            ComeBack(isNew);
        }

        // Waits for the battles of all players, not just his own, since a duel or a split team can
        // leave others fighting.
        if (!Until(900, () => Player.Fight == null && !_world.Players.Values.Any(player => player.Fight != null)))
            _faults.Add($"a battle never ends: {string.Join("; ", _world.Battles.Fights.Select(StateOf))}");
        // What is told at the very end of a battle still has to reach the chat before it is
        // counted.
        Pass(10);
        Compare(before);
        foreach (var mate in _mates)
        {
            // A program that has just begun may miss the first turn.
            if (mate.Waits.Exists(wait => wait > LongestTurn) || mate.Waits.Count(wait => wait > LongestMoment) > (isNew ? 2 : 1))
                _faults.Add($"{mate.Player.Role.name} waits for {string.Join(", ", mate.Waits.Select(wait => $"{wait:0}"))} s");
        }

        // The client's state and the lines read are only added to explain faults already found;
        // alone they are none.
        if (_faults.Count > 0 && StateMachine.Instance.CurrentState is not Gaming)
            _faults.Add($"is in {StateMachine.Instance.CurrentState?.GetType().Name}");
        if (_faults.Count > 0)
            _faults.Add("reads\n      " + string.Join("\n      ", _told.Select(line => Tags.Replace(line, ""))));
        return [.. _faults];
    }

    private static string StateOf(Fight fight) => $"after {fight.Lasted:0} s there are left "
        + string.Join(", ", fight.Fighters.Select(fighter => $"{fighter.Attr.hp} of {fighter.Attr.hpMax}"));

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Tags { get; }

    /// <summary>Each gain is told once, and as large as it is.</summary>
    private void Compare(Dictionary<string, long> before)
    {
        var (now, lines) = (Held(), _told.ConvertAll(line => Tags.Replace(line, "")));
        // The union also covers what was used up entirely and what is new; the missing side counts
        // as 0.
        foreach (var what in now.Keys.Union(before.Keys))
        {
            // With two of a thing before and five now, the lines must add up to 3. A gain told
            // twice gives 6 and is a fault, just like one not told.
            var (gained, read) = (now.GetValueOrDefault(what) - before.GetValueOrDefault(what), lines.Sum(line => Read(line, what)));
            if (gained != read)
                _faults.Add($"has {gained} {what} more, and reads of {read}");
        }
    }

    private static long Read(string line, string what)
    {
        static long NumberIn(Match match) => long.Parse(match.Groups[1].Value, CultureInfo.InvariantCulture);
        long Sum(string pattern) => Regex.Matches(line, pattern).Sum(NumberIn);
        var name = Regex.Escape(what);
        // Experience and money stand after their number: "獲得 120 點經驗" counts 120, "花費 50 石幣"
        // counts -50. The name must follow the number and one space, so "5 綁定鑽石" isn't also taken
        // for 鑽石.
        if (what is "點經驗" or "石幣" or "鑽石" or "綁定鑽石")
            return line.StartsWith("獲得", StringComparison.Ordinal) || line.Contains("得到", StringComparison.Ordinal)
                ? Sum($@"(\d+) {name}") : -Sum($@"(?:花費|掉了) (\d+) {name}");
        var isLess = line.Contains("少了", StringComparison.Ordinal) || line.Contains("離開了", StringComparison.Ordinal);
        // What stands after 用掉了 was used up and counts as less, even if the first half of the line
        // tells of a gain. Without that word parts[0] is the whole line, and no match lies behind
        // it.
        var parts = line.Split("用掉了");
        // Three characters are the prefix that Held puts before pet names. A line counts as one
        // pet at most, and only gains are read, never a loss.
        return what.StartsWith("寵物 ", StringComparison.Ordinal)
            ? line.Contains(what[3..], StringComparison.Ordinal) && Regex.IsMatch(line, "獲得寵物|得到|捉到了|進了寵物倉庫") ? 1 : 0
            : Regex.Matches(line, $@"{name}】? × (\d+)")
                .Sum(match => isLess || match.Index >= parts[0].Length ? -NumberIn(match) : NumberIn(match));
    }

    private Dictionary<string, long> Held()
    {
        // Things are grouped by name instead of id, because a name is all that a chat line gives.
        // Experience is reckoned from level 1 on, so that a new level in between doesn't look like
        // a loss.
        var role = Player.Role;
        var held = Player.Items.Values.GroupBy(item => DataManager.Instance.GetItemNameById(item.itemId))
            .ToDictionary(kind => kind.Key, kind => kind.Sum(item => item.overlay));
        // A caught pet may go straight to the depot, so both places count.
        foreach (var pet in Player.Pets.Values.Concat(Player.Depot.Pets.Values))
        {
            var name = $"寵物 {DataManager.Instance.GetPetNameById(pet.petId)}";
            held[name] = held.GetValueOrDefault(name) + 1;
        }

        (held["點經驗"], held["石幣"]) = (_world.Levels.Learned((1, 0), (role.level, role.exp)), role.stone);
        (held["鑽石"], held["綁定鑽石"]) = (role.denar, role.lockDenar);
        return held;
    }

    private void Gather(bool isLeader)
    {
        // A mate who is still online stays as he is; the others log in again.
        _mates.ForEach(mate => mate.Enter());
        // Whoever is still in a cave fights on there.
        Until(600, () => _world.Battles.Fights.Count == 0 && StateMachine.Instance.CurrentState is Gaming);
        foreach (var player in _mates.Select(mate => mate.Player).Prepend(Player))
        {
            _world.Teams.Leave(player);
            if (player.Role.level < 25)
                _world.Levels.Set(player, 25);
            // Keys and values are copied into lists first, since losing and taking change the
            // dictionaries.
            foreach (var pet in player.Pets.Keys.ToList())
                _world.Pets.Lose(player, pet);
            foreach (var item in player.Items.Values.ToList())
                _world.Bag.Take(player, item, item.overlay);
            // The fresh settings undo what Catch or Flee set in an earlier round, and isAuto 0
            // leaves the commands to Command and Strike.
            var strong = new RoleAttr
            {
                rid = player.Role.rid,
                hp = 9000,
                hpMax = 9000,
                mp = 900,
                mpMax = 900,
                physicalAttack = _dice.Next(100, 400),
                isAuto = 0,
                stone = 1000,
                battleSetting = new(),
                catchPetSetting = new(),
            };
            // The world's role and the client get the same values; without the message the client
            // would go on with its old ones.
            player.Role.Take(strong);
            player.Send(new Role_RoleInfo.request { roleAttr = strong });
            _world.Walking.Travel(player, Town, 15, 16);
        }

        Pass(3);
        List<Player> team = [.. _mates.Select(mate => mate.Player)];
        // The first in the list is the one whom Leader returns. If the player follows, he is
        // second of three.
        team.Insert(isLeader ? 0 : 1, Player);
        _world.Teams.Form(team);
        Pass(3);
    }

    private void MeetPets() => _world.Wild.Start(Leader, [.. _world.Tables.Monster.Take(3)]);
    private void MeetBoss() => _world.Battles.Challenge(Leader, _world.Tables.Npc[0]);

    private void EnterCave()
    {
        // Its prizes are there once a day.
        _world.Ledger.Forget(Leader, Dungeons.Prizes);
        var keeper = _world.Tables.MowangFuben[0].actionNpc;
        var place = _world.Tables.GetNpcByID(keeper.npcId)!;
        _world.Walking.Travel(Leader, place.map, place.x + 1, place.y + 1);
        // Goes in as a request, just as if the leader had spoken to the keeper beside whom he now
        // stands.
        _world.Receive(Leader, new Npc_NpcInteract.request { npcId = keeper.npcId, npcArg = new() { scriptId = keeper.npcScId } }, null);
    }

    /// <summary>Everybody for himself, or a team of its own against one.</summary>
    private void Duel()
    {
        if (_dice.Next(2) == 0)
            _world.Teams.Leave(Player);
        // The rival must be out of the team before the duel. Leader is read only after that, so it
        // names whoever leads what is left.
        var rival = _mates[0].Player;
        _world.Teams.Leave(rival);
        // Whoever strikes weakly needs a quarter of an hour otherwise.
        foreach (var player in _mates.Select(mate => mate.Player).Prepend(Player))
            player.Role.hp = player.Role.hpMax = 2000;
        _world.Battles.StartDuel(Leader, rival);
    }

    private void Catch()
    {
        var prey = _world.Tables.Monster[0];
        // The prey is the first monster, which is among the three that MeetPets starts with.
        Player.Role.catchPetSetting = new() { catchPetSettingFlg = true, petId = prey.ID, autoSaveDepot = _dice.Next(2) == 0 };
        MeetPets();
    }

    private void Flee()
    {
        Player.Role.battleSetting = new() { isAutoEscape = true };
        MeetPets();
    }

    private void Fill()
    {
        // Things with an overlay of 1 don't stack, so each takes a place of its own until none is
        // free. They are in the bag before Held is first called and don't count as gains.
        foreach (var row in _world.Tables.Item.Where(row => row.overlay == 1))
        {
            if (Player.Belongings.FreePlaces == 0)
                break;
            _world.Bag.Give(Player, row.ID, 1);
        }

        Pass(1);
    }

    private void Cut(bool isSilent)
    {
        (_isCut, _cutAt) = (true, Clock.Now);
        // Only waits after the latest cut count. When the line is lost twice, those of the first
        // time are forgotten.
        _mates.ForEach(mate => mate.Waits.Clear());
        // A silent loss isn't told to the server, which goes on as if he were there until
        // ServersPatience is over.
        if (!isSilent)
            Player.Leave();
    }

    private void ComeBack(bool isNew)
    {
        var driver = Common.m_ThreadPoolMgr.GetGameSocketDriver(Me);
        // Now the client notices the loss. The line stays cut for one more second, so it can't get
        // through at once.
        driver.ConnectException();
        Pass(1);
        if (isNew)
        {
            // Plays the new program: the client goes back to its login, and the role selection is
            // closed because LocalGame enters with the role itself.
            StateMachine.Instance.ChangeState<NewLoginOut>(new LoginOutParam(isLoginOutAll: false));
            Until(10, () => GameUIManager.Instance.IsHasUI<UISelectRoleScreen>());
            GameUIManager.Instance.CloseUI<UISelectRoleScreen>();
        }

        // Must come before the line is open again, or packets sent into the lost line would arrive
        // after all.
        Player.Packets.Clear();
        _isCut = false;
        if (isNew)
        {
            LocalGame.Enter(Me);
            return;
        }

        // The same program goes on: it starts a fresh session on its old driver and enters again
        // with its role.
        driver.Init(resetSession: true);
        LocalGame.Connect(Me);
        AccountNetManager.Reenter(Me);
    }

    /// <summary>
    /// The condition never holds, so the whole time passes.
    /// </summary>
    private void Pass(double seconds) => Until(seconds, () => false);

    private bool Until(double seconds, Func<bool> done)
    {
        // The condition is asked before the first step, so nothing moves if it already holds. The
        // limit is only looked at between steps and may be overshot by up to one Frame.
        for (var limit = Clock.Now + seconds; !done(); Step())
        {
            if (Clock.Now >= limit)
                return false;
        }

        return true;
    }

    private void Step()
    {
        _world.Pass(Frame);
        _mates.ForEach(mate => mate.Pass());
        if (_isCut)
        {
            // Emptied in each step in both directions, so nothing that either side sends during
            // the cut is kept for later.
            Common.m_ThreadPoolMgr.GetGameSocketDriver(Me).m_SendList.Clear();
            Player.Packets.Clear();
            if (Player.Online && Clock.Now > _cutAt + ServersPatience)
                Player.Leave();
        }
        else
        {
            LocalGame.Carry(_world);
            Command();
        }

        App.Step(Frame);
    }

    /// <summary>By hand, after a moment's thought.</summary>
    private void Command()
    {
        if (Player.Fight is not { IsPlaying: false } fight || StateMachine.Instance.CurrentState is not Battle
            || !fight.Fighters.Any(f => f.Player == Player && f is { IsCharacter: true, Order: null }))
        {
            // Pushed on as long as no command is due, so the two seconds begin when the world
            // first waits for his order and the client shows the battle.
            _thinksUntil = Clock.Now + 2;
            return;
        }

        if (Clock.Now < _thinksUntil)
            return;
        // Goes straight to the world, past the client. The pet's command is sent even if he has no
        // pet.
        foreach (var kind in new[] { RoleType.ROLE, RoleType.PET })
            _world.Receive(Player, Strike(kind), null);
    }

    private static Battle_BattleRoleCmd.request Strike(RoleType kind) => new()
    {
        roleType = (long)kind,
        cmdType = (long)BattleCmd.ATTACK,
        cmdTarget = Battles.AnyTarget,
    };

    /// <summary>Looks at each turn, thinks for a moment, and says what his role does.</summary>
    private sealed class Mate(Player player)
    {
        private readonly RpcEnd _line = new();
        /// <summary>
        /// Moments on Clock; for commands, reports and waits 0 means that nothing is due.
        /// </summary>
        private double _commandsAt, _reportsAt, _beatsAt, _waitsSince;

        public Player Player => player;
        public List<double> Waits { get; } = [];

        public void Enter()
        {
            if (player is { Online: true, Wire: not null })
                return;
            // The wire must hang before the login, or the first messages after it would go
            // unheard.
            player.Wire = (packet, _) => Hear(packet);
            Ask(new Role_RoleLogin.request { loginRid = player.Role.rid });
        }

        public void Pass()
        {
            // A heartbeat every five seconds, also while he fights.
            if (Clock.Now >= _beatsAt)
            {
                _beatsAt = Clock.Now + 5;
                Ask(new System_Heart.request { clientTime = (long)(Clock.Now * 1000) });
            }

            // A mate waits from the moment he has done his part, by a command here or a report
            // below, until the next battle message.
            if (_commandsAt > 0 && Clock.Now >= _commandsAt)
            {
                (_commandsAt, _waitsSince) = (0, Clock.Now);
                Ask(Strike(RoleType.ROLE));
            }

            if (_reportsAt > 0 && Clock.Now >= _reportsAt)
            {
                (_reportsAt, _waitsSince) = (0, Clock.Now);
                Ask(new Battle_BattlePlayOver.request());
            }
        }

        private void Ask(SprotoTypeBase request) => player.World.Receive(player, request, null);

        private void Hear(byte[]? packet)
        {
            if (packet == null)
                return;
            foreach (var entry in ((GateMessage.request)_line.Decode(packet).Message!).content!)
            {
                switch (_line.Decode(entry.networkMessage).Message)
                {
                    case Battle_BattleCmdBegin.request begin:
                        GoOn();
                        // If he can't give a command, an earlier one still planned is dropped.
                        _commandsAt = begin.canRoleSend ? Clock.Now + 2 : 0;
                        break;
                    case Battle_BattleCmdSeq.request turn:
                        GoOn();
                        // Two seconds of watching for each entry of the turn: six entries are
                        // reported as played after 12 s.
                        _reportsAt = Clock.Now + 2 * turn.battleSeq!.Count;
                        break;
                    case Battle_BattleEnd.request:
                        GoOn();
                        (_commandsAt, _reportsAt) = (0, 0);
                        break;
                }
            }
        }

        private void GoOn()
        {
            // A command sent at 100 and a turn heard at 112 make a wait of 12. Messages that come
            // while he owes something himself add none.
            if (_waitsSince > 0)
                Waits.Add(Clock.Now - _waitsSince);
            _waitsSince = 0;
        }
    }
}
