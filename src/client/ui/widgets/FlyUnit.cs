/*
 * Plays a burst of icons copied from one template. RunFly waits until the role isn't changing
 * maps, then ShowFly makes the copies, gives each a random height and angle, and destroys the
 * template. Each FlyUnit queues its whole flight as one sequence of tweens and destroys its node
 * at the end.
 */
namespace Client;

/// <summary>Lets a burst of icons pop up at a point, bounce, and fly to another.</summary>
public class CurrencyFlyHelper : SingletonTemplate<CurrencyFlyHelper>
{
    public const int maxCount = 30;

    /// <summary>Uses the template up. The burst waits while the role changes maps.</summary>
    public void RunFly(int count, FlyUnit? template, Node parent, Vector3 start, Vector3 end)
    {
        if (template.Alive())
            CallWaiter.CallBackByConditios(() => !Singleton<Role>.Instance.isTransfering,
                () => ShowFly(count, template, parent, start, end));
    }

    public void ShowFly(int count, FlyUnit template, Node parent, Vector3 start, Vector3 end)
    {
        // Checked again, since the template may have gone while RunFly's callback waited.
        if (!template.Alive())
            return;
        // The conditions are tested before each copy, so a map change or a lost parent ends the
        // burst early.
        for (var i = 0; i < Math.Min(count, maxCount) && !Singleton<Role>.Instance.isTransfering && parent.Alive(); i++)
        {
            var icon = Node.Copy(template.Node, parent).Get<FlyUnit>()!;
            icon.Node.Active = true;
            (icon.threshold, icon.anglethreshold) = (Rng.Float(0, 0.8f), Rng.Float(0, 1));
            // Reads both thresholds while building the tweens, so they have to be set first.
            icon.ShowFlyAnima(start, end);
        }

        template.Node.Destroy();
    }
}

/// <summary>One flying icon. It goes when it has arrived.</summary>
public class FlyUnit : Component
{
    private const int Bounces = 4;

    [Optional] public Node? startPoint, endPoint;
    public float MaxHeight = 10, MaxAngle = 60, MinAngle = -60, MaxShowTime = 0.5f, MaxDownTime = 0.5f, MaxFlyTime = 1;
    public float threshold, anglethreshold;

    public void ShowFlyAnima(Vector3 start, Vector3 end)
    {
        // Two points at the origin count as not given, and the template's own points stand in
        // where they are set.
        if (start.LengthSquared() < 1e-10 && end.LengthSquared() < 1e-10)
            (start, end) = (startPoint?.Position ?? start, endPoint?.Position ?? end);
        Node.Position = start;

        // With the default angles, 0 leans 60 degrees right, 0.5 goes straight up and 1 leans 60
        // degrees left.
        var angle = float.DegreesToRadians(MinAngle + (MaxAngle - MinAngle) * Math.Clamp(anglethreshold, 0, 1));
        var top = start + MaxHeight * threshold * new Vector3(-MathF.Sin(angle), MathF.Cos(angle), 0);
        var moves = new Sequence().Append(Tween.Move(Node, top, MaxShowTime * threshold).With(Ease.Linear));
        for (var k = 1; k <= Bounces; k++)
        {
            var seconds = MaxDownTime * threshold * (1 - k / (Bounces + 1f));
            // Each bounce is lower and shorter: after a rise of 8 the peaks are 6, 4, 2 and 0, so
            // the last ends at the start's height.
            var up = top.Y - k / (float)Bounces * (top.Y - start.Y);
            moves.Append(Tween.MoveAxis(Node, 'y', start.Y, seconds).With(Ease.Linear))
                .Append(Tween.MoveAxis(Node, 'y', up, seconds).With(Ease.Linear));
        }

        moves.Append(Tween.Path(Node, [top, end], MaxFlyTime, curved: true).With(Ease.InOutQuint)).OnDone(Node.Destroy);
    }

    protected override void OnFrame()
    {
        if (Node.Get<Image>()?.Sprite == null)
            Node.Destroy();
    }
}
