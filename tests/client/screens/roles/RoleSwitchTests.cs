/*
 * Drives the windows for switching roles, for making a team quickly and for the war order, with an
 * account that has two roles. Role 1 is the one the Rig plays, and the second is created by the
 * constructor, so tests find its id at index 1 of the account's roles. Server and client each note
 * who is logged in, so a test that needs the second role in the game sets both notes itself.
 * Results are read from the server's roles as well as from the client's state, mostly after
 * waiting some frames for messages to arrive.
 */
using Server;

namespace Tests;

/// <summary>The windows for several roles of one account, against the real server's rules.</summary>
public sealed class RoleSwitchTests : IDisposable
{
    private readonly Rig _game = new();
    private readonly Account _account;

    public RoleSwitchTests()
    {
        _game.World.Accounts.Register("ann", "secret");
        _account = _game.World.Accounts.Find("ann", "secret")!;
        // Has to come before CreateRole: the tests rely on role 1 at index 0 and the new role at
        // index 1.
        _account.Roles.Add(1);
        _game.World.Accounts.CreateRole(_account, new() { name = "Second", imageId = 100005, headId = 2 });
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void PlacesAreTakenFreeOrLocked()
    {
        _game.Open<UISwitchRoleScreen>();
        _game.Find("reuseLayout/txtName");
        // Gathered once and used to the end of the test: the same cells turn from locked to free,
        // so the later counts and prices read their present state.
        var cells = GameUIManager.Instance.GetUI<UISwitchRoleScreen>()!.ctrl.Node.AllDown<UISwitchRoleItemCtrl>(hidden: false)
            .Where(c => c.Node.ActiveInTree).ToList();
        // Five places in all: two taken, one free, two locked. The account therefore starts with
        // three places, and one purchase makes four.
        Assert.Equal((2, 1, 2), (cells.Count(c => c.role.Active), cells.Count(c => c.create.Active), cells.Count(c => c.locked.Active)));

        // A press always opens the next place, whichever is pressed.
        Assert.Equal(["500", "1000"], Prices());
        // Without the 500 for the next place, no question may appear.
        _game.Click("locked/btnUnlock");
        _game.Frames(5);
        Assert.Null(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>());

        // The server takes the price from its own role, while the client goes by what it has been
        // told, so both get the money. Exactly 500 must be enough and leave 0.
        _game.Player.Role.denar = 500;
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, denar = 500 } });
        _game.Click("locked/btnUnlock");
        _game.Click("UIConfirmMsgBox/mBtnYes");
        _game.Until(() => cells.Count(c => c.create.Active) == 2 ? cells : null);
        Assert.Equal((4, 0), (_account.Places, _game.Player.Role.denar));
        Assert.Equal(["1000"], Prices());

        IEnumerable<string> Prices() => cells.Where(cell => cell.locked.Active).Select(cell => cell.txtPrice.Text);
    }

    [Theory]
    [InlineData(0.1, 2)]
    [InlineData(1, 0)]                                                       // a slow server holds up no window
    public void AWindowComesWithWhatItAsks(double answersAfter, int roles)
    {
        // Decides whether the answer is there when the window appears: with 0.1 both roles are
        // listed, with 1 the window comes first and is still empty.
        _game.AnswersAfter = answersAfter;
        GameUIManager.Instance.OpenUI<UISwitchRoleScreen>(isAsycLoad: true);
        Node? window = null;
        // Stops at the first frame in which the window stands at depth 0, or after 60. Waiting
        // longer would let the late answer arrive and hide the difference between the two cases.
        for (var i = 0; i < 60 && window is not { LocalPosition.Z: 0 }; i++)
        {
            _game.Frames(1);
            window = GameUIManager.Instance.GetUI<UISwitchRoleScreen>()?.ctrl.Node;
        }

        Assert.Equal(roles, window!.AllDown<UISwitchRoleItemCtrl>(hidden: false).Count(cell => cell.role.ActiveInTree));
    }

    [Theory]
    [InlineData("btnCmd", 2, 9, 0)]                                          // escape
    [InlineData("btnCmd", 3, 3, 2)]                                          // the first skill
    [InlineData("btnPetCmd", 1, 2, 0)]
    [InlineData("btnPetCmd", 2, 3, 15)]
    public void AStandingCommandIsChosenFromAList(string button, int row, int command, int skill)
    {
        // A pet in battle with skill 15 gives the pet's list the row that the last case chooses.
        _game.Player.Pets[1] =
            new() { petIndex = 1, petId = 9001, status = (long)PetStatus.BATTLE, skills = [new() { skillId = 15, skillLevel = 1 }] };
        _game.Open<UISwitchRoleScreen>();
        _game.Click($"reuseLayout/{button}");
        var list = _game.Until(() => GameUIManager.Instance.GetUI<UISwitchSelectSkillScreen>());
        // Gives the list time to fill; ElementAt counts from 0 and throws if the row is not there
        // yet.
        _game.Frames(5);
        _game.Window.Click(list.ctrl.Node.AllDown<UISwitchSelectSkillItemCtrl>(hidden: false)
            .Where(c => c.Node.ActiveInTree).ElementAt(row).btn.Node);
        var sent = _game.Sent<Role_SwitchRoleMange.request>();
        // The level is 1 with a skill and 0 without: row 3 of btnCmd must send (1, 3, 2, 1), row 2
        // must send (1, 9, 0, 0).
        Assert.Equal((1, command, skill, skill > 0 ? 1 : 0),
            (sent.changeRid, sent.changeCmdType, sent.changeSkillId, sent.changeSkillLevel));

        var role = _game.Player.Role;
        // The button decides which of the two commands on the server's role must change: btnCmd
        // the role's own, the other the pet's.
        _game.Until(() => button == "btnCmd" && role.autoCmd == command || button != "btnCmd" && role.petAutoCmdType == command
            ? role : null);
        // Only one of the two was chosen here, so the other must have a command above 0 without
        // being told.
        Assert.True(role is { autoCmd: > 0, petAutoCmdType: > 0 }, "who has been told nothing strikes");
    }

    [Fact]
    public void WhoeverIsNotInTheGameIsSwitchedToAndGivenNoCommands()
    {
        var second = _account.Roles[1];
        // A level of its own makes the second role's cell easy to find by its label.
        _game.World.Players[second].Role.level = 9;
        _game.Open<UISwitchRoleScreen>();
        var cell = _game.Until(() =>
            GameUIManager.Instance.GetUI<UISwitchRoleScreen>()!.ctrl.Node.AllDown<UISwitchRoleItemCtrl>(hidden: false)
                .Find(c => c.txtLevel.Text == "Lv:9"));
        // This role is not logged in, so the press must send nothing at all, while the switch
        // button below still works for it.
        _game.Window.Click(cell.btnAuto.Node);
        _game.Frames(3);
        Assert.Empty(_game.Player.Requests.OfType<Role_SwitchRoleMange.request>());

        _game.Window.Click(cell.btnSwitch.Node);
        _game.Frames(3);
        Assert.IsType<SwitchRole>(StateMachine.Instance.CurrentState);
        Assert.Equal(second, Role.realCurLoginRid);
    }

    /// <summary>
    /// Presses the cells in the order of the names, which matters: the first one chosen becomes the
    /// leader. Each cell is waited for, since the list may not be filled yet.
    /// </summary>
    private void ChooseForTeam(params string[] names)
    {
        foreach (var name in names)
        {
            var cell = _game.Until(() =>
                GameUIManager.Instance.GetUI<UIFastTeamScreen>()!.ctrl.Node.AllDown<UIFastTeamItemCtrl>(hidden: false)
                    .Find(c => c.txtName.Text == name));
            _game.Window.Click(cell.btn.Node);
            _game.Frames(3);
        }
    }

    [Fact]
    public void WhoeverFightsIsNamedBeforeThePlayerIsLedToTheNewTeam()
    {
        var second = _account.Roles[1];
        (_game.World.Players[second].Online, Role.hadLoginRid[second]) = (true, true);
        // The client's own record of the second role. The fight is entered only here, so it is the
        // client that must refuse, keeping the window open and the player with role 1.
        var known = MultiDataMgr<Role>.GetEx(second).roleAttr;
        (known.name, known.status) = ("Second", (long)RoleStatus.BATTLE);
        _game.Open<UIFastTeamScreen>();
        ChooseForTeam("Second", "1");
        _game.Click("btnCreate");
        Assert.NotNull(GameUIManager.Instance.GetUI<UIFastTeamScreen>());
        Assert.Equal(1, Role.realCurLoginRid);

        // Only the server knows who waits for the melee.
        known.status = (long)RoleStatus.NORMAL;
        Play.LocalGame.Connect(second);
        _game.World.Melees.Open(600);
        // Now the client sees nothing against the team and only the server's player is waiting. If
        // the refusal failed, the ten frames below would end with the player switched to the
        // second role.
        _game.Player.InMelee = MeleeKind.Newer;
        _game.Click("btnCreate");
        _game.Frames(10);
        Assert.Equal(1, Role.realCurLoginRid);

        _game.Player.InMelee = MeleeKind.None;
        _game.Click("btnCreate");
        // With nothing in the way, the player is led to the role chosen first, here the second.
        _game.Until(() => Role.realCurLoginRid == second ? known : null);
    }

    /// <summary>It goes there out of the player's sight.</summary>
    [Fact]
    public void TheWarOrderSaysThatAnotherRoleIsAtItsTask()
    {
        var other = _game.World.Players[_account.Roles[1]];
        var rid = other.Role.rid;
        Play.LocalGame.Connect(rid);
        other.Online = Role.hadLoginRid[rid] = true;
        // Has to run before the task list is set, or it would replace the one task this test
        // needs.
        _game.World.Days.Begin(other);                                     // which brings other tasks
        other.Role.warOrderTaskList = [new() { taskID = 1 }];
        other.Send(new Role_RoleInfo.request
        {
            roleAttr = new() { rid = rid, name = "Second", warOrderTaskList = other.Role.warOrderTaskList },
        });
        _game.Frames(5);
        _game.Open<UIWarOrderScreen>();
        // Stands for a press on the second role's head beside the window, so that the button below
        // acts for that role and not for the one being played.
        EventManager.OnMessageHead.BroadcastMessage(rid, new Node("head"), HeadType.warOrder);
        _game.Click("UIWarOrder/btn_qianwang");
        _game.Until(() => _game.Find("UIRollTipMsgBox").AllDown<Label>()
            .FirstOrDefault(tip => tip.Text == Prompts.Text(TextId.OwnRoleIsAtTask, "Second")));
        // The second role itself has gone to the map of its task.
        Assert.Equal(102, other.Role.map);
    }

    [Fact]
    public void TheFirstChosenLeadsTheTeamAndTheOthersFollow()
    {
        var (leader, member) = (_game.Player, _game.World.Players[_account.Roles[1]]);
        (member.Online, Role.hadLoginRid[member.Role.rid]) = (true, true);
        // Puts the follower on another map than the leader, so that its arrival on map 101 shows
        // that making the team fetched it.
        member.Role.map = 102;
        _game.Open<UIFastTeamScreen>();
        ChooseForTeam("1", "Second");
        _game.Click("btnCreate");
        _game.Until(() => member.Role.teamIndex > 0 ? member : null);
        Assert.Equal((101, (long)TeamStatus.LEADER, (long)TeamStatus.MEMBER),
            (member.Role.map, leader.Role.teamStatus, member.Role.teamStatus));

        var start = leader.Walk.At;
        Singleton<MainLogic>.Instance.MainRoleMove(new(start.X + 3, start.Y, 0));
        _game.Until(() => leader.Walk.At.X == start.X + 3 ? leader : null);
        // The follower stays one step behind: if the leader goes from 10 to 13, it stands at 12.
        Assert.Equal(start.X + 2, member.Role.nowPos.x);

        // They wait for him a while before the next one leads, and longer before he is no longer one of them.
        var team = leader.Role.teamIndex;
        // Leaving changes nothing at first. After 60 seconds the member leads while the old leader
        // still belongs to the team, and after 180 in all his team index is 0.
        leader.Leave();
        Assert.Equal((long)TeamStatus.MEMBER, member.Role.teamStatus);
        Wait(60);
        Assert.Equal((team, (long)TeamStatus.LEADER), (leader.Role.teamIndex, member.Role.teamStatus));
        Wait(120);
        Assert.Equal(0, leader.Role.teamIndex);

        void Wait(int seconds)
        {
            // Passes second by second, not in one leap, so the server goes through every moment
            // between.
            for (var second = 0; second < seconds; second++)
                _game.World.Pass(1);
        }
    }
}
