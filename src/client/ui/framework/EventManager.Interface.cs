/*
 * Holds events of the interface as static fields, for windows, battle commands, attributes and
 * chat. The fields are readonly, so sender and listener meet at the same object for the whole run,
 * and neither has to know the other.
 */
namespace Client;

public static partial class EventManager
{
    public static readonly FEvent<ScreenBase> OnOpenUI = new();
    public static readonly FEvent<ScreenBase> OnCloseUI = new();
    public static readonly FEvent<EBattleCmdType> OnSelectBattleCmd = new();
    public static readonly FEvent<EBattleCmdType> OnCancelSelectBattleCmd = new();
    public static readonly FEvent<UIRoleAttrScreen, EAttrProgressType> OnAddEleAttr = new();
    public static readonly FEvent<UIRoleAttrScreen, EAttrProgressType> OnSubEleAttr = new();
    public static readonly FEvent<UIRoleBaseAttrScreen, EBaseAttrType> OnAddBaseAttr = new();
    public static readonly FEvent<UIRoleBaseAttrScreen, EBaseAttrType> OnSubBaseAttr = new();
    public static readonly FEvent<SubScreenBase> OnChatCtrl = new();
}
