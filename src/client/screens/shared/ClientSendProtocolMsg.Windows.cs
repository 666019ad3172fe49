/*
 * Tells whether a fight of a role would now disturb what the player sees.
 */
namespace Client;

public static partial class ClientSendProtocolMsg
{
    private static partial bool WouldFightDisturb(long rid)
    {
        var (shown, windows) = (MultiDataMgr<Role>.GetEx(Role.realCurLoginRid).roleAttr, GameUIManager.Instance);
        // Only the role in front and its team can disturb, and nobody does with fastBattleFlg set;
        // a null teamRids counts as empty.
        if (shown.fastBattleFlg || rid != shown.rid && !shown.teamRids.OrEmpty().Contains(rid))
            return false;
        // What a fight has brought comes with the map.
        return !CameraMgr.Instance.IsMapNear || windows.loadingList.Count > 0 || windows.uiContainer.Values.Any(window =>
            window is { isClosing: false, ctrl: { uIType: EUIType.Game, enableMask: true, Node.ActiveInTree: true } });
    }
}
