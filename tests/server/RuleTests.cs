/*
 * Puts players into a world from Worlds.New(), hands it requests as their clients would, and
 * checks the world's state or the packets that lie ready for a player. A row of Effects carries
 * two delegates: the first prepares the scene and returns the request that ARequestDoesWhatItSays
 * sends, the second judges what came of it. Heard decodes a player's Packets without emptying
 * them, so a test that counts messages has to clear them first where earlier steps left some. Ask
 * builds on Heard to send one request under a session and return its answer. Two further tests
 * compare the rules with the compiled assemblies by reflection and metadata.
 */
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using Server;

namespace Tests;

/// <summary>What the server makes of everything that clients can say.</summary>
public sealed class RuleTests
{
    /// <summary>
    /// A request passes if the world knows its type or if the accounts give anything but null for
    /// an empty instance of it. The instance is made by Activator, so the type needs a constructor
    /// without parameters. What fails is reported by its full name.
    /// </summary>
    [Fact]
    public void NothingThatTheClientSendsIsWithoutARule()
    {
        var world = Worlds.New();
        var sent = RequestsOfTheClient();
        // The check below would also pass over an empty list, so this one fails first if the
        // search through the metadata stops finding requests.
        Assert.True(sent.Count > 400);
        // What is said before a role is in the game goes to the accounts.
        Assert.Empty(sent.Where(request => !world.Knows(request)
            && world.Accounts.Answer((SprotoTypeBase)Activator.CreateInstance(request)!) == null).Select(request => request.FullName));
    }

    /// <summary>A mark in another class would be passed over without a word.</summary>
    [Fact]
    public void EveryRuleStandsInATopicOfTheWorld()
    {
        var world = Worlds.New();
        // GetMethods also returns inherited methods that aren't private, so one marked method can
        // turn up under several types. That does no harm, because the list is only searched for
        // offenders and DeclaringType names the class that really holds the mark.
        var marked = typeof(World).Assembly.GetTypes()
            .SelectMany(type => type.GetMethods(BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
            .Where(method => method.IsDefined(typeof(RuleAttribute)));
        // The last parameter of a rule is the request it answers, and its type must be one the
        // world knows. The class is tested first: IsSubclassOf is false for Topic itself, so a
        // mark there counts as misplaced too. A marked method without parameters in a proper topic
        // makes [^1] throw instead of being listed.
        Assert.Empty(marked.Where(method => !method.DeclaringType!.IsSubclassOf(typeof(Topic))
            || !world.Knows(method.GetParameters()[^1].ParameterType)).Select(method => $"{method.DeclaringType}.{method.Name}"));
    }

    /// <summary>One role asks, another hears or has it: each row says what must be so afterwards.</summary>
    public static TheoryData<string, Func<World, Player, Player, SprotoTypeBase>, Func<World, Player, Player, bool>> Effects => new()
    {
        { "a face is seen", (_, _, _) => new Role_SliceChat.request { sliceChatId = 3 },
            (_, one, other) => Heard<Role_SyncSliceChat.request>(other) is [{ sliceChatId: 3 } face] && face.rid == one.Role.rid },
        { "a family is founded", (_, _, _) => new Guild_CreateGuild.request { guildName = "Oak", guildSprite = 1, guildDeclar = "Grow." },
            (world, one, _) => world.Families.LedBy(one)?.Name == "Oak" },
        { "a family is left", (world, one, _) => Join(world, one, new Guild_GuildExit.request()),
            (world, one, _) => world.Families.Of(one) == null && Heard<Guild_GuildNotify.request>(one) is [.., { operate: 5 }] },
        { "the others of a family hear who has left",
            (world, one, other) => Join(world, one, Join(world, other, new Guild_GuildExit.request())),
            (_, one, other) => Heard<Guild_UpdateGuildMember.request>(other) is [.., { guildMemberInfo.memberGuildJob: 0 } left]
                && left.guildMemberInfo.memberRid == one.Role.rid },
        { "an invitation to a family is accepted", Invited,
            (world, one, other) => world.Families.Of(other) is { } family && family == world.Families.LedBy(one) },
        { "who is away when a family takes him in, and its leader makes him an elder, reads both later", (world, one, other) =>
            {
                // Family 1 is there already, because Enter adds it; it only lacks a leader who may
                // take others in.
                world.Families.Enrol(one, 1, GuildJob.LEADER);
                world.Receive(other, new NewGuild_NewGuildJoinGuild.request { guildId = 1 }, null);
                // He has to apply before he leaves and be accepted after it, or the news wouldn't
                // have to wait for him as mail.
                other.Leave();
                world.Receive(one, new NewGuild_NewGuildApplyInGuild.request { tRid = other.Role.rid, type = 1 }, null);
                // The test sends this last request in the name of one. The joining comes first and
                // the promotion second, yet the check expects the elder's letter in front: the
                // newest mail stands at the head of Mails.
                return new NewGuild_NewGuildChangePost.request { tRid = other.Role.rid, type = 1 };
            },
            (_, _, other) => other.Mails.Select(mail => (TextId)mail.systemMsgInfo!.languageId).ToList()
                is [TextId.YouAreFamilyElder, TextId.YouJoinedFamilyOf] },
        { "a trade begins", (_, one, other) => new Role_TransRequest.request { targetRid = other.Role.rid },
            (world, one, other) => other.AskedToTrade.Answer(one.Role.rid, world.Now()) },
        { "whoever asks another player hears that he has to wait",
            (_, _, other) => new NewEmail_SendNewFrendRequest.request { targetRid = other.Role.rid },
            (_, one, _) => Heard<Other_SystemTip.request>(one) is [{ lanID: (long)TextId.RequestSent }] },
        { "whoever asks for a friendship hears that it is declined",
            (world, one, other) =>
            {
                // Here the roles are turned round: other asks, so that one, who sends the row's
                // final request, is the one to answer.
                world.Receive(other, new NewEmail_SendNewFrendRequest.request { targetRid = one.Role.rid }, null);
                var asked = one.Asked.Values.Single();
                // The answer must repeat type and uniqueIndex of the notice kept in Asked, since
                // they tell which question is meant. The result stays unset and counts as a no, so
                // other hears RefusedYourRequest.
                return new Other_HandleRoleMessage.request { type = asked.type, uniqueIndex = asked.uniqueIndex, targetRid = one.Role.rid };
            },
            (_, _, other) => Heard<Other_SystemTip.request>(other) is [.., { lanID: (long)TextId.RefusedYourRequest }] },
        { "a letter to somebody who is no friend comes back",
            (_, _, other) => new NewEmail_SendNewEmailMsg.request { toRid = other.Role.rid, msg = "Hello" },
            (_, one, _) => Heard<Other_SystemTip.request>(one) is [{ lanID: (long)TextId.LetterCameBack }] },
        { "whoever may not sign his family up for a war hears why", (_, _, _) => new NewGuild_NewManorFightReg.request(),
            (_, one, _) => Heard<Other_SystemTip.request>(one) is [{ lanID: (long)TextId.YouHaveNoFamily }] },
        { "nobody bargains with himself", (_, one, _) => new StrangerEmail_CreateStangerChat.request { toRid = one.Role.rid },
            (_, one, _) => Heard<Other_SystemTip.request>(one) is [{ lanID: (long)TextId.OwnGood }] },
        { "nobody bargains with whoever can't answer him",
            (world, one, other) =>
            {
                // The block is set by a request of its own, which may bring one a tip as well; the
                // check therefore looks only at the last tip.
                world.Receive(one, new NewEmail_NewBlackListManage.request { buid = world.Friends.UidOf(other), acion = 1 }, null);
                return new StrangerEmail_CreateStangerChat.request { toRid = other.Role.rid };
            },
            (_, one, _) => Heard<Other_SystemTip.request>(one) is [.., { lanID: (long)TextId.AnswerIsBlocked }] },
        { "a challenge waits for another player", (_, _, other) => new Battle_BattleCreatePvP.request { targetRid = other.Role.rid },
            (world, one, other) => other.Challengers.Answer(one.Role.rid, world.Now())
                && Heard<Other_SystemTip.request>(one) is [{ lanID: (long)TextId.RequestSent }] },
        { "a private word needs somebody who hears it",
            (_, _, other) =>
            {
                // Enter has switched Online on, so it is taken back here, before the message is
                // sent. The check wants both halves: the tip NotOnline, and no Chat_PushMsg that
                // would show the sender his own words as if they had been delivered.
                other.Online = false;
                return new Chat_SendMsg.request { type = (long)ChannelType.PRIVATE, toRid = other.Role.rid, msg = "Hello" };
            },
            (_, one, _) => Heard<Other_SystemTip.request>(one) is [{ lanID: (long)TextId.NotOnline }]
                && Heard<Chat_PushMsg.request>(one).Count == 0 },
        { "a pet that is to fight isn't put up for sale",
            (_, one, _) =>
            {
                // The key in Pets equals petIndex, by which the request finds the pet. Only its
                // status stands in the way of the sale, and the check wants the pet still in Pets
                // afterwards.
                one.Pets[1] = new() { petIndex = 1, status = (long)PetStatus.BATTLE };
                return new Other_MyPetShopGoods.request { action = 2, petIndex = 1, price = 10 };
            },
            (_, one, _) => one.Pets.Count == 1 && Heard<Other_SystemTip.request>(one) is [{ lanID: (long)TextId.OnlyRestingPets }] },
        { "only the leader dismisses a team", (world, one, other) => Follow(world, one, other, new Team_TeamDismiss.request()),
            (_, one, _) => one.Team != null && Heard<Other_SystemTip.request>(one) is [{ lanID: (long)TextId.OnlyTheTeamLeader }] },
        { "another role is made", (world, one, _) => OwnAccount(world, one, new Role_RoleCreate.request { name = "Second" }),
            (world, one, _) => world.Roles.Of(one).Count() == 2 },
        { "the servers are listed with the account's roles", (world, one, _) => OwnAccount(world, one, new System_ServerList.request()),
            (world, one, _) =>
                Ask<System_ServerList.response>(one, new System_ServerList.request()).areaList
                    is [{ serverList: [{ roleList: [{ name: "One" }] }] }] },
        { "makers' commands are refused in words", (_, _, _) => new PM_Cmd.request { cmdArgs = ["setlevel", "50"] },
            (_, one, _) => one.Role.level == 1 && Heard<Other_SystemTip.request>(one) is [{ lanID: (long)TextId.OnlyForMakers }] },
        { "names of pets have their rules", (_, one, _) => WithPet(one, new Pet_ChangePetName.request { petIndex = 1, petName = "<b>" }),
            (_, one, _) => Heard<Other_SystemTip.request>(one) is [{ lanID: (long)TextId.LetterNameRules }] },
        { "an egg isn't hurried without the medicine", (_, one, _) => WithPet(one, new NewPet_AddEggTime.request { petIndex = 1 }),
            (_, one, _) => Heard<Other_SystemTip.request>(one) is [{ lanID: (long)TextId.ItemsMissing }] },
        { "whoever has no time left to be idle hears it", (_, _, _) => new NewRole_RoleAfk.request(),
            (_, one, _) => !one.Role.isAfk && Heard<Other_SystemTip.request>(one) is [{ lanID: (long)TextId.NoIdleTimeLeft }] },
        { "what there is no rule for is refused in words", (_, _, _) => new Role_Exit.request(),
            (_, one, _) => Heard<Other_SystemTip.request>(one) is [{ lanID: (long)TextId.NotOpenYet }] },
    };

    /// <summary>
    /// The rows hold delegates, which xUnit can't serialise into separate cases at discovery, so
    /// they are enumerated only when the test runs. The text of the row is passed to Assert.True to
    /// show which one failed.
    /// </summary>
    [Theory, MemberData(nameof(Effects), DisableDiscoveryEnumeration = true)]
    public void ARequestDoesWhatItSays(string what, Func<World, Player, Player, SprotoTypeBase> ask, Func<World, Player, Player, bool> isSo)
    {
        var world = Worlds.New();
        var (one, other) = (Enter(world, "One"), Enter(world, "Other"));
        // C# evaluates the arguments before the call, so all that ask does to the world, such as
        // the two requests in Invited, is finished before Receive gets the returned one. The
        // sender is one in each row; a row about something other does has to send that itself
        // within ask.
        world.Receive(one, ask(world, one, other), null);
        Assert.True(isSo(world, one, other), what);
    }

    [Fact]
    public void AFullFamilyTakesNobody()
    {
        const int largest = 60;
        var world = Worlds.New();
        var (host, guest, applicant) = (Enter(world, "Host"), Enter(world, "Guest"), Enter(world, "Third"));
        world.Families.Enrol(host, 1, GuildJob.LEADER);
        // Invitation and application are both made while there is still room, so that the refusals
        // below come from the family being full at the moment of joining.
        world.Receive(host, new Guild_InviteGuild.request { inviteRid = guest.Role.rid }, null);
        world.Receive(applicant, new NewGuild_NewGuildJoinGuild.request { guildId = 1 }, null);
        var family = world.Families.LedBy(host)!;
        // The host is the only member so far, as an invitation or an application adds nobody. Each
        // round uses a new key, so the count grows by one: from 1 through the keys -1 to -59 up to
        // 60.
        for (var i = 1; family.Members.Count < largest; i++)
            family.Members[-i] = new();

        var notice = Assert.Single(guest.Asked.Values);
        Assert.Equal(News.InvitesToFamily, notice.guildType);
        // First way in: the guest says yes to the notice he holds, with its own type and
        // uniqueIndex.
        Assert.False(Ask<Other_HandleRoleMessage.response>(guest,
            new Other_HandleRoleMessage.request
            {
                type = notice.type,
                uniqueIndex = notice.uniqueIndex,
                targetRid = guest.Role.rid,
                result = true,
            }).isOK);
        // Second way in: the leader accepts one applicant by his rid.
        Assert.False(Ask<NewGuild_NewGuildApplyInGuild.response>(host,
            new NewGuild_NewGuildApplyInGuild.request { type = 1, tRid = applicant.Role.rid }).isOK);
        // Third way in: type 3 names no applicant and goes for those who are waiting.
        Assert.False(Ask<NewGuild_NewGuildApplyInGuild.response>(host, new NewGuild_NewGuildApplyInGuild.request { type = 3 }).isOK);
        // A guildId of 0 means no family. The size is compared as well, so a member added without
        // his role being told would also be noticed.
        Assert.Equal((largest, 0, 0), (family.Members.Count, guest.Role.guildId, applicant.Role.guildId));
        // There may be room tomorrow.
        Assert.Contains(applicant.Role.rid, family.Applicants.Keys);
    }

    /// <summary>An invitation counts for the family that it was written for.</summary>
    [Fact]
    public void WhoInvitedAndLeftBringsNobodyIntoHisNextFamily()
    {
        var world = Worlds.New();
        var (host, guest) = (Enter(world, "Host"), Enter(world, "Guest"));
        // Enter provides family 1 only. This second one gets a leader under the key -1, so the
        // host can join it as an ordinary member.
        world.Families.All[2] = new() { Id = 2, Members = { [-1] = new() { Job = GuildJob.LEADER } } };
        world.Families.Enrol(host, 1, GuildJob.ELDER);
        world.Receive(host, new Guild_InviteGuild.request { inviteRid = guest.Role.rid }, null);
        // The host changes families while his invitation to family 1 is still unanswered.
        world.Families.Enrol(host, 2);
        // The answer names only the host, not a family. If it were settled by where he is now, the
        // guest would land in family 2; he must stay at 0.
        world.Receive(guest, new Guild_InviteGuildResponse.request { inviteRid = host.Role.rid, result = true }, null);
        Assert.Equal(0, guest.Role.guildId);
    }

    [Fact]
    public void WhoIsGoneOrHasFoundAPlaceAppliesNoMore()
    {
        var world = Worlds.New();
        var (host, gone, settled) = (Enter(world, "Host"), Enter(world, "Gone"), Enter(world, "Settled"));
        world.Families.Enrol(host, 1, GuildJob.LEADER);
        // TakesAll lets an applicant in at once, which is how settled finds his place without a
        // leader's word.
        world.Families.All[2] = new() { Id = 2, TakesAll = true };
        foreach (var one in new[] { gone, settled })
            world.Receive(one, new NewGuild_NewGuildJoinGuild.request { guildId = 1 }, null);
        // The two applications have told the host their own counts already; without clearing,
        // these would stand in front of the expected [1, 0].
        host.Packets.Clear();

        // Two are waiting. Removing gone leaves 1, and settled's entry into family 2 leaves 0, so
        // the host is told 1 and then 0.
        world.Remove(gone.Role.rid);
        world.Receive(settled, new NewGuild_NewGuildJoinGuild.request { guildId = 2 }, null);

        Assert.Equal([1, 0], Heard<NewGuild_SendGuildApplyRoleNum.request>(host).Select(told => told.num));
        // Accepting those who wait shows whether the list itself is empty and not just the number
        // told: a leftover applicant would become a second member.
        world.Receive(host, new NewGuild_NewGuildApplyInGuild.request { type = 3 }, null);
        Assert.Single(world.Families.LedBy(host)!.Members);
    }

    [Fact]
    public void WatchersAreCountedAndHearWhenABattleBreaksOff()
    {
        var world = Worlds.New();
        var (one, other, watcher) = (Enter(world, "One"), Enter(world, "Other"), Enter(world, "Third"));
        world.Battles.StartDuel(one, other);
        world.Receive(watcher, new Battle_BattleWatch.request { targetRid = one.Role.rid }, null);
        Assert.Equal(1, Assert.Single(Heard<Battle_BattleWatchCount.request>(one)).watchCount);

        // Both fighters leave, but the watcher must hear of the interruption exactly once and be
        // back at NORMAL, free for something else.
        one.Leave();
        other.Leave();
        Assert.Single(Heard<Battle_BattleWatchInterrupt.request>(watcher));
        Assert.Equal((long)RoleStatus.NORMAL, watcher.Role.status);
    }

    /// <summary>The first of a team may have run away meanwhile.</summary>
    [Theory]
    [InlineData(true, TextId.DuelIsWonBy)]
    [InlineData(false, TextId.WildPetsWon)]
    public void WatchersHearHowTheWildBattleOfThoseWhoStayedEnded(bool isWon, TextId told)
    {
        var world = Worlds.New();
        var (fled, other, watcher) = (Enter(world, "One"), Enter(world, "Other"), Enter(world, "Third"));
        // The first in the list leads the team, so the one who runs away is its leader and also
        // the one who starts the battle.
        world.Teams.Form([fled, other]);
        world.Wild.Start(fled, [new() { ID = 1 }]);
        world.Receive(watcher, new Battle_BattleWatch.request { targetRid = other.Role.rid }, null);
        var fight = other.Fight!;
        // The fight is taken from other and goes on with him alone after this.
        fight.Abandon(fled);
        // Drops what the watcher heard up to now, so that the single tip below can only come from
        // the end of the battle.
        watcher.Packets.Clear();

        (isWon ? fight.Above! : fight.Below!).hp--;
        // One point of hp, taken just above, is enough to settle it: lost by Above it leads to
        // DuelIsWonBy, lost by Below to WildPetsWon.
        fight.Decide();
        var tip = Assert.Single(Heard<Other_SystemTip.request>(watcher));
        // The name must be that of the one who stayed, "Other", and not "One", although the latter
        // was first in the team.
        Assert.Equal(((long)told, "Other"), (tip.lanID, tip.paraList![0]));
    }

    /// <summary>
    /// Creates a role and marks its player as online by hand. Family 1 comes along without a
    /// leader; TryAdd leaves it untouched when the next player enters, so members enrolled in
    /// between are kept.
    /// </summary>
    private static Player Enter(World world, string name)
    {
        var player = world.Create(new() { name = name });
        world.Families.All.TryAdd(1, new() { Id = 1 });
        player.Online = true;
        return player;
    }

    /// <summary>
    /// Gives the player a nameless pet under index 1, replacing one already there, and hands next
    /// back so that a row can stay a single expression.
    /// </summary>
    private static SprotoTypeBase WithPet(Player player, SprotoTypeBase next)
    {
        player.Pets[1] = new() { petIndex = 1, name = "" };
        return next;
    }

    /// <summary>
    /// The argument next is built before the body runs, so in nested calls the inner player is
    /// enrolled first, and next can't draw on anything this enrolment brings about.
    /// </summary>
    private static SprotoTypeBase Join(World world, Player player, SprotoTypeBase next)
    {
        world.Families.Enrol(player, 1);
        return next;
    }

    /// <summary>
    /// Takes the whole way through both messages, invitation and consent, instead of enrolling the
    /// guest directly. By the time it returns, all that the row checks has happened; the request
    /// for the family's information only gives the test something to send.
    /// </summary>
    private static SprotoTypeBase Invited(World world, Player host, Player guest)
    {
        world.Families.Enrol(host, 1, GuildJob.LEADER);
        world.Receive(host, new Guild_InviteGuild.request { inviteRid = guest.Role.rid }, null);
        world.Receive(guest, new Guild_InviteGuildResponse.request { inviteRid = host.Role.rid, result = true }, null);
        return new Guild_GetGuildInfo.request();
    }

    /// <summary>
    /// Enter makes a role without adding an account. Rows about the list of roles need one that
    /// names the rid: a second role then makes two in Roles.Of.
    /// </summary>
    private static SprotoTypeBase OwnAccount(World world, Player player, SprotoTypeBase next)
    {
        world.Accounts.Add(new() { Name = "owner", Roles = [player.Role.rid] });
        return next;
    }

    /// <summary>
    /// The leader has to stand first in Form. The row passes other as leader, so the request to
    /// dismiss comes from one, who may not do it, and the team remains.
    /// </summary>
    private static SprotoTypeBase Follow(World world, Player one, Player leader, SprotoTypeBase request)
    {
        world.Teams.Form([leader, one]);
        return request;
    }

    /// <summary>
    /// Unwraps two layers: each packet is a GateMessage.request, and each entry of its content
    /// holds an encoded message. Messages come in the order of Packets, and those of other kinds
    /// are dropped. A sproto answer carries its session but not its type, so it can be read only by
    /// the RpcEnd that encoded the request; whoever expects answers must pass that one as client.
    /// </summary>
    internal static List<T> Heard<T>(Player player, RpcEnd? client = null) where T : SprotoTypeBase
    {
        client ??= new();
        return [.. player.Packets.SelectMany(packet => ((GateMessage.request)new RpcEnd().Decode(packet).Message!).content!)
            .Select(entry => client.Decode(entry.networkMessage).Message).OfType<T>()];
    }

    /// <summary>The last message of a kind that a request brings. Outside of battles the client also hears of all that has changed
    /// by it.</summary>
    internal static T Ask<T>(Player player, SprotoTypeBase request) where T : SprotoTypeBase
    {
        player.Packets.Clear();
        // Both are taken before the request is handled: Known starts from what the player has now,
        // and wasThere must not be swayed by what the request changes.
        var (client, known, wasThere) = (new RpcEnd(), new Known(player), player is { Online: true, Wire: null });
        // The bytes aren't used. Encoding lets client remember which request belongs to session 7,
        // so that it can decode the answer.
        client.Encode(request, 7);
        player.World.Receive(player, request, 7);
        var heard = Heard<SprotoTypeBase>(player, client);
        heard.ForEach(known.Hear);
        // Known hears all messages, not just those of type T, and Missed must then be empty: a
        // change the client wasn't told of fails whichever test asked. This is skipped for a
        // player who wasn't there before, has gone since or is in a fight.
        if (wasThere && player is { Online: true, Fight: null })
            Assert.Empty(known.Missed());
        // Throws if no message of the kind came, so a missing answer fails the test here.
        return heard.OfType<T>().Last();
    }

    /// <summary>Every request that some line of the client makes.</summary>
    private static List<Type> RequestsOfTheClient()
    {
        // The client's assembly is read as a file, since reflection would show its types but not
        // which constructors its code calls.
        using var file = new PEReader(File.OpenRead(typeof(ClientSendProtocolMsg).Assembly.Location));
        var names = file.GetMetadataReader();
        // Code that creates a message leaves a reference to its constructor in the metadata. Kept
        // are those whose type is called "request" and nested in another referenced type; for
        // Role_Exit.request the outer name gives "Role_Exit+request", looked up in the assembly of
        // Protocol. This works because the messages live in another assembly than the client: its
        // own types would not appear as references. A name that can't be found throws instead of
        // dropping out of the list.
        return
        [
            .. names.MemberReferences.Select(names.GetMemberReference)
                .Where(member => names.GetString(member.Name) == ".ctor" && member.Parent.Kind == HandleKind.TypeReference)
                .Select(member => names.GetTypeReference((TypeReferenceHandle)member.Parent))
                .Where(type => names.GetString(type.Name) == "request" && type.ResolutionScope.Kind == HandleKind.TypeReference)
                .Select(type => names.GetTypeReference((TypeReferenceHandle)type.ResolutionScope))
                .Select(message =>
                    typeof(Protocol).Assembly.GetType($"{names.GetString(message.Namespace)}.{names.GetString(message.Name)}+request",
                        throwOnError: true)!)
                // Recordings begin as battles do, and every request travels in an envelope.
                .Where(request => request != typeof(Battle_BattleInit.request) && request != typeof(GateMessage.request))
                .Distinct(),
        ];
    }
}
