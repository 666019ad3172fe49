/*
 * Hands Samples.Of the parameters for the bounty windows: the board, taking, giving up, and
 * publishing. The local functions Need and Bounty build the shared shape, and each lambda creates
 * its own objects when it runs.
 */
namespace Client;

public static partial class WindowSheet
{
    private static void MakeBounties()
    {
        // The task id is derived from its group: 8 * 100_000 + 1 = 800001.
        const long quest = 8;
        newWtTaskInfothingInfo Need(long id, long num) => new() { type = BountyNeed.Thing, id = id, num = num };
        WtaskMarketInfo Bounty() =>
            new()
            {
                uniqueIndex = 1,
                needList = [Need(2002, 3), Need(2004, 5), Need(3011, 2)],
                rewardCurrency = 3,
                taxReward = 950,
                MarginCurrecy = 3,
                MarginValue = 100,
                finishTime = 90,
            };
        Samples.Of(() => new UIXuanShangScreenParameter(0));
        Samples.Of(() => new UIJieShouWeiTuoScreenParameter(Bounty()));
        Samples.Of(() => new UIFangQiWeiTuoScreenParameter(Bounty()));
        Samples.Of(() =>
            new UIXuanShangTjScreenParameter(new()
            {
                uniqueIndex = 1,
                taskGroupId = quest,
                taskId = quest * 100_000 + 1,
                rewardCurrency = 1,
                taxReward = 40,
            }));
        // Keys equal uniqueIndex; entry 2 needs 4 of thing 2002. The end time counts from the
        // server time at which the lambda runs.
        Samples.Of(() =>
            new UIFaBuXuanShangScreenParameter(new[] { 1L, 2, 3 }.ToDictionary(i => i,
                i => new newWtTaskInfo { uniqueIndex = i, needList = [Need(2000 + i, 2 * i)], overDate = Role.serverTime + 30_000 })));
    }
}
