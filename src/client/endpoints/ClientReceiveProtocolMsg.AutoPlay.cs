/*
 * Takes in messages about automatic play, handing some answers to Say and broadcasting others
 * through EventManager for listeners.
 */
namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles]
    public static void SendCatchPetSettingCleanDelInfo(WaiGua_CatchPetSettingCleanDelInfo.response answer, long rid) => Say(answer, rid);

    /// <summary>
    /// This one is a request, not an answer; listeners get just the pet's id and the role's.
    /// </summary>
    [Handles]
    public static void SendCatchPetFreshDelInfo(WaiGua_CatchPetFreshDelInfo.request told, long rid) =>
        EventManager.OnCatchPetFreshDelInfo.BroadcastMessage(told.petId, rid);

    [Handles]
    public static void SendAutoRolePointSet(WaiGua_AutoRolePointSet.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendAutoEatOffLineItem(WaiGua_AutoEatOffLineItem.response answer, long rid) => Say(answer, rid);

    /// <summary>
    /// Broadcast without looking at isOK.
    /// </summary>
    [Handles]
    public static void SendNomalSettingHandleHeal(WaiGua_NomalSettingHandleHeal.response answer, long rid) =>
        EventManager.OnNomalSettingHandleHeal.BroadcastMessage(answer, rid);
}
