/*
 * Checks clips, written as text, through the two components that play them: Animator, which
 * changes state by parameters, and Skeleton, which plays a named clip and reports its end. Make
 * builds a small die with a face and a lamp, and Add attaches a component with its clips set
 * before it wakes. Frames are then stepped by hand, so that every pose can be worked out from the
 * time passed.
 */
namespace Tests;

public class EngineClipTests
{
    /// <summary>
    /// The condition at the top leads to roll from another state too, while the one inside roll
    /// counts there. Key times are in seconds, and values between keys are interpolated.
    /// </summary>
    private const string Dice = """
        when reset=1 roll
        roll loop 0.4        # spins until the value is known
        0    face angle 0
        0.4  face angle 360
        when touzi=3 three

        three once 0.2
        0    face x 0
        0.2  face x 10
        0    lamp show 1
        0.2  lamp alpha 0.5
        """;

    [Fact]
    public void AParameterLeadsToItsStateAndTheRestIsGivenBack()
    {
        using var folder = new Folder();
        Frames.Start();
        var (die, face, lamp) = Make();
        // Set before the animator exists, so this is the value that must come back when "three" no
        // longer drives the lamp.
        lamp.Active = false;
        var animator = Add<Animator>(die, a => a.Clips = Clip.Parse(Dice));
        var left = new List<string>();
        animator.Left.Add(left.Add);

        App.Step(0.1);
        App.Step(0.1);
        // 0.2 of 0.4 seconds is half a turn.
        Assert.Equal(("roll", 180f), (animator.State, MathF.Round(face.LocalAngles.Z)));

        animator.Set("touzi", 3);
        App.Step(0.1);
        Assert.Equal("three", animator.State);
        // The new state already plays for the whole step: 0.1 of 0.2 seconds puts x at 5. The
        // angle, which "three" doesn't drive, is back at 0.
        Assert.Equal((0f, 5f, true), (face.LocalAngles.Z, face.LocalPosition.X, lamp.Active));
        Assert.Equal(["roll"], left);

        App.Step(0.1);
        App.Step(0.1);
        // A clip that plays once runs past its end and holds its last values.
        Assert.True(animator.Progress > 1);
        Assert.Equal((10f, 0.5f), (face.LocalPosition.X, lamp.Get<SpriteView>()!.Color.A));

        animator.Set("touzi", 0);
        animator.Set("reset", 1);
        App.Step(0.1);
        Assert.Equal((0f, false, 1f), (face.LocalPosition.X, lamp.Active, lamp.Get<SpriteView>()!.Color.A));

        // Neither condition holds now, so waking again starts the first state from its beginning.
        die.Active = false;
        animator.Set("reset", 0);
        die.Active = true;
        Assert.Equal(("roll", 0f), (animator.State, animator.Progress));
        App.Quit();
    }

    [Theory]
    [InlineData("roll", true, 5)]
    [InlineData("three", false, 1)]
    [InlineData("missing", false, 1)]
    public void ASkeletonReportsTheEndOfEachCycle(string clip, bool loop, int cycles)
    {
        Frames.Start();
        var skeleton = Add<Skeleton>(Make().Root, s => s.Clips = Clip.Parse(Dice));
        var ends = new List<string>();
        skeleton.Completed.Add(ends.Add);

        // Replaced before a frame runs, so its end is never reported.
        skeleton.Play("three", false);
        skeleton.Play(clip, loop);
        Assert.Empty(ends);
        // 41 steps make 2.05 seconds, which holds five rolls of 0.4. The odd step keeps rounding
        // away from the boundary. A missing clip still reports one end, so whoever waits for it
        // goes on.
        for (var i = 0; i < 41; i++)
            App.Step(0.05);

        Assert.Equal(Enumerable.Repeat(clip, cycles), ends);
        App.Quit();
    }

    [Theory]
    [InlineData("roll twice 1", "line 1")]
    [InlineData("roll once 1\n\n0 face colour 1", "line 3")]
    [InlineData("roll once 1\n0 face x left", "line 2")]
    public void AFaultNamesItsLine(string text, string place) =>
        Assert.Contains(place, Assert.Throws<FormatException>(() => Clip.Parse(text)).Message);

    private static (Node Root, Node Face, Node Lamp) Make()
    {
        var root = new Node("die");
        var (face, lamp) = (new Node("face", root), new Node("lamp", root));
        lamp.Add<SpriteView>();
        return (root, face, lamp);
    }

    private static T Add<T>(Node node, Action<T> set) where T : Component, new()
    {
        // The component wakes only when the node is active again, and by then set has given it its
        // values.
        node.Active = false;
        var part = node.Add<T>();
        set(part);
        node.Active = true;
        return part;
    }
}
