namespace Server;

// What every request has to pass, and what becomes of faults on the way.
public sealed partial class World
{
    private readonly HashSet<string> _troubles = [];

    /// <summary>Seconds that it has gone on for.</summary>
    internal double Age { get; private set; }

    /// <summary>How many requests of one role are heard in a second.</summary>
    public int MostPerSecond = 100;

    /// <summary>Bytes for anybody so far. They leave later, and until then cost nothing.</summary>
    internal long Told;

    /// <summary>Hears where the server stumbled. Everybody else goes on.</summary>
    public Action<string, Exception> Stumbled;

    /// <summary>Lets time go by. A topic that fails doesn't stop the others.</summary>
    public void Pass(double seconds)
    {
        Age += seconds;
        foreach (var topic in _topics)
            Try(topic.GetType().Name, () => topic.Pass(seconds));
    }

    /// <summary>False if it failed.</summary>
    internal bool Try(string what, Action act)
    {
        try
        {
            act();
            return true;
        }
        catch (Exception e)
        {
            Stumbled(what, e);
            return false;
        }
    }

    public void Receive(long rid, byte[] packet)
    {
        var player = Players[rid];
        var (request, session) = player.Line.Decode(packet);
        Receive(player, request, session);
    }

    public void Receive(Player player, SprotoTypeBase request, long? session) =>
        Receive(player, request, session, Numbers.Excess(request));

    /// <summary>Looking for what is too much in a request takes its time, for which nobody else has to wait.</summary>
    internal void Receive(Player player, SprotoTypeBase request, long? session, (string Field, TextId Fault)? excess)
    {
        if (KeepsRequests)
            player.Requests.Add(request);
        if (request is Role_RoleLogin.request)
            player.Resume(session);
        player.ShowLife();

        var isAnswered = false;
        if (!Try(request.GetType().DeclaringType!.Name, () => Send(Answer(player, request, excess))) && !isAnswered)
            Send(Refusals.Refuse(request, TextId.ActionFailed));

        void Send(IEnumerable<SprotoTypeBase> messages)
        {
            foreach (var message in messages)
            {
                var isAnswer = message.IsAnswer && message.MessageTag == request.MessageTag;
                isAnswered |= isAnswer;
                if (!isAnswer)
                    player.Send(message);
                else if (session is { } number)
                    player.Replies.Give(player, message, number);
            }
        }
    }

    private IEnumerable<SprotoTypeBase> Answer(Player player, SprotoTypeBase request, (string Field, TextId Fault)? excess)
    {
        // One word a second is enough.
        if (player.Asks.Count((long)Age) is var number && number > MostPerSecond)
            return Refusals.Refuse(request, number == MostPerSecond + 1 ? TextId.TooManyRequests : 0);

        if (excess is var (field, tooMuch))
        {
            if (_troubles.Add(field))
                Console.Error.WriteLine($"Role {player.Role.rid} sent too much in {field}: {tooMuch}");
            return Refusals.Refuse(request, tooMuch);
        }

        if (!_rules.TryGetValue(request.GetType(), out var rule))
            return Refusals.Refuse(request);
        return _faults.TryGetValue(request.GetType(), out var faultOf) && faultOf(player, request) is not 0 and var fault
            ? Refusals.Refuse(request, fault) : rule(player, request);
    }

    /// <summary>The same trouble may come back with every step, but is told once.</summary>
    private void Log(string where, Exception e)
    {
        if (_troubles.Add($"{where} {e.GetType()} {e.TargetSite}"))
            Console.Error.WriteLine($"{where} stumbled: {e}");
    }
}

/// <summary>Counts what somebody does within one second.</summary>
internal sealed class Tally
{
    private (long Second, int Number) _last;

    internal int Count(long second) => (_last = (second, _last.Second == second ? _last.Number + 1 : 1)).Number;
}

public sealed partial class Player
{
    internal readonly Tally Asks = new(), Lines = new();
}
