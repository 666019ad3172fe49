/*
 * Plays one season through the windows: in each stage it opens the tab, guesses on every pair,
 * lets the stage be fought and compares what the window shows with what the server tells. Season
 * asks the server, while Me reads the role that the client holds. Time stands still unless
 * FightStage moves it.
 */
using static SprotoType.PeakDuels;

namespace Tests;

/// <summary>Seasons of the duels of the peak, as somebody sees them who guesses, watches and is paid.</summary>
public sealed class PeakTests : IDisposable
{
    private readonly Rig _game = new();
    /// <summary>
    /// The world reads this field through a lambda, so raising it moves the world's clock at once.
    /// </summary>
    private long _now = new DateTimeOffset(2027, 3, 9, 4, 40, 0, TimeSpan.Zero).ToUnixTimeSeconds();

    public PeakTests() => _game.World.Now = () => _now;

    public void Dispose() => _game.Dispose();

    private static RoleAttr Me => Singleton<Role>.Instance.roleAttr;

    private PeakPK_GetPeakPKData.response Season => _game.World.Peak.TellSeason(_game.Player, new()).OfType<PeakPK_GetPeakPKData.response>().Single();

    [Fact]
    public void ASeasonIsGuessedFoughtAndWatchedFromTheGroupsToTheFinal()
    {
        var tabs = new[] { "btn16jin8", "btn8jin4", "btnbanjuesai", "btnguanjunsai" };
        _game.Open<UIPeakPKScreen>();
        _game.Click("btnPeakPKInfoView");
        _game.Until(GameUIManager.Instance.GetUI<UIPeakGroupInfoScreen>);
        for (var stage = 1; stage <= Final; stage++)
        {
            // Each turn relies on the fights of the turn before: they must have led to the next
            // stage and opened it for guesses again.
            Assert.Equal((stage, 1), (Season.stage, Season.jcStage));
            _game.Click(tabs[stage - 1]);
            var pairs = Season.PairsOf(stage);
            Assert.Equal(Groups[stage - 1], pairs.Select(pair => pair.groupName));
            for (var i = 0; i < pairs.Count; i++)
            {
                _game.Click($"peakGroupItem{i}/mJCBtn");
                // Pair 0 gets a guess on its first player, pair 1 on its second, and so on, so
                // both buttons are tried.
                _game.Click($"peakGroupItem{i}/Button" + (i % 2 == 0 ? "" : " (1)"));
            }

            _game.Click("btnJCconfirm");
            _game.Find("JCIcon");
            Assert.Equal(pairs.Select((pair, i) => i % 2 == 0 ? pair.player1RID : pair.player2RID), Me.GuessesOf(stage).Select(guess => guess.jcPlayerRid));
            FightStage();
            // The window has heard of the results by itself.
            var decided = Season.PairsOf(stage);
            Assert.All(decided, pair => Assert.Contains(pair.winRID, new[] { pair.player1RID, pair.player2RID }));
            Assert.Equal(decided[0].winName, _game.Find("peakGroupItem0/mwinName").Get<Label>()!.Text);
        }

        var final = Season.PairsOf(Final);
        // The two winners of stage 3 meet in the first pair of the final and the two losers in the
        // second. Sorting leaves open who stands on which side.
        Assert.Equal(Season.PairsOf(3).Select(pair => pair.winRID).Order(), new[] { final[0].player1RID, final[0].player2RID }.Order());
        Assert.Equal(Season.PairsOf(3).Select(pair => pair.failRID).Order(), new[] { final[1].player1RID, final[1].player2RID }.Order());
    }

    private void FightStage()
    {
        // The time to guess has to be over before the world passes. The frames afterwards let the
        // client take in the results.
        _now += Server.Peak.SecondsToGuess;
        for (var i = 0; i < Groups[0].Length; i++)
            _game.World.Pass(0.1);
        _game.Frames(10);
    }
}
