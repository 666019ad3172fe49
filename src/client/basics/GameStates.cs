namespace Client;

// The states of the game by name, for everybody who asks for them. What they do stands in the room of the frame.
public partial class Branch;
public partial class Login;
public partial class LoginGame;
public partial class LoginOut;
public partial class NewLoginOut;
public partial class SwitchRole;
public partial class Gaming;
public partial class Battle;
public partial class WatchBattle;
