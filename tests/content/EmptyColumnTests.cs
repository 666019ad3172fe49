/*
 * Fills one column after another in rows of the sample tables and checks that the server then acts
 * differently. Each test gets a new world with one player, _me; it takes a result, calls Fill, and
 * takes the result again, mostly by sending the player's request through RuleTests.Ask or
 * World.Receive. The tables are the shared ones of Common.m_Configs, so changes to their rows have
 * to go through Fill: Dispose puts the old values back, after each test and, in some, in the
 * middle to see the old behaviour return.
 */
using Server;

namespace Tests;

/// <summary>Columns that the sample world leaves empty: what they change on the server once somebody fills them.</summary>
public sealed class EmptyColumnTests : IDisposable
{
    private const int Armour = 1307, Much = 77, Fox = 1001;

    private readonly World _world = Worlds.New();
    private readonly Player _me;
    /// <summary>
    /// Remembers what Fill has overwritten until Dispose. It can be filled again afterwards, which
    /// the test of groups and pets does in a loop.
    /// </summary>
    private readonly Columns _columns = new();

    public EmptyColumnTests()
    {
        SampleWorld.Ship();
        (_world.Tables, _world.MapFile) = (Common.m_Configs, SampleWorld.Map);
        _me = _world.Players[1];
        (_me.Online, _me.Role.bagNum) = (true, 60);
    }

    private Configs Tables => _world.Tables;

    public void Dispose() => _columns.Dispose();

    /// <summary>Each value is told of a thing, and counts while it is worn.</summary>
    [Theory]
    [InlineData("mp")]
    [InlineData("sp")]
    [InlineData("luck")]
    [InlineData("charm")]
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
        // For mp these are mpMin, mpMax and mpFix, as far as the row has them. If it had none,
        // nothing would be filled and the check below would fail.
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
        // Not every title has a row of attributes, so the first that has one is taken.
        var title = Tables.Tile.Find(row => Tables.GetSkillAttrByID((int)row.attrId) != null)!;
        // The title is worn before the first measurement, so the two differ by nothing but the
        // filled column.
        _me.Role.titleAttrIdList = [title.ID];
        var plain = Strength();
        Fill(Tables.GetSkillAttrByID((int)title.attrId)!, column, Much);
        Assert.NotEqual(plain, Strength());
    }

    [Fact]
    public void EveryGroupAndEveryPetOfItIsMet()
    {
        // This rate, 21474836, must outweigh all others for the check of every pet to hold, and is
        // still small enough to add up several within an int.
        const int rare = 1479, always = int.MaxValue / 100;
        (_me.Role.map, _me.Role.nowPos) = (102, new() { x = 10, y = 10 });
        var areas = Tables.Encount.FindAll(row => row.mapId == _me.Role.map);
        // A group that no area of this map has as its first or second, so its pets can be met only
        // through the column being tried.
        var group = Tables.Group.Find(row => !areas.Exists(area => row.ID == area.group1 || row.ID == area.group2))!;
        // Areas and groups number their columns alike, so one turn tries both: at 3 the areas get
        // group3 and the group gets petId3.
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
            // Puts the rows back within the loop. The rare pet must then be gone, and the next
            // place is tried without help from this one.
            Dispose();
            Assert.DoesNotContain(_world.Wild.Pick(_me, 5), pet => pet.ID == rare);
        }
    }

    [Fact]
    public void ATaskAlsoGivesOneOfSeveralThingsAndPets()
    {
        const long task = 800001;
        var row = Tables.GetTaskByID(task)!;
        // A list with one entry leaves chance no choice, so the outcome is certain although the
        // reward is drawn at random.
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
        // Emptied so that at first no task or thing is asked for, and a refusal has another
        // reason.
        Fill(place, nameof(place.condtion), new List<transrequireInfo>());
        bool Go()
        {
            _me.Role.nowPos = new();                                       // nobody pays for a way to where he stands
            return RuleTests.Ask<Transfer_TransferTo.response>(_me, new Transfer_TransferTo.request { point = place.ID }).isOK;
        }

        Assert.True(Go());
        _me.Role.nowPos.x++;
        Assert.False(RuleTests.Ask<Transfer_TransferTo.response>(_me, new Transfer_TransferTo.request { point = place.ID }).isOK);
        Fill(place, nameof(place.vip), 3);
        Assert.False(Go());
        // Level 3 is enough for a place that asks for 3.
        _me.Role.vip = new() { level = 3 };
        Assert.True(Go());
        // Both the task and the thing are needed. The refused journey with only the thing must
        // leave it in the bag, as the last one still needs it; that one then takes it.
        Fill(place, nameof(place.condtion),
            new List<transrequireInfo> { new() { finshTaskId = 8000, itemId = Armour, itemNum = 1 } });
        Assert.False(Go());
        _world.Bag.Give(_me, Armour, 1);
        Assert.False(Go());
        _me.Role.finishTasks = [8000];
        Assert.True(Go());
        Assert.Empty(_me.Items);
    }

    [Fact]
    public void SomePetsAreNeitherReheatedNorFused()
    {
        var settings = Tables.GetConfig();
        var (pet, other) = (_world.Pets.Give(_me, Tables.GetMonsterByID(Fox)!, 50), _world.Pets.Give(_me, Tables.GetMonsterByID(Fox)!, 50));
        // Only this one reason is ruled out here; the answer may name another, such as what the
        // player lacks.
        Assert.NotEqual(TextId.ConditionsNotMet, WhyNot());
        // The two bans go by different numbers: reheating by the picture of the pet, fusing by its
        // own ID.
        Fill(settings, nameof(settings.banReHeating), new List<int> { (int)pet.imageId });
        Fill(settings, nameof(settings.banRonghePetId), new List<int> { Fox });
        Assert.Equal((TextId.ConditionsNotMet, false), (WhyNot(), Fuse()));
        // The refused fusion has left both pets alone, so the same two can be fused once the bans
        // are lifted.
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
        // The skill reaches all four monsters of the fight as long as its row is unchanged.
        Assert.Equal(4, Cast());
        // The row of a skill at one level is its number times 1000 plus the level: 23001 here. A
        // ban on the player's map leaves no hit, while reaching only behind the target leaves the
        // target alone.
        Fill(Tables.GetSkillBattleByID(whirl * 1000 + 1)!, column, column == nameof(SkillBattleDefine.targetEx) ? behind
            : new List<long> { _me.Role.map });
        Assert.Equal(hits, Cast());

        int Cast()
        {
            // Set anew for every cast, so the second starts with the same health and mana as the
            // first.
            _me.Role.skills = [new() { skillId = whirl, skillLevel = 1 }];
            (_me.Role.hp, _me.Role.hpMax) = (50_000, 50_000);
            (_me.Role.mp, _me.Role.physicalAttack) = (_me.Role.mpMax = 5000, 1);
            _world.Wild.Start(_me, [.. Tables.Monster.Take(4)]);
            // What was sent earlier has to go, since the first battle sequence in the list is
            // taken for this round below.
            _me.Packets.Clear();
            _world.Receive(_me, new Battle_BattleRoleCmd.request
            {
                cmdType = (long)BattleCmd.MAGIC,
                cmdTarget = 25,
                cmdArg = $"{whirl}",
                roleType = (long)RoleType.ROLE,
            }, null);
            _world.Pass(40);
            // Counts everyone hurt in the step of this skill. The step must be there even if the
            // skill is banned, as First would throw otherwise; its list of damage may be null.
            var hit = RuleTests.Heard<Battle_BattleCmdSeq.request>(_me)[0].battleSeq!.First(step => step.skillInfo?.skillId == whirl)
                .damageInfos.OrEmpty().Sum(damage => damage.defenseDamages!.Count);
            // Leaves the fight, if it still goes on, so that the next cast can start another.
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
            // Sixty cells straight ahead are more than either bound, so it is the speed and not
            // the end of the way that keeps the count low on the second walk.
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
        // The neighbour stays open: the ban closes this cell and not its surroundings.
        Assert.Equal((false, true), (ground.IsOpen(x, y), ground.IsOpen(x + 1, y)));
    }

    [Fact]
    public void PeopleMayRide()
    {
        var person = Tables.Npc.Find(npc => npc is { map: 101, visable: true })!;
        Fill(person, nameof(person.ridePetImage), Much);
        // Around shows who is on the player's map, so he has to be on that of the person.
        _me.Role.map = person.map;
        Assert.Equal(Much, _world.People.Around(_me).roleAttr!.Find(card => card.rid == person.ID)!.ridePetImage);
    }

    [Fact]
    public void ATopUpMayBringSomethingBesides()
    {
        // An offer without extras, whether its list is null or empty, so the armour can come only
        // from the filled column.
        var offer = Tables.TradeReCharge.Find(row => row.extraReward.OrEmpty().Count == 0)!;
        Fill(offer, nameof(offer.extraReward), new List<rechargeReward> { new() { itemId = Armour, itemNum = 1 } });
        // The same way as a real top-up: the answer to the request has the address for this
        // purchase, and paying that address brings the goods.
        _world.Payments.Pay(RuleTests.Ask<Other_GetRechargeUrl.response>(_me, new Other_GetRechargeUrl.request { tradeId = offer.ID }).url);
        Assert.Contains(_me.Items.Values, item => item.itemId == Armour);
    }

    [Theory]
    [InlineData(nameof(NewItemMakeDefine.bList), nameof(NewItemMakeDefine.bListInfo), nameof(NewItemMakerequireInfo.gong), 0)]
    [InlineData(nameof(NewItemMakeDefine.cList), nameof(NewItemMakeDefine.cListInfo), nameof(NewItemMakerequireInfo.min), 2)]
    [InlineData(nameof(NewItemMakeDefine.cList), nameof(NewItemMakeDefine.cListInfo), nameof(NewItemMakerequireInfo.xue), 3)]
    public void SomeThingsMustBeStrongToBeRefined(string list, string least, string value, int lacking)
    {
        var row = Tables.NewItemMake[0];
        // The armour must be found in the list under test and not in the first one, so that one is
        // emptied.
        Fill(row, nameof(row.aList), new List<long>());
        Fill(row, list, new List<long> { Armour });
        Fill(row, nameof(row.needInslayNum), 0);
        // Null means that nothing is lacking. The four fives are the strengths of the thing, and
        // no least values are set yet.
        Assert.Null(row.Lacking(Armour, 5, 5, 5, 5, 0));
        var needs = new NewItemMakerequireInfo();
        Fill(needs, value, 6);
        Fill(row, least, needs);
        // The first number says which of the four strengths is too low, counted from 0, the second
        // how much is needed: 5 is less than 6. With min it is number 2, with xue number 3.
        Assert.Equal((lacking, 6), row.Lacking(Armour, 5, 5, 5, 5, 0));
    }

    [Fact]
    public void SomeThingsMustBeStrongToBeMaterial()
    {
        Assert.True(new itemMakeForNewInfo().IsMetBy(0, 0, 0, 0));
        // Three strengths are ample and one is short by 1. The third number answers to fyNeed, the
        // fourth to mjNeed.
        Assert.False(new itemMakeForNewInfo { fyNeed = 6 }.IsMetBy(9, 9, 5, 9));
        Assert.False(new itemMakeForNewInfo { mjNeed = 6 }.IsMetBy(9, 9, 9, 5));
    }

    /// <summary>Each part of what a top-up brings may be money or experience of sponsors.</summary>
    [Fact]
    public void TopUpsBringEveryKindOfReward()
    {
        const int diamonds = (int)ECurrecyType.Diamond, worth = 1000;
        var (all, day) = (Tables.ReCharge[0], Tables.ReChargeEveryDay[0]);
        // The three rewards bring 1, 10 and 100 diamonds. The sum of 111 below shows that each
        // came exactly once, and a missing one can be told from the digits.
        Fill(all, nameof(all.items), new List<ReChargeReward> { new() { currencyType = diamonds, currencyValue = 1, vipExp = worth } });
        Fill(day, nameof(day.items), new List<ReChargeEReward> { new() { currencyType = diamonds, currencyValue = 10, vipExp = worth } });
        Fill(Tables.GetConfig(), nameof(ConfigDefine.firstRechargeItem),
            new List<familyBattleReward> { new() { currencyType = diamonds, currencyValue = 100, vipExp = worth } });
        // The day is begun before today's top-up is written into the role.
        _world.Days.Begin(_me);
        (_me.Role.rechargeDenar, _me.Role.everyDayRecharge) = (worth, worth);
        // Starts the sponsor's experience at 0, so that it can be compared with exactly three
        // times 1000.
        _me.Role.vip = new();
        foreach (var request in new SprotoTypeBase[]
        {
            new ReCharge_GetAddChargeReward.request { getId = all.ID }, new ReCharge_GetFirstReChargeReward.request(),
            new ReCharge_rechargeEveryGetReward.request { action = 2, Id = day.ID },
        })
            _world.Receive(_me, request, null);
        Assert.Equal((111, 3 * worth), (_me.Role.denar, _me.Role.vip!.exp));

        var (offer, sponsored) = (Tables.TradeReCharge[0], Tables.NewReChargeNomal[^1]);
        Fill(offer, nameof(offer.reward), new List<rechargeReward> { new() { vipExp = worth } });
        Fill(sponsored, nameof(sponsored.extraReward), new List<NewReChargeNomalInfo> { new() { itemId = Armour, itemNum = 1 } });
        _world.Payments.Simulate(_me, offer.ID);
        // A lower bound, as a purchase may bring experience of its own besides the 1000 of the
        // filled reward.
        Assert.True(_me.Role.vip.exp >= 4 * worth);
        Assert.True(_world.Payments.Simulate(_me, sponsored.ID));
        Assert.Contains(_me.Items.Values, item => item.itemId == Armour);
    }

    [Fact]
    public void ALineOfTasksEndsWithEveryKindOfReward()
    {
        var row = Tables.TaskExplan[0];
        Fill(row, nameof(row.reward), new List<taskexinfo> { new() { active = 5, lockDenar = 6 } });
        // The activity starts at 0, so the 5 afterwards is the reward alone.
        _world.Days.SetActive(_me, 0);
        _world.Tasks.EndLine(_me, row.ID);
        Assert.Equal((5, 6), (_me.Role.active.times, _me.Role.lockDenar));
    }

    [Fact]
    public void ExchangesMayAskForStrengthAndRebirths()
    {
        var offer = new ExchangeItemDefine { requireInfos = [new() { itemId = Armour, itemNum = 1, itemLevel = 2 }] };
        _world.Bag.Give(_me, Armour, 1);
        // WhyNot returns the default value if nothing stands in the way. Here the player has the
        // armour, but at a lower level than 2.
        Assert.NotEqual(default, _me.Belongings.WhyNot(offer));
        _me.Items.Values.Single().itemUpLevel = 2;
        Assert.Equal(default, _me.Belongings.WhyNot(offer));

        // The same for pets: a fox without a rebirth isn't enough, one with a single rebirth is.
        var (pet, need) = (_world.Pets.GiveFree(_me, Fox, 50), new requireInfo { petId = Fox, petTrans = 1 });
        Assert.NotEqual(default, _me.Belongings.WhyNot(pet, need));
        pet.trans = 1;
        Assert.Equal(default, _me.Belongings.WhyNot(pet, need));
    }

    [Theory]
    [InlineData(nameof(airBusArg.needgold))]
    [InlineData(nameof(airBusArg.needdenar))]
    public void ACoachTakesEveryKindOfMoney(string column)
    {
        var coachman = Tables.Npc.Find(npc => npc is { airBusWay.Count: > 0, airBusArg.needstone: > 0 })!;
        var mate = _world.Create(new() { rid = 2, name = "Bob" });
        mate.Online = true;
        _world.Teams.Form([_me, mate]);
        // Covers the stones that the coach costs anyway, so the first ride can fail only for the
        // filled column.
        _me.Role.stone = 100_000;
        Fill(coachman.airBusArg, column, Much);
        Assert.Equal(coachman.map, Ride());
        // needgold is paid in OnLine and needdenar in Diamond. The player gets exactly 77 of the
        // right one, so both balances must end at 0.
        _world.Bag.Earn(_me, (column == nameof(airBusArg.needgold) ? ECurrecyType.OnLine : ECurrecyType.Diamond, Much));
        Assert.Equal(coachman.airBusWay[^1].map, Ride());
        Assert.Equal((0, 0), (_me.Role.gold, _me.Role.denar));
        // The mate hears that the leader has paid; he himself was given no money.
        Assert.Equal(2, RuleTests.Heard<Other_SystemTip.request>(mate).Count(tip => tip.lanID == (long)TextId.LeaderPaidForAll));

        long Ride()
        {
            // Goes back to the coachman before each ride, as the coach is boarded by talking to
            // him. A refused ride leaves the player on this map, which the result then shows.
            _world.Walking.Travel(_me, coachman.map, coachman.x, coachman.y);
            var line = Tables.NpcScript.Find(row => row.script?.func == "joinBus")!.ID;
            for (var i = 0; i < 2; i++)
                _world.Receive(_me, new Npc_NpcInteract.request { npcId = coachman.ID, npcArg = new() { scriptId = line } }, 1);
            return _me.Role.map;
        }
    }

    /// <summary>Some services take things, from one or from everybody who comes along.</summary>
    [Theory]
    [InlineData(nameof(anwserScript.needItemId), 1)]
    [InlineData(nameof(anwserScript.needAllItem), 2)]
    public void AServiceMayCostThings(string column, int payers)
    {
        // A line without a least level, so that the fare alone decides.
        var line = Tables.NpcScript.Find(row => row.script is { func: "transferRole", map: > 0, level: 0 })!;
        var guide = Tables.Npc.Find(npc => npc.script.Contains((int)line.ID))!;
        var mate = _world.Create(new() { rid = 2, name = "Bob", bagNum = 60 });
        mate.Online = true;
        _world.Walking.Travel(_me, guide.map, guide.x, guide.y);
        _world.Walking.Travel(mate, guide.map, guide.x, guide.y);
        _world.Teams.Form([_me, mate]);
        // The number is the same for both columns; the column decides whether the leader alone or
        // everyone in the team pays two pieces.
        var fare = new anwserScript { needItemNum = 2 };
        Fill(fare, column, (long)Armour);
        Fill(line, nameof(line.anwserinfo), new List<anwserScript> { fare });
        var start = _me.Role.map;
        // Nobody has the thing yet, so the team must stay where it is.
        Ask();
        Assert.Equal(start, _me.Role.map);
        // Take(1) is the leader alone, Take(2) both. Those who pay get exactly the fare, so both
        // bags must be empty after the journey.
        foreach (var player in new[] { _me, mate }.Take(payers))
            _world.Bag.Give(player, Armour, 2);
        Ask();
        Assert.Equal((line.script!.map, 0, 0), (_me.Role.map, _me.Items.Count, mate.Items.Count));

        void Ask() => _world.Receive(_me, new Npc_NpcInteract.request { npcId = guide.ID, npcArg = new() { scriptId = line.ID } }, 1);
    }

    [Fact]
    public void NetsAndCallsCostWhatTheirRowsSay()
    {
        var net = Tables.Capture[0].needItems[0];
        Fill(net, nameof(net.itemNum), 2);
        _world.Bag.Give(_me, net.itemId, 1);
        // One net is too few if two are needed. The refused throw must not use it up, since only
        // one more is given before the next.
        Assert.Equal(0, Throw());
        _world.Bag.Give(_me, net.itemId, 1);
        Assert.Equal(0.1, Throw());
        double Throw() => _world.Catching.ThrowNet(_me, Tables.Monster[0], isByItself: false);
        Assert.Empty(_me.Items);

        var call = Tables.PetData.SelectMany(group => group.CatchInfo.OrEmpty()).First(entry => entry is { petId: > 0, itemId: > 0 });
        // Turns a call that costs a thing into one that costs money: thing and number are cleared,
        // then 77 denar are asked for.
        Fill(call, nameof(call.itemId), 0L);
        Fill(call, nameof(call.itemNum), 0);
        Fill(call, nameof(call.currencyType), PetDataInfooEnumA.denar);
        Fill(call, nameof(call.currencyValue), Much);
        bool Call() => RuleTests.Ask<NewPet_CatchPetByBook.response>(_me, new NewPet_CatchPetByBook.request { petId = call.petId }).isOK;
        Assert.False(Call());
        // Exactly the price: it is enough, and nothing is left over.
        _me.Role.denar = Much;
        Assert.True(Call());
        Assert.Equal(0, _me.Role.denar);
    }

    [Fact]
    public void SomeThingsStayOutOfThePublicDepot()
    {
        Fill(Tables.GetItemByID(Armour)!, nameof(ItemDefine.banPubDepot), true);
        _world.Bag.Give(_me, Armour, 1);
        Assert.False(RuleTests.Ask<Item_NewItemDepotSave.response>(_me,
            new Item_NewItemDepotSave.request { itemIndex = _me.Items.Keys.Single(), isPublic = true }).isOK);
    }

    [Theory]
    [InlineData(nameof(itemUpInfo.gold))]
    [InlineData(nameof(itemUpInfo.active))]
    public void StrengtheningTakesEveryKindOfMoney(string column)
    {
        var steps = Tables.ItemUp[0];
        // The first step of strengthening, which a new piece has before it.
        var step = steps.upNeedInfo.Find(one => one.upLevel == 1)!;
        Fill(step, column, Much);
        _world.Bag.Give(_me, steps.ID, 1);
        _world.Bag.Give(_me, step.needItemId, step.needItemNum);
        // More than enough of the other kinds of money, so that the first try can fail only for
        // the filled column.
        _world.Bag.Earn(_me, (ECurrecyType.Stone, 1_000_000), (ECurrecyType.Diamond, 1_000_000), (ECurrecyType.Medal, 1_000_000));
        _world.Days.Begin(_me);
        bool Strengthen() => RuleTests.Ask<Item_itemUpAndRand.response>(_me,
            new Item_itemUpAndRand.request { itemIndex = _me.Items.First(item => item.Value.itemId == steps.ID).Key, extra = "" }).isOK;
        Assert.False(Strengthen());
        // Gold and activity are both handed out, whichever of them the case asks for.
        _me.Role.gold = Much;
        _world.Days.SetActive(_me, Much);
        Assert.True(Strengthen());
    }

    [Fact]
    public void AWayMayBeClosed()
    {
        var way = Tables.MapWarp[0];
        // First makes sure that the way is found at its starting cell, so the null below comes
        // from closing it.
        Assert.Equal(way, _world.Walking.WayAt(way.fMap, way.fX, way.fY));
        Fill(way, nameof(way.isNotUse), true);
        Assert.Null(_world.Walking.WayAt(way.fMap, way.fX, way.fY));
    }

    /// <summary>Whoever isn't told how often he has to be reborn tries in vain.</summary>
    [Fact]
    public void ACaveMayAskForRebirths()
    {
        var cave = Tables.MowangFuben[0];
        Fill(cave.condiction, nameof(mowangFubenInfo.trans), 2);
        // One player is enough and his level is high, so the rebirths are left as the reason to
        // refuse him.
        Fill(cave.condiction, nameof(mowangFubenInfo.roleNum), 1);
        var guard = Tables.GetNpcByID(cave.actionNpc.npcId)!;
        _me.Role.level = 150;
        _world.Walking.Travel(_me, guard.map, guard.x, guard.y);
        // Clears what the journey to the guard has sent. Single below then wants exactly one
        // refusal from this talk.
        _me.Packets.Clear();
        _world.Receive(_me, new Npc_NpcInteract.request { npcId = guard.ID, npcArg = new() { scriptId = cave.actionNpc.npcScId } }, null);
        var told = RuleTests.Heard<Other_SystemTip.request>(_me).Single(tip => tip.lanID == (long)TextId.TooWeakForCave);
        // The last parameter of the message has to name the two rebirths that are asked for.
        Assert.Contains("2 轉", told.paraList![^1]);
    }

    [Fact]
    public void ATaskMayWaitForRebirths()
    {
        var row = Tables.GetTaskByID(800001)!;
        // Two separate demands: one on the player himself, one on a pet that he has to bring.
        var (asked, waited) = (new taskCondition { trans = 1 }, new waitPetInfo { petId = Fox, petTrans = 1 });
        Fill(row, nameof(row.condition), new List<taskCondition> { asked });
        Fill(row, nameof(row.waitPet), waited);
        _me.Tasks[row.ID] = new() { taskId = row.ID, taskStatus = (long)TaskStatus.ACCEPT };
        var pet = _world.Pets.Give(_me, Tables.GetMonsterByID(Fox)!, 50);
        var giver = Tables.GetNpcByID(row.endNpc)!;
        _world.Walking.Travel(_me, giver.map, giver.x, giver.y);
        // Three tries: without any rebirth, with that of the player, and with that of the pet too.
        // The first two must leave the task open for the third.
        Assert.False(End());
        _me.Role.trans = 1;
        Assert.False(End());
        pet.trans = 1;
        Assert.True(End());

        // Talks to the person with whom the task ends. It counts as finished once it is no longer
        // among the player's tasks.
        bool End()
        {
            var chosen = new NpcInteractArgInfo { scriptId = row.endScript, taskId = row.ID };
            _world.Receive(_me, new Npc_NpcInteract.request { npcId = giver.ID, npcArg = chosen }, 1);
            return !_me.Tasks.ContainsKey(row.ID);
        }
    }

    [Fact]
    public void AnActivityMayBeClosed()
    {
        Assert.NotNull(Tables.OpenActivity(1));
        Fill(Tables.GetActivityByID(1)!, nameof(ActivityDefine.isClose), true);
        Assert.Null(Tables.OpenActivity(1));
    }

    [Fact]
    public void AContestEndsToTheMinute()
    {
        var contest = Tables.GetActivityByID(1)!.need[0];
        long End() => RuleTests.Ask<Other_GetActivityRank.response>(_me, new Other_GetActivityRank.request { action = 1 }).overDate;
        var plain = End();
        Fill(contest, nameof(contest.min), 25);
        // The end is counted in seconds: 25 minutes move it by 1500.
        Assert.Equal(plain + 25 * 60, End());
    }

    /// <summary>
    /// Works out the player's values anew and returns them in a form that compares by content. The
    /// role is written as hexadecimal text because two byte arrays are equal only if they are the
    /// same array; block is asked for on its own.
    /// </summary>
    private (long Block, string Role) Strength()
    {
        _world.Equipment.Strengthen(_me);
        return (_world.Equipment.BlockOf(_me), Convert.ToHexString(_me.Role.encode()));
    }

    private void Fill(object row, string column, object value) => _columns.Fill(row, column, value);
}
