namespace Engine;

public sealed class Particles : Drawable
{
    public Sprite? Sprite;
    public float Duration = 1, Lifetime = 1, Rate = 10, Speed = 1, Spread = 360, Gravity; public int Burst;
    public Vector2 Sizes = new(1, 0); public Color EndColor;               // first and last size
    public bool Loop, ScaleWithParents; public MaskMode Masked; public Rect? Clip;           // Clip: world rectangle
    public extern bool Playing { get; }
    public extern void Play(bool children = true); public extern void Stop(bool children = true);       // living ones run out
}
