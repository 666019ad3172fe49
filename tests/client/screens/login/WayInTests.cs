/*
 * Plays the way from the login form to the map as a player would, by typing into and clicking on
 * nodes named by window and path, against a server whose world the tests can change directly.
 * `LogIn`, `Register` and `CreateRole` only fill in a form and send it; the caller then waits with
 * `Hears` or `Until` for the answer. A test is one continuous run, so each step needs the window
 * that the step before it left open. Where a step could succeed for the wrong reason, the server's
 * world or the client's own state, such as `Role.hadLoginRid`, is checked as well.
 */
namespace Tests;

/// <summary>Whatever goes wrong on the way into the game, the player is told what it is and can go on.</summary>
public sealed class WayInTests : IDisposable
{
    /// <summary>
    /// Given to a role in the world and then typed by the player, so that the two collide.
    /// </summary>
    private const string Name = "晨星旅人";

    private readonly Newcomer _player = new();

    public void Dispose() => _player.Dispose();

    [Fact]
    public void RefusalsAreToldAndTheWayGoesOn()
    {
        _player.World.Accounts.Register("taken", "secret");
        _player.World.Create(new() { name = Name });

        // The account isn't registered until further down, so this refusal must come first.
        LogIn("ann", "secret");
        _player.Hears(TextId.AccountUnknown);
        _player.Click("NewLogin/btnRegister");
        Register("taken");
        _player.Hears(TextId.AccountNameTaken);
        Register("ann");
        _player.Hears(TextId.AccountCreated);
        // Differs from the right password only in its capital letter, so it also shows that case
        // counts.
        LogIn("ann", "Secret");
        _player.Hears(TextId.PasswordWrong);
        LogIn("ann", "secret");

        _player.Click("SvrPanel/btnEnter");
        CreateRole(Name);
        _player.Hears(TextId.NameTaken);
        // With no places online the role is still created but can't enter, which is why the list
        // of roles offers it next. Raising the limit to 1 below lets it out of the queue without
        // another click.
        _player.World.MostOnline = 0;
        CreateRole("another");
        _player.Hears(TextId.ServerIsFull);
        _player.Click("UISelectRole/btnEnter");
        _player.Until("the queue", () => Newcomer.Seen("UIOneKeyLogin/txtState")?.Get<Label>()?.Text == Text(TextId.QueueingForServer));
        // `??` passes on the first label that is seen, so the assertion fails if either of them
        // shows. A single role that queues gets only the state text.
        Assert.Null(Newcomer.Seen("UIOneKeyLogin/txtSeveral") ?? Newcomer.Seen("UIOneKeyLogin/txtMain"));
        _player.World.MostOnline = 1;
        _player.Until("the map", () => StateMachine.Instance.CurrentState is Gaming);

        // No place for a second role beside the first, who is still there.
        var first = Role.realCurLoginRid;
        // Made directly in the world, under its lock because the server is running meanwhile.
        // `MostOnline` is still 1, and the first role holds that place.
        lock (_player.World)
            _player.World.Accounts.CreateRole(_player.World.Accounts.Find("ann", "secret")!, new() { name = "third" });
        GameUIManager.Instance.OpenUI<UISwitchRoleScreen>(isAsycLoad: true);
        _player.Click("UISwitchRole/btnSwitch");
        _player.Hears(TextId.ServerIsFull);
        _player.Click("UISelectRole/btnEnter");
        // The state alone would also fit if the third role had come in, so the rid is compared
        // too.
        _player.Until("the map again", () => StateMachine.Instance.CurrentState is Gaming && Role.realCurLoginRid == first);
    }

    [Fact]
    public void GuestsAndPhonesNeedNoAccount()
    {
        _player.Click("NewLogin/btnGuest");
        _player.Click("SvrPanel/btnBack");
        _player.Click("NewLogin/btnPhone");
        // Nine digits are refused by the rules for phone numbers; the ten typed below are
        // accepted.
        _player.Type("NewAccountLoginInfo/inputPhone", "091234567");
        _player.Click("NewAccountLoginInfo/btnLogin");
        _player.Hears(TextId.PhoneNumberRules);
        _player.Type("NewAccountLoginInfo/inputPhone", "0912345678");
        var code = "";
        // Both lambdas share the variable `code`: this one writes it when a code is sent, and
        // `CodeOf` reads it when called. The hint therefore shows the code just sent, not the
        // empty text it starts with.
        _player.World.Accounts.Texted = (_, sent) => code = sent;
        NewAccountLoginInfoScreen.CodeOf = _ => code;                      // the server is the game's own
        _player.Click("NewAccountLoginInfo/btnCode");
        _player.Hears(TextId.PhoneCodeSent);
        Assert.Equal(Text(TextId.PhoneCodeIs, code), Newcomer.Seen("NewAccountLoginInfo/txtHint")!.Get<Label>()!.Text);
        NewAccountLoginInfoScreen.CodeOf = _ => null;
        // A wrong code leaves the form open, so only the code has to be typed again.
        _player.Type("NewAccountLoginInfo/inputCode", "0000");
        _player.Click("NewAccountLoginInfo/btnLogin");
        _player.Hears(TextId.PhoneCodeWrong);
        _player.Type("NewAccountLoginInfo/inputCode", code);
        _player.Click("NewAccountLoginInfo/btnLogin");

        // The device is known now.
        _player.Click("SvrPanel/btnBack");
        _player.Click("NewLogin/btnPhone");
        _player.Until("the days of trust",
            () => Newcomer.Seen("NewAccountLoginInfo/txtHint")?.Get<Label>()?.Text == Text(TextId.DaysWithoutPhoneCode, 30));
        Assert.Null(Newcomer.Seen("NewAccountLoginInfo/inputCode"));
        // Trust belongs to the number as well as the device: an unknown number brings the code
        // field back at once, and the known one hides it again.
        _player.Type("NewAccountLoginInfo/inputPhone", "13900000000");
        Assert.NotNull(Newcomer.Seen("NewAccountLoginInfo/inputCode"));
        _player.Type("NewAccountLoginInfo/inputPhone", "0912345678");
        Assert.Null(Newcomer.Seen("NewAccountLoginInfo/inputCode"));
        _player.Click("NewAccountLoginInfo/btnLogin");

        _player.Click("SvrPanel/btnEnter");
        // The role is sent while nobody answers. The form stays open and nothing has been stored,
        // so the same name is accepted once the server is back.
        _player.StopServer();
        CreateRole("another");
        _player.Hears(TextId.ConnectingFailed);
        _player.StartServer();
        CreateRole("another");
        _player.Until("the map", () => StateMachine.Instance.CurrentState is Gaming);
        Assert.Equal("another", Singleton<Role>.Instance.roleAttr.name);

        // The form asks for accounts that have a password of their own.
        StateMachine.Instance.ChangeState<LoginOut>(new LoginOutParam(isLoginOutAll: true));
        // With `isLoginOutAll: true` the way ends at the login form, whereas the tests that pass
        // false come back to the list of roles. The account field must be empty, because the
        // player came in by phone.
        _player.Until("the login", () => Newcomer.Seen("NewLogin/inputAccount") != null);
        Assert.Equal("", Newcomer.Seen("NewLogin/inputAccount")!.Get<TextField>()!.Text);
    }

    [Fact]
    public void APasswordThatHasChangedMeanwhileIsNamedWhateverIsTried()
    {
        var accounts = _player.World.Accounts;
        accounts.Register("ann", "secret");
        // With a role in place, `btnEnter` of the server panel leads to the list of roles and not
        // to the creation window.
        accounts.CreateRole(accounts.Find("ann", "secret")!, new() { name = "first", imageId = 100000 });
        LogIn("ann", "secret");
        _player.Click("SvrPanel/btnEnter");
        _player.Until("the roles", () => Newcomer.Seen("UISelectRole/btnDelete") != null);
        // Must follow the login: the client goes on with what it was given under the old password,
        // and deleting, entering and creating are each refused for it.
        accounts.ChangePassword("ann", "secret", "another");

        _player.Click("UISelectRole/btnDelete");
        // The box grows as it opens, and a click before it has its full size may miss. While there
        // is no box the comparison with null is false, so the wait goes on.
        _player.Until("the question", () => GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>()?.ctrl.Node.LocalScale == Vector3.One);
        _player.Click("UIConfirmMsgBox/mBtnYes");
        _player.Hears(TextId.LoginExpired);
        _player.Click("UISelectRole/btnEnter");
        _player.Hears(TextId.LoginExpired);
        _player.Click("UISelectRole/btnCreate");
        CreateRole("second");
        _player.Hears(TextId.LoginExpired);
    }

    /// <summary>It has been deleted on another machine while this one shows the list.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ARoleThatIsGoneAlreadyLeavesTheListAndTheOthersCanEnter(bool isByPhone)
    {
        // Serves as the account's name in both cases. After the branches below, the account exists
        // whichever way it was made, and the rest of the test is shared.
        const string phone = "13800000000";
        var accounts = _player.World.Accounts;
        if (isByPhone)
        {
            var code = "";
            accounts.Texted = (_, sent) => code = sent;
            _player.Click("NewLogin/btnPhone");
            _player.Type("NewAccountLoginInfo/inputPhone", phone);
            _player.Click("NewAccountLoginInfo/btnCode");
            _player.Hears(TextId.PhoneCodeSent);
            _player.Type("NewAccountLoginInfo/inputCode", code);
            _player.Click("NewAccountLoginInfo/btnLogin");
            // The first login by phone creates the account, so it has to be finished before
            // `accounts.Find` looks for it below.
            _player.Until("the server", () => Newcomer.Seen("SvrPanel/btnBack") != null);
            _player.Click("SvrPanel/btnBack");
        }
        else
            accounts.Register(phone, "secret");

        var owner = accounts.Find(phone)!;
        // Both roles are made before the next login, so the list the client receives contains
        // them.
        var first = accounts.CreateRole(owner, new() { name = "first", imageId = 100000 }).Rid;
        accounts.CreateRole(owner, new() { name = "second", imageId = 100000 });
        if (isByPhone)
        {
            // No code is asked for this time, because the device is already known for this number.
            _player.Click("NewLogin/btnPhone");
            _player.Type("NewAccountLoginInfo/inputPhone", phone);
            _player.Click("NewAccountLoginInfo/btnLogin");
        }
        else
            LogIn(phone, "secret");
        _player.Click("SvrPanel/btnEnter");
        _player.Until("the roles", () => Newcomer.Seen("UISelectRole/btnDelete") != null);
        lock (_player.World)
            accounts.DeleteRole(owner, first);

        _player.Click("UISelectRole/btnDelete");
        _player.Until("the question", () => GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>()?.ctrl.Node.LocalScale == Vector3.One);
        _player.Click("UIConfirmMsgBox/mBtnYes");
        // The client is told that the role is deleted although the server no longer had it.
        // Entering then takes the second role, which shows that the first has left the list.
        _player.Until("the word", () => Newcomer.Seen("UITipMsgBox/mTxt")?.Get<Label>()?.Text == Text(TextId.RoleDeleted));
        _player.Click("UISelectRole/btnEnter");
        _player.Until("the map", () => StateMachine.Instance.CurrentState is Gaming);
        Assert.Equal("second", Singleton<Role>.Instance.roleAttr.name);
    }

    [Fact]
    public void AnotherLineIsTakenAtOnceAndLeftAgainIfItIsDead()
    {
        // The address of the running server moves into the first line, and the override is cleared
        // so that the chosen line counts. The right side of the tuple is evaluated first, so the
        // address is read before it becomes null.
        var (lines, tables) = (Common.m_Configs.NetRoad, new Configs());
        (lines[0].ipInfo, NetDataManager.Road) = (NetDataManager.Road!, null);
        // Nothing listens on port 1 of this machine, so this line can be chosen but not reached.
        lines.Add(new() { ID = 7, nameTn = "遠方", nameCn = "远方", ipInfo = new() { ip = "127.0.0.1", netPort = 1 } });
        // Copies the rows of each list into a fresh `Configs`. The row objects are shared and only
        // the lists are new; a field that isn't a list in the fresh object is skipped. The new
        // line has to be in its table before `Index` runs.
        foreach (var table in typeof(Configs).GetFields().Where(field => field.GetValue(tables) is IList))
            foreach (var row in (IList)table.GetValue(Common.m_Configs)!)
                ((IList)table.GetValue(tables)!).Add(row);
        tables.Index();
        Common.m_Configs = tables;

        _player.Click("NewLogin/btnLine");
        _player.ClickText("UINetSelect", "遠方");
        LogIn("ann", "secret");
        _player.Hears(TextId.ServerUnreachable);
        _player.Click("NewLogin/btnLine");
        // The stored ID tells whether the choice was taken. Nine tries bound the loop, so a line
        // that can't be chosen makes the check below fail instead of hanging the test.
        for (var tries = 0; tries < 9 && LocalStore.GetIntValue(LocalName.NetRoadID) != lines[0].ID; tries++)
            _player.ClickText("UINetSelect", lines[0].nameTn);              // the first may miss while the window comes in
        LogIn("ann", "secret");
        // Only a server that answers can say that the account is unknown, so this proves the first
        // line is in use again.
        _player.Hears(TextId.AccountUnknown);
    }

    [Fact]
    public void ThePasswordOfTheAccountInTheFormIsChanged()
    {
        _player.World.Accounts.Register("ann", "secret");
        _player.Type("NewLogin/inputAccount", "ann");
        // The account is typed only into the login form, and the window for changing the password
        // takes it from there.
        _player.Click("NewLogin/btnChange");
        _player.Type("NewUIModify/inputOld", "secret");
        _player.Type("NewUIModify/inputNew", "another");
        _player.Click("NewUIModify/btnOk");
        _player.Hears(TextId.PasswordChanged);
        // No password is typed here. The login succeeds because the form has been given the new
        // one.
        _player.Click("NewLogin/btnLogin");
        _player.Hears(TextId.LoginDone);
    }

    [Fact]
    public void AServerThatIsGoneIsToldAtEveryStep()
    {
        _player.Click("NewLogin/btnRegister");
        // `Lose` doesn't wait for the answer to its second attempt, so the message that follows
        // belongs to the attempt with the server running.
        Lose(() => Register("ann"));
        _player.Hears(TextId.AccountCreated);
        Lose(() => LogIn("ann", "secret"));

        _player.Click("SvrPanel/btnEnter");
        Lose(() => CreateRole("another"));
        _player.Until("the map", () => StateMachine.Instance.CurrentState is Gaming);

        var inView = Singleton<Role>.Instance.otherRoles;
        _player.Until("people", () => inView.Count > 0);
        // A role the server knows nothing of, as if it had left while the connection was down. It
        // can only vanish if the client gives up its old list on returning.
        inView[77] = new() { roleAttr = new() { rid = 77, name = "leaves meanwhile" } };
        _player.StopServer();
        _player.Until("the message",
            () => GameUIManager.Instance.GetUI<UINetMsgScreen>()?.ctrl.Node.AllDown<Label>()
                .Exists(l => l.Text == Text(TextId.ServerUnreachable)) == true);
        _player.StartServer();
        var player = _player.World.Players[Role.realCurLoginRid];
        // Nothing is clicked after the restart: the client has to log its role in again by itself.
        _player.Until("the role's return", () => player.Online);
        // An empty list would also lack rid 77, so somebody has to be in view again as well.
        _player.Until("those who stayed", () => inView.Count > 0 && !inView.ContainsKey(77));
    }

    [Fact]
    public void SeveralRolesComeInTogetherAndLeaveOneByOne()
    {
        var accounts = _player.World.Accounts;
        accounts.Register("ann", "secret");
        foreach (var name in new[] { "first", "second", "third" })
            accounts.CreateRole(accounts.Find("ann", "secret")!, new() { name = name, imageId = 100000 });
        // Three roles exist and a fourth is created below, so the account needs four places.
        accounts.Find("ann")!.Places = 4;
        LogIn("ann", "secret");
        _player.Click("SvrPanel/btnEnter");
        _player.Click("UISelectRole/btnSeveral");
        foreach (var name in new[] { "second", "third" })
            _player.ClickText("UIOneKeyLogin", name);
        _player.Click("UIOneKeyLogin/btnStart");
        _player.Until("the map", () => StateMachine.Instance.CurrentState is Gaming);
        // The role ticked first is the one played, and both ticked ones count as logged in.
        Assert.Equal(("second", 2), (Singleton<Role>.Instance.roleAttr.name, Role.hadLoginRid.Count));
        // The server must have seen exactly one login for each ticked role and none for the
        // others, which rules out both a repeated login and one for `first`.
        Assert.All(_player.World.Players.Values,
            player => Assert.Equal(player.Role.name is "second" or "third" ? 1 : 0,
                player.Requests.OfType<Role_RoleLogin.request>().Count()));

        // Returns to the list while both roles stay online, so that a role can be created beside
        // them.
        StateMachine.Instance.ChangeState<NewLoginOut>(new LoginOutParam(isLoginOutAll: false));
        _player.Click("UISelectRole/btnCreate");
        CreateRole("fourth");
        // The list has to mark the new role first; otherwise the mark could still move after
        // `third` has been clicked.
        _player.Until("the new one's mark", () => GameUIManager.Instance.GetUI<UISelectRoleScreen>()?.ctrl.Node
            .AllDown<UISelectRoleItemCtrl>(hidden: false).Find(cell => cell.imgChosen.Node.ActiveInTree)?.txtName.Text == "fourth");
        _player.ClickText("UISelectRole", "third");
        _player.Click("UISelectRole/btnEnter");
        _player.Until("the other's map", () => StateMachine.Instance.CurrentState is Gaming);
        Assert.Equal(("third", 1), (Singleton<Role>.Instance.roleAttr.name, Role.hadLoginRid.Count));
        // Choosing `third` alone logs `second` out. The client's count is right at once, but the
        // server is given time to notice the leave.
        _player.Until("the first one's leave", () => _player.World.Players.Values.Count(player => player.Online) == 1);

        StateMachine.Instance.ChangeState<NewLoginOut>(new LoginOutParam(isLoginOutAll: false));
        _player.ClickText("UISelectRole", "second");
        _player.Click("UISelectRole/btnEnter");
        _player.Until("the map once more", () => StateMachine.Instance.CurrentState is Gaming);
        Assert.Equal("second", Singleton<Role>.Instance.roleAttr.name);

        // Nobody is left to be logged out, so nothing is asked.
        StateMachine.Instance.ChangeState<NewLoginOut>(new LoginOutParam(isLoginOutAll: false));
        _player.Until("the roles", () => Newcomer.Seen("UISelectRole/btnBack") != null);
        // Repeated until the button is gone, so a click that has no effect does no harm.
        while (Newcomer.Seen("UISelectRole/btnBack") != null)
            _player.Click("UISelectRole/btnBack");
        _player.Until("the login", () => StateMachine.Instance.CurrentState is Login);
    }

    [Fact]
    public void RolesThatAreInStayWhenTheOthersAreCancelled()
    {
        var (world, accounts) = (_player.World, _player.World.Accounts);
        accounts.Register("ann", "secret");
        foreach (var name in new[] { "first", "second", "third" })
            accounts.CreateRole(accounts.Find("ann", "secret")!, new() { name = name, imageId = 100000 });
        LogIn("ann", "secret");
        _player.Click("SvrPanel/btnEnter");

        // Starts at the list of roles and ends with the window for several roles still open. With
        // one place online, `second` comes in and `third` queues; cancelling ends the queueing but
        // leaves `second` logged in, hence the single rid.
        void EnterUntilFull()
        {
            world.MostOnline = 1;
            _player.Click("UISelectRole/btnSeveral");
            foreach (var name in new[] { "second", "third" })
                _player.ClickText("UIOneKeyLogin", name);
            _player.Click("UIOneKeyLogin/btnStart");
            _player.Until("the queue", () => Newcomer.Seen("UIOneKeyLogin/txtState")?.Get<Label>()?.Text == Text(TextId.QueueingForServer));
            _player.Click("UIOneKeyLogin/btnCancel");
            _player.Until("the way to begin anew",
                () => Newcomer.Seen("UIOneKeyLogin/txtState")?.Get<Label>()?.Text == Text(TextId.TickRolesToEnter));
            Assert.Single(Role.hadLoginRid);
        }

        EnterUntilFull();
        _player.Click("UIOneKeyLogin/btnClose");
        _player.Click("UISelectRole/btnBack");
        while (Role.hadLoginRid.Count > 0)
            _player.Click("UIConfirmMsgBox/mBtn");                          // the first may miss while the question comes in
        // The client's list is empty by now, but the next round needs the only place free on the
        // server too.
        _player.Until("his leave", () => world.Players.Values.All(player => !player.Online));

        _player.Click("SvrPanel/btnEnter");
        EnterUntilFull();
        world.MostOnline = 9;
        // Nothing is ticked again after the cancel: starting once more goes on from there, and the
        // count rises from 1 to 2.
        _player.Click("UIOneKeyLogin/btnStart");
        _player.Until("the map", () => StateMachine.Instance.CurrentState is Gaming);
        Assert.Equal(("second", 2), (Singleton<Role>.Instance.roleAttr.name, Role.hadLoginRid.Count));

        // The list of roles offers a place that was bought in the game.
        var rid = Role.realCurLoginRid;
        // The money is set on the server's role, as the server decides about the purchase. The
        // client's list must then show 4 places without a new login.
        lock (world)
            world.Players[rid].Role.denar = 500;
        ClientSendProtocolMsg.SendUnlockCreateRoleNum(rid);
        _player.Until("the place", () => Singleton<AreaList>.Instance.m_areaList[0].m_serverList[0].m_maxRole == 4);
    }

    /// <summary>The same again once the server is back.</summary>
    private void Lose(Action step)
    {
        // `step` runs twice, so a failed attempt must leave its form open and store nothing.
        // `Register("ann")`, for instance, has to end with the account created, not with the name
        // taken.
        _player.StopServer();
        step();
        _player.Hears(TextId.ServerUnreachable);
        _player.StartServer();
        step();
    }

    private void LogIn(string account, string password)
    {
        // Needs the login form on screen. Repeated calls rely on `Type` replacing what a field
        // holds.
        _player.Type("NewLogin/inputAccount", account);
        _player.Type("NewLogin/inputPassword", password);
        _player.Click("NewLogin/btnLogin");
    }

    private void Register(string account)
    {
        // The password is fixed, so an account made here is logged into with `secret`.
        _player.Type("NewUIRegister/inputAccount", account);
        _player.Type("NewUIRegister/inputPassword", "secret");
        _player.Type("NewUIRegister/inputRepeat", "secret");
        _player.Click("NewUIRegister/btnOk");
    }

    private void CreateRole(string name)
    {
        _player.Type("UICreateRole/inputName", name);
        // Comes after the name and leaves it as typed: the role that enters the map is expected to
        // bear `name`.
        _player.Click("UICreateRole/btnSuggest");
        _player.Click("UICreateRole/btnCreate");
    }
}
