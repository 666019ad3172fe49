/*
 * Puts the player and another one, Him, into many relations and presses the buttons of the windows
 * that fit each. The chooser gets the states by name, Seen as a digest of the server's state, and
 * an action that walks through Screens. Meet prepares a state: it undoes what was between the two,
 * creates Him and Third anew, runs the state's action and then sends the client its friends and
 * blocked people. The actions work on the server's world and read _him and _third only when they
 * run, so they get the players that Meet has just made.
 */
using Server;

namespace Tests;

/// <summary>Windows that offer deeds with another player, against what the server then says of him.</summary>
public sealed class PeopleChoiceTests : IDisposable
{
    /// <summary>
    /// Him and Third are role IDs, and further people are numbered from Third + 1 on. Family + 1
    /// serves as another family.
    /// </summary>
    private const long Him = 70, Third = 71, Elsewhere = 102, Family = 2;

    private readonly Chooser _chooser = new(least: 1, TextId.RequestSent, TextId.NowFriends, TextId.IsBlockedNow,
        TextId.IsBlockedNoMore, TextId.JoinedFamily, TextId.NewFamilyElder, TextId.NoFamilyPostAnyMore, TextId.MateLostLine,
        TextId.NotAnsweredYet, TextId.NewFamilyLeader, TextId.YouHaveNoFamilyPost, TextId.LeftFamily, TextId.SentOutOfFamilyByElders,
        TextId.WantsIntoFamily);
    private Player _him, _third;

    public PeopleChoiceTests()
    {
        // Only keeps the fields from being null; Meet puts the real people in before any state is
        // made.
        _him = _third = Me;
        World.Accounts.Register("ann", "secret");
        World.Accounts.Find("ann")!.Roles.Add(Me.Role.rid);
        // The samples are given as functions because Him exists only after Meet, and his team and
        // family differ with each state.
        Samples.Of(() => new UIRoleInfoScreenParam(CardOfHim(), default, Own.otherRoles.ContainsKey(Him)));
        Samples.Of(() => new UITeamMenuScreenParam(
            Own.teamInfos.OrEmpty().Values.Select(member => member.roleAttr).First(role => role.rid == Him), default));
        Samples.Of(() => new UIFamilyFunctionScreenParameter(
            Answer<NewGuild_NewGuildMemberList.response>(
                World.Families.ListMembers(Me, new NewGuild_NewGuildMemberList.request { beginIndex = 1, lastIndex = 99 }))
                .memberList!.Find(member => member.rid == Him)!, new Node("row")));
        Samples.Of(() => new UITeamInvitaScreenParam(ETeamInvitaMode.Friend, [.. Own.teamInfos.OrEmpty().Values]));
    }

    private World World => _chooser.Game.World;
    private Player Me => _chooser.Game.Player;
    private static Role Own => Singleton<Role>.Instance;

    public void Dispose() => _chooser.Dispose();

    [Fact]
    public void WhatIsOfferedWithSomebodyIsDone() => _chooser.Try(
        States().Select(state => (state.Name, (Action)(() => Meet(state.Make)))), Seen, () =>
        {
            if (Me.Asked.Count > 0)
                HearTheBell();
            // The list is fixed before the first press, since presses change the team, family and
            // friends that Screens asks about.
            foreach (var screen in Screens().ToList())
                _chooser.PressAll(screen);
        });

    /// <summary>
    /// The first player given to Form leads the team, and the others follow. Two players and
    /// Others(3) make the full team of five.
    /// </summary>
    private (string Name, Action Make)[] States() =>
    [
        ("plain", () => { }),
        ("offline", () => _him.Leave()),
        ("left alone", () =>
        {
            _him.Role.isAfk = true;
            // The flag is set directly on the role, so his card has to be shown again for others
            // to learn of it.
            _him.Show(_him.Card());
        }),
        ("leads a closed team", () =>
        {
            World.Teams.Form([_him, _third]);
            World.Receive(_him, new Role_RoleModifyFlag.request { teamJoinFlag = false }, null);
        }),
        ("leads a team in battle", () =>
        {
            World.Teams.Form([_him, _third]);
            World.Battles.Spar(_him, "Bob", 100000);
        }),
        ("of my family and in a team", () =>
        {
            Enrol(GuildJob.NORMAL, GuildJob.NORMAL);
            World.Teams.Form([_him, _third]);
        }),
        ("fighting", () => World.Battles.Spar(_him, "Bob", 100000)),
        ("trading", () => Trade.Begin(_him, _third)),
        ("wants no requests", () =>
        {
            var no = new Role_RoleModifyFlag.request { teamInviteFlag = false, pvpInviteFlag = false, tradeInviteFlag = false };
            World.Receive(_him, no, null);
        }),
        ("elsewhere", () => World.Walking.Travel(_him, Elsewhere, 20, 20)),
        ("a friend", () => World.Friends.Befriend(Me.Role.rid, Him)),
        ("a friend offline", () =>
        {
            World.Friends.Befriend(Me.Role.rid, Him);
            _him.Leave();
        }),
        ("a friend in a team", () =>
        {
            World.Friends.Befriend(Me.Role.rid, Him);
            World.Teams.Form([_third, _him]);
        }),
        ("blocked", () => World.Receive(Me, new NewEmail_NewBlackListManage.request { buid = Him, acion = 1 }, null)),
        ("leads a team", () => World.Teams.Form([_him, _third])),
        ("leads a full team", () => World.Teams.Form([_him, _third, .. Others(3)])),
        ("follows", () => World.Teams.Form([_third, _him])),
        ("has left a team", () =>
        {
            World.Teams.Form([_third, _him, .. Others(1)]);
            // The frames let the team reach the client before he leaves it. Three were in it, so
            // two remain.
            _chooser.Game.Frames(3);
            World.Receive(_him, new Team_TeamLeave.request(), null);
        }),
        ("follows me", () => World.Teams.Form([Me, _him])),
        ("has left my way", () =>
        {
            World.Teams.Form([Me, _him]);
            World.Receive(_him, new Team_AfkTeam.request(), null);
        }),
        ("fights in my team", () =>
        {
            World.Teams.Form([Me, _him]);
            World.Battles.Spar(_him, "Bob", 100000);
        }),
        ("lost from my team", () =>
        {
            World.Teams.Form([Me, _him]);
            _him.Leave();
        }),
        ("leads me", () => World.Teams.Form([_him, Me])),
        ("when I lead", () => World.Teams.Form([Me, _third])),
        ("when I lead a full team", () => World.Teams.Form([Me, _third, .. Others(3)])),
        ("when I follow", () => World.Teams.Form([_third, Me])),
        ("of my family", () => Enrol(GuildJob.NORMAL, GuildJob.NORMAL)),
        ("whose family I lead", () => Enrol(GuildJob.LEADER, GuildJob.NORMAL)),
        ("an elder of mine", () => Enrol(GuildJob.LEADER, GuildJob.ELDER)),
        ("an elder as I am", () => Enrol(GuildJob.ELDER, GuildJob.ELDER)),
        ("leads my family", () => Enrol(GuildJob.ELDER, GuildJob.LEADER)),
        ("of my family and offline", () =>
        {
            // He must be enrolled before he leaves, so that the family knows him as a member who
            // is offline.
            Enrol(GuildJob.LEADER, GuildJob.NORMAL);
            _him.Leave();
        }),
        ("mine", () =>
        {
            World.Accounts.Find("ann")!.Roles.Add(Him);
            Role.hadLoginRid[Him] = true;
            Enrol(GuildJob.LEADER, GuildJob.NORMAL);
        }),
        ("mine and offline", () =>
        {
            World.Accounts.Find("ann")!.Roles.Add(Him);
            // Here the client learns from the area list that the role is its own, whereas the
            // state before sets hadLoginRid.
            Singleton<LoginLogic>.Instance.UpdateAreaList(World.Accounts.Areas(World.Accounts.Find("ann")!));
            Enrol(GuildJob.LEADER, GuildJob.NORMAL);
            _him.Leave();
        }),
        ("applies to my family", () => Apply()),
        ("applies to my family and is in another", () =>
        {
            // He applies first and is enrolled elsewhere afterwards, so the application is already
            // there when he belongs to another family.
            Apply();
            World.Families.Enrol(_him, Family + 1);
        }),
        ("has asked", () => Ask()),
        ("has asked and gone", () =>
        {
            Ask();
            _him.Leave();
        }),
    ];

    /// <summary>When somebody asks, and when the chat comes back while he waits.</summary>
    private void HearTheBell()
    {
        // Checked twice, because the mark must be there when the request comes and also after the
        // chat panel has been built again.
        Assert.True(Rings(), "The bell is silent.");
        GameUIManager.Instance.CloseUI<ChatPanelScreen>();
        _chooser.Game.Open<ChatPanelScreen>();
        _chooser.Game.Frames(10);
        Assert.True(Rings(), "The bell is silent when the chat comes back.");

        static bool Rings() => RedPointManager.Instance.GetRedPoint("Message") is { pointNum: > 0 };
    }

    private IEnumerable<Type> Screens()
    {
        yield return typeof(UIRoleInfoScreen);
        // The sample of this window looks for him among the team members and throws if he isn't
        // there. The conditions below likewise yield a window only where the state gives it
        // something to show.
        if (Me.Team?.Contains(_him) == true)
            yield return typeof(UITeamMenuScreen);
        // Zero means no family; without the first check two people without one would pass for
        // relatives.
        if (Me.Role.guildId != 0 && _him.Role.guildId == Me.Role.guildId)
            yield return typeof(UIFamilyFunctionScreen);
        if (Me.Asked.Count > 0)
            yield return typeof(UIMessageScreen);
        if (Me.Role.manorPost == (long)GuildJob.LEADER)
            yield return typeof(UIFamilyApplyScreen);
        if (Me.Team != null)
            yield return typeof(UINewTeamScreen);
        if (Me.Friends?.Count > 0)
        {
            yield return typeof(UITeamInvitaScreen);
            yield return typeof(UIGoodFriendScreen);
            yield return typeof(UINewMailScreen);
        }

        if (World.Friends.PostOf(World.Friends.UidOf(Me)).Blocked.Count > 0)
            yield return typeof(UIGoodFriendBlacklistScreen);
    }

    private string Seen()
    {
        // Covers both sides, as a deed may change only him: team, family, post, trade, status,
        // open questions, friends and blocked people. A deed that changes none of these values
        // leaves the string as it was.
        var post = World.Friends.PostOf(World.Friends.UidOf(Me));
        return string.Join(' ', Me.Role.teamIndex, Me.Role.teamStatus, _him.Role.teamIndex, Me.Role.guildId, Me.Role.manorPost,
            _him.Role.guildId, _him.Role.manorPost, Me.Trade != null, _him.Trade != null, Me.Role.status, _him.Role.status,
            Me.Asked.Count, _him.Asked.Count, World.Families.All[Family].Applicants.Count,
            Me.Friends?.Count, post.Friends.Count, post.Blocked.Count);
    }

    /// <summary>
    /// The numbers begin behind Third: Others(3) creates 72, 73 and 74. They are created only when
    /// the sequence is run through.
    /// </summary>
    private IEnumerable<Player> Others(int number) => Enumerable.Range(1, number).Select(i => Newcomer(Third + i));

    private void Enrol(GuildJob mine, GuildJob his)
    {
        World.Families.Enrol(Me, Family, mine);
        World.Families.Enrol(_him, Family, his);
    }

    private void Apply()
    {
        World.Families.Enrol(Me, Family, GuildJob.LEADER);
        // With TakesAll off, his request waits among the applicants for the leader to decide.
        World.Families.All[Family].TakesAll = false;
        World.Receive(_him, new NewGuild_NewGuildJoinGuild.request { guildId = Family }, null);
    }

    private void Ask()
    {
        // The chat is open before he asks, so that the bell can be checked as the wishes arrive
        // and again after a reopening.
        _chooser.Game.Open<ChatPanelScreen>();
        _chooser.Game.Frames(10);
        foreach (var wish in new SprotoTypeBase[]
        {
            new Team_TeamInvite.request { memberRid = Me.Role.rid }, new NewEmail_SendNewFrendRequest.request { targetRid = Me.Role.rid },
        })
            World.Receive(_him, wish, null);
    }

    /// <summary>As somebody sees it who clicks his name.</summary>
    private RoleAttr CardOfHim() => Own.otherRoles.GetValueOrDefault(Him)?.roleAttr
        ?? Answer<Role_GetRoleDetail.response>(World.Chat.Card(Me, new Role_GetRoleDetail.request { showRid = Him })).roleAttr;

    /// <summary>
    /// Single throws unless there is exactly one answer of this type, so a refusal by the server
    /// shows up here at once.
    /// </summary>
    private static T Answer<T>(IEnumerable<SprotoTypeBase> answers) => answers.OfType<T>().Single();

    /// <summary>All that was between the two is forgotten.</summary>
    private void Meet(Action make)
    {
        // Walks over a copy, as breaking off a fight may change the list of fights.
        World.Battles.Fights.ToList().ForEach(fight => fight.BreakOff());
        Me.Trade?.Stop(Me);
        World.Teams.Leave(Me);
        // Family 0 stands for none, so this takes the player out of his family.
        World.Families.Enrol(Me, 0);
        Me.Asked.Clear();
        Me.Friends = null;
        World.Friends.Posts.Clear();
        World.Accounts.Find("ann")!.Roles.Remove(Him);
        Role.hadLoginRid.Remove(Him);
        // An empty list takes back what the state "mine and offline" has told the client.
        Singleton<LoginLogic>.Instance.UpdateAreaList(new List<NewAreaList>());
        World.Families.All[Family].Members.Clear();
        (_him, _third) = (Newcomer(Him), Newcomer(Third));
        // Runs after the old ties are gone and the new people exist, but before the friends are
        // sent, so the client hears of friendships made here.
        make();
        Me.Send(World.Friends.BlockedBy(Me));
        // The client's list is emptied first, so friends from the state before can't linger beside
        // those sent next.
        Singleton<Friend>.Instance.m_FirendList.Clear();
        Me.Send(World.Friends.FriendsOf(Me));
        _chooser.Game.Frames(3);
        // Nothing is pressed until the client is back in its Gaming state.
        _chooser.Game.Until(() => StateMachine.Instance.CurrentState as Gaming);
    }

    private Player Newcomer(long rid)
    {
        // The player of the state before has the same rid and must go first. A new one carries
        // over no team, post or flags.
        World.Remove(rid);
        var player = World.Create(new() { rid = rid, uid = rid, name = $"Ben{rid}", imageId = 100000, headId = 1 });
        player.Online = true;
        player.Show(player.Card());
        return player;
    }
}
