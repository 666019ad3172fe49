/*
 * Plays clips in a real window and judges them by the state of their sources, by the log or by the
 * samples that come out. Begin packs sounds into a bundle, starts the app and returns a function
 * that plays one of them by name. Hear builds on it: SDL writes its output to a file instead of a
 * sound card, and the samples are read after the app has quit. Sound runs in real time, so the
 * tests step the app against a stopwatch or until something happens.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Tests;

/// <summary>Sounds and music of a real window.</summary>
public sealed class EngineSoundTests : IDisposable
{
    private static readonly byte[] _tone = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "data", "tone.ogg"));

    private readonly Folder _folder = new();
    /// <summary>
    /// The log lines that speak of damage, gathered by the handler that Begin adds.
    /// </summary>
    private readonly List<string> _faults = [];

    public void Dispose()
    {
        // The app goes first, as the folder holds the bundle it reads from. The hint holds for the
        // whole process and would send the sound of later tests to a file as well.
        App.Quit();
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        _folder.Dispose();
    }

    [Fact]
    public void SoundsLastAsLongAsTheirClipsAndLoopsGoOn()
    {
        // The last clip is cut off after 44 bytes and followed by three stray ones. Playing it
        // must not throw or disturb the others.
        var play = Begin(("beep.wav", EngineEffectTests.Beep(0.3)), ("music.wav", EngineEffectTests.Beep(12)),
            ("broken.wav", [.. EngineEffectTests.Beep(1)[..44], 1, 2, 3]));

        var watch = Stopwatch.StartNew();
        var (once, again, music) = (play("beep", false), play("beep", true), play("music", true));
        play("broken", false);
        while (once.Playing)
            App.Step();
        // The clip lasts 0.3 seconds. The lower limit leaves room for a device that is a little
        // ahead.
        Assert.True(watch.Elapsed.TotalSeconds >= 0.25);
        for (var i = 0; i < 30; i++)
            App.Step();
        // The looping beep began together with the one that has ended, so it has passed its own
        // end too.
        Assert.True(again.Playing && music.Playing);

        music.Stop();
        again.Node.Active = false;
        Assert.False(again.Playing || music.Playing);
        App.Step();
    }

    /// <summary>The tone has silence before and behind it.</summary>
    [Fact]
    public void MusicGoesRoundBetweenItsPoints()
    {
        var samples = Hear(play =>
        {
            play("tone", true);
            Wait(3);
        });

        const int moment = 2 * 441;                                        // a hundredth of a second
        // A part counts as loud if a single sample in it exceeds 500.
        List<bool> isLoud = [.. samples.Chunk(moment).Select(part => part.Max() > 500)];
        // Cuts off the silence before the first and after the last loud part, which belongs to
        // starting and quitting.
        var tone = isLoud[isLoud.IndexOf(true)..(isLoud.LastIndexOf(true) + 1)];
        // More than half a second must be left, or the next check would pass on an almost empty
        // list.
        Assert.True(tone.Count > 50);
        // A quiet part in between would mean that the silence at the clip's ends was played on the
        // way round.
        Assert.DoesNotContain(false, tone);
    }

    /// <summary>What is cut off jumps by half of its height. On a busy machine the card hears two steps of the fading at once.
    /// </summary>
    [Fact]
    public void APauseMakesNoClick()
    {
        var samples = Hear(play =>
        {
            var music = play("tone", true);
            for (var i = 0; i < 3; i++)
            {
                Wait(0.6);
                music.Pause();
                Wait(0.4);
                music.Resume();
            }
        });

        // The samples of both channels alternate. Neighbours in time are found within one channel,
        // so just the left one is taken.
        var left = samples.Chunk(2).Select(both => (int)both[0]).ToList();
        var jump = left.Zip(left.Skip(1)).Max(pair => Math.Abs(pair.First - pair.Second));
        // With a peak of 10000 a jump of 4000 is still allowed. The lower limit of 1 makes a
        // silent recording fail.
        Assert.InRange(jump, 1, left.Max() * 2 / 5);
    }

    /// <summary>
    /// Returns what was played as 16-bit samples. The hints must be set before Begin starts the
    /// app, since SDL chooses its driver when the sound is opened.
    /// </summary>
    private short[] Hear(Action<Func<string, bool, AudioSource>> listen)
    {
        var heard = _folder["heard"];
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "disk", SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, heard);
        listen(Begin(("tone.ogg", _tone), ("tone.loop", "0.25 0.65 0.5"u8.ToArray())));
        // The file is complete once the app has closed the sound, so it is read after this.
        App.Quit();
        return MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(heard)).ToArray();
    }

    private static void Wait(double seconds)
    {
        for (var watch = Stopwatch.StartNew(); watch.Elapsed.TotalSeconds < seconds;)
            App.Step();
    }

    [Fact]
    public void DamagedMusicIsSilentAndToldOnce()
    {
        // A copy, because the other tests share the array.
        byte[] damaged = [.. _tone];
        damaged.AsSpan(damaged.Length / 2, 400).Fill(0xA5);
        var play = Begin(("tone.ogg", damaged));

        var music = play("tone", true);
        Frames.Until(() => App.Step() && _faults.Count > 0);
        // Gives the fault time to be told again, which would break the check for a single line.
        for (var i = 0; i < 30; i++)
            App.Step();
        Assert.Single(_faults);
        Assert.True(music.Playing);
    }

    /// <summary>
    /// The order matters: the bundle is written before it is opened, and the log handler is added
    /// after the start, so that messages of the start don't count. Each call of the returned
    /// function makes a new node and source, which lets a clip sound several times at once.
    /// </summary>
    private Func<string, bool, AudioSource> Begin(params (string, byte[])[] sounds)
    {
        Assert.SkipWhen(OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") is null or "", "no display");
        Bundle.Write(_folder["a"], 0, sounds);
        Setup.Register();
        Scenes.Define(93, () => { });
        App.Start(new WindowBackend("Test"), 93);
        Log.Written.Add(line => _faults.AddRange(line.Text.Contains("damaged", StringComparison.Ordinal) ? [line.Text] : []));
        var bundle = Bundle.Open(_folder["a"], 0)!;
        return (clip, loop) =>
        {
            var source = new Node(clip).Add<AudioSource>();
            source.Clip = bundle.Load<AudioClip>(clip);
            source.Loop = loop;
            source.Volume = 0.5f;
            source.Play();
            return source;
        };
    }
}
