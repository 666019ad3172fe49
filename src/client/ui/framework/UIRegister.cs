namespace Client;

/// <summary>Remembers which windows were opened in each group, so that leaving a game state can close them together.</summary>
public partial class UIRegister : SingletonTemplate<UIRegister>
{
    public readonly Dictionary<EUIType, List<string>> list = [];

    public void Register(EUIType type, string screenBase)
    {
        if (!Group(type).Contains(screenBase))
            Group(type).Add(screenBase);
    }

    /// <summary>A window that closes may bring back the purses for the one below it, so they go last.</summary>
    public void CloseUI(EUIType type)
    {
        if (list.TryGetValue(type, out var names))
            names.OrderBy(name => name.StartsWith(UIConst.UICurrency, StringComparison.Ordinal)).ToList()
                .ForEach(GameUIManager.Instance.CloseUI);
    }

    public void CloseUI(EUIType[] types)
    {
        foreach (var type in types)
            CloseUI(type);
    }

    private List<string> Group(EUIType type) => list.TryGetValue(type, out var names) ? names : list[type] = [];
}
