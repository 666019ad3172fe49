namespace Tests;

/// <summary>What follows the first bell, the granny who went to buy salt, the snowman who wanted to see the sea, the broom that
/// wanted to be done with sweeping, and what there is to do while these wait.</summary>
public sealed class GrannyTests
{
    public static TheoryData<long> Chapters =>
        [.. new[] { (1031, 3), (37, 62), (101, 14) }.SelectMany(of => Enumerable.Range(of.Item1, of.Item2)).Select(group => (long)group)];

    [Theory]
    [MemberData(nameof(Chapters))]
    public void LeadsFromAWarmChestnutToABottleOfVinegar(long group) => Errands.Play(group);
}
