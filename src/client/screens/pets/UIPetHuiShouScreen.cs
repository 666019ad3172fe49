/*
 * Lists the pets that a role has set free, page by page, and asks for a ticked one back. Begin
 * clears the list and sends a request; the answer reaches Show, which works out the pages and
 * fills the rows. A tick goes from the row through the OnHuiShou event back to the rows. When a
 * pet has been called back, its row is removed and the same page is requested again. The static
 * methods of UIPetHuiShouItemScreen hold the rules for ticking and sending.
 */
using Recycled = SprotoType.NewPet_GetPetRecycleInfo.response.PetRecycleInfo;

namespace Client;

public record UIPetHuiShouScreenParameter(Role role) : RoleParameter(role);

public class UIPetHuiShouCtrl : UISubCtrlBase
{
    public ReuseLayout reuse;
    public ButtonBase btnLeft, btnRight, btn;
    public Label txtPage;
    public Node empty;
}

/// <summary>The pets that the role has set free lately. One of them can be called back.</summary>
public class UIPetHuiShouScreen : Page<UIPetHuiShouCtrl, UIPetHuiShouScreenParameter>
{
    /// <summary>
    /// Requests, the matching of answers and the count of pages all rest on this number.
    /// </summary>
    private const int PerPage = 20;

    public Role role;
    public List<Recycled> pets = [];
    /// <summary>
    /// Both count from 1, and pageMax stays at 1 even when the list is empty.
    /// </summary>
    public int page = 1, pageMax = 1;

    private Rows<Recycled> _rows;

    /// <summary>The pet that is ticked, or -1.</summary>
    public long uniqueIndex => _rows.Chosen.FirstOrDefault()?.uniqueIndex ?? -1;

    protected override void Open()
    {
        role = m_Param!.role;
        // The rows must exist before Begin, which fills them at once.
        _rows = UIPetHuiShouItemScreen.ListIn(Now, m_Ctrl.reuse, typeof(UIPetHuiShouItemScreen));
        // An answer counts only if its request ended at the current page. After turning from page
        // 1 to 2, a late answer to the request ending at 20 is dropped, because 40 is expected.
        Now.Answer<NewPet_GetPetRecycleInfo.request, NewPet_GetPetRecycleInfo.response>(asked => asked.lastIndex == page * PerPage, Show);
        Now.Answer<NewPet_GetPetFromRecycle.response>(_ => Request());
        Now.On(m_Ctrl.btnLeft.Clicked, () => Turn(-1));
        Now.On(m_Ctrl.btnRight.Clicked, () => Turn(1));
        Now.On(m_Ctrl.btn.Clicked, () => UIPetHuiShouItemScreen.TakeHome(_rows, role.roleAttr.rid));
        Begin();
    }

    /// <summary>
    /// The page goes back to 1 and the old rows are forgotten before Begin, so nothing of the
    /// former role stays ticked.
    /// </summary>
    public void SetRole(Role role)
    {
        (this.role, page) = (role, 1);
        _rows.Forget();
        Begin();
    }

    /// <summary>Until the answer comes nobody knows whether there are any.</summary>
    private void Begin()
    {
        // An empty answer clears the rows. The page has to be 1 here: a higher one would exceed
        // pageMax and make Show send a request of its own. Show also turns on the empty note,
        // which the next step hides again.
        Show(new());
        m_Ctrl.empty.SetActiveEx(false);
        Request();
    }

    /// <summary>Asks for the pets from one to another, counted from 1.</summary>
    public void GetHuiShouPet(int one, int two) =>
        Now.Asks(() => ClientSendProtocolMsg.SendGetPetRecycleInfo(one, two, role.roleAttr.rid));

    /// <summary>
    /// Page 1 asks for 1 to 20, page 2 for 21 to 40.
    /// </summary>
    private void Request() => GetHuiShouPet((page - 1) * PerPage + 1, page * PerPage);

    private void Show(NewPet_GetPetRecycleInfo.response bin)
    {
        pets = bin.petInfoList.OrEmpty();
        // Rounds up: 40 pets give 59 / 20 = 2 pages, 41 give 60 / 20 = 3, and none give 0, which
        // Max raises to 1.
        pageMax = (int)Math.Max(1, (bin.allNum + PerPage - 1) / PerPage);
        // The last page vanishes when its only pet is called back. Since pageMax is at least 1,
        // page 1 always passes this test and the request can't go round in circles.
        if (page > pageMax)
        {
            page = 1;
            Request();
            return;
        }

        UIPetHuiShouItemScreen.ShowIn(_rows, bin);
        m_Ctrl.empty.SetActiveEx(pets.Count == 0);
        m_Ctrl.btn.SetActiveEx(pets.Count > 0);
        PageArrows.Show(m_Ctrl.btnLeft, m_Ctrl.btnRight, m_Ctrl.txtPage, page, pageMax);
    }

    private void Turn(int by)
    {
        // Checked before page changes, so a tap beyond either end sends nothing.
        if (page + by < 1 || page + by > pageMax)
            return;
        page += by;
        Request();
    }
}

public class UIPetHuiShouItemCtrl : UISubCtrlBase
{
    public Image imgPet, imgGou;
    public Label txtName, txtxLevel, txtValues;
    public ButtonBase btn;
}

public class UIPetHuiShouItemScreen : Cell<UIPetHuiShouItemCtrl, Recycled>
{
    private const long None = -1;

    /// <summary>One pet can be ticked, and unticked again, wherever the list is shown.</summary>
    public static Rows<Recycled> ListIn(Scope now, ReuseLayout list, Type cell)
    {
        // A pick is not applied here alone but broadcast, and each list made by this method
        // follows the event. Lists shown side by side thus keep the same tick, and None takes it
        // away.
        var pets = new Rows<Recycled>(now, list, cell, pet => pet.uniqueIndex) { MayBeNone = true };
        pets.Picked += (pet, _) => EventManager.OnHuiShou.BroadcastMessage(pet.uniqueIndex, pets.Chosen.Contains(pet));
        now.On(EventManager.OnHuiShou, (uniqueIndex, isTicked) => pets.Choose(isTicked ? uniqueIndex : None));
        // Nobody calls one back again before the list comes anew.
        now.Answer<NewPet_GetPetFromRecycle.response>(_ =>
        {
            if (Common.dispatchRequest is NewPet_GetPetFromRecycle.request asked)
                pets.Show([.. pets.All.Where(pet => pet.uniqueIndex != asked.uniqueIndex)], stay: true);
        });
        return pets;
    }

    /// <summary>Nobody has to tick the only one.</summary>
    public static void ShowIn(Rows<Recycled> pets, NewPet_GetPetRecycleInfo.response bin)
    {
        // Both numbers matter: with 21 pets, page 2 holds a single one but allNum is 21, so it
        // isn't ticked. Choosing comes before Show, so the row is drawn with its tick.
        if (bin is { allNum: 1, petInfoList: [var only] })
            pets.Choose(only);
        pets.Show(bin.petInfoList.OrEmpty());
    }

    /// <summary>
    /// The ticked pet goes first; without a tick a single row is taken for it. With several rows,
    /// or none, only the tip appears.
    /// </summary>
    public static void TakeHome(Rows<Recycled> pets, long rid)
    {
        // A tap on the only one has taken its tick away.
        if ((pets.Chosen.FirstOrDefault() ?? (pets.All is [var only] ? only : null)) is { } pet)
            ClientSendProtocolMsg.SendGetPetFromRecycle(pet.uniqueIndex, rid);
        else
            Tip(TextId.ChoosePetFirst);
    }

    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        m_Ctrl.imgPet.Sprite = UITool.GetHeadSprite(Row.imageId);
        m_Ctrl.txtName.Text = StringUtil.TypedName(Row.name);
        m_Ctrl.txtxLevel.Text = Text(TextId.RebirthsAndLevel, Row.trans, Row.level);
        // Most have company of their own kind and level.
        m_Ctrl.txtValues.Text = $"{Text(TextId.LifeValue)} {Row.hpMax} {Text(TextId.AttackValue)} {Row.physicalAttack}\n"
            + $"{Text(TextId.DefenceValue)} {Row.physicalDefense} {Text(TextId.AgilityValue)} {Row.agile}";
    }

    public override void Mark(bool chosen) => m_Ctrl.imgGou.SetActiveEx(chosen);
}
