/*
 * Scrolls through a long list of lines with a few reused cells. Init makes the cells, Refresh
 * fills them from the newest line, AddDataAmount takes in a new line and ScrollCallback moves a
 * cell from one end to the other. Throughout, itemDatas runs from the lowest cell to the highest
 * with rising indexes, and positions are measured upwards from the bottom of the content. The
 * owner sets updateChildrenCallback, which writes the text and may change a cell's height, so code
 * that depends on the height runs after it.
 */
namespace Client;

/// <summary>
/// Lines of different heights, the newest (0) at the bottom. There are only as many cells
/// as fit; the one that leaves the view shows the line that comes in.
/// </summary>
public class ChatLoop : Component
{
    public class ItemData
    {
        public required Node gameObject;
        public int index;

        public Box rectTransform => gameObject.Box!;
        public float positionY
        {
            get => gameObject.LocalPosition.Y;
            set => gameObject.LocalPosition = gameObject.LocalPosition with { Y = value };
        }
        /// <summary>
        /// The upper edge, which holds because positionY is the lower edge of the cell.
        /// </summary>
        public float topPositionY => positionY + Height;
        public float Height
        {
            get => rectTransform.Rect.Height;
            set => rectTransform.SizeDelta = rectTransform.SizeDelta with { Y = value };
        }
    }

    public ScrollView scrollRect;
    public Box scrollRectRectTransform, viewportRectTransform, contentRectTransform;
    public Action<int, Node>? updateChildrenCallback;
    public Node ItemTemplate;
    public readonly List<ItemData> itemDatas = [];
    public float interval = 10;
    public int maxDataAmount, height = 350, isAutoCale;
    public float startPositionY;
    /// <summary>
    /// The second number is how many lines the content's height allows for; ShowOlder lets the
    /// content grow while it is below maxDataAmount.
    /// </summary>
    public int itemAmount, contentSizeDeltaYCount;
    public bool isAutoCaleInit;

    private Node _content;

    private float ContentY { get => _content.LocalPosition.Y; set => _content.LocalPosition = _content.LocalPosition with { Y = value }; }

    public void Init()
    {
        if (isAutoCaleInit)
            return;

        scrollRect = Node.Get<ScrollView>()!;
        scrollRect.Moved.Add(ScrollCallback);
        _content = Node.Find("Viewport/Content")!;
        scrollRectRectTransform = Node.Box!;
        viewportRectTransform = Node.Find("Viewport")!.Box!;
        contentRectTransform = _content.Box!;
        ItemTemplate = _content.Children[0];
        itemDatas.Clear();

        var visible = isAutoCale == 1 ? scrollRectRectTransform.Rect.Height : height;
        // A half goes to the even number: 350 over cells of 100 is 3.5 and gives 4, 250 gives 2.5
        // and then 2.
        itemAmount = (int)MathF.Round(visible / ItemTemplate.Box!.Rect.Height, MidpointRounding.ToEven);
        // Runs up to and including itemAmount, so there is one cell more than fits. With 4 that
        // makes 5, and the spare one covers the edge while scrolling.
        for (var i = 0; i <= itemAmount; i++)
        {
            var cell = Node.Copy(ItemTemplate, _content);
            cell.Active = false;
            itemDatas.Add(new() { gameObject = cell, index = i });
        }

        // The template is only copied from and stays hidden; it isn't in itemDatas.
        ItemTemplate.Active = false;
        isAutoCaleInit = isAutoCale == 1;
    }

    /// <summary>Begins again at the newest line.</summary>
    public void Refresh(int amount)
    {
        // While this is 0, a ScrollCallback set off by moving the content only notes the position
        // and shifts no cells.
        maxDataAmount = 0;
        ContentY = 0;
        var sum = 0f;
        for (var i = 0; i < itemDatas.Count; i++)
        {
            itemDatas[i].index = i;
            // Places the cell on top of the one before, whose callback has already run and settled
            // its height. Filling all cells first and placing them later would also work, but
            // placing before the lower cell is filled would not.
            Stack(i);
            itemDatas[i].gameObject.Active = i < amount;
            if (i >= amount)
                continue;
            UpdateChildrenCallback(i, itemDatas[i].gameObject);
            sum += itemDatas[i].Height + interval;
        }

        contentSizeDeltaYCount = Math.Min(amount, itemAmount);
        startPositionY = ContentY;
        maxDataAmount = amount;
        SetContentHeight(sum);
    }

    /// <summary>A new line has come. Who reads older ones is not disturbed.</summary>
    public void AddDataAmount()
    {
        maxDataAmount++;
        if (itemDatas[0].index != 0)
        {
            foreach (var cell in itemDatas)
                cell.gameObject.Name = $"{++cell.index}";
            return;
        }

        // The highest cell is reused for the new line at the bottom, and all the others are pushed
        // up by it.
        var newest = itemDatas[^1];
        newest.index = 0;
        itemDatas.RemoveAt(itemDatas.Count - 1);
        itemDatas.Insert(0, newest);
        Stack(0);
        UpdateChildrenCallback(0, newest.gameObject);
        // One gap lies below the line and one above. With a gap of 10 and heights of 40 and 60 the
        // sum is 40 + 20, then 60 + 10 more, 130 in all.
        var sum = newest.Height + 2 * interval;
        for (var i = 1; i < itemDatas.Count; i++)
        {
            Stack(i);
            itemDatas[i].index = i;
            itemDatas[i].gameObject.Name = $"{i}";
            // Cells beyond the number of lines are placed and numbered but add no height.
            if (i < maxDataAmount)
                sum += itemDatas[i].Height + interval;
        }

        SetContentHeight(sum);
        contentSizeDeltaYCount = Math.Min(maxDataAmount, itemAmount);
    }

    public void setSizeDelta(float v)
    {
        // Only with isAutoCale at 0 is the height set from outside; otherwise the call does
        // nothing.
        if (isAutoCale != 0)
            return;
        scrollRectRectTransform.SizeDelta = scrollRectRectTransform.SizeDelta with { Y = v };
        Refresh(maxDataAmount);
    }

    public void UpdateChildrenCallback(int index, Node cell)
    {
        // Switched on and named before the callback, which therefore gets a cell that is already
        // active.
        cell.Active = true;
        cell.Name = $"{index}";
        updateChildrenCallback?.Invoke(index, cell);
    }

    public void ScrollCallback(Vector2 position)
    {
        var y = ContentY;
        // A falling y brings older lines, a rising one newer lines, and a call moves one cell at
        // most. At either end the helper gives false and the last position is kept, so later moves
        // are compared with that. When all lines fit, only the position is noted.
        if (maxDataAmount > itemAmount && (startPositionY > y ? !ShowOlder(y) : startPositionY < y && !ShowNewer(y)))
            return;
        startPositionY = y;
    }

    /// <summary>False at the oldest line.</summary>
    private bool ShowOlder(float y)
    {
        var (bottom, top) = (itemDatas[0], itemDatas[^1]);
        if (top.index == maxDataAmount - 1)
            return false;
        var view = isAutoCale == 1 ? scrollRectRectTransform.Rect.Height : scrollRectRectTransform.SizeDelta.Y;
        // The lowest cell is still needed. With a view of 350, its top at 50 and a gap of 10, it
        // is freed once y drops below -410.
        if (y + bottom.topPositionY + interval >= -view)
            return true;

        bottom.index = top.index + 1;
        itemDatas.RemoveAt(0);
        itemDatas.Add(bottom);
        UpdateChildrenCallback(bottom.index, bottom.gameObject);
        bottom.positionY = top.topPositionY + interval;
        // The height is extended only for lines it doesn't count yet; going back over known ones
        // leaves it alone.
        if (contentSizeDeltaYCount < maxDataAmount)
            Grow(bottom);
        return true;
    }

    /// <summary>False at the newest line.</summary>
    private bool ShowNewer(float y)
    {
        var (bottom, top) = (itemDatas[0], itemDatas[^1]);
        if (bottom.index == 0)
            return false;
        // The highest cell hasn't moved far enough out of view to be reused.
        if (y + top.topPositionY + interval <= top.Height)
            return true;

        top.index = bottom.index - 1;
        itemDatas.RemoveAt(itemDatas.Count - 1);
        itemDatas.Insert(0, top);
        UpdateChildrenCallback(top.index, top.gameObject);
        // Uses the height of the cell that moves down, so it has to follow the callback, which may
        // have changed it.
        top.positionY = bottom.positionY - top.Height - interval;
        // There was room below. If not, as with 60 - 80 - 10 = -30, the line would stick out under
        // the content, so all cells are stacked anew from the bottom and the content grows.
        if (top.positionY > 0)
            return true;
        for (var i = 0; i < itemDatas.Count; i++)
            Stack(i);
        Grow(top);
        return true;
    }

    /// <summary>
    /// Builds on the cell below, so several cells must be stacked in rising order. The lowest one
    /// starts one gap above the bottom.
    /// </summary>
    private void Stack(int i) => itemDatas[i].positionY = (i == 0 ? 0 : itemDatas[i - 1].topPositionY) + interval;

    private void Grow(ItemData cell)
    {
        // Height and count change together, since ShowOlder takes the count as the number of lines
        // that the height covers.
        SetContentHeight(contentRectTransform.SizeDelta.Y + cell.Height + interval);
        contentSizeDeltaYCount++;
    }

    private void SetContentHeight(float value) => contentRectTransform.SizeDelta = contentRectTransform.SizeDelta with { Y = value };
}
