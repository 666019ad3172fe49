namespace Client;

/// <summary>How large the pictures of a fighter are, and how they give way and flash when it is struck. Its place stays.</summary>
public class FighterBody(RoleBattleEvent figure) : FighterPart(figure)
{
    private const float Least = 1.1f, Usual = 1.4f, Tall = 1.05f, Roomy = 1.1f, Boss = 2.1f, TallestBoss = 2;
    private const float Seconds = 0.32f, Way = 0.16f, Flash = 0.75f, CriticalWay = 0.3f;
    private static readonly Color _stone = new(0.6f, 0.58f, 0.55f, 0.72f);

    private double _struckAt = double.MinValue;
    private bool _isCritical;
    private long _measured;

    /// <summary>Has been turned into stone, and looks like it.</summary>
    public bool IsStone;

    /// <summary>How much larger than on the map.</summary>
    public float Size { get; private set; } = Usual;

    /// <summary>How tall it is here, as far as that shows.</summary>
    public float Height { get; private set; } = Tall;

    /// <summary>Whoever leads monsters and can't be caught. The helpers he calls stand before him.</summary>
    private bool IsBoss => Role is { noCapture: true } && Record.roleType == (long)RoleType.MONSTER
        && Spot is >= BattleNum.SIDE_MAX and < BattleNum.SIDE_MAX + RoleBattleEvent.PetPlaces;

    /// <summary>In the front rows fighters stand further apart.</summary>
    private bool IsInFront => Spot / RoleBattleEvent.PetPlaces % 2 == 1;

    /// <summary>Effects on large ones are hardly larger than on others.</summary>
    public float EffectSize => MathF.Sqrt(Usual / Size);

    public void Strike(bool isCritical = false)
    {
        // The number of a blow tells of it once more.
        _isCritical = isCritical || _isCritical && Clock.Time < _struckAt + Seconds;
        _struckAt = Clock.Time;
    }

    public void Clear()
    {
        IsStone = false;
        (_struckAt, _isCritical) = (double.MinValue, false);
        (_measured, Size) = (0, Usual);
    }

    /// <summary>Pictures are put together in the size that they have on the map.</summary>
    public void Undress() => (Figure.m_AllSpriteList.LocalScale, Figure.m_AllSpriteList.LocalPosition) = (Vector3.One, default);

    public void Dress()
    {
        var since = (float)(Clock.Time - _struckAt) / Seconds;
        var shock = since is >= 0 and < 1 ? (1 - since) * (1 - since) : 0;
        var back = (_isCritical ? CriticalWay : Way) * MathF.Sin(MathF.PI * MathF.Sqrt(Math.Clamp(since, 0, 1)));
        var away = Side == BattleSide.SIDE_UP ? -1 : 1;
        Measure();
        Figure.m_AllSpriteList.LocalScale = new(Size, Size, 1);
        Figure.m_AllSpriteList.LocalPosition = RoleShowImageInfo.Feet * (1 - Size) + new Vector3(away * back, -0.7f * away * back, 0);
        Figure.m_RideRoleSpriteRender.Flash = Figure.m_RideBackSpriteRender.Flash = Figure.m_RideFrontSpriteRender.Flash =
            IsStone ? _stone : new(1, 1, 1, Flash * shock);
    }

    /// <summary>Small ones grow more, so that nobody covers his neighbours. Measured once for each look, for it bends.</summary>
    private void Measure()
    {
        var image = Figure.GetRoleShowImageByType(RoleImageType.ROLE)?.m_ImageId ?? 0;
        if (_measured == image || Figure.m_RideRoleSpriteRender.Sprite is not { } sprite)
            return;
        _measured = image;
        Size = IsBoss ? Math.Clamp(TallestBoss / sprite.Bounds.Height, Usual, Boss)
            : Math.Clamp(Tall / sprite.Bounds.Height, Least, Usual) * (IsInFront ? Roomy : 1);
        Height = Math.Clamp(sprite.Bounds.Height * Size, 0.8f, 1.6f);
    }
}
