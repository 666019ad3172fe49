namespace Client;

/// <summary>The layers by which cameras choose what they draw.</summary>
public static class RenderLayerMask
{
    private static readonly ERenderLayer[] _known =
        [ERenderLayer.UI, ERenderLayer.UIRole, ERenderLayer.Role, ERenderLayer.Npc, ERenderLayer.TopUI, ERenderLayer.TopUIRole];

    public static int NameToLayer(ERenderLayer layer) => Layers.Index(layer.ToString());

    public static ERenderLayer LayerToName(int layer)
    {
        var name = Layers.Name(layer);
        return Array.Find(_known, known => known.ToString() == name);
    }
}

public enum ERTLevel { Hight, Mid, Low }

/// <summary>The picture of the small map.</summary>
public class MiniMapManager : SingletonTemplate<MiniMapManager>
{
    private const float Widest = 20, Readable = 12;

    private readonly List<RawImage> _images = [];

    public RenderTexture? rt;
    public ERTLevel rtLev = ERTLevel.Mid;

    /// <summary>Column, row and number of the map that the picture shows. Without column and row it is to be taken anew.</summary>
    public Vector3 Pictured;

    private static Camera? Camera => CameraMgr.Instance.MiniCamera is { } camera && camera.Alive() ? camera : null;

    /// <summary>In a window larger than usual the picture has more pixels, or nobody could read the names on the large map.</summary>
    public void SetRawImage(RawImage image)
    {
        var level = GameUIManager.Instance.uiCanvas.Factor > 1 ? ERTLevel.Hight : ERTLevel.Mid;
        if (level != rtLev)
            UnInit();
        rtLev = level;
        rt ??= CreateRenderTexture();
        if (Camera is { Target: null } camera)
            camera.Target = rt;
        _images.RemoveAll(shown => !shown.Alive() || shown == image);
        _images.Add(image);
        _images.ForEach(shown => shown.Texture = rt);
    }

    /// <summary>On the large map names can be read, however small its people are.</summary>
    public void WriteFor(RawImage? large)
    {
        if (Camera is { } camera)
            camera.LeastText = large == null || rt == null ? 0
                : Readable * rt.Height * large.Uv.Height / (large.Node.Box!.Rect.Height * GameUIManager.Instance.uiCanvas.Factor);
    }

    /// <summary>How much larger than the map itself signs of a size are drawn there, so that they can be put apart.</summary>
    public float Grown(float size, float pixelsPerUnit) => Camera is { LeastText: > 0 and var least, Size: var half } && rt != null
        ? Math.Max(1, least * 2 * half * pixelsPerUnit / (rt.Height * size)) : 1;

    /// <summary>Looks until all that the window shows is there, and for a few frames at least: the first one finds the camera where it was
    /// left.</summary>
    public IEnumerator TakePicture(RawImage image, Vector3 here)
    {
        var (last, isFirst) = (Pictured, !image.Node.Active);
        Pictured = here;
        SetRawImage(image);
        while (GameUIManager.Instance.uiCanvasGroup.Value <= 0)            // nobody sees the picture, so it isn't drawn
            yield return null;
        Camera.SetActiveEx(true);
        yield return null;
        image.SetActiveEx(true);
        yield return null;
        yield return Wait.EndOfFrame;
        Camera.SetActiveEx(Singleton<MainLogic>.Instance.isOpenMiniMap);
        if (!image.Alive() || !image.Node.ActiveInTree)                    // a talk or a battle has begun meanwhile
            Pictured = last;
        else if (isFirst || App.IsReading)                                 // not everything may have been drawn yet
            Pictured = new(0, 0, here.Z);
    }

    public void AddField()
    {
        if (Camera is { } camera)
            camera.Size = Math.Min(camera.Size + 1, Widest);
    }

    public void SubField()
    {
        if (Camera is { } camera)
            camera.Size = camera.Size - 1 is > 0 and var size ? size : 1;
    }

    public RenderTexture? CreateRenderTexture() => rtLev switch
    {
        ERTLevel.Hight => RenderTexture.Take(1024, 1024),
        ERTLevel.Mid => RenderTexture.Take(512, 512),
        ERTLevel.Low => RenderTexture.Take(128, 128),
        _ => null,
    };

    public override void UnInit()
    {
        if (Camera is { } camera && camera.Target == rt)
            camera.Target = null;
        rt?.Return();
        rt = null;
        Pictured = default;
    }
}
