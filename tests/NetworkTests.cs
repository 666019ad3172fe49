/*
 * Connects two roles to one server: Ann acts through the client's own send methods, and Bob is a
 * Peer that waits for given messages. It then checks that an answer to Ann reaches both the
 * handler of its type and the message route.
 */
namespace Tests;

public class NetworkTests
{
    [Fact]
    public void TwoClientsSeeEachOtherWalkAndChat()
    {
        using var client = new Online();
        var (ann, bob) = (client.NewRole("Ann"), 0L);
        client.World.Accounts.Register("bob", "pass");
        // The account must exist before a role is made in it, so bob starts as 0 above.
        bob = client.NewRole("Bob", "bob", "pass");
        using var other = new Peer(client.Server.GamePort, "bob", "pass", bob);
        other.Wait<Role_LoginComplete.request>();
        client.Login(ann);
        Assert.Contains(other.Wait<Role_RoleInfoList.request>(m => m.roleAttr!.Any(r => r.rid == ann)).roleAttr!, r => r.name == "Ann");

        ClientSendProtocolMsg.SendRoleWalk(101, [new() { x = 11, y = 10 }, new() { x = 12, y = 11 }], 3);
        ClientSendProtocolMsg.SendChatSendMsg("你好 | hello", ChannelType.WORLD, null, 0, null);

        // A walk is told by a position without a name, which sets it apart from the list awaited
        // earlier; (12, 11) is the last point of the path.
        Assert.Equal((12L, 11L), other.Wait<Role_RoleInfoList.request>(m => m.roleAttr![0].HasNowPos && !m.roleAttr[0].HasName).roleAttr![0].nowPos is var at ? (at.x, at.y) : default);
        Assert.Equal("你好 | hello", other.Wait<Chat_PushMsg.request>().msg);

        SprotoTypeBase? answer = null;
        long routed = 0;
        EventManager.RegSprotoEvent<Role_RandTask.response>(m => answer = m);
        MessageRoute.Reg(typeof(Role_RandTask.response), arg => routed = arg.responseRid);
        ClientSendProtocolMsg.SendRoleRandTask(1, 0, ann);
        client.Until(() => answer != null);
        Assert.Equal(ann, routed);
    }
}
