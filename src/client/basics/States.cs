namespace Client;

/// <summary>A state that does nothing where it isn't told to.</summary>
public abstract class GameState(int id) : IState
{
    public int GetStateId => id;
    public virtual void OnEnter(StateEvent? data) { }
    public virtual void OnExecute(StateEvent? data) { }
    public virtual void OnExit(StateEvent? data) { }
}

public class LoginOutParam(bool isLoginOutAll) : StateEvent { public bool isLoginOutAll = isLoginOutAll; }

public class SwitchRoleData(IState? state, long loginRid, bool isCreateRoleLogin) : StateEvent
{
    public IState? state = state;
    public long loginRid = loginRid;
    public bool isCreateRoleLogin = isCreateRoleLogin;
}

public partial class SwitchRole
{
    /// <summary>Shows another role of the player, who logs in if it isn't there yet.</summary>
    public static void To(long rid) => StateMachine.Instance.ChangeState<SwitchRole>(
        new SwitchRoleData(StateMachine.Instance.CurrentState, rid, isCreateRoleLogin: false));
}
