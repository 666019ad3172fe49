/*
 * Shows on the right either the auras a pet can get or the results of a re-heating, with obj1 and
 * obj2 switched against each other. Results come from an answer with action 1, or from
 * reHeatingSave when some are still waiting, and both ways end in Show. Picking a row asks the
 * player and then sends its number through OnHuiLuIndex; an answer with another action brings the
 * auras back. The count chosen for the next re-heating and the count of the results on show are
 * kept apart, as they may differ.
 */
namespace Client;

public record UIHuiLuRightScreenParameter(PetInfo Pet, Role role) : RoleParameter(role);

public class UIHuiLuRightCtrl : UISubCtrlBase
{
    public List<Label> txtNames = [];
    public Node obj1, obj2, trans1, trans2;
    public Label txtJieS, txtJieTs;
    public ReuseLayout reuse1, reuse2, reuseTuJian;
}

/// <summary>The auras that a pet can get; after a re-heating its results, of which one may be kept.</summary>
public class UIHuiLuRightScreen : Page<UIHuiLuRightCtrl, UIHuiLuRightScreenParameter>
{
    private const int LineHeight = 22;

    /// <summary>
    /// huiluNum is the count chosen now, selectIndex the count behind the results on show; the
    /// second one goes out with the request to keep a result.
    /// </summary>
    private int huiluNum, selectIndex;
    /// <summary>
    /// The list on show, compared by reference to tell whether a question still belongs to it.
    /// </summary>
    private List<PetInitReHeatInfo> _found = [];

    private PetInfo Pet => m_Param!.Pet;

    protected override void Open()
    {
        (huiluNum, selectIndex) = (0, 0);
        Now.On(EventManager.OnHuiLuCiShu, OnHuiLuCiShu);
        Now.Answer<Pet_newPetReHeating.response>(PetReHeatingResponse);
        var auras = new Rows<HuiLuAura>(Now, m_Ctrl.reuseTuJian, typeof(UIHuiLuRightTuJianScreen), aura => aura.aruaId);
        // A pet without a price row gives an empty list, and rows with an id below 1 name no aura
        // and are left out.
        auras.Show([.. (UIHuiLuScreen.PriceOf(Pet)?.aruaList ?? []).Where(row => row.aruaId >= 1)
            .Select(row => new HuiLuAura(Pet, row.aruaId))]);
        ShowResults(false);
        Now.OnOwned(ShowKept);
        ShowKept();
    }

    /// <summary>Results that have been paid for wait for the player, whether he has closed the window or the answer was lost.</summary>
    private void ShowKept()
    {
        // Runs again when belongings change, so results already on show are left alone. The number
        // kept serves as the count: ten kept results are named and laid out as a batch of ten.
        if (!m_Ctrl.obj2.Active && Pet.reHeatingSave is { Count: > 0 } kept)
            Show(kept, kept.Count);
    }

    private void ShowResults(bool on)
    {
        m_Ctrl.obj1.SetActiveEx(!on);
        m_Ctrl.obj2.SetActiveEx(on);
    }

    private void OnHuiLuCiShu(int times)
    {
        huiluNum = times;
        if (UIHuiLuScreen.CaptionOf(times) is not { } caption)
            return;
        m_Ctrl.txtNames.ForEach(label => label.Text = caption);
        // Must follow the line that names all labels, since it gives the last one back to the
        // results. With ten results on show and five chosen, the last label still reads ten times.
        NameResults();
        var first = times switch { 1 => TextId.ReheatOnceGives, 5 => TextId.ReheatFiveTimesGives, _ => TextId.ReheatTenTimesGives };
        Write(m_Ctrl.txtJieS, Text(first));
        // The second text is found by adding 1, so in TextId it must stand directly after the
        // first for each of the three counts.
        Write(m_Ctrl.txtJieTs, Text(first + 1));
        Layout.Settle(m_Ctrl.Node);
    }

    /// <summary>They have been paid for, and stay while the player looks at what another count costs.</summary>
    private void NameResults()
    {
        if (UIHuiLuScreen.CaptionOf(selectIndex) is { } caption)
            m_Ctrl.txtNames[^1].Text = caption;
    }

    private static void Write(Label label, string text)
    {
        label.Text = text;
        // The height follows from the lines of the text just set, so the text has to come first:
        // three lines make 66.
        label.Node.Box!.SizeDelta = label.Node.Box.SizeDelta with { Y = label.Laid.Lines * LineHeight };
    }

    private void PetReHeatingResponse(Pet_newPetReHeating.response answer)
    {
        if (!UIHuiLuScreen.IsAbout(answer, Pet))
            return;
        if (answer.action == 1)
            Show(answer.reHeatingSave.OrEmpty(), (int)answer.times);
        else
            ShowResults(false);
    }

    /// <summary>
    /// The count is set before NameResults, which reads it. Up to nine go into the first layout, so
    /// 1 and 5 use reuse1 and 10 uses reuse2.
    /// </summary>
    private void Show(List<PetInitReHeatInfo> found, int times)
    {
        selectIndex = times;
        NameResults();
        ShowResults(true);
        var isLong = selectIndex > 9;
        m_Ctrl.trans1.SetActiveEx(!isLong);
        m_Ctrl.trans2.SetActiveEx(isLong);
        var results = new Rows<HuiLuResult>(Now, isLong ? m_Ctrl.reuse2 : m_Ctrl.reuse1, typeof(UIHuiLuRightItem), result => result.Found);
        _found = found;
        // If newer results arrive while the question is open, _found is another list and the
        // choice is refused, or the same number would keep a different result. Rows count from 0
        // but the request from 1, so row 2 sends 3.
        results.Picked += (result, row) => new ReheatResult(result.Found, Pet).AskToKeep(
            () => _found == found ? UIHuiLuScreen.WhyWait(m_Param!.role) : TextId.NothingThere, () => OnHuiLuIndex(row + 1));
        results.Show([.. found.Select((one, i) => new HuiLuResult(Pet, one, i))]);
    }

    private void OnHuiLuIndex(int index) =>
        ClientSendProtocolMsg.SendNewPetReHeating(Pet.petIndex, selectIndex, 2, index, 0, m_Param!.role.roleAttr.rid, false, null);
}

/// <summary>
/// Index counts from 0 and sets the names of the rows' figures apart.
/// </summary>
public sealed record HuiLuResult(PetInfo Pet, PetInitReHeatInfo Found, int Index);
public sealed record HuiLuAura(PetInfo Pet, long aruaId);

public class UIHuiLuRightItemCtrl : UISubCtrlBase
{
    public RawImage raw;
    public Node imgNo;
    public Label txtHp, txtAtc, txtDef, txtAgi;
    public ButtonBase btn;
}

public class UIHuiLuRightItem : Cell<UIHuiLuRightItemCtrl, HuiLuResult>, IFigureCell
{
    protected override void Fill()
    {
        var found = Row.Found;
        Now.On(m_Ctrl.btn.Clicked, Pick);
        Label[] labels = [m_Ctrl.txtHp, m_Ctrl.txtAtc, m_Ctrl.txtDef, m_Ctrl.txtAgi];
        foreach (var (label, value) in labels.Zip(new ReheatResult(found, Row.Pet).Values))
            label.Text = value;
        // An aura id below 1 means that this result brings none: imgNo takes the place of the
        // figure, and no figure is made.
        m_Ctrl.raw.SetActiveEx(found.aruaId >= 1);
        m_Ctrl.imgNo.SetActiveEx(found.aruaId < 1);
        if (found.aruaId >= 1)
            new PetFigure(Now, $"HuiLuPetGuangHuan{Row.Index}", m_Ctrl.raw, UIHuiLuScreen.FigureScale)
                .Show(Row.Pet.ShownImage, found.aruaId, Row.Pet.lightEffectId);
    }

    /// <summary>
    /// Counts from 1, like the number sent to keep a result.
    /// </summary>
    public override void Announce() => EventManager.OnHuiLuIndex.BroadcastMessage(Row.Index + 1);
}

public class UIHuiLuRightTuJianCtrl : UISubCtrlBase { public RawImage raw; public ButtonBase btn; }

public class UIHuiLuRightTuJianScreen : Cell<UIHuiLuRightTuJianCtrl, HuiLuAura>, IFigureCell
{
    protected override void Fill()
    {
        // The window's parameter is made at the click, from the row that the cell holds then.
        Now.Opens<UIPetGuanHuanInfoScreen>(m_Ctrl.btn, () => new UIPetGuanHuanInfoScreenParameter(Row.aruaId, Row.Pet));
        new PetFigure(Now, $"HuiLuPetTuJian{Row.aruaId}", m_Ctrl.raw, UIHuiLuScreen.FigureScale)
            .Show(Row.Pet.ShownImage, Row.aruaId, Row.Pet.lightEffectId);
    }
}
