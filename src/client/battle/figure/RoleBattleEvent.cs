namespace Client;

/// <summary>
/// A fighter's figure. Every move, pose and number reports its end to the callback that it was given, once, and never from within
/// the call that hands the callback over.
/// </summary>
public partial class RoleBattleEvent : RoleFigure
{
    internal const int PetPlaces = 5;

    private const float EntrySpeed = 1 / CameraMgr.PulseLength, LongestLoading = 5;

    internal readonly FighterPose Pose;
    internal readonly FighterBody Body;
    internal readonly FighterMoves Moves;
    internal readonly FighterHits Hits;
    internal readonly FighterFate Fate;
    internal readonly FighterNumbers Numbers;
    internal readonly FighterEffects Effects;
    internal readonly FighterStates States;
    internal readonly FighterIcon Icon;
    internal readonly FighterPlate Plate;
    internal readonly FighterBubbles Bubbles;
    internal readonly FighterActs Acts;
    internal readonly FighterNews News;

    public long m_RoleBattlePos;

    public RoleBattleEvent()
    {
        Pose = new(this);
        Body = new(this);
        Moves = new(this);
        Hits = new(this);
        Fate = new(this);
        Numbers = new(this);
        Effects = new(this);
        States = new(this);
        Icon = new(this);
        Plate = new(this);
        Bubbles = new(this);
        Acts = new(this);
        News = new(this);
    }

    /// <summary>Fights for a moment beside the one it was copied from.</summary>
    internal bool IsCopy { get; private set; }

    protected override bool IsInBattle => true;

    private static BattleLogic Logic => Singleton<BattleLogic>.Instance;

    /// <summary>Binds the record of a place. A copy begins where its original stands and has a record of its own.</summary>
    public void Init(long pos, bool clone, bool isInitPos, int callBattlePos, long roleImageId)
    {
        HideBattleRole();
        var record = BattleScene.Instance.m_roleInfos[pos];
        (m_RoleBattlePos, IsCopy) = (pos, clone);
        m_Role = clone ? CopyOf(record, roleImageId) : record;
        if (m_Role.roleAttr.imageId >= RoleShowImageInfo.FirstAnimated)
            m_Role.isRepeat = true;

        Node.Active = true;
        var isCalled = callBattlePos != -1;
        Moves.Put(clone ? record.battleNowPos : Logic.CacleBattleRolePosition(isCalled ? callBattlePos : pos, !isCalled && isInitPos));
        m_Role.roleAttr.dir = Logic.GetRawDirByPos(pos);
        m_Role.roleAttr.action = (long)ActionEnum.STAND;
        NewBody(m_Role.roleAttr.imageId, Ride);
        ChangeLooks();
        SetOrderLayer(0, 0, 0);
        m_BattleSelectEffectMgr.setBattleNo(pos, this);
        Plate.Bind();
        if (!clone)
            States.Refresh();
    }

    /// <summary>Walks in once all pictures are there, and where it can be seen. What can't be loaded must not hold up the battle.</summary>
    public IEnumerator EnterSceneByCon(BattleEnterSceneCallback cb)
    {
        var (role, start) = (m_Role, Moves.At);
        for (var end = Clock.Now + LongestLoading; App.IsPictureKept
            || !m_AllShowImageInfos.TrueForAll(info => info.m_loadingOk || info.IsEgg) && Clock.Now < end;)
            yield return null;
        if (m_Role == null || m_Role != role)
            yield break;
        if (GetRoleShowImageByType(RoleImageType.ROLE) is { m_loadingOk: false, IsEgg: false })
        {
            (m_Role.roleAttr.imageId, m_Role.roleAttr.ridePetImage) = (RoleShowImageInfo.FirstAnimated, 0);
            ChangeImage();
        }

        var place = m_RoleBattlePos;
        m_Role.battleTargetPos = Logic.CacleBattleRolePosition(place, false);
        if (m_Role.earthRound)
        {
            Moves.Put(Logic.CacleBattleRolePosition(place, true));
            Node.Active = false;
            cb(place);
            yield break;
        }

        if (Moves.At != start)
        {
            cb(place);                                                     // the turn has begun and needs it elsewhere
            yield break;
        }

        // Whoever comes back to a battle finds the fallen where they lie.
        var isDead = m_Role.roleAttr.hp < 1;
        if (isDead)
            Moves.Put(m_Role.battleTargetPos);
        Moves.Go(m_Role.battleTargetPos, EntrySpeed, () =>
        {
            Pose.Rest(isDead);
            cb(place);
        });
    }

    /// <summary>Clears everything for the next fighter. Whoever still waits for this one hears nothing more.</summary>
    public void HideBattleRole()
    {
        if (m_Role == null)
            return;
        StopAll();
        Moves.Clear();
        Hits.Clear();
        Body.Clear();
        News.Clear();
        ClearAllShowImageInfos();
        States.Clear();
        Effects.Clear();
        ClearLooks();
        Bubbles.Clear();
        Icon.Hide();
        if (!IsCopy)
        {
            var plates = BattleUIMgr.Instance;
            plates.ClearOneStatusGo(Node);
            plates.ClearOneDieGo(Node);
            plates.hideBattleSelectEffect(Node);
        }

        m_BattleSelectEffectMgr.setCanSelect(false, 0, 0, false);
        m_RideRoleSpriteRender.SetActiveEx(true);                          // whoever was called may not have appeared yet
        Node.LocalScale = Vector3.One;
        m_ShakeFlag = Pose.IsSpinning = false;
        Fate.Clear();
        Numbers.Clear();
        m_Role = null!;
    }

    public void DeleteBattleRole()
    {
        if (!IsCopy && m_Role != null && BattleScene.InstanceExsit())
        {
            BattleScene.Instance.m_battleRoleGo.Remove(m_RoleBattlePos);
            BattleScene.Instance.m_roleInfos.Remove(m_RoleBattlePos);
            BattleScene.Instance.m_callBattleRoleInfos.Remove(m_RoleBattlePos);
        }

        HideBattleRole();
        Node.Active = false;
    }

    protected override void OnFrame()
    {
        if (m_Role == null)
            return;
        m_PrivotRolePos = Node.Position;
        Pose.Spin();
        Body.Undress();
        for (var i = m_AllShowImageInfos.Count - 1; i >= 0 && m_Role != null; i--)
        {
            if (i < m_AllShowImageInfos.Count)
                ShowImageImpl(m_AllShowImageInfos[i]);
        }

        if (m_Role != null)
            Body.Dress();
    }

    /// <summary>What doesn't go with the figure is placed once it has moved.</summary>
    protected override void OnAfterFrame()
    {
        if (m_Role != null)
            Plate.Place();
    }

    protected override void OnDisabled() => ClearLight();

    protected override void OnDestroyed()
    {
        if (RoleCharImageMgr.InstanceExsit() && BattleUIMgr.InstanceExsit())
            HideBattleRole();
    }

    private static Role CopyOf(Role from, long imageId)
    {
        var copy = new Role { roleBattlePos = from.roleBattlePos, battleTargetPos = from.battleTargetPos };
        var (to, attr) = (copy.roleAttr, from.roleAttr);
        to.rid = attr.rid;
        to.roleType = attr.roleType;
        to.name = attr.name;
        to.useWingId = attr.useWingId;
        to.hp = attr.hp;
        to.hpMax = attr.hpMax;
        to.imageId = imageId;
        return copy;
    }
}
