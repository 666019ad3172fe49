namespace Server;

/// <summary>People of the sample world who talk: they greet newcomers, read letters and answer them, and chat among themselves.</summary>
internal sealed class Townsfolk(World world) : Topic(world)
{
    private const long BreadItem = 2001, HoneyItem = 2002;
    private const long SecondsOfVisit = 3600;
    private const double SecondsBetweenLines = 24, SecondsBetweenVisitors = 420, FirstVisitor = 45;

    internal static readonly string[] Answers =
    [
        "收到你的信真開心！我正在噴水池旁邊曬太陽。", "哈哈，你說得對 <sprite=2>", "今天草原上的果凍怪特別多，出門記得帶飯糰。", "改天一起去水晶洞窟好嗎？聽說裡面有發光的寵物。",
        "我剛從市場回來，番茄又漲價了。", "謝謝你記得我！下次請你喝蜂蜜茶。", "你的寵物練到幾級了？我的小狐狸終於學會新技能了！", "晚安，明天見 <sprite=4>",
    ];

    private static readonly string[] s_bargains =
        ["這個價錢已經很公道了，不過看你有誠意，可以再談談。", "東西是真的好，我保證！", "你想出多少呢？太低的話我要虧本的。", "先幫你留著，想好了就來市場找我。"];

    private static readonly (ChannelType Channel, string Text)[] s_lines =
    [
        (ChannelType.WORLD, "誰要一起打魔王副本？"), (ChannelType.MAP, "羊羊跟我來！"), (ChannelType.WORLD, "收發光的石頭，價錢好談～"),
        (ChannelType.MAP, "今天的噴水池特別漂亮 <sprite=5>"),
        (ChannelType.WORLD, "請問水晶洞窟怎麼走？"), (ChannelType.MAP, "有人看到我的小狐狸嗎？"), (ChannelType.WORLD, "新手想找人一起練功 <sprite=9>"),
        (ChannelType.MAP, "雜貨店的飯糰剛出爐！"),
        (ChannelType.WORLD, "恭喜自己，終於抓到稀有寵物了 <sprite=24>"), (ChannelType.MAP, "天氣真好，適合散步。"),
    ];

    private static readonly Notice[] s_visits = [Notice.Friend, Notice.Team, Notice.Trade, Notice.Duel, Notice.Family];

    /// <summary>Apart from the world's dice, so that talk changes nobody's way.</summary>
    internal readonly Random Whim = new(1);

    private readonly List<(double At, Action Do)> _soon = [];
    private double _clock, _nextLine = 15, _nextVisitor = FirstVisitor;
    private int _line;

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
    }

    /// <summary>Everybody hears somebody else of his own map.</summary>
    private void Gossip()
    {
        var (channel, text) = s_lines[_line++ % s_lines.Length];
        foreach (var map in Players.Values.Where(p => p.Online).GroupBy(p => p.Role.map))
        {
            if (World.People.Travellers.Where(t => t.Role.map == map.Key).ToList() is not { Count: > 0 } near)
                continue;
            var line = World.Chat.Line(near[Whim.Next(near.Count)].Role, (long)channel, text, 0);
            foreach (var player in map)
                player.Send(line);
        }
    }

    /// <summary>Somebody of the map would like to make friends, to come along, to trade or to spar; a
    /// family looks for members. One question of each kind waits at a time.</summary>
    private void Visit()
    {
        foreach (var player in Players.Values.Where(p => p.Online))
        {
            // Travellers of other maps bear the same names.
            var friends = World.Friends.PostOf(World.Friends.UidOf(player)).Friends.Select(World.Friends.NameOf).ToHashSet();
            var near = World.People.Travellers.Where(t => t.Role.map == player.Role.map && t.Self.Team == null
                && !friends.Contains(t.Role.name)).ToList();
            if (near.Count == 0
                || s_visits.FirstOrDefault(kind => !World.News.Waiting(player, kind).Any()
                    && (kind != Notice.Family || player.Role.guildId == 0)) is not (> 0 and var next))
                continue;
            if (next == Notice.Family)
                World.News.Notify(player, next, World.Families.Recruiter(), News.InvitesToFamily, SecondsOfVisit);
            else
                World.News.Notify(player, next, near[Whim.Next(near.Count)].Role, News.JoinsTeam, SecondsOfVisit);
        }
    }

    /// <summary>The first letters of a new account: news with gifts, a neighbour, and a merchant with an offer.</summary>
    internal void Welcome(long uid, Post post)
    {
        if (Tables == null)
            return;
        World.News.Announce(post, "晨光鎮的信箱啟用了！往後的活動消息和禮物都會送到這裡。", HoneyItem, 3);
        World.News.Announce(post, "歡迎來到晨光鎮！送您一些點心，祝您旅途愉快。", BreadItem, 5);
        var (neighbour, merchant) = (People.FirstTraveller + People.PerMap * World.StartMap + 1, Market.FirstMerchant);
        World.Friends.Befriend(neighbour, uid, isTold: false);
        World.Letters.Write(neighbour, uid, "嗨！我是住在鎮上的鄰居，有什麼不懂的都可以問我 <sprite=1>");
        World.Letters.Write(neighbour, uid, "這是我早上做的飯糰，路上吃。",
            items: new() { [1] = new() { itemId = BreadItem, overlay = 3, uniqueIndex = 1 } });
        post.Strangers.Add(merchant);
        World.Letters.Write(merchant, uid, "客人您好，市場裡有幾件新到的好東西，要不要來看看？", asStranger: true);
    }

    /// <summary>The first letters of a new role.</summary>
    internal void Welcome(Player player)
    {
        const long youngster = 1001;
        if (player.LastMail > 0 || Tables == null)
            return;
        World.News.Mail(player, "新手指南", "先到旅店問問老闆娘今早的鐘聲，再去草原找一隻投緣的寵物吧！\n體力不夠時，記得吃點東西。");
        World.News.Mail(player, "一位新夥伴", "有人在鎮門口撿到一隻迷路的寵物，牠好像很喜歡您。請好好照顧牠！", new EmailAttach { petId = youngster });
        if (player.IsMadeAnew)
            return;
        World.News.Mail(player, "歡迎來到晨光鎮", "親愛的旅人：\n\n歡迎您！鎮公所準備了一點心意，請收下。\n\n祝您旅途愉快。", new EmailAttach { itemId = BreadItem, itemNum = 10 },
            new EmailAttach { itemId = HoneyItem, itemNum = 5 },
            new EmailAttach { currencyType = (long)ECurrecyType.Stone, currencyNum = 1000 });
    }

    /// <summary>Makes friends and says hello.</summary>
    internal void Greet(long someone, long uid)
    {
        World.Friends.Befriend(someone, uid);
        World.Letters.Write(someone, uid, "很高興認識你！以後常聯絡喔。");
    }

    /// <summary>Reads a letter after a while, and then answers it.</summary>
    internal void Reply(long someone, long uid, Letter letter, bool asStranger)
    {
        After(1.5, () => World.Letters.Mark(someone, uid, letter.Text.msgUniqueIndex, asStranger));
        var lines = asStranger ? s_bargains : Answers;
        var text = letter.Text.hasThing ? "哇，謝謝你寄來的東西！我會好好珍惜的 <sprite=5>" : lines[letter.Text.msgUniqueIndex % lines.Length];
        After(4, () =>
        {
            // Whoever answers has taken out what came with the letter.
            letter.Items.Clear();
            letter.Pets.Clear();
            letter.Text.thingIsEmpty = true;
            if (World.Friends.PostOf(uid) is var post && (post.Friends.Contains(someone) || post.Strangers.Contains(someone)))
                World.Letters.Write(someone, uid, text, asStranger);
        });
    }
}
