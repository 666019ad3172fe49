/*
 * Offers further ways to show a figure: over the screen, as a still picture, or bare for a window
 * that places it itself. The overloads over the screen choose a camera, unpack the record and end
 * in OverScreen, which replaces what the key showed before. The still picture puts its module into
 * moduleList, gives the camera time to draw, and then DataTime copies the pixels and hides the
 * module again.
 */
namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class UIRoleAgenter
{
    /// <summary>
    /// Only the looks named here are taken over, into a new record: wing and item auras stay 0, and
    /// later changes to the caller's record do not reach the figure.
    /// </summary>
    public UIRoleResult ShowUIRole(string key, Vector3 position, Camera camera, RoleAttr role, bool isEnableClick) =>
        OverScreen(key, position, camera,
            Looks(role.imageId, role.ridePetImage, (int)role.dir, (int)role.action, role.useAruaId, role.useTileId, role.lightEffectId),
            isEnableClick);

    public UIRoleResult ShowUIRole(string key, Vector3 position, RoleAttr role, bool isEnableClick) =>
        ShowUIRole(key, position, CameraMgr.Instance.MainCamera!, role, isEnableClick);

    public UIRoleResult ShowUIRole(string key, Vector3 position, long imageId, long ridePetImage, int dir, int action, long arua,
        long tile, bool isEnableClick) =>
        ShowUIRole(key, position, CameraMgr.Instance.MainCamera!, imageId, ridePetImage, dir, action, arua, tile, 0, isEnableClick);

    public UIRoleResult ShowUIRoleTopCamera(string key, Vector3 position, long imageId, long ridePetImage, int dir, int action, long arua,
        long tile, bool isEnableClick) =>
        ShowUIRole(key, position, CameraMgr.Instance.TopUICamera!, imageId, ridePetImage, dir, action, arua, tile, 0, isEnableClick);

    public UIRoleResult ShowUIRoleTopCamera(string key, Vector3 position, RoleAttr role, bool isEnableClick) =>
        ShowUIRoleTopCamera(key, position, role.imageId, role.ridePetImage, (int)role.dir, (int)role.action, role.useAruaId,
            role.useTileId, isEnableClick);

    /// <summary>Leaves a still picture in the raw image; the camera and the figure go.</summary>
    public IEnumerator ShowUIRoleScreenshots(
        string key, RawImage image, long imageId, long ridePetImage, UIRoleCameraModule module, int dir, int action, long arua,
        long tile, long light, float scale,
        long itemArua = 0, long wing = 0, long itemAruaA = 0)
    {
        // A key that is already shown is left as it is, whereas ToRawImage and OverScreen replace
        // it.
        if (moduleList.ContainsKey(key))
            yield break;
        module.camera.Size = scale;
        var figure = NewFigure(new Role
        {
            roleAttr = Looks(imageId, ridePetImage, dir, action, arua, tile, light, itemArua, wing, itemAruaA),
        }, _anywhere);
        Place(figure, module);
        moduleList[key] = module;
        var texture = RTManager.Instance.RegisterRT(key, module.camera, image, SizeOf(image));
        // One step more is given to images that still load, and a second in any case, so that the
        // camera has drawn the figure before its pixels are read.
        if (!figure.imageIsLoadOk())
            yield return null;
        yield return Wait.Seconds(1);
        DataTime(texture, image, module);
    }

    public void ShowUIRoleScreenshots(string key, RawImage image, RoleAttr role, float scale) { }

    public void DataTime(RenderTexture? texture, RawImage? image, UIRoleCameraModule? module)
    {
        if (texture != null && image.Alive())
        {
            // The image needs a texture of its own, because hiding the module below unregisters
            // the render texture that was read here.
            var still = new Texture(texture.Width, texture.Height);
            still.Put(texture.Read());
            image.Texture = still;
        }

        // This also runs when the image is gone and nothing was copied, so that the camera does
        // not outlive the window. The module is looked up in moduleList, and one that is not there
        // is left alone.
        if (module != null)
            HideUIRole(module);
    }

    /// <summary>A figure without a camera, for windows that place it themselves.</summary>
    public UIRoleNormalEvent GetUIRoleGo(long imageId, long ridePetImage, int dir, int action, long arua, long tile, long light)
    {
        var figure = NewFigure(new Role { roleAttr = Looks(imageId, ridePetImage, dir, action, arua, tile, light) }, _anywhere);
        // NewFigure needs some position for Init, and this then puts the figure at the origin of
        // its parent, from where the window moves it.
        figure.Node.LocalPosition = default;
        figure.m_BoxCollider2D.Enabled = false;
        return figure;
    }

    public UIRoleCameraModule? FindModule(string key) => moduleList.GetValueOrDefault(key);
}
