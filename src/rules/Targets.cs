namespace Rules;

public static class Targets
{
    extension(BattleTarget target)
    {
        /// <summary>Whether a skill for these is for one's own side.</summary>
        public bool IsOwnSide => target is > BattleTarget.ANY_ENEMY_LIVE and < BattleTarget.ANY_LIVE or BattleTarget.ONLY_SELF_LIVE_PET
            or BattleTarget.ONLY_SELF_FOR_PET or BattleTarget.ANY_SELF_DIE_PET or BattleTarget.ANY_SELF_PET or BattleTarget.SELF_ONE_ROW;
    }
}
