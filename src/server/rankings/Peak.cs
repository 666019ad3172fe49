/*
 * Runs the contest by itself: a season is drawn, stays open for guesses, is fought out pairing by
 * pairing and gives way to the next. Pass drives it once Until has gone by, either starting a
 * fight or a new season. Each fight ends in Decide, which writes down the winner and, when the
 * stage is complete, draws the next stage or proclaims the champion. The whole state lies in
 * _season and Records; a pairing counts as open while its winRID is 0.
 */
using static SprotoType.PeakDuels;

namespace Server;

/// <summary>The duels of the peak: of sixteen fighters each stage sends half home,
/// season after season, and whoever likes guesses who wins.</summary>
public sealed partial class Peak(World world) : Topic(world)
{
    public const long SecondsToGuess = 120, SecondsToCelebrate = 180;
    internal const int MostRecords = 16;
    private const int Fighters = 16, Rounds = 15, Arena = 59, PetsPlace = 5;
    private const long LeastLevel = 24;

    /// <summary>Who of the ranking begins in which group, so that the best meet late.
    /// Each meets the one who is as far from the end.</summary>
    private static readonly int[] _seeds = [0, 1, 7, 6, 4, 5, 3, 2];

    /// <summary>None until somebody asks for the first time.</summary>
    [Kept("Peak")] private PeakSeason? _season;

    /// <summary>The battles of this season, the last one first.</summary>
    [Kept("PeakRecords")] internal readonly List<Recording> Records = [];

    private PeakSeason Season
    {
        // The first question begins the first season. Pass and Settle look at _season itself, so
        // that they don't set this off.
        get
        {
            if (_season == null)
                BeginSeason();
            return _season!;
        }
    }

    internal override void Pass(double seconds)
    {
        if (_season == null || !IsPast(_season.Until - SecondsToCelebrate, SecondsToCelebrate))
            return;
        // One pairing for each pass. Until stays in the past while a stage is being fought, which
        // keeps guessing closed and lets the following passes go on with the rest.
        if (_season.Undecided is not { Count: > 0 } pairs)
            BeginSeason();
        else
            Fight(pairs[0]);
    }

    private void BeginSeason()
    {
        // Must come before _season and Records change, as rewards are counted from the old
        // pairings.
        foreach (var player in Players.Values)
            Settle(player);
        Records.Clear();
        var luck = new Random((int)Now);
        var first = luck.Next(Families.Kinsfolk);
        // Takes every seventh of the kinsfolk, wrapping round: of 100, starting at 95, the next
        // are 2 and 9. The sixteen must differ, since Of finds fighters by rid.
        _season = new()
        {
            Ranking =
            [
                .. Enumerable.Range(0, Fighters)
                    .Select(i => Try(World.Families.Kin(Families.FirstKin + (first + 7 * i) % Families.Kinsfolk)!, luck))
                    .OrderByDescending(fighter => fighter.peakScore).ThenByDescending(fighter => fighter.allDamage),
            ],
        };
        // Place 0 meets 15, 1 meets 14, 7 meets 8, and so on. _season has to be set by now,
        // because Draw looks up names in it.
        Draw(1, _seeds.Select(seed => (_season.Ranking[seed].rid, _season.Ranking[Fighters - 1 - seed].rid)));
    }

    /// <summary>How somebody has done against the others before the season.</summary>
    private static peakPKUserInfo Try(RoleAttr fighter, Random luck)
    {
        // From 4 to 14 wins. The extra points stay below 100, so one more win outweighs them: 10
        // wins give at most 1059 points, 11 at least 1100.
        var won = luck.Next(4, Rounds);
        return new()
        {
            rid = fighter.rid,
            showName = fighter.name,
            headID = fighter.headId,
            totalSession = $"{Rounds}",
            winSession = won,
            failSession = Rounds - won,
            failCount = $"{Rounds - won}",
            peakScore = 100 * won + luck.Next(60),
            allDamage = 900 * won + luck.Next(4000),
        };
    }

    private void Draw(long stage, IEnumerable<(long One, long Other)> pairs)
    {
        // Pairs and group names are matched by position. Once appended, these pairings make their
        // stage the current one, and the new Until opens it for guesses.
        _season!.Pairs.AddRange(pairs.Zip(Groups[(int)stage - 1], (pair, group) => new peakPKGroupInfo
        {
            groupName = group,
            stage = stage,
            player1RID = pair.One,
            player1Name = _season.Of(pair.One).showName,
            player2RID = pair.Other,
            player2Name = _season.Of(pair.Other).showName,
        }));
        _season.Until = Now + SecondsToGuess;
    }

    private void Fight(peakPKGroupInfo pair)
    {
        // The type needs its namespace before Duel, as the plain name means this method here.
        var fight = new Fight(World, Tables.GetTransferByID(Arena)?.point?.map ?? World.StartMap, Server.Fight.Duel);
        fight.Record.Group = pair.groupName;
        // The second fighter takes place 0, the side for which Ended reports true; hence
        // isSecondWinner.
        foreach (var (rid, place) in new[] { (pair.player1RID, Battles.FirstLeaderPlace), (pair.player2RID, 0) })
        {
            var (fighter, level) = (World.Families.Kin(rid)!, LeastLevel + _season!.Of(rid).winSession);
            fight.Add(Fighter.Of(fighter.name, fighter.imageId, level, place));
            if (World.Battles.Companion(rid) is { } pet)
                fight.Add(Fighter.Of(pet, level, place + PetsPlace));
        }

        fight.Ended = isSecondWinner => Decide(pair, isSecondWinner);
        World.Battles.PlayOut(fight);
    }

    private void Decide(peakPKGroupInfo pair, bool isSecondWinner)
    {
        var (one, other) = ((pair.player1RID, pair.player1Name), (pair.player2RID, pair.player2Name));
        ((pair.winRID, pair.winName), (pair.failRID, pair.failName)) = isSecondWinner ? (other, one) : (one, other);
        if (_season!.Undecided.Count > 0)
            return;

        // This list is a copy, so Draw can append to Pairs while it still reads from here. Before
        // the final, winners meet in the first pairing and losers in the second. Earlier, a group
        // takes the winners of the two groups whose names its own contains: one named AB those of
        // A and B.
        var (stage, pairs) = (pair.stage, _season.PairsOf(pair.stage));
        if (stage == Final)
        {
            _season.Until = Now + SecondsToCelebrate;
            World.Chat.Proclaim(TextId.PeakChampion, (SystemPara.None, pairs[0].winName));
        }
        else if (stage == Final - 1)
            Draw(Final, [(pairs[0].winRID, pairs[1].winRID), (pairs[0].failRID, pairs[1].failRID)]);
        else
            Draw(stage + 1,
                Groups[(int)stage].Select(group => pairs.FindAll(before => group.Contains(before.groupName, StringComparison.Ordinal)))
                    .Select(met => (met[0].winRID, met[1].winRID)));

        // Goes by the stage just decided, though the next may be drawn already.
        foreach (var player in Players.Values)
        {
            var guesses = player.Role.GuessesOf(stage);
            if (guesses.Count > 0)
                player.Send(Tell(TextId.PeakStageOver, $"{CountRight(pairs, guesses)}", $"{pairs.Count}"));
            // Windows that show them look for the results, also of those who haven't guessed.
            Note(player, stage, guesses);
        }
    }
}
