namespace Client;

// Whether a role may walk. It follows from what is under way, so that nobody has to take anything back.
public partial class Role
{
    private const double SecondsToArrive = 3, SecondsToSettle = 1;

    private static readonly string[] _ways =
    [
        nameof(Role_RoleWarp), nameof(Task_RequestNavigate), nameof(Role_DigTreasure), nameof(Role_RoleLogin),
        nameof(Transfer_TransferTo), nameof(Transfer_OtherTransfer),
    ];

    private Routine? _mapChange;
    private double _awaitedUntil, _settledAt;

    /// <summary>It has asked for another place or to be let in, is awaited there, or its map is being changed.</summary>
    public bool isTransfering => IsBetweenMaps || Clock.Now < _settledAt;

    /// <summary>As long as there is no ground on which anybody could stand beside it.</summary>
    public bool IsBetweenMaps => _mapChange is { Running: true } || Clock.Now < _awaitedUntil
        || Array.Exists(_ways, way => Common.m_ThreadPoolMgr.IsAwaited(roleAttr.rid, way));

    public bool forbidWalk => isMainRole && StateMachine.Instance.CurrentState?.GetStateId is EStateConst.Battle or EStateConst.WatchBattle;

    /// <summary>The server lets it go to another place. Which one, the next record says.</summary>
    internal void AwaitArrival() => _awaitedUntil = Clock.Now + SecondsToArrive;

    /// <summary>Its map is being changed for as long as the task runs.</summary>
    internal void Arrive(Routine mapChange)
    {
        _mapChange = mapChange;
        StopWaiting();
    }

    /// <summary>Its new map stands.</summary>
    internal void Settle() => (_awaitedUntil, _settledAt) = (0, Clock.Now + SecondsToSettle);

    /// <summary>Whatever it waited for no longer comes.</summary>
    internal void StopWaiting() => _awaitedUntil = _settledAt = 0;
}
