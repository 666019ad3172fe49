using System.Diagnostics;

namespace Tests;

/// <summary>Sounds and music of a real window, with whatever sound card there is: a null device or none will do.</summary>
public sealed class EngineSoundTests
{
    [Fact]
    public void SoundsLastAsLongAsTheirClipsAndLoopsGoOn()
    {
        Assert.SkipWhen(OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") is null or "", "no display");
        using var folder = new Folder();
        Bundle.Write(folder["a"], 0,
            [("beep.wav", EngineEffectTests.Beep(0.3)), ("music.wav", EngineEffectTests.Beep(12)),
                ("broken.wav", [.. EngineEffectTests.Beep(1)[..44], 1, 2, 3])]);
        Setup.Register();
        Scenes.Define(93, () => { });
        App.Start(new WindowBackend("Test"), 93);
        var bundle = Bundle.Open(folder["a"], 0)!;
        AudioSource Play(string clip, bool loop)
        {
            var source = new Node(clip).Add<AudioSource>();
            source.Clip = bundle.Load<AudioClip>(clip);
            source.Loop = loop;
            source.Volume = 0.5f;
            source.Play();
            return source;
        }

        var watch = Stopwatch.StartNew();
        var (once, again, music) = (Play("beep", false), Play("beep", true), Play("music", true));
        Play("broken", false);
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
        App.Quit();
    }
}
