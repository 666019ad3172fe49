/*
 * Implements the partial methods through which the battle handler opens, queries and closes the
 * battle windows; they pass the work on and keep no state.
 */
namespace Client;

public partial class BattleHandler
{
    private static partial void ShowFighter(long place) =>
        GameUIManager.Instance.OpenUI<UIBattleRoleInfoScreen>(new UIBattleRoleInfoScreenParam(place));

    private static partial void AskForPetSkill(List<SkillInfo> skills, long rid)
    {
        var place = Singleton<BattleLogic>.Instance.GetBattleNoByRid(rid, RoleType.PET);
        // OrEmpty covers a fighter without limits. If there is no fighter at that place, the whole
        // chain is skipped and ?? supplies the empty list.
        var limits = BattleScene.Instance.m_roleInfos.GetValueOrDefault(place)?.roleAttr.skillLimitInfo.OrEmpty() ?? [];
        GameUIManager.Instance.OpenUI<UIBattleSelectSkillScreen>(
            new UIBattleSelectSkillScreenParam(RoleType.PET, skills, limits, true, rid));
    }

    /// <summary>
    /// A closed window gives null, and the comparison with true turns that into false.
    /// </summary>
    private static partial bool IsSkillReadInVain() => GameUIManager.Instance.GetUI<UIBattleSelectSkillScreen>()?.IsReadInVain() == true;
    private static partial void HideRoleCommands() => GameUIManager.Instance.GetUI<UIBattleHomeScreen>()?.HideCmdScreen();
    public static partial void EndTargetPrompt() => GameUIManager.Instance.CloseUI<UIBattleCmdSelectPromptScreen>();
    public static partial void GiveUp(EBattleCmdType button) => BattleCmdScreens.GiveUp(button);
}
