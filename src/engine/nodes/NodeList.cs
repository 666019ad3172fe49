/*
 * Holds nodes in an array that is copied only when a change could disturb a loop. GetEnumerator
 * hands out the array itself and marks it as lent; Insert and RemoveAt call Own first, which swaps
 * in a copy if the mark is set. The end of a loop doesn't clear the mark, so the first change
 * after it copies once too.
 */
namespace Engine;

/// <summary>The children of a node, in drawing order. A loop over them may add, remove and
/// destroy: it sees those that stood here at its start.</summary>
public sealed class NodeList : IReadOnlyList<Node>
{
    private Node[] _items = [];
    private bool _lent;                                                    // a loop may still run over the array

    public int Count { get; private set; }
    /// <summary>
    /// Slots from Count on are spare and hold null, so the array's own bounds check wouldn't be
    /// enough.
    /// </summary>
    public Node this[int index] => index < Count ? _items[index] : throw new ArgumentOutOfRangeException(nameof(index));

    public Enumerator GetEnumerator()
    {
        _lent = true;
        return new(_items, Count);
    }

    IEnumerator<Node> IEnumerable<Node>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    internal int IndexOf(Node node) => Array.IndexOf(_items, node, 0, Count);

    internal void Insert(int index, Node node)
    {
        Own(Count + 1);
        Array.Copy(_items, index, _items, index + 1, Count - index);
        _items[index] = node;
        Count++;
    }

    internal void RemoveAt(int index)
    {
        Own(Count);
        Count--;
        Array.Copy(_items, index + 1, _items, index, Count - index);
        // Clears the freed slot, so that the array doesn't keep the removed node alive.
        _items[Count] = null!;
    }

    private void Own(int room)
    {
        if (!_lent && room <= _items.Length)
            return;
        // A copy for a loop keeps its length; growth doubles the room needed: the first insert
        // makes 4 slots, the fifth 10.
        var items = new Node[room <= _items.Length ? _items.Length : Math.Max(4, room * 2)];
        Array.Copy(_items, items, Count);
        (_items, _lent) = (items, false);
    }

    public struct Enumerator(Node[] items, int count) : IEnumerator<Node>
    {
        private int _at = -1;

        public readonly Node Current => items[_at];
        readonly object IEnumerator.Current => Current;

        public bool MoveNext() => ++_at < count;
        public void Reset() => _at = -1;
        public readonly void Dispose() { }
    }
}
