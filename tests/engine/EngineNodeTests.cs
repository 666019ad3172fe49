/*
 * Checks the life of nodes, components and scenes through the callbacks they cause. Components of
 * type Voice write a line into the static list _said for each callback, and Said() joins and
 * empties that list, so an assertion sees what happened since the previous call. Field
 * initialisers start the app, the constructor then clears the list, the tests build nodes and move
 * time on with App.Step, and Dispose quits the app. xUnit runs the tests of one class one after
 * another, which is what allows them to share a static list.
 */
namespace Tests;

public sealed class EngineNodeTests : IDisposable
{
    private static readonly List<string> _said = [];

    private readonly TestBackend _window = Frames.Start();

    public EngineNodeTests() => _said.Clear();

    public void Dispose() => App.Quit();

    /// <summary>
    /// Reports its callbacks under its node's name. Its fields serve the test of copying: public
    /// fields and the private one marked [Setting] are carried into a copy, while _own starts anew
    /// with 1.
    /// </summary>
    private class Voice : Component
    {
        public Node? other;
        public List<Voice> friends = [];
        [Setting] private int _kept = 1;
        private int _own = 1;

        public int Kept { get => _kept; set => _kept = value; }
        public int Own { get => _own; set => _own = value; }

        protected override void OnCreated() => _said.Add($"created {Node.Name}");
        protected override void OnEnabled() => _said.Add($"enabled {Node.Name}");
        protected override void OnStarted() => _said.Add($"started {Node.Name}");
        protected override void OnFrame() => _said.Add($"frame {Node.Name}");
        protected override void OnDisabled() => _said.Add($"disabled {Node.Name}");
        protected override void OnDestroyed() => _said.Add($"destroyed {Node.Name}");
    }

    /// <summary>
    /// Reading empties the list. Tests also call it without using the result, to drop the lines
    /// that their preparations caused.
    /// </summary>
    private static string Said()
    {
        var said = string.Join(", ", _said);
        _said.Clear();
        return said;
    }

    [Fact]
    public void AHiddenPageIsCreatedWhenFirstShownAndStartedLater()
    {
        var page = new Node("page") { Active = false };
        // The cell is active itself, but its hidden parent keeps its component from being created.
        // It gets its component before the page does, so the order expected below comes from the
        // tree and not from the order of adding.
        new Node("cell", page).Add<Voice>();
        page.Add<Voice>();
        App.Step(0.001);
        Assert.Equal("", Said());

        // Created and enabled are called inside this assignment, parent before child. Started
        // waits for the next step.
        page.Active = true;
        Assert.Equal("created page, enabled page, created cell, enabled cell", Said());
        App.Step(0.001);
        Assert.Equal("started page, started cell, frame page, frame cell", Said());

        // Hiding goes from the child up to the parent, showing from the parent down. Neither
        // created nor started is repeated, as the frame after it shows.
        page.Active = false;
        page.Active = true;
        Assert.Equal("disabled cell, disabled page, enabled page, enabled cell", Said());
        App.Step(0.001);
        Assert.Equal("frame page, frame cell", Said());
    }

    [Fact]
    public void WhatIsDestroyedIsGoneAtOnceAndHearsOfItAtTheEndOfTheFrame()
    {
        var list = new Node("list");
        new Node("child", new Node("old", list)).Add<Voice>();
        list.Children[0].Add<Voice>();
        Said();

        var (old, voice) = (list.Children[0], list.Children[0].Get<Voice>()!);
        // The children leave the tree inside this call, so a new node can take their place at
        // once. Their callbacks are held back until the step below.
        list.Clear();
        new Node("new", list);
        Assert.Equal(["new"], list.Children.Select(c => c.Name));
        Assert.False(old.Alive() || voice.Alive() || old.Children[0].Alive());
        Assert.Null(Scenes.Find("list/old"));
        Assert.Equal("", Said());

        // The deepest node comes first, and each one is both disabled and destroyed before its
        // parent's turn.
        App.Step(0.001);
        Assert.Equal("disabled child, destroyed child, disabled old, destroyed old", Said());

        // Handling what is already destroyed must neither throw nor call anything a second time.
        old.Active = false;
        old.Destroy();
        voice.Destroy();
        App.Step(0.001);
        Assert.Equal("", Said());

        var now = new Node("now");
        now.Add<Voice>();
        Said();
        // Unlike Destroy, this runs the callbacks before it returns.
        now.DestroyNow();
        Assert.Equal("disabled now, destroyed now", Said());
    }

    [Fact]
    public void ALoopOverChildrenMayDestroyThem()
    {
        var list = new Node("list");
        for (var i = 0; i < 5; i++)
            new Node($"{i}", list);
        // Each call takes a child out of the list that is being walked. The enumerator of a plain
        // List would throw here, so Children has to bear such changes.
        foreach (var child in list.Children)
            child.Destroy();
        Assert.Empty(list.Children);
    }

    [Fact]
    public void ReferencesInsideATemplatePointIntoTheCopy()
    {
        var outside = new Node("outside");
        // Components under a template get no callbacks, although their nodes are active. The empty
        // string asserted below depends on it.
        var template = Node.Template("cell");
        var (first, second) = (new Node("a", template).Add<Voice>(), new Node("b", template).Add<Voice>());
        first.other = second.Node;
        // The order differs from that of the nodes, to show that a copied list keeps its own
        // order.
        first.friends = [second, first];
        first.Kept = 5;
        first.Own = 5;
        second.other = outside;
        second.Node.Active = false;
        template.LocalPosition = new(1, 2, 3);
        Assert.Equal("", Said());

        // Only a speaks: b was copied from an inactive node, so its component isn't created yet.
        var copy = Node.Copy(template, outside);
        var (a, b) = (copy.Children[0].Get<Voice>()!, copy.Children[1].Get<Voice>()!);
        Assert.Equal("created a, enabled a", Said());
        Assert.Equal(("cell(Clone)", "a"), (copy.Name, a.Node.Name));
        // References to nodes and components within the template are turned to their counterparts
        // in the copy. One that leads outside, as b.other does, still points to the same node.
        Assert.Same(b.Node, a.other);
        Assert.Equal([b, a], a.friends);
        Assert.NotSame(first.friends, a.friends);
        Assert.Same(outside, b.other);
        // Both were set to 5 on the template's component. Own is back at its initial 1, since _own
        // is private and bears no [Setting].
        Assert.Equal((5, 1), (a.Kept, a.Own));
        Assert.Equal(new(1, 2, 3), copy.LocalPosition);
        Assert.Null(first.Node.Parent!.Parent);
    }

    [Fact]
    public void AnExceptionInACallbackEndsOnlyThatOne()
    {
        var errors = 0;
        void Count((string, string, LogType Type) line) => errors += line.Type == LogType.Exception ? 1 : 0;
        Log.Written.Add(Count);
        new Node("bad").Add<Faulty>();
        new Node("good").Add<Voice>();
        App.Step(0.02);
        Log.Written.Remove(Count);
        // One from OnCreated inside Add, then one each from OnStarted and OnFrame inside the step.
        // So a failed callback doesn't keep the later ones of the same component from being
        // called.
        Assert.Equal(3, errors);
        Assert.Contains("frame good", _said);
    }

    private class Faulty : Component
    {
        protected override void OnCreated() => throw new InvalidOperationException("on purpose");
        protected override void OnStarted() => throw new InvalidOperationException("on purpose");
        protected override void OnFrame() => throw new InvalidOperationException("on purpose");
    }

    [Fact]
    public void ANodeKeepsItsPlaceInTheWorldUnderAnotherParent()
    {
        var turned = new Node("turned") { LocalPosition = new(3, 0, 0), LocalAngles = new(0, 0, 90), LocalScale = new(2, 2, 1) };
        var flat = new Node("flat") { LocalScale = new(1, 0, 1) };
        var node = new Node("node") { LocalPosition = new(1, 2, 0) };

        node.SetParent(turned);
        Assert.True((node.Position - new Vector3(1, 2, 0)).Length() < 1e-5f);
        // Undoing the parent's transform: (1, 2) minus (3, 0) is (-2, 2), turned back by 90
        // degrees (2, 2), halved (1, 1).
        Assert.True((node.LocalPosition - new Vector3(1, 1, 0)).Length() < 1e-5f);
        Assert.Equal((-90, 0.5f), (MathF.Round(node.LocalAngles.Z), node.LocalScale.X));

        // Without its turn the parent puts the node at (3 + 2 * 1, 0 + 2 * 1), which is (5, 2).
        turned.LocalAngles = default;
        Assert.True((node.Position - new Vector3(5, 2, 0)).Length() < 1e-5f);

        // A height scale of 0 can't be undone, so just X is checked here. It must not be spoilt by
        // the division that has no result.
        node.SetParent(flat);
        Assert.Equal(5, node.Position.X, 1e-4f);
        // The node is a child of flat by now, so this would close a circle.
        Assert.Throws<ArgumentException>(() => flat.SetParent(node));
    }

    [Fact]
    public void ASceneReplacesAllButWhatPersists()
    {
        Scenes.Define(91, () => new Node("second").Add<Voice>());
        new Node("old").Add<Voice>();
        var kept = new Node("kept") { Persistent = true };
        Said();
        Scenes.Loaded.Add(i => _said.Add($"loaded {i} {Scenes.Active}"));

        var load = Scenes.Load(91);
        // As long as this is false the old scene lives on and gets its frames, and Done stays
        // false.
        load.AllowActivation = false;
        App.Step(0.001);
        Assert.Equal((false, "started old, frame old"), (load.Done, Said()));
        load.AllowActivation = true;
        App.Step(0.001);
        // The whole change happens in one step. The event comes after the new nodes are enabled
        // and before they are started, and Scenes.Active already names the new scene by then.
        Assert.Equal("disabled old, destroyed old, created second, enabled second, loaded 91 91, started second, frame second", Said());
        // The load counts as done one step after the change, not in the step that makes it.
        Assert.False(load.Done || load.Progress == 1);
        App.Step(0.001);
        Assert.True(load.Done && load.Progress == 1);
        Assert.True(kept.Alive() && Scenes.Find("old") == null);
        Assert.Throws<ArgumentException>(() => Scenes.Load(12345));
    }

    [Fact]
    public void OnlyAStandstillPausesTheGame()
    {
        var times = new List<(bool, double)>();
        App.Paused.Add(on => times.Add((on, Clock.Now)));
        App.Step(1);
        Assert.Empty(times);
        var before = Clock.Now;
        App.Step(61);
        // A step of 1 second raises nothing, one of 61 raises both events within the same call.
        // The pause is dated to the time before the gap and the return to its end.
        Assert.Equal([(true, before), (false, before + 61)], times);
        // Game time moves on by at most a tenth of a second here, while RealDelta tells the full
        // gap.
        Assert.Equal(0.1f, Clock.Delta);
        Assert.Equal(61, Clock.RealDelta);
        Assert.Equal((0, 0), (_window.Drawn.Count, _window.Opened.Count));
    }
}
