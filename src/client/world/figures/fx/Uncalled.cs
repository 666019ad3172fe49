namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class SpriteFxHelper
{
    /// <summary>The types of an entry without their values.</summary>
    public void AddSpriteFx(RoleNormalEvent role, UnitRoleFxInfo entry)
    {
        foreach (var unit in entry.unitList)
        {
            if (PartOf(role, unit.index) is { } part)
                AddSpriteFx(part, (SpriteFXType)unit.fxType);
        }
    }

    public void DelSpriteFx(RoleFigure role, SpriteFXType type)
    {
        foreach (var part in PartsOf(role))
            DelSpriteFx(part, type);
    }
}

public partial class SpriteFxJsonInfo
{
    public bool IsContains(long rid) => FindElement(rid) != null;
}
