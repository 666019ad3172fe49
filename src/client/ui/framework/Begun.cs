namespace Client;

/// <summary>What a role had begun in windows that a battle has closed.</summary>
internal sealed class Begun : MultiSingleton
{
    private readonly Dictionary<string, object> _left = [];

    public object? Take(string window) => _left.Remove(window, out var left) ? left : null;

    public void Put(string window, object? begun)
    {
        if (begun == null)
            _left.Remove(window);
        else
            _left[window] = begun;
    }
}
