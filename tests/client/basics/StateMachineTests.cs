/*
 * Checks the order in which StateMachine leaves, enters and announces states, and what a stopped
 * machine still does. Rest and Passing write their calls into _log, and so does a listener on
 * OnChangeStateMachine. The list is static because the machine makes the states itself, so the
 * constructor has to empty it before each test.
 */
namespace Tests;

public sealed class StateMachineTests : IDisposable
{
    private static readonly List<string> _log = [];

    public StateMachineTests()
    {
        _log.Clear();
        // The first change has no state before it, which gives ">Rest".
        EventManager.OnChangeStateMachine.AddEventListener((from, to) => _log.Add($"{from?.GetType().Name}>{to.GetType().Name}"));
    }

    public void Dispose() => Setup.Clear();

    [Fact]
    public void AChangeInsideAChangeIsToldTwice()
    {
        var machine = StateMachine.Instance;
        machine.ChangeState<Rest>();
        machine.ChangeState<Rest>(new LoginOutParam(true));
        machine.ChangeState<Passing>();

        // The second change to Rest does nothing. Passing calls for Rest while it is being
        // entered: the inner change is finished and told first, then the outer one tells the same
        // pair.
        Assert.Equal(["rest in", ">Rest", "rest out", "passing in", "passing out", "rest in", "Passing>Rest", "Passing>Rest"], _log);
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

        // Only the second Update runs the state.
        Assert.Equal(["rest in", ">Rest", "rest runs"], _log);
    }

    private sealed class Rest() : GameState(1)
    {
        public override void OnEnter(StateEvent? data) => _log.Add("rest in");
        public override void OnExecute(StateEvent? data) => _log.Add("rest runs");
        public override void OnExit(StateEvent? data) => _log.Add("rest out");
    }

    private sealed class Passing() : GameState(2)
    {
        public override void OnEnter(StateEvent? data)
        {
            _log.Add("passing in");
            StateMachine.Instance.ChangeState<Rest>();
        }

        public override void OnExit(StateEvent? data) => _log.Add("passing out");
    }
}
