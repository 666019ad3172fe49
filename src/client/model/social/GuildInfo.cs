namespace Client;

/// <summary>The family of one role.</summary>
public class GuildInfo : MultiSingleton
{
    public long guildId, guildLevel, guildCreateTime, guildSprite, guildSchedule, guildIcon, guildMemberCount, guildMaxMember,
        guildManor, manorId, guildActivePoint;
    public string? guildName, guildLeader, guildDeclar;

    /// <summary>The newest first.</summary>
    public List<GuildEventInfo>? guildEvents;

    public Dictionary<long, GuildApplyInfo>? guildApplyList;
    public List<GuildBuildInfo>? guildBuildInfos;
    public List<Guild_ManorFightGuildList.request.ManorFightGuildInfo>? guildManorFightGuildInfo;
    public Guild_ManorFightGuildList.request.ManorOwnerInfo? guildManorOwnerInfo;
    public Dictionary<long, ManorGuildInfo>? manorGuildInfo;

    /// <summary>Whether they must be fetched again.</summary>
    public bool refreshGuildInfoFlag = true, refreshGuildMemberInfoFlag = true;

    public bool guildAutoRecive;

    /// <summary>The day on which the player last made each manor's gift.</summary>
    internal readonly Dictionary<long, long> GiftDays = [];
}

/// <summary>The members of that family, its head first.</summary>
public class GuildMemberInfo : MultiSingleton
{
    public Dictionary<long, SprotoType.GuildMemberInfo> m_GuildMemberInfos = [];
    public long m_GuildMemberMaxPage;
}

/// <summary>One page of all families.</summary>
public class GuildList : MultiSingleton
{
    public List<GuildSimpleInfo>? m_GuildListInfo;
    public int m_CurGuildPage = 1, m_MaxGuildPage = 1;
}

public class PKGameInfo : MultiSingleton
{
    public List<Guild_PkGameList.response.PkListInfoA>? pkGameInfoList;
}
