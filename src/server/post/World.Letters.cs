/*
 * Stores the letters exchanged by two accounts and answers the client's requests to write, read,
 * unpack and forget them. The request handlers turn the player into his account with UidOf, check
 * the lists of friends or strangers in its Post, and hand over to the internal Write, which
 * numbers the letter, stores it in the list from Between and sends it to the reader. Friends and
 * strangers use the same list for a pair; asStranger only selects the messages that go out. Things
 * leave the player before the letter is written, and come out again through TakeFrom.
 */
namespace Server;

// Letters between friends, which may bring things and pets along, and between strangers, which can't.
public sealed partial class World
{
    /// <summary>
    /// Added to the time of writing to give a parcel its thingDate.
    /// </summary>
    internal const long SecondsKept = 30 * SecondsOfDay;
    /// <summary>
    /// Conversation shows the last Recent letters and Record those before them, so both must use
    /// the same number. MostLetters is no strict limit, as letters that still hold something are
    /// not dropped for it.
    /// </summary>
    internal const int Recent = 60, LongestLetter = 2000, MostLetters = 500;

    /// <summary>
    /// By the key that Between makes. Write appends, so each list runs from the oldest letter to
    /// the newest, and TakeLast, SkipLast and the search for the oldest rely on that.
    /// </summary>
    [Kept] public readonly Dictionary<string, List<Letter>> Letters = [];
    /// <summary>
    /// One count for all conversations, raised before use, so that a number names one letter only.
    /// </summary>
    [Kept] private long _lastLetter;

    /// <summary>
    /// From the name of a file to the two accounts whose letters it shows. Record reads the letters
    /// when the file is fetched, not when the address is handed out.
    /// </summary>
    internal readonly Dictionary<string, (long One, long Other)> _records = [];

    /// <summary>Where this server answers to HTTP, with a slash at the end.</summary>
    public string? Address;

    /// <summary>
    /// Returns the stored list itself, so callers add to it or clear it directly. A pair without
    /// letters gets an empty list that is stored at once, even if somebody only wanted to read.
    /// </summary>
    internal List<Letter> Between(long one, long other)
    {
        // The smaller number stands first, so both sides find the same list: 7 and 3 give "3-7",
        // as do 3 and 7.
        var key = $"{Math.Min(one, other)}-{Math.Max(one, other)}";
        return Letters.TryGetValue(key, out var letters) ? letters : Letters[key] = [];
    }

    /// <summary>
    /// The list holds the letters of both, hence the test for the writer: what the reader wrote
    /// himself doesn't count.
    /// </summary>
    internal long UnreadOf(long reader, long writer) => Between(reader, writer).Count(l => l.Text.senderRid == writer && !l.Text.readFlg);

    /// <summary>
    /// Marks nothing as read; that takes a request of its own, which ends in Mark. ToDictionary
    /// throws on a double key, so numbers must stay unique within a conversation.
    /// </summary>
    internal Dictionary<long, NewEmailfMsgInfo> Conversation(long one, long other) => Between(one, other).TakeLast(Recent).ToDictionary(l => l.Text.msgUniqueIndex, l => l.Text);

    /// <summary>Adds a letter to a conversation and brings it to the reader.</summary>
    internal Letter Write(long writer, long reader, string text, bool asStranger = false, Dictionary<long, ItemInfo>? items = null, Dictionary<long, PetInfo>? pets = null)
    {
        var letter = new Letter { Items = items ?? [], Pets = pets ?? [] };
        var hasThing = letter.Items.Count + letter.Pets.Count > 0;
        // hasThing stays true for good once something came along, while thingIsEmpty turns true
        // when the last thing is taken. A letter that never held anything starts with thingIsEmpty
        // true and thingDate 0.
        letter.Text = new() { msg = text, msgUniqueIndex = ++_lastLetter, date = Now(), senderRid = writer, readFlg = false, hasThing = hasThing, thingIsEmpty = !hasThing, thingDate = hasThing ? Now() + SecondsKept : 0 };
        var letters = Between(writer, reader);
        letters.Add(letter);
        // The 501st letter pushes out the oldest that holds nothing, and an emptied parcel counts
        // as such. If all of them still hold something, none goes and the list grows, so that
        // nobody loses things by it.
        if (letters.Count > MostLetters && letters.Find(l => l.Items.Count + l.Pets.Count == 0) is { } oldest)
            letters.Remove(oldest);
        var (name, head) = (NameOf(writer), PostOf(writer).Head);
        SendTo(reader, asStranger
            ? new StrangerEmail_SendStrangerEmailMsgToRole.request { senderRid = writer, reciveRid = reader, msg = text, date = letter.Text.date, msgUniqueIndex = letter.Text.msgUniqueIndex, senderHeadId = 0, senderName = name }
            : new NewEmail_SendNewEmailMsgToClient.request { senderRid = writer, reciveRid = reader, msg = text, hasThing = hasThing, thingDate = letter.Text.thingDate, date = letter.Text.date, msgUniqueIndex = letter.Text.msgUniqueIndex, senderHeadId = head, senderName = name });
        return letter;
    }

    internal static IEnumerable<SprotoTypeBase> Read(Player player, NewEmail_GetNewEmailFriendInfo.request q)
    {
        var (world, me) = (player.World, player.World.UidOf(player));
        // In these requests and in the letters, fRid, toRid and senderRid hold the numbers of
        // accounts, not of roles.
        var isOK = world.PostOf(me).Friends.Contains(q.fRid);
        yield return new NewEmail_GetNewEmailFriendInfo.response { isOK = isOK, FriendInfo = isOK ? new() { uid = q.fRid, diyName = world.NameOf(q.fRid), msgList = world.Conversation(me, q.fRid) } : null };
    }

    internal static IEnumerable<SprotoTypeBase> Write(Player player, NewEmail_SendNewEmailMsg.request q)
    {
        var (world, me) = (player.World, player.World.UidOf(player));
        // A pet that is named twice counts once, or the loop below would come to it again after it
        // has been released.
        var (text, things, pets) = (q.msg ?? "", q.itemIndexList.OrEmpty().Values.ToList(), q.petIndexList.OrEmpty().Distinct().ToList());
        // An empty text will do if something comes along. An unknown index yields null, which
        // fails the pattern, and so does what is bound, locked, not in the bag or not at rest.
        // PayForParcel must stay last: it takes the fee while the condition is being tested, and
        // && reaches it only when everything else is in order.
        var isOK = world.PostOf(me).Friends.Contains(q.toRid) && text.Length <= LongestLetter && text.Length + things.Count + pets.Count > 0
            && things.TrueForAll(thing => player.Items.GetValueOrDefault(thing.index) is { bind: 0, itemLock: false, itemStorge: (long)ItemStorge.BAG } item && thing.num >= 1 && thing.num <= item.overlay)
            && pets.TrueForAll(index => player.Pets.GetValueOrDefault(index) is { bind: 0, petLock: 0, status: (long)PetStatus.REST })
            && (things.Count + pets.Count == 0 || world.PayForParcel(player));
        if (!isOK)
        {
            yield return new NewEmail_SendNewEmailMsgIsOk.request { isOK = false };
            yield break;
        }

        // The number runs on from the items to the pets: two piles and a pet become 1, 2 and 3.
        // TakeFrom looks a number up among both kinds, and the reader asks by these numbers, not
        // by those of the sender's bag.
        var (items, sent, number) = (new Dictionary<long, ItemInfo>(), new Dictionary<long, PetInfo>(), 0L);
        foreach (var thing in things)
        {
            var pile = player.Items[thing.index];
            items[++number] = Part(pile, thing.num);
            items[number].uniqueIndex = number;
            world.Take(player, pile, thing.num);
        }

        foreach (var index in pets)
        {
            var pet = player.Pets[index];
            // Released while it still bears the number that the player knew it by; only then does
            // it get the one in the letter. The same object moves over.
            Release(player, pet);
            sent[++number] = pet;
            pet.uniqueIndex = number;
        }

        var letter = world.Write(me, q.toRid, text, items: items, pets: sent);
        yield return new NewEmail_SendNewEmailMsgIsOk.request { isOK = true, NewEmailfMsgInfo = letter.Text };
        // As this is an iterator, what follows the yield runs only when the caller asks for more
        // after the answer.
        if (IsScripted(q.toRid))
            world.Reply(q.toRid, me, letter, asStranger: false);
    }

    /// <summary>
    /// Without tables or without a fee in them, sending is free and counts as paid. The fee is one
    /// for the whole letter, however much it holds.
    /// </summary>
    internal bool PayForParcel(Player player) => Tables?.GetConfig().sendEmailThingFee is not { } fee || Pay(player, ((ECurrecyType)fee.currencyType, fee.currencyValue));

    internal static IEnumerable<SprotoTypeBase> SeenBy(Player player, NewEmail_SendNewEmailHasRead.request q)
    {
        // The answer is positive even if Mark finds nothing to do.
        player.World.Mark(player.World.UidOf(player), q.senderRid, q.msgUniqueIndex, asStranger: false);
        yield return new NewEmail_SendNewEmailHasRead.response { isOK = true, msgUniqueIndex = q.msgUniqueIndex };
    }

    internal void Mark(long reader, long writer, long number, bool asStranger)
    {
        // A letter that is already read is not found again, so its writer is told only once. One's
        // own letters can't be marked, as the sender must be the writer given.
        if (Between(reader, writer).Find(l => l.Text.msgUniqueIndex == number && l.Text.senderRid == writer && !l.Text.readFlg) is not { } letter)
            return;
        letter.Text.readFlg = true;
        SendTo(writer, asStranger ? new StrangerEmail_SendStrangerEmailIsReaded.request { fUid = reader, msgUniqueIndex = number } : new NewEmail_SendNewEmailMsgIsReaded.request { fUid = reader, msgUniqueIndex = number });
    }

    internal static IEnumerable<SprotoTypeBase> Parcels(Player player, NewEmail_GetNewFrendThingsListByRid.request q) =>
    [
        new NewEmail_GetNewFrendThingsListByRid.response
        {
            // Leaves out the parcels that the player sent himself and those that have been
            // emptied.
            isOK = true,
            fRid = q.fRid,
            msgInfoList = player.World.Between(player.World.UidOf(player), q.fRid).Where(l => l.Text is { hasThing: true, thingIsEmpty: false } && l.Text.senderRid == q.fRid).ToDictionary(l => l.Text.msgUniqueIndex, l => l.Text),
        },
    ];

    internal static IEnumerable<SprotoTypeBase> Unpack(Player player, NewEmail_GetNewFrendThingsInfo.request q)
    {
        // Without such a letter, both lists are null and the date is 0.
        var letter = player.World.Between(player.World.UidOf(player), q.fRid).Find(l => l.Text.msgUniqueIndex == q.msgUniqueIndex);
        yield return new NewEmail_GetNewFrendThingsInfo.response { isOK = letter != null, fRid = q.fRid, itemInfoList = letter?.Items, petInfoList = letter?.Pets, thingDate = letter?.Text.thingDate ?? 0 };
    }

    /// <summary>One thing or pet of a friend's letter, or the gift of a piece of news.</summary>
    internal static IEnumerable<SprotoTypeBase> Take(Player player, NewEmail_GetNewFrendThings.request q)
    {
        var (world, me) = (player.World, player.World.UidOf(player));
        // An fRid of 0 means a piece of news, which has no letter here. Otherwise the letter must
        // come from the other account, or a sender could take back what he has sent.
        var letter = q.fRid == 0 ? null : world.Between(me, q.fRid).Find(l => l.Text.msgUniqueIndex == q.msgUniqueIndex && l.Text.senderRid == q.fRid);
        var isOK = q.fRid == 0 ? world.TakeGift(player, q.msgUniqueIndex) : letter != null && world.TakeFrom(player, letter, q.itemUniqueIndex, q.petUniqueIndex);
        // Reads the state after the taking: false once the last thing is out, and also when there
        // is no letter, since null is not equal to false.
        yield return new NewEmail_GetNewFrendThings.response { isOK = isOK, fRid = q.fRid, msgUniqueIndex = q.msgUniqueIndex, hasThing = letter?.Text.thingIsEmpty == false };
    }

    internal bool TakeFrom(Player player, Letter letter, long itemNumber, long petNumber)
    {
        // If both numbers find something, the pet is taken and the item stays for another request.
        var (item, pet) = (letter.Items.GetValueOrDefault(itemNumber), letter.Pets.GetValueOrDefault(petNumber));
        if (item == null && pet == null)
            return false;
        // Receives first and removes afterwards, so that a full bag leaves the letter as it was.
        if (!Receive(player, pet == null ? item : null, pet))
        {
            player.Send(Tell(BagIsFull));
            return false;
        }

        if (pet != null)
            letter.Pets.Remove(petNumber);
        else
            letter.Items.Remove(itemNumber);
        letter.Text.thingIsEmpty = letter.Items.Count + letter.Pets.Count == 0;
        return true;
    }

    /// <summary>Where older letters can be read. Only who has asked knows the address.</summary>
    internal static IEnumerable<SprotoTypeBase> Records(Player player, NewEmail_GetNewFriendChatRecordUrl.request q)
    {
        var (world, me) = (player.World, player.World.UidOf(player));
        List<string> addresses = [];
        // With 60 letters or fewer the conversation shows them all and the list of addresses stays
        // empty; with 61 the file holds one.
        if (world.Address != null && world.PostOf(me).Friends.Contains(q.tuid) && world.Between(me, q.tuid).Count > Recent)
        {
            var name = $"talk-{Guid.NewGuid():N}.txt";
            world._records[name] = (me, q.tuid);
            addresses.Add(world.Address + name);
        }

        yield return new NewEmail_GetNewFriendChatRecordUrl.response { isOK = true, tuid = q.tuid, urlList = addresses };
    }

    /// <summary>The file behind such an address: a line for some letters at a time.</summary>
    public string? Record(string name) => !_records.TryGetValue(name, out var pair) ? null
        : string.Concat(Between(pair.One, pair.Other).SkipLast(Recent).Select(l => l.Text).Chunk(Recent).Select(part => Convert.ToBase64String(System.Text.Encoding.UTF8.GetBytes(SprotoJson.Write(part))) + "\n"));

    internal static IEnumerable<SprotoTypeBase> Begin(Player player, StrangerEmail_CreateStangerChat.request q)
    {
        // Here toRid is a role, unlike in the letters themselves, and UidOf turns it into the
        // account; 0 means that there is none.
        var (world, me, him) = (player.World, player.World.UidOf(player), player.World.UidOf(q.toRid));
        var isOK = him != 0 && him != me && !world.PostOf(him).Blocked.Contains(me);
        // Only the asker's list changes now. The other gets the asker on his with the first
        // letter.
        if (isOK && !world.PostOf(me).Strangers.Contains(him))
            world.PostOf(me).Strangers.Add(him);
        yield return new StrangerEmail_CreateStangerChat.response { isOK = isOK, strangerName = isOK ? world.NameOf(him) : "", strangerUid = him, isOnline = isOK && world.IsOnline(him) };
    }

    internal static IEnumerable<SprotoTypeBase> Strangers(Player player, StrangerEmail_GetStangerList.request q)
    {
        var (world, me) = (player.World, player.World.UidOf(player));
        // An account may stand in Strangers only once, or ToDictionary throws. An account without
        // roles is shown with rid 0.
        yield return new StrangerEmail_GetStangerList.response
        {
            isOK = true,
            friendList = world.PostOf(me).Strangers.ToDictionary(uid => uid, uid => new StrangerEmail_GetStangerList.response.friendInfo
            {
                uid = uid,
                name = world.NameOf(uid),
                unReadMsgNum = world.UnreadOf(me, uid),
                isOnline = world.IsOnline(uid),
                rid = world.CardsOf(uid).FirstOrDefault()?.rid ?? 0,
            }),
        };
    }

    internal static IEnumerable<SprotoTypeBase> Read(Player player, StrangerEmail_GetStangerMessageInfo.request q) =>
        [new StrangerEmail_GetStangerMessageInfo.response { isOK = true, suid = q.suid, msgList = player.World.Conversation(player.World.UidOf(player), q.suid) }];

    internal static IEnumerable<SprotoTypeBase> Write(Player player, StrangerEmail_SendStrangerEmailMsg.request q)
    {
        var (world, me, text) = (player.World, player.World.UidOf(player), q.msg ?? "");
        // Strangers can send nothing but text, so here it must have between 1 and 2000 characters.
        if (!world.PostOf(me).Strangers.Contains(q.toRid) || text.Length is 0 or > LongestLetter || world.PostOf(q.toRid).Blocked.Contains(me))
        {
            yield return new StrangerEmail_SendStrangerEmailMsg.response { isOK = false };
            yield break;
        }

        // Without this the reader could not answer, as writing requires the other to be on one's
        // own list.
        if (!world.PostOf(q.toRid).Strangers.Contains(me))
            world.PostOf(q.toRid).Strangers.Add(me);
        var letter = world.Write(me, q.toRid, text, asStranger: true);
        yield return new StrangerEmail_SendStrangerEmailMsg.response { isOK = true, NewEmailfMsgInfo = letter.Text };
        if (IsScripted(q.toRid))
            world.Reply(q.toRid, me, letter, asStranger: true);
    }

    internal static IEnumerable<SprotoTypeBase> SeenBy(Player player, StrangerEmail_SendStrangerEmailHasRead.request q)
    {
        player.World.Mark(player.World.UidOf(player), q.senderUid, q.msgUniqueIndex, asStranger: true);
        yield return new StrangerEmail_SendStrangerEmailHasRead.response { isOK = true, msgUniqueIndex = q.msgUniqueIndex };
    }

    internal static IEnumerable<SprotoTypeBase> Forget(Player player, StrangerEmail_DelStanger.request q)
    {
        var (world, me) = (player.World, player.World.UidOf(player));
        // Clears only if the account was on the list, or a request could empty the letters with
        // any other account. Both sides share the list, so it is empty for the other as well.
        if (world.PostOf(me).Strangers.Remove(q.suid))
            world.Between(me, q.suid).Clear();
        yield return new StrangerEmail_DelStanger.response { isOK = true, suid = q.suid };
    }

    internal static IEnumerable<SprotoTypeBase> Waiting(Player player, NewEmail_NewFriendRedTip.request q)
    {
        var (world, me) = (player.World, player.World.UidOf(player));
        var post = world.PostOf(me);
        // Names one sender at a time: friends come before strangers, and strangers before news.
        // Find gives 0 when no friend has written, which the pattern rules out.
        if (post.Friends.Find(uid => world.UnreadOf(me, uid) > 0) is > 0 and var friend)
            yield return new NewEmail_NewFriendRedTip.response { uid = friend, headId = world.PostOf(friend).Head };
        else if (post.Strangers.Exists(uid => world.UnreadOf(me, uid) > 0))
            yield return new NewEmail_NewFriendRedTip.response { isStranger = true };
        else if (post.News.Exists(n => n.msgUniqueIndex > post.NewsRead))
            yield return new NewEmail_NewFriendRedTip.response { uid = 0 };
        else
            yield return new NewEmail_NewFriendRedTip.response();
    }
}
