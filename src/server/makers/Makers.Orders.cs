/*
 * Carries out typed commands that change a player, his family or the clan wars. WhyNotNow names
 * what stands in the way at the moment, such as a full bag, and Do turns the words into numbers
 * and passes them to the method for that order. Those methods check the words against the tables
 * before they change anything, and answer the tip to show, or null if nothing was done. Limits
 * that only WhyNotNow knows are not checked again in Do, so it has to be asked first.
 */
using System.Globalization;

namespace Server;

// What each command does. None of them does half of it.
public sealed partial class Makers
{
    /// <summary>Why a command can't be carried out now, however right its words are; 0 if it can.</summary>
    private TextId WhyNotNow(Player player, Order order, string[] words) => order switch
    {
        Order.GetItem when !player.Belongings.HasRoom(Number(words[0]), Number(words[1])) => TextId.BagIsFull,
        Order.GetPet when player.Pets.Count >= Pets.Most => TextId.PetPlacesAreFull,
        Order.Transfer or Order.PetTurn or Order.RoleTurn => Needs.Peace.FaultOf(player),
        Order.Family when World.Families.Of(player) == null => TextId.YouHaveNoFamily,
        _ => 0,
    };

    /// <summary>What was done; nothing if the words make no sense here.</summary>
    private Other_SystemTip.request? Do(Player player, Order order, string[] words)
    {
        // All three are read whatever the order, so the array needs at least three entries, even
        // if some are empty. Number allows digits only: "12" gives 12, while "", "-5" and "1.5"
        // give -1, which the methods below have to turn down.
        var (first, second, third) = (Number(words[0]), Number(words[1]), Number(words[2]));
        return order switch
        {
            Order.GetItem => GiveItem(player, first, second),
            Order.GetPet => GivePet(player, first),
            Order.Transfer => Bring(player, first, second, third),
            Order.SetRole => World.Levels.Set(player, first) ? Tell(TextId.MakerSetLevel, $"{first}") : null,
            Order.SetCurrency => SetMoney(player, (ECurrecyType)first, second),
            Order.FinishTask => World.Tasks.Finish(player, first) ? Tell(TextId.MakerFinishedTask, $"{first}") : null,
            Order.PetTurn => RenewPet(player, first),
            Order.RoleTurn => RenewRole(player),
            Order.Family => GiveManor(player, first),
            Order.ClanWars => World.Wars.Set(first, second) ? Tell(TextId.MakerSetWar, $"{first}", $"{second}") : null,
            _ => null,
        };
    }

    /// <summary>-1 for whatever is no number, or too large for one.</summary>
    private static long Number(string word) =>
        int.TryParse(word, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : -1;

    private Other_SystemTip.request? GiveItem(Player player, long id, long number)
    {
        // This stops 0 as well as the -1 of an unreadable number. Room in the bag is not looked at
        // here but in WhyNotNow.
        if (number < 1 || Tables.GetItemByID(id) is not { } kind)
            return null;
        World.Bag.Give(player, id, number);
        return Tell(TextId.MakerGaveItem, kind.Name, $"{number}");
    }

    private Other_SystemTip.request? GivePet(Player player, long id)
    {
        // An unreadable word arrives as -1 and has to fail this lookup. The limit on the number of
        // pets is kept by WhyNotNow.
        if (Tables.GetMonsterByID(id) is not { } kind)
            return null;
        Pets.Present(player, World.Pets.Give(player, kind, 1));
        return Tell(TextId.MakerGavePet, kind.Name);
    }

    private Other_SystemTip.request? Bring(Player player, long map, long x, long y)
    {
        // Comparing with true covers both cases: no ground for this map gives null, and a closed
        // place gives false.
        if (World.GroundOf(map)?.IsOpen(x, y) != true)
            return null;
        World.Walking.Travel(player, map, x, y);
        return Tell(TextId.MakerMovedYou, $"{map}", $"{x}", $"{y}");
    }

    private Other_SystemTip.request? SetMoney(Player player, ECurrecyType kind, long amount)
    {
        // The kind was cast from a typed number and may be no defined currency at all, so only the
        // listed ones pass.
        if (amount < 0
            || kind is not (ECurrecyType.Diamond or ECurrecyType.OnLine or ECurrecyType.Stone or ECurrecyType.Medal or ECurrecyType.Active))
            return null;
        // The command names the final amount, but Earn takes a difference: with 300 owned and 100
        // asked for, it gets -200. Owning none counts as 0. Active has its own way of being set
        // and takes the amount as it is.
        if (kind == ECurrecyType.Active)
            World.Days.SetActive(player, amount);
        else
            World.Bag.Earn(player, (kind, amount - (player.Role.Owned(kind) ?? 0)));
        return Tell(TextId.MakerSetMoney, $"{(long)kind}", $"{amount}");
    }

    private Other_SystemTip.request? RenewPet(Player player, long kind)
    {
        // The number is the pet's kind, not its place; of several of that kind the first found is
        // taken.
        if (player.Pets.Values.FirstOrDefault(pet => pet.petId == kind) is not { } pet)
            return null;
        World.Strays.Renew(pet);
        // Told after Renew, so that the player gets the renewed values; the tip reads trans after
        // it, too.
        Pets.Tell(player, pet);
        return Tell(TextId.MakerRenewedPet, pet.name, $"{pet.trans}");
    }

    /// <summary>
    /// It needs no words and so can't fail on them, which is why the answer is not nullable.
    /// </summary>
    private Other_SystemTip.request RenewRole(Player player)
    {
        World.Character.Renew(player);
        // The text is put together after Renew and shows the new trans.
        return Tell(TextId.MakerRenewedRole, $"{player.Role.trans}");
    }

    /// <summary>To the family of whoever asks.</summary>
    private Other_SystemTip.request? GiveManor(Player player, long manor)
    {
        // The family is looked up again because it is needed below. An unknown manor ends here,
        // before anything changes hands.
        if (World.Families.Of(player) is not { } family || Tables.ManorSet.Exists(row => row.ID == manor) != true)
            return null;
        World.Manors.Hand(manor, family);
        return Tell(TextId.MakerGaveManor, $"{manor}", family.Name);
    }
}
