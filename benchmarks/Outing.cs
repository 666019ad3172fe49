using Data;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>
/// Four players go out together, while their leaders hand over, sleep, lose the line and come back, and the server begins anew.
/// After each step everybody who is there must know where he is, what comes next, and why something has ended.
/// </summary>
internal abstract class Outing
{
    protected const int Company = 4;

    /// <summary>Longer than a team waits for a lost line, and a fight lasts for the strong.</summary>
    private const int LongestPause = 60;

    private readonly Random _dice;
    private readonly Func<World> _begin;
    private readonly List<string> _faults = [];
    private long _now = new DateTimeOffset(2026, 12, 24, 12, 0, 0, TimeSpan.FromHours(8)).ToUnixTimeSeconds();
    private string _step = "begins";

    protected Outing(Func<World> begin, int seed)
    {
        (_begin, _dice) = (begin, new(seed));
        World = Begin();
        for (var i = 1; i <= Company; i++)
        {
            var name = $"guest{i}";
            World.Accounts.Register(name, name);
            var (_, rid) = World.Accounts.CreateRole(World.Accounts.Find(name)!, new() { name = $"客{i}", imageId = 100000 });
            World.Players[rid].Role.level = 60;
            Guests.Add(new(World.Players[rid]));
        }

        Guests.ForEach(guest => guest.Enter());
        Pass(10);
    }

    protected World World { get; private set; }
    protected List<Guest> Guests { get; } = [];
    protected Configs Tables => World.Tables;

    /// <summary>Whether the server has it that this one takes part.</summary>
    protected abstract bool TakesPart(Guest guest);

    /// <summary>What tells why it is over for somebody.</summary>
    protected abstract TextId[] Reasons { get; }

    /// <summary>What he can't know, though he takes part.</summary>
    protected abstract string? WhatIsMissing(Guest guest);

    protected abstract void Start();
    protected abstract bool IsOver { get; }

    /// <summary>From the beginning to the prize. Answers with what somebody wasn't told.</summary>
    public List<string> Play()
    {
        (string Name, Action<Guest> Do)[] steps =
        [
            ("waits", _ => { }), ("hands over", HandOver), ("sleeps", guest => guest.Ask(new NewRole_RoleAfk.request())),
            ("loses the line", guest => guest.Player.Leave()), ("leaves the team", guest => guest.Ask(new Team_TeamLeave.request())),
            ("comes back", ComeBack), ("comes back", ComeBack), ("finds a new server", _ => Restart()),
        ];
        Start();
        Check();
        for (var i = 0; i < 60 && !IsOver; i++)
        {
            var (guest, step) = (Guests[_dice.Next(Company)], steps[i % 3 == 0 ? _dice.Next(steps.Length) : 0]);
            _step = $"{guest.Name} {step.Name}";
            step.Do(guest);
            Pass(_dice.Next(1, LongestPause / 2));
            Check();
        }

        _step = "the end";
        Guests.ForEach(ComeBack);
        Pass(10);
        for (var i = 0; i < 10 && !IsOver; i++)
            Pass(LongestPause);
        Check();
        if (!IsOver)
            _faults.Add("never ends");
        return _faults;
    }

    private void HandOver(Guest guest)
    {
        if (guest.Player.Team is { Count: > 1 } team && team[0] == guest.Player)
            guest.Ask(new Team_TransferLeader.request { newLeaderRid = team[1].Role.rid });
    }

    private static void ComeBack(Guest guest)
    {
        if (guest.Player is { Online: false } or { Role.isAfk: true })
            guest.Enter();
    }

    private World Begin()
    {
        var world = _begin();
        world.Now = () => _now;
        world.Wild.IsOn = false;
        return world;
    }

    private void Restart()
    {
        var kept = World.Write();
        World = Begin();
        World.Read(kept);
        Guests.ForEach(guest => guest.Player = World.Players[guest.Player.Role.rid]);
        Guests.FindAll(_ => _dice.Next(4) > 0).ForEach(guest => guest.Enter());
    }

    protected void Pass(int seconds)
    {
        for (; seconds > 0; seconds--)
        {
            _now++;
            foreach (var guest in Guests)
            {
                // Strong enough for whatever comes, and nobody looks at the battles.
                var role = guest.Player.Role;
                (role.fastBattleFlg, role.isAuto) = (true, 1);
                (role.hp, role.hpMax) = (90_000, 90_000);
                role.physicalAttack = 9000;
            }

            World.Pass(1);
        }
    }

    private void Check()
    {
        foreach (var guest in Guests)
        {
            var (did, does) = (guest.TookPart, TakesPart(guest));
            if (guest.Player is not { Online: true, Role.isAfk: false })
                continue;                                                  // he hears it when he is back
            guest.TookPart = does;
            var fault = guest.Map != guest.Player.Role.map ? "doesn't know where he is"
                : did && !does && !guest.HasWon && !Reasons.Any(guest.HasHeard) ? "isn't told why it is over"
                : does && Topic.IsFree(guest.Player) ? WhatIsMissing(guest) : null;
            if (fault != null)
                _faults.Add($"{_step}: {guest.Name} {fault}");
            guest.Forget();
        }
    }

    /// <summary>One of the players, with what his client was told.</summary>
    internal sealed class Guest(Player player)
    {
        private readonly HashSet<TextId> _texts = [];
        private readonly RpcEnd _line = new();
        private long _asked;

        public Player Player = player;
        public bool TookPart;

        /// <summary>The window of a cave's prizes has opened.</summary>
        public bool HasWon { get; private set; }

        public string Name => Player.Role.name;
        public long Map { get; private set; }
        public Dictionary<long, RoleAttr.mapTimeLimitInfo>? Times { get; private set; }
        public NewManor_SendManorFightStatus.request? War { get; private set; }

        /// <summary>When the client will have counted down.</summary>
        public long WarEnds { get; private set; }

        public void Enter()
        {
            Player.Leave();
            Player.Wire = (packet, _) => Hear(packet);
            Ask(new Role_RoleLogin.request { loginRid = Player.Role.rid });
            Ask(new NewManor_GetManorFightStatus.request());
        }

        public void Ask(SprotoTypeBase request)
        {
            _line.Encode(request, ++_asked);
            Player.World.Receive(Player, request, _asked);
        }

        /// <summary>At once, or by a letter that he finds when he is back.</summary>
        public bool HasHeard(TextId text) =>
            _texts.Contains(text) || Player.Mails.Exists(mail => mail.systemMsgInfo?.languageId == (long)text);

        public void Forget() => _texts.Clear();

        private void Hear(byte[]? packet)
        {
            if (packet == null)
                return;
            foreach (var entry in ((GateMessage.request)_line.Decode(packet).Message!).content!)
            {
                switch (_line.Decode(entry.networkMessage).Message)
                {
                    case Other_SystemTip.request tip:
                        _texts.Add((TextId)tip.lanID);
                        break;
                    case Dungeo_FinishDungeo.request:
                        HasWon = true;
                        break;
                    case NewManor_SendManorFightStatus.request war:
                        (War, WarEnds) = (war, Player.World.Now() + war.leftTime);
                        break;
                    case Role_RoleInfo.request { roleAttr: { } role } when role.rid == Player.Role.rid:
                        Map = role.HasMap ? role.map : Map;
                        Times = role.HasMapTimeLimited ? role.mapTimeLimited : Times;
                        break;
                }
            }
        }
    }
}
