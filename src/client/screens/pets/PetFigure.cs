namespace Client;

/// <summary>A pet that stands in a raw image. A click on the button upon it turns the pet.</summary>
public sealed class PetFigure
{
    private readonly string _key;
    private readonly RawImage _raw;
    private readonly float _scale;
    private (long Image, long Aura, long Light) _looks;
    private UIRoleResult? _shown;

    /// <summary>It goes with the scope. Each place has a key of its own; the scale is half the height that is seen.</summary>
    public PetFigure(Scope scope, string key, RawImage raw, float scale)
    {
        _key = key;
        _raw = raw;
        _scale = scale;
        scope.On(raw.Node.Children.FirstOrDefault()?.Get<ButtonBase>()?.Clicked, () => _shown?.m_UIRole?.ClickRole(false));
        scope.Own(Hide);
    }

    public void Show(PetInfo pet) => Show(pet.ShownImage, pet.petUseAruaId, pet.lightEffectId);

    /// <summary>One that looks the same stays as it stands, also where its aura changes.</summary>
    public void Show(long image, long aura = 0, long light = 0)
    {
        _raw.SetActiveEx(true);
        if (_shown != null && _looks == (image, aura, light))
            return;
        var isSamePet = (_looks.Image, _looks.Light) == (image, light);
        _looks = (image, aura, light);
        if (isSamePet && _shown is { m_Role.roleAttr: { } worn, m_UIRole: { } figure })
        {
            worn.useAruaId = aura;
            figure.ChangeArua("UIRole", false, ERenderLayer.NewUiRole);
            return;
        }

        _shown = CloseUp.Of(UIRoleAgenter.Instance.ShowUIRoleToRawImage(_key, _raw, image, 0, 1, (int)ActionEnum.STAND, aura, 0, light,
            true, _scale, ERenderLayer.NewUiRole));
    }

    public void Hide()
    {
        UIRoleAgenter.Instance.HideUIRole(_key);
        _raw.SetActiveEx(false);
        _shown = null;
    }
}
