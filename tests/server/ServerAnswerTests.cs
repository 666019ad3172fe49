/*
 * Runs the real client code against a World, both held by a Rig, and checks the answers and the
 * state on either side. ClientSendProtocolMsg sends a request, the Rig's frames carry it over and
 * back, and the result is read from Me, the client's role, or from Player, the server's. The first
 * test goes round the frames: it takes the requests out of the client's send list and hands them
 * to the World directly. The client's role is a singleton that outlives a test, while the Rig is
 * made anew and disposed for each.
 */
using System.Reflection;
using Server;

namespace Tests;

/// <summary>What the server says to the requests of the real client.</summary>
public sealed class ServerAnswerTests : IDisposable
{
    private readonly Rig _game = new();
    private readonly List<SprotoTypeBase> _heard = [];

    public void Dispose() => _game.Dispose();

    private static Role Me => Singleton<Role>.Instance;
    private World World => _game.World;
    private Player Player => _game.Player;

    [Fact]
    public void EveryRequestThatExpectsAnAnswerGetsOne()
    {
        var connection = Common.m_ThreadPoolMgr.GetGameSocketDriver(1);
        var (asked, silent) = (0, new List<string>());
        // Hundreds of requests arrive within a moment here, which a limit per second would
        // otherwise cut off.
        World.MostPerSecond = int.MaxValue;
        foreach (var builder in typeof(ClientSendProtocolMsg).GetMethods(BindingFlags.Public | BindingFlags.Static
            | BindingFlags.DeclaredOnly).Where(EndpointTests.IsOfTheGame))
        {
            // Emptied before each builder, so that the list then holds just what this builder
            // sends, be it nothing, one message or several.
            connection.m_SendList.Clear();
            builder.Invoke(null, [.. builder.GetParameters().Select(EndpointTests.Argument)]);
            foreach (var (request, session) in connection.m_SendList.Select(sent => new RpcEnd().Decode(sent.msg))
                .Select(q => (q.Message!, q.Session)).ToList())
            {
                // Packets of earlier requests must be gone before Answers counts.
                Player.Packets.Clear();
                World.Receive(Player, request, session);
                // Without a session, or without a response type in the protocol, the client waits
                // for nothing. The request is still received, so an exception in its handler fails
                // the test all the same.
                if (session == null || Protocol.Instance[request.MessageTag].NewResponse == null)
                    continue;
                asked++;
                // Two answers are as wrong as none, and either way the request lands in the list
                // of the silent.
                if (Answers(session.Value).Count() != 1)
                    silent.Add(request.GetType().FullName!);
            }
        }

        // Keeps the test from passing on nothing, should the filter of builders or the send list
        // come out empty.
        Assert.True(asked > 300);
        Assert.Empty(silent);
    }

    [Fact]
    public void WhatIsStoredLeavesTheBagAndComesBack()
    {
        World.Bag.Give(Player, 2001, 7);
        _game.Frames(2);
        var (index, item) = Assert.Single(Me.itemInfos);
        Assert.Equal(1, item.itemPos);

        ClientSendProtocolMsg.SendNewItemDepotSave(false, index, 1);
        var saved = Answer<Item_NewItemDepotSave.response>();
        Assert.Equal((true, 1, 1, 2001, 7), (saved.isOK, saved.addItemDepotPage, saved.addItemDepotIndex, saved.itemId, saved.itemNum));
        Assert.Empty(Me.itemInfos);
        // The same place is stored once more although it is empty now. The item must not turn up
        // in the server's bag again.
        ClientSendProtocolMsg.SendNewItemDepotSave(false, index, 1);
        _game.Frames(3);
        Assert.Empty(Player.Items);

        ClientSendProtocolMsg.SendNewItemDepotGet(false, saved.addItemDepotIndex, 1);
        Answer<Item_NewItemDepotGet.response>();
        Assert.Equal(7, Assert.Single(Me.itemInfos).Value.overlay);
    }

    [Fact]
    public void APetRestsBeforeItGoesIntoTheDepotOrFree()
    {
        var kinds = World.Tables.Monster;
        World.Pets.Give(Player, kinds[0], 3);
        World.Pets.Give(Player, kinds[1], 3);
        _game.Frames(2);
        // Pet 2 goes into battle and is then to be set free, which must be refused: both pets are
        // still there, and 2 keeps its status.
        ClientSendProtocolMsg.SendPetChangeStatus((long)PetStatus.BATTLE, 2, 1);
        ClientSendProtocolMsg.SendDropPet(2, 1);
        _game.Frames(3);
        Assert.Equal([(1, (long)PetStatus.REST), (2, (long)PetStatus.BATTLE)],
            Me.petInfos.OrderBy(p => p.Key).Select(p => (p.Key, p.Value.status)));

        ClientSendProtocolMsg.SendNewPetDepotSave(1, 1, false, 1);
        Assert.True(Answer<Pet_NewPetDepotSave.response>().isOK);
        Assert.Equal([2], Me.petInfos.Keys);
        ClientSendProtocolMsg.SendNewPetDepotGet(1, false, 1);
        Answer<Pet_NewPetDepotGet.response>();
        Assert.Equal([1, 2], Me.petInfos.Keys.Order());
    }

    [Fact]
    public void SettingsOfTheHelperAreKeptFieldByField()
    {
        ClientSendProtocolMsg.SendCatchPetSetting(true, 1001, 50, null, 1);
        _game.Frames(3);
        // A null leaves the field as it was, so the flag stays true while the pet changes from
        // 1001 to 1002.
        ClientSendProtocolMsg.SendCatchPetSetting(null, 1002, 0, null, 1);
        _game.Frames(3);
        Assert.Equal((true, 1002), (Player.Role.catchPetSetting!.catchPetSettingFlg, Player.Role.catchPetSetting.petId));
        Assert.Equal(1002, Me.roleAttr.catchPetSetting!.petId);
    }

    /// <summary>
    /// Call it after the request has been sent. It runs the game until a T is heard, and as _heard
    /// is not emptied, a second call for the same type would return the earlier answer at once.
    /// </summary>
    private T Answer<T>() where T : SprotoTypeBase
    {
        void Note(SprotoTypeBase message) => _heard.Add(message);
        EventManager.RegSprotoEvent<T>(Note);
        return _game.Until(() => _heard.OfType<T>().LastOrDefault());
    }

    /// <summary>
    /// Each packet is an envelope with several messages. A fresh RpcEnd opens the envelope, the
    /// client's own end decodes what is inside, and only answers with the given session are passed
    /// on.
    /// </summary>
    private IEnumerable<SprotoTypeBase> Answers(long session)
    {
        var client = Common.m_ThreadPoolMgr.GetGameSocketDriver(Role.realCurLoginRid).m_ClientSproto;
        foreach (var entry in Player.Packets.SelectMany(packet => ((GateMessage.request)new RpcEnd().Decode(packet).Message!).content!))
        {
            if (client.Decode(entry.networkMessage) is { Message: { } message } answer && answer.Session == session)
                yield return message;
        }
    }
}
