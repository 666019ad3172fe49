/*
 * Extends a recycling list by sub cells that follow a group while it is unfolded. openCellDic says
 * which groups are open, LineLength adds the room for their sub cells, and Place gives widgets to
 * those sub cells that are in view. Widgets go back and forth between useCtrlList and
 * recycleCtrlList, while the screens in subCellScreenList outlast them until the group folds or a
 * full rebuild comes. subCellCount needs an entry for each open group.
 */
namespace Client;

/// <summary>A recycling list of groups, each of which unfolds into cells of its own.</summary>
public class FoldReuseLayout : ReuseLayout
{
    /// <summary>
    /// Sub cells side by side in one line; it is a divisor, so at least 1.
    /// </summary>
    public int SubColOrRowCount = 1;
    public UISubCtrlBase subCell;
    public Vector2 subCellSize;
    public Type? subCellScreenBase;
    public string luaSubCellScreenBase = "";
    public Action<SubScreenBase, int, int>? onUpdateSubCell;
    public int subCellSpace, CellAndSubCellSpace;
    public List<int> subCellCount = [];

    private readonly List<string> _leavingSubs = [];

    /// <summary>
    /// The keys are group and index, such as "2_5", which StringToIndexs takes apart again.
    /// </summary>
    public Dictionary<string, UISubCtrlBase> useCtrlList { get; } = [];
    public Stack<UISubCtrlBase> recycleCtrlList { get; } = [];
    public Dictionary<string, SubScreenBase> subCellScreenList { get; } = [];
    public bool[] openCellDic { get; private set; } = [];

    /// <summary>Those that have scrolled away have no widgets.</summary>
    public IEnumerable<T> SubCellsInView<T>() where T : SubScreenBase =>
        subCellScreenList.Values.OfType<T>().Where(cell => cell.ctrl != null);

    /// <summary>
    /// True means unfolded, whatever the name suggests. A group past the end of the array counts as
    /// folded.
    /// </summary>
    public bool IsCellFold(int index) => index < openCellDic.Length && openCellDic[index];

    public void ChangeCell(int index)
    {
        // A group without sub cells cannot be unfolded, but one that is open may still be folded.
        if (!IsCellFold(index) && subCellCount.ElementAtOrDefault(index) <= 0)
        {
            Log.Error("子项组数量有误!");
            return;
        }

        // Switched first, because sizes, positions and visibility below all depend on it.
        openCellDic[index] = !openCellDic[index];
        if (!openCellDic[index])
            DelSubCell(index);
        SetContentSize(false);
        MoveCells();
        Place(refill: false);
        if (openCellDic[index])
            Reveal(index);
    }

    public override void Rebuild(bool isMandatory = true, bool SetSize = false, bool ToZreo = false, bool Shuaxing = false)
    {
        // A full rebuild folds all groups and destroys their screens; otherwise open groups stay
        // open.
        if (isMandatory)
        {
            openCellDic = new bool[cellCount];
            foreach (var name in useCtrlList.Keys.ToList())
                TakeBackSub(name);
            DestroySubs();
        }
        else if (openCellDic.Length != cellCount)
        {
            // Resize needs a variable, as a property cannot be passed by reference. Groups that
            // are added start folded.
            var open = openCellDic;
            Array.Resize(ref open, cellCount);
            openCellDic = open;
        }

        base.Rebuild(isMandatory);
        if (!isMandatory)
            MoveCells();
    }

    public static int[] StringToIndexs(string name) => [.. name.Split('_').Select(int.Parse)];

    protected override void OnCreated()
    {
        // One group per line makes line number and group index the same, which LineLength and
        // Place rely on.
        ColOrRowCount = 1;
        base.OnCreated();
        subCell.SetActiveEx(false);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        DestroySubs();
    }

    /// <summary>An unfolded group may end anywhere, also where the view does.</summary>
    private protected override bool MayLookWhole => true;

    private protected override float LineLength(int line) =>
        base.LineLength(line) + (IsCellFold(line) ? CellAndSubCellSpace + GetSubCellSize(subCellCount[line]) : 0);

    private protected override void Place(bool refill)
    {
        base.Place(refill);
        _leavingSubs.Clear();
        foreach (var name in useCtrlList.Keys)
        {
            var at = StringToIndexs(name);
            // Sub cells of a folded group are never in view, so they are taken back here too. The
            // names are collected first, to leave the dictionary unchanged during the walk.
            if (!InView(at[0], at[1]))
                _leavingSubs.Add(name);
        }

        _leavingSubs.ForEach(TakeBackSub);
        if (cellCount == 0 || openCellDic.Length == 0)
            return;
        var end = LinesEndingBefore(Scrolled + ViewLength);
        // Starts with the group at the scroll edge, whose sub cells may be visible when its own
        // cell no longer is.
        for (var group = LineAt(Scrolled); group < end && group < cellCount; group++)
        {
            for (var i = 0; IsCellFold(group) && i < subCellCount[group]; i++)
            {
                if (InView(group, i))
                    BuildSubCell(group, i, refill);
            }
        }
    }

    private static string GetSubCellName(int group, int index) => $"{group}_{index}";

    private float GetSubCellSize(int count)
    {
        // Rounds up: 7 sub cells at 3 per line take 3 lines, which at a length of 50 and a space
        // of 10 make 150 + 20 = 170.
        var lines = (count + SubColOrRowCount - 1) / SubColOrRowCount;
        return SubLength * lines + (lines - 1) * subCellSpace;
    }

    private float SubLength => IsVertical ? subCellSize.Y : subCellSize.X;

    private Vector2 GetSubCellPos(int group, int index)
    {
        var (line, place) = (index / SubColOrRowCount, index % SubColOrRowCount);
        var step = subCellSize + new Vector2(subCellSpace);
        return GetCellPos(group) + (IsVertical
            ? new Vector2(place * step.X, -(cellSize.Y + CellAndSubCellSpace + line * step.Y))
            : new Vector2(cellSize.X + CellAndSubCellSpace + line * step.X, -place * step.Y));
    }

    private bool InView(int group, int index)
    {
        if (!IsCellFold(group))
            return false;
        var pos = GetSubCellPos(group, index);
        var from = (IsVertical ? -pos.Y : pos.X) - Scrolled;
        // A part in view is enough: at a length of 50, a start of -30 counts and -50 does not.
        return from < ViewLength && from + SubLength > 0;
    }

    private void BuildSubCell(int group, int index, bool refill)
    {
        if (subCellScreenBase == null && luaSubCellScreenBase.Length == 0)
            return;

        var name = GetSubCellName(group, index);
        if (useCtrlList.TryGetValue(name, out var placed))
        {
            if (refill)
                onUpdateSubCell?.Invoke(placed.screenBase!, group, index);
            return;
        }

        placed = useCtrlList[name] = NewCell(recycleCtrlList, subCell, subCellSize);
        placed.Node.Name = name;
        placed.Node.Box!.Position = GetSubCellPos(group, index);
        placed.SetActiveEx(true);
        // A sub cell that scrolls back hands its earlier screen to Bind, so a new widget need not
        // mean a new screen.
        if (Bind(subCellScreenList.GetValueOrDefault(name), placed, subCellScreenBase, index) is { } sub)
            subCellScreenList[name] = sub;
        onUpdateSubCell?.Invoke(placed.screenBase!, group, index);
    }

    private void DelSubCell(int group)
    {
        for (var i = 0; i < subCellCount[group]; i++)
        {
            var name = GetSubCellName(group, i);
            TakeBackSub(name);
            if (subCellScreenList.Remove(name, out var sub))
                sub.Destroy();
        }
    }

    private void MoveCells()
    {
        foreach (var (index, placed) in childList)
            placed.Node.Box!.Position = GetCellPos(index);
        foreach (var (name, placed) in useCtrlList)
        {
            var at = StringToIndexs(name);
            // Groups past the end have no place any more; Place takes their widgets back.
            if (at[0] < cellCount)
                placed.Node.Box!.Position = GetSubCellPos(at[0], at[1]);
        }
    }

    private void TakeBackSub(string name)
    {
        if (!useCtrlList.Remove(name, out var placed))
            return;
        Free(placed, recycleCtrlList);
        placed.Node.Name = "";
    }

    private void DestroySubs()
    {
        foreach (var sub in subCellScreenList.Values.ToList())
            sub.Destroy();
        subCellScreenList.Clear();
    }
}
