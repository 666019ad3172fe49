namespace Engine;

public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    /// <summary>The lower edges belong to it, the upper ones don't.</summary>
    public bool Contains(Vector2 p) => p.X >= X && p.Y >= Y && p.X < X + Width && p.Y < Y + Height;
}
