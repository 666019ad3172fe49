namespace Client;

/// <summary>On a toggle: shows a part of the window as long as it is on.</summary>
public class OpensPage : Component
{
    public Node page;

    protected override void OnCreated()
    {
        var toggle = Node.Get<Toggle>()!;
        toggle.Changed.Add(on => page.Active = on);
        page.Active = toggle.IsOn;
    }
}
