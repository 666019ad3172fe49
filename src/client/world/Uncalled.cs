namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public static partial class Mouse
{
    public static Vector3 IsRightButtonUp(Camera camera) => Pick(camera, TouchPhase.Ended, noUICheck: false);
}
