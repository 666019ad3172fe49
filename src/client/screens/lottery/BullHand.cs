namespace Client;

/// <summary>
/// What five cards are worth at the table of bulls: three of them that make ten, twenty or thirty leave the points of the other two.
/// </summary>
/// <param name="Niu">0 without such three, else 1 to 10; rarer hands stand above.</param>
/// <param name="HighestCard">Decides between equal hands.</param>
public readonly record struct BullHand(int Niu, int HighestCard)
{
    private const int Bull = 10, FiveTens = 11, FiveSmall = 12, FourOfAKind = 13, Ten = 10;

    /// <summary>A bet brings itself and so many times more.</summary>
    public int BeiShu => Niu > 7 ? Niu - 6 : 1;

    public string Name => Niu is > 0 and < Bull ? Text(Kind, StringUtil.NumberToChinese(Niu)) : Text(Kind);

    public TextId Kind => Niu switch
    {
        FourOfAKind => TextId.BullBomb,
        FiveSmall => TextId.BullFiveSmall,
        FiveTens => TextId.BullFiveTens,
        Bull => TextId.BullOfTen,
        0 => TextId.BullNone,
        _ => TextId.BullOf,
    };

    public static BullHand Of(IReadOnlyList<string> cards)
    {
        var ranks = cards.Select(GateGame.ValueOf).ToList();
        return new(Value(ranks), cards.Max(card => GateGame.ValueOf(card) * 100 + card[0] - 'a' + 1));
    }

    /// <summary>As far as the pot lasts.</summary>
    public int Payout(int bet, int pot) => Math.Min(bet * (BeiShu + 1), pot);

    private static int Value(List<int> ranks)
    {
        var points = ranks.Select(rank => Math.Min(rank, Ten)).ToList();
        var sum = points.Sum();
        if (ranks.CountBy(rank => rank).Any(same => same.Value == 4))
            return FourOfAKind;
        if (points.TrueForAll(point => point == Ten))
            return FiveTens;
        if (sum <= Ten)
            return FiveSmall;
        // The other three are a multiple of ten when the pair leaves the same rest as all five.
        var hasBull = points.Index().Any(a => points.Index().Any(b => b.Index > a.Index && (sum - a.Item - b.Item) % Ten == 0));
        return !hasBull ? 0 : sum % Ten == 0 ? Bull : sum % Ten;
    }
}
