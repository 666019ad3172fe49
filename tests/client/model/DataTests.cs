/*
 * Checks what DataManager works out from definition rows and role state: texts in the chosen
 * language, item descriptions, rides, exchange needs, commissions, file copying and special pets.
 * Task progress runs through TaskLogic, and the currency checks through NetDataManager and
 * RoleLogic as well. Each test first opens its own TwoRoles game with the rows it needs, because
 * the lookups go through shared instances that answer from that game. State then comes in through
 * Push, Give or direct writes to roleAttr. Me is the role that Shown names, and Other is a second
 * role whose state must not leak into the answers.
 */
using static Tests.TwoRoles;

namespace Tests;

public class DataTests
{
    private static DataManager Data => DataManager.Instance;

    [Fact]
    public void TextsFollowTheLanguage()
    {
        using var game = new TwoRoles(
            new ItemDefine { ID = 1, nameCn = "石\\n头", nameTn = "石\\n頭" }, new TaskExplanDefine { ID = 5, nameTn = "春" },
            new NoticeDefine { ID = 5, NameTN = "a\\nb" },
            new SkillBattleDefine { ID = 12003, nameTn = "火" }, new NpcScriptDefine { ID = 5, msgTn = ["a", "b"] });
        // An item's name has the two characters backslash and n turned into a real line break. An
        // item with no description gives the "nothing" text, while an id with no row gives the id
        // followed by a message.
        Assert.Equal(["石\n頭", Text(TextId.Nothing), "12345道具不存在", "12345道具不存在"],
            [Data.GetItemNameById(1), Data.GetItemDescriptionById(1), Data.GetItemNameById(12345), Data.GetItemDescriptionById(12345)]);
        // Notice names keep the backslash and n as they stand, unlike item names. Skill rows are
        // keyed by skill id times 1000 plus level, so skill 12 at level 3 is row 12003. Script
        // messages are joined with a line break after each one, the last included.
        Assert.Equal(["a\\nb", "火", "技能不存在", "a\nb\n", "不存在"],
            [Data.GetNoticeName(5), Data.GetSkillName(12, 3), Data.GetSkillName(12, 999), Data.GetNpcScriptMsgById(5),
                Data.GetExchangeItemMangeGroupName(987)]);

        LocalStore.SetStringValue(LocalName.Language, "scn");
        Assert.Equal("石\n头", Data.GetItemNameById(1));
        LocalStore.SetStringValue(LocalName.Language, "");
        // With the language blank, a row that exists gives a "not set" message that differs from
        // lookup to lookup. Pet 12345 has no row and still gets the "does not exist" text, so that
        // answer doesn't depend on the language.
        Assert.Equal(["当前语言没设置", "no lan set", "12345宠物不存在", ""],
            [Data.GetItemNameById(1), Data.GetTaskGroupName(5), Data.GetPetNameById(12345), Data.getRanAnnounceStr()]);
    }

    [Fact]
    public void ThingsTellWhatTheLooksAndMountsAddThatTheyBring()
    {
        // The script number decides which table the item's argument points into. 1091 with "4"
        // leads to TileDefine 4, on to SkillAttrDefine 5 and to skill row 12003; 1021 with "7"
        // leads to RideDefine 7.
        const int title = 1091, mount = 1021;
        using var game = new TwoRoles(
            new ItemDefine { ID = 1, descriptionTn = "D", scripts = [title], arg = ["4"] },
            new TileDefine { ID = 4, attrId = 5, tileSkill = [new() { skillId = 12, skillLevel = 3 }] },
            new SkillAttrDefine { ID = 5, hpMaxFix = 100, agileFix = -5 },
            new SkillBattleDefine { ID = 12003, nameTn = "火", desInfoTn = "熱" },
            new ItemDefine { ID = 2, descriptionTn = "E", scripts = [mount], arg = ["7"] },
            new RideDefine
            {
                ID = 7,
                rideAttrList = [new() { attrName = "hpMaxFix", attrValue = 80 }, new() { attrName = "hpMaxFix", attrValue = 20 }],
            });
        var (life, agility) = (Text(TextId.Life), Text(TextId.Agility));
        // Negative figures bring their own sign, positive ones get a plus. The mount names
        // hpMaxFix twice, and the two are summed into one entry: 80 + 20 = 100.
        Assert.Equal([$"D\n{life}+100 {agility}-5\n火：熱", $"E\n{life}+100"], [Data.GetItemDescriptionById(1), Data.GetItemDescriptionById(2)]);
    }

    [Fact]
    public void DescribesItems()
    {
        using var game = new TwoRoles(
            new ItemDefine
            {
                ID = 1,
                nameTn = "帶",
                descriptionTn = "D",
                type = 24,
                hpMin = 50,
                hpMax = 50,
                physicalDefenseMin = 3,
                physicalDefenseMax = 5,
                agileMin = -4,
                agileMax = -4,
                attackCountMin = 2,
                attackCountMax = 2,
                stoneResistMax = 6,
            },
            new ItemDefine { ID = 2, type = 16, arg = ["2"] });
        // The belt is of type 24, which this list doesn't name. Its stone resistance of up to 6 is
        // therefore missing from the text expected below.
        game.Rows.GetConfig().KxSeeItemTypeList = [25];
        var (hp, defence, agile, count) = (Text(TextId.LifeValue), Text(TextId.DefenceValue),
            Text(TextId.AgilityValue), Text(TextId.AttackCount));

        // Equal bounds collapse to one signed figure (50 and 50 give +50), while different ones
        // are written as a range (3~5). The attack count has a form of its own, x2.
        Assert.Equal($"帶D {hp}+50 {defence}:(3~5){agile}-4 {count}x2 ", Data.GetItemDes(1, true));
        // An item without attributes gives the "nothing" text when asked by id, but an empty
        // string when asked by its ItemInfo. An id without a row gives an empty string too.
        Assert.Equal((Text(TextId.Nothing), "", ""),
            (Data.GetItemDes(2, false), Data.GetItemDes(98765, true), Data.GetItemDesByInfo(new() { itemId = 2 }, true)));
        // Here the figures come from the held item and not from its row: 30 life instead of 50.
        // Its stone resistance is told although the list leaves out type 24.
        Assert.Equal($"{hp}+30 {agile}-4 {count}x-1 {Text(TextId.StoneResistance)}+7 ",
            Data.GetItemDesByInfo(new() { itemId = 1, hpMaxFix = 30, agileFix = -4, attackCountFix = -1, stoneResistFix = 7 }, false));
        // The experience needed is taken from RoleLogic.CacleLevelExp, so this line keeps holding
        // if the level formula changes. The price, type 2 with value 5, follows as gold.
        Assert.Equal(Text(TextId.ExperienceOfLevel, 9L, RoleLogic.CacleLevelExp(1), 1) + " <sprite name=gold>5 ",
            Data.GetItemDesByInfo(new() { itemId = 2, exp = 9, checktType = 2, checktValue = 5 }, false));
    }

    [Theory]
    [InlineData(false, 0, new int[0], true)]
    [InlineData(true, 0, new int[0], false)]
    [InlineData(true, 2, new int[0], true)]
    [InlineData(true, 9, new[] { 4 }, true)]
    [InlineData(true, 9, new[] { 9999, 4 }, false)]
    public void Rides(bool mustLearn, int vip, int[] manors, bool can)
    {
        // Type 901 leads to pets 30 and 31, pet 30's imageId 5000 leads to the ride. Pet 31 has no
        // MonsterDefine and adds nothing, so the unfiltered count stays 1 in every case.
        using var game = new TwoRoles(
            new RideDefine { ID = 5000, needlearn = mustLearn, vipLevel = vip, rule = 77, manorRide = [.. manors] },
            new MonsterDefine { ID = 30, imageId = 5000 }, new PetDataDefine { ID = 901, PetId = [30, 31] });
        var role = Me.roleAttr;
        role.vip = new() { level = 3 };
        role.manorIdList = [4];
        role.manorPost = 2;
        // A ride that must be learned opens by vip level (3 covers 2 but not 9) or by manor (4 is
        // the role's own). A vipLevel of 0 opens nothing by itself. With 9999 in the manor list
        // the right manor isn't enough while manorPost is 2.
        Assert.Equal((can, can ? 1 : 0, 1),
            (Data.CanRide(5000, 0), Data.GetRidesByType(901, true, 0).Count, Data.GetRidesByType(901, false, 0).Count));
        // The other role was given no vip level, manor or ride time, so it can ride just what
        // needs no learning.
        Assert.Equal(!mustLearn, Data.CanRide(5000, Other));
        (role.manorPost, role.allRideTime) = (1, TimeUtil.Instance.UnifiedStandardTimeSeconds + (manors.Length == 0 ? 9 : 0));
        // The refused cases now turn: manorPost 1 satisfies the list with 9999, and the case
        // without manors gets an allRideTime nine seconds ahead of the clock.
        Assert.True(Data.CanRide(5000, 0));
    }

    [Fact]
    public void WhatThePlayerPicksIsListedOneByOne()
    {
        using var game = new TwoRoles(new ItemDefine { ID = 1, type = 6 }, new ItemDefine { ID = 2, type = 16 });
        var recipe = new ExchangeItemDefine
        {
            requireInfos =
            [
                new() { itemId = 1, itemNum = 3, isSeletItemIndex = true }, new() { itemId = 2, itemNum = 3 },
                new() { petDna = 5, petNum = 1, petPoint = 9 },
                new() { currencyType = currencyEnum.gold, currencyValue = 40 },
            ],
        };
        // The need marked isSeletItemIndex is split into entries of one, so that each of the three
        // can be picked separately. The unmarked need stays a single entry of three. The currency
        // need isn't listed here; GetCombinCurrencyValue reports it.
        Assert.Equal(["Equip 1x1", "Equip 1x1", "Equip 1x1", "Item 2x3", "PetDna 5x1"],
            Data.GetCombinItems(recipe).Select(c => $"{c.ctype} {c.id}x{c.num}"));
        Assert.Equal((40, 0),
            (Data.GetCombinCurrencyValue(recipe, currencyEnum.gold), Data.GetCombinCurrencyValue(recipe, currencyEnum.denar)));
    }

    [Theory]
    [InlineData(ECurrecyType.Diamond, 1, true, true, true)]
    [InlineData(ECurrecyType.Medal, 8, false, false, false)]
    [InlineData(ECurrecyType.Score, 11, true, true, false)]
    [InlineData((ECurrecyType)5, 5, false, true, false)]
    public void EachKindOfMoney(ECurrecyType type, int kind, bool holds, bool isEnough, bool isEnoughToPay)
    {
        // The amount asked for is 10. The shown role has exactly 10 denar and 10 springCount,
        // which is enough, but a lockDenar of 9, which is one short. With 99 on the other role, a
        // check that read the wrong role's lockDenar would come out true.
        using var game = new TwoRoles();
        Me.roleAttr.denar = 10;
        Me.roleAttr.springCount = 10;
        Me.roleAttr.lockDenar = 9;
        Of(Other).roleAttr.lockDenar = 99;
        // The three checks can't stand in for one another. For kind 11 CheckCurrencyEnough refuses
        // what the other two accept, and for kind 5 IsEnoughCurrency alone agrees.
        Assert.Equal((holds, isEnough, isEnoughToPay),
            (Data.GetCurrency(type, 10, 0), NetDataManager.Instance.IsEnoughCurrency(kind, 10),
                Singleton<RoleLogic>.Instance.CheckCurrencyEnough((RewardType)kind, 10, 0)));
    }

    [Fact]
    public void Tasks()
    {
        using var game = new TwoRoles(
            new MonsterDNADefine { ID = 4, petID = [10, 11, 12], priority = 2 },
            new TaskDefine
            {
                ID = 6_000_001,
                endNpc = 8,
                finishTasks = [59],
                waitItem = [new() { itemId = 5, itemNum = 2 }, new()],
                waitPet = new() { petId = 9, petLevel = 3 },
                condition = [new() { itemId = 7, itemNum = 1, fightCount = 1 }, new() { petDna = 4, petLevel = 1, fightCount = 3 },
                    new() { monsterId = 6, monsterNum = 2, level = 5 }],
            });
        // The lists merge what the task waits for with what its conditions name, and the blank
        // waitItem entry is skipped.
        Assert.Equal([(5, 2), (7, 1)], Data.GetTaskItemList(6_000_001).Select(i => (i.itemId, i.itemNum)));
        // Pet 9 comes from waitPet. The second comes from petDna 4, whose priority 2 is a position
        // counted from zero in [10, 11, 12], which gives pet 12.
        Assert.Equal([9, 12], Data.GetTaskPetList(6_000_001).Select(p => p.petId));
        Assert.Equal((8, 3), (Data.GetTaskNpcList(6_000_001)!.NpcId, Data.GetTaskNpcList(6_000_001)!.time));
        Assert.Empty(Data.GetTaskItemList(4_567));

        var logic = Singleton<TaskLogic>.Instance;
        Push(new Task_TaskInfo.request
        {
            taskInfo = new()
            {
                [6_000_001] = new() { taskId = 6_000_001, taskStatus = 1, taskSchedule = 1 },
                [100] = new() { taskId = 100, taskStatus = 2 },
            },
        });
        Give(Shown, new ItemInfo { itemIndex = 1, itemId = 7, overlay = 1 });
        Give(Shown, new ItemInfo { itemIndex = 2, itemId = 5, overlay = 2 });
        Give(Shown, new PetInfo { petIndex = 1, petId = 9, level = 3 });
        Give(Shown, new PetInfo { petIndex = 2, petId = 12, level = 1 });
        Me.roleAttr.level = 5;
        // CheckTaskDoing takes the task id without its last five digits, so 6_000_001 is found
        // under 60. Items, pets and level already meet the conditions, but the schedule stands at
        // 1 of the 2 monsters. Accepting fails because 59 isn't among the finished tasks yet.
        Assert.Equal((true, false, false, false),
            (logic.CheckTaskDoing(60), logic.CheckTaskFinishCondition(6_000_001), logic.CheckTaskAcceptCondition(6_000_001),
                Of(Other).taskInfos.Count > 0));
        Me.roleAttr.finishTasks = [59];
        var arg = Push(new Task_TaskInfo.request
        {
            taskInfo = new() { [6_000_001] = new() { taskId = 6_000_001, taskStatus = 4, taskSchedule = 2 } },
        })!;
        Assert.Equal((true, true, 4),
            (logic.CheckTaskFinishCondition(6_000_001), logic.CheckTaskAcceptCondition(6_000_001), arg.updateMode![0]));
        Push(new Task_TaskInfo.request { taskInfo = new() { [6_000_001] = new() { taskId = 6_000_001, taskStatus = 2 } } });
        // Status 2 removes a task that was held. The empty list also shows that task 100, which
        // arrived with status 2 in the first push, wasn't kept.
        Assert.Empty(Me.taskInfos);
    }

    [Fact]
    public void ATaskThatNamesNoNumberAsksForOnePet()
    {
        const long task = 6_000_001;
        // The condition leaves the pet's number at its default. Read as a need for zero pets, the
        // task would count as finished before any pet is given.
        using var game = new TwoRoles(new TaskDefine { ID = task, condition = [new() { petId = 9 }] });
        Push(new Task_TaskInfo.request { taskInfo = new() { [task] = new() { taskId = task, taskStatus = 1 } } });
        Assert.False(Singleton<TaskLogic>.Instance.CheckTaskFinishCondition(task));
        Give(Shown, new PetInfo { petIndex = 1, petId = 9, level = 1 });
        Assert.True(Singleton<TaskLogic>.Instance.CheckTaskFinishCondition(task));
    }

    [Theory]
    [InlineData(1, 90, 90, 4, 4)]
    [InlineData(1, 0, 90, 5, 4)]
    [InlineData(1, 0, 0, 6, 0)]
    [InlineData(0, 110, 0, 5, 0)]
    [InlineData(0, 90, 0, 0, 0)]
    [InlineData(3, 0, 0, 3, 3)]
    public void Commissions(long status, long over, long own, int poster, int taker)
    {
        using var game = new TwoRoles();
        // The clock stands at 100, so a date of 90 has passed and 110 is still ahead. With status
        // 0 the poster's stage turns on overDate: 110 gives 5, 90 gives 0. With status 1 a
        // selfDate of 90 gives the taker 4, whether overDate is 90 or 0.
        Role.serverTime = 100;
        var entry = new WtaskMarketInfo { status = status, overDate = over, selfDate = own };
        Assert.Equal((poster, taker), (Data.GetMyUpRecordStage(entry), Data.GetMyDoRecordStage(entry)));
    }

    [Theory]
    [InlineData("a b", "a,b")]
    [InlineData("<sprite name=gold w=26 h=24> x", "<sprite name=gold w=26 h=24>,x")]
    [InlineData("<sprite ", "<sprite ")]
    public void BlanksDontBreakLines(string text, string shown)
    {
        using var game = new TwoRoles();
        // A blank outside a tag becomes a comma in a fully transparent colour, which the test
        // folds back into a plain comma. Blanks inside a tag must stay or the tag would break, and
        // an unclosed tag is left as it is.
        Assert.Equal(shown, Data.changeBreakString(text).Replace("<color=#FF000000>,</color>", ","));
    }

    [Fact]
    public void CopiesAFileAFrameAndGoesOnAfterAFault()
    {
        using var game = new TwoRoles();
        var source = Directory.CreateTempSubdirectory("copy");
        try
        {
            // This local function hides the File class within the method, which is why the static
            // calls below spell out System.IO.
            FileInfo File(string name) => new(Path.Combine(source.FullName, name));
            System.IO.File.WriteAllText(File("a").FullName, "new");
            System.IO.File.WriteAllText(File("c").FullName, "new");
            var target = source.CreateSubdirectory("to").FullName + Path.DirectorySeparatorChar;
            Directory.CreateDirectory(target + "a");
            System.IO.File.WriteAllText(target + "c", "old");
            // Two entries can't be copied: a directory already bears the name "a" in the target,
            // and "b" doesn't exist in the source. Neither stops the run, and "c" still replaces
            // the old file. The three entries yield a single step, so the second MoveNext ends it.
            var copy = Data.copyFileAtoB("", target, new() { [File("a")] = true, [File("b")] = true, [File("c")] = false });
            Assert.True(copy.MoveNext());
            Assert.False(copy.MoveNext());
            Assert.Equal("new", System.IO.File.ReadAllText(target + "c"));
        }
        finally
        {
            source.Delete(true);
        }
    }

    [Fact]
    public void SpecialPetsAtTheirLimit()
    {
        using var game = new TwoRoles(new MMWatchDefine { ID = 60, WatchInfo = new() { map = 9 } });
        (game.Rows.GetConfig().MMWatchSceneFlg, game.Rows.GetConfig().eatSpriteStonePet) = (true, [30]);
        PetInfo At(long level) => new() { petId = 30, level = level, levelUpLimit = [60, 80] };
        // The level must be one of the pet's limits and also have an MMWatchDefine row: 60 does,
        // 61 doesn't. A pet without limits and a null pet both give false instead of throwing.
        Assert.Equal((true, false, false, false),
            (Data.GetMMWatchFlg(At(60)), Data.GetMMWatchFlg(At(61)), Data.GetMMWatchFlg(new() { petId = 30 }), Data.GetMMWatchFlg(null)));
        Singleton<MapLogic>.Instance.m_readMapOk = true;
        Of(Other).roleAttr.map = Me.roleAttr.map = 9;
        // Both roles stand on map 9, the map that the row for level 60 names. The chat is open
        // towards the other role but not towards the shown role itself.
        Assert.Equal((true, false), (Data.MMCanChat(At(60), Other), Data.MMCanChat(At(60), Shown)));
    }
}
