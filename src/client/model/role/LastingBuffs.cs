namespace Client;

/// <summary>Lasting effects on a role.</summary>
public static class LastingBuffs
{
    public const long Endless = -1;

    extension(RoleAttr role)
    {
        /// <summary>Those that haven't run out.</summary>
        public List<newRolebuffs> LiveBuffs => [.. role.newRolebuffs.OrEmpty().Values
            .Where(buff => buff.buffOverTime == Endless || buff.buffOverTime > TimeUtil.Instance.UnifiedStandardTimeSeconds)];
    }
}
