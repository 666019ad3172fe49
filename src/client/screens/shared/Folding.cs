namespace Client;

/// <summary>Handles put a panel at the side of the screen away and bring it back. Their arrow tells which way it will go.</summary>
public static class Folding
{
    public static void Fold(this ButtonBase handle, Node panel, bool away, bool isLeft = false)
    {
        panel.Active = !away;
        handle.Turn(away, isLeft);
    }

    public static void Turn(this ButtonBase handle, bool away, bool isLeft) =>
        handle.Node.Children[^1].LocalAngles = new(0, 0, away == isLeft ? 0 : 180);
}
