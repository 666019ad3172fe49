using Data;
using Server;
using SprotoType;
using static SprotoType.Battle_BattleCmdSeq.request;

namespace Benchmarks;

// One fight over and over, by somebody who only strikes, and by somebody who thinks.
internal sealed partial class Traveller
{
    private const int Lunch = 10, Heals = 31;

    /// <summary>How many percent of the fights were won, how many turns they took, how many percent of his life they cost, and how many
    /// percent of the harm his pet has done.</summary>
    public sealed record Outcome(double Won, double Turns, double Wounds, double ByPet);

    /// <summary>Plays on until a task may be taken, or for a few levels, and says how far that was.</summary>
    public long PlayUntil(TaskDefine task, long level)
    {
        var last = level + 4;
        for (PlayUntil(level); level < last && task.finishTasks.Exists(line => !Me.Role.finishTasks.OrEmpty().Contains(line)); level++)
            PlayUntil(level + 1);
        return level;
    }

    /// <summary>Whoever a task leads to, as often as he likes to be challenged.</summary>
    public Outcome TryMaster(NpcDefine master, int times, bool thinks)
    {
        World.Walking.Travel(Me, master.map, master.x, master.y);
        return Try(() => World.Battles.Challenge(Me, master), times, thinks);
    }

    public Outcome TryWild(EncountDefine area, int times, bool thinks)
    {
        var (x, y) = Middle(area);
        World.Walking.Travel(Me, area.mapId, x, y);
        return Try(() =>
        {
            Me.Role.autoEncountFlag = true;                                // whoever has lost a fight looks for no more
            World.Wild.Attend(Me);
        }, times, thinks);
    }

    /// <summary>In the hardest place that he is up to.</summary>
    public Outcome TryWild(int times) => TryWild(BestGround(), times, thinks: true);

    /// <summary>Each time rested, with some food, and none the wiser.</summary>
    private Outcome Try(Action begin, int times, bool thinks)
    {
        var (role, won, turns, wounds, harm, byPet) = (Me.Role, 0, 0, 0.0, 0.0, 0.0);
        var (purse, clock) = (role.stone, Clock);
        (role.isAuto, role.battleSetting) = (thinks ? 0 : 1, null);
        for (var i = 0; i < times; i++)
        {
            (role.hp, role.mp) = (role.hpMax, role.mpMax);
            role.exp = 0;
            foreach (var pet in Me.Pets.Values)
            {
                (pet.hp, pet.mp) = (pet.hpMax, pet.mpMax);
                pet.exp = 0;
            }

            World.Bag.Give(Me, Food, Lunch - (int)Bag.CountOf(Me, Food));
            begin();
            var fight = Me.Fight!;
            var me = fight.Fighters.First(f => f.Player == Me && f.IsCharacter);
            fight.Ended = isWon => won += isWon ? 1 : 0;
            for (; Me.Fight != null; turns++)
            {
                if (thinks)
                    Think(fight);
                Pass(Command);
                foreach (var (by, damage) in fight.Steps.SelectMany(HarmDone))
                {
                    harm += damage;
                    byPet += fight.Fighters.Any(f => f.Place == by && f.Pet != null) ? damage : 0;
                }

                Pass(Step * fight.Steps.Count);
                World.Receive(Me, new Battle_BattlePlayOver.request(), null);
            }

            wounds += 1 - (double)me.Attr.hp / me.Attr.hpMax;
        }

        (role.isAuto, role.autoEncountFlag) = (1, false);
        role.battleSetting = new() { hpItemCmdFlg = true, hpItemHpRolePer = 50 };
        (role.stone, Clock) = (purse, clock);
        return new(100.0 * won / times, (double)turns / times, 100 * wounds / times, 100 * byPet / Math.Max(1, harm));
    }

    /// <summary>By whom, as far as it was done to those above. Those who strike together have equal parts in it.</summary>
    private static IEnumerable<(long By, double Damage)> HarmDone(BattleSequence step)
    {
        var hits = step.damageInfos.OrEmpty().SelectMany(info => info.defenseDamages.OrEmpty())
            .Where(hit => hit.battleNo >= Battles.FirstLeaderPlace).ToList();
        var damage = hits.Sum(hit => hit.damage);
        var again = hits.SelectMany(hit => hit.spurtSkillSeq.OrEmpty()).SelectMany(seq => HarmDone(seq.passiveSkillBinary!));
        return step.attackNos.OrEmpty().Select(by => (by, (double)damage / step.attackNos!.Count)).Concat(again);
    }

    /// <summary>What somebody of this level can well afford.</summary>
    private long Food => Me.Role.level switch { < 10 => 2001, < 25 => 2002, _ => 2003 };

    /// <summary>Eats when half of the life is gone, or lets the pet heal, and strikes the weakest with the best that he has.</summary>
    private void Think(Fight fight)
    {
        var enemies = fight.Fighters.Where(f => f is { IsBelow: false, IsUp: true }).ToList();
        if (enemies.MinBy(f => f.Attr.hp) is not { } weakest)
            return;
        var own = fight.Fighters.Where(f => f.Player == Me && f.IsUp).ToList();
        var me = own.Find(f => f.IsCharacter);
        foreach (var fighter in own)
        {
            var healing = fighter.Attr.skills.OrEmpty().Find(skill => skill.skillId == Heals);
            if (fighter == me && me.Attr.hp * 2 < me.Attr.hpMax && InBag(Food) is { } meal)
                Order(fighter, BattleCmd.ITEM, me, meal.itemIndex);
            else if (fighter != me && me != null && me.Attr.hp * 10 < me.Attr.hpMax * 6 && healing != null)
                Order(fighter, BattleCmd.MAGIC, me, healing.skillId, healing.skillLevel);
            else if (BestBlow(fighter, weakest, enemies) is { } skill)
                Order(fighter, BattleCmd.MAGIC, weakest, skill.skillId, skill.skillLevel);
            else
                Order(fighter, BattleCmd.ATTACK, weakest);
        }
    }

    /// <summary>The skill that hurts most, by its element and by how many stand beside the target, if that is more than a plain
    /// blow.</summary>
    private SkillInfo? BestBlow(Fighter fighter, Fighter target, List<Fighter> enemies)
    {
        const int row = 5;
        var own = (fighter.Attr.earth, fighter.Attr.water, fighter.Attr.fire, fighter.Attr.wind);
        var beside = enemies.Where(f => f != target && f.Place / row == target.Place / row).ToList();
        var plain = Battlefield.Advantage(own, target.Attr);
        return fighter.Attr.skills.OrEmpty().Where(skill => Harm(skill) > plain).MaxBy(Harm);

        double Harm(SkillInfo skill) => Magic.Of(Tables, skill.skillId, skill.skillLevel) is { Helps: false } magic
            && (!fighter.IsCharacter || magic.Suits(fighter.Missile > 0))
            && Battlefield.CostOf(magic.Row, fighter.Attr).Mana <= fighter.Attr.mp
            ? magic.Power * (magic.IsDouble ? 2 : 1)
                * beside.Take(magic.Row.targetExNum).Prepend(target).Sum(f => Battlefield.Advantage(magic.Element ?? own, f.Attr))
            : 0;
    }

    private void Order(Fighter fighter, BattleCmd command, Fighter target, long what = 0, long level = 0) =>
        World.Receive(Me, new Battle_BattleRoleCmd.request
        {
            cmdType = (long)command,
            cmdTarget = target.Place,
            cmdArg = $"{what}",
            cmdArgEx = $"{level}",
            roleType = fighter.Attr.roleType,
        }, null);
}
