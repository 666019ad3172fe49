/*
 * Checks the A* search on 300 random grids against a slower second answer: costs relaxed outward
 * from cell (0, 0) until none of them falls. The search must find a way exactly where that cost is
 * finite, take only steps that MayStep allows, and come to the same length. MayStep and Length
 * serve both the costs and the judging of the way, so both sides follow one rule of movement.
 */
using AStar;

namespace Tests;

public sealed class PathTests
{
    private const int Side = 12;

    private sealed class Cell(int x, int y, bool isOpen) : IPathNode<object>
    {
        public readonly int X = x, Y = y;
        public readonly bool Open = isOpen;
        public bool IsWalkable(object? context) => Open;
    }

    /// <summary>Ways may pass one closed corner, never between two; none is longer than it must be.</summary>
    [Fact]
    public void WaysAreOpenAndTheShortest()
    {
        // The fixed seed repeats the same rounds, so the round number in a failure leads back to
        // its grid.
        var dice = new Random(7);
        for (var round = 0; round < 300; round++)
        {
            var grid = new Cell[Side, Side];
            // The start is open whatever the dice say; each other cell is closed with a chance of
            // 35 in 100.
            for (var at = 0; at < Side * Side; at++)
                grid[at / Side, at % Side] = new(at / Side, at % Side, at == 0 || dice.Next(100) >= 35);
            // The goal may be a closed cell, whose cost stays infinite, or the start itself, whose
            // cost is 0.
            var (x, y) = (dice.Next(Side), dice.Next(Side));

            var way = new SpatialAStar<Cell, object>(grid).Search(new(0, 0), new(x, y), null, allCanMove: false)?.ToList();

            var shortest = Costs(grid)[x, y];
            Assert.True(way != null == double.IsFinite(shortest), $"round {round}: {(way == null ? "no way found" : "a way through walls")}");
            if (way == null)
                continue;
            Assert.All(way.Zip(way.Skip(1)), step => Assert.True(MayStep(grid, step.First, step.Second), $"round {round}"));
            Assert.Equal(shortest, way.Zip(way.Skip(1)).Sum(step => Length(step.First, step.Second)), 6);
        }
    }

    /// <summary>What each cell is away from the first, found by widening it until nothing changes.</summary>
    private static double[,] Costs(Cell[,] grid)
    {
        var costs = new double[Side, Side];
        foreach (var cell in grid)
            costs[cell.X, cell.Y] = cell is { X: 0, Y: 0 } ? 0 : double.PositiveInfinity;
        for (var isNew = true; isNew;)
        {
            isNew = false;
            foreach (var from in grid)
            {
                foreach (var to in grid.Cast<Cell>().Where(to => MayStep(grid, from, to)))
                {
                    // The margin keeps rounding from passing as a gain, which could keep the outer
                    // loop going.
                    if (costs[from.X, from.Y] + Length(from, to) >= costs[to.X, to.Y] - 1e-9)
                        continue;
                    costs[to.X, to.Y] = costs[from.X, from.Y] + Length(from, to);
                    isNew = true;
                }
            }
        }

        return costs;
    }

    /// <summary>
    /// A slanting step from (2, 2) to (3, 3) needs (2, 3) or (3, 2) open.
    /// </summary>
    private static bool MayStep(Cell[,] grid, Cell from, Cell to) =>
        to.Open && from != to && Math.Abs(from.X - to.X) <= 1 && Math.Abs(from.Y - to.Y) <= 1
        && (from.X == to.X || from.Y == to.Y || grid[from.X, to.Y].Open || grid[to.X, from.Y].Open);

    private static double Length(Cell from, Cell to) => from.X == to.X || from.Y == to.Y ? 1 : Math.Sqrt(2);
}
