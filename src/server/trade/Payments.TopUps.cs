/*
 * Turns payments and points into what they bring, and keeps the running totals of a role.
 * BuyWithPoints and paid orders both end in Deliver, which lengthens cards through Extend, hands
 * over the gifts and then calls Count for the totals, the lucky draw and VIP experience. The rules
 * that fetch a reward check that it is due, give it, and note it in the ledger or on the player
 * once giving has succeeded. BeginDay sends what a former day left unfetched before it clears that
 * day's fields, then sets the marks clients see from the ledger.
 */
namespace Server;

// What top-ups bring: diamonds, cards, and rewards for the first, for each day and for all together.
public sealed partial class Payments
{
    /// <summary>
    /// Fixed spans in seconds, not calendar months. Extend adds them to the end of a card.
    /// </summary>
    private const long MonthOfCard = 30 * Days.SecondsOfDay, SeasonOfCard = 90 * Days.SecondsOfDay;

    /// <summary>Cards and levels of sponsors are a role's own, and so is what they bring. The steps of what has been
    /// paid are no matter of the ledger: they are reached by paying, and go with the role that has paid.</summary>
    internal static readonly Once First = new("first top-up", Each.Role, Per.Ever),
        MonthWage = new("month card", Each.Role, Per.Day), SeasonWage = new("season card", Each.Role, Per.Day),
        Sponsor = new("sponsor", Each.Role, Per.Day);

    /// <summary>
    /// Both Buy rules spend points through BuyWithPoints and differ in the message they answer; the
    /// offer comes from the same table.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Buy(Player player, Other_BuyRechargeItem.request q)
    {
        yield return new Other_BuyRechargeItem.response { isOK = BuyWithPoints(player, q.tradeId) };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Buy(Player player, ReCharge_rechargeAction.request q)
    {
        yield return new ReCharge_rechargeAction.response { isOK = BuyWithPoints(player, q.rechargeId), rechargeId = q.rechargeId };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Redeem(Player player, NewRole_RechargeCard.request q)
    {
        // The typed code is brought to one spelling before the lookup, so that small letters or
        // blanks around it make no difference. A missing code becomes empty text.
        var code = Spelling.Narrow(q.cdkeyStr ?? "").Trim().ToUpperInvariant();
        var row = World.Cheques.RowOf(player, code, TextId.CardUnknown, out var fault);
        var points = row?.cashPoint ?? 0;
        // A card is somebody's money: it serves once, whoever brings it.
        var isOK = points > 0 && !World.Ledger.IsGone(Cheques.CodeOf(code));
        // The ledger is noted under the code before the points are added, and IsGone asks for the
        // same key, so a second attempt with this code ends in the refusal below.
        if (isOK)
        {
            World.Ledger.Note(player, Cheques.CodeOf(code));
            AddCash(player, points);
        }
        else
            yield return Tell(fault != 0 ? fault : points > 0 ? TextId.CardUsed : TextId.CodeIsGift);
        yield return new NewRole_RechargeCard.response { isOK = isOK };
    }

    /// <summary>
    /// Due once anything has been paid for: diamonds counted, or a card that was ever held, since
    /// the end of a card stays above 0 after it has run out.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeFirst(Player player, ReCharge_GetFirstReChargeReward.request q)
    {
        var (role, config) = (player.Role, Tables.GetConfig());
        if (role.firstReChargeReward || role is { rechargeDenar: <= 0, monthCardTime: <= 0, jiCardTime: <= 0 })
            return [Tell(TextId.NothingToFetch)];
        // If the gifts can't be given, nothing is noted and the reward stays open for another try.
        if (!World.Gifts.GiveAll(player, config.firstRechargeItem.Select(GiftOf).Append(new(Pet: config.firstRechargePet))))
            return [];
        // The ledger is the lasting record. The flag on the role is for the client, and BeginDay
        // sets it again from the ledger.
        World.Ledger.Note(player, First);
        role.firstReChargeReward = true;
        return [player.Changed(new() { firstReChargeReward = true })];
    }

    /// <summary>
    /// The time of taking is set after GiveWage has succeeded, because 0 there means "not taken" to
    /// WagesOf. The card fields are sent after a refusal too, which puts a window right that showed
    /// the wage as open.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeWage(Player player, ReCharge_GetMonthCardReward.request q)
    {
        var role = player.Role;
        if (GiveWage(player, role.monthCardTime, MonthWage, Tables.GetConfig().monthCard))
            role.lastMonthCardGet = Now;
        TellCards(player);
        return [];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeWage(Player player, ReCharge_GetJiCardReward.request q)
    {
        var role = player.Role;
        if (GiveWage(player, role.jiCardTime, SeasonWage, Tables.GetConfig().jiCard))
            role.lastJiCardGet = Now;
        TellCards(player);
        return [];
    }

    /// <summary>Once a day while the card lasts.</summary>
    private bool GiveWage(Player player, long until, Once what, IEnumerable<cardReward> wage)
    {
        // A card that ends exactly now has ended. The ledger decides whether today's wage is gone,
        // not the time kept on the role.
        if (until <= Now || World.Ledger.Has(player, what))
            return Refuse(player, TextId.NothingToFetch);
        if (!World.Gifts.GiveAll(player, wage.Select(GiftOf)))
            return false;
        World.Ledger.Note(player, what);
        return true;
    }

    /// <summary>Those of a former day that were due and not taken. Each new day clears when they were.</summary>
    private IEnumerable<Gift> WagesOf(RoleAttr role, long day)
    {
        // A card counts if it ran beyond the start of that day, even if it ended later the same
        // day. The zero marks are those of the former day, so this has to be read before BeginDay
        // sets them anew. The sponsor's reward goes by the level the role has now.
        var settings = Tables.GetConfig();
        var month = role.monthCardTime > day && role.lastMonthCardGet == 0 ? settings.monthCard : [];
        var season = role.jiCardTime > day && role.lastJiCardGet == 0 ? settings.jiCard : [];
        var sponsor = role.vip is { level: > 0, date: 0 } vip ? Tables.GetVipByID(vip.level)?.reward : null;
        return month.Concat(season).Select(GiftOf).Concat(sponsor.OrEmpty().Select(GiftOf));
    }

    /// <summary>On the last days of a card.</summary>
    private void WarnOfEnd(Player player, long card, long end)
    {
        // Warns from two days before the end up to the end itself: with 48 hours left there is a
        // message, with 49 there is none yet. The end is shifted by the server's zone, so the text
        // shows local time.
        const long soon = 2 * Days.SecondsOfDay;
        if (end > Now && end <= Now + soon)
            player.Send(Tell(TextId.CardEndsSoon, Tables.GetRoleBuffByID(card)?.Name ?? "",
                $"{DateTime.UnixEpoch.AddSeconds(end + Days.ZoneOfServer):yyyy-MM-dd HH:mm}"));
    }

    /// <summary>An extra gift for those who hold both cards, once for each pair.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeExtra(Player player, NewRole_MonthJiCardExtraGift.request q)
    {
        const long take = 2, open = 1, taken = 2, lacking = 3;
        var role = player.Role;
        // The pair is known by the end of its season card. A longer month card leaves that end as
        // it is and opens no new gift, while another season card moves it and does.
        var hasBoth = role.monthCardTime > Now && role.jiCardTime > Now;
        var isDue = hasBoth && player.ExtraGiftFor != role.jiCardTime;
        // Other types merely ask for the status. The mark is set when GiveAll has succeeded, so a
        // failed attempt leaves the gift open.
        if (q.type == take && (isDue ? World.Gifts.GiveAll(player, Tables.GetConfig().yearMonthCardExtra.Select(GiftOf))
            : Refuse(player, TextId.NothingToFetch)))
            player.ExtraGiftFor = role.jiCardTime;
        // The status is worked out after the taking above, so a successful take already reports 2.
        // Without both cards it is 3, whatever has been taken before.
        yield return new NewRole_MonthJiCardExtraGift.response
        {
            isOK = true,
            type = q.type,
            status = !hasBoth ? lacking : player.ExtraGiftFor == role.jiCardTime ? taken : open,
        };
    }

    /// <summary>One of both cards has run out since the role was there, and nobody has taken what the two of them bring.</summary>
    private void SettlePair(Player player, long last)
    {
        // The pair ends with whichever card ends first. With a month card up to day 30 and a
        // season card up to day 90, a role last seen on day 29 and back on day 31 is sent the
        // gift. A card never held has the end 0, which lies before any day here, so nothing is
        // sent.
        var end = Math.Min(player.Role.monthCardTime, player.Role.jiCardTime);
        if (last > 0 && end > Days.StartOf(last) && end <= Now)
            SendExtra(player);
    }

    /// <summary>
    /// Shared by SettlePair and Extend. The mark keeps either from sending what TakeExtra or the
    /// other has already brought.
    /// </summary>
    private void SendExtra(Player player)
    {
        if (player.ExtraGiftFor == player.Role.jiCardTime)
            return;
        World.Gifts.Send(player, Tables.GetConfig().yearMonthCardExtra.Select(GiftOf));
        player.ExtraGiftFor = player.Role.jiCardTime;
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeOfDay(Player player, ReCharge_rechargeEveryGetReward.request q)
    {
        const long take = 2;
        var role = player.Role;
        // The day is begun before the totals are read, as they belong to one day and BeginDay sets
        // them back to 0.
        World.Days.Begin(player);
        var isOK = true;
        if (q.action == take)
        {
            // The ID of a step is itself the number of diamonds to reach: step 100 is open once
            // 100 have been counted today.
            isOK = Tables.GetReChargeEveryDayByID((int)q.Id) is { } step && role.everyDayRecharge >= step.ID
                && !role.everyDayRechargeList.OrEmpty().Contains(step.ID)
                ? World.Gifts.GiveAll(player, step.items.Select(GiftOf))
                : Refuse(player, TextId.NothingToFetch);
            if (isOK)
                role.everyDayRechargeList = [.. role.everyDayRechargeList.OrEmpty(), q.Id];
        }

        yield return new ReCharge_rechargeEveryGetReward.response
        {
            isOK = isOK,
            action = q.action,
            Id = q.Id,
            rechargeMoneryEvery = role.everyDayRecharge,
            rechargeEveryDayGetList = role.everyDayRechargeList.OrEmpty(),
        };
    }

    /// <summary>What has been paid for and not fetched isn't lost with the last day on which the role was there.</summary>
    internal void BeginDay(Player player, long last)
    {
        var role = player.Role;
        // This has to come before the resets below, since the query reads the day's total, its
        // list and the marks of wages. With last at 0 there is no former day, and so no wages to
        // look for.
        World.Gifts.Send(player, Tables.ReChargeEveryDay
            .Where(step => role.everyDayRecharge >= step.ID && !role.everyDayRechargeList.OrEmpty().Contains(step.ID))
            .SelectMany(step => step.items).Select(GiftOf).Concat(last > 0 ? WagesOf(role, Days.StartOf(last)) : []));
        // Reads the ends of both cards as they stand, and last to tell whether the pair ran out
        // since then.
        SettlePair(player, last);
        WarnOfEnd(player, Player.MonthCard, role.monthCardTime);
        WarnOfEnd(player, Player.SeasonCard, role.jiCardTime);
        role.everyDayRecharge = 0;
        role.everyDayRechargeList = [];
        // The marks from here on are derived from the ledger, so a role that lacks them gets back
        // what the ledger knows.
        role.firstReChargeReward = World.Ledger.Has(player, First);
        World.Shops.Remember(player);
        // Windows know the day of the month alone, and their clock may still show yesterday.
        (role.vip ??= new()).date = World.Ledger.Has(player, Sponsor) ? World.Days.DayOfMonth : 0;
        // The time survives if the wage has been taken today; otherwise it becomes 0, which
        // WagesOf will read as due when the next day begins.
        role.lastMonthCardGet = World.Ledger.Has(player, MonthWage) ? role.lastMonthCardGet : 0;
        role.lastJiCardGet = World.Ledger.Has(player, SeasonWage) ? role.lastJiCardGet : 0;
        player.TellSelf(new() { vip = role.vip });
        TellCards(player);
    }

    /// <summary>
    /// These steps go by needRechargeDenar and by the sum of all top-ups, which BeginDay doesn't
    /// reset. The changed list is sent ahead of the answer.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeOfAll(Player player, ReCharge_GetAddChargeReward.request q)
    {
        var role = player.Role;
        var isOK = Tables.GetReChargeByID((int)q.getId) is { } step && role.rechargeDenar >= step.needRechargeDenar
            && !role.addRechargeGetList.OrEmpty().Contains(step.ID)
            ? World.Gifts.GiveAll(player, step.items.Select(GiftOf))
            : Refuse(player, TextId.NothingToFetch);
        if (isOK)
        {
            role.addRechargeGetList = [.. role.addRechargeGetList.OrEmpty(), q.getId];
            yield return player.Changed(new() { addRechargeGetList = role.addRechargeGetList });
        }

        yield return new ReCharge_GetAddChargeReward.response { isOK = isOK, getId = q.getId };
    }

    /// <summary>Who was lucky with a top-up lately.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Lucky(Player player, ReCharge_GetRechargeCritList.request q)
    {
        // The list is copied into the answer, since TryLuck goes on inserting into and cutting the
        // shared one.
        yield return new ReCharge_GetRechargeCritList.response { isOK = true, list = [.. _lucky] };
    }

    /// <summary>One top-up in ten brings half its diamonds again, or a thing where it has none. Nobody can count to it.</summary>
    private void TryLuck(Player player, long denar)
    {
        const long diamonds = 1, thing = 2;
        const int lucky = 10, shown = 20;
        if (Dice.Next(lucky) != 0)
            return;
        // The things that can be won are those found among the rewards for the sum of all top-ups.
        var things = Tables.ReCharge.SelectMany(step => step.items).Where(gift => gift.itemId > 0).ToList();
        // A top-up of 5 diamonds wins 2, as the half is rounded down. With 1 or none it wins a
        // thing, or a single diamond if the tables hold no things.
        var prize = denar > 1 || things.Count == 0 ? new rechargeCritInfo { type = diamonds, num = Math.Max(1, denar / 2) }
            : new() { type = thing, num = 1, itemId = things[Dice.Next(things.Count)].itemId };
        (prize.name, prize.date) = (player.Role.name, Now);
        // Given directly and not through Deliver, so won diamonds don't count as paid ones and
        // draw no further luck.
        World.Gifts.Give(player,
            prize.type == thing ? new Gift(prize.itemId) : new(Currency: (long)ECurrecyType.Diamond, Amount: prize.num));
        player.Send(Tell(TextId.LuckyTopUp));
        // The latest goes to the front. When that makes 21 entries, the one at index 20 is the
        // oldest and is dropped.
        _lucky.Insert(0, prize);
        if (_lucky.Count > shown)
            _lucky.RemoveAt(shown);
    }

    /// <summary>
    /// Prizes keep the winner's name as text, so a new name has to be written into them. FindAll
    /// gives a new list of the same objects, and changing them changes what Lucky shows.
    /// </summary>
    internal void TakeName(RoleAttr role, string before) =>
        _lucky.FindAll(prize => prize.name == before).ForEach(prize => prize.name = role.name);

    /// <summary>The reward of a VIP level, once a day.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeOfDay(Player player, Role_Vip.request q)
    {
        var role = player.Role;
        // The level must be above 0, today's reward not yet in the ledger, and the level known to
        // the tables.
        if (role.vip is not { level: > 0 } vip || World.Ledger.Has(player, Sponsor) || Tables.GetVipByID(vip.level) is not { } row)
            yield return Tell(TextId.NothingToFetch);
        else if (World.Gifts.GiveAll(player, row.reward.Select(GiftOf)))
        {
            // The ledger closes the reward for today; the date tells the window, and BeginDay sets
            // it back to 0 on a day without an entry.
            World.Ledger.Note(player, Sponsor);
            vip.date = World.Days.DayOfMonth;
            yield return player.Changed(new() { vip = vip });
        }

        yield return new Role_Vip.response();
    }

    private bool BuyWithPoints(Player player, long id)
    {
        if (Tables.GetTradeReChargeByID(id) is not { } offer)
            return Refuse(player, TextId.NotForSaleNow);
        // Points are whole, so a broken price is rounded up: 29.5 costs 30 points.
        var price = (long)Math.Ceiling(offer.price);
        if (player.Role.cashPoint < price)
            return Refuse(player, TextId.TooFewPoints, $"{price}");

        // The points go first, after the check above, as AddCash itself sets no lower bound.
        AddCash(player, -price);
        Deliver(player, offer);
        return true;
    }

    /// <summary>Brings what an offer of either shop holds, as if it had been paid for.</summary>
    internal bool Simulate(Player player, long id)
    {
        // Trade offers are looked up first, so an id found in both tables brings the trade offer.
        // No points are taken, but totals, luck and experience move as with a real payment.
        if (Tables.GetTradeReChargeByID(id) is { } offer)
            Deliver(player, offer);
        else if (Tables.GetNewReChargeNomalByID(id) is { } sponsored)
            Deliver(player, sponsored);
        else
            return false;
        return true;
    }

    private void Deliver(Player player, TradeReChargeDefine offer)
    {
        // An offer marked as both cards lengthens the month card alone.
        if (offer.isMonthCard || offer.isJiCard)
            Extend(player, offer.isMonthCard);
        World.Gifts.Give(player,
            offer.reward.Concat(offer.extraReward.OrEmpty())
                .Select(gift => new Gift(gift.itemId, gift.itemNum, gift.currencyType, gift.currencyValue, gift.petId, gift.vipExp)));
        // Diamonds in extraReward are handed over but don't count towards the totals: 100 with 20
        // extra gives 120 and counts 100. Fractions of the price are dropped before it becomes
        // experience.
        Count(player, offer.reward.Where(gift => gift.currencyType == (int)ECurrecyType.Diamond).Sum(gift => gift.currencyValue),
            (long)offer.price);
    }

    private void Deliver(Player player, NewReChargeNomalDefine offer)
    {
        const int card = 2;
        if (offer.rechargeType == card)
            Extend(player, isMonth: true);
        // The diamonds paid for are added to the extras as one more gift, and they alone are
        // counted below.
        World.Gifts.Give(player,
            offer.extraReward.OrEmpty().Select(gift => new Gift(gift.itemId, gift.itemNum, gift.currencyType, gift.currencyValue))
                .Append(new(0, 0, (long)ECurrecyType.Diamond, offer.getDenar)));
        Count(player, offer.getDenar, offer.price);
    }

    private void Extend(Player player, bool isMonth)
    {
        // The gift of the present pair must go out before jiCardTime moves, because ExtraGiftFor
        // is compared with that time. Afterwards the old pair couldn't be told from the new one.
        var role = player.Role;
        // The next season card makes another pair, also on the day on which the last one has ended.
        if (!isMonth && role.monthCardTime > Now && role.jiCardTime > Days.StartOf(World.Days.Today))
            SendExtra(player);
        // Time left is kept: a month card with 10 days to run gets 40, one that has ended gets 30
        // from now. The season card moves allRideTime along with it.
        if (isMonth)
            role.monthCardTime = Math.Max(Now, role.monthCardTime) + MonthOfCard;
        else
            role.allRideTime = role.jiCardTime = Math.Max(Now, role.jiCardTime) + SeasonOfCard;
        TellCards(player);
        World.Equipment.TellStrength(player);
        World.Away.BeginDay(player);
    }

    /// <summary>Towards all the rewards, and the VIP level.</summary>
    private void Count(Player player, long denar, long money)
    {
        // The day is begun before anything is added. Otherwise the reset in BeginDay could wipe
        // out a top-up that belongs to today.
        World.Days.Begin(player);
        var role = player.Role;
        role.rechargeDenar += denar;
        role.everyDayRecharge += denar;
        role.everyDayRechargeTime = Now;
        World.Rankings.CountPayment(role, denar);
        TryLuck(player, denar);
        // The rate stands in the row of VIP level 1. Without that row it is 0, and AddExperience
        // then does nothing.
        AddExperience(player, money * (Tables.GetVipByID(1)?.setup?.rmb ?? 0));
        player.TellSelf(new() { rechargeDenar = role.rechargeDenar, everyDayRecharge = role.everyDayRecharge });
    }

    /// <summary>
    /// The overloads bring the reward types of the different tables to one Gift, so that the code
    /// above can treat them alike. What a type isn't read for here, such as pets in cardReward,
    /// keeps the default of Gift.
    /// </summary>
    internal static Gift GiftOf(familyBattleReward gift) =>
        new(gift.itemId, gift.itemNum, gift.currencyType, gift.currencyValue, gift.petId, gift.vipExp);
    private static Gift GiftOf(viprequireInfo gift) =>
        new(gift.itemId, gift.itemNum, (long)gift.currencyType, gift.currencyValue, gift.petId);
    private static Gift GiftOf(ReChargeReward gift) =>
        new(gift.itemId, gift.num, gift.currencyType, gift.currencyValue, gift.petId, gift.vipExp);
    private static Gift GiftOf(ReChargeEReward gift) =>
        new(gift.itemId, gift.num, gift.currencyType, gift.currencyValue, gift.petId, gift.vipExp);
    private static Gift GiftOf(cardReward gift) => new(gift.itemId, gift.itemNum, gift.currencyType, gift.currencyValue);

    /// <summary>
    /// Takes the highest level whose need is met: with needs of 100, 300 and 1000 for levels 1 to
    /// 3, going from 250 to 350 leads to level 2. DefaultIfEmpty gives 0 where no need is met yet.
    /// </summary>
    internal void AddExperience(Player player, long gained)
    {
        if (gained <= 0)
            return;
        var vip = player.Role.vip ??= new();
        vip.exp += gained;
        // Nobody falls back because levels ask for more than they did.
        vip.level = Math.Max(vip.level, Tables.Vip.Where(row => row.need.needExp <= vip.exp).Select(row => row.ID).DefaultIfEmpty().Max());
        player.TellSelf(new() { vip = vip });
        World.Equipment.TellStrength(player);
    }

    /// <summary>
    /// Sends the fields of both cards together, so callers needn't say which has changed. It has to
    /// be called after the role has been altered.
    /// </summary>
    private static void TellCards(Player player)
    {
        var role = player.Role;
        player.TellSelf(new()
        {
            monthCardTime = role.monthCardTime,
            jiCardTime = role.jiCardTime,
            allRideTime = role.allRideTime,
            lastMonthCardGet = role.lastMonthCardGet,
            lastJiCardGet = role.lastJiCardGet,
        });
    }
}

public sealed partial class Player
{
    /// <summary>The season card whose extra gift has been taken, by its end.</summary>
    [Kept] internal long ExtraGiftFor;
}
