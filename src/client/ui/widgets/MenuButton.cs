namespace Client;

/// <summary>A button that folds out further buttons.</summary>
public class MenuButton : Component
{
    public ButtonBase btnShow, btnItem;
    [Optional] public ButtonBase? btnDestroy;
    public Node content;

    private readonly List<Node> _entries = [];
    private bool _open;

    /// <summary>Index of the clicked entry. May be set after the entries were made.</summary>
    public Action<int>? onClickButton { get; set; }

    /// <summary>One of the entries may destroy something, and looks like it.</summary>
    public void Init(List<string> texts, int destroys = -1)
    {
        _entries.ForEach(entry => entry.Destroy());
        _entries.Clear();
        for (var i = 0; i < texts.Count; i++)
        {
            var index = i;
            var entry = Node.Copy((i == destroys ? btnDestroy ?? btnItem : btnItem).Node, content);
            entry.Get<ButtonBase>()!.Clicked.Add(() => onClickButton?.Invoke(index));
            if (entry.Down<Label>() is { } label)
                label.Text = texts[i];
            _entries.Add(entry);
        }

        Fold(_open);
    }

    protected override void OnCreated()
    {
        btnItem.SetActiveEx(false);
        btnDestroy.SetActiveEx(false);
        btnShow.Clicked.Add(() => Fold(!_open));
        Fold(false);
    }

    private void Fold(bool open)
    {
        _open = open;
        _entries.ForEach(entry => entry.Active = open);
        content.Active = open && _entries.Count > 0;
    }
}
