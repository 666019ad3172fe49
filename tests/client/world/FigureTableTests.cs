/*
 * Checks how RoleAnima reads the text tables of a figure and answers from them. Each test hands
 * lines to SetRoleAnimdInfo under a table name and an image id, then asks for single entries.
 */
namespace Tests;

public class FigureTableTests
{
    private readonly RoleAnima _tables = new();

    [Fact]
    public void ReadingEndsAtAnEmptyLineAndLaterLinesReplaceEarlierOnes()
    {
        // The line with # is skipped, and the second line for 0,3 replaces the first, hence frame
        // 4. The line for 1,3 has no frames and gives an empty list and no time; the one after the
        // gap is never read.
        _tables.SetRoleAnimdInfo("Anima", "#0,0,3,9,9\n0,0,3,1000,1,2\n0,0,3,500,4\n0,1,3,100\n\n0,2,3,1000,7", 5);
        Assert.Equal([4], _tables.GetAnimaFrames(5, 0, 3)!);
        Assert.Equal(0.2f, _tables.GetAnimaPlayTime(5, 0, 3), 4);
        Assert.Empty(_tables.GetAnimaFrames(5, 1, 3)!);
        Assert.Equal(0, _tables.GetAnimaPlayTime(5, 1, 3));
        Assert.False(_tables.CheckContainsKey(5, 2, 3));
    }

    [Fact]
    public void AnOffsetWithoutItsLastFieldTakesThatOfTheLineBefore()
    {
        _tables.SetRoleAnimdInfo("Offset", "1,-2.5,3,0,1\n2,0,0,0", 5);
        Assert.Equal((-2.5f, 1), (_tables.GetRoleOffsetAndSound(5, 1)!.xoffset, _tables.GetRoleOffsetAndSound(5, 1)!.isLocalPos));
        Assert.Equal(1, _tables.GetRoleOffsetAndSound(5, 2)!.isLocalPos);
        // Reading the table again for the same id drops its earlier lines, so frame 1 is gone.
        _tables.SetRoleAnimdInfo("Offset", "3,0,0,0", 5);
        Assert.Null(_tables.GetRoleOffsetAndSound(5, 1));
    }

    [Theory]
    [InlineData("7,100705,0,1,2,3,4,5,6,100715,0,1,2,3,4,50,6", 50)]     // two whole groups
    [InlineData("7,100705,0,1,2,3,4,5,6,100715,0,1,2,3,4,50", 5)]         // the second is cut off: like the first rider
    public void RidersSitWhereTheirGroupSays(string line, int x)
    {
        // A group is an id and seven numbers, and x is the sixth of them. The 99 in the other
        // table must not be taken.
        _tables.SetRoleAnimdInfo("RideOffset", line, 9);
        _tables.SetRoleAnimdInfo("Ride", "7,100715,0,1,2,3,4,99,6", 9);
        Assert.Equal(x, _tables.GetRideAnimaOffsetInfo(9, 7, 100025)!.roleOffsetX);
        Assert.Null(_tables.GetRideAnimaOffsetInfo(9, 7, 101001));
        Assert.Null(_tables.GetRideAnimaOffsetInfo(9, 8, 100025));
    }

    [Theory]
    [InlineData("1,0,0,0\n2,0,0,10001\n3,0,0,12", 2, 1)]                  // a hit counts more than a later sound
    [InlineData("1,0,0,5\n2,0,0,0\n3,0,0,12", 3, 2)]
    [InlineData("1,0,0,5\n2,0,0,0\n3,0,0,0", 1, 0)]
    public void TheBlowOfAnAttackLandsWithItsSound(string offsets, int frame, int place)
    {
        _tables.SetRoleAnimdInfo("Offset", offsets, 5);
        _tables.SetRoleAnimdInfo("Anima", "0,3,0,1000,1,2,3", 5);
        // The place counts from 0 within the frames 1,2,3, so frame 3 gives 2. The other two
        // frames hold -1.
        Assert.Equal(place, _tables.GetRoleOffsetAndSound(5, frame)!.attackPlaySoundFrame);
        Assert.Equal(2, Enumerable.Range(1, 3).Count(f => _tables.GetRoleOffsetAndSound(5, f)!.attackPlaySoundFrame == -1));
    }
}
