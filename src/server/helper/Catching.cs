using Discarded = SprotoType.WaiGua_CatchPetSettingDelInfo.response.CatchPetDelInfo;

namespace Server;

/// <summary>Which wild pets roles catch by themselves, and what becomes of those that were caught.</summary>
internal sealed class Catching(World world) : Topic(world)
{
    private const int LongestLog = 200, LongestPage = 50;

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_CatchPetSetting.request q)
    {
        var rule = player.Role.catchPetSetting = (player.Role.catchPetSetting ?? new()).Take(q);
        yield return player.Changed(new() { catchPetSetting = rule });
        yield return new WaiGua_CatchPetSetting.response { isOK = true };
        player.Fight?.CommandByItself(player);
    }

    /// <summary>The newest come first; both numbers count from 1.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Log(Player player, WaiGua_CatchPetSettingDelInfo.request q)
    {
        var log = player.LetGo.GetValueOrDefault(q.petId) ?? [];
        var (skipped, count) = ((int)Math.Clamp(q.beginIndex - 1, 0, log.Count),
            (int)Math.Clamp(q.lastIndex - q.beginIndex + 1, 0, LongestPage));
        return [new WaiGua_CatchPetSettingDelInfo.response
        {
            isOK = true,
            petId = q.petId,
            bigIndex = log.Count,
            list = [.. log.Skip(skipped).Take(count)],
        }];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Clear(Player player, WaiGua_CatchPetSettingCleanDelInfo.request q)
    {
        player.LetGo.Remove(q.petId);
        return [new WaiGua_CatchPetSettingCleanDelInfo.response { isOK = true, petId = q.petId }];
    }

    /// <summary>Uses up a net, if the role has one. Answers how much it helps.</summary>
    internal double ThrowNet(Player player, MonsterDefine kind, bool isByItself)
    {
        var net = player.Belongings.NetFor(kind, isByItself);
        net?.needItems.ForEach(need => World.Bag.Take(player, need.itemId, Math.Max(1, need.itemNum)));
        return Belongings.HelpOf(net);
    }

    /// <summary>Whether one more can be caught.</summary>
    internal bool HasRoom(Player player) => player.Belongings.WhyNotCatch(FreeInDepot(player) > 0) == 0;

    /// <summary>Hands a caught pet over, and does with it what the role was told.
    /// Only the kind that it catches by itself is let go. Answers the pet that it has with it from now on.</summary>
    internal PetInfo? Bring(Player player, MonsterDefine kind, long level)
    {
        World.Pets.Praise(TextId.CaughtRarePet, player.Role.name, kind.ID);
        var pet = World.Pets.Meet(kind, level);
        var rule = player.Role.catchPetSetting ?? new();
        if (rule is { catchPetSettingFlg: true, autoDelete: true } && rule.petId == kind.ID
            && (pet.physicalAttack < rule.gj || pet.physicalDefense < rule.fy || pet.agile < rule.mj))
            Discard(player, pet);
        // Others may have come during the battle.
        else if ((rule.autoSaveDepot || player.Pets.Count >= Pets.Most) && FreeInDepot(player) is > 0 and var place)
        {
            Depots.Place(player.Depot.Pets, pet, place);
            player.Tell(LateNews.Of(TextId.CaughtIntoDepot, (pet.name, 1)));
        }
        else
        {
            var caught = World.Pets.Give(player, pet);
            player.Note(LateNews.Of(TextId.CaughtWithoutYou, (pet.name, 1)));
            return caught;
        }

        return null;
    }

    private void Discard(Player player, PetInfo pet)
    {
        if (!player.LetGo.TryGetValue(pet.petId, out var log))
            player.LetGo[pet.petId] = log = [];
        log.Insert(0, new() { hp = pet.hpMax, gj = pet.physicalAttack, fy = pet.physicalDefense, mj = pet.agile, date = Now });
        if (log.Count > LongestLog)
            log.RemoveAt(LongestLog);
        player.Tell(LateNews.Of(TextId.CaughtTooWeak, (pet.name, 1)));
        player.Send(new WaiGua_CatchPetFreshDelInfo.request { petId = pet.petId });
    }

    private long FreeInDepot(Player player) => Depot.Free(player.Depot.Pets, 1, Depots.PagesOf(player, isPublic: false, ofPets: true));
}

public sealed partial class Player
{
    /// <summary>The caught pets that were let go again, by their kind.</summary>
    [Kept] internal readonly Dictionary<long, List<Discarded>> LetGo = [];
}
