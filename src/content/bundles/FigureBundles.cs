/*
 * Lists the jobs for all moving figures: Players for the characters in each colour, Others for the
 * numbered figures from the list. Nothing is drawn while listing; a job draws when it is made, and
 * figures of one shape share a Lazy that draws them all at once for whichever job comes first.
 * Sprites turns the frames into a parcel, and most bundles add the tables of offsets and
 * animations to it. Because frames are shared between bundles, Sprites hands out copies.
 */
using Art;

namespace Content;

/// <summary>The frames of player characters, pets, townsfolk and effects: a bundle for each picture number.</summary>
internal static class FigureBundles
{
    /// <summary>
    /// Frames of the riding pose are numbered 2001 + 100 * colour + 10 * direction: colour 2 in
    /// direction 3 is 2231. Eight directions need at most 70, so colours do not collide.
    /// </summary>
    private const int RidePose = 16, RideSit = 15, PoseFrame = 2001;

    private static readonly Viewpoint _bare = new() { Scale = 46, Pitch = 0.5f, Ground = false, SS = 2 };
    private static readonly string _program = Stamp.Program("art/sculpt/", "bundles/Frame", "bundles/Figure", "build/Parcel");

    /// <param name="isFirst">Which bundles are made before all others: nobody waits for their other colours.</param>
    public static IEnumerable<BundleJob> Players(Func<string, bool> isFirst)
    {
        string key = Stamp.Of(_program, Stamp.Program("art/people/"));
        for (int look = 0; look < RoleImages.Grid.Length; look++)
        {
            var colours = Cast.Colours(Cast.Players[look]);
            // Colours in one group are drawn together. Splitting them by isFirst keeps a bundle
            // that is made early from drawing the colours that can wait.
            foreach (var together in Enumerable.Range(0, colours.Length).GroupBy(c => isFirst($"char{RoleImages.Grid[look][c]}")))
                foreach (var (colour, frames) in together.Zip(Together([.. together.Select(c => Walking(colours[c]))], Blow.Weapon)))
                    foreach (var job in Player(look, colour, key, colours[colour], frames))
                        yield return job;
        }
    }

    /// <summary>A character's tables lie apart, since the client reads those of all characters at its
    /// start; the riding pose has a bundle of its own for each colour.</summary>
    private static IEnumerable<BundleJob> Player(int look, int colour, string key, Look person, Lazy<FrameSet> own)
    {
        int image = RoleImages.Grid[look][colour], pose = PoseFrame + 100 * colour;
        // Ride also adds to the character's own frames, so all three jobs must reach them through
        // this Lazy. Taking own.Value directly could pack them before the riding frames are in.
        var frames = new Lazy<(FrameSet Own, FrameSet Riding)>(() => (own.Value, Ride(person, pose, own.Value)));
        yield return new BundleJob($"char{image}", key, () => Sprites(frames.Value.Own), 20);
        // The number is rounded down to a multiple of 20 and 2 is added, then the pose follows: a
        // first image of 47 and colour 1 would give "char422101".
        yield return new BundleJob($"char{RoleImages.Grid[look][0] / 20 * 20 + 2}{pose}", key, () => Sprites(frames.Value.Riding), 19);
        yield return new BundleJob($"chardata{image}", key,
            () => new Parcel().Text("Offset.txt", frames.Value.Own.Offsets).Text("Anima.txt", frames.Value.Own.Animations), 19);
    }

    /// <summary>Adds what a character needs for riding to its own frames.</summary>
    private static FrameSet Ride(Look person, int pose, FrameSet own)
    {
        var riding = new FrameSet();
        for (int d = 0; d < 8; d++)
        {
            var picture = Rider(person, d);
            // The same picture goes into both sets: under the pose's number for the riding bundle,
            // and under the character's own action. The pose's offset is noted with the character,
            // whose tables are the only ones packed.
            riding.Add(pose + 10 * d, picture);
            own.Offset(pose + 10 * d, picture);
            own.Add(FrameSet.Id(RideSit, d, 0), picture);
            // Line takes the direction first and Id the action first; both are plain numbers, so a
            // swap would go unnoticed.
            own.Line(d, RideSit, 1000, [FrameSet.Id(RideSit, d, 0)]);
            // These actions refer to the frame in the riding bundle, not to one of the character's
            // own.
            foreach (int action in (int[])[14, 16, 17, 18, 19, 20])
                own.Line(d, action, 1000, [pose + 10 * d]);
        }
        return riding;
    }

    private static Moving Walking(Look person) => (action, t, yaw) => Person.Build(person, Person.At(action, t), yaw);

    /// <summary>The frames of figures of one shape.</summary>
    private static Lazy<FrameSet>[] Together(IReadOnlyList<Moving> figures, Blow blow)
    {
        // Jobs run in parallel, and Lazy lets one thread draw while the others wait. An exception
        // is kept too, so it fails every figure of the group.
        var all = new Lazy<FrameSet[]>(() => FrameSet.Of(figures, blow));
        return [.. figures.Select((_, i) => new Lazy<FrameSet>(() => all.Value[i]))];
    }

    /// <summary>
    /// The tool is taken away, and the pose is that of action 16 at its beginning.
    /// </summary>
    public static FramePicture Rider(Look person, int direction) =>
        FramePicture.Of(() => Person.Build(person with { Tool = Tool.None }, Person.At(RidePose, 0), FrameSet.Yaw(direction)), _bare);

    public static IEnumerable<BundleJob> Others(IEnumerable<Figure> figures)
    {
        var moving = figures.Where(f => f.Image >= 100000).ToList();
        // Pets of the same kind and size have one shape and are drawn together, each in its own
        // look.
        foreach (var alike in moving.Where(f => f.Kind == "pet").GroupBy(f => (f.Breed.Kind, f.Breed.Size)))
        {
            Moving[] shapes = [.. alike.Select(f => (Moving)((action, t, yaw) => Pet.Build(f.Breed, action, t, yaw)))];
            var blow = alike.Key.Kind is Kind.Bunny or Kind.Fox or Kind.Cat or Kind.Chick or Kind.Dragon or Kind.Pig or Kind.Penguin
                or Kind.Frog ? Blow.Bite : Blow.Paw;
            foreach (var (pet, frames) in alike.Zip(Together(shapes, blow)))
                yield return Job(pet, "art/pets/", () => frames.Value, 12);
            var near = new Lazy<FrameSet[]>(() => FrameSet.Near(shapes));
            // The closer view is a bundle of its own with a 1 behind the number, 100012 giving
            // "char1000121". Its sprites are marked as drawn larger than they are shown by
            // FrameSet.Nearer.
            foreach (var (pet, i) in alike.Select((pet, i) => (pet, i)))
                yield return new($"char{pet.Image}1", Stamp.Of([_program, Stamp.Program("art/pets/"), .. pet.Words]),
                    () => Sprites(near.Value[i], FrameSet.Nearer), 13);
        }
        // Pets have had their jobs above and match no case here.
        foreach (var f in moving)
            switch (f.Kind)
            {
                case "person":
                    // Standing, walking and greeting; and as anybody may have to fight, also what that takes.
                    yield return Job(f, "art/people/",
                        () => FrameSet.Of(Walking(f.Look), Blow.Weapon, 0, 1, 2, 3, 4, 6, 7, 10).LookingRound(), 12);
                    break;
                case "effect":
                    yield return Job(f, "art/effects/", () => EffectFrames.Draw(f.Words[0]), 4);
                    break;
                case "aura":
                    yield return Job(f, "art/effects/", () => EffectFrames.Aura(f.Words[0], f.Words[1]), 4);
                    break;
                case "wing":
                    yield return Job(f, "art/people/", () => Wing(f), 8);
                    break;
            }
    }

    /// <summary>Wings beat in every direction and know no other action. They hang at the back of the figure that wears them.</summary>
    private static FrameSet Wing(Figure f)
    {
        const int beats = 6;
        var frames = new FrameSet();
        for (int d = 0; d < 8; d++)
        {
            for (int i = 0; i < beats; i++)
            {
                // Time runs from 0 to 5/6 and stops short of 1, so the beat does not show its
                // first picture twice when it starts again.
                float time = i / (float)beats, yaw = FrameSet.Yaw(d);
                frames.Add(FrameSet.Id(0, d, i), FramePicture.Of(() => Wings.Build(f.Words[0], f.Words[1], f.Words[2], time, yaw), _bare));
            }
            frames.Line(d, 0, 2000, Enumerable.Range(0, beats).Select(i => FrameSet.Id(0, d, i)));
        }
        return frames;
    }

    /// <summary>
    /// Kind and words are part of the key, so a changed line in the list remakes that figure, and a
    /// changed program under the given path all that use it.
    /// </summary>
    private static BundleJob Job(Figure f, string art, Func<FrameSet> draw, int weight) =>
        new($"char{f.Image}", Stamp.Of([_program, Stamp.Program(art), f.Kind, .. f.Words]), () =>
    {
        var frames = draw();
        return Sprites(frames).Text("Offset.txt", frames.Offsets).Text("Anima.txt", frames.Animations);
    }, weight);

    private static Parcel Sprites(FrameSet frames, float fine = 1)
    {
        var parcel = new Parcel { IsCoarse = true, Fine = fine };
        // Packing disposes the pictures it is given, while other bundles may still need these
        // frames, so each sprite is a copy.
        foreach (var (name, picture) in frames.Pictures)
            parcel.Sprite(name, picture.Copy());
        return parcel;
    }
}
