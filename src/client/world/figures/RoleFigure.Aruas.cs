/*
 * Puts particle auras on the figure, orders, hides and removes them. NewAruaParts gets the copies
 * from RoleAruaMgr, keyed by the figure's Node, and keeps them in _aruas; the other methods work
 * on that slot. Clearing must use the same kind, since it picks the manager's dictionary.
 */
namespace Client;

// Auras made of particles: the role's own and those of two items, each behind the figure and before it.
public abstract partial class RoleFigure
{
    internal enum AruaKind { Own, Item, ItemA }

    /// <summary>
    /// Indexed by AruaKind, so a new kind needs a longer array and its own case in both switches.
    /// </summary>
    private readonly (AruaOrderMgr? Back, AruaOrderMgr? Front)[] _aruas = new (AruaOrderMgr?, AruaOrderMgr?)[3];

    internal void NewAruaParts(AruaKind kind, long id, ERenderLayer layer)
    {
        // An unknown id leaves the slot as it was; what was worn before is not cleared here.
        if (id <= 0 || Common.m_Configs.GetAruaByID(id) is not { } row)
            return;
        _aruas[(int)kind] = (New(row.particleName, false), New(row.frontparticleName, true));

        AruaOrderMgr? New(int template, bool isFront)
        {
            if (template <= 0)
                return null;
            var auras = RoleAruaMgr.Instance;
            var made = kind switch
            {
                AruaKind.Own => auras.InitNewArua(Node, template, isFront),
                AruaKind.Item => auras.InitNewItemArua(Node, template, isFront),
                _ => auras.InitNewItemAruaA(Node, template, isFront),
            };
            made?.Node.SetLayer(layer);
            // The manager may return a copy already worn, so layer, parent and position are set
            // again here.
            if (made != null)
                Common.SetParent(made.Node, m_AllSpriteList, resetPosition: true);
            return made;
        }
    }

    internal void ClearAruaParts(AruaKind kind)
    {
        var (back, front) = _aruas[(int)kind];
        // Emptied first, so a second call finds nothing and returns before it reaches the manager.
        _aruas[(int)kind] = default;
        if (back == null && front == null)
            return;
        var auras = RoleAruaMgr.Instance;
        Action<Node, AruaOrderMgr?, bool> clear = kind switch
        {
            AruaKind.Own => auras.ClearRoleNewArua,
            AruaKind.Item => auras.ClearRoleNewItemArua,
            _ => auras.ClearRoleNewItemAruaA,
        };
        clear(Node, front, true);
        clear(Node, back, false);
    }

    internal void OrderAruaParts(AruaKind kind, int back, int front)
    {
        _aruas[(int)kind].Back?.SetOrder(back);
        _aruas[(int)kind].Front?.SetOrder(front);
    }

    protected void ShowAruaParts(bool shown)
    {
        foreach (var (back, front) in _aruas)
        {
            back.SetActiveEx(shown);
            front.SetActiveEx(shown);
        }
    }
}
