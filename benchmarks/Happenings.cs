/*
 * Lets one random event at a time befall a pair of players in a running world. The constructor
 * fills a table of named actions, and Any draws one through the Forger, runs it on the pair and
 * returns its name. Some actions call the world's services directly, others hand it a request as
 * if a player had sent it. Time moves through the skip action that the caller supplies. Provide is
 * a separate step, for the caller to keep players rich enough that events find something to work
 * on.
 */
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>What comes about without the player's doing: time goes by, and friends, relatives and strangers live their lives.</summary>
internal sealed class Happenings
{
    /// <summary>
    /// Kin is the number of the one family used here, which Join founds when it is missing;
    /// enrolling somebody in family 0 takes him out. Hour is in seconds.
    /// </summary>
    private const long Kin = 9, Hour = 3600;

    private readonly World _world;
    private readonly Forger _forger;
    private readonly Action<long> _skip;
    /// <summary>
    /// Any draws from this table alone, so a new event needs no more than an entry. An action that
    /// concerns one player ignores the other argument.
    /// </summary>
    private readonly (string Name, Action<Player, Player> Do)[] _all;

    public Happenings(World world, Forger forger, Action<long> skip)
    {
        (_world, _forger) = (world, forger);
        _skip = skip;
        _all =
        [
            ("an hour", (_, _) => _skip(Hour)), ("midnight", (_, _) => AwaitMidnight()), ("what expires", (me, _) => Expire(me)),
            ("a friend", Befriend), ("no friend", Part), ("a letter", Write),
            ("he comes or goes", (_, other) => ComeOrGo(other)), ("he rises", (_, other) => Rise(other)), ("a level", (me, _) => Rise(me)),
            ("he joins the family", Join), ("he leaves the family", (_, other) => _world.Families.Enrol(other, 0)),
            ("the family leaves him", (me, _) => _world.Families.Enrol(me, 0)), ("a post", Appoint), ("fame", Honour),
            ("a team", Gather), ("no team", (_, other) => _world.Teams.Leave(other)),
            ("a title", (me, _) => _world.Uses.GainTitle(me, _forger.Any(_world.Tables.Tile).ID)),
            ("a sponsor", (me, _) => _world.Payments.AddExperience(me, 500)),
            ("a sale", Buy), ("a new name", (_, other) => Rename(other)), ("a war", (_, _) => Fight()),
            ("the family's end", (me, _) => _world.Families.Forsake(me)), ("a card that runs out", (me, _) => EndCard(me)),
        ];
    }

    /// <summary>Answers with its name.</summary>
    public string Any(Player me, Player other)
    {
        var (name, happen) = _forger.Any(_all);
        happen(me, other);
        return name;
    }

    /// <summary>Nobody stays poor, or without things and pets.</summary>
    public void Provide(Player player)
    {
        if (player.Role.level < 60)
            _world.Levels.Set(player, 60);
        // Tops each currency up to 100,000: who owns 30,000 earns 70,000, and who owns 120,000
        // earns 0. The subtraction binds before the ??, so an amount that is null earns 0 too.
        foreach (var money in new[] { ECurrecyType.Diamond, ECurrecyType.OnLine, ECurrecyType.Stone, ECurrecyType.Medal })
            _world.Bag.Earn(player, (money, Math.Max(0, 100_000 - Rules.Purse.Owned(player.Role, money) ?? 0)));
        // Counts entries, not pieces, so a draw that adds no new entry just leads to another draw.
        while (player.Items.Count < 35)
            _world.Bag.Give(player, _forger.Any(_world.Tables.Item).ID, 3);
        while (player.Pets.Count < 8)
            _world.Pets.Give(player, _forger.Any(_world.Tables.Monster), 60);
    }

    private void Rise(Player player) => _world.Levels.Set(player, Math.Min(150, player.Role.level + 1));

    /// <summary>
    /// Stops three seconds short, so that midnight itself comes while the world runs: with 3,600
    /// seconds of the day left it skips 3,597.
    /// </summary>
    private void AwaitMidnight() => _skip(Days.SecondsOfDay - (_world.Now() + Days.ZoneOfServer) % Days.SecondsOfDay - 3);

    private void Befriend(Player me, Player other) => _world.Friends.Befriend(me.Role.rid, other.Role.rid);

    /// <summary>
    /// The other one ends the friendship, and names this player by the number from UidOf, not by
    /// the rid that Befriend takes.
    /// </summary>
    private void Part(Player me, Player other) =>
        _world.Receive(other, new NewEmail_DelFriendByProtocal.request { fuid = _world.Friends.UidOf(me) }, null);

    private void ComeOrGo(Player other)
    {
        if (other.Online)
            other.Leave();
        else
            _world.Receive(other, new Role_RoleLogin.request { loginRid = other.Role.rid }, null);
    }

    private void Join(Player me, Player other)
    {
        if (!_world.Families.All.ContainsKey(Kin))
            _world.Families.All[Kin] = new() { Id = Kin, Name = "橡樹" };
        // Who is in the family already isn't enrolled again.
        foreach (var player in new[] { me, other }.Where(player => player.Role.guildId != Kin))
            _world.Families.Enrol(player, Kin);
    }

    private void Appoint(Player me, Player other)
    {
        Join(me, other);
        // Both are members by now; enrolling one of them again, with a job, is what gives the
        // post.
        _world.Families.Enrol(_forger.Any([me, other]), Kin, _forger.Any([GuildJob.LEADER, GuildJob.ELDER, GuildJob.NORMAL]));
    }

    private void Honour(Player me, Player other)
    {
        // Founds the family if need be, since the lookup below throws without it.
        Join(me, other);
        _world.Families.All[Kin].Fame += 3000;
    }

    private void Gather(Player me, Player other)
    {
        // Nothing happens unless both are online and without a team. The two orders let either of
        // them come first in the new team.
        if (me is { Team: null, Online: true } && other is { Team: null, Online: true })
            _world.Teams.Form(_forger.Any([new List<Player> { me, other }, [other, me]]));
    }

    private void Expire(Player me)
    {
        var item = _world.Bag.Make(_forger.Any(_world.Tables.Item).ID, 1).First();
        // The world is told the same moment that the item bears, five seconds ahead, so the item
        // hasn't run out yet when it enters the bag.
        _world.Bag.Expect(item.limitTime = _world.Now() + 5);
        _world.Bag.Put(me, item);
        _skip(0);
    }

    /// <summary>What somebody puts up is bought.</summary>
    private void Buy(Player me, Player other)
    {
        if (me.Items.Values.FirstOrDefault(item => me.Belongings.MayGive(item, 1)) is not { } offered)
            return;
        _world.Receive(me, new Other_MyItemShopGoods.request
        {
            action = 2,
            itemIndex = offered.itemIndex,
            itemNum = 1,
            currency = (long)ECurrecyType.Stone,
            price = 10,
        }, null);
        // The buyer gets 1000 first, so that the price of 10 is no obstacle. What he buys is the
        // seller's first unsold good, which may be one from an earlier sale; if there is none,
        // nothing is bought.
        _world.Bag.Earn(other, (ECurrecyType.Stone, 1000));
        if (_world.Market.Goods.Find(good => good.Seller == me.Role.rid && !good.IsSold) is { } good)
            _world.Receive(other, new Other_NewShopBuyGood.request { uniqueIndex = good.Index }, null);
    }

    private void Rename(Player other) => _world.Roles.Rename(other, _forger.Any(["小雨", "小雪", "小風"]));

    /// <summary>Each time a little more of one.</summary>
    private void Fight() => _world.Wars.Set(_world.Tables.ManorSet[0].ID, _forger.Any([War.Gathering, War.Fighting, War.Over]));

    private void EndCard(Player me)
    {
        me.Role.monthCardTime = _world.Now() + 5;
        // The time was written straight into the role, so the client has to be told separately.
        me.Send(new Role_RoleInfo.request { roleAttr = new() { rid = me.Role.rid, monthCardTime = me.Role.monthCardTime } });
    }

    private void Write(Player me, Player other)
    {
        // They are made friends first, so that the letter goes from friend to friend; it too is
        // addressed by the number from UidOf.
        Befriend(me, other);
        _world.Receive(other, new NewEmail_SendNewEmailMsg.request { toRid = _world.Friends.UidOf(me), msg = "早安" }, null);
    }
}
