/*
 * Keeps one camera module for each key and takes it down when the key is hidden or shown anew.
 * ToRawImage and OverScreen both hide the old module, make a new one at a free place, make a
 * figure with a record of its own, hang it under the module's camera and enter the module in
 * moduleList. The first then registers a render texture for the image, while the second takes over
 * the depth of the window's camera. Init ties the pictures to the size of the canvas and UnInit
 * unties them.
 */
namespace Client;

/// <summary>
/// Shows living figures in windows, each under a key of the window: in a raw image, over the screen at a point, or as a still picture.
/// </summary>
public partial class UIRoleAgenter : SingletonTemplate<UIRoleAgenter>
{
    /// <summary>Half of the height of a picture that also has room for the title over somebody who rides.</summary>
    public const float RiderWithTitle = 1.41f;

    /// <summary>Feet and head are equally far from the middle of a picture.</summary>
    private static readonly Vector3 _middle = new(0, -0.65f, 0), _anywhere = Vector3.One;

    /// <summary>
    /// Holds what is shown now. A module comes in once its figure is placed, and goes out before
    /// its camera is destroyed.
    /// </summary>
    public Dictionary<string, UIRoleCameraModule> moduleList { get; } = [];

    public UIRoleResult ShowUIRoleToRawImage(
        string key, RawImage image, long imageId, long ridePetImage, int dir, int action, long arua, long tile, long light,
        bool isEnableClick, float scale,
        ERenderLayer layer, long itemArua = 0, long wing = 0, RoleAttr? role = null, long itemAruaA = 0) =>
        ToRawImage(key, image, Looks(imageId, ridePetImage, dir, action, arua, tile, light, itemArua, wing, itemAruaA),
            isEnableClick, scale, layer);

    /// <summary>
    /// Direction and action of the record are passed over: the figure stands and looks left and
    /// down, whatever its owner is doing. Clicks are on.
    /// </summary>
    public UIRoleResult ShowUIRoleToRawImage(string key, RawImage image, RoleAttr role, float scale, ERenderLayer layer) => ToRawImage(
        key, image,
        Looks(role.imageId, role.ridePetImage, (int)DirEnum.LEFT_DOWN, (int)ActionEnum.STAND, role.useAruaId, role.useTileId,
            role.lightEffectId, role.itemAruaUseId, role.useWingId, role.itemAruaUseIdA), true, scale, layer);

    public UIRoleResult ShowUIRole(
        string key, Vector3 position, Camera camera, long imageId, long ridePetImage, int dir, int action, long arua, long tile,
        long light, bool isEnableClick) =>
        OverScreen(key, position, camera, Looks(imageId, ridePetImage, dir, action, arua, tile, light), isEnableClick);

    public void HideUIRole(string key)
    {
        // Taking the entry out and fetching it is one step, so an unknown or already hidden key
        // does nothing and a module is not removed twice.
        if (moduleList.Remove(key, out var module))
            Remove(key, module);
    }

    public void HideUIRole(UIRoleCameraModule module)
    {
        // When no entry matches, FirstOrDefault gives an empty pair whose key is null, and nothing
        // is hidden.
        if (moduleList.FirstOrDefault(shown => shown.Value == module).Key is { } key)
            HideUIRole(key);
    }

    public void HideAllUIRole()
    {
        // The loop runs over a copy of the keys, because HideUIRole takes entries out of the
        // dictionary meanwhile.
        foreach (var key in moduleList.Keys.ToList())
            HideUIRole(key);
    }

    public override void Init() => GameUIManager.Instance.uiCanvas.Resized.Add(FitPictures);

    public override void UnInit()
    {
        // Only the entries go here. The cameras are destroyed by UIRoleCameraMgr.UnInit, which has
        // a list of its own.
        moduleList.Clear();
        GameUIManager.Instance.uiCanvas.Resized.Remove(FitPictures);
    }

    private void FitPictures()
    {
        // SizeOf is handed over as a function, so that a picture can be measured anew after the
        // canvas has changed.
        foreach (var (key, module) in moduleList)
            if (module.camera.Alive())
                RTManager.Instance.Fit(key, module.camera, SizeOf);
    }

    /// <summary>
    /// Makes a new record for each figure, so that the caller's own is neither shared nor changed.
    /// The type UIRole is what lets RoleUICheck move the figure after a place in a window.
    /// </summary>
    private static RoleAttr Looks(
        long imageId, long ridePetImage, int dir, int action, long arua, long tile, long light, long itemArua = 0, long wing = 0,
        long itemAruaA = 0) => new()
        {
            imageId = imageId,
            ridePetImage = ridePetImage,
            roleType = (long)RoleType.UIRole,
            dir = dir,
            action = action,
            useAruaId = arua,
            useTileId = tile,
            lightEffectId = light,
            itemAruaUseId = itemArua,
            itemAruaUseIdA = itemAruaA,
            useWingId = wing,
        };

    private UIRoleResult ToRawImage(string key, RawImage image, RoleAttr looks, bool isEnableClick, float scale, ERenderLayer layer)
    {
        // The earlier figure must go before the new one comes, since the module and the render
        // texture are both kept under the same key.
        HideUIRole(key);
        var module = NewModule(key, isEnableClick, layer);
        // This replaces the size that the module's Init has set. It is half of the visible height,
        // so 1.41 shows 2.82 units.
        module.camera.Size = scale;
        var role = new Role { roleAttr = looks };
        var figure = NewFigure(role, _anywhere);
        Place(figure, module);
        moduleList[key] = module;
        RTManager.Instance.RegisterRT(key, module.camera, image, SizeOf(image));
        figure.m_BoxCollider2D.Enabled = false;
        return new() { m_Module = module, m_UIRole = figure, m_Role = role };
    }

    private UIRoleResult OverScreen(string key, Vector3 position, Camera camera, RoleAttr looks, bool isEnableClick)
    {
        HideUIRole(key);
        var module = NewModule(key, isEnableClick, ERenderLayer.NewUiRole);
        module.SetDepth(camera);
        var role = new Role { roleAttr = looks };
        // The position goes through the viewport of both cameras. Place is not used afterwards, as
        // it would overwrite the result with _middle.
        var figure = NewFigure(role, module.GetMappingPosition(camera, position));
        module.AddGameObjectMembers(figure.Node);
        moduleList[key] = module;
        return new() { m_Module = module, m_UIRole = figure, m_Role = role };
    }

    private static UIRoleCameraModule NewModule(string key, bool isEnableClick, ERenderLayer layer)
    {
        var cameras = UIRoleCameraMgr.Instance;
        // FreePlace keeps clear of the modules in the manager's list, and CreateModule enters the
        // new one there, so the next place keeps clear of this one too.
        var module = cameras.CreateModule(cameras.FreePlace(), isEnableClick, layer);
        module.SetName(key);
        return module;
    }

    private static UIRoleNormalEvent NewFigure(Role role, Vector3 position)
    {
        // The node has to carry a UIRoleNormalEvent, for Init is called on it without a check.
        var go = Common.m_GoManager.getUiRoleNomalGo()!;
        go.Active = true;
        var figure = go.Get<UIRoleNormalEvent>()!;
        figure.Init(role, position);
        return figure;
    }

    private static void Place(UIRoleNormalEvent figure, UIRoleCameraModule module)
    {
        module.AddGameObjectMembers(figure.Node);
        // Set after the node has its new parent, because a local position counts from there: the
        // node ends up 0.65 below the middle of the camera.
        figure.Node.LocalPosition = _middle;
    }

    /// <summary>The picture has as many pixels as it takes on the screen.</summary>
    private static (int Width, int Height) SizeOf(RawImage image)
    {
        // The box is in units of the canvas, and its factor turns them into pixels: 200 by 300.4
        // at a factor of 1.5 gives 300 by 451. Without a canvas above the image, a unit counts as
        // a pixel.
        var box = image.Node.Box!.Rect;
        var factor = image.Node.Up<Canvas>()?.Factor ?? 1;
        return ((int)MathF.Round(box.Width * factor), (int)MathF.Round(box.Height * factor));
    }

    private static void Remove(string key, UIRoleCameraModule module)
    {
        if (module.camera.Alive())
            UIRoleCameraMgr.Instance.RemoveModule(module);
        // This is reached for figures over the screen as well, for which OverScreen registered no
        // texture, so UnRegisterRT has to put up with a key it does not know.
        RTManager.Instance.UnRegisterRT(key, module.camera);
    }
}
