using Data;
using Rules;
using Server;
using SprotoType;
using static SprotoType.Battle_BattleCmdSeq.request;

namespace Benchmarks;

// One fight over and over, by somebody who leaves it to his best blow, and by somebody who looks at what the others do.
internal sealed partial class Traveller
{
    private const int Lunch = 10, TwoBlows = 21;

    /// <summary>How many percent of the fights were won, how many turns and seconds they took, how many percent of his life they cost, and
    /// how many percent of the harm his pet has done.</summary>
    public sealed record Outcome(double Won, double Turns, double Seconds, double Wounds, double ByPet);

    /// <summary>Plays on until a task may be taken, or for a few levels, and says how far that was.</summary>
    public long PlayUntil(TaskDefine task, long level)
    {
        var last = level + 4;
        for (PlayUntil(level); level < last && task.finishTasks.Exists(line => !Me.Role.finishTasks.OrEmpty().Contains(line)); level++)
            PlayUntil(level + 1);
        return level;
    }

    /// <summary>Whoever a task or a cave leads to, as often as he likes to be challenged, with companions if he asks for a party.</summary>
    public Outcome TryMaster(NpcDefine master, int party, int times, bool thinks)
    {
        World.Walking.Travel(Me, master.map, master.x, master.y);
        return Try(() =>
        {
            World.Battles.Challenge(Me, master);
            if (!thinks)
                World.Receive(Me, new Role_SwitchRoleMange.request { action = 1 }, null);
        }, party, times, thinks);
    }

    public Outcome TryWild(EncountDefine area, int times, bool thinks, int party = 1)
    {
        var (x, y) = Middle(area);
        World.Walking.Travel(Me, area.mapId, x, y);
        // Whoever is wanted for an errand holds out for a turn against those who fight by hand, for they may have a net.
        var errands = Me.Tasks.ToList();
        Me.Tasks.Clear();
        var outcome = Try(() =>
        {
            Me.Role.autoEncountFlag = true;                                // whoever has lost a fight looks for no more
            World.Wild.Attend(Me);
        }, party, times, thinks);
        errands.ForEach(errand => Me.Tasks[errand.Key] = errand.Value);
        return outcome;
    }

    /// <summary>In the hardest place that he is up to.</summary>
    public Outcome TryWild(int times) => TryWild(BestGround(), times, thinks: true);

    /// <summary>Each time rested, with some food, and none the wiser.</summary>
    private Outcome Try(Action begin, int party, int times, bool thinks)
    {
        World.Receive(Me, new NewPet_GetPartnerInfo.request(), null);
        Call(party - 1, isBattle: true);
        var (role, won, turns, wounds, harm, byPet) = (Me.Role, 0, 0, 0.0, 0.0, 0.0);
        var (purse, clock) = (role.stone, Clock);
        var bag = Me.Items.Select(item => (Index: item.Key, Item: item.Value, Number: item.Value.overlay)).ToList();
        void Unpack()
        {
            Me.Items.Clear();
            foreach (var (index, item, number) in bag)
            {
                Me.Items[index] = item;
                item.overlay = number;
            }
        }

        role.catchPetSetting = null;                                       // or he soon has no room for what tasks ask of him
        Me.Choose(new() { isAuto = thinks ? 0 : 1, autoCmd = (long)BattleCmd.MAGIC, autoCmdArg = $"{TwoBlows}" });
        for (var i = 0; i < times; i++)
        {
            (role.hp, role.mp) = (role.hpMax, role.mpMax);
            role.exp = 0;
            foreach (var pet in Me.Pets.Values)
            {
                (pet.hp, pet.mp) = (pet.hpMax, pet.mpMax);
                pet.exp = 0;
            }

            // What he finds would leave no room for food, and what he has saved would last for a few fights only.
            Unpack();
            Meals.ToList().ForEach(meal => Me.Items.Remove(meal.itemIndex));
            World.Bag.Give(Me, Food, Lunch);
            for (begin(); Me.Fight == null; begin())
                Pass(BetweenFights);                                       // somebody asks him something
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

        Call(int.MaxValue, isBattle: false);
        role.autoEncountFlag = false;
        Me.Choose(new() { isAuto = 1, autoCmd = (long)BattleCmd.ATTACK });
        Unpack();
        var seconds = (Clock - clock) / times;
        (role.stone, Clock) = (purse, clock);
        return new(100.0 * won / times, (double)turns / times, seconds, 100 * wounds / times, 100 * byPet / Math.Max(1, harm));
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
    private long Food => Me.Role.level switch { < 10 => 2001, < 25 => 2002, < 35 => 2003, < 100 => 2007, _ => 2008 };

    /// <summary>Guards himself from those who have drawn back; feeds whoever has lost half of his life, or lets the pet heal; and
    /// otherwise strikes with his pet whoever wakes the fallen, or whom they hurt most together, by the elements, barriers and thorns
    /// that he sees.</summary>
    private void Think(Fight fight)
    {
        var battle = fight.Battle;
        var enemies = fight.Fighters.Where(f => f is { IsBelow: false, IsUp: true }).ToList();
        var own = fight.Fighters.Where(f => f.Player == Me && f.IsUp && enemies.Count > 0).ToList();
        var me = own.Find(f => f.IsCharacter);
        List<Magic> Able(Fighter f) => SkillsOf(f).FindAll(magic => battle.RefusalOf(f, magic) == SkillResult.SUCCESS);
        (double Worth, Fighter Target, Magic? Magic) Best(Fighter f, Fighter target) =>
            Able(f).Where(magic => !magic.Helps).Append(null).Select(magic => (Worth(battle, f, target, magic), target, magic))
                .MaxBy(blow => blow.Item1);
        var first = enemies.Find(f => SkillsOf(f).Exists(magic => magic.Revives))
            ?? enemies.MaxBy(target => own.Sum(f => Best(f, target).Worth))!;
        var weakest = own.MinBy(f => (double)f.Attr.hp / f.Attr.hpMax);
        var onlyStrike = enemies.SelectMany(SkillsOf).All(magic => magic.IsPhysical);
        foreach (var fighter in own)
        {
            var skills = Able(fighter);
            var best = Best(fighter, first);
            var wall = onlyStrike ? skills.Find(magic => magic.Work.raises == skillRaises.wall) : null;
            if (enemies.Exists(f => battle.IsCharged(f) && (f != best.Target || best.Worth < 1)))
                Order(fighter, BattleCmd.DEFENSE, fighter);
            else if (wall != null && !battle.HasAlready(fighter, wall))
                Order(fighter, BattleCmd.MAGIC, fighter, wall.Kind.ID, wall.Level);
            else if (fighter == me && weakest!.Attr.hp * 2 < weakest.Attr.hpMax
                && (InBag(Food) ?? Meals.MaxBy(item => item.itemId)) is { } meal)
                Order(fighter, BattleCmd.ITEM, weakest, meal.itemIndex);
            else if (fighter != me && me != null && me.Attr.hp * 10 < me.Attr.hpMax * 6
                && skills.Find(magic => magic.RestoresLife) is { } healing)
                Order(fighter, BattleCmd.MAGIC, me, healing.Kind.ID, healing.Level);
            else if (best.Magic != null)
                Order(fighter, BattleCmd.MAGIC, best.Target, best.Magic.Kind.ID, best.Magic.Level);
            else
                Order(fighter, BattleCmd.ATTACK, best.Target);
        }
    }

    /// <summary>Which part of what is left of the enemies a blow takes. Those who help the others, or leave a state, count twice.</summary>
    private double Worth(Battlefield battle, Fighter fighter, Fighter target, Magic? magic)
    {
        const long thorns = 1008;
        var type = magic is { IsPhysical: false } ? BattleDamage.MAGIC : BattleDamage.PHYSICAL;
        var times = magic?.IsDouble == true ? 2 : 1;
        return (magic == null ? [] : battle.Beside(target, magic.Row)).Prepend(target).Sum(f =>
        {
            var blow = battle.Likely(fighter, f, magic?.Power ?? 1, magic?.Element) * times;
            var harm = battle.Covers.LeftBehindBarrier(f, (long)blow, type);
            var isPricked = type == BattleDamage.PHYSICAL && f.States.ContainsKey(thorns);
            var isKey = SkillsOf(f).Exists(own => own.Helps || own.Work.state > 0);
            return Math.Min(1, (double)harm / (f.Attr.hp + f.Shield)) * (isKey ? 2 : 1) / (isPricked ? 2 : 1);
        });
    }

    private List<Magic> SkillsOf(Fighter fighter) =>
        [.. fighter.Attr.skills.OrEmpty().Select(skill => Magic.Of(Tables, skill.skillId, skill.skillLevel)).OfType<Magic>()];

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
