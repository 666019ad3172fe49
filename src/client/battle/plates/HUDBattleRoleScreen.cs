/*
 * Shows name, life, mana, mount life, skill and marks over a fighter: HUDBattleRoleCtrl holds the
 * parts, HUDBattleRoleScreen fills them from the fighter in its parameter. A plate can pass to
 * another fighter, for which UpDataRoleBattleEvent swaps the reference and InitScreen sets the
 * plate up. UpdateScreen writes the values and SetBaseInfo decides what is seen. Lift and
 * SetFunnel go by what is switched on at that moment, so SetBaseInfo comes before them. Parts are
 * optional and can be null.
 */
namespace Client;

public record HUDBattleRoleScreenParam(RoleBattleEvent battleEvent) : ScreenParameter
{
    /// <summary>
    /// A field in place of the init-only property the record would make, so that
    /// UpDataRoleBattleEvent can assign another fighter.
    /// </summary>
    public RoleBattleEvent battleEvent = battleEvent;
}

public class HUDBattleRoleCtrl : UISubCtrlBase
{
    [Optional] public Node goCmdTips, goFunnel, goSelectObj, goPet, goMp, goHp, goSkill;
    [Optional] public ScrollBar roleHp, petHp, mana;
    [Optional] public Image imgRoleHp, imgPetHp, imgSkill;
    [Optional] public Label roleMp, m_name, txtSkill;
    [Optional] public List<Image> m_uiSpList = [];
    public Color mountCol = Color.Rgb(0x7FB8FF), greedCol = Color.Rgb(0x6CCB3F), yollowCol = Color.Rgb(0xF2C84A),
        redCol = Color.Rgb(0xE8483F);

    protected override void OnCreated()
    {
        // The Fill below a bar is what gets coloured. The mount's is coloured here once, the
        // fighter's in InitScreen, since it depends on the side.
        imgRoleHp = roleHp?.Node.Find("Fill")?.Get<Image>()!;
        imgPetHp = petHp?.Node.Find("Fill")?.Get<Image>()!;
        if (imgPetHp != null)
            imgPetHp.Color = mountCol;
        if (mana?.Node.Find("Fill")?.Get<Image>() is { } fill)
            fill.Color = Color.Rgb(0x2F86DC);
        Write(m_name, HUDBattleRoleScreen.SmallestName);
        Write(roleMp, 14);
        roleMp?.Color = new(1, 1, 1);
    }

    internal static void Write(Label? label, float size)
    {
        if (label != null)
            label.Style = new() { Size = size, Bold = true, Outline = Color.Rgb(0x2B2018), OutlineWidth = 3 };
    }
}

/// <summary>Name, life and marks over a fighter.</summary>
public partial class HUDBattleRoleScreen : SubScreenBase
{
    internal const float SmallestName = 13;
    private const float LargestName = 18, ReadablePixels = 14, UnderLife = -37, UnderMana = -51, Overlap = 5, ManaHeight = 12;

    private Vector2? _overHead;

    private HUDBattleRoleCtrl m_Ctrl => (HUDBattleRoleCtrl)ctrl!;
    private HUDBattleRoleScreenParam m_Param => (HUDBattleRoleScreenParam)param!;

    /// <summary>
    /// Read through the parameter each time, so a swapped fighter counts at once.
    /// </summary>
    private Role Fighter => m_Param.battleEvent.m_Role;

    public void UpDataRoleBattleEvent(RoleBattleEvent battleEvent)
    {
        setPic();
        // Only the reference changes; name, colours and bars stay as they were until they are
        // written again.
        m_Param.battleEvent = battleEvent;
    }

    public void InitScreen()
    {
        setPic();
        // Marks and skill left from an earlier fighter are taken away first.
        SetCmdTip(false);
        m_Ctrl.goFunnel.SetActiveEx(false);
        SetSelectObj(false);
        ShowSkill("", 0);
        SetBaseInfo(true);

        // The side goes before the type: a pet of the opponents gets the red bar, not the yellow
        // one.
        var type = (RoleType)Fighter.roleAttr.roleType;
        ShowName();
        m_Ctrl.m_name?.Color = Color.Rgb(IsOurSide ? 0xE2FFD2u : 0xFFE9E2u);
        // The plate has served others before; in recordings townspeople lead monsters.
        m_Ctrl.imgRoleHp?.Color = !IsOurSide ? m_Ctrl.redCol
            : type is RoleType.PET or RoleType.PARTNER or RoleType.MONSTER ? m_Ctrl.yollowCol : m_Ctrl.greedCol;

        UpdateScreen();
    }

    /// <summary>
    /// A pet goes by its own name if it has one, and only without it by its monster row.
    /// </summary>
    public void ShowName() => m_Ctrl.m_name?.Text = NameOf(Fighter.roleAttr, (RoleType)Fighter.roleAttr.roleType);

    /// <summary>From far away, as in a narrow window, it would be too small to read.</summary>
    public void FitName()
    {
        // Window pixels for one unit of the plate. At 0.9 the size is 14 / 0.9, rounded to 16; at
        // 0.5 the upper limit of 18 holds, at 2 the lower one of 13.
        var pixels = App.WindowSize.Y / (2 * CameraMgr.Instance.Seen * GameUIManager.Instance.pixelsPerUnit);
        var size = MathF.Round(Math.Clamp(ReadablePixels / pixels, SmallestName, LargestName));
        if (m_Ctrl.m_name is { } name && name.Style.Size != size)
            HUDBattleRoleCtrl.Write(name, size);
    }

    public void UpdateScreen()
    {
        var role = Fighter.roleAttr;
        // A maximum of zero gives an empty bar instead of a division by zero.
        if (m_Ctrl.roleHp != null)
            m_Ctrl.roleHp.Part = role.hpMax > 0 ? (float)role.hp / role.hpMax : 0;
        if (m_Ctrl.roleMp != null)
            m_Ctrl.roleMp.Text = $"{role.mp}";
        if (m_Ctrl.mana != null)
            m_Ctrl.mana.Part = role.mpMax > 0 ? (float)role.mp / role.mpMax : 0;
        // Without a mount the bar keeps its last value, but SetBaseInfo hides it then.
        if (m_Ctrl.petHp != null && Fighter.rideAttr is { hpMax: > 0 } mount)
            m_Ctrl.petHp.Part = (float)mount.hp / mount.hpMax;
    }

    public void SetBaseInfo(bool show)
    {
        var role = Fighter.roleAttr;
        var isPlayer = role.roleType == (long)RoleType.ROLE;
        SetName(show && LocalStore.GetIntValue(LocalName.ShowName) == 1);
        m_Ctrl.goMp.SetActiveEx(show && isPlayer && Role.hadLoginRid.ContainsKey(role.rid));
        m_Ctrl.goHp.SetActiveEx(show && role.hp > 0);
        // Mount life needs a living player with a mount, on our side or in a battle that is only
        // watched.
        m_Ctrl.goPet.SetActiveEx(show && isPlayer && role.hp > 0 && Fighter.rideAttr is { hpMax: > 0 }
            && (IsOurSide || BattleScene.Instance.isWatchBattle));
        // Has to follow the switching of goMp, which HasMana reads: -51 with mana shown, otherwise
        // -37.
        if (m_Ctrl.goPet.Alive())
            m_Ctrl.goPet.LocalPosition = m_Ctrl.goPet.LocalPosition with { Y = HasMana ? UnderMana : UnderLife };
    }

    /// <summary>How much higher it stands with the life of a mount below the mana, or lower with neither.</summary>
    public float Lift => (HasMana, m_Ctrl.goPet.Alive() && m_Ctrl.goPet.Active) switch
    {
        (true, true) => UnderLife - UnderMana - Overlap,
        (false, false) => -ManaHeight,
        _ => 0,
    };

    /// <summary>
    /// Lift uses it too: mana with mount life gives -37 + 51 - 5 = 9, neither gives -12, and one
    /// alone gives 0.
    /// </summary>
    private bool HasMana => m_Ctrl.goMp.Alive() && m_Ctrl.goMp.Active;

    public void SetFunnel(bool show)
    {
        // A missing goHp does not hold the funnel back; a hidden life bar or a fighter without
        // life does.
        show &= m_Ctrl.goHp?.Active != false && Fighter.roleAttr.hp > 0;
        m_Ctrl.goFunnel.SetActiveEx(show);
        // Takes away the bar of a mount that has no life left. Only SetBaseInfo switches it on
        // again.
        if (show && m_Ctrl.goPet.Alive() && m_Ctrl.goPet.Active)
            m_Ctrl.goPet.Active = Fighter.rideAttr is { hp: > 0 };
    }

    /// <summary>What the fighter is doing; no name takes the plate away.</summary>
    public void ShowSkill(string name, long skillId)
    {
        m_Ctrl.goSkill.SetActiveEx(name.Length > 0);
        if (name.Length == 0 || m_Ctrl.txtSkill == null || m_Ctrl.imgSkill == null)
            return;
        m_Ctrl.txtSkill.Text = name;
        m_Ctrl.imgSkill.Sprite = Common.m_Configs.GetSkillByID(skillId) is { } skill ? UITool.GetSkillSprite(skill.skillIcon) : null;
        // A skill without a picture shows its name alone.
        m_Ctrl.imgSkill.SetActiveEx(m_Ctrl.imgSkill.Sprite != null);
    }

    /// <summary>From over the head to beside the fighter.</summary>
    public void MoveSkill(Vector2 aside)
    {
        if (m_Ctrl.goSkill is not { Active: true, Box: { } plate })
            return;
        // Remembered at the first move, so that offsets are counted from one place: (30, 0) given
        // twice moves the plate by 30, not 60.
        _overHead ??= plate.Position;
        plate.Position = _overHead.Value + aside;
    }

    public void SetCmdTip(bool show) => m_Ctrl.goCmdTips.SetActiveEx(show);
    public void SetSelectObj(bool show) => m_Ctrl.goSelectObj.SetActiveEx(show);
    public void SetName(bool show) => m_Ctrl.m_name.SetActiveEx(show);

    public void setPic()
    {
        foreach (var (i, image) in m_Ctrl.m_uiSpList.Index())
            image.Sprite = Picture(i < 2 ? "img_zhandou_kuang2" : "img_zhandou_kuang");
        if (m_Ctrl.goSkill?.Get<Image>() is { } ribbon)
            (ribbon.Mode, ribbon.Sprite) = (ImageMode.Sliced, UITool.FromAtlas("uispr_public", "btn_red"));
        foreach (var (mark, name) in new[]
        {
            (m_Ctrl.goCmdTips, "img_zhandou_gou"), (m_Ctrl.goFunnel, "img_zhandou_shalou"), (m_Ctrl.goSelectObj, "img_zhandou_jiantou"),
        })
        {
            if (mark?.Get<Image>() is { } image)
                image.Sprite = Picture(name);
        }

        static Sprite? Picture(string name) => AssetsBundleManager.Instance.LoadBattleInImagedAsset(name);
    }

    /// <summary>For who only watches it is the one in front.</summary>
    private bool IsOurSide
    {
        get
        {
            var logic = Singleton<BattleLogic>.Instance;
            // Someone who only watches has no place of their own; a negative number becomes 0, so
            // the side of place 0 counts as ours.
            var own = Math.Max(0, logic.GetBattleNoByRid(Role.realCurLoginRid, RoleType.ROLE));
            return logic.ThisSide(own) == logic.ThisSide(m_Param.battleEvent.m_RoleBattlePos);
        }
    }

    /// <summary>In both scripts, as a plate stays when the player changes the language.</summary>
    internal static string NameOf(RoleAttr role, RoleType type) => type switch
    {
        RoleType.PET when !string.IsNullOrEmpty(role.name) => StringUtil.TypedName(role.name),
        RoleType.PET or RoleType.MONSTER when Common.m_Configs.GetMonsterByID(role.sroleId) is { } row => row.Name,
        RoleType.PARTNER when Common.m_Configs.GetPartnerByID((int)role.sroleId) is { } row => Common.m_Configs.Both(row.name),
        _ => StringUtil.TypedName(role.name),
    };
}
