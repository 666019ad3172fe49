namespace Server;

/// <summary>Wild pets that a role meets on its way, or looks for.</summary>
public sealed class Wild(World world) : Topic(world)
{
    internal const int FirstPlace = 25;
    private const int MostAtOnce = 10;

    /// <summary>In seconds. Nobody keeps a role from fighting for longer by asking it again and again, or by leaving a trade open beside
    /// it.</summary>
    private const double LongestWait = 180;

    /// <summary>Up to the first level nobody is harder to beat than elsewhere, from the second on all are as hard as their land makes
    /// them: the first fights are kind to newcomers.</summary>
    private const int Harmless = 2, Grown = 5;

    /// <summary>Whether walking in the wild leads to battles.</summary>
    public bool IsOn = true;

    [Rule(Needs.Peace | Needs.OwnWay)]
    internal IEnumerable<SprotoTypeBase> SeekFights(Player player, Role_LoopBattle.request q)
    {
        // Whoever asks in a camp means those who live around it.
        var role = player.Role;
        if (AreaAt(player) == null && NearestTo(role.map, (role.nowPos.x, role.nowPos.y), role.level) is { } home)
            World.Walking.Travel(player, role.map, home.X, home.Y);
        var isWild = AreaAt(player) != null;
        foreach (var message in Seeking(player, isWild))
            yield return message;
        if (isWild)
            Attend(player);
        else
            yield return TellWhereToSeek(player);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> RestFromFights(Player player, Role_UnLoopBattle.request q) => Seeking(player, false);

    internal static SprotoTypeBase[] Seeking(Player player, bool isOn)
    {
        player.Role.autoEncountFlag = isOn;
        return [player.Changed(new() { autoEncountFlag = isOn }),
            new Role_LoopBattleFlg.request { isLoop = isOn }];
    }

    /// <summary>What comes to a role by itself while it stands on its map. Its player is busy while he looks at something that a fight
    /// would take away.</summary>
    internal void Attend(Player player, bool isBusy = false)
    {
        if (MustWait(player, isBusy) || !IsFree(player) || player.IsFollowing)
            return;
        // Whoever leaves his role in the wild leaves it there to fight.
        var area = AreaAt(player);
        var seeks = player.Role.autoEncountFlag || player.IsAlone && area != null;
        if (seeks && area == null && !player.Walk.IsUnderWay)
            Array.ForEach([.. Seeking(player, false), TellWhereToSeek(player)], message => player.Send(message));
        else if (seeks && area != null && Pick(area, player) is { Count: > 0 } pets)
            Start(player, pets);
        else if (!player.IsAlone && PetCare.IsAuraDue(player))
            World.PetCare.OfferAura(player);
    }

    /// <summary>A fight would break off what the role, or one that fights beside it, is trading, and close what it is about to answer.
    /// It also waits until a role that was taken in hand does by itself again what it did before.</summary>
    private bool MustWait(Player player, bool isBusy = false)
    {
        List<Player> all = [player, .. World.Battles.ThoseBeside(player)];
        isBusy &= player.Fight == null;
        isBusy |= all.Exists(one => one.Trade != null || World.News.IsAsked(one));
        player.WaitsSince = isBusy ? player.WaitsSince ?? World.Age : null;
        return player.Trade != null || World.Age < player.WaitsSince + LongestWait
            || all.Exists(one => one.Hears && (World.Age < one.RestsUntil || one.Habits != null));
    }

    private SprotoTypeBase TellWhereToSeek(Player player) => Tables.Encount.Exists(area => area.mapId == player.Role.map)
        ? Tell(TextId.WildPetsAreNear) : Tell(TextId.NoWildPetsHere, World.Walking.NameOf(Tables.LandFor(player.Role.level)));

    /// <summary>The cell on which one comes to wild pets of a map on foot, first of all to those that a role of such a level is up to.
    /// </summary>
    internal (long X, long Y)? NearestTo(long map, (long X, long Y) from, long level)
    {
        long LevelAt(EncountDefine area) => Math.Max(level, Tables.PlaceOf(area).levelMin);
        var least = Tables.Encount.Where(area => area.mapId == map).Select(LevelAt).DefaultIfEmpty().Min();
        return (World.GroundOf(map)?.Around(from.X, from.Y) ?? []).Cast<(long X, long Y)?>()
            .FirstOrDefault(cell => AreaAt(map, cell!.Value.X, cell.Value.Y) is { } area && LevelAt(area) == least);
    }

    private EncountDefine? AreaAt(Player player) => player.Role.nowPos is { } at ? AreaAt(player.Role.map, at.x, at.y) : null;
    private EncountDefine? AreaAt(long map, long x, long y) => Tables.AreaAt(map, x, y);

    /// <summary>Each step raises the chance, until somebody jumps out of the grass.</summary>
    internal bool Meets(Player player, (long X, long Y) cell)
    {
        if (!IsOn || World.Walking.WayAt(player.Role.map, cell.X, cell.Y) != null
            || AreaAt(player.Role.map, cell.X, cell.Y) is not { } area || MustWait(player))
            return false;
        var calm = player.Buffs.Sum(buff => buff.noWalkEnemyRate);
        if (Dice.Next(100) >= Math.Min(area.rateMin + player.QuietSteps++, area.rateMax) * (100 - calm) / 100
            || Pick(area, player) is not { Count: > 0 } pets)
            return false;
        player.QuietSteps = 0;
        Start(player, pets);
        return true;
    }

    /// <summary>Puts a role and its pet against wild pets of about its level.</summary>
    public void Start(Player player, List<MonsterDefine> pets)
    {
        var fight = World.Battles.Gather(player, Fight.Wild);
        var place = Tables.PlaceOf(AreaAt(player));
        foreach (var (i, pet) in pets.Index())
        {
            var wild = Fighter.Of(pet, World.Tasks.WaitedLevel(player, pet.ID) ?? LevelFor(player), FirstPlace + i - (i < 5 ? 0 : 10));
            var percent = Math.Clamp(wild.Attr.level - Harmless, 0, Grown - Harmless) * 100 / (Grown - Harmless);
            wild.Attack += wild.Attack * place.fierce * percent / 10_000;
            wild.Attr.hp = wild.Attr.hpMax += wild.Attr.hpMax * place.tough * percent / 10_000;
            fight.Add(wild);
        }

        World.Battles.Begin(fight);
    }

    /// <summary>About that of the role, as far as pets of such a level live there.</summary>
    private long LevelFor(Player player)
    {
        var level = Math.Max(1, player.Role.level + Dice.Next(-2, 2));
        return Tables.PlaceOf(AreaAt(player)) is { levelMax: > 0 } place ? Math.Clamp(level, place.levelMin, place.levelMax) : level;
    }

    internal long YoungestAt(Player player) => Math.Max(1, Tables.PlaceOf(AreaAt(player)).levelMin);

    /// <summary>One of the things that lie about where the role stands; 0 where there are none.</summary>
    internal long FindAt(Player player) =>
        Tables.PlaceOf(AreaAt(player)).finds is { Count: > 0 } finds ? finds[Dice.Next(finds.Count)] : 0;

    /// <summary>Beginners meet fewer at once, and one at a time as long as they have no pet; whoever brings other players, or is much too
    /// young for the place, meets more. Companions only help: a fight with them lasts no longer.</summary>
    private List<MonsterDefine> Pick(EncountDefine area, Player player)
    {
        var alone = Battles.PetOf(player) != null ? 3 : 1;
        var (level, youngest) = (player.Role.level, Tables.PlaceOf(area).levelMin);
        var most = Math.Min(area.countMax, alone + (int)Math.Max(level, youngest) / 8) + World.Battles.ThoseBeside(player).Count()
            + (int)Math.Max(0, youngest - level) / 11;
        return Pick(area, player, Dice.Next(1 + most / 4, Math.Clamp(most, 1, MostAtOnce) + 1));
    }

    /// <summary>Some of those who live where the player stands.</summary>
    internal List<MonsterDefine> Pick(Player player, int number) => AreaAt(player) is { } area ? Pick(area, player, number) : [];

    private List<MonsterDefine> Pick(EncountDefine area, Player player, int number)
    {
        var isLucky = player.HasLuck(LuckType.RarePets);
        if (Tables.GetGroupByID(Draw(area.Groups.Select(group => (group.Group, (double)group.Weight)), isLucky)) is not { } group)
            return [];
        MonsterDefine? Meet() => World.Tasks.Wanted(player, area) ?? Tables.GetMonsterByID(Draw(group.Pets, isLucky));
        return [.. Enumerable.Range(0, number).Select(_ => Meet()).OfType<MonsterDefine>()];
    }

    /// <summary>One of several things, each with its weight behind it. Luck brings the rare closer to the common.</summary>
    private long Draw(IEnumerable<(long Id, double Weight)> weighted, bool isLucky)
    {
        var all = weighted.Select(thing => (thing.Id, Weight: isLucky ? Math.Sqrt(thing.Weight) : thing.Weight)).ToList();
        var at = Dice.NextDouble() * all.Sum(thing => thing.Weight);
        return all.Find(thing => (at -= thing.Weight) < 0).Id;
    }

    /// <summary>A pet that somebody may ask of a role: from a land that it is up to, and no older than they come there.</summary>
    internal (long Kind, long Level)? Wish(long level)
    {
        var homes = Tables.Homes.Where(home => Tables.PlaceOf(home.Area).levelMin <= level)
            .DistinctBy(home => home.Kind).ToList();
        if (homes.Count == 0)
            return null;
        var (kind, area) = homes[Dice.Next(homes.Count)];
        return (kind, Math.Clamp(level / 2, 1, Math.Max(1, Tables.PlaceOf(area).levelMax)));
    }
}

public sealed partial class Player
{
    /// <summary>By the world's age: since when wild pets have let the role alone without a break.</summary>
    internal double? WaitsSince;
}
