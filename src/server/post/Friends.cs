using MailFriend = SprotoType.NewEmail_GetNewEmailFriendList.response.friendInfo;
using RoleFriend = SprotoType.Friend_GetFriendList.response.friendInfo;

namespace Server;

/// <summary>Who knows whom. Letters go from account to account; people of the sample world are accounts with a single role.</summary>
public sealed class Friends(World world) : Topic(world)
{
    /// <summary>There is one for each playable figure, but not all can be chosen.</summary>
    private const long MailHeads = 12, HeadsToChoose = 10;
    private const int MostFriends = 200, MostStrangers = 50, MostBlocked = 500;

    [Kept] public readonly Dictionary<long, Post> Posts = [];

    internal long UidOf(Player player) => World.Accounts.Of(player)?.Uid ?? player.Role.rid;

    /// <summary>The account behind a number of an account or a role; 0 for nobody.</summary>
    internal long UidOf(long number) =>
        Players.TryGetValue(number, out var player) ? UidOf(player)
            : World.People.LookOf(number) != null || World.Market.MerchantOf(number) != null || World.Accounts.All.Any(a => a.Uid == number)
            ? number : 0;

    internal Post PostOf(long uid)
    {
        if (Posts.TryGetValue(uid, out var post))
            return post;
        post = new() { Head = CardsOf(uid).FirstOrDefault()?.headId is >= 1 and <= MailHeads and var head ? head : 1 };
        // People of the sample world are always the same, so nothing is kept of them, nor of a role that has just gone.
        if (IsScripted(uid) || UidOf(uid) == 0)
            return post;
        Posts[uid] = post;
        World.Townsfolk.Welcome(uid, post);
        return post;
    }

    /// <summary>Up to 2026 each role that went left a post of its own, with the letters that newcomers get.</summary>
    internal void Tidy()
    {
        var accounts = World.Accounts.All.Select(account => account.Uid).ToHashSet();
        var gone = Posts.Keys.Where(uid => uid < Accounts.FirstUid && !Players.ContainsKey(uid) && !accounts.Contains(uid)).ToHashSet();
        foreach (var uid in gone)
            Posts.Remove(uid);
        World.Letters.Discard(gone);
    }

    /// <summary>Opens a talk with somebody who is no friend. Whoever has been silent longest makes room,
    /// and first those whose lines have all been read.</summary>
    internal void Meet(long uid, long stranger)
    {
        var strangers = PostOf(uid).Strangers;
        if (strangers.Contains(stranger))
            return;
        if (strangers.Count >= MostStrangers)
            World.Letters.Forget(uid, strangers.MinBy(one => (World.Letters.UnreadOf(uid, one) > 0, World.Letters.LastOf(uid, one))));
        strangers.Add(stranger);
    }

    internal string NameOf(long uid) =>
        PostOf(uid).Name is { Length: > 0 } name ? name
            : RolesOf(uid).FirstOrDefault()?.Role.name ?? World.People.LookOf(uid)?.Name ?? World.Market.MerchantOf(uid)?.Name
                ?? PostOf(uid).NameOfLast ?? "";

    /// <summary>The roles of an account that players play.</summary>
    internal IEnumerable<Player> RolesOf(long uid) =>
        World.Accounts.All.FirstOrDefault(a => a.Uid == uid) is { } account ? account.Roles.Select(rid => Players[rid])
            : Players.TryGetValue(uid, out var player) && UidOf(player) == uid ? [player] : [];

    internal bool IsScripted(long uid) => World.People.LookOf(uid) != null || World.Market.MerchantOf(uid) != null;

    /// <summary>Whether a role is in the game. People of the world always are.</summary>
    internal bool IsPresent(long rid) => Players.TryGetValue(rid, out var player) ? player.Online : IsScripted(rid);

    internal bool IsOnline(long uid) => IsScripted(uid) || RolesOf(uid).Any(p => p.Online);

    internal void SendTo(long uid, SprotoTypeBase message)
    {
        foreach (var role in RolesOf(uid))
            role.Send(message);
    }

    /// <summary>Two roles become friends, and their accounts write to each other from now on. An account
    /// stands for its first role.</summary>
    internal void Befriend(long one, long other, bool isTold = true)
    {
        if (WhyNot(UidOf(one), UidOf(other)) is not 0 and var fault)
        {
            RoleOf(one)?.Send(Tell(fault));
            RoleOf(other)?.Send(Tell(WhyNot(UidOf(other), UidOf(one))));
            return;
        }

        foreach (var (mine, his) in new[] { (one, other), (other, one) })
        {
            var (uid, friend) = (UidOf(mine), UidOf(his));
            var post = PostOf(uid);
            post.Strangers.Remove(friend);
            if (!post.Friends.Contains(friend))
                post.Friends.Add(friend);
            if (RoleOf(mine) is { } role && (RoleOf(his)?.Role.rid ?? his) is var rid)
            {
                if (!Of(role).Contains(rid))
                    Of(role).Add(rid);
                World.News.Settle(role, Notice.Friend, by => by == rid);
            }

            TellFriendsOf(uid);
            if (isTold)
                World.News.Report(RoleOf(mine), TextId.NowFriends, RoleOf(his)?.Role.name ?? NameOf(friend));
        }
    }

    /// <summary>What the first of two accounts reads when they can't become friends; 0 if they can, or are.</summary>
    internal TextId WhyNot(long me, long him) =>
        PostOf(him).Blocked.Contains(me) || PostOf(me).Blocked.Contains(him) ? TextId.CannotBeYourFriend
        : PostOf(me).Friends.Contains(him) ? 0
        : IsFull(me) ? TextId.TooManyFriends
        : IsFull(him) ? TextId.TheyHaveTooManyFriends : 0;

    /// <summary>Whether an account has as many friends as it may.</summary>
    internal bool IsFull(long uid) => PostOf(uid).Friends.Count >= MostFriends;

    private Player? RoleOf(long number) => Players.GetValueOrDefault(number) ?? RolesOf(number).FirstOrDefault();

    /// <summary>The friends of a role, all of them roles to whose accounts its own writes. It begins with all of those.</summary>
    private List<long> Of(Player player)
    {
        // Nobody writes to who drives a carriage.
        if (player.IsScripted)
            return player.Friends ??= [];
        var written = PostOf(UidOf(player)).Friends;
        player.Friends ??= [.. written.SelectMany(CardsOf).Select(role => role.rid)];
        player.Friends.RemoveAll(rid => !written.Contains(UidOf(rid)));
        return player.Friends;
    }

    private void TellFriendsOf(long uid)
    {
        foreach (var role in RolesOf(uid))
            role.Send(FriendsOf(role));
    }

    /// <summary>Two accounts write to each other no more, nor are their roles friends. False if they didn't.</summary>
    private bool Part(long one, long other)
    {
        if (!PostOf(one).Friends.Contains(other))
            return false;
        foreach (var role in RolesOf(one))
            CardsOf(other).ToList().ForEach(card => Part(role, card.rid));
        // Windows that list friends look again.
        TellFriendsOf(one);
        TellFriendsOf(other);
        PostOf(one).Friends.Remove(other);
        Posts.GetValueOrDefault(other)?.Friends.Remove(one);
        World.Letters.HandOut(one, other);
        return true;
    }

    /// <summary>False if the two roles were no friends.</summary>
    private bool Part(Player player, long friend)
    {
        if (!Of(player).Remove(friend))
            return false;
        player.Send(Without(friend));
        if (Players.TryGetValue(friend, out var other) && Of(other).Remove(player.Role.rid))
            other.Send(Without(player.Role.rid));
        return true;
    }

    private static Friend_FriendInfo.request Without(long rid) =>
        new() { friendInfos = new() { [rid] = new() { rid = rid, delFlag = true } } };

    /// <summary>The friends of a role, as others see them.</summary>
    private IEnumerable<RoleAttr> FriendRoles(Player player) =>
        Of(player).Select(rid => Players.GetValueOrDefault(rid)?.CardFromAfar() ?? CardsOf(rid).FirstOrDefault()).OfType<RoleAttr>();

    internal IEnumerable<RoleAttr> CardsOf(long uid) => World.People.LookOf(uid) is { } look
        ? [new RoleAttr
        {
            rid = uid,
            uid = uid,
            name = look.Name,
            trans = look.Trans,
            level = look.Level,
            headId = look.Head,
            imageId = look.Image,
            roleType = (long)RoleType.ROLE,
        }.Welcoming()]
        : World.Market.MerchantOf(uid) is { } merchant
        ? [new()
        {
            rid = uid,
            uid = uid,
            name = merchant.Name,
            level = 30,
            headId = Characters.HeadOf(merchant.imageId),
            imageId = merchant.imageId,
            roleType = (long)RoleType.ROLE,
        }] : RolesOf(uid).Select(p => p.Card());

    internal Friend_FriendInfo.request FriendsOf(Player player) =>
        new() { friendInfos = FriendRoles(player).ToDictionary(role => role.rid) };

    /// <summary>When a role comes or goes. A new one begins with friends in whose lists it doesn't stand yet.</summary>
    internal void TellFriends(Player player)
    {
        var friends = Of(player).Select(Players.GetValueOrDefault).OfType<Player>().ToList();
        foreach (var friend in friends.Where(friend => !Of(friend).Contains(player.Role.rid)))
            Of(friend).Add(player.Role.rid);
        Player.Send(friends, new Friend_FriendInfo.request { friendInfos = new() { [player.Role.rid] = player.CardFromAfar() } });
    }

    /// <summary>Whoever writes with an account, friend or not, sees its name in his letters.</summary>
    internal void TellOfName(long uid)
    {
        foreach (var (other, post) in Posts)
        {
            if (post.Friends.Contains(uid) || post.Strangers.Contains(uid))
                TellFriendsOf(other);
        }
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> List(Player player, Friend_GetFriendList.request q)
    {
        yield return new Friend_GetFriendList.response
        {
            friendInfoList = FriendRoles(player).ToDictionary(role => role.rid, role => new RoleFriend
            {
                rid = role.rid,
                name = role.name,
                level = role.level,
                trans = role.trans,
                headId = role.headId,
                isOnLine = IsPresent(role.rid),
            }),
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> List(Player player, NewEmail_GetNewEmailFriendList.request q)
    {
        var me = UidOf(player);
        var post = PostOf(me);
        var friends = post.Friends.ToDictionary(uid => uid, uid => new MailFriend
        {
            uid = uid,
            name = NameOf(uid),
            diyName = NameOf(uid),
            headId = PostOf(uid).Head,
            isOnline = IsOnline(uid),
            unReadMsgNum = World.Letters.UnreadOf(me, uid),
        });
        friends[0] = new() { uid = 0, isSystem = true, unReadMsgNum = World.News.UnreadOf(post) };
        yield return new NewEmail_GetNewEmailFriendList.response { isOK = true, friendList = friends };
    }

    /// <summary>People of the sample world like company; players decide for themselves.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Ask(Player player, NewEmail_SendNewFrendRequest.request q) =>
        [new NewEmail_SendNewFrendRequest.response { isOK = Ask(player, q.targetRid), targetRid = q.targetRid }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Ask(Player player, Friend_ApplyFriend.request q) =>
        [new Friend_ApplyFriend.response { result = Ask(player, q.applyRid), applyRid = q.applyRid }];

    private bool Ask(Player player, long rid)
    {
        var (me, him) = (UidOf(player), UidOf(rid));
        var fault = him == 0 ? TextId.NotOnline
            : him == me ? TextId.CannotBeYourFriend
            : AreFriends() ? TextId.FriendsAlready : WhyNot(me, him);
        if (fault != 0)
            return Refuse(player, fault);

        if (IsScripted(him))
        {
            World.Townsfolk.After(3, () =>
            {
                // Who asked twice is greeted once.
                if (!AreFriends())
                    World.Townsfolk.Greet(him, player);
            });
            player.Send(Tell(TextId.RequestSent));
        }
        else if (RoleOf(rid) is { } other)
            World.News.Notify(other, Notice.Friend, player.Role);
        return true;

        bool AreFriends() => PostOf(me).Friends.Contains(him) && Of(player).Contains(RoleOf(rid)?.Role.rid ?? rid);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Unfriend(Player player, NewEmail_DelFriendByProtocal.request q)
    {
        yield return new NewEmail_DelFriendByProtocal.response
        {
            isOK = Part(UidOf(player), q.fuid) || Refuse(player, TextId.NotYourFriend),
            fuid = q.fuid,
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Unfriend(Player player, Friend_DeleteFriend.request q)
    {
        yield return new Friend_DeleteFriend.response
        {
            result = Part(player, q.deleteRid) || Refuse(player, TextId.NotYourFriend),
            deleteRid = q.deleteRid,
        };
    }

    /// <summary>Whoever is blocked is no friend any more, and neither his letters nor his words arrive.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Block(Player player, NewEmail_NewBlackListManage.request q)
    {
        const long block = 1;
        var (me, him) = (UidOf(player), UidOf(q.buid));
        var blocked = PostOf(me).Blocked;
        var isOK = (him != 0 && him != me || Refuse(player, TextId.ChooseRoleFirst))
            && (q.acion != block || blocked.Count < MostBlocked || blocked.Contains(him) || Refuse(player, TextId.BlacklistIsFull));
        if (isOK)
        {
            blocked.Remove(him);
            if (q.acion == block)
            {
                blocked.Add(him);
                Part(me, him);
                PostOf(me).Strangers.Remove(him);
            }

            yield return Tell(q.acion == block ? TextId.IsBlockedNow : TextId.IsBlockedNoMore, NameOf(him));

            foreach (var card in CardsOf(him))
                SendTo(me, new Role_SendBlackList.request
                {
                    blackone = new() { rid = card.rid, headId = q.acion == block ? card.headId : -1, name = card.name },
                });
        }

        yield return new NewEmail_NewBlackListManage.response { isOK = isOK, buid = q.buid, acion = q.acion };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Blocked(Player player, NewEmail_GetNewBlackList.request q)
    {
        yield return new NewEmail_GetNewBlackList.response
        {
            isOK = true,
            blackList = PostOf(UidOf(player)).Blocked.ToDictionary(uid => uid, uid => new NewEmail_GetNewBlackList.response.friendInfo
            {
                uid = uid,
                name = NameOf(uid),
                headId = CardsOf(uid).FirstOrDefault()?.headId ?? 1,
                isOnline = IsOnline(uid),
            }),
        };
    }

    /// <summary>Whether a player wants to hear nothing of a role.</summary>
    internal bool Blocks(Player player, long rid) => PostOf(UidOf(player)).Blocked.Contains(UidOf(rid));

    /// <summary>Those who haven't blocked a player, whichever of his roles speaks.</summary>
    internal IEnumerable<Player> Willing(Player speaker, IEnumerable<Player> listeners)
    {
        var uid = UidOf(speaker);
        HashSet<long> unwilling = [.. Posts.Where(post => post.Value.Blocked.Contains(uid)).Select(post => post.Key)];
        return unwilling.Count == 0 ? listeners : listeners.Where(listener => !unwilling.Contains(UidOf(listener)));
    }

    internal Role_SendBlackList.request BlockedBy(Player player) => new()
    {
        blackList = [.. PostOf(UidOf(player)).Blocked.SelectMany(CardsOf)
            .Select(card => new BlackListData { rid = card.rid, headId = card.headId, name = card.name })],
    };

    [Rule]
    internal IEnumerable<SprotoTypeBase> Card(Player player, NewEmail_GetNewFriendRoleInfo.request q)
    {
        var uid = UidOf(q.tarGetRid);
        if (uid == 0)
            return [new NewEmail_GetNewFriendRoleInfo.response { isOK = false }];
        var post = PostOf(uid);
        return [new NewEmail_GetNewFriendRoleInfo.response
        {
            isOK = true,
            headId = post.Head,
            name = NameOf(uid),
            isFristName = post.Name.Length > 0,
            tarGetRid = q.tarGetRid,
        }];
    }

    /// <summary>The first name is free.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Rename(Player player, NewEmail_ChangeNewFriendRoleInfo.request q)
    {
        var uid = UidOf(player);
        var (post, name, fee) = (PostOf(uid), q.name?.Trim() ?? "", Tables.GetConfig().changeChatNameFeed);
        var isNew = name != NameOf(uid);
        var isFree = !isNew || RolesOf(uid).Any(role => role.Role.name == name) || World.Names.IsFree(name, uid);
        var isHead = q.headId is >= 1 and <= HeadsToChoose || q.headId == post.Head;
        var isOK = Spelling.IsName(name) && isFree && isHead
            && (!isNew || post.Name.Length == 0 || fee == null
                || World.Bag.Pay(player, ((ECurrecyType)fee.currencyType, fee.currencyValue)));
        if (isOK)
        {
            (post.Name, post.Head) = (isNew ? name : post.Name, q.headId);
            TellOfName(uid);
        }
        else if (!Spelling.IsName(name) || !isHead)
            yield return Tell(TextId.LetterNameRules);
        else if (!isFree)
            yield return Tell(TextId.NameTaken);
        yield return new NewEmail_ChangeNewFriendRoleInfo.response { isOK = isOK, headId = post.Head, name = NameOf(uid) };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Roles(Player player, NewEmail_GetRoleInfoListByUid.request q)
    {
        yield return new NewEmail_GetRoleInfoListByUid.response
        {
            isOK = true,
            tuid = q.tuid,
            roleList = CardsOf(q.tuid).ToDictionary(role => role.rid, role => new NewEmail_GetRoleInfoListByUid.response.friendInfo
            {
                rid = role.rid,
                name = role.name,
                headId = role.headId,
                level = role.level,
                trans = role.trans,
                isOnline = IsPresent(role.rid),
            }),
        };
    }
}

public sealed partial class Player
{
    /// <summary>None until they are first asked for.</summary>
    [Kept] internal List<long>? Friends;
}
