/*
 * Tests the makers' commands at three depths. A Rig runs client and server together, from the
 * filled form to the changed player; Ask sends a request straight to a World and returns the
 * answer with the last tip; a Stage shows the menus without any server. NewWorld sets the password
 * to "right" and Admit gives the account of role 1 the makers' right, and a command needs both.
 * Refusals are proved by comparing world.Write() from before and after.
 */
using Server;

namespace Tests;

/// <summary>The commands of the makers' console, from the form to what the server has done.</summary>
public sealed class MakersTests
{
    /// <summary>
    /// The same name goes into the account and into the list of makers; the right hangs on the two
    /// being equal.
    /// </summary>
    private const string Owner = "maker";

    /// <summary>What is typed where, and what must be so afterwards.</summary>
    public static TheoryData<string, string[], Func<Rig, bool>> Commands => new()
    {
        { "道具/道具属性/获取道具", ["2002", "5"],
            game => Bag.CountOf(game.Player, 2002) == 5
                && Singleton<Role>.Instance.itemInfos.Values.Any(item => item is { itemId: 2002, overlay: 5 }) },
        { "宠物/获取宠物/获取宠物", ["1001"],
            game => game.Player.Pets.Values.Count(pet => pet.petId == 1001) == 2 && Singleton<Role>.Instance.petInfos.Count == 2 },
        { "宠物/宠物转生/宠物转生", ["1001"], game => game.Player.Pets.Values.Single() is { trans: 1, level: 1 } },
        { "人物/地图传送/人物传送", ["102", "15", "16"],
            game => game.Player.Role is { map: 102, nowPos: { x: 15, y: 16 } } && Singleton<Role>.Instance.roleAttr.map == 102 },
        { "人物/等级/设置等级", ["30"], game => game.Player.Role.level == 30 && Singleton<Role>.Instance.roleAttr is { level: 30, hpMax: > 400 } },
        { "人物/人物转生/人物转生", [], game => game.Player.Role.trans == 1 && Singleton<Role>.Instance.roleAttr.trans == 1 },
        { "用户/设置货币/获取货币:1-钻石 2-活力 3-石币 8-声望 10-活跃度", ["3", "777"],
            game => game.Player.Role.stone == 777 && Singleton<Role>.Instance.roleAttr.stone == 777 },
        { "用户/设置货币/获取货币:1-钻石 2-活力 3-石币 8-声望 10-活跃度", ["10", "60"],
            _ => NetDataManager.Instance.GetRoleActiveTime(Singleton<Role>.Instance.roleAttr) == 60 },
        { "任务/完成任务/完成任务", ["100100001"], game => game.Player.Role.finishTasks is [1001] && !game.Player.Tasks.ContainsKey(100100001) },
        { "家族/修改庄园占领/修改庄园占领", ["1"], game => game.World.Manors.HolderOf(1) == game.World.Families.Of(game.Player) },
        { "家族/修改族战状态/修改族战状态  1休息 2观战 3参加战斗", ["1", "3"],
            game => game.World.Wars.Current is { Manor: 1, Stage: War.Fighting, IsTraining: false } },
    };

    /// <summary>
    /// Rows carry delegates, which xUnit can't serialize, so they are enumerated when the test runs
    /// and not at discovery.
    /// </summary>
    [Theory, MemberData(nameof(Commands), DisableDiscoveryEnumeration = true)]
    public void ACommandOfTheConsoleIsCarriedOut(string path, string[] typed, Func<Rig, bool> isDone)
    {
        using var game = new Rig();
        game.World.Wild.IsOn = false;
        Admit(game.World);
        // This setting serves all rows at once. The pet at level 20 becomes the second of two when
        // another is given, and falls to level 1 when reborn; the family is there for the manor to
        // be handed to.
        game.World.Pets.Give(game.Player, Common.m_Configs.GetMonsterByID(1001)!, 20);
        game.World.Families.Enrol(game.Player, 2, GuildJob.LEADER);
        GMManager.CreateInstance();
        game.Frames(5);

        var form = FormOf(path);
        // Zip stops at the shorter side, so a command without words leaves its form untouched.
        // Cast throws if a form holds anything but inputs.
        foreach (var (input, text) in form.list.Cast<GMUIInput>().Zip(typed))
            input.inputContent = text;
        form.OnClickOk();
        // The request and its answer travel over frames, so the server's state and the log are
        // read only after these.
        game.Frames(10);

        Assert.Contains(game.Log, line => line.Contains("Gm命令发送成功！"));
        Assert.True(isDone(game), path);
        // What was typed is remembered under the form's name, such as "2002|5". The default "-"
        // tells an entry that was never written from an empty one, which a command without words
        // must leave.
        Assert.Equal(string.Join('|', typed), Preferences.GetText(form.name, "-"));
    }

    /// <summary>
    /// The right is judged apart from the password: somebody who isn't a maker is turned away even
    /// with the correct one.
    /// </summary>
    [Theory]
    [InlineData(true, "wrong", TextId.MakerPasswordWrong)]
    [InlineData(true, "", TextId.MakerPasswordWrong)]
    [InlineData(false, "right", TextId.OnlyForMakers)]
    public void NothingChangesWithoutTheRightOrThePassword(bool isMaker, string password, TextId told)
    {
        var world = NewWorld();
        if (isMaker)
            Admit(world);
        else
            world.Accounts.Add(new() { Name = "somebody", Roles = [1] });
        var player = world.Players[1];
        // With a family and an online player, the commands of families have what they need, so the
        // refusal can only come from the right or the password.
        world.Families.Enrol(player, 2, GuildJob.LEADER);
        player.Online = true;
        // Taken after all the preparation, so that any difference at the end comes from the
        // requests.
        var before = world.Write();

        // The place in the list gives the type, counted from 1. The fifth entry, "3 777", goes out
        // as type 5 with para1 "3", para2 "777" and para3 null; the empty entry gives an empty
        // para1.
        foreach (var (type, words) in new[] { "2002 5", "1001", "102 15 16", "30", "3 777", "100100001", "1001", "", "1", "1 3" }.Index())
        {
            var para = words.Split(' ');
            Assert.Equal((false, told),
                Ask(world, player,
                    new()
                    {
                        type = type + 1,
                        password = password,
                        para1 = para[0],
                        para2 = para.ElementAtOrDefault(1),
                        para3 = para.ElementAtOrDefault(2),
                    }));
        }

        // Two other ways to the same gains, commands in words and the simulated top-up, carry no
        // password of their own. Here none was accepted before, so they must do nothing.
        world.Receive(player, new PM_Cmd.request { cmdArgs = ["SetRole", "30"] }, null);
        world.Receive(player, new Other_simRecharge.request { rechargeId = Common.m_Configs.TradeReCharge[0].ID }, null);
        Assert.Equal(before, world.Write());
        Assert.Null(world.Wars.Current);
    }

    [Fact]
    public void CommandsInWordsAndFreeTopUpsCountAfterThePassword()
    {
        var world = NewWorld();
        Admit(world);
        var player = world.Players[1];
        player.Online = true;
        // This accepted password opens the way for the two requests below, which don't carry one.
        Assert.Equal((true, TextId.MakerSetLevel), Ask(world, player, new() { type = 4, password = "right", para1 = "20" }));

        world.Receive(player, new PM_Cmd.request { cmdArgs = ["SetRole", "30"] }, null);
        // The offer has to pay in diamonds, because denar is what is checked afterwards.
        world.Receive(player,
            new Other_simRecharge.request
            {
                rechargeId = Common.m_Configs.TradeReCharge.First(offer =>
                    offer.reward.Exists(gift => gift.currencyType == (int)ECurrecyType.Diamond)).ID,
            }, null);
        Assert.Equal(30, player.Role.level);
        Assert.True(player.Role.denar > 0);

        // A changed LastLogin ends what the password had opened: the command for level 40 is
        // ignored and the level stays at 30.
        player.LastLogin++;
        world.Receive(player, new PM_Cmd.request { cmdArgs = ["SetRole", "40"] }, null);
        Assert.Equal(30, player.Role.level);
    }

    [Fact]
    public void ThePasswordIsNotGuessedByPatience()
    {
        const int many = 20, pause = 300;
        var (world, now) = (NewWorld(), 1_800_000_000L);
        // The lambda reads the local variable on each call, so adding to now moves the world's
        // clock.
        world.Now = () => now;
        Admit(world);
        world.Players[1].Online = true;
        TextId Try(string password) => Ask(world, world.Players[1], new() { type = 4, password = password, para1 = "20" }).Told;
        for (var i = 0; i < many; i++)
            Try($"{i}");
        // After twenty wrong tries at one moment even the right password gets the answer for a
        // wrong one, so the answer gives nothing away. It counts again once the clock has moved by
        // 300.
        Assert.Equal(TextId.MakerPasswordWrong, Try("right"));
        now += pause;
        Assert.Equal(TextId.MakerSetLevel, Try("right"));
    }

    /// <summary>
    /// The right password goes with each row, so the refusal is due to the words: a count of 0 or
    /// one far too large, a level of -3, currency 4, which the form doesn't offer, war state 4
    /// where the form ends at 3, and type 11 after the ten known ones.
    /// </summary>
    [Theory]
    [InlineData(1, "2002", "0")]
    [InlineData(1, "2002", "99999999999999")]
    [InlineData(2, "1")]
    [InlineData(3, "102", "0", "0")]
    [InlineData(4, "-3")]
    [InlineData(5, "4", "10")]
    [InlineData(6, "5")]
    [InlineData(10, "1", "4")]
    [InlineData(11, "1")]
    public void WhatMakesNoSenseIsRefused(long type, string first, string? second = null, string? third = null)
    {
        var world = NewWorld();
        Admit(world);
        world.Players[1].Online = true;
        var before = world.Write();
        Assert.Equal((false, TextId.MakerCommandFailed),
            Ask(world, world.Players[1], new() { type = type, password = "right", para1 = first, para2 = second, para3 = third }));
        Assert.Equal(before, world.Write());
    }

    /// <summary>The words are right; who blames them sends the maker looking for a slip.</summary>
    [Theory]
    [InlineData(1, "2011", TextId.BagIsFull)]
    [InlineData(2, "1001", TextId.PetPlacesAreFull)]
    [InlineData(9, "1", TextId.YouHaveNoFamily)]
    public void WhatHasNoPlaceSaysSo(long type, string first, TextId told)
    {
        var world = NewWorld();
        Admit(world);
        var player = world.Players[1];
        player.Online = true;
        // Only the pet command needs the full places, but filling them does no harm to the other
        // rows.
        while (player.Pets.Count < Pets.Most)
            world.Pets.Give(player, Common.m_Configs.GetMonsterByID(1001)!, 1);
        // The second word matters to type 1, where it is the count. 99999999 passes as a number,
        // unlike the longer one refused above, yet is more than the bag can take.
        Assert.Equal((false, told), Ask(world, player, new() { type = type, password = "right", para1 = first, para2 = "99999999" }));
    }

    [Fact]
    public void TheMenusStandInTheirOrder()
    {
        using var stage = new Stage();
        // One remembered word for a form with two fields: the first shows "1001" and the second
        // falls back to "0", as checked below.
        Preferences.Set("获取道具", "1001");
        GMManager.CreateInstance();
        var root = GMData.Instance.root;
        Assert.Equal("人物 用户 道具 宠物 新手引导 家族 其他 任务", string.Join(' ', root.children));
        Assert.Equal("等级 属性 地图传送 人物转生", string.Join(' ', root.children[0].children));
        Assert.Equal("完成引导 完成所有引导 撤销引导 撤销所有引导", string.Join(' ', root.children[4].children));
        Assert.Equal(15, GMCommandManager.Instance.commands.Count);
        // Counts the direct subclasses of GMCommand by reflection, so a new command that was not
        // entered in GMCommands.All fails here.
        Assert.Equal(typeof(GMCommand).Assembly.GetTypes().Count(type => type.BaseType == typeof(GMCommand)), GMCommands.All.Length);
        Assert.Equal(["1001", "0"], FormOf("道具/道具属性/获取道具").list.Cast<GMUIInput>().Select(input => input.inputContent));

        // Only the command's own entry is left.
        FormOf("其他/清除记录/清除记录").OnClickOk();
        Assert.True(Preferences.Has("清除记录"));
        Assert.False(Preferences.Has("获取道具"));
    }

    [Fact]
    public void TheConsoleIsUsedWithThePointer()
    {
        using var stage = new Stage();
        GMManager.CreateInstance();
        GMGUI.CreateInstance();
        stage.Frames(2);
        Press(stage, "人物");
        Press(stage, "属性");                                              // stays empty
        // Once out of the empty menu and once more to the root; each press goes up a single level.
        Press(stage, "返回");
        Press(stage, "返回");
        Press(stage, "道具");
        Press(stage, "道具属性");
        // This menu holds one form and nothing else, or Single would throw.
        Assert.IsType<GMCustom>(Assert.IsType<GMUIMenu>(UIDrawer.Instance.currentUI).list.Single());
        Press(stage, "返回");
        Press(stage, "返回");
        Assert.Same(GMData.Instance.root, GMManager.Instance.currentNode);
        Press(stage, "关闭");
        Assert.False(GMGUI.InstanceExsit());
    }

    [Fact]
    public void TheTransferWindowMovesOnlyTheClient()
    {
        using var game = new Rig();
        var screen = game.Open<UITransferScreen>();
        // Map and X stay filled in for all tries below, so Y alone decides whether the place
        // exists.
        foreach (var (field, text) in new[] { ("inputFieldMap", "102"), ("inputFieldX", "15") })
            game.Find($"UITransfer/{field}").Get<TextField>()!.Text = text;
        // No number at all, and a number beyond the map: both must leave the role on map 101.
        foreach (var nowhere in new[] { "", "999" })
        {
            game.Find("UITransfer/inputFieldY").Get<TextField>()!.Text = nowhere;
            game.Click("UITransfer/btn");
            Assert.Equal(101, Singleton<Role>.Instance.roleAttr.map);
        }

        game.Find("UITransfer/inputFieldY").Get<TextField>()!.Text = "16";
        game.Click("UITransfer/btn");
        game.Until(() => Singleton<MapLogic>.Instance.m_CurMapInfo is { mapId: 102 } map ? map : null);
        // The server still has the player on map 101. The frames that follow give it time to pull
        // the client back, which must not happen.
        Assert.Equal(101, game.Player.Role.map);
        game.Frames(180);
        var at = Singleton<Role>.Instance.roleAttr.nowPos;
        Assert.Equal((15, 16), (at.x, at.y));
    }

    /// <summary>
    /// The text must match in full and belong to exactly one visible button, otherwise Single
    /// throws.
    /// </summary>
    private static void Press(Stage stage, string text)
    {
        stage.Window.Click(Scenes.All<Button>().Single(button => button.Node.ActiveInTree && button.Node.Down<Label>()?.Text == text).Node);
        stage.Frames(5);
    }

    /// <summary>
    /// Splits at the last slash: "人物/等级/设置等级" opens the menu "人物/等级" and returns its form "设置等级".
    /// The shared GMManager stays at that menu afterwards.
    /// </summary>
    private static GMCustom FormOf(string path)
    {
        var menu = path[..path.LastIndexOf('/')];
        GMManager.Instance.ChangeMenu(menu);
        return Assert.IsType<GMUIMenu>(UIDrawer.Instance.currentUI).list.OfType<GMCustom>()
            .Single(form => form.name == path[(menu.Length + 1)..]);
    }

    /// <summary>
    /// The clock stands still, so passing time can't make two results of Write differ. A test that
    /// needs time to pass sets its own Now.
    /// </summary>
    private static World NewWorld()
    {
        SampleWorld.Ship();
        return new() { Tables = Common.m_Configs, MapFile = SampleWorld.Map, Now = () => 1_800_000_000, Makers = { Password = "right" } };
    }

    private static void Admit(World world)
    {
        world.Accounts.Add(new() { Name = Owner, Roles = [1] });
        world.Makers.Accounts.Add(Owner);
    }

    /// <summary>
    /// Old packets are cleared first, so what is heard belongs to this request. The client end
    /// encodes the request only to learn about session 7, which it needs to read the answer; the
    /// bytes are dropped. A missing answer or tip throws.
    /// </summary>
    private static (bool IsOK, TextId Told) Ask(World world, Player player, Other_GmCommand.request q)
    {
        player.Packets.Clear();
        var client = new RpcEnd();
        client.Encode(q, 7);
        world.Receive(player, q, 7);
        var heard = RuleTests.Heard<SprotoTypeBase>(player, client);
        return (heard.OfType<Other_GmCommand.response>().Single().isOK, (TextId)heard.OfType<Other_SystemTip.request>().Last().lanID);
    }
}
