/*
 * Leads a role through the errands of the day: accept one, hand in what it wants, or pay to finish
 * them all. Both the server's answer and the role's own record go through InitScreen, which picks
 * the waiting, running or finished view and passes the ids to ShowWishes. There they become
 * EntrustWish records, kept in _wanted for the join button and drawn by
 * UIActivityDayEntrustScreen. The buttons only send requests; the view moves on when InitScreen
 * runs again.
 */
namespace Client;

public class UIDayEntrustCtrl : UISubCtrlBase
{
    public Node Start;
    public UICommonItemCtrl award;
    public ButtonBase btnAccept;
    public new Node Run;
    public Label txtProgress;
    public UICommonItemCtrl CommonItem;
    public Label txtEnd;
    public ReuseLayout Content;
    public Label txtJianli;
    public Image img;
    public Node trans;
    public ButtonBase btnJoin, btnExit;
    public Node haveTask, endTask;
}

/// <summary>Errands of the day: somebody wants one of each of some things, or a pet.</summary>
public class UIDayEntrustScreen : Page<UIDayEntrustCtrl>
{
    private const int Row = 3, ForThings = 1;
    private const int Accept = 1, HandIn = 2, FinishAll = 3;
    private const float ApartInFlight = 10;

    private readonly ActivityDefine? activityData = Common.m_Configs.GetActivityByID(Row);
    /// <summary>
    /// Holds the copies made by the last SendIcons, so that DropIcons can remove those that nobody
    /// has shown.
    /// </summary>
    private readonly List<Image> _flying = [];
    private Rows<EntrustWish> _wishes;
    private List<EntrustWish> _wanted = [];
    /// <summary>
    /// The field first turns true at the end of InitScreen, which keeps the messages silent while
    /// the page is drawn for the first time. _hasAsked remembers that the last drawing sent an
    /// automatic request, so an empty answer to it does not set off another at once.
    /// </summary>
    private bool first, _hasAsked;
    /// <summary>
    /// The count at the last drawing; only a rise above it is announced as a finished errand.
    /// </summary>
    private long _finished;

    protected override void Open()
    {
        // SendIcons copies this picture, and DropIcons takes a hidden copy for one that is still
        // unclaimed, so the model itself has to be hidden.
        m_Ctrl.img.SetActiveEx(false);
        _wishes = new(Now, m_Ctrl.Content, typeof(UIActivityDayEntrustScreen), key: wish => (wish.IsPet, wish.Id));
        ShowReward();
        Now.OnOwned(ShowReward);                                           // it grows with the level
        Now.Answer<Role_RandTask.response>(answer => InitScreen(answer.randTaskTimes, answer.randTaskId, answer.randTaskType));
        Now.OnNewDay(ShowRecord);
        Now.On(m_Ctrl.btnJoin.Clicked, OnClickJoin);
        Now.On(m_Ctrl.btnExit.Clicked, OnClickExit);
        Now.On(m_Ctrl.btnAccept.Clicked, () => ClientSendProtocolMsg.SendRoleRandTask(Accept, 0, ShownRid));
        Now.Own(DropIcons);
        ShowRecord();
    }

    private void ShowRecord() =>
        InitScreen(Shown.roleAttr.randTaskTimes, Shown.roleAttr.randTaskId, Shown.roleAttr.randTaskType);

    /// <summary>How many errands a day brings.</summary>
    public int RandTaskGetMaxNum() => activityData?.reward.Find(reward => reward.maxRoleNum >= 1)?.maxRoleNum ?? 0;

    public void InitScreen(long done, List<long>? wanted, long kind)
    {
        // A missing list counts as empty, and ids of zero or less are dropped, so an empty result
        // means that no errand is running. Without a configured maximum, most is 0 and the
        // finished view is chosen.
        var (most, ids) = (RandTaskGetMaxNum(), wanted.OrEmpty().FindAll(id => id > 0));
        // The answer and the role's record may differ for a moment, so the larger count is used.
        // If the answer says 3 while the record says 2, the errand is announced once; when the
        // record reaches 3 as well, 3 > 3 fails and nothing is repeated.
        var finished = Math.Max(done, Shown.roleAttr.randTaskTimes);
        if (finished > _finished && done < most)
            TellIfSeen(TextId.EntrustDone);
        _finished = finished;
        m_Ctrl.btnExit.SetActiveEx(done < most && Common.m_Configs.GetUiManagerByID("WTaskOneKeyBtn")?.showFlg == true);
        m_Ctrl.btnJoin.Node.Subject = done;
        m_Ctrl.btnJoin.SetActiveEx(done < most);
        m_Ctrl.txtJianli.SetActiveEx(done < most);
        m_Ctrl.haveTask.SetActiveEx(done < most);
        m_Ctrl.endTask.SetActiveEx(done >= most);
        if (done < most)
        {
            // Only the day's first errand waits for a click, and one that the server had none for.
            var asks = ids.Count == 0 && done > 0 && !_hasAsked;
            // With 0 done and no ids the start button shows. With 2 done and no ids it stays
            // hidden while the next errand is requested; if the answer again brings none,
            // _hasAsked turns asks off and the button returns for a click.
            m_Ctrl.Start.SetActiveEx(ids.Count == 0 && !asks);
            m_Ctrl.Run.SetActiveEx(ids.Count > 0);
            m_Ctrl.txtProgress.Text = $"<color=#d20607>{done:00}</color>/{most}";
            ShowWishes(ids, kind);
            _hasAsked = asks;
            if (asks)
                Now.Asks(() => ClientSendProtocolMsg.SendRoleRandTask(Accept, 0, ShownRid));
        }
        else
        {
            m_Ctrl.Start.SetActiveEx(false);
            // The running view stays on for its progress line, while the empty list passed to
            // ShowWishes clears the wishes.
            m_Ctrl.Run.SetActiveEx(true);
            m_Ctrl.txtProgress.Text = $"<color=#2bff00>{Shown.roleAttr.randTaskTimes}</color>/{most}";
            ShowWishes([], kind);
            TellIfSeen(TextId.AllEntrustsDone);
        }

        first = true;
    }

    private void TellIfSeen(TextId text)
    {
        if (first && m_Ctrl.GetActiveEx())
            Tip(text);
    }

    private void ShowReward()
    {
        m_Ctrl.txtEnd.Text = $"<color=#2bff00>{Text(TextId.FinishAll)}</color>";
        // At least three rewards are needed: the second supplies the item and the third the money,
        // which depends on the role's level. With fewer, an error is logged and the widgets keep
        // what they had.
        if (activityData?.reward is not [_, var thing, var money, ..])
        {
            Log.Error($"Activity {Row}: the entrusts have no reward.");
            return;
        }

        m_Ctrl.award.Use<UICommonItemScreen>().UpdateItemById(thing.extraItemId, thing.extraItemNum, -1);
        m_Ctrl.CommonItem.Use<UICommonItemScreen>().UpdateItemById(thing.extraItemId, thing.extraItemNum, -1);
        m_Ctrl.txtJianli.Text =
            Text(TextId.Reward, StringUtil.CurrecyToString((ECurrecyType)money.currencyType,
                money.PaidAt(Shown.roleAttr.level), 24) ?? "");
    }

    private void ShowWishes(List<long> ids, long kind)
    {
        var things = kind == ForThings ? ids : [];
        // For things, each id is a wish of its own. Otherwise the list is one pet id followed by
        // its lowest level, so [1203, 30] is a single wish for pet 1203 at level 30 or more, and
        // fewer than two entries give no wish.
        _wanted = kind == ForThings ? [.. ids.Select(id => new EntrustWish(id, 0, false, ShownRid))] : ids is [var pet, var level, ..]
            ? [new(pet, level, true, ShownRid)] : [];
        // Sent for pets and finished errands too, with an empty list, so listeners also learn that
        // no things are wanted any longer.
        EventManager.OnWeiTuo.BroadcastMessage(things, m_Ctrl.Content.Node);
        SendIcons(things);
        SetInMiddle();
        _wishes.Show(_wanted);
    }

    private void SetInMiddle()
    {
        var (list, view) = (m_Ctrl.Content, m_Ctrl.Content.Node.Up<ScrollView>()!.Node.Box!);
        // Makes the view just wide enough for the cells side by side: three wishes with cells of
        // 100 and a space of 10 give 330. An empty list still gets the width of one cell.
        // ColOrRowCount must be at least 1, because Clamp throws when its upper bound lies below
        // the lower.
        var beside = Math.Clamp(_wanted.Count, 1, list.ColOrRowCount);
        view.SizeDelta = view.SizeDelta with { X = beside * (list.cellSize.X + list.space) };
    }

    /// <summary>Whoever shows the errand outside this window takes these hidden pictures and lets them fly there.</summary>
    private void SendIcons(List<long> things)
    {
        // The copies of the previous errand go first, or unclaimed ones would pile up with each
        // drawing.
        DropIcons();
        foreach (var (i, id) in things.Index())
        {
            var icon = Node.Copy(m_Ctrl.img.Node, m_Ctrl.trans).Get<Image>()!;
            icon.Sprite = UITool.GetItemSprite(Common.m_Configs.GetItemByID(id)?.imageId ?? 0);
            icon.Node.Position = m_Ctrl.Content.Node.Position;
            // Sets each picture 10 lower than the one before, so the third starts 20 below the
            // first.
            icon.Node.LocalPosition -= new Vector3(0, ApartInFlight * i, 0);
            _flying.Add(icon);
            EventManager.OnWeiTuoImg.BroadcastMessage(icon);
        }
    }

    /// <summary>
    /// Destroys only copies that still exist and are hidden. One that has been made visible is in
    /// use elsewhere and is left alone; the list forgets it all the same.
    /// </summary>
    private void DropIcons()
    {
        foreach (var icon in _flying.Where(icon => icon.Alive() && !icon.Node.Active))
            icon.Node.Destroy();
        _flying.Clear();
    }

    public void OnClickJoin()
    {
        // Matches only a single wish that is for a pet; things are handled further down.
        if (_wanted is [{ IsPet: true } wish])
        {
            // WhyNot gives 0 for a pet that may be handed in, or else the text of the first
            // obstacle: the errand has changed, the pet cannot be given, or its level is too low.
            // The wish is looked up by value, so a redrawn page with the same errand still accepts
            // the choice made in the box.
            GameUIManager.Instance.OpenUI<UISelectPetMsgBoxScreen>(new UISelectPetMsgBoxScreenParam((_, index, _, _) =>
                ClientSendProtocolMsg.SendRoleRandTask(HandIn, index, ShownRid), [wish.Id], TextId.ChoosePet, 0, false)
            {
                WhyNot = pet => !_wanted.Contains(wish) ? TextId.EntrustIsOver
                    : Shown.Belongings.WhyNot(pet, Aim.Exchange) is not 0 and var fault ? fault
                    : pet.level >= wish.Level ? 0 : TextId.PetLevelTooLow,
                IsHandIn = true,
            }, isAsycLoad: true);
            return;
        }

        // One of each thing is required, and the first that cannot be given ends the check before
        // anything is sent.
        if (_wanted.TrueForAll(thing => CanGive(ShownRid, thing.Id, 1, TextId.NeedsLacking)))
            ClientSendProtocolMsg.SendRoleRandTask(HandIn, 0, ShownRid);
    }

    public void OnClickExit()
    {
        var price = Common.m_Configs.GetConfig().randTaskCost;
        // Left is worked out anew at each call rather than once at the click, so errands finished
        // while the question is open are counted. With 20 a day and 7 done it gives 13; at 0 the
        // payment is refused with AllEntrustsDone.
        AskToPay(() => Text(TextId.AskToFinishEntrusts, price, Left()), () => (ECurrecyType.Diamond, price), ShownRid,
            () => ClientSendProtocolMsg.SendRoleRandTask(FinishAll, 0, ShownRid), () => Left() > 0 ? 0 : TextId.AllEntrustsDone,
            poor: TextId.MoneyLacking);

        long Left() => RandTaskGetMaxNum() - Shown.roleAttr.randTaskTimes;
    }
}

/// <summary>A thing, or a pet of at least some level.</summary>
public sealed record EntrustWish(long Id, long Level, bool IsPet, long Rid)
{
    /// <summary>
    /// Computed at each reading and not part of the record's equality, so two wishes are equal by
    /// id, level, kind and role, whatever the role owns by then.
    /// </summary>
    public bool IsMet => IsPet
        ? MultiDataMgr<Role>.GetEx(Rid).Belongings.PetsFor(new() { petId = (int)Id, petLevel = (int)Level }).Count > 0 : Held > 0;
    public int Held => Singleton<ItemLogic>.Instance.GetItemCount(Id, Rid);
}

public class UIActivityDayEntrustItem : UISubCtrlBase
{
    public Image icon;
    public Label txtName, txtNum, txt, txtWhere;
    public ButtonBase btn;
}

public class UIActivityDayEntrustScreen : Cell<UIActivityDayEntrustItem, EntrustWish>
{
    protected override void Fill()
    {
        var colour = Row.IsMet ? "36ff00" : "ff0000";
        if (Row.IsPet)
        {
            (m_Ctrl.txt.Text, m_Ctrl.txtName.Text) = (Text(TextId.Pet), DataManager.Instance.GetPetNameById(Row.Id));
            m_Ctrl.txtWhere.Text = DataManager.Instance.GetPetHome(Row.Id);
            m_Ctrl.icon.Sprite = UITool.GetHeadSprite(Common.m_Configs.GetMonsterByID(Row.Id)?.imageId ?? 0);
            m_Ctrl.txtNum.Text = $"<color=#{colour}>{Text(TextId.PetOfAtLeast, 0, Row.Level)}</color>";
            Now.On(m_Ctrl.btn.Clicked, () => UITool.OpenUIPetDetailsScreen(Row.Id, null));
            // Sent whenever the cell is filled, not when it is clicked, so listeners learn the
            // wanted pet and level as soon as the errand is drawn.
            EventManager.OnClickPet.BroadcastMessage(Row.Id, Row.Level);
        }
        else
        {
            (m_Ctrl.txt.Text, m_Ctrl.txtName.Text) = (Text(TextId.Item), DataManager.Instance.GetItemNameById(Row.Id));
            m_Ctrl.txtWhere.Text = DataManager.Instance.GetSeller(Row.Id);
            m_Ctrl.icon.Sprite = UITool.GetItemSprite(Common.m_Configs.GetItemByID(Row.Id)?.imageId ?? 0);
            m_Ctrl.txtNum.Text = $"<color=#{colour}>{Row.Held}</color>/1";
            Now.Opens<UITipsItemSynthesisScreen>(m_Ctrl.btn, () => new UITipsItemSynthesisScreenParameter((int)Row.Id, true, Shown, 0));
        }
    }
}
