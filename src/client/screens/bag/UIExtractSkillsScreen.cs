/*
 * Lets the player pick a pet and mark one of its skills, then sends both together with the item.
 * Picking a row raises Picked, and ShowSkills rebuilds the skill cells for that pet; opening a
 * cell raises OnShowSkillItem, which stores it in selectScreen; Confirm reads the pet and the
 * cell. ShowSkills sets petInfo and _offered together and clears selectScreen, so a marked skill
 * belongs to the pet shown. The cells live in the scope _skills, which ends at each rebuild, while
 * the other handlers last as long as the window.
 */
namespace Client;

public record UIExtractSkillsScreenParam(int itemIndex, Role role) : RoleParameter(role);

public class UIExtractSkillsCtrl : UICtrlBase
{
    public ButtonBase btnOk;
    public ScrollView scrollRect;
    public BattleSelectSkillItemCtrl skillItemCtrl;
    public ReuseLayout reuseLayout;
    public Label petName, txtNone;
}

/// <summary>Lets the player choose a pet and which of its skills a thing takes over.</summary>
public class UIExtractSkillsScreen() : Screen<UIExtractSkillsCtrl, UIExtractSkillsScreenParam>(UIConst.UIExtractSkills)
{
    private readonly Scope _skills = new();
    /// <summary>
    /// The BattleId of each skill shown, in order; compared with the pet's present skills to tell
    /// whether the cells are out of date.
    /// </summary>
    private List<long> _offered = [];
    private PetInfo? petInfo;
    /// <summary>
    /// The cell opened last, or null after a rebuild. The player may have closed it again, so
    /// isShow must be checked as well.
    /// </summary>
    private BattleSelectSkillItemScreen? selectScreen;

    protected override void Loaded() => Life.Atlas("uispr_extractskills");

    protected override void Open()
    {
        Now.Own(_skills.End);
        Now.On(m_Ctrl.btnOk.Clicked, Confirm);
        Now.Done<Other_GetPetSkillFromItem.request, Other_GetPetSkillFromItem.response>(_ => true, _ => CloseSelf());
        // Skill cells in other windows raise the same event, so those that don't belong to this
        // screen are passed over.
        Now.On(EventManager.OnShowSkillItem, cell =>
        {
            if (cell.parentScreen != this)
                return;
            selectScreen = cell;
            m_Ctrl.scrollRect.Reveal(cell.ctrl!.Node);
        });
        // This control is only the pattern for the copies that ShowSkills makes, so it stays
        // hidden itself.
        m_Ctrl.skillItemCtrl.SetActiveEx(false);
        var pets = new Rows<PetInfo>(Now, m_Ctrl.reuseLayout, typeof(UIExtractSkillsPetItemScreen), pet => pet.petIndex)
        {
            Buttons = [m_Ctrl.btnOk],
        };
        pets.Picked += (pet, _) => ShowSkills(pet);
        // Those that have nothing to give come last.
        pets.Follow(() => (m_Param?.role.petInfos).OrEmpty().Values.OrderBy(pet => !SkillsOf(pet).Any()).ThenBy(pet => pet.petIndex));
        // Without pets this passes null, which empties the name and shows the text for no skills.
        ShowSkills(pets.All.FirstOrDefault());
        pets.PickFirst();
        // The pet may learn or lose something meanwhile, or leave.
        Now.OnOwned(() =>
        {
            var pet = pets.Chosen.FirstOrDefault();
            // Only a real difference leads to a rebuild, because a rebuild drops the marked skill.
            // If the shown pet has left and none is chosen, null differs from its index and the
            // list is emptied.
            if (pet?.petIndex != petInfo?.petIndex || !_offered.SequenceEqual(SkillsOf(pet).Select(skill => skill.BattleId)))
                ShowSkills(pet);
        });
    }

    /// <summary>
    /// The sort order, the grey icons and the offered cells use this same filter, so they agree on
    /// which pets have something to give. A null pet gives an empty sequence.
    /// </summary>
    internal static IEnumerable<SkillInfo> SkillsOf(PetInfo? pet) =>
        (pet?.skills).OrEmpty().Where(skill => !Lessons.KnownToAll.Contains(skill.skillId));

    private void ShowSkills(PetInfo? pet)
    {
        // The former copies must end before new ones are made, or the skills of two pets would
        // stand in one list.
        _skills.End();
        (petInfo, selectScreen) = (pet, null);
        _offered = [.. SkillsOf(pet).Select(skill => skill.BattleId)];
        m_Ctrl.petName.Text = pet == null ? "" : Singleton<PetLogic>.Instance.GetPetName(pet);
        m_Ctrl.txtNone.SetActiveEx(_offered.Count == 0);
        _skills.Copies(m_Ctrl.skillItemCtrl, m_Ctrl.scrollRect.Content!, SkillsOf(pet), (copy, skill) =>
        {
            var cell = copy.Use<BattleSelectSkillItemScreen>();
            // Without this a click on the cell's head does nothing, and no skill could be marked.
            cell.isCanShow = true;
            // A skill without a limit entry for its id and level gets -1, which hides the count; 0
            // would be shown as a count. RoleType.NONE hides the use button, so opening the cell
            // is the way to mark it.
            cell.UpdateItem(skill.skillId, skill.skillLevel,
                pet!.skillLimitInfo.OrEmpty().FindLast(l => l.skillId == skill.skillId && l.skillLevel == skill.skillLevel)?.times ?? -1,
                RoleType.NONE);
            cell.SetState(false);
        });

        m_Ctrl.scrollRect.Position = Vector2.One;
    }

    private void Confirm()
    {
        // The pet loses only what is marked.
        if (petInfo is not { petIndex: var pet } || selectScreen is not { isShow: true } chosen || m_Param == null)
        {
            Tip(TextId.ChoosePetAndSkill);
            return;
        }

        // The choice is copied before the question is asked, since the list may be rebuilt while
        // it is open; item and pet are then looked up again by index. Id and level are packed into
        // one number: skill 1203 at level 5 becomes 1203005, which is unambiguous only for levels
        // below 1000.
        var (owner, item, skill) = (m_Param.role, m_Param.itemIndex, chosen.skillId * 1000 + chosen.skillLev);
        Ask(Text(TextId.AskToExtractSkill, Singleton<PetLogic>.Instance.GetNamesAndLevels([petInfo]),
            DataManager.Instance.GetSkillName(chosen.skillId, chosen.skillLev)),
            () => owner.Belongings.WhyNotExtract(owner.itemInfos.GetValueOrDefault(item), owner.petInfos.GetValueOrDefault(pet), skill),
            () => ClientSendProtocolMsg.SendGetPetSkillFromItem(pet, item, skill, owner.roleAttr.rid));
    }
}

public class UIExtractSkillsPetItemCtrl : UISubCtrlBase
{
    public ButtonBase btn;
    public CommonPetCtrl petCtrl;
    public Image select;
    public Label txtName, txtLevel;
}

public class UIExtractSkillsPetItemScreen : Cell<UIExtractSkillsPetItemCtrl, PetInfo>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        m_Ctrl.petCtrl.Use<CommonPetScreen>().UpdatePet(Row);
        m_Ctrl.txtName.Text = Singleton<PetLogic>.Instance.GetPetName(Row);
        // A grey pet can still be picked; the window then says that it has no skills to offer.
        m_Ctrl.petCtrl.imgIcon.Node.SetGrey(!UIExtractSkillsScreen.SkillsOf(Row).Any());
        // TrimEnd removes the wide space that is left over when a pet has no marks. It acts on the
        // first line only, before the worth is added.
        m_Ctrl.txtLevel.Text =
            $"{Text(TextId.LevelAfterRebirths, Row.trans, Row.level)}　{Singleton<PetLogic>.Instance.GetMarks(Row)}".TrimEnd()
                + $"\n{Singleton<PetLogic>.Instance.GetWorth(Row)}";
    }

    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen);

    public override void Announce() => EventManager.OnClickExtractSkillsPetItem.BroadcastMessage(Row, m_Ctrl.select.Node);
}
