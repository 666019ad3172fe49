/*
 * Packs things and pets of the shown role for a friend and sends them with a text for a fee. A
 * pick in the bag or among the pets becomes the current choice, OnPut moves it into enclosurePuts,
 * and a pick in the parcel takes it out again. Packing removes nothing from the bag itself, so
 * FillLists works out what is left by subtracting the parcel. FollowBag corrects parcel and choice
 * when the player's belongings change. OnSend asks for the fee and sends, and OnSent closes the
 * window once that is confirmed.
 */
namespace Client;

/// <summary>To whose account the parcel goes.</summary>
public record UIMailEnclosureScreenParameter : ScreenParameter
{
    public long rid;

    public string name = "";

    /// <summary>What the player had begun to write.</summary>
    public string text = "";

    /// <summary>Called with the text whenever it changes, and when it has been sent.</summary>
    public Action<string>? Written, Sent;
}

public class UIMailEnclosureCtrl : UICtrlBase
{
    public ReuseLayout reusePet, reuseBag, reusePut;
    public UICommonItemCtrl itemCtrl;
    public Node pet;
    public CommonPetCtrl petCtrl;
    public Label txtLevel;
    public ButtonBase btnSubtract, btnAdd, btnInput, btnPut, btn;
    public Label txtNum;
    public TextField inputField;
    public Node noPut;
}

/// <summary>Something that has been put into the parcel.</summary>
public class UIMailEnclosurePut
{
    public PetInfo? petInfo;
    public ItemInfo? itemInfo;
    public int num;
}

/// <summary>A place of the bag with what is left there once the parcel has been filled.</summary>
public sealed record ParcelPlace(long Place, ItemInfo? Item, long Left, bool IsLocked);

/// <summary>Packs things and pets for a friend. Sending them costs a fee.</summary>
public class UIMailEnclosureScreen() : Screen<UIMailEnclosureCtrl, UIMailEnclosureScreenParameter>(UIConst.UIMailEnclosure)
{
    /// <summary>
    /// The list of pets has at least this many places, empty ones included.
    /// </summary>
    private const int Carried = 5;

    private readonly List<UIMailEnclosurePut> enclosurePuts = [];
    private Rows<ParcelPlace> _bag;
    private Rows<(int Place, PetInfo? Pet)> _pets;
    private Rows<UIMailEnclosurePut> _puts;
    private ItemInfo? itemInfo;
    private PetInfo? petInfo;
    private int num, MaxNum;
    /// <summary>
    /// True from sending until the server has confirmed or refused; OnSent ignores answers outside
    /// that time.
    /// </summary>
    private bool _isSent;

    protected override void Loaded() => Life.Atlas("uispr_mailenclosure");

    protected override void Open()
    {
        enclosurePuts.Clear();
        // The key contains the receiver, so parcels for different friends are kept apart. The list
        // must be cleared before, or restored entries would join those of the last opening.
        Now.Keeps<List<UIMailEnclosurePut>>($"{UIConst.UIMailEnclosure}{m_Param?.rid}", () => [.. enclosurePuts], enclosurePuts.AddRange);
        _bag = new(Now, m_Ctrl.reuseBag, typeof(UIMailEnclosureBagItemScreen), key: place => place.Place);
        // Bag and pets share one choice, so a pick in either list makes the other forget its own.
        _bag.Picked += (place, _) =>
        {
            _pets.Forget();
            FillLists();
            Choose(place.Item, null, (int)place.Left);
        };
        // Empty places have no pet to tell them apart, so their number serves as the key.
        _pets = new(Now, m_Ctrl.reusePet, typeof(UIMailEnclosurePetScreen), key: place => place.Pet ?? (object)place.Place);
        _pets.Picked += (place, _) =>
        {
            _bag.Forget();
            FillLists();
            Choose(null, place.Pet, 1);
        };
        _puts = new(Now, m_Ctrl.reusePut, typeof(UIMailEnclosureItemScreen), key: put => put) { Buttons = [m_Ctrl.btn] };
        _puts.Picked += (put, _) =>
        {
            // Once the entry is gone, ShowLists counts its number as left in the bag again.
            enclosurePuts.Remove(put);
            ShowLists();
        };
        ChatInput.Write(m_Ctrl.inputField, m_Param?.text ?? "");
        Now.On(m_Ctrl.inputField.Changed, text => m_Param?.Written?.Invoke(text));
        Now.On(m_Ctrl.btnAdd.Clicked, () => SetNum(num + 1));
        Now.On(m_Ctrl.btnSubtract.Clicked, () => SetNum(num - 1));
        Now.AsksNumber(m_Ctrl.btnInput, () => num, SetNum);
        Now.On(m_Ctrl.btnPut.Clicked, OnPut);
        Now.On(m_Ctrl.btn.Clicked, OnSend);
        _isSent = false;
        Now.AnswerOrRefusal<NewEmail_SendNewEmailMsgIsOk.request>(OnSent);
        LetterPage.CloseOnceParted(Now, m_Param?.rid ?? 0, CloseSelf);
        FollowBag();
        Now.OnOwned(FollowBag);
    }

    /// <summary>Letters that were written before are confirmed, too.</summary>
    private void OnSent(NewEmail_SendNewEmailMsgIsOk.request answer)
    {
        // A confirmed letter without things can't be this parcel. A refusal passes this check,
        // clears the flag and leaves the window open with the parcel intact.
        if (!_isSent || answer is { isOK: true, NewEmailfMsgInfo.hasThing: false })
            return;
        _isSent = false;
        if (answer.isOK)
            CloseSelf();
    }

    /// <summary>What has gone from the bag is in the parcel no more.</summary>
    private void FollowBag()
    {
        bool IsHeld(ItemInfo? item, PetInfo? pet) =>
            item != null ? Shown.itemInfos.ContainsValue(item) : pet != null && Shown.petInfos.ContainsValue(pet);
        enclosurePuts.RemoveAll(put => !IsHeld(put.itemInfo, put.petInfo));
        // If 8 of a stack were packed and only 5 remain in it, the entry drops to 5. A pet has no
        // stack and counts as 1.
        enclosurePuts.ForEach(put => put.num = (int)Math.Min(put.num, put.itemInfo?.overlay ?? 1));
        // This is also true when nothing is chosen, as IsHeld is false for two nulls.
        if (!IsHeld(itemInfo, petInfo))
        {
            ShowLists();
            return;
        }

        FillLists();
        // No place of the bag is chosen while a pet is, and a pet needs no new number.
        if (_bag.Chosen.FirstOrDefault() is not { } place)
            return;
        // Choose sets the number back to 1, so it is saved first and then bounded anew: 7 wanted
        // with 4 left become 4.
        var wanted = num;
        Choose(itemInfo, null, (int)place.Left);
        SetNum(wanted);
    }

    private void SetNum(long wanted)
    {
        // With 9 at most, 12 becomes 9 and -3 becomes 1. The upper bound is applied last, so a
        // maximum of 0 gives 0, and the result fits an int before the cast.
        num = (int)Math.Min(MaxNum, Math.Max(1, wanted));
        m_Ctrl.txtNum.Text = $"{num}";
        Stepper.Bound(m_Ctrl.btnSubtract, m_Ctrl.btnAdd, num, 1, MaxNum);
    }

    private void Choose(ItemInfo? item, PetInfo? pet, int most)
    {
        itemInfo = item;
        petInfo = pet;
        // Must be set before SetNum, which bounds the number by it.
        MaxNum = most;
        SetNum(1);
        m_Ctrl.pet.SetActiveEx(pet != null);
        ThingCells.Show(m_Ctrl.itemCtrl, m_Ctrl.petCtrl, item, item?.overlay ?? 0, pet);
        if (pet == null)
            return;
        var star = DataManager.Instance.isOpenPetUpStar ? $"[{Singleton<PetLogic>.Instance.GetPetStarText(pet.petStar, pet.petId)}]" : "";
        m_Ctrl.txtLevel.Text = star + Text(TextId.RebirthsAndLevel, pet.trans, pet.level);
    }

    /// <summary>With nothing chosen.</summary>
    private void ShowLists()
    {
        Choose(null, null, 0);
        _bag.Forget();
        _pets.Forget();
        _puts.Forget();
        FillLists();
    }

    /// <summary>What is left of the bag and the pets, and what is in the parcel.</summary>
    private void FillLists()
    {
        var bag = DataManager.Instance.GetBagAllItem(ShownRid, ItemStorge.BAG);
        _bag.Show([.. Enumerable.Range(1, Shown.BagPlaces).Select(i =>
        {
            var item = bag.GetValueOrDefault(i)?.itemInfo;
            // A stack of 10 with 4 in the parcel leaves 6. At 0 the place stays in the list but
            // shows no item. An empty place matches no entry and also gives 0.
            var left = (item?.overlay ?? 0)
                - enclosurePuts.Where(put => put.itemInfo != null && put.itemInfo.itemIndex == item?.itemIndex).Sum(put => put.num);
            return new ParcelPlace(i, left > 0 ? item : null, left, i > Shown.roleAttr.bagNum);
        })], stay: true);
        var free = Shown.petInfos.Values.Where(pet => !enclosurePuts.Exists(put => put.petInfo?.petIndex == pet.petIndex))
            .OrderBy(pet => pet.petIndex).ToList();
        // Two free pets give five rows, three of them empty; seven give seven.
        _pets.Show([.. Enumerable.Range(0, Math.Max(Carried, free.Count)).Select(i => (i, free.ElementAtOrDefault(i)))], stay: true);
        // Grey when every pet and every item is already packed, or there were none.
        m_Ctrl.btnPut.Node.SetGrey(free.Count == 0 && _bag.All.All(place => place.Item == null));
        _puts.Show([.. enclosurePuts], stay: true);
        m_Ctrl.noPut.SetActiveEx(enclosurePuts.Count == 0);
    }

    private void OnPut()
    {
        if (itemInfo == null && petInfo == null)
        {
            Tip(TextId.ChooseItemOrPetFirst);
            return;
        }

        // One entry for each item: the dictionary built on sending would throw on a repeated
        // itemIndex. The sum can't exceed the stack, as num is bounded by what the parcel has left
        // over.
        if (itemInfo != null && enclosurePuts.Find(put => put.itemInfo?.itemIndex == itemInfo.itemIndex) is { } same)
            same.num += num;
        else
            enclosurePuts.Add(new() { itemInfo = itemInfo, petInfo = petInfo, num = num });
        ShowLists();
    }

    private void OnSend()
    {
        if (Common.m_Configs.GetConfig().sendEmailThingFee is not { } fee || m_Param is not { rid: var to } parcel)
            return;
        if (enclosurePuts.Count == 0)
        {
            Tip(TextId.ChooseItemOrPetFirst);
            return;
        }

        // The contents are recorded now, to be compared when the player has answered the question.
        var (money, price, asked) = ((ECurrecyType)fee.currencyType, fee.currencyValue, Contents());
        var question = Text(TextId.AskToSendAttachment, StringUtil.CurrecyToString(money, price, 24) ?? "", parcel.name);
        // The last argument returns 0 while the parcel is as it was when asked about. If the bag
        // has shrunk an entry from 5 to 3 meanwhile, it returns the text that says so.
        AskToPay(question, money, price, ShownRid, () =>
        {
            // Set before the message goes out, so that OnSent recognises its confirmation.
            _isSent = true;
            parcel.Sent?.Invoke(m_Ctrl.inputField.Text);
            ClientSendProtocolMsg.SendNewEmailMsg(to, m_Ctrl.inputField.Text,
                enclosurePuts.Where(put => put.itemInfo != null)
                    .ToDictionary(put => put.itemInfo!.itemIndex,
                        put => new thingIndexInfo { index = put.itemInfo!.itemIndex, num = put.num }),
                [.. enclosurePuts.Where(put => put.petInfo != null).Select(put => put.petInfo!.petIndex)], [], ShownRid);
        }, () => asked.SequenceEqual(Contents()) ? 0 : TextId.ParcelHasChanged);

        // The number is copied beside the entry because entries are changed in place; comparing
        // the entries alone would miss that.
        List<(UIMailEnclosurePut Put, int Number)> Contents() => [.. enclosurePuts.Select(put => (put, put.num))];
    }
}

public class UIMailEnclosureBagItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl itemCtrl;
    public Image imgLock, imgSelect, stop;
    public ButtonBase btn;
}
public class UIMailEnclosureBagItemScreen : Cell<UIMailEnclosureBagItemCtrl, ParcelPlace>
{
    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);

    protected override void Fill()
    {
        m_Ctrl.imgLock.SetActiveEx(Row.IsLocked);
        m_Ctrl.itemCtrl.SetActiveEx(Row.Item != null);
        // 0 means that the item may be sent. Any other value is the text shown on a click, in
        // place of picking.
        var refusal = ThingCells.WhyKept(Shown, Row.Item);
        m_Ctrl.stop.SetActiveEx(refusal != 0);
        // Shows what is left outside the parcel, not the size of the stack.
        if (Row.Item is { } item)
            m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemByInfo(item, Row.Left, item.itemIndex);
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            if (refusal != 0)
                Tip(refusal);
            else if (Row.Item != null)
                Pick();
        });
    }

    /// <summary>
    /// The click handler picks only when there is an item, which this relies on.
    /// </summary>
    public override void Announce() => EventManager.OnClickBourseAddItem.BroadcastMessage(Row.Item!, Row.Left, m_Ctrl.imgSelect.Node);
}

public class UIMailEnclosurePetCtrl : UISubCtrlBase { public CommonPetCtrl petCtrl; public Image select, stop; public ButtonBase btn; }
public class UIMailEnclosurePetScreen : Cell<UIMailEnclosurePetCtrl, (int Place, PetInfo? Pet)>
{
    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen);

    protected override void Fill()
    {
        m_Ctrl.petCtrl.SetActiveEx(Row.Pet != null);
        m_Ctrl.btn.SetActiveEx(Row.Pet != null);
        m_Ctrl.stop.SetActiveEx(false);
        // An empty place ends here and gets no click handler, so Announce can count on a pet.
        if (Row.Pet is not { } pet)
            return;
        var refusal = ThingCells.WhyKept(Shown, pet);
        m_Ctrl.stop.SetActiveEx(refusal != 0);
        m_Ctrl.petCtrl.Use<CommonPetScreen>().UpdatePet(pet);
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            if (refusal != 0)
                Tip(refusal);
            else
                Pick();
        });
    }

    public override void Announce() => EventManager.OnClickBourseBag.BroadcastMessage(Row.Pet!, Row.Pet!.petIndex, m_Ctrl.select.Node);
}

public class UIMailEnclosureItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl itemCtrl;
    public CommonPetCtrl petCtrl;
    public ButtonBase btn;
}
public class UIMailEnclosureItemScreen : Cell<UIMailEnclosureItemCtrl, UIMailEnclosurePut>
{
    protected override void Fill()
    {
        // The number is the one packed, which may be less than the stack holds.
        ThingCells.Show(m_Ctrl.itemCtrl, m_Ctrl.petCtrl, Row.itemInfo, Row.num, Row.petInfo);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Announce() => EventManager.OnClickUIMailEnclosureItem.BroadcastMessage(Row);
}
