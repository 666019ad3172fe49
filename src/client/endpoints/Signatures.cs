namespace Client;

// What other rooms call of this one, until it is built.
public static partial class ClientSendProtocolMsg
{
    public static extern void SendRoleLogin(long rid);
    public static extern void SendSystemHeart(long rid);
    public static extern void SendBattleBattlePlayOver(long rid);
    public static extern void SendBattleAllInfo(long rid);
    public static extern void SendGetRoleItemInfo(long rid, long itemIndex);
    public static extern void SendGetRolePetInfo(long rid, long itemIndex);
    public static extern void SendGetNewShopGoodByIndex(long type, long uniqueIndex, long sellerRid);
    public static extern void SendNewGetRandomPkRoleStatus();
}
