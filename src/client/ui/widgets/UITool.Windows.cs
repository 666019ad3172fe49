namespace Client;

// Windows that the map opens and closes as things happen there.
public static partial class UITool
{
    public static partial void ShowNavigation(bool show);
    public static partial void CloseMapTransfer();

    /// <summary>Whether a window already says what has been won.</summary>
    public static partial bool IsGainShown { get; }
}
