/*
 * Sends the commands of a character or pet and highlights the places that a command can hit.
 * ShowBattleCmdTip picks the places by command; skills and items take the longer way through
 * ShowTargets, which either sends at once, highlights through HighlightReach, or tells the player
 * that there is nobody. SendBattleCmdImpl stores each command under the names from BattleKeys
 * unless told not to, and the same stored values tell ShowBattleCmdTip which skill or item is
 * meant.
 */
using static Client.Fighters;

namespace Client;

// Sends commands and shows whom they may hit.
public partial class BattleSeqEvent
{
    /// <summary>The kind of a friendly fight between players; some skills are for it alone, others forbidden in it.</summary>
    internal const int Sparring = 3;

    /// <summary>
    /// From AnyTargetNumber targets upwards, a skill for anybody alive is no longer bound to one
    /// side, see HighlightReach.
    /// </summary>
    private const int NobodyChosen = 99999, AnyTargetNumber = 11;

    public void HideAllTargetEffect() => ForEach(f => f.HideTargetEffect());

    public void SendBattleCmdImpl(RoleType roleType, BattleCmd command, int target, string arg, bool noShowNex, string argEx,
        bool noRecord, string changeCmd, long rid)
    {
        var logic = Singleton<BattleLogic>.Instance;
        if (roleType == RoleType.PET)
            changeCmd = "";

        // Stored first: the pet's turn begins while the character's command is being sent.
        if (!noRecord && roleType is RoleType.ROLE or RoleType.PET)
            Remember(roleType, command, target, arg, argEx, rid);
        // The fighter must be alive to send. The command has been stored by now in any case, so a
        // dead fighter's command is remembered though it isn't sent.
        if (roleType switch { RoleType.PET => logic.CheckPetLive(true, rid), RoleType.ROLE => logic.CheckRoleLive(true, rid), _ => false })
        {
            WarnIfHeld(logic.GetBattleNoByRid(rid, roleType));
            Send(roleType, command, target, arg, argEx);
        }

        // OnSendBattleCmdComplate gives the pet no turn after an escape, so its command has to go
        // out here.
        if (command == BattleCmd.ESCAPE)
            Send(RoleType.PET, BattleCmd.DEFENSE, 0, "", "");

        // The socket driver is looked up by rid, since several roles of the player may be in the
        // battle.
        void Send(RoleType fighter, BattleCmd cmd, int place, string a, string ex) =>
            ClientSendProtocolMsg.SendBattleBattleRoleCmd(fighter, cmd, place, a, ex, Common.m_ThreadPoolMgr.GetGameSocketDriver(rid),
                changeCmd, BattleCmd.ATTACK, "", "", 0, NobodyChosen, rid);
    }

    /// <summary>A blow wakes sleepers, so they may be commanded. But nothing may come of it.</summary>
    private static void WarnIfHeld(int place)
    {
        // Only a hint: the command is sent afterwards whether or not a state holds the fighter.
        if (Singleton<BattleLogic>.Instance.WhatHolds(place) is { } state && Figure(place)?.m_Role.roleAttr is { } fighter)
            Tip(TextId.MayBeUnableToAct, HUDBattleRoleScreen.NameOf(fighter, (RoleType)fighter.roleType),
                DataManager.Instance.GetSkillStatusName(state.ID));
    }

    /// <summary>Highlights the possible targets of a command. What can only hit its user is sent at once.</summary>
    public void ShowBattleCmdTip(BattleCmd command, RoleType roleType, long rid)
    {
        var logic = Singleton<BattleLogic>.Instance;
        var user = roleType == RoleType.ROLE ? logic.GetRoleBattleNo(rid) : logic.GetPetBattleNo(rid);
        // The old highlights go before the choice, so a command without a case below, such as
        // DEFENSE, leaves nobody highlighted.
        HideAllTargetEffect();
        switch (command)
        {
            case BattleCmd.ATTACK:
                // The end of the range is exclusive: a range from 20 to 30 gives the places 20 to
                // 29, of which the dead are left out.
                var (first, last) = logic.GetSideBattleRange(logic.FilpSide(user));
                Highlight(Enumerable.Range(first, last - first).Where(p => !logic.IsDie(p)));
                break;
            case BattleCmd.MAGIC:
                ShowSkillTargets(user, roleType, rid);
                break;
            case BattleCmd.ITEM:
                ShowItemTargets(user, roleType, rid);
                break;
            case BattleCmd.PROTECT:
                Highlight(logic.GetBattleNosByTargetType(user, (int)BattleTarget.WITHOUT_SELF_LIVE));
                break;
            case BattleCmd.CAPTURE:
                Highlight(logic.Catchable(user));
                break;
        }
    }

    /// <summary>Highlights whom a skill can hit that isn't chosen yet; without one, whom a plain attack can.</summary>
    public void ShowReach(SkillInfo? skill, RoleType roleType, long rid)
    {
        if (skill == null)
        {
            ShowBattleCmdTip(BattleCmd.ATTACK, roleType, rid);
            return;
        }

        HideAllTargetEffect();
        // A row is found by skill id times 1000 plus level: skill 12 at level 3 has the key 12003.
        var row = Common.m_Configs.GetSkillBattleByID(skill.skillId * 1000 + skill.skillLevel);
        HighlightReach(Singleton<BattleLogic>.Instance.GetBattleNoByRid(rid, roleType),
            Common.m_Configs.GetSkillByID(skill.skillId), row);
    }

    /// <summary>
    /// The skill isn't passed in but read from the store, with its id under Arg and its level under
    /// ArgEx. It must therefore be stored before MAGIC is shown.
    /// </summary>
    private void ShowSkillTargets(int user, RoleType roleType, long rid)
    {
        var (_, _, argKey, argExKey) = BattleKeys.Of(roleType);
        var (id, level) = (LocalStore.GetStringValue(argKey, rid), LocalStore.GetStringValue(argExKey, rid));
        // No skill is stored, so nobody is highlighted.
        if (id.Length == 0)
            return;
        var row = Common.m_Configs.GetSkillBattleByID(Common.tonum64(id) * 1000 + Common.tonum64(level));
        ShowTargets(user, Common.m_Configs.GetSkillByID(Common.tonum64(id)), row, user, BattleCmd.MAGIC, id, level, roleType, rid);
    }

    /// <summary>
    /// The key of the item in the bag is read from the store under Arg, as the skill is for MAGIC.
    /// An item that is no longer there, or that has no battle skill, ends this without a highlight.
    /// </summary>
    private void ShowItemTargets(int user, RoleType roleType, long rid)
    {
        var key = LocalStore.GetStringValue(BattleKeys.Of(roleType).Arg, rid);
        if (!MultiDataMgr<Role>.GetEx(rid).itemInfos.TryGetValue(Common.tonum64(key), out var item)
            || Common.m_Configs.GetItemByID(item.itemId) is not { skillBattleId: >= 1 } define)
            return;

        var row = Common.m_Configs.GetSkillBattleByID(define.skillBattleId);
        var isSparring = BattleScene.Instance.battleType == Sparring;
        // A banType of 3 forbids the skill everywhere, 1 forbids it in sparring and 2 outside of
        // it. A missing row forbids nothing. Only 1 and 2 tell the player why.
        if (row?.banType is 3 || row?.banType is 1 && isSparring || row?.banType is 2 && !isSparring)
        {
            if (row.banType != 3)
                Tip(isSparring ? TextId.SkillNotInThisBattle : TextId.SkillOnlyInSparring);
            BattleHandler.GiveUp(EBattleCmdType.Bag);                   // nobody can be chosen
            return;
        }

        // The division undoes the key of the row: 12003 / 1000 is skill 12.
        var skill = Common.m_Configs.GetSkillByID(define.skillBattleId / 1000);
        // The reach is counted from the place of the character even if the pet uses the item; user
        // stays the one who is hit by an ONLY_SELF skill.
        ShowTargets(user, skill, row, Singleton<BattleLogic>.Instance.GetRoleBattleNo(rid), BattleCmd.ITEM,
            key, $"{skill?.level}", roleType, rid);
    }

    /// <summary>
    /// The place user is hit by a skill for oneself, while from is the place the reach is counted
    /// from. They differ when a pet uses an item.
    /// </summary>
    private void ShowTargets(int user, SkillDefine? skill, SkillBattleDefine? row, int from, BattleCmd command, string arg, string argEx,
        RoleType roleType, long rid)
    {
        // There is nothing to choose, so the prompt is closed and the command sent with the user's
        // own place as target.
        if (skill?.target == (int)BattleTarget.ONLY_SELF)
        {
            BattleHandler.EndTargetPrompt();
            SendBattleCmdImpl(roleType, command, user, arg, false, argEx, false, "", rid);
            return;
        }

        if (HighlightReach(from, skill, row))
            return;
        Tip(TextId.NoTargetNow);
        BattleHandler.GiveUp(command == BattleCmd.ITEM ? EBattleCmdType.Bag : EBattleCmdType.Skill);
    }

    /// <summary>Answers whether there is anybody.</summary>
    private static bool HighlightReach(int from, SkillDefine? skill, SkillBattleDefine? row)
    {
        // A skill that isn't found counts as target type 0. The list may be null, which is treated
        // like an empty one.
        var places = Singleton<BattleLogic>.Instance.GetBattleNosByTargetType(from, skill?.target ?? 0);
        // Pets pay no mana, and lack none.
        if (row != null && SkillLogic.OnlyRestoresMana(row))
            places?.RemoveAll(BattleLogic.IsPet);
        // targetExNum counts the targets beyond the chosen one: 2 gives 3 in all, and a missing
        // row gives 1.
        var number = (row?.targetExNum ?? 0) + 1;
        // With ANY_LIVE, a targetExNum of 9 gives 10 targets and keeps the choice to one side; 10
        // gives 11 and lifts that limit.
        Highlight(places, number, row?.targetEx ?? 0, skill?.target == (int)BattleTarget.ANY_LIVE && number < AnyTargetNumber);
        return places is { Count: > 0 };
    }

    /// <summary>
    /// A null list highlights nobody, and a place without a figure is passed over.
    /// </summary>
    private static void Highlight(IEnumerable<int>? places, int number = 1, int extra = 0, bool onlySelectSideTarget = false)
    {
        foreach (var place in places ?? [])
            Figure(place)?.ShowTargetEffect(1, number, extra, onlySelectSideTarget);
    }

    private static void Remember(RoleType roleType, BattleCmd command, int target, string arg, string argEx, long rid)
    {
        var (commandKey, targetKey, argKey, argExKey) = BattleKeys.Of(roleType);
        // An item, a call or a capture isn't repeated later: ATTACK is stored in its place, with
        // target and arguments unchanged.
        var repeated = command is BattleCmd.ITEM or BattleCmd.CALL or BattleCmd.CAPTURE ? BattleCmd.ATTACK : command;
        // The four values describe one command, and LastBattleCmd reads them together, so they are
        // written together.
        Preferences.Together(() =>
        {
            LocalStore.SetStringValue(commandKey, $"{(int)repeated}", rid);
            LocalStore.SetStringValue(targetKey, $"{target}", rid);
            LocalStore.SetStringValue(argKey, arg, rid);
            LocalStore.SetStringValue(argExKey, argEx, rid);
        });
    }
}
