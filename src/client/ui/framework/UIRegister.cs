namespace Client;

/// <summary>Remembers which windows were opened in each group, so that leaving a game state can close them together.</summary>
public partial class UIRegister : SingletonTemplate<UIRegister>
{
    public readonly Dictionary<EUIType, List<string>> list = [];

    private readonly Dictionary<EUIType, long> _closed = [];

    /// <summary>How often groups have been closed so far.</summary>
    public long Closings { get; private set; }

    /// <summary>A whole group is being closed, whatever the player was doing there.</summary>
    public bool IsClosing { get; private set; }

    public void Register(EUIType type, string screenBase)
    {
        if (!Group(type).Contains(screenBase))
            Group(type).Add(screenBase);
    }

    /// <summary>A window that closes may bring back the purses for the one below it, so they go last.</summary>
    public void CloseUI(EUIType type)
    {
        _closed[type] = ++Closings;
        IsClosing = true;
        try
        {
            if (list.TryGetValue(type, out var names))
                names.OrderBy(name => name.StartsWith(UIConst.UICurrency, StringComparison.Ordinal)).ToList()
                    .ForEach(GameUIManager.Instance.CloseUI);
        }
        finally
        {
            IsClosing = false;
        }
    }

    /// <summary>Which group a window belongs to shows once it has been read, and that group may have been closed meanwhile.</summary>
    public bool HasClosedSince(long closings, EUIType type) => _closed.GetValueOrDefault(type) > closings;

    public void CloseUI(EUIType[] types)
    {
        foreach (var type in types)
            CloseUI(type);
    }

    private List<string> Group(EUIType type) => list.TryGetValue(type, out var names) ? names : list[type] = [];
}
