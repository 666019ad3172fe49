namespace Client;

/// <summary>The living figure that a raw image shows. One that is asked for again goes on moving.</summary>
public sealed class FigurePicture
{
    private const float RiderScale = 0.85f, TitleHeight = 0.2f;

    private readonly string _key = $"picture {Guid.NewGuid()}";
    private (RawImage? Into, long Image, long Mount, long Wing, long Aura, long ItemAura, long ItemAuraA, long Tile, long Light) _look;
    private UIRoleResult? _shown;

    /// <summary>
    /// The scale is half of the height that the picture shows: a larger one makes a smaller figure. Whoever rides is taller than others,
    /// and a title stands over the head.
    /// </summary>
    public void Show(RawImage into, RoleAttr role, float scale)
    {
        into.SetActiveEx(true);
        var look = (into, role.imageId, role.ridePetImage, role.useWingId, role.useAruaId, role.itemAruaUseId, role.itemAruaUseIdA,
            role.useTileId, role.lightEffectId);
        if (look == _look)
            return;
        Clear();
        _look = look;
        // A manor that nobody holds has nobody to show.
        if (role.imageId <= 0)
            return;
        var whole = (role.ridePetImage > 0 ? Math.Max(scale, RiderScale) : scale) + (role.useTileId > 0 ? TitleHeight : 0);
        _shown = UIRoleAgenter.Instance.ShowUIRoleToRawImage(_key, into, role, whole, ERenderLayer.NewUiRole);
        // All stand on the same ground.
        _shown.m_UIRole!.Node.LocalPosition -= new Vector3(0, whole - scale, 0);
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
