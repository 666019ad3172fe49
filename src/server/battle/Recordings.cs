/*
 * Keeps finished battles and serves them as pages of a list, as files to replay and as live fights
 * to watch. Keep names and packs a recording and puts it at the front of the list for its sort,
 * dropping the oldest beyond the limit; Video later finds it by that name. Lists that would have
 * nothing to show are filled on demand: invented fights are played out and then dated back.
 * Watching a live fight goes through the fight itself, while a replay only changes the player's
 * status.
 */
namespace Server;

/// <summary>Battles of others: live, and recorded.</summary>
public sealed class Recordings(World world) : Topic(world)
{
    /// <summary>Of each kind.</summary>
    private const int MostRecords = 30;

    /// <summary>
    /// OldMatches limits both the invented fights for one host and the past melees that are
    /// replayed; LevelThen is the level of everyone who fights in them.
    /// </summary>
    private const int PerPage = 5, OldMatches = 3, LevelThen = 20;
    private const string VideoFolder = "videos/";

    /// <summary>
    /// The newest stands first, and Keep relies on that order to find the oldest.
    /// </summary>
    [Kept("Recordings")] internal readonly List<Recording> All = [];

    /// <summary>Clients keep what they have fetched by its name, so none is given twice.</summary>
    [Kept("lastRecording", IsLast = true)] private long _lastRecording;

    /// <summary>The file of a recorded battle, by the address it is asked for.</summary>
    public string? Video(string address) =>
        address.StartsWith(VideoFolder, StringComparison.Ordinal)
            ? All.Concat(World.Wars.Records).Concat(World.Peak.Records).FirstOrDefault(r => r.Name == address[VideoFolder.Length..])?.File()
            : null;

    /// <summary>Only those that some list shows.</summary>
    internal void Keep(Recording recording)
    {
        // Battles of the peak and for manors pass even without a single turn; others need turns,
        // and unless they are duels, a host's name on the left. This has to be asked before
        // packing, which clears the turns and so makes every recording look empty.
        if (recording.IsForgotten || recording is { Group.Length: 0, Manor: 0 }
            && (recording.IsEmpty || !recording.IsDuel && !Hosts().Any(host => host.Name == recording.Info.leftRoleName)))
            return;
        // The number rises only for recordings that are kept: after 7, one without a group becomes
        // battle8.video.
        recording.Name = recording.Info.fname = $"{recording.Group}battle{++_lastRecording}.video";
        var (list, kept) = recording switch
        {
            { Group.Length: > 0 } => (World.Peak.Records, Peak.MostRecords),
            { Manor: > 0 } => (World.Wars.Records, Wars.MostRecords),
            _ => (All, MostRecords),
        };
        recording.Pack();
        list.Insert(0, recording);
        // The limit holds for each combination of duel, friendly and manor, so friendly duels
        // don't push out those of melees. Recordings against all hosts share one limit. One
        // removal is enough, as each call adds just one.
        if (list.Where(other => (other.IsDuel, other.IsFriendly, other.Manor) == (recording.IsDuel, recording.IsFriendly, recording.Manor))
            .Skip(kept).FirstOrDefault() is { } oldest)
            list.Remove(oldest);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Videos(Player player, Other_GetVideos.request q)
    {
        var all = Of(q.type);
        // Twelve recordings make (12 + 4) / 5 = 3 pages, and asking for page 9 shows the third. An
        // empty list counts 0 pages, yet the lower bound stays 1 so that Clamp gets a valid range.
        var page = Math.Clamp((int)q.page, 1, Math.Max(1, (all.Count + PerPage - 1) / PerPage));
        yield return new Other_GetVideos.response
        {
            page = q.page,
            maxPage = (all.Count + PerPage - 1) / PerPage,
            videosInfos = [.. all.Skip((page - 1) * PerPage).Take(PerPage).Select(r => r.Info)],
        };
    }

    /// <summary>The battles for manors, those of people against people, or those of whoever tells of them by this answer.</summary>
    private List<Recording> Of(long kind)
    {
        const long families = 1, duels = 2;
        if (kind == families)
            return World.Wars.Told();
        if (kind == duels)
            return Duels();

        // Any other kind is the number of a host's first script line. Hosts yields only those with
        // at least one line, so the index holds; an unknown number gives an empty list.
        if (Hosts().FirstOrDefault(npc => npc.script[0] == kind) is not { } host)
            return [];
        if (!All.Exists(IsHis))
            FightOldMatches(host);
        return All.FindAll(IsHis);

        bool IsHis(Recording recording) => recording.Info.leftRoleName == host.Name;
    }

    /// <summary>Those who tell of battles that were fought against them.</summary>
    private IEnumerable<NpcDefine> Hosts() => Tables.Npc.Where(npc =>
        npc.script.Exists(line => Tables.GetNpcScriptByID(line)?.script?.func == "watchVideos"));

    /// <summary>Those of the melees and friendly ones, the latest first.</summary>
    internal List<Recording> Duels()
    {
        // Friendly duels alone don't stop the old ones from being fought, though the list below
        // shows both sorts.
        if (!All.Exists(recording => recording is { IsDuel: true, IsFriendly: false }))
            FightOldDuels();
        // Sorted by time and not by place in the list, since duels played out late carry the
        // earlier time of their melee.
        return [.. All.Where(recording => recording.IsDuel).OrderByDescending(recording => recording.Info.time)];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Videos(Player player, Activity_VideosMgr.request q)
    {
        // The other request does the choosing and paging and yields exactly one answer; here its
        // fields are only renamed. The url is the folder plus the file name, which is what Video
        // takes apart again.
        var list = Videos(player, new Other_GetVideos.request { type = q.type, page = q.page }).OfType<Other_GetVideos.response>().Single();
        yield return new Activity_VideosMgr.response
        {
            page = list.page,
            maxPage = list.maxPage,
            videosInfos = [.. list.videosInfos.OrEmpty().Select(video => new Activity_VideosMgr.response.videosInfo
            {
                vId = video.fname, url = VideoFolder + video.fname, time = video.time, turn = video.turn, isPve = video.isPve,
                isLeftWin = video.isLeftWin,
                leftName = video.leftRoleName, leftRoleImg = video.leftRoleImage, leftRideImg = video.leftRoleRideImage,
                leftRoleNum = video.leftRoleNum,
                rightName = video.rightRoleName, rightRoleImg = video.rightRoleImage, rightRideImg = video.rightRoleRideImage,
                rightRoleNum = video.rightRoleNum,
            })],
        };
    }

    /// <summary>The duels of families.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> LiveBattles(Player player, Guild_GetFamilyBattleList.request q)
    {
        // Fights in which the asking player takes part himself are left out.
        yield return new Guild_GetFamilyBattleList.response
        {
            familyBattleLists = [.. World.Wars.Duels(q.manorId).Where(duel => !duel.Fight.Players.Contains(player))
                .Select(duel => new Guild_GetFamilyBattleList.response.FamilyBattleList
            {
                leftRid = duel.Fight.NumberToWatch,
                leftName = duel.Left.First.name, leftHeadId = HeadOf(duel.Left.First),
                rightName = duel.Right.First.name, rightHeadId = HeadOf(duel.Right.First),
            })],
        };

        // Travellers have no head but that of their picture.
        static long HeadOf(RoleAttr fighter) => fighter.headId > 0 ? fighter.headId : fighter.imageId;
    }

    [Rule(Needs.Peace)]
    internal IEnumerable<SprotoTypeBase> Watch(Player player, Battle_BattleWatch.request q)
    {
        // The target may be the number of a fight, as the list of family duels gives it, or the
        // role of anybody fighting in it.
        var fight = World.Battles.Fights.Find(f => f.NumberToWatch == q.targetRid || f.Players.Any(p => p.Role.rid == q.targetRid));
        if (fight == null)
            return [Tell(TextId.BattleIsOver)];
        fight.Watch(player);
        return [];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> EndWatching(Player player, Battle_BattleWatchEnd.request q)
    {
        player.Watched?.StopWatching(player);
        return [];
    }

    /// <summary>Whoever looks at a recording is left alone until he is back.</summary>
    internal void Replay(Player player, bool isOn)
    {
        // Only the expected status is exchanged: whoever is in any other state keeps it, and a
        // repeated call changes nothing.
        var (before, now) = isOn ? (RoleStatus.NORMAL, RoleStatus.WATCHV) : (RoleStatus.WATCHV, RoleStatus.NORMAL);
        if (player.Role.status != (long)before)
            return;
        player.Role.status = (long)now;
        player.ShowStatus();
        // Its client goes on at once: a place would lead it back there.
        player.TellSelf(new() { status = player.Role.status });
    }

    /// <summary>Those that people tell of before anybody has fought: two against somebody who stands alone.</summary>
    private void FightOldMatches(NpcDefine host)
    {
        const long apart = 3600;
        // Counting down plays the earliest first, at 10800, 7200 and 3600 before now, so the
        // latest ends up in front, as Keep inserts there.
        for (var i = OldMatches; i > 0; i--)
        {
            var fight = new Fight(World, World.StartMap, Fight.Wild);
            fight.Add(Fighter.Of(host.Name, host.imageId, LevelThen, Battles.FirstLeaderPlace).AsBoss());
            foreach (var place in new[] { 0, 1 })
            {
                // The two challengers ask for numbers 3 apart, say 40 and 43, and not for the same
                // one.
                var face = World.People.Face(World.Battles.LastFight + 3 * place);
                World.Battles.Line(fight, new() { name = face.Name, imageId = face.imageId }, LevelThen, place);
            }

            PlayOut(fight, Now - i * apart);
        }
    }

    /// <summary>Between people whom the reports of the last melees name.</summary>
    private void FightOldDuels()
    {
        const long sinceBegin = 700;
        foreach (var melee in World.Melees.Past().TakeLast(OldMatches))
        {
            var fight = new Fight(World, World.StartMap, Fight.Duel);
            // Fighters who are players here are skipped, so no invented duel is told of them. Zip
            // takes the first two that remain and gives them the leading places of the two sides.
            foreach (var (fighter, place) in melee.Ranked.Where(fighter => !Players.ContainsKey(fighter.Rid))
                .Zip([0, Battles.FirstLeaderPlace]))
                World.Battles.Line(fight, new() { rid = fighter.Rid, name = fighter.Name, imageId = fighter.Image }, LevelThen, place);
            PlayOut(fight, melee.Begin + sinceBegin);
        }
    }

    private void PlayOut(Fight fight, long time)
    {
        World.Battles.PlayOut(fight);
        // Set only after the fight, because the start of a recording writes its own time. Packing
        // leaves Info out, so the new time still shows in the lists.
        fight.Record.Info.time = time;
    }
}
