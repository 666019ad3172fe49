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
    private readonly List<string> _faults = [];

    public void Dispose()
    {
        App.Quit();
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        _folder.Dispose();
    }

    [Fact]
    public void SoundsLastAsLongAsTheirClipsAndLoopsGoOn()
    {
        var play = Begin(("beep.wav", EngineEffectTests.Beep(0.3)), ("music.wav", EngineEffectTests.Beep(12)),
            ("broken.wav", [.. EngineEffectTests.Beep(1)[..44], 1, 2, 3]));

        var watch = Stopwatch.StartNew();
        var (once, again, music) = (play("beep", false), play("beep", true), play("music", true));
        play("broken", false);
        while (once.Playing)
            App.Step();
        Assert.True(watch.Elapsed.TotalSeconds >= 0.25);
        for (var i = 0; i < 30; i++)
            App.Step();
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
        var heard = _folder["heard"];
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "disk", SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, heard);
        var play = Begin(("tone.ogg", _tone), ("tone.loop", "0.25 0.65 0.5"u8.ToArray()));

        play("tone", true);
        for (var watch = Stopwatch.StartNew(); watch.Elapsed.TotalSeconds < 3;)
            App.Step();
        App.Quit();

        const int moment = 2 * 441;                                        // a hundredth of a second
        var samples = MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(heard)).ToArray();
        List<bool> isLoud = [.. samples.Chunk(moment).Select(part => part.Max() > 500)];
        var tone = isLoud[isLoud.IndexOf(true)..(isLoud.LastIndexOf(true) + 1)];
        Assert.True(tone.Count > 50);
        Assert.DoesNotContain(false, tone);
    }

    [Fact]
    public void DamagedMusicIsSilentAndToldOnce()
    {
        byte[] damaged = [.. _tone];
        damaged.AsSpan(damaged.Length / 2, 400).Fill(0xA5);
        var play = Begin(("tone.ogg", damaged));

        var music = play("tone", true);
        Frames.Until(() => App.Step() && _faults.Count > 0);
        for (var i = 0; i < 30; i++)
            App.Step();
        Assert.Single(_faults);
        Assert.True(music.Playing);
    }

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
