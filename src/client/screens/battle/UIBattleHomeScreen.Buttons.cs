namespace Client;

// Automatic and endless battles, the pet's skills, the player's other roles, and the way out.
public partial class UIBattleHomeScreen
{
    private void OpenButtons()
    {
        m_Ctrl.btnAuto.Node.Subject = m_Ctrl;                              // it says what the next click will do
        Now.On(m_Ctrl.btnAuto.Clicked,
            () => ClientSendProtocolMsg.SendSwitchRoleMange(Rid, ClientSendProtocolMsg.ERoleAction.Auto, 0, 0, 0, Rid));
        Now.On(m_Ctrl.btnLoop.Clicked, () => ClientSendProtocolMsg.SendRoleUnLoopBattle(Seeker));
        Now.On(m_Ctrl.btnPetSkill.Clicked, () => OpenPetSkills(Rid));
        Now.Opens<UIModifierScreen>(m_Ctrl.btnStanding);
        Now.On(m_Ctrl.btnTeam.Clicked, () => GameUIManager.Instance.OpenUI<UIBattleTeamScreen>());
        Now.On(m_Ctrl.btnSwitchRole.Clicked, SwitchRoleWindows.OpenUsual);
        Now.On(m_Ctrl.btnLeave.Clicked,
            () => Ask(Text(TextId.AskToLeaveBattle), () => ClientSendProtocolMsg.SendMustExistBattle(Logic.GetBattleControlRid())));
    }

    /// <summary>Whose search for wild pets has led here. The player may be commanding another of his roles.</summary>
    private static long Seeker =>
        UIBattleTeamScreen.OwnRoles().Prepend(Rid).FirstOrDefault(rid => MultiDataMgr<Role>.GetEx(rid).roleAttr.autoEncountFlag);

    private void ShowButtons()
    {
        var isFighting = Mode == EUIBattleMode.Battle;
        var hasSeveral = UIBattleTeamScreen.OwnRoles().Skip(1).Any();
        var attr = MultiDataMgr<Role>.GetEx(Rid).roleAttr;
        m_Ctrl.btnAuto.SetActiveEx(isFighting);
        m_Ctrl.txtAuto.Text = Text(attr.isAuto >= 1 ? TextId.CommandStopAuto : TextId.CommandAuto);
        m_Ctrl.btnLoop.SetActiveEx(isFighting && Seeker != 0);
        m_Ctrl.btnPetSkill.SetActiveEx(IsPetAwaited && !GameUIManager.Instance.IsHasUI<UIBattleSelectSkillScreen>());
        m_Ctrl.btnTeam.SetActiveEx(isFighting && hasSeveral);
        m_Ctrl.btnSwitchRole.SetActiveEx(isFighting
            && Role.hadLoginRid.Keys.Any(rid => Logic.GetBattleNoByRid(rid, RoleType.ROLE) < 0));
        m_Ctrl.btnLeave.SetActiveEx(isFighting && !Scene.isWatchBattle
            && Common.m_Configs.GetConfig().mustOutBattleMap.Contains(Scene.m_battleMap));
        var (prey, isFleeing) = (Prey, IsFleeing);
        m_Ctrl.standing.Active = isFighting && (attr.isAuto >= 1 || isFleeing || prey != null);
        var pet = Fighter(Rid, RoleType.PET);
        var first = Scene.m_turn == 1 ? attr.battleSetting : null;
        // What is to be caught goes before the standing commands, as soon as it is weak enough. The pet spares it.
        var isCatching = prey != null && MultiDataMgr<Role>.GetEx(Rid).Belongings.IsWorthANet(prey);
        var command = isFleeing ? Text(TextId.FleeCommand)
            : first?.firstRoleCmdFlg == true
            ? StandingCommand.NameOf(first.firstRoleCmd, first.firstRoleCmdArg, Usable(RoleType.ROLE))
            : isCatching ? Text(TextId.CatchCommand)
            : StandingCommand.NameOf(attr.autoCmd, attr.autoCmdArg, Usable(RoleType.ROLE));
        // Each role has its own: with several, the player sees whose this is.
        m_Ctrl.txtStandingRole.Text = hasSeveral
            ? Text(TextId.CommandOfRole, StringUtil.TypedName(attr.name), command)
            : Text(TextId.RoleCommand, command);
        m_Ctrl.txtStandingPet.Text = pet == null ? "" : Text(TextId.PetCommand, first?.firstPetCmdFlg == true
            ? StandingCommand.OfPet(first.firstPetCmd, first.firstPetCmdArg, Usable(RoleType.PET)).Name
            : isCatching ? Text(TextId.Defence)
            : StandingCommand.OfPet(attr.petAutoCmdType, attr.petAutoCmdArg, Usable(RoleType.PET)).Name);
    }

    /// <summary>Whoever lacks the magic for his skill strikes. As long as fighters walk in, it isn't known.</summary>
    private static List<SkillInfo> Usable(RoleType fighter) => [.. (Fighter(Rid, fighter)?.roleAttr.skills).OrEmpty()
        .Where(skill => !Scene.initFinishFlag || NetDataManager.IsSkillReady(skill, Logic.GetBattleNoByRid(Rid, fighter), fighter))];

    /// <summary>The wild pet that the role catches by itself.</summary>
    private static RoleAttr? Prey => MultiDataMgr<Role>.GetEx(Rid).roleAttr is { catchPetSetting: { catchPetSettingFlg: true } rule } attr
        && WhyNot(EBattleCmdType.Capture, Rid) == 0
        ? Catchable(Rid).Select(place => Scene.m_roleInfos[place].roleAttr)
            .FirstOrDefault(wild => wild.sroleId == rule.petId && wild.level <= attr.HighestLed) : null;

    /// <summary>Whether the role runs away by itself: only from wild pets, and not from one that it is to catch.</summary>
    private static bool IsFleeing => MultiDataMgr<Role>.GetEx(Rid).roleAttr.battleSetting?.isAutoEscape == true
        && WhyNot(EBattleCmdType.Escape, Rid) == 0 && Prey == null
        && Scene.m_roleInfos.All(fighter => fighter.Key < BattleNum.SIDE_MAX || !fighter.Value.noCapture);

    private bool IsPetAwaited => IsCommanding && !_isChoosing && IsAwaited(Rid, RoleType.PET);

    private void ShowStandingCommands()
    {
        if (MultiDataMgr<Role>.GetEx(Rid).roleAttr.isAuto >= 1)
            EndPhase();
        ShowButtons();
    }

    private static void OpenPetSkills(long rid)
    {
        if (Fighter(rid, RoleType.PET) is { } pet)
            GameUIManager.Instance.OpenUI<UIBattleSelectSkillScreen>(new UIBattleSelectSkillScreenParam(RoleType.PET,
                pet.roleAttr.skills.OrEmpty(), pet.roleAttr.skillLimitInfo.OrEmpty(), true, rid));
    }
}
