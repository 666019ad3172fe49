namespace Client;

// What other rooms call of this one, until it is built.
public partial class TrailEffectController : Component
{
    public float durationTime, scale, spawnTimeval;
    public Node? trailPerfab;
    public string layerName = "";
}
public partial class PoolData : Component { public bool DestroyMove; }
public partial class GameUIManager { public extern void ShowMapTx(Node effect); }
public static partial class UITool { public static extern Sprite? GetPetStaticImage(long imageId); }
