using System.Numerics;

namespace Art;

/// <summary>Planks over water: a deck with a front and posts, and its shadow below. All of it lies within half a cell of the edge,
/// so that every cell can be drawn by its own corners.</summary>
internal readonly struct Pier(bool[] corners)
{
    private const float Front = 9, Across = 64, Down = 46, Thick = 3.4f, High = 8, Deep = 14;

    private static readonly Vector3 _post = Mat.Hex("#9a6a40"), _rope = Mat.Hex("#f0deb4"), _foam = Mat.Hex("#d4f4ff");

    /// <summary>What is seen at a place of the cell, 0 to 1 on both sides, of the deck and what would be there without it. Towards the
    /// land, where less is <paramref name="wet"/>, the front runs out.</summary>
    public Vector3 Color(Vector2 at, Vector3 planks, Vector3 under, float wet)
    {
        float front = Front * Math.Clamp(wet * 1.6f, 0, 1);
        Vector2 from = at - new Vector2(0.5f);
        float x = (from.X + from.Y) * Across / 2, y = (from.Y - from.X) * Down / 2;
        if (Post(x, y, IsDeck(Moved(new(0.5f), 0, 4)) ? 1 : Deep) is { } post)
            return post;
        if (IsDeck(at))
            return planks * (IsDeck(Moved(at, 0, 1.6f)) ? 1 : 1.12f);
        for (float up = 0.5f; up < front; up++)
            if (IsDeck(Moved(at, 0, -up)))
                return planks * (up is > 4 and < 5.2f ? 0.36f : 0.66f - 0.02f * up);
        int dark = 0;
        for (int i = 1; i <= 4; i++)
            dark += IsDeck(Moved(at, -1.5f * i, -front - 1.8f * i)) ? 1 : 0;
        return under * (1 - 0.13f * dark * front / Front);
    }

    private bool IsDeck(Vector2 at) => corners[(at.X < 0.5f ? 0 : 1) + (at.Y < 0.5f ? 0 : 2)];

    /// <summary>By so many pixels to the right and down.</summary>
    private static Vector2 Moved(Vector2 at, float right, float down) =>
        at + new Vector2(right / Across - down / Down, right / Across + down / Down);

    /// <summary>Stands in the middle of the cell, through which the edge runs.</summary>
    private static Vector3? Post(float x, float y, float foot)
    {
        float side = x / Thick;
        if (MathF.Abs(side) >= 1)
            return null;
        float round = MathF.Sqrt(1 - side * side) * Thick * 0.6f;
        if (MathF.Abs(y + High) < round)
            return _post * 1.3f;
        if (y < -High || y > foot + round)
            return foot > 1 && y > foot && y < foot + round + 1.4f ? _foam : null;
        return (y is > -4.5f and < -1.5f ? _rope : _post) * (0.86f - 0.34f * side) * (y > Front ? 0.8f : 1);
    }
}
