/*
 * Carries out what menu lines offer: a fight, a journey, a saved place, rest, buffs and a quiz.
 * Answer finds the rule by the func of the line's script, checks its needs and passes on the
 * messages that it returns. The fight and the journey are paid through TakeFare, buffs through the
 * bag. The quiz keeps its daily record in the ledger under Answered, which Judge writes and
 * AnsweredBy reads. GoBack answers a client's request instead of a menu line, and uses the place
 * that SavePoint has stored.
 */
using System.Globalization;

namespace Server;

// What people do for those who talk to them.
internal sealed partial class Talks
{
    private const long HourOfBuff = 3600, QuizPrize = 200;

    /// <summary>People pay each role that answers, once a day for each question.</summary>
    internal static readonly Once Answered = new("answer", Each.Role, Per.Day);

    [Word("fightBattle")]
    internal IEnumerable<SprotoTypeBase> Spar(Player player, Talk talk)
    {
        if (TakeFare(player, talk.Line) is { } refusal)
            return [refusal];
        World.Battles.Challenge(player, talk.Npc, foe: Tables.GetMonsterByID(talk.Line.script?.petId ?? 0));
        return [];
    }

    [Word("transferRole", Needs = Needs.OwnWay)]
    internal IEnumerable<SprotoTypeBase> BringSomewhere(Player player, Talk talk)
    {
        if (talk.Line.script is not { map: > 0 } to)
            return [Tell(TextId.NotOpenYet)];
        if (player.Role.level < to.level)
            return [Tell(TextId.PlaceNeedsLevel, to.level.ToString(CultureInfo.InvariantCulture))];
        // TakeFare has already taken the things when it returns null, so it stands after the other
        // checks. A player below the level keeps his fare.
        if (TakeFare(player, talk.Line) is { } refusal)
            return [refusal];
        World.Walking.Travel(player, to.map, to.x, to.y);
        return [];
    }

    [Word("savePoint")]
    internal IEnumerable<SprotoTypeBase> SavePoint(Player player, Talk talk)
    {
        var role = player.Role;
        if ((role.bornMap, role.bornX, role.bornY) == (role.map, role.nowPos.x, role.nowPos.y))
            return [Tell(TextId.RecordSetHere)];
        role.bornMap = role.map;
        role.bornX = role.nowPos.x;
        role.bornY = role.nowPos.y;
        return [player.Changed(new() { bornMap = role.bornMap, bornX = role.bornX, bornY = role.bornY })];
    }

    /// <summary>
    /// Heed adds Needs.Peace to words only, so this rule names it itself.
    /// </summary>
    [Rule(Needs.Peace | Needs.OwnWay)]
    internal IEnumerable<SprotoTypeBase> GoBack(Player player, Role_BackRecord.request q)
    {
        var role = player.Role;
        if (role.bornMap > 0)
            World.Walking.Travel(player, role.bornMap, role.bornX, role.bornY);
        else
            World.Walking.Travel(player, World.StartMap, World.StartX, World.StartY);
        yield return new Role_BackRecord.response();
    }

    [Word("resetHpMp")]
    internal IEnumerable<SprotoTypeBase> Rest(Player player, Talk talk)
    {
        var role = player.Role;
        (role.hp, role.mp) = (role.hpMax, role.mpMax);
        yield return player.Changed(new() { hp = role.hp, mp = role.mp });
        foreach (var pet in player.Pets.Values)
            (pet.hp, pet.mp) = (pet.hpMax, pet.mpMax);
        if (player.Pets.Count > 0)
            yield return new Pet_PetInfo.request { petInfo = player.Pets };
        yield return Tell(player.Pets.Count > 0 ? TextId.RestedWell : TextId.RestedAlone);
    }

    [Word("addBeautyBuff", "addLuckBuff")]
    internal IEnumerable<SprotoTypeBase> SellBuff(Player player, Talk talk)
    {
        // Both words run the same code; the first offer with a buff in the NPC's own arguments
        // decides what is sold.
        if (talk.Npc.npcArgs.OrEmpty().Find(offer => offer.addBuff > 0) is not { } offer)
            return [Tell(TextId.NotOpenYet)];
        // A role without this buff compares null with Now, which is false, so the sale goes on.
        if (player.Role.newRolebuffs?.GetValueOrDefault(offer.addBuff)?.buffOverTime > Now)
            return [Tell(TextId.BuffStillWorks)];
        if (!World.Bag.Pay(player, ((ECurrecyType)offer.currency, offer.price)))
            return [];
        // An offer without a time lasts 3600: bought at 1000, it ends at 4600.
        player.Last(offer.addBuff, Now + (offer.buffTime > 0 ? offer.buffTime : HourOfBuff));
        return [Tell(TextId.BuffWorks, Tables.GetRoleBuffByID(offer.addBuff)?.Name ?? "")];
    }

    /// <summary>The first answer in the table is the right one; clients show them in any order.</summary>
    [Word("NpcAnwser")]
    internal IEnumerable<SprotoTypeBase> Judge(Player player, Talk talk)
    {
        // The question must be one of this NPC's own, or a client could answer any question in the
        // table here.
        if (!talk.Npc.topicArg.OrEmpty().Contains(talk.Chosen.answerId) || !IsRight(talk.Chosen))
            return [Tell(TextId.WrongAnswer)];
        // Wrong answers return before this and leave no note, so a player may try again the same
        // day.
        if (World.Ledger.Has(player, Answered, talk.Chosen.answerId))
            return [Tell(TextId.AnsweredToday)];
        World.Ledger.Note(player, Answered, talk.Chosen.answerId);
        World.Bag.Earn(player, (ECurrecyType.Stone, QuizPrize));
        return [AnsweredBy(player), Tell(TextId.RightAnswer)];
    }

    internal Npc_Answered.request AnsweredBy(Player player) => new() { topics = World.Ledger.PartsOf(player, Answered) };

    /// <summary>
    /// A picture counts before a text: with img 0 and txt 40, the result must be 40. An unknown
    /// question or an empty answer list is never right.
    /// </summary>
    internal bool IsRight(NpcInteractArgInfo chosen) =>
        Tables.GetAnswerByID((int)chosen.answerId)?.answerInfo is [var right, ..]
            && chosen.result == (right.img > 0 ? right.img : (long)right.txt);

    /// <summary>Takes the things that a service costs, some of them from everybody who comes along; if any are missing, none.</summary>
    private SprotoTypeBase? TakeFare(Player player, NpcScriptDefine line)
    {
        var party = player.Followers.Where(member => !member.IsScripted).Prepend(player).ToList();
        List<(Player By, long Id, long Number)> parts = [(player, line.script?.itemId ?? 0, 1)];
        foreach (var row in line.anwserinfo.OrEmpty())
        {
            parts.Add((player, row.needItemId, row.needItemNum));
            parts.AddRange(party.Select(member => (member, row.needAllItem, (long)row.needItemNum)));
        }

        // Parts without an item or a number drop out, and the rest are added up for each payer and
        // item. If the script asks for one of item 50 and a row for two more, WhyNot is asked
        // about 3; checked apart, both would pass with only 2 in the bag.
        var fare = parts.Where(part => part is { Id: >= 1, Number: >= 1 })
            .GroupBy(part => (part.By, part.Id), part => part.Number).ToList();
        // This loop only checks, and the taking waits until everybody has passed. The player who
        // asked hears of a lack, even if a follower has it.
        foreach (var part in fare)
        {
            if (part.Key.By.Belongings.WhyNot(part.Key.Id, part.Sum(), Aim.Use) is not 0 and var lack)
                return Tell(lack);
        }

        fare.ForEach(part => World.Bag.Take(part.Key.By, part.Key.Id, part.Sum()));
        return null;
    }
}
