namespace Engine;

/// <summary>What is advanced after the tweens of a frame, by its scaled length.</summary>
internal interface IAnimated { void Animate(float delta); }

internal static class Services
{
    public static Backend Backend => Runtime.Current.Backend;

    /// <summary>Hands work to the main thread of the program that runs now; after its end nothing arrives.</summary>
    public static Action<Action> Poster() => App.Post;
}
