/*
 * Turns place numbers into tiles, facings, rows and sides. Tiles are counted from Middle, the main
 * role's position on the map, plus a fixed offset for each place. Once a fighter is known, the
 * movement methods use its current position instead and fall back to the fixed tile only when the
 * fighter is missing. The other parts of BattleLogic share the Fighter lookup and the two target
 * orders built here.
 */
namespace Client;

/// <summary>
/// Side numbers and place bounds share this enum, and SIDE_DOWN equals SIDE_DOWN_BEGIN while
/// SIDE_UP is 1 and SIDE_UP_BEGIN is 20. Code that multiplies by the side, such as
/// GetSideBattleRange, needs the side numbers.
/// </summary>
public enum BattleSide { SIDE_NONE = -1, SIDE_DOWN, SIDE_UP, SIDE_DOWN_BEGIN = 0, SIDE_DOWN_END = 19, SIDE_UP_BEGIN = 20, SIDE_UP_END = 39 }
public enum BattleSidePos
{
    SIDE_NONE = -1, SIDE_DOWN, SIDE_UP, SIDE_DOWN_BEGIN = 0, SIDE_DOWN_MID = 4, SIDE_DOWN_END = 19, SIDE_UP_BEGIN = 20,
    SIDE_UP_MID = 24, SIDE_UP_END = 39,
}

// Where everybody stands.
public partial class BattleLogic
{
    private const int EntryDistance = 10, LastDownEntry = 13, RowLength = 5, FirstEnd = 3, HighestWild = 28;
    private const int DownFacing = (int)DirEnum.LEFT_UP, UpFacing = (int)DirEnum.RIGHT_DOWN;

    /// <summary>Tiles between the main role's place on the map and each fighter.</summary>
    public static readonly Dictionary<long, Vector2> m_BattleInitPosOffset = Offsets(
        [(0, 8), (2, 8), (-2, 8), (4, 8), (-4, 8)], [(-1, 4), (2, 4), (-4, 4), (5, 4), (-7, 4)],
        [(-1, 2), (-4, 2), (3, 2), (-7, 2), (5, 2)], [(-1, 2), (-4, 2), (2, 2), (-7, 2), (5, 2)],
        [(-2, -6), (0, -6), (-4, -6), (2, -6), (-6, -6)], [(-1, -2), (2, -2), (-4, -2), (5, -2), (-7, -2)],
        [(-1, 0), (-4, 0), (2, 0), (-7, 0), (5, 0)], [(-1, 0), (-4, 0), (2, 0), (-7, 0), (5, 0)]);

    /// <summary>First and last place of each row.</summary>
    public static readonly OrderedDictionary<int, int> battleOneRowList = new() { [0] = 4, [5] = 9, [20] = 24, [25] = 29 };

    /// <summary>In which order a side's fighters become the target when none was chosen.</summary>
    public readonly List<int> downSideORder = Order(0), upSideOrder = Order(20);

    /// <summary>The tile of a place, or where its fighter walks in.</summary>
    public Vector3 CacleBattleRolePosition(long position, bool isInit)
    {
        // With the middle at (50, 50), place 1 has the offset (2, 8) and stands at (52, 58); on
        // entry it starts ten tiles further along Y, at (52, 68). Place 20 stands at (48, 44) and
        // starts at (48, 34). A place without an offset lands on the middle itself.
        var offset = m_BattleInitPosOffset.GetValueOrDefault(position);
        var entry = !isInit ? 0 : position <= LastDownEntry ? EntryDistance : -EntryDistance;
        var middle = Middle;
        return new(offset.X + middle.X, offset.Y + middle.Y + entry, 0);
    }

    public DirEnum GetDirWithPos(Vector3 from, Vector3 to, bool onlyFight)
    {
        // The casts drop fractions, so only whole tiles decide the direction. For a fight the
        // result is cut down to the two facings of the sides, by a range test that depends on the
        // order of DirEnum's values.
        var dir = Directions.Of((int)to.X - (int)from.X, (int)to.Y - (int)from.Y, DirEnum.MAX);
        return !onlyFight ? dir : (DirEnum)(dir is >= DirEnum.LEFT_DOWN and <= DirEnum.UP ? DownFacing : UpFacing);
    }

    public int GetRawDirByPos(long position) => position < BattleNum.SIDE_MAX ? DownFacing : UpFacing;

    /// <summary>Next to the target, on the attacker's side.</summary>
    public Vector3 GetBattleMoveToPos(long attacker, long defender)
    {
        if (Fighter(attacker) is not { } from)
            return CacleBattleRolePosition(attacker, false);
        // Without a defender the attacker becomes its own target. A battleTargetPos of zero means
        // that none is set, and the current position counts.
        var target = Fighter(defender) ?? from;
        var to = target.battleTargetPos != Vector3.Zero ? target.battleTargetPos : target.battleNowPos;
        var y = from.battleNowPos.Y;
        // Takes the target's X and a Y one tile off on the attacker's side: coming from 58 to a
        // target at 44 gives 45. If both have the same Y, Sign gives 0 and the result is the
        // target's own tile.
        if (Math.Abs(y - to.Y) != 1)
            y = to.Y + Math.Sign(y - to.Y);
        return new(to.X, y, to.Z);
    }

    /// <summary>Behind a fighter, as it faces now.</summary>
    public Vector3 GetBackPos(long position, int distance)
    {
        if (Fighter(position) is not { } role)
            return CacleBattleRolePosition(position, false);
        // The switch binds to dir alone, and its result is added to the position. Only directions
        // 3 and 7 use the distance; the other listed ones shift by a single tile on an axis, and
        // an unlisted number leaves the position unchanged.
        return role.battleNowPos + role.roleAttr.dir switch
        {
            0 => new(1, -1, 0),
            1 => new(1, 0, 0),
            2 => new(1, 1, 0),
            3 => new(0, distance, 0),
            4 => new(-1, 1, 0),
            5 => new(-1, 0, 0),
            6 => new(-1, -1, 0),
            7 => new(0, -distance, 0),
            _ => Vector3.Zero,
        };
    }

    /// <summary>Whether somebody stands so high up, or so far at the end of a row, that a near
    /// camera would put him under the windows of the battle.</summary>
    public bool IsWide => BattleScene.Instance.m_roleInfos.Keys.Any(place => place switch
    {
        >= 20 and < 25 or HighestWild => true,
        > 25 and < 30 => false,
        _ => place % RowLength >= FirstEnd,
    });

    /// <summary>
    /// Negative numbers and those from 20 up count as the up side; FilpSide gives the opposite for
    /// the same input.
    /// </summary>
    public BattleSide ThisSide(long position) => position is < 0 or >= BattleNum.SIDE_MAX ? BattleSide.SIDE_UP : BattleSide.SIDE_DOWN;
    public BattleSide FilpSide(long position) => position is >= 0 and < BattleNum.SIDE_MAX ? BattleSide.SIDE_UP : BattleSide.SIDE_DOWN;
    /// <summary>
    /// Both ends are inclusive: side 0 gives 0 to 19, side 1 gives 20 to 39.
    /// </summary>
    public (int First, int Last) GetSideBattleRange(BattleSide side) =>
        ((int)side * BattleNum.SIDE_MAX, (int)side * BattleNum.SIDE_MAX + BattleNum.SIDE_MAX - 1);

    /// <summary>
    /// Place 7 gives 5 to 9. Places outside the four listed rows give an empty list, not null.
    /// </summary>
    public List<int> GetOneRowSideBattleNoList(long position)
    {
        foreach (var (first, last) in battleOneRowList)
        {
            if (position >= first && position <= last)
                return [.. Enumerable.Range(first, last - first + 1)];
        }

        return [];
    }

    public void SetNowPos(BattleScene scene) => scene.m_OffsetPos = new(Middle, 0);

    /// <summary>
    /// Falls back to (0, 0) while there is no living main figure, so tiles are then plain offsets.
    /// </summary>
    private static Vector2 Middle =>
        Singleton<MainLogic>.Instance.m_MainRoleScript is { } figure && figure.Alive() ? figure.m_curPos : default;

    private static Role? Fighter(long position) => BattleScene.Instance.m_roleInfos.GetValueOrDefault(position);

    /// <summary>
    /// The position in the flattened list becomes the place number, so moving or dropping an entry
    /// shifts all the places after it.
    /// </summary>
    private static Dictionary<long, Vector2> Offsets(params (float X, float Y)[][] rows) =>
        rows.SelectMany(row => row).Select((at, place) => (at, place)).ToDictionary(p => (long)p.place, p => new Vector2(p.at.X, p.at.Y));

    /// <summary>
    /// Goes from the last row to the first, and within each row by 4, 2, 0, 1, 3. Order(0) thus
    /// begins with 19, 17, 15, 16, 18, 14 and ends with 3.
    /// </summary>
    private static List<int> Order(int first) =>
        [.. new[] { 15, 10, 5, 0 }.SelectMany(row => new[] { 4, 2, 0, 1, 3 }.Select(place => first + row + place))];
}
