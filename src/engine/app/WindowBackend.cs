namespace Engine;

public sealed class WindowBackend(string title) : Backend
{
    public string Title { get; } = title;
}
