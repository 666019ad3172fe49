/*
 * Lets players look at battles that they don't fight in, either from a list of recordings or live.
 * Keep names each recording and files it in one of two bounded lists, from which Videos serves
 * pages and Video the file itself. LiveBattles hands out a number for each running fight, and
 * Watch finds the fight again by that number. Where there is nothing to show, StartExhibition sets
 * up a fight without players, and FightOldMatches plays several of them through at once.
 */
namespace Server;

// Battles of others: live, and recorded.
public sealed partial class World
{
    internal const int Kept = 30, PerPage = 5, OldMatches = 3;
    internal const string VideoFolder = "videos/";

    /// <summary>
    /// Newest first, as Keep inserts at the front.
    /// </summary>
    internal readonly List<Recording> _recordings = [];
    private int _lastRecording;

    /// <summary>The file of a recorded battle, by the address it is asked for.</summary>
    public string? Video(string address) =>
        address.StartsWith(VideoFolder, StringComparison.Ordinal) ? _recordings.Concat(_warRecordings).FirstOrDefault(r => r.Name == address[VideoFolder.Length..])?.File() : null;

    internal void Keep(Recording recording)
    {
        // One counter serves both lists, so a name stands for one recording only. Video finds the
        // seventh under "videos/battle7.video".
        recording.Name = recording.Info.fname = $"battle{++_lastRecording}.video";
        // Recordings with a manor go to a list with a limit of its own, so they don't push out the
        // ordinary ones. As one is added at a time, dropping the last one is enough.
        var (list, kept) = recording.Manor > 0 ? (_warRecordings, KeptOfWars) : (_recordings, Kept);
        list.Insert(0, recording);
        if (list.Count > kept)
            list.RemoveAt(kept);
    }

    internal static IEnumerable<SprotoTypeBase> Videos(Player player, Other_GetVideos.request q)
    {
        var all = player.World._recordings;
        if (all.Count == 0)
            player.World.FightOldMatches();
        // With 12 recordings there are (12 + 4) / 5 = 3 pages; asking for page 9 shows the third,
        // with the last 2. An empty list still gives page 1, as Clamp needs a maximum that isn't
        // below its minimum.
        var page = Math.Clamp((int)q.page, 1, Math.Max(1, (all.Count + PerPage - 1) / PerPage));
        yield return new Other_GetVideos.response { page = q.page, maxPage = (all.Count + PerPage - 1) / PerPage, videosInfos = [.. all.Skip((page - 1) * PerPage).Take(PerPage).Select(r => r.Info)] };
    }

    /// <summary>Travellers who fight for the fun of it, when nobody else does.</summary>
    internal static IEnumerable<SprotoTypeBase> LiveBattles(Player player, Guild_GetFamilyBattleList.request q)
    {
        var world = player.World;
        // Looks for a fight without players, so that the list has something to offer even if the
        // only other fight is the player's own.
        if (!world._fights.Exists(f => f.Players.Count == 0))
            world.StartExhibition(player.Role.map);
        yield return new Guild_GetFamilyBattleList.response
        {
            familyBattleLists = [.. world._fights.Where(f => !f.Players.Contains(player)).Select(f => new Guild_GetFamilyBattleList.response.FamilyBattleList
            {
                leftRid = f.Players.Count > 0 ? f.Players[0].Role.rid : FirstTraveller + f.Number,
                leftName = f.Left, rightName = f.Right, leftHeadId = 1, rightHeadId = 7,
            })],
        };
    }

    internal static IEnumerable<SprotoTypeBase> Watch(Player player, Battle_BattleWatch.request q)
    {
        // Undoes the numbering of LiveBattles: a role's number finds the fight of any of its
        // players, and FirstTraveller + 12 finds fight 12 if it has no players. Both places have
        // to change together.
        var fight = player.World._fights.Find(f => f.Players.Any(p => p.Role.rid == q.targetRid) || f.Players.Count == 0 && FirstTraveller + f.Number == q.targetRid);
        if (fight != null && IsFree(player))
            fight.Watch(player);
        return [];
    }

    internal static IEnumerable<SprotoTypeBase> EndWatching(Player player, Battle_BattleWatchEnd.request q)
    {
        player.Watched?.StopWatching(player);
        return [];
    }

    /// <summary>Those that people tell of before anybody has fought.</summary>
    internal void FightOldMatches()
    {
        // Each fight runs to its end before the next one starts, all within the call. Taking the
        // last of _fights relies on Begin appending the new one.
        for (var i = 0; i < OldMatches; i++)
        {
            StartExhibition(StartMap);
            for (var fight = _fights[^1]; !fight.IsOver;)
                fight.Pass(1);
        }

        _fights.RemoveAll(fight => fight.IsOver);
    }

    internal void StartExhibition(long map)
    {
        var fight = new Fight(this, map, Fight.Duel);
        // Four travellers, with looks 3 apart in _looks, starting from LastFight and wrapping
        // round at the end. A companion, if there is one, stands 5 places on, so at 5, 6, 25 or
        // 26.
        foreach (var (i, place) in new[] { 0, 1, 20, 21 }.Index())
        {
            var (name, image) = _looks[(int)(LastFight + 3 * i) % _looks.Length];
            fight.Add(Fighter.Of(name, image, 20, place));
            if (Companion(LastFight + 7 * i) is { } pet)
                fight.Add(Fighter.Of(pet, 20, place + 5));
        }

        Begin(fight);
    }
}
