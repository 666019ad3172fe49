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

/// <summary>How the player has left what stands around the map. It closes when another role is shown, and comes back so.</summary>
internal sealed class PanelHabits
{
    public bool IsBarAway, AreIconsAway;

    /// <summary>None as long as the player has left it as it begins.</summary>
    public bool? IsChatTall;

    /// <summary>Where the player has been in the chat last.</summary>
    public ChatMode ChatTab = ChatMode.World;
}
