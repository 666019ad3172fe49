/*
 * Holds one method with an empty body; calling it changes nothing.
 */
namespace Engine;

internal static class Tweens
{
    public static void Advance() { }
}
