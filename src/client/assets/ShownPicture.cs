namespace Client;

/// <summary>Gives the picture, particles or image of its node a sprite from the
/// bundle of effects. A picture is centred on its parent.</summary>
public class ShownPicture : Component
{
    private const string Effects = "uispr_effects";

    public string sprite = "", simplified = "";

    protected override void OnCreated()
    {
        var picture = UIAtlasManager.Instance.LoadUISpriteFromAbAssetBundle(UIAtlasManager.GetABName(Effects),
            simplified.Length > 0 && !LanguageUtil.IsTraditional ? simplified : sprite);
        if (Node.Get<Particles>() is { } particles)
            particles.Sprite = picture;
        if (Node.Get<Image>() is { } image)
            image.Sprite = picture;
        if (Node.Get<SpriteView>() is not { } view)
            return;
        view.Sprite = picture;
        if (picture != null)
            Node.LocalPosition = new(-picture.Bounds.Width / 2, picture.Bounds.Height / 2, 0);
    }
}
