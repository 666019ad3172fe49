/*
 * Gives each game state its id from EStateConst and defines two events that carry parameters.
 * GameState returns the id from its constructor and leaves the three hooks empty, so a state
 * overrides just those it needs. Login and OldLogin share one id, as do LoginOut and NewLoginOut,
 * so the id alone doesn't tell them apart.
 */
namespace Client;

public abstract class GameState(int id) : IState
{
    public int GetStateId => id;
    public virtual void OnEnter(StateEvent? data) { }
    public virtual void OnExecute(StateEvent? data) { }
    public virtual void OnExit(StateEvent? data) { }
}

public partial class Branch() : GameState(EStateConst.Branch);
public partial class Splash() : GameState(EStateConst.Splash);
public partial class Preload() : GameState(EStateConst.Preload);
public partial class Login() : GameState(EStateConst.Login);
public partial class OldLogin() : GameState(EStateConst.Login);
public partial class CreateNewRole() : GameState(EStateConst.CreateNewRole);
public partial class LoginGame() : GameState(EStateConst.LoginGame);
public partial class Gaming() : GameState(EStateConst.Gaming);
public partial class Battle() : GameState(EStateConst.Battle);
public partial class SwitchRole() : GameState(EStateConst.SwitchRole);
public partial class LoginOut() : GameState(EStateConst.LoginOut);
public partial class NewLoginOut() : GameState(EStateConst.LoginOut);

public class LoginOutParam : StateEvent { public bool isLoginOutAll; }
/// <summary>
/// SwitchRole.OnEnter casts its event to this type, and loginGame goes by loginRid.
/// </summary>
public class SwitchRoleData(IState? state, long loginRid, bool isCreateRoleLogin) : StateEvent
{
    public IState? state = state;
    public long loginRid = loginRid;
    public bool isCreateRoleLogin = isCreateRoleLogin;
}
