/*
 * Offers the members by which other code uses a figure and passes nearly all calls on to the part
 * that does the work, such as Walk, Team, Journey or Looks. Values are read from the part at each
 * access, so no second copy can go stale. Several members lead to the same call, and some
 * parameters are not passed on, so the behaviour has to be looked up in the part.
 */
namespace Client;

// The names by which the rest of the game knows the parts of a figure.
public partial class RoleNormalEvent
{
    // Walking
    public Vector2 m_curPos { get => Walk.At; set => Walk.At = value; }
    public Vector2 m_LastPos => Walk.Before;
    /// <summary>
    /// FigureWalk sets this to true only for the player's own walk outside a team's following, so
    /// it is no test of whether somebody else is walking.
    /// </summary>
    public bool m_isMoveing => Walk.IsUnderWay;
    public bool isRoleMoving() => Walk.IsUnderWay;
    /// <summary>
    /// False means that no new walk was planned, which is also the case when the figure already
    /// stands on its target or is in a battle.
    /// </summary>
    public bool MoveTo(ERoleMoveMode moveMode) => Walk.To(moveMode);
    /// <summary>
    /// Fractions of a cell are cut off: (3.7, 2.2) leads to (3, 2). It is also false when a warp
    /// was requested instead of a walk.
    /// </summary>
    public bool ChangePos(Vector3 pos) => Walk.ToChosen(pos);
    /// <summary>
    /// With false, a target that was already walked to is ignored; with true it is planned again.
    /// </summary>
    public void RefreshPos(bool isClientMove) => Walk.Refresh(isClientMove);
    /// <summary>
    /// The server is told only for the player's own figure: always with battleLoopCancel, but with
    /// battleCancle alone only if no journey or autoEncountFlag is set.
    /// </summary>
    public void CancleMove(bool battleCancle, bool battleLoopCancel) => Walk.Cancel(battleCancle, battleLoopCancel);
    /// <summary>
    /// More than a change of position: it also drops the steps and the plan, leaves the team's line
    /// and clears a pending visit.
    /// </summary>
    public void InitRolePos() => Walk.Place();
    public void ContinueNavigat() => Walk.GoOn();
    /// <summary>
    /// True only if a warp was requested. On a warp cell the steps are stopped even when no map is
    /// found behind it.
    /// </summary>
    public bool CheckIsWarpMap() => Walk.WarpIfThere();
    public void RoleMoveInit() => Steps.Prepare();
    public void RoleMoveDo() => Steps.Begin();
    public void RoleMoveUpdate() => Steps.Moved();
    public void RoleMoveChange(int index) => Steps.SetOut(index);
    public void RoleMoveComplete() => Steps.Arrived();
    public DirEnum GetRoleMoveDir(float fx, float fy, float tx, float ty) => FigureSteps.DirOf(new(fx, fy), new(tx, ty));

    public void checkBattleMove()
    {
        // Cancel sets the action to STAND, so further calls do nothing until the figure walks
        // again.
        if (m_Role.roleAttr is { status: (long)RoleStatus.BATTLE, action: (long)ActionEnum.WALK })
            Walk.Cancel(true, false);
    }

    // Looking for a way
    public int m_SearchSize => FigureSearch.Size;
    /// <summary>
    /// Size and grid belong to the FigureSearch type, so they are shared by the figures and not
    /// kept for each.
    /// </summary>
    public AStarPathNode?[,]? m_SearchGrid => FigureSearch.Grid;
    public void MakeSearchGrid() => Search.Lay();
    public AStar.AStarPoint CacleViewXY(int x, int y) => Search.InGrid(x, y);
    public LinkedList<AStarPathNode>? GetSearchNodes(int toX, int toY) => Search.Way(toX, toY);

    // Following
    public RoleNormalEvent? m_FollowRole => Team.Ahead;
    public bool m_isFollowNpc => Team.IsBehindSomebody;
    public long m_LastTeamPos => Team.Place;
    public void CheckFollowRole() => Team.Check();
    public bool FollowRole() => Team.Follow();
    public List<long>? FindTeamInfo() => Team.Members;
    public void ClearLastTeamPos() => Team.ChooseAnew();
    public bool ChangeTeam(bool fouce) => Team.Change(fouce);

    // Journeys
    public List<taskNavigate> m_Navigate => Journey.Stops;
    public long m_NavigateTaskId => Journey.TaskId;
    public long m_NavigateNpcId => Journey.NpcId;
    public bool m_IsDig => Journey.IsDig;
    public int m_DigId => Journey.DigId;
    /// <summary>
    /// RoleNavigate gives the returned enumerator to CoroutineMgr, which runs it.
    /// </summary>
    public IEnumerator BeginNavigate(List<taskNavigate> stops, long taskId, long npc) => Journey.Begin(stops, taskId, npc);
    public IEnumerator BeginDigNavigate(List<taskNavigate> stops, int id, long npc) => Journey.BeginDig(stops, id, npc);
    public IEnumerator CheckNextNavigate(bool wait) => Journey.Next(wait);
    public void TaskNextNavigate() => Journey.WasBrought();
    /// <summary>
    /// The taskId is not passed on; the title depends on what the Journey part holds.
    /// </summary>
    public void AddNavigateTitle(long taskId) => Journey.ShowTitle();
    public void CanCleNavigate(bool noChangeRoleStatus) => Journey.End(noChangeRoleStatus);
    /// <summary>
    /// Ends the whole journey, exactly as CanCleNavigate does, and not just its title.
    /// </summary>
    public void DeleteNavigateTitle(bool noChangeRoleStatus) => Journey.End(noChangeRoleStatus);

    // Names, marks and bubbles
    public string m_npcName => Name.OfNpc;
    public string getNpcName() => Name.OfNpc;
    /// <summary>
    /// Returns nothing; the name is written to the figure, and ChangeName does the same with
    /// alsoChange off.
    /// </summary>
    public void GetRoleName(bool alsoChange) => Name.Write(alsoChange);
    public void ChangeName() => Name.Write(false);
    public void ChangeShowName(bool alsoChange) => Name.Write(alsoChange);
    public void setRoleNamePos() => Name.Place();
    public void ChangeShowStatus(bool mustChange) => Marks.Change(mustChange);
    public void ChangeAfk(bool mustChange) => Marks.ChangeAway(mustChange);
    public void RefreshTaskIcon() => Marks.LookAtTasks();
    public void ShowRoleTextNew(RoleShowImageInfo body) => Anchors.Follow(body);
    public void resetHeadPos() => Anchors.MeasureAnew();
    public void ShowNewChatTip(string text) => Bubbles.Say(text);
    public void NewPlaySliceChat(long sliceChatId) => Bubbles.ShowPicture(sliceChatId);
    public void setSliceChatImagePos(Vector3 position) => Bubbles.PlacePicture(position);

    // Bubbles come through ShowNewChatTip.
    public void ShowChatTip(ChatMsgInfo message) { }
    public void HideChatTip() { }
    /// <summary>
    /// Ends after a single step, so a routine that waits for it soon goes on.
    /// </summary>
    public IEnumerator PlaySliceChat(int sliceChatId) { yield return null; }

    // Looks
    public void InitRoleImageArgs() => Looks.Begin();
    public void ChangeImage() => Looks.ChangeBody();
    public void ResetRoleImageIdData() => Looks.ForgetBody();
    public void ChangeLevel() => Looks.ChangeLevel();
    /// <summary>
    /// The layer has no effect here or in changeBornArua; only reFresh is passed on.
    /// </summary>
    public void ChangeArua(int layer, bool reFresh) => Looks.ChangeAura(reFresh);
    public void SetNpcArua(int useAruaId) => Looks.SetNpcAura(useAruaId);
    public void ChangeItemArua(bool reFresh) => Looks.ChangeItemAura(reFresh);
    public void ChangeItemAruaA(bool reFresh) => Looks.ChangeItemAuraA(reFresh);
    public void changeBornArua(int layer, bool reFresh) => Looks.ChangeBodyAura(reFresh);
    /// <summary>
    /// This and the next two differ only in the kind they clear, so each leaves the other kinds in
    /// place.
    /// </summary>
    public void ClearNewArua() => ClearAruaParts(AruaKind.Own);
    public void ClearItemArua() => ClearAruaParts(AruaKind.Item);
    public void ClearItemAruaA() => ClearAruaParts(AruaKind.ItemA);
    public void ChangeWing(bool reFresh) => Looks.ChangeWing(reFresh);
    public RoleShowImageInfo? GetWingSpriteInfo() => GetRoleShowImageByType(RoleImageType.WING);
    /// <summary>
    /// With reFresh the same title is built again, but a hidden figure is still skipped.
    /// </summary>
    public void ChangeTile(bool reFresh) => Title.Change(reFresh);
    public void ChangeTrail(bool reFresh) => Looks.ChangeTrail(reFresh);
    public void ChangeLightEffect(bool reFresh) => Looks.ChangeLight(reFresh);

    // Being seen
    public bool isHideRoleImage() => Sight.IsHidden;
    public bool isAllSpriteLoaddingOk() => Sight.IsLoaded;
    public bool IsOverSceen() => Sight.IsOffScreen;
    public void SetAllSpriteActive(bool b) => Sight.Set(b);
    public void HideAllImage() => Sight.Set(false);
    public void SetCollider2D() => Depth.SetBody();
    public void UpdateOrderLayer() => Depth.Update();
    public void FalleOrder() { }

    /// <summary>Among those who stand on one cell.</summary>
    public int sortIndex;
}
