namespace Client;

/// <summary>Lets what lies in it circle as if round a head: whatever is behind looks smaller.</summary>
public class Circling : Component
{
    private const float Across = 0.3f, Deep = 0.09f, Nearer = 0.2f, Seconds = 1.8f;

    protected override void OnFrame()
    {
        foreach (var (i, node) in Node.Children.Index())
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * (float)(Clock.Time / Seconds + (double)i / Node.Children.Count));
            node.LocalPosition = new(Across * cos, Deep * sin, 0);
            node.LocalScale = new(1 - Nearer * sin);
        }
    }
}
