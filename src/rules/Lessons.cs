namespace Rules;

/// <summary>How far pets can be taught without fights: not far beyond their owner, or money would win every battle.</summary>
public static class Lessons
{
    public const int MostAhead = 10;

    /// <summary>To strike and to guard: all pets can, and none may lose it.</summary>
    public static readonly long[] KnownToAll = [8000, 9000];

    extension(RoleAttr owner)
    {
        /// <summary>Those who live again have been further.</summary>
        public long HighestTaught => owner.trans > 0 ? long.MaxValue : owner.level + MostAhead;
    }
}
