namespace Client;

public enum EImageSizeType { Custom, NativeSize, MatchWidth, MatchHeight, MatchWidthAdaptive, MatchHeightAdaptive }

public static partial class UITool
{
    public static void SetImageSize(Image image, EImageSizeType mode, Vector2 size)
    {
        if (image.Sprite is not { } sprite)
            return;
        var (width, height) = (sprite.Bounds.Width, sprite.Bounds.Height);
        var pixels = GameUIManager.Instance.pixelsPerUnit;
        var box = image.Node.Box!;
        switch (mode)
        {
            case EImageSizeType.Custom:
                box.SizeDelta = size;
                break;
            case EImageSizeType.NativeSize:
            case EImageSizeType.MatchWidthAdaptive when size.X / width / pixels > 1:
            case EImageSizeType.MatchHeightAdaptive when size.Y / height / pixels > 1:
                image.NativeSize();
                break;
            case EImageSizeType.MatchWidth or EImageSizeType.MatchWidthAdaptive:
                box.SizeDelta = size with { Y = height * size.X / width };
                break;
            case EImageSizeType.MatchHeight or EImageSizeType.MatchHeightAdaptive:
                box.SizeDelta = size with { X = width * size.Y / height };
                break;
        }
    }

    /// <summary>Where a pop-up of a size in window pixels fits beside a point.</summary>
    public static Vector3 GetNewVector(Rect place)
    {
        var canvas = GameUIManager.Instance.uiCanvas.Node.Box!.Rect;
        var factor = GameUIManager.Instance.uiCanvas.Factor;
        var (screenWidth, screenHeight) = (canvas.Width * factor, canvas.Height * factor);
        if (place.Width > screenWidth || place.Height > screenHeight)
            return new(place.X, place.Y, 0);

        var camera = GameUIManager.Instance.uiCamera;
        var at = camera.ToScreen(new(place.X, place.Y, 0));
        var x = Math.Clamp(Towards(at.X, place.Width, screenWidth), 0, screenWidth - place.Width);
        var y = Towards(at.Y, place.Height, screenHeight);
        var over = y + place.Height + 20 - screenHeight;
        return camera.ToWorld(new(x, Math.Max(y, 0) - (over > 0 ? over + 30 : 0)), 10);

        static float Towards(float at, float size, float screen)
        {
            var near = at - size * 0.5f;
            return near >= (int)screen / 2 ? near - size * 0.5f : near + size * 0.5f;
        }
    }

    public static Vector3 RectTransformPoint(Node node, Vector2 normalised)
    {
        var (lower, upper) = node.Box!.Corners;
        return new(lower + (upper - lower) * normalised, 0);
    }

    public static void SetParent(Node node, Node parent, bool resetPosition)
    {
        node.SetParent(parent);
        node.LocalScale = Vector3.One;
        if (resetPosition)
            node.LocalPosition = Vector3.Zero;
    }

    public static void SetParticleOrder(Node node, int order, string sortLayer)
    {
        foreach (var particles in node.AllDown<Particles>())
            (particles.SortOrder, particles.SortLayer) = (order, sortLayer);
    }

    public static bool IsPointerOverUIObject(Vector2 screen) => Pointer.Hits(screen).Count > 0;
    public static bool IsPointerOverUIObject(Canvas canvas, Vector2 screen) => Pointer.Hits(screen, canvas).Count > 0;
}
