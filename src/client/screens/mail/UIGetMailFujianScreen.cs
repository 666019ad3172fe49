/*
 * Lets the player take things and pets out of the letters of one friend. Picking a letter stores
 * its number in msgUniqueIndex and asks for its contents, which fill the lists of pets and items;
 * Take then sends one request for each thing. Nothing is removed locally: answers and notices from
 * the server make the window ask again, and the lists follow what comes back. When a refresh
 * leaves no letter chosen, ShowLetters picks one itself, which starts the same path.
 */
namespace Client;

/// <summary>The friend: the number of his account, his head in letters and his name.</summary>
public record UIGetMailFujianScreenParameter : ScreenParameter
{
    public RoleAttr roleAttr = new();

    /// <summary>The letter to begin with; 0 for the newest.</summary>
    public long msgUniqueIndex;
}

public class UIGetMailFujianCtrl : UICtrlBase
{
    public ReuseLayout reuseTime, reusePet, reuseItem;
    public ButtonBase btn;
    public Node noInfo, choose;
}

/// <summary>The letters of a friend that still hold something. What is ticked is taken, and an only thing also without.</summary>
public class UIGetMailFujianScreen() : Screen<UIGetMailFujianCtrl, UIGetMailFujianScreenParameter>(UIConst.UIGetMailFujian)
{
    private Rows<(NewEmailfMsgInfo Letter, RoleAttr Friend)> _letters;
    private Rows<PetInfo> _pets;
    private Rows<ItemInfo> _items;
    private long msgUniqueIndex;

    private long FRid => m_Param?.roleAttr.rid ?? 0;

    protected override void Loaded() => Life.Atlas("uispr_getmailfujian");

    protected override void Open()
    {
        msgUniqueIndex = 0;
        _letters = new(Now, m_Ctrl.reuseTime, typeof(UIGetMailFujianTimeScreen), key: row => row.Letter.msgUniqueIndex);
        // In this list and the next several rows can be ticked at once, while only one letter is
        // chosen at a time.
        _pets = new(Now, m_Ctrl.reusePet, typeof(UIGetMailFujianPetScreen), key: pet => pet.uniqueIndex) { Many = true };
        _items = new(Now, m_Ctrl.reuseItem, typeof(UIGetMailFujianItemScreen), key: item => item.uniqueIndex) { Many = true };
        _letters.Picked += (row, _) =>
        {
            // The contents of the previous letter go at once, so they can't be taken under the
            // number of the new one. Picking the same letter again keeps them, and their ticks,
            // until the answer comes.
            if (msgUniqueIndex != row.Letter.msgUniqueIndex)
                ShowThings(new());
            msgUniqueIndex = row.Letter.msgUniqueIndex;
            RequestThings();
        };
        Now.On(m_Ctrl.btn.Clicked, Take);
        Now.Answer<NewEmail_GetNewFrendThingsListByRid.response>(ShowLetters);
        Now.AnswerOrRefusal<NewEmail_GetNewFrendThingsInfo.response>(answer =>
        {
            // Drops late answers: if letter 7 was picked and then 9, the contents of 7 don't
            // appear under 9.
            if (Common.IsAnswerTo<NewEmail_GetNewFrendThingsInfo.request>(asked => asked.msgUniqueIndex == msgUniqueIndex))
                ShowThings(answer);
        });
        Now.Answer<NewEmail_GetNewFrendThings.response>(taken =>
        {
            // The contents change with each thing taken, but the list of letters only when the
            // letter has become empty.
            RequestThings();
            if (!taken.hasThing)
                RequestLetters();
        });
        Now.Answer<NewEmail_SendNewEmailMsgToClient.request>(letter =>
        {
            if (letter.hasThing && letter.senderRid == FRid)
                RequestLetters();
        });
        // It also comes when nothing is left in it.
        Now.Answer<NewEmail_SendNewEmailMsgIsReaded.request>(read =>
        {
            // Only letters shown here matter; notices about others cause no request.
            if (_letters.All.Any(row => row.Letter.msgUniqueIndex == read.msgUniqueIndex))
                RequestLetters();
        });
        LetterPage.CloseOnceParted(Now, FRid, CloseSelf);
        // Starts with empty lists and a disabled button until a letter has been picked and
        // answered.
        ShowThings(new());
        RequestLetters();
    }

    private void RequestLetters() => ClientSendProtocolMsg.SendGetNewFrendThingsListByRid(FRid, ShownRid);

    private void RequestThings() => ClientSendProtocolMsg.SendGetNewFrendThingsInfo(FRid, msgUniqueIndex, ShownRid);

    private void ShowLetters(NewEmail_GetNewFrendThingsListByRid.response answer)
    {
        var friend = m_Param?.roleAttr ?? new();
        // The newest comes first, which the choice of row 0 below relies on.
        var letters = answer.msgInfoList.OrEmpty().Values.Where(letter => !letter.thingIsEmpty).OrderByDescending(letter => letter.date)
            .Select(letter => (letter, friend)).ToList();
        m_Ctrl.noInfo.SetActiveEx(letters.Count == 0);
        _letters.Show(letters, stay: true);
        if (_letters.Chosen.Any())
            return;
        // No chosen letter is left, so its contents go too. FindIndex gives -1 if the wanted
        // letter is 0 or no longer listed, and Max turns that into 0, the newest.
        ShowThings(new());
        if (letters.Count > 0)
            _letters.PickSoon(Math.Max(0, letters.FindIndex(row => row.letter.msgUniqueIndex == m_Param?.msgUniqueIndex)));
    }

    /// <summary>What is still there stays ticked.</summary>
    private void ShowThings(NewEmail_GetNewFrendThingsInfo.response answer)
    {
        _pets.Show([.. answer.petInfoList.OrEmpty().Values]);
        _items.Show([.. answer.itemInfoList.OrEmpty().Values]);
        // One thing is enough for the button; the request to choose appears only from two on, as a
        // single thing needs no tick.
        m_Ctrl.btn.Interactable = Things > 0;
        m_Ctrl.choose.SetActiveEx(Things > 1);
    }

    private int Things => _pets.All.Count + _items.All.Count;

    private void Take()
    {
        // With a single thing, say one pet and no items, both lists are taken whole, ticked or
        // not. From two on only the ticks count.
        var (pets, items) = Things == 1 ? ([.. _pets.All], [.. _items.All]) : (_pets.Chosen.ToList(), _items.Chosen.ToList());
        // There is no return after the tip: both lists are empty then, so the loops below send
        // nothing.
        if (pets.Count + items.Count == 0)
            Tip(TextId.ChooseItemOrPetFirst);
        // A request names either an item or a pet, and the other number is 0.
        pets.ForEach(pet => ClientSendProtocolMsg.SendGetNewFrendThings(FRid, msgUniqueIndex, 0, pet.uniqueIndex, false, ShownRid));
        items.ForEach(item => ClientSendProtocolMsg.SendGetNewFrendThings(FRid, msgUniqueIndex, item.uniqueIndex, 0, false, ShownRid));
    }
}

public class UIGetMailFujianTimeCtrl : UISubCtrlBase
{
    public Image imgHead, select;
    public Label txtName, txtInfo, txtMore, txtTime, txtData;
    public ButtonBase btn;
}
public class UIGetMailFujianTimeScreen : Cell<UIGetMailFujianTimeCtrl, (NewEmailfMsgInfo Letter, RoleAttr Friend)>
{
    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen);

    /// <summary>All are from the same friend: what he wrote tells them apart.</summary>
    protected override void Fill()
    {
        m_Ctrl.imgHead.Sprite = UITool.GetMail((int)Row.Friend.headId);
        m_Ctrl.txtName.Text = StringUtil.TypedName(Row.Friend.name);
        m_Ctrl.txtInfo.Text = UINewMailHaoYouItemScreen.WordsOf(Row.Letter, own: false).Replace('\n', ' ');
        // Line breaks have become spaces above, so more than one line here means that the text is
        // too wide. It must be set before its lines are counted.
        m_Ctrl.txtMore.SetActiveEx(m_Ctrl.txtInfo.Laid.Lines > 1);
        m_Ctrl.txtTime.Text = TimeUtil.ConvertUnixTimeToString(Row.Letter.date);
        m_Ctrl.txtData.Text = Text(TextId.EndsAt, TimeUtil.ConvertUnixTimeToString(Row.Letter.thingDate));
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Announce() => EventManager.OnSendmsgUniqueIndex.BroadcastMessage(Row.Letter.msgUniqueIndex);
}

public class UIGetMailFujianPetCtrl : UISubCtrlBase { public CommonPetCtrl petCtrl; public Image imgGou; }
public class UIGetMailFujianPetScreen : Cell<UIGetMailFujianPetCtrl, PetInfo>
{
    public override void Mark(bool chosen) => m_Ctrl.imgGou.SetActiveEx(chosen);

    /// <summary>
    /// The control of the pet receives the click, and its arguments are dropped because the cell
    /// knows its own row.
    /// </summary>
    protected override void Fill() =>
        m_Ctrl.petCtrl.Use<CommonPetScreen>(new CommonPetScreenParameter((_, _) => Pick()))
            .UpdatePet(Row);

    public override void Announce() => EventManager.OnGetMailPet.BroadcastMessage(Row);
}

public class UIGetMailFujianItemCtrl : UISubCtrlBase { public UICommonItemCtrl itemCtrl; public Image imgGou; }
public class UIGetMailFujianItemScreen : Cell<UIGetMailFujianItemCtrl, ItemInfo>
{
    public override void Mark(bool chosen) => m_Ctrl.imgGou.SetActiveEx(chosen);

    /// <summary>A click also shows what the thing is.</summary>
    protected override void Fill() =>
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>(new UICommonItemScreenParameter(Pick)).UpdateItemByInfo(Row, Row.itemIndex);

    public override void Announce() => EventManager.OnGetMailItem.BroadcastMessage(Row);
}
