using System.Globalization;

namespace Client;

/// <summary>The rules of the gate: a third card between the two of a seat wins its stake.</summary>
public static class GateGame
{
    public const int Hit = 1, OnFirst = 2, OnSecond = 3, Outside = 4;

    /// <summary>Seats that play by themselves dare it from this gap on.</summary>
    private const int WideGate = 5;

    public static int ValueOf(string card) => int.Parse(card.AsSpan(card.IndexOf('-') + 1), CultureInfo.InvariantCulture);
    public static string SuitOf(string card) => card[..1];
    public static bool IsWide(IReadOnlyList<string> gates) => Math.Abs(ValueOf(gates[0]) - ValueOf(gates[1])) >= WideGate;

    public static int Judge(IReadOnlyList<string> gates, string third)
    {
        var (a, b, c) = (ValueOf(gates[0]), ValueOf(gates[1]), ValueOf(third));
        return Math.Min(a, b) < c && c < Math.Max(a, b) ? Hit : c == a ? OnFirst : c == b ? OnSecond : Outside;
    }

    /// <summary>What a shot brings to the seat's coins, to the pot and to its score.</summary>
    public static (int Coins, int Pot, int Score) Settle(int result, int ante, int stake, int pot)
    {
        var won = Math.Min(ante, pot);
        return result == Hit ? (stake, -won, stake - won) : (-stake, stake, -(ante + stake));
    }

    /// <summary>Takes a card from anywhere in the pile.</summary>
    public static string Draw(List<string> pile)
    {
        var at = Rng.Int(0, pile.Count);
        var card = pile[at];
        pile.RemoveAt(at);
        return card;
    }
}
