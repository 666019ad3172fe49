/*
 * Keeps the bars, levels and heads of the role and its pet up to date. Outside battles events call
 * OnRole and OnPet; in a battle OnFrame also compares the fighters' records with the values last
 * drawn and redraws on a difference. Both methods take life from the record that Fighter finds and
 * fall back to the lasting one, while level and experience come from the lasting record.
 */
namespace Client;

/// <summary>On the main screen and over battles: how the role and its fighting pet are.</summary>
public class UserPetInfoCtrl : Component
{
    /// <summary>
    /// Holds the subscriptions of this component; OnDestroyed ends it, so that no event reaches
    /// labels that are gone.
    /// </summary>
    private readonly Scope _heard = new();

    public Image imgRole, imgPet, imgRoleHp, imgRoleMp, imgPetHp, imgExp, imgAdd;
    public Label txtRoleLevel, txtPetLevel, txtRoleHp, txtRoleMp, txtPetHp, txtPetExp;
    public ButtonBase btnRole, btnPet;
    [Optional] public Image? points;
    public UIImgHuanPi_qe huanPi;

    private Role role;
    /// <summary>
    /// The pet now on display. OnPet needs it to tell whether a newly named pet has appeared yet,
    /// and the pet button hands it to the window.
    /// </summary>
    private PetInfo? _pet;
    /// <summary>
    /// What OnFrame drew last; a frame with the same values costs no redraw.
    /// </summary>
    private (long Hp, long Mp, long PetHp, long PetKind) _shown;

    /// <summary>The records of the fighters change with every blow, those of role and pet only after the battle.</summary>
    private static RoleAttr? Fighter(RoleType type) =>
        StateMachine.Instance.CurrentState is Battle
            ? BattleScene.Instance.m_roleInfos.GetValueOrDefault(Singleton<BattleLogic>.Instance.GetBattleNoByRid(0, type))?.roleAttr
            : null;

    protected override void OnStarted()
    {
        SpriteSlots.Bind(this);
        role = this.ShownRole();
        _heard.On(btnRole.Clicked, () => Open<UIRoleShowScreen>());
        _heard.On(btnPet.Clicked, () => Open<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Pet, -1) { Chosen = _pet }));
        _heard.On(EventManager.OnRoleInfo, OnRoleChange);
        _heard.On(EventManager.OnRoleHpChange, OnRoleChange);
        _heard.On(EventManager.OnRoleMpChange, OnRoleChange);
        _heard.On(EventManager.OnPetInfoChange, _ => OnPet());
        _heard.Answer<Pet_PetInfo.request>(_ => OnPet());                  // another look alone is no such change
        // The handlers above tell only of changes, so the first look is drawn here.
        OnRole();
        OnPet();
    }

    protected override void OnFrame()
    {
        // Null outside a battle, where the events suffice.
        if (Fighter(RoleType.ROLE) is not { } fighter)
            return;
        var pet = Fighter(RoleType.PET);
        // A missing pet counts as zeros, so its coming and going is a change as well. The kind is
        // part of the comparison because a new pet may have the same life as the one before: 120
        // and 120 would look alike.
        var now = (fighter.hp, fighter.mp, pet?.hp ?? 0, pet?.sroleId ?? 0);
        if (_shown == now)
            return;
        _shown = now;
        OnRole();
        OnPet();
    }

    protected override void OnDestroyed() => _heard.End();

    private static void Open<T>(ScreenParameter? p = null) where T : ScreenBase
    {
        // A press counts only on the map and in a battle, not while watching one.
        if (StateMachine.Instance.CurrentState is Gaming or Battle)
            GameUIManager.Instance.OpenUI<T>(p, isAsycLoad: true);
    }

    private void OnRoleChange(long rid)
    {
        if (rid == Role.realCurLoginRid)
            OnRole();
    }

    private void OnRole()
    {
        var attr = role.roleAttr;
        txtRoleLevel.Text = Text(TextId.LevelAfterRebirths, attr.trans, attr.level);
        imgRole.Sprite = UITool.GetHeadSprite(attr.headId);
        points.SetActiveEx(attr.potentialPoint > 0);
        // From here on attr may be the fighter's record. Level, head and points have to be read
        // before, as they belong to the lasting one.
        attr = Fighter(RoleType.ROLE) ?? attr;
        (txtRoleHp.Text, txtRoleMp.Text) = (attr.hp.ToString(), attr.mp.ToString());
        (imgRoleHp.Fill, imgRoleMp.Fill) = (Share(attr.hp, attr.hpMax), Share(attr.mp, attr.mpMax));
    }

    private void OnPet()
    {
        // While the fighter on the field still has the kind of the displayed pet, that pet stays.
        // If kind 1 fights and the server names a pet of kind 2, the bars change only when the
        // fighter's kind does, which OnFrame notices.
        var pet = Singleton<PetLogic>.Instance.GetFightPetInfo(Role.realCurLoginRid);
        // The server tells of another one before the turn that calls it is shown.
        if (_pet != null && Fighter(RoleType.PET) is { } present && present.sroleId == _pet.petId)
            pet = _pet;
        // Set only after the test above, which needs the pet displayed before.
        _pet = pet;
        imgPet.SetActiveEx(pet != null);
        imgPetHp.SetActiveEx(pet != null);
        imgExp.SetActiveEx(pet != null);
        // The sign for adding a pet takes the place of picture and bars when there is none.
        imgAdd.SetActiveEx(pet == null);
        if (pet == null)
        {
            txtPetLevel.Text = "";
            (txtPetHp.Text, txtPetExp.Text) = ("0", "0");
            return;
        }

        var pets = Singleton<PetLogic>.Instance;
        imgPet.Sprite = UITool.GetHeadSprite(pet.ShownImage);
        // Life and its maximum come from the same record, so the share fits the number beside it.
        var (hp, hpMax) = Fighter(RoleType.PET) is { } fighter ? (fighter.hp, fighter.hpMax) : (pet.hp, pet.hpMax);
        (txtPetHp.Text, imgPetHp.Fill) = (hp.ToString(), Share(hp, hpMax));
        txtPetLevel.Text = Text(TextId.LevelAfterRebirths, pet.trans, pet.level);
        (txtPetExp.Text, imgExp.Fill) = (pets.IsGrown(pet) ? "" : pet.exp.ToString(), pets.ShareOfExp(pet));
    }

    /// <summary>
    /// A maximum of 0 gives an empty bar instead of a division by zero. The cast comes before the
    /// division, so 30 of 120 is 0.25 and not 0.
    /// </summary>
    private static float Share(long part, long whole) => whole > 0 ? (float)part / whole : 0;
}
