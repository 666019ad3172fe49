/*
 * Drives a button through a simulated mouse and reads from the drawn quads whether it is shown as
 * hovered. Over rolls the mouse to a point, lets frames pass and returns Drawn, a pair of the
 * button's width and the number of quads from it onwards. At rest that is (100, 1), hovered (104,
 * 2). The tests share nothing, since xUnit builds a new instance, and with it a new sheet, for
 * each case and disposes it afterwards.
 */
namespace Tests;

/// <summary>What takes a click is drawn larger and lighter while the mouse is over it.</summary>
public sealed class EngineHoverTests : IDisposable
{
    private const int Side = 100;

    private readonly Sheet _sheet = new();
    private readonly Button _button;

    public EngineHoverTests() => _button = _sheet.Add<Image>("button", 0, 0, Side, Side).Node.Add<Button>();

    public void Dispose() => _sheet.Dispose();

    /// <summary>Where it is hit stays the same, and so does all that counts with its size.</summary>
    [Fact]
    public void OnlyTheDrawingChanges()
    {
        // The mouse starts in the corner of the window, away from the button, so the next change
        // is caused by moving onto it.
        Assert.Equal((Side, 1), Over(default));
        Assert.Equal((Side + 4, 2), Over(Sheet.Middle));
        Assert.Equal((new Rect(-50, -50, Side, Side), Vector3.One), (_button.Node.Box!.Rect, _button.Node.LocalScale));
        // One unit outside the box, 51 from its middle, still lies within the enlarged drawing,
        // which reaches to 52. Ending here proves that the hit area did not grow.
        Assert.Equal((Side, 1), Over(Sheet.Middle + new Vector2(Side / 2 + 1, 0)));
        Assert.Equal((Side, 1), Over(default));
    }

    [Theory]
    [InlineData("disabled")]
    [InlineData("covered")]
    [InlineData("moved away")]
    [InlineData("left")]
    [InlineData("pressed")]
    [InlineData("hidden")]
    public void ItEndsOnceAClickWouldDoNothing(string why)
    {
        Over(Sheet.Middle);
        switch (why)
        {
            case "disabled": _button.Interactable = false; break;
            // The cover has a transparent colour and still takes the mouse. It is 500 wide, so
            // Drawn would pass over a quad of it.
            case "covered": _sheet.Add<Image>("window", 0, 0, 500, 500).Color = default; break;
            case "moved away": _button.Node.Box!.Position = new(0, 300); break;
            case "left": _sheet.Window.Hand.Leave(); break;
            case "pressed": _sheet.Window.Press(Sheet.Middle); break;
            case "hidden": _button.Node.Active = false; break;
        }

        _sheet.Frames(5);
        // A hidden button leaves no quad for Drawn to find, so it is shown again before measuring.
        // The mouse has not moved since, and the hover must not come back.
        _button.Node.Active = true;
        _sheet.Frames();
        Assert.Equal((Side, 1), Drawn);
    }

    /// <summary>What comes to lie under a mouse that rests wasn't chosen. A finger has never been over anything.</summary>
    [Fact]
    public void ItBeginsWhereTheMouseMovesTo()
    {
        _sheet.Window.Click(_button.Node);
        _sheet.Frames(9);
        Assert.Equal((Side, 1), Drawn);
        Assert.Equal((Side + 4, 2), Over(Sheet.Middle + Vector2.One));
        // Leaving and returning under a mouse that rests ends the hover without starting a new
        // one.
        _button.Node.Box!.Position = new(0, 300);
        _sheet.Frames(9);
        _button.Node.Box.Position = default;
        _sheet.Frames(9);
        Assert.Equal((Side, 1), Drawn);
    }

    /// <summary>At the edge of its list, too.</summary>
    [Fact]
    public void WordsStayAndNothingIsCutOff()
    {
        // The clip is exactly as large as the button, so without room of its own the enlarged
        // drawing would lose 2 at each side.
        var list = _sheet.Add<ClipArea>("list", 0, 0, Side, Side).Node;
        _button.Node.SetParent(list);
        var words = _sheet.Text("拾取", 20, Side, Side);
        words.Node.SetParent(_button.Node);
        words.HitTarget = false;
        Over(default);
        var before = _sheet.Window.Drawn.Skip(1).ToList();
        Over(Sheet.Middle);
        var (ground, clip) = (_sheet.Window.Drawn[0], _sheet.Window.Drawn[0].Clip!.Value);
        Assert.True(clip.X <= ground.A.At.X && clip.X + clip.Width >= ground.C.At.X);
        // Hovered, two quads come before the words instead of one. What follows must equal the
        // earlier quads, so the words neither grow nor change colour.
        Assert.Equal(before, _sheet.Window.Drawn.Skip(2));
    }

    /// <summary>A mouse that rests costs nothing.</summary>
    [Fact]
    public void NothingIsAllocatedForIt()
    {
        Over(Sheet.Middle);
        // The hover settles and one-time allocations happen before the count is taken.
        _sheet.Frames(99);
        var before = GC.GetAllocatedBytesForCurrentThread();
        _sheet.Frames(99);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    private (int Width, int Quads) Drawn
    {
        get
        {
            var drawn = _sheet.Window.Drawn;
            // Skips quads 200 wide or more, such as a cover. With no narrower quad the index is -1
            // and the next line throws.
            var own = drawn.FindIndex(quad => quad.C.At.X - quad.A.At.X < 200);
            return ((int)MathF.Round(drawn[own].C.At.X - drawn[own].A.At.X), drawn.Count - own);
        }
    }

    private (int Width, int Quads) Over(Vector2 at)
    {
        _sheet.Window.Hand.Roll(at, 0);
        _sheet.Frames(5);
        return Drawn;
    }
}
