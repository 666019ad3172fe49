namespace Client;

/// <summary>
/// A fighter's figure. Every move, pose and number reports its end to the callback that it was given, once, and never from within
/// the call that hands the callback over.
/// </summary>
public partial class RoleBattleEvent : RoleFigure
{
    private const float EntrySpeed = 0.5f, LongestLoading = 5;

    public long m_RoleBattlePos;
    public SortGroup m_SortingGroup;
    public Node m_RoleBattleUIGo, m_battleDamgeCanva, m_bloodEffect;

    private bool _isClone;

    private static BattleLogic Logic => Singleton<BattleLogic>.Instance;
    private BattleSide Side => Logic.ThisSide(m_RoleBattlePos);
    private long Hp => m_Role.roleAttr.hp;

    protected override bool IsInBattle => true;

    /// <summary>Binds the record of a place. A copy begins where its original stands and has a record of its own.</summary>
    public void Init(long pos, bool clone, bool isInitPos, int callBattlePos, long roleImageId)
    {
        HideBattleRole();
        var record = BattleScene.Instance.m_roleInfos[pos];
        (m_RoleBattlePos, _isClone) = (pos, clone);
        m_Role = clone ? CopyOf(record, roleImageId) : record;
        if (Common.m_Configs != null && m_Role.roleAttr.imageId >= RoleShowImageInfo.FirstAnimated)
            m_Role.isRepeat = true;

        Node.Active = true;
        ResetPos(clone ? record.battleNowPos : callBattlePos != -1 ? Logic.CacleBattleRolePosition(callBattlePos, false)
            : Logic.CacleBattleRolePosition(pos, isInitPos));
        m_Role.roleAttr.dir = Logic.GetRawDirByPos(pos);
        m_Role.roleAttr.action = (long)ActionEnum.STAND;
        NewBody(m_Role.roleAttr.imageId, Ride);
        ChangeLooks();
        SetOrderLayer(0, 0, 0);
        m_BattleSelectEffectMgr.setBattleNo(pos, this);
        BindPlate();
        if (!clone)
            RefreshRoleBuffInfo(false);
    }

    /// <summary>Walks in once all pictures are there. What can't be loaded must not hold up the battle.</summary>
    public IEnumerator EnterSceneByCon(BattleEnterSceneCallback cb)
    {
        var (role, start) = (m_Role, m_curPos);
        for (var end = Clock.Now + LongestLoading; !m_AllShowImageInfos.TrueForAll(info => info.m_loadingOk) && Clock.Now < end;)
            yield return null;
        if (m_Role == null || m_Role != role)
            yield break;
        if (GetRoleShowImageByType(RoleImageType.ROLE) is { m_loadingOk: false })
        {
            (m_Role.roleAttr.imageId, m_Role.roleAttr.ridePetImage) = (RoleShowImageInfo.FirstAnimated, 0);
            ChangeImage();
        }

        var place = m_RoleBattlePos;
        m_Role.battleTargetPos = Logic.CacleBattleRolePosition(place, false);
        if (m_Role.earthRound)
        {
            ResetPos(Logic.CacleBattleRolePosition(place, true));
            Node.Active = false;
            cb(place);
            yield break;
        }

        if (m_curPos != start)
        {
            cb(place);                                                     // the turn has begun and needs it elsewhere
            yield break;
        }

        Move(m_Role.battleTargetPos, EntrySpeed, () =>
        {
            PlayStand(false);
            FaceSelfPos();
            cb(place);
        }, changeDir: true, changeAction: true);
    }

    /// <summary>Clears everything for the next fighter. Whoever still waits for this one hears nothing more.</summary>
    public void HideBattleRole()
    {
        if (m_Role == null)
            return;
        StopAll();
        DropMove();
        m_selfhurtScheduler?.StopScheduler();
        PlayDodgeScheduler?.StopScheduler();
        (m_selfhurtScheduler, PlayDodgeScheduler, m_MoveBackCallBack, _hurtBack, _cached, _protector) = (null,
            null, null, null, null, null);
        ClearAllShowImageInfos();
        ClearEffects();
        ClearLooks();
        ClearBubble();
        HideIcon();
        if (!_isClone)
        {
            var plates = BattleUIMgr.Instance;
            plates.ClearOneStatusGo(Node);
            plates.ClearOneDieGo(Node);
            plates.hideBattleSelectEffect(Node);
        }

        m_BattleSelectEffectMgr.setCanSelect(false, 0, 0, false);
        Node.LocalScale = Vector3.One;
        (m_IsFlying, m_DieFlying, m_ShakeFlag, m_xueType, _fate, _isNumberShown, _spin) = (false, false, false,
            PiaoXueType.None, Fate.None, false, false);
        m_Role = null!;
    }

    public void DeleteBattleRole()
    {
        if (!_isClone && m_Role != null && BattleScene.InstanceExsit())
        {
            BattleScene.Instance.m_battleRoleGo.Remove(m_RoleBattlePos);
            BattleScene.Instance.m_roleInfos.Remove(m_RoleBattlePos);
        }

        HideBattleRole();
        Node.Active = false;
    }

    public void SetActiveTrueCallBack() => ChangeLightEffect();

    protected override void OnFrame()
    {
        if (m_Role == null)
            return;
        m_PrivotRolePos = Node.Position;
        Spin();
        for (var i = m_AllShowImageInfos.Count - 1; i >= 0 && m_Role != null; i--)
        {
            if (i < m_AllShowImageInfos.Count)
                ShowImageImpl(m_AllShowImageInfos[i]);
        }

        if (m_Role != null)
            PlacePlate();
    }

    protected override void OnDisabled() => ClearLight();

    protected override void OnDestroyed()
    {
        if (RoleCharImageMgr.InstanceExsit() && BattleUIMgr.InstanceExsit())
            HideBattleRole();
    }

    /// <summary>Later, unless the figure has got another fighter by then.</summary>
    private void After(float seconds, Action then)
    {
        var role = m_Role;
        Run(Steps());

        IEnumerator Steps()
        {
            yield return seconds > 0 ? Wait.Seconds(seconds) : null;
            if (m_Role == role && role != null)
                then();
        }
    }

    private static Role CopyOf(Role from, long imageId)
    {
        var copy = new Role { roleBattlePos = from.roleBattlePos, battleTargetPos = from.battleTargetPos };
        var (to, attr) = (copy.roleAttr, from.roleAttr);
        (to.rid, to.roleType, to.name, to.hp, to.hpMax, to.useWingId) = (attr.rid, attr.roleType, attr.name, attr.hp,
            attr.hpMax, attr.useWingId);
        to.imageId = imageId;
        return copy;
    }
}
