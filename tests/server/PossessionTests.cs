/*
 * Drives a game world with clients' requests and checks what the roles own, are called, hear and
 * win afterwards. The constructor sets tables and map and lets Ann and Bob enter; xUnit does this
 * anew for each case, so a test may change both freely. Requests go through World.Receive by Say,
 * where the effect counts, or by Ask, which hands back a message of the wanted type; WhyNot reads
 * the reason of a refusal. Where time matters, a test replaces World.Now, moves it, and calls
 * World.Pass or sends another request, so that the world notices.
 */
using Server;

namespace Tests;

/// <summary>What roles own stays theirs, whatever others or a changed client send.</summary>
public sealed partial class PossessionTests
{
    /// <summary>
    /// Row numbers of the item table. Honey piles up to 99 in one place, which the test on piles
    /// relies on; armour carries gems in inslaySave.
    /// </summary>
    private const long Honey = 2002, Armour = 1307;

    /// <summary>
    /// Made by its initialiser before the constructor's body runs; the body hands it tables and
    /// map, and after that lets the roles enter.
    /// </summary>
    private readonly World _world = Worlds.New();
    private readonly Player _ann, _bob;

    public PossessionTests()
    {
        SampleWorld.Ship();
        (_world.Tables, _world.MapFile) = (Common.m_Configs, SampleWorld.Map);
        (_ann, _bob) = (Enter("安"), Enter("月見草"));
    }

    private Player Enter(string name)
    {
        // Goes straight to World.Create, without an account and the checks of Accounts.CreateRole.
        // There is no login either, so Online is set by hand.
        var player = _world.Create(new() { name = name, imageId = 100000, headId = 1 });
        player.Online = true;
        return player;
    }

    /// <summary>
    /// T picks the message to return: the response that belongs to the request, or
    /// Other_SystemTip.request when a refusal is to be read.
    /// </summary>
    private static T Ask<T>(Player player, SprotoTypeBase request) where T : SprotoTypeBase => RuleTests.Ask<T>(player, request);

    /// <summary>What the player reads when something is refused.</summary>
    private TextId WhyNot(Player player, SprotoTypeBase request) => (TextId)Ask<Other_SystemTip.request>(player, request).lanID;

    [Fact]
    public void EveryRefusalSaysWhy()
    {
        _world.Bag.Earn(_ann, (ECurrecyType.Stone, 1_000_000), (ECurrecyType.Diamond, 100_000));
        _world.Pets.Give(_ann, Common.m_Configs.GetMonsterByID(1001)!, 1);
        var pet = _ann.Pets.Values.Single();
        pet.petLock = 1;
        Assert.Equal(TextId.PetIsLocked, WhyNot(_ann, new NewPet_petRandAttrCale.request { petIndex = pet.petIndex }));

        var armour = new ItemInfo
        {
            itemId = Armour,
            overlay = 1,
            inslayNum = 1,
            inslaySave = [new() { itemId = 1, itemIndex = 2, overlay = 1 }],
        };
        Assert.Equal(0, (long)_world.Gifts.Receive(_ann, armour, null));
        // Fills the bag with single pieces until no place is free. The gem taken out of the armour
        // would need one, hence the refusal.
        while (Server.Bag.FreePlace(_ann) > 0)
            _world.Bag.Put(_ann, new() { itemId = Armour, overlay = 1 });
        Assert.Equal(TextId.BagIsFull, WhyNot(_ann, new Item_RemoveGem.request { itemIndex = armour.itemIndex, gemPos = 1 }));

        var family = _world.Families.All.Values.First();
        // Name and badge come from a family that exists already; Pick chooses one script of the
        // name.
        Assert.Equal(TextId.NameTaken, WhyNot(_ann, new NewGuild_NewCreateGuild.request
        {
            guildName = BothScripts.Pick(family.Name, () => false),
            guildDeclar = "!",
            guildSprite = 1,
            guildDiyIcon = family.Badge,
        }));

        // Asleep, Bob can't be asked for a trade, a duel or a team. He is woken before he blocks
        // Ann, so that the block is the reason she reads.
        _bob.Role.isAfk = true;
        Assert.Equal(TextId.SleepsNow, WhyNot(_ann, new RoleTrade_TradeRequest.request { targetRid = _bob.Role.rid }));
        Assert.Equal(TextId.SleepsNow, WhyNot(_ann, new Battle_BattleCreatePvP.request { targetRid = _bob.Role.rid }));
        Assert.Equal(TextId.SleepsNow, WhyNot(_ann, new Team_TeamInvite.request { memberRid = _bob.Role.rid }));
        _bob.Role.isAfk = false;
        Say(_bob, new NewEmail_NewBlackListManage.request { buid = _world.Friends.UidOf(_ann), acion = 1 });
        Assert.Equal(TextId.CannotBeYourFriend, WhyNot(_ann, new NewEmail_SendNewFrendRequest.request { targetRid = _bob.Role.rid }));
        Assert.Equal(TextId.TakesNoRequests, WhyNot(_ann, new RoleTrade_TradeRequest.request { targetRid = _bob.Role.rid }));
    }

    /// <summary>Blocking means somebody, whichever of his roles he takes.</summary>
    [Fact]
    public void WhoIsBlockedIsNotHeardByANewRoleEither()
    {
        _world.Accounts.Register("pest", "secret");
        var pest = _world.Accounts.Find("pest", "secret")!;
        // Both roles belong to one account. The block must follow the account, since UidOf is
        // asked for the first role only.
        Player Role(string name)
        {
            var player = _world.Players[_world.Accounts.CreateRole(pest, new() { name = name }).Rid];
            player.Online = true;
            return player;
        }

        var first = Role("第一");
        Say(first, new Friend_ApplyFriend.request { applyRid = _bob.Role.rid });
        Assert.Single(_world.News.Waiting(_bob, Notice.Friend));
        Say(_bob, new NewEmail_NewBlackListManage.request { buid = _world.Friends.UidOf(first), acion = 1 });
        Assert.Empty(_world.News.Waiting(_bob, Notice.Friend));
        var second = Role("第二");
        // Forgets what Bob has heard so far, so that the empty list below speaks of the second
        // role's line alone. That Ann hears it proves that the line went out.
        _bob.Packets.Clear();
        Say(second, new Chat_SendMsg.request { type = (long)ChannelType.WORLD, msg = "!" });
        Assert.Equal(TextId.TakesNoRequests,
            WhyNot(second, new Chat_SendMsg.request { type = (long)ChannelType.PRIVATE, toRid = _bob.Role.rid, msg = "!" }));
        Assert.Empty(RuleTests.Heard<Chat_PushMsg.request>(_bob));
        Assert.Single(RuleTests.Heard<Chat_PushMsg.request>(_ann));
    }

    /// <summary>What counts is what others see.</summary>
    [Theory]
    [InlineData("月見草", 1)]
    [InlineData("晨星", 3)]
    [InlineData("晨星\u3164", 3)]
    [InlineData("晨星\uFE0F", 3)]
    [InlineData(" 晨 星 ", 3)]
    [InlineData("Ｓｔａｒ", 3)]
    [InlineData("Stаr", 3)]                                                 // one letter is Cyrillic
    [InlineData("大カ士", 3)]                                                // the second sign is none of Chinese
    [InlineData("一ロ刀", 3)]
    [InlineData("エ人八號", 3)]
    [InlineData("⼯入ハ号", 3)]
    [InlineData("黄龙", 3)]
    [InlineData("LiIy", 3)]
    [InlineData("Li1γ", 3)]
    [InlineData("LILAC", 1)]
    [InlineData("系統", 3)]
    [InlineData("系统公告", 3)]
    [InlineData("官方客服", 3)]
    [InlineData("GM小幫手", 3)]
    [InlineData("G M 01", 3)]
    [InlineData("Bigman", 1)]
    [InlineData("系·統", 3)]
    [InlineData("小系丶統", 3)]
    [InlineData("Ａ.d.m.i.n", 3)]
    [InlineData("G·M", 3)]
    [InlineData("劍客·服部", 1)]
    [InlineData("糸統", 3)]
    [InlineData("糸·统01", 3)]
    [InlineData("宮方", 3)]
    [InlineData("遊戲宫方", 3)]
    [InlineData("伺服器", 3)]
    [InlineData("官网", 3)]
    [InlineData("版主小王", 3)]
    [InlineData("板主", 3)]
    [InlineData("Server 1", 3)]
    [InlineData("宮本", 1)]
    [InlineData("迷宮方塊", 1)]
    [InlineData("出版主編", 1)]
    [InlineData("Observer", 1)]
    [InlineData("badminton", 1)]
    [InlineData("晨光镇公所", 3)]
    [InlineData("晨光ㆍ鎮", 3)]
    [InlineData("晨光鎮民", 1)]
    [InlineData("\u3164\u2800", 5)]
    [InlineData("晨星\u200B", 5)]
    public void NobodyPassesForAnother(string name, int result)
    {
        // Bob gives up 月見草 next, which is why the first case finds that name free, while 晨星 and
        // Star are taken.
        _world.Accounts.Register("ann", "secret");
        (_ann.Role.name, _bob.Role.name) = ("晨星", "Star");
        // Patterns for the lookalikes: 大カ士 with a kana counts as 大力士, 黄龙 in the other script as
        // 黃龍, LiIy with a capital i as Lily.
        Array.ForEach(["大力士", "一口刀", "工人八號", "黃龍", "Lily"], known => _world.Create(new() { name = known }));
        var account = _world.Accounts.Find("ann", "secret")!;
        // 1 means created, 3 that the name passes for somebody else's or the game's, 5 that it
        // shows nothing or carries a zero-width space. 晨星 with a variation selector looks like 晨星
        // and so gets 3.
        Assert.Equal(result, _world.Accounts.CreateRole(account, new() { name = name }).Result);
        // Names from the tables are taken as well: that of an NPC with two to eight signs in
        // nameTn, and the first Folk row's nameCn.
        var people = Common.m_Configs;
        Assert.All(new[] { people.Npc.First(npc => npc.nameTn.Length is > 1 and < 9).nameTn, people.Folk[0].nameCn },
            known => Assert.Equal(3, _world.Accounts.CreateRole(account, new() { name = known }).Result));
    }

    /// <summary>However it is written: with letters of any size or width, and with signs or a number in between.</summary>
    [Theory]
    [InlineData(true, "運營 运营 营运 運營團隊 运营团队 晨光營運人員 系統 系統小幫手 小美客服 客服小美 客戶服務 客户服务中心 遊戲大師 游戏大师 遊戲管理員 管理者 管理团队 "
        + "官方 晨光官方 官方網站 公告 停機公告 系统公告 工作人員 開發組 制作团队 巡查員 伺服器 服务器 版主小王 站長 晨光鎮公所 "
        + "線上客服小美 遊戲客服小美 晨光官方小編 遊戲管理員小美 管理員小明 管理中心")]
    [InlineData(true, "GameMaster gm gms GM小幫手 小幫手GM SuperAdmin AdminBob administrator system GameSystem official moderator Staff server")]
    [InlineData(false, "小客服飾 公告牌 公告欄 迷宮方塊 宮本 出版主編 平板主機 火車站長 命運營地 好運營業 遊戲人間 遊戲王 大師兄 武學大師 服務生 工作狂 隊長 團長 小管家 客棧老闆 晨光鎮民 "
        + "時間管理大師 情緒管理 倉庫管理 料理製作大師 開發票 驛站長")]
    [InlineData(false, "Observer badminton ecosystem Bigman Sigma Gamer Master Staffan gmail")]
    public void WhoeverSpeaksForTheGameRunsIt(bool isOffice, string names)
    {
        // Moves ASCII letters by the distance between the narrow and the wide exclamation mark: G
        // at U+0047 becomes Ｇ at U+FF27. Chinese signs stay as they are.
        static string Wide(string name) => string.Concat(name.Select(sign => char.IsAsciiLetter(sign) ? (char)(sign - '!' + '！') : sign));
        // Eight spellings of each name must get the same verdict. The spelling is also the
        // message, so a failure tells which one it was.
        Assert.All(names.Split(' '), name => Assert.All(
            [name, name.ToUpperInvariant(), name.ToLowerInvariant(), Wide(name), string.Join('·', name.ToCharArray()),
                string.Join('丶', name.ToCharArray()), name + "01", $"★{name}★"],
            written => Assert.True(isOffice == Names.IsOfSystem(written), written)));
        // Read across the divider these contain 客服, 系統 and gM, yet they are ordinary names: a
        // divider can't simply be left out before the search.
        Assert.All(["劍客·服部", "小系·統一", "King M"], name => Assert.False(Names.IsOfSystem(name), name));
    }

    /// <summary>
    /// For requests whose answer isn't looked at; the test reads the effect from roles, packets or
    /// letters.
    /// </summary>
    private void Say(Player player, SprotoTypeBase request) => _world.Receive(player, request, null);

    [Fact]
    public void NoLineHidesWhatOthersSay()
    {
        var shown = $"<link=\"e30=\"><color=#69B0FF>【{BothScripts.Join("飯糰", "饭团")}】</color></link>";
        string? Heard(string line) => HeardIn(ChannelType.WORLD, line);
        string? HeardIn(ChannelType channel, string line)
        {
            // Cleared each time, so that null means Bob heard nothing of this very line. With more
            // than one message SingleOrDefault would throw.
            _bob.Packets.Clear();
            Say(_ann, new Chat_SendMsg.request { type = (long)channel, toRid = _bob.Role.rid, msg = line });
            return RuleTests.Heard<Chat_PushMsg.request>(_bob).SingleOrDefault()?.msg;
        }

        var things = string.Concat(Enumerable.Repeat(shown, 20));
        // In order: 400 line breaks shrink to one blank, and so do 80 signs that look empty;
        // twenty shown items pass unchanged; 1990 plain signs and a hundred sprites don't arrive
        // at all.
        Assert.Equal(["早 安", "早 系統", things, null, null],
            new[] { $"早{new string('\n', 400)}安", $"早{string.Concat(Enumerable.Repeat("\u3164\u2800 \u200B", 20))}系統", things, new string('早', 1990), string.Concat(Enumerable.Repeat("<sprite=1>", 100)) }
                .Select(Heard));
        var told = new string('早', 300);
        Assert.Equal([null, told], new[] { ChannelType.WORLD, ChannelType.PRIVATE }.Select(channel => HeardIn(channel, told)));
    }

    /// <summary>However often it has changed meanwhile.</summary>
    [Fact]
    public void WhoeverIsAwayIsToldWhatIsStillSo()
    {
        const long oaks = 9;
        _world.Families.All[oaks] = new() { Id = oaks, Name = "橡樹" };
        _world.Families.Enrol(_ann, oaks, GuildJob.LEADER);
        _world.Families.Enrol(_bob, oaks);
        var eve = Enter("前夕");
        _world.Teams.Form([_ann, eve, _bob]);
        // Twenty changes of leader, ending with Ann as at the start. Bob is left with one piece of
        // untold news, not twenty.
        for (var i = 0; i < 10; i++)
        {
            Say(_ann, new Team_TransferLeader.request { newLeaderRid = eve.Role.rid });
            Say(eve, new Team_TransferLeader.request { newLeaderRid = _ann.Role.rid });
        }

        Assert.Single(_bob.Untold);
        _bob.Online = false;
        // Even rounds raise Bob and odd ones lower him, so the last, i = 19, leaves him without a
        // post. That final state is what his one letter tells.
        for (var i = 0; i < 20; i++)
            Say(_ann, new Guild_GuildPromotion.request { guildMemberRid = _bob.Role.rid, isPromotion = i % 2 == 0 });
        Assert.Equal((long)TextId.YouHaveNoFamilyPost, Assert.Single(_bob.Mails).systemMsgInfo.languageId);
    }

    [Fact]
    public void AGemThatIsTakenOutReplacesNothing()
    {
        var gem = Common.m_Configs.Item.Find(row => row.type == (int)ItemType.GEM)!.ID;
        var sold = new ItemInfo
        {
            itemId = Armour,
            overlay = 1,
            inslayNum = 1,
            inslaySave = [new() { itemId = gem, itemIndex = 2, overlay = 1 }],
        };
        // Honey comes before the armour and 2001 after it, so the bag has things whose index the
        // gem's stored itemIndex, 2, may equal. Put back under that number, the gem would push one
        // of them out.
        _world.Bag.Give(_ann, Honey, 1);
        Assert.Equal(0, (long)_world.Gifts.Receive(_ann, sold, null));
        _world.Bag.Give(_ann, 2001, 1);
        _world.Bag.Earn(_ann, (ECurrecyType.Stone, 1_000_000), (ECurrecyType.Diamond, 100_000), (ECurrecyType.OnLine, 100_000),
            (ECurrecyType.Medal, 100_000));

        Ask<Item_RemoveGem.response>(_ann, new Item_RemoveGem.request { itemIndex = sold.itemIndex, gemPos = 1 });

        // Sorted by item number, so the order in the bag doesn't matter; four things prove that
        // none was replaced.
        Assert.Equal([Armour, 2001, Honey, gem], _ann.Items.Values.Select(item => item.itemId).Order());
    }

    [Fact]
    public void APhoneOpensOnlyAccountsOfThatPhone()
    {
        var codes = new List<string>();
        _world.Accounts.Texted = (_, code) => codes.Add(code);
        _world.Accounts.Register("ann", "secret");
        long Login(string phone, string code) =>
            ((System_LoginPhone.response)_world.Accounts.Answer(new System_LoginPhone.request
            {
                phone = phone,
                passWord = code,
                pcId = "thief",
            })!).result;
        foreach (var phone in new[] { "ann", "13800000000" })
            _world.Accounts.Answer(new System_GetLoginPhoneCode.request { phone = phone });

        // 8 is a refusal, 1 a login. The code sent for ann doesn't open the account of that name;
        // 1234 is wrong; the true code works once and is spent the second time. Select runs the
        // tries in this order, on which the last two depend.
        Assert.Equal([8, 8, 1, 8],
            new[]
            {
                ("ann", codes[0]), ("13800000000", "1234"), ("13800000000", codes[1]), ("13800000000", codes[1]),
            }.Select(way => Login(way.Item1, way.Item2)));
        Assert.NotNull(_world.Accounts.Find("ann", "secret"));
    }

    /// <summary>
    /// Each refused row breaks a rule: 700 points in one element, 21 of strength where the other
    /// refused rows have 20, a negative part although the sum is 100, earth together with fire, or
    /// a look not meant for beginners.
    /// </summary>
    [Theory]
    [InlineData(70, 30, 0, 10, 100000, 1)]
    [InlineData(700, 0, 0, 20, 100000, 5)]
    [InlineData(100, 0, 0, 21, 100000, 5)]
    [InlineData(100, -50, 50, 20, 100000, 5)]
    [InlineData(50, 0, 50, 20, 100000, 5)]                                  // opposites
    [InlineData(100, 0, 0, 20, 101008, 5)]                                  // a boss's look
    public void ANewRoleHasNoMoreThanBeginnersHave(long earth, long water, long fire, long strength, long image, int result)
    {
        _world.Accounts.Register("ann", "secret");
        var wanted = new RoleAttr
        {
            name = "晨星",
            earth = earth,
            water = water,
            fire = fire,
            strength = strength,
            imageId = image,
            headId = 16300,
        };
        // A refusal brings rid 0 and no role to look at. If the role is made, the wanted headId
        // 16300 must have become 1.
        var (answer, rid) = _world.Accounts.CreateRole(_world.Accounts.Find("ann", "secret")!, wanted);
        Assert.Equal(result, answer);
        // Nor the system's face.
        Assert.True(rid == 0 || _world.Players[rid].Role.headId == 1);
    }

    [Fact]
    public void WhoComesAfterADeletedRoleInheritsNeitherMoneyNorCodes()
    {
        _world.Accounts.Register("ann", "secret");
        var account = _world.Accounts.Find("ann", "secret")!;
        Player Create(string name)
        {
            var player = _world.Players[_world.Accounts.CreateRole(account, new() { name = name }).Rid];
            player.Online = true;
            return player;
        }

        var first = Create("第一");
        Assert.True(Ask<NewRole_RechargeCard.response>(first, new NewRole_RechargeCard.request { cdkeyStr = "STAR-CARD-0300" }).isOK);
        _world.Accounts.DeleteRole(account, first.Role.rid);
        // Saved and read back, so that the used code and the spent role number must be in what
        // Write stores and not just in memory.
        _world.Read(_world.Write());
        account = _world.Accounts.Find("ann", "secret")!;
        var second = Create("第二");

        Assert.NotEqual(first.Role.rid, second.Role.rid);
        Assert.False(Ask<NewRole_RechargeCard.response>(second, new NewRole_RechargeCard.request { cdkeyStr = "STAR-CARD-0300" }).isOK);
    }

    [Fact]
    public void NumbersBeyondWhatRulesCountWithAreRefused()
    {
        _ann.Role.rechargeDenar = 1_000_000;
        var step = Common.m_Configs.ReCharge[0].ID;
        // The four numbers share their low 32 bits: step, step + 4294967296 and so on. Cut to an
        // int they would all name the first reward, so just the plain one may be paid.
        var taken = Enumerable.Range(0, 4)
            .Count(i =>
                Ask<ReCharge_GetAddChargeReward.response>(_ann,
                    new ReCharge_GetAddChargeReward.request { getId = step + i * (1L << 32) }).isOK);
        Assert.Equal(1, taken);
    }

    /// <summary>
    /// Requests with the fault they must be reported for; 0 stands for none. The last row shows
    /// that clientTime may hold the largest number there is.
    /// </summary>
    public static TheoryData<SprotoTypeBase, TextId> Excesses => new()
    {
        { new ReCharge_GetAddChargeReward.request { getId = long.MinValue }, TextId.NumberOutOfBounds },
        { new Role_RoleWalk.request { walkPath = [new() { x = 1L << 40 }] }, TextId.NumberOutOfBounds },
        { new Item_batchDelItem.request { itemIndexList = [.. new long[5000]] }, TextId.TooManyAtOnce },
        { new NewGuild_NewGuildChangeDeclar.request { newDecla = new('長', 5000) }, TextId.TextTooLong },
        { new System_Heart.request { clientTime = long.MaxValue }, 0 },
    };

    [Theory]
    [MemberData(nameof(Excesses))]
    public void WhoSendsTooMuchHearsOfWhat(SprotoTypeBase request, TextId why) =>
        Assert.Equal(why, Numbers.Excess(request)?.Fault ?? 0);

    [Fact]
    public void ADepotIsSortedWithinItsPage()
    {
        _world.Bag.Give(_ann, Honey, 5);
        Ask<ItemHandle_SaveItemToNewDepot.response>(_ann,
            new ItemHandle_SaveItemToNewDepot.request { itemIndex = _ann.Items.Keys.Single(), page = 1 });
        // Refused are a negative end, a negative start, page 99, a start that lies before page 2
        // begins, and a range of one place. After that the honey still lies untouched at place 1.
        foreach (var (page, from, to) in new[] { (1, 1, -3), (1, -3, 1), (99, 1, 2), (2, -19, 1), (1, 1, 1) })
            Assert.False(Ask<ItemHandle_SortItemToNewDepot.response>(_ann,
                new ItemHandle_SortItemToNewDepot.request { page = page, beginPos = from, toPos = to, isMerge = true }).isOK);
        Assert.Equal([(1L, 5L)], _ann.Depot.Items.Select(place => (place.Key, place.Value.overlay)));
    }

    [Fact]
    public void NewTasksOfTheWarOrderHaveTheirPrice()
    {
        _world.Days.Begin(_ann);
        _ann.Role.denar = 45;
        // Each draw costs 20: 45 goes to 25 and then to 5, and the other three tries are refused.
        var drawn = Enumerable.Range(0, 5)
            .Count(_ =>
                Ask<WarOrder_RefreshWarOrderTask.response>(_ann, new WarOrder_RefreshWarOrderTask.request { pcRid = _ann.Role.rid }).isOK);
        Assert.Equal((2, 5), (drawn, _ann.Role.denar));
    }

    [Fact]
    public void ATradeBearsThatOneThrowsAwayWhatLiesThere()
    {
        _world.Bag.Give(_ann, Honey, 5);
        _world.Bag.Give(_bob, Honey, 5);
        Say(_ann, new RoleTrade_TradeRequest.request { targetRid = _bob.Role.rid });
        Say(_bob, new RoleTrade_TradeResponse.request { targetRid = _ann.Role.rid, result = true });
        var (mine, his) = (_ann.Items.Keys.Single(), _bob.Items.Keys.Single());
        Say(_ann, new RoleTrade_TradeUploadThing.request { type = 1, index = mine, count = 5 });
        // Thrown away while it is on offer. From now on the offer points at nothing, so Bob is
        // shown no item for that index.
        Say(_ann, new Item_batchDelItem.request { itemIndexList = [mine] });

        Assert.Null(Ask<RoleTrade_TradeGetItemInfo.response>(_bob, new RoleTrade_TradeGetItemInfo.request { index = mine }).itemInfo);
        Say(_bob, new RoleTrade_TradeUploadThing.request { type = 1, index = his, count = 5 });
        Agree();
        // Although both agreed, nothing is handed over one-sidedly: Ann has none left and Bob
        // keeps his five.
        Assert.Equal((0, 5), (Bag.CountOf(_ann, Honey), Bag.CountOf(_bob, Honey)));
    }

    [Fact]
    public void ADuelNeedsAQuestion()
    {
        // An answer without a question: Bob hasn't challenged Ann, so no fight begins. The same
        // answer works once he has.
        Say(_ann, new Battle_BattlePvPResponse.request { targetRid = _bob.Role.rid });
        Assert.Null(_bob.Fight);
        Say(_bob, new Battle_BattleCreatePvP.request { targetRid = _ann.Role.rid });
        Say(_ann, new Battle_BattlePvPResponse.request { targetRid = _bob.Role.rid });
        Assert.NotNull(_bob.Fight);
    }

    [Fact]
    public void ADuelNeedsBothInOnePlace()
    {
        var home = _bob.Role.map;
        // Asked together, answered apart: the place counts at the moment of the answer too.
        Say(_bob, new Battle_BattleCreatePvP.request { targetRid = _ann.Role.rid });
        _bob.Role.map = home + 1;
        Say(_ann, new Battle_BattlePvPResponse.request { targetRid = _bob.Role.rid });
        Assert.Null(_bob.Fight);
        // Asked apart, answered together: the question was refused at once, so there is nothing to
        // answer after Bob's return, and he has been told why.
        Say(_bob, new Battle_BattleCreatePvP.request { targetRid = _ann.Role.rid });
        _bob.Role.map = home;
        Say(_ann, new Battle_BattlePvPResponse.request { targetRid = _bob.Role.rid });
        Assert.Null(_bob.Fight);
        Assert.Contains(RuleTests.Heard<Other_SystemTip.request>(_bob), tip => tip.lanID == (long)TextId.OnAnotherMap);
    }

    /// <summary>
    /// Earns large sums first, so that what a test does with the pet doesn't fail for money. Each
    /// call adds them again; a test that needs an exact balance sets it afterwards.
    /// </summary>
    private PetInfo Pet(long kind, long level)
    {
        _world.Bag.Earn(_ann, (ECurrecyType.Stone, 10_000_000), (ECurrecyType.Diamond, 100_000), (ECurrecyType.OnLine, 1_000_000),
            (ECurrecyType.Medal, 100_000));
        return _world.Pets.Give(_ann, Common.m_Configs.GetMonsterByID(kind)!, level);
    }

    /// <summary>
    /// Gives 50 of each item that the pet's row for drawing asks for, then draws. The row is found
    /// by imageId; for a pet without one this throws.
    /// </summary>
    private void Draw(PetInfo pet)
    {
        foreach (var need in Common.m_Configs.GetPetAttrRandByID(pet.imageId)!.PetAttrRandRequire.Where(need => need.itemId > 0))
            _world.Bag.Give(_ann, need.itemId, 50);
        Assert.True(Ask<NewPet_petRandAttrCale.response>(_ann, new NewPet_petRandAttrCale.request { petIndex = pet.petIndex }).isOK);
    }

    /// <summary>
    /// Takes the first record of the draw and only reports success, since a test may expect a
    /// refusal.
    /// </summary>
    private bool TakeDraw(PetInfo pet) =>
        Ask<NewPet_petRandAttrSet.response>(_ann,
            new NewPet_petRandAttrSet.request { petIndex = pet.petIndex, recordIndex = 1, freeSave = true }).isOK;

    [Fact]
    public void DrawnValuesAreForOnePetInOneLife()
    {
        var kind = Common.m_Configs.Monster.Find(row => Common.m_Configs.GetPetAttrRandByID(row.imageId) != null)!.ID;
        var old = Pet(kind, 140);
        Draw(old);
        Assert.True(TakeDraw(old));
        // That costs nothing a second time, and heals nothing.
        old.hp = 1;
        Assert.True(TakeDraw(old));
        Assert.Equal(1, old.hp);

        // A new draw is left open when the pet goes. The young one gets the same index, which is
        // checked, so the index alone must not be enough to claim those values.
        Draw(old);
        var place = old.petIndex;
        _world.Pets.Lose(_ann, place);
        var young = Pet(kind, 1);
        Assert.Equal(place, young.petIndex);
        Assert.False(TakeDraw(young));
        Assert.InRange(young.hpMax, 1, 100);
    }

    [Fact]
    public void APetHasNoMoreStarExperienceThanTheStarItReturnsToAsksFor()
    {
        var pet = Pet(1001, 140);
        (pet.trans, _ann.Role.denar) = (1, 10_000);
        Say(_ann, new Pet_SaveInfo.request { petIndex = pet.petIndex, type = 1 });
        _world.Growth.Raise(pet, 4);
        _world.Growth.LearnAsStar(pet, 1_000_000_000);
        // What star 2 asks for. The pet has more than that before it goes back, so the equality at
        // the end proves that the surplus was cut off at one star.
        var next = _world.Tables.GetConfig().upStarExp.Find(row => row.star == 2)!.needExp;
        Assert.InRange(pet.petStarExp, next + 1, long.MaxValue);

        Say(_ann, new Pet_SaveInfo.request { petIndex = pet.petIndex, type = -1, extra = 1 });
        Assert.Equal((1, next), (pet.petStar, pet.petStarExp));
    }

    [Fact]
    public void BlessingsAreNeitherGainedNorLostWithASavedState()
    {
        var pet = Pet(1001, 140);
        (pet.trans, _ann.Role.denar) = (1, 10_000);
        var plain = pet.hpMax;
        // Hides the method of the same name, hence this.Say inside; type 1 saves the state and -1
        // restores it.
        void Say(long type) => this.Say(_ann, new Pet_SaveInfo.request { petIndex = pet.petIndex, type = type, extra = 1 });
        pet.petNewZfSave = new() { [1] = new() { itemId = 19629, uniqueIndex = 1, hpMaxFix = 120, overlay = 1 } };
        pet.hpMax += 120;

        // Saved once and restored twice: the 120 must stay, neither dropped nor added again to
        // make 240.
        Say(1);
        Say(-1);
        Say(-1);
        Assert.Equal(plain + 120, pet.hpMax);
        // The blessing goes, but hpMax still contains it. Restoring must go by the blessings the
        // pet has now, not by those at the time of saving, and so comes back to plain.
        pet.petNewZfSave = [];
        Say(-1);
        Assert.Equal(plain, pet.hpMax);
    }

    [Fact]
    public void APlaceForASkillThatWasBoughtCanBeUsed()
    {
        var pet = Pet(1001, 10);
        var most = Common.m_Configs.GetConfig().petSkillMax;
        // As many skills as petSkillMax allows, so skill 900 finds no place until one more is
        // bought.
        pet.skills = [.. Enumerable.Range(0, most).Select(i => new SkillInfo { skillId = 500 + i, skillType = 1 })];
        Assert.False(_ann.Belongings.CanLearn(pet, 900));
        Assert.True(Ask<NewPet_UnlockPetSkillPos.response>(_ann, new NewPet_UnlockPetSkillPos.request { petIndex = pet.petIndex }).isOK);
        Assert.True(_ann.Belongings.CanLearn(pet, 900));
    }

    [Theory]
    [InlineData(60, 30, "2:90")]
    [InlineData(60, 60, "1:21 2:99")]
    [InlineData(60, 99, "1:99 2:60")]
    public void APileFillsAnotherUp(long first, long second, string left)
    {
        _world.Bag.Give(_ann, Honey, first);
        // Makes the first pile look full, or the second Give would add to it instead of opening
        // another place. The true size is put back before the move.
        _ann.Items.Values.Single().overlay = 99;
        _world.Bag.Give(_ann, Honey, second);
        var (one, other) = (_ann.Items.Values.First(), _ann.Items.Values.Last());
        one.overlay = first;
        // Moves place 1 onto place 2. 60 + 30 fits and leaves one pile of 90; 60 + 60 fills the
        // target to 99 and leaves 21 behind; a full target takes nothing, so the piles change
        // places.
        var move = new Item_ItemChangePos.request { itemIndex = one.itemIndex, targetPos = other.itemPos, isMerge = true };
        Assert.True(Ask<Item_ItemChangePos.response>(_ann, move).isOK);
        Assert.Equal(left,
            string.Join(' ', _ann.Items.Values.OrderBy(item => item.itemPos).Select(item => $"{item.itemPos}:{item.overlay}")));
        // From two messages she would read of a loss and a gain.
        var client = new RpcEnd();
        client.Encode(move, 7);
        Assert.Single(RuleTests.Heard<Item_ItemInfo.request>(_ann, client));
    }

    [Fact]
    public void GemsComeBackFromWhatIsUsedUp()
    {
        var gem = Common.m_Configs.Item.Find(row => row.type == (int)ItemType.GEM)!.ID;
        _world.Bag.Give(_ann, Armour, 1);
        var item = _ann.Items.Values.Single();
        // The gem sits inside the armour. When the only piece is used up, the armour goes and the
        // gem returns to the bag.
        item.inslaySave = [new() { itemId = gem, itemIndex = 9, overlay = 1 }];
        _world.Bag.UseUp(_ann, item, 1);
        Assert.Equal([gem], _ann.Items.Values.Select(left => left.itemId));
    }

    [Fact]
    public void ABountyEndsWithItsTime()
    {
        var now = 1_800_000_000L;
        _world.Now = () => now;
        List<WtaskMarketInfo> Offers() =>
            Ask<NewRoleWTask_GetWtaskMarketInfo.response>(_ann,
                new NewRoleWTask_GetWtaskMarketInfo.request { beginIndex = 1, lastIndex = 60 }).wtaskMarketInfo.OrEmpty();
        var offer = Offers()[0];
        _world.Bag.Earn(_ann, ((ECurrecyType)offer.MarginCurrecy, offer.MarginValue));
        // The very second of selfDate: at that moment the bounty is already over, which is why the
        // last check uses <=.
        now = offer.selfDate;
        Assert.False(Ask<NewRoleWTask_GetWtaskMarket.response>(_ann,
            new NewRoleWTask_GetWtaskMarket.request { uniqueIndex = offer.uniqueIndex }).isOK);
        Assert.DoesNotContain(Offers(), listed => listed.selfDate <= now);
    }

    [Fact]
    public void EveryLookCanBeBoughtAndWorn()
    {
        var tables = Common.m_Configs;
        // Goods with one of these scripts. Each is paid for, bought and used before the next, so
        // the bag holds one thing at a time and Single finds it.
        foreach (var good in tables.ShopMall.Where(good =>
            tables.GetItemByID(good.goodsId)!.scripts.Exists(script => script is 1041 or 1052 or 1091 or 1092 or 1093)).ToList())
        {
            _world.Bag.Earn(_ann, ((ECurrecyType)good.group, good.priceDefaultInit));
            Assert.True(Ask<ShopMall_BuyShopMallItem.response>(_ann,
                new ShopMall_BuyShopMallItem.request { shopMallId = good.ID, itemNum = 1 }).result);
            Say(_ann, new Item_ItemUse.request
            {
                itemIndex = _ann.Items.Keys.Single(),
                itemNum = 1,
                itemScriptId = tables.GetItemByID(good.goodsId)!.scripts[0],
            });
            Assert.Empty(_ann.Items);
        }

        var role = _ann.Role;
        // Compares whole tables with what Ann owns: a title, trail or wing that is missing or
        // there twice fails here.
        Assert.Equal(tables.Tile.Select(row => (long)row.ID).Order(), role.tileIds!.Select(owned => owned.tileId).Order());
        Assert.Equal(tables.Trail.Select(row => (long)row.ID).Order(), role.trailIds!.Select(owned => owned.id).Order());
        Assert.Equal(tables.Wing.Select(row => (long)row.ID).Order(), role.wingIds!.Select(owned => owned.wingId).Order());
        Assert.True(Ask<NewRole_NewSwitchWing.response>(_ann, new NewRole_NewSwitchWing.request { Id = 1, action = 1 }).isOK);
        Assert.Equal(1, role.useWingId);

        const long dropBonus = 4;
        foreach (var title in tables.Tile)
            Ask<NewRole_NewSwitchTile.response>(_ann, new NewRole_NewSwitchTile.request { Id = title.ID, action = dropBonus });
    }

    [Fact]
    public void PeopleAskForFiveThingsAndAskAgainLater()
    {
        var now = 1_800_000_000L;
        _world.Now = () => now;
        List<long> Asked() => [.. _ann.Asked.Values.Where(notice => notice.overDate > now).Select(notice => notice.type).Order()];
        void Wait(int minutes)
        {
            // Clock and world go on together, one second a round, which makes 2400 rounds for 40
            // minutes.
            for (var i = 0; i < 60 * minutes; i++, now++)
                _world.Pass(1);
        }

        Say(_ann, new Role_RoleLogin.request { loginRid = _ann.Role.rid });
        Wait(40);
        Assert.Empty(Asked());                                             // beginners are left alone
        _ann.Role.level = 20;
        Wait(40);
        Assert.Equal([1, 2, 3, 4, 5], Asked());
        // Only the clock jumps and the world doesn't run, so the old requests lapse and no new
        // ones arise before Wait.
        now += 4000;
        Assert.Empty(Asked());
        Wait(10);
        Assert.NotEmpty(Asked());

        // Ten minutes may not bring each kind again. If the duel is missing, 40 more must do, as
        // they did above.
        var duel = _ann.Asked.Values.FirstOrDefault(notice => notice.type == 2);
        if (duel == null)
        {
            Wait(40);
            duel = _ann.Asked.Values.First(notice => notice.type == 2);
        }

        Assert.True(Ask<Other_HandleRoleMessage.response>(_ann,
            new Other_HandleRoleMessage.request
            {
                type = 2,
                uniqueIndex = duel.uniqueIndex,
                targetRid = _ann.Role.rid,
                result = true,
            }).isOK);
        Assert.NotNull(_ann.Fight);
    }

    [Fact]
    public void APetContestIsOverOnTheSameEvening()
    {
        // Eight in the evening at UTC+8. Two hours later the contest is closed, four hours later
        // it is midnight.
        var now = new DateTimeOffset(2026, 12, 23, 20, 0, 0, TimeSpan.FromHours(8)).ToUnixTimeSeconds();
        _world.Now = () => now;
        // As used here, action 1 looks, 2 fetches the pet, 3 enters it and 4 fetches the prize.
        Other_GetActivityRank.response Go(int action, long pet = 0) =>
            Ask<Other_GetActivityRank.response>(_ann, new Other_GetActivityRank.request { action = action, petIndex = pet });
        Assert.All(Go(1).rankInfo!.Values, rival => Assert.InRange(rival.time, now - 20 * 3600, now));
        Assert.True(Go(2).getPetFlg);
        var pet = _ann.Pets.Values.Single();
        pet.trans = 1;
        (_ann.Role.denar, _ann.Role.level) = (10_000, 130);
        Assert.True(Ask<NewPet_NewPetOneKeyLevelUp.response>(_ann,
            new NewPet_NewPetOneKeyLevelUp.request { petIndex = pet.petIndex, level = 140 }).isOK);
        Assert.True(Go(3, pet.petIndex).sendPetFlg);
        Assert.Empty(_ann.Items);

        // Ten at night: closed to entries, but the prize is there at once. The bag was empty
        // before, so what lies in it now is the prize.
        now += 2 * 3600;
        Assert.True(Go(4) is { isOpen: false, getRewardFlg: true });
        Assert.NotEmpty(_ann.Items);
        now += 12 * 3600;
        Assert.True(Go(1) is { isOpen: true, sendPetFlg: false });

        // Whoever doesn't come for the prize gets it by letter at midnight.
        Assert.Empty(_ann.Mails);
        Assert.True(Go(3, pet.petIndex) is { sendPetFlg: true, getRewardFlg: false });
        now += 24 * 3600;
        _world.Pass(1);
        Assert.NotEmpty(_ann.Mails.Single().emailAttach!);
        Assert.False(Go(1).sendPetFlg);
    }

    /// <summary>People of the town have been better all day long.</summary>
    [Fact]
    public void ThePrizeThatComesAtMidnightIsThatOfThePlaceReached()
    {
        const long lastPrize = 2012;
        var now = new DateTimeOffset(2026, 12, 23, 20, 0, 0, TimeSpan.FromHours(8)).ToUnixTimeSeconds();
        _world.Now = () => now;
        // One request object serves twice: first with action 2 to get the pet, then with action 3
        // and its index to enter it.
        var ask = new Other_GetActivityRank.request { action = 2 };
        Ask<Other_GetActivityRank.response>(_ann, ask);
        var pet = _ann.Pets.Values.Single();
        (pet.trans, pet.level) = (1, 140);
        (ask.action, ask.petIndex) = (3, pet.petIndex);
        var ranking = Ask<Other_GetActivityRank.response>(_ann, ask).rankInfo!;
        // At least three rivals are ahead, so Ann stands fourth or lower and gets the last prize.
        Assert.InRange(ranking.Values.Single(row => row.name == _ann.Role.name).order, 4, ranking.Count);
        // Exactly midnight: the first second of the new day is enough to send the prize.
        now += 4 * 3600;
        _world.Pass(1);
        Assert.Equal(lastPrize, Assert.Single(_ann.Mails.Single().emailAttach!).itemId);
    }

    [Fact]
    public void APetCompetesForOneOwnerOnly()
    {
        var now = new DateTimeOffset(2026, 12, 23, 20, 0, 0, TimeSpan.FromHours(8)).ToUnixTimeSeconds();
        _world.Now = () => now;
        var enter = new Other_GetActivityRank.request { action = 2 };
        Assert.True(Ask<Other_GetActivityRank.response>(_ann, enter).getPetFlg);
        var pet = _ann.Pets.Values.Single();
        (pet.trans, pet.level) = (1, 140);
        (enter.action, enter.petIndex) = (3, pet.petIndex);
        Assert.True(Ask<Other_GetActivityRank.response>(_ann, enter).sendPetFlg);

        // The pet changes hands on the same evening. The request is given the index it has with
        // Bob, so the refusal concerns the pet and not a wrong index.
        _world.Pets.Release(_ann, pet);
        _world.Pets.Welcome(_bob, pet);
        enter.petIndex = pet.petIndex;
        Assert.False(Ask<Other_GetActivityRank.response>(_bob, enter).sendPetFlg);
        now += 24 * 3600;
        Assert.True(Ask<Other_GetActivityRank.response>(_bob, enter).sendPetFlg);
    }

    [Fact]
    public void PointsOfADayAreGoneAtMidnight()
    {
        const int points = 90;
        var now = new DateTimeOffset(2026, 12, 23, 20, 0, 0, TimeSpan.FromHours(8)).ToUnixTimeSeconds();
        _world.Now = () => now;
        _world.Days.SetActive(_ann, points);
        // One in the morning. Pass starts the new day, after which the 90 points of the evening
        // can't be paid any more.
        now += 5 * 3600;
        _world.Pass(1);
        Assert.False(Server.Bag.CanPay(_ann, (ECurrecyType.Active, points)));
    }

    [Fact]
    public void WhatWasPaidForAndNotFetchedComesAtMidnight()
    {
        var now = new DateTimeOffset(2026, 12, 23, 20, 0, 0, TimeSpan.FromHours(8)).ToUnixTimeSeconds();
        _world.Now = () => now;
        long Fetched() => Ask<ReCharge_rechargeEveryGetReward.response>(_ann, new ReCharge_rechargeEveryGetReward.request { action = 1 })
            .rechargeMoneryEvery;
        Assert.Equal(0, Fetched());
        var step = Common.m_Configs.ReChargeEveryDay[0];
        _ann.Role.everyDayRecharge = step.ID;
        now += 5 * 3600;
        // Nothing calls Pass here. The request itself comes after midnight and must bring about
        // the new day, or the letter checked next would be missing.
        Assert.Equal(0, Fetched());
        Assert.Equal(step.items.Where(gift => gift.itemId > 0).Sum(gift => gift.num),
            _ann.Mails.Single().emailAttach!.Sum(gift => gift.itemNum));
    }

    [Fact]
    public void WhatTheDaysPointsHaveEarnedComesAtMidnightIfNobodyHasTakenIt()
    {
        var now = new DateTimeOffset(2026, 12, 23, 20, 0, 0, TimeSpan.FromHours(8)).ToUnixTimeSeconds();
        _world.Now = () => now;
        var rewards = Common.m_Configs.GetActivityByID(6)!.reward;
        _world.Days.SetActive(_ann, rewards[2].needActive);
        // The points are enough for three rewards, of which Ann takes the first; the letter must
        // hold the second and third.
        _world.Receive(_ann, new Role_Active.request { type = rewards[0].needActive }, null);
        now += 5 * 3600;
        _world.Pass(1);
        Assert.Equal([(rewards[1].itemId, rewards[1].itemNum), (rewards[2].itemId, rewards[2].itemNum)],
            _ann.Mails.Single().emailAttach!.Select(gift => (gift.itemId, (int)gift.itemNum)));
        now += 24 * 3600;
        _world.Pass(1);
        Assert.Single(_ann.Mails);
    }

    [Fact]
    public void ACollectionGrowsOnAfterItsRewards()
    {
        // A series with at least three kinds of pet and two tiers, since each of the three steps
        // below hands in another kind.
        var series = Common.m_Configs.PetData.Find(row => row.collectInfo.Count > 2
            && row.allCollectInfo.Select(tier => tier.scId).Distinct().Count() > 1)!;
        // Entries with the same scId form one tier, and the lowest point among them is taken as
        // what it asks for.
        var tiers = series.allCollectInfo.GroupBy(tier => tier.scId).OrderBy(tier => tier.Key)
            .Select(tier => (Number: tier.Key, Points: tier.Min(entry => entry.point))).ToList();
        bool Claim(int tier) =>
            Ask<PetCollect_GetPetCollectReward.response>(_ann,
                new PetCollect_GetPetCollectReward.request { type = series.ID, scId = tier }).isOK;
        var first = PetMaker.Make(Common.m_Configs.GetMonsterByID(series.collectInfo[0].petId)!, 1);
        first.score = tiers[0].Points;
        _ann.Given[series.ID] = new() { [first.petId] = first };
        Assert.True(Claim(tiers[0].Number));
        Assert.False(Claim(tiers[0].Number));

        Give(1);
        // The var pattern matches whatever the sum is and merely names it. With the second pet the
        // sum includes the second tier's points, and the highest tier reached is claimed.
        Assert.True(Claim(_ann.Given[series.ID].Values.Sum(pet => pet.score) is var points
            ? tiers.Last(tier => tier.Points <= points).Number : 0));
        // The best one first, and the one before it is still known.
        var claimed = Ask<PetCollect_GetPetCollectRewardList.response>(_ann,
            new PetCollect_GetPetCollectRewardList.request { type = series.ID }).scIdList!;
        Assert.Equal(2, claimed.Count);
        Assert.Equal(tiers[0].Number, claimed[1]);

        // Whoever collects all kinds goes on without a reward.
        _ann.ClaimedTiers[series.ID] = tiers[^1].Number;
        // The last tier has just been set as claimed, so no reward is left; handing in a third
        // kind must still succeed.
        Give(2);

        void Give(int kind)
        {
            var pet = Pet(series.collectInfo[kind].petId, 1);
            (pet.score, pet.status) = (tiers[1].Points, (long)PetStatus.REST);
            Assert.True(Ask<PetCollect_UploadPetCollect.response>(_ann,
                new PetCollect_UploadPetCollect.request { petIndex = pet.petIndex }).isOK);
        }
    }
}
