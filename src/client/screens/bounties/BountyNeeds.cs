/*
 * Shows what a bounty asks for and checks whether a role can deliver it. BountyNeed holds the
 * rules and the handing in; BountyNeedsScreen makes a cell for each need, and BountyNeedScreen
 * fills it and counts what the role has. The colour in a pet's cell and the choice of a pet both
 * rest on BountyNeed.WhyNot, so a change there affects both.
 */
namespace Client;

/// <summary>Kinds of what a bounty asks for.</summary>
internal static class BountyNeed
{
    public const long Thing = 1, Pet = 2;

    /// <summary>
    /// Returns the first obstacle, or 0 if the pet will do. Reasons that bar the pet from exchange
    /// come first, then the wrong kind, then the level. Id and trans must match exactly, while the
    /// level is a minimum: for a need of 50, a pet of 49 is refused and one of 50 accepted.
    /// </summary>
    public static TextId WhyNot(Role role, PetInfo pet, newWtTaskInfothingInfo need) =>
        role.Belongings.WhyNot(pet, Aim.Exchange) is not 0 and var fault ? fault
            : pet.petId != need.id || pet.trans != need.trans ? TextId.NotThePetAskedFor
            : pet.level < need.level ? TextId.PetLevelTooLow : 0;

    public static string Money(long currency, long amount) => StringUtil.CurrecyToString((ECurrecyType)currency, amount, 24) ?? "";

    /// <summary>Lets the player choose the pet where one is needed; things are taken from the bag by the server.</summary>
    public static void HandIn(Role role, List<newWtTaskInfothingInfo>? needs, Action<long> send)
    {
        // With no needs, null or empty, nothing is sent.
        if (needs is not [var need, ..])
            return;
        // The first need decides for the whole list whether things or a pet are handed in.
        if (need.type != Pet)
        {
            // All or nothing: if a single thing cannot be given, send is not called. The 0 takes
            // the place of a pet's index, since none was chosen.
            if (needs.TrueForAll(thing => CanGive(role.roleAttr.rid, thing.id, thing.num)))
                send(0);
            return;
        }

        GameUIManager.Instance.OpenUI<UISelectPetMsgBoxScreen>(new UISelectPetMsgBoxScreenParam((_, index, _, _) => send(index), [need.id],
            TextId.ChoosePet, role.roleAttr.rid, false)
        {
            WhyNot = pet => WhyNot(role, pet, need),
            IsHandIn = true,
        }, isAsycLoad: true);
    }
}

public class BountyNeedsCtrl : UISubCtrlBase { public BountyNeedCtrl needCtrl; public Node trans; }

/// <summary>All that a bounty asks for: some things, or one pet. Once it is over, what the role has of it no longer matters.</summary>
public class BountyNeedsScreen : Sub<BountyNeedsCtrl>
{
    public void Show(List<newWtTaskInfothingInfo>? needs, bool isDone = false)
    {
        // Removes the cells and subscriptions of an earlier Show, which would otherwise remain
        // beside the new ones.
        Now.End();
        var cells = new List<BountyNeedScreen>();
        // If a pet comes first, it alone is shown and the rest is ignored; otherwise only things
        // are, so a pet further down the list gets no cell.
        Now.Copies(m_Ctrl.needCtrl, m_Ctrl.trans, needs is [{ type: BountyNeed.Pet } pet, ..] ? [pet]
            : needs.OrEmpty().FindAll(need => need.type == BountyNeed.Thing), (cell, need) =>
        {
            cells.Add(cell.Use<BountyNeedScreen>());
            cells[^1].Show(need, isDone);
            cell.btn.SetActiveEx(!isDone);
        });

        // Only the counts are written again when the role's belongings change; the cells
        // themselves stay.
        Now.OnOwned(() => cells.ForEach(cell => cell.Count()));
    }
}

public class BountyNeedCtrl : UISubCtrlBase
{
    public UICommonItemCtrl itemCtrl;
    public CommonPetCtrl petCtrl;
    public Label txtNum;
    /// <summary>
    /// Absent in some layouts. txtLevel also decides in Count how a pet's need is written.
    /// </summary>
    [Optional] public Label? txtName, txtWhere, txtLevel;
    public ButtonBase btn;
}

public class BountyNeedScreen : Sub<BountyNeedCtrl>
{
    private newWtTaskInfothingInfo _need;
    private bool _isDone;

    public void Show(newWtTaskInfothingInfo need, bool isDone = false)
    {
        Now.End();
        (_need, _isDone) = (need, isDone);
        var isPet = need.type == BountyNeed.Pet;
        m_Ctrl.itemCtrl.SetActiveEx(!isPet);
        m_Ctrl.petCtrl.SetActiveEx(isPet);
        if (isPet)
        {
            m_Ctrl.petCtrl.Use<CommonPetScreen>().UpdatePet(need.id, 0, 0, true, "");
            Now.On(m_Ctrl.btn.Clicked, () => UITool.OpenUIPetDetailsScreen(need.id, null));
        }
        else
        {
            m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(need.id, (int)need.num, -1);
            Now.Opens<UITipsItemSynthesisScreen>(m_Ctrl.btn, () => new UITipsItemSynthesisScreenParameter((int)need.id, true, Shown, 0));
        }

        var data = DataManager.Instance;
        if (m_Ctrl.txtName != null)
            m_Ctrl.txtName.Text = isPet ? data.GetPetNameById(need.id) : data.GetItemNameById(need.id);
        if (m_Ctrl.txtWhere != null)
            m_Ctrl.txtWhere.Text = isDone ? "" : isPet ? data.GetPetHome(need.id) : data.GetSeller(need.id);
        // Comes after _need and _isDone are set, as Count reads both.
        Count();
    }

    public void Count()
    {
        if (_need.type != BountyNeed.Pet)
        {
            m_Ctrl.txtNum.Text = _isDone ? $"{_need.num}" : StringUtil.GetItemCountAndNum(_need.id, (int)_need.num, ShownRid);
            return;
        }

        var text = Text(TextId.PetOfAtLeast, _need.trans, _need.level);
        // One suitable pet is enough. It is the same test as in the choice of pets, so green means
        // that at least one can be picked there.
        var isMet = Shown.petInfos.Values.Any(pet => BountyNeed.WhyNot(Shown, pet, _need) == 0);
        var colour = isMet ? "36ff00" : "ff0000";
        // With a label for the level, the number reads 1/1 or 0/1 and the demand stands apart.
        // Without one, the demand itself takes the number's place and carries the colour.
        if (m_Ctrl.txtLevel != null)
        {
            m_Ctrl.txtNum.Text = isMet ? $"<color=#{colour}>1</color><color=#00ff00>/1</color>" : $"<color=#{colour}>0/1</color>";
            m_Ctrl.txtLevel.Text = text;
            return;
        }

        m_Ctrl.txtNum.Text = _isDone ? text : $"<color=#{colour}>{text}</color>";
        // Pets come alone, and have more to say than a number.
        var box = m_Ctrl.txtNum.Node.Parent!.Box!;
        // Only ever widens: a box of 60 with a text of 90 becomes 104, while one of 120 stays as
        // it is.
        box.SizeDelta = box.SizeDelta with { X = MathF.Max(box.SizeDelta.X, m_Ctrl.txtNum.Preferred.X + 14) };
    }
}
