namespace Client;

/// <summary>What all ways into the game share: the server that is chosen, and the step after a login.</summary>
internal static class LoginWay
{
    public const int Guest = 1, Account = 4, Phone = 5;

    /// <summary>Accounts without a password of their own create and delete roles over another road.</summary>
    public static bool IsByPhone => LocalStore.GetIntValue(LocalName.LastLoginType) == Phone;

    public static IEnumerable<AreaList.ServreInfo> Servers => Singleton<AreaList>.Instance.m_areaList.SelectMany(area => area.m_serverList);
    public static AreaList.ServreInfo? Chosen => Servers.FirstOrDefault(server => server.m_serverNode == Role.gameServerNode);
    public static AreaList.ServreInfo? Newest => Servers.Reverse().MaxBy(server => server.m_openTime);
    public static AreaList.ServreInfo? Last =>
        Servers.Where(server => server.m_roleList.Count > 0).MaxBy(server => server.m_roleList.Max(role => role.m_lastLoginTime));

    public static void LoggedIn(int type, List<NewAreaList>? areas)
    {
        LocalStore.SetIntValue(LocalName.LastLoginType, type);
        Singleton<LoginLogic>.Instance.UpdateAreaList(areas.OrEmpty());
        Role.gameServerNode = (Last ?? Servers.FirstOrDefault())?.m_serverNode;
        GameUIManager.Instance.OpenUI<UISvrPanelScreen>(isAsycLoad: true);
    }

    /// <summary>Shows a role that is in the game already.</summary>
    public static void Show(long rid)
    {
        AOIHandler.Instance.SeeOwnRoles(rid);
        Role.realCurLoginRid = rid;
        Common.swithRoleFlag = true;
        SceneSwitchMgr.Instance.SwitchGame();
    }

    public static Sprite? Lamp(AreaList.ServreInfo server) => UITool.FromAtlas("uispr_newlogin", Common.GetServerStatusIcon(server));
}

/// <summary>The picture behind the login.</summary>
public class LoginPicture : Component
{
    public static Sprite? Shown =>
        MapBgAtlasManager.Instance.GetMapBgSprite(Common.m_Configs.GetUiManagerByID("UILogin")?.abname ?? "");

    protected override void OnStarted()
    {
        if (Node.Get<Image>() is not { } image || Shown is not { } picture)
            return;
        (image.Mode, image.Sprite) = (ImageMode.Cover, picture);
        TitlePeople.Before(image);
    }
}
