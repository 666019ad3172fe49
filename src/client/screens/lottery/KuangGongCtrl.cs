/*
 * Plays the miner of the lottery and looks up its pictures. Callers start an action through a
 * public method; OnFrame carries on walks and the throw, the skeleton's Completed ends the lift,
 * and each of these reports its end by an event of its own. IsBusy covers them all, so a caller
 * can check it before the next order.
 */
namespace Client;

/// <summary>The pictures of the mine.</summary>
public static class MinerArt
{
    public const string Atlas = "uispr_choujiang";

    public static Sprite? Get(string name) => UITool.FromAtlas(Atlas, name);
    public static Sprite? Prize(LotteryDefine row) => Get($"{row.imageId}");
}

/// <summary>A miner with his joints: he walks, digs, dances, lifts what he finds and throws it.</summary>
public class KuangGongCtrl : Component
{
    private const float Near = 0.1f;
    private const string Lift = "put", Throw = "push";

    public Skeleton skeletonGraphic;

    /// <summary>Carries the prize; its state "push" is the prize's flight.</summary>
    public Animator animator;
    public Image img;
    public float Speed = 8;

    /// <summary>
    /// Target of both kinds of walk, so a new order turns a walk under way to the new place.
    /// </summary>
    private Vector3 vector;
    private bool _isLifting;

    public bool canMove { get; private set; }
    public bool FiveMove { get; private set; }
    public bool diu { get; private set; }
    public bool IsBusy => canMove || FiveMove || diu || _isLifting;

    public void OnKuangGongStartMove()
    {
        vector = Node.Position;
        skeletonGraphic.Play("waik", loop: true);
    }

    public void OnKuangGongMove(Vector3 to) => (vector, canMove) = (to, true);
    public void OnKuangGongFiveMove(Vector3 to) => (vector, FiveMove) = (to, true);
    public void OnKuangFongWa() => skeletonGraphic.Play("bit", loop: true);
    public void OnKuangGongJuMove() => skeletonGraphic.Play("put_walk", loop: true);
    public void OnKuangGouDance() => skeletonGraphic.Play("dance", loop: true);

    public void OnKuangGongJuQi(Sprite? prize)
    {
        img.Sprite = prize;
        animator.SetActiveEx(true);
        skeletonGraphic.Play(Lift, loop: false);
        _isLifting = true;
    }

    public void OnKuangGongDiu()
    {
        animator.Play(Throw);
        skeletonGraphic.Play(Throw, loop: false);
        diu = true;
    }

    protected override void OnCreated()
    {
        animator.SetActiveEx(false);
        skeletonGraphic.Play("stand", loop: true);
        skeletonGraphic.Completed.Add(OnComplete);
    }

    protected override void OnFrame()
    {
        if (canMove && Arrives())
        {
            // Cleared before the broadcast, so that a listener can order the next walk at once
            // without losing it.
            canMove = false;
            EventManager.OnMoveKGEnd.BroadcastMessage();
        }

        if (FiveMove && Arrives())
        {
            FiveMove = false;
            EventManager.OnKuangGongFiveEnd.BroadcastMessage();
        }

        // The throw is over only when the animator is in that state and past 1; Progress alone
        // could belong to another state.
        if (!diu || animator.State != Throw || animator.Progress <= 1)
            return;
        diu = false;
        animator.SetActiveEx(false);
        EventManager.OnDiuKGEnd.BroadcastMessage();
    }

    private bool Arrives()
    {
        var way = vector - Node.Position;
        var step = Speed * Clock.Delta;
        // Within 0.1 or one step he is put right on the target, so he can't overshoot. At Speed 8
        // and a frame of 0.05 s a step is 0.4: from 0.3 away he lands, from 1 away he goes on to
        // 0.6. A way of length zero is thus never normalized.
        var isThere = way.Length() <= Math.Max(Near, step);
        Node.Position = isThere ? vector : Node.Position + Vector3.Normalize(way) * step;
        return isThere;
    }

    private void OnComplete(string clip)
    {
        if (clip != Lift)
            return;
        _isLifting = false;
        EventManager.OnQuqiKGEnd.BroadcastMessage(this);
    }
}
