namespace Client;

// What the commands ask of the windows of a battle.
public partial class BattleHandler
{
    private static partial void ShowFighter(long place);
    private static partial void AskForPetSkill(List<SkillInfo> skills, long rid);
    private static partial void HideRoleCommands();

    /// <summary>A skill that the player reads about becomes his command. Answers whether it can't be used.</summary>
    private static partial bool IsSkillReadInVain();

    /// <summary>The player chooses no target any more.</summary>
    public static partial void EndTargetPrompt();

    /// <summary>The same because there is none: the command's button comes up again.</summary>
    public static partial void GiveUp(EBattleCmdType button);
}
