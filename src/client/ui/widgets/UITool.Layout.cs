/*
 * Sizes images by their sprites, and places nodes and particles. SetImageSize chooses between the
 * given size, the sprite's own and one that keeps its proportions, and calls itself again when a
 * sprite still on its way has come. It and RectTransformPoint need a node with a Box.
 */
namespace Client;

public enum EImageSizeType { Custom, NativeSize, MatchWidth, MatchHeight, MatchWidthAdaptive, MatchHeightAdaptive }

public static partial class UITool
{
    public static void SetImageSize(Image image, EImageSizeType mode, Vector2 size)
    {
        if (image.Sprite is not { } sprite)
            return;
        if (sprite.IsComing)
        {
            sprite.WhenHere(() =>
            {
                // The image may have got another sprite while this one was loading, and must not
                // be sized by the old one.
                if (image.Sprite == sprite)
                    SetImageSize(image, mode, size);
            });
            return;
        }

        var (width, height) = (sprite.Bounds.Width, sprite.Bounds.Height);
        var pixels = GameUIManager.Instance.pixelsPerUnit;
        var box = image.Node.Box!;
        switch (mode)
        {
            case EImageSizeType.Custom:
                box.SizeDelta = size;
                break;
            case EImageSizeType.NativeSize:
            // Keeps a sprite from growing past its own size: for a width of 1 at 100 pixels per
            // unit, size.X 200 gives 2 and the native size, while 80 gives 0.8 and falls through
            // to MatchWidth.
            case EImageSizeType.MatchWidthAdaptive when size.X / width / pixels > 1:
            case EImageSizeType.MatchHeightAdaptive when size.Y / height / pixels > 1:
                image.NativeSize();
                break;
            case EImageSizeType.MatchWidth or EImageSizeType.MatchWidthAdaptive:
                // Only X of the given size counts: a sprite of 2 by 1 at X 100 gets Y 50.
                box.SizeDelta = size with { Y = height * size.X / width };
                break;
            case EImageSizeType.MatchHeight or EImageSizeType.MatchHeightAdaptive:
                box.SizeDelta = size with { X = width * size.Y / height };
                break;
        }
    }

    public static Vector3 RectTransformPoint(Node node, Vector2 normalised)
    {
        // (0, 0) gives the lower corner, (1, 1) the upper one and (0.5, 0.5) the middle.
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
}
