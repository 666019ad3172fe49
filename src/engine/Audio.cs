/*
 * Plays the clip held in Clip, which is null until set, as a component.
 */
namespace Engine;

public sealed class AudioSource : Component
{
    public AudioClip? Clip; public bool Loop; public float Volume = 1;
    public extern void Play(); public extern void Pause(); public extern void Stop();        // Play begins at the start
    public extern bool Playing { get; }
}
