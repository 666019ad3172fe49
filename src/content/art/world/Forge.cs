/*
 * Builds two models, a hearth that burns and an anvil, from simple solids. Both get their turned
 * frame from Start and share the mats of Land. Forge hands its time on to Flames alone, so only
 * the fire and its sparks change with it.
 */
namespace Art;

// Where a smith works.
public static partial class Land
{
    /// <param name="time">From 0, when its flames are highest, to 1.</param>
    public static Model Forge(float time = 0)
    {
        var m = Start();
        Mat ember = new(Mat.Hex("#c8401c"), 0) { Glow = 0.7f }, coal = new(Mat.Hex("#4b4450"), 0.3f) { Bump = 0.8f };
        m.Box(V(0, 0, 0.24f), V(0.48f, 0.42f, 0.26f), 0.03f, Stone);
        m.Box(V(0, 0, 0.52f), V(0.52f, 0.46f, 0.04f), 0.02f, _beam);
        m.Box(V(0, 0, 0.56f), V(0.36f, 0.30f, 0.03f), 0.02f, ember);
        // Steps of 0.524 are a twelfth of a turn, so the lumps close a ring; i % 3 == 1 makes four
        // of them glow.
        for (int i = 0; i < 12; i++)
            m.Ball(V(0.33f * MathF.Cos(i * 0.524f), 0.27f * MathF.Sin(i * 0.524f), 0.60f), 0.085f, i % 3 == 1 ? ember : coal);
        m.Box(V(0, -0.43f, 0.24f), V(0.20f, 0.02f, 0.13f), 0.02f, new Mat(Mat.Hex("#ff8a2a"), 0) { Glow = 0.9f });
        m.Spot("smoke", V(0, 0, 1.3f));
        // Flames draws round the origin of the current frame, so the frame is moved to the bed and
        // enlarged first, and popped again after.
        m.Push(V(0, 0, 0.56f)).Scale(1.5f);
        Flames(m, time);
        m.Pop();
        return m;
    }

    /// <summary>With a blade on it that still glows.</summary>
    public static Model Anvil()
    {
        var m = Start(0.5f);
        Mat iron = new(Mat.Hex("#6a6c80"), 0.8f), wood = new(Mat.Hex("#8a5a36"), 0.1f), hot = new(Mat.Hex("#ffb04a"), 0.4f) { Glow = 1 };
        m.Cone(V(0, 0, 0), V(0, 0, 0.34f), 0.50f, 0.46f, 0.03f, wood);
        m.Box(V(0, 0, 0.42f), V(0.36f, 0.25f, 0.08f), 0.04f, iron);
        m.Box(V(0, 0, 0.56f), V(0.20f, 0.15f, 0.10f), 0.04f, iron, 0.05f);
        m.Box(V(0.06f, 0, 0.75f), V(0.42f, 0.20f, 0.11f), 0.04f, iron, 0.05f);
        m.Cone(V(-0.34f, 0, 0.78f), V(-0.86f, 0, 0.82f), 0.15f, 0.02f, 0.01f, iron, 0.04f);
        // The anvil ends at 0.75 + 0.11 = 0.86, just below this blade. The next two parts lie on
        // its line, turned by the same 0.35, and have to move along with it.
        m.Box(V(0.02f, -0.02f, 0.885f), V(0.52f, 0.055f, 0.018f), 0.01f, hot, 0, V(0, 0, 0.35f));
        m.Box(V(0.50f, 0.17f, 0.885f), V(0.03f, 0.13f, 0.025f), 0.01f, "#ffd45e", 0, V(0, 0, 0.35f));
        m.Limb(V(0.52f, 0.18f, 0.885f), V(0.70f, 0.245f, 0.885f), 0.035f, 0.035f, wood);
        return m;
    }
}
