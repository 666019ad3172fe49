using Data;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>
/// A role that plays by plain rules in the world's own time: whatever task it understands, gear and food as it can pay for them,
/// and otherwise the best fights that it can win.
/// </summary>
internal sealed partial class Traveller
{
    private const int Store = 300000, Bed = 300002;
    private const long Net = 2031;

    // As long as a client takes to show it, and as a player needs to get about.
    private const double Command = 1.5, Step = 2.2, BetweenFights = 5, Stroll = 20, Journey = 60;

    public readonly World World;
    public readonly Player Me;
    private readonly HashSet<string> _known = [];
    private readonly Dictionary<int, long> _tooHard = [];
    private long _purse;

    /// <summary>What helps against masters, as people tell before the fight, or after it.</summary>
    private bool _knowsBetter = true;

    public Traveller(Configs tables, Func<long, byte[]?> maps)
    {
        World = new(Program.Seed) { Tables = tables, MapFile = maps, Wild = { IsOn = false } };
        World.Now = () => Interrupter.Noon + (long)Clock;                  // at another hour the town has other plans for him
        Me = World.Create(new() { name = "旅人", imageId = 100000, headId = 1 });
        const long attack = (long)BattleCmd.ATTACK, asRecommended = 2;
        Me.Role.isAuto = 1;
        Me.Role.autoCmd = attack;
        Me.Role.autoSetPointType = asRecommended;
        Me.Role.battleSetting = new() { hpItemCmdFlg = true, hpItemHpRolePer = 50 };
        World.Receive(Me, new Role_RoleLogin.request { loginRid = Me.Role.rid }, null);
    }

    /// <summary>Seconds of play.</summary>
    public double Clock { get; private set; }

    public int Fights { get; private set; }
    public int Lost { get; private set; }
    public long Earned { get; private set; }
    public long Spent { get; private set; }

    /// <summary>When there was last something that the role had not seen, worn or done before, and the longest time without.</summary>
    public double LastNews { get; private set; }
    public double Boredom { get; set; }

    /// <summary>Hears what is new, and when.</summary>
    public Action<string>? Diary;

    private Configs Tables => World.Tables;

    public void PlayUntil(long level)
    {
        while (Me.Role.level < level)
        {
            Shop();
            Pursue();
            Descend();
            Eat();
            Roam(Hunted() ?? BestGround());
        }
    }

    /// <summary>The hardest place that the role is up to, as far as it knows.</summary>
    private EncountDefine BestGround() =>
        Tables.Encount.Where(area => LevelOf(area) <= Me.Role.level && _tooHard.GetValueOrDefault(area.ID) < Me.Role.level)
            .MaxBy(LevelOf) ?? Tables.Encount[0];

    private int LevelOf(EncountDefine area) => Tables.GetWildPlaceByID(area.ID)!.levelMin;

    private void Roam(EncountDefine area)
    {
        var (x, y) = Middle(area);
        Go(area.mapId, x, y);
        See($"place {area.ID}");
        World.Receive(Me, new Role_LoopBattle.request(), null);
        if (Me.Fight == null)
            Pass(BetweenFights);                                           // wild pets wait while somebody asks him something
        else if (!Fight())
            _tooHard[area.ID] = Me.Role.level;
    }

    private (long, long) Middle(EncountDefine area)
    {
        var ground = World.GroundOf(area.mapId)!;
        var (middleX, middleY) = ((area.beginX + area.endX) / 2, (area.beginY + area.endY) / 2);
        var cells = from x in Enumerable.Range(area.beginX, area.endX - area.beginX + 1)
                    from y in Enumerable.Range(area.beginY, area.endY - area.beginY + 1)
                    where ground.IsOpen(x, y)
                    select (x, y);
        return cells.MinBy(cell => Math.Abs(cell.x - middleX) + Math.Abs(cell.y - middleY));
    }

    /// <summary>Plays a battle to its end and says whether it was won. Only masters are worth a thought.</summary>
    private bool Fight()
    {
        var fight = Me.Fight!;
        foreach (var kind in fight.Kinds)
            See($"monster {kind}");
        var (won, before) = (false, fight.Ended);
        fight.Ended = isWon =>
        {
            won = isWon;
            before?.Invoke(isWon);
        };
        var thinks = _knowsBetter && fight.Fighters.Any(f => f.IsBoss);
        // Whoever has asked for a fight begins it by hand.
        if (Me.Role.isAuto < 1 != thinks)
            World.Receive(Me, new Role_SwitchRoleMange.request { action = 1 }, null);
        while (Me.Fight != null)
        {
            if (thinks)
                Think(fight);
            Pass(Command);
            Pass(Step * fight.Steps.Count);
            World.Receive(Me, new Battle_BattlePlayOver.request(), null);
        }

        Me.Role.isAuto = 1;
        Pass(BetweenFights);
        (Fights, Lost) = (Fights + 1, Lost + (won ? 0 : 1));
        Count();
        return won;
    }

    private void Pass(double seconds)
    {
        Clock += seconds;
        World.Pass(seconds);
        Me.Packets.Clear();
    }

    private void Go(long map, long x, long y)
    {
        var role = Me.Role;
        if (role.map == map && Math.Max(Math.Abs(role.nowPos.x - x), Math.Abs(role.nowPos.y - y)) <= 2)
            return;
        Pass(role.map == map ? Stroll : Journey);
        World.Walking.Travel(Me, map, x, y);
    }

    private void See(string what)
    {
        if (!_known.Add(what))
            return;
        Boredom = Math.Max(Boredom, Clock - LastNews);
        LastNews = Clock;
        Diary?.Invoke(what);
    }

    /// <summary>Keeps the book of earnings and expenses.</summary>
    private void Count()
    {
        var more = Me.Role.stone - _purse;
        _purse = Me.Role.stone;
        Earned += Math.Max(0, more);
        Spent += Math.Max(0, -more);
    }

    private void Eat()
    {
        var role = Me.Role;
        while (role.hp * 10 < role.hpMax * 6 && Meals.MaxBy(item => item.itemId) is { } meal)
            World.Receive(Me, new Item_ItemUse.request { itemIndex = meal.itemIndex, itemScriptId = 1003, itemNum = 1 }, null);
        if (role.hp * 10 < role.hpMax * 4)
            Rest();
    }

    /// <summary>The next bed is free.</summary>
    private void Rest()
    {
        var beds = Tables.Npc.Where(npc => npc.visable && npc.script.OrEmpty().Contains(Bed));
        Talk(beds.MinBy(npc => Math.Abs(npc.map - Me.Role.map))!, Bed, new());
    }

    private void Talk(NpcDefine npc, long line, NpcInteractArgInfo chosen)
    {
        Go(npc.map, npc.x, npc.y);
        chosen.scriptId = line;
        World.Receive(Me, new Npc_NpcInteract.request { npcId = npc.ID, npcArg = chosen }, null);
        if (Me.Fight != null)
            Fight();
        Count();
    }
}
