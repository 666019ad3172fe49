namespace Server;

// Letters from the game to one role.
internal sealed partial class News
{
    private const int MailsPerPage = 7;

    /// <summary>Sends a role a letter with whatever it brings.</summary>
    internal void Mail(Player player, string title, string text, params EmailAttach[] gifts)
    {
        foreach (var gift in gifts)
            gift.attachFlag = false;
        player.Mails.Insert(0, new()
        {
            emailIndex = ++player.LastMail,
            emailTime = Now,
            emailExpire = Now + Letters.SecondsKept,
            emailHeadMsg = title,
            emailMsg = text,
            emailSender = "晨光鎮公所",
            emailReadFlag = false,
            emailAttach = [.. gifts],
        });
        player.Send(new Email_EmailInfo.request { emailInfo = new() { [player.LastMail] = player.Mails[0] } });
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Mails(Player player, Email_NewEmailInfo.request q)
    {
        const long all = -1, everything = -9999;
        var mails = player.Mails;
        // Whoever clears his box keeps what he has not taken yet.
        mails.RemoveAll(mail => mail.emailExpire <= Now || q.isDelete != 0 && mail.emailIndex == q.isDelete || q.isDelete == everything && !mail.emailAttach.OrEmpty().Exists(gift => !gift.attachFlag));
        foreach (var mail in mails.Where(mail => q.extra == all || q.extra != 0 && mail.emailIndex == q.extra).ToList())
        {
            if (!Unpack(player, mail))
                break;
        }

        var pages = Math.Max(1, (mails.Count + MailsPerPage - 1) / MailsPerPage);
        var page = Math.Clamp(q.page, 1, pages);
        yield return new Email_NewEmailInfo.response { isOK = true, page = page, allPage = pages, allNum = mails.Count, emailInfo = [.. mails.Skip((int)(page - 1) * MailsPerPage).Take(MailsPerPage)] };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeGifts(Player player, Email_FetchAttach.request q)
    {
        if (player.Mails.Find(mail => mail.emailIndex == q.emailIndex && mail.emailExpire > Now) is not { } opened)
            return [Tell(TextId.NothingToFetch)];
        Unpack(player, opened);
        player.Send(new Email_EmailInfo.request { emailInfo = new() { [opened.emailIndex] = opened } });
        return [];
    }

    /// <summary>False when something finds no room and stays in the letter.</summary>
    private bool Unpack(Player player, EmailInfo mail)
    {
        foreach (var gift in mail.emailAttach.OrEmpty().Where(gift => !gift.attachFlag))
        {
            if (!World.Gifts.GiveAll(player, [new(gift.itemId, Math.Max(1, gift.itemNum), gift.currencyType, gift.currencyNum, gift.petId)]))
                return false;
            gift.attachFlag = mail.emailReadFlag = true;
        }

        return true;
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

    [Kept] internal long LastMail;
}
