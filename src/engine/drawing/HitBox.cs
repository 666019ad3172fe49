namespace Engine;

public sealed class HitBox : Component
{
    public Vector2 Size, Offset;
    public bool Moves;                                                     // takes part in contacts
    public readonly Signal<HitBox> Touched = new(), Parted = new();
}

public static class HitBoxes
{
    /// <summary>Front to back.</summary>
    public static List<HitBox> At(Vector2 world) => [];

    /// <summary>The front-most one on a layer that the camera sees.</summary>
    public static HitBox? Under(Camera camera, Vector2 screen) => null;

    internal static void Contacts() { }
}
