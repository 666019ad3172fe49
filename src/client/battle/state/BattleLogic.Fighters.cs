/*
 * Answers questions about the fighters of the battle in progress by reading BattleScene.Instance,
 * without changing it. Questions by role id run through IsOf and FirstPlace to a place number, and
 * questions by place run through Fighter, which gives null for an empty place. From there the
 * answers build on hp, the ready status or the rows of the active buffs. Absence therefore has a
 * fixed meaning: an empty place isn't alive, and an id that isn't found has the place -1.
 */
namespace Client;

// Who fights where, who is alive and who may still give a command.
public partial class BattleLogic
{
    private const int RandomTarget = (int)BattleTarget.RANDOM;

    /// <summary>
    /// True for an empty place as well, since IsLive needs a fighter with at least 1 hp.
    /// </summary>
    public bool IsDie(long position) => !IsLive(position);
    public bool CheckRoleLive(bool checkExist, long rid) => CheckLive(checkExist, rid, RoleType.ROLE);
    public bool CheckPetLive(bool checkExist, long rid) => CheckLive(checkExist, rid, RoleType.PET);

    /// <summary>
    /// Ids below 1 stand for the current login role. The id is compared as it is, whereas the two
    /// methods below first translate it through CharacterId.
    /// </summary>
    public int GetBattleNoByRid(long rid, RoleType type) => PlaceOf(rid < 1 ? Role.realCurLoginRid : rid, type);
    public int GetRoleBattleNo(long rid) => PlaceOf(CharacterId(rid), RoleType.ROLE);
    public int GetPetBattleNo(long rid) => PlaceOf(CharacterId(rid), RoleType.PET);
    public RoleType GetRoleTypeByBattleNo(long position) => (RoleType)(Fighter(position)?.roleAttr.roleType ?? 0);

    public RoleBattleEvent? GetRoleBattleEvent(long rid)
    {
        // Only 0 falls back to the current role here; a negative id is searched for as it stands
        // and finds nothing unless a figure bears it.
        var wanted = rid == 0 ? Role.realCurLoginRid : rid;
        return BattleScene.Instance.m_battleRoleGo.Values.Select(go => go.Get<RoleBattleEvent>())
            .FirstOrDefault(f => f?.m_Role?.roleAttr is { } attr && attr.rid == wanted && attr.roleType == (long)RoleType.ROLE);
    }

    public int GetAttackDefaultBattleNo(long position)
    {
        // The attacker's side picks the list of the other side: an attacker at place 3 tries 39,
        // 37, 35, 36, 38, then 34 and so on, and takes the first who lives. If nobody does, the
        // result is the RANDOM rule's number, not a place.
        foreach (var place in position < BattleNum.SIDE_MAX ? upSideOrder : downSideORder)
        {
            if (IsLive(place))
                return place;
        }

        return RandomTarget;
    }

    /// <summary>
    /// A place without an entry may not give commands.
    /// </summary>
    public bool GetRoleCanSendCmd(long position) => BattleScene.Instance.m_canSendCmdList.GetValueOrDefault(position);
    public bool CheckRoleSendCmd(long rid) => CheckSent(rid, RoleType.ROLE);
    public bool CheckPetSendCmd(long rid) => CheckSent(rid, RoleType.PET);

    /// <summary>Whether a role and its pet have both given their commands.</summary>
    public bool checkRolePetHasSendCmd(long position)
    {
        // Fighters that are neither role nor pet have no command to wait for, so they count as
        // done.
        var type = GetRoleTypeByBattleNo(position);
        if (type is not (RoleType.ROLE or RoleType.PET))
            return true;
        // A pet stands five places after its role: the role at 2 has its pet at 7. A missing
        // partner doesn't hold up the answer.
        var partner = Fighter(type == RoleType.ROLE ? position + 5 : position - 5);
        return IsReady(Fighter(position)!) && (partner == null || IsReady(partner));
    }

    /// <summary>Neither a role nor its pet can do anything any more.</summary>
    public bool IsBeaten(long rid) => !IsLive(GetBattleNoByRid(rid, RoleType.ROLE)) && !IsLive(GetBattleNoByRid(rid, RoleType.PET));

    /// <summary>
    /// An id of 0 or less means that no other role is being controlled, and the login role is used.
    /// </summary>
    public long GetBattleControlRid() => BattleHandler.Instance.m_NowConTrolRid is > 0 and var rid ? rid : Role.realCurLoginRid;

    public bool IsExistBuffStatus(long position, int type) => HasStatus(position, status => status == type);
    public bool IsSealBuffStatus(long position) => WhatHolds(position) != null;

    /// <summary>The state that keeps a fighter from acting.</summary>
    public SkillStatusDefine? WhatHolds(long position) =>
        StatesWith(position, status => status is 2103 or 2104 or 2105 or 2107 or 2108).FirstOrDefault();

    /// <summary>The state in which a fighter strikes anybody.</summary>
    public SkillStatusDefine? WhatConfuses(long position) => StatesWith(position, status => status == 2102).FirstOrDefault();

    public long getBattleRealMapId()
    {
        // A live battle reports its map only if the tables know it, else 0. A replay takes the
        // first map of 1 or more found among the recorded fighters, without that check.
        var scene = BattleScene.Instance;
        return !scene.isWatchVideo
            ? Common.m_Configs.GetMapNameByID(scene.m_battleMap) != null ? scene.m_battleMap : 0
            : RecordedMaps().FirstOrDefault();
    }

    /// <summary>The number of the picture behind the battle.</summary>
    public int getBattleMapId()
    {
        // In a replay, maps without a picture are passed over until one has a positive number; 0
        // means that none was found.
        var scene = BattleScene.Instance;
        return !scene.isWatchVideo
            ? Math.Max(0, Common.m_Configs.GetMapNameByID(scene.m_battleMap)?.fightBg ?? 0)
            : RecordedMaps().Select(map => Common.m_Configs.GetMapNameByID((int)map)?.fightBg ?? 0)
                .FirstOrDefault(picture => picture > 0);
    }

    private static IEnumerable<long> RecordedMaps()
    {
        foreach (var role in BattleScene.Instance.m_roleInfos.Values)
        {
            Log.Info("item.Value.roleAttr.map:" + role.roleAttr.map);
            if (role.roleAttr.map >= 1)
                yield return role.roleAttr.map;
        }
    }

    private static bool IsLive(long position) => Fighter(position)?.roleAttr.hp >= 1;
    private static bool IsReady(Role role) => role.readyStatus == (long)BattleReady.YES;
    private static long CharacterId(long rid) => MultiDataMgr<Role>.GetEx(rid).roleAttr.rid;
    private static bool IsOf(Role fighter, long rid, RoleType type) =>
        fighter.roleAttr.rid == rid && fighter.roleAttr.roleType == (long)type;
    private static int PlaceOf(long rid, RoleType type) => (int)FirstPlace(r => IsOf(r, rid, type));

    /// <summary>
    /// With checkExist, being in the battle is enough, even at 0 hp; without it the fighter must
    /// also be alive.
    /// </summary>
    private static bool CheckLive(bool checkExist, long rid, RoleType type) =>
        BattleScene.Instance.m_roleInfos.Values.FirstOrDefault(r => IsOf(r, CharacterId(rid), type)) is { } role
            && (checkExist || role.roleAttr.hp > 0);

    /// <summary>
    /// A fighter who is dead or absent counts as having sent, so that nobody waits for a command
    /// that can't come.
    /// </summary>
    private static bool CheckSent(long rid, RoleType type) =>
        BattleScene.Instance.m_roleInfos.Values.FirstOrDefault(r => r.roleAttr.hp >= 1 && IsOf(r, CharacterId(rid), type)) is not { } role
            || IsReady(role);

    /// <summary>
    /// Goes through the places in the order in which they were added, not by number, and gives -1
    /// if no fighter passes.
    /// </summary>
    private static long FirstPlace(Func<Role, bool> test)
    {
        foreach (var (place, role) in BattleScene.Instance.m_roleInfos)
        {
            if (test(role))
                return place;
        }

        return -1;
    }

    private static bool HasStatus(long position, Func<int, bool> test) => StatesWith(position, test).Any();

    /// <summary>
    /// A buff's row is found under type times 1000 plus level, so type 12 at level 3 reads row
    /// 12003. Buffs without a row drop out, and the test sees the status types within the row's
    /// effects, not the row's id.
    /// </summary>
    private static IEnumerable<SkillStatusDefine> StatesWith(long position, Func<int, bool> test) =>
        Fighter(position) is not { } fighter ? [] : fighter.buffInfos.Values
            .Select(buff => Common.m_Configs.GetSkillStatusByID((int)(buff.buffType * 1000 + buff.level)))
            .OfType<SkillStatusDefine>().Where(row => row.statusEffect?.Exists(effect => test((int)effect.statusType)) == true);
}
