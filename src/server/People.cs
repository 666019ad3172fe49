namespace Server;

/// <summary>Those whom a client sees besides other players: people of the sample
/// world, and travellers who walk about on their own.</summary>
internal sealed class People(World world) : Topic(world)
{
    private const int OnEachMap = 9;
    private const int StepsApart = 3;
    internal const long FirstTraveller = 900_000_000, PerMap = 100;

    private static readonly List<FolkDefine> _nobody = [new() { imageId = 100000 }];

    private List<FolkDefine> _all = [];

    /// <summary>Who they are. The rules count on at least one.</summary>
    internal List<FolkDefine> All
    {
        get
        {
            if (_all.Count == 0)
                _all = Tables.Folk.FindAll(someone => !someone.isMerchant);
            return _all.Count > 0 ? _all : _nobody;
        }
    }

    /// <summary>What people are called who aren't known all over the world: any first part with any last one.</summary>
    internal IEnumerable<string> Names => Enumerable.Range(0, NameParts * NameParts).Select(number => NameOf(number));

    private int NameParts => Tables.FolkName.Count;

    /// <summary>Each number below the square of the parts has a name of its own.</summary>
    internal string NameOf(long number)
    {
        if (Tables.FolkName is not { Count: > 0 and var count } names)
            return "";
        var (column, row) = ((int)(number % count), (int)(number / count));
        var (first, last) = (names[(column + row) % count], names[(column + row * 2) % count]);
        return BothScripts.Join(first.firstTn + last.lastTn, first.firstCn + last.lastCn);
    }

    /// <summary>Whose line it is, of those who are known all over the world. Where the table names nobody, it is the first one's.</summary>
    internal RoleAttr? Known(long folk) =>
        World.Friends.CardsOf(FirstTraveller + Math.Max(0, All.FindIndex(someone => someone.ID == folk))).FirstOrDefault();

    /// <summary>By a number that may be any.</summary>
    internal FolkDefine Face(long number) => All[(int)(number % All.Count)];

    internal readonly List<Traveller> Travellers = [];

    internal sealed class Traveller(World world, RoleAttr role)
    {
        /// <summary>As a member of somebody's team.</summary>
        public readonly Player Self = new(world, role) { IsScripted = true };
        public readonly RoleAttr Role = role;
        public Walker Walk => Self.Walk;
        public readonly long Home = role.map;
        public double Rest;
    }

    /// <summary>Everybody is the same person again each time the world begins.</summary>
    internal Traveller? TravellerOf(long rid)
    {
        if (LookOf(rid) == null)
            return null;
        if ((World.Families.Kin(rid) ?? (rid < FirstTraveller + PerMap ? World.Friends.CardsOf(rid).First() : null)) is not { } homeless)
            Populate((rid - FirstTraveller) / PerMap);
        else if (Met(rid) == null)
            Travellers.Add(new(World, homeless));
        return Met(rid);
    }

    /// <summary>Only if he is in the world already.</summary>
    internal Traveller? Met(long rid) => Travellers.Find(t => t.Role.rid == rid);

    /// <summary>What a traveller or somebody of a family is like, also before anybody has seen him; none for anybody else. Those who are
    /// known all over the world live on no map.</summary>
    internal (string Name, int Image, long Trans, long Level, long Head)? LookOf(long rid)
    {
        if (World.Families.Kin(rid) is { } kin)
            return (kin.name, (int)kin.imageId, kin.trans, kin.level, kin.headId);
        var (map, i) = Math.DivRem(rid - FirstTraveller, PerMap);
        if (rid < FirstTraveller || rid >= Market.FirstMerchant || i >= (map == 0 ? All.Count : OnEachMap))
            return null;
        var (face, place) = (Face(i + map), Tables.MapName.FindIndex(row => row.ID == map));
        return (map == 0 ? face.Name : NameOf(Families.Kinsfolk + OnEachMap * place + i), face.imageId, 0, 10 + 7 * i,
            Characters.HeadOf(face.imageId));
    }

    /// <summary>Everybody on the map of a player.</summary>
    internal Role_RoleInfoList.request Around(Player player)
    {
        var map = player.Role.map;
        Populate(map);
        return new()
        {
            roleAttr =
            [
                .. player.Near().Select(p => p.Card()),
                .. Tables.Npc.Where(npc => npc.map == map && npc.visable).Select(Person),
                .. World.Treasures.KeepersFor(player),
                .. World.Rankings.StatueFor(player),
                .. World.Strays.All.Where(s => s.map == map),
                .. Travellers.Where(t => t.Role.map == map).Select(t => t.Role),
            ],
        };
    }

    internal static RoleAttr Person(NpcDefine npc) => new()
    {
        rid = npc.ID,
        roleType = (long)RoleType.NPC,
        map = npc.map,
        nowPos = World.Cell(npc.x, npc.y),
        targetPos = World.Cell(npc.x, npc.y),
        dir = npc.dir,
        action = (long)ActionEnum.STAND,
        imageId = npc.imageId,
        ridePetImage = npc.ridePetImage,
    };

    /// <summary>Travellers come to a map as soon as somebody can see them. Nobody strolls about in a cave.</summary>
    internal void Populate(long map)
    {
        if (Tables.IsCave(map) || World.GroundOf(map) is not { } ground || Travellers.Exists(t => t.Home == map))
            return;
        for (var i = 0; i < OnEachMap; i++)
        {
            var rid = FirstTraveller + PerMap * map + i;
            var look = LookOf(rid)!.Value;
            var at = Somewhere(ground, cell => HasRoom(map, cell));
            var role = new RoleAttr
            {
                rid = rid,
                uid = rid,
                roleType = (long)RoleType.ROLE,
                name = look.Name,
                level = look.Level,
                map = map,
                nowPos = World.Cell(at.X, at.Y),
                targetPos = World.Cell(at.X, at.Y),
                action = (long)ActionEnum.STAND,
                dir = i % 8,
                imageId = look.Image,
                headId = look.Head,
            }.Welcoming();
            Dress(role, i);
            Travellers.Add(new(World, role) { Rest = Dice.NextDouble() * 6 });
        }
    }

    /// <summary>Each shows another of the looks that players can win.</summary>
    private void Dress(RoleAttr role, int number)
    {
        long Of<T>(List<T>? rows, Func<T, long> id) => rows is { Count: > 0 } ? id(rows[number / 3 % rows.Count]) : 0;
        switch (number % 6)
        {
            case 1: role.useWingId = Of(Tables.Wing, w => w.ID); break;
            case 2: role.ridePetImage = Of(Tables.Ride, r => r.ID); break;
            case 3: role.useAruaId = Of(Tables.Arua, a => a.ID); break;
            case 4: role.useTileId = Of(Tables.Tile, t => t.ID); break;
            case 5: role.useTrailId = Of(Tables.Trail, t => t.ID); break;
        }
    }

    internal override void Pass(double seconds)
    {
        foreach (Traveller someone in Travellers.Where(t => t.Self.Team == null))
        {
            World.Dungeons.SeeOut(someone.Self);
            if (someone.Walk.IsUnderWay)
            {
                foreach (var _ in someone.Walk.Pass(seconds))
                {
                }

                continue;
            }

            someone.Rest -= seconds;
            if (someone.Rest > 0 || World.GroundOf(someone.Role.map) is not { } ground)
                continue;
            someone.Rest = 2 + Dice.NextDouble() * 8;
            var from = someone.Walk.At;
            var to = (X: from.X + Dice.Next(-9, 10), Y: from.Y + Dice.Next(-9, 10));
            if (!ground.IsOpen(to.X, to.Y) || !HasRoom(someone.Role.map, to, someone)
                || ground.Way(from, to, farthest: 12) is not { Count: > 0 } way)
                continue;
            someone.Walk.Set(way);
            var change =
                new Role_RoleInfoList.request { roleAttr = [new() { rid = someone.Role.rid, targetPos = someone.Role.targetPos }] };
            Player.Send(Players.Values.Where(p => p.Role.map == someone.Role.map), change);
        }
    }

    /// <summary>Whether names stay readable if a traveller stops here: nobody stands near, and no new role appears there.</summary>
    private bool HasRoom(long map, (long X, long Y) cell, Traveller? except = null)
    {
        bool IsFar(long x, long y) => Math.Max(Math.Abs(x - cell.X), Math.Abs(y - cell.Y)) >= StepsApart;
        return (map != World.StartMap || IsFar(World.StartX, World.StartY))
            && Tables.Npc.Where(npc => npc.map == map && npc.visable).All(npc => IsFar(npc.x, npc.y))
            && Players.Values.Where(p => p.Online).Select(p => p.Role).Concat(Travellers.Where(t => t != except).Select(t => t.Role))
                .Where(role => role.map == map).All(role => IsFar(role.targetPos.x, role.targetPos.y));
    }

    internal (long X, long Y) Somewhere(Ground ground, Func<(long X, long Y), bool>? suits = null)
    {
        for (var i = 0; i < 1000; i++)
        {
            var cell = (X: (long)Dice.Next(ground.Width), Y: (long)Dice.Next(ground.Height));
            if (ground.IsOpen(cell.X, cell.Y) && suits?.Invoke(cell) != false && !ground.IsNook(cell.X, cell.Y))
                return cell;
        }

        return (ground.Width / 2, ground.Height / 2);
    }

    /// <summary>A player who is in the game, or one of the sample world's travellers.</summary>
    internal Player? Someone(long rid) => Players.TryGetValue(rid, out var player) ? player.Online ? player : null : TravellerOf(rid)?.Self;
}
