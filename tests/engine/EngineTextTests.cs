/*
 * Checks how labels read marks, break lines, measure, colour and place their signs. A Sheet gives
 * each test a window, and its Text makes a label of a given size and width around Sheet.Middle.
 * Its Frames brings the label to the screen, after which Window.Drawn holds the quads. Most tests
 * compare what the label tells about itself (SignCount, Laid, LinkAt, the corners of its signs)
 * with numbers worked out by hand. Reader and typeface are shared by the whole process, so tests
 * that change them put them back.
 */
namespace Tests;

public sealed class EngineTextTests
{
    /// <summary>
    /// The first corner stands for the whole sign.
    /// </summary>
    private static string Hex(Label label, int sign) => label[sign].Corners[0].ToHex();

    /// <summary>
    /// The number counts the signs left when valid marks are taken out. In "#[orange]a#[5]" the
    /// first mark is valid and vanishes, while #[5] stays as four signs, which makes 5 with the a.
    /// In the row after it #r goes, but the backslash and the n remain two signs.
    /// </summary>
    [Theory]
    [InlineData("<color=#ff0000>ab</color>c", 3)]
    [InlineData("<color=#fff000>N/A", 3)]                                  // without its end it holds to the end
    [InlineData("a<b>c", 5)]
    [InlineData("a</color>", 9)]
    [InlineData("<color=nocolour>a", 17)]
    [InlineData("<size=-3>a", 10)]
    [InlineData("<size=99999999999999999999999999999999999999999999>a", 52)]
    [InlineData("<<<>>> < #", 10)]
    [InlineData("#[orange]a#[5]", 5)]
    [InlineData("a#rb\\nc", 5)]
    [InlineData("<sprite=12>", 11)]                                        // the label has no sheet
    [InlineData("\ud83d\ude00", 1)]
    [InlineData("", 0)]
    public void WhatIsNoMarkIsShownAsItStands(string text, int signs)
    {
        using var sheet = new Sheet();
        // The great width keeps line breaks out of this test.
        Assert.Equal(signs, sheet.Text(text, 20, 9999).SignCount);
        // Draws the label as well, so that odd text which can be counted but not drawn is found.
        sheet.Frames();
    }

    [Fact]
    public void ColoursNestAndShortHexHasLeadingZeros()
    {
        using var sheet = new Sheet();
        // Short hex is filled with zeros from the left, so c0ff is 00C0FF. With eight digits the
        // last two are the opacity, which makes the comma invisible. Closing red returns to the
        // colour around it and not to the label's own.
        var label = sheet.Text("a<color=#c0ff>b<color=red>c</color>d</color>e#[lime]f<color=#FF000000>,</color>", 20, 999);
        label.Color = Color.Rgb(0x123456);
        Assert.Equal(["#123456", "#00C0FF", "#FF0000", "#00C0FF", "#123456", "#00FF00"], Enumerable.Range(0, 6).Select(i => Hex(label, i)));
        Assert.Equal(0, label[6].Corners[0].A);
        // An invisible sign still takes its room.
        Assert.Equal(Texts.Measure("a", label.Style).Width, Texts.Measure("<color=#FF000000>,</color>", label.Style).Width, 3);

        // Signs without a mark follow the label's colour even after they were laid out, marked
        // ones keep theirs.
        label.Color = new(1, 1, 1);
        sheet.Frames();
        Assert.Equal(["#FFFFFF", "#00C0FF"], [Hex(label, 0), Hex(label, 1)]);
    }

    [Fact]
    public void ALongNameIsSetSmallerAndAShortOneIsNot()
    {
        using var sheet = new Sheet();
        var label = sheet.Text("", 20, 80);
        label.Shrinks = true;
        label.Text = "DragonSlayer2026";
        Assert.Equal(1, label.Laid.Lines);
        // Set as large as the width of 80 allows, so the line nearly fills it. Too small would be
        // as wrong as too wide.
        Assert.InRange(label.Laid.Width, 70, 81);
        label.Text = "Ann";
        Assert.Equal(Texts.Measure("Ann", label.Style).Width, label.Laid.Width, 2);
        // At size 20 these take 320, four times the width. They are not shrunk into one line but
        // broken into two of smaller signs.
        label.Text = new('龍', 16);
        Assert.Equal(2, label.Laid.Lines);
        Assert.InRange(label.Laid.Width, 60, 81);
        // A height of 8 has no room for two lines, so the same text goes into one.
        label.Node.Box!.SizeDelta = new(80, 8);
        Assert.Equal(1, label.Laid.Lines);
        // A break in the text itself is kept even where there is no room for it. With the greater
        // height below, the long part takes two lines again and "30" the third.
        label.Text += "\n30";
        Assert.Equal(2, label.Laid.Lines);
        label.Node.Box!.SizeDelta = new(80, 50);
        Assert.Equal(3, label.Laid.Lines);
    }

    [Fact]
    public void HiddenTextsFollowTheLanguageToo()
    {
        using var sheet = new Sheet();
        var label = sheet.Text("one", 20, 999);
        Assert.Equal(3, label.SignCount);
        // A hidden label must not keep its old text, as it would show it when it is opened again.
        label.Node.Active = false;
        try
        {
            Texts.ReadBy(text => text + text);
            Texts.Reread();
            Assert.Equal(6, label.SignCount);
        }
        finally
        {
            Texts.ReadBy(LanguageUtil.InOwnScript);                        // as the game does, from its first start on
        }
    }

    /// <summary>Screens reckon with these heights for each line.</summary>
    [Theory]
    [InlineData(17, 20)]
    [InlineData(18, 22)]
    [InlineData(19, 22.5f)]
    [InlineData(20, 24)]
    public void LinesStandAsCloseAsScreensReckon(float size, float pitch)
    {
        using var sheet = new Sheet();
        // Half the height of two lines is the pitch. At size 20 it is 23.68, and the range for 24
        // goes from 23.25 to 24.2.
        var two = Texts.Measure("一\n二", new() { Size = size });
        Assert.Equal(2, two.Lines);
        Assert.InRange(two.Height / 2, pitch - 0.75f, pitch + 0.2f);
    }

    /// <summary>The numbers tell how many signs have been shown at the end of each line.</summary>
    [Theory]
    [InlineData("一二三四五六七八", 4, new[] { 4, 8 })]
    [InlineData("一二三四，五六", 4, new[] { 3, 7 })]                       // no line begins with a comma
    [InlineData("一二三（四五", 4, new[] { 3, 6 })]                         // nor ends with an opening bracket
    [InlineData("一 wonderful", 6, new[] { 2, 11 })]                        // words stay whole
    [InlineData("wonderful", 2, new[] { 3, 6, 9 })]                         // if they can
    [InlineData("一二三 × 1，四", 4, new[] { 4, 9 })]                        // how many stays beside its sign
    [InlineData("一二三四", 0, new[] { 1, 2, 3, 4 })]
    [InlineData("一二三四，五六", 4, new[] { 3, 7 }, "<nobr>")]
    [InlineData("一二三1234", 4, new[] { 3, 7 }, "<nobr>")]                  // a number cut in two would read as another
    [InlineData("ab wonderful", 3, new[] { 5, 10, 12 }, "<nobr>")]
    public void LinesBreakWhereReadersExpectIt(string text, int ems, int[] ends, string mark = "")
    {
        using var sheet = new Sheet();
        // Each sign becomes a link named by its index, so LinkAt tells which sign lies at a point.
        // The marks take no room and must not change where lines break.
        var label = sheet.Text(mark + string.Concat(text.Select((c, i) => $"<link=\"{i}\">{c}</link>")), 20, ems * 20);
        // The left end of the first line at about half its height: the label reaches 200 above the
        // middle, and a line is nearly 24 high.
        var start = Sheet.Middle + new Vector2(-ems * 10, 200 - 12);
        Assert.Equal(ends.Length, label.Laid.Lines);
        // Goes along each line in steps of one pixel and takes the greatest link found, plus 1, as
        // the number of signs shown so far. Beyond the text LinkAt gives -1, which never wins.
        // Lines lie 20 * 1.184 apart, downwards.
        Assert.Equal(ends,
            ends.Select((_, line) => 1 + Enumerable.Range(0, 200).Max(x => label.LinkAt(start + new Vector2(x, line * -20 * 1.184f)))));
    }

    /// <summary>Laughter, as some write it, doesn't leave the line alone on which it begins.</summary>
    [Fact]
    public void WhatIsTooLongForANumberFillsItsLines()
    {
        using var sheet = new Sheet();
        // Fifty digits are not held together as a number would be. They begin right behind 一二三,
        // and two lines suffice.
        Assert.Equal(2, sheet.Text("<nobr>一二三2" + new string('3', 49), 20, 360).Laid.Lines);
    }

    [Theory]
    [InlineData("一二三四，五六七八", 7, Align.Middle, 5)]                    // reads better than 七八 alone below
    [InlineData("一二，三四五六七八", 7, Align.Middle, 6)]
    [InlineData("一二三四，五六七八", 7, Align.Start, 7)]
    [InlineData("一，二三四五六七八", 7, Align.Middle, 7)]                    // a pause at the beginning is no place to end a line
    [InlineData("一二三四，五六七八九十一二", 7, Align.Middle, 7)]              // nor is one that costs a line more
    public void WhatStandsInTheMiddleIsBrokenAtPauses(string text, int ems, Align across, int widest)
    {
        using var sheet = new Sheet();
        var label = sheet.Text(text, 20, ems * 20);
        label.Across = across;
        Assert.Equal((2, widest * 20), (label.Laid.Lines, (int)Math.Round(label.Laid.Width)));
    }

    /// <summary>
    /// A word joiner (U+2060) behind the first sign of a forbidden mark keeps it from being read as
    /// one, while it looks the same. An allowed mark that is left open gets its end.
    /// </summary>
    [Theory]
    [InlineData("<color=red>大王</color>", "<color=red>大王</color>")]
    [InlineData("<color=red>大王", "<color=red>大王</color>")]               // what follows a name keeps its colour
    [InlineData("<size=99>大王</size>", "<\u2060size=99>大王<\u2060/size>")]
    [InlineData("</color>大王", "<\u2060/color>大王")]
    [InlineData("大#r王", "大#\u2060r王")]
    [InlineData("1 < 2 <3", "1 < 2 <3")]
    public void ForeignTextKeepsOnlyTheMarksThatAreAllowed(string foreign, string clean)
    {
        Assert.Equal(clean, Texts.Clean(foreign, "color", "so"));
        using var sheet = new Sheet();
        // Puts the cleaned text inside a blue one. The x behind it must still be blue, so the
        // foreign text has neither left a colour open nor closed the one around it.
        var after = sheet.Text($"<color=blue>{clean}x</color>", 20, 999);
        Assert.Equal("#0000FF", Hex(after, after.SignCount - 1));
    }

    [Fact]
    public void ALinkIsHitOverItsSignsAndCanBePaintedOver()
    {
        using var sheet = new Sheet();
        var label = sheet.Text("一<link=\"a\">二三</link>四<link=\"b\">五 </link>", 20, 200);
        // A link tells its name, the index of its first sign and their count. The space at the end
        // belongs to "b".
        Assert.Equal([new("a", 1, 2), new("b", 4, 2)], label.Links);
        var start = Sheet.Middle + new Vector2(-100, 200 - 12);
        // Looks 5 pixels into each of seven places of 20. The result is the index of the link, not
        // of the sign, and -1 where there is none. The space is hit although it isn't visible.
        Assert.Equal([-1, 0, 0, -1, 1, 1, -1], Enumerable.Range(0, 7).Select(i => label.LinkAt(start + new Vector2(i * 20 + 5, 0))));
        Assert.Equal([true, false], [label[4].Visible, label[5].Visible]);

        // Kept as a copy, because the corners are overwritten in place. Repaint takes them as they
        // are, and drawing must not bring the old colours back.
        var before = label[1].Corners.ToArray();
        Array.Fill(label[1].Corners, new(1, 0, 0));
        label.Repaint();
        sheet.Frames();
        Assert.Equal("#FF0000", Hex(label, 1));
        before.CopyTo(label[1].Corners, 0);
        label.Repaint();
        Assert.Equal("#FFFFFF", Hex(label, 1));
    }

    /// <summary>A line of size 20 is 23.68 high. The pictures: "12" 48 x 48, "wide" 90 x 30.</summary>
    [Theory]
    [InlineData("<sprite=12>", 23.68f, 23.68f)]
    [InlineData("<sprite name=12>", 23.68f, 23.68f)]
    [InlineData("<sprite=1>", 30, 10)]                                     // no picture has this name, so it is the second one
    [InlineData("<sprite name=wide>", 30, 10)]
    [InlineData("<sprite n=12 w=10 h=5>", 10, 5)]
    [InlineData("<sprite n=12 w=26 h=2400>", 0.2565f, 23.68f)]             // never higher than the line
    public void PicturesFitTheirLine(string text, float width, float height)
    {
        using var folder = new Folder();
        // Declared after the folder and therefore disposed before it, since the label uses a
        // bundle that lies there.
        using var sheet = new Sheet();
        Bundle.Write(folder["emoji"], 0, [("12.png", new Bitmap(48, 48).ToPng()), ("wide.png", new Bitmap(90, 30).ToPng())]);
        // No picture is called none, so the second mark stays as text and adds its 13 signs.
        var label = sheet.Text(text + "<sprite=none>", 20, 999);
        label.Style.Sheet = Bundle.Open(folder["emoji"], 0)!.LoadAll<SpriteSheet>().Single();
        label.Repaint();
        sheet.Frames();
        Assert.Equal(1 + "<sprite=none>".Length, label.SignCount);
        // A and C are opposite corners of the first quad, so their difference is the picture's
        // size.
        var size = sheet.Window.Drawn[0].C.At - sheet.Window.Drawn[0].A.At;
        Assert.Equal((width, height), (size.X, size.Y), (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 0.01f);
        Assert.Equal(23.68f, label.Laid.Height, 3);
    }

    /// <summary>The second one comes with a colour of skin and as a man, which isn't told. Of the last there is no picture.</summary>
    [Fact]
    public void TypedEmojiAreDrawnFromTheSheet()
    {
        using var folder = new Folder();
        using var sheet = new Sheet();
        Bundle.Write(folder["emoji"], 0, [("1f600.png", new Bitmap(48, 48).ToPng()), ("1f44d.png", new Bitmap(48, 48).ToPng())]);
        var label = sheet.Text("😀👍🏽\u200D♂\uFE0F🦤", 20, 999);
        label.Style.Sheet = Bundle.Open(folder["emoji"], 0)!.LoadAll<SpriteSheet>().Single();
        label.Repaint();
        sheet.Frames();
        // Skin colour and the man's sign fold into the plain thumb, and the emoji without a
        // picture leaves neither a sign nor a gap.
        Assert.Equal((2, 2), (label.SignCount, sheet.Window.Drawn.Count));
        Assert.Equal(2 * 23.68f, label.Laid.Width, 2);
    }

    [Fact]
    public void APriceStaysBesideThePictureOfItsMoney()
    {
        using var folder = new Folder();
        using var sheet = new Sheet();
        Bundle.Write(folder["emoji"], 0, [("12.png", new Bitmap(48, 48).ToPng())]);
        // Three signs and the picture take 83.68 of the 86, so the picture alone would fit into
        // the first line. The 5 behind it doesn't, and draws it down to the second.
        var label = sheet.Text("一二三<link=\"a\"><sprite=12></link>5", 20, 86);
        label.Style.Sheet = Bundle.Open(folder["emoji"], 0)!.LoadAll<SpriteSheet>().Single();
        label.Repaint();
        sheet.Frames();
        // A point 5 pixels into the second line: half the width of 86 to the left, and one line
        // lower.
        Assert.Equal(0, label.LinkAt(Sheet.Middle + new Vector2(-43 + 5, 200 - 12 - 24)));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(1.22f)]
    public void TextThatMovesLooksAsIfWrittenThere(float scale)
    {
        using var sheet = new Sheet();
        UseRealSigns();
        var label = sheet.Text("旅人 Wave 12", 24, 240);
        label.Node.LocalScale = new(scale, scale, 1);
        sheet.Frames();
        for (var i = 0; i < 9; i++)
        {
            // Moves by fractions of a pixel, which add up over the nine rounds, so different
            // roundings are met.
            label.Node.Position += new Vector3(0.0031f, -0.0127f, 0);
            sheet.Frames();
            // A copy, to be compared with what is drawn next at the same place after the label was
            // laid out anew.
            List<Quad> moved = [.. sheet.Window.Drawn];
            Assert.NotEmpty(moved);
            label.Repaint();
            sheet.Frames();
            Assert.All(moved.Zip(sheet.Window.Drawn), pair => Assert.True((pair.First.A.At - pair.Second.A.At).Length() < 0.01f));
        }

        // Without an argument this takes back the typeface set by UseRealSigns, which later tests
        // would otherwise share.
        Texts.Fonts();
    }

    [Theory]
    [InlineData(51, 0.5f, 31)]                                             // halves between two pixels
    [InlineData(50, 0.5f, 31)]
    [InlineData(33, 0, 30)]
    public void RowsAtEqualDistancesLookSo(int pitch, float from, int height)
    {
        using var sheet = new Sheet();
        UseRealSigns();
        for (var i = 0; i < 12; i++)
            sheet.Add<Label>("row", from - i * pitch, 300 + from - i * pitch, 101, height).Text = "國";
        sheet.Frames();
        var corners = sheet.Window.Drawn.ConvertAll(q => q.A.At);
        Assert.Equal(12, corners.Count);
        // Exactly the pitch in both directions. If each row were rounded by itself, halves could
        // go up in one row and down in the next, and distances of 50 and 52 would alternate.
        Assert.All(corners.Zip(corners.Skip(1)), pair => Assert.Equal(new(pitch), pair.First - pair.Second));
        Texts.Fonts();
    }

    /// <summary>
    /// Metrics and rounding matter in some tests, so they use a real typeface. Where it isn't
    /// installed the calling test is skipped before the shared typeface is changed.
    /// </summary>
    private static void UseRealSigns()
    {
        const string file = "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc";
        Assert.SkipUnless(File.Exists(file), "the typeface is not installed");
        Texts.Fonts(Typeface.FromFile(file, 3));
    }

    [Fact]
    public void WhatIsMeasuredIsWhatIsDrawn()
    {
        using var sheet = new Sheet();
        UseRealSigns();
        var label = sheet.Text("國家 한국어 Wave 123，國家國家國家國家", 24, 240);
        sheet.Frames();
        // Two opposite corners of each quad are enough to find the outer edges of everything
        // drawn.
        var corners = sheet.Window.Drawn.SelectMany(q => new[] { q.A.At, q.C.At }).ToList();
        // The label is 240 wide around the middle, and its top lies 200 above it.
        var (size, left, top) = (label.Laid, Sheet.Middle.X - 120, Sheet.Middle.Y + 200);
        Assert.True(size.Lines > 1 && size.Width <= 240);
        // Signs don't fill their places to the edge, so a few pixels are allowed inwards. Outwards
        // there is no allowance but one pixel on the right, so nothing may be drawn beyond the
        // measured size.
        Assert.InRange(corners.Min(c => c.X), left, left + 4);
        Assert.InRange(corners.Max(c => c.X), left + size.Width - 6, left + size.Width + 1);
        Assert.InRange(corners.Min(c => c.Y), top - size.Height, top - size.Height + 8);
        Assert.InRange(corners.Max(c => c.Y), top - 8, top);
        Texts.Fonts();
    }
}
