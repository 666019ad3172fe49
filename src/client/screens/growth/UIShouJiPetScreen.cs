/*
 * Lists the pets of the collection in pages, filtered by series and by whether they were given.
 * Two server answers feed it: the collection, without which the list stays empty, and the photos,
 * which decide whether a pet counts as hanging in the album. Filters and answers all lead to
 * Apply, which rebuilds _pets and the page count, and ShowPage then cuts out the current page. An
 * answer keeps the page where it can, while a new filter goes back to the first.
 */
namespace Client;

public class UIShouJiPetCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public CommonDropDown dropDown;
    public ButtonBase btnLeft, btnRight, btnOnOff;
    public Label txtNum;
    public Image imgOn, imgOff;
    public Node none;
}

/// <summary>All pets of the collection, or only those that were given, with a photo of each for the album.</summary>
public class UIShouJiPetScreen : Page<UIShouJiPetCtrl>
{
    private const int PerPage = 16;
    private const string Sign = "PetBiChu";

    /// <summary>
    /// The drop-down puts "All" in front, so entry n stands for _series[n - 1].
    /// </summary>
    private readonly List<PetDataDefine> _series = Collections.Series;
    private Dictionary<long, petCollectInfo>? petCollectInfos;             // none until the server has told them
    private Dictionary<long, photoPetInfo> photoPetInfos = [];
    private Rows<CollectablePet> _rows;
    private List<CollectablePet> _pets = [];
    private int OnClickItem, page, maxPage;                                // entry 0 stands for all series
    private bool isShow;                                                   // only those that were given

    protected override void Open()
    {
        (OnClickItem, isShow) = (0, false);
        petCollectInfos = null;
        m_Ctrl.dropDown.SetActiveEx(false);
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UIShouJiPetItemScreen), pet => pet.Place);
        // Photos change only the album marks of the pets, so the player stays on the current page.
        Now.Answer<PetCollect_GetPetPhotoList.response>(answer =>
        {
            photoPetInfos = answer.collectInfo.OrEmpty();
            Apply(stay: true);
        });
        Now.Answer<PetCollect_GetPetCollectList.response>(answer =>
        {
            petCollectInfos = answer.collectInfo.OrEmpty();
            ShowDepot();
        });
        Now.On(EventManager.OnClickDropDownItem, (_, index, _, sign) =>
        {
            // The drop-down event is shared, and the sign tells whether it comes from the one on
            // this page.
            if (sign != Sign)
                return;
            OnClickItem = index;
            Apply();
        });
        Now.On(m_Ctrl.btnLeft.Clicked, () => Turn(-1));
        Now.On(m_Ctrl.btnRight.Clicked, () => Turn(1));
        Now.On(m_Ctrl.btnOnOff.Clicked, () =>
        {
            isShow = !isShow;
            Apply();
        });
        // This first pass sets the switch, the arrows and an empty list while both answers are
        // still out.
        Apply();
        ClientSendProtocolMsg.SendGetPetPhotoList(ShownRid);
        ClientSendProtocolMsg.SendGetPetCollectList(ShownRid);
    }

    private void ShowDepot()
    {
        m_Ctrl.dropDown.SetActiveEx(_series.Count > 0);
        if (_series.Count == 0)
            return;
        // OnClickItem is passed along, so a new collection list doesn't reset the chosen series.
        m_Ctrl.dropDown.Use<CommonDropDownScreen>(new CommonDropDownScreenParam(["All", .. _series.Select(Collections.NameOf)],
            OnClickItem, false, Sign));
        Apply(stay: true);
    }

    private void Apply(bool stay = false)
    {
        m_Ctrl.imgOn.SetActiveEx(isShow);
        m_Ctrl.imgOff.SetActiveEx(!isShow);
        // Entry 2 gives a list with _series[1] alone; entry 0 gives them all.
        var series = OnClickItem == 0 ? _series : [_series[OnClickItem - 1]];
        // With a single series chosen, series[0] is that one, so its ID can be compared with the
        // type. For entry 0 the comparison is skipped.
        var given = petCollectInfos.OrEmpty().Values.Where(one => OnClickItem == 0 || one.type == series[0].ID)
            .SelectMany(one => one.petList.OrEmpty().Values).ToList();
        // The pets that were given are listed as the server holds them. Otherwise the
        // configuration sets the list, and a kind that nobody has given yet gets a null Given.
        var pets = isShow ? given.Select(pet => (pet.petId, Given: (smallPetInfo?)pet))
            : series.SelectMany(row => row.collectInfo)
                .Select(entry => ((long)entry.petId, Given: given.Find(pet => pet.petId == entry.petId)));
        // A pet counts as hanging in the album only through a photo of its kind with uploadType 2.
        // The index i runs over the whole filtered list, not just one page, so Place stays unique
        // across pages.
        _pets = petCollectInfos == null ? [] : [.. pets.Select((pet, i) =>
            new CollectablePet(i, pet.Item1, pet.Given,
                photoPetInfos.Values.Any(photo => photo is { uploadType: 2 } && photo.petId == pet.Item1)))];
        // Rounds up: 16 pets make (16 + 15) / 16 = 1 page, 17 make 2. An empty list still has one
        // page, which keeps the lower bound of the clamp valid.
        maxPage = Math.Max(1, (_pets.Count + PerPage - 1) / PerPage);
        // If the player is on page 3 and the list shrinks to two pages, the page becomes 2.
        page = stay ? Math.Clamp(page, 1, maxPage) : 1;
        ShowPage(stay);
    }

    private void ShowPage(bool stay = false)
    {
        PageArrows.Show(m_Ctrl.btnLeft, m_Ctrl.btnRight, m_Ctrl.txtNum, page, maxPage);
        // The notice for an empty list waits for the server's answer, since an unknown collection
        // isn't an empty one.
        m_Ctrl.none.Active = petCollectInfos != null && _pets.Count == 0;
        _rows.Show([.. _pets.Skip((page - 1) * PerPage).Take(PerPage)], stay);
    }

    private void Turn(int by)
    {
        // A step before the first or past the last page is ignored, so page stays within 1 and
        // maxPage.
        if (page + by < 1 || page + by > maxPage)
            return;
        page += by;
        ShowPage();
    }
}

/// <summary>A pet that can be collected, the one that was given if there is one, and whether its photo hangs in the album.</summary>
public sealed record CollectablePet(int Place, long PetId, smallPetInfo? Given, bool IsInAlbum);

public class UIShouJiPetItemCtrl : CollectedPetCtrl
{
    public ButtonBase btnFangru;
    public Node imgYiFangRu;
    public Label txtHome;

    /// <summary>The shadow of a pet that is still to be found.</summary>
    public Image missing;
}

public class UIShouJiPetItemScreen : Cell<UIShouJiPetItemCtrl, CollectablePet>
{
    private static readonly Color _missing = new(0.25f, 0.25f, 0.25f, 0.01f), _given = new(1, 1, 1);

    protected override void Fill()
    {
        Now.On(m_Ctrl.btnFangru.Clicked, () => ClientSendProtocolMsg.SendUploadPetPhotoFromCollect(Row.PetId, ShownRid));
        var pet = CollectedPet.Of(Row.Given);
        // Row.PetId is passed beside pet, because pet is null for a kind that wasn't given and the
        // figure is needed all the same.
        m_Ctrl.Show(Now, $"PetBichu{Row.Place}", Row.PetId, pet, "0");
        m_Ctrl.txtPoint.Text = $"{Text(TextId.Score)}:{pet?.Score ?? 0}";
        m_Ctrl.txtHome.Text = pet == null ? DataManager.Instance.TellPetHome(Row.PetId) : "";
        // Both colours must be set, as a cell that showed a missing pet may be used for a given
        // one next.
        m_Ctrl.raw.Color = pet == null ? _missing : _given;
        m_Ctrl.missing.SetActiveEx(pet == null);
        m_Ctrl.missing.Sprite = UITool.GetHeadSprite(Common.m_Configs.GetMonsterByID(Row.PetId)?.imageId ?? 0);
        // For a given pet either the button or the album mark is on; for a missing one both are
        // off.
        m_Ctrl.btnFangru.SetActiveEx(pet != null && !Row.IsInAlbum);
        m_Ctrl.imgYiFangRu.SetActiveEx(pet != null && Row.IsInAlbum);
    }
}
