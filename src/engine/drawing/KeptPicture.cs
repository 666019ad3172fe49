using System.Runtime.InteropServices;

namespace Engine;

// Where all that is shown changes, the window keeps its last picture until the next one is complete.
internal sealed partial class Runtime
{
    private const double LongestKept = 1;                                  // seconds: a picture may never come

    private double? _keptUntil;
    private long _unfinished = -1;                                         // the last frame that isn't shown in any case

    /// <summary>The frame that is being drawn isn't shown.</summary>
    public bool IsPictureKept => _keptUntil != null;

    public void KeepPicture(bool throughFrame = false)
    {
        _keptUntil ??= Now + LongestKept;
        if (throughFrame)
            _unfinished = FrameNumber;
    }

    /// <summary>Once everything is collected that this frame would show.</summary>
    public void Uncover()
    {
        if (_keptUntil is { } end && (Now >= end || _unfinished != FrameNumber && IsComplete()))
            _keptUntil = null;
    }

    /// <summary>Something fills the window, and nothing that would be seen is still coming.</summary>
    private bool IsComplete()
    {
        var isFilled = false;
        foreach (var camera in Cameras)
        {
            if (camera.Target != null)
                continue;
            foreach (ref readonly var quad in CollectionsMarshal.AsSpan(camera.Painter.Quads))
            {
                if (quad.Texture is { IsComing: true } && camera.Painter.Shows(quad.A.At, quad.B.At, quad.C.At, quad.D.At))
                    return false;
                isFilled |= quad is { A: { At: { X: < 1, Y: < 1 }, Color.A: 1 }, C.At: var end }
                    && end.X > Window.X - 1 && end.Y > Window.Y - 1;
            }

            if (camera.Still is { IsComplete: false })
                return false;
            isFilled |= camera is { Margin: > 0, Painter.Quads.Count: > 0 };   // ground, in however many pieces
        }

        return isFilled;
    }
}
