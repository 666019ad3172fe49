namespace Client;

/// <summary>What a role owns of each money. Prices name it by one of several types with the same numbers.</summary>
public static class Purse
{
    extension(RoleAttr role)
    {
        /// <summary>None for what is no money.</summary>
        public long? Owned(ECurrecyType money) => money switch
        {
            ECurrecyType.Diamond => role.denar,
            ECurrecyType.OnLine => role.gold,
            ECurrecyType.Stone => role.stone,
            ECurrecyType.Medal => role.lockDenar,
            ECurrecyType.Active => NetDataManager.Instance.GetRoleActiveTime(role),
            ECurrecyType.Score => role.springCount,
            _ => null,
        };
    }
}
