/*
 * Ties the columns of the tables to the code that uses them, in two ways. The first tests set up a
 * player in the sample world, act through its services and check that the result is what a row
 * says. The last three read the IL of the game, the server and the tests to find which columns are
 * read, filled, set or named, and compare these sets with each other and with the two lists of
 * exceptions. AssertNone drops the idle columns and names whatever is left over.
 */
using System.Reflection;
using System.Reflection.Emit;
using System.Text.Json;
using Server;

namespace Tests;

/// <summary>The server keeps to the columns from which the client tells players what holds.</summary>
public sealed class ColumnTests
{
    /// <summary>
    /// The records keep their values in fields, which the serializer skips by default. Without
    /// this, Written would give the same text for a filled record and an empty one.
    /// </summary>
    private static readonly JsonSerializerOptions _withFields = new() { IncludeFields = true };

    /// <summary>Columns that change nothing.</summary>
    private static readonly string[] _idle =
    [
        // Growth is written as a row of numbers, and these stand between others.
        "growArg.levelUpArg", "growArg.matkArg", "stargrowArg.levelUpArg", "stargrowArg.matkArg",
        // The game's own code reads them, but nothing calls it here.
        "FamilyDefine.npcId", "npcScript.petLevel", "npcScript.petPoint", "npcScript.taskId",
        // There is no player for videos.
        "TaskDefine.taskBeginVideo", "TaskDefine.taskEndVideo",
        // People stand in no window that could be clicked.
        "NpcDefine.npcAction", "npcAction.tip",
    ];

    /// <summary>Columns to which the game gives a meaning, but no use.</summary>
    private static readonly string[] _useless =
    [
        // Only the table speaks of them: nothing in the game sells, names, lists or adds them.
        "AddPowerDefine.*", "FamilyShopDefine.*", "FamilySpriteDefine.*", "FamilyWatchDefine.*", "OtherTransferDefine.*",
        "PetBabyDefine.*", "JobDefine.skills", "LightEffectDefine.name", "LightEffectDefine.des", "ActivityDefine.name",
        // Other columns say the same: the key, or the row that holds the record.
        "FixWingDefine.ImageId", "FixWingDefine.WingId", "itemUpInfo.itemId", "requireInfo.lanId", "activityrequireInfo.lanId",
        // The window shows two levels of groups.
        "ExchangeItemManageDefine.secGroupId", "ExchangeItemManageDefine.secGroupLanId", "ExchangeItemManageDefine.secGroupItemImageId",
        // The window shows a picture to scan in place of the page.
        "ConfigDefine.qqGroupUrl",
        // Prizes wait in a depot of things, and nothing says how long the state would last that a reward brings.
        "lotteryInfo.currencyType", "lotteryInfo.currencyValue", "lotteryInfo.petId", "lotteryInfo.petStar",
        "cardReward.buffId", "activityrequireInfo.buffId", "NewReChargeNomalInfo.buffId",
    ];

    /// <summary>
    /// xUnit builds the class anew for each case, so no test sees the player another has changed.
    /// </summary>
    private readonly World _world = Worlds.Shipped();
    private readonly Player _me;

    public ColumnTests()
    {
        _me = _world.Players[1];
        // Gives the bag 20 places, enough for the piles counted below.
        _me.Role.bagNum = 20;
    }

    /// <summary>
    /// The pet starts at level 139 and gets far more experience than it can use; a quarter of the
    /// maximum leaves room for sums. At the highest level none may remain.
    /// </summary>
    [Theory]
    [InlineData(0, 140)]
    [InlineData(2, 150)]
    public void PetsRiseAsFarAsTheirRebirthsAllow(long rebirths, long highest)
    {
        var pet = _world.Pets.Give(_me, _world.Tables.GetMonsterByID(1003)!, 139);
        pet.trans = rebirths;
        _world.Levels.Teach(_me, pet, long.MaxValue / 4);
        Assert.Equal((highest, 0), (pet.level, pet.exp));
    }

    /// <summary>
    /// The second case fits 500 into one pile. In the third, 100 things make two piles, so one
    /// holds at least 50 but fewer than 100.
    /// </summary>
    [Theory]
    [InlineData(2019, 3, 3)]
    [InlineData(71863, 500, 1)]
    [InlineData(2001, 100, 2)]
    public void PilesAreAsLargeAsTheTableSays(long thing, long number, int piles)
    {
        _world.Bag.Give(_me, thing, number);
        Assert.Equal(piles, _me.Items.Count);
    }

    /// <summary>
    /// From 50 points, paying 51 must fail and take nothing; paying 20 and winning 5 then leaves
    /// 35.
    /// </summary>
    [Fact]
    public void ActivityPointsPayAndAreWon()
    {
        _world.Days.SetActive(_me, 50);
        Assert.False(_world.Bag.Pay(_me, (ECurrecyType.Active, 51)));
        Assert.True(_world.Bag.Pay(_me, (ECurrecyType.Active, 20)));
        _world.Gifts.Give(_me, new Gift(Currency: (long)ECurrecyType.Active, Amount: 5));
        Assert.Equal(35, _me.Role.active.times);
    }

    /// <summary>Rewards may lead beyond the day's most, deeds only up to it.</summary>
    [Theory]
    [InlineData(-30, -10)]
    [InlineData(-5, 0)]
    [InlineData(40, 40)]
    public void NoDeedCostsActivityPoints(long before, long after)
    {
        // The cases count from the day's most. The quiz brings 20 points: 30 below becomes 10
        // below, 5 below stops at the most, and 40 above stays, since a cap that only cut down
        // would take points away.
        var most = _world.Tables.GetConfig().maxActive;
        _world.Days.SetActive(_me, most + before);
        _world.Days.Achieve(_me, Feat.Quiz);
        Assert.Equal(most + after, _me.Role.active.times);
    }

    [Fact]
    public void TasksGiveEveryKindOfReward()
    {
        const long task = 800001, egg = 1479;
        // The row belongs to the tables, so its own reward is kept and put back in the finally
        // block, even if a check fails.
        var row = _world.Tables.GetTaskByID(task)!;
        var rewards = row.reward;
        try
        {
            row.reward = [new()
            {
                // The amounts differ from kind to kind where they could be mixed up, so a reward
                // booked to the wrong place shows.
                partnerId = 5, egg = 1001, transAdd = 1, guildBuildPoint = 3, guildActivePoint = 4, guildDedicationPoint = 6,
                aruaStr = "1,2", skinStr = "103001", tileStr = "3", active = 9, denar = 7, lockDenar = 8, petId = 1002, petNum = 2,
            }];
            _world.Families.Enrol(_me, 1);
            // Taken after the player has joined and before the task ends, so that only the reward
            // is measured.
            var fame = _world.Families.All[1].Fame;
            _me.Tasks[task] = new() { taskId = task, taskStatus = (long)TaskStatus.ACCEPT };
            Assert.True(_world.Tasks.Finish(_me, task));
            var role = _me.Role;
            // The 7 points of fame are the 3 of guildBuildPoint and the 4 of guildActivePoint; the
            // 6 of guildDedicationPoint go to the player.
            Assert.Equal((1, 6, fame + 7), (role.trans, role.guildDedicationPoint, _world.Families.All[1].Fame));
            Assert.Equal((9, 7, 8, 2), (role.active.times, role.denar, role.lockDenar, _me.Pets.Values.Count(pet => pet.petId == 1002)));
            Assert.Contains(5, _me.Partners.Keys);
            // The egg arrives as a pet with the egg's own number, and fusionPetId keeps the
            // monster that the reward named.
            Assert.Contains(_me.Pets.Values, pet => pet is { petId: egg, isFusionEgg: true, fusionPetId: 1001 });
            Assert.Equal([1, 2], role.aruaIds!.Select(aura => aura.aruaId));
            // Skins and titles lie in two lists, joined here in that order for one comparison.
            Assert.Equal([103001, 3], role.skinList!.Select(skin => skin.skinId).Concat(role.tileIds!.Select(title => title.tileId)));
        }
        finally
        {
            row.reward = rewards;
        }
    }

    /// <summary>What happens elsewhere, or is something else, doesn't count.</summary>
    [Theory]
    [InlineData(8, Feat.Catches, 2, 101, 2)]
    [InlineData(8, Feat.Meals, 2, 101, 0)]
    [InlineData(9, Feat.Meals, 3, 101, 3)]
    [InlineData(9, Feat.Meals, 10, 101, 3)]
    [InlineData(4, Feat.Purchases, 1, 101, 1)]
    [InlineData(10, Feat.Battles, 5, 103, 5)]
    [InlineData(10, Feat.Battles, 5, 102, 0)]
    public void TasksOfTheWarOrderCountWhatTheirRowSays(long task, object feat, int times, long map, long counted)
    {
        // The day must begin before the list is set, so that the list holds only the task under
        // test whatever the day has dealt out.
        _world.Days.Begin(_me);
        _me.Role.map = map;
        _me.Role.warOrderTaskList = [new() { taskID = task }];
        _world.Days.Achieve(_me, (Feat)feat, times);
        // Task 9 stops at 3 even after 10 meals, and task 10 counts battles on map 103 but not on
        // 102.
        Assert.Equal(counted, _me.Role.warOrderTaskList[0].taskCount);
    }

    [Fact]
    public void TheWarOrderBringsWhatItsPrivilegesSay()
    {
        (long Exp, long Away) With(long level)
        {
            // Both calls change the same player, so level and offline time are set anew each time,
            // and BeginDay starts from 0.
            _me.Role.warOrder = new() { level = level };
            _me.Role.offLineTime = 0;
            _world.Away.BeginDay(_me);
            var beaten = Fighter.Of(_world.Tables.Monster[0], 40, Wild.FirstPlace);
            return (_world.Battles.Reward(_me, [beaten], []).battleExp![0].exp, _me.Role.offLineTime);
        }

        var (plain, high) = (With(0), With(6));
        // Level 6 brings a tenth more experience and 3600 more offline time. The multiplication
        // comes first, because 110 / 100 in whole numbers is 1.
        Assert.Equal((plain.Exp * 110 / 100, plain.Away + 3600), high);
    }

    [Fact]
    public void BuffsBringWhatTheyPromise()
    {
        const long rare = 1003, doubleExperience = 1, luck = 2;
        (_me.Role.map, _me.Role.nowPos) = (102, new() { x = 10, y = 10 });
        var beaten = Fighter.Of(_world.Tables.Monster[0], 40, Wild.FirstPlace);
        (long Exp, int Rare) Bring() => (_world.Battles.Reward(_me, [beaten], []).battleExp![0].exp,
            Enumerable.Range(0, 4000).SelectMany(_ => _world.Wild.Pick(_me, 1)).Count(pet => pet.ID == rare));

        // Measured before the buffs are given, as the same player serves for both.
        var plain = Bring();
        // They run out 60 seconds after the world's present time, so they hold for the whole
        // measurement.
        _me.Role.newRolebuffs = new[] { doubleExperience, luck }
            .ToDictionary(id => id, id => new newRolebuffs { buffId = id, buffOverTime = _world.Now() + 60 });
        var buffed = Bring();
        Assert.Equal(2 * plain.Exp, buffed.Exp);
        // The picks are left to chance, so the test asks for at least a quarter more rare monsters
        // in 4000 picks, and for no more than 1500, lest luck make them common.
        Assert.InRange(buffed.Rare, plain.Rare * 5 / 4, 1500);
    }

    /// <summary>The others go back to where the field lets them out.</summary>
    [Theory]
    [InlineData(true, 102, 40, 40)]
    [InlineData(false, 101, 14, 27)]
    public void WhoeverWinsAManorIsTakenThere(bool isWinner, long map, long x, long y)
    {
        const int manor = 2, field = 1006;
        _world.Families.Enrol(_me, 1);
        _me.Online = true;
        _world.Wars.Set(manor, War.Gathering);
        // Reads as (Id == 1) == isWinner: the player's family wins if isWinner is true, otherwise
        // the first other side does.
        _world.Wars.Current!.Sides.First(side => side.Family.Id == 1 == isWinner).Won = 1;
        // The player must stand on the field when the war ends, since it is the end that moves
        // people.
        _me.Role.map = field;
        _world.Wars.Set(manor, War.Over);
        Assert.Equal((map, x, y), (_me.Role.map, _me.Role.nowPos.x, _me.Role.nowPos.y));
    }

    /// <summary>Even the fastest stays until the battle is over.</summary>
    [Theory]
    [InlineData(101, true)]
    [InlineData(1007, false)]
    public void SomeMapsLetNobodyRunAway(long map, bool canFlee)
    {
        _me.Role.map = map;
        // Speed leaves the map as the reason when an escape fails, and the high health keeps the
        // player from losing first. Offline and on automatic, he gives the order to escape without
        // a client.
        _me.Role.agile = 10_000;
        _me.Role.hp = _me.Role.hpMax = 50_000;
        _me.Role.isAuto = 1;
        (_me.Role.autoCmd, _me.Online) = ((long)BattleCmd.ESCAPE, false);
        _world.Wild.Start(_me, [_world.Tables.Monster[0]]);
        // Stops as soon as the battle is left, and after 20 steps at the latest, so a map that
        // forbids escape can't hold up the test.
        for (var i = 0; i < 20 && _me.Fight != null; i++)
            _world.Pass(5);
        Assert.Equal(canFlee, _me.Fight == null);
    }

    /// <summary>Whoever fills a column expects it to do something.</summary>
    [Fact]
    public void WhatTheSampleWorldFillsIsRead() =>
        AssertNone(Filled.Except(Read));

    /// <summary>The others are filled by the tests for columns, which see what it changes.</summary>
    [Fact]
    public void WhatTheSampleWorldLeavesEmptyIsTried()
    {
        // A column counts as tried if any test in the assembly sets it, or if a class with
        // ColumnTests in its full name mentions it in a text. The full name also covers nested
        // classes, where the compiler puts lambdas. Texts are compared by column name alone,
        // without the record.
        var tests = typeof(ColumnTests).Assembly.GetTypes().SelectMany(CodeReader.MethodsOf).ToList();
        var set = tests.SelectMany(method => FieldsIn(method, OpCodes.Stfld));
        var named = tests.Where(method => method.DeclaringType!.FullName!.Contains("ColumnTests", StringComparison.Ordinal))
            .SelectMany(TextsIn).ToHashSet();
        AssertNone(Read.Except(Filled).Except(set).Where(column => !named.Contains(Plain(column.Name))));
    }

    /// <summary>Whoever gives one of them a use takes it off the list.</summary>
    [Fact]
    public void WhatIsCalledUselessIsReadByNobody()
    {
        // Pairs each entry with the columns of its record and keeps the one of that name, or for
        // "*" all but ID, which is the key.
        var useless = _useless.Select(name => name.Split('.'))
            .SelectMany(name => ColumnsOf(name[0]), (name, column) => (name, column))
            .Where(one => one.name[1] == one.column.Name || one is { name: [_, "*"], column.Name: not "ID" }).ToList();
        // An entry that no longer matches a column drops out of the pairs, so this comparison
        // fails and shows it. The order must hold as well.
        Assert.Equal(_useless, useless.Select(one => string.Join('.', one.name)).Distinct());
        AssertNone(useless.Select(one => one.column).Intersect(Read));

        // Throws on an unknown record, so a misspelt name can't pass as one without columns.
        static FieldInfo[] ColumnsOf(string record) => typeof(Configs).Assembly.GetType($"{nameof(Data)}.{record}", true)!.GetFields();
    }

    private static void AssertNone(IEnumerable<FieldInfo> columns)
    {
        // The names take the form of the entries in _idle, record and column with a dot between;
        // another form would not be excluded.
        var names = columns.Select(column => $"{column.DeclaringType!.Name}.{column.Name}").Except(_idle).Order().ToList();
        Assert.True(names.Count == 0, string.Join(' ', names));
    }

    /// <summary>
    /// The four types only stand for their assemblies. Deserialize is left out, because filling a
    /// column is no use of it. Loading a field's address counts as reading, as happens when a
    /// member of a struct is reached through it.
    /// </summary>
    private static HashSet<FieldInfo> Read => [.. new[] { typeof(GameFrame), typeof(World), typeof(Terms), typeof(Configs) }
        .SelectMany(one => one.Assembly.GetTypes()).SelectMany(CodeReader.MethodsOf)
        .Where(method => method.Name != nameof(Configs.Deserialize)).SelectMany(method => FieldsIn(method, OpCodes.Ldfld, OpCodes.Ldflda))];

    /// <summary>
    /// ID is left out, since each row needs its key whether or not anything else reads it.
    /// </summary>
    private HashSet<FieldInfo> Filled => [.. typeof(Configs).GetFields().Select(table => table.GetValue(_world.Tables))
        .SelectMany(FilledIn).Where(column => column.Name != "ID")];

    /// <summary>Of several columns that are numbered, or of a lowest and a highest value, the name that they share.</summary>
    private static string Plain(string column)
    {
        // Digits go first, so "powerMax2" and "powerMin" both become "power", and one text in a
        // test can speak for the whole group.
        var name = column.TrimEnd("0123456789".ToCharArray());
        return name.EndsWith("Min", StringComparison.Ordinal) || name.EndsWith("Max", StringComparison.Ordinal) ? name[..^3] : name;
    }

    /// <summary>
    /// Arguments of InlineData lie in the metadata and not in the method's IL, so they are gathered
    /// separately. Both kinds are shortened by Plain, as the columns are when compared.
    /// </summary>
    private static IEnumerable<string> TextsIn(MethodBase method) =>
        CodeReader.Read(method).Where(named => named.Code == OpCodes.Ldstr).Select(named => method.Module.ResolveString(named.Token))
            .Concat(method.GetCustomAttributes<InlineDataAttribute>().SelectMany(row => row.Data).OfType<string>()).Select(Plain);

    /// <summary>
    /// The generic arguments are passed because a token within a generic type or method can't be
    /// resolved without them. Only public fields of top-level types in Data remain, less the
    /// tables' container and its logger, so what is left are columns.
    /// </summary>
    private static IEnumerable<FieldInfo> FieldsIn(MethodBase method, params OpCode[] deeds) =>
        CodeReader.Read(method).Where(named => deeds.Contains(named.Code))
            .Select(named => method.Module.ResolveField(named.Token, method.DeclaringType!.GetGenericArguments(),
                method.IsGenericMethod ? method.GetGenericArguments() : [])!)
            .Where(field => field is { IsPublic: true, DeclaringType: { Namespace: nameof(Data), IsNested: false } type }
                && type != typeof(Configs) && type != typeof(TableLogger));

    /// <summary>Also in the records that a row holds.</summary>
    private static IEnumerable<FieldInfo> FilledIn(object? value)
    {
        // Lists are opened row by row. Null, numbers, texts and enums end the descent at the next
        // check.
        if (value is IList rows)
            return rows.Cast<object>().SelectMany(FilledIn);
        if (value?.GetType() is not { IsEnum: false, Namespace: nameof(Data) } type)
            return [];
        // A new instance is the measure of empty, so a preset such as 1 doesn't count as filled.
        // Values are compared as JSON because two equal lists or records would differ as objects.
        // A record that is filled counts as a column itself, and so do the columns within it.
        var (empty, columns) = (Activator.CreateInstance(type), type.GetFields(BindingFlags.Instance | BindingFlags.Public));
        return columns.Where(column => Written(column.GetValue(value)) != Written(column.GetValue(empty)))
            .Concat(columns.SelectMany(column => FilledIn(column.GetValue(value))));
    }

    private static string Written(object? value) => JsonSerializer.Serialize(value, _withFields);
}
