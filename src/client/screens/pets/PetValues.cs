namespace Client;

/// <summary>What the windows about a pet show of its four values: what it was born
/// with, what it has now and why, and what it will reach.</summary>
public sealed class PetValues(PetInfo pet)
{
    private static readonly string[] _inks = ["#ff0000", "#00D2FF", "#fcff01", "#13fc13"],
        _inksOfBlessings = ["#00d8ff", "#ff0000", "#36ff00", "#fff000"];

    private static PetLogic Pets => Singleton<PetLogic>.Instance;

    private readonly PetInitInfo _born = pet.Birth;

    public long BornLevel => _born.level;
    public PetFour Born => new(_born.hp, _born.physicalAttack, _born.physicalDefense, _born.agile);
    public PetFour Current => pet.Current;

    /// <summary>What it has without blessings and looks.</summary>
    public PetFour Own => Current - Blessed - Dressed;

    /// <summary>Whether its owner has paid to have this remembered, and can bring it back.</summary>
    public bool IsRemembered =>
        pet.saveInfo.OrEmpty().Exists(then => Own == new PetFour(then.hpMax, then.physicalAttack, then.physicalDefense, then.agile));

    public string Lives => $"{pet.trans}{Text(TextId.Rebirths)}";

    /// <summary>What each level brings.</summary>
    public float[] Growth =>
        [Pets.CaclePetHpGrow(pet), Pets.CaclePetPhysicalAttackGrow(pet), Pets.CaclePetPhysicalDefenseGrow(pet),
            Pets.CaclePetAgileGrow(pet)];

    /// <summary>The highest level that the pet's rebirths allow.</summary>
    public int TopLevel => Common.m_Configs.GetConfig().HighestPetLevel(pet.trans);

    /// <summary>The values at the highest level if the pet goes on like this, with what it wears now.</summary>
    public PetFour Forecast => IsGrown ? Current : pet.GrownTo(TopLevel);

    public bool IsGrown => pet.level >= TopLevel;

    /// <summary>Its score at the highest level. What it was taught counts then as it does now.</summary>
    public long ForecastPower => IsGrown ? pet.score : pet.score + Forecast.Worth - Current.Worth;

    /// <summary>Its score if its own values were these. Blessings, looks and lessons stay.</summary>
    public long ScoreWith(PetFour own) => pet.score + (own + Blessed + Dressed).Worth - Current.Worth;

    public PetFour Blessed => pet.Blessed;

    /// <summary>Those of old games lie in a list of their own.</summary>
    public static List<ItemInfo>? WornBy(PetInfo pet) => pet.zfSave ?? pet.petNewZfSave?.Values.ToList();

    public PetFour Dressed => pet.DressedIn(Common.m_Configs);

    /// <summary>An added part in the colour of its value.</summary>
    public static string Added(int value, long amount) => $"(<color={_inks[value]}>{amount}</color>)";

    public static string WithAdded(int value, long all, long added) => $"{all - added} + {Added(value, added)}";

    /// <summary>The same on a page of blessings, which has colours of its own.</summary>
    public static string WithBlessed(int value, long all, long added) =>
        $"{all - added} + (<color={_inksOfBlessings[value]}>{added}</color>)";
}
