namespace Client;

/// <summary>Lasting effects on a role.</summary>
public static class LastingBuffs
{
    public const long Endless = -1;

    extension(RoleAttr role)
    {
        /// <summary>Those that haven't run out.</summary>
        public List<newRolebuffs> LiveBuffs => [.. role.newRolebuffs.OrEmpty().Values.Where(IsLive)];

        /// <summary>How many those are, for whoever asks all the time.</summary>
        public int LiveBuffCount
        {
            get
            {
                var count = 0;
                if (role.newRolebuffs is { } buffs)
                    foreach (var (_, buff) in buffs)
                        count += IsLive(buff) ? 1 : 0;
                return count;
            }
        }
    }

    private static bool IsLive(newRolebuffs buff) =>
        buff.buffOverTime == Endless || buff.buffOverTime > TimeUtil.Instance.UnifiedStandardTimeSeconds;
}
