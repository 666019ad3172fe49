namespace Data;

// Holes for gems: for the windows that show a piece before somebody has it, and the server that makes it.
public partial class ItemDefine
{
    private const int Sure = 100;

    public int Holes => inslay > 0 ? inslay : maxInslay.Count;

    /// <summary>Those that a new piece has open. Each of the others has a chance of its own.</summary>
    public int OpenHoles => inslay > 0 ? inslay : maxInslay.TakeWhile(chance => chance >= Sure).Count();
}
