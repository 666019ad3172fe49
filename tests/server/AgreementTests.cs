/*
 * Sends requests of two online players, Ann and Bob, through World.Receive and reads the outcome
 * from the world, from Player.Asked, where open questions wait, and from the packets that each has
 * been sent. The first tests follow a question until it is answered, runs out or is refused for
 * the moment. The later ones change Ann's name, head or life and look for it in what Bob receives
 * or asks for. xUnit makes a new instance for each case, so the constructor gives each its own
 * world with both players in it.
 */
using Server;

namespace Tests;

/// <summary>Who asks for what he has been asked for himself has answered, and everybody knows everybody by his present name.</summary>
public sealed class AgreementTests
{
    private readonly World _world = Worlds.New();
    private readonly Player _ann, _bob;

    public AgreementTests()
    {
        SampleWorld.Ship();
        (_world.Tables, _world.MapFile) = (Common.m_Configs, SampleWorld.Map);
        (_ann, _bob) = (Enter("Ann"), Enter("Bob"));
    }

    /// <summary>
    /// Makes an account and a role of the same name. No login takes place, so the role is put
    /// online by hand, with both team flags set.
    /// </summary>
    private Player Enter(string name)
    {
        _world.Accounts.Register(name, "secret");
        var player = _world.Players[_world.Accounts.CreateRole(_world.Accounts.Find(name)!, new() { name = name }).Rid];
        player.Online = player.Role.teamInviteFlag = player.Role.teamJoinFlag = true;
        return player;
    }

    /// <summary>
    /// Each row holds a name for the failure message, the question that one player asks another,
    /// and a check whether both are now joined. Team, Trade and Fight are compared with null first,
    /// because two players who have none would otherwise count as joined.
    /// </summary>
    public static TheoryData<string, Func<Player, SprotoTypeBase>, Func<Player, Player, bool>> Questions => new()
    {
        {
            "friends", other => new NewEmail_SendNewFrendRequest.request { targetRid = other.Role.rid },
            (one, other) => one.World.Friends.PostOf(one.World.Friends.UidOf(one)).Friends.Contains(one.World.Friends.UidOf(other))
        },
        {
            "a team", other => new Team_TeamInvite.request { memberRid = other.Role.rid },
            (one, other) => one.Team != null && one.Team == other.Team
        },
        {
            "a trade", other => new RoleTrade_TradeRequest.request { targetRid = other.Role.rid },
            (one, other) => one.Trade != null && one.Trade == other.Trade
        },
        {
            "a duel", other => new Battle_BattleCreatePvP.request { targetRid = other.Role.rid },
            (one, other) => one.Fight != null && one.Fight == other.Fight
        },
    };

    [Theory]
    [MemberData(nameof(Questions))]
    public void TheSecondQuestionAnswersTheFirst(string what, Func<Player, SprotoTypeBase> question, Func<Player, Player, bool> isDone)
    {
        _world.Receive(_ann, question(_bob), 1);
        Assert.False(isDone(_ann, _bob), what);
        // What Bob heard of Ann's question goes away, so that the last check sees what follows
        // from his own.
        _bob.Packets.Clear();
        _world.Receive(_bob, question(_ann), null);
        Assert.True(isDone(_ann, _bob), what);
        Assert.Empty(_ann.Asked);
        Assert.Empty(_bob.Asked);
        // His question has become an answer, so he mustn't read that a request was sent.
        Assert.DoesNotContain(RuleTests.Heard<Other_SystemTip.request>(_bob), tip => tip.lanID == (long)TextId.RequestSent);
    }

    [Theory]
    [MemberData(nameof(Questions))]
    public void WhoeverHasAskedHearsThatNobodyAnswers(string what, Func<Player, SprotoTypeBase> question,
        Func<Player, Player, bool> isDone)
    {
        var time = _world.Now();
        // The lambda reads the local variable, so raising time further down moves the world's
        // clock.
        _world.Now = () => time;
        _world.Receive(_ann, question(_bob), 1);
        time += 3 * 24 * 3600;
        _ann.Packets.Clear();
        // Three seconds pass although the question has run out at once: the tip must come a single
        // time, not again with each second.
        for (var second = 0; second < 3; second++)
            _world.Pass(1);
        Assert.Single(RuleTests.Heard<Other_SystemTip.request>(_ann), tip => tip.lanID == (long)TextId.NobodyAnswered);
        // Ann's question is gone by now, so Bob's counts as a first one and joins nobody.
        _world.Receive(_bob, question(_ann), 1);
        Assert.False(isDone(_ann, _bob), what);
    }

    /// <summary>Each reads whose list it is, and may still agree once there is a place again.</summary>
    [Fact]
    public void WhoeverHasTooManyFriendsTakesNoOtherForNow()
    {
        const int most = 200;
        var request = new NewEmail_SendNewFrendRequest.request { targetRid = _ann.Role.rid };
        var friends = _world.Friends.PostOf(_world.Friends.UidOf(_ann)).Friends;
        _world.Receive(_bob, request, null);
        // This is the list that the world itself works with. Made-up numbers fill it to exactly
        // 200, so one more friend is one too many.
        friends.AddRange(Enumerable.Range(1, most - friends.Count).Select(uid => (long)uid));
        Agree();
        Assert.Contains(RuleTests.Heard<Other_SystemTip.request>(_ann), tip => tip.lanID == (long)TextId.TooManyFriends);
        // Now Bob asks while Ann's list is full, and it is he who reads that she has too many.
        _world.Receive(_bob, request, null);
        Assert.Contains(RuleTests.Heard<Other_SystemTip.request>(_bob), tip => tip.lanID == (long)TextId.TheyHaveTooManyFriends);
        friends.RemoveAt(0);
        Agree();
        Assert.Contains(_world.Friends.UidOf(_bob), friends);

        // The key in Asked is what an answer must name. Single also checks that exactly one
        // question waits, even after a consent that failed and a request that was repeated.
        void Agree() => _world.Receive(_ann,
            new Other_HandleRoleMessage.request { targetRid = _ann.Role.rid, uniqueIndex = _ann.Asked.Single().Key, result = true }, null);
    }

    /// <summary>The bell would ring on for an invitation into the family to which one belongs.</summary>
    [Fact]
    public void WhoeverJoinsByHimselfHasNoInvitationToAnswer()
    {
        var (hers, another) = (_world.Families.All[2], _world.Families.All[3]);
        foreach (var family in new[] { hers, another })
            _world.News.Notify(_bob, Notice.Family, _world.Families.Kin(family.Leader)!, News.InvitesToFamily);
        // With TakesAll set, the request to join takes effect without anybody's consent.
        hers.TakesAll = true;
        _world.Receive(_bob, new NewGuild_NewGuildJoinGuild.request { guildId = hers.Id }, null);
        Assert.Equal(hers.Id, _bob.Role.guildId);
        // The invitation of the family he joined is gone, the one of the other family still waits.
        Assert.Equal([another.Leader], _bob.Asked.Values.Select(wish => wish.sendRid));
    }

    [Fact]
    public void AnInvitationWaitsUntilAnotherFamilyHasBeenLeft()
    {
        const int hers = 2, another = 3;
        _world.Families.Enrol(_ann, hers);
        _world.Families.All[hers].Members[_ann.Role.rid].Job = GuildJob.ELDER;
        _bob.Role.guildInviteFlag = true;
        _world.Receive(_ann, new Guild_InviteGuild.request { inviteRid = _bob.Role.rid }, null);
        // Bob enters another family between invitation and answer, so his first consent is
        // refused. The invitation must outlast that, for the second Agree takes it from Asked
        // again.
        _world.Families.Enrol(_bob, another);
        Agree();
        Assert.Contains(RuleTests.Heard<Other_SystemTip.request>(_bob), tip => tip.lanID == (long)TextId.LeaveFamilyFirst);
        Assert.Equal(another, _bob.Role.guildId);
        _world.Receive(_bob, new NewGuild_NewGuildExitGuild.request(), null);
        Agree();
        Assert.Equal(hers, _bob.Role.guildId);

        void Agree() => _world.Receive(_bob,
            new Other_HandleRoleMessage.request { targetRid = _bob.Role.rid, uniqueIndex = _bob.Asked.Single().Key, result = true }, null);
    }

    [Fact]
    public void ANewNameReachesFriendsTeamAndFamilyWhereverTheyAre()
    {
        _world.Friends.Befriend(_world.Friends.UidOf(_ann), _world.Friends.UidOf(_bob));
        _world.Teams.Form([_bob, _ann]);
        _world.Families.Enrol(_ann, 2);
        _world.Families.Enrol(_bob, 2);
        _world.Bag.Earn(_ann, (ECurrecyType.Diamond, 100_000));
        // Bob stands on another map, so the news can't reach him merely because he sees Ann.
        _bob.Role.map++;
        _bob.Packets.Clear();
        _world.Receive(_ann, new Role_NewChangeRoleName.request { newName = "Annika" }, null);
        Assert.Contains(RuleTests.Heard<Friend_FriendInfo.request>(_bob), news => news.friendInfos![_ann.Role.rid].name == "Annika");
        Assert.Contains(RuleTests.Heard<Team_TeamInfo.request>(_bob),
            news => news.teamMembers!.Values.Any(member => member.roleAttr!.name == "Annika"));
        Assert.Contains(RuleTests.Heard<Guild_UpdateGuildMember.request>(_bob), news => news.guildMemberInfo!.memberAttr!.name == "Annika");
    }

    [Fact]
    public void AnotherHeadAndAnotherLifeReachFriendsAndTeam()
    {
        const int becomes = 49, lancer = 100015;
        _world.Friends.Befriend(_world.Friends.UidOf(_ann), _world.Friends.UidOf(_bob));
        _world.Teams.Form([_bob, _ann]);
        _world.Bag.Earn(_ann, (ECurrecyType.Diamond, 100_000));
        _bob.Packets.Clear();
        // The str names the currency by its number, here Diamond, with which Ann's purse has just
        // been filled.
        _world.Receive(_ann, new Role_NomalHandle.request { type = becomes, extra = lancer, str = $"{(int)ECurrecyType.Diamond}" }, null);
        var head = _ann.Role.headId;
        Assert.Equal((lancer, Characters.HeadOf(lancer)), (_ann.Role.rawImageId, head));
        // Ann was second in the list given to Form, so her key is 2: members count from 1. The
        // last packet is taken, as earlier ones may show the old head.
        Assert.Equal(head, RuleTests.Heard<Team_TeamInfo.request>(_bob)[^1].teamMembers![2].roleAttr!.headId);
        _world.Character.Renew(_ann);
        var card = RuleTests.Heard<Friend_FriendInfo.request>(_bob)[^1].friendInfos![_ann.Role.rid];
        // Renew raises trans from 0 to 1 and must leave the new head as it is.
        Assert.Equal((head, 1), (card.headId, card.trans));
    }

    [Fact]
    public void ANewNameReachesTheListsOfThoseWhoWon()
    {
        _ann.Role.finishTasks = [2035, 2036, 2037];
        _world.Receive(_ann, new Activity_RoleLevelActivityGetReward.request { rewardId = 1 }, 1);
        // One payment need not win, so payments go on until the list has its first entry. That is
        // why a single entry is expected below.
        while (Lucky().Count == 0)
            _world.Payments.Simulate(_ann, 1);
        _world.Bag.Earn(_ann, (ECurrecyType.Diamond, 100_000));
        _world.Receive(_ann, new Role_NewChangeRoleName.request { newName = "Annika" }, null);
        Assert.Equal("Annika", Assert.Single(Lucky()).name);
        Assert.Equal("Annika", Assert.Single(RuleTests.Ask<Activity_RoleLevelActivityRecord.response>(_bob,
            new Activity_RoleLevelActivityRecord.request()).rankList!).name);

        // The list may be null while nobody has won, which OrEmpty turns into no entries.
        List<rechargeCritInfo> Lucky() =>
            RuleTests.Ask<ReCharge_GetRechargeCritList.response>(_bob, new ReCharge_GetRechargeCritList.request()).list.OrEmpty();
    }

    [Fact]
    public void ANewNameReachesContestsThatGoOn()
    {
        const int enter = 3, join = 1;
        // The clock stands still at a fixed moment in UTC+8, so that the result doesn't depend on
        // the day of the run.
        var now = new DateTimeOffset(2026, 12, 23, 12, 0, 0, TimeSpan.FromHours(8)).ToUnixTimeSeconds();
        _world.Now = () => now;
        // The kind of pet is read from what the activity's own table asks for, so the test holds
        // if the table names another.
        var kind = _world.Tables.OpenActivity(1)!.need[0].petId;
        _world.Pets.Give(_ann, _world.Tables.GetMonsterByID(kind)!, 1);
        (_ann.Pets[1].level, _ann.Pets[1].trans) = (140, 1);
        _world.Bag.Earn(_ann, (ECurrecyType.Diamond, 100_000));
        _world.Melees.Open(600);
        // Ann enters both contests under her old name; the rename has to come afterwards, or the
        // lists would have the new one anyway.
        _world.Receive(_ann, new Other_GetActivityRank.request { action = enter, petIndex = 1 }, null);
        _world.Receive(_ann, new NewRandomPkRec_JoinorLeaveRandomPk.request { action = join }, null);
        _world.Receive(_ann, new Role_NewChangeRoleName.request { newName = "Annika" }, null);
        Assert.Contains("Annika", RuleTests.Ask<Other_GetActivityRank.response>(_bob, new Other_GetActivityRank.request()).rankInfo!.Values
            .Select(row => row.name));
        Assert.Contains("Annika", RuleTests.Ask<NewRandomPkRec_GetRandomPkInfo.response>(_bob, new NewRandomPkRec_GetRandomPkInfo.request())
            .nameList!);
    }
}
