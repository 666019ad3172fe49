/*
 * Plays the game through its windows with clicks, keys and typed text that go through the Guide,
 * and saves a picture after each station. Run takes the stations in order, and each begins in the
 * state that the one before has left: a filled form, an open window, a role on a certain map. So
 * moving one can break those after it. The first that times out or is cancelled ends the tour with
 * 1.
 */
using Client;
using Engine;

namespace Play;

/// <summary>The way of a new player from the first window to the logout, played by itself, with a picture at each station.</summary>
internal sealed partial class Tour(WindowBackend window, string folder)
{
    private const double Longest = 660;                                  // a machine without a graphics card draws it all by itself
    private const string Account = "tour", Password = "one two three";

    private readonly double _begin = window.Now;
    private readonly Guide _guide = new(window, Longest);

    /// <summary>
    /// An action stops at what its picture is to show, and the click that goes on from there
    /// belongs to the next: Register only fills in the form, and LogIn sends it. Place and name
    /// make the file name, as in 01-login.png.
    /// </summary>
    private IEnumerable<(string Name, Action Play)> Stations =>
    [
        ("login", () => _guide.Find("NewLogin/btnLogin")),
        ("register", Register),
        ("server", LogIn),
        ("create", CreateRole),
        ("town", () => Arrive(StartMap)),
        ("walk", () => WalkTo(12, 12)),
        ("talk", Talk),
        ("shop", OpenShop),
        ("wares", () => SeeThings("UINpcCommonStore")),
        ("bag", OpenBag),
        ("things", () => SeeThings("UIBagPanel")),
        ("warp", Warp),
        ("battle", Meet),
        ("victory", Win),
        ("catch", Catch),
        ("second role", CreateSecond),
        ("both roles", LogSecondIn),
        ("team", FormTeam),
        ("switch", SwitchBack),
        ("logout", LogOut),
    ];

    /// <summary>0 when it came through.</summary>
    public int Run()
    {
        Directory.CreateDirectory(folder);
        foreach (var (i, (name, play)) in Stations.Index())
        {
            try
            {
                play();
                _guide.Save(Path.Combine(folder, $"{i + 1:00}-{name}.png"));
                Console.WriteLine($"{window.Now - _begin,5:0.0} s  {name}, {_guide.Frames.Tell()}");
            }
            catch (Exception e) when (e is TimeoutException or OperationCanceledException)
            {
                Console.Error.WriteLine($"The tour ended at the station \"{name}\": {e.Message}.\n{_guide.Frames.Tell()}\n"
                    + $"{StateMachine.Instance.CurrentState?.GetType().Name} at {Player.roleAttr.map},{At.X},{At.Y}, {Guide.Sight()}");
                // A cancelled tour leaves no such picture. That of a timeout keeps the number of
                // its station, as in 07-talk-failed.png.
                if (e is TimeoutException)
                    _guide.Save(Path.Combine(folder, $"{i + 1:00}-{name}-failed.png"));
                return 1;
            }
        }

        return 0;
    }

    private void Register()
    {
        _guide.Click("NewLogin/btnRegister");
        _guide.Type("NewUIRegister/inputAccount", Account);
        _guide.Type("NewUIRegister/inputPassword", Password);
        _guide.Type("NewUIRegister/inputRepeat", Password);
    }

    private void LogIn()
    {
        _guide.Click("NewUIRegister/btnOk");
        // The form has to be gone before the login window is clicked again.
        _guide.Until("the new account", () => Guide.Seen("NewUIRegister") == null);
        _guide.Click("NewLogin/btnLogin");
        _guide.Find("SvrPanel/btnEnter");
    }

    /// <summary>
    /// Ends before btnCreate is clicked: Arrive does that at the next station, if it sees the
    /// button.
    /// </summary>
    private void CreateRole()
    {
        _guide.Click("SvrPanel/btnEnter");
        _guide.Type("UICreateRole/inputName", "晨星旅人");
        _guide.Click("UICreateRole/btnSuggest");
    }

    /// <summary>
    /// The button has another path from window to window, so whichever of these is found gets the
    /// click.
    /// </summary>
    private void OpenRoles() => _guide.Click(_guide.Find("UIHome/btnSwitchRole", "UIHome/btnQieHuan", "UIFunctions/btnSwitch"));

    /// <summary>A button of the window with all roles.</summary>
    private Node OfRoles(string button) => _guide.Find($"UINewSwitchRole/{button}", $"UISwitchRole/{button}", $"UIQieHuanRole/{button}");

    /// <summary>
    /// Counts on UIGetPet being open, since Catch comes just before.
    /// </summary>
    private void CreateSecond()
    {
        _guide.Click("UIGetPet/btn");
        OpenRoles();
        _guide.Click(OfRoles("btnCreate"));
        _guide.Type("UICreateRole/inputName", "月見草");
        _guide.Click("UICreateRole/btnSuggest");
    }

    private void LogSecondIn()
    {
        _guide.Click("UICreateRole/btnCreate");
        _guide.Click(OfRoles("btnSwitch"));
        Arrive(StartMap);
        OpenRoles();
        // Only looked for, not clicked: the window stays open for the picture, and FormTeam goes
        // on in it.
        OfRoles("btnSwitch");
    }

    /// <summary>The first role comes from the meadow and walks behind the second.</summary>
    private void FormTeam()
    {
        _guide.Click(OfRoles("btnFastTeam"));
        _guide.ClickText("UIFastTeam", "月見草");
        _guide.ClickText("UIFastTeam", "晨星旅人");
        _guide.Click("UIFastTeam/btnCreate");
        _guide.Press(Key.Escape);
        WalkTo(12, 12);
        WalkTo(10, 10);
        _guide.Wait(1);
    }

    /// <summary>
    /// FormTeam has closed the window with the roles, so it is opened anew. The first role was last
    /// played in the meadow, but is expected on the start map, where the team has brought it.
    /// </summary>
    private void SwitchBack()
    {
        OpenRoles();
        _guide.Click(OfRoles("btnSwitch"));
        Arrive(StartMap);
    }

    private void LogOut()
    {
        _guide.Click("UIFunctions/btnSetting");
        _guide.Click("UISetting/btnLoginOutAll");
        _guide.Click(_guide.Find("UIConfirmMsgBox/mBtnYes", "UIConfirmMsgBox/mBtn"));
        // The state alone isn't enough, as the loading screen may still cover the login.
        _guide.Until("the login", () => StateMachine.Instance.CurrentState is Login && !GameUIManager.Instance.IsHasUI<UILoadingScreen>());
        _guide.Find("NewLogin/btnLogin");
    }
}
