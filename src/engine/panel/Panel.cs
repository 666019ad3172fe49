namespace Engine;

/// <summary>A developer's window that is described anew each frame. It lies above everything; pointer and keys stop at it.</summary>
public abstract class Panel : Component, IAnimated
{
    private PanelPen? _pen;

    protected abstract void Draw(PanelPen pen);

    void IAnimated.Animate(float delta)
    {
        var pen = _pen ??= new(Node.Name);
        pen.Begin();
        try
        {
            Draw(pen);
        }
        finally
        {
            pen.End();
        }
    }

    internal override void Include()
    {
        Runtime.Current.Panels++;
    }

    internal override void Exclude()
    {
        Runtime.Current.Panels--;
        _pen?.Close();
        _pen = null;
    }
}

internal sealed partial class Runtime
{
    public int Panels;
}
