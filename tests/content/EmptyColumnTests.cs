using Server;

namespace Tests;

/// <summary>Columns that the sample world leaves empty: what they change on the server once somebody fills them.</summary>
public sealed class EmptyColumnTests : IDisposable
{
    private const int Armour = 1307, Much = 77, Fox = 1001;

    private readonly World _world = Worlds.New();
    private readonly Player _me;
    private readonly List<Action> _restore = [];

    public EmptyColumnTests()
    {
        SampleWorld.Ship();
        (_world.Tables, _world.MapFile) = (Common.m_Configs, SampleWorld.Map);
        _me = _world.Players[1];
        (_me.Online, _me.Role.bagNum) = (true, 60);
    }

    private Configs Tables => _world.Tables!;

    public void Dispose() => _restore.ForEach(back => back());

    /// <summary>Each value is told of a thing, and counts while it is worn.</summary>
    [Theory]
    [InlineData("mp")]
    [InlineData("physicalDodge")]
    [InlineData("physicalHit")]
    [InlineData("physicalCrit")]
    [InlineData("block")]
    [InlineData("paralysisResist")]
    [InlineData("drunkResist")]
    [InlineData("dizzinessResist")]
    [InlineData("barrierResist")]
    public void AThingIsWorthWhatItsRowSays(string value)
    {
        var row = Tables.GetItemByID(Armour)!;
        var plain = Worn();
        foreach (var ending in new[] { "Min", "Max", "Fix" }.Where(ending => row.GetType().GetField(value + ending) != null))
            Fill(row, value + ending, Much);
        Assert.NotEqual(plain, Worn());

        (long, string) Worn()
        {
            _me.Items.Clear();
            _world.Bag.Give(_me, Armour, 1);
            _me.Items.Values.Single().itemStorge = (long)ItemStorge.ARMOR;
            return Strength();
        }
    }

    [Theory]
    [InlineData("mpMaxFix")]
    [InlineData("physicalHitFix")]
    [InlineData("physicalDodgeFix")]
    [InlineData("physicalCritFix")]
    [InlineData("blockFix")]
    [InlineData("poisonResistFix")]
    [InlineData("chaosResistFix")]
    [InlineData("paralysisResistFix")]
    [InlineData("sleepResistFix")]
    [InlineData("stoneResistFix")]
    [InlineData("drunkResistFix")]
    [InlineData("dizzinessResistFix")]
    [InlineData("barrierResistFix")]
    public void ALookIsWorthWhatItsRowSays(string column)
    {
        var title = Tables.Tile.Find(row => Tables.GetSkillAttrByID((int)row.attrId, null) != null)!;
        _me.Role.titleAttrIdList = [title.ID];
        var plain = Strength();
        Fill(Tables.GetSkillAttrByID((int)title.attrId)!, column, Much);
        Assert.NotEqual(plain, Strength());
    }

    [Fact]
    public void EveryGroupAndEveryPetOfItIsMet()
    {
        const int rare = 1479, always = int.MaxValue / 100;
        (_me.Role.map, _me.Role.nowPos) = (102, new() { x = 10, y = 10 });
        var areas = Tables.Encount.FindAll(row => row.mapId == _me.Role.map);
        var group = Tables.Group.Find(row => !areas.Exists(area => row.ID == area.group1 || row.ID == area.group2))!;
        for (var place = 3; place <= 10; place++)
        {
            foreach (var area in areas)
            {
                Fill(area, $"group{place}", group.ID);
                Fill(area, $"groupRate{place}", always);
            }

            Fill(group, $"petId{place}", new List<long> { rare });
            Fill(group, $"rate{place}", always);
            Assert.All(_world.Wild.Pick(_me, 5), pet => Assert.Equal(rare, pet.ID));
            Dispose();
            _restore.Clear();
            Assert.DoesNotContain(_world.Wild.Pick(_me, 5), pet => pet.ID == rare);
        }
    }

    [Fact]
    public void ATaskAlsoGivesOneOfSeveralThingsAndPets()
    {
        const long task = 800001;
        var row = Tables.GetTaskByID(task)!;
        Fill(row, nameof(row.randomItemReward), new List<taskReward> { new() { itemId = Armour, itemNum = 1 } });
        Fill(row, nameof(row.randomPetReward), new List<taskReward> { new() { petId = Fox } });
        _me.Tasks[task] = new() { taskId = task, taskStatus = (long)TaskStatus.ACCEPT };
        Assert.True(_world.Tasks.Finish(_me, task));
        Assert.Contains(_me.Items.Values, item => item.itemId == Armour);
        Assert.Contains(_me.Pets.Values, pet => pet.petId == Fox);
    }

    [Fact]
    public void SomeJourneysAreForThoseWhoPay()
    {
        var place = Tables.Transfer.Find(row => row.point is { map: > 0 })!;
        Fill(place, nameof(place.condtion), new List<transrequireInfo>());
        bool Go() => RuleTests.Ask<Transfer_TransferTo.response>(_me, new Transfer_TransferTo.request { point = place.ID }).isOK;
        Assert.True(Go());
        Fill(place, nameof(place.vip), 3);
        Assert.False(Go());
        _me.Role.vip = new() { level = 3 };
        Assert.True(Go());
    }

    [Fact]
    public void SomePetsAreNeitherReheatedNorFused()
    {
        var settings = Tables.GetConfig();
        var (pet, other) = (_world.Pets.Give(_me, Tables.GetMonsterByID(Fox)!, 50), _world.Pets.Give(_me, Tables.GetMonsterByID(Fox)!, 50));
        Assert.NotEqual(TextId.ConditionsNotMet, WhyNot());
        Fill(settings, nameof(settings.banReHeating), new List<int> { (int)pet.imageId });
        Fill(settings, nameof(settings.banRonghePetId), new List<int> { Fox });
        Assert.Equal((TextId.ConditionsNotMet, false), (WhyNot(), Fuse()));
        Dispose();
        Assert.True(Fuse());

        TextId WhyNot() => (TextId)RuleTests.Ask<Other_SystemTip.request>(_me,
            new Pet_PetReHeating.request { petIndex = pet.petIndex, times = 1 }).lanID;
        bool Fuse() => RuleTests.Ask<Pet_PetFusion.response>(_me,
            new Pet_PetFusion.request { mainPetIndex = pet.petIndex, subPetIndex = other.petIndex, subExPetIndex = -1 }).isOK;
    }

    /// <summary>A map may forbid a skill, and whom it reaches besides its target is a matter of its own.</summary>
    [Theory]
    [InlineData(nameof(SkillBattleDefine.banMap), 0)]
    [InlineData(nameof(SkillBattleDefine.targetEx), 1)]
    public void ASkillIsWhatItsRowSays(string column, int hits)
    {
        const int whirl = 23, behind = (int)BattleTarget.ENEMY_BEHIND_BACK;
        Assert.Equal(4, Cast());
        Fill(Tables.GetSkillBattleByID(whirl * 1000 + 1)!, column, column == nameof(SkillBattleDefine.targetEx) ? behind
            : new List<long> { _me.Role.map });
        Assert.Equal(hits, Cast());

        int Cast()
        {
            _me.Role.skills = [new() { skillId = whirl, skillLevel = 1 }];
            (_me.Role.hp, _me.Role.hpMax) = (50_000, 50_000);
            (_me.Role.mp, _me.Role.physicalAttack) = (_me.Role.mpMax = 5000, 1);
            _world.Wild.Start(_me, [.. Tables.Monster.Take(4)]);
            _me.Packets.Clear();
            _world.Receive(_me, new Battle_BattleRoleCmd.request
            {
                cmdType = (long)BattleCmd.MAGIC,
                cmdTarget = 25,
                cmdArg = $"{whirl}",
                roleType = (long)RoleType.ROLE,
            }, null);
            _world.Pass(40);
            var hit = RuleTests.Heard<Battle_BattleCmdSeq.request>(_me)[0].battleSeq!.First(step => step.skillInfo?.skillId == whirl)
                .damageInfos.OrEmpty().Sum(damage => damage.defenseDamages!.Count);
            _me.Fight?.Abandon(_me);
            return hit;
        }
    }

    [Fact]
    public void SomeMapsTakeNobodyAlongFaster()
    {
        _me.Role.walkSpeedUp = 90;
        Assert.True(Steps() > 20);
        Fill(Tables.GetMapNameByID((int)_me.Role.map)!, nameof(MapNameDefine.banSpeedUp), true);
        Assert.InRange(Steps(), 1, 10);

        int Steps()
        {
            _me.Walk.Set(Enumerable.Range(1, 60).Select(step => (_me.Role.nowPos.x + step, _me.Role.nowPos.y)));
            return _me.Walk.Pass(1).Count();
        }
    }

    [Fact]
    public void ClosedCellsOfAMapAreClosedForEverybody()
    {
        var (x, y) = (World.StartX, World.StartY);
        Fill(Tables.GetMapNameByID(101)!, nameof(MapNameDefine.banPos), new List<weatherInfo> { new() { x = (int)x, y = (int)y } });
        var ground = _world.GroundOf(101)!;
        Assert.Equal((false, true), (ground.IsOpen(x, y), ground.IsOpen(x + 1, y)));
    }

    [Fact]
    public void PeopleMayRide()
    {
        var person = Tables.Npc.Find(npc => npc is { map: 101, visable: true })!;
        Fill(person, nameof(person.ridePetImage), Much);
        _me.Role.map = person.map;
        Assert.Equal(Much, _world.People.Around(_me).roleAttr!.Find(card => card.rid == person.ID)!.ridePetImage);
    }

    [Fact]
    public void ATopUpMayBringSomethingBesides()
    {
        var offer = Tables.TradeReCharge.Find(row => row.extraReward.OrEmpty().Count == 0)!;
        Fill(offer, nameof(offer.extraReward), new List<rechargeReward> { new() { itemId = Armour, itemNum = 1 } });
        _world.Payments.Pay(RuleTests.Ask<Other_GetRechargeUrl.response>(_me, new Other_GetRechargeUrl.request { tradeId = offer.ID }).url);
        Assert.Contains(_me.Items.Values, item => item.itemId == Armour);
    }

    [Theory]
    [InlineData(nameof(NewItemMakeDefine.bList), nameof(NewItemMakeDefine.bListInfo))]
    [InlineData(nameof(NewItemMakeDefine.cList), nameof(NewItemMakeDefine.cListInfo))]
    public void SomeThingsMustBeStrongToBeRefined(string list, string least)
    {
        var row = Tables.NewItemMake[0];
        Fill(row, nameof(row.aList), new List<long>());
        Fill(row, list, new List<long> { Armour });
        Fill(row, nameof(row.needInslayNum), 0);
        Assert.Null(row.Lacking(Armour, 5, 5, 5, 5, 0));
        Fill(row, least, new NewItemMakerequireInfo { gong = 6 });
        Assert.Equal((0, 6), row.Lacking(Armour, 5, 5, 5, 5, 0));
    }

    private (long Block, string Role) Strength()
    {
        _world.Equipment.Strengthen(_me);
        return (_world.Equipment.BlockOf(_me), Convert.ToHexString(_me.Role.encode()));
    }

    private void Fill(object row, string column, object value)
    {
        var field = row.GetType().GetField(column)!;
        var before = field.GetValue(row);
        _restore.Add(() => field.SetValue(row, before));
        field.SetValue(row, value);
    }
}
