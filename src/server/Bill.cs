namespace Server;

/// <summary>Things, money and pets that somebody is to give: all of it or nothing, and then the player hears what is missing.</summary>
internal sealed class Bill(World world, Player player, IEnumerable<long>? chosen = null)
{
    private readonly HashSet<long> _chosen = [.. chosen ?? []];
    private readonly List<requireInfo> _things = [];
    private readonly Dictionary<ECurrecyType, long> _money = [];
    private readonly HashSet<PetInfo> _pets = [];

    public void Add(requireInfo need)
    {
        if (need.itemId >= 1)
            _things.Add(need);
        else
            Add(need.currencyType, need.currencyValue);
    }

    public void Add(currencyEnum kind, long amount) => _money[(ECurrecyType)kind] = _money.GetValueOrDefault((ECurrecyType)kind) + amount;

    /// <summary>False for a pet that is given already, or that is in a battle.</summary>
    public bool Add(PetInfo pet) => !Pets.IsFighting(player, pet) && _pets.Add(pet);

    public bool Settle()
    {
        var lack = Charge();
        if (lack != 0)
            player.Send(Topic.Tell(lack));
        return lack == 0;
    }

    /// <summary>Says what is missing, for those who tell it in their own way; 0 if everything has been given.</summary>
    public TextId Charge()
    {
        var taken = new Dictionary<ItemInfo, long>();
        // Those that must be strengthened choose first.
        foreach (var need in _things.OrderByDescending(need => need.itemLevel))
        {
            long open = Math.Max(1, need.itemNum);
            foreach (var item in player.Belongings.PilesOf(need.itemId, Aim.Use, need.itemLevel)
                .Where(i => !need.isSeletItemIndex || _chosen.Contains(i.itemIndex)).OrderByDescending(i => _chosen.Contains(i.itemIndex)))
            {
                var part = Math.Min(open, item.overlay - taken.GetValueOrDefault(item));
                taken[item] = taken.GetValueOrDefault(item) + part;
                open -= part;
            }

            if (open > 0)
                return TextId.ItemsMissing;
        }

        (ECurrecyType, long)[] money = [.. _money.Where(sum => sum.Value > 0).Select(sum => (sum.Key, sum.Value))];
        if (!Bag.CanPay(player, money))
            return TextId.TooLittleMoney;
        world.Bag.Pay(player, money);
        foreach (var (item, number) in taken.Where(part => part.Value > 0))
            world.Bag.UseUp(player, item, number);
        foreach (var pet in _pets)
            world.Pets.Lose(player, pet.petIndex);
        return 0;
    }
}
