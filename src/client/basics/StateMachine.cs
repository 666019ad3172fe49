namespace Client;

public interface IState
{
    int GetStateId { get; }
    void OnEnter(StateEvent? data);
    void OnExecute(StateEvent? data);
    void OnExit(StateEvent? data);
}

public abstract class StateEvent;

/// <summary>Numbers of the states that others ask for; several states share one.</summary>
public static class EStateConst
{
    public const int Branch = -1, Splash = 1, Preload = 2, Login = 2, Gaming = 3, Battle = 9, WatchBattle = 10, CreateNewRole = 10,
        LoginGame = 11, SwitchRole = 12, LoginOut = 13;
}

/// <summary>Holds the one state the game is in.</summary>
public class StateMachine : SingletonTemplate<StateMachine>
{
    private StateEvent? dataEvent;

    public IState? CurrentState { get; private set; }
    public IState? PreviousState { get; private set; }
    public bool IsStop { get; set; }
    public Action<IState?, IState?>? OnChangeState { get; set; }

    public static void InitState<T>(StateEvent? data) where T : IState, new() => Instance.ChangeState<T>(data);

    public void ChangeState<T>(StateEvent? data = null, StateEvent? previousData = null)
        where T : IState, new() => ChangeState(typeof(T), data, previousData);

    public void ChangeState(Type type, StateEvent? data, StateEvent? previousData)
    {
        if (CurrentState?.GetType() == type)
            return;

        PreviousState = CurrentState;
        PreviousState?.OnExit(previousData);
        CurrentState = (IState)Activator.CreateInstance(type)!;
        Pointer.Ground = CurrentState;
        dataEvent = data;
        CurrentState.OnEnter(data);

        // A state may have changed the machine while it was entered: what is announced is where that ended.
        OnChangeState?.Invoke(PreviousState, CurrentState);
        EventManager.OnChangeStateMachine.BroadcastMessage(PreviousState!, CurrentState);
    }

    public void Update()
    {
        if (!IsStop)
            CurrentState?.OnExecute(dataEvent);
    }
}
