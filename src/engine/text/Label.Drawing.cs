/*
 * Draws the label's laid out text as textured quads and finds the piece under a point. Paint keeps
 * the finished quads in _drawn and only shifts them while the Look stays equal; otherwise Recolor
 * brings the signs up to date and Draw builds the quads anew, glyph by glyph and picture by
 * picture. Drawing and hit testing share Top and Left, so both see the text in the same place. Y
 * points up in the box, while line.Top and the pen's depth count downwards.
 */
using System.Runtime.InteropServices;

namespace Engine;

public sealed partial class Label
{
    /// <summary>
    /// What the kept quads were made from, without the position, so that a label that merely moves
    /// still compares equal. Text and painted corners are not in it: whoever changes them has to
    /// empty _drawn too.
    /// </summary>
    private readonly record struct Look(Matrix3x2 ToPixels, float Factor, float Opacity, Color Color, Rect Box, Align Across, Align Down,
        Rect? Clip, Material? Material, int Pages);

    private readonly List<Quad> _drawn = [];                              // kept as long as nothing that they depend on changes
    private readonly HashSet<int> _pages = [];
    private Look _look;
    private Vector2 _at;
    private Sign?[]? _signs;
    private Color _signColor;

    /// <summary>The sign as it is drawn. Its corners may be painted over; <see cref="Repaint"/> shows the change.</summary>
    public Sign this[int index]
    {
        get
        {
            var pieces = Lay().Text.Pieces;
            _signs ??= new Sign?[pieces.Length];
            if (_signs[index] is { } known)
                return known;
            ref var piece = ref pieces[index];
            var sign = new Sign { Visible = !piece.Blank && !piece.Breaks, Page = piece.Picture == null ? 0 : 1 };
            Array.Fill(sign.Corners, Ink(piece));
            _signColor = Color;
            return _signs[index] = sign;
        }
    }

    public int LinkAt(Vector2 screen)
    {
        var layout = Lay();
        if (layout.Text.Links.Length == 0 || Surface.ToLocal(Node, screen) is not { } point)
            return -1;
        var piece = PieceAt(layout, point, inside: true);
        return piece < 0 ? -1 : layout.Text.Pieces[piece].Link;
    }

    /// <summary>Index of the piece under a point of the box; with <paramref name="inside"/>
    /// -1 beside the text, else the nearest gap between two.</summary>
    internal int PieceAt(TextLayout layout, Vector2 point, bool inside)
    {
        var top = Top(layout);
        // With top at 100, a line with Top 20 and Height 20 takes the points above 60 up to 80.
        // Without inside the upper limit falls away, so a point above the text finds the first
        // line, and one below it finds none and gets the last.
        var line = layout.Lines.FindIndex(l => point.Y > top - l.Top - l.Height && (!inside || point.Y <= top - l.Top));
        if (line < 0 && inside)
            return -1;
        var found = layout.Lines[line < 0 ? ^1 : line];
        var x = point.X - Left(found);
        for (var i = found.First; i < found.End; i++)
        {
            // For a gap the middle of a piece decides: with X 10 and Advance 8, 13 gives this
            // piece and 15 goes on to the next. A break ends the search, so the gap stays in front
            // of it.
            if (inside ? x >= layout.X[i] && x < layout.X[i] + layout.Advance[i]
                : x < layout.X[i] + layout.Advance[i] / 2 || layout.Text.Pieces[i].Breaks)
                return i;
        }
        return inside ? -1 : found.End;
    }

    internal float Top(TextLayout layout)
    {
        var box = Node.Box!.Rect;
        // A box 100 high with 40 of text in the middle leaves 60, so the text begins 30 below the
        // upper edge. Text too tall makes the room negative and sticks out evenly at both ends
        // when in the middle.
        return box.Y + box.Height - Offset(Down, box.Height - layout.Size.Height);
    }

    internal float Left(in TextLine line)
    {
        var box = Node.Box!.Rect;
        return box.X + Offset(Across, box.Width - line.Width);
    }

    private static float Offset(Align align, float room) => align switch { Align.Start => 0, Align.Middle => room / 2, _ => room };

    private Color Ink(in Piece piece) => Ink(piece, Color);

    /// <summary>
    /// Pictures keep their own colours and take only the label's opacity; a piece's own colour
    /// multiplies its opacity with the label's, 0.5 and 0.5 giving 0.25. The label's colour is a
    /// parameter so that Recolor can ask for the ink of an earlier one.
    /// </summary>
    private Color Ink(in Piece piece, Color label) =>
        piece.Picture != null ? new(1, 1, 1, label.A) : piece.Color is { } color
            ? (FitsMarks ? color.Beside(label) : color) with { A = color.A * label.A } : label;

    internal override void Paint(Painter to)
    {
        if (_text == "")
            return;
        var layout = Lay();
        if (to.Upright)                                                    // signs that stand on pixels can only move by whole ones
            to.ToPixels.Translation = new(Painter.Whole(to.ToPixels.M31), Painter.Whole(to.ToPixels.M32));
        var at = to.ToPixels.Translation;
        var look = new Look(to.ToPixels with { Translation = default }, to.Factor, to.Opacity, Color, Node.Box!.Rect, Across, Down, to.Clip,
            Material, GlyphPages.Version);
        if (_drawn.Count > 0 && look == _look)
            Move(at - _at);
        else
        {
            _look = look;
            Recolor(layout);
            _drawn.Clear();
            _pages.Clear();
            Draw(layout, to);
            // Draw may itself push old glyphs out and raise the version; with the earlier number
            // the next Paint would build everything again for nothing.
            _look = look with { Pages = GlyphPages.Version };
        }
        _at = at;
        // Kept quads don't pass through GlyphPages.Get, so their pages are marked here, or they
        // could be given away while still in use.
        foreach (var page in _pages)
            GlyphPages.Touch(page);
        to.Quads.AddRange(_drawn);
    }

    private void Move(Vector2 by)
    {
        if (by == default)
            return;
        foreach (ref var quad in CollectionsMarshal.AsSpan(_drawn))
            quad = quad with { A = Moved(quad.A), B = Moved(quad.B), C = Moved(quad.C), D = Moved(quad.D) };

        Vertex Moved(in Vertex corner) => corner with { At = corner.At + by };
    }

    /// <summary>Signs that nobody painted over follow the label's colour.</summary>
    private void Recolor(TextLayout layout)
    {
        if (_signs == null || _signColor == Color)
            return;
        for (var i = 0; i < _signs.Length; i++)
        {
            // No flag tells whether a sign was painted over: it counts as untouched if all four
            // corners still have the old ink. One differing corner keeps all four as they are.
            var old = Ink(layout.Text.Pieces[i], _signColor);
            if (_signs[i] is { } sign && Array.TrueForAll(sign.Corners, c => c == old))
                Array.Fill(sign.Corners, Ink(layout.Text.Pieces[i]));
        }
        _signColor = Color;
    }

    private void Draw(TextLayout layout, Painter to)
    {
        // All outlines come before the first filling, so that none covers a neighbouring sign.
        foreach (var line in layout.Lines)
            for (var i = line.First; i < line.End; i++)
                if (layout.Text.Pieces[i] is { OutlineWidth: > 0, Rune: > ' ' } piece)
                    DrawGlyph(layout, line, i, to, piece.OutlineWidth);
        foreach (var line in layout.Lines)
            for (var i = line.First; i < line.End; i++)
                if (layout.Text.Pieces[i].Picture != null)
                    DrawPicture(layout, line, i, to);
                else if (layout.Text.Pieces[i].Rune > ' ')
                    DrawGlyph(layout, line, i, to, 0);
    }

    private Vector2 Pen(TextLayout layout, in TextLine line, int index, float below) =>
        new(Left(line) + layout.X[index], Top(layout) - line.Top - below);

    private void DrawGlyph(TextLayout layout, in TextLine line, int index, Painter to, float outline)
    {
        ref var piece = ref layout.Text.Pieces[index];
        var glyph = FontChain.Get(piece.Rune, layout.Bold);
        if (glyph.Face == null)
            return;

        const float ascent = 0.88f;                                        // of the em box, which stands in the middle of its line
        // Taken from the line's size and not the piece's, so that signs of different sizes share a
        // baseline. Height 30 and size 20 give 5 + 17.6 = 22.6 below the line's top.
        var baseline = (line.Height - line.Size) / 2 + line.Size * ascent;
        var pen = Vector2.Transform(Pen(layout, line, index, baseline), to.ToPixels);
        var phase = 0;
        if (to.Upright)
        {
            // wide signs stand on whole pixels, narrow ones keep their spacing
            var quarters = glyph.Advance < 0.9f ? GlyphPages.Phases : 1;
            // A narrow sign at 10.25 keeps that place: phase 1, drawn into the glyph itself, and a
            // pen at 10. A wide one always gets phase 0.
            var x = Painter.Whole(pen.X * quarters) / quarters;
            phase = (int)((x - MathF.Floor(x)) * GlyphPages.Phases);
            pen = new(MathF.Floor(x), Painter.Whole(pen.Y));
        }

        // The rim reaches outwards from the contour, hence half the outline's width. Thick signs
        // grow by the same amount in both passes, so their outline still shows around them.
        var spot = GlyphPages.Get(glyph.Face, glyph.Id, piece.Size * to.Factor,
            (outline / 2 + (glyph.Thick ? piece.Size * 0.02f : 0)) * to.Factor, phase);
        if (spot.Page < 0)
            return;
        _pages.Add(spot.Page);
        // The glyph is measured in pixels already. Upright it is used as it is; otherwise it goes
        // back to the label's units, 40 pixels at factor 2 being 20, and the matrix turns and
        // scales it.
        var scale = to.Upright ? 1 : 1 / to.Factor;
        var (low, size) = (spot.Offset * scale, new Vector2(spot.Area.Width, spot.Area.Height) * scale);
        var (right, up) = to.Upright ? (Vector2.UnitX, Vector2.UnitY)
            : (Vector2.TransformNormal(Vector2.UnitX, to.ToPixels), Vector2.TransformNormal(Vector2.UnitY, to.ToPixels));
        var corner = pen + right * low.X + up * low.Y;
        // An outline fades with its sign but ignores painted corners, which belong to the filling.
        var color = outline > 0 ? piece.Outline with { A = piece.Outline.A * Ink(piece).A } : Ink(piece);
        Add(corner, right * size.X, up * size.Y, GlyphPages.Texture(spot.Page), spot.Area, color, outline > 0 ? null : _signs?[index], to);
    }

    private void DrawPicture(TextLayout layout, in TextLine line, int index, Painter to)
    {
        ref var piece = ref layout.Text.Pieces[index];
        var size = TextLayout.PictureSize(piece);
        // Leads to the picture's lower edge: 20 high in a line of 30, it lies 25 below the line's
        // top, with 5 free on either side.
        var corner = Vector2.Transform(Pen(layout, line, index, (line.Height + size.Y) / 2), to.ToPixels);
        Add(corner, Vector2.TransformNormal(new(size.X, 0), to.ToPixels), Vector2.TransformNormal(new(0, size.Y), to.ToPixels),
            piece.Picture!.Texture, piece.Picture.Area, Ink(piece), _signs?[index], to);
    }

    /// <summary>
    /// Corners run from the lower left to the upper left, upper right and lower right, the order of
    /// Sign.Corners. A sign's corners replace the given colour, and the painter's fading applies to
    /// both.
    /// </summary>
    private void Add(Vector2 corner, Vector2 right, Vector2 up, Texture texture, Rect area, Color color, Sign? sign, Painter to)
    {
        var (u, v) = (area.X / texture.Width, area.Y / texture.Height);
        var (u2, v2) = ((area.X + area.Width) / texture.Width, (area.Y + area.Height) / texture.Height);
        Color Tint(int i) => to.Fade(sign?.Corners[i] ?? color);
        _drawn.Add(new(new(corner, new(u, v), Tint(0)), new(corner + up, new(u, v2), Tint(1)),
            new(corner + up + right, new(u2, v2), Tint(2)), new(corner + right, new(u2, v), Tint(3)), texture, Material, to.Clip));
    }
}
