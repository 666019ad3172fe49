/*
 * Plays twelve random battles, each drawn from its own seed, and compares the client's scene with
 * the server's fight as the turns go by. BothSidesSeeTheSameBattle has Begin equip the players and
 * start a fight; then, turn by turn, it waits for the client to finish playing, compares, and
 * hands random orders straight to the server. A listener set in the constructor also compares
 * while a turn is still in play. Both add to _differences, which is asserted only after the last
 * battle, so that one mismatch does not hide the next.
 */
using System.Runtime.CompilerServices;
using Server;

namespace Tests;

/// <summary>Battles at random, in which the client has to show after each turn what the server knows.</summary>
public sealed class SameBattleTests : IDisposable
{
    private const int Battles = 12, MostTurns = 12, LongestWait = 3000, Own = 2, Rival = 3;
    private const double Quickly = 0.1;

    private readonly Rig _game = new();
    private readonly Player _other, _rival;
    private readonly List<string> _differences = [];
    private Random _dice = new(0);
    /// <summary>
    /// Kept so that Me.Fight != _fight tells that this battle has ended for the player, whether
    /// Me.Fight is null or another fight by then.
    /// </summary>
    private Fight _fight = null!;
    private string _story = "";

    public SameBattleTests()
    {
        _game.World.Wild.IsOn = false;
        (_other, _rival) = (Enter(Own, "bob"), Enter(Rival, "eve"));
        Role.hadLoginRid[Own] = true;
        MultiDataMgr<Role>.GetEx(Own).roleAttr.rid = Own;
        Singleton<ThreadPoolMgr>.Instance.GetGameSocketDriver(Own).connectState = E_ConnectState.PacketGame;
        // The turn has been played, and nobody has been set right by the next one yet.
        EventManager.BattleReadyStatusChange.AddEventListener(place =>
        {
            // Reacting to the first place alone keeps the comparison, which covers the whole
            // field, from being repeated for the other places.
            if (!BattleSeqEvent.Instance.IsPlayOver && _fight.IsPlaying && place == Scene.m_roleInfos.Keys.First())
                Compare(knowsMagic: false);
        });
    }

    private static BattleScene Scene => BattleScene.Instance;
    private static Configs Tables => Common.m_Configs;
    private Player Me => _game.Player;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void BothSidesSeeTheSameBattle()
    {
        for (var seed = 1; seed <= Battles; seed++)
        {
            _dice = new(seed);
            Begin(seed);
            for (var turn = 1; turn <= MostTurns && Me.Fight == _fight; turn++)
            {
                // Orders are due once the server is not playing and the client has built its scene
                // and played the last turn. The end of the battle also ends this wait, hence the
                // check after the extra frames.
                Wait(() => Me.Fight != _fight || (!_fight.IsPlaying && Scene.initFinishFlag && BattleSeqEvent.Instance.IsPlayOver));
                _game.Frames(5, Quickly);
                if (Me.Fight != _fight || _fight.IsPlaying)
                    continue;
                Compare(knowsMagic: true);
                // The list is copied because an order changes what the filter looks at. The state
                // is checked again for each fighter because one order may set the turn going.
                foreach (var fighter in _fight.Fighters.Where(one => one is { Player: not null, IsUp: true, Order: null }).ToList())
                {
                    if (!_fight.IsPlaying && !_fight.IsOver)
                        _game.World.Receive(fighter.Player!, Command(fighter), null);
                }

                // Without this wait the next round could find the finished turn still standing and
                // compare it a second time.
                Wait(() => Me.Fight != _fight || _fight.IsPlaying);
            }

            if (Me.Fight == _fight)
                _fight.BreakOff();
            // The next battle may begin only when the client has left the battle state and the
            // server has the player back to normal.
            Wait(() => StateMachine.Instance.CurrentState is Gaming && Me.Role.status == (long)RoleStatus.NORMAL);
            _game.Frames(10, Quickly);
            _rival.Fight?.BreakOff();
            _other.Fight?.BreakOff();
        }

        Assert.Empty(_differences);
    }

    private Player Enter(long rid, string name)
    {
        var player = _game.World.Create(new() { rid = rid, name = name, imageId = 100005 });
        (player.Online, player.Role.map) = (true, Me.Role.map);
        return player;
    }

    /// <summary>
    /// Draws come from _dice in a fixed order, so adding or moving one changes the later choices
    /// for the same seed.
    /// </summary>
    private void Begin(int seed)
    {
        foreach (var player in new[] { Me, _other, _rival })
            Equip(player);
        _game.World.Teams.Leave(Me);
        if (_dice.Next(2) == 0)
            _game.World.Teams.Form([Me, _other]);
        // 0 is a duel, 1 a boss, and both 2 and 3 a wild fight against 1 to 9 monsters, so half
        // the battles are wild on average.
        var kind = _dice.Next(4);
        if (kind == 0)
            _game.World.Battles.StartDuel(Me, _rival);
        else if (kind == 1)
            _game.World.Battles.Challenge(Me,
                Any(Tables.Npc.FindAll(person => Tables.Monster.Exists(pet => pet.imageId == person.imageId))));
        else
            _game.World.Wild.Start(Me, [.. Enumerable.Range(0, 1 + _dice.Next(9)).Select(_ => Any(Tables.Monster))]);
        _fight = Me.Fight!;
        _story = $"{seed}. {(kind == 0 ? "duel" : kind == 1 ? "boss" : "wild")}";
        // Done after the start, since the fighters come from the fight itself. An attack of 40
        // becomes 21, and 0 becomes 1.
        foreach (var beast in _fight.Fighters.Where(fighter => fighter.Player == null))
            (beast.Attr.skills, beast.Attack) = (Skills(5), beast.Attack / 2 + 1);
    }

    private void Equip(Player player)
    {
        // Level 10, for example, gives hpMax 400, with hp at the whole, a half or a third of it.
        var (role, level) = (player.Role, 1 + _dice.Next(50));
        (role.level, role.hpMax) = (level, 100 + 30 * level);
        (role.mp, role.mpMax) = (5000, 6000);
        role.hp = role.hpMax / (1 + _dice.Next(3));
        role.physicalAttack = 15 + 3 * level;
        role.physicalDefense = role.agile = 10 + 2 * level;
        role.skills = Skills(10);
        player.Pets.Clear();
        for (var pets = _dice.Next(5); pets > 0; pets--)
            _game.World.Pets.Give(player, Any(Tables.Monster), level).skills = Skills(4);
        role.ridePetImage = 0;
        // The second throw happens only if a resting pet exists; the image has to match the pet
        // marked as ridden.
        if (player.Pets.Values.FirstOrDefault(pet => pet.status == (long)PetStatus.REST) is { } mount && _dice.Next(2) == 0)
            (mount.status, role.ridePetImage) = ((long)PetStatus.RIDE, Tables.GetMonsterByID(mount.petId)!.imageId);
        // The bag is not emptied between battles, unlike the pets, so this limit stops it from
        // growing each time.
        if (player.Items.Count < 20)
            foreach (var item in Tables.Item.Where(item => item.skillBattleId > 0).OrderBy(_ => _dice.Next()).Take(6))
                _game.World.Bag.Give(player, item.ID, 5);
    }

    /// <summary>
    /// Throws on an empty list, so callers must pass at least one element.
    /// </summary>
    private T Any<T>(List<T> all) => all[_dice.Next(all.Count)];

    /// <summary>
    /// Shuffling before taking gives distinct skills, and fewer than count if the table has too few
    /// that are active and have magic at level 1.
    /// </summary>
    private List<SkillInfo> Skills(int count) =>
        [.. Tables.Skill.Where(skill => !skill.isPassive && Magic.Of(Tables, skill.ID, 1) != null)
            .OrderBy(_ => _dice.Next()).Take(count).Select(skill => new SkillInfo { skillId = skill.ID, skillLevel = 1 })];

    private Battle_BattleRoleCmd.request Command(Fighter fighter)
    {
        var things = fighter.Player!.Items.Where(held => Magic.Of(Tables, held.Value) != null).Select(held => held.Key).ToList();
        // Pets throw 0 to 6 and so only attack, use magic or defend. Characters throw up to 11;
        // without usable things, 7 and 8 fall through to CALL along with 10 and 11.
        var (command, what) = _dice.Next(fighter.IsCharacter ? 12 : 7) switch
        {
            < 3 => (BattleCmd.ATTACK, 0),
            < 6 => (BattleCmd.MAGIC, Any(fighter.Attr.skills!).skillId),
            6 => (BattleCmd.DEFENSE, 0),
            < 9 when things.Count > 0 => (BattleCmd.ITEM, Any(things)),
            9 => (BattleCmd.CAPTURE, 0),
            _ => (BattleCmd.CALL, fighter.Player.Pets.Keys.ElementAtOrDefault(_dice.Next(4))),
        };
        // The target is any fighter, friend or foe. CALL sends "0" when the throw lies beyond the
        // pets owned, while other commands without an argument send an empty text.
        return new()
        {
            roleType = fighter.Attr.roleType,
            cmdType = (long)command,
            cmdTarget = _fight.Fighters[_dice.Next(_fight.Fighters.Count)].Place,
            cmdArg = what == 0 && command != BattleCmd.CALL ? "" : $"{what}",
            cmdArgEx = "1",
        };
    }

    /// <summary>What skills have cost is shown when the turn is over.</summary>
    private void Compare(bool knowsMagic)
    {
        // Several fighters may have held one place; those gone are dropped and the last remaining
        // one counts.
        var there = _fight.Fighters.Where(fighter => !fighter.IsGone).GroupBy(fighter => fighter.Place)
            .ToDictionary(place => place.Key, place => place.Last());
        // Joining the places of both sides also catches a fighter that only one side has: the
        // other side's text is then empty.
        foreach (var place in there.Keys.Union(Scene.m_roleInfos.Keys).Union(Scene.m_battleRoleGo.Keys).Order())
        {
            var figure = Scene.m_battleRoleGo.GetValueOrDefault(place)?.Get<RoleBattleEvent>();
            if (!knowsMagic && figure?.IsMoveBack() == false)
                continue;                                                  // it falls once it is back in its place
            var real = there.GetValueOrDefault(place) is { } one
                ? Tell(one.Attr, one.Mount, one.Shield, one.Attr.hp <= 0, one.States.Values.Select(state => (state.type, state.turn))) : "";
            // Lying down is read from the figure's action here but from hp on the server, so a
            // figure left standing at 0 hp is reported.
            var shown = Scene.m_roleInfos.GetValueOrDefault(place) is { } info && figure != null
                ? Tell(info.roleAttr, info.rideAttr, info.shieldAbsorb, figure.GetAction() == ActionEnum.DEAD,
                    info.buffInfos.Values.Select(state => (state.buffType, state.buffTurn))) : "";
            if (real != shown)
                _differences.Add($"{_story}, turn {Scene.m_turn}, place {place}: {real}; shown: {shown}");
        }

        // Gives, for example, "bob 200/400 4980 on 50/90 shield 30 7 for 2", the end being state
        // type 7 with 2 turns. States are sorted so that their order in the dictionaries does not
        // matter.
        string Tell(RoleAttr of, RoleAttr? mount, long shield, bool lies, IEnumerable<(long Type, long Turns)> states) =>
            $"{of.name} {of.hp}/{of.hpMax}{(knowsMagic ? $" {of.mp}" : "")}{(mount is { hp: > 0 } ? $" on {mount.hp}/{mount.hpMax}" : "")}"
                + $"{(shield > 0 ? $" shield {shield}" : "")}{(lies ? " lies" : "")}"
                + (knowsMagic ? string.Concat(states.Order().Select(state => $" {state.Type} for {state.Turns}")) : "");
    }

    /// <summary>
    /// Runs no frame if the condition already holds; after LongestWait frames it fails, naming the
    /// battle and the condition's own source text.
    /// </summary>
    private void Wait(Func<bool> isSo, [CallerArgumentExpression(nameof(isSo))] string what = "")
    {
        for (var frame = 0; !isSo(); frame++)
        {
            Assert.True(frame < LongestWait, $"{_story}: {what}");
            _game.Frames(1, Quickly);
        }
    }
}
