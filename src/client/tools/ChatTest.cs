/*
 * Fills three chat layouts with sample lines of different lengths. OnStarted gives each layout its
 * cell class and callback before the first build. reuseLayout and newest take their rows by index
 * from the shared content list, so texts must be in it before cells are made; bubbles has fixed
 * rows made from contents2. The buttons and the input field come back through Build and Add.
 */
namespace Client;

/// <summary>Chat lists with lines of different lengths: built anew, and grown by buttons and by what is typed.</summary>
public class ChatTest : Component
{
    private static readonly string[] contents3 =
    [
        "232332323(1)", "2333333333333332111111111111111111111111111111111111111(2)", "232332323(3)",
        "2333333333333332111111111111111111111111111111111111111(4)",
        "232332323(5)", "2333333333333332111111111111111111111111111111111111111(6)", "232332323(7)",
        "2333333333333332111111111111111111111111111111111111111(8)",
        "2333333333333332111111111111111111111111111111111111111(9)",
        "2333333333333332111111111111111111111111111111111111111(10)", "23333333333333321111115465461111113232341111(11)",
        "233333333341111(12)", "233333333341111(14)", "233333333341111(15)",
    ];
    /// <summary>
    /// Must stand below contents3, because static fields are set in the order they are written. The
    /// ranges copy the first 2 and the first 11 lines.
    /// </summary>
    private static readonly string[] contents1 = contents3[..2], contents2 = contents3[..11];

    public ChatReuseLayout reuseLayout, bubbles;
    public ChatNewLayout newest;
    public ButtonBase btn, btnAdd;
    public TextField inputField;

    /// <summary>Each row shows the text of its own number.</summary>
    public List<string> content { get; } = [];

    protected override void OnStarted()
    {
        SpriteSlots.Bind(this);
        reuseLayout.cellScreenBase = typeof(ChatCellScreen);
        reuseLayout.onUpdateCell += OnUpdateCell;
        newest.cellScreenBase = typeof(ChatItemCtrlScreen);
        newest.onUpdateCell = OnUpdateLine;
        Build(contents1);
        btn.Clicked.Add(OnRefreshChat);
        btnAdd.Clicked.Add(OnAddChat);
        inputField.EditEnded.Add(OnAddInput);

        bubbles.cellScreenBase = typeof(ChatDetailsScreen);
        // These rows look up contents2 and not content, so CellCount must not exceed the length of
        // contents2.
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

    /// <summary>
    /// The message is set first, since the label's size is read after it. The cell takes that size,
    /// and the same value goes back to the layout as the size of the row.
    /// </summary>
    private Vector2 OnUpdateLine(SubScreenBase line, int index)
    {
        ((ChatItemCtrlScreen)line).SetShowData(new() { channelType = ChannelType.SYSTEM, msg = content[index] });
        var cell = (ChatItemCtrl)line.ctrl!;
        return cell.Node.Box!.SizeDelta = cell.tmp.Node.Box!.SizeDelta;
    }

    /// <summary>
    /// The texts are added before either ReBuild, because the cell callbacks read content by index.
    /// </summary>
    private void Build(string[] texts)
    {
        content.AddRange(texts);
        reuseLayout.CellCount = texts.Length;
        reuseLayout.ReBuild();
        newest.CellCount = content.Count;
        newest.ReBuild(isRefush: true, isBottom: true);
    }

    /// <summary>
    /// Here too content grows first. newest then gets one cell for each text: 14 for btnAdd, one
    /// for a typed line.
    /// </summary>
    private void Add(params string[] texts)
    {
        content.AddRange(texts);
        Run(reuseLayout.AddCell(null));
        foreach (var _ in texts)
            newest.AddCell(isBottom: true);
    }
}

/// <summary>As high as its text.</summary>
public class ChatTestCell : ChatCell
{
    public Label txt;

    public override void SetContent(string s)
    {
        txt.Text = s;
        // The height is read after the text is set, and only Y changes, so the cell keeps its
        // width.
        Node.Box!.SizeDelta = Node.Box.SizeDelta with { Y = txt.Laid.Height };
    }
}
