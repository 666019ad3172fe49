/*
 * Adds or merges the partners that the server sends into the role's partnerInfos, and gives the
 * names of partner types.
 */
namespace Client;

/// <summary>
/// The order must match the texts from TextId.PartnerAttacks on, because GetPartnerTypeName counts
/// from there: HEAL is 3, so it takes the text 2 further.
/// </summary>
public enum PartnerType { ALL, ATTACK, DEFENSE, HEAL, ASSIST }

/// <summary>The companions that fight beside a role.</summary>
public partial class PartnerLogic
{
    [Handles]
    public MessageRouteArg? OnPartnerInfoResponse(Partner_PartnerInfo.request told, long rid)
    {
        var partners = MultiDataMgr<Role>.GetEx(rid).partnerInfos;
        var sent = told.partnerInfo.OrEmpty();
        foreach (var (id, partner) in sent)
        {
            // TryAdd fails for a partner already held, whose object is then kept and updated.
            if (!partners.TryAdd(id, partner))
                partners[id].MergeFrom(partner);
        }

        return new() { partnerIds = [.. sent.Keys] };
    }

    public string GetPartnerTypeName(PartnerType type) =>
        type is >= PartnerType.ATTACK and <= PartnerType.ASSIST ? Text(TextId.PartnerAttacks + (type - PartnerType.ATTACK)) : "";
}
