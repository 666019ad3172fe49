namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class UIRoleCameraModule
{
    public bool Enable { get => camera.Enabled; set => camera.Enabled = value; }
}
