namespace Client;

// What the server tells in numbers, told to the player in words.
public partial class GameMainHandler
{
    public void OnSystemNotifyRequest(MessageRouteArg arg)
    {
        if (arg.notifyArg is not { } n)
            return;

        if (arg.notifyType == 50)
            CallWaiter.CallBackByConditios(() => Me.roleAttr.map == 889, () => Common.ShowCountDown(Text(31618), n.interval, 889, false));
        else if (CountDown(arg.notifyType) is { } counted)
            Common.ShowCountDown(Text(counted), arg.notifyType == 39 ? -99999 : n.interval, Me.roleAttr.map, false);
        else if (SystemNotice(arg.notifyType, n) is { } text)
            ShowTip(text);
    }

    public void TeamNotifyRequest(MessageRouteArg arg)
    {
        var name = StringUtil.TypedName(arg.teamInfos?.FirstOrDefault()?.name);
        long? text = arg.notifyOperate switch
        {
            1 => arg.result ? null : 70609,
            2 => arg.result ? 70610 : 70611,
            3 => 70612,
            4 => 70613,
            5 => 70614,
            6 => 70615,
            7 => 70616,
            8 => 70617,
            10 => 70618,
            11 => 6011,
            12 => 70620,
            13 => 70619,
            14 or 15 or 17 or 20 => null,
            16 => 70621,
            18 => 70623,
            19 => 70624,
            21 => 70625,
            22 => 70626,
            23 => 70622,
            24 => 70627,
            25 => 70628,
            _ => 70629,
        };
        if (text is { } id)
            Tip(id, id == 70629 ? arg.notifyOperate : name);
    }

    private static void ShowTip(string text) => UITool.ShowRollTipMsgBox(text, isSendToChat: true);

    private static long? CountDown(long kind) => kind switch { 8 => 10000354, 11 => 10000355, 39 => 10000425, 51 => 31619, _ => null };

    private static string? SystemNotice(long kind, CommonNotifyArg n) => kind switch
    {
        1 => Text(10000338),
        3 => Text(10000349, n.rideLevel),
        4 => Text(10000350, PetAt(n.petIndex), n.trans),
        5 => Text(10000351),
        6 => Text(10000352),
        7 => Text(10000353),
        10 => Text(10000357, Manor(n.manorId)),
        12 => Text(10000358),
        13 => Text(10000359, Manor(n.manorId)),
        15 => Text(10000361, PetAt(n.petIndex), Item(n.itemId), n.itemNum),
        17 => Text(10000363, StringUtil.TypedName(n.name)),
        18 => Text(10000364, StringUtil.TypedName(n.name)),
        19 => Text(10000365, StringUtil.TypedName(n.name)),
        20 => Text(10000366),
        21 => Text(10000367, Building(n), n.level),
        22 => Text(10000368, Building(n), FamilyRow(n)?.buildTaskCount ?? 0),
        23 => Text(10000369, Building(n), n.point),
        24 => Text(10000370, n.point),
        25 => Text(10000371),
        26 => Text(10000372, DataManager.Instance.GetItemNameById(n.itemId)),
        27 => Text(10000373, DataManager.Instance.GetPetNameById(n.petId)),
        28 => Text(10000379, Common.GetCurrencyTypeImage((RewardType)n.currency), n.price),
        29 => Text(10000382),
        30 => Text(10000385, PetAt(n.petIndex), n.time),
        31 => Text(10000386, PetAt(n.petIndex)),
        32 when n.type is >= 1 and <= 4 => Text(10000393 + n.type, PetAt(n.petIndex)),
        33 when n.type is >= 1 and <= 4 => Text(10000397 + n.type, PetAt(n.petIndex)),
        34 => Text(10000387),
        35 => Text(10000388, Singleton<PetLogic>.Instance.GetPetNameById(n.petId)),
        36 => Text(10000391, PetAt(n.petIndex), DataManager.Instance.GetSkillName(n.skillId, n.skillLevel), Common.m_Configs?.GetSkillByID(n.skillId, null)?.skillIcon ?? ""),
        37 => Text(10000403, PetAt(n.petIndex), n.time),
        38 => Text(10000413, Map(n.map), n.count),
        40 => Text(30585, DataManager.Instance.GetItemNameById(n.itemId), n.itemNum),
        41 when n.currency is 1 or 2 or 3 or 8 => Text(n.currency switch { 1 => 30583, 2 => 30582, 3 => 30581, _ => 30584 }, n.point),
        42 => Text(30586, DataManager.Instance.GetTaskName(n.itemId)),
        44 => Text(30612, n.point),
        46 => Text(30016, Item(n.itemId), n.itemNum),
        47 when Common.m_Configs?.GetRideByID((int)n.price, null) != null => Text(10000223, DataManager.Instance.GetRideShowName(n.price)),
        48 => Text(31449),
        49 => FreeNotice(n),
        _ => null,
    };

    /// <summary>A sentence whose text the server names itself.</summary>
    private static string? FreeNotice(CommonNotifyArg n) => (n.type, n.isStr) switch
    {
        (-1, _) => Text(n.point, Common.m_Configs?.GetItemByID(n.itemId, null)?.imageId ?? 0, DataManager.Instance.GetItemNameById(n.itemId), n.itemNum),
        (_, 3) => Text(n.point, DataManager.Instance.GetPetNameById(n.petId)),
        (_, 2) => Common.m_Configs?.GetFamilyManorByID(n.rid, null) is { } manor ? Text(n.point, Text(manor.name, 0, "", 0, true), n.itemId, n.itemNum) : null,
        (_, 1) => Text(n.point, n.str1 ?? "", n.str2 ?? "", n.str3 ?? ""),
        _ => Text(n.point, n.rid, n.itemId, n.itemNum),
    };

    private static string PetAt(long petIndex) => Singleton<PetLogic>.Instance.GetPetName(petIndex, 0);
    private static string Item(long itemId) => Singleton<ItemLogic>.Instance.GetItemName(itemId);
    private static string Manor(long id) => Common.m_Configs?.GetFamilyManorByID(id, null) is { } row ? Text(row.name) : "";
    private static string Map(long id) => Common.m_Configs?.GetMapNameByID((int)id, null) is { } row ? Text(row.mapName) : "";
    private static FamilyDefine? FamilyRow(CommonNotifyArg n) => Common.m_Configs?.GetFamilyBybuildType((guildBuildType)n.buildType, null);
    private static string Building(CommonNotifyArg n) => FamilyRow(n) is { } row ? Text(row.buildName, 0, "gold", 0) : "";
}
