/*
 * Shows the letters of one role page by page, opens the one that is picked, and lets the player
 * take gifts or delete letters. UIMailScreen keeps the pages in info; each answer goes to
 * NewEmailInfoResponse, which stores the page, draws it if it is the one being read, and asks for
 * the next. A picked row goes through OnShowMailInfo to OpenMailScreen, whose button broadcasts
 * SendFetchAttach, which UIMailScreen hears and hands to Take. Taking and deleting leave the
 * stored pages alone; these change when the server answers. Begin has to run when another role is
 * shown, since info, openIndex and m_page belong to one role.
 */
namespace Client;

public class UIMailCtrl : UICtrlBase
{
    public ButtonBase btnDel, receiveAll, deleteAll, left, right;
    public Node open, noClick;
    public Label tips, page, chooseOne;
    public ReuseLayout reuseLayout;
    public OpenMailCtrl openMailCtrl;
}

/// <summary>Letters from the game to one of the roles that are logged in, page by page.</summary>
public class UIMailScreen() : Screen<UIMailCtrl>(UIConst.UIMail)
{
    /// <summary>
    /// All goes to Take and Everything to Delete, each in the argument where otherwise the
    /// emailIndex of a single letter stands.
    /// </summary>
    private const long All = -1, Everything = -9999;

    /// <summary>
    /// Keyed by page number, counted from 1. Pages arrive one after another, so what is worked out
    /// from Mails, the tips and the two buttons for all letters, covers just the pages that have
    /// come so far.
    /// </summary>
    private readonly Dictionary<int, List<EmailInfo>> info = [];
    private Rows<EmailInfo> _rows;
    private int m_page, m_allPage;

    /// <summary>The page that is awaited, of those that come in order.</summary>
    private int _next;

    /// <summary>
    /// 0 means that no letter has been opened. The value outlives ShowOpen(false), so ShowEmail
    /// opens the letter again if it is still on the page that is drawn.
    /// </summary>
    private long openIndex;

    private IEnumerable<EmailInfo> Mails => info.Values.SelectMany(page => page);

    protected override void Loaded() => Life.Roles(HeadType.mail);

    protected override void Open()
    {
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UIMailItemScreen), key: mail => mail.emailIndex);
        _rows.Picked += (mail, _) => OnShowMailInfo(mail);
        Now.On(m_Ctrl.receiveAll.Clicked, () => Take(All));
        Now.On(m_Ctrl.deleteAll.Clicked, OnAllDeleteEmail);
        Now.On(m_Ctrl.btnDel.Clicked, () => OnClickDeleteEmail(openIndex));
        // The pages form a ring: of 4 pages, left on page 1 leads to 4 and right on page 4 leads
        // to 1.
        Now.On(m_Ctrl.left.Clicked, () => ShowEmail(m_page > 1 ? m_page - 1 : m_allPage));
        Now.On(m_Ctrl.right.Clicked, () => ShowEmail(m_page < m_allPage ? m_page + 1 : 1));
        Now.On(EventManager.OnMail, NewEmailInfoResponse);
        // The main screen asks for the letters of its own role alone.
        Now.Answer<Email_EmailInfo.request>(_ =>
        {
            if (ShownRid != Role.realCurLoginRid)
                AskForMails();
        });
        Now.On(EventManager.SendFetchAttach, Take);
        Now.On(EventManager.OnMessageHead, (rid, _, type) =>
        {
            if (type != HeadType.mail || rid == ShownRid)
                return;
            // The role has to change before Begin, which asks for the letters of the role shown.
            Shown = MultiDataMgr<Role>.GetEx(rid);
            Begin();
        });
        Begin();
    }

    /// <summary>The letters of another role may have the same numbers.</summary>
    private void Begin()
    {
        info.Clear();
        _rows.Forget();
        _rows.Show([]);
        m_Ctrl.chooseOne.SetActiveEx(false);
        // Without this, ShowEmail could open a letter of the new role because it has the number of
        // the old role's open one.
        openIndex = 0;
        m_page = 1;
        ShowOpen(false);
        AskForMails();
    }

    private void AskForMails() => ClientSendProtocolMsg.SendNewEmailInfo(1, ShownRid);

    private void ShowOpen(bool isOpen)
    {
        m_Ctrl.open.SetActiveEx(isOpen);
        m_Ctrl.noClick.SetActiveEx(!isOpen);
    }

    private void NewEmailInfoResponse(Email_NewEmailInfo.response answer, long rid)
    {
        // An answer to a question asked before the role was changed would mix two roles' letters
        // in info.
        if (rid != ShownRid)
            return;
        var number = (int)answer.page;
        m_allPage = (int)answer.allPage;
        info[number] = answer.emailInfo.OrEmpty();
        // If the pages shrink from 5 to 3, pages 4 and 5 must go, or their letters would still
        // count in Mails. The keys are copied first because the loop removes from the same
        // dictionary.
        foreach (var gone in info.Keys.Where(page => page > m_allPage).ToList())
            info.Remove(gone);

        m_Ctrl.receiveAll.Interactable = Mails.Any(OpenMailScreen.HoldsGifts);
        // All is true for an empty list, so the button is off without letters as well as when each
        // letter still holds a gift.
        m_Ctrl.deleteAll.Interactable = !Mails.All(OpenMailScreen.HoldsGifts);
        TellUnread();
        // The main screen asks for the first page whenever a letter comes; the player goes on reading where he is.
        var shown = Math.Max(1, Math.Min(m_page, m_allPage));
        // With m_page 5 and only 3 pages left, shown is 3, and ShowEmail makes that the current
        // page once it arrives.
        if (number == shown)
            ShowEmail(number);
        // An answer for page 1 starts the chain again, so that the pages behind it are fetched
        // anew too.
        if (number == 1)
            _next = 1;
        // A page fetched out of turn has been stored and perhaps drawn by now, but must not move
        // the chain on, or pages would be skipped.
        if (number != _next)
            return;
        // What is taken off a page moves those on the next ones up. They come one by one: there may be hundreds.
        if (++_next <= m_allPage)
            ClientSendProtocolMsg.SendNewEmailInfo(_next, ShownRid);
        // The page being read need not wait for its turn. With page 5 shown, the answer for page 1
        // asks for 2 and 5; with page 2 shown, _next is already 2 and nothing is asked twice.
        if (number == 1 && shown > _next)
            ClientSendProtocolMsg.SendNewEmailInfo(shown, ShownRid);
    }

    private void TellUnread() =>
        m_Ctrl.tips.Text = Text(Mails.All(mail => mail.emailReadFlag) ? TextId.AllLettersRead : TextId.SomeLettersUnread)
            + (Mails.Any(OpenMailScreen.HoldsGifts) ? Text(TextId.SomeLettersHoldGifts) : "");

    private void ShowEmail(int number)
    {
        var isSame = m_page == number;
        // Set even if the page is not here yet: NewEmailInfoResponse compares the number with
        // m_page and draws the page when it comes.
        m_page = number;
        if (!info.TryGetValue(number, out var mails))
        {
            ClientSendProtocolMsg.SendNewEmailInfo(number, ShownRid);
            return;
        }

        PageArrows.Show(m_Ctrl.left, m_Ctrl.right, m_Ctrl.page, number, m_allPage, isRing: true);
        _rows.Show(mails, stay: isSame);
        m_Ctrl.chooseOne.SetActiveEx(mails.Count > 0);
        // A fresh answer brings new EmailInfo objects, so the open letter is looked up by its
        // number and shown again, with its gifts as they are now.
        if (mails.Find(mail => mail.emailIndex == openIndex) is { } open)
            OnShowMailInfo(open);
    }

    private void OnShowMailInfo(EmailInfo mail)
    {
        var isAnother = openIndex != mail.emailIndex;
        openIndex = mail.emailIndex;
        ShowOpen(true);
        m_Ctrl.openMailCtrl.Use<OpenMailScreen>(new OpenMailScreenParameter(mail, mail.emailIndex));
        // Scrolls back only for another letter; the same one shown again after an answer keeps its
        // place.
        if (isAnother)
            m_Ctrl.openMailCtrl.reuseLayout.Position = Vector2.One;
        if (mail.emailReadFlag)
            return;
        // Marked here without waiting for the server, so that the rows and the tips below already
        // count the letter as read, and showing it again sends no second report.
        mail.emailReadFlag = true;
        // The red point is touched only for the role logged in by the main screen, and stays while
        // the letter still holds gifts.
        if (ShownRid == Role.realCurLoginRid && !OpenMailScreen.HoldsGifts(mail))
            RedPointManager.Instance.OnRemove($"Mail/{m_page}");
        ClientSendProtocolMsg.SendReadEmail(mail.emailIndex, ShownRid);
        // Draws the rows directly, since ShowEmail would come back to this method for the open
        // letter.
        _rows.Show(info[m_page], stay: true);
        TellUnread();
    }

    /// <summary>
    /// Besides answering, it tells the player why nothing happens, so call it only in reply to
    /// something he did.
    /// </summary>
    private bool IsFighting()
    {
        if (Shown.roleAttr.status != (long)RoleStatus.BATTLE)
            return false;
        Tip(TextId.ForbiddenInBattle);
        return true;
    }

    /// <summary>The open letter may lie on another page than the one shown, so all of them come anew, from the first on.</summary>
    private void Take(long which)
    {
        if (IsFighting())
            return;
        // The place of the number decides what is done: first for taking, as here, third for
        // deleting, as in Delete. Both ask for page 1, with which the chain of pages starts over.
        ClientSendProtocolMsg.SendNewEmailInfo(which, 1, 0, false, ShownRid);
        ShowOpen(false);
    }

    private void OnClickDeleteEmail(long index)
    {
        // Kept now, because another role may be shown by the time the player agrees.
        var rid = ShownRid;
        var hasGifts = Mails.Any(mail => mail.emailIndex == index && OpenMailScreen.HoldsGifts(mail));
        if (index > 0)
            Ask(Text(TextId.AskToDeleteLetters) + (hasGifts ? Text(TextId.GiftsGoWithLetter) : ""), () => Delete(index, rid));
    }

    private void Delete(long which, long rid)
    {
        ClientSendProtocolMsg.SendNewEmailInfo(0, 1, which, false, rid);
        // The player may agree after the screen has gone, so the request is sent in any case and
        // only the nodes are guarded.
        if (m_Ctrl.Alive())
            ShowOpen(false);
    }

    private void OnAllDeleteEmail()
    {
        var rid = ShownRid;
        // Battle is checked by a function rather than here, so that it looks at the state at the
        // time it is called.
        Ask(Text(TextId.AskToDeleteLetters) + Text(TextId.LettersWithGiftsStay), () => !IsFighting(), () => Delete(Everything, rid));
    }
}

public class UIMailItemCtrl : UISubCtrlBase
{
    public Image bg;
    public Node notOpen, open, goods, point;
    public Label _name, data;
    public ButtonBase btn;
}
/// <summary>
/// One row of the list. HeadOf prefers the typed title, then the system's texts by number, then a
/// fixed title; OpenMailScreen uses it too, so that row and open letter agree.
/// </summary>
public class UIMailItemScreen : Cell<UIMailItemCtrl, EmailInfo>
{
    /// <summary>The title of a letter and who has sent it.</summary>
    public static (string Title, string Sender) HeadOf(EmailInfo mail) =>
        !string.IsNullOrEmpty(mail.emailHeadMsg) ? (StringUtil.TypedText(mail.emailHeadMsg), StringUtil.TypedName(mail.emailSender))
        : mail.systemMsgInfo is { } system ? (Text((TextId)system.emailSystemLanguage), Text((TextId)system.emailSystemSenderLanguage))
        : ("No Title", "");

    public static string ExpiryOf(EmailInfo mail) =>
        TimeUtil.GetDiffTimeString(mail.emailExpire, TimeUtil.Instance.UnifiedStandardTimeSeconds, true);

    public override void Mark(bool chosen) => m_Ctrl.bg.SetActiveEx(chosen);

    protected override void Fill()
    {
        // Drawn from emailReadFlag alone, which is why OnShowMailInfo sets the flag before it
        // shows the rows again.
        m_Ctrl.open.SetActiveEx(Row.emailReadFlag);
        m_Ctrl.notOpen.SetActiveEx(!Row.emailReadFlag);
        m_Ctrl.point.SetActiveEx(!Row.emailReadFlag);
        m_Ctrl.goods.SetActiveEx(OpenMailScreen.HoldsGifts(Row));
        (m_Ctrl._name.Text, m_Ctrl.data.Text) = (HeadOf(Row).Title, ExpiryOf(Row));
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Announce() => EventManager.OnClickMailItem.BroadcastMessage(Row, Row.emailIndex, m_Ctrl.bg.Node);
}

public record OpenMailScreenParameter(EmailInfo emailInfo, long index) : ScreenParameter;

public class MailGiftCtrl : UISubCtrlBase { public UICommonItemCtrl itemCtrl; public CommonPetCtrl petCtrl; }
public class OpenMailCtrl : UISubCtrlBase
{
    public Label _name, addresser, data, info, taken;
    public Node tray;
    public ScrollView reuseLayout;
    /// <summary>
    /// The pattern from which ShowGift copies a cell for each gift; it stays hidden itself.
    /// </summary>
    public MailGiftCtrl Item;
    public ButtonBase btnGet;
}

/// <summary>The letter that is open, with what it brings.</summary>
public class OpenMailScreen : Page<OpenMailCtrl, OpenMailScreenParameter>
{
    public bool CheckAttachNoGet() => m_Param != null && HoldsGifts(m_Param.emailInfo);

    /// <summary>
    /// True while at least one gift has not been taken: flags true, true, false give true. A letter
    /// without a list holds none.
    /// </summary>
    internal static bool HoldsGifts(EmailInfo mail) => mail.emailAttach.OrEmpty().Exists(gift => !gift.attachFlag);

    protected override void Open()
    {
        m_Ctrl.Item.SetActiveEx(false);
        if (m_Param is not { emailInfo: var mail })
            return;
        (m_Ctrl._name.Text, var sender) = UIMailItemScreen.HeadOf(mail);
        // What has happened while the player was away has happened on some day.
        m_Ctrl.addresser.Text = $"{sender}　{TimeUtil.ConvertUnixTimeToString(mail.emailTime, noMin: true)}";
        m_Ctrl.data.Text = UIMailItemScreen.ExpiryOf(mail);
        m_Ctrl.info.Text = !string.IsNullOrEmpty(mail.emailMsg) ? StringUtil.TypedText(mail.emailMsg)
            : mail.systemMsgInfo is { } system ? Singleton<EmailLogic>.Instance.GetEmailInfo((TextId)system.languageId, system.args) : "";
        mail.emailAttach.OrEmpty().ForEach(ShowGift);
        m_Ctrl.tray.Active = mail.emailAttach is { Count: > 0 };
        m_Ctrl.btnGet.SetActiveEx(CheckAttachNoGet());
        // Needs both conditions, as a letter that never brought anything has no gifts left either.
        m_Ctrl.taken.SetActiveEx(m_Ctrl.tray.Active && !CheckAttachNoGet());
        // Ends in UIMailScreen.Take, which checks for battle and asks the server.
        Now.On(m_Ctrl.btnGet.Clicked, () => EventManager.SendFetchAttach.BroadcastMessage(m_Param.index));
    }

    private void ShowGift(EmailAttach gift)
    {
        var cell = Now.Copy(m_Ctrl.Item, m_Ctrl.reuseLayout.Content!);
        // An item goes before a pet, and a pet counts only if the configuration knows it. With
        // itemId 0 and petId 12 the pet is shown if known, else the gift falls through to the
        // currency below.
        var isPet = gift is { itemId: < 1, petId: > 0 } && Common.m_Configs.GetMonsterByID(gift.petId) != null;
        cell.itemCtrl.SetActiveEx(!isPet);
        cell.petCtrl.SetActiveEx(isPet);
        if (isPet)
            cell.petCtrl.Use<CommonPetScreen>(new CommonPetScreenParameter((int pet) =>
                GameUIManager.Instance.OpenUI<CommonPetInfoScreen>(new CommonPetInfoScreenParameter(pet), isAsycLoad: true)))
                .UpdatePet(gift.petId, 0, 0, true, "");
        else if (gift.itemId > 0)
            cell.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(gift.itemId, (int)gift.itemNum, -1);
        else
            cell.itemCtrl.Use<UICommonItemScreen>().UpdateItemByType((int)gift.currencyType, (int)gift.currencyNum);
        cell.Node.SetGrey(gift.attachFlag);                                // what found no room still waits among the rest
        cell.SetActiveEx(true);
    }
}
