namespace Client;

/// <summary>The steps that the windows of the battle commands share.</summary>
public static class BattleCmdScreens
{
    private const int PseudoSkill = 3;

    /// <summary>Commands without a choice of their own keep the remembered skill.</summary>
    public static void SendWithoutTarget(EBattleCmdType button, BattleCmd command, long rid)
    {
        EventManager.OnSelectBattleCmd.BroadcastMessage(button);
        var (_, _, arg, argEx) = BattleKeys.Of(RoleType.ROLE);
        BattleHandler.Instance.SendBattleCmdImpl(RoleType.ROLE, command, 0, LocalStore.GetStringValue(arg, rid), false,
            LocalStore.GetStringValue(argEx, rid), false, "", rid);
    }

    /// <summary>Makes a skill the command that a tap on its target sends. Answers whether it may be used.</summary>
    public static bool TakeSkill(long skillId, long level, RoleType type, long rid)
    {
        if (!NetDataManager.Instance.IsSkillCanLaunch(skillId, level, rid,
            Singleton<BattleLogic>.Instance.GetBattleNoByRid(rid, type), type))
            return false;
        LocalStoreUtil.SaveLastBattleCmd(type, $"{skillId}", $"{level}", rid);
        if (type == RoleType.ROLE)
            LocalStore.SetStringValue(LocalName.SkillsAtHand, string.Join(',', [.. Noted(rid).Where(id => id != skillId), skillId]), rid);
        EventManager.OnSelectSkillComplate.BroadcastMessage(skillId, type);
        GameUIManager.Instance.CloseUI<UIBattleSelectSkillScreen>();
        return true;
    }

    /// <summary>Uses a skill, or asks whom it shall hit. Answers whether it may be used.</summary>
    public static bool PickSkill(long skillId, long level, RoleType type, long rid)
    {
        var handler = BattleHandler.Instance;
        if (!TakeSkill(skillId, level, type, rid))
            return false;
        if (skillId == (long)BattleCmdIcon.DEFENSE)
        {
            handler.SendBattleCmdImpl(type, BattleCmd.DEFENSE, 0, "9000", false, "1", false, "", rid);
            return true;
        }

        var skill = Common.m_Configs.GetSkillByID(skillId);
        if (skill?.target != (int)BattleTarget.ONLY_SELF)
            AskForTarget(EBattleCmdType.Skill, DataManager.Instance.GetSkillName(UICommonSkillScreen.BattleRow(skillId, level))
                + (skill?.level > 0 ? " " + Text(TextId.OfLevel, skill.level) : ""));
        handler.ShowBattleCmdTip(skillId == (long)BattleCmdIcon.ATTACK ? BattleCmd.ATTACK : BattleCmd.MAGIC, type, rid);
        return true;
    }

    public static void AskForTarget(EBattleCmdType button, string name) =>
        GameUIManager.Instance.OpenUI<UIBattleCmdSelectPromptScreen>(new UIBattleCmdSelectPromptParam(button, name));

    /// <summary>As many of a role's skills as there is room for: those that it has used or learnt last, in their usual order.</summary>
    public static List<SkillInfo> AtHand(List<SkillInfo> skills, int most, long rid)
    {
        var (known, noted) = (skills.ConvertAll(skill => skill.skillId), Noted(rid));
        // Whoever comes with many begins with the first.
        List<long> latest = noted.Count == 0 ? [.. known.AsEnumerable().Reverse()]
            : [.. noted.Where(known.Contains), .. known.Except(noted)];
        if (!latest.SequenceEqual(noted))
            LocalStore.SetStringValue(LocalName.SkillsAtHand, string.Join(',', latest), rid);
        var atHand = latest.TakeLast(most).ToList();
        return skills.FindAll(skill => atHand.Contains(skill.skillId));
    }

    private static List<long> Noted(long rid) => [.. LocalStore.GetStringValue(LocalName.SkillsAtHand, rid)
        .Split(',', StringSplitOptions.RemoveEmptyEntries).Select(Common.tonum64)];

    public static void GiveUp(EBattleCmdType button)
    {
        BattleHandler.Instance.HideAllTargetEffect();
        GameUIManager.Instance.CloseUI<UIBattleCmdSelectPromptScreen>();
        EventManager.OnCancelSelectBattleCmd.BroadcastMessage(button);
    }

    /// <summary>Whether a skill is one to choose in a list.</summary>
    public static bool IsForBattle(SkillInfo skill) =>
        Common.m_Configs.GetSkillByID(skill.skillId) is { isPassive: false } row && row.skillClass != PseudoSkill;
}
