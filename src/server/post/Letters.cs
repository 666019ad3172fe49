/*
 * Keeps one list of letters for each pair of accounts, answers the players' requests about them
 * and sends word to the other side. Requests arrive in the methods marked Rule, and friends and
 * strangers share the same lists through Write, Mark and Conversation. Write numbers, stores and
 * sends a letter and trims its talk, then Bound limits what one writer takes up over all talks.
 * Lists run from the oldest letter to the newest, which LastOf, Latest and Older rely on. What is
 * enclosed leaves the sender before the letter is written, and comes out through Take, HandOut or,
 * when its day has come, Pass.
 */
using System.Globalization;

namespace Server;

/// <summary>Letters between friends, which may bring things and pets along, and between strangers, which can't.</summary>
public sealed class Letters(World world) : Topic(world)
{
    /// <summary>
    /// Thirty days, for parcels here and for plain mails in News as well, so a change moves both.
    /// </summary>
    internal const long SecondsKept = 30 * Days.SecondsOfDay;
    internal const int MostSigns = 900;
    /// <summary>
    /// Recent is both the most letters in one answer and the number of letters on one line of a
    /// Record.
    /// </summary>
    private const int Recent = 60, LongestLetter = 2000;
    /// <summary>
    /// The first two limit one conversation with all its writers together; LettersInAnswer counts
    /// the signs that one answer carries.
    /// </summary>
    private const int MostLetters = 500, MostWritten = 100_000, LettersInAnswer = 15_000;

    /// <summary>
    /// The key is made by KeyOf, so both directions of a talk lie in one list. A list that runs
    /// empty is taken out together with its key.
    /// </summary>
    [Kept("Letters", ByEntry = true)] public readonly Dictionary<string, List<Letter>> All = [];
    /// <summary>
    /// The last number given, counted over all conversations. A higher number therefore means a
    /// later letter, and Bound sorts by it.
    /// </summary>
    [Kept("_lastLetter", IsLast = true)] internal long LastNumber;

    /// <summary>How much each account has written, of the letters that were there when it was counted, and since.</summary>
    private readonly Dictionary<long, long> _written = [];
    /// <summary>
    /// The dictionary that _written was counted from. It is compared by reference, so another one
    /// in its place makes Bound count anew.
    /// </summary>
    private object? _counted;

    /// <summary>
    /// From file name to whose view of the talk it shows and with whom. The order matters: (3, 7)
    /// and (7, 3) get names of their own, as either side may have forgotten other letters.
    /// </summary>
    private readonly Dictionary<string, (long One, long Other)> _records = [];
    private readonly Pause _pause = new(60);

    /// <summary>
    /// The smaller uid comes first, so 7 writing to 3 and 3 writing to 7 both give "3-7".
    /// </summary>
    private static string KeyOf(long one, long other) => $"{Math.Min(one, other)}-{Math.Max(one, other)}";

    /// <summary>
    /// Undoes KeyOf. The dash separates the two, so uids must not be negative.
    /// </summary>
    private static IEnumerable<long> WritersOf(string key) => key.Split('-').Select(uid => long.Parse(uid, CultureInfo.InvariantCulture));

    /// <summary>
    /// A letter without text counts as 0 signs.
    /// </summary>
    private static int SignsIn(Letter letter) => letter.Text.msg?.Length ?? 0;

    /// <summary>What it takes up.</summary>
    private static long Weight(Letter letter) => 50 + SignsIn(letter);

    /// <summary>
    /// For a pair without letters this is a new list that isn't in All: what is added to it is lost
    /// unless it is stored, as Write does.
    /// </summary>
    private List<Letter> Between(long one, long other) => All.GetValueOrDefault(KeyOf(one, other)) ?? [];

    /// <summary>What one of the two still has of their letters.</summary>
    private IEnumerable<Letter> Of(long reader, long other) => Between(reader, other).Where(letter => letter.GoneFor != reader);

    /// <summary>When they last wrote to each other.</summary>
    internal long LastOf(long reader, long other) => Of(reader, other).LastOrDefault()?.Text.date ?? 0;

    /// <summary>All that somebody has from those who can still write to him.</summary>
    internal IEnumerable<Letter> To(long reader) =>
        World.Friends.PostOf(reader) is var post ? post.Friends.Concat(post.Strangers).SelectMany(writer => Between(reader, writer))
            .Where(letter => letter.Text.senderRid != reader) : [];

    /// <summary>Those that still bring something, and to whom.</summary>
    internal IEnumerable<(long Reader, Letter Parcel)> Unopened =>
        from talk in All
        from letter in talk.Value
        where letter.HasThings
        select (WritersOf(talk.Key).First(uid => uid != letter.Text.senderRid), letter);

    /// <summary>
    /// Counts through the whole talk, not just the part that an answer carries; that is why
    /// Conversation marks the older ones.
    /// </summary>
    internal long UnreadOf(long reader, long writer) =>
        Of(reader, writer).Count(l => l.Text.senderRid == writer && !l.Text.readFlg);

    /// <summary>As many of the last letters as one answer can carry.</summary>
    private List<Letter> Latest(long reader, long other)
    {
        // Counted down inside the query below, which the list expression runs once and at once.
        var left = LettersInAnswer;
        // Goes from the newest back, then restores the order. Letters of 2,000 signs each: seven
        // leave 1,000 of the 15,000, the eighth would leave -1,000 and ends it, so seven are sent.
        // What is left must stay above 0, so a last letter that uses up exactly everything is
        // dropped too.
        return [.. Of(reader, other).TakeLast(Recent).Reverse().TakeWhile(l => (left -= l.Text.msg?.Length ?? 0) > 0).Reverse()];
    }

    /// <summary>Those before them stand in the record of the conversation.</summary>
    private IEnumerable<Letter> Older(long reader, long other) => Of(reader, other).SkipLast(Latest(reader, other).Count);

    /// <summary>The older ones wait for nobody any more.</summary>
    private Dictionary<long, NewEmailfMsgInfo> Conversation(long reader, long other)
    {
        // The reader isn't sent these, so he could never report them as read, and UnreadOf would
        // count them for good.
        foreach (var older in Older(reader, other).Where(l => l.Text.senderRid == other))
            older.Text.readFlg = true;
        // Throws if two letters bear the same number, so numbers must differ within a talk; Mend
        // sees to that after damage.
        return Latest(reader, other).ToDictionary(l => l.Text.msgUniqueIndex, l => l.Text);
    }

    /// <summary>Adds a letter to a conversation and brings it to the reader.</summary>
    internal Letter Write(long writer, long reader, string text, bool asStranger = false, Dictionary<long, ItemInfo>? items = null,
        Dictionary<long, PetInfo>? pets = null)
    {
        // The dictionaries are taken over, not copied: the caller must not use them for anything
        // else afterwards.
        var letter = new Letter { Items = items ?? [], Pets = pets ?? [] };
        // Read once from what is enclosed, so that the stored letter and the message to the reader
        // agree.
        var hasThing = letter.HasThings;
        letter.Text = new()
        {
            msg = text,
            msgUniqueIndex = ++LastNumber,
            date = Now,
            senderRid = writer,
            readFlg = false,
            hasThing = hasThing,
            thingIsEmpty = !hasThing,
            thingDate = hasThing ? Now + SecondsKept : 0,
        };
        // Between may have made a new list for a first letter, so it is stored here. For a talk
        // that exists this puts the same list back.
        var letters = All[KeyOf(writer, reader)] = Between(writer, reader);
        letters.Add(letter);
        // People of the town don't look back far.
        var written = World.Friends.IsScripted(writer) || World.Friends.IsScripted(reader) ? 2 * LettersInAnswer : MostWritten;
        // The oldest letter without things goes until both limits hold, so the 501st pushes out
        // one. Parcels and the new letter are spared; when nothing else is left, Find gives null
        // and the loop ends, even above the limits.
        while ((letters.Count > MostLetters || letters.Sum(SignsIn) > written)
            && letters.Find(l => !l.HasThings && l != letter) is { } oldest)
            letters.Remove(oldest);
        // Comes after the letter has been added, because Bound expects to find it in All.
        if (!World.Friends.IsScripted(writer))
            Bound(writer, letter);
        var (name, head) = (World.Friends.NameOf(writer), World.Friends.PostOf(writer).Head);
        // Strangers get another message than friends, without anything about parcels. The stored
        // letter is the same for both.
        World.Friends.SendTo(reader, asStranger
            ? new StrangerEmail_SendStrangerEmailMsgToRole.request
            {
                senderRid = writer,
                reciveRid = reader,
                msg = text,
                date = letter.Text.date,
                msgUniqueIndex = letter.Text.msgUniqueIndex,
                senderHeadId = head,
                senderName = name,
            }
            : new NewEmail_SendNewEmailMsgToClient.request
            {
                senderRid = writer,
                reciveRid = reader,
                msg = text,
                hasThing = hasThing,
                thingDate = letter.Text.thingDate,
                date = letter.Text.date,
                msgUniqueIndex = letter.Text.msgUniqueIndex,
                senderHeadId = head,
                senderName = name,
            });
        return letter;
    }

    /// <summary>Of somebody who fills talk after talk, only so much is kept. To look through them takes its time, so a quarter goes at
    /// once, the oldest first; but nothing that is enclosed.</summary>
    private void Bound(long writer, Letter last)
    {
        // _counted is null at first, so the first call counts everything once; later calls just
        // add the new letter.
        if (_counted != All)
        {
            _counted = All;
            _written.Clear();
            // The last letter is in All already and is counted below, so leaving it out here keeps
            // it from counting twice.
            foreach (var letter in All.Values.SelectMany(talk => talk).Where(letter => letter != last))
                Count(letter);
        }

        Count(last);
        var most = World.Limits.SignsInLetters;
        // The entry surely exists, as Count has just made or raised it for this writer.
        if (_written[writer] <= most)
            return;
        // The dash belongs to the comparison: with it writer 7 matches "3-7" and "7-12" but not
        // "3-17". The list is made before anything is removed, so the loop below can change the
        // talks.
        var own = All.Where(talk => talk.Key.StartsWith($"{writer}-", StringComparison.Ordinal)
                || talk.Key.EndsWith($"-{writer}", StringComparison.Ordinal))
            .SelectMany(talk => talk.Value, (talk, letter) => (talk.Key, Letter: letter))
            .Where(one => one.Letter.Text.senderRid == writer).OrderBy(one => one.Letter.Text.msgUniqueIndex).ToList();
        // Others may have gone since, in their own talks.
        var left = _written[writer] = own.Sum(one => Weight(one.Letter));
        // If the fresh sum is within the limit after all, nothing goes. Otherwise parcels and the
        // letter just written are passed over.
        foreach (var (key, letter) in left <= most ? [] : own.Where(one => !one.Letter.HasThings && one.Letter != last))
        {
            // Stopping at three quarters leaves space, so that the next letters don't bring on
            // this search again. With a limit of 1,000, letters go until 750 or less is left.
            if (_written[writer] <= most * 3L / 4)
                return;
            _written[writer] -= Weight(letter);
            // A talk runs empty with its last letter, so no later round asks for a key that was
            // removed.
            All[key].Remove(letter);
            if (All[key].Count == 0)
                All.Remove(key);
        }

        void Count(Letter letter) =>
            _written[letter.Text.senderRid] = _written.GetValueOrDefault(letter.Text.senderRid) + Weight(letter);
    }

    /// <summary>After something of a stored world couldn't be read: letters can be told from each other, and parcels opened.</summary>
    internal void Mend()
    {
        // Numbers met so far in all talks: the first letter with a number keeps it, and later ones
        // with the same get a new one.
        var numbers = new HashSet<long>();
        foreach (var (key, letter) in All.SelectMany(talk => talk.Value, (talk, letter) => (talk.Key, letter)))
        {
            var text = letter.Text;
            // The sender must be one of the two in the key, or Unopened and HandOut would take the
            // wrong one for the reader. The role in Sender decides; if it is unknown, a scripted
            // one of the two, or else the one with the smaller uid.
            if (!WritersOf(key).Contains(text.senderRid))
                text.senderRid = Players.TryGetValue(letter.Sender, out var sender) ? World.Friends.UidOf(sender)
                    : WritersOf(key).OrderByDescending(World.Friends.IsScripted).First();
            // Anything below 1 is no number that Write gives, as it counts up before use.
            if (text.msgUniqueIndex < 1 || !numbers.Add(text.msgUniqueIndex))
                text.msgUniqueIndex = ++LastNumber;
            if (!letter.HasThings)
                continue;
            (text.hasThing, text.thingIsEmpty) = (true, false);
            // Without a day the parcel would be due at once in Pass, as 0 lies before Now. It gets
            // thirty days from today.
            if (text.thingDate < 1)
                text.thingDate = Now + SecondsKept;
        }
    }

    /// <summary>Letters of those who aren't there any more.</summary>
    internal void Discard(HashSet<long> gone)
    {
        // One who is gone is enough for the whole talk to go, with what is enclosed. The keys are
        // listed first, so that All isn't changed while it is being searched; without anybody gone
        // they aren't even parsed.
        foreach (var key in gone.Count == 0 ? [] : All.Keys.Where(key => WritersOf(key).Any(gone.Contains)).ToList())
            All.Remove(key);
    }

    /// <summary>
    /// For anybody who isn't a friend the answer carries no talk, and nothing gets marked as read.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Read(Player player, NewEmail_GetNewEmailFriendInfo.request q)
    {
        var me = World.Friends.UidOf(player);
        var isOK = World.Friends.PostOf(me).Friends.Contains(q.fRid);
        yield return new NewEmail_GetNewEmailFriendInfo.response
        {
            isOK = isOK,
            FriendInfo = isOK ? new() { uid = q.fRid, diyName = World.Friends.NameOf(q.fRid), msgList = Conversation(me, q.fRid) } : null,
        };
    }

    /// <summary>
    /// Both limits must hold: a text of 1,500 characters passes the first but fails if Spelling
    /// finds that it takes 901.
    /// </summary>
    private static bool IsTooLong(string text) => text.Length > LongestLetter || Spelling.Room(text) > MostSigns;

    /// <summary>
    /// Checks everything, then takes the fee, then the things, and then writes. This order matters:
    /// a letter that is refused costs nothing and moves nothing.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Write(Player player, NewEmail_SendNewEmailMsg.request q)
    {
        var me = World.Friends.UidOf(player);
        // The lists may be missing from the request and then count as empty. A pet named twice
        // counts once, since it can be released just once.
        var (text, things, pets) = (q.msg ?? "", q.itemIndexList.OrEmpty().Values.ToList(), q.petIndexList.OrEmpty().Distinct().ToList());
        // The first fault found is the one told. A text without anything to see may go if
        // something is enclosed. For things and pets, one that may not be given stops the whole
        // letter.
        var fault = !World.Friends.PostOf(me).Friends.Contains(q.toRid) || !Spelling.IsSeen(text) && things.Count + pets.Count == 0
            ? TextId.LetterCameBack
            : IsTooLong(text) ? TextId.LineTooLong
            : !things.TrueForAll(thing => player.Belongings.MayGive(player.Items.GetValueOrDefault(thing.index), thing.num))
                || !pets.TrueForAll(index => player.Belongings.MayGive(player.Pets.GetValueOrDefault(index)))
                ? TextId.CannotBeSent
            : 0;
        // Paying is the last condition, so the fee is asked only for a letter without fault, and
        // only if it brings something.
        var mayGo = fault == 0 ? things.Count + pets.Count == 0 || PayForParcel(player) : Refuse(player, fault);
        if (!mayGo)
        {
            yield return new NewEmail_SendNewEmailMsgIsOk.request { isOK = false };
            yield break;
        }

        // Things and pets share one count: two things and a pet become 1, 2 and 3. Take asks for
        // them by these numbers.
        var (items, sent, number) = (new Dictionary<long, ItemInfo>(), new Dictionary<long, PetInfo>(), 0L);
        foreach (var thing in things)
        {
            // What is sent gets its number in the letter in place of the one it had with the
            // player.
            items[++number] = World.Bag.TakePart(player, player.Items[thing.index], thing.num);
            items[number].uniqueIndex = number;
        }

        foreach (var index in pets)
        {
            // The pet is looked up and released under its old number; only then does it get the
            // one in the letter.
            var pet = player.Pets[index];
            World.Pets.Release(player, pet);
            sent[++number] = pet;
            pet.uniqueIndex = number;
        }

        // Must come before the letter goes out, so that things linked in the text are in the
        // player's Shown by the time the reader has it.
        Links.Show(player, text);
        var letter = Write(me, q.toRid, text, items: items, pets: sent);
        // The role, whereas senderRid is the account. Pass gives a parcel back to this very role
        // if it still exists.
        letter.Sender = player.Role.rid;
        yield return new NewEmail_SendNewEmailMsgIsOk.request { isOK = true, NewEmailfMsgInfo = letter.Text };
        // Runs after the answer has been handed over, so the player's own letter comes before the
        // reply to it.
        if (World.Friends.IsScripted(q.toRid))
            World.Townsfolk.Reply(q.toRid, me, letter, asStranger: false);
    }

    /// <summary>
    /// One fee for the whole letter, however much it brings. Without a fee in the tables it goes
    /// for nothing.
    /// </summary>
    private bool PayForParcel(Player player) =>
        Tables.GetConfig().sendEmailThingFee is not { } fee || World.Bag.Pay(player, ((ECurrecyType)fee.currencyType, fee.currencyValue));

    /// <summary>
    /// The answer is the same whether or not Mark found an unread letter.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> SeenBy(Player player, NewEmail_SendNewEmailHasRead.request q)
    {
        Mark(World.Friends.UidOf(player), q.senderRid, q.msgUniqueIndex, asStranger: false);
        yield return new NewEmail_SendNewEmailHasRead.response { isOK = true, msgUniqueIndex = q.msgUniqueIndex };
    }

    internal void Mark(long reader, long writer, long number, bool asStranger)
    {
        // Looks for a letter by this writer that is still unread. A second report of the same
        // letter finds none, so the writer isn't told twice.
        if (Between(reader, writer).Find(l => l.Text.msgUniqueIndex == number && l.Text.senderRid == writer && !l.Text.readFlg)
            is not { } letter)
            return;
        letter.Text.readFlg = true;
        World.Friends.SendTo(writer,
            asStranger ? new StrangerEmail_SendStrangerEmailIsReaded.request { fUid = reader, msgUniqueIndex = number }
                : new NewEmail_SendNewEmailMsgIsReaded.request { fUid = reader, msgUniqueIndex = number });
    }

    /// <summary>
    /// Lists just letters from the other one that still hold something. What the player sent
    /// himself is left out.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Parcels(Player player, NewEmail_GetNewFrendThingsListByRid.request q) =>
    [
        new NewEmail_GetNewFrendThingsListByRid.response
        {
            isOK = true,
            fRid = q.fRid,
            msgInfoList = Between(World.Friends.UidOf(player), q.fRid)
                .Where(l => l.Text is { hasThing: true, thingIsEmpty: false } && l.Text.senderRid == q.fRid)
                .ToDictionary(l => l.Text.msgUniqueIndex, l => l.Text),
        },
    ];

    /// <summary>
    /// Shows what is in a letter and takes nothing out. Either of the two may look, the sender too.
    /// An unknown number gives isOK false and no lists.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Unpack(Player player, NewEmail_GetNewFrendThingsInfo.request q)
    {
        var letter = Between(World.Friends.UidOf(player), q.fRid).Find(l => l.Text.msgUniqueIndex == q.msgUniqueIndex);
        yield return new NewEmail_GetNewFrendThingsInfo.response
        {
            isOK = letter != null,
            fRid = q.fRid,
            itemInfoList = letter?.Items,
            petInfoList = letter?.Pets,
            thingDate = letter?.Text.thingDate ?? 0,
        };
    }

    /// <summary>One thing or pet of a friend's letter, or the gift of a piece of news.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Take(Player player, NewEmail_GetNewFrendThings.request q)
    {
        var me = World.Friends.UidOf(player);
        // An fRid of 0 means a piece of news, and msgUniqueIndex is then its number. Otherwise the
        // letter must come from the other one, so nobody takes things out of what he sent himself.
        var letter = q.fRid == 0 ? null
            : Between(me, q.fRid).Find(l => l.Text.msgUniqueIndex == q.msgUniqueIndex && l.Text.senderRid == q.fRid);
        var isOK = q.fRid == 0 ? World.News.TakeGift(player, q.msgUniqueIndex)
            : letter != null ? TakeFrom(player, letter, q.itemUniqueIndex, q.petUniqueIndex) : Refuse(player, TextId.NothingToFetch);
        // Told once, when the last thing has gone; before that the letter stays a parcel for both.
        if (isOK && letter is { HasThings: false })
            TellEmptied(me, letter);
        // Made after the taking, so hasThing tells what is left. For news there is no letter, and
        // hasThing is false.
        yield return new NewEmail_GetNewFrendThings.response
        {
            isOK = isOK,
            fRid = q.fRid,
            msgUniqueIndex = q.msgUniqueIndex,
            hasThing = letter?.Text.thingIsEmpty == false,
        };
    }

    /// <summary>Both have the letter before them, perhaps, and look at it again when it is seen.</summary>
    internal void TellEmptied(long reader, Letter letter)
    {
        // Each is given the uid of the other, since that is how either side names the talk.
        var (writer, number) = (letter.Text.senderRid, letter.Text.msgUniqueIndex);
        World.Friends.SendTo(writer, new NewEmail_SendNewEmailMsgIsReaded.request { fUid = reader, msgUniqueIndex = number });
        World.Friends.SendTo(reader, new NewEmail_SendNewEmailMsgIsReaded.request { fUid = writer, msgUniqueIndex = number });
    }

    /// <summary>Letters of those who part can't be opened any more, so what is in them comes at once.</summary>
    internal void HandOut(long one, long other)
    {
        // Works in both directions. The reader is whichever of the two didn't write, and the first
        // role of his account gets the things; if he has none, the letter stays as it is.
        foreach (var letter in Between(one, other).Where(letter => letter.HasThings))
        {
            if (World.Friends.RolesOf(letter.Text.senderRid == one ? other : one).FirstOrDefault() is { } reader)
                Empty(letter, reader, TextId.KeptSinceYouParted, letter.Text.senderRid);
        }
    }

    /// <summary>What nobody has taken out by the day that stands in the letter goes back to whoever sent it.</summary>
    internal override void Pass(double seconds)
    {
        // Searching all letters takes time, so it is done when the pause ends and not at each
        // call.
        if (!_pause.Ends(seconds))
            return;
        // A parcel is due from the very second in thingDate on.
        foreach (var (reader, letter) in Unopened.Where(unopened => unopened.Parcel.Text.thingDate <= Now))
        {
            // What a scripted writer sent just vanishes. Otherwise the sending role gets it, or
            // the first role of that account if that one is gone. With no role at all the parcel
            // stays, and the next round tries again.
            var writer = letter.Text.senderRid;
            if (World.Friends.IsScripted(writer))
                letter.Clear();
            else if ((Players.GetValueOrDefault(letter.Sender) ?? World.Friends.RolesOf(writer).FirstOrDefault()) is { } sender)
                Empty(letter, sender, TextId.KeptSinceNobodyTookIt, reader);
            // Without a day it went back; otherwise somebody took it out.
            if (letter.HasThings)
                continue;
            letter.Text.thingDate = 0;
            TellEmptied(reader, letter);
        }
    }

    private void Empty(Letter letter, Player to, TextId why, long other)
    {
        // The contents are copied into new lists and handed over before Clear, which therefore
        // can't take them away again.
        World.Gifts.Keep(to, [.. letter.Items.Values], [.. letter.Pets.Values], why, World.Friends.NameOf(other));
        to.Send(Tell(TextId.ParcelsAreInMailbox));
        letter.Clear();
    }

    private bool TakeFrom(Player player, Letter letter, long itemNumber, long petNumber)
    {
        // Numbers that aren't in the letter give null, also for what was taken before, so asking
        // twice brings nothing the second time.
        var (item, pet) = (letter.Items.GetValueOrDefault(itemNumber), letter.Pets.GetValueOrDefault(petNumber));
        if (item == null && pet == null)
            return Refuse(player, TextId.NothingToFetch);
        // If the request names both, the pet is received and the thing stays. A result other than
        // 0 says what lacks, and then the letter is left unchanged.
        if (World.Gifts.Receive(player, pet == null ? item : null, pet) is not 0 and var lack)
            return Refuse(player, lack);
        if (pet != null)
            letter.Pets.Remove(petNumber);
        else
            letter.Items.Remove(itemNumber);
        // Settle follows the removal, and Take reads thingIsEmpty only after that.
        letter.Settle();
        return true;
    }

    /// <summary>Where older letters can be read. Only who has asked knows the address.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Records(Player player, NewEmail_GetNewFriendChatRecordUrl.request q)
    {
        var me = World.Friends.UidOf(player);
        List<string> addresses = [];
        // Without an address of the server, a friendship or any older letters, the list stays
        // empty, though the answer is still OK.
        if (World.Address != null && World.Friends.PostOf(me).Friends.Contains(q.tuid) && Older(me, q.tuid).Any())
        {
            // The same reader asking about the same friend gets his earlier name again, so
            // _records grows by pairs and not by requests.
            var name = _records.FirstOrDefault(record => record.Value == (me, q.tuid)).Key ?? $"talk-{Guid.NewGuid():N}.txt";
            _records[name] = (me, q.tuid);
            addresses.Add(World.Address + name);
        }

        yield return new NewEmail_GetNewFriendChatRecordUrl.response { isOK = true, tuid = q.tuid, urlList = addresses };
    }

    /// <summary>The file behind such an address: a line for some letters at a time.</summary>
    public string? Record(string name) => !_records.TryGetValue(name, out var pair) ? null
        : string.Concat(Older(pair.One, pair.Other).Select(l => l.Text).Chunk(Recent)
            .Select(part => Convert.ToBase64String(System.Text.Encoding.UTF8.GetBytes(SprotoJson.Write(part))) + "\n"));

    [Rule]
    internal IEnumerable<SprotoTypeBase> Begin(Player player, StrangerEmail_CreateStangerChat.request q)
    {
        // Here toRid is a role and has to be turned into its account; in the requests to write it
        // is the uid already. A result of 0 means that there is nobody.
        var (me, him) = (World.Friends.UidOf(player), World.Friends.UidOf(q.toRid));
        // The player's own block is told as such, while an unknown reader and one who blocks the
        // player give the same text. The test for 0 comes before his post is asked for.
        var fault = him == me ? TextId.OwnGood : World.Friends.PostOf(me).Blocked.Contains(him) ? TextId.AnswerIsBlocked
            : him == 0 || World.Friends.PostOf(him).Blocked.Contains(me) ? TextId.LetterCameBack : 0;
        var isOK = fault == 0;
        // Enters the talk on the side of who begins it. The other one gets it with the first
        // letter, where Write calls Meet the other way round.
        if (isOK && !World.Friends.PostOf(me).Friends.Contains(him))
            World.Friends.Meet(me, him);
        if (!isOK)
            yield return Tell(fault);
        yield return new StrangerEmail_CreateStangerChat.response
        {
            isOK = isOK,
            strangerName = isOK ? World.Friends.NameOf(him) : "",
            strangerUid = him,
            isOnline = isOK && World.Friends.IsOnline(him),
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Strangers(Player player, StrangerEmail_GetStangerList.request q)
    {
        var me = World.Friends.UidOf(player);
        yield return new StrangerEmail_GetStangerList.response
        {
            isOK = true,
            friendList = World.Friends.PostOf(me).Strangers
                .ToDictionary(uid => uid, uid => new StrangerEmail_GetStangerList.response.friendInfo
                {
                    uid = uid,
                    name = World.Friends.NameOf(uid),
                    unReadMsgNum = UnreadOf(me, uid),
                    isOnline = World.Friends.IsOnline(uid),
                    rid = World.Friends.CardsOf(uid).FirstOrDefault()?.rid ?? 0,
                }),
        };
    }

    /// <summary>
    /// No check is needed for the talk to be the player's own: his uid is one half of the key.
    /// Without letters the list is empty.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Read(Player player, StrangerEmail_GetStangerMessageInfo.request q) =>
        [new StrangerEmail_GetStangerMessageInfo.response
        {
            isOK = true,
            suid = q.suid,
            msgList = Conversation(World.Friends.UidOf(player), q.suid),
        }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Write(Player player, StrangerEmail_SendStrangerEmailMsg.request q)
    {
        var (me, text) = (World.Friends.UidOf(player), q.msg ?? "");
        var isFriend = World.Friends.PostOf(me).Friends.Contains(q.toRid);
        var isTooLong = IsTooLong(text);
        // The reader must be a friend or an acquaintance, and must not have blocked the writer.
        // Unlike with friends' letters, the text must show something, as nothing can be enclosed.
        if (!isFriend && !World.Friends.PostOf(me).Strangers.Contains(q.toRid) || !Spelling.IsSeen(text) || isTooLong
            || World.Friends.PostOf(q.toRid).Blocked.Contains(me))
        {
            yield return Tell(isTooLong ? TextId.LineTooLong : TextId.LetterCameBack);
            yield return new StrangerEmail_SendStrangerEmailMsg.response { isOK = false };
            yield break;
        }

        // Who bargains with a friend writes into their usual conversation.
        if (!isFriend)
            World.Friends.Meet(q.toRid, me);
        Links.Show(player, text);
        // The flag changes the message to the reader, not the place of the letter: the talk goes
        // on in the same list if the two become friends.
        var letter = Write(me, q.toRid, text, asStranger: !isFriend);
        yield return new StrangerEmail_SendStrangerEmailMsg.response { isOK = true, NewEmailfMsgInfo = letter.Text };
        if (World.Friends.IsScripted(q.toRid))
            World.Townsfolk.Reply(q.toRid, me, letter, asStranger: !isFriend);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> SeenBy(Player player, StrangerEmail_SendStrangerEmailHasRead.request q)
    {
        Mark(World.Friends.UidOf(player), q.senderUid, q.msgUniqueIndex, asStranger: true);
        yield return new StrangerEmail_SendStrangerEmailHasRead.response { isOK = true, msgUniqueIndex = q.msgUniqueIndex };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Forget(Player player, StrangerEmail_DelStanger.request q)
    {
        var me = World.Friends.UidOf(player);
        // He may have become a friend while the player was being asked.
        var isOK = !World.Friends.PostOf(me).Friends.Contains(q.suid) || Refuse(player, TextId.FriendsAlready);
        if (isOK)
            Forget(me, q.suid);
        yield return new StrangerEmail_DelStanger.response { isOK = isOK, suid = q.suid };
    }

    /// <summary>The other one keeps his side of the talk.</summary>
    internal void Forget(long uid, long stranger)
    {
        // Also ends it when the two weren't acquainted, so the letters are hidden just once.
        if (!World.Friends.PostOf(uid).Strangers.Remove(stranger))
            return;
        var letters = Between(uid, stranger);
        // GoneFor holds one uid. If 3 forgets 7, the letters get GoneFor 3 and 7 still sees them;
        // when 7 forgets too, those are deleted and newer ones get GoneFor 7. A scripted partner
        // needs no side of his own, so there they go at once. Parcels stay, so that Pass can still
        // send them back.
        letters.RemoveAll(letter => !letter.HasThings && (letter.GoneFor == stranger || World.Friends.IsScripted(stranger)));
        letters.ForEach(letter => letter.GoneFor = uid);
        // Harmless too if there was no talk and Between gave a new list: removing a missing key
        // does nothing.
        if (letters.Count == 0)
            All.Remove(KeyOf(uid, stranger));
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Waiting(Player player, NewEmail_NewFriendRedTip.request q)
    {
        var me = World.Friends.UidOf(player);
        var post = World.Friends.PostOf(me);
        // One answer, by rank: friends, then strangers, then news. Find gives 0 when nobody
        // matches, which the test for more than 0 turns away.
        if (post.Friends.Find(uid => UnreadOf(me, uid) > 0) is > 0 and var friend)
            yield return new NewEmail_NewFriendRedTip.response { uid = friend, headId = World.Friends.PostOf(friend).Head };
        else if (post.Strangers.Find(uid => UnreadOf(me, uid) > 0) is > 0 and var stranger)
            yield return new NewEmail_NewFriendRedTip.response { isStranger = true, headId = World.Friends.PostOf(stranger).Head };
        else if (World.News.UnreadOf(post) > 0)
            yield return new NewEmail_NewFriendRedTip.response { uid = 0 };
        else
            yield return new NewEmail_NewFriendRedTip.response();
    }
}
