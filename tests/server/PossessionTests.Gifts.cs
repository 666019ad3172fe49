/*
 * Checks that rewards, prizes, lessons and treasures come as often as their rules say, and that
 * what finds no room waits elsewhere. Most tests put _ann into a state by hand, send requests with
 * Say or Ask, and compare her bag, pets and letters. Where a day matters, the world's clock is a
 * local variable that is moved by 86400 seconds, and _world.Pass or Days.Begin lets the world take
 * notice. Rows and rules in Common.m_Configs are shared, so tests that change them restore them at
 * the end.
 */
using Server;

namespace Tests;

// Rules give what they promise, and not more.
public sealed partial class PossessionTests
{
    [Fact]
    public void EachQuestionOfTheScholarPaysOnceADay()
    {
        const long scholar = 7010, test = 3098;
        // The clock reads this variable whenever it is asked, so adding to it below is enough to
        // change the day.
        var now = 1_800_000_000L;
        _world.Now = () => now;
        var (row, question) = (Common.m_Configs.GetNpcByID(scholar)!, Common.m_Configs.GetAnswerByID(4)!);
        (_ann.Role.map, _ann.Role.nowPos) = (row.map, new() { x = row.x, y = row.y + 1 });
        // Gives the first answer of the question, by its picture if it has one and otherwise by
        // its text.
        void Answer() =>
            Say(_ann, new Npc_NpcInteract.request
            {
                npcId = scholar,
                npcArg = new()
                {
                    scriptId = test,
                    answerId = question.ID,
                    result = question.answerInfo[0].img > 0 ? question.answerInfo[0].img : (long)question.answerInfo[0].txt,
                },
            });
        Answer();
        Answer();
        // 200 for the first answer and nothing for the second. The next day adds another 200.
        Assert.Equal(200, _ann.Role.stone);
        now += 86400;
        Answer();
        Assert.Equal(400, _ann.Role.stone);
    }

    /// <summary>A role that another takes it for has its day as well, before it comes into the game.</summary>
    [Fact]
    public void TheWageOfADayIsPaidOnce()
    {
        var now = 1_800_000_000L;
        _world.Now = () => now;
        // Both roles belong to one account, so _ann may take the wage for _bob.
        _world.Accounts.Add(new() { Name = "ann", Roles = [_ann.Role.rid, _bob.Role.rid] });
        // His day is begun, then a new one dawns that he hasn't begun when _ann asks for him.
        _world.Days.Begin(_bob);
        now += 86400;
        bool TakeWage() => Ask<WarOrder_ReceiveWarOrderDayWages.response>(_ann,
            new WarOrder_ReceiveWarOrderDayWages.request { pcRid = _bob.Role.rid }).isOK;
        var first = TakeWage();
        // Beginning the day afterwards must not make the wage due again.
        _world.Days.Begin(_bob);
        Assert.Equal((true, false), (first, TakeWage()));
    }

    /// <summary>People of the town think for a moment before they say yes.</summary>
    [Fact]
    public void WhoAsksTwiceIsGreetedOnce()
    {
        var stranger = People.FirstTraveller + 5;
        // The second request comes while the first is still being thought over.
        for (var i = 0; i < 2; i++)
            Say(_ann, new NewEmail_SendNewFrendRequest.request { targetRid = stranger });
        // Long enough for the answer to be sent, and for a second one if there were any.
        _world.Pass(4);
        Assert.Single(_world.Letters.All.Values.SelectMany(letters => letters), letter => letter.Text.senderRid == stranger);
    }

    [Fact]
    public void ACaveIsSweptByWhoHasMasteredIt()
    {
        _world.Days.Begin(_ann);
        (_ann.Role.mopUpCount, _ann.Role.dareBarrierPass) = (3, [1]);
        // Asks for three caves, of which only one may be swept: the count falls from 3 to 2, and
        // the things from the second floor come once.
        foreach (var cave in new[] { 1, 101, 102 })
            Say(_ann, new WarOrder_RemoteSweepNpc.request { pcRid = _ann.Role.rid, npcId = 1, dungeoId = cave });
        const long fromSecondFloor = 3013;
        Assert.Equal((2, 2), (_ann.Role.mopUpCount, Bag.CountOf(_ann, fromSecondFloor)));
    }

    /// <summary>A lesson goes from one pet to another by way of a book. What every pet can do stays with it.</summary>
    [Theory]
    [InlineData(10, 0, 0, 2)]
    [InlineData(10, 1, 0, 2)]
    [InlineData(8000, 0, 1, 0)]
    public void ALessonCanBePassedOn(long skill, long known, int left, long learnt)
    {
        const long extractor = 2018, teach = 1083;
        var (teacher, pupil) = (Pet(1001, 5), Pet(1003, 5));
        (teacher.skills, pupil.skills) =
            ([Lesson(2)], known == 0 ? [] : [Lesson(known)]);
        // The book is drawn with this thing, which is used up if the lesson can be taken out.
        _world.Bag.Give(_ann, extractor, 1);
        // The skill and its level are sent as one number: skill 10 at level 2 is 10002.
        Say(_ann, new Other_GetPetSkillFromItem.request
        {
            petIndex = teacher.petIndex,
            itemIndex = _ann.Items.Values.Last().itemIndex,
            skillBattleId = skill * 1000 + 2,
        });
        // Copied before use, as each book leaves the bag. Where the lesson stays with its pet
        // there may be no book at all, and the loop does nothing.
        foreach (var book in _ann.Items.Values.Where(item => item.itemId == Belongings.SkillBook).ToList())
            Say(_ann, new Item_ItemUse.request
            {
                itemIndex = book.itemIndex,
                itemNum = 1,
                itemScriptId = teach,
                data = [$"{pupil.petIndex}"],
            });
        // A pupil that knew level 1 must have level 2 in its stead. Two entries for the skill
        // would make SingleOrDefault throw.
        Assert.Equal((left, learnt), (teacher.skills.Count, pupil.skills.SingleOrDefault()?.skillLevel ?? 0));
        // The skills were set by hand without a new score, so the scores agree only if both steps
        // have reckoned them again. For skill 8000 nothing happens, and this must not hold.
        Assert.Equal(left == 0,
            teacher.score == PetMaker.Score(teacher) && pupil.score == PetMaker.Score(pupil) && Bag.CountOf(_ann, extractor) == 0);

        SkillInfo Lesson(long level) => new() { skillId = skill, skillLevel = level, skillType = PetMaker.Taught };
    }

    /// <summary>
    /// The window counts places without what all pets know, under the old rule, and none beyond the last that is open: there a skill
    /// stood that has a place less since its pet lost one of its own.
    /// </summary>
    [Theory]
    [InlineData(true, 3, 5, 7)]
    [InlineData(false, 1, 3, 5)]
    public void ASkillIsForgottenWhereItIsShown(bool isNew, long shown, long moved, long last)
    {
        const long fire = 10, ice = 21;
        var (pet, rule) = (Pet(1001, 5), Common.m_Configs.GetConfig());
        // Two skills that all pets know, then fire in a place beyond the last open one, and ice
        // without a place.
        pet.skills = [new() { skillId = 8000 }, new() { skillId = 9000 },
            new() { skillId = fire, skillType = PetMaker.Taught, skillPos = last }, new() { skillId = ice, skillType = PetMaker.Taught }];
        var before = rule.newPetSkillRule;
        try
        {
            rule.newPetSkillRule = isNew;
            // skillIndex counts from 1, so 4 means ice.
            Say(_ann, new NewPet_ChangePetSkillPos.request { petIndex = pet.petIndex, skillIndex = 4, toPos = moved });
            // Fire is brought back to the first place that is shown. Under the old rule the two
            // common skills aren't counted, which makes each place two less: 3 and 5 become 1 and
            // 3.
            Assert.Equal((shown, moved), (pet.skills[2].skillPos, pet.skills[3].skillPos));
            // Despite its name, skillId carries the place here and not the number of the skill.
            Say(_ann, new Pet_ForgetPetSkill.request { petIndex = pet.petIndex, skillId = shown });
            Assert.Equal(ice, pet.skills[^1].skillId);
            Assert.Equal(3, pet.skills.Count);
            // Fire's place is empty now, so asking for it again finds nothing. Ice hasn't moved up
            // and is still forgotten by its own place.
            _ann.Packets.Clear();
            Say(_ann, new Pet_ForgetPetSkill.request { petIndex = pet.petIndex, skillId = shown });
            Say(_ann, new Pet_ForgetPetSkill.request { petIndex = pet.petIndex, skillId = moved });
            Assert.Equal([(long)TextId.NothingThere, (long)TextId.SkillForgotten],
                RuleTests.Heard<Other_SystemTip.request>(_ann).Select(tip => tip.lanID));
        }
        finally
        {
            rule.newPetSkillRule = before;
        }
    }

    /// <summary>Whoever sits on it is heard there, and not where his own row says.</summary>
    [Theory]
    [InlineData(101, 0)]
    [InlineData(102, 1)]
    public void ATreasureLiesWhereItsRowSays(long map, long left)
    {
        const long treasureMap = 2019, keeper = 7112;
        var place = Common.m_Configs.DigTreasure[0];
        var before = place.pos;
        try
        {
            // Set to a fixed spot before the map is given. The role stands at the same x and y in
            // both cases, so only the map decides whether the treasure is found.
            place.pos = new() { map = 101, x = 20, y = 16 };
            _world.Bag.Give(_ann, treasureMap, 1);
            (_ann.Role.map, _ann.Role.nowPos) = (map, new() { x = 20, y = 16 });
            // Who is seen around the role has to be told as being on its map, the keeper included.
            Assert.All(_world.People.Around(_ann).roleAttr!, person => Assert.Equal(map, person.map));
            Say(_ann, new Npc_NpcInteract.request
            {
                npcId = keeper,
                npcArg = new() { scriptId = place.npcScId, npcExtraId = place.ID },
            });
            // The treasure map is used up at the right spot and kept on the other map.
            Assert.Equal(left, Bag.CountOf(_ann, treasureMap));
        }
        finally
        {
            place.pos = before;
        }
    }

    /// <summary>However it leaves the bag.</summary>
    [Fact]
    public void ATreasuresKeeperComesAndGoesWithItsMaps()
    {
        const long treasureMap = 2019, keeper = 7112;
        _world.Bag.Give(_ann, treasureMap, 2);
        var maps = _ann.Items.Values.Where(item => item.itemId == treasureMap).ToList();
        // Both maps lead to one treasure, so its keeper has to stay until the last of them is
        // gone.
        maps.ForEach(map => map.digTreasure = maps[0].digTreasure);
        _ann.Role.map = Common.m_Configs.GetDigTreasureByID(maps[0].digTreasure)!.pos.map;
        Assert.Contains(_world.People.Around(_ann).roleAttr!, role => role.rid == keeper);

        _ann.Packets.Clear();
        Assert.Equal(2, maps.Sum(map => map.overlay));
        // One map is still left, and so nobody may be told that the keeper goes.
        _world.Bag.Take(_ann, maps[0], 1);
        Assert.DoesNotContain(RuleTests.Heard<Role_RoleInfoList.request>(_ann), told => told.roleAttr!.Exists(role => role.rid == keeper));
        // Drop is another way out of the bag than Take, and must send the keeper away as well.
        Bag.Drop(_ann, maps[^1]);
        Assert.Contains(RuleTests.Heard<Role_RoleInfoList.request>(_ann),
            told => told.roleAttr!.Exists(role => role is { rid: keeper, aoiDelete: true }));

        _ann.Packets.Clear();
        // Putting the map back has to bring the keeper back without a new search of the
        // surroundings.
        _world.Bag.Put(_ann, maps[^1]);
        Assert.Contains(RuleTests.Heard<Role_RoleInfoList.request>(_ann),
            told => told.roleAttr!.Exists(role => role is { rid: keeper, aoiDelete: false }));
    }

    /// <summary>Unless it wears that one now.</summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 0)]
    public void APetTakesAnAuraThatItHasHadBefore(long now, long left)
    {
        const long ring = 4031, dressPet = 5017;
        var pet = Pet(1001, 5);
        // The pet has had both auras. The ring gives aura 1, so it is used up when aura 2 is worn
        // and kept when aura 1 is worn already.
        pet.petAruaIds = [1, 2];
        pet.petUseAruaId = now;
        _world.Bag.Give(_ann, ring, 1);
        Say(_ann, new Item_ItemUse.request
        {
            itemIndex = _ann.Items.Keys.Single(),
            itemNum = 1,
            itemScriptId = dressPet,
            data = [$"{pet.petIndex}"],
        });
        Assert.Equal((1, left), (pet.petUseAruaId, Bag.CountOf(_ann, ring)));
    }

    [Fact]
    public void PetsLearnFromBreadAlone()
    {
        const long reins = 4001;
        var pet = Pet(1001, 5);
        pet.status = (long)PetStatus.BATTLE;
        _world.Bag.Give(_ann, reins, 1);
        // The client puts reins on the list of things to be eaten. They are no food, so after a
        // moment both the pet's level and the reins must be unchanged.
        Say(_ann, new WaiGua_NomalSettingEatExpItem.request { autoEatExpItemFlg = true, eatTypeList = [reins] });
        _world.Pass(1);
        Assert.Equal((5, 1), (pet.level, Bag.CountOf(_ann, reins)));
    }

    [Fact]
    public void PrizesWaitWhileTheBagIsFull()
    {
        var now = 1_800_000_000L;
        _world.Now = () => now;
        _ann.Role.bagNum = 1;
        // Fills the only place, so that the prize can't go into the bag.
        _world.Bag.Give(_ann, Armour, 1);
        _world.Days.Begin(_ann);
        // -1 opens the quiz. After that each request names the question that is due.
        Say(_ann, new Role_EveryDayQuestion.request { ID = -1 });
        // Goes on until the count of questions has passed 8, by which time the prize has been
        // earned.
        while (_ann.Role.questionTimes!.times <= 8)
            Say(_ann, new Role_EveryDayQuestion.request { ID = _ann.Role.questionTimes.no });
        Assert.Equal(2021, _ann.Mails.Single().emailAttach!.Single().itemId);
    }

    [Fact]
    public void AQuizInTheMiddleGoesOnAfterMidnight()
    {
        var now = 1_800_000_000L;
        _world.Now = () => now;
        _world.Days.Begin(_ann);
        Say(_ann, new Role_EveryDayQuestion.request { ID = -1 });
        for (var i = 0; i < 3; i++)
            Say(_ann, new Role_EveryDayQuestion.request { ID = _ann.Role.questionTimes!.no });
        // The question that the window still shows when the day changes.
        var asked = _ann.Role.questionTimes!.no;
        now += 86400;
        Say(_ann, new Role_EveryDayQuestion.request { ID = asked });
        // Four answers bring the count to 5. Had midnight begun the quiz anew, it would be lower.
        Assert.Equal(5, _ann.Role.questionTimes.times);
    }

    /// <summary>Others may have come while the battle went on.</summary>
    [Fact]
    public void CaughtPetsFindAPlaceOrWait()
    {
        var kind = Common.m_Configs.GetMonsterByID(1001)!;
        for (var i = 0; i < Pets.Most; i++)
            _world.Pets.Give(_ann, kind, 1);
        // The places of the depot's first pages, all of which are empty at the start.
        var places = (int)Depots.FirstPages * Depot.PageSize;
        // Two more than the depot holds. They are caught at level 7, which tells them from the
        // pets of level 1 given before.
        for (var i = 0; i < places + 2; i++)
            _world.Catching.Bring(_ann, kind, 7);
        var sent = _ann.Enclosed.Values.SelectMany(letter => letter.Pets.Values).Count(pet => pet.level == 7);
        // Pets come first to the role, then to the depot, and the last two by letter.
        Assert.Equal((Pets.Most, places, 2), (_ann.Pets.Count, _ann.Depot.Pets.Count, sent));
    }

    [Fact]
    public void APetLeftForSomebodyComesAlongWhereTheDepotIsFull()
    {
        const long pig = 1013;
        // Places in the depot are counted from 1. With all of them taken, the pet has to come to
        // the role itself.
        for (var place = 1; place <= Depots.FirstPages * Depot.PageSize; place++)
            _ann.Depot.Pets[place] = new() { petId = 1001 };
        _world.Depots.Leave(_ann, pig);
        Assert.Equal(pig, Assert.Single(_ann.Pets.Values).petId);
    }

    /// <summary>A draw takes place when its day is over, even if nobody looks for a
    /// week, and also when a winner has left the game.</summary>
    [Fact]
    public void PrizesOfTheDailyDrawComeByThemselves()
    {
        var now = 1_800_000_000L;
        _world.Now = () => now;
        var players = Enumerable.Range(0, 60).Select(i => Enter($"客{i}")).ToList();
        // Keeps the day of the draw, as now moves on before this request is sent.
        var day = new Lottery_LotteryEveryRechargeInfo.request { date = now };
        foreach (var player in players)
        {
            player.Role.cashPoint = 30;
            Say(player, new Lottery_LotteryEveryRechargeBuy.request { date = now });
        }

        // A single step after a whole week has to hold the draw that was due in between.
        now += 7 * Days.SecondsOfDay;
        _world.Pass(1);
        // The players start with nothing in their bags, so whoever owns something has won.
        var winners = players.FindAll(player => player.Items.Count > 0);
        Assert.NotEmpty(winners);
        Assert.All(players, player =>
            Assert.Contains(winners.Contains(player) ? TextId.PayersDrawWon : TextId.PayersDrawLost, Told(player)));
        var before = Ask<Lottery_LotteryEveryRechargeInfo.response>(_ann, day).rewardList!.Count;
        // A winner who no longer exists is left out of the list, and asking for it must still
        // work.
        _world.Remove(winners[0].Role.rid);
        Assert.Equal(before - 1, Ask<Lottery_LotteryEveryRechargeInfo.response>(_ann, day).rewardList!.Count);
    }

    [Fact]
    public void APriceInTwoPartsIsPaidAsAWhole()
    {
        _world.Bag.Earn(_ann, (ECurrecyType.Stone, 100));
        // Each part could be paid from 100, but together they are 120. Nothing may be taken for
        // the first part when the second can't be paid.
        Assert.False(_world.Bag.Pay(_ann, (ECurrecyType.Stone, 60), (ECurrecyType.Stone, 60)));
        Assert.Equal(100, _ann.Role.stone);
    }

    [Fact]
    public void ARoleMadeAnewIsNoNewcomer()
    {
        _world.Accounts.Register("ann", "secret");
        var account = _world.Accounts.Find("ann", "secret")!;
        var (gifts, letters) = (0, 0);
        // More roles are made than the account has places. Each is deleted again at the end, which
        // frees its place for the next.
        for (var i = 0; i < 6; i++)
        {
            var player = _world.Players[_world.Accounts.CreateRole(account, new() { name = $"第{i}" }).Rid];
            Say(player, new Role_RoleLogin.request { loginRid = player.Role.rid });
            // The two tasks before 2037 count as done, so that ending 2037 closes the line.
            player.Role.finishTasks = [2035, 2036];
            _world.Tasks.EndLine(player, 2037);
            letters += player.Mails.Count(mail => mail.systemMsgInfo?.languageId == (long)TextId.NewcomersGiftWaits);
            // A role can bring two gifts: currency by letter and the reward for its level.
            gifts += player.Mails.Count(mail => mail.emailAttach!.Exists(gift => gift.currencyNum > 0));
            gifts += Ask<Activity_RoleLevelActivityGetReward.response>(player,
                new Activity_RoleLevelActivityGetReward.request { rewardId = 1 }).isOK ? 1 : 0;
            _world.Accounts.DeleteRole(account, player.Role.rid);
        }

        // Roles beyond the number of places get neither gift nor letter, though the earlier ones
        // are deleted.
        Assert.Equal((2 * _world.Accounts.PlacesOf(account), _world.Accounts.PlacesOf(account)), (gifts, letters));
    }

    /// <summary>Whoever asks for what doesn't exist leaves nothing in the world for good.</summary>
    [Fact]
    public void ForgedNumbersAreNotKept()
    {
        // Asked once before measuring, so that whatever these lists leave in the world is already
        // part of it.
        Say(_ann, new NewEmail_GetNewEmailFriendList.request());
        Say(_ann, new StrangerEmail_GetStangerList.request());
        var before = _world.Write().Length;
        // A hundred numbers with ten requests each, and for the draw the first hundred days since
        // 1970. If any one of them left an entry, the stored text would be longer.
        for (var n = 1_000_000; n < 1_000_100; n++)
        {
            foreach (var request in new SprotoTypeBase[]
            {
                new NewEmail_DelFriendByProtocal.request { fuid = n }, new NewEmail_GetNewFrendThingsInfo.request { fRid = n },
                new NewEmail_GetNewFrendThings.request { fRid = n, msgUniqueIndex = 1 },
                new NewEmail_GetNewFrendThingsListByRid.request { fRid = n },
                new NewEmail_SendNewEmailHasRead.request { senderRid = n, msgUniqueIndex = 1 },
                new StrangerEmail_GetStangerMessageInfo.request { suid = n },
                new StrangerEmail_SendStrangerEmailHasRead.request { senderUid = n, msgUniqueIndex = 1 },
                new Lottery_LotteryEveryRechargeInfo.request { date = 86400L * (n - 1_000_000) },
                new NewEmail_GetRoleInfoListByUid.request { tuid = n }, new NewEmail_GetNewFriendRoleInfo.request { tarGetRid = n },
            })
                Say(_ann, request);
        }

        Assert.Equal(before, _world.Write().Length);
    }
}
