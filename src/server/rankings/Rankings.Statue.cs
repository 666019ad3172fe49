namespace Server;

// The statue of whoever has topped up the most this month.
internal sealed partial class Rankings
{
    private const long Statue = 7113, StandsForRole = 3, Homage = 5305, Thanks = 500;

    internal IEnumerable<RoleAttr> StatueFor(Player player)
    {
        if (Tables?.GetNpcByID(Statue, null) is not { } place || place.map != player.Role.map || PayersOf(ThisMonth) is not [var first, ..])
            yield break;
        var statue = People.Person(place);
        (statue.imageId, statue.ridePetImage) = (first.imageId, first.ridePetImage);
        statue.npcExtraType = StandsForRole;
        statue.npcExtraId = first.rid;
        statue.name = $"{first.name}_{(long)TextId.TopPayer}";
        statue.addScriptList = [Homage];
        yield return statue;
    }

    /// <summary>Once a day it brings luck.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> PayHomage(Player player, RechargeRankProtocl_MobaiRechargeNpc.request q)
    {
        var isOK = player.HomageOn != World.Days.Today
            && StatueFor(player).Any(statue => statue.npcExtraId == q.trid
                && World.Talks.IsNear(player, statue.map, statue.nowPos.x, statue.nowPos.y));
        if (isOK)
        {
            player.HomageOn = World.Days.Today;
            World.Bag.Earn(player, (ECurrecyType.Stone, Thanks));
        }

        yield return Tell(isOK ? TextId.HomagePaid : player.HomageOn == World.Days.Today ? TextId.HomagePaidToday : TextId.TooFarAway);
        yield return new RechargeRankProtocl_MobaiRechargeNpc.response { isOK = isOK };
    }
}

public sealed partial class Player
{
    /// <summary>The day of its last homage to the statue.</summary>
    [Kept] internal long HomageOn;
}
