/*
 * Checks particles and sound by stepping frames of known length and comparing what is drawn or
 * still playing with the time passed. Add attaches a component with its values set before it
 * wakes, and See places the camera without which nothing would be drawn. Beep builds a silent
 * sound file in memory, which goes through a bundle like any other asset.
 */
namespace Tests;

public class EngineEffectTests
{
    private static readonly Sprite _dot = new("dot", new Texture(10, 10), new(0, 0, 10, 10), new(0.5f, 0.5f));

    [Fact]
    public void ParticlesRunOutAfterTheirTime()
    {
        var window = Frames.Start();
        See();
        var sparks = Add<Particles>(new("sparks"),
            p =>
            {
                p.Sprite = _dot;
                p.Burst = 5;
                p.Rate = 0;
                p.Duration = 0.2f;
                p.Lifetime = 0.3f;
                p.Speed = 1;
            });

        App.Step(0.1);
        Assert.Equal((true, 5), (sparks.Playing, window.Drawn.Count));
        for (var i = 0; i < 4; i++)
            App.Step(0.1);
        // Half a second has passed. The burst lived for 0.3 and the duration of 0.2 is over too.
        Assert.Equal((false, 0), (sparks.Playing, window.Drawn.Count));

        sparks.Loop = true;
        sparks.Rate = 100;
        sparks.Burst = 0;
        sparks.Play();
        for (var i = 0; i < 10; i++)
            App.Step(0.1);
        // 100 a second living 0.3 seconds each keep about 30 alive, or fewer depending on where a
        // frame falls.
        Assert.InRange(window.Drawn.Count, 20, 30);
        // Stop only ends the supply. Playing stays true until the last particle has died.
        sparks.Stop();
        Assert.True(sparks.Playing);
        for (var i = 0; i < 4; i++)
            App.Step(0.1);
        Assert.False(sparks.Playing);
        App.Quit();
    }

    /// <summary>
    /// The first step brings the particle out and the other two move it: 2 units a second for 0.2
    /// seconds are 40 pixels. Asked to follow the parent's scale of 4, both the 10 pixel size and
    /// the way grow fourfold.
    /// </summary>
    [Theory]
    [InlineData(false, 10, 40)]
    [InlineData(true, 40, 160)]
    public void ParentsScaleParticlesOnlyWhenAsked(bool withParents, int size, int way)
    {
        var window = Frames.Start();
        See();
        var parent = new Node("parent") { LocalScale = new(4, 4, 1) };
        Add<Particles>(new("sparks", parent), p =>
            {
                p.Sprite = _dot;
                p.Burst = 1;
                p.Rate = 0;
                p.Speed = 2;
                // Without spread it flies straight up, so the way can be read from y alone,
                // starting at 384, the middle of the window.
                p.Spread = 0;
                p.Sizes = Vector2.One;
                p.ScaleWithParents = withParents;
            });

        App.Step(0.1);
        App.Step(0.1);
        App.Step(0.1);

        var quad = Assert.Single(window.Drawn);
        Assert.Equal(size, quad.D.At.X - quad.A.At.X, 0.01f);
        Assert.Equal(384 + way, (quad.A.At.Y + quad.B.At.Y) / 2, 0.01f);
        App.Quit();
    }

    [Fact]
    public void SoundEndsWithItsClipAndStaysSilentOnceHidden()
    {
        using var folder = new Folder();
        Bundle.Write(folder["a"], 0, [("beep.wav", Beep(seconds: 1))]);
        Frames.Start();
        var clip = Bundle.Open(folder["a"], 0)!.Load<AudioClip>("beep")!;
        Assert.Equal(1, clip.Length, 0.001f);
        var source = Add<AudioSource>(new("sound"), s => s.Clip = clip);

        source.Play();
        App.Step(0.6);
        source.Pause();
        Assert.False(source.Playing);
        // Play after Pause starts from the beginning: 0.6 seconds later the one second clip is
        // still running, which it would not be had it gone on from 0.6.
        source.Play();
        App.Step(0.6);
        Assert.True(source.Playing);
        App.Step(0.6);
        Assert.False(source.Playing);

        source.Loop = true;
        source.Play();
        App.Step(3);
        Assert.True(source.Playing);
        source.Node.Active = false;
        // Play on a hidden node is dropped and not made up for when the node is shown, even for a
        // looping sound.
        source.Play();
        source.Node.Active = true;
        Assert.False(source.Playing);
        App.Quit();
    }

    /// <summary>
    /// Mask 1 is layer 0. The camera stands ten units before the plane of the particles.
    /// </summary>
    private static void See() => Add<Camera>(new("camera") { Position = new(0, 0, -10) }, c => c.Mask = 1);

    private static T Add<T>(Node node, Action<T> set) where T : Component, new()
    {
        node.Active = false;
        var part = node.Add<T>();
        set(part);
        node.Active = true;
        return part;
    }

    /// <summary>A silent one, of one byte a sample.</summary>
    internal static byte[] Beep(double seconds)
    {
        const int rate = 8000;
        // Samples of eight bits are unsigned in a WAV file, so silence is the middle value 128 and
        // not 0.
        byte[] samples = [.. Enumerable.Repeat((byte)128, (int)(rate * seconds))];
        var sound = new MemoryStream();
        using var to = new BinaryWriter(sound);
        to.Write("RIFF"u8);
        // The size counts what follows this field: 36 further header bytes and the samples.
        to.Write(36 + samples.Length);
        to.Write("WAVEfmt "u8);
        // The format block has 16 bytes: plain PCM, one channel, samples a second, bytes a second,
        // bytes a sample and bits a sample. With one channel of one byte both rates are equal. The
        // casts matter, as they decide how many bytes are written.
        to.Write(16);
        to.Write((short)1);
        to.Write((short)1);
        to.Write(rate);
        to.Write(rate);
        to.Write((short)1);
        to.Write((short)8);
        to.Write("data"u8);
        to.Write(samples.Length);
        to.Write(samples);
        return sound.ToArray();
    }
}
