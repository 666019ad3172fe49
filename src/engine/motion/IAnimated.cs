namespace Engine;

/// <summary>What is advanced after the tweens of a frame, by its scaled length.</summary>
internal interface IAnimated { void Animate(float delta); }
