namespace Client;

/// <summary>Marks a pooled node that must be saved from the end of the one that holds it.</summary>
public class PoolData : Component
{
    public bool DestroyMove;

    public static void SetTag(Node holder)
    {
        foreach (var pooled in holder.AllDown<PoolData>().Where(p => p.DestroyMove))
        {
            pooled.Node.SetParent(GoManager.PoolParent);
            pooled.Node.Active = false;
            pooled.DestroyMove = false;
        }
    }
}
