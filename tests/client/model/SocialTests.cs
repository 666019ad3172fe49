/*
 * Pushes server messages into a game with two roles, the shown one (Shown, read through Me) and
 * one in the background (Other), and checks whose data they change. A test builds its own
 * TwoRoles, calls Push with a message and the rid it is for, then reads the result through Of(rid)
 * or MultiDataMgr<T>.GetEx(rid). Singleton<T>.Instance and the logic classes answer for the shown
 * role, so several tests end by checking that nothing of Other's has leaked there. What a
 * background role can't show at once waits in its missed list. The order of the pushes matters,
 * since later messages are merged into what earlier ones left.
 */
using static Tests.TwoRoles;

namespace Tests;

public class SocialTests
{
    [Fact]
    public void TheTeamOfEachRole()
    {
        using var game = new TwoRoles();
        List<long> heard = [];
        // The listener is given the rid whose team has changed, so the list shows both how often
        // the event fired and for whom.
        EventManager.OnUpdateTeamInfo.AddEventListener(heard.Add);
        TeamInfo Member(long place, RoleAttr role) => new() { teamPos = place, roleAttr = role };
        TeamInfo Partner(long place, PartnerInfo partner) => new() { teamPos = place, partnerInfo = partner };

        Push(new Team_TeamInfo.request
        {
            teamMembers = new()
            {
                [1] = Member(1, new() { rid = 50, hp = 9, name = "Ann" }),
                [2] = Partner(2, new() { partnerId = 3, partnerLevel = 1 }),
                [3] = Partner(3, new() { partnerId = 4 }),
            },
        }, Other);
        // With syncFlag set the message is merged into the team instead of replacing it. Place 1
        // takes hp 7 but keeps the name Ann. Partners are matched by partnerId and not by place:
        // the entry under key 2 has id 4, so the partner at place 3 gets level 8 and the one at
        // place 2 stays at level 1. Rid 77 is no member yet and isn't added, which leaves three.
        Push(new Team_TeamInfo.request
        {
            syncFlag = true,
            teamMembers = new()
            {
                [1] = Member(1, new() { rid = 50, hp = 7, name = "Bo" }),
                [2] = Partner(2, new() { partnerId = 4, partnerLevel = 8 }),
                [9] = Member(9, new() { rid = 77 }),
            },
        }, Other);

        var team = Of(Other).teamInfos!;
        Assert.Equal((3, 7, "Ann", 1, 8),
            (team.Count, team[1].roleAttr.hp, team[1].roleAttr.name, team[2].partnerInfo.partnerLevel, team[3].partnerInfo.partnerLevel));
        Assert.Empty(Me.teamInfos!);
        Assert.Equal([Other, Other], heard);
    }

    [Fact]
    public void ANoticeOfTheTeamWaitsForItsRole()
    {
        using var game = new TwoRoles();
        foreach (var rid in new[] { Shown, Other })
        {
            // Both roles start with the same team of one and get the same notice, so a difference
            // afterwards can only come from which of them is shown.
            Of(rid).teamInfos = new() { [1] = new() { roleAttr = new() { rid = 50 } } };
            Push(new Team_TeamNotify.request { notifyOperate = 5 }, rid);
        }

        Assert.Equal((0, 1), (Me.missed.Count, Of(Other).missed.Count));
        // The background role's team is emptied at once although its notice still waits, while the
        // shown role keeps its member here.
        Assert.Equal((1, 0), (Me.teamInfos!.Count, Of(Other).teamInfos!.Count));
        // Rid 50 is in teamInfos already, yet it only counts as the same team once the role's own
        // teamIndex is set.
        Assert.False(Singleton<TeamLogic>.Instance.IsSameTeam(50));
        Me.roleAttr.teamIndex = 3;
        Assert.True(Singleton<TeamLogic>.Instance.IsSameTeam(50));
    }

    /// <summary>Roles that follow each other are often in one family too, and what one hears the others hear as well.</summary>
    [Theory]
    [InlineData(TextId.JoinedFamily, true, 0), InlineData(TextId.JoinedFamily, false, 0)]
    [InlineData(TextId.WaitingForSlower, true, 0), InlineData(TextId.BagHasFilled, true, 1), InlineData(TextId.BattleWon, true, 1)]
    public void NewsThatAllRolesHearWaitsForNone(TextId news, bool isShownFirst, int waiting)
    {
        using var game = new TwoRoles();
        // Both roles get the same news, in either order. For JoinedFamily nothing may be left
        // waiting whichever role hears it first, so a copy that came to Other before the shown
        // role heard it must not remain either.
        foreach (var rid in isShownFirst ? new[] { Shown, Other } : [Other, Shown])
            Push(new Other_SystemTip.request { lanID = (long)news, paraList = ["Ann"] }, rid);
        Assert.Equal(waiting, Of(Other).missed.Count);
        // News that only Other gets still waits for it. This shows that the zero above comes from
        // the shown role having heard the same, and not from tips being dropped altogether.
        Push(new Other_SystemTip.request { lanID = (long)TextId.LeftFamily, paraList = ["Ann"] }, Other);
        Assert.Equal(waiting + 1, Of(Other).missed.Count);
    }

    /// <summary>When the player turns to the role, the mate has long come back.</summary>
    [Theory]
    [InlineData(TextId.MateLostLine), InlineData(TextId.CameBackToTeam), InlineData(TextId.MateIsBackOnline)]
    [InlineData(TextId.SteppedOutOfTeam)]
    public void WhetherAMateIsThereIsOnlyNewsAtOnce(TextId news)
    {
        using var game = new TwoRoles();
        Push(new Other_SystemTip.request { lanID = (long)news, paraList = ["Ann"] }, Other);
        // The shown role hears nothing here, so the tip isn't left out as a duplicate: these four
        // texts are not kept for a background role at all.
        Assert.Empty(Of(Other).missed);
    }

    [Fact]
    public void WhoeverHasBeenLetInAsksNoMore()
    {
        using var game = new TwoRoles();
        Push(new Other_SystemTip.request { lanID = (long)TextId.WantsIntoFamily, paraList = ["Ann"] }, Other);
        Push(new Other_SystemTip.request { lanID = (long)TextId.WantsIntoFamily, paraList = ["Bo"] }, Other);
        // The waiting tips hold only a name, in paraList[0], and no rid. The deleted application
        // therefore has to be matched by applyAttr.name: Ann's tip goes and Bo's stays.
        Push(new Guild_UpdateGuildApply.request
        {
            opType = (long)GuildUpdateApplyType.DELETE,
            guildApplyInfo = new() { applyRid = 50, applyAttr = new() { name = "Ann" } },
        }, Other);
        Assert.Equal(["Bo"], Of(Other).missed.Select(missed => ((Other_SystemTip.request)missed.Message).paraList![0]));
    }

    [Fact]
    public void MailsComeChangeAndGo()
    {
        using var game = new TwoRoles();
        // Sends the mails keyed by emailIndex, so one call can't hold the same index twice, and
        // returns the newEmail flag of what Push gives back.
        bool IsNew(params EmailInfo[] mails) =>
            Push(new Email_EmailInfo.request { emailInfo = mails.ToDictionary(m => m.emailIndex) }, Other)!.newEmail;
        Assert.True(IsNew(new() { emailIndex = 1 }, new EmailInfo { emailIndex = 2 }));
        // No mail here is news: 1 is known and only gets another title, 2 is deleted, and 3 is
        // unknown but arrives with its deletion flag already set, so it must not be added.
        Assert.False(IsNew(new() { emailIndex = 1, emailTile = "new" }, new EmailInfo { emailIndex = 2, emailDelFlag = true },
            new EmailInfo { emailIndex = 3, emailDelFlag = true }));
        Assert.Equal(("new", 1, 0), (Of(Other).emailInfo[1].emailTile, Of(Other).emailInfo.Count, Me.emailInfo.Count));
        // Index 9 doesn't exist and must be passed over, while mail 1 goes.
        Push(new Email_EmailDeleteAll.response { emailIndexs = [1, 9] }, Other);
        Assert.Empty(Of(Other).emailInfo);
    }

    [Theory]
    [InlineData("{0} and {1}", "5 and 6")]
    [InlineData("{0item} of an item for {1currency}", "石頭 of an item for <sprite n=gold>", "70", "2")]
    [InlineData("{1pet}, then {0} and {1pet}", "狐, then 70 and 狐", "70", "30")]
    [InlineData("{0pet}", "many", "many")]
    [InlineData("{0} {1} {2}", "5 6 {2}")]
    public void MailsNameTheirThings(string text, string shown, params string[] args)
    {
        // The rows refer to these definitions: a placeholder such as {0item} takes argument 0 as
        // an ID, so "70" becomes the item's name, and {1pet} turns "30" into the monster's. An
        // argument that is no number, such as "many", is shown as it stands, and {2} stays in the
        // text when there are only two arguments.
        using var game = new TwoRoles(new NewLanguagePublicDefine { ID = 5_000_001, StrTn = text },
            new ItemDefine { ID = 70, nameTn = "石頭" }, new MonsterDefine { ID = 30, nameTn = "狐" });
        // A row without arguments of its own uses "5" and "6".
        Assert.Equal(shown, Singleton<EmailLogic>.Instance.GetEmailInfo((TextId)5_000_001, [.. args.Length > 0 ? args : ["5", "6"]]));
        // Without a list of arguments the text comes back with its placeholders untouched.
        Assert.Equal(text, Singleton<EmailLogic>.Instance.GetEmailInfo((TextId)5_000_001, null));
    }

    [Fact]
    public void FriendsAndApplicationsOfEachRole()
    {
        using var game = new TwoRoles();
        var other = MultiDataMgr<Friend>.GetEx(Other);
        Push(new Friend_FriendInfo.request { friendInfos = new() { [5] = new() { rid = 5 } } }, Other);
        Push(new Friend_FriendAddApply.request { friendApplys = new() { [7] = new() { rid = 7, name = "Ann" }, [8] = new() { rid = 8 } } },
            Other);
        // A second application from rid 7 doesn't replace the first, so the name stays Ann and not
        // "late".
        Push(new Friend_FriendAddApply.request { friendApplys = new() { [7] = new() { rid = 7, name = "late" } } }, Other);
        Push(new Friend_FriendAddApply.request { isDelete = true, friendApplys = new() { [8] = new() { rid = 8 } } }, Other);
        Assert.Equal((1, "Ann", 1), (other.m_FirendList.Count, other.m_FirendApplyList[7].name, other.m_FirendApplyList.Count));
        // IsFriend looks at the shown role, which has no friends here, although Other has rid 5.
        Assert.Equal((false, 0), (Singleton<FriendLogic>.Instance.IsFriend(5), Singleton<Friend>.Instance.m_FirendApplyList.Count));
        // isCleanAll outweighs the entry that comes in the same message: 9 isn't added and 7 goes
        // too.
        Push(new Friend_FriendAddApply.request { isCleanAll = true, friendApplys = new() { [9] = new() { rid = 9 } } }, Other);
        Assert.Empty(other.m_FirendApplyList);
    }

    [Fact]
    public void TheFamilyOfEachRole()
    {
        using var game = new TwoRoles();
        SprotoType.GuildMemberInfo Member(long rid, long job) => new() { memberRid = rid, memberGuildJob = job, memberOnline = job == 2 };
        void Update(SprotoType.GuildMemberInfo member) => Push(new Guild_UpdateGuildMember.request { guildMemberInfo = member }, Other);

        Push(new Guild_GuildInfo.request { guildName = "Stars", guildLevel = 4, guildApplyList = [] }, Other);
        // This message has no name and no list of applications. The name Stars is kept and the
        // level becomes 5, but guildApplyList is null in the end, and the application pushed next
        // must cope with that.
        Push(new Guild_GuildInfo.request { guildLevel = 5 }, Other);
        Push(new Guild_UpdateGuildApply.request { opType = 1, guildApplyInfo = new() { applyRid = 3 } }, Other);
        Push(new Guild_GuildMemberInfo.response
        {
            maxPage = 2,
            guildMemberInfos = [Member(10, 3), Member(11, 1), Member(12, 2), Member(13, 3)],
        }, Other);
        var (family, members) = (MultiDataMgr<GuildInfo>.GetEx(Other),
            MultiDataMgr<Client.GuildMemberInfo>.GetEx(Other).m_GuildMemberInfos);
        Assert.Equal(("Stars", 5, null, false),
            (family.guildName, family.guildLevel, family.guildApplyList, family.refreshGuildMemberInfoFlag));
        // The members came with posts 3, 1, 2, 3 and are held sorted by post.
        Assert.Equal([1, 2, 3, 3], members.Values.Select(m => m.memberGuildJob));

        // A known member is changed in place: post 3 becomes 2 and the name is taken over, but
        // gold isn't, so it still reads 0 below.
        Update(new() { memberRid = 10, memberGuildJob = 2, memberOnline = true, memberAttr = new() { name = "Cy", gold = 5 } });
        // An update without a post takes member 11 out of the family, whereas the unknown rid 14,
        // which comes with one, is added.
        Update(new() { memberRid = 11, memberOnline = true });
        Update(Member(14, 3));
        Assert.Equal([10, 12, 13, 14], members.Keys.Order());
        Assert.Equal((2, "Cy", 0), (members[10].memberGuildJob, members[10].memberAttr.name, members[10].memberAttr.gold));
        // Other's members 10 and 12 are online, yet GetOnlineCount gives 0 because it counts in
        // the shown role's family, which has had no message.
        Assert.Equal((null, true, 0),
            (Singleton<GuildInfo>.Instance.guildName, Singleton<GuildInfo>.Instance.refreshGuildMemberInfoFlag,
                Singleton<GuildLogic>.Instance.GetOnlineCount()));
    }

    /// <summary>
    /// The first row has no family, so nothing holds there. If head is asked for, post 1 is needed,
    /// even when elder is asked for as well: post 2 with both flags fails. With elder alone post 2
    /// is enough and post 3 isn't. With neither flag, being in the family is enough.
    /// </summary>
    [Theory]
    [InlineData(0, 1, false, false, false)]
    [InlineData(8, 2, false, true, true)]
    [InlineData(8, 2, true, true, false)]
    [InlineData(8, 3, false, true, false)]
    [InlineData(8, 3, false, false, true)]
    [InlineData(8, 1, true, false, true)]
    public void PostsInTheFamily(long family, long post, bool head, bool elder, bool holds)
    {
        using var game = new TwoRoles();
        (Me.roleAttr.guildId, Me.roleAttr.manorPost) = (family, post);
        Assert.Equal(holds, Singleton<GuildLogic>.Instance.CheckIsLeaderOrElder(head, elder));
    }

    [Fact]
    public void TheStallOfEachRole()
    {
        using var game = new TwoRoles();
        var stall = MultiDataMgr<ShopBooth>.GetEx(Other);
        ShopBoothGoodsInfo Goods(long index, long price = 0) => new() { goodsIndex = index, goodsPrice = price };
        Push(new ShopBooth_AllGoods.response { page = 1, allPage = 3, shopBoothGoodsInfos = [Goods(1)] }, Other);
        // Keeps the list of page 1 to see what becomes of it: page 2 empties it and puts another
        // list in its place, so whoever held on to the old one sees no goods.
        var first = stall.m_ShowBoothList;
        Push(new ShopBooth_AllGoods.response { page = 2, allPage = 3, shopBoothGoodsInfos = [Goods(2), Goods(3)] }, Other);
        Assert.Equal((0, 2, 2), (first.Count, stall.m_ShowBoothList.Count, stall.m_ShowPage));

        // Index 5 comes twice. Taking 5 down removes one entry and leaves the one at price 9, 99
        // matches nothing, and putting 6 back on drops it and adds 7 at the end.
        Push(new ShopBooth_GoodsSelf.response { shopBoothGoodsInfos = [Goods(5), Goods(6), Goods(5, 9)] }, Other);
        Push(new ShopBooth_GoodsUpDown.response { operate = 2, shopBoothGoodsInfo = Goods(5) }, Other);
        Push(new ShopBooth_GoodsUpDown.response { operate = 2, shopBoothGoodsInfo = Goods(99) }, Other);
        Push(new ShopBooth_GoodsBackOn.response { newShopBoothGoodsInfo = Goods(7), oldShopBoothGoodsInfo = Goods(6) }, Other);
        Assert.Equal([(5, 9), (7, 0)], stall.m_MyBoothList.Select(g => (g.goodsIndex, g.goodsPrice)));
        Assert.Empty(Singleton<ShopBooth>.Instance.m_MyBoothList);
    }

    [Theory]
    [InlineData(0, "https://pay.example/x?id=1&mobile=&name=A%26B&email=&ItemName=%E7%8F%BE%E9%87%91%E5%88%B8")]
    [InlineData(7, "https://pay.example/x?id=1&itemname=%E7%8F%BE%E9%87%91%E5%88%B8")]
    [InlineData(9, "https://pay.example/x?id=1")]
    public void PaysOnAPage(int mode, string address)
    {
        using var game = new TwoRoles();
        // An ampersand in the name would begin another parameter in the address, so it has to
        // arrive as %26.
        LocalStore.SetStringValue(LocalName.BuyName, "A&B");
        ReChargeLogic.ReChargeRequestPayCash("https://pay.example/x?id=1", mode);
        // An address with the file scheme opens nothing, which is why exactly one page is
        // expected. Mode 9 adds no parameters, and modes 0 and 7 write the item's name in
        // different case.
        ReChargeLogic.ReChargeRequestPayCash("file:///etc/passwd?", mode);
        Assert.Equal(address, Assert.Single(game.Window.Opened).AbsoluteUri);
    }
}
