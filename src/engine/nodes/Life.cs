using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>The only null test for nodes and components: what is destroyed counts as absent.</summary>
public static class Life
{
    public static bool Alive([NotNullWhen(true)] this Node? node) => node is { Gone: false };
    public static bool Alive([NotNullWhen(true)] this Component? component) => component is { Gone: false };
}
