namespace Server;

// People of the sample world publish bounties, and take those of players.
public sealed partial class Bounties
{
    private const int OffersOfPeople = 11, ErrandsOfPeople = 9;
    private const long RestBetweenOffers = 600, TakenAfter = 60, DoneAfter = 90;

    [Kept] private long _marketDay, _offeredAt;
    private long _tendedAt;

    internal void Tend()
    {
        var now = Now;
        All.RemoveAll(b => b.State == BountyState.Listed && !Players.ContainsKey(b.Info.rid) && now >= b.Info.selfDate);
        // Nobody else claims the deposit.
        foreach (var failed in All.Where(b => !Players.ContainsKey(b.Info.rid) && b.HasFailed(now)
            && now >= b.Info.overDate + FailureShown))
            failed.State = BountyState.Settled;
        if (IsPast(_offeredAt, RestBetweenOffers))
        {
            _offeredAt = now;
            for (var i = OfPeople.Count(); i < OffersOfPeople; i++)
                Offer();
        }

        // These pay much: what is done is missing until tomorrow.
        if (_marketDay != World.Days.Today)
        {
            _marketDay = World.Days.Today;
            for (var i = 0; i < ErrandsOfPeople; i++)
                OfferErrand(i);
        }

        TendThoseOfPlayers(now);
    }

    /// <summary>People take and do what players have published, also while nobody looks at the market.</summary>
    internal override void Pass(double seconds)
    {
        const int pause = 10;
        if (!IsPast(_tendedAt, pause))
            return;
        _tendedAt = Now;
        TendThoseOfPlayers(_tendedAt);
    }

    private void TendThoseOfPlayers(long now)
    {
        foreach (var bounty in All.FindAll(b => b.State is BountyState.Listed or BountyState.Taken
            && (Players.ContainsKey(b.Info.rid) || Players.ContainsKey(b.Taker))))
            Tend(bounty, now);
        foreach (var errand in World.Errands.All.FindAll(e => Players.ContainsKey(e.Info.rid) && IsPast(e.Since, TakenAfter + DoneAfter)
            && IsFairToPeople(e)))
            World.Errands.Complete(errand);
    }

    private void Tend(Bounty bounty, long now)
    {
        const int faithfulOfHundred = 85;
        if (bounty.Since - now is > 0 and var ahead)
        {
            // The clock was ahead when it was offered or taken.
            bounty.Since -= ahead;
            (bounty.Info.selfDate, bounty.Info.overDate) = (bounty.Info.selfDate - ahead, bounty.Info.overDate - ahead);
        }

        // Its time may have run out while the server stood still: they do it all the same.
        if (bounty is { State: BountyState.Listed, IsFailureTold: false } && now >= bounty.Since + TakenAfter && IsFairToPeople(bounty))
            Take(bounty, People.FirstTraveller + Dice.Next(World.People.All.Count));
        else if (bounty is { State: BountyState.Taken, IsFailureTold: false } && !Players.ContainsKey(bounty.Taker)
            && now >= bounty.Since + DoneAfter)
        {
            if (Dice.Next(100) < faithfulOfHundred)
                Complete(bounty);
            else
                GiveUp(bounty);
        }
        else if (bounty.State == BountyState.Taken && bounty.HasFailed(now) && !bounty.IsFailureTold)
        {
            bounty.Info.ddDate = bounty.Info.overDate;
            TellOfFailure(bounty);
        }
        else if (bounty.State == BountyState.Listed && now >= bounty.Info.selfDate && !bounty.IsFailureTold)
        {
            bounty.IsFailureTold = true;
            bounty.Info.ddDate = bounty.Info.selfDate;
            World.News.Report(Players.GetValueOrDefault(bounty.Info.rid), TextId.NobodyTookBounty);
        }
    }

    /// <summary>Nobody pays for others out of his own pocket.</summary>
    private bool IsFairToPeople(Bounty bounty) =>
        bounty.Info.taxReward >= Tables.WantedFor(bounty.Info.needList.OrEmpty(), (ECurrecyType)bounty.Info.rewardCurrency);

    /// <summary>Nor does anybody sell a whole line of tasks for less than it brings.</summary>
    internal bool IsFairToPeople(Errand errand) =>
        errand.Info.taxReward >= FairPrice(errand.Info.taskGroupId, (ECurrecyType)errand.Info.rewardCurrency);

    internal long FairPrice(long group, ECurrecyType money) => Tables.GetTaskExplanByID(group) is { } line
        ? (long)Math.Ceiling(Math.Max(World.Market.WorthOfAll(line.marketNeed), World.Market.WorthOfAll(World.Tasks.GainOf(line)))
            / money.InStones)
        : long.MaxValue;

    private IEnumerable<Bounty> OfPeople => All.Where(b => b.State == BountyState.Listed && !Players.ContainsKey(b.Info.rid));

    /// <summary>Somewhat more than the things cost in the shops, in the money that the fewest others offer.</summary>
    private void Offer()
    {
        var needs = MakeNeeds(2 + Dice.Next(16));
        var worth = Tables.CostOf(needs) * Dice.Next(120, 200) / 100;
        (ECurrecyType Money, int Rate)[] moneys =
            [(ECurrecyType.Diamond, 50), (ECurrecyType.OnLine, 30), (ECurrecyType.Medal, 50), (ECurrecyType.Stone, 1)];
        var (currency, rate) = moneys.MinBy(money => OfPeople.Count(b => b.Info.rewardCurrency == (long)money.Money));
        var least = Tables.GetConfig().wtaskLowLimitValue.Find(low => low.currencyType == (int)currency)?.currencyValue ?? 1;
        List(People.FirstTraveller + Dice.Next(World.People.All.Count), 0, needs, currency,
            Math.Max(least, worth / rate), 60 * Dice.Next(1, 9));
    }

    /// <summary>Unless the same is still there.</summary>
    private void OfferErrand(int number)
    {
        var groups = Tables.WtaskMarketSet.SelectMany(set => set.taskList).Distinct().ToList();
        if (groups.Count == 0)
            return;
        const int least = 120, step = 12;
        ECurrecyType[] moneys = [ECurrecyType.Stone, ECurrecyType.Diamond, ECurrecyType.OnLine];
        var currency = moneys[number % moneys.Length];
        var group = groups[number % groups.Count];
        // For the trouble, but nobody lives from buying what is asked for.
        var worth = World.Market.WorthOfAll((Tables.GetTaskExplanByID(group)?.marketNeed).OrEmpty());
        var price = Math.Max(1, (long)Math.Round(worth * (least + step * (number / moneys.Length)) / 100 / currency.InStones));
        if (!World.Errands.All.Exists(e => !Players.ContainsKey(e.Info.rid)
            && (e.Info.taskGroupId, e.Info.rewardCurrency, e.Info.realPrice) == (group, (long)currency, price)))
            World.Errands.Offer(People.FirstTraveller + Dice.Next(World.People.All.Count), group * Tasks.StepsOfGroup + 1, currency, price);
    }
}
