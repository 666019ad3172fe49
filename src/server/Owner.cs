namespace Server;

/// <summary>What each role knows of its account. Whoever logs in with it finds his roles even if nothing of the account itself can be
/// read any more.</summary>
internal sealed class Owner
{
    public Owner()
    {
    }

    public Owner(Account account)
    {
        Name = account.Name;
        Uid = account.Uid;
        Phone = account.Phone;
        Device = account.Device;
        TrustedUntil = account.TrustedUntil;
        Salt = account.Salt;
        Hash = account.Hash;
        Places = account.Places;
    }

    public string Name { get; set; } = "";
    public long Uid { get; set; }
    public string Phone { get; set; } = "";
    public string Device { get; set; } = "";
    public long TrustedUntil { get; set; }
    public byte[] Salt { get; set; } = [];
    public byte[] Hash { get; set; } = [];
    public long Places { get; set; }

    /// <summary>Gives accounts back the roles that they no longer know of, and whatever else they lack.</summary>
    internal static void Reunite(List<Account> accounts, List<(long Rid, Owner Owner)> roles)
    {
        var byName = accounts.DistinctBy(account => account.Name).ToDictionary(account => account.Name);
        var owned = accounts.SelectMany(account => account.Roles).ToHashSet();
        foreach (var (rid, owner) in roles.Where(role => role.Owner.Name.Length > 0).OrderBy(role => role.Rid))
        {
            if (!byName.TryGetValue(owner.Name, out var account))
                accounts.Add(account = byName[owner.Name] = new() { Name = owner.Name });
            owner.Mend(account);
            if (owned.Add(rid))
                account.Roles = [.. account.Roles.Append(rid).Order()];
        }
    }

    private void Mend(Account account)
    {
        if (account.Uid == 0)
            account.Uid = Uid;
        if (account.Phone.Length == 0)
            account.Phone = Phone;
        if (account.Device.Length == 0)
            (account.Device, account.TrustedUntil) = (Device, TrustedUntil);
        // One doesn't fit without the other.
        if (account.Salt.Length == 0 || account.Hash.Length == 0)
            (account.Salt, account.Hash) = (Salt, Hash);
        account.Places = Math.Max(account.Places, Places);
    }
}
