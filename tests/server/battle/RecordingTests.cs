using Server;

namespace Tests;

/// <summary>Battles to be watched again, as the lists of clients ask for them.</summary>
public sealed class RecordingTests : IDisposable
{
    private const long OfFamilies = 1, OfMelees = 2, OfTheStoryteller = 5020;

    private readonly World _world = Worlds.New();
    private readonly Folder _folder = new();

    public RecordingTests()
    {
        SampleWorld.Ship();
        _world.Tables = Common.m_Configs;
    }

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void EachListHasBattlesOfItsOwnKind()
    {
        var (families, melees, his) = (Names(OfFamilies), Names(OfMelees), Names(OfTheStoryteller));
        Assert.All([families, melees, his], Assert.NotEmpty);
        Assert.Equal(families.Count + melees.Count + his.Count, families.Union(melees).Union(his).Count());
        Assert.All(his, name => Assert.Contains("說書人", _world.Recordings.All.Find(r => r.Name == name)!.Info.leftRoleName));
        Assert.All(families, name => Assert.NotNull(_world.Recordings.Video("videos/" + name)));
    }

    /// <summary>The newspaper and the tables of the peak go on telling of them.</summary>
    [Fact]
    public void BattlesForManorsAndOfThePeakOutlastTheServer()
    {
        var now = _world.Now();
        _world.Now = () => now;
        _world.Peak.TellSeason(_world.Players[1], new()).ToList();
        now += Peak.SecondsToGuess;
        _world.Pass(1);
        List<string> names = [.. Names(OfFamilies), _world.Peak.Records.Single().Name];
        var next = Worlds.New();
        next.Tables = _world.Tables;
        next.Read(_world.Write());
        Assert.All(names, name => Assert.Equal(_world.Recordings.Video("videos/" + name)!, next.Recordings.Video("videos/" + name)));
    }

    /// <summary>Each battle that is made up for a list pushes out one that somebody has fought.</summary>
    [Fact]
    public void WhoeverTellsOfNoBattlesHasNone()
    {
        Assert.All(_world.Tables!.Npc.Select(npc => (long)npc.script.FirstOrDefault()).Except([OfTheStoryteller]),
            line => Assert.Empty(Names(line)));
        Assert.Empty(_world.Recordings.All);
    }

    private List<string> Names(long kind) =>
    [
        .. _world.Recordings.Videos(_world.Players[1], new Other_GetVideos.request { type = kind, page = 1 })
            .OfType<Other_GetVideos.response>().Single().videosInfos.OrEmpty().Select(video => video.fname),
    ];
}
