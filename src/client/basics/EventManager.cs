namespace Client;

/// <summary>Every event of the client: the named ones of the catalogue, and one for each message class.</summary>
public static partial class EventManager
{
    private static readonly Dictionary<Type, IResease> sprotoEventList = [];

    public static FEvent<ST> CreateSprotoEvent<ST>() where ST : SprotoTypeBase
    {
        if (!sprotoEventList.TryGetValue(typeof(ST), out var known))
            sprotoEventList[typeof(ST)] = known = new FEvent<ST>();
        return (FEvent<ST>)known;
    }

    public static void RegSprotoEvent<ST>(Action<ST> action) where ST : SprotoTypeBase => CreateSprotoEvent<ST>().AddEventListener(action);
    public static void SprotoBroadcastMessage<ST>(ST st) where ST : SprotoTypeBase => CreateSprotoEvent<ST>().BroadcastMessage(st);

    /// <summary>Raises the event of the message's own class, which the caller need not know.</summary>
    public static void SprotoBroadcastAny(SprotoTypeBase message) => sprotoEventList.GetValueOrDefault(message.GetType())?.Raise(message);

    public static void ClearAllEvent()
    {
        foreach (var known in IResease.All)
            known.RemoveAllListeners();
    }
}
