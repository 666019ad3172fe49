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
            Note(LocalName.SkillsAtHand, [.. Noted(LocalName.SkillsAtHand, rid).Where(id => id != skillId), skillId], rid);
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

    /// <summary>As many of a role's skills as there is room for. Each keeps its place; once all are taken, a skill that was used or learnt
    /// without having one gets that of the skill that was used longest ago.</summary>
    public static List<long> AtHand(List<long> known, int most, long rid)
    {
        var (used, places) = (Noted(LocalName.SkillsAtHand, rid), Noted(LocalName.PlacesAtHand, rid));
        // Whoever comes with many begins with the first.
        used = [.. used.Where(known.Contains), .. known.Except(used).Reverse()];
        var atHand = used.TakeLast(most).ToList();
        var others = new Queue<long>(known.Where(atHand.Contains).Except(places));
        places = places.ConvertAll(id => !atHand.Contains(id) && others.TryDequeue(out var other) ? other : id);
        places = [.. places.Where(atHand.Contains), .. others];
        Note(LocalName.SkillsAtHand, used, rid);
        Note(LocalName.PlacesAtHand, places, rid);
        return places;
    }

    private static List<long> Noted(string name, long rid) => [.. LocalStore.GetStringValue(name, rid)
        .Split(',', StringSplitOptions.RemoveEmptyEntries).Select(Common.tonum64)];

    private static void Note(string name, List<long> skills, long rid) => LocalStore.SetStringValue(name, string.Join(',', skills), rid);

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
