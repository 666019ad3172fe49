namespace AStar;

/// <summary>Knows its place in a queue.</summary>
public interface IIndexedObject
{
    int Index { get; set; }
}

/// <summary>A heap whose smallest item comes first.</summary>
public class PriorityQueue<T> where T : class, IIndexedObject
{
    protected readonly List<T> InnerList;
    protected readonly IComparer<T> mComparer;

    public PriorityQueue() : this(Comparer<T>.Default) { }
    public PriorityQueue(IComparer<T> comparer) : this(comparer, 0) { }
    public PriorityQueue(IComparer<T> comparer, int capacity) => (mComparer, InnerList) = (comparer, new(capacity));

    public int Count => InnerList.Count;

    public int Push(T item)
    {
        var i = item.Index = Count;
        InnerList.Add(item);
        while (i > 0 && OnCompare(i, (i - 1) / 2) < 0)
        {
            SwitchElements(i, (i - 1) / 2);
            i = (i - 1) / 2;
        }

        return i;
    }

    public T Pop()
    {
        var root = InnerList[0];
        InnerList[0] = InnerList[^1];
        InnerList[0].Index = 0;
        InnerList.RemoveAt(Count - 1);
        root.Index = -1;
        for (var p = 0; ;)
        {
            var c = p;
            if (2 * p + 1 < Count && OnCompare(p, 2 * p + 1) >= 1)
                c = 2 * p + 1;
            if (2 * p + 2 < Count && OnCompare(c, 2 * p + 2) >= 1)
                c = 2 * p + 2;
            if (c == p)
                return root;
            SwitchElements(c, p);
            p = c;
        }
    }

    /// <summary>
    /// Moves a changed item among its neighbours in the list, not among its parents. The order may suffer for it, and the ways
    /// that figures choose among equally long ones come from that.
    /// </summary>
    public void Update(T item)
    {
        var count = Count;
        while (item.Index > 0 && OnCompare(item.Index - 1, item.Index) > 0)
            SwitchElements(item.Index - 1, item.Index);
        while (item.Index + 1 < count && OnCompare(item.Index + 1, item.Index) < 0)
            SwitchElements(item.Index + 1, item.Index);
    }

    public T? Peek() => Count > 0 ? InnerList[0] : null;
    public void Clear() => InnerList.Clear();

    public void SwitchElements(int i, int j)
    {
        (InnerList[i], InnerList[j]) = (InnerList[j], InnerList[i]);
        InnerList[i].Index = i;
        InnerList[j].Index = j;
    }

    protected virtual int OnCompare(int i, int j) => mComparer.Compare(InnerList[i], InnerList[j]);
}
