/*
 * Buys through the store window and by bare requests, and checks what is charged, delivered and
 * counted. Give endows the player on the server and runs some frames, so that the client hears of
 * it. Afterwards Owned counts on the server's side, while Me shows what has reached the client;
 * that is why requests too are followed by frames before anything is compared.
 */
using Server;

namespace Tests;

/// <summary>Shops with fixed prices, the war order and top-ups: what is charged, delivered and counted.</summary>
public sealed class ShopTests : IDisposable
{
    private readonly Rig _game = new();

    public void Dispose() => _game.Dispose();

    private static RoleAttr Me => Singleton<Role>.Instance.roleAttr;
    private long Owned(long item) => World.CountOf(_game.Player, item);

    private void Give(long denar, params (long Id, int Number)[] things)
    {
        // What is earned here as Diamond shows up as denar in the client's role.
        _game.World.Earn(_game.Player, (ECurrecyType.Diamond, denar));
        foreach (var (id, number) in things)
            _game.World.Give(_game.Player, id, number);
        _game.Frames(3);
    }

    [Fact]
    public void ChargesAndDeliversWhatTheQuestionNamed()
    {
        Give(100);
        var shop = (UIStoreCtrl)_game.Open<UIStoreScreen>().ctrl;
        _game.Frames(20);
        var good = Common.m_Configs!.ShopMall.First(row => row.group == 1);
        _game.Click("ctrlBase/btnAdd");
        _game.Click("ctrlBase/btnOk");
        _game.Click("mBtnYes");
        _game.Frames(5);
        // One press on btnAdd raises the number from 1 to 2, so two goods are paid for; after the
        // purchase the window is back at 1.
        Assert.Equal((2L, 100 - 2L * good.priceDefaultInit, "1"), (Owned(good.goodsId), Me.denar, shop.ctrlBase.txtNum.Text));

        // The rest is too little for two more, and nothing costs nothing.
        _game.Click("ctrlBase/btnAdd");
        _game.Click("ctrlBase/btnOk");
        Assert.False(GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
        _game.Click("ctrlBase/btnSub");
        _game.Click("ctrlBase/btnSub");
        _game.Click("ctrlBase/btnOk");
        Assert.False(GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(1, -5)]
    [InlineData(1, 1000)]
    [InlineData(999, 1)]
    [InlineData(3, 3)]
    public void SellsNothingThatIsNotOnOffer(long shop, long number)
    {
        Give(1000);
        // Sent past the window, so the server itself has to refuse. Full money and an empty bag
        // show that neither half of a purchase took place.
        ClientSendProtocolMsg.SendBuyShopMallItem(shop, number, 1, 0);
        _game.Frames(5);
        Assert.Equal((1000L, 0), (Me.denar, _game.Player.Items.Count));
    }

    [Fact]
    public void RaisesTheWarOrderByItsTasksUpToTheLimitOfTheDay()
    {
        Give(1000, (3011, 100));
        var task = new WarOrderTaskData { taskID = 6, taskStatus = 0 };
        _game.Player.Role.warOrderTaskList = [task];
        var oak = _game.Player.Items.Values.First().itemIndex;
        // The task still has status 0, so this claim must bring no experience.
        ClientSendProtocolMsg.SendWarOrderHandle(0, 4, 0, 1);
        _game.Frames(3);
        Assert.Equal(0, Me.warOrder.dayGetExp);

        // The first ten turns use up the 100 pieces of item 3011 and the last two cost the 100
        // denar. Ten times 60 makes 600, and the remaining turns stop at 700.
        for (var i = 0; i < 12; i++)
        {
            // This object lies in the role's own list on the server, so resetting it here lets the
            // same task be done again.
            task.taskStatus = 0;
            ClientSendProtocolMsg.SendWarOrderHandle(0, i < 10 ? 2 : 5, oak, 1);
            ClientSendProtocolMsg.SendWarOrderHandle(0, 4, 0, 1);
            _game.Frames(3);
        }

        // Ten times 60 reaches level 2 on the way and the limit of its day in the end.
        Assert.Equal((0L, 900L, 2L, 700L), (Owned(3011), Me.denar, Me.warOrder.level, Me.warOrder.dayGetExp));
    }

    [Fact]
    public void GivesTheGiftOfALevelOnceAndOnlyFromThatLevelOn()
    {
        var before = Me.lockDenar;
        // Level 2 is not reached yet and the second request for level 1 comes too late, so the
        // three together bring 50 once.
        foreach (var level in new[] { 2, 1, 1 })
            ClientSendProtocolMsg.SendReceiveWarOrderLevelGift(level, 1);
        _game.Frames(5);
        Assert.Equal(before + 50, Me.lockDenar);
    }
}
