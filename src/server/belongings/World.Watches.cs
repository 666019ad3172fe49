namespace Server;

// Pets that eat spirit stones grow no further than to some levels before they have kept watch with their owner.
public sealed partial class World
{
    internal static bool WaitsForWatch(PetInfo pet) => pet.levelUpLimit is [var limit, ..] && pet.level == limit;

    /// <summary>Keeps the levels that are still to come. Without any there is a level that no pet has, as an empty list wouldn't reach the player.</summary>
    internal void SetWatches(PetInfo pet)
    {
        if (Tables?.GetConfig().eatSpriteStonePet.Contains((int)pet.petId) == true)
            pet.levelUpLimit = [.. (pet.levelUpLimit ?? [.. Tables.MMWatch.Select(watch => watch.ID)]).Where(level => level >= pet.level).DefaultIfEmpty()];
    }

    internal static IEnumerable<SprotoTypeBase> GoOnWatch(Player player, NewPet_MMWatchSceneFly.request q)
    {
        var (world, role) = (player.World, player.Role);
        var watch = IsFree(player) && player.Pets.GetValueOrDefault(q.petIndex) is { } pet && WaitsForWatch(pet) ? world.Tables?.GetMMWatchByID(pet.level, null)?.WatchInfo : null;
        yield return new NewPet_MMWatchSceneFly.response { isOK = watch != null };
        if (watch == null)
            yield break;
        player.BeforeWatch ??= (role.map, role.nowPos.x, role.nowPos.y);
        world.Travel(player, watch.map, watch.x, watch.y);
    }

    internal static IEnumerable<SprotoTypeBase> EndWatch(Player player, NewPet_MMWatchSceneFlyOver.request q)
    {
        var world = player.World;
        var isOK = IsFree(player) && player.Pets.GetValueOrDefault(q.petIndex) is { } pet && WaitsForWatch(pet)
            && world.Tables?.GetMMWatchByID(pet.level, null)?.WatchInfo?.map == player.Role.map;
        if (isOK)
        {
            world.HaveWatched(player, player.Pets[q.petIndex]);
            if (player.BeforeWatch is var (map, x, y))
                world.Travel(player, map, x, y);
            player.BeforeWatch = null;
        }

        yield return new NewPet_MMWatchSceneFlyOver.response { isOK = isOK, petIndex = q.petIndex };
    }

    /// <summary>Others can be paid to keep watch.</summary>
    internal static IEnumerable<SprotoTypeBase> PayForWatch(Player player, NewPet_OneKeyMMWatch.request q)
    {
        var world = player.World;
        var isOK = player.Pets.GetValueOrDefault(q.petIndex) is { } pet && WaitsForWatch(pet)
            && world.Tables?.GetConfig().MMWatchOneKeyCost.ElementAtOrDefault((int)q.costIndex - 1) is { } price && world.Settle(player, [price]);
        if (isOK)
            world.HaveWatched(player, player.Pets[q.petIndex]);
        yield return new NewPet_OneKeyMMWatch.response { isOK = isOK, petIndex = q.petIndex };
    }

    /// <summary>What the pet has learned while it waited counts now.</summary>
    internal void HaveWatched(Player player, PetInfo pet)
    {
        pet.levelUpLimit = [.. pet.levelUpLimit!.Skip(1).DefaultIfEmpty()];
        GainExperience(pet, 0);
        Tell(player, pet);
    }
}

public sealed partial class Player
{
    /// <summary>Where the role was before it went on a watch.</summary>
    internal (long Map, long X, long Y)? BeforeWatch;
}
