/*
 * Holds the choices for a new role and counts what is left of two separate budgets, one for
 * elements and one for base attributes. The Of methods give direct access to the field behind an
 * enum value, and the free amounts are computed from the fields at each reading.
 */
namespace Client;

public enum EAttrProgressType { Earth, Wind, Water, Fire }
public enum EBaseAttrType { Vitality, Strength, Stamina, Speed }

/// <summary>The role that is being created.</summary>
public class RoleEditData
{
    public const int MaxColorValue = 4, MaxBaseAttr = 100, MaxCanEleValue = 100, MaxCanBaseValue = 20;
    public const float MaxEleAttr = 100.0f;
    public const int ElementStep = 10;

    public int color, imageId, headId, earth, fire, wind, water, vitality, strength, stamina, speed;
    public string name = "";

    /// <summary>
    /// Turns negative when more than the budget is given out, as nothing here limits the fields.
    /// </summary>
    public int FreeElements => MaxCanEleValue - earth - water - fire - wind;
    public int FreePoints => MaxCanBaseValue - vitality - strength - stamina - speed;

    /// <summary>
    /// Returns a reference, so callers can assign to or add to the field itself.
    /// </summary>
    public ref int Of(EAttrProgressType element)
    {
        switch (element)
        {
            case EAttrProgressType.Earth: return ref earth;
            case EAttrProgressType.Wind: return ref wind;
            case EAttrProgressType.Water: return ref water;
            default: return ref fire;
        }
    }

    public ref int Of(EBaseAttrType attribute)
    {
        switch (attribute)
        {
            case EBaseAttrType.Vitality: return ref vitality;
            case EBaseAttrType.Strength: return ref strength;
            case EBaseAttrType.Stamina: return ref stamina;
            default: return ref speed;
        }
    }

    /// <summary>What a beginner does well with.</summary>
    public void Suggest()
    {
        // Both budgets are spent exactly: 70 + 30 is 100, and 5 + 10 + 5 is 20.
        earth = 70;
        water = 30;
        fire = 0;
        wind = 0;
        vitality = 5;
        strength = 10;
        stamina = 0;
        speed = 5;
    }
}
