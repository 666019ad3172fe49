namespace Rules;

public static class Targets
{
    /// <summary>From the left to the right; the first of a row stands in its middle.</summary>
    private static readonly int[] _columns = [2, 3, 1, 4, 0];

    /// <summary>Those of a row who stand next to a place come first.</summary>
    public static (int Columns, long Place) Away(long from, long place) =>
        (Math.Abs(_columns[place % _columns.Length] - _columns[from % _columns.Length]), place);

    extension(BattleTarget target)
    {
        /// <summary>Whether a skill for these is for one's own side.</summary>
        public bool IsOwnSide => target is > BattleTarget.ANY_ENEMY_LIVE and < BattleTarget.ANY_LIVE or BattleTarget.ONLY_SELF_LIVE_PET
            or BattleTarget.ONLY_SELF_FOR_PET or BattleTarget.ANY_SELF_DIE_PET or BattleTarget.ANY_SELF_PET or BattleTarget.SELF_ONE_ROW;
    }
}
