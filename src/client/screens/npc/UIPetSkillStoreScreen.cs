/*
 * Offers an npc's skills for pets and has the chosen one taught. SkillOffersScreen keeps the list,
 * the chosen offer and its details, while a derived screen says who teaches and what happens in
 * Learn. In UIPetSkillStoreScreen, Learn opens a choice of pets, whose pick goes to AskToTeach,
 * and that asks, checks and sends the request. WhyNot serves twice: as the refusal in the choice
 * of pets and as a check in AskToTeach.
 */
namespace Client;

public record UIPetSkillStoreScreenParam(long npcId) : ScreenParameter;

public class UIPetSkillStoreCtrl : UICtrlBase
{
    public ReuseLayout reuseLayout;
    public UICommonSkillCtrl commonSkillCtrl;
    public Label info, price;
    public Image img;
    public ButtonBase btnLearn;
}

/// <summary>Skills on offer, and the chosen one at length.</summary>
public abstract class SkillOffersScreen<C, P>(string template) : Screen<C, P>(template)
    where C : UIPetSkillStoreCtrl where P : ScreenParameter
{
    private npcArgs? _chosen;

    /// <summary>
    /// The npc whose npcArgs are listed; the same id goes out with the request. An id that the
    /// tables don't know leaves the list empty.
    /// </summary>
    protected abstract long Teacher { get; }

    protected abstract void Learn(npcArgs offer);

    protected override void Open()
    {
        // Stays null as long as nothing is picked, for instance when there are no offers, and the
        // button then does nothing.
        _chosen = null;
        Now.On(m_Ctrl.btnLearn.Clicked, () =>
        {
            if (_chosen != null)
                Learn(_chosen);
        });
        var offers = new Rows<npcArgs>(Now, m_Ctrl.reuseLayout, typeof(UILearningSkillsItemScreen), offer => offer);
        // Attached before PickFirst, so that the first offer fills the details too.
        offers.Picked += (offer, _) => OnClickLearningSkillItem(offer);
        offers.Show((Common.m_Configs.GetNpcByID(Teacher)?.npcArgs).OrEmpty());
        offers.PickFirst();
    }

    private static string NameOf(npcArgs offer) =>
        DataManager.Instance.GetSkillName(UICommonSkillScreen.BattleRow(offer.skillId, offer.skillLevel));

    /// <summary>The kind of pet that a skill is kept for.</summary>
    private static string? OnlyLearner(npcArgs offer) =>
        offer.skillRequire >= 1 && Common.m_Configs.Monster.Find(kind => kind.imageId == offer.skillRequire) is { } kind
            ? DataManager.Instance.GetPetNameById(kind.ID) : null;

    /// <summary>Why a pet can't learn it, or null.</summary>
    protected static string? WhyNot(PetInfo pet, npcArgs offer, Role owner)
    {
        // The tests run from the pet's kind over what it knows to the room it has, and the first
        // that fails gives the reason.
        var kind = Common.m_Configs.GetMonsterByID(pet.petId);
        // skillRequire holds an imageId, not a pet id, so it is compared with the image of the
        // pet's kind; below 1 the skill is open to all kinds. A pet without a row in the tables is
        // refused a skill that is kept for one kind.
        if (offer.skillRequire >= 1 && offer.skillRequire != kind?.imageId)
            return LanguageUtil.InBothScripts(TextId.PetCannotLearnSkill, DataManager.Instance.GetPetNameById(pet.petId), NameOf(offer),
                OnlyLearner(offer) ?? "");
        // The same level or a higher one counts as known: a pet with level 3 is refused level 2,
        // but one with level 2 may go on to level 3.
        if (pet.skills.OrEmpty().Exists(skill => skill.skillId == offer.skillId && skill.skillLevel >= offer.skillLevel))
            return LanguageUtil.InBothScripts(TextId.PetKnowsSkill, Singleton<PetLogic>.Instance.GetPetName(pet), NameOf(offer));
        return Told(owner.Belongings.CanLearn(pet, offer.skillId) ? 0 : TextId.PetSkillsAreFull);
    }

    /// <summary>Names the pet, the skill and the price before anything is paid.</summary>
    protected void AskToTeach(Role owner, PetInfo pet, npcArgs offer, Action? done = null)
    {
        // Kept from the moment of asking, so that the request goes out for this role and this
        // teacher whatever the screen shows by then.
        var (rid, teacher) = (owner.roleAttr.rid, Teacher);
        // The check goes from the pet's state to the skill and to the money, and && stops at the
        // first failure, so the player hears one reason and not several.
        Ask(Text(TextId.AskToTeachSkill, Singleton<PetLogic>.Instance.GetPetName(pet), NameOf(offer),
            StringUtil.CurrecyToString((ECurrecyType)offer.skillCostType, offer.skillCost) ?? ""),
            () => IsFine(owner.Belongings.WhyNot([pet], Aim.Show)) && IsFine(WhyNot(pet, offer, owner))
                && Affords(rid, LanguageUtil.InBothScripts(TextId.TooPoorForSkill, DataManager.Instance.GetPetNameById(pet.petId),
                    NameOf(offer)), ((ECurrecyType)offer.skillCostType, offer.skillCost)), () =>
        {
            // done runs as soon as the request is sent and doesn't wait for the server's answer.
            ClientSendProtocolMsg.SendNewPetStudySkill(pet.petIndex, offer.skillId, offer.skillLevel, teacher, rid);
            done?.Invoke();
        });
    }

    private void OnClickLearningSkillItem(npcArgs offer)
    {
        _chosen = offer;
        UILearningSkillsItemScreen.Show(offer, m_Ctrl.commonSkillCtrl, m_Ctrl.img, m_Ctrl.price);
        // OnlyLearner gives null for a skill open to all, and also if no kind has the required
        // image; then no second line is added.
        m_Ctrl.info.Text = DataManager.Instance.GetSkillDes(offer.skillId, offer.skillLevel)
            + (OnlyLearner(offer) is { } only ? "\n" + Text(TextId.OnlyThisPetLearns, only) : "");
    }
}

/// <summary>Skills that somebody teaches pets.</summary>
public class UIPetSkillStoreScreen() : SkillOffersScreen<UIPetSkillStoreCtrl, UIPetSkillStoreScreenParam>(UIConst.UIPetSkillStore)
{
    protected override long Teacher => m_Param?.npcId ?? 0;

    protected override void Learn(npcArgs offer) => GameUIManager.Instance.OpenUI<UISelectPetMsgBoxScreen>(
        new UISelectPetMsgBoxScreenParam((_, petIndex, _, _) =>
        {
            // The choice returns only an index, so the pet is looked up again; if the role no
            // longer has it, nothing happens.
            if (Shown.petInfos.TryGetValue(petIndex, out var pet))
                AskToTeach(Shown, pet, offer);
        }, 0, 0, ShowPetType.bag, StatusType.noOperability, TextId.ChoosePet, 0, false)
        { Fits = UISelectPetMsgBoxScreenParam.IsHatched, Refusal = pet => WhyNot(pet, offer, Shown) }, true);
}

public class UILearningSkillsItemCtrl : UISubCtrlBase
{
    public UICommonSkillCtrl commonSkillCtrl;
    public Label price;
    public Image img;
    public Node select;
    public ButtonBase btn;
}

/// <summary>A skill on offer, with its price.</summary>
public class UILearningSkillsItemScreen : Cell<UILearningSkillsItemCtrl, npcArgs>
{
    /// <summary>
    /// Used by the row and by the details of the screen, so that both show an offer alike.
    /// </summary>
    public static void Show(npcArgs offer, UICommonSkillCtrl skill, Image currency, Label price)
    {
        skill.Use<UICommonSkillScreen>(new UICommonSkillScreenParameter(Common.m_Configs.GetSkillByID(offer.skillId),
            offer.skillLevel, false, null));
        currency.Sprite = UITool.GetCurrencyImage(offer.skillCostType);
        price.Text = $"{offer.skillCost}";
    }

    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        Show(Row, m_Ctrl.commonSkillCtrl, m_Ctrl.img, m_Ctrl.price);
    }

    public override void Mark(bool chosen) => m_Ctrl.select.Active = chosen;

    /// <summary>
    /// For listeners elsewhere; the screen above doesn't depend on it and learns of a pick through
    /// Picked.
    /// </summary>
    public override void Announce() => EventManager.OnClickLearningSkillItem.BroadcastMessage(Row);
}
