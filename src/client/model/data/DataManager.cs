namespace Client;

/// <summary>What the tables say, in the player's language.</summary>
public partial class DataManager : SingletonTemplate<DataManager>
{
    /// <summary>The newer way to show characters.</summary>
    public static bool m_isNewImageShow = true;

    /// <summary>The maps on which those who are away wear a mark.</summary>
    public static readonly Dictionary<long, bool> m_levelMapList = [];

    private static Configs Rows => Common.m_Configs;
    private static string Language => LocalStore.GetStringValue(LocalName.Language);

    public bool isOpenPetUpStar => Rows.GetConfig().isOpenPetUpStar;

    public void InitLevelMap()
    {
        m_levelMapList.Clear();
        foreach (var row in Rows.Transfer.Where(t => t.farTeam && t.point != null))
            m_levelMapList[row.point!.map] = true;
    }

    public bool NewRoleInfo() => IsShown("NewRolePanel");
    public bool NewPetManual() => IsShown("NewPetPanel");
    public bool isNewBattleSkillSelcet() => IsShown("FastBattleSkillSelect");
    public bool UseNewBattleDamageShow() => !IsShown("OldBattleDamageShow");

    /// <summary>Whether resistances show only on items of chosen kinds.</summary>
    public bool isHideRoleKx() => Rows.GetConfig().KxSeeItemTypeList.Count > 0;

    public int GetLotteryLuckCount() => Rows.GetLotteryByID(1)?.extraRule.FirstOrDefault()?.rate ?? 0;

    private static bool IsShown(string feature) => Rows.GetUiManagerByID(feature)?.showFlg ?? false;
}
