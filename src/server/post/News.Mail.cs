namespace Server;

// Letters from the game to one role.
internal sealed partial class News
{
    private const int MailsPerPage = 7;

    private const long YearsKept = 10;

    /// <summary>Letters that are only to be read. The oldest go.</summary>
    private const int MostPlain = 500;

    /// <summary>What somebody is in his family: once he is something else, the earlier news is none.</summary>
    private static readonly long[] _posts = [(long)TextId.YouLeadFamily, (long)TextId.YouAreFamilyElder, (long)TextId.YouHaveNoFamilyPost];

    /// <summary>Sends a role a letter with whatever it brings.</summary>
    internal void Mail(Player player, TextId title, TextId text, params EmailAttach[] gifts) =>
        Mail(player, title, text, [.. gifts], []);

    /// <summary>What belongs to a role, and most often found no room. Answers the number of the letter.</summary>
    internal long Keep(Player player, List<EmailAttach> gifts, TextId title = TextId.KeptForYou, TextId why = TextId.KeptForYouWhy,
        params string[] values) => Mail(player, title, why, gifts, values);

    /// <summary>What nobody has fetched in time. One day's end brings a single letter, whatever it is from.</summary>
    internal void Forward(Player player, List<EmailAttach> gifts)
    {
        if (player.Mails.FirstOrDefault() is not { emailReadFlag: false, systemMsgInfo.emailSystemLanguage: (long)TextId.NotFetched } last
            || last.emailTime != Now)
        {
            Keep(player, gifts, TextId.NotFetched, TextId.NotFetchedWhy);
            return;
        }

        var all = last.emailAttach ??= [];
        foreach (var gift in gifts)
        {
            gift.attachFlag = false;
            if (gift.petId < 1 && all.Find(other => !other.attachFlag && other.petId < 1
                && (other.itemId, other.currencyType) == (gift.itemId, gift.currencyType)) is { } pile)
                (pile.itemNum, pile.currencyNum) = (pile.itemNum + gift.itemNum, pile.currencyNum + gift.currencyNum);
            else
                all.Add(gift);
        }

        player.Send(new Email_EmailInfo.request { emailInfo = new() { [last.emailIndex] = last } });
    }

    /// <summary>Whoever isn't there to hear it finds a letter. People of the town need none.</summary>
    internal void Report(Player? player, TextId text, params string[] values)
    {
        if (player != null && IsThere(player))
            player.Send(Tell(text, values));
        else if (player != null)
            Mail(player, TextId.WhileYouWereAway, text, [], values);
    }

    /// <summary>The same of things: two equal sales are two.</summary>
    internal void Report(Player player, TextId text, (string Name, long Number) what)
    {
        var news = LateNews.Of(text, what);
        if (IsThere(player))
            player.Tell(news);
        else
            Mail(player, TextId.WhileYouWereAway, text, [], [.. news.Tip!.paraList!]);
    }

    /// <summary>What is only to be read goes a month after its reader has come back, however long he was away.</summary>
    internal void Return(Player player)
    {
        foreach (var mail in player.Mails.Where(IsPlain))
            mail.emailExpire = Math.Min(mail.emailExpire, Now + Letters.SecondsKept);
    }

    private static bool IsThere(Player player) => player is { Online: true, Role.isAfk: false };

    private static bool IsPlain(EmailInfo mail) => mail.emailAttach is not { Count: > 0 };

    /// <summary>Gifts don't run out. Of what happens again and again to somebody who is away, the last month is told.</summary>
    private long Mail(Player player, TextId title, TextId text, List<EmailAttach> gifts, string[] values)
    {
        gifts.ForEach(gift => gift.attachFlag = false);
        player.Mails.RemoveAll(mail => mail.emailExpire <= Now
            || IsPlain(mail) && mail.systemMsgInfo.languageId == (long)text && mail.emailTime + Letters.SecondsKept <= Now
            || !mail.emailReadFlag && _posts.Contains((long)text) && _posts.Contains(mail.systemMsgInfo.languageId));
        if (gifts.Count == 0 && player.Mails.Count(IsPlain) >= MostPlain)
            player.Mails.Remove(player.Mails.Last(IsPlain));
        player.Mails.Insert(0, new()
        {
            emailIndex = ++player.LastMail,
            emailTime = Now,
            emailExpire = Now + (gifts.Count > 0 || !IsThere(player) ? YearsKept * 365 * Days.SecondsOfDay : Letters.SecondsKept),
            systemMsgInfo = new()
            {
                emailSystemLanguage = (long)title,
                languageId = (long)text,
                args = [.. values],
                emailSystemSenderLanguage = (long)TextId.TownOffice,
            },
            emailReadFlag = false,
            emailAttach = gifts,
        });
        player.Send(new Email_EmailInfo.request { emailInfo = new() { [player.LastMail] = player.Mails[0] } });
        return player.LastMail;
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Mails(Player player, Email_NewEmailInfo.request q)
    {
        const long all = -1, everything = -9999;
        var mails = player.Mails;
        // Whoever clears his box keeps what he has not taken yet.
        mails.RemoveAll(mail => mail.emailExpire <= Now || q.isDelete != 0 && mail.emailIndex == q.isDelete
            || q.isDelete == everything && !mail.emailAttach.OrEmpty().Exists(gift => !gift.attachFlag));
        foreach (var gone in player.Enclosed.Keys.Where(letter => !mails.Exists(mail => mail.emailIndex == letter)).ToList())
            player.Enclosed.Remove(gone);
        Unpack(player, mails.Where(mail => q.extra == all || q.extra != 0 && mail.emailIndex == q.extra));

        var pages = Math.Max(1, (mails.Count + MailsPerPage - 1) / MailsPerPage);
        var page = Math.Clamp(q.page, 1, pages);
        yield return new Email_NewEmailInfo.response
        {
            isOK = true,
            page = page,
            allPage = pages,
            allNum = mails.Count,
            emailInfo = [.. mails.Skip((int)(page - 1) * MailsPerPage).Take(MailsPerPage)],
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeGifts(Player player, Email_FetchAttach.request q)
    {
        if (player.Mails.Find(mail => mail.emailIndex == q.emailIndex && mail.emailExpire > Now) is not { } opened)
            return [Tell(TextId.NothingToFetch)];
        Unpack(player, [opened]);
        player.Send(new Email_EmailInfo.request { emailInfo = new() { [opened.emailIndex] = opened } });
        return [];
    }

    /// <summary>What finds no room stays in its letter, and the player hears once what lacks.</summary>
    private void Unpack(Player player, IEnumerable<EmailInfo> chosen)
    {
        var (opened, lacks) = (chosen.ToList(), new HashSet<TextId>());
        foreach (var mail in opened)
        {
            foreach (var (at, gift) in mail.emailAttach.OrEmpty().Index().Where(gift => !gift.Item.attachFlag))
            {
                var lack = Take(player, player.Enclosed.GetValueOrDefault(mail.emailIndex) ?? new(), at, gift);
                if (lack == 0)
                    gift.attachFlag = mail.emailReadFlag = true;
                else if (lacks.Add(lack) && lack != TextId.BagIsFull)
                    player.Send(Tell(lack));
            }
        }

        if (lacks.Contains(TextId.BagIsFull))
            player.Send(Tell(TextId.RestStaysInLetter, $"{PlacesFor(player, opened) - Math.Max(0, player.Belongings.FreePlaces)}"));
    }

    /// <summary>How much of the bag it takes to hold what is still in letters.</summary>
    private static long PlacesFor(Player player, List<EmailInfo> letters)
    {
        var waiting = letters.SelectMany(letter => letter.emailAttach.OrEmpty().Index()
            .Where(gift => gift.Item is { attachFlag: false, itemId: > 0 })
            .Select(gift => (Gift: gift.Item,
                IsLikeNoOther: player.Enclosed.GetValueOrDefault(letter.emailIndex)?.Items.ContainsKey(gift.Index) == true)))
            .ToLookup(gift => gift.IsLikeNoOther, gift => gift.Gift);
        // The same from several letters comes to lie on one pile.
        return waiting[true].Count() + waiting[false].GroupBy(gift => gift.itemId, gift => Math.Max(1, gift.itemNum))
            .Sum(kind => player.Belongings.PlacesFor(kind.Key, kind.Sum()));
    }

    /// <summary>Answers the place that lacks room, or 0.</summary>
    private TextId Take(Player player, Depot enclosed, long at, EmailAttach gift)
    {
        var (item, pet) = (enclosed.Items.GetValueOrDefault(at), enclosed.Pets.GetValueOrDefault(at));
        if (item == null && pet == null)
        {
            var (things, money) = (Math.Max(1, gift.itemNum), gift.currencyNum);
            var given = new Gift(gift.itemId, things, gift.currencyType, money, gift.petId, IsBound: gift.bind);
            var lack = Gifts.LackOf(player, [given]);
            if (lack == 0)
                World.Gifts.Give(player, given);
            else if (gift.petId < 1 && player.Belongings.RoomFor(gift.itemId) is > 0 and var room)
            {
                World.Bag.Give(player, gift.itemId, room);
                gift.itemNum -= room;
            }

            return lack;
        }

        var none = World.Gifts.Receive(player, item, pet);
        if (none == 0)
            _ = enclosed.Items.Remove(at) || enclosed.Pets.Remove(at);
        return none;
    }

    /// <summary>Nothing comes out of this place of a letter any more.</summary>
    internal static void Empty(Player player, long letter, long at)
    {
        if (player.Mails.Find(mail => mail.emailIndex == letter)?.emailAttach?.ElementAtOrDefault((int)at) is { } gift)
            gift.attachFlag = true;
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Read(Player player, Email_ReadEmail.request q)
    {
        if (player.Mails.Find(mail => mail.emailIndex == q.emailIndex) is { } read)
            read.emailReadFlag = true;
        yield return new Email_ReadEmail.response { emailIndex = q.emailIndex };
    }
}

public sealed partial class Player
{
    /// <summary>The newest first.</summary>
    [Kept] public readonly List<EmailInfo> Mails = [];

    [Kept(IsLast = true)] internal long LastMail;
}
