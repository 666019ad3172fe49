/*
 * Sends requests that the logic classes decide on themselves: eating or discarding the drugs in a
 * role's bag, and answering challenges and guild invitations. Both bag methods walk the list that
 * Drugs makes up, and send one request for each fitting entry with its whole overlay. The
 * callbacks turn a yes or no into a request.
 */
namespace Client;

// What the model's classes send by themselves.
public partial class ItemLogic
{
    private static readonly int[] _eating = [1003, 1004, 1024];

    public void AutoEatAll(long rid)
    {
        foreach (var (index, item, drug) in Drugs(rid))
        {
            // Find gives 0 when no script is in _eating, and the pattern then skips the drug.
            // Scripts 7 and 1004 send 1004.
            if (drug.scripts.Find(_eating.Contains) is > 0 and var script)
                ClientSendProtocolMsg.SendItemUse(index, item.overlay, script, rid, null, false);
        }
    }

    /// <summary>Throws away every drug that can't be eaten.</summary>
    public void AutoDropAll(long rid)
    {
        foreach (var (index, item, drug) in Drugs(rid))
        {
            if (!drug.scripts.Exists(_eating.Contains))
                ClientSendProtocolMsg.SendItemUse(index, item.overlay, (long)EItemScripts.Discarded, rid, null, false);
        }
    }

    /// <summary>
    /// Items without a row in the tables drop out at the null check, so callers can use Row
    /// unchecked.
    /// </summary>
    private static List<(long Index, ItemInfo Item, ItemDefine Row)> Drugs(long rid) =>
        [.. MultiDataMgr<Role>.GetEx(rid).itemInfos.Select(i => (i.Key, i.Value, Row(i.Value.itemId)!))
            .Where(i => i.Item3?.type == (int)ItemType.DRUG)];
}

public partial class RoleLogic
{
    public partial void AskForBattle(long challenger, string? name, long rid) =>
        AskFor(name, TextId.AskToSpar, rid, yes =>
        {
            if (yes)
                ClientSendProtocolMsg.SendBattlePvPResponse(challenger, rid);
            else
                ClientSendProtocolMsg.SendBattleDeclinePvP(challenger, rid);
        });

    /// <summary>
    /// A no sends nothing here. The id must be a boxed long, as unboxing an int would throw.
    /// </summary>
    public void BattlePvpResponseCallback(bool result, object rid)
    {
        if (result)
            ClientSendProtocolMsg.SendBattlePvPResponse((long)rid, 0);
    }
}

public partial class GuildLogic
{
    public void InviteGuildResponseCallback(bool result, object data) => ClientSendProtocolMsg.SendGuildInviteGuild(result, data, 0);
}

public partial class NetDataManager
{
    private static partial bool IsTest => AccountNetManager.Instance.isLoginTestMode;
}
