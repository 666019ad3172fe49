namespace Server;

/// <summary>People of the sample world who talk: they greet newcomers, read letters and answer them, and chat among themselves.</summary>
internal sealed class Townsfolk(World world) : Topic(world)
{
    private const long SecondsOfVisit = 3600;
    private const double SecondsBetweenLines = 24, SecondsBetweenVisitors = 420, FirstVisitor = 45,
        SecondsBetweenCatches = 540, FirstCatch = 150;

    /// <summary>With the level from which somebody is asked: before, he has enough to find out.</summary>
    private static readonly (Notice Kind, long Level)[] _visits =
        [(Notice.Friend, 8), (Notice.Team, 8), (Notice.Trade, 12), (Notice.Duel, 15), (Notice.Family, 10)];

    /// <summary>Apart from the world's dice, so that talk changes nobody's way.</summary>
    internal readonly Random Whim = new(1);

    private readonly List<(double At, Action Do)> _soon = [];

    /// <summary>In which order the lines of their talk were last heard, and not when: the clock may be put back.</summary>
    [Kept] private readonly Dictionary<long, long> _heard = [];

    [Kept] private long _catches;

    private double _clock, _nextLine = 15, _nextVisitor = FirstVisitor, _nextCatch = FirstCatch;

    /// <summary>Something that suits the occasion, in both scripts.</summary>
    internal string Say(folkOccasion occasion, long? turn = null)
    {
        var lines = LinesFor(occasion);
        return lines.Count == 0 ? "" : lines[(int)((turn ?? Whim.Next(lines.Count)) % lines.Count)].Text;
    }

    internal List<FolkTalkDefine> LinesFor(folkOccasion occasion, long map = 0) =>
        Tables.FolkTalk.FindAll(line => line.occasion == occasion && (line.map == 0 || line.map == map));

    internal void After(double seconds, Action what) => _soon.Add((_clock + seconds, what));

    internal override void Pass(double seconds)
    {
        _clock += seconds;
        foreach (var due in _soon.Where(s => s.At <= _clock).ToList())
        {
            _soon.Remove(due);
            due.Do();
        }

        if (_clock >= _nextLine)
        {
            _nextLine = _clock + SecondsBetweenLines * (0.5 + Whim.NextDouble());
            Gossip();
        }

        if (_clock >= _nextVisitor)
        {
            _nextVisitor = _clock + SecondsBetweenVisitors;
            Visit();
        }

        if (_clock >= _nextCatch)
        {
            _nextCatch = _clock + SecondsBetweenCatches;
            Catch();
        }
    }

    /// <summary>All the world hears those whom everybody knows, and each map its own people. A line is always the same one's, and only
    /// returns once all others have been heard.</summary>
    private void Gossip()
    {
        var isForAll = Whim.Next(2) == 0;
        var (channel, occasion) = isForAll ? (ChannelType.WORLD, folkOccasion.world) : (ChannelType.MAP, folkOccasion.map);
        foreach (var hearing in Players.Values.Where(p => p.Online).GroupBy(p => isForAll ? 0 : p.Role.map).ToList())
        {
            if (LinesFor(occasion, hearing.Key).MinBy(line => _heard.GetValueOrDefault(line.ID)) is not { } line
                || (isForAll ? World.People.Known(line.folk) : Local(line, hearing.Key)) is not { } speaker)
                continue;
            _heard[line.ID] = _heard.Values.DefaultIfEmpty().Max() + 1;
            Player.Send(hearing, World.Chat.Line(speaker, (long)channel, line.Text, 0));
        }
    }

    private RoleAttr? Local(FolkTalkDefine line, long map) =>
        World.People.Travellers.FindAll(t => t.Home == map && t.Role.map == map) is { Count: > 0 } near
            ? near[(int)(line.ID % near.Count)].Role : null;

    /// <summary>Travellers are lucky, too, but not while they walk with a player. In turn, or somebody would soon have the same luck
    /// again.</summary>
    private void Catch()
    {
        var kinds = Tables.Group.SelectMany(group => group.Pets).Select(pet => Tables.GetMonsterByID(pet.Kind))
            .OfType<MonsterDefine>().Where(kind => kind.quality > 0).Distinct().ToList();
        var people = World.People.Travellers.Where(t => t.Self.Team == null).ToList();
        if (kinds.Count == 0 || people.Count == 0)
            return;
        _catches++;
        World.Pets.Praise(TextId.CaughtRarePet, people[(int)(_catches % people.Count)].Role.name, kinds[(int)(_catches % kinds.Count)].ID);
    }

    /// <summary>Somebody of the map would like to make friends, to come along, to trade or to spar; a
    /// family looks for members. One question of each kind waits at a time, and who plays several roles
    /// is asked for one of them.</summary>
    private void Visit()
    {
        foreach (var roles in Players.Values.Where(p => p.Online).GroupBy(World.Friends.UidOf).Select(own => own.ToList()))
        {
            var player = roles[Whim.Next(roles.Count)];
            // Travellers of other maps bear the same names.
            var friends = World.Friends.FriendsOf(player).friendInfos!.Values.Select(friend => friend.name).ToHashSet();
            var near = World.People.Travellers.Where(t => t.Role.map == player.Role.map && t.Self.Team == null
                && !friends.Contains(t.Role.name)).ToList();
            if (near.Count == 0
                || _visits.FirstOrDefault(visit => (player.Role.trans > 0 || player.Role.level >= visit.Level)
                    && !World.News.Waiting(player, visit.Kind).Any() && Welcomes(player.Role, visit.Kind)).Kind is not (> 0 and var next))
                continue;
            if (next == Notice.Family)
                World.News.Notify(player, next, World.Families.Recruiter(), News.InvitesToFamily, SecondsOfVisit);
            else
                World.News.Notify(player, next, near[Whim.Next(near.Count)].Role, News.JoinsTeam, SecondsOfVisit);
        }
    }

    private bool Welcomes(RoleAttr role, Notice kind) => kind switch
    {
        Notice.Friend => !World.Friends.IsFull(World.Friends.UidOf(role.rid)),
        Notice.Team => role is { teamInviteFlag: true, teamJoinFlag: true, IsLed: false }
            && role.teamRids.OrEmpty().Count < Company.LargestTeam,
        Notice.Trade => role.tradeInviteFlag,
        Notice.Duel => role.pvpInviteFlag,
        Notice.Family => role is { guildInviteFlag: true, guildId: 0 },
        _ => true,
    };

    /// <summary>The first letters of a new account: news with gifts, a neighbour, and a merchant with an offer.</summary>
    internal void Welcome(long uid, Post post)
    {
        foreach (var letter in Tables.FirstLetter)
        {
            var (text, gift) = (Tables.Both(letter.text), letter.gifts.FirstOrDefault());
            switch (letter.sender)
            {
                case letterFrom.news:
                    World.News.Announce(post, letter.text, gift?.itemId ?? 0, gift?.itemNum ?? 0, gift?.petId ?? 0);
                    break;
                case letterFrom.neighbour:
                    const long neighbour = People.FirstTraveller + People.PerMap * World.StartMap + 1;
                    World.Friends.Befriend(neighbour, uid, isTold: false);
                    var things = letter.gifts.Index()
                        .ToDictionary(at => at.Index + 1L,
                            at => new ItemInfo { itemId = at.Item.itemId, overlay = at.Item.itemNum, uniqueIndex = at.Index + 1 });
                    World.Letters.Write(neighbour, uid, text, items: things);
                    break;
                case letterFrom.merchant when World.Market.MerchantOf(Market.FirstMerchant) != null:
                    post.Strangers.Add(Market.FirstMerchant);
                    World.Letters.Write(Market.FirstMerchant, uid, text, asStranger: true);
                    break;
            }
        }
    }

    /// <summary>The first letters of a new role.</summary>
    internal void Welcome(Player player)
    {
        if (player.LastMail > 0)
            return;
        foreach (var letter in Tables.FirstLetter
            .Where(letter => letter.sender == letterFrom.town && (letter.alsoToReborn || !player.IsMadeAnew)))
            World.News.Mail(player, letter.title, letter.text,
                [.. letter.gifts.Select(gift =>
                    new EmailAttach
                    {
                        itemId = gift.itemId,
                        itemNum = gift.itemNum,
                        petId = gift.petId,
                        bind = gift.petId > 0,                             // or whoever begins anew could sell one each time
                        currencyType = gift.currencyType,
                        currencyNum = gift.currencyValue,
                    })]);
    }

    /// <summary>Makes friends and says hello.</summary>
    internal void Greet(long someone, Player player)
    {
        var uid = World.Friends.UidOf(player);
        World.Friends.Befriend(someone, player.Role.rid);
        if (World.Friends.PostOf(uid).Friends.Contains(someone))
            World.Letters.Write(someone, uid, Say(folkOccasion.hello));
    }

    /// <summary>Reads a letter after a while, and then answers it.</summary>
    internal void Reply(long someone, long uid, Letter letter, bool asStranger)
    {
        After(1.5, () => World.Letters.Mark(someone, uid, letter.Text.msgUniqueIndex, asStranger));
        var text = Say(letter.Text.hasThing ? folkOccasion.thanks : asStranger ? folkOccasion.bargain : folkOccasion.answer,
            letter.Text.msgUniqueIndex);
        After(4, () =>
        {
            // Whoever answers has taken out what came with the letter.
            letter.Clear();
            if (letter.Text.hasThing)
                World.Letters.TellEmptied(someone, letter);
            if (World.Friends.PostOf(uid) is var post && (post.Friends.Contains(someone) || post.Strangers.Contains(someone)))
                World.Letters.Write(someone, uid, World.Market.Haggle(someone, letter.Text.msg) ?? text, asStranger);
        });
    }
}
