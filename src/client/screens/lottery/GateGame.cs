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

/// <summary>A card is a picture with its rank and its suit on it.</summary>
public static class CardFace
{
    private const float Turning = 0.5f;

    public static void Open(Image card, string text)
    {
        var (suit, value) = (GateGame.SuitOf(text), $"{GateGame.ValueOf(text)}");
        card.Sprite = UITool.GetPaiDi(value);
        Part(card, 0).Sprite = UITool.GetPaiNum(suit, value);
        Part(card, 1).Sprite = UITool.GetPaiHua(suit);
        Part(card, 0).SetActiveEx(true);
        Part(card, 1).SetActiveEx(true);
    }

    public static void Close(Image card)
    {
        card.Sprite = UITool.FromAtlas("uispr_poker", "img_Poker_bei");
        Part(card, 0).SetActiveEx(false);
        Part(card, 1).SetActiveEx(false);
    }

    /// <summary>Turns cards on their upright edge and shows their other side.</summary>
    public static IEnumerator Turn(IReadOnlyList<Image> cards, float size, Action<Image, int> flip)
    {
        foreach (var card in cards)
            Tween.Scale(card.Node, new(0, size, 1), Turning);
        yield return Wait.Seconds(Turning);
        foreach (var (i, card) in cards.Index().Where(c => c.Item.Alive()))
        {
            flip(card, i);
            Tween.Scale(card.Node, new(size, size, 1), Turning);
        }

        yield return Wait.Seconds(Turning);
    }

    public static List<Image> Of(Node holder) => [.. holder.Children.Select(card => card.Get<Image>()).OfType<Image>()];

    private static Image Part(Image card, int child) => card.Node.Children[child].Get<Image>()!;
}
