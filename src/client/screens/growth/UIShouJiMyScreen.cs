/*
 * Shows the album of the role with its name and owner, and lets the player add, delete and
 * exchange photos. The server's list fills petCollectInfos, from which the rows are built; changes
 * are not made locally, but their answers request the list again. JiaoHuan decides what a click
 * does: in exchange mode two clicks form a pair, with index holding the first place, and otherwise
 * a click deletes a photo or opens the screen for adding one.
 */
namespace Client;

public class UIShouJiMyCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public Image imgIcon, select;
    public Label txtName;
    [Optional] public Label? txtLevel;
    public TextField inputField;
    public ButtonBase btnZhengli, btnQuxiao;
}

/// <summary>The role's album: sixteen places for photos of pets, which can be exchanged.</summary>
public class UIShouJiMyScreen : Page<UIShouJiMyCtrl>
{
    private const int Places = 16, None = -1;

    private Dictionary<long, photoPetInfo>? petCollectInfos;                // none until the server has told them
    private Rows<AlbumPlace> _places;
    private bool JiaoHuan;
    private int index = None;                                              // the first of two places that are to be exchanged

    protected override void Open()
    {
        (petCollectInfos, index) = (null, None);
        _places = new(Now, m_Ctrl.reuseLayout, typeof(UIShouJiMyItemScreen), place => place.Number);
        _places.Picked += (place, _) => OnClick(place);
        Now.Answer<PetCollect_GetPetPhotoList.response>(answer =>
        {
            petCollectInfos = answer.collectInfo.OrEmpty();
            ShowName(answer.name);
            ShowPlaces();
        });
        // Players without a name for letters go there by that of their first role, whose album this needn't be.
        ShowOwner(UITool.GetHeadSprite(Shown.roleAttr.headId), Shown.roleAttr.name);
        Now.Answer<NewEmail_GetNewFriendRoleInfo.response>(answer =>
        {
            // The request at the end of Open asks for the shown role, but such an answer can also
            // concern another one, and is then ignored.
            if (answer.isFristName && answer.tarGetRid == ShownRid)
                ShowOwner(UITool.GetMail((int)answer.headId), answer.name);
        });
        // This answer and the four after it only say that something has changed. The new list is
        // what redraws the places, through the handler above.
        Now.Answer<PetCollect_ChangePetPhotoPos.response>(_ => ClientSendProtocolMsg.SendGetPetPhotoList(ShownRid));
        Now.Answer<PetCollect_UploadPetPhotoFromCollect.response>(_ => ClientSendProtocolMsg.SendGetPetPhotoList(ShownRid));
        Now.Answer<PetCollect_DeletePetPhoto.response>(_ => ClientSendProtocolMsg.SendGetPetPhotoList(ShownRid));
        Now.Answer<PetCollect_UploadPetPhotoFromDepot.response>(_ => ClientSendProtocolMsg.SendGetPetPhotoList(ShownRid));
        Now.Answer<PetCollect_UploadPetPhotoFromBag.response>(_ => ClientSendProtocolMsg.SendGetPetPhotoList(ShownRid));
        Now.Answer<PetCollect_AddPhotoName.response>(answer => ShowName(answer.name));
        // A refused name is replaced by the stored one, which comes with the list.
        Now.Refused<PetCollect_AddPhotoName.response>(_ => ClientSendProtocolMsg.SendGetPetPhotoList(ShownRid));
        Now.On(m_Ctrl.btnZhengli.Clicked, () => SetMode(true));
        Now.On(m_Ctrl.btnQuxiao.Clicked, () => SetMode(false));
        Now.On(m_Ctrl.inputField.EditEnded, name => Now.Asks(() => ClientSendProtocolMsg.SendAddPhotoName(name, ShownRid)));
        // SetMode draws the places, so the rows must exist by now. Until the list arrives they
        // stay empty.
        SetMode(false);
        ClientSendProtocolMsg.SendGetNewFriendRoleInfo(ShownRid, ShownRid);
        ClientSendProtocolMsg.SendGetPetPhotoList(ShownRid);
    }

    /// <summary>Unless the player is writing another one.</summary>
    private void ShowName(string? name)
    {
        if (!m_Ctrl.inputField.Focused)
            m_Ctrl.inputField.Text = name ?? "";
    }

    private void ShowOwner(Sprite? head, string name) => (m_Ctrl.imgIcon.Sprite, m_Ctrl.txtName.Text) = (head, StringUtil.TypedName(name));

    private void ShowPlaces()
    {
        _places.Forget();
        // Before the list is known there are no rows. Afterwards there are always 16: with photos
        // at 1 and 3, place 2 and places 4 to 16 get a null Photo.
        _places.Show(petCollectInfos is not { } photos ? []
            : [.. Enumerable.Range(1, Places).Select(number => new AlbumPlace(number, photos.GetValueOrDefault(number)))], stay: true);
        // A list can arrive between the two clicks of an exchange, so the first place is marked
        // again after the redraw.
        if (index != None)
            _places.Choose(index);
    }

    /// <summary>
    /// Switching either way forgets a first place, so that a half-made exchange can't be completed
    /// later.
    /// </summary>
    private void SetMode(bool isExchanging)
    {
        (JiaoHuan, index) = (isExchanging, None);
        m_Ctrl.select.SetActiveEx(JiaoHuan);
        m_Ctrl.btnZhengli.SetActiveEx(!JiaoHuan);
        m_Ctrl.btnQuxiao.SetActiveEx(JiaoHuan);
        ShowPlaces();
    }

    private void OnClick(AlbumPlace place)
    {
        if (JiaoHuan)
        {
            Exchange(place);
            return;
        }

        // The redraw takes off the mark that the click has set, because outside an exchange no
        // place stays chosen.
        ShowPlaces();
        if (place.Photo != null)
            Ask(Text(TextId.AskToDeletePhoto, DataManager.Instance.GetPetNameById(place.Photo.petId)),
                () => ClientSendProtocolMsg.SendDeletePetPhoto(place.Number, ShownRid));
        else
            GameUIManager.Instance.OpenUI<UIShouJiMyTiJiaoScreen>(new UIShouJiMyTiJiaoScreenParameter(place.Number), isAsycLoad: true);
    }

    /// <summary>Two clicks exchange two places; the same photo twice is none, and an empty place waits for a photo.</summary>
    private void Exchange(AlbumPlace place)
    {
        // Clicking 3 and then 5 stores 3, then sends the pair 3 and 5. Clicking 3 twice sends
        // nothing and ends the pair, if 3 holds a photo.
        if (index == None)
        {
            index = place.Number;
            return;
        }

        // With both places empty there is nothing to exchange. The first one keeps its mark and
        // goes on waiting, also when the same empty place is clicked twice.
        if (place.Photo == null && petCollectInfos?.ContainsKey(index) != true)
        {
            _places.Choose(index);
            return;
        }

        if (index != place.Number)
            ClientSendProtocolMsg.SendChangePetPhotoPos(index, place.Number, ShownRid);
        // The index is cleared before the redraw, since ShowPlaces would otherwise mark the first
        // place again.
        index = None;
        ShowPlaces();
    }
}

public sealed record AlbumPlace(int Number, photoPetInfo? Photo);

public class UIShouJiMyItemCtrl : CollectedPetCtrl
{
    public Image select;
    public Node imgAdd, values;
    public CommonPetCtrl petCtrl;
    public ButtonBase btn;
}

public class UIShouJiMyItemScreen : Cell<UIShouJiMyItemCtrl, AlbumPlace>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        var pet = CollectedPet.Of(Row.Photo);
        m_Ctrl.imgAdd.SetActiveEx(pet == null);
        m_Ctrl.petCtrl.SetActiveEx(pet != null);
        m_Ctrl.raw.SetActiveEx(pet != null);
        m_Ctrl.setProperty.SetActiveEx(pet != null);
        m_Ctrl.values.SetActiveEx(pet != null);
        if (pet == null)
        {
            // Cells are used again for other rows, so the texts of an earlier photo must be wiped;
            // Show isn't reached for an empty place.
            foreach (var label in new[]
            {
                m_Ctrl.txtLevel, m_Ctrl.txtPoint, m_Ctrl.txtName, m_Ctrl.txtHp, m_Ctrl.txtAtc, m_Ctrl.txtDef, m_Ctrl.txtAig,
            })
                label.Text = "";
            return;
        }

        // The place number makes the name of the figure distinct, so that several photos can be
        // drawn at once.
        m_Ctrl.Show(Now, $"PetZhaoXiang{Row.Number}", pet.PetId, pet, "");
        m_Ctrl.txtPoint.Text = $"{pet.Score}";
        var head = m_Ctrl.petCtrl.Use<CommonPetScreen>();
        head.UpdatePet(pet.PetId, 0, 0, true, "");
        head.PetHeadImage(pet.Image);
    }

    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen);

    public override void Announce() => EventManager.onClickZhaoXiang.BroadcastMessage(Row.Photo, Row.Number, m_Ctrl.select.Node);
}
