namespace Client;

/// <summary>The roles and people in view: what the client knows of them, and for the player's own role their figures.</summary>
public partial class AOIHandler : SingletonTemplate<AOIHandler>
{
    private enum Shown { Unchanged, Refreshed, Created }

    private const int RecordsPerFrame = 10, SmoothFrames = 60, MostFiguresAtOnce = 6;

    private readonly Dictionary<long, List<AOIHandleHelper>> helperList = [];

    public void AddHandleHelper(AOIHandleHelper helper)
    {
        if (!helperList.TryGetValue(helper.dispatchRid, out var list))
            helperList[helper.dispatchRid] = list = [];
        list.Add(helper);
    }

    public void RomoveHandleHelper(AOIHandleHelper helper) => helperList.GetValueOrDefault(helper.dispatchRid)?.Remove(helper);

    public void ClearHandleHelper(long rid)
    {
        if (helperList.Remove(rid, out var list))
            list.ForEach(helper => helper.StopHandle());
    }

    /// <summary>The role is somewhere else now: whatever was told of others so far belongs to the place before.</summary>
    public void ForgetOthers(long rid)
    {
        ClearHandleHelper(rid);
        MultiDataMgr<Role>.GetEx(rid).otherRoles.Clear();
    }

    /// <summary>
    /// The account's other roles on the same map are seen there; those elsewhere are not. What is seen of a role has a record of its
    /// own: the server tells others something else, that it trades, say.
    /// </summary>
    public void SeeOwnRoles(long rid)
    {
        var role = MultiDataMgr<Role>.GetEx(rid);
        foreach (var other in Role.hadLoginRid.Keys.Where(k => k != rid))
        {
            var known = MultiDataMgr<Role>.GetEx(other).roleAttr;
            if (known.map == role.roleAttr.map)
                role.otherRoles[other] = new() { roleAttr = new(known.encode()) };
            else
                role.otherRoles.Remove(other);
        }

        // Nobody tells how far those have got who follow somebody: that is only seen.
        foreach (var (other, seen) in Singleton<Role>.Instance.otherRoles)
        {
            if (seen.roleAttr.nowPos is { } at && role.otherRoles.GetValueOrDefault(other)?.roleAttr is { } known
                && known.map == seen.roleAttr.map && !Role.hadLoginRid.ContainsKey(other))
                known.nowPos = at;
        }
    }

    /// <summary>A role whose line was lost may have been drawn on a way that the server never heard of.</summary>
    public void SeeAgain(long rid)
    {
        var (shown, own) = (Singleton<Role>.Instance, MultiDataMgr<Role>.GetEx(rid).roleAttr);
        if (!shown.otherRoles.TryGetValue(rid, out var seen) || own.map != shown.roleAttr.map
            || (seen.roleAttr.nowPos?.x, seen.roleAttr.nowPos?.y) == (own.nowPos?.x, own.nowPos?.y))
            return;
        shown.otherRoles[rid] = new() { roleAttr = new(own.encode()) };
        UpdateOtherRole(rid, null, false);
    }

    /// <summary>One a frame. Where frames take long more come at once, so that a place isn't empty for longer on a slow machine.</summary>
    private static int FiguresAtOnce => Math.Clamp((int)MathF.Round(Clock.RealDelta * SmoothFrames), 1, MostFiguresAtOnce);

    /// <summary>Applies a list a few records at a time: first to the data, then to the figures.</summary>
    public IEnumerator UpdateRoleDatas(AOIHandleHelper helper, Action complete)
    {
        // Who has left must not come back with a longer list from before.
        while (helperList.GetValueOrDefault(helper.dispatchRid)?.TakeWhile(before => before != helper).Any(before => !before.IsStored)
            == true)
            yield return null;
        var records = helper._req.roleAttr.OrEmpty();
        for (var i = 0; i < records.Count; i++)
        {
            if (CanUpdate(helper.dispatchRid, records[i]))
                UpdateOneRoleData(helper.dispatchRid, records[i]);
            if ((i + 1) % RecordsPerFrame != 0)
                continue;
            if (App.IsPictureKept)
                App.KeepPicture();                                         // they are part of what is about to be shown
            yield return null;
        }

        helper.IsStored = true;
        EventManager.OnOthersKnown.BroadcastMessage(helper.dispatchRid);
        var (made, refreshed) = (0, 0);
        for (var i = 0; i < records.Count && helper.dispatchRid == Role.realCurLoginRid; i++)
        {
            if (UpdateRoleStates(records[i]) == (int)Shown.Created ? ++made < FiguresAtOnce : ++refreshed % RecordsPerFrame != 0)
                continue;
            made = 0;
            yield return null;
        }

        complete();
    }

    /// <summary>What concerns the current role counts only on its own connection.</summary>
    public bool CanUpdate(long dispatchRid, RoleAttr record) => dispatchRid == Role.realCurLoginRid || record.rid != Role.realCurLoginRid;

    public void UpdateOneRoleData(long rid, RoleAttr record)
    {
        if (!record.HasRid)
            return;
        var role = MultiDataMgr<Role>.GetEx(rid);
        if (record.rid == rid)
        {
            if (role.loginOk)
                CopyMainRole(rid);
            FilterRoleData(record, role);
            return;
        }

        var known = role.otherRoles.GetValueOrDefault(record.rid);
        if (record is { HasAoiDelete: true, aoiDelete: true })
        {
            if (known?.roleAttr.map != record.aoiDelMap)
                return;
            role.otherRoles.Remove(record.rid);
            // His card may be open.
            if (record.HasStatus)
                known.roleAttr.status = record.status;
            return;
        }

        if (known == null)
        {
            if (record is not { HasImageId: true, imageId: >= 1 })
                return;
            role.otherRoles[record.rid] = known = new();
        }

        known.roleAttr.rid = record.rid;
        FilterRoleData(record, known);
    }

    /// <summary>What a message leaves out keeps its value.</summary>
    public void FilterRoleData(RoleAttr record, Role role) => role.roleAttr.MergeFrom(record);

    /// <summary>Keeps the values before an update, so that gains can be told.</summary>
    public void CopyMainRole(long rid)
    {
        var role = MultiDataMgr<Role>.GetEx(rid);
        var (now, old) = (role.roleAttr, (role.m_BeforeRole ??= new()).roleAttr);
        old.MergeFrom(now);
        old.aruaIds = Copy(now.aruaIds);
        old.tileIds = Copy(now.tileIds);
        old.trailIds = Copy(now.trailIds);
        old.wingIds = Copy(now.wingIds);
    }

    public int UpdateRoleStates(RoleAttr record)
    {
        if (record.rid != Role.realCurLoginRid)
            return UpdateOtherRole(record.rid, null, false);
        EventManager.OnUpdateMainRole.BroadcastMessage();
        return (int)Shown.Unchanged;
    }

    /// <summary>Makes, refreshes or removes the figure of another role, as the data has it.</summary>
    public partial int UpdateOtherRole(long rid, Role? role, bool resetInitPosFlg);

    /// <summary>A figure that follows nobody any more may walk anywhere.</summary>
    public partial void ForgetTeamPlace(long rid);

    private static List<T> Copy<T>(List<T>? list) => [.. list.OrEmpty()];
}

/// <summary>A list of roles that is still being applied.</summary>
public class AOIHandleHelper(long dispatchRid, Role_RoleInfoList.request msg)
{
    public readonly Role_RoleInfoList.request _req = msg;
    public readonly long dispatchRid = dispatchRid;
    public Routine? coroutine;
    public bool IsFinish, IsStored;

    /// <summary>Waits until the map stands to which the roles belong, if it is shown.</summary>
    public void HandleRoleData() => CallWaiter.CallBackByConditios(
        () => IsFinish || dispatchRid != Role.realCurLoginRid || !Singleton<Role>.Instance.IsBetweenMaps, StartCoroutineUpdateRoleDatas);

    public void StartCoroutineUpdateRoleDatas()
    {
        if (!IsFinish)
            coroutine = CoroutineMgr.Instance.StartCoroutine(EWorkType.AOI, AOIHandler.Instance.UpdateRoleDatas(this, Complete));
    }

    public void StopHandle()
    {
        CoroutineMgr.Instance.StopCoroutine(EWorkType.AOI, coroutine);
        IsFinish = true;
    }

    private void Complete()
    {
        IsFinish = true;
        AOIHandler.Instance.RomoveHandleHelper(this);
    }
}

/// <summary>One batch of the roles in view.</summary>
public sealed class AOITask(AOIHandleHelper handleHelper) : ITask
{
    private bool isWark;

    public bool work()
    {
        if (handleHelper.IsFinish)
            return true;
        if (!isWark)
            handleHelper.HandleRoleData();
        isWark = true;
        return false;
    }

    public void workComplate() => AOIHandler.Instance.RomoveHandleHelper(handleHelper);
}
