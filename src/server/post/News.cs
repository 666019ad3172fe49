using GameNews = SprotoType.NewEmail_GetNewSystemThingsList.response.SystemThingInfo;
using Notice_ = SprotoType.Other_GetRoleMessage.response.roleMessageInfo;

namespace Server;

/// <summary>What one role may ask another for, by the numbers that clients know.</summary>
internal enum Notice { Family = 1, Duel = 2, Team = 3, Friend = 4, Trade = 5 }

/// <summary>News for an account, and what others ask of its roles.</summary>
internal sealed partial class News(World world) : Topic(world)
{
    private const int NewsPerPage = 6;
    internal const long InvitesToTeam = 1, JoinsTeam = 2, InvitesToFamily = 1;
    private const long SecondsToAnswer = 3 * Days.SecondsOfDay, ItemGift = 1, PetGift = 2;

    /// <summary>Long enough to read that somebody wants something, and to open the list. What stands there can wait for days.</summary>
    private const int SecondsToOpen = 8;

    private readonly Pause _betweenLooks = new(1);

    /// <summary>Whoever has asked hears it when nobody has answered in time.</summary>
    internal override void Pass(double seconds)
    {
        if (!_betweenLooks.Ends(seconds))
            return;
        foreach (var asked in Players.Values)
        {
            foreach (var by in asked.Challengers.GiveUp(Now).Concat(asked.AskedToTrade.GiveUp(Now)))
                Players.GetValueOrDefault(by)?.Send(Tell(TextId.NobodyAnswered, asked.Role.name ?? ""));
            foreach (var old in asked.Asked.Values.Where(notice => notice.overDate <= Now).ToList())
            {
                asked.Asked.Remove(old.uniqueIndex);
                Report(Players.GetValueOrDefault(old.sendRid), TextId.NobodyAnswered, asked.Role.name ?? "");
            }
        }
    }

    /// <summary>Tells an account something, with a thing or a pet as a gift.</summary>
    internal void Announce(Post post, TextId text, long item = 0, long number = 0, long pet = 0)
    {
        var (id, hasThing) = (pet > 0 ? pet : item, item + pet > 0);
        post.News.Insert(0, new GameNews
        {
            lanId = (long)text,
            msgUniqueIndex = ++World.Letters.LastNumber,
            date = Now,
            hasThing = hasThing,
            thingDate = Now + Letters.SecondsKept,
            thingIsEmpty = false,
            thingId = id,
            thingCount = pet > 0 ? 1 : number,
            thingType = pet > 0 ? PetGift : ItemGift,
        });
    }

    /// <summary>What an account has been told and is still true: at the day that it names, news are gone.</summary>
    private List<GameNews> Of(Post post)
    {
        post.News.RemoveAll(news => news.thingDate <= Now);
        return post.News;
    }

    internal long UnreadOf(Post post) => Of(post).Count(news => news.msgUniqueIndex > post.NewsRead);

    [Rule]
    internal IEnumerable<SprotoTypeBase> Hear(Player player, NewEmail_GetNewSystemThingsList.request q)
    {
        var post = World.Friends.PostOf(World.Friends.UidOf(player));
        var news = Of(post);
        post.NewsRead = Math.Max(post.NewsRead, news.Select(n => n.msgUniqueIndex).DefaultIfEmpty().Max());
        yield return new NewEmail_GetNewSystemThingsList.response
        {
            isOK = true,
            page = q.page,
            maxPage = (news.Count + NewsPerPage - 1) / NewsPerPage,
            msgInfoList = [.. news.Skip((int)Math.Clamp(q.page - 1, 0, int.MaxValue / NewsPerPage) * NewsPerPage).Take(NewsPerPage)],
        };
    }

    internal bool TakeGift(Player player, long number)
    {
        if (Of(World.Friends.PostOf(World.Friends.UidOf(player))).Find(n => n.msgUniqueIndex == number)
            is not { thingIsEmpty: false, thingId: > 0 } news)
            return Refuse(player, TextId.NothingToFetch);
        return news.thingIsEmpty =
            World.Gifts.GiveAll(player, [news.thingType == PetGift ? new(Pet: news.thingId) : new(news.thingId, news.thingCount)]);
    }

    /// <summary>Asks a role for something; its player answers when he likes. False if he has
    /// blocked whoever asks, or has asked for the same himself.</summary>
    internal bool Notify(Player asked, Notice kind, RoleAttr by, long detail = 0, long seconds = SecondsToAnswer)
    {
        var isBlocked = World.Friends.Blocks(asked, by.rid);
        if (!isBlocked && AgreesWith(asked, kind, by))
            return false;
        Players.GetValueOrDefault(by.rid)?.Send(Tell(isBlocked ? TextId.TakesNoRequests : TextId.RequestSent));
        if (isBlocked)
            return false;
        if (asked.Asked.Values.Any(n => n.type == (long)kind && n.sendRid == by.rid && n.overDate > Now))
            return true;
        var notice = new Notice_
        {
            uniqueIndex = ++World.Letters.LastNumber,
            rid = asked.Role.rid,
            type = (long)kind,
            date = Now,
            overDate = Now + seconds,
            sendRid = by.rid,
            senderName = by.name,
            senderHeadId = by.headId,
            senderLevel = by.level,
            senderTrans = by.trans,
            senderImageId = by.imageId,
            teamType = kind == Notice.Team ? detail : 0,
            guildType = kind == Notice.Family ? detail : 0,
        };
        asked.Asked[notice.uniqueIndex] = notice;
        asked.AskedAt = World.Age;
        asked.Send(Tell(TextId.AskedIntoFamily + (int)kind - 1, by.name, by.guildName ?? ""));
        if (kind == Notice.Friend)
            asked.Send(new Friend_FriendAddApply.request { friendApplys = new() { [by.rid] = by.Card() } });
        World.Friends.SendTo(World.Friends.UidOf(asked),
            new Other_SendRoleMessageToClient.request
            {
                type = notice.type,
                uniqueIndex = notice.uniqueIndex,
                sendRid = by.rid,
                targetRid = asked.Role.rid,
            });
        return true;
    }

    /// <summary>Who asks for what the other has asked him has answered.</summary>
    private bool AgreesWith(Player asked, Notice kind, RoleAttr by)
    {
        if (!Players.TryGetValue(by.rid, out var asker)
            || Waiting(asker, kind).FirstOrDefault(notice => notice.sendRid == asked.Role.rid) is not { } same)
            return false;
        if (MayAnswer(asker, same, says: true, asker) && asker.Asked.Remove(same.uniqueIndex))
            Grant(asker, same, says: true, asker);
        return true;
    }

    /// <summary>Whether the player may be about to answer: a box is open, or he has just been told what others want, or looks at it.
    /// </summary>
    internal bool IsAsked(Player player) => !player.IsAlone
        && (player.AskedToTrade.AreOpen || player.Challengers.AreOpen || World.Age < player.AskedAt + SecondsToOpen);

    private Player? OwnRole(Player player, long rid) => World.Roles.Of(player).FirstOrDefault(role => role.Role.rid == rid);

    /// <summary>Whoever wants company must be there for the answer, and nobody has to answer those whom he has blocked since, or who
    /// are gone for good.</summary>
    internal IEnumerable<Notice_> Waiting(Player role, Notice kind) => role.Asked.Values.Where(n => n.type == (long)kind && n.overDate > Now
        && (kind is not (Notice.Team or Notice.Trade) || World.People.Someone(n.sendRid) != null)
        && World.Friends.UidOf(n.sendRid) != 0 && !World.Friends.Blocks(role, n.sendRid));

    /// <summary>Whoever has asked for what has come about in another way needs no answer any more.</summary>
    internal void Settle(Player role, Notice kind, Func<long, bool> isBy)
    {
        foreach (var wish in Waiting(role, kind).Where(wish => isBy(wish.sendRid)).ToList())
            role.Asked.Remove(wish.uniqueIndex);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Notices(Player player, Other_GetRoleMessage.request q)
    {
        var role = OwnRole(player, q.targetRid);
        Dictionary<long, Notice_>? Of(Notice kind) =>
            role == null || q.type != (long)kind ? null
                : Waiting(role, kind).OrderByDescending(n => n.date).ToDictionary(n => n.uniqueIndex);
        player.AskedAt = role != null && Waiting(role, (Notice)q.type).Any() ? World.Age : null;
        yield return new Other_GetRoleMessage.response
        {
            isOK = role != null,
            targetRid = q.targetRid,
            guildMessageList = Of(Notice.Family),
            pvpMessageList = Of(Notice.Duel),
            teamMessageList = Of(Notice.Team),
            friendMessageList = Of(Notice.Friend),
            tradeMessageList = Of(Notice.Trade),
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> NoticeKinds(Player player, Other_GetRoleMessageTip.request q)
    {
        yield return new Other_GetRoleMessageTip.response
        {
            isOK = true,
            tipInfo = World.Roles.Of(player)
                .ToDictionary(role => role.Role.rid, role => new Other_GetRoleMessageTip.response.roleMessageTipInfo
                {
                    rid = role.Role.rid,
                    havePVP = Waiting(role, Notice.Duel).Any(),
                    haveTrade = Waiting(role, Notice.Trade).Any(),
                    haveGuild = Waiting(role, Notice.Family).Any(),
                    haveTeam = Waiting(role, Notice.Team).Any(),
                    haveFriend = Waiting(role, Notice.Friend).Any(),
                }),
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Answer(Player player, Other_HandleRoleMessage.request q)
    {
        var role = OwnRole(player, q.targetRid);
        var notice = role?.Asked.GetValueOrDefault(q.uniqueIndex);
        var isOK = role != null && notice?.overDate > Now && MayAnswer(role, notice, q.result, player) && role.Asked.Remove(q.uniqueIndex)
            && (Grant(role, notice, q.result, player) || !q.result);
        yield return new Other_HandleRoleMessage.response { isOK = isOK };
    }

    /// <summary>The answer to somebody's invitation, given without the list of notices:
    /// whether it led to anything, or none if nobody had asked.</summary>
    internal bool? AnswerInvitation(Player role, Notice kind, long by, bool says)
    {
        var notice = Waiting(role, kind).FirstOrDefault(n => n.sendRid == by && n.teamType != JoinsTeam);
        if (notice == null && says)
            Refuse(role, TextId.MessageMayBeExpired);
        return notice != null && MayAnswer(role, notice, says, role) && role.Asked.Remove(notice.uniqueIndex)
            ? Grant(role, notice, says, role) : null;
    }

    /// <summary>Who agrees in the middle of a battle, or of one that the other fights, may say so again when it is over, or when the other
    /// is back, and who finds no place with a friend or in a family, once there is one. The role that is shown reads why.</summary>
    private bool MayAnswer(Player role, Notice_ notice, bool says, Player shown)
    {
        if (says && notice.type == (long)Notice.Friend && World.Friends.UidOf(notice.sendRid) is not 0 and var friend)
            return World.Friends.WhyNot(World.Friends.UidOf(role), friend) is var full
                && full is not (TextId.TooManyFriends or TextId.TheyHaveTooManyFriends) || Refuse(shown, full);
        if (says && notice.type == (long)Notice.Family && FamilyOf(notice) is { } family)
            return World.Families.WhyNot(family, role) is var lack && lack == 0 || Refuse(shown, lack);
        if (!says || (Notice)notice.type is Notice.Friend or Notice.Family)
            return true;
        if ((Notice)notice.type is Notice.Team or Notice.Trade && World.People.Someone(notice.sendRid) == null)
            return Refuse(shown, TextId.NotOnline);
        if (!IsFree(role))
            return Refuse(shown, TextId.ForbiddenInBattle);
        return notice.type != (long)Notice.Team || World.People.Someone(notice.sendRid) is not { } asker || IsFree(asker)
            || Refuse(shown, TextId.NoTeamNow, asker.Role.name ?? "");
    }

    /// <summary>None if whoever invited has gone to another family since.</summary>
    private Family? FamilyOf(Notice_ invitation) => World.Families.All.Values.FirstOrDefault(family =>
        family.IsGovernedBy(invitation.sendRid) && family.Members[invitation.sendRid].Joined <= invitation.date);

    private bool Grant(Player role, Notice_ notice, bool says, Player shown)
    {
        if (notice.type == (long)Notice.Friend)
            role.Send(new Friend_FriendAddApply.request
            {
                friendApplys = new() { [notice.sendRid] = new() { rid = notice.sendRid } },
                isDelete = true,
            });
        switch ((Notice)notice.type)
        {
            case Notice.Friend when says && World.Friends.UidOf(notice.sendRid) is not 0 and var friend:
                if (World.Friends.IsScripted(friend))
                    World.Townsfolk.Greet(friend, role);
                else
                    World.Friends.Befriend(notice.sendRid, role.Role.rid);
                return true;
            case Notice.Friend when !says:
                Report(Players.GetValueOrDefault(notice.sendRid), TextId.RefusedYourRequest, role.Role.name ?? "");
                return false;
            case Notice.Team when notice.teamType is InvitesToTeam or JoinsTeam && World.People.Someone(notice.sendRid) is { } by:
                return World.Teams.Answer(role, by, notice.teamType, says, shown);
            case Notice.Family when says:
                return FamilyOf(notice) is { } family ? World.Families.Accept(family, role.Role.rid)
                    : Refuse(shown, TextId.MessageMayBeExpired);
            case Notice.Duel when says && IsFree(role):
                if (World.People.Someone(notice.sendRid) is { } challenger)
                    World.Battles.Spar(role, challenger.Role);
                else
                    World.Battles.Spar(role, notice.senderName, notice.senderImageId);
                return true;
            case Notice.Trade when says:
                foreach (var message in World.Trades.Ask(role, new() { targetRid = notice.sendRid }))
                    role.Send(message);
                return role.Trade != null;
            default:
                return false;
        }
    }
}

public sealed partial class Player
{
    /// <summary>What others want of the role.</summary>
    [Kept] internal readonly Dictionary<long, Notice_> Asked = [];

    /// <summary>By the world's age: when he was told of one of them, or looked at them. None once he has answered all.</summary>
    internal double? AskedAt;
}
