namespace Client;

/// <summary>The living figure that a raw image shows. One that is asked for again goes on moving.</summary>
public sealed class FigurePicture
{
    private const float RiderScale = 0.85f;

    private readonly string _key = $"picture {Guid.NewGuid()}";
    private (RawImage? Into, long Image, long Mount, long Aura, long Tile, long Light) _look;
    private UIRoleResult? _shown;

    /// <summary>
    /// The scale is half of the height that the picture shows: a larger one makes a smaller figure. Whoever rides is taller than others.
    /// </summary>
    public void Show(RawImage into, RoleAttr role, float scale)
    {
        into.SetActiveEx(true);
        var look = (into, role.imageId, role.ridePetImage, role.useAruaId, role.useTileId, role.lightEffectId);
        if (look == _look)
            return;
        Clear();
        _look = look;
        // A manor that nobody holds has nobody to show.
        if (role.imageId > 0)
            _shown = UIRoleAgenter.Instance.ShowUIRoleToRawImage(_key, into, role,
                role.ridePetImage > 0 ? Math.Max(scale, RiderScale) : scale, ERenderLayer.NewUiRole);
    }

    /// <summary>The figure looks the next way.</summary>
    public void Turn() => _shown?.m_UIRole?.ClickRole(false);

    public void Clear()
    {
        if (_shown != null)
            UIRoleAgenter.Instance.HideUIRole(_key);
        if (_look.Into is { } raw)
            raw.Texture = null;
        (_shown, _look) = (null, default);
    }
}
