/*
 * Checks the engine's small building blocks: colour text, signals, random numbers, damping,
 * bitmaps, and the culture and end of the app. Each test stands alone and compares results with
 * fixed values. Only the culture test starts the app, through Frames, and it quits it again
 * itself.
 */
namespace Tests;

public sealed class EngineBaseTests
{
    /// <summary>
    /// Up to six digits are filled with zeros on the left, so c0ff becomes 00C0FF. With eight
    /// digits the last two are alpha: A0 is 160 of 255. Seven digits, none, or a sign are refused.
    /// </summary>
    [Theory]
    [InlineData("#FFCA00", "#FFCA00", 1)]
    [InlineData("#c0ff", "#00C0FF", 1)]
    [InlineData("#0", "#000000", 1)]
    [InlineData("000000A0", "#000000", 160 / 255f)]
    [InlineData("#1234567", null, 0)]
    [InlineData("#", null, 0)]
    [InlineData("+1", null, 0)]
    [InlineData("no such name", null, 0)]
    public void ColoursAreReadWithoutLeadingZeros(string text, string? hex, float alpha)
    {
        Assert.Equal(hex != null, Color.TryParse(text, out var color));
        if (hex != null)
            Assert.Equal((hex, alpha), (color.ToHex(), color.A));
    }

    [Fact]
    public void EveryColourComesBackFromItsText()
    {
        for (uint part = 0; part < 256; part++)
            Assert.Equal($"#{part:X2}{255 - part:X2}{part:X2}", Color.Rgb(part << 16 | (255 - part) << 8 | part).ToHex());
    }

    [Fact]
    public void ASignalCallsThoseWhoListenedWhenItWasRaised()
    {
        var (signal, said) = (new Signal(), new List<string>());
        void Second() => said.Add("second");
        // Raise works on the listeners present at its start: Second is still called though removed
        // meanwhile, and "third" waits for the next raise. The exception neither stops the others
        // nor reaches the caller.
        signal.Add(() =>
        {
            said.Add("first");
            signal.Remove(Second);
            signal.Add(() => said.Add("third"));
            throw new InvalidOperationException("on purpose");
        });
        signal.Add(Second);
        signal.Raise();
        Assert.Equal(["first", "second"], said);
        said.Clear();
        // The first listener adds another "third" here, yet only the one from the first raise is
        // heard.
        signal.Raise();
        Assert.Equal(["first", "third"], said);
    }

    [Fact]
    public void RandomNumbersKeepTheirBounds()
    {
        Rng.Seed(7);
        var whole = Enumerable.Range(0, 1000).Select(_ => Rng.Int(2, 5)).ToHashSet();
        // The upper bound is exclusive, except that an empty range such as 3 to 3 gives its lower
        // bound.
        Assert.Equal([2, 3, 4], whole.Order());
        Assert.Equal(3, Rng.Int(3, 3));
        Assert.All(Enumerable.Range(0, 1000).Select(_ => Rng.Float(-1, 1)), f => Assert.InRange(f, -1, 1));
        Assert.All(Enumerable.Range(0, 1000).Select(i => Maths.Perlin(i * 0.37f, i * -0.11f)), f => Assert.InRange(f, 0, 1));
    }

    [Fact]
    public void DampingArrivesWithoutPassing()
    {
        var (now, speed) = (0f, 0f);
        for (var i = 0; i < 300; i++)
        {
            // The speed is carried from step to step by reference. 300 steps of 1/60 make five
            // seconds, ample for a smoothing time of 0.1.
            var next = Maths.SmoothDamp(now, 1, ref speed, 0.1f, 1 / 60f);
            Assert.InRange(next, now, 1);
            now = next;
        }
        Assert.Equal(1, now, 1e-4f);
    }

    [Fact]
    public void PicturesCountFromTheLowerLeft()
    {
        var pixels = new Bitmap(3, 2);
        pixels[0, 0] = new(1, 0, 0);
        pixels[2, 1] = new(0, 1, 0, 0.2f);
        var read = Bitmap.FromPng(pixels.ToPng());
        Assert.Equal(("#FF0000", "#00FF00", 0.2f), (read[0, 0].ToHex(), read[2, 1].ToHex(), read[2, 1].A));
        // A cut may reach past the edge: pixel (2, 1) becomes (0, 0) and what lies outside is
        // transparent.
        var cut = read.Cut(2, 1, 5, 5);
        Assert.Equal((5, "#00FF00", 0), (cut.Width, cut[0, 0].ToHex(), cut[4, 4].A));
        Assert.Throws<InvalidDataException>(() => Bitmap.FromPng([1, 2, 3]));
        // The PNG signature and header chunk take 33 bytes, so 40 end inside the chunk after them.
        Assert.Throws<InvalidDataException>(() => Bitmap.FromPng(pixels.ToPng().AsSpan(0, 40)));
        Assert.Throws<InvalidOperationException>(Bitmap.Screen);
    }

    [Fact]
    public void ProgramsSpeakOneCulture()
    {
        Frames.Start();
        Assert.Equal(("50.0%", "17:05"), ($"{0.5:P1}", $"{new DateTime(2020, 1, 1, 17, 5, 0):t}"));
        App.Quit();
        Assert.False(App.Step());
    }
}
