/*
 * Casts skills in real battles on the server and compares the outcome with the skills' texts. The
 * first test plays five players with pets against ten monsters and reads target, side, number of
 * hits, cost and turns from the steps that were sent. The other two measure in a duel how much a
 * raised effect changes harm or gives back. Begin or Harm sets up the fight, Play turns orders
 * into one turn's steps, and TurnsOf plays on from there. All of them share the tables in _rows.
 */
using System.Text.RegularExpressions;
using Server;
using static SprotoType.Battle_BattleCmdSeq.request;

namespace Tests;

/// <summary>What the texts of skills promise is what battles bring, for every skill at every level.</summary>
public sealed class SkillTextTests
{
    /// <summary>
    /// Places below 20 are the caster's side, so 25 is an opponent. Begin leaves the pet at place 6
    /// without life, so that reviving has somebody to work on.
    /// </summary>
    private const long Life = 1_000_000, Me = 0, Enemy = 25, Friend = 1, FallenPet = 6;
    private const int Useless = 34, Earth = 14, Water = 15, Fire = 10, Wind = 13, Blow = 0;

    /// <summary>Whom a text names first is who gets it. Where it names nobody, it hurts.</summary>
    private static readonly (string Word, bool IsOwn)[] _sides =
        [("敵人", false), ("同伴", true), ("我方", true), ("自己", true), ("雙方", true)];

    /// <summary>
    /// Shared by all tests here. Begin writes into these rows, and what it changes stays changed
    /// for later worlds.
    /// </summary>
    private static readonly Configs _rows = Worlds.Shipped().Tables;

    [Fact]
    public void SkillsReachCostAndLastAsTheySay()
    {
        // Collected rather than asserted at once, so that one run names the mismatches of many
        // skills.
        var faults = new List<string>();
        foreach (var magic in Castable())
        {
            var (text, me) = (magic.Row.desInfoTn, Begin(magic));
            var (fight, mana) = (me.Fight!, Of(me, Me).Attr.mp);
            // The word that stands earliest decides: 敵人 at 3 and 自己 at 9 means an opponent.
            // Without any of the words the default tuple comes out, whose IsOwn is false.
            var isOwn = _sides.Select(side => (At: text.IndexOf(side.Word, StringComparison.Ordinal), side.IsOwn))
                .Where(side => side.At >= 0).OrderBy(side => side.At).FirstOrDefault().IsOwn;
            // Counted before the turn is played. The fallen pet is not up and thus doesn't count
            // for 全員.
            var reached = text.Contains("全員") ? fight.Fighters.Count(f => f is { IsBelow: true, IsUp: true })
                : text.Contains("一排") ? 5 : text.Contains("兩名") ? 3 : 1;
            var target = !isOwn ? Enemy : magic.Revives ? FallenPet
                : (BattleTarget)magic.Kind.target == BattleTarget.ONLY_SELF ? Me : Friend;
            // A turn holds the steps of all fighters. Only the one in which the caster acts says
            // something about the skill.
            var step = Play(me, magic, target).Find(step => step.attackNos!.Contains(Me))!;
            List<BattleDamageInfo> hits = [.. step.damageInfos!.SelectMany(damage => damage.defenseDamages!)];

            var shown = Singleton<SkillLogic>.Instance.GetSkillCostString(magic.Row);
            Check(target, hits[0].battleNo, "target");
            Check(reached, hits.Count, "number of targets");
            Check(isOwn, hits.TrueForAll(hit => hit.battleNo < 20), "side");
            // The cost is the first number in the shown string, or 0 where nothing is shown. It is
            // compared with the mana lost since before the turn.
            Check(shown.Length == 0 ? 0 : long.Parse(Regex.Match(shown, @"\d+").Value), mana - Of(me, Me).Attr.mp, "cost");
            // Has to come last, because TurnsOf plays further turns in the same fight.
            if (text.Contains("回合內"))
                Check(true, text.Contains(StringUtil.NumberToChinese(TurnsOf(me, target)) + "回合內"), "turns");

            // Both values are boxed, so Equals also compares their types: an int 3 and a long 3
            // would count as a mismatch.
            void Check(object told, object done, string what)
            {
                if (!told.Equals(done))
                    faults.Add($"{magic.Row.ID} {text} {what}: {told}, but {done}");
            }
        }

        Assert.Empty(faults);
    }

    /// <summary>Of a blow or a spell that meets what the caster has raised, compared with one that doesn't.</summary>
    [Theory]
    [InlineData(35, Blow)]
    [InlineData(35, Fire)]
    [InlineData(39, Blow)]
    [InlineData(40, Fire)]
    [InlineData(43, Earth)]
    [InlineData(44, Water)]
    [InlineData(45, Fire)]
    [InlineData(46, Wind)]
    public void WhatIsRaisedChangesBlowsByItsShare(int skill, int met)
    {
        foreach (var magic in Castable().Where(magic => magic.Kind.ID == skill))
        {
            // Both harms come from the same blow, once against the skill and once against one that
            // changes nothing. 700 against 1000 gives 100 * |1 - 0.7| = 30, and 1300 gives 30 as
            // well, so the text's share fits more harm and less.
            var change = 100 * Math.Abs(1 - (double)Harm(magic, met).damage / Harm(Magic.Of(_rows, Useless, 1)!, met).damage);
            Assert.InRange(change, ShareIn(magic) - 0.5, ShareIn(magic) + 0.5);
        }
    }

    [Fact]
    public void ThornsGiveTheirShareBack()
    {
        foreach (var magic in Castable().Where(magic => magic.Kind.ID == 47))
        {
            var hit = Harm(magic, Blow);
            // Whole numbers throughout, so the share is rounded down: 333 harm at 20% gives back
            // 66.
            Assert.Equal(hit.damage * ShareIn(magic) / 100, hit.reflexDamage);
        }
    }

    /// <summary>
    /// A row's ID holds skill and level: 35002 is skill 35 at level 2. OfType drops the rows for
    /// which Magic.Of gives null.
    /// </summary>
    private static IEnumerable<Magic> Castable() => _rows.SkillBattle.Select(row => Magic.Of(_rows, row.ID / 1000, row.ID % 1000))
        .OfType<Magic>().Where(magic => magic.Kind.skillClass <= 2);

    private static long ShareIn(Magic magic) => long.Parse(Regex.Match(magic.Row.desInfoTn, @"(\d+)%").Groups[1].Value);

    private static Fighter Of(Player player, long place) => player.Fight!.Fighters.Single(fighter => fighter.Place == place);

    /// <summary>Five with their pets against ten who only strike. One has fallen already, and all others are hurt.</summary>
    private static Player Begin(Magic magic)
    {
        // Takes chance out of the effect, which would otherwise make the test fail now and then.
        if (_rows.GetSkillWorkByID(magic.Kind.ID) is { } work)
            work.chance = 100;
        var world = Worlds.New();
        world.Tables = _rows;
        List<Player> team = [.. Enumerable.Range(0, 5).Select(i => Newcomer(world, magic, i))];
        world.Teams.Form(team);
        world.Wild.Start(team[0], [.. _rows.Monster.Take(10)]);
        // Half of their life leaves room both for healing and for harm.
        foreach (var fighter in team[0].Fight!.Fighters)
        {
            (fighter.Attr.hp, fighter.Attr.hpMax) = (fighter.Place == FallenPet ? 0 : Life / 2, Life);
            fighter.Attr.physicalDodge = -100;
            if (fighter.Player == null)
                fighter.Attr.skills = [];
        }

        return team[0];
    }

    private static Player Newcomer(World world, Magic magic, int number)
    {
        var player = world.Create(new() { name = $"ann{number}" });
        player.Online = true;
        // The first is by far the fastest, so what he casts is in effect before the others act.
        player.Role.agile = number == 0 ? 100_000 : 1;
        (player.Role.hp, player.Role.hpMax) = (Life / 2, Life);
        (player.Role.mp, player.Role.mpMax) = (1000, 5000);
        player.Role.skills = [new() { skillId = magic.Kind.ID, skillLevel = magic.Level }];
        world.Bag.Give(player, 1105, 1);
        // Skills of this type need the weapon in hand. Single holds because a newcomer has nothing
        // else in his bag.
        if (magic.Kind.skillTypeEx == 2)
            player.Items.Values.Single().itemStorge = (long)ItemStorge.WEAPON;
        var pet = world.Pets.Give(player, _rows.Monster[0], 1);
        pet.status = (long)PetStatus.BATTLE;
        (pet.hp, pet.hpMax) = (Life / 2, Life);
        return player;
    }

    /// <summary>All others of its side guard themselves.</summary>
    private static List<BattleSequence> Play(Player me, Magic? magic, long target)
    {
        var fight = me.Fight!;
        // Everybody of a player who can still act gets an order, pets included. The list is copied
        // because an order may change the fight.
        foreach (var fighter in fight.Fighters.Where(fighter => fighter is { Player: not null, IsUp: true }).ToList())
        {
            var casts = magic != null && fighter.Place == Me;
            me.World.Receive(fighter.Player!, new Battle_BattleRoleCmd.request
            {
                cmdType = (long)(casts ? BattleCmd.MAGIC : BattleCmd.DEFENSE),
                cmdTarget = target,
                cmdArg = $"{magic?.Kind.ID}",
                cmdArgEx = $"{magic?.Level}",
                roleType = fighter.Attr.roleType,
            }, null);
        }

        foreach (var player in fight.Players.ToList())
            me.World.Receive(player, new Battle_BattlePlayOver.request(), null);
        me.World.Pass(6);
        return RuleTests.Heard<Battle_BattleCmdSeq.request>(me)[^1].battleSeq!;
    }

    /// <summary>How long somebody has what was cast on him, or the field.</summary>
    private static int TurnsOf(Player me, long target)
    {
        // The turn of the cast is already over and counts as 1. If the target is free after two
        // more turns, the result is 3; 0 means that it lasted beyond the eighth.
        for (var turns = 1; turns < 9; turns++)
        {
            var scene = RuleTests.Heard<Battle_BattleCmdSeq.request>(me)[^1].battleScene!;
            if (Of(me, target).States.Count == 0 && scene.battleField + scene.downborderType == 0)
                return turns;
            Play(me, null, Me);
        }

        return 0;
    }

    /// <summary>What somebody takes in the turn in which he casts something on himself, from one who is slower.</summary>
    private static BattleDamageInfo Harm(Magic magic, int met)
    {
        var world = Worlds.New();
        world.Tables = _rows;
        var (caster, other) = (Newcomer(world, magic, 0), Newcomer(world, Magic.Of(_rows, Fire, 1)!, 1));
        (caster.Pets.Values.Single().status, other.Pets.Values.Single().status) = ((long)PetStatus.REST, (long)PetStatus.REST);
        other.Role.physicalAttack = 100_000;
        other.Role.skills = [new() { skillId = met, skillLevel = 1 }];
        world.Battles.StartDuel(caster, other);
        Of(caster, 20).Attr.physicalHit = 100;
        // Said before Play, which sends orders for everybody. The step read below is the one of
        // this opponent at place 20.
        FightTests.Say(other, met == Blow ? BattleCmd.ATTACK : BattleCmd.MAGIC, Me, $"{met}");
        return Play(caster, magic, Me).Find(step => step.attackNos!.Contains(20))!.damageInfos![0].defenseDamages![0];
    }
}
