/*
 * Hands a resting pet to an npc whose task waits for one. Open lists the resting pets with the
 * awaited ones on top, and PutIn checks the chosen one, asks the player, sends its index and
 * closes the screen. IsAwaited is the common measure: it sorts the list, sets the first pick,
 * greys icons and decides whether a pet may be handed in.
 */
namespace Client;

public enum PutInType { Radio, MultiSelect }

public record UIPutInPetScreenParameter(PutInType type, long npcId, NpcInteractArgInfo arg) : ScreenParameter;

public class UIPutInPetCtrl : UICtrlBase
{
    public ButtonBase putIn;
    public Label wanted;
    public ReuseLayout reuseLayout;
}

/// <summary>Hands one of the role's pets to somebody who waits for it.</summary>
public class UIPutInPetScreen() : Screen<UIPutInPetCtrl, UIPutInPetScreenParameter>(UIConst.UIPutInPet)
{
    private Rows<PetInfo> _pets;

    /// <summary>
    /// Looked up anew at each use and not kept; without a parameter it asks for task 0.
    /// </summary>
    private List<TaskPetSet> Wanted => DataManager.Instance.GetTaskPetList(m_Param?.arg.taskId ?? 0);

    protected override void Open()
    {
        const long resting = 1;
        Now.On(m_Ctrl.putIn.Clicked, PutIn);
        m_Ctrl.wanted.Text = Wanted.Count == 0 ? "" : Text(TextId.PetIsAwaited, string.Join("、", Wanted.Select(Describe)));
        // Where the pet lives is added only if exactly one is awaited, the role has none that
        // fits, resting or not, and a home is known.
        if (Wanted is [var only] && !Shown.petInfos.Values.Any(IsAwaited)
            && DataManager.Instance.GetPetHome(only.petId) is { Length: > 0 } home)
            m_Ctrl.wanted.Text += $"　{Text(TextId.LivesIn, home)}";
        _pets = new(Now, m_Ctrl.reuseLayout, typeof(UIPutInPetItemScreen),
            pet => pet.petIndex)
        { Many = m_Param?.type == PutInType.MultiSelect, Buttons = [m_Ctrl.putIn] };
        // Among many pets nobody has to look for the ones that are awaited.
        _pets.Follow(() => Shown.petInfos.Values.Where(pet => pet.status == resting).OrderByDescending(IsAwaited));
        _pets.PickOnly(IsAwaited);
    }

    private void PutIn()
    {
        if (m_Param is not { type: PutInType.Radio } asked)
            return;
        if (_pets.Chosen.FirstOrDefault() is not { } pet)
        {
            // Rows without a choice ask for one. With no rows, an awaited pet among all the role's
            // pets means that it isn't resting; otherwise the role has none that fits.
            Tip(_pets.All.Count > 0 ? TextId.ChoosePetFirst
                : Shown.petInfos.Values.Any(IsAwaited) ? TextId.OnlyRestingPets : TextId.NoPetFits);
            return;
        }

        // The grey icon doesn't keep a pet from being picked, so it is tested here again.
        if (!IsAwaited(pet))
        {
            // The demand is found by petId alone, as the pet has already failed the full terms; no
            // match means that another kind is asked for.
            Tip(WhyNot(pet, Wanted.Find(one => one.petId == pet.petId)));
            return;
        }

        // The pet and the parameter are held in locals, so a later pick in the list doesn't change
        // what is sent.
        AskToHandIn(Shown, [pet], held => Shown.Belongings.WhyNot(held, Aim.Use), () =>
        {
            ClientSendProtocolMsg.SendNpcInteractPet(asked.npcId, asked.arg.scriptId, asked.arg.taskId, pet.petIndex, ShownRid);
            CloseSelf();
        });
    }

    /// <summary>
    /// It is enough that the pet meets the terms of one of the demands.
    /// </summary>
    internal bool IsAwaited(PetInfo pet) => Wanted.Exists(one => Shown.Belongings.PetsForTask(one.terms).Contains(pet));

    private static string Describe(TaskPetSet pet)
    {
        // The terms follow the name in brackets, which are left out if there are none.
        var terms = StringUtil.PetTerms(pet.petTrun, pet.petLevel, pet.petPoint, pet.reheatTimes);
        return StringUtil.GetPetNameById(pet.petId) + (terms.Length > 0 ? $"({terms})" : "");
    }

    /// <summary>
    /// Names only the first shortfall. With level 50 and 1 rebirth wanted, a pet of level 60
    /// without rebirths gets PetRebirthsTooFew. The score is never compared: it is what remains
    /// once the rest suffices.
    /// </summary>
    private static TextId WhyNot(PetInfo pet, TaskPetSet? wanted) => wanted == null ? TextId.TaskAsksForAnotherPet
        : pet.level < wanted.petLevel ? TextId.PetLevelTooLow
        : pet.trans < wanted.petTrun ? TextId.PetRebirthsTooFew
        : pet.reheatTimes < wanted.reheatTimes ? TextId.PetReheatsTooFew : TextId.ScoreTooLow;
}

public class UIPutInPetItemCtrl : UISubCtrlBase
{
    public ButtonBase btn;
    public Node select;
    public CommonPetCtrl petCtrl;
    public Label _name, level;
}

public class UIPutInPetItemScreen : Cell<UIPutInPetItemCtrl, PetInfo>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        m_Ctrl.petCtrl.Use<CommonPetScreen>().UpdatePet(Row);
        // The parent is tested for its type, so in another window the icon isn't greyed.
        m_Ctrl.petCtrl.imgIcon.Node.SetGrey(parentScreen is UIPutInPetScreen window && !window.IsAwaited(Row));
        m_Ctrl._name.Text = Singleton<PetLogic>.Instance.GetPetName(Row);
        m_Ctrl.level.Text = $"{Text(TextId.LevelAfterRebirths, Row.trans, Row.level)}　{Text(TextId.PetScore)} {Row.score}"
            + $"\n{Singleton<PetLogic>.Instance.GetWorth(Row)}";
    }

    public override void Mark(bool chosen) => m_Ctrl.select.Active = chosen;

    public override void Announce() => EventManager.OnClickPutIn.BroadcastMessage(Row, Index, m_Ctrl.select);
}
