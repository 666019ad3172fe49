/*
 * Moves a node along a path in a given time and reports the damage when it arrives. Init has to be
 * called first: it keeps the callback and the damage info, starts the path tween and hands over to
 * MoveComplete, which stops the trails, starts the node's deactivation and invokes the callback.
 */
namespace Client;

public delegate void TrajectoryOverCallback(DamgeInfo damageInfo);

/// <summary>Flies through its path, with a flash where it leaves and another where it hits.</summary>
public class ProjectileMoveScript : Component
{
    public Node? muzzlePrefab, hitPrefab;
    public long shotSFX, hitSFX;
    public List<Node> trails = [];
    public TrajectoryOverCallback? m_cb;
    public DamgeInfo m_damageInfo;

    public void Init(Vector3[] path, TrajectoryOverCallback? cb, DamgeInfo damageInfo, float time)
    {
        Node.SetLayer(ERenderLayer.Role);
        (m_cb, m_damageInfo) = (cb, damageInfo);
        // Set before the muzzle flash, which takes its place from Node.Position. The path needs at
        // least one point.
        Node.Position = path[0];
        Flash(muzzlePrefab);
        Tween.Path(Node, path, time, curved: true).OnDone(MoveComplete);
        if (shotSFX > 0)
            Sound.PlayImpl((int)shotSFX);
    }

    public void MoveComplete()
    {
        if (hitSFX > 0)
            Sound.PlayImpl((int)hitSFX);
        foreach (var trail in trails)
        {
            if (trail.Get<Particles>() is not { } particles)
                continue;
            particles.Stop();
            // A trail with a duration of 1 and a lifetime of 0.5 stays for 1.5 seconds, so that
            // particles already out can end.
            DestroyLater(trail, particles.Duration + particles.Lifetime);
        }

        Flash(hitPrefab);
        CoroutineMgr.Instance.StartCoroutine(EWorkType.Battle, DestroyParticle(0));
        m_cb?.Invoke(m_damageInfo);
    }

    public IEnumerator DestroyParticle(float wait)
    {
        if (wait > 0 && Node.Children.Count > 0)
        {
            // Runs only with a positive wait, so not for the 0 that MoveComplete passes. Each step
            // takes 0.1 off the scale: from 1 that is about ten steps.
            for (var first = Node.Children[0]; first.Alive() && first.LocalScale.X > 0; first.LocalScale -= new Vector3(0.1f))
                yield return Wait.Seconds(0.01f);
        }

        yield return wait > 0 ? Wait.Seconds(wait) : null;
        Node.SetActiveEx(false);
    }

    private void Flash(Node? template)
    {
        if (template == null)
            return;
        var flash = Node.Copy(template);
        (flash.Active, flash.Position) = (true, Node.Position);
        flash.SetLayer(ERenderLayer.Role);
        DestroyLater(flash, flash.Down<Particles>()?.Duration ?? 0);
    }

    private static void DestroyLater(Node node, float seconds) => Scheduler.InBattle(seconds, () => node.Destroy());
}
