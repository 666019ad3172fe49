namespace Tests;

/// <summary>What follows the first bell, and the granny who went to buy salt.</summary>
public sealed class GrannyTests
{
    public static TheoryData<long> Chapters => [.. Enumerable.Range(1031, 3).Concat(Enumerable.Range(37, 21)).Select(group => (long)group)];

    [Theory]
    [MemberData(nameof(Chapters))]
    public void LeadsFromAWarmChestnutToFortyChairs(long group) => Errands.Play(group);
}
