/*
 * Poses a pet and builds its model. Build turns action and time into lift, lean, squash, step and
 * mood, pushes the frames that carry the movement, and creates a Pet whose Shape picks the method
 * for the kind. Those methods add solids to the shared model m and read the pose from the
 * constructor's parameters: z is the squash, s the sine of the time, wing the flap. A fainting pet
 * is moved to rest only after all its solids exist.
 */
using System.Numerics;

namespace Art;

/// <summary>One pose of one pet. The shapes of each kind stand in the files beside this one.</summary>
public sealed partial class Pet(Model m, Breed b, float z, float s, float step, float wing, int mood)
{
    /// <summary>
    /// The same colours as plain vectors, for paint functions that blend them.
    /// </summary>
    private readonly Vector3 main = Mat.Hex(b.Main), belly = Mat.Hex(b.Belly);
    private readonly Mat body = new(Mat.Hex(b.Main), 0.2f), light = new(Mat.Hex(b.Belly), 0.15f), extra = new(Mat.Hex(b.Accent), 0.3f);

    /// <summary>A pet in an action at time t (0 to 1), turned by yaw.</summary>
    public static Model Build(Breed b, int action, float t, float yaw)
    {
        float s = MathF.Sin(t * MathF.Tau), c = MathF.Cos(t * MathF.Tau);
        float lift = 0, lean = 0, squash = 1, step = 0, ahead = 0;
        int mood = 0;
        // Actions without a case keep the neutral pose, though s still moves tails and wings.
        switch (action)
        {
            case 0:
                // Draws back to -0.4 by t = 0.35, jumps to 1 for the strike, holds until 0.6 and
                // returns to 0. Lift ignores the negative part, so the pet stays down while
                // drawing back.
                float a = t < 0.35f ? -t / 0.35f * 0.4f : t < 0.6f ? 1 : (1 - t) / 0.4f;
                ahead = lean = 0.35f * a;
                lift = 0.18f * MathF.Max(0, a);
                break;
            case 1: lean = -0.35f; mood = 1; ahead = -0.1f; squash = 0.92f; break;
            case 2: mood = 2; squash = 0.9f; break;
            case 3: squash = 1 + 0.025f * s; mood = t < 0.5f ? 0 : 2; break;
            case 4: lift = 0.10f * MathF.Abs(s); step = s; squash = 1 + 0.05f * MathF.Abs(c); break;
            case 7: lift = 0.22f * MathF.Abs(s); mood = 2; break;
            case 10: squash = 0.86f; mood = 2; break;
        }
        var m = new Model();
        m.Push(new Vector3(0, 0, lift), yaw: yaw);
        // A slime is left upright because Shape gives it a puddle instead.
        bool faints = action == 2, falls = faints && b.Kind != Kind.Slime;
        m.Push(new Vector3(0, -ahead, 0), pitch: lean, roll: falls ? 1.35f : 0);
        m.Scale(b.Size);
        new Pet(m, b, squash, s, step, 0.3f * s, mood).Shape(faints);
        if (falls)
            LieDown(m);
        return m;
    }

    /// <summary>On its largest part, with its middle over the foot point: it has turned about its feet, half into the ground.</summary>
    private static void LieDown(Model m)
    {
        float Edge(Vector3 along) => m.Prims.Max(p => Vector3.Dot(p.C, along) + p.Reach(along));
        var body = m.Prims.Where(p => p.Shape != Art.Shape.Limb).MaxBy(p => p.Bound);
        // Half the difference of opposite edges centres the model: with x from -0.2 to 1.0 the
        // shift is (0.2 - 1.0) / 2 = -0.4. In z the largest part that is not a limb ends at 0.75
        // of its downward reach, so it sinks a little into the ground. At least one such part must
        // exist.
        var way = new Vector3(Edge(-Vector3.UnitX) - Edge(Vector3.UnitX), Edge(-Vector3.UnitY) - Edge(Vector3.UnitY),
            1.5f * body.Reach(-Vector3.UnitZ) - 2 * body.C.Z) / 2;
        for (int i = 0; i < m.Prims.Count; i++)
            m.Prims[i] = m.Prims[i] with { C = m.Prims[i].C + way };
    }

    /// <summary>
    /// Only the slime looks at faints. Frog is the fallback, so a new kind without a line here is
    /// drawn as a frog.
    /// </summary>
    private void Shape(bool faints)
    {
        Action shape = b.Kind switch
        {
            Kind.Slime => faints ? Puddle : Slime,
            Kind.Bunny => Bunny,
            Kind.Fox or Kind.Cat => FoxOrCat,
            Kind.Bear => Bear,
            Kind.Chick => Chick,
            Kind.Turtle => Turtle,
            Kind.Dragon => Dragon,
            Kind.Shroom => Shroom,
            Kind.Sprout => Sprout,
            Kind.Ghost => Ghost,
            Kind.Golem => Golem,
            Kind.Pig => Pig,
            Kind.Penguin => Penguin,
            Kind.Sheep => Sheep,
            Kind.Colossus => Colossus,
            Kind.Egg => Egg,
            _ => Frog,
        };
        shape();
    }

    private static void Pair(Action<int> f)
    {
        f(-1);
        f(1);
    }

    /// <summary>
    /// The feet step in opposite directions, by up to 0.10.
    /// </summary>
    private void Feet(float x, float y, float r, Mat mat) =>
        Pair(i => m.Ball(new Vector3(x * i, y - 0.10f * step * i, r * 0.7f), new Vector3(r, r * 1.25f, r * 0.8f), mat, 0.03f));

    /// <summary>
    /// Front and rear use opposite signs, so diagonal legs move together as in a trot. The tops
    /// stay fixed while the lower ends and paws shift by the same 0.14, which keeps each paw under
    /// its leg.
    /// </summary>
    private void Four(float x, float front, float rear, float top, float r, Mat leg, Mat paw) => Pair(i =>
    {
        m.Limb(new Vector3(x * i, front, top), new Vector3(x * i, front - 0.14f * step * i, r), r * 1.1f, r, leg, 0.05f);
        m.Limb(new Vector3(x * i, rear, top), new Vector3(x * i, rear + 0.14f * step * i, r), r * 1.15f, r, leg, 0.05f);
        m.Ball(new Vector3(x * i, front - 0.04f - 0.14f * step * i, r * 0.75f), new Vector3(r * 1.1f, r * 1.3f, r * 0.8f), paw, 0.02f);
        m.Ball(new Vector3(x * i, rear - 0.04f + 0.14f * step * i, r * 0.75f), new Vector3(r * 1.1f, r * 1.3f, r * 0.8f), paw, 0.02f);
    });
}
