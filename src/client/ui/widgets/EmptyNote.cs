namespace Client;

/// <summary>Shows a text where a list has nothing to show.</summary>
public class EmptyNote : Component
{
    public ReuseLayout? list;

    protected override void OnFrame()
    {
        if (Node.Get<Label>() is { } note)
            note.Enabled = list?.cellCount == 0;
    }
}
