using Server;

namespace Tests;

/// <summary>What rules refuse: whoever may not, can't pay or doesn't own it reads why, and nothing in the world
/// has changed. Once the one thing that stood against it is mended, the same request does something.</summary>
public sealed partial class RefusalTests
{
    private const long Noon = 1_800_000_000, Fox = 1001, Family = 9, Honey = 2002;

    private readonly World _world = Worlds.New();
    private readonly Player _me, _leader, _member, _guest;
    private readonly PetInfo _pet;
    private readonly ItemInfo _honey;
    private readonly Family _family;

    public RefusalTests()
    {
        SampleWorld.Ship();
        (_world.Tables, _world.MapFile) = (Common.m_Configs, SampleWorld.Map);
        _world.Now = () => Noon;
        (_me, _leader) = (Enter("安"), Enter("月見草"));
        (_member, _guest) = (Enter("青山"), Enter("小河"));
        _family = _world.Families.All[Family] = new() { Id = Family, Name = "橡樹" };
        _world.Families.Enrol(_leader, Family, GuildJob.LEADER);
        _world.Families.Enrol(_me, Family);
        _world.Families.Enrol(_member, Family);
        _family.Applicants[_guest.Role.rid] = Noon;
        _me.Role.level = 100;
        _me.Role.earth = 100;
        _pet = Pet(_me, Fox, 1);
        _honey = Thing(_me, Honey, 5);
        // Merchants fill the market once somebody looks.
        Ask(new Other_GetNewShopBoothGoodType.request { shopBoothNameId = 1 });
    }

    /// <summary>Where the server says nothing the client finds the words itself.</summary>
    public static TheoryData<string, TextId, Func<RefusalTests, SprotoTypeBase>, Action<RefusalTests>> Rows => new()
    {
        { "a full black list takes nobody more", TextId.BlacklistIsFull,
            t =>
            {
                t.Blocked.AddRange(Enumerable.Range(5000, 500).Select(uid => (long)uid));
                return new NewEmail_NewBlackListManage.request { buid = t._guest.Role.rid, acion = 1 };
            },
            t => t.Blocked.RemoveAt(0) },

        // Not his to decide.
        { "a plain member sends nobody away", TextId.OnlyElders,
            t => new NewGuild_NewGuildChangePost.request { tRid = t._member.Role.rid, type = 0 }, t => t.Appoint(GuildJob.ELDER) },
        { "an elder doesn't send the leader away", TextId.OnlyFamilyLeader,
            t => t.As(GuildJob.ELDER, new NewGuild_NewGuildChangePost.request { tRid = t._leader.Role.rid, type = 0 }),
            t => t.Appoint(GuildJob.LEADER) },
        { "an elder makes no elders", TextId.OnlyFamilyLeader,
            t => t.As(GuildJob.ELDER, new NewGuild_NewGuildChangePost.request { tRid = t._member.Role.rid, type = 1 }),
            t => t.Appoint(GuildJob.LEADER) },
        { "an elder doesn't hand over the lead", TextId.OnlyFamilyLeader,
            t => t.As(GuildJob.ELDER, new NewGuild_NewGuildChangePost.request { tRid = t._member.Role.rid, type = 3 }),
            t => t.Appoint(GuildJob.LEADER) },
        { "a plain member takes nobody in", TextId.OnlyElders,
            t => new NewGuild_NewGuildApplyInGuild.request { tRid = t._guest.Role.rid, type = 1 }, t => t.Appoint(GuildJob.ELDER) },
        { "a plain member turns nobody away", TextId.OnlyElders,
            t => new NewGuild_NewGuildApplyInGuild.request { tRid = t._guest.Role.rid, type = 0 }, t => t.Appoint(GuildJob.ELDER) },
        { "an elder doesn't open the doors", TextId.OnlyFamilyLeader,
            t => t.As(GuildJob.ELDER, new NewGuild_NewGuildSetAutoRecive.request { flg = true }), t => t.Appoint(GuildJob.LEADER) },
        { "an elder doesn't disband the family", TextId.OnlyFamilyLeader, t => t.As(GuildJob.ELDER, new Guild_DisbandGuild.request()),
            t => t.Appoint(GuildJob.LEADER) },
        { "who follows sends nobody out of the team", TextId.OnlyTheTeamLeader,
            t => t.Following(new Team_TeamKick.request { kickRid = t._member.Role.rid }), t => t.Lead() },
        { "who follows gives no lead away", TextId.OnlyTheTeamLeader,
            t => t.Following(new Team_TransferLeader.request { newLeaderRid = t._member.Role.rid }), t => t.Lead() },
        { "who follows isn't led away by a task of the war order", TextId.NotWhileFollowing,
            t => t.Order(t.Following(new WarOrder_HandleWarOrderTask.request { nType = 1 })), t => t.Lead() },
        { "nor to the war for a manor", TextId.NotWhileFollowing,
            t => t.AtWar(t.Following(new NewGuild_NewGuildWarp.request { manorId = 1 })), t => t.Lead() },

        // Not his own.
        { "nobody buys his own good", TextId.OwnGood, t => t.Rich(t.Buy(t._me)), t => t.Good.Seller = t._leader.Role.rid },
        { "nobody takes back another's good", TextId.GoodGone, t => t.TakeBack(t._leader), t => t.Good.Seller = t._me.Role.rid },
        { "nobody withdraws another's bounty", TextId.BountyGone,
            t => new NewRoleWTask_RestoreMarketWtask.request { uniqueIndex = t.Publish(t._leader) },
            t => t.Bounty.Info.rid = t._me.Role.rid },
        { "nobody withdraws a bounty that somebody is at", TextId.BountyIsTaken,
            t => t.Taken(new NewRoleWTask_RestoreMarketWtask.request { uniqueIndex = t.Publish(t._me) }),
            t => t.Bounty.State = BountyState.Listed },
        { "nobody gives up a bounty whose time is over", TextId.BountyTookTooLong,
            t => t.Late(new NewRoleWTask_GiveUpMarketWtask.request { uniqueIndex = t.Publish(t._leader) }),
            t => t.Bounty.Info.overDate = Noon + 3600 },
        { "nobody claims the deposit of who is still at it", TextId.BountyGone,
            t => t.Taken(new NewRoleWTask_GetGiveUpMarketWtask.request { uniqueIndex = t.Publish(t._me) }),
            t => t.Bounty.State = BountyState.GivenUp },
        { "nobody takes on his own bounty", TextId.BountyGone,
            t => t.Rich(new NewRoleWTask_GetWtaskMarket.request { uniqueIndex = t.Publish(t._me) }),
            t => t.Bounty.Info.rid = t._leader.Role.rid },
        { "a pet wears only what it has", TextId.LookNotOwned,
            t => new PetSkin_GetUsePetSkinInfo.request { petID = t._pet.petIndex, skinIndex = t.Look },
            t => t._pet.petSkinArr = [t.Look] },
        { "a role wears only the wings that it has", TextId.LookNotOwned,
            t => new NewRole_NewSwitchWing.request { Id = Common.m_Configs.Wing[0].ID, action = 1 },
            t => t._me.Role.wingIds = [new() { wingId = Common.m_Configs.Wing[0].ID }] },

        // Hasn't got it.
        { "magic takes mana between battles, too", TextId.ManaTooLowToHeal, t => t.Heal(), t => t._me.Role.mp = 500 },
        { "points are spent once", TextId.TooFewAttributePoints, _ => new Role_RoleAddBasePoint.request { addVit = 1 },
            t => t._me.Role.potentialPoint = 1 },
        { "a gift of the war order waits for its level", TextId.NothingToFetch,
            t => t.Order(new WarOrder_ReceiveWarOrderLevelGift.request { levelID = 2 }), t => t._me.Role.warOrder!.level = 2 },

        { "no task of the war order is paid for on a full day", TextId.WarOrderFinishTomorrow,
            t => t.OnFullDay(new WarOrder_HandleWarOrderTask.request { nType = 5 }), t => t._me.Role.warOrder!.dayGetExp = 0 },
        { "nor are new ones", TextId.WarOrderDrawTomorrow, t => t.OnFullDay(new WarOrder_RefreshWarOrderTask.request()),
            t => t._me.Role.warOrder!.dayGetExp = 0 },

        { "a contest is for one kind of pet", TextId.ContestIsForOthers, t => new Other_GetActivityRank.request
            { action = 3, petIndex = t._pet.petIndex }, t => t.Groom() },
        { "one pet of each role competes", TextId.OnePetCompetes, t => t.Competing(), t => t._world.Now = () => Noon + 86400 },

        // The wrong moment.
        { "a day is signed once", TextId.SignedInToday, t => t.Signed(new Activity_EveryDayRewardGet.request { day = 2 }),
            t => t._world.Now = () => Noon + 86400 },
        { "no more is taken out than was won", TextId.NothingToFetch,
            t => t.Won(new Lottery_LotteryDepotGet.request { itemId = Honey, itemNum = 2 }), t => t._me.Won[Honey].itemNum = 2 },
        { "a locked pet isn't let go", TextId.PetIsLocked, t => t.Locked(new Pet_DropPet.request { petIndex = t._pet.petIndex }),
            t => t._pet.petLock = 0 },
        { "a locked pet isn't sold", TextId.PetIsLocked, t => t.Locked(new Other_MyPetShopGoods.request
            { action = 2, petIndex = t._pet.petIndex, currency = (long)ECurrecyType.Stone, price = 100 }), t => t._pet.petLock = 0 },
        { "a locked thing isn't thrown away", TextId.UnlockItemFirst,
            t => t.Locked(new Item_batchDelItem.request { itemIndexList = [t._honey.itemIndex] }), t => t._honey.itemLock = false },
        { "a bound thing isn't sold", TextId.NotForSaleNow, t => t.Bound(new Other_MyItemShopGoods.request
            { action = 2, itemIndex = t._honey.itemIndex, itemNum = 1, currency = (long)ECurrecyType.Stone, price = 100 }),
            t => t._honey.bind = 0 },
        { "a good is gone when its time is over", TextId.GoodGone, t => t.Rich(t.Buy(t._leader, until: Noon)),
            t => t.Good.Until = Noon + 1 },
        { "nothing is eaten out of the bag in a battle", TextId.ForbiddenInBattle,
            t => t.Fighting(new Item_ItemUse.request { itemIndex = t._honey.itemIndex, itemNum = 1, itemScriptId = 1003 }),
            t => t._me.Role.status = (long)RoleStatus.NORMAL },
        { "a pet in a look has other elements than its own", TextId.TakePetLookOffFirst, t => t.Convert(), t => t._pet.usePetSkin = 0 },
        { "who is in the melee joins no quick team", TextId.NoTeamNow,
            t => t.InMelee(new Role_NomalHandle.request { type = 12, str = $"{t._me.Role.rid}" }), t => t._me.InMelee = MeleeKind.None },
        { "nor founds a team", TextId.NoTeamNow, t => t.InMelee(new Team_TeamCreate.request()),
            t => t._me.InMelee = MeleeKind.None },
        { "magic doesn't reach a friend who is elsewhere", TextId.TooFarAway, t => t.HealFriend(),
            t => t._member.Role.map = t._me.Role.map },
        { "nor one who has left the game", TextId.NotOnline, t => t.HealFriend(isGone: true), t => t._member.Online = true },
    };

    [Theory, MemberData(nameof(Rows), DisableDiscoveryEnumeration = true)]
    public void SaysWhyAndChangesNothing(string what, TextId why, Func<RefusalTests, SprotoTypeBase> ask, Action<RefusalTests> mend)
    {
        var request = ask(this);
        Refuses(what, why, request);
        mend(this);
        var before = _world.Write();
        var said = Ask(request);
        Assert.False(before == _world.Write(), $"{what}: nothing follows, but {string.Join(", ", said)}");
    }

    [Fact]
    public void EachWindowForCodesNamesTheOther()
    {
        const int giftCode = 10;
        Refuses("a card among gifts", TextId.CodeIsCard, new Role_NomalHandle.request { type = giftCode, str = "star-card-0300" });
        Refuses("a gift among cards", TextId.CodeIsGift, new NewRole_RechargeCard.request { cdkeyStr = "morningbell" });
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    [InlineData(2, false)]
    [InlineData(3, true)]
    public void OnlyWhoIsAcceptedJoinsAFamily(long decision, bool isMember)
    {
        Appoint(GuildJob.ELDER);
        var guest = _guest.Role.rid;
        Ask(new NewGuild_NewGuildApplyInGuild.request { tRid = guest, type = decision });
        Assert.Equal((isMember, false), (_family.Members.ContainsKey(guest), _family.Applicants.ContainsKey(guest)));
    }

    private void Refuses(string what, TextId why, SprotoTypeBase request)
    {
        var before = _world.Write();
        var said = Ask(request);
        Assert.True(said.SequenceEqual(why == TextId.None ? [] : [why]), $"{what}: said {string.Join(", ", said)}");
        Assert.True(before == _world.Write(), $"{what}: something has changed");
    }

    private List<long> Blocked => _world.Friends.PostOf(_world.Friends.UidOf(_me)).Blocked;
    private Listing Good => _world.Market.Goods[^1];
    private Bounty Bounty => _world.Bounties.All[^1];
    private long Look => Common.m_Configs.PetSkinConfig[^1].ID;

    private List<TextId> Ask(SprotoTypeBase request)
    {
        _me.Packets.Clear();
        _world.Receive(_me, request, null);
        return [.. RuleTests.Heard<Other_SystemTip.request>(_me).Select(tip => (TextId)tip.lanID)];
    }

    private Player Enter(string name)
    {
        var player = _world.Create(new() { name = name, imageId = 100000, headId = 1 });
        player.Online = true;
        _world.Depots.Share(player);
        return player;
    }

    private PetInfo Pet(Player player, long kind, long level)
    {
        _world.Pets.Give(player, Common.m_Configs.GetMonsterByID(kind)!, level);
        var pet = player.Pets.Values.Last();
        (pet.status, pet.allegiance) = ((long)PetStatus.REST, 50);
        return pet;
    }

    private ItemInfo Thing(Player player, long kind, long number)
    {
        _world.Bag.Give(player, kind, number);
        return player.Items.Values.Last(item => item.itemId == kind);
    }

    private void Rich()
    {
        _world.Bag.Earn(_me, [.. Enum.GetValues<ECurrecyType>().Where(kind => kind is > 0 and not ECurrecyType.Active)
            .Select(kind => (kind, 1_000_000L))]);
        _me.Role.mp = _me.Role.mpMax;
        foreach (var need in Common.m_Configs.PetAttrRand.SelectMany(row => row.PetAttrRandRequire).Where(need => need.itemId > 0))
            _world.Bag.Give(_me, need.itemId, need.itemNum);
    }

    private SprotoTypeBase Rich(SprotoTypeBase next)
    {
        Rich();
        return next;
    }

    private void Appoint(GuildJob job)
    {
        if (job == GuildJob.LEADER)
            _family.Members[_leader.Role.rid].Job = GuildJob.NORMAL;
        _family.Members[_me.Role.rid].Job = job;
    }

    private SprotoTypeBase As(GuildJob job, SprotoTypeBase next)
    {
        Appoint(job);
        return next;
    }

    private SprotoTypeBase AtWar(SprotoTypeBase next)
    {
        Appoint(GuildJob.ELDER);
        _world.Wars.Set(1, War.Gathering);
        _world.Wars.Current!.Sides.Add(new(_family));
        return next;
    }

    private SprotoTypeBase Following(SprotoTypeBase next)
    {
        _world.Teams.Form([_leader, _me, _member]);
        return next;
    }

    private void Lead() => _world.Receive(_leader, new Team_TransferLeader.request { newLeaderRid = _me.Role.rid }, null);

    private Other_NewShopBuyGood.request Buy(Player seller, long until = Noon + 60)
    {
        _world.Market.Goods.Add(new()
        {
            Index = 900,
            Seller = seller.Role.rid,
            Until = until,
            Currency = (long)ECurrecyType.Stone,
            Price = 100,
            Item = new() { itemId = Honey, overlay = 1 },
        });
        return new() { uniqueIndex = 900 };
    }

    private Other_MyItemShopGoods.request TakeBack(Player seller) => new() { action = 3, itemIndex = Buy(seller).uniqueIndex };

    private long Publish(Player owner)
    {
        _world.Bounties.All.Add(new()
        {
            Info = new()
            {
                uniqueIndex = 900,
                rid = owner.Role.rid,
                selfDate = Noon + 3600,
                MarginCurrecy = (long)ECurrecyType.Stone,
                MarginValue = 100,
                rewardCurrency = (long)ECurrecyType.Stone,
                realPrice = 100,
            },
            Since = Noon,
        });
        return 900;
    }

    private SprotoTypeBase Taken(SprotoTypeBase next)
    {
        Bounty.State = BountyState.Taken;
        Bounty.Info.overDate = Noon + 3600;
        return next;
    }

    private SprotoTypeBase Late(SprotoTypeBase next)
    {
        Taken(next);
        (Bounty.Taker, Bounty.Info.overDate) = (_me.Role.rid, Noon);
        return next;
    }

    private SprotoTypeBase Signed(SprotoTypeBase next)
    {
        Ask(new Activity_EveryDayRewardGet.request { day = 1 });
        return next;
    }

    private SprotoTypeBase Won(SprotoTypeBase next)
    {
        _me.Won[Honey] = new() { itemId = Honey, itemNum = 1 };
        return next;
    }

    private NewRole_HealBySkill.request Heal()
    {
        var magic = Common.m_Configs.SkillBattle
            .First(row => Magic.Of(Common.m_Configs, row.ID / 1000, row.ID % 1000)?.RestoresLife == true);
        var (skill, level) = (magic.ID / 1000, magic.ID % 1000);
        _me.Role.skills = [new() { skillId = skill, skillLevel = level }];
        _me.Role.mp = 0;
        (_me.Role.hp, _me.Role.hpMax) = (10, 500);
        return new() { skillId = skill, skillLevel = level, targetRid = _me.Role.rid };
    }

    private SprotoTypeBase HealFriend(bool isGone = false)
    {
        var heal = Heal();
        heal.targetRid = _member.Role.rid;
        _me.Role.mp = 500;
        (_member.Role.hp, _member.Role.hpMax) = (10, 500);
        Following(heal);
        (_member.Online, _member.Role.map) = (!isGone, _me.Role.map + (isGone ? 0 : 1));
        return heal;
    }

    private SprotoTypeBase InMelee(SprotoTypeBase next)
    {
        _me.InMelee = MeleeKind.Newer;
        return next;
    }

    private SprotoTypeBase Order(SprotoTypeBase next)
    {
        Ask(new WarOrder_ReceiveWarOrderLevelGift.request { levelID = 99 });
        _me.Role.warOrder!.level = 1;
        _me.Role.warOrderTaskList = [new() { taskID = 1 }];
        return next;
    }

    private SprotoTypeBase OnFullDay(SprotoTypeBase next)
    {
        Rich(Order(next));
        _me.Role.warOrder!.dayGetExp = Common.m_Configs.WarOrder[0].dailyExpLimit;
        return next;
    }

    private SprotoTypeBase Locked(SprotoTypeBase next)
    {
        (_pet.petLock, _honey.itemLock) = (1, true);
        return next;
    }

    private SprotoTypeBase Bound(SprotoTypeBase next)
    {
        _honey.bind = 1;
        return next;
    }

    private Item_ItemUse.request Convert()
    {
        _pet.usePetSkin = Look;
        return new()
        {
            itemIndex = Thing(_me, 2017, 1).itemIndex,
            itemNum = 1,
            itemScriptId = Belongings.ConvertPet,
            data = [$"{_pet.petIndex}"],
        };
    }

    private void Groom()
    {
        _pet.petId = 1008;
        (_pet.level, _pet.trans) = (140, 1);
    }

    private SprotoTypeBase Competing()
    {
        Groom();
        return Once(new Other_GetActivityRank.request { action = 3, petIndex = _pet.petIndex });
    }

    private SprotoTypeBase Fighting(SprotoTypeBase next)
    {
        _me.Role.status = (long)RoleStatus.BATTLE;
        (_me.Role.hp, _me.Role.hpMax) = (10, 500);
        return next;
    }
}
