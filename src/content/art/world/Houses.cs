/*
 * Builds a house from its size in cells, its colours and a few switches. Walls, gable and roof
 * follow from four lengths worked out first, and all later parts hang on these. Only the walls at
 * -y and -x get beams and windows, as Start turns those two towards the viewer. Named spots mark
 * where smoke rises and where the edge of an awning runs.
 */
using System.Numerics;

namespace Art;

public static partial class Land
{
    /// <summary>A half-timbered house of a x b cells; the door looks down right, towards the cells' +y.</summary>
    public static Model House(float a, float b, string roof, string wall, int floors = 1, string? sign = null,
        bool chimney = true, bool awning = false)
    {
        var m = Start();
        const float storey = 1.42f;
        // Half sizes, 0.22 short of the cells on each side, then the height of the walls and of
        // the gable on them. A house of 3 x 2 cells with one floor has hx = 1.28, hy = 0.78, h =
        // 1.62 and rise = 0.68.
        float hx = a / 2 - 0.22f, hy = b / 2 - 0.22f, h = 0.20f + floors * storey, rise = hy * 0.74f + 0.10f;
        Mat plaster = Plaster(wall), tiles = Tiles(roof, 0.30f), glass = new(Mat.Hex("#ffeaa6"), 0.8f) { Glow = 0.5f };
        m.Box(V(0, 0, 0.14f), V(hx + 0.08f, hy + 0.08f, 0.20f), 0.03f, Stone);
        m.Box(V(0, 0, h / 2), V(hx, hy, h / 2), 0.02f, plaster);
        m.Gable(V(0, 0, h - 0.01f), hx, hy, rise, plaster);

        foreach (int i in (ReadOnlySpan<int>)[-1, 1])
            foreach (int j in (ReadOnlySpan<int>)[-1, 1])
                m.Box(V(hx * i, hy * j, h / 2 + 0.1f), V(0.07f, 0.07f, h / 2 - 0.1f), 0.02f, _beam);
        // One beam more than there are floors, from 0.36 up to h - 0.04, evenly spaced. The
        // division by floors needs at least one floor.
        for (int f = 0; f <= floors; f++)
        {
            float z = 0.36f + f * (h - 0.40f) / floors;
            m.Box(V(0, -hy, z), V(hx, 0.04f, 0.055f), 0.01f, _beam);
            m.Box(V(-hx, 0, z), V(0.04f, hy, 0.055f), 0.01f, _beam);
        }
        m.Box(V(-hx, 0, h + rise * 0.42f), V(0.04f, 0.055f, rise * 0.42f), 0.01f, _beam);

        // The slope from ridge to eaves, and its length with 0.30 added to jut out over the wall.
        float ang = MathF.Atan2(rise, hy), len = MathF.Sqrt(rise * rise + hy * hy) + 0.30f;
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            // The frame sits on the ridge, and each half reaches from there to its own side. The
            // sign of the pitch changes with s so that both halves slope down.
            m.Push(V(0, 0, h + rise + 0.06f), pitch: s < 0 ? ang : -ang);
            m.Box(V(0, s * len / 2, 0), V(hx + 0.26f, len / 2, 0.075f), 0.03f, tiles);
            m.Box(V(-hx - 0.25f, s * len / 2, -0.02f), V(0.045f, len / 2 + 0.01f, 0.11f), 0.01f, _beam);
            m.Pop();
        }
        m.Limb(V(-hx - 0.28f, 0, h + rise + 0.12f), V(hx + 0.26f, 0, h + rise + 0.12f), 0.10f, 0.10f, new Mat(Mat.Hex(roof) * 0.85f, 0.3f));
        if (chimney)
        {
            m.Box(V(hx * 0.5f, -hy * 0.35f, h + rise + 0.05f), V(0.19f, 0.19f, 0.50f), 0.02f, Stone);
            m.Box(V(hx * 0.5f, -hy * 0.35f, h + rise + 0.56f), V(0.24f, 0.24f, 0.06f), 0.02f, Stone);
            m.Spot("smoke", V(hx * 0.5f, -hy * 0.35f, h + rise + 0.60f));
        }

        // Puts a window on the front or, with x and y swapped by Side, on the -x wall. Frame,
        // glass and bars share one centre and get deeper in turn (0.035, 0.05, 0.066), so that
        // each shows before the last; the flower box is moved outwards as well.
        void Window(Vector3 at, bool front, float w = 0.24f)
        {
            const float t = 0.30f;
            Vector3 Side(float x, float y, float z) => front ? V(x, y, z) : V(y, x, z);
            m.Box(at, Side(w + 0.06f, 0.035f, t + 0.06f), 0.01f, _beam);
            m.Box(at, Side(w, 0.05f, t), 0.005f, glass);
            m.Box(at, Side(0.018f, 0.066f, t), 0.005f, _beam);
            m.Box(at, Side(w, 0.066f, 0.018f), 0.005f, _beam);
            var box = at + (front ? V(0, -0.10f, -0.38f) : V(-0.10f, 0, -0.38f));
            m.Box(box, Side(w + 0.08f, 0.08f, 0.06f), 0.02f, _wood);
            for (int i = -2; i <= 2; i++)
                m.Ball(box + (front ? V(i * w * 0.5f, -0.015f, 0.09f) : V(-0.015f, i * w * 0.5f, 0.09f)), 0.078f,
                    new Mat(Mat.Hex(i % 2 == 0 ? "#ff7a8c" : "#6cb04a")) { Glow = 0.2f });
        }

        // A wide front has its door in the middle, a narrow one left of it, which leaves room for
        // a window beside it.
        float dx = a > 3.6f ? 0 : -hx * 0.40f;
        m.Box(V(dx, -hy - 0.01f, 0.74f), V(0.38f, 0.055f, 0.60f), 0.03f, _beam);
        m.Box(V(dx, -hy - 0.045f, 0.72f), V(0.31f, 0.05f, 0.55f), 0.02f,
            new Mat(Mat.Hex("#bd7a44"), 0.2f) { Paint = q => Mat.Hex("#bd7a44") * (MathF.Abs(MathF.Sin(q.X * 17)) < 0.2f ? 0.7f : 1) });
        m.Ball(V(dx + 0.20f, -hy - 0.11f, 0.72f), 0.045f, new Mat(Mat.Hex("#ffd45e"), 1));
        m.Box(V(dx, -hy - 0.26f, 0.07f), V(0.46f, 0.20f, 0.09f), 0.03f, Stone);
        for (int f = 0; f < floors; f++)
        {
            float z = 0.98f + f * storey;
            // On the ground floor a window less than 0.66 from the door is left out. With a = 3
            // the door is at -0.51 and the places are -0.76 and 0.16: the first is dropped, the
            // second, 0.67 away, stays. Upper floors keep both.
            for (float x = -hx + 0.52f; x < hx - 0.3f; x += 0.92f)
                if (f > 0 || MathF.Abs(x - dx) > 0.66f) Window(V(x, -hy, z), true);
            for (float y = -hy + 0.62f; y < hy - 0.3f; y += 0.95f) Window(V(-hx, y, z), false);
        }
        m.Ball(V(-hx - 0.01f, 0, h + rise * 0.40f), V(0.06f, 0.17f, 0.17f), glass);
        m.Ring(V(-hx - 0.03f, 0, h + rise * 0.40f), 0.18f, 0.035f, _beam, 0, V(0, 1.5708f, 0));
        if (awning)
        {
            // With an awning, sign is the colour of its cloth and no sign is hung; without one, it
            // colours the disc beside the door.
            string c = sign ?? "#e8604a";
            var cloth =
                new Mat(Mat.Hex(c), 0.1f) { Glow = 0.1f, Paint = q => MathF.Sin(q.X * 13.5f) > 0 ? Mat.Hex("#fff6e6") : Mat.Hex(c) };
            m.Box(V(0, -hy - 0.36f, 1.46f), V(hx + 0.04f, 0.42f, 0.035f), 0.015f, cloth, 0, V(0.42f, 0, 0));
            // Half a period of the sine in the cloth's Paint, so the width of one stripe. The
            // lobes of the hem start on a multiple of it and take their colour from the sine at
            // their own middle, which makes each match the stripe above. The 13.5 has to be the
            // same in all these places.
            const float stripe = MathF.PI / 13.5f;
            for (float x = stripe * MathF.Ceiling((-hx + 0.06f) / stripe - 0.5f); x < hx - 0.06f; x += stripe)
                m.Ball(V(x + stripe / 2, -hy - 0.745f, 1.265f), V(stripe * 0.56f, 0.03f, 0.11f),
                    new Mat(MathF.Sin((x + stripe / 2) * 13.5f) > 0 ? Mat.Hex("#fff6e6") : Mat.Hex(c), 0.1f) { Glow = 0.1f });
            m.Spot("hem", V(-hx, -hy - 0.745f, 1.14f));
            m.Spot("hem end", V(hx, -hy - 0.745f, 1.14f));
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                m.Limb(V(hx * s * 0.97f, -hy - 0.68f, 0), V(hx * s * 0.97f, -hy - 0.68f, 1.30f), 0.04f, 0.04f, _beam);
        }
        else if (sign != null)
        {
            m.Limb(V(dx + 0.66f, -hy, 1.42f), V(dx + 0.66f, -hy - 0.62f, 1.44f), 0.035f, 0.035f, _beam);
            m.Ball(V(dx + 0.66f, -hy - 0.42f, 1.12f), V(0.04f, 0.24f, 0.24f), new Mat(Mat.Hex(sign), 0.4f));
            m.Ring(V(dx + 0.66f, -hy - 0.42f, 1.12f), 0.24f, 0.035f, new Mat(Mat.Hex("#ffd45e"), 0.8f), 0, V(0, 1.5708f, 0));
        }
        return m;
    }
}
