namespace Rules;

/// <summary>What somebody wants to do with a thing or a pet of his.</summary>
public enum Aim
{
    /// <summary>Somebody wants to see it, and it stays.</summary>
    Show,

    /// <summary>It is used up, or becomes something else.</summary>
    Use,

    /// <summary>It is material for something else: no pet that is bound to the role or carries something.</summary>
    Exchange,

    /// <summary>Another player gets it.</summary>
    Give,
}
