namespace Client;

// Clicks on fighters: they complete a command, or show whom one has clicked.
public partial class BattleHandler
{
    private const float Reach = 1, Still = 0.4f;                           // cells, and units of the world
    private const double InHaste = 1, Alone = 0.5;                         // seconds

    /// <summary>Who was clicked while a turn is shown, and until when another click may follow.</summary>
    private (RoleBattleEvent? Figure, double Until) _asked;

    /// <summary>Where somebody could be struck, and when last. Whoever goes on clicking there still wants to.</summary>
    private (Vector3 At, double Time) _aimed;

    public void ClickRoleBattle(RoleBattleEvent figure, bool isHurried = false)
    {
        var (place, logic, config) = (figure.m_RoleBattlePos, Singleton<BattleLogic>.Instance, Common.m_Configs.GetConfig());
        // Whoever strikes with a double click, or again and again, or as his time runs out, asks for no window.
        if (CmdTargetRoleCallBack(place) || isHurried || !BattleScene.Instance.m_roleInfos.TryGetValue(place, out var fighter))
            return;

        var isWatching = MultiDataMgr<Role>.GetEx(GetNowControlRid()).roleAttr.status is (long)RoleStatus.WATCH or (long)RoleStatus.WATCHV;
        var isStranger = logic.ThisSide(place) != logic.ThisSide(logic.GetBattleNoByRid(GetNowControlRid(), RoleType.ROLE))
            && fighter.roleAttr.roleType != (long)RoleType.MONSTER;
        if (isWatching ? !config.WatchShowEnemyRoleInfo : isStranger && !config.PVPShowEnemyRoleInfo)
            return;
        ShowFighter(place);
        Sound.PlayWindowsOpen();
    }

    /// <summary>Sends the command that was being entered, when this fighter is one of its possible targets.
    /// Answers whether the tap has done its work.</summary>
    public bool CmdTargetRoleCallBack(long target)
    {
        var (rid, logic) = (GetNowControlRid(), Singleton<BattleLogic>.Instance);
        var isRoleDone = logic.CheckRoleSendCmd(rid);
        if (isRoleDone && logic.CheckPetSendCmd(rid) || m_CurBattleCmdType == BattleCmd.STANDBY && !isRoleDone
            || Of(target)?.IsTarget() != true)
            return false;
        if (IsSkillReadInVain())
            return true;

        var (_, _, argKey, argExKey) = BattleKeys.Of(m_CurBattleRoleType);
        var (arg, argEx) = (LocalStore.GetStringValue(argKey, rid), LocalStore.GetStringValue(argExKey, rid));
        if (m_CurBattleCmdType == BattleCmd.MAGIC && arg.Length > 0 && argEx.Length > 0
            && !MayUse(Common.tonum64(arg), Common.tonum64(argEx), logic.GetBattleNoByRid(rid, RoleType.ROLE), target))
            return false;
        SendBattleCmdImpl(m_CurBattleRoleType, m_CurBattleCmdType, (int)target, arg, false, argEx, false, "", rid);
        Sound.PlayWindowsClose();
        return true;
    }

    private bool MayUse(long skillId, long level, long rolePlace, long target)
    {
        var isRole = m_CurBattleRoleType == RoleType.ROLE;
        var skill = Common.m_Configs.GetSkillByID(skillId);
        if (isRole && skill?.skillClass > 2)
            return false;
        if (Common.m_Configs.GetSkillBattleByID(skillId * 1000 + level) is not { } row)
            return true;
        if (!IsAllowedHere(row, target)
            || BattleScene.Instance.m_roleInfos.GetValueOrDefault(isRole ? rolePlace : rolePlace + 5)?.roleAttr is not { } user)
            return false;
        if (isRole && skill?.skillTypeEx == (user.isRemoteWeapon ? 1 : 2))
            return Refuse(TextId.WeaponLacksSkill);

        var cost = row.costNum?.max ?? 0;
        return row.costRule switch
        {
            101 when user.hp < cost => Refuse(TextId.LifeTooLow),
            102 when user.hp < user.hpMax * cost / 1000.0 => Refuse(TextId.LifeTooLow),
            201 when isRole && user.mp < cost => Refuse(TextId.ManaTooLow),
            202 when isRole && user.mp < user.mpMax * cost / 1000.0 => Refuse(TextId.ManaTooLow),
            _ => true,
        };
    }

    private static bool IsAllowedHere(SkillBattleDefine row, long target)
    {
        var isSparring = BattleScene.Instance.battleType == BattleSeqEvent.Sparring;
        return row.banType switch
        {
            3 => false,
            2 when !isSparring => Refuse(TextId.SkillOnlyInSparring),
            1 when isSparring => Refuse(TextId.SkillNotInThisBattle),
            _ => LeftUses(row, target) != 0,
        };
    }

    /// <summary>How often a skill may still be used on somebody; -1 without a limit.</summary>
    private static long LeftUses(SkillBattleDefine row, long target)
    {
        var limits = row.useLimitTimes.OrEmpty();
        var limit = (long)(limits.Find(l => l.para1 >= 1 && l.para1 == BattleScene.Instance.m_battleMap)?.para2 ?? 0);
        if (limit < 1)
            limit = (long)(limits.Find(l => l.para1 <= 0 && l.para2 > 0)?.para2 ?? 0);
        if (limit <= 0)
            return -1;
        var used = BattleScene.Instance.m_roleInfos.GetValueOrDefault(target)?.skillRoleUseTimesInfo?.Find(u =>
            u.skillBattleId == row.ID)?.times ?? 0;
        return Math.Max(0, limit - used);
    }

    private static bool Refuse(TextId tip)
    {
        Tip(tip);
        return false;
    }

    private void OnCheckRole()
    {
        if (CameraMgr.Instance.ObjCamera is not { } camera || !camera.Alive())
            return;
        CheckRoleClick(camera);
        CheckRoleSelect(camera);
    }

    private void CheckRoleClick(Camera camera)
    {
        var scene = BattleScene.Instance;
        if (scene.mode is not (BattleMode.CMD or BattleMode.PLAY) && !scene.isWatchBattle && !scene.isWatchVideo)
            return;
        var isShown = BattleSeqEvent.Instance.IsUnderWay && !scene.isWatchBattle && !scene.isWatchVideo;
        var at = Mouse.IsLeftButtonDown(camera);
        if (!Mouse.IsNone(at))
        {
            var clicked = Under(at).FirstOrDefault();
            NoteAim(at, clicked);
            var isHurried = _asked.Figure != null
                || Clock.Now - _aimed.Time < InHaste && (isShown || Vector3.Distance(at, _aimed.At) < Still);
            _asked = isShown && !isHurried ? (clicked, Clock.Now + Alone) : default;
            if (isHurried)
                _aimed = (at, Clock.Now);
            if (!isShown && clicked != null)
                ClickRoleBattle(clicked, isHurried);
        }

        // Who clicks on and on while a turn is shown wants to strike again: a window would only cover the field.
        if (_asked.Figure == null || isShown && Clock.Now < _asked.Until)
            return;
        if (isShown && _asked.Figure.Alive())
            ClickRoleBattle(_asked.Figure);
        _asked = default;
    }

    private void CheckRoleSelect(Camera camera)
    {
        var at = camera.ToWorld(Pointer.Position);
        var under = Under(at).FirstOrDefault();
        NoteAim(at, under);
        foreach (var figure in Fighters)
            figure.m_BattleSelectEffectMgr?.setHit(figure == under);
    }

    private void NoteAim(Vector3 at, RoleBattleEvent? figure)
    {
        if (figure?.IsTarget() == true)
            _aimed = (at, Clock.Now);
    }

    /// <summary>Those whose tile or whose body lies under a point, the foremost first.</summary>
    private static IEnumerable<RoleBattleEvent> Under(Vector3 world)
    {
        var cell = Singleton<MapLogic>.Instance.WorldToMap(world);
        var bodies = HitBoxes.At(new(world.X, world.Y)).Select(box => box.Node.Up<RoleBattleEvent>()).ToHashSet();
        return Fighters.Where(f => bodies.Contains(f) || Vector2.Distance(new(f.m_curPos.X, f.m_curPos.Y), new(cell.X, cell.Y)) <= Reach)
            .OrderBy(f => bodies.Contains(f) ? 0 : 1).ThenBy(f => f.Node.Position.Y);
    }
}
