/*
 * Pages through the recycled pets of one role, fifteen at a time. Turning a page only changes the
 * number and asks the server for that range; the answer brings the total, from which the page
 * count is worked out before rows, arrows and buttons are shown. The rows and the taking back are
 * left to the static helpers of UIPetHuiShouItemScreen.
 */
using Recycled = SprotoType.NewPet_GetPetRecycleInfo.response.PetRecycleInfo;

namespace Client;

public class UIHuiShouPetCtrl : UICtrlBase
{
    public ReuseLayout reuse;
    public ButtonBase btnLeft, btnRight, btn;
    public Label txtPage;
    public Node empty;
}

/// <summary>The pets that the role in front has set free, at the man who takes them in. One can be taken back.</summary>
public class UIHuiShouPetScreen() : Screen<UIHuiShouPetCtrl>(UIConst.UIHuiShouPet)
{
    private const int PerPage = 15;

    private Rows<Recycled> _rows;
    private int page, pageMax;

    protected override void Open()
    {
        (page, pageMax) = (1, 1);
        m_Ctrl.btn.SetActiveEx(false);
        PageArrows.Show(m_Ctrl.btnLeft, m_Ctrl.btnRight, page, pageMax);
        _rows = UIPetHuiShouItemScreen.ListIn(Now, m_Ctrl.reuse, typeof(UIHuiShouPetItemScreen));
        Now.On(m_Ctrl.btnLeft.Clicked, () => Turn(-1));
        Now.On(m_Ctrl.btnRight.Clicked, () => Turn(1));
        Now.On(m_Ctrl.btn.Clicked, () => UIPetHuiShouItemScreen.TakeHome(_rows, ShownRid));
        // Only an answer to the range now wanted is let in: on page 2 that range ends at 30, so a
        // late answer for page 1, ending at 15, is passed over.
        Now.Answer<NewPet_GetPetRecycleInfo.request, NewPet_GetPetRecycleInfo.response>(asked => asked.lastIndex == page * PerPage,
            OnGetPetRecycleInfo);
        Now.Answer<NewPet_GetPetFromRecycle.response>(_ => Request());
        _rows.Show([]);
        Request();
    }

    public void GetHuiShouPet(int first, int last) =>
        Now.Asks(() => ClientSendProtocolMsg.SendGetPetRecycleInfo(first, last, ShownRid));

    /// <summary>
    /// Positions count from 1 with both ends included, so page 2 asks for 16 to 30.
    /// </summary>
    private void Request() => GetHuiShouPet((page - 1) * PerPage + 1, page * PerPage);

    private void OnGetPetRecycleInfo(NewPet_GetPetRecycleInfo.response answer)
    {
        // Rounds up: 31 pets give (31 + 14) / 15 = 3 pages. None at all still gives one, so page 1
        // stays valid.
        pageMax = (int)Math.Max(1, (answer.allNum + PerPage - 1) / PerPage);
        // The total may have shrunk below this page, as when the 16th pet is taken back on page 2.
        // Page 1 exists at any total, so this asks again only once.
        if (page > pageMax)
        {
            page = 1;
            Request();
        }
        else
            UIPetHuiShouItemScreen.ShowIn(_rows, answer);

        m_Ctrl.empty.SetActiveEx(answer.allNum == 0);
        m_Ctrl.btn.SetActiveEx(answer.allNum > 0);
        PageArrows.Show(m_Ctrl.btnLeft, m_Ctrl.btnRight, m_Ctrl.txtPage, page, pageMax);
    }

    private void Turn(int by)
    {
        if (page + by < 1 || page + by > pageMax)
            return;
        page += by;
        Request();
    }
}

public class UIHuiShouPetItemCtrl : UIPetHuiShouItemCtrl;
public class UIHuiShouPetItemScreen : UIPetHuiShouItemScreen;
