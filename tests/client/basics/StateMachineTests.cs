namespace Tests;

public sealed class StateMachineTests : IDisposable
{
    private static readonly List<string> Log = [];

    public StateMachineTests()
    {
        Log.Clear();
        EventManager.OnChangeStateMachine.AddEventListener((from, to) => Log.Add($"{from?.GetType().Name}>{to.GetType().Name}"));
    }

    public void Dispose() => Setup.Clear();

    [Fact]
    public void AChangeInsideAChangeIsToldTwice()
    {
        var machine = StateMachine.Instance;
        machine.ChangeState<Rest>();
        machine.ChangeState<Rest>(new LoginOutParam(true));
        machine.ChangeState<Passing>();

        Assert.Equal(["rest in", ">Rest", "rest out", "passing in", "passing out", "rest in", "Passing>Rest", "Passing>Rest"], Log);
    }

    [Fact]
    public void AStoppedMachineStillChanges()
    {
        var machine = StateMachine.Instance;
        machine.IsStop = true;
        machine.ChangeState<Rest>();
        machine.Update();
        machine.IsStop = false;
        machine.Update();

        Assert.Equal(["rest in", ">Rest", "rest runs"], Log);
    }

    private sealed class Rest() : GameState(1)
    {
        public override void OnEnter(StateEvent? data) => Log.Add("rest in");
        public override void OnExecute(StateEvent? data) => Log.Add("rest runs");
        public override void OnExit(StateEvent? data) => Log.Add("rest out");
    }

    private sealed class Passing() : GameState(2)
    {
        public override void OnEnter(StateEvent? data)
        {
            Log.Add("passing in");
            StateMachine.Instance.ChangeState<Rest>();
        }

        public override void OnExit(StateEvent? data) => Log.Add("passing out");
    }
}
