/*
 * Fills the area list of LoginLogic with one area of three servers, passed in a single
 * UpdateAreaList call, and points Role.gameServerNode at the first. The other two servers carry no
 * roles, and the last is under maintenance, so a login window has differing rows to draw.
 */
namespace Client;

public static partial class WindowSheet
{
    /// <summary>Two servers, and some roles on the first.</summary>
    private static void MakeAccount()
    {
        Role.gameServerNode = "game1";
        // The node name is static and would outlive the sample, so its reset to null is registered
        // with Setup.
        Setup.AtClear(() => Role.gameServerNode = null);
        (string Name, int Head, int Level)[] roles = [("晨星旅人", 1, 35), ("小米粒", 7, 28), ("月見草", 9, 17), ("鐵壁", 4, 9)];
        Singleton<LoginLogic>.Instance.UpdateAreaList(
        [
            new NewAreaList
            {
                areaName = "晨光大陸",
                serverList =
                [
                    new()
                    {
                        // Role values come from the position i in the tuple array: the second role
                        // (i = 1) gets rid 10002, trans 1, earth 60 and water 40. Head numbers
                        // start at 1 because r.Head - 1 indexes the image table.
                        gameName = "晨光鎮",
                        gameNode = "game1",
                        isMaintain = false,
                        online = 812,
                        openTime = 1,
                        maxRole = 5,
                        roleList = [.. roles.Select((r, i) =>
                            new NewRoleListInfo
                            {
                                rid = 10001 + i,
                                name = r.Name,
                                headId = r.Head,
                                imageId = RoleDefine.m_RoleImageIdList[r.Head - 1][0],
                                level = r.Level,
                                trans = i % 2,
                                lastLoginTime = 9 - i,
                                earth = 70 - 10 * i,
                                water = 30 + 10 * i,
                                physicalAttack = 368 - 60 * i,
                                physicalDefense = 295 - 50 * i,
                                hpMax = 2480 - 400 * i,
                                agile = 212 - 30 * i,
                            })],
                    },
                    new() { gameName = "微風草原", gameNode = "game2", isMaintain = false, online = 3200, openTime = 2, maxRole = 5 },
                    new() { gameName = "水晶洞窟", gameNode = "game3", isMaintain = true, maxRole = 5 },
                ],
            },
        ]);
    }
}
