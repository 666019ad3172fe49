/*
 * Answers what clients ask about the running season, takes their guesses on who wins, and pays for
 * the right ones. Guess accepts a stage as a whole and Note stores it on the role; TakeReward
 * later holds those guesses against the decided pairings through IsDue and pays through Reward.
 * Settle closes a player's account: BeginSeason calls it before the new season replaces the old
 * one, since IsDue needs the old pairings. What has been taken is recorded both in the role's list
 * and in the ledger, and either record is enough to bar a second payment.
 */
using static SprotoType.PeakDuels;
using Video = SprotoType.Other_GetPeakPKVideos.response.videosInfo;

namespace Server;

// What clients ask about the duels of the peak, guess about them, and get for it.
public sealed partial class Peak
{
    /// <summary>Each reward, as one draw follows the other all day long.</summary>
    internal static readonly Once Guessed = new("peak guess", Each.Role, Per.Day);

    /// <summary>
    /// Until alone isn't enough: after the final it marks the end of the celebration, when no
    /// pairing is open any more.
    /// </summary>
    private bool IsGuessing => Now < Season.Until && Season.Undecided.Count > 0;

    [Rule]
    internal IEnumerable<SprotoTypeBase> TellSeason(Player player, PeakPK_GetPeakPKData.request q)
    {
        yield return new PeakPK_TimeToGuess.request { seconds = IsGuessing ? Season.Until - Now : 0 };
        yield return new PeakPK_GetPeakPKData.response
        {
            isOK = true,
            isOpen = Season.Undecided.Count > 0,
            stage = Season.Stage,
            jcStage = IsGuessing ? 1 : 0,
            peakHXList = Season.Ranking,
            peakGroup1 = Season.PairsOf(1),
            peakGroup2 = Season.PairsOf(2),
            peakGroup3 = Season.PairsOf(3),
            peakGroup4 = Season.PairsOf(Final),
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> TellGuesses(Player player, PeakPK_GetMyPeakPKInfo.request q)
    {
        // Right guesses out of those made, such as "5/8"; empty for a stage without guesses.
        string Summary(long stage) =>
            player.Role.GuessesOf(stage) is { Count: > 0 } guesses ? $"{CountRight(Season.PairsOf(stage), guesses)}/{guesses.Count}" : "";
        yield return new PeakPK_GetMyPeakPKInfo.response
        {
            isOK = true,
            myData = new() { stage1Text = Summary(1), stage2Text = Summary(2), stage3Text = Summary(3), stage4Text = Summary(Final) },
            myJCInfoList = player.Role.GuessesOf(Season.Stage),
        };
    }

    /// <summary>One guess for each pairing of the stage, once and for all.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Guess(Player player, PeakPK_SubmitMyResJC.request q)
    {
        // Starts from the pairings, so a guess for an unknown group or for somebody who doesn't
        // fight in it drops out. Of two guesses for one group the first counts. Names come from
        // the season, not from the request.
        var guesses = (from pair in Season.PairsOf(Season.Stage)
                       from guess in q.jcResList.OrEmpty()
                       where guess.groupName == pair.groupName
                           && (guess.jcPlayerRid == pair.player1RID || guess.jcPlayerRid == pair.player2RID)
                       select new peakPKJCInfo
                       {
                           groupName = pair.groupName,
                           jcPlayerRid = guess.jcPlayerRid,
                           jcPlayerName = Season.Of(guess.jcPlayerRid).showName,
                       }).DistinctBy(guess => guess.groupName).ToList();
        // The stage is compared first, as it serves as an index into Groups further on. With eight
        // groups, seven usable guesses are refused: a stage can't be filled in bit by bit.
        var isOK = q.stage == Season.Stage && IsGuessing && player.Role.GuessesOf(q.stage).Count == 0
            && guesses.Count == Groups[(int)q.stage - 1].Length;
        if (isOK)
            Note(player, q.stage, guesses);
        else
            yield return Tell(TextId.PeakGuessRefused);
        yield return new PeakPK_SubmitMyResJC.response { isOK = isOK };
    }

    /// <summary>
    /// Sets the list on the role and sends the client a change that holds just this list. An empty
    /// list clears the stage.
    /// </summary>
    private static void Note(Player player, long stage, List<peakPKJCInfo> guesses)
    {
        var change = new RoleAttr { rid = player.Role.rid };
        switch (stage)
        {
            case 1: player.Role.peakPKJCGroup1List = change.peakPKJCGroup1List = guesses; break;
            case 2: player.Role.peakPKJCGroup2List = change.peakPKJCGroup2List = guesses; break;
            case 3: player.Role.peakPKJCGroup3List = change.peakPKJCGroup3List = guesses; break;
            default: player.Role.peakPKJCGroup4List = change.peakPKJCGroup4List = guesses; break;
        }

        player.Send(new Role_RoleInfo.request { roleAttr = change });
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeReward(Player player, PeakPK_ReceiveJCReward.request q) =>
        [new PeakPK_ReceiveJCReward.response
        {
            // Reward may fail too, when the gifts can't be given; then nothing is recorded and the
            // reward stays due.
            isOK = Tables.GetPeakPKRewardJCByID((int)q.rewardID) is { } row && row.stage == q.stage && IsDue(player, row)
                ? Reward(player, row) : Refuse(player, TextId.NotEnoughGuessed),
        }];

    /// <summary>
    /// A row with a countJC of 5 is due from five right guesses on. The ledger also bars rewards
    /// taken in an earlier season of the same day.
    /// </summary>
    private bool IsDue(Player player, PeakPKRewardJCDefine row) =>
        CountRight(Season.PairsOf(row.stage), player.Role.GuessesOf(row.stage)) >= row.countJC
            && !player.Role.peakPKJCReceiveList.OrEmpty().Exists(taken => taken.rewardID == row.ID)
            && !World.Ledger.Has(player, Guessed, row.ID);

    /// <summary>What right guesses bring.</summary>
    private bool Reward(Player player, PeakPKRewardJCDefine row, bool canWait = true)
    {
        var role = player.Role;
        // Gifts go first, so that a failure leaves neither record behind.
        if (!World.WarOrder.GiveGifts(player, row.reward, canWait))
            return false;
        World.Ledger.Note(player, Guessed, row.ID);
        role.peakPKJCReceiveList = [.. role.peakPKJCReceiveList.OrEmpty(), new() { stage = row.stage, rewardID = row.ID }];
        player.TellSelf(new() { peakPKJCReceiveList = role.peakPKJCReceiveList });
        return true;
    }

    /// <summary>Hands over what a role has won and not taken, and lets it guess anew.</summary>
    private void Settle(Player player)
    {
        var role = player.Role;
        // Without a season IsDue would ask for one and so call BeginSeason again, without end.
        // Rewards come before the guesses are cleared, because they are counted from them.
        if (_season != null)
            Tables.PeakPKRewardJC.FindAll(row => IsDue(player, row)).ForEach(row => Reward(player, row, canWait: false));
        for (var stage = 1; stage <= Final; stage++)
        {
            // The windows of all look for the new draw.
            if (stage == 1 || role.GuessesOf(stage).Count > 0)
                Note(player, stage, []);
        }

        if (role.peakPKJCReceiveList.OrEmpty().Count == 0)
            return;
        // Rebuilt from the ledger, so that rewards which can't be had again today still show as
        // taken.
        role.peakPKJCReceiveList = [.. Tables.PeakPKRewardJC.Where(row => World.Ledger.Has(player, Guessed, row.ID))
            .Select(row => new peakJCReceive { stage = row.stage, rewardID = row.ID })];
        player.TellSelf(new() { peakPKJCReceiveList = role.peakPKJCReceiveList });
    }

    /// <summary>Stage by stage: clients take the first name that has the letters of their group in it. That
    /// goes wrong where an earlier stage is missing, as in a season that began before they were kept.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> ListVideos(Player player, Other_GetPeakPKVideos.request q)
    {
        // As many records as decided pairings, or the list stays empty. Records has the last
        // battle first, so it is turned round.
        var isWhole = Records.Count == Season.Pairs.Count - Season.Undecided.Count;
        yield return new Other_GetPeakPKVideos.response
        {
            videosInfos = isWhole ? [.. Records.AsEnumerable().Reverse().Select(record => new Video().Take(record.Info))] : [],
        };
    }
}
