/*
 * Pins down when listeners are called and when they stop being called, for events with and without
 * a value and for those that EventManager keeps by message type. The tests subscribe, change the
 * subscriptions, broadcast, and then compare _heard, into which the listeners write in the order
 * they run. xunit makes a new instance for each test, so _heard starts empty.
 */
namespace Tests;

public class EventBusTests
{
    private readonly List<string> _heard = [];

    [Fact]
    public void ChangesDuringABroadcastCountFromTheNext()
    {
        var e = new FEvent<int>();
        void S(int n) => _heard.Add("S" + n);
        void Q(int n) => _heard.Add("Q" + n);
        void P(int n)
        {
            _heard.Add("P" + n);
            // Q is still heard with 1 and S only with 2: a broadcast goes by the listeners that it
            // began with.
            e.RemoveListener(Q);
            e.AddEventListener(S);
        }

        e.AddEventListener(P);
        e.AddEventListener(Q);
        e.BroadcastMessage(1);
        e.RemoveListener(P);
        e.BroadcastMessage(2);

        Assert.Equal(["P1", "Q1", "S2"], _heard);
    }

    [Fact]
    public void AHandleTakesBackOneSubscriptionOnly()
    {
        var e = new FEvent();
        var first = e.Register(Note);
        e.Register(Note);
        first.Resease();
        e.Resease((Action<int>)(_ => { }));
        e.BroadcastMessage();
        // Used again, the handle takes away the other registration of the same method, so the
        // second broadcast adds nothing.
        first.Resease();
        e.BroadcastMessage();

        Assert.Equal(["x"], _heard);
    }

    [Fact]
    public void AFailingListenerStopsItsBroadcastAndKeepsTheList()
    {
        var e = new FEvent<bool>();
        e.AddEventListener(fails => { if (fails) throw new InvalidOperationException(); });
        e.AddEventListener(_ => Note());

        // The exception reaches whoever broadcasts, and the second listener isn't called.
        Assert.Throws<InvalidOperationException>(() => e.BroadcastMessage(true));
        Assert.Empty(_heard);
        e.BroadcastMessage(false);
        Assert.Single(_heard);
    }

    [Fact]
    public void RequestsAndAnswersAreDifferentEvents()
    {
        EventManager.RegSprotoEvent<Role_RoleLogin.request>(_ => Note());
        EventManager.SprotoBroadcastMessage(new Role_RoleLogin.response());
        Assert.Empty(_heard);
        EventManager.SprotoBroadcastMessage(new Role_RoleLogin.request());
        Assert.Single(_heard);

        EventManager.ClearAllEvent();
        EventManager.SprotoBroadcastMessage(new Role_RoleLogin.request());
        // After ClearAllEvent the count stays at one.
        Assert.Single(_heard);
    }

    private void Note() => _heard.Add("x");
}
