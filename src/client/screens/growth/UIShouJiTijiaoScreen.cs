/*
 * Runs the page where pets are given to the series of the collection and rewards are claimed. The
 * server's list fills the series; picking one fills its kinds and tiers and asks for its claimed
 * reward, and picking a kind draws its figure and settles the buttons. Giving, cleaning and
 * claiming change nothing locally: their answers request the list or the reward again, and those
 * answers redraw the page. The methods share petDataDefine, smallPetInfos, allPoint and lingqu,
 * which must be set before the kinds, tiers and buttons are drawn.
 */
namespace Client;

public class UIShouJiTijiaoCtrl : CollectedPetCtrl
{
    public ReuseLayout reuseLayout, petReuse, reuseJiangLi;
    public Label txtSji, txtXi, txtAllPoint, txtJiangLiTishi, txtHuiLu;
    public Node txtNoTishi, txtTijiaoTishi, txtTiJiao;
    public List<Image> imgXing = [];
    public ButtonBase btnTiJiao, btnQingChu, btnChongZi;
}

/// <summary>Gives pets to the series of the collection, takes them out again, and claims what a series is worth.</summary>
public class UIShouJiTijiaoScreen : Page<UIShouJiTijiaoCtrl>
{
    private const int None = -1, Tiers = 3;

    /// <summary>
    /// The figure has a scope of its own, because it ends with every pick of a kind while the
    /// subscriptions of the page go on. Open ties it to Now, so it also ends with the page.
    /// </summary>
    private readonly Scope _figure = new();
    private Dictionary<long, petCollectInfo> petCollectInfos = [];
    private Dictionary<long, smallPetInfo> smallPetInfos = [];
    private Rows<CollectionSeries> _series;
    private Rows<CollectionEntry> _pets;
    private Rows<CollectionTier> _tiers;
    private PetDataDefine? petDataDefine;
    private long allPoint, petId;
    /// <summary>
    /// Once told, it is None (-1) without a claimed reward and otherwise the claimed tier, from 1.
    /// Comparisons with null are false, so an unknown reward counts neither as claimed nor as
    /// surpassed.
    /// </summary>
    private long? lingqu;                                                  // none until the server has told it
    /// <summary>
    /// Choosing a series sets it to 0 and the automatic pick of a kind makes it 1. From 2 on the
    /// player has chosen a kind himself, which ShowButtons relies on.
    /// </summary>
    private int _picks;                                                    // since its reward was told; the first is no choice
    private List<PetInfo> _stored = [];

    /// <summary>The highest reward that the points are enough for.</summary>
    private int Reached => Collections.RewardAt(petDataDefine!, allPoint);

    /// <summary>The series has grown since a reward was claimed, and a better one waits.</summary>
    private bool HasBetterReward => lingqu >= 1 && Reached > lingqu;

    /// <summary>
    /// Compares the claimed tier with the highest scId of the series. A series without entries
    /// counts as 0, and both an unknown reward and a missing series give false.
    /// </summary>
    private bool HasAllRewards => lingqu >= petDataDefine?.allCollectInfo.Select(entry => entry.scId).DefaultIfEmpty().Max();

    protected override void Open()
    {
        (petDataDefine, lingqu) = (null, null);
        _stored = [];
        // petId isn't reset above, so a kind viewed earlier can be picked again if the series has
        // it.
        Now.Own(_figure.End);
        _series = new(Now, m_Ctrl.reuseLayout, typeof(UIShouJiTijiaoXiItemScreen), series => series.Row.ID);
        _series.Picked += (series, _) => OnClickShouJiBag(series);
        _pets = new(Now, m_Ctrl.petReuse, typeof(UIShouJiTijiaoPetItemScreen), entry => entry.PetId);
        _pets.Picked += (entry, _) => OnClickShouJiPet(entry.PetId);
        _tiers = new(Now, m_Ctrl.reuseJiangLi, typeof(UIShouJiTijiaoLiWuScreen), tier => tier.Number);
        // Buttons and stars depend on a series and its reward, neither of which is known yet.
        foreach (var panel in new Component[] { m_Ctrl.btnTiJiao, m_Ctrl.btnQingChu, m_Ctrl.btnChongZi }.Concat(m_Ctrl.imgXing))
            panel.SetActiveEx(false);
        Now.Answer<PetCollect_GetPetCollectList.response>(OnGetPetCollectList);
        // This and the next two answers request the whole list, since points, kinds and stars of
        // the series may all have changed.
        Now.Answer<PetCollect_UploadPetCollectFromDepot.response>(_ => ClientSendProtocolMsg.SendGetPetCollectList(ShownRid));
        Now.Answer<PetCollect_UploadPetCollect.response>(_ => ClientSendProtocolMsg.SendGetPetCollectList(ShownRid));
        Now.Answer<PetCollect_CleanPetCollectInfo.response>(_ => ClientSendProtocolMsg.SendGetPetCollectList(ShownRid));
        Now.Answer<PetCollect_GetPetCollectRewardList.response>(OnGetPetCollectRewardList);
        // Claiming leaves the pets as they are, so only the reward of the series is asked for
        // again.
        Now.Answer<PetCollect_GetPetCollectReward.response>(_ => AskForTier());
        // The giving screen gets the reward state as it is at the click. Waiting is the tier that
        // is reached but not claimed: with tier 1 claimed and points for tier 2 it is 2, and with
        // nothing new to claim it is 0.
        Now.On(m_Ctrl.btnTiJiao.Clicked, () =>
        {
            // What the player is told of his rewards goes by all that is in the series.
            if (IsFine(WhyWait(ShownRid, nameof(PetCollect_UploadPetCollect), nameof(PetCollect_UploadPetCollectFromDepot),
                nameof(PetCollect_GetPetCollectList))))
                GameUIManager.Instance.OpenUI<UIShouJiBiChuTiJiaoScreen>(new UIShouJiBiChuTiJiaoScreenParameter(petId, petDataDefine!)
                {
                    IsClaimed = lingqu >= 1,
                    HasAllRewards = HasAllRewards,
                    Points = allPoint,
                    Waiting = Reached > lingqu ? Reached : 0,
                }, isAsycLoad: true);
        });
        // Takes only the shown pet out, at the price for one; the next button clears the whole
        // series at a price of its own.
        Now.On(m_Ctrl.btnQingChu.Clicked,
            () => Clean(TextId.AskToTakePetHome, DataManager.Instance.GetPetNameById(petId),
                Common.m_Configs.GetConfig().delPetCollectOneFeed, isAll: false));
        // The question differs when a better reward is waiting, because that reward is lost by
        // starting anew.
        Now.On(m_Ctrl.btnChongZi.Clicked,
            () => Clean(HasBetterReward ? TextId.AskToCollectAnewWithoutReward : TextId.AskToCollectAnew,
                Collections.NameOf(petDataDefine!), Common.m_Configs.GetConfig().delPetCollectAllFeed, isAll: true));
        // Stored pets come separately from those the role carries. They affect only which kinds
        // are marked as possible to give, so redrawing the kinds is enough.
        Now.OnStoredPets(isAll: true, pets =>
        {
            _stored = [.. pets];
            ShowPets();
        });
        Now.OnOwned(ShowPets);
        ClientSendProtocolMsg.SendGetPetCollectList(ShownRid);
    }

    private void ShowPets()
    {
        // This redraw keeps the position and leaves _picks alone; the calls can come before a
        // series is chosen.
        if (petDataDefine != null)
            _pets.Show(Entries(petDataDefine), stay: true);
    }

    private List<CollectionEntry> Entries(PetDataDefine series)
    {
        // No kind is marked while the reward is unknown or when there is none left to gain.
        // Otherwise carried and stored pets are joined, each group tested by WhyKept with its own
        // isStored.
        var free = lingqu == null || HasAllRewards ? [] : Shown.petInfos.Values.Where(pet => Collections.WhyKept(pet, isStored: false) == 0)
            .Concat(_stored.Where(pet => Collections.WhyKept(pet, isStored: true) == 0)).ToList();
        // The configuration sets rows and order, so a missing kind still has its row, with a null
        // Given.
        return [.. series.collectInfo.Select(entry => new CollectionEntry(entry.petId, smallPetInfos.GetValueOrDefault(entry.petId),
            free.Exists(pet => Collections.Takes(series, entry.petId, pet))))];
    }

    private void OnGetPetCollectList(PetCollect_GetPetCollectList.response answer)
    {
        // Stored pets are requested along with each new list, because giving one from the depot
        // leads here too.
        StoredPets.Ask(ShownRid, isAll: true);
        petCollectInfos = answer.collectInfo.OrEmpty();
        var series = Collections.Series;
        // A series without a record at the server is listed too, with a null Given and therefore 0
        // points.
        _series.Show([.. series.Select(row => new CollectionSeries(row, petCollectInfos.GetValueOrDefault(row.ID)))]);
        m_Ctrl.txtSji.Text =
            Text(TextId.CollectionProgress, $"{petCollectInfos.Values.Sum(one => one.petList.OrEmpty().Count)}/{series.Sum(row => row.collectInfo.Count)}");
        // After a change the page stays with the series that it was about.
        var last = series.FindIndex(row => row.ID == petDataDefine?.ID);
        // FindIndex gives -1 when no series was chosen or it is gone, and 0 for the first one;
        // PickFirst covers both. The pick runs OnClickShouJiBag, which refreshes the rest of the
        // page.
        if (last > 0)
            _series.Pick(last);
        else
            _series.PickFirst();
    }

    /// <summary>
    /// Runs for a click of the player and also after each new list. The state is replaced before
    /// anything is drawn, and lingqu goes back to null so that the reward of the former series
    /// isn't taken for that of this one.
    /// </summary>
    private void OnClickShouJiBag(CollectionSeries chosen)
    {
        var series = chosen.Row;
        (petDataDefine, lingqu) = (series, null);
        _picks = 0;
        smallPetInfos = chosen.Given?.petList ?? [];
        allPoint = chosen.Points;
        (m_Ctrl.txtXi.Text, m_Ctrl.txtAllPoint.Text) = (Collections.NameOf(series), $"{allPoint}");
        m_Ctrl.txtJiangLiTishi.Text = DataManager.Instance.GetPetDataCollectTipById(series.ID);
        Collections.ShowStars(m_Ctrl.imgXing, series, allPoint);
        // The count is tested as well, because TrueForAll is true for a series without kinds.
        var isAllSji = smallPetInfos.Count > 0 && series.collectInfo.TrueForAll(entry => smallPetInfos.ContainsKey(entry.petId));
        m_Ctrl.txtNoTishi.SetActiveEx(!isAllSji);
        m_Ctrl.txtTijiaoTishi.SetActiveEx(isAllSji);
        _pets.Show(Entries(series));
        // A pet that has just been given, or taken home, stays in view.
        _pets.PickSoon(Math.Max(0, series.collectInfo.FindIndex(entry => entry.petId == petId)));
        // Draws the tiers at once, with none reached or claimed, until the answer to the request
        // below fills them in.
        ShowClaimed();
        AskForTier();
    }

    private void AskForTier()
    {
        if (petDataDefine != null)
            ClientSendProtocolMsg.SendGetPetCollectRewardList(petDataDefine.ID, ShownRid);
    }

    /// <summary>
    /// petId and _picks must be up to date before ShowButtons, which reads both.
    /// </summary>
    private void OnClickShouJiPet(long id)
    {
        petId = id;
        _picks++;
        var pet = CollectedPet.Of(smallPetInfos.GetValueOrDefault(id));
        // The former figure has to end before the next is drawn under the same name in the same
        // scope.
        _figure.End();
        m_Ctrl.Show(_figure, "PetTiJiao", id, pet, "");
        m_Ctrl.txtPoint.Text = pet == null ? "" : $"{Text(TextId.Score)}:{pet.Score}";
        m_Ctrl.txtHuiLu.Text = $"{pet?.Reheated ?? 0}";
        ShowButtons();
    }

    /// <summary>A series whose reward has been taken gives no pet back, but can begin anew. It also grows on, once the player chooses a
    /// kind that is missing.</summary>
    private void ShowButtons()
    {
        var (isGiven, isClaimed) = (smallPetInfos.ContainsKey(petId), lingqu >= 1);
        // With a claimed reward, a given kind or the automatic pick counts as over. If the player
        // then picks a missing kind, _picks is 2 and the button for giving appears instead.
        var isOver = isClaimed && (isGiven || _picks <= 1);
        // Once the reward is told, exactly one of the three buttons is on: give for a missing
        // kind, take home for a given one without a claimed reward, begin anew when it is over.
        // Before that, all three are off.
        m_Ctrl.btnTiJiao.SetActiveEx(lingqu != null && !isGiven && !isOver);
        // Whoever has all rewards needn't go on.
        if (HasAllRewards)
            m_Ctrl.txtNoTishi.SetActiveEx(false);
        m_Ctrl.btnQingChu.SetActiveEx(lingqu != null && isGiven && !isClaimed);
        m_Ctrl.btnChongZi.SetActiveEx(isOver);
        m_Ctrl.txtTiJiao.SetActiveEx(isOver);
    }

    private void Clean(TextId question, string name, familyBattleReward price, bool isAll)
    {
        // A pet taken home needs a free place. Beginning anew skips this check.
        if (!isAll && Shown.petInfos.Count >= Belongings.MostPets)
        {
            Tip(TextId.PetPlacesAreFull);
            return;
        }

        // Captured before the question, so that the answer applies to the pet and role it was
        // asked about, even if another is picked meanwhile. The id is that of the shown pet with
        // isAll, too.
        var (id, kind, rid) = (petId, (ECurrecyType)price.currencyType, ShownRid);
        if (!Affords(rid, (kind, price.currencyValue)))
            return;
        GameUIManager.Instance.OpenUI<UIConfirmMsgNewBoxScreen>(
            new UIConfirmMsgNewBoxScreenParameter(
                Text(question, name, StringUtil.CurrecyToString(kind, price.currencyValue, 24) ?? ""),
                answer =>
                {
                    if (answer == EResult.Yes)
                        ClientSendProtocolMsg.SendCleanPetCollectInfo(id, isAll, rid);
                },
                null, EBoxStyle.YesNo, isCanClose: true),
            isAsycLoad: true);
    }

    private void OnGetPetCollectRewardList(PetCollect_GetPetCollectRewardList.response answer)
    {
        // The player may have moved to another series while the answer was under way, and its
        // reward would then be shown for the wrong one.
        if (answer.type != petDataDefine?.ID)
            return;
        // The first id in the list is taken as the claimed tier. An empty or missing list becomes
        // None, which unlike null means that the server has answered.
        lingqu = answer.scIdList is [var best, ..] ? best : None;
        // Earlier picks no longer count as a choice: 3 becomes 1, while 0 stays 0 if the automatic
        // pick is still to come. After a claim the page therefore offers to begin anew.
        _picks = Math.Min(_picks, 1);
        ShowClaimed();
        // Which kinds can be given depends on lingqu, so the rows are drawn again.
        ShowPets();
    }

    /// <summary>
    /// Needs a chosen series; both callers make sure of one.
    /// </summary>
    private void ShowClaimed()
    {
        ShowButtons();
        var series = petDataDefine!;
        // A lookup keeps the order of its source, so the gifts of a tier run from the fewest
        // points up. A tier without entries gives an empty list instead of failing.
        var tiers = series.allCollectInfo.OrderBy(entry => entry.point).ToLookup(entry => entry.scId);
        // With tier 1 claimed and points for tier 2, only tier 2 is reached and it is unclaimed,
        // so it can be taken; tier 1 shows neither. With tier 2 claimed as well, it is both.
        _tiers.Show([.. Enumerable.Range(1, Tiers).Select(tier =>
            new CollectionTier(series.ID, tier, [.. tiers[tier]],
                IsReached: lingqu != null && tier == Reached, IsClaimed: tier == lingqu && tier == Reached))]);
    }
}

public sealed record CollectionSeries(PetDataDefine Row, petCollectInfo? Given)
{
    /// <summary>
    /// Adds up the scores of the given pets; a series without a record or without pets has 0.
    /// </summary>
    public long Points => Given?.petList.OrEmpty().Values.Sum(pet => pet.score) ?? 0;
}

/// <summary>A kind, the pet that was given for it, and whether the role has one that it could give.</summary>
public sealed record CollectionEntry(long PetId, smallPetInfo? Given, bool CanGive);

/// <summary>One of the rewards of a series. Only the highest that its points have reached can be claimed.</summary>
public sealed record CollectionTier(long Series, int Number, List<PetDataInfo> Gifts, bool IsReached, bool IsClaimed);

public class UIShouJiTijiaoXiItemCtrl : UISubCtrlBase
{
    public Image select, imgIcon;
    public Label txtName, txtNum;
    public List<Image> imgXing = [];
    public ButtonBase btn;
}

public class UIShouJiTijiaoXiItemScreen : Cell<UIShouJiTijiaoXiItemCtrl, CollectionSeries>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        m_Ctrl.txtName.Text = Collections.NameOf(Row.Row);
        m_Ctrl.txtNum.Text = $"{Row.Given?.petList.OrEmpty().Count ?? 0}/{Row.Row.collectInfo.Count}";
        m_Ctrl.imgIcon.Sprite = UITool.GetPetGroupIcon($"{Row.Row.ImageID}");
        Collections.ShowStars(m_Ctrl.imgXing, Row.Row, Row.Points);
    }

    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen);

    public override void Announce() => EventManager.OnClickShouJiBag.BroadcastMessage(Row.Row, Row.Given);
}

public class UIShouJiTijiaoPetItemCtrl : UISubCtrlBase
{
    public CommonPetCtrl petCtrl;
    public Label txtPoint;
    public Image select;
    public UIGrey grey;
    public Node canGive;
    public ButtonBase btn;
}

public class UIShouJiTijiaoPetItemScreen : Cell<UIShouJiTijiaoPetItemCtrl, CollectionEntry>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        m_Ctrl.petCtrl.Use<CommonPetScreen>().UpdatePet(Row.PetId, 0, 0, true, "");
        m_Ctrl.txtPoint.Text = Row.Given == null ? "" : $"+{Row.Given.score}";
        // The mark needs both: the kind is missing, and the role has a pet that would be taken for
        // it.
        m_Ctrl.canGive.SetActiveEx(Row is { Given: null, CanGive: true });
        // Both branches are needed, as a grey cell may be used again for a kind that was given.
        if (Row.Given == null)
            m_Ctrl.grey.Apply();
        else
            m_Ctrl.grey.UnApply();
    }

    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen);

    public override void Announce() => EventManager.OnClickShouJiPet.BroadcastMessage(Row.PetId, Row.Given);
}

public class UIShouJiTijiaoGiftCtrl : UISubCtrlBase { public UICommonItemCtrl item; public ButtonBase open; public Node taken; }
public class UIShouJiTijiaoLiWuCtrl : UISubCtrlBase
{
    public List<Image> imgStar = [];
    public Label txtPoint;
    public UIShouJiTijiaoGiftCtrl itemCtrl;
    public Node trans;
}

public class UIShouJiTijiaoLiWuScreen : Cell<UIShouJiTijiaoLiWuCtrl, CollectionTier>
{
    protected override void Fill()
    {
        // The gifts are sorted by points, so the first has the lowest threshold of the tier.
        // Without gifts the text is blank.
        m_Ctrl.txtPoint.Text = Row.Gifts is [var first, ..] ? $"{first.point}" : "";
        // Only the image at Number - 1 is on, so tier 2 shows imgStar[1] alone.
        for (var i = 0; i < m_Ctrl.imgStar.Count; i++)
            m_Ctrl.imgStar[i].SetActiveEx(i == Row.Number - 1);
        // Makes one copy of the gift cell per gift. Each leads to the same Claim, which takes the
        // tier as a whole.
        Now.Copies(m_Ctrl.itemCtrl, m_Ctrl.trans, Row.Gifts, (cell, gift) =>
        {
            cell.item.Use<UICommonItemScreen>(new UICommonItemScreenParameter(Claim)).UpdateItemById(gift.itemId, gift.itemNum, -1);
            Now.On(cell.open.Clicked, Claim);
            cell.open.SetActiveEx(Row is { IsReached: true, IsClaimed: false });
            cell.taken.SetActiveEx(Row.IsClaimed);
        });
    }

    /// <summary>
    /// Reached from the gift itself and from the button over it, so the state is tested here and
    /// not left to the button being hidden.
    /// </summary>
    private void Claim()
    {
        // The click shows what the gift is, too: taking it is another matter.
        if (Row is not { IsReached: true, IsClaimed: false } tier)
            return;
        // The tier, the owner and the role id are held for the question, since the row may show
        // something else by the time it is answered.
        var (owner, rid) = (Shown, ShownRid);
        // The bag must have room for all gifts of the tier together, not for the clicked one
        // alone.
        Ask(Text(TextId.AskToTakeCollectionReward, tier.Number),
            () => owner.Belongings.HasRoom(tier.Gifts.Select(gift => ((long)gift.itemId, (long)gift.itemNum))) ? 0 : TextId.BagIsFull,
            () =>
            {
                // What the gift is, the same click has shown under the question.
                GameUIManager.Instance.CloseUI<UIItemDetailsScreen>();
                ClientSendProtocolMsg.SendGetPetCollectReward(tier.Series, tier.Number, rid);
            });
    }
}
