/*
 * Ties a pooled figure to a role's record and hands the work to parts such as Walk, Marks and
 * Looks, which all hold a reference back to it. Init clears what the last role left and binds the
 * new one, RefreshRole passes on later changes of the record, and UnLoad gives everything back.
 * Between them, frames and fixed steps drive movement, sight and the placing of names and marks.
 * m_IsInit guards these steps, so they do nothing on a figure that is not bound.
 */
namespace Client;

/// <summary>A figure on the map. It comes from a pool, is bound to a role's record, and follows what changes there.</summary>
public partial class RoleNormalEvent : RoleFigure
{
    internal readonly FigureWalk Walk;
    internal readonly FigureSteps Steps;
    internal readonly FigureSearch Search;
    internal readonly FigureTeam Team;
    internal readonly FigureJourney Journey;
    internal readonly FigureName Name;
    internal readonly FigureMarks Marks;
    internal readonly FigureTitle Title;
    internal readonly FigureBubbles Bubbles;
    internal readonly FigureAnchors Anchors;
    internal readonly FigureLooks Looks;
    internal readonly FigureSight Sight;
    internal readonly FigureDepth Depth;
    internal readonly FigureTalk Talk;

    /// <summary>
    /// True from the end of Init until UnLoad. While it is false, m_Role may be null or still be
    /// the role before.
    /// </summary>
    public bool m_IsInit;

    public RoleNormalEvent()
    {
        // The parts are built one after another and get a figure that is not complete: while Walk
        // is being constructed, the other parts are still null. Their constructors should only
        // store the reference.
        Walk = new(this);
        Steps = new(this);
        Search = new(this);
        Team = new(this);
        Journey = new(this);
        Name = new(this);
        Marks = new(this);
        Title = new(this);
        Bubbles = new(this);
        Anchors = new(this);
        Looks = new(this);
        Sight = new(this);
        Depth = new(this);
        Talk = new(this);
    }

    private static Role Me => Singleton<Role>.Instance;

    public void Init(Role role)
    {
        Sight.Off();
        Sight.HideUntilLoaded();
        m_refreshPos = true;
        m_RideRoleImageGo.Active = m_RideBackImageGo.Active = true;
        m_RideFrontImageGo.LocalPosition = default;
        // Clears the previous use before m_Role is replaced. On a new figure this runs with no
        // role bound yet, so whatever UnLoad calls has to cope with that.
        UnLoad();

        if (role.roleAttr.imageId >= RoleShowImageInfo.FirstAnimated)
            role.isRepeat = true;
        m_Role = role;
        (m_Action, m_dir) = (-1, -1);

        Name.Begin();
        Marks.Begin();
        // The role has to be bound by now, as the name, the marks and the looks are all filled
        // from its record.
        Name.Write(false);
        Marks.Change(false);
        Walk.Place();
        Looks.Begin();
        Looks.Change(true);
        ChangeDir();
        Depth.SetBody();
        // Listeners get the figure while m_IsInit is still false, but with its place and looks
        // already set up.
        OtherRoleCreateByAOI(role.roleAttr.rid);
        m_IsInit = true;
        Depth.Update();
    }

    /// <summary>Gives everything back before the figure returns to its pool.</summary>
    public void UnLoad()
    {
        Talk.End();
        Aside = default;
        Name.Forget();
        Sight.Off();
        ClearAllShowImageInfos();
        Team.Leave();
        Walk.Forget();
        Steps.Stop();
        m_offLineSpriteRender.SetActiveEx(false);
        Looks.Clear();
        recycleRoleUI();
        Anchors.MeasureAnew();
        // m_Role is kept, so this flag is the only sign that the figure is no longer bound.
        m_IsInit = false;
    }

    /// <summary>Brings the figure in line with a record that has changed.</summary>
    public void RefreshRole(bool isClientMove)
    {
        // The place comes first, so that direction, action and looks are brought up to date for a
        // figure already at its new place or on its new way.
        Walk.Refresh(isClientMove);
        ChangeDir();
        ChangeAction(false, false);
        Name.Write(false);
        Looks.ChangeBody();
        Team.Change(false);
        Looks.ChangeLevel();
        Marks.Change(false);
        Looks.Change(false);
        Marks.ChangeAway(false);
    }

    /// <summary>A task may wait for somebody to come into view.</summary>
    public void OtherRoleCreateByAOI(long rid)
    {
        if (rid != Me.waitRid)
            return;
        EventManager.OtherRoleCreateByAOI.BroadcastMessage(this);
        // Reset after the broadcast, so that one wait is answered once even if the same role comes
        // into view again.
        Me.waitRid = -1;
    }

    /// <summary>The fixed step of everybody but the player's own figure, whose comes from the engine.</summary>
    public void FixUpdateByMgr()
    {
        // The opposite condition to the one in OnFixedStep: each figure moves by exactly one of
        // the two, never twice in a step.
        if (m_IsInit && !m_Role.isMainRole)
            Move();
    }

    public void updateByMgr()
    {
        if (m_IsInit && !m_Role.isMainRole)
            Sight.Look();
    }

    protected override void OnCreated() => Depth.Listen();

    protected override void OnFixedStep()
    {
        if (m_IsInit && m_Role.isMainRole)
            Move();
    }

    protected override void OnFrame()
    {
        if (!m_IsInit)
            return;
        ShowImageInfo(false, false, false);
        // Only a standing figure has its plates placed from here; for a walking one this would
        // come before it has moved on.
        if (!Steps.IsMoving)
            Float();
        Marks.LookAtTasks();
    }

    protected override void OnEnabled()
    {
        // Set even for an unbound figure, so that its plates are placed anew once it is in use.
        m_refreshPos = true;
        if (!m_IsInit)
            return;
        openRoleUI();
        Looks.ShowAgain();
    }

    protected override void OnDisabled()
    {
        Looks.Hide();
        hideRoleUI();
    }

    protected override void OnDestroyed()
    {
        recycleRoleUI();
        Bubbles.Stop();
    }

    public void openRoleUI()
    {
        Name.Show();
        Marks.SetShown(true);
        // Being shown again is followed by a check of the record, which may have changed while the
        // figure was off.
        Marks.Change(false);
        Title.SetShown(true);
        m_refreshPos = true;
    }

    public void hideRoleUI()
    {
        // Marks and title are parked before they are switched off, so they don't reappear at the
        // old place.
        resetInitPosFlg(false);
        Marks.SetShown(false);
        Title.SetShown(false);
        Name.Hide();
        Bubbles.Hide();
    }

    /// <summary>Marks and title are placed anew.</summary>
    public void resetInitPosFlg(bool flag)
    {
        Marks.Park();
        Title.Park();
    }

    public void recycleRoleUI()
    {
        // When the game closes, the manager may go before the figures do, and then nothing is
        // handed back.
        if (!RoleUIMgr.InstanceExsit())
            return;
        Marks.GiveBack();
        Name.GiveBack();
        Bubbles.GiveBack();
        Title.GiveBack();
        Looks.ClearAuras();
    }

    /// <summary>Places what is said of the figure and by it. Whoever walks has it with him once he has moved on.</summary>
    internal void Float()
    {
        Name.Place();
        // Only bodies with an image id from FirstAnimated upwards move the anchors; for others
        // only the name is placed.
        if (GetRoleShowImageByType(RoleImageType.ROLE) is { m_ImageId: >= RoleShowImageInfo.FirstAnimated } body)
            Anchors.Follow(body);
    }

    private void Move()
    {
        // The order counts: first whom to follow is settled, then following may set a new way, and
        // only then are the steps prepared and begun, so that a new way can be taken up in the
        // same fixed step.
        Team.Check();
        Team.Follow();
        Steps.Prepare();
        Steps.Begin();
    }
}
