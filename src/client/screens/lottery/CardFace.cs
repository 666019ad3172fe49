namespace Client;

/// <summary>A card is a picture with its rank and its suit on it.</summary>
public static class CardFace
{
    public const float Flight = 0.5f;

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

    /// <summary>A card with its face down, on its way from the pile to a seat.</summary>
    public static void Deal(Scope scope, Image pile, Node holder, float size)
    {
        var card = scope.Copy(pile, holder);
        Close(card);
        card.Node.Position = pile.Node.Position;
        card.SetActiveEx(true);
        Tween.Move(card.Node, holder.Position, Flight);
        Tween.Scale(card.Node, new(size, size, 1), Flight);
    }

    /// <summary>Lays cards side by side, as far apart as their holder is wide. A single one lies in the first place.</summary>
    public static void Spread(IReadOnlyList<Image> cards, Node holder, float width)
    {
        var free = holder.Box!.Rect.Width - width;
        foreach (var (i, card) in cards.Index())
            Tween.MoveLocal(card.Node, new(free / Math.Max(cards.Count - 1, 1) * i - free / 2, 0, 0), Flight);
    }

    public static void Clear(Node holder) => holder.Children.ToList().ForEach(card => card.Destroy());

    public static List<Image> Of(Node holder) => [.. holder.Children.Select(card => card.Get<Image>()).OfType<Image>()];

    private static Image Part(Image card, int child) => card.Node.Children[child].Get<Image>()!;
}

/// <summary>Coins between the seats of a table and its pot.</summary>
public static class TableCoins
{
    private const int Most = 10, Hops = 5;

    public static bool AreFlying(Node pot) => pot.Children.Any(coin => coin.Active);

    /// <summary>One after the other, at some tables after a dance. Coins that have arrived are used again.</summary>
    public static void Fly(Scope scope, Image coin, Node pot, Vector3 from, Vector3 to, int amount, bool dances = false)
    {
        for (var i = 0; i < Math.Min(amount, Most); i++)
        {
            var flying = pot.Children.FirstOrDefault(idle => !idle.Active) ?? scope.Copy(coin, pot).Node;
            var start = dances ? from + new Vector3(0.12f * i - 0.6f, 0, 0) : from;
            (flying.Position, flying.Active) = (start, true);
            void Leave(float seconds) => Tween.Move(flying, to, seconds).OnDone(() => flying.Active = false);
            if (dances)
                Tween.Jump(flying, start, 0.3f, Hops, 0.5f + 0.2f * i).OnDone(() => Leave(0.4f + 0.1f * i));
            else
                Leave(0.3f + 0.2f * i);
        }
    }
}
