namespace Rules;

/// <summary>What somebody wants to do with a thing or a pet of his.</summary>
public enum Aim
{
    /// <summary>Somebody wants to see it, and it stays.</summary>
    Show,

    /// <summary>It is used up, or becomes something else.</summary>
    Use,

    /// <summary>The town takes it for something else: pets as well that go with the role, but none that is bound to it.</summary>
    Exchange,

    /// <summary>Another player gets it.</summary>
    Give,
}
