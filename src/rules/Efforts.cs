namespace Rules;

/// <summary>What earns activity points, by the rows of the table.</summary>
public enum Feat { Login = 1, Entrusts, Quiz, Battles, Catches, Meals, Bounties, Melee, Purchases }

/// <summary>How much of each a day asks for, and what it pays.</summary>
public static class Efforts
{
    extension(activityrequireInfo money)
    {
        /// <summary>For an entrust or a task of the day: a fifth more with every ten levels, as everything costs more by then.</summary>
        public long PaidAt(long level) => money.currencyValue * (5 + level / 10) / 5;
    }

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
