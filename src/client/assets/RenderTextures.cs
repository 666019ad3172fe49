/*
 * Keeps materials by shader name and lends render textures to cameras whose picture a raw image
 * shows. RegisterRT takes a texture, points camera and image at it and asks MaterialManager for
 * the material; UnRegisterRT gives the texture back. Fit does both in turn when the wanted size
 * has changed.
 */
namespace Client;

/// <summary>One material for each shader.</summary>
public partial class MaterialManager : SingletonTemplate<MaterialManager>
{
    private readonly Dictionary<string, Material> matDic = [];

    public Material GetMaterial(string shader)
    {
        if (!matDic.TryGetValue(shader, out var material))
            AddMaterial(shader, material = new(shader));
        return material;
    }

    /// <summary>
    /// The first material under a name stays, and a second one only causes a warning.
    /// </summary>
    public void AddMaterial(string name, Material material)
    {
        if (!matDic.TryAdd(name, material))
            Log.Warning($"材质{name}已经包含了！");
    }

    public override void UnInit() => matDic.Clear();
}

/// <summary>Textures that a camera draws for a raw image, by name.</summary>
public class RTManager : SingletonTemplate<RTManager>
{
    private readonly Dictionary<string, (RenderTexture Texture, RawImage Image)> rtDic = [];

    public RenderTexture RegisterRT(string name, Camera camera, RawImage image, (int Width, int Height) size)
    {
        // A known name gives back its texture and leaves the new camera, image and size unused,
        // which is why Fit unregisters first.
        if (rtDic.TryGetValue(name, out var known))
            return known.Texture;

        var texture = RenderTexture.Take(size.Width, size.Height);
        rtDic[name] = (texture, image);
        camera.Clear = new Color(0, 0, 0, 0);
        camera.Target = texture;
        image.Texture = texture;
        image.Material = MaterialManager.Instance.GetMaterial("Custom/RenderTexture");
        return texture;
    }

    public void UnRegisterRT(string name, Camera? camera)
    {
        // The entry goes first, so a second call finds nothing and can't return the texture twice.
        if (!rtDic.Remove(name, out var known))
            return;
        if (camera != null)
            camera.Target = null;
        known.Texture.Return();
    }

    /// <summary>Draws anew what has another size on the screen by now.</summary>
    public void Fit(string name, Camera camera, Func<RawImage, (int Width, int Height)> sizeOf)
    {
        // The size is asked for only once the name is known and the image alive; past this check
        // it differs from the texture's.
        if (!rtDic.TryGetValue(name, out var known) || !known.Image.Alive() || sizeOf(known.Image) is var size
            && size == (known.Texture.Width, known.Texture.Height))
            return;
        UnRegisterRT(name, camera);
        RegisterRT(name, camera, known.Image, size);
    }

    public override void UnInit()
    {
        foreach (var (texture, _) in rtDic.Values)
            texture.Return();
        rtDic.Clear();
    }
}
