using System.Text;
using Art;
using SkiaSharp;

namespace Content;

/// <summary>The shape of a figure at a time of an action, turned by an angle.</summary>
internal delegate Model Moving(int action, float time, float yaw);

/// <summary>What the client hears in an attack.</summary>
internal enum Blow { Weapon = 10000, Bite, Paw }

/// <summary>Draws the frames of a figure and writes the tables by which the client plays them.</summary>
internal sealed class FrameSet
{
    private const int CellHalf = 23, Attack = 0, Hit = 3, Stand = 3;

    /// <summary>How many times as large as all others the pictures for windows are.</summary>
    public const float Nearer = 2.5f;

    /// <summary>The client may hold a blow for twenty times as long as one picture is
    /// seen: all others of an attack are told thrice.</summary>
    private const int Told = 3;

    /// <summary>How many frames an action has, how long one pass takes (2.5 times the milliseconds
    /// seen), and whether it is drawn only for the two sides of a battle.</summary>
    private static readonly (int Action, int Frames, int Delay, bool Battle)[] _plan =
    [
        (Stand, 2, Blinking, false), (4, 6, 1500, false), (5, 1, 1000, false), (6, 1, 1000, false), (7, 1, 1000, false),
        (8, 1, 1000, false), (9, 1, 1000, false),
        (11, 1, 1000, false), (0, 6, 1250, true), (1, 1, 1000, true), (2, 1, 1000, true), (10, 1, 1000, true), (12, 3, 1000, true),
    ];

    /// <summary>Whoever stands blinks now and then: so many times his eyes are open, and then once closed.</summary>
    private const int Awake = 24, Blinking = 400 * (Awake + 1);

    public const float Scale = 46, Pitch = 0.5f;

    private static readonly Viewpoint _view = new() { Scale = Scale, Pitch = Pitch, Blob = 0.42f, SS = 2 };

    private readonly StringBuilder _frames = new(), _offsets = new();
    private readonly SortedDictionary<int, FramePicture> _pictures = [];

    public string Animations => _frames.ToString();
    public string Offsets => _offsets.ToString();
    public IEnumerable<(int Id, Pic Picture)> Drawn =>
        _pictures.AsParallel().AsOrdered().Select(p => (p.Key, p.Value.Drawn.Value)).ToList();
    public IEnumerable<(string Name, SKBitmap Picture)> Pictures => Drawn.Select(p => (p.Id.ToString(), p.Picture.Bitmap));

    public static int Id(int action, int direction, int frame) => action * 80 + direction * 10 + frame + 1;

    public static float Yaw(int direction) => -direction * MathF.PI / 4;

    /// <summary>All actions of a figure, or those that are named.</summary>
    public static FrameSet Of(Moving figure, Blow blow, params int[] actions) => Of([figure], blow, actions)[0];

    /// <summary>Figures that differ in nothing but their colours are drawn much faster together.</summary>
    public static FrameSet[] Of(IReadOnlyList<Moving> figures, Blow blow, params int[] actions)
    {
        FrameSet[] sets = [.. figures.Select(_ => new FrameSet())];
        foreach (var (action, frames, delay, battle) in _plan.Where(p => actions.Length == 0 || actions.Contains(p.Action)))
        {
            foreach (int d in Turns(battle))
                for (int f = 0; f < frames; f++)
                {
                    float time = f / (float)frames;
                    var drawn = FramePicture.Of([.. figures.Select(figure => (Func<Model>)(() => figure(action, time, Yaw(d))))], _view);
                    foreach (var (set, frame) in sets.Zip(drawn))
                        set.Add(Id(action, d, f), frame, (action, f) is (Attack, Hit) ? (int)blow : 0);
                }
            foreach (var set in sets)
                for (int d = 0; d < 8; d++)
                    set.Line(d, action, delay, Enumerable.Range(0, frames)
                        .SelectMany(f => Enumerable.Repeat(Id(action, battle ? Side(d) : d, f), (action, f) switch
                        {
                            (Stand, 0) => Awake,
                            (Attack, not Hit) => Told,
                            _ => 1,
                        })));
        }
        return sets;
    }

    /// <summary>Standing figures for windows that show them large: each lies exactly over its small picture.</summary>
    public static FrameSet[] Near(IReadOnlyList<Moving> figures)
    {
        FrameSet[] sets = [.. figures.Select(_ => new FrameSet())];
        foreach (int d in Turns(battle: false))
        {
            Func<Model>[] shapes = [.. figures.Select(figure => (Func<Model>)(() => figure(Stand, 0, Yaw(d))))];
            var (x, y, width, height) = Sculptor.Measure(shapes[0](), _view);
            var near = new Viewpoint
            {
                Scale = Scale * Nearer,
                Pitch = Pitch,
                Blob = _view.Blob,
                SS = _view.SS,
                Frame = (Larger(x), Larger(y), Larger(width), Larger(height)),
            };
            foreach (var (set, frame) in sets.Zip(FramePicture.Of(shapes, near)))
                set.Add(Id(Stand, d, 0), frame);
        }
        return sets;

        static int Larger(int length) => (int)MathF.Round(length * Nearer);
    }

    /// <summary>Between blinking and blinking people look round a little, towards us.</summary>
    public FrameSet LookingRound()
    {
        for (int d = 0; d < 8; d++)
        {
            int open = Id(Stand, d, 0), aside = Id(Stand, (d + (d is >= 1 and <= 4 ? 7 : 1)) % 8, 0);
            List<int> frames = [.. Enumerable.Repeat(open, Awake), Id(Stand, d, 1), .. Enumerable.Repeat(open, Awake / 2),
                .. Enumerable.Repeat(aside, Awake / 3)];
            Line(d, Stand, 400 * frames.Count, frames);
        }
        return this;
    }

    public void Add(int id, FramePicture frame, int sound = 0)
    {
        _pictures[id] = frame;
        Offset(id, frame, sound);
    }

    /// <summary>The foot point stands in the middle of the cell, half a cell above the point from which the client measures.</summary>
    public void Offset(int id, FramePicture frame, int sound = 0) =>
        _offsets.Append($"{id},{-frame.FootX},{-frame.FootY - CellHalf},{sound},0\n");

    public void Line(int direction, int action, int delay, IEnumerable<int> frames) =>
        _frames.Append($"0,{direction},{action},{delay},{string.Join(',', frames)}\n");

    private static int[] Turns(bool battle) => battle ? [3, 7] : [0, 1, 2, 3, 4, 5, 6, 7];

    private static int Side(int direction) => direction is >= 1 and <= 4 ? 3 : 7;
}
