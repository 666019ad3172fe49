namespace Client;

/// <summary>A chat list with lines of different lengths: built anew, and grown by buttons and by what is typed.</summary>
public class ChatTest : Component
{
    private static readonly string[] contents3 =
    [
        "232332323(1)", "2333333333333332111111111111111111111111111111111111111(2)", "232332323(3)",
        "2333333333333332111111111111111111111111111111111111111(4)",
        "232332323(5)", "2333333333333332111111111111111111111111111111111111111(6)", "232332323(7)",
        "2333333333333332111111111111111111111111111111111111111(8)",
        "232332323(9)", "2333333333333332111111111111111111111111111111111111111(10)", "23333333333333321111115465461111113232341111(11)",
        "233333333341111(12)", "233333333341111(14)", "233333333341111(15)",
    ];
    private static readonly string[] contents1 = contents3[..2], contents2 = contents3[..11];

    public ChatReuseLayout reuseLayout, bubbles;
    public ButtonBase btn, btnAdd;
    public TextField inputField;

    /// <summary>Each row shows the text of its own number.</summary>
    public List<string> content { get; } = [];

    protected override void OnStarted()
    {
        SpriteSlots.Bind(this);
        reuseLayout.cellScreenBase = typeof(ChatCellScreen);
        reuseLayout.onUpdateCell += OnUpdateCell;
        Build(contents1);
        btn.Clicked.Add(OnRefreshChat);
        btnAdd.Clicked.Add(OnAddChat);
        inputField.EditEnded.Add(OnAddInput);

        bubbles.cellScreenBase = typeof(ChatDetailsScreen);
        bubbles.onUpdateCell += (row, index) => ((ChatDetailsScreen)row).OnUpdateItem(Said(index));
        bubbles.CellCount = contents2.Length;
        bubbles.ReBuild();
    }

    public void OnRefreshChat() => Build(contents2);
    public void OnAddChat() => Add(contents3);
    public void OnAddInput(string s) => Add(s);

    /// <summary>Two who talk in turn.</summary>
    private static ChatMsgInfo Said(int index) => new()
    {
        channelType = ChannelType.WORLD,
        roleAttr = new() { rid = 1 + index % 2, name = index % 2 == 0 ? "A" : "B", headId = 1 + index % 2, level = index },
        msg = contents2[index],
    };

    private void OnUpdateCell(ChatCellScreen chatCell, int index) => chatCell.chatCell?.SetContent(content[index]);

    private void Build(string[] texts)
    {
        content.AddRange(texts);
        reuseLayout.CellCount = texts.Length;
        reuseLayout.ReBuild();
    }

    private void Add(params string[] texts)
    {
        content.AddRange(texts);
        Run(reuseLayout.AddCell(null));
    }
}

/// <summary>As high as its text.</summary>
public class ChatTestCell : ChatCell
{
    public Label txt;

    public override void SetContent(string s)
    {
        txt.Text = s;
        Node.Box!.SizeDelta = Node.Box.SizeDelta with { Y = txt.Laid.Height };
    }
}
