/*
 * Opens the client's windows one after another and sends the role through fights on a TownStage,
 * round after round, and notes the size of the collected heap after each round. Pass and Until
 * move the game on in steps of Frame, so hours of game time need not take hours. Two figures come
 * out: the battles that did not end in time, and the growth of the heap over the second half.
 */
using Client;
using Engine;

namespace Benchmarks;

/// <summary>Hours of a client without a window: every window there is again and again, and a
/// hundred battles. By half-time it holds all that it needs.</summary>
public sealed class Soak : IBenchmark
{
    private const int Rounds = 10, Battles = 10;
    private const double Frame = 0.05;

    public IEnumerable<Figure> Measure()
    {
        using var game = new TownStage(new TestBackend());
        game.Run(60);
        WindowSheet.MakeRole();
        var screens = WindowSheet.Screens.Where(screen => screen != typeof(UIBattleHomeScreen)).ToList();
        var held = new List<double>();
        var (won, begin) = (0, Clock.Now);
        for (var round = 0; round < Rounds; round++)
        {
            foreach (var screen in screens)
            {
                WindowSheet.Open(screen);
                Pass(1);
            }

            GameUIManager.Instance.CloseAllUI();
            for (var i = 0; i < Battles; i++)
                won += Fight(game);
            Pass(1);
            held.Add(GC.GetTotalMemory(forceFullCollection: true) / 1e6);
        }

        var hours = (Clock.Now - begin) / 3600;
        yield return new($"{hours:0.0} hours, {screens.Count} windows {Rounds} times, battles without end", Rounds * Battles - won, 0, "");
        // Pictures come and go between rounds: the least of three is what is truly held.
        var (half, end) = (held[(Rounds / 2 - 2)..(Rounds / 2 + 1)].Min(), held[^3..].Min());
        // With ten rounds, half is the least of held[3] to held[5] and end the least of held[7] to
        // held[9].
        yield return new($"the same, what the heap of {end:0} MB grew since half-time", end - half, 2, "MB");

        void Pass(double seconds) => game.Run((int)(seconds / Frame), Frame);
    }

    /// <summary>
    /// Counts 1 once the state is Gaming again, whether the role won or lost. His life is set to
    /// 900 before each fight, so wounds don't add up.
    /// </summary>
    private static int Fight(TownStage game)
    {
        var me = game.World.Players[1];
        me.Role.isAuto = 1;
        me.Role.autoCmd = 1;
        me.Role.hp = 900;
        me.Role.hpMax = 900;
        game.World.Wild.Start(me, [.. Common.m_Configs.Monster.Where(kind => kind.ID > 1001).Take(3)]);
        Until(game, () => StateMachine.Instance.CurrentState is Battle);
        return Until(game, () => StateMachine.Instance.CurrentState is Gaming) ? 1 : 0;
    }

    /// <summary>
    /// Asks done before each frame, so what is already true costs no time. It gives up after 300
    /// seconds of game time, about 6,000 frames.
    /// </summary>
    private static bool Until(TownStage game, Func<bool> done)
    {
        for (var i = 0; !done(); i++)
        {
            if (i * Frame > 300)
                return false;
            game.Run(1, Frame);
        }

        return true;
    }
}
