/*
 * Keeps one node for each cell in use and hides the nodes of freed cells in Idle, from which Get
 * serves other cells before it copies the prefab. Tiles and buildings have a Cells each, so their
 * nodes never mix.
 */
namespace Client;

// Tiles and buildings by the cell they stand on.
public partial class GoManager
{
    private readonly Cells _tiles, _buildings;

    public GoManager()
    {
        _tiles = new(() => Of(AssetBundleEnum.MAP_TILE_PREFAB).prefab);
        _buildings = new(() => Of(AssetBundleEnum.MAP_BUILDING_PREFAB).prefab);
    }

    private sealed class Cells(Func<Node?> prefab)
    {
        private readonly Dictionary<(int X, int Y), Node> _used = [];

        public readonly List<Node> Idle = [];

        public Node? Get((int X, int Y) cell)
        {
            // A node destroyed from elsewhere counts as absent, and the new one takes its entry.
            if (_used.TryGetValue(cell, out var used) && used.Alive())
                return used;

            var go = Idle.Find(idle => idle.Alive());
            if (go != null)
                Idle.Remove(go);
            else if (prefab() is { } template)
                go = Node.Copy(template);
            if (go == null)
                return null;
            go.Active = true;
            return _used[cell] = go;
        }

        public void Recycle((int X, int Y) cell)
        {
            if (!_used.Remove(cell, out var go) || !go.Alive())
                return;
            go.Active = false;
            Idle.Add(go);
        }

        public void RecycleAll()
        {
            // Recycle removes from _used, so the loop runs over a copy of the keys.
            foreach (var cell in _used.Keys.ToList())
                Recycle(cell);
        }
    }
}
