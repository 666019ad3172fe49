namespace Server;

/// <summary>A role and what it owns. Messages go to its wire, or wait in <see cref="Packets"/> where there is none.</summary>
public sealed partial class Player(World world, RoleAttr role)
{
    public readonly World World = world;
    public readonly RpcEnd Line = new();
    public readonly RoleAttr Role = role;
    [Kept] public readonly Dictionary<long, PetInfo> Pets = [];

    internal Belongings Belongings => new(Role, Items, Pets, World.Now(), World.Tables);

    /// <summary>As found last by <see cref="Accounts.Of"/>, which checks it each time.</summary>
    internal Account? Account;

    /// <summary>Empty unless the world keeps them.</summary>
    public readonly List<SprotoTypeBase> Requests = [];

    public readonly Queue<byte[]> Packets = [];

    /// <summary>The connection, which is also told whether a packet is urgent; none as a packet closes it.</summary>
    public Action<byte[]?, bool>? Wire;

    /// <summary>Which of the player's programs has the connection, or had it last.</summary>
    internal string? Program;

    public bool Online;
    [Kept] public long LastLogin;

    /// <summary>Nothing is kept for a role that isn't there, or that goes on without its player.</summary>
    internal bool Hears => Online && !IsAlone;

    public void Send(SprotoTypeBase message)
    {
        if (message is Other_SystemTip.request tip)
            Note(tip);
        if (Hears)
            Send(Parcels.Pack(message, null));
    }

    internal void Send(List<byte[]> packets)
    {
        if (Hears)
            Deliver(packets, isUrgent: true);
    }

    /// <summary>Each costs as much as so many bytes more.</summary>
    private const int PerPacket = 50;

    private void Deliver(List<byte[]> packets, bool isUrgent)
    {
        foreach (var packet in packets)
        {
            World.Told += PerPacket + packet.Length;
            if (Wire != null)
                Wire(packet, isUrgent);
            else
                Packets.Enqueue(packet);
        }
    }

    /// <summary>For whoever has to go, as somebody else has come in, or the password has changed.</summary>
    internal static System_KickConnect.request Farewell => new() { reason = 2 };

    public void Kick()
    {
        if (Wire is not { } wire)
            return;
        Send(Farewell);
        wire(null, true);
    }

    /// <summary>The same for all of them, so it is packed once.</summary>
    public static void Send(IEnumerable<Player> listeners, SprotoTypeBase message)
    {
        List<byte[]>? packets = null;
        foreach (var listener in listeners)
        {
            if (message is Other_SystemTip.request tip)
                listener.Note(tip);
            if (listener.Hears)
                listener.Deliver(packets ??= Parcels.Pack(message, null), isUrgent: false);
        }
    }

    /// <summary>The others on the same map.</summary>
    public IEnumerable<Player> Near() => World.Players.Values.Where(p => p != this && p.Online && p.Role.map == Role.map);

    /// <summary>Tells those around of a change. Of whoever has left the game they only hear that he is gone.</summary>
    public void Show(RoleAttr change)
    {
        if (Online || IsScripted || change.aoiDelete)
            Send(Near(), new Role_RoleInfoList.request { roleAttr = [change == Role ? Card() : Marked(change)] });
    }

    /// <summary>Tells the player what has changed about his role.</summary>
    internal void TellSelf(RoleAttr change) => Send(Changed(change));

    internal Role_RoleInfo.request Changed(RoleAttr change)
    {
        change.rid = Role.rid;
        return new() { roleAttr = change };
    }

    private (int Changes, RoleAttr Card)? _card;

    /// <summary>What somebody who comes along sees of the role. In a crowd it is told again and again, so it is made anew only when it
    /// changes.</summary>
    public RoleAttr Card()
    {
        if (_card is not var (changes, card) || changes != Role.Changes || card.status != Marked(Role.status))
        {
            _card = (Role.Changes, card = Marked(Role));
            card.Keep();
        }

        return card;
    }

    /// <summary>What friends and family know of the role. They aren't told when a battle begins or ends.</summary>
    public RoleAttr CardFromAfar()
    {
        var card = Marked(Role);
        if (!card.IsAtPeace)
            card.status = (long)RoleStatus.NORMAL;
        return card;
    }

    public void ShowStatus() => Show(new() { rid = Role.rid, status = Role.status });

    /// <summary>Others also see whether a role that isn't fighting trades, is left alone or has gone.</summary>
    private RoleAttr Marked(RoleAttr record)
    {
        var card = record.Card();
        if (record == Role || card.HasStatus)
            card.status = Marked(card.status);
        return card;
    }

    internal long Marked(long status) => status != (long)RoleStatus.NORMAL ? status
        : Role.isAfk || !Online && !IsScripted ? (long)RoleStatus.OFFLINE
        : Trade != null ? (long)RoleStatus.TRANS : status;

    public void Leave()
    {
        if (!Online)
            return;
        if (Role.isAfk)
        {
            PutDown();
            (Wire, IsAlone) = (null, true);
            return;
        }

        LoseLine(isNoticed: true);
        Online = false;
        World.Battles.Leave(this);
        Watched?.StopWatching(this);
        Teams.Miss(this);
        PutDown();
        (Role.status, IsFleeing) = ((long)(Fight == null ? RoleStatus.NORMAL : RoleStatus.BATTLE), false);
        Show(new() { rid = Role.rid, aoiDelete = true, aoiDelMap = Role.map, status = Role.status });
        World.Friends.TellFriends(this);
        World.Families.TellOfMember(this);
    }

    /// <summary>Ends what lasts only as long as the program that shows the role: battles are found again, these are not.</summary>
    internal void PutDown()
    {
        Trade?.BreakOff();
        World.Recordings.Replay(this, isOn: false);
        Walk.Stop();
    }
}
