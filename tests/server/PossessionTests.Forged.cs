/*
 * Checks that requests and battles bring no gain that the rules don't grant: recipes that may fail
 * do fail, busy or unfit pets aren't accepted, and life isn't restored by a detour. The tests set
 * the fields of _ann and _bob directly, send a request or call the world's parts, and compare what
 * is left. Some change rows of Common.m_Configs, which all tests share, and must put them back in
 * a finally block.
 */
using Server;

namespace Tests;

// What a changed client may try.
public sealed partial class PossessionTests
{
    [Fact]
    public void WhatMayFailFailsWhicheverWayItIsAskedFor()
    {
        const int tries = 40;
        // A rate of 1000 always succeeds, so a lower one may fail. Offers that ask for a pet are
        // left out because the loop supplies only things and currency.
        var offer = Common.m_Configs.ExchangeItem.Find(offer => offer.rate < 1000
            && offer.requireInfos.TrueForAll(need => need.petId < 1))!;
        var made = 0;
        for (var i = 0; i < tries; i++)
        {
            foreach (var need in offer.requireInfos)
            {
                // At least one is given, also where the row names no number.
                _world.Bag.Give(_ann, need.itemId, Math.Max(1, need.itemNum));
                _world.Bag.Earn(_ann, ((ECurrecyType)need.currencyType, need.currencyValue));
            }

            made += Ask<Item_Compose.response>(_ann, new Item_Compose.request { ID = offer.ID }).isOK ? 1 : 0;
        }

        // Between 20 and 39 of 40 succeed: the offer works more often than not, but not every
        // time.
        Assert.InRange(made, tries / 2, tries - 1);
    }

    /// <summary>Pets that are asked for by their looks are due as well, and only in a life that isn't excluded.</summary>
    [Fact]
    public void NobodyIsSparedThePetThatARecipeAsksFor()
    {
        var offer = Common.m_Configs.ExchangeItem.Find(offer => offer.rate == 1000 && offer.requireInfosVip.Count == 0)!;
        // The row's own needs are kept here, to be restored even when a check fails.
        var (pet, needs) = (_world.Pets.GiveFree(_ann, Common.m_Configs.Monster[0].ID, 1), offer.requireInfos);
        bool Make() => Ask<Item_Compose.response>(_ann, new Item_Compose.request { ID = offer.ID }).isOK;
        try
        {
            // One more than the pet's own picture, so the pet doesn't match.
            offer.requireInfos = [new() { petImage = (int)pet.imageId + 1 }];
            Assert.False(Make());
            // The looks match now, but the pet is in life 2, which is excluded.
            offer.requireInfos = [new() { petImage = (int)pet.imageId, banTrans = 2 }];
            pet.trans = 2;
            Assert.False(Make());
            pet.trans = 1;
            // Life 1 is allowed, so only the binding can be the reason for this refusal.
            pet.bind = 1;
            Assert.False(Make());
            pet.bind = 0;
            Assert.True(Make());
            // The pet is the price and has to be gone.
            Assert.DoesNotContain(pet, _ann.Pets.Values);
        }
        finally
        {
            offer.requireInfos = needs;
        }
    }

    [Fact]
    public void PointsThatAreSpreadAnewHealNobody()
    {
        const int life = 30, points = 40;
        var role = _ann.Role;
        role.vitality = points;
        (role.hp, role.hpMax) = (life, 4 * points + Character.FirstLife);
        // Vitality goes from 40 to 0 and back, and the greatest life falls and rises with it. If a
        // round added as little as 2 life, five would end at 40, outside the range of 25 to 35.
        for (var i = 0; i < 5; i++)
        {
            _world.Character.SetPoints(_ann, 0, points, 0, 0);
            _world.Character.SetPoints(_ann, points, 0, 0, 0);
        }

        Assert.InRange(role.hp, life - 5, life + 5);
    }

    [Fact]
    public void PointsOfANewRoleAddLifeAsLaterOnesDo()
    {
        var player = _world.Create(new() { name = "new", vitality = 15, speed = 5 });
        var life = player.Role.hpMax;
        _world.Character.SetPoints(player, 0, 0, 0, 0);
        // 15 points of vitality at 4 life each make 60, and the remaining 5 come from speed.
        // Without any points 100 are left.
        Assert.Equal((165, 100), (life, player.Role.hpMax));
    }

    /// <summary>What strengthened things add to the life in a battle stays there.</summary>
    [Fact]
    public void BattlesThatAreLeftHealNobody()
    {
        const int life = 20;
        // Worn and strengthened by 300, so the life in battle is far above the 20 that the role
        // has outside.
        _ann.Items[1] = new() { itemIndex = 1, itemId = Armour, itemStorge = (long)ItemStorge.ARMOR, itemUpPvEAttr = [300, 0, 0, 0] };
        _ann.Role.hp = life;
        for (var i = 0; i < 3; i++)
        {
            _world.Wild.Start(_ann, [Common.m_Configs.Monster[0]]);
            _ann.Fight!.Abandon(_ann);
        }

        Assert.Equal((null, life), (_ann.Fight, _ann.Role.hp));
    }

    /// <summary>Others may end a task while its owner still fights for it, or he may leave the battle to his friends.</summary>
    [Theory]
    [InlineData(true, true, 1)]
    [InlineData(false, true, 0)]
    [InlineData(true, false, 0)]
    public void OnlyWhoFightsForHisTaskEndsIt(bool isHeld, bool stays, int ended)
    {
        var rows = Common.m_Configs;
        // Any task will do that ends with a battle against the person who closes it.
        var row = rows.Task.Find(task => rows.GetNpcScriptByID(task.endScript)?.script?.func == "taskBattle")!;
        var foe = rows.GetNpcByID(row.endNpc)!;
        (_ann.Role.map, _ann.Role.nowPos) = (foe.map, new() { x = foe.x, y = foe.y });
        _ann.Role.level = 100;
        _ann.Tasks[row.ID] = new() { taskId = row.ID, taskStatus = (long)SprotoType.TaskStatus.ACCEPT, taskSchedule = 100 };
        _world.Teams.Form([_ann, _bob]);
        _world.Receive(_ann, new Npc_NpcInteract.request { npcId = foe.ID, npcArg = new() { taskId = row.ID, scriptId = row.endScript } },
            null);
        var fight = _ann.Fight!;
        // As if somebody else had ended the task in the meantime.
        if (!isHeld)
            _ann.Tasks.Clear();
        // The battle goes on with _bob alone.
        if (!stays)
            fight.Abandon(_ann);
        // Only what the victory itself sends may be counted.
        _ann.Packets.Clear();
        // Calls what follows a victory directly, without fighting the battle out.
        fight.Won!();
        Assert.Equal(ended, RuleTests.Heard<System_CommonNotify.request>(_ann).Count);
    }

    /// <summary>Who waits for a pet takes no other one for it.</summary>
    [Theory]
    [InlineData(1001, 0, false)]
    [InlineData(1003, 1, false)]
    [InlineData(1003, 0, true)]
    public void OnlyThePetThatIsWaitedForIsTaken(long kind, long locked, bool isTaken)
    {
        const int handsInPet = 7;
        var row = Common.m_Configs.Task.Find(task => task.waitPet.petId == 1003)!;
        var (type, person) = (row.type, Common.m_Configs.GetNpcByID(row.endNpc)!);
        // The role owns a pet of the right kind in all cases, but it fights. The one that is
        // offered must be judged by itself: another kind or a locked pet stays, even so.
        var (waited, given) = (Pet(1003, 5), Pet(kind, 5));
        (waited.status, given.status) = ((long)PetStatus.BATTLE, (long)PetStatus.REST);
        given.petLock = locked;
        _ann.Tasks[row.ID] = new() { taskId = row.ID, taskStatus = (long)SprotoType.TaskStatus.ACCEPT };
        (_ann.Role.map, _ann.Role.nowPos) = (person.map, new() { x = person.x, y = person.y });
        try
        {
            // The shared row is turned into a task that takes a pet, and gets its type back below.
            row.type = handsInPet;
            Say(_ann, new Npc_NpcInteract.request
            {
                npcId = person.ID,
                npcArg = new() { taskId = row.ID, scriptId = row.endScript, petIndex = given.petIndex },
            });
            Assert.Equal(!isTaken, _ann.Pets.ContainsValue(given));
        }
        finally
        {
            row.type = type;
        }
    }

    /// <summary>Who follows somebody doesn't lead him into battles, unless both are roles of one player.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void FollowersFightAlone(bool areOfOnePlayer)
    {
        const int spar = 5002;
        var foe = Common.m_Configs.Npc.Find(npc => npc.script.Contains(spar))!;
        foreach (var player in new[] { _ann, _bob })
            (player.Role.map, player.Role.nowPos) = (foe.map, new() { x = foe.x, y = foe.y });
        // With one account for both roles, the leader is drawn into the battle as well.
        if (areOfOnePlayer)
            _world.Accounts.Add(new() { Name = "ann", Roles = [_ann.Role.rid, _bob.Role.rid] });
        _world.Teams.Form([_ann, _bob]);
        // It is _bob, the follower, who asks for the battle.
        Say(_bob, new Npc_NpcInteract.request { npcId = foe.ID, npcArg = new() { scriptId = spar } });
        Assert.Equal((true, areOfOnePlayer), (_bob.Fight != null, _ann.Fight != null));
    }

    [Fact]
    public void WhoeverIsGoneIsHeardNoMore()
    {
        var ended = false;
        // A null packet tells the wire that it ends. Once seen, it stays noted whatever comes
        // after.
        _ann.Wire = (packet, _) => ended |= packet == null;
        _world.Remove(_ann.Role.rid);
        Assert.True(ended);
        Assert.Null(_ann.Wire);
    }
}
