/*
 * Plays errand groups 1044 to 1048 and 1054 through Errands.Play, each as a case of its own.
 */
namespace Tests;

/// <summary>The chapters of the frozen land.</summary>
public sealed class FrozenLandTests
{
    public static TheoryData<long> Groups => [.. Enumerable.Range(1044, 5).Append(1054).Select(group => (long)group)];

    [Theory]
    [MemberData(nameof(Groups))]
    public void GoesOnBeyondTheMeadow(long group) => Errands.Play(group);
}
