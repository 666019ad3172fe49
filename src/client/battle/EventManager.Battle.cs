/*
 * Holds a client-wide event that hands listeners a RoleBattleEvent.
 */
namespace Client;

public static partial class EventManager
{
    public static readonly FEvent<RoleBattleEvent> OnEscapeTweenFinish = new();
}
