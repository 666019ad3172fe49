/*
 * Shared events, created once for the whole program, so that senders and listeners meet without
 * references to each other.
 */
namespace Client;

public static partial class EventManager
{
    public static readonly FEvent<RoleNormalEvent> OnClickRole = new();
    public static readonly FEvent<NpcMenuButtonInfo> OnTaskFuncHandler = new();
    public static readonly FEvent<RoleNormalEvent> OtherRoleCreateByAOI = new();
    public static readonly FEvent<UIRoleResult> OnSendUIRole = new();
}
