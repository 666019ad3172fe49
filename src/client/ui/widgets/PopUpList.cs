namespace Client;

/// <summary>A list that lies over its window until the player presses elsewhere. That press still does what it is meant for.</summary>
public sealed class PopUpList : Component
{
    private ButtonBase _opener;

    /// <summary>It is closed until its button is clicked.</summary>
    public static void Bind(Scope scope, ButtonBase opener, Node list)
    {
        list.Active = false;
        (list.Get<PopUpList>() ?? list.Add<PopUpList>())._opener = opener;
        scope.On(opener.Clicked, () => list.Active = !list.Active);
    }

    /// <summary>Answers whether one lay open over the window.</summary>
    internal static bool CloseIn(Node window)
    {
        if (window.AllDown<PopUpList>(hidden: false) is not [.., var open])
            return false;
        open.Node.Active = false;
        return true;
    }

    protected override void OnFrame()
    {
        if (Keys.Down(Key.MouseLeft)
            && !Pointer.Hits(Pointer.Position).Exists(hit => hit.Up<PopUpList>() == this || hit.Up<ButtonBase>() == _opener))
            Node.Active = false;
    }
}
