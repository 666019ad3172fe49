/*
 * Brings fighters into the battle from the server's message and finds out when they all stand in
 * place. A fighter already known is updated; a new one becomes a Role in BattleScene's
 * m_roleInfos, gets a figure, and walks in by a coroutine. When that calls back, its place goes
 * into _entered, and CheckAllEntered compares this set with m_roleInfos. Figures, roles and
 * routines are all keyed by the place in battle.
 */
namespace Client;

// Fighters come into the battle and change while it lasts.
public partial class BattleLogic
{
    // Of the states that others of its side bring to a fighter, only these show on it.
    private const int FirstShownHalo = 30018, LastShownHalo = 30021;

    /// <summary>
    /// The walking-in routine for each place, kept so that it can be stopped when the place is
    /// filled anew or the battle is cleaned up.
    /// </summary>
    private readonly Dictionary<long, Routine> m_CoroutineList = [];

    // A set, because fighters may come and go while others are still walking in.
    private readonly HashSet<long> _entered = [];

    /// <summary>
    /// Gives null for a role that isn't shown, and otherwise an argument that carries the rid on.
    /// </summary>
    [Handles]
    public MessageRouteArg? OnBattleRoleInfoResponse(Battle_BattleRoleInfo.request told, long rid)
    {
        if (!IsShown(rid))
            return null;
        foreach (var (number, info) in OwnFirst(told, rid))
        {
            // Asked by the key of the message, whereas AddBattleRoleInfo stores under the info's
            // rolePos, so the two have to agree for a fighter to be found again.
            if (BattleScene.Instance.m_roleInfos.ContainsKey(number))
                UpdateBattleRoleInfo(info, number);
            else
                AddBattleRoleInfo(info, number);
        }

        return new() { sendRid = rid };
    }

    /// <summary>The others are seen from the side of the role's own character.</summary>
    internal static IEnumerable<KeyValuePair<long, BattleRoleInfo>> OwnFirst(Battle_BattleRoleInfo.request? told, long rid) =>
        (told?.battleRoleInfo).OrEmpty().OrderBy(f =>
            f.Value.roleAttr is { } attr && attr.rid == rid && attr.roleType == (long)RoleType.ROLE ? 0 : 1);

    public Role? NewRoleFromBattleRoleInfo(BattleRoleInfo info)
    {
        // Without attributes there is no fighter to build, and AddBattleRoleInfo stops at the
        // null.
        if (info.roleAttr is not { } from)
            return null;

        // The attributes are copied one by one into the new role's own object, so a field added to
        // the message has to be added here too.
        var role = new Role { roleBattlePos = info.rolePos, readyStatus = info.readyStatus, shieldAbsorb = info.shieldAbsorb };
        var attr = role.roleAttr;
        attr.name = from.name;
        attr.rid = from.rid;
        attr.roleType = from.roleType;
        attr.trans = from.trans;
        attr.level = from.level;
        attr.hp = from.hp;
        attr.hpMax = from.hpMax;
        attr.mp = from.mp;
        attr.mpMax = from.mpMax;
        attr.sp = from.sp;
        attr.spMax = from.spMax;
        attr.useAruaId = from.useAruaId;
        attr.useTrailId = from.useTrailId;
        attr.useWingId = from.useWingId;
        attr.lightEffectId = from.lightEffectId;
        attr.itemAruaUseId = from.itemAruaUseId;
        attr.itemAruaUseIdA = from.itemAruaUseIdA;
        attr.isRemoteWeapon = from.isRemoteWeapon;
        // An image of 0 or less counts as not given and leaves what the new role came with; the
        // same goes for the ride.
        if (from.imageId > 0)
            attr.imageId = from.imageId;
        if (from.ridePetImage > 0)
            attr.ridePetImage = from.ridePetImage;
        CopyOptional(from, attr);

        role.earthRound = info.earthAroundFlg;
        role.noCapture = info.noCapture;
        role.skillRoleUseTimesInfo = info.skillRoleUseTimesInfo;
        // Reads the ride image copied above, so it has to come after it. A fighter with an image
        // but no ride attributes gets empty ones, and one with neither gets null.
        role.rideAttr = info.rideAttr ?? (attr.ridePetImage > 0 ? new() : null);
        if (info.roleSkills != null)
            attr.skills = info.roleSkills;
        AddBuffs(role, info);
        // OwnFirst puts the role's own character in front, so its place is known before the others
        // are created.
        if (attr.roleType == (long)RoleType.ROLE && attr.rid == Singleton<Role>.Instance.roleAttr.rid)
            Singleton<Role>.Instance.roleBattlePos = role.roleBattlePos;
        return role;
    }

    public void CreateBattleRole(Role role)
    {
        var (scene, place) = (BattleScene.Instance, role.roleBattlePos);
        // A place that has a figure keeps it, so asking twice does no harm.
        if (scene.m_battleRoleGo.ContainsKey(place))
            return;

        var figure = BattleRolePoolMange.Instance.getRoleBattleGo(place);
        figure.Node.SetParent(GameObjectMgr.BattleRoleGoRoot);
        figure.Init(place, clone: false, scene.initFlag, callBattlePos: -1, roleImageId: 0);
        scene.m_battleRoleGo[place] = figure.Node;
        // A routine left from an earlier figure at this place could still report the place as
        // entered.
        if (m_CoroutineList.Remove(place, out var before))
            CoroutineMgr.Instance.StopCoroutine(EWorkType.Battle, before);
        m_CoroutineList[place] = CoroutineMgr.Instance.StartCoroutine(EWorkType.Battle, figure.EnterSceneByCon(EnterSceneCallback));
    }

    public void CleanCoroutineList()
    {
        foreach (var task in m_CoroutineList.Values)
            CoroutineMgr.Instance.StopCoroutine(EWorkType.Battle, task);
        m_CoroutineList.Clear();
        // Otherwise places from this battle would count as entered in the next.
        _entered.Clear();
    }

    /// <summary>Tells once that everybody stands in place. Also asked while a turn waits
    /// for it, for the last one missing may have left.</summary>
    public void CheckAllEntered()
    {
        var scene = BattleScene.Instance;
        // The count is checked because All is true for an empty collection. With places 1, 2 and 3
        // known and 1 and 3 entered, nothing is told until 2 enters or is removed from
        // m_roleInfos. Entered places that are no longer known don't matter.
        if (!scene.initFinishFlag && scene.m_roleInfos.Count > 0 && scene.m_roleInfos.Keys.All(_entered.Contains))
            EventManager.OnEnterBattleSceneComplate.BroadcastMessage(0);
    }

    private void EnterSceneCallback(long number)
    {
        _entered.Add(number);
        CheckAllEntered();
    }

    private void UpdateBattleRoleInfo(BattleRoleInfo info, long number)
    {
        var scene = BattleScene.Instance;
        var figure = scene.m_battleRoleGo.GetValueOrDefault(number)?.Get<RoleBattleEvent>();
        // The Has flags tell a value that wasn't sent from one that is 0, so a partial message
        // leaves the rest alone. The data is updated even if no figure stands there.
        if (info.HasReadyStatus)
        {
            scene.m_roleInfos[number].readyStatus = info.readyStatus;
            EventManager.BattleReadyStatusChange.BroadcastMessage((int)number);
            figure?.ShowReady();
        }

        // New attributes go to the figure and are not written to m_roleInfos here.
        if (info.roleAttr != null)
            figure?.CacheRoleInfo(info);
        if (info.HasCanSendCmd)
            scene.m_canSendCmdList[number] = info.canSendCmd;
    }

    private void AddBattleRoleInfo(BattleRoleInfo info, long number)
    {
        var scene = BattleScene.Instance;
        // Noted even outside a battle, before the check below, and the first info for a number is
        // the one that stays.
        scene.m_callBattleRoleInfos.TryAdd(number, info);
        if (!IsInBattle || NewRoleFromBattleRoleInfo(info) is not { } role)
            return;
        // Stored before the figure is made, so that CheckAllEntered already waits for this
        // fighter.
        scene.m_roleInfos[role.roleBattlePos] = role;
        if (info.HasCanSendCmd)
            scene.m_canSendCmdList[role.roleBattlePos] = info.canSendCmd;
        CreateBattleRole(role);
    }

    private static void CopyOptional(RoleAttr from, RoleAttr to)
    {
        // Fields that weren't sent are skipped, or their default values would overwrite what the
        // target holds.
        if (from.HasEarth)
            to.earth = from.earth;
        if (from.HasWater)
            to.water = from.water;
        if (from.HasFire)
            to.fire = from.fire;
        if (from.HasWind)
            to.wind = from.wind;
        if (from.HasSroleId)
            to.sroleId = from.sroleId;
        if (from.HasSkillLimitInfo)
            to.skillLimitInfo = from.skillLimitInfo;
        if (from.HasGuildId)
            to.guildId = from.guildId;
        if (from.HasGuildName)
            to.guildName = from.guildName;
        if (from.HasTeamIndex)
            to.teamIndex = from.teamIndex;
        if (from.HasMap)
            to.map = from.map;
        if (from.HasRawImageId)
            to.rawImageId = from.rawImageId;
    }

    internal static void AddBuffs(Role role, BattleRoleInfo info)
    {
        // The fighter's own buffs are taken whatever their type, but those from halos only within
        // the shown range: 30021 passes, 30022 doesn't.
        var halos = info.haloBuffs.OrEmpty().SelectMany(halo => halo.buffInfo.OrEmpty())
            .Where(buff => buff.type is >= FirstShownHalo and <= LastShownHalo);
        // Halos come last, so at an equal index a halo's buff replaces the fighter's own.
        foreach (var buff in info.roleBuffs.OrEmpty().Concat(halos))
            role.buffInfos[buff.index] = new() { buffType = buff.type, buffTurn = buff.turn, overlay = buff.overlay, level = buff.level };
    }
}
