namespace Client;

/// <summary>Puts shader effects on the parts of figures and takes them off again.</summary>
public partial class SpriteFxHelper : SingletonTemplate<SpriteFxHelper>
{
    /// <summary>Which effect of the engine each type is. Of several on one part the first in this order counts.</summary>
    public static readonly Dictionary<SpriteFXType, string> FxDic =
        Enum.GetValues<SpriteFXType>().Where(type => type != SpriteFXType.None).ToDictionary(type => type, type => type.ToString());

    public static SpriteFXType FindSpriteFxType(SpriteView part) => FxDic.Keys.FirstOrDefault(type => Find(part, type) != null);

    public static SpriteEffect? Find(SpriteView part, SpriteFXType type) =>
        part.Node.AllDown<SpriteEffect>().Find(effect => effect.Node == part.Node && effect.Kind == FxDic.GetValueOrDefault(type));

    /// <summary>The parts of a figure by their numbers in files, from 1 on.</summary>
    public static SpriteView? PartOf(RoleFigure role, int index) => index switch
    {
        1 => role.m_RideRoleSpriteRender,
        2 => role.m_RideBackSpriteRender,
        3 => role.m_RideFrontSpriteRender,
        _ => null,
    };

    private static IEnumerable<SpriteView> PartsOf(RoleFigure role) => [PartOf(role, 1)!, PartOf(role, 2)!, PartOf(role, 3)!];

    public void AddSpriteFx(SpriteView part, SpriteFXType type)
    {
        if (FxDic.TryGetValue(type, out var kind) && Find(part, type) == null)
            part.Node.Add<SpriteEffect>().Kind = kind;
    }

    public void AddSpriteFx(SpriteView part, SpriteFXType type, UnitFxInfo unit)
    {
        AddSpriteFx(part, type);
        if (Find(part, type) is { } effect)
            SpriteFxRegister.SetFieldValues(type, effect, unit.param);
    }

    /// <summary>In a battle what lies before the rider stays as it is.</summary>
    public void AddSpriteFx(RoleFigure role, SpriteFXType type)
    {
        foreach (var part in PartsOf(role).Take(role is RoleBattleEvent ? 2 : 3))
            AddSpriteFx(part, type);
    }

    /// <summary>Gives a figure what the game's files hold for it; false if that is nothing.</summary>
    public bool AddSpriteFx(RoleFigure? role, int fxId)
    {
        if (!role.Alive() || AssetsBundleManager.Instance.LoadCharFx(fxId) is not { } file)
            return false;
        var looks = role.m_Role.roleAttr;
        if (SpriteFxJsonInfo.Read(file.Text).FindElement(looks.ridePetImage != 0 ? looks.ridePetImage : looks.imageId) is not { } entry)
            return false;
        entry.unitList.ForEach(unit => LoadSpriteFx(role, unit));
        return true;
    }

    public void LoadSpriteFx(RoleFigure role, UnitFxInfo unit)
    {
        if (PartOf(role, unit.index) is not { } part)
            return;
        DelAnySpriteFx(part);
        AddSpriteFx(part, (SpriteFXType)unit.fxType, unit);
    }

    public void DelSpriteFx(SpriteView part, SpriteFXType type) => Find(part, type)?.Destroy(now: true);

    public void DelAnySpriteFx(SpriteView part)
    {
        foreach (var type in FxDic.Keys)
            DelSpriteFx(part, type);
    }

    public void DelAnySpriteFx(RoleFigure role)
    {
        foreach (var part in PartsOf(role))
            DelAnySpriteFx(part);
    }
}
