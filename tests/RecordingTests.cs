/*
 * Asks for the lists of recorded battles by their kind and checks that the known kinds have
 * battles of their own and that other kinds have none. Names asks as role 1 and keeps only the
 * file names, which then lead back to the recordings themselves.
 */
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
        // The union is as large as the sum only if no name occurs twice, be it in one list or in
        // two.
        Assert.Equal(families.Count + melees.Count + his.Count, families.Union(melees).Union(his).Count());
        Assert.All(his, name => Assert.Contains("說書人", _world.Recordings.All.Find(r => r.Name == name)!.Info.leftRoleName));
        Assert.All(families, name => Assert.NotNull(_world.Recordings.Video("videos/" + name)));
    }

    /// <summary>Each battle that is made up for a list pushes out one that somebody has fought.</summary>
    [Fact]
    public void WhoeverTellsOfNoBattlesHasNone()
    {
        // The first script number of each npc serves as a kind, or 0 where it has no script.
        Assert.All(_world.Tables!.Npc.Select(npc => (long)npc.script.FirstOrDefault()).Except([OfTheStoryteller]),
            line => Assert.Empty(Names(line)));
        // An empty answer is not enough: asking must not have added a recording either.
        Assert.Empty(_world.Recordings.All);
    }

    private List<string> Names(long kind) =>
    [
        .. _world.Recordings.Videos(_world.Players[1], new Other_GetVideos.request { type = kind, page = 1 })
            .OfType<Other_GetVideos.response>().Single().videosInfos.OrEmpty().Select(video => video.fname),
    ];
}
