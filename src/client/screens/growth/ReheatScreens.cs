/*
 * Heats a pet again one, five or ten times in a row, lists what came out and lets the player keep
 * one result. ReheatScreen does the work for both windows, which differ in their cells and in
 * whether a pet may wear a look. An answer, or results saved with the pet, becomes rows of
 * ReheatResult, each comparing a result with the pet as it is. A cell's button broadcasts its
 * number, and OnClickMeltedItem asks about losses before it sends the choice and closes the
 * window.
 */
namespace Client;

public abstract record ReheatParameter(PetInfo pet, int petIndex, Role role) : PetParameter(pet, role);

public abstract class ReheatCtrl : UICtrlBase
{
    public ButtonBase btn1, btn2, btn3, tips;
    public UIPetBaseInfoCtrl petBaseInfoCtrl;
    public Node no;
    public ReuseLayout reuseLayout;
}

/// <summary>
/// The figures are worked out anew at each reading, so they compare with the pet as it is at that
/// moment.
/// </summary>
public sealed record ReheatResult(PetInitReHeatInfo Found, PetInfo Pet)
{
    /// <summary>What the pet will have of its own at its level. Looks stay what they add.</summary>
    public PetFour Then
    {
        get
        {
            // What looks add is put in before PetGrowth.Moved and taken off after it, so the
            // outcome can be set against Own, which is without it. A pet without initInfo has no
            // such starting point, and the natural values at its level are taken as they are.
            var (now, then) = (new PetValues(Pet), Found.NaturalAt(Pet.level));
            return Pet.initInfo == null ? then : PetGrowth.Moved(now.Own + now.Dressed, Pet.Natural, then) - now.Dressed;
        }
    }

    /// <summary>Life, attack, defence and agility that it would be born with, each with how much more or less it has then at its level.
    /// </summary>
    public IEnumerable<string> Values => Born.Zip(Then.All.Zip(new PetValues(Pet).Own.All, (then, now) => then - now), Compared);

    /// <summary>
    /// In the order of PetFour.All, because Values pairs the two by position.
    /// </summary>
    private long[] Born => [Found.hp, Found.physicalAttack, Found.physicalDefense, Found.agile];

    private long ScoreThen => new PetValues(Pet).ScoreWith(Then);

    /// <summary>
    /// Life counts a quarter, rounded down: attack 50, defence 40, life 103 and agility 30 make 50
    /// + 40 + 25 + 30 = 145. The difference beside it is one of score, not of this sum.
    /// </summary>
    public string Total => Compared(Found.physicalAttack + Found.physicalDefense + Found.hp / 4 + Found.agile, ScoreThen - Pet.score);

    public bool IsWeaker => ScoreThen < Pet.score;

    /// <summary>What the pet has now doesn't come back unless it is remembered: who would make it weaker or take its aura is asked
    /// first.</summary>
    public void AskToKeep(Func<TextId> whyNot, Action yes)
    {
        var fall = new PetValues(Pet).IsRemembered ? TextId.ScoreFalls : TextId.ScoreFallsForGood;
        // A loss that doesn't apply is an empty text and is removed below. If none is left the
        // question is skipped, but whyNot is still checked before yes runs.
        List<string> losses = [IsWeaker ? Text(fall, Pet.score, ScoreThen) : "",
            Found.aruaId == Pet.petUseAruaId ? "" : Singleton<PetLogic>.Instance.GetLossOfAura(Pet)];
        losses.RemoveAll(loss => loss.Length == 0);
        if (losses.Count > 0)
            Ask(string.Join('\n', [.. losses, Text(TextId.AskToKeepResult)]), whyNot, yes);
        else if (IsFine(whyNot()))
            yes();
    }

    /// <summary>
    /// 120 with 5 more gives 120 and a small +5 in the good colour, with 3 less a -3 in the bad
    /// one. No difference leaves the bare number.
    /// </summary>
    private static string Compared(long found, long more) => more == 0 ? $"{found}"
        : $"{found}<size=14><color={(more > 0 ? ColorConst.Good : ColorConst.Bad)}>{more:+0;-0}</color></size>";
}

/// <summary>Heats the pet of the pet window again, and keeps one of the results. Editions have one window or the other.</summary>
public abstract class ReheatScreen<C, P>(string template) : Screen<C, P>(template)
    where C : ReheatCtrl where P : ReheatParameter
{
    /// <summary>
    /// How many heatings the listed results come from. It goes back with the number of the result
    /// that is kept, so it must be set together with the list.
    /// </summary>
    private int selectIndex;
    private Rows<ReheatResult> _results;

    protected abstract Type CellClass { get; }
    protected virtual bool IsDressed(PetInfo pet) => false;

    protected override void Open()
    {
        Now.Opens<UIRefineryManualTipsScreen>(m_Ctrl.tips, () => new UIRefineryManualTipsScreenParameter(TextId.ReheatHelp));
        _results = new(Now, m_Ctrl.reuseLayout, CellClass, result => result.Found);
        // Comes before the check of the parameter, so that a window without a pet shows its empty
        // state. An empty list doesn't touch m_Param in Show.
        Show([]);
        if (m_Param is not { } shown)
            return;
        Now.OnOwned(ShowPet);
        ShowPet();
        foreach (var (button, times) in new[] { (m_Ctrl.btn1, 1), (m_Ctrl.btn2, 5), (m_Ctrl.btn3, 10) })
            Now.On(button.Clicked, () => OnClickPetReHeating(times));
        Now.Answer<Pet_newPetReHeating.response>(PetReHeatingResponse);
        Now.On(EventManager.OnClickMeltedItem, OnClickMeltedItem);

        void ShowPet()
        {
            m_Ctrl.petBaseInfoCtrl.Use<UIPetBaseInfoScreen>(new UIPetBaseInfoScreenParameter(shown.pet));
            // Results that have been paid for wait for the player, whether he has closed the window or the answer was lost.
            if (_results.All.Count > 0 || shown.pet.reHeatingSave is not { Count: > 0 } kept)
                return;
            // No answer tells the times here, so the number of saved results stands for it: five
            // saved results give 5.
            selectIndex = kept.Count;
            Show(kept);
        }
    }

    public void OnClickPetReHeating(int select)
    {
        // Taken once, so that the question, the checks and the message all concern the same pet
        // and role.
        var (pet, index, role) = (m_Param!.pet, m_Param.petIndex, m_Param.role);
        var rid = role.roleAttr.rid;
        Ask(() => string.Join('\n', Text(TextId.AskToReheat, Singleton<PetLogic>.Instance.GetPetName(pet)),
            Text(TextId.ReheatsInARow, select), UIHuiLuScreen.CostOf(pet, select, keepsAura: false)),
            () => IsFine(IsDressed(pet) ? TextId.TakePetLookOffFirst : UIHuiLuScreen.WhyNot(pet, role))
            && UIHuiLuScreen.CanPay(pet, select, keepsAura: false, rid),
            () => ClientSendProtocolMsg.SendNewPetReHeating(index, select, 1, 1, 0, rid, false, null));
    }

    public void OnClickMeltedItem(int index)
    {
        // The number counts from 1, as the cell broadcasts Index + 1; the list needs one less,
        // while the message carries it unchanged.
        var (result, role) = (_results.All[index - 1], m_Param!.role);
        // Another heating may replace the list while the question is open. The same number would
        // then mean another result, so the chosen one must still be listed.
        result.AskToKeep(() => _results.All.Contains(result) ? UIHuiLuScreen.WhyWait(role) : TextId.NothingThere, () =>
        {
            ClientSendProtocolMsg.SendNewPetReHeating(m_Param!.petIndex, selectIndex, 2, index, 0, role.roleAttr.rid, false, null);
            CloseSelf();
        });
    }

    public void PetReHeatingResponse(Pet_newPetReHeating.response response)
    {
        // An answer about another pet must not fill this list, since the rows are compared with
        // the pet of this window.
        if (!UIHuiLuScreen.IsAbout(response, m_Param!.pet))
            return;
        selectIndex = (int)response.times;
        Show(response.reHeatingSave.OrEmpty());
    }

    private void Show(List<PetInitReHeatInfo> found)
    {
        _results.Show([.. found.Select(one => new ReheatResult(one, m_Param!.pet))]);
        m_Ctrl.no.SetActiveEx(found.Count == 0);
        m_Ctrl.reuseLayout.SetActiveEx(found.Count > 0);
    }
}

public abstract class ReheatItemCtrl : UISubCtrlBase
{
    public ButtonBase btn;
    public Node recommend;
    public List<Label> symbols1 = [];
    public Label txtAura;
}

public abstract class ReheatItemScreen<C> : Cell<C, ReheatResult>
    where C : ReheatItemCtrl
{
    protected override void Fill()
    {
        m_Ctrl.recommend.SetActiveEx(Index == 0 && !Row.IsWeaker);         // the strongest one, but none that the pet would lose by
        Now.On(m_Ctrl.btn.Clicked, () => EventManager.OnClickMeltedItem.BroadcastMessage(Index + 1));
        m_Ctrl.txtAura.Text = Singleton<PetLogic>.Instance.GetNameOfAura(Row.Found.aruaId);
        // Zip ends with the shorter side, so labels beyond the four values keep their text.
        foreach (var (label, value) in m_Ctrl.symbols1.Zip(Row.Values))
            label.Text = value;
    }

    /// <summary>
    /// Needs at least one value for each label, or the index runs out of range; values beyond the
    /// labels are ignored.
    /// </summary>
    protected static void Write(List<Label> labels, params long[] values)
    {
        for (var i = 0; i < labels.Count; i++)
            labels[i].Text = $"{values[i]}";
    }
}

public record UIPetNewHuiLuScreenParameter(PetInfo pet, int petIndex, Role role) : ReheatParameter(pet, petIndex, role);
public class UIPetNewHuiLuCtrl : ReheatCtrl;

/// <summary>
/// IsDressed stays false here, so a pet may be heated while it wears a look.
/// </summary>
public class UIPetNewHuiLuScreen() : ReheatScreen<UIPetNewHuiLuCtrl, UIPetNewHuiLuScreenParameter>(UIConst.UIPetNewHuiLu)
{
    protected override Type CellClass => typeof(UIPetNewHuiLuItemScreen);
}

public class UIPetNewHuiLuItemCtrl : ReheatItemCtrl;
public class UIPetNewHuiLuItemScreen : ReheatItemScreen<UIPetNewHuiLuItemCtrl>;

public record UIPetMeltedScreenParameter(PetInfo pet, int petIndex, Role role) : ReheatParameter(pet, petIndex, role);
public class UIPetMeltedCtrl : ReheatCtrl;

public partial class UIPetMeltedScreen() : ReheatScreen<UIPetMeltedCtrl, UIPetMeltedScreenParameter>(UIConst.UIPetMelted)
{
    protected override Type CellClass => typeof(UIPetMeltedItemScreen);
    /// <summary>
    /// Any look that is worn blocks a new heating. Keeping a result that is already listed doesn't
    /// ask for this.
    /// </summary>
    protected override bool IsDressed(PetInfo pet) => pet.usePetSkin != 0;
}

public class UIPetMeltedItemCtrl : ReheatItemCtrl
{
    /// <summary>
    /// Needs two nodes: the first shows for growth that differs from the caps, the second for
    /// growth that equals them.
    /// </summary>
    public List<Node> txts = [];
    public List<Label> symbols2 = [], symbols3 = [];
    [Optional] public Label? txtZon;
}

public class UIPetMeltedItemScreen : ReheatItemScreen<UIPetMeltedItemCtrl>
{
    protected override void Fill()
    {
        base.Fill();
        var found = Row.Found;
        // Must stand in the order of the caps, because SequenceEqual compares place by place and a
        // single different number means not full.
        long[] own = [found.vitArg, found.atkArg, found.defArg, found.dexArg];
        Write(m_Ctrl.symbols2, own);
        if (m_Ctrl.txtZon != null)
            m_Ctrl.txtZon.Text = Row.Total;
        var caps = Singleton<PetLogic>.Instance.GetGrowthCaps(Row.Pet);
        // Without caps their labels are left alone and both notes below stay hidden.
        if (caps != null)
            Write(m_Ctrl.symbols3, caps);
        // Only the first result is judged.
        var isFull = caps != null && own.SequenceEqual(caps);
        m_Ctrl.txts[0].SetActiveEx(Index == 0 && caps != null && !isFull);
        m_Ctrl.txts[1].SetActiveEx(Index == 0 && isFull);
    }
}
