namespace Engine;

/// <summary>Render layers: which cameras see a node.</summary>
public static class Layers
{
    private static string[] _names = ["Default"];

    public static void Define(params string[] names) =>
        _names = names.Length <= 32 ? [.. names] : throw new ArgumentException("there are at most 32 layers", nameof(names));

    public static int Index(string name) => Array.IndexOf(_names, name) is >= 0 and var index ? index
        : throw new ArgumentException($"no layer \"{name}\"; defined are {string.Join(", ", _names)}", nameof(name));

    public static string Name(int index) => index >= 0 && index < _names.Length ? _names[index]
        : throw new ArgumentOutOfRangeException(nameof(index), index, "no layer has this number");
}

/// <summary>What covers what, within one camera.</summary>
public static class SortLayers
{
    private static string[] _names = ["Default"];

    public static void Define(params string[] backToFront) => _names = [.. backToFront];

    /// <summary>"" is the first layer. So is an unknown one, since drawing has to go
    /// on: the name is a plain field that nobody checks.</summary>
    internal static int Index(string name)
    {
        if (string.IsNullOrEmpty(name))
            return 0;
        var index = Array.IndexOf(_names, name);
        if (index < 0 && Runtime.Current.UnknownLayers.Add(name))
            Log.Error($"no sorting layer \"{name}\"; defined are {string.Join(", ", _names)}");
        return Math.Max(0, index);
    }
}

internal sealed partial class Runtime
{
    public readonly HashSet<string> UnknownLayers = [];
}
