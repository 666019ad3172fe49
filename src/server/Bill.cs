namespace Server;

/// <summary>Things, money and pets that somebody is to give: all of it or nothing, and then the player hears what is missing.</summary>
internal sealed class Bill(World world, Player player, IEnumerable<long>? chosen = null)
{
    private readonly HashSet<long> _chosen = [.. chosen ?? []];
    private readonly List<requireInfo> _things = [];
    private readonly Dictionary<ItemInfo, long> _taken = [];
    private readonly Dictionary<ECurrecyType, long> _money = [];
    private readonly HashSet<PetInfo> _pets = [];
    private readonly List<(long, long)> _gains = [];

    public void Add(requireInfo need)
    {
        if (need.itemId >= 1)
            _things.Add(need);
        else
            Add(need.currencyType, need.currencyValue);
    }

    public void Add(currencyEnum kind, long amount) => _money[(ECurrecyType)kind] = _money.GetValueOrDefault((ECurrecyType)kind) + amount;

    /// <summary>False for a pet that is given already.</summary>
    public bool Add(PetInfo pet) => _pets.Add(pet);

    /// <summary>Whoever is asked for something else, or has locked what he gives, hears it.</summary>
    public bool Add(PetInfo? pet, requireInfo need)
    {
        var fault = pet == null ? TextId.ChoosePetFirst
            : player.Belongings.WhyNot(pet, need) is not 0 and var lack ? lack : Add(pet) ? 0 : TextId.PetChosenAlready;
        if (fault != 0)
            player.Send(Topic.Tell(fault));
        return fault == 0;
    }

    /// <summary>Pieces of this very pile.</summary>
    public void Add(ItemInfo pile, long number) => _taken[pile] = _taken.GetValueOrDefault(pile) + number;

    /// <summary>What the player gets for all that must find room once it is given.</summary>
    public void Gain(long itemId, long number) => _gains.Add((itemId, number));

    public bool Settle()
    {
        var lack = Charge();
        if (lack == TextId.CurrencyLacking)
            return Bag.Affords(player, Money);
        if (lack != 0)
            player.Send(Explained(lack));
        return lack == 0;
    }

    /// <summary>Names what is missing where things are.</summary>
    private Other_SystemTip.request Explained(TextId lack)
    {
        foreach (var need in lack == TextId.ItemsMissing ? _things : [])
        {
            var asked = Math.Max(1, need.itemNum);
            if (need.itemLevel < 1 && player.Belongings.WhyNot(need.itemId, asked, Aim.Use) == lack
                && world.Tables.GetItemByID(need.itemId) is { } kind)
                return Topic.Tell(TextId.TicketNeeded, kind.Name, $"{asked}");
        }

        return Topic.Tell(lack);
    }

    private (ECurrecyType, long)[] Money => [.. _money.Where(sum => sum.Value > 0).Select(sum => (sum.Key, sum.Value))];

    /// <summary>What is missing; 0 if everything could be given now.</summary>
    public TextId Lack => LackFor(new(_taken));

    /// <summary>Says what is missing, for those who tell it in their own way; 0 if everything has been given.</summary>
    public TextId Charge()
    {
        var taken = new Dictionary<ItemInfo, long>(_taken);
        if (LackFor(taken) is not 0 and var lack)
            return lack;
        world.Bag.Pay(player, Money);
        foreach (var (item, number) in taken.Where(part => part.Value > 0))
            world.Bag.UseUp(player, item, number);
        foreach (var pet in _pets)
            world.Pets.Lose(player, pet.petIndex);
        return 0;
    }

    private TextId LackFor(Dictionary<ItemInfo, long> taken) =>
        player.Belongings.Gather(_things, taken, _chosen) is not 0 and var lack ? lack
            : !Bag.CanPay(player, Money) ? TextId.CurrencyLacking
            : !player.Belongings.HasRoom(_gains, taken) ? TextId.BagIsFull : 0;
}
