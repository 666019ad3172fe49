namespace Rules;

/// <summary>What earns activity points, by the rows of the table.</summary>
public enum Feat { Login = 1, Entrusts, Quiz, Battles, Catches, Meals, Bounties, Melee, Purchases }

/// <summary>How much of each a day asks for.</summary>
public static class Efforts
{
    extension(Feat feat)
    {
        public int TimesADay => feat switch
        {
            Feat.Entrusts or Feat.Catches => 3,
            Feat.Battles => 20,
            Feat.Meals => 5,
            _ => 1,
        };
    }
}
