namespace Client;

/// <summary>A figure on the map. It comes from a pool, is bound to a role's record, and follows what changes there.</summary>
public partial class RoleNormalEvent : RoleFigure
{
    public long m_RoleImageId, m_RoleRideImageId;
    public bool m_IsInit;

    private readonly TeamLogic m_TeamLogic = Singleton<TeamLogic>.Instance;
    private readonly MapLogic m_MapLogic = Singleton<MapLogic>.Instance;
    private readonly MainLogic m_MainLogic = Singleton<MainLogic>.Instance;

    private static Role Me => Singleton<Role>.Instance;

    public void Init(Role role)
    {
        SetSpritesShown(false);
        HideUntilLoaded();
        m_refreshPos = true;
        m_RideRoleImageGo.Active = m_RideBackImageGo.Active = true;
        m_RideFrontImageGo.LocalPosition = default;
        UnLoad();

        if (role.roleAttr.imageId >= RoleShowImageInfo.FirstAnimated)
            role.isRepeat = true;
        m_Role = role;
        m_npcName = NpcName();
        (m_RoleImageId, m_RoleRideImageId) = (role.roleAttr.imageId, role.roleAttr.ridePetImage);
        ForgetName();
        (m_Action, m_dir, m_teamStatus, m_status, m_isAfk, m_isNavigate) = (-1, -1, -1, -1, false, false);

        ChangeAfk(true);
        GetRoleName(false);
        ChangeShowStatus(false);
        InitRolePos();
        InitRoleImageArgs();
        ChangeLooks(true);
        ChangeDir();
        SetCollider2D();
        OtherRoleCreateByAOI(role.roleAttr.rid);
        m_IsInit = true;
        UpdateOrderLayer();
    }

    /// <summary>Gives everything back before the figure returns to its pool.</summary>
    public void UnLoad()
    {
        m_notUseNpcNameSHow = m_allSprActive = false;
        m_npcName = "";
        ClearAllShowImageInfos();
        m_FollowRole = null;
        m_TargetMovePos.Clear();
        m_offLineSpriteRender.SetActiveEx(false);
        m_isAfk = false;
        m_MoveTweener?.Kill();
        UnLoadLooks();
        m_isInitPos = false;
        recycleRoleUI();
        resetHeadPos();
        m_IsInit = false;
    }

    /// <summary>Brings the figure in line with a record that has changed.</summary>
    public void RefreshRole(bool isClientMove)
    {
        RefreshPos(isClientMove);
        ChangeDir();
        ChangeAction(false, false);
        GetRoleName(false);
        ChangeImage();
        ChangeTeam(false);
        ChangeLevel();
        ChangeShowStatus(false);
        ChangeLooks(false);
        ChangeAfk(false);
    }

    /// <summary>A task may wait for somebody to come into view.</summary>
    public void OtherRoleCreateByAOI(long rid)
    {
        if (rid != Me.waitRid)
            return;
        EventManager.OtherRoleCreateByAOI.BroadcastMessage(this);
        Me.waitRid = -1;
    }

    protected override void OnFrame()
    {
        if (!m_IsInit)
            return;
        ShowImageInfo(false, false, false);
        setRoleNamePos();
        RefreshTaskIcon();
    }

    protected override void OnFixedStep()
    {
        if (m_IsInit && m_Role.isMainRole)
            Walk();
    }

    private void ChangeLooks(bool reFresh)
    {
        ChangeArua((int)ERenderLayer.Role, reFresh);
        ChangeItemArua(reFresh);
        ChangeItemAruaA(reFresh);
        if (reFresh)
            ChangeWing(true);
        changeBornArua((int)ERenderLayer.Role, reFresh);
        ChangeTile(reFresh);
        ChangeTrail(reFresh);
        ChangeLightEffect(reFresh);
        if (!reFresh)
            ChangeWing(false);
    }
}
