namespace Server;

/// <summary>
/// The last answers of a role's server. A line may die unnoticed before they arrive, and whoever has paid would pay again, so the
/// next login repeats them. The client knows by their numbers which of them it has heard.
/// </summary>
internal sealed class Replies
{
    private const int Most = 100;

    private readonly List<(List<byte[]> Packets, long Session)> _given = [];
    private int _before;

    /// <summary>Kept as it travels: what it lists may change hands before it is repeated. Times and logins are told anew in any
    /// case.</summary>
    public void Give(Player player, SprotoTypeBase answer, long session)
    {
        var packets = Parcels.Pack(answer, session);
        player.Send(packets);
        if (answer is System_Heart.response or Role_RoleLogin.response)
            return;
        _given.Add((packets, session));
        if (_given.Count > Most)
            Forget(1);
    }

    /// <summary>What was answered after the last heartbeat may have crossed this one.</summary>
    public void Confirm()
    {
        Forget(_before);
        _before = _given.Count;
    }

    /// <summary>A program that has been started anew counts from the beginning, and has asked none of it.</summary>
    public void Resume(long? login)
    {
        if (login == null || _given.Exists(given => given.Session >= login))
            Forget(_given.Count);
    }

    public void Repeat(Player player) => _given.ForEach(given => player.Send(given.Packets));

    private void Forget(int number)
    {
        _given.RemoveRange(0, number);
        _before = Math.Max(0, _before - number);
    }
}

public sealed partial class Player
{
    internal readonly Replies Replies = new();
}
