/*
 * Turns answers about the item book and mails into arguments for the interface, and works out
 * texts, cards and fighting time from the roles' records and the configuration. Times are compared
 * in seconds, but getRoleAfkTime returns minutes. It measures against Role.serverTime, whereas
 * isHaveMonthOrJiCard asks TimeUtil and looks only at the current role.
 */
using System.Text;

namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class RoleLogic
{
    public MessageRouteArg? ItemBookResponse(SprotoTypeBase msg, long rid)
    {
        var made = (Item_ItemBook.response)msg;
        return new() { itemBookSuccess = made.success, itemBookItemId = made.itemId };
    }

    public MessageRouteArg? NewEmailInfoResponse(SprotoTypeBase msg, long rid)
    {
        // The pages go over as they are; the total allNum travels in videosMaxPage.
        var mails = (Email_NewEmailInfo.response)msg;
        return new()
        {
            newEmailList = mails.emailInfo,
            newEmailPage = (int)mails.page,
            newEmailAllPage = (int)mails.allPage,
            videosMaxPage = (int)mails.allNum,
        };
    }

    public void ShowRoleMenu(long rid, ChatMsgInfo message) { }

    public string GetJobIcon(JobType job) =>
        job switch { JobType.HUNTER => "hunter", JobType.MAGIC => "mage", JobType.WARRIOR => "warrior", _ => "mask" };

    /// <summary>What a row of attributes adds, one line each.</summary>
    public static string getAttrText(int id)
    {
        // Numbers below 1 give an empty text silently; an unknown number above that is logged as
        // well.
        if (id < 1)
            return "";
        if (Common.m_Configs.GetSkillAttrByID(id) is not { } row)
        {
            Log.Error("getAttrText error:" + id);
            return "";
        }

        var text = new StringBuilder();
        // A gain needs its plus sign, a loss brings its own minus: 5 becomes "+5", -3 stays "-3".
        // GetAttributes has already left out zeros.
        foreach (var (name, value) in GetAttributes(row))
            text.Append("<so c=black>").Append(Text(name)).Append(value >= 1 ? "+" : "").Append(value).Append("#r#r");
        return text.ToString();
    }

    /// <summary>For how many minutes the role may fight by itself.</summary>
    public long getRoleAfkTime(long rid)
    {
        var (role, settings) = (MultiDataMgr<Role>.GetEx(rid).roleAttr, Common.m_Configs.GetConfig());
        // 3 minutes is the floor that tells whether a card has set anything. Cards count in hours,
        // so 2 gives 120; a running jiCard overrides the month card even if it grants less.
        long time = 3;
        if (IsRunning(role.monthCardTime, Role.serverTime))
            time = (settings?.monthCardAfkTime ?? 0) * 60L;
        if (IsRunning(role.jiCardTime, Role.serverTime))
            time = (settings?.jiCardAfkTime ?? 0) * 60L;
        Log.Info("akfTime1:" + time);
        // A card's time is final: neither level nor buffs add to it.
        if (time > 3)
            return time;

        // A row of a lower trans counts whatever its level. At trans 1, level 20, a row for trans
        // 0, level 90 is reached, but one for trans 1, level 30 is not. The largest value wins, in
        // seconds: 7200 gives 120 minutes.
        var reached = settings?.afkInfo.Where(i => i.trans < role.trans || i.trans == role.trans && i.level <= role.level)
            .Select(i => i.value).ToList() ?? [];
        if (reached.Count > 0)
            time = reached.Max() / 60;
        // Each running buff adds its remaining whole minutes, so 90 seconds add 1. Where the time
        // is 0, buffs add nothing.
        if (time > 0)
            time += role.newRolebuffs.OrEmpty().Values.Where(b => b.buffOverTime > Role.serverTime && IsAfkBuff(b.buffId))
                .Sum(b => (b.buffOverTime - Role.serverTime) / 60);
        Log.Info("akfTime:" + time);
        return time;
    }

    /// <summary>
    /// Only entries of hadLoginRid whose value is true count; a role without vip data adds 0.
    /// </summary>
    public static int getAllRoleVipLevel() =>
        Role.hadLoginRid.Where(r => r.Value).Sum(r => (int)(MultiDataMgr<Role>.GetEx(r.Key).roleAttr.vip?.level ?? 0));

    public bool isHaveMonthOrJiCard()
    {
        var (role, now) = (Singleton<Role>.Instance.roleAttr, TimeUtil.Instance.UnifiedStandardTimeSeconds);
        return IsRunning(role.monthCardTime, now) || IsRunning(role.jiCardTime, now);
    }

    /// <summary>The roles on the chosen server; the first two areas only repeat those of the others.</summary>
    public List<AreaList.RoleInfo>? getAllRidInfo() =>
        Singleton<AreaList>.Instance.m_areaList.Skip(2).SelectMany(a => a.m_serverList)
            .FirstOrDefault(s => s.m_serverNode == Role.gameServerNode)?.m_roleList;

    /// <summary>
    /// An end time of 0 means not running, and one equal to now has already run out.
    /// </summary>
    private static bool IsRunning(long until, long now) => until >= 1 && until > now;
    private static bool IsAfkBuff(long buff) => Common.m_Configs.GetRoleBuffByID(buff)?.buffInfo?.isAfkTime ?? false;
}
