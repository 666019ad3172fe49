/*
 * Holds areas, their servers and the roles on each as nested plain data, kept in one shared
 * instance that GetServerInfoByAreaName searches.
 */
namespace Client;

/// <summary>The servers that the account may play on, and its roles there, in the server's order.</summary>
public class AreaList
{
    public class AreaInfo
    {
        public string m_areaName = "";
        public List<ServreInfo> m_serverList = [];
    }

    public class ServreInfo
    {
        public string m_serverName = "", m_serverNode = "";
        public bool m_isMaintain, m_refer;
        public long m_online, m_openTime, m_maxRole;
        public List<RoleInfo> m_roleList = [];
    }

    public class RoleInfo
    {
        public long m_rid, m_headId, m_imageId, m_level, m_trans, m_lastLoginTime;
        public string m_name = "";
        public long earth, water, fire, wind, physicalAttack, physicalDefense, hpMax, agile;
    }

    public List<AreaInfo> m_areaList = [];
    public long maxNoticeId, type, m_recommendInterval;

    /// <summary>
    /// Compares by the current culture and minds case. An unknown area gives null, a known one its
    /// own list and not a copy, so changes to it show everywhere.
    /// </summary>
    public static List<ServreInfo>? GetServerInfoByAreaName(string areaName) =>
        Singleton<AreaList>.Instance.m_areaList.Find(a =>
            string.Compare(a.m_areaName, areaName, StringComparison.CurrentCulture) == 0)?.m_serverList;
}
