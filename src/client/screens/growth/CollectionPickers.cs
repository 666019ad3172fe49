/*
 * Lets a role pick one pet, out of those it carries and those on one page of its depot, to give to
 * a series of the collection or to photograph for the album. The generic base fills both lists,
 * keeps one choice across them and passes it through Confirm to Send; the derived screens supply
 * the rules, the question and the messages. A tap on a cell ends in Choose, which shows the pet
 * and moves the mark. Turning a page asks for its pets, and the lists and arrows are redrawn in
 * ShowStored when they come.
 */
namespace Client;

public abstract class CollectionPickerCtrl : UICtrlBase
{
    public ButtonBase btnLeft, btnRight, btn;
    public ReuseLayout reuseBag, reuseBichu;
    public Label txtPage, txtName, txtHp, txtAtc, txtDef, txtAgi, txtPoint;
    public RawImage raw;
    public Node hint;
    public Image imgLevel;
    public UISetProperty setProperty;
}

/// <summary>A pet that the role carries, or one in its depot.</summary>
public sealed record PickablePet(PetInfo Pet, bool IsStored, bool IsBarred);

/// <summary>Chooses one of the pets that the role in front carries or has stored.</summary>
public abstract class CollectionPicker<C, P>(string template) : Screen<C, P>(template)
    where C : CollectionPickerCtrl where P : ScreenParameter
{
    private const float FigureScale = 0.7f;

    private PetFigure _figure;
    private Rows<PickablePet> _carried, _stored;
    private PickablePet? _chosen;
    /// <summary>
    /// The depot page that is asked for and shown, counted from 1.
    /// </summary>
    private int respotiPetDepotIndex;

    /// <summary>
    /// At least 1, so that the remainder in Turn has no zero divisor and the page text reads 1/1
    /// for a role without depot places.
    /// </summary>
    private int Pages => (int)Math.Max(1, Shown.roleAttr.petDepotPlace);

    protected abstract string Key { get; }
    protected abstract Type BagCell { get; }
    protected abstract Type DepotCell { get; }
    /// <summary>
    /// A pet that doesn't fit is left out of the lists, while one that RefusalOf turns down stays
    /// in them, grey and at the end.
    /// </summary>
    protected virtual bool Fits(PetInfo pet) => true;
    protected virtual long ScoreOf(PetInfo pet) => pet.score;

    /// <summary>Why a pet can't be chosen; 0 when it can.</summary>
    protected virtual TextId RefusalOf(PetInfo pet, bool isStored) => 0;
    protected abstract void Send(PetInfo pet, bool isStored);
    /// <summary>
    /// Nothing is sent and the window stays open until yes is called. Without an override that
    /// happens at once.
    /// </summary>
    protected virtual void Confirm(PetInfo pet, bool isStored, Action yes) => yes();
    protected virtual void ShowMore(PetInfo pet) { }

    /// <summary>
    /// The choice, the figure and both lists must be set before the handlers and the first
    /// ShowStored, because ShowPage reads the counts of both lists.
    /// </summary>
    protected override void Open()
    {
        (_chosen, respotiPetDepotIndex) = (null, 1);
        _figure = new(Now, Key, m_Ctrl.raw, FigureScale);
        (_carried, _stored) = (List(m_Ctrl.reuseBag, BagCell), List(m_Ctrl.reuseBichu, DepotCell));
        foreach (var part in new Component[] { m_Ctrl.raw, m_Ctrl.setProperty, m_Ctrl.imgLevel })
            part.SetActiveEx(false);
        foreach (var text in new[] { m_Ctrl.txtName, m_Ctrl.txtHp, m_Ctrl.txtAtc, m_Ctrl.txtDef, m_Ctrl.txtAgi, m_Ctrl.txtPoint })
            text.Text = "";
        m_Ctrl.hint.Active = true;
        Now.On(m_Ctrl.btnLeft.Clicked, () => Turn(-1));
        Now.On(m_Ctrl.btnRight.Clicked, () => Turn(1));
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            if (_chosen == null)
            {
                Tip(TextId.ChoosePetFirst);
                return;
            }

            // Pet and place are taken out of _chosen before the question, so that another choice
            // made meanwhile can't change what is sent.
            var (pet, isStored) = (_chosen.Pet, _chosen.IsStored);
            Confirm(pet, isStored, () =>
            {
                Send(pet, isStored);
                CloseSelf();
            });
        });
        Now.OnStoredPets(isAll: false, ShowStored);
        _carried.Follow(() => Offered(Shown.petInfos.Values, isStored: false));
        // A single carried pet that isn't barred is picked without a tap. With two carried pets,
        // or one that is locked and therefore barred, the player has to choose. Depot pets don't
        // count here, as none are listed yet.
        if (_carried.All is [{ IsBarred: false }])
            _carried.PickOnly();
        // Shows an empty depot, with page text and arrows, until the first page arrives.
        ShowStored([]);
        Now.OnOwned(ShowPage);
        Request();
    }

    private Rows<PickablePet> List(ReuseLayout list, Type cell)
    {
        // The pet is handed over beside the row because Offered builds new PickablePet records
        // each time it runs, while the pet is what a row stands for.
        var rows = new Rows<PickablePet>(Now, list, cell, one => one.Pet);
        rows.Picked += (one, _) => Choose(one);
        return rows;
    }

    /// <summary>Those that would be refused come last.</summary>
    private IEnumerable<PickablePet> Offered(IEnumerable<PetInfo> pets, bool isStored) =>
        pets.Where(Fits).Select(pet => new PickablePet(pet, isStored, RefusalOf(pet, isStored) != 0)).OrderBy(one => one.IsBarred);

    /// <summary>
    /// Replaces the listed depot page but leaves _chosen alone, so a pet chosen on one page can
    /// still be sent while another is shown. The sort in Offered is stable: pets keep their order
    /// among the free and among the barred.
    /// </summary>
    private void ShowStored(IEnumerable<PetInfo> pets)
    {
        _stored.Show([.. Offered(pets, isStored: true)]);
        ShowPage();
    }

    private void ShowPage()
    {
        // Grey while nothing is chosen and there is nothing to choose from. Of the depot, this
        // counts the page that is listed.
        m_Ctrl.btn.Node.SetGrey(_chosen == null && _carried.All.Count + _stored.All.Count == 0);
        m_Ctrl.txtPage.Text = $"{Text(TextId.PrivateDepotPage)}{respotiPetDepotIndex}/{Pages}";
        PageArrows.Show(m_Ctrl.btnLeft, m_Ctrl.btnRight, respotiPetDepotIndex, Pages, isRing: true);
    }

    private void Turn(int by)
    {
        // Goes round at both ends. With 3 pages, back from 1 gives (0 - 1 + 3) % 3 + 1 = 3, and on
        // from 3 gives (2 + 1 + 3) % 3 + 1 = 1. Adding Pages matters because % keeps a minus sign
        // in C#. The new number is drawn once ShowPage runs again.
        respotiPetDepotIndex = (respotiPetDepotIndex - 1 + by + Pages) % Pages + 1;
        Request();
    }

    private void Request() => Now.Asks(() => StoredPets.Ask(ShownRid, respotiPetDepotIndex));

    private void Choose(PickablePet one)
    {
        // Asks for the refusal again instead of trusting IsBarred, which dates from when the list
        // was filled; the pet may have been locked or sent out since. A refused pet leaves the
        // earlier choice in force, so the marks are drawn anew to return to it.
        if (RefusalOf(one.Pet, one.IsStored) is not 0 and var refusal)
        {
            Tip(refusal);
            (one.IsStored ? _stored : _carried).Forget();
            Remark();
            return;
        }

        _chosen = one;
        (one.IsStored ? _carried : _stored).Forget();
        Remark();
        var pet = one.Pet;
        m_Ctrl.hint.Active = false;
        _figure.Show(pet.ShownImage, 0, pet.lightEffectId);
        m_Ctrl.setProperty.SetProperty(pet);
        m_Ctrl.setProperty.SetActiveEx(true);
        var kind = Common.m_Configs.GetMonsterByID(pet.petId);
        // The stars need both the feature to be open and a known kind, since the sprite is made
        // from the kind.
        m_Ctrl.imgLevel.SetActiveEx(DataManager.Instance.isOpenPetUpStar && kind != null);
        if (kind != null)
            m_Ctrl.imgLevel.Sprite = UITool.GetLevelSprite(kind, (int)pet.petStar);
        m_Ctrl.txtName.Text = Singleton<PetLogic>.Instance.GetPetName(pet);
        m_Ctrl.txtPoint.Text = $"{Text(TextId.Score)}:{ScoreOf(pet)}";
        m_Ctrl.txtHp.Text = $"{pet.hpMax}";
        m_Ctrl.txtAtc.Text = $"{pet.physicalAttack}";
        m_Ctrl.txtDef.Text = $"{pet.physicalDefense}";
        m_Ctrl.txtAgi.Text = $"{pet.agile}";
        ShowMore(pet);
    }

    /// <summary>One mark for both lists: at the pet that is sent.</summary>
    private void Remark()
    {
        foreach (var list in new[] { m_Ctrl.reuseBag, m_Ctrl.reuseBichu })
        {
            // Cells that have no ctrl yet are passed over, since Mark writes to their widgets.
            // PickablePet is a record, so == compares pet, place and bar, and a row built anew
            // with the same three still gets the mark. While nothing is chosen no cell matches.
            foreach (var cell in list.subScreenList.Where(cell => cell.ctrl != null).OfType<ICell<PickablePet>>())
                cell.Mark(cell.Row == _chosen);
        }
    }
}

public abstract class PickablePetCtrl : UISubCtrlBase
{
    public Image imgIcon, imgGou;
    public ButtonBase btn;
    [Optional] public Label? txtLevel;
    [Optional] public Node? imgStop;
}

public abstract class PickablePetScreen<C> : Cell<C, PickablePet>
    where C : PickablePetCtrl
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        m_Ctrl.imgIcon.Sprite = UITool.GetHeadSprite(Row.Pet.ShownImage);
        m_Ctrl.imgIcon.Node.SetGrey(Row.IsBarred);
        if (m_Ctrl.txtLevel != null)
            m_Ctrl.txtLevel.Text = StringUtil.GetLevel(Row.Pet.trans, Row.Pet.level);
        // A cell without this node is complete here, so what every cell needs must be set above.
        if (m_Ctrl.imgStop is not { } mark)
            return;
        mark.Active = Row.IsBarred;
        // The lock goes before the status: a locked pet that is also ridden shows the lock. The
        // picture is set for free pets too, whose mark is hidden by the line above.
        mark.Get<Image>()!.Sprite = Row.Pet.petLock == 1 ? UITool.FromAtlas("uispr_public", "img_lock")
            : UITool.FromAtlas("uispr_uipet", Row.Pet.status == (long)PetStatus.RIDE ? "img_pet_qi" : "img_pet_zhan");
    }

    public override void Mark(bool chosen) => m_Ctrl.imgGou.SetActiveEx(chosen);

    public override void Announce() => EventManager.OnShouJiTiJIao.BroadcastMessage(Row.Pet, Row.Pet.petIndex, Row.IsStored, m_Ctrl.imgGou);
}

public record UIShouJiBiChuTiJiaoScreenParameter(long petId, PetDataDefine petDataDefine) : ScreenParameter
{
    /// <summary>Whether the series gives no pet back any more.</summary>
    public bool IsClaimed { get; init; }

    /// <summary>Whether nothing more can be won with it.</summary>
    public bool HasAllRewards { get; init; }

    /// <summary>What the series is worth, and the reward that can be claimed for it; 0 for none.</summary>
    public long Points { get; init; }
    public int Waiting { get; init; }
}
public class UIShouJiBiChuTiJiaoCtrl : CollectionPickerCtrl { [Optional] public Label? txtNeed; }

/// <summary>Which pet of a kind to give to the collection. It must be worth enough.</summary>
public class UIShouJiBiChuTiJiaoScreen()
    : CollectionPicker<UIShouJiBiChuTiJiaoCtrl, UIShouJiBiChuTiJiaoScreenParameter>(UIConst.UIShouJiBiChuTiJiao)
{
    protected override string Key => "BiChuPet";
    protected override Type BagCell => typeof(UIShouJiBiChuTiJiaoBagItemScreen);
    protected override Type DepotCell => typeof(UIShouJiBiChuTiJiaoCKuItemScreen);

    /// <summary>
    /// The least bare score that the series takes for this kind. It is 0 if the kind has no entry,
    /// the same fallback as in Collections.Takes, so text and filter agree.
    /// </summary>
    private int score => m_Param?.petDataDefine.collectInfo.Find(entry => entry.petId == m_Param.petId)?.point ?? 0;

    protected override void Open()
    {
        base.Open();
        if (m_Ctrl.txtNeed != null && m_Param != null)
            m_Ctrl.txtNeed.Text = Text(TextId.CollectionTakes, score, DataManager.Instance.GetPetNameById(m_Param.petId));
    }

    /// <summary>
    /// Without a parameter no pet fits and both lists stay empty, which is why Confirm can rely on
    /// m_Param.
    /// </summary>
    protected override bool Fits(PetInfo pet) => m_Param != null && Collections.Takes(m_Param.petDataDefine, m_Param.petId, pet);
    /// <summary>
    /// Takes measures the bare score, so that is the number to show beside the one that is needed.
    /// </summary>
    protected override long ScoreOf(PetInfo pet) => pet.BareScore;
    protected override TextId RefusalOf(PetInfo pet, bool isStored) => Collections.WhyKept(pet, isStored);

    protected override void Confirm(PetInfo pet, bool isStored, Action yes)
    {
        var (name, fee) = (Singleton<PetLogic>.Instance.GetNamesAndLevels([pet]), Common.m_Configs.GetConfig().delPetCollectOneFeed);
        var price = StringUtil.CurrecyToString((ECurrecyType)fee.currencyType, fee.currencyValue, 24) ?? "";
        // Warns when the pet would lift the series past the reward that waits. If reward 1 needs
        // 100 points and reward 2 needs 200, then with 150 points and reward 1 waiting, a pet of
        // 60 reaches 210 and reward 2, so the warning appears; one of 40 reaches 190 and it
        // doesn't. Comparing the numbers of rewards requires them to rise with their points.
        var isLost = m_Param!.Waiting > 0
            && Collections.RewardAt(m_Param.petDataDefine, m_Param.Points + pet.BareScore) > m_Param.Waiting;
        // The price is named while the series isn't claimed. The check handed to Ask concerns
        // carried pets; for a stored one it gives 0, no objection.
        Ask((m_Param.IsClaimed ? Text(TextId.AskToHandPetOver, name) : Text(TextId.AskToCollect, name, price))
            + (isLost ? "\n" + Text(TextId.CollectionRewardGoes, m_Param.Waiting) : "")
            + (m_Param.HasAllRewards ? "\n" + Text(TextId.CollectionRewardsAreTaken) : ""),
            () => isStored ? 0 : Shown.Belongings.WhyNot([pet], Aim.Use), yes);
    }

    protected override void Send(PetInfo pet, bool isStored)
    {
        // A stored pet is named by its uniqueIndex and a carried one by its petIndex, so each
        // message must get its own kind of number.
        if (isStored)
            ClientSendProtocolMsg.SendUploadPetCollectFromDepot(pet.uniqueIndex, ShownRid);
        else
            ClientSendProtocolMsg.SendUploadPetCollect(pet.petIndex, ShownRid);
    }
}

public class UIShouJiBiChuTiJiaoBagItemCtrl : PickablePetCtrl;
public class UIShouJiBiChuTiJiaoBagItemScreen : PickablePetScreen<UIShouJiBiChuTiJiaoBagItemCtrl>;
public class UIShouJiBiChuTiJiaoCKuItemCtrl : PickablePetCtrl;
public class UIShouJiBiChuTiJiaoCKuItemScreen : PickablePetScreen<UIShouJiBiChuTiJiaoCKuItemCtrl>;

public record UIShouJiMyTiJiaoScreenParameter(long index) : ScreenParameter;
public class UIShouJiMyTiJiaoCtrl : CollectionPickerCtrl { public Label txtLevel; }

/// <summary>Which pet to photograph for a place of the album. The role keeps it.</summary>
public class UIShouJiMyTiJiaoScreen() : CollectionPicker<UIShouJiMyTiJiaoCtrl, UIShouJiMyTiJiaoScreenParameter>(UIConst.UIShouJiMyTiJiao)
{
    protected override string Key => "ZhaoXiangPet";
    protected override Type BagCell => typeof(UIShouJiMyTiJiaoBagItemScreen);
    protected override Type DepotCell => typeof(UIShouJiMyTiJiaoBiChuItemScreen);
    protected override void ShowMore(PetInfo pet) => m_Ctrl.txtLevel.Text = StringUtil.GetLevel(pet.trans, pet.level);

    protected override void Send(PetInfo pet, bool isStored)
    {
        if (isStored)
            ClientSendProtocolMsg.SendUploadPetPhotoFromDepot(pet.uniqueIndex, m_Param!.index, ShownRid);
        else
            ClientSendProtocolMsg.SendGetPetPhotoList(pet.petIndex, m_Param!.index, ShownRid);
    }
}

public class UIShouJiMyTiJiaoBagItemCtrl : PickablePetCtrl;
public class UIShouJiMyTiJiaoBagItemScreen : PickablePetScreen<UIShouJiMyTiJiaoBagItemCtrl>;
public class UIShouJiMyTiJiaoBiChuItemCtrl : PickablePetCtrl;
public class UIShouJiMyTiJiaoBiChuItemScreen : PickablePetScreen<UIShouJiMyTiJiaoBiChuItemCtrl>;
