namespace Engine;

/// <summary>What a frame asks of canvases, pointer and keys.</summary>
internal static class Interface
{
    /// <summary>A program starts or ends: nothing of the one before is left.</summary>
    public static void Clear() { }

    /// <summary>Stage 2: touches, keys and text as they stay for the whole frame.</summary>
    public static void Read(InputState input) { }

    /// <summary>Stage 5: looks up what lies under the touches, then raises pointer events, keys and text.</summary>
    public static void Events(InputState input) { }

    /// <summary>Stage 12: arranges what is pending and raises Moved of scroll views; true if something changed.</summary>
    public static bool Settle() => false;

    /// <summary>Stage 13: adds the quads of a canvas as a camera sees it.</summary>
    public static void Draw(Canvas canvas, Camera camera, List<Quad> quads) { }
}
