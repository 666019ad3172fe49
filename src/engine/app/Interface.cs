namespace Engine;

/// <summary>What a frame asks of canvases, pointer and keys.</summary>
internal static class Interface
{
    /// <summary>Those that are shown and draw their own state.</summary>
    public static readonly List<IArranged> Controls = [];

    /// <summary>A program starts or ends: nothing of the one before is left.</summary>
    public static void Clear()
    {
        Controls.Clear();
        Pointer.Clear();
        Hover.Clear();
        Keys.Clear();
        TextField.Clear();
        Layout.Clear();
        Surface.Clear();
        ScrollView.Clear();
        GlyphPages.Clear();
    }

    /// <summary>Touches, keys and text as they stay for the whole frame.</summary>
    public static void Read(InputState input)
    {
        Pointer.Read(input);
        Keys.Read(input.Held, input.Struck);
    }

    /// <summary>Looks up what lies under the touches, then raises pointer events, keys and text.</summary>
    public static void Events(InputState input)
    {
        Surface.Fit();
        Pointer.Dispatch(input.Wheel);
        TextField.Type(input);
    }

    /// <summary>Arranges what is pending and tells who listens to scroll views; true if something changed.</summary>
    public static bool Settle()
    {
        for (var i = 0; i < Controls.Count; i++)
            Controls[i].Arrange();
        var changed = Surface.Fit() | Layout.Settle(Surface.All);
        return ScrollView.ReportAll() | changed;
    }

    /// <summary>Adds the quads of a canvas as a camera sees it.</summary>
    public static void Draw(Canvas canvas, Camera camera, List<Quad> quads) => Surface.Paint(canvas, camera);
}
