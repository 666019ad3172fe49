using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using Server;

namespace Tests;

/// <summary>What the server makes of everything that clients can say.</summary>
public sealed class RuleTests
{
    [Fact]
    public void NothingThatTheClientSendsIsWithoutARule()
    {
        var world = new World();
        var sent = RequestsOfTheClient();
        Assert.True(sent.Count > 400);
        // What is said before a role is in the game goes to the accounts.
        Assert.Empty(sent.Where(request => !world.Knows(request) && world.Accounts.Answer((SprotoTypeBase)Activator.CreateInstance(request)!) == null).Select(request => request.FullName));
    }

    private readonly World _world = new() { Tables = SampleWorld.Tables };

    private Player Join(string name)
    {
        var player = _world.Create(new() { name = name, imageId = 100060 });
        player.Online = true;
        return player;
    }

    /// <summary>What a role hears when somebody sends a request.</summary>
    private List<SprotoTypeBase> Heard(Player by, SprotoTypeBase request, Player listener)
    {
        listener.Packets.Clear();
        _world.Receive(by, request, null);
        return [.. listener.Packets.SelectMany(packet => ((GateMessage.request)listener.Line.Decode(packet).Message!).content!).Select(part => listener.Line.Decode(part.networkMessage).Message!)];
    }

    /// <summary>Every request that some line of the client makes.</summary>
    private static List<Type> RequestsOfTheClient()
    {
        using var file = new PEReader(File.OpenRead(typeof(ClientSendProtocolMsg).Assembly.Location));
        var names = file.GetMetadataReader();
        return
        [
            .. names.MemberReferences.Select(names.GetMemberReference)
                .Where(member => names.GetString(member.Name) == ".ctor" && member.Parent.Kind == HandleKind.TypeReference)
                .Select(member => names.GetTypeReference((TypeReferenceHandle)member.Parent))
                .Where(type => names.GetString(type.Name) == "request" && type.ResolutionScope.Kind == HandleKind.TypeReference)
                .Select(type => names.GetTypeReference((TypeReferenceHandle)type.ResolutionScope))
                .Select(message => typeof(Protocol).Assembly.GetType($"{names.GetString(message.Namespace)}.{names.GetString(message.Name)}+request", throwOnError: true)!)
                // Recordings begin as battles do.
                .Where(request => request != typeof(Battle_BattleInit.request))
                .Distinct(),
        ];
    }
}
