/*
 * Keeps the families and carries out founding, listing, joining, leaving and disbanding. Handlers
 * check a request, change the family and yield the answer; being iterators, they work only while
 * the caller reads them. Membership goes through Enrol for players and Accept for applicants, and
 * Appoint then copies family, post and manors into the role and tells clients. A role's guildId
 * and the family's Members must therefore agree, with Members changed first. Pass, called with the
 * time gone by, spreads news of members and lets people of the sample world apply and be accepted.
 */
namespace Server;

/// <summary>Families: what they are, and how players found, join and leave them.</summary>
public sealed partial class Families(World world) : Topic(world)
{
    /// <summary>
    /// List cuts its pages by this and works out their count from it.
    /// </summary>
    private const int PerPage = 6;

    /// <summary>Goes again with the member.</summary>
    internal const int FameOfMember = 10;

    /// <summary>
    /// The first two are in seconds, like Now. The last limits members and applicants together,
    /// beyond which nobody applies unasked.
    /// </summary>
    private const long Thinking = 15, NewcomersEvery = 90, MostByThemselves = 12;

    /// <summary>
    /// Read it through All, which fills it first; only Pass looks at it directly, so that passing
    /// time alone doesn't found the sample families.
    /// </summary>
    [Kept] private readonly Dictionary<long, Family> _families = [];

    /// <summary>No later family takes the number of a former one, which much else may still name.</summary>
    [Kept("LastDissolvedFamily")] private long _lastDissolved;

    /// <summary>
    /// Seconds until Pass does its work again.
    /// </summary>
    private double _untilNext = 1;

    /// <summary>Those of the sample world have been there all along.</summary>
    internal Dictionary<long, Family> All
    {
        get
        {
            // The loop writes to _families itself, because going through All while it is still
            // empty would lead back here without end.
            if (_families.Count == 0)
            {
                foreach (var (id, family) in FoundThoseOfTheWorld(Now))
                    _families[id] = family;
            }

            return _families;
        }
    }

    /// <summary>Makes a role a member, or takes it out of its family if there is none to join.</summary>
    public void Enrol(Player player, long family, GuildJob job = GuildJob.NORMAL)
    {
        var role = player.Role;
        // He is removed before the others are told, so TellOf no longer reaches him and he gets a
        // notice of his own.
        if (Of(player) is { } left && left.Members.Remove(role.rid))
        {
            // This takes back what Accept added, but never below zero: a fame of 4 becomes 0.
            left.Fame = Math.Max(0, left.Fame - FameOfMember);
            TellOf(left, role.rid, Event.Left);
            player.Send(Notice(FamilyNews.Left, left.Name));
        }

        // Applications end both on joining and on leaving, so nobody is a member and an applicant
        // at once.
        Withdraw(role.rid);
        // Number 0, or one that no family has, gives null and so means leaving only.
        var joined = All.GetValueOrDefault(family);
        if (joined != null)
        {
            // A family has one leader, so the former one steps back.
            if (job == GuildJob.LEADER && joined.Members.TryGetValue(joined.Leader, out var former))
                former.Job = GuildJob.ELDER;
            // The day of joining counts as the first active day.
            joined.Members[role.rid] = new() { Job = job, Joined = Now, ActiveDays = 1, LastDay = World.Days.Today };
        }

        // Appoint reads the post out of Members, so it has to follow the change above, and the
        // portrait below finds the family by the guildId set here.
        Appoint(player, joined);
        if (joined == null)
        {
            // With no family the portrait has guildId 0.
            player.Send(Portrait(player));
            return;
        }

        World.News.Settle(player, Server.Notice.Family, joined.IsGovernedBy);
        player.Send(Notice(FamilyNews.Joined, joined.Name));
        // A founder doesn't need to be told whose family he has joined.
        if (job != GuildJob.LEADER)
            World.News.Report(player, TextId.YouJoinedFamilyOf, joined.Name);
        // He is in Members by now, so the new record and the event reach him as well.
        TellOf(joined, role.rid, Event.Joined);
    }

    /// <summary>What a member does for its family makes both of them known.</summary>
    internal void Honour(Player player, long fame, long dedication)
    {
        // It is the sum that must be positive: fame 0 with dedication 5 leaves the family as it
        // was and still gives the player his 5.
        if (Of(player) is not { } family || fame + dedication <= 0)
            return;
        family.Fame += fame;
        player.Role.guildDedicationPoint += dedication;
        player.TellSelf(new() { guildDedicationPoint = player.Role.guildDedicationPoint });
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> List(Player player, NewGuild_NewGuildList.request q)
    {
        var all = All.Values.OrderByDescending(family => family.Fame).ToList();
        // Rounds up: 13 families make (13 + 5) / 6 = 3 pages, and none at all still make one.
        var pages = Math.Max(1, (all.Count + PerPage - 1) / PerPage);
        // Page 0 becomes 1 and page 9 of 3 becomes 3, which skips 12 families and shows the
        // thirteenth.
        var page = Math.Clamp(q.page, 1, pages);
        yield return new NewGuild_NewGuildList.response
        {
            page = page,
            allPage = pages,
            guildList = [.. all.Skip((int)(page - 1) * PerPage).Take(PerPage).Select(family => new NewGuildInfo
            {
                guildId = family.Id,
                guildName = family.Name,
                guildFame = family.Fame,
                guildMemberCount = family.Members.Count,
                guildMaxMember = Largest,
                guildLeaderName = RoleOf(family.Leader)?.name ?? "",
                guildDiyIcon = family.Badge,
                guildDeclar = family.Declaration,
            })],
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Found(Player player, NewGuild_NewCreateGuild.request q)
    {
        var price = Tables.GetConfig().guildCreateNeed;
        // The first rule broken is the one told. All of them are checked before any payment, so a
        // refused founding costs nothing.
        var fault = Of(player) != null ? TextId.LeaveFamilyFirst
            : !Spelling.IsFamilyName(q.guildName) ? TextId.FamilyNameRules
            : !Spelling.IsDeclaration(q.guildDeclar) ? TextId.DeclarationRules
            : q.guildSprite is not ((long)GuildSprite.LIGHT or (long)GuildSprite.DARK) || !Badges.IsBadge(q.guildDiyIcon)
                ? TextId.DesignBadgeFirst
            : Names.IsOfSystem(q.guildName) ? TextId.NameTakenOrForbidden
            : All.Values.Select(family => family.Name).Any(Names.AlikeTo(q.guildName)) ? TextId.NameTaken
            : 0;
        // Without a price in the table the sum to pay is 0.
        var isOK = fault == 0 ? World.Bag.Pay(player, ((ECurrecyType)(price?.currencyType ?? 0), price?.currencyValue ?? 0))
            : Refuse(player, fault);
        if (isOK)
        {
            // With families up to 8 and 11 dissolved last, the new one is 12. The appended number
            // also keeps Max from meeting an empty sequence.
            var id = All.Keys.Append(_lastDissolved).Max() + 1;
            // The family must stand in All before Enrol, which looks it up by its number.
            All[id] = new()
            {
                Id = id,
                Name = q.guildName,
                Declaration = q.guildDeclar,
                Badge = q.guildDiyIcon,
                Side = q.guildSprite,
                Fame = 100,
                Founded = Now,
            };
            // Until this call the family has no members and so no leader.
            Enrol(player, id, GuildJob.LEADER);
        }

        yield return new NewGuild_NewCreateGuild.response { isOK = isOK };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Join(Player player, NewGuild_NewGuildJoinGuild.request q)
    {
        var family = All.GetValueOrDefault(q.guildId);
        // Ask comes last because it already acts: it notes the application or lets him in. An
        // earlier applicant may ask again once the family takes everybody.
        var fault = Of(player) != null ? TextId.LeaveFamilyFirst : family == null ? TextId.FamilyIsGone
            : family.Applicants.ContainsKey(player.Role.rid) && !family.TakesAll ? TextId.AppliedToFamilyAlready
            : Ask(family, player.Role.rid) ? 0 : TextId.FamilyIsFull;
        var isOK = fault == 0 || Refuse(player, fault);
        yield return new NewGuild_NewGuildJoinGuild.response { isOK = isOK };
    }

    /// <summary>Without its head a family ends. Clients choose their words by the post
    /// that the role still has when the answer comes.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Exit(Player player, NewGuild_NewGuildExitGuild.request q)
    {
        // Reading the answer doesn't end the handler: what follows the yield runs when the caller
        // asks for the next message.
        yield return new NewGuild_NewGuildExitGuild.response { isOK = Of(player) != null || Refuse(player, TextId.YouHaveNoFamily) };
        // Does nothing for somebody whose guildId is 0.
        Forsake(player);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Describe(Player player, NewGuild_NewGuildInfo.request q)
    {
        var family = Of(player);
        // Without a family the response goes out empty.
        yield return family == null ? new() : new NewGuild_NewGuildInfo.response
        {
            guildId = family.Id,
            guildName = family.Name,
            guildFame = family.Fame,
            guildMemberCount = family.Members.Count,
            guildLeaderName = RoleOf(family.Leader)?.name ?? "",
            guildDiyIcon = family.Badge,
            guildDeclar = family.Declaration,
            guildSprite = family.Side,
            guildCreateTime = family.Founded,
            guildAutoRecive = family.TakesAll,
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Declare(Player player, NewGuild_NewGuildChangeDeclar.request q)
    {
        // The order matters: spelling, then leadership, then payment. The same words again cost
        // nothing, and nobody who may not lead is charged.
        var isOK = Spelling.IsDeclaration(q.newDecla)
            ? MayLead(player) && (Of(player)!.Declaration == q.newDecla || PayFor(player, Tables.GetConfig().familyDecDiyCost))
            : Refuse(player, TextId.DeclarationRules);
        if (isOK)
            Of(player)!.Declaration = q.newDecla;
        // The words are already stored here, so the portraits sent after the answer show the new
        // ones.
        yield return new NewGuild_NewGuildChangeDeclar.response { isOK = isOK };
        if (isOK)
            ShowPortrait(Of(player)!);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Repaint(Player player, NewGuild_NewGuildChangeDiyIcon.request q)
    {
        // Works as for the declaration: the same badge is free, a new one must be paid for by the
        // leader.
        var isOK = Badges.IsBadge(q.newDiyIcon)
            ? MayLead(player) && (Of(player)!.Badge == q.newDiyIcon || PayFor(player, Tables.GetConfig().familyIconDiyCost))
            : Refuse(player, TextId.DesignBadgeFirst);
        if (isOK)
            Of(player)!.Badge = q.newDiyIcon;
        yield return new NewGuild_NewGuildChangeDiyIcon.response { isOK = isOK };
        if (isOK)
            ShowPortrait(Of(player)!);
    }

    /// <summary>
    /// A missing, zero or negative number in the table gives 60.
    /// </summary>
    private int Largest => Tables.GetConfig().familyMaxMemberCount is > 0 and var most ? most : 60;

    /// <summary>
    /// A guildId whose family no longer exists gives null, just as having none does.
    /// </summary>
    internal Family? Of(Player player) => player.Role.guildId > 0 ? All.GetValueOrDefault(player.Role.guildId) : null;
    internal Family? LedBy(Player player) => Of(player) is { } family && family.Leader == player.Role.rid ? family : null;

    /// <summary>Everybody else hears that it isn't his to decide.</summary>
    private bool MayLead(Player player) =>
        LedBy(player) != null || Refuse(player, Of(player) == null ? TextId.YouHaveNoFamily : TextId.OnlyFamilyLeader);

    /// <summary>
    /// No price in the table means that the change is free.
    /// </summary>
    private bool PayFor(Player player, familyBattleReward? price) =>
        price == null || World.Bag.Pay(player, ((ECurrecyType)price.currencyType, price.currencyValue));

    /// <summary>People of the town walk about under the name of their family, too.</summary>
    private void Appoint(long rid, Family? family)
    {
        // Players come first, then people of the town who have been met. For anybody else there is
        // no role to change, so nothing happens.
        if ((Players.GetValueOrDefault(rid) ?? World.People.Met(rid)?.Self) is { } member)
            Appoint(member, family);
    }

    /// <summary>Tells a role, and those around it, where it belongs and what it is there.</summary>
    private void Appoint(Player player, Family? family)
    {
        var role = player.Role;
        // The post comes from Members, so these must be up to date; null clears everything to 0,
        // empty and NONE.
        role.guildId = family?.Id ?? 0;
        role.guildName = family?.Name ?? "";
        role.manorPost = (long)(family?.JobOf(role.rid) ?? GuildJob.NONE);
        role.manorIdList = World.Manors.HeldBy(family);
        // Carries only what concerns the family, as the same record goes to the player himself and
        // to those around him.
        var change = new RoleAttr
        {
            rid = role.rid,
            guildId = role.guildId,
            guildName = role.guildName,
            manorPost = role.manorPost,
            manorIdList = role.manorIdList,
        };
        player.Send(new Role_RoleInfo.request { roleAttr = change });
        // Without a family, or without a post that decides, the number is 0, which clears an older
        // one.
        player.Send(ApplicantsFor(family, role.rid));
        player.Show(change);
    }

    /// <summary>After a manor has come or gone.</summary>
    internal void TellMembers(Family family)
    {
        // Absent players are included, because the list of manors in their roles has to change
        // too.
        foreach (var member in family.Members.Keys.Select(rid => Players.GetValueOrDefault(rid)).OfType<Player>())
            Appoint(member, family);
    }

    /// <summary>Whoever has found a place, or is gone, waits nowhere any more.</summary>
    internal void Withdraw(long rid)
    {
        // The filter itself strikes the application, and ToList finishes all of that before
        // anybody is told.
        foreach (var family in All.Values.Where(family => family.Applicants.Remove(rid)).ToList())
        {
            TellOfApplicant(family, rid, isNew: false);
            TellApplicants(family);
        }
    }

    internal void Forsake(Player player)
    {
        // A guildId left over from a family that is gone leads to Enrol, which clears it.
        if (LedBy(player) is { } family)
            Disband(family);
        else if (player.Role.guildId > 0)
            Enrol(player, 0);
    }

    private void Disband(Family family)
    {
        // From here on Of finds nothing for its members, but the object keeps Members and Leader,
        // which the messages below still need.
        All.Remove(family.Id);
        // Keeps the highest number: dissolving 7 after 12 leaves 12.
        _lastDissolved = Math.Max(_lastDissolved, family.Id);
        World.Manors.Vacate(family);
        World.Wars.Withdraw(family);
        foreach (var rid in family.Applicants.Keys)
            World.News.Report(Players.GetValueOrDefault(rid), TextId.FamilyAskedIsGone, family.Name);
        foreach (var rid in family.Members.Keys)
        {
            // Changes the role only. Members isn't touched, so the loop over it can go on.
            Appoint(rid, null);
            if (Players.TryGetValue(rid, out var member))
            {
                member.Send(Notice(FamilyNews.Disbanded, family.Name));
                if (rid != family.Leader)
                    World.News.Report(member, TextId.FamilyIsDissolved);
            }
        }
    }

    /// <summary>Somebody would like to belong to a family. False if there is no place.</summary>
    private bool Ask(Family family, long rid)
    {
        if (family.Members.Count >= Largest)
            return false;
        // Where everybody is taken nobody waits: he is a member at once.
        if (family.TakesAll)
            return Accept(family, rid);
        // Asking a second time changes neither the waiting time nor the list, and isn't announced
        // again.
        if (family.Applicants.TryAdd(rid, Now))
            TellOfApplicant(family, rid, isNew: true);
        TellApplicants(family);
        return true;
    }

    /// <summary>What keeps somebody out of a family that he has been asked into, as long as it does; 0 if nothing does.</summary>
    internal TextId WhyNot(Family family, Player guest) =>
        Of(guest) != null ? TextId.LeaveFamilyFirst : family.Members.Count >= Largest ? TextId.FamilyIsFull : 0;

    /// <summary>False if there is no place, or another family has been quicker.</summary>
    internal bool Accept(Family family, long rid)
    {
        // Checked anew, since the last place may have gone while he waited.
        if (family.Members.Count >= Largest)
            return false;
        // His applications end everywhere, even if it turns out below that he already belongs to a
        // family.
        Withdraw(rid);
        if (Players.TryGetValue(rid, out var player))
        {
            if (Of(player) != null)
                return false;
            Enrol(player, family.Id);
        }
        else
        {
            // Somebody who isn't a player has nothing to leave, so he is entered directly, with
            // the post NORMAL and no active days.
            family.Members[rid] = new() { Joined = Now };
            Appoint(rid, family);
            TellOf(family, rid, Event.Joined);
        }

        // Added on both ways in; Enrol takes the same amount back when a player leaves.
        family.Fame += FameOfMember;
        return true;
    }

    private void TellApplicants(Family family)
    {
        // Elders and the leader get the new count, not the list.
        foreach (var member in family.Members.Keys.Where(family.IsGovernedBy))
            Players.GetValueOrDefault(member)?.Send(ApplicantsFor(family, member));
    }

    /// <summary>Some may have applied while the line was lost.</summary>
    internal void TellStanding(Player player) => player.Send(ApplicantsFor(Of(player), player.Role.rid));

    /// <summary>How many wait for this role's decision.</summary>
    private static NewGuild_SendGuildApplyRoleNum.request ApplicantsFor(Family? family, long rid) =>
        new() { num = family?.IsGovernedBy(rid) == true ? family.Applicants.Count : 0 };

    /// <summary>Families of the sample world think an application over; people of the sample world apply to those of players.</summary>
    internal override void Pass(double seconds)
    {
        // Steps of 0.25 seconds let every fourth call through.
        if ((_untilNext -= seconds) > 0 || _families.Count == 0)
            return;
        _untilNext = 1;
        foreach (var family in All.Values.ToList())
        {
            TellChanges(family);
            // A leader who isn't among the players belongs to the sample world; an absent player
            // is still found, so his applicants wait for him.
            if (!Players.TryGetValue(family.Leader, out var leader))
            {
                // Accept strikes applicants from this very dictionary, so the loop needs a copy.
                foreach (var (rid, _) in family.Applicants.Where(a => IsPast(a.Value, Thinking)).ToList())
                    Accept(family, rid);
            }
            else if (leader.Online && family.Members.Count + family.Applicants.Count < MostByThemselves
                && IsPast(family.Applicants.Values.Append(family.Founded - NewcomersEvery + 5)
                    .Concat(family.Members.Values.Where(m => m.Job == GuildJob.NORMAL).Select(m => m.Joined)).Max(), NewcomersEvery)
                        && Seeker() is { } seeker)
            {
                // The wait runs from the latest applicant or ordinary member. A new family has
                // neither and counts from 85 seconds before its founding, so the first seeker
                // comes about 5 seconds after it and the next ones about 90 seconds apart, while
                // the leader is online and fewer than 12 belong or wait.
                Ask(family, seeker);
            }
        }
    }

    /// <summary>Somebody without a family.</summary>
    private long? Seeker()
    {
        // Waiting in one family rules somebody out for all others, so he never applies to two by
        // this way.
        var free = Enumerable.Range(0, Kinsfolk).Select(n => FirstKin + n)
            .Where(rid => !All.Values.Any(family => family.Members.ContainsKey(rid) || family.Applicants.ContainsKey(rid))).ToList();
        return free.Count == 0 ? null : free[Dice.Next(free.Count)];
    }
}
