namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public static partial class EventManager
{
    public static readonly FEvent<UINewCreateRoleHeadScreen> OnSelectNewCreateRoleHead = new();
}
