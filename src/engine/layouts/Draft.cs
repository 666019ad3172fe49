/*
 * Writes a short text from a controller's name, a fixed 600x400 and, on the second line, the
 * number of sprite rows.
 */
namespace Engine;

internal sealed class Draft(Type controller, IReadOnlyList<SpriteRow> rows)
{
    public string Write() => $"{controller.Name} 600x400\n" + rows.Count;
}
