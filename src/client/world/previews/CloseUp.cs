namespace Client;

/// <summary>Brings a figure so near that it fills its picture, however small it is, and sets it on the ground of the stage.</summary>
public sealed class CloseUp : Component
{
    /// <summary>Parts of the picture: where the ground lies, and how much of it a figure takes at most.</summary>
    private const float Ground = 0.14f, Height = 0.76f, Width = 0.9f;

    /// <summary>How far the rings of an aura go to each side, and in front of the feet.</summary>
    private const float AuraReach = 0.62f, AuraDepth = 0.32f;

    /// <summary>Figures stand so far above their nodes, and their titles reach so far above their heads.</summary>
    private const float Feet = 0.23f, Title = 0.5f;

    private UIRoleNormalEvent _figure = null!;
    private bool _leaps, _hasAura;
    private float _half;

    /// <param name="shown">Who stands in a raw image.</param>
    /// <param name="leaps">Comes in with a leap instead of being there.</param>
    /// <param name="hasAura">Leaves room for an aura in any case, beside a picture of the same figure with one.</param>
    public static UIRoleResult Of(UIRoleResult shown, bool leaps = false, bool hasAura = false)
    {
        var near = shown.m_Module!.camera.Node.Add<CloseUp>();
        near._figure = shown.m_UIRole!;
        (near._leaps, near._hasAura) = (leaps, hasAura);
        return shown;
    }

    protected override void OnAfterFrame()
    {
        if (!_figure.Alive() || Node.Get<Camera>() is not { Target: { } picture } camera
            || _figure.GetRoleShowImageByType(RoleImageType.ROLE) is not { m_loadingOk: true } body
            || body.m_SpriteRenderer is not { Sprite: { } sprite } view)
            return;
        var aspect = picture.Width / (float)picture.Height;
        var corner = view.Node.Position - _figure.Node.Position - new Vector3(0, Feet, 0);
        var (aura, depth) = _hasAura || _figure.m_Role.roleAttr.useAruaId > 0 ? (AuraReach, AuraDepth) : (0, 0);
        var side = MathF.Max(MathF.Max(-corner.X, corner.X + sprite.Bounds.Width), aura);
        var rider = body.m_RideRoleShow?.m_SpriteRenderer;
        var top = rider?.Sprite == null ? corner.Y : MathF.Max(corner.Y, rider.Node.Position.Y - _figure.Node.Position.Y - Feet);
        if (_figure.m_Role.roleAttr.useTileId > 0)
            top += Title;
        var half = MathF.Max(top / Height / 2, side / Width / aspect);
        if (half <= _half)                                                 // who turns may be broader, and stays as small then
            return;
        _half = camera.Size = half;
        var place = new Vector3(0, MathF.Max(half * 2 * Ground, depth) - half - Feet, 0);
        _figure.Node.LocalPosition = place;
        if (_leaps)
            Leap(_figure.Node.Position, half);
        _leaps = false;
    }

    /// <summary>Up into the middle of the picture, and on with a small hop.</summary>
    private void Leap(Vector3 place, float half)
    {
        var figure = _figure.Node;
        figure.Position = place - new Vector3(0, 2 * half, 0);
        Tween.Jump(figure, place, half * 0.9f, 1, 0.5f).OnDone(() => Tween.Jump(figure, place, half * 0.22f, 1, 0.28f));
    }
}
