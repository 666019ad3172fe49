/*
 * Builds an animated scene over a login picture and moves it anew on each frame. Before attaches
 * the component, OnCreated fills _stage, _people and _petals from a bundle and calls OnFrame once
 * to place everything. OnFrame computes each pose from the clock and the list index alone, so
 * nothing is carried from frame to frame. If the bundle can't be opened, _stage stays null and
 * OnFrame does nothing.
 */
namespace Client;

/// <summary>Those who stand on a hill in front of the town behind the login: they breathe, and blink now and then. Petals drift past them.
/// They keep to the lower left corner, and are seen whole in a window of any shape.</summary>
public class TitlePeople : Component
{
    private const string Title = "title";
    private const int Petals = 16;
    private const float Width = 1366, Height = 768, Breath = 0.006f, BlinkSeconds = 0.13f;

    private readonly List<(Node Person, Node? Eyes)> _people = [];
    private readonly List<Node> _petals = [];
    private Node? _stage;

    /// <summary>Only that picture leaves room for them. It comes into view with all of them.</summary>
    public static void Before(Image? picture)
    {
        App.KeepPicture();
        if (picture.Alive() && picture.Sprite?.Name is "login_bg" or "img_bg15" && picture!.Node.Get<TitlePeople>() == null)
            picture.Node.Add<TitlePeople>();
    }

    protected override void OnCreated()
    {
        if (Common.OpenBundle(Title) is not { } bundle)
            return;
        _stage = Put("Title", Node, null, default);
        _stage.Box!.Pin(default);
        _stage.Box.SizeDelta = new(Width, Height);
        var places = bundle.Load<TextAsset>("places.txt")?.Text.Split('\n') ?? [];
        // The line number ties a place to person{i} and eyes{i}. Each line must be integers with
        // single spaces between them, as int.Parse throws on an empty piece; the third and fourth
        // are read only where eyes exist.
        foreach (var (i, place) in places.Index())
        {
            var numbers = place.Split(' ').Select(int.Parse).ToList();
            if (bundle.Load<Sprite>($"person{i}") is not { } look)
                continue;
            // The file measures down from the top, the stage up from the bottom: a picture 200
            // high at 500 gets its foot at 768 - 500 - 200 = 68.
            var person = Put("Person", _stage, look, new(numbers[0], Height - numbers[1] - look.Area.Height));
            var eyes = bundle.Load<Sprite>($"eyes{i}") is { } closed
                ? Put("Eyes", person, closed, new(numbers[2], look.Area.Height - numbers[3] - closed.Area.Height)) : null;
            _people.Add((person, eyes));
        }

        for (var i = 0; i < Petals && bundle.Load<Sprite>("petal") is { } petal; i++)
            _petals.Add(Put("Petal", Node, petal, default));
        bundle.Close(dropLoaded: false);
        OnFrame();
    }

    protected override void OnFrame()
    {
        if (_stage == null)
            return;
        var (room, time) = (Node.Box!.Rect, Clock.Now);
        // The smaller ratio lets the whole stage fit: a room of 1024 by 768 gives about 0.75, not
        // 1.
        var scale = Math.Min(room.Width / Width, room.Height / Height);
        _stage.LocalScale = new(scale, scale, 1);
        foreach (var (i, (person, eyes)) in _people.Index().Skip(1))       // the first is the hill
        {
            // Person 1 breathes once in 3.5 seconds, its height going between 1 and 1.006. The
            // remainder is taken before the cast, as a float would lose precision on a large time.
            var breath = MathF.Sin((float)(time / (3.2 + 0.3 * i) % 1 * Math.Tau) + 2 * i);
            person.LocalScale = new(1, 1 + Breath * (1 + breath) / 2, 1);
            eyes.SetActiveEx((time + 1.7 * i) % (3.4 + 0.55 * i) < BlinkSeconds);
        }

        foreach (var (i, petal) in _petals.Index())
        {
            var (share, far) = (i * 0.618034 % 1, 0.6f + 0.4f * (i % 3));
            var fallen = (float)((time * (0.028 + 0.01 * (i % 3)) + share) % 1);
            var across = (float)((i * 0.754878 + time * 0.018 * far) % 1) + 0.02f * MathF.Sin((float)(time * 0.9 % Math.Tau) + i);
            // The margins hide the jump when a share wraps from 1 to 0: a petal starts 20 above
            // the room and ends 20 below it.
            petal.Box!.Position = new(across * (room.Width + 80) - 40, room.Height + 20 - fallen * (room.Height + 40));
            petal.LocalAngles = new(0, 0, (float)(time * (20 + 7 * (i % 4)) % 360) + 40 * i);
            petal.LocalScale = new(far * 0.8f, far * 0.8f * (0.65f + 0.3f * MathF.Cos((float)(time * 1.3 % Math.Tau) + i)), 1);
        }
    }

    /// <summary>By its foot, which stands.</summary>
    private static Node Put(string name, Node parent, Sprite? picture, Vector2 at)
    {
        var node = new Node(name, parent) { Layer = parent.Layer };
        var size = picture == null ? default : new Vector2(picture.Area.Width, picture.Area.Height);
        node.Box!.Pin(default);
        // The pivot is the middle of the lower edge, so scaling leaves the foot in place. The
        // argument gives the lower left corner, hence half the width is added below: 100 with a
        // width of 60 becomes 130.
        node.Box.Pivot = new(0.5f, 0);
        (node.Box.SizeDelta, node.Box.Position) = (size, at + new Vector2(size.X / 2, 0));
        if (picture != null)
            (node.Add<Image>().Sprite, node.Get<Image>()!.HitTarget) = (picture, false);
        return node;
    }
}
