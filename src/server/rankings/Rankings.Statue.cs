/*
 * Shows the month's first payer as a statue and lets players bow to it. Pass compares the first
 * payer with the face in _carved and, on a change, sends online players on that map a new statue.
 * StatueFor builds it afresh for each call from PayersOf, and PayHomage uses the same method to
 * check that the player stands near it.
 */
namespace Server;

// The statue of whoever has topped up the most this month.
internal sealed partial class Rankings
{
    private const long Statue = 7113, StandsForRole = 3, HomageLine = 5305, Thanks = 500;

    /// <summary>The blessing is for the role that bows.</summary>
    internal static readonly Once Homage = new("homage", Each.Role, Per.Day);

    private readonly Pause _pause = new(1);
    /// <summary>
    /// Empty until the first comparison, which just remembers the face and sends nothing.
    /// </summary>
    private (long Rid, string Name, long Image, long Mount, long Wings)? _carved;

    /// <summary>Whoever stands before the statue sees it change.</summary>
    internal override void Pass(double seconds)
    {
        if (!_pause.Ends(seconds) || PayersOf(ThisMonth) is not [var first, ..])
            return;
        var face = (first.rid, first.name, first.imageId, first.ridePetImage, WingsOf(first.rid));
        var isOther = _carved != null && _carved != face;
        _carved = face;
        foreach (var player in Players.Values.Where(player => isOther && player.Online))
        {
            if (StatueFor(player).FirstOrDefault() is not { } statue)
                continue;
            // The removal stands before the statue in the list, as both have the same rid.
            var former = new RoleAttr { rid = statue.rid, aoiDelete = true, aoiDelMap = statue.map };
            player.Send(new Role_RoleInfoList.request { roleAttr = [former, statue] });
        }
    }

    internal IEnumerable<RoleAttr> StatueFor(Player player)
    {
        // Yields nothing for players on another map.
        if (Tables.GetNpcByID(Statue) is not { } place || place.map != player.Role.map || PayersOf(ThisMonth) is not [var first, ..])
            yield break;
        var statue = People.Person(place);
        (statue.imageId, statue.ridePetImage) = (first.imageId, first.ridePetImage);
        statue.useWingId = WingsOf(first.rid);
        statue.npcExtraType = StandsForRole;
        statue.npcExtraId = first.rid;
        statue.name = $"{first.name}_{(long)TextId.TopPayer}";
        statue.addScriptList = [HomageLine];
        yield return statue;
    }

    /// <summary>
    /// Looked up live, as payers are listed without wings; 0 for townspeople.
    /// </summary>
    private long WingsOf(long rid) => Players.GetValueOrDefault(rid)?.Role.useWingId ?? 0;

    /// <summary>Once a day it brings luck. Somebody else may have become the first while the player was reading.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> PayHomage(Player player, RechargeRankProtocl_MobaiRechargeNpc.request q)
    {
        // Read before the ledger is written, to tell a second bow from one too far away.
        var hasPaid = World.Ledger.Has(player, Homage);
        var isOK = !hasPaid
            && StatueFor(player).Any(statue => World.Talks.IsNear(player, statue.map, statue.nowPos.x, statue.nowPos.y));
        if (isOK)
        {
            World.Ledger.Note(player, Homage);
            World.Bag.Earn(player, (ECurrecyType.Stone, Thanks));
        }

        yield return Tell(isOK ? TextId.HomagePaid : hasPaid ? TextId.HomagePaidToday : TextId.TooFarAway);
        yield return new RechargeRankProtocl_MobaiRechargeNpc.response { isOK = isOK };
    }
}
