/*
 * Measures how long frames take in a town while windows are opened, first once and then three more
 * times, and while a list of 10,000 pets is scrolled. Open and Frame time the work through
 * Program.Busy, and Measure turns the times into figures. The pets go into the shared Role, so
 * they are added after the other windows have been measured.
 */
using Client;
using Engine;

namespace Benchmarks;

/// <summary>Every window there is, opened for the first time and again, and a very long list.</summary>
public sealed class Windows : IBenchmark
{
    private const int Rows = 10_000, Settled = 10, Jumps = 600;

    public IEnumerable<Figure> Measure()
    {
        using var game = new TownStage(new TestBackend());
        game.Run(60);
        WindowSheet.MakeRole();
        game.Halt();
        Clock.Scale = 1;
        // The cheapest of 60 quiet frames. It is taken off the frames of later openings, so that
        // their sum holds the extra cost: with 2 ms idle, frames of 2, 5 and 1 ms add up to 3.
        var idle = Enumerable.Range(0, 60).Min(_ => Frame());

        var (first, again) = (new List<(double Time, string Name)>(), new List<(double Time, string Name)>());
        foreach (var screen in WindowSheet.Screens.Where(s => s != typeof(UIBattleHomeScreen)))
        {
            first.Add((Open(screen).Max(), screen.Name));
            again.Add((Enumerable.Range(0, 3).Min(_ => Open(screen).Sum(time => Math.Max(0, time - idle))), screen.Name));
        }

        yield return new($"longest frame of a first opening ({first.Max().Name})", first.Max().Time, 50, "ms");
        yield return new($"opening the heaviest window again ({again.Max().Name})", again.Max().Time, 100, "ms");

        var role = Singleton<Role>.Instance;
        var kinds = Common.m_Configs.Monster;
        for (var i = 0; i < Rows; i++)
            role.petInfos[i] = new() { petIndex = i, petId = kinds[i % kinds.Count].ID, level = i % 100, status = 1 };
        Open(typeof(UIPutInPetScreen));
        var list = ((UIPutInPetCtrl)GameUIManager.Instance.GetUI<UIPutInPetScreen>()!.ctrl).reuseLayout;
        var frames = Enumerable.Range(0, Jumps).Select(i =>
        {
            list.scrollRect!.Position = new(0, 1 - i / (float)Jumps);
            return Frame();
        }).Order().ToList();

        const int inView = 12;
        // The times are sorted and 600 * 95 / 100 is 570, so 570 of the 600 frames took no longer
        // than this one.
        yield return new($"scrolling {Rows} rows, 95 of 100 frames within", frames[Jumps * 95 / 100], 1000 / 60.0, "ms");
        yield return new($"scrolling {Rows} rows, cells made", list.childList.Count + list.recycleList.Count, inView, "");
    }

    /// <summary>What each frame cost until the window had settled.</summary>
    private static List<double> Open(Type screen)
    {
        GameUIManager.Instance.CloseAllUI();
        Frame();
        var frames = new List<double> { Program.Busy(() => WindowSheet.Open(screen)) };
        // Gives up after 600 frames if the window doesn't appear or keeps loading.
        for (var i = 0; i < 600 && (GameUIManager.Instance.GetUI(screen) == null || GameUIManager.Instance.IsLoading(screen)); i++)
            frames.Add(Frame());
        for (var i = 0; i < Settled; i++)
            frames.Add(Frame());
        return frames;
    }

    private static double Frame() => Program.Busy(() => App.Step(1 / 60.0));
}
