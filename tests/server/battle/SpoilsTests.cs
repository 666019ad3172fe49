/*
 * Checks what the end of a wild battle brings to one player: finds, caught pets and the messages
 * about them. Some tests call Battles.Reward directly with a chosen list of the beaten, others
 * play the fight turn by turn. A turn there is an order, if the role doesn't act by itself, then
 * time passing, then the client's report that it has shown everything, then time again. The fight
 * is over once Fight is null, so fighters that are needed later are fetched before.
 */
using Server;

namespace Tests;

/// <summary>What a won battle brings, and what is told of it.</summary>
public sealed class SpoilsTests
{
    private const long Bread = 2021, Rabbit = 1003, CatchARabbit = 100400001;

    /// <summary>
    /// xUnit builds the class anew for each case, so pets, tasks and settings of one case don't
    /// reach the next.
    /// </summary>
    private readonly World _world = Worlds.Shipped();
    private readonly Player _ann;

    public SpoilsTests()
    {
        _ann = _world.Create(new() { name = "安", imageId = 100000, headId = 1 });
        _ann.Online = true;
        (_ann.Role.map, _ann.Role.nowPos) = (102, new() { x = 10, y = 10 });
    }

    [Fact]
    public void WhoeverHasCaughtAllOpponentsFindsFoodAsWell()
    {
        // Nobody was beaten here, hence the empty list. Finds depend on chance, so many rewards
        // are gathered, and one without finds counts as empty.
        var finds = Enumerable.Range(0, 300).SelectMany(_ => _world.Battles.Reward(_ann, [], []).battleItems ?? []);
        Assert.Contains(finds, find => find.itemId == Bread);
    }

    /// <summary>What a role has caught by itself, it only tells of.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void APetThatWasCaughtByHandIsShownAfterTheBattle(long isAuto, bool isShown)
    {
        (_ann.Role.hp, _ann.Role.hpMax) = (50_000, 50_000);
        (_ann.Role.isAuto, _ann.Role.catchPetSetting) = (isAuto, new() { catchPetSettingFlg = isAuto == 1, petId = Rabbit });
        // An attempt to catch may fail and the fight may end without a pet, so new fights are
        // started until there is one.
        while (_ann.Pets.Count == 0)
        {
            _world.Wild.Start(_ann, [_world.Tables.GetMonsterByID(Rabbit)!]);
            while (_ann.Fight != null)
            {
                // As long as the fight runs, nothing may be shown yet.
                Assert.Empty(RuleTests.Heard<Other_PetEffects.request>(_ann));
                FightTests.Say(_ann, BattleCmd.CAPTURE, Wild.FirstPlace);
                _world.Pass(40);
                _world.Receive(_ann, new Battle_BattlePlayOver.request(), null);
                _world.Pass(5);
            }
        }

        // Compares the pet's own index, so a pet shown twice or a wrong one fails as well.
        Assert.Equal(isShown ? _ann.Pets.Keys : [], RuleTests.Heard<Other_PetEffects.request>(_ann).Select(shown => shown.petIndex));
    }

    /// <summary>Fresh ones never come along without a net.</summary>
    [Fact]
    public void WhoeverCatchesByItselfTiresTheRareFirst()
    {
        const int crystal = 1029, turns = 40;
        _ann.Role.level = 10;
        (_ann.Role.hp, _ann.Role.hpMax) = (50_000, 50_000);
        (_ann.Role.isAuto, _ann.Role.catchPetSetting) = (1, new() { catchPetSettingFlg = true, petId = crystal });
        // No orders are given, since the role acts by itself. The limit turns a role that never
        // succeeds into a failed test instead of an endless loop.
        for (var turn = 0; turn < turns && _ann.Pets.Count == 0; turn++)
        {
            // A fight that ended without a catch is followed by another, and its turns count
            // towards the same limit.
            if (_ann.Fight == null)
                _world.Wild.Start(_ann, [_world.Tables.GetMonsterByID(crystal)!]);
            _world.Pass(40);
            _world.Receive(_ann, new Battle_BattlePlayOver.request(), null);
            _world.Pass(5);
        }

        Assert.Single(_ann.Pets);
    }

    [Theory]
    [InlineData(1, false, true)]
    [InlineData(0, false, false)]
    [InlineData(1, true, false)]
    public void WhoeverFightsByItselfHearsThatItBeatsWhatIsToBeCaught(long isAuto, bool hasOne, bool isTold)
    {
        _ann.Role.isAuto = isAuto;
        _ann.Tasks[CatchARabbit] = new() { taskId = CatchARabbit, taskStatus = (long)SprotoType.TaskStatus.ACCEPT };
        var kind = _world.Tables.GetMonsterByID(Rabbit)!;
        // With a rabbit already at hand there is nothing left to catch, so beating another isn't
        // worth a word.
        if (hasOne)
            _world.Catching.Bring(_ann, kind, 1);
        // No fight is played: the list says that one rabbit was beaten, which is all the message
        // depends on here.
        _world.Battles.Reward(_ann, [Fighter.Of(kind, 1, Wild.FirstPlace)], []);
        Assert.Equal(isTold, RuleTests.Heard<Other_SystemTip.request>(_ann).Any(tip => tip.lanID == (long)TextId.PreyBeaten));
    }

    [Theory]
    [InlineData(0, true, true)]
    [InlineData(1, true, false)]
    [InlineData(0, false, false)]
    public void HelpersLeaveToAPlayerWhatHeIsToCatch(long isAuto, bool isUp, bool isLeft)
    {
        const int turns = 4;
        (_ann.Role.isAuto, _ann.Role.autoCmd) = (isAuto, (long)BattleCmd.DEFENSE);
        (_ann.Role.hp, _ann.Role.hpMax) = (50_000, 50_000);
        _ann.Tasks[CatchARabbit] = new() { taskId = CatchARabbit, taskStatus = (long)SprotoType.TaskStatus.ACCEPT };
        _ann.Partners[1] = new() { partnerId = 1, isBattle = true };
        _world.Wild.Start(_ann, [_world.Tables.GetMonsterByID(Rabbit)!]);
        // Kept from the start, because the fight may be gone when their life is compared.
        var rabbits = _ann.Fight!.Fighters.Where(f => f.IsWild).ToList();
        // A role without life can't catch anything, so its helper needn't hold back.
        if (!isUp)
            _ann.Fight.Fighters.Single(f => f.Player == _ann).Attr.hp = 0;
        for (var turn = 0; turn < turns && _ann.Fight != null; turn++)
        {
            // The role only guards, so whatever life the rabbits lose, others have taken.
            FightTests.Say(_ann, BattleCmd.DEFENSE, 0);
            _world.Pass(40);
            _world.Receive(_ann, new Battle_BattlePlayOver.request(), null);
            _world.Pass(5);
        }

        Assert.Equal(isLeft, rabbits.TrueForAll(rabbit => rabbit.Attr.hp == rabbit.Attr.hpMax));
    }

    /// <summary>Tired first, then caught, whatever the pet does meanwhile. Whoever strikes again has beaten it.</summary>
    [Theory]
    [InlineData(BattleCmd.CAPTURE, true)]
    [InlineData(BattleCmd.ATTACK, false)]
    public void WhatIsToBeCaughtHoldsOutTheFirstBlows(BattleCmd then, bool isCaught)
    {
        // Strong enough that its blows would beat a rabbit at once if nothing held them back.
        _ann.Role.hp = _ann.Role.hpMax = _ann.Role.physicalAttack = 9000;
        _ann.Tasks[CatchARabbit] = new() { taskId = CatchARabbit, taskStatus = (long)SprotoType.TaskStatus.ACCEPT };
        _world.Pets.Give(_ann, _world.Tables.GetMonsterByID(1001)!, 60);
        _world.Wild.Start(_ann, [_world.Tables.GetMonsterByID(Rabbit)!]);
        var rabbit = _ann.Fight!.Fighters.Single(f => f.IsWild);
        Turn(BattleCmd.ATTACK);
        // The first turn has to leave it alive but with half of its life at most.
        Assert.InRange(rabbit.Attr.hp, 1, rabbit.Attr.hpMax / 2);
        // Catching may take several attempts. With blows instead, the fight ends by itself when
        // the rabbit is beaten.
        for (var turn = 0; turn < 20 && _ann.Fight != null; turn++)
            Turn(then);
        Assert.Equal(isCaught, _ann.Pets.Values.Any(pet => pet.petId == Rabbit));

        // The pet strikes in each turn, also while its role tries to catch, so the test covers a
        // pet that could spoil the catch.
        void Turn(BattleCmd ofRole)
        {
            FightTests.Say(_ann, ofRole, Wild.FirstPlace);
            _world.Receive(_ann, new Battle_BattleRoleCmd.request
            {
                roleType = (long)RoleType.PET,
                cmdType = (long)BattleCmd.ATTACK,
                cmdTarget = Wild.FirstPlace,
            }, null);
            _world.Receive(_ann, new Battle_BattlePlayOver.request(), null);
            _world.Pass(5);
        }
    }
}
