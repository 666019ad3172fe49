namespace Engine;

public abstract class LayoutGroup : Component
{
    public Vector4 Margin; public float Gap; public Align Align;           // margin: left, bottom, right, top
    protected virtual extern Vector2 Measure();                            // preferred size
    protected virtual extern void Place();                                 // ReuseLayout leaves it empty
}
public class Row : LayoutGroup; public class Column : LayoutGroup;
public class Grid : LayoutGroup { public Vector2 Cell = new(100, 100), Gaps; public int Columns, Rows; }                  // one of them fixed
public sealed class FitSize : Component { public bool Width, Height = true; }              // takes the preferred size
public static class Layout { public static extern void Now(Node node); }                   // node and below, valid on return
