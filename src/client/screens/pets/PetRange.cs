/*
 * Gathers the lower and upper bounds of a kind's growth and attributes, at birth, grown up and
 * after rebirth, in lists that can be laid side by side. The numbers come from PetLogic, asked
 * with the kind's id and stage; this class puts them in order and adds sums. Nothing is cached, so
 * each read of a property calculates anew.
 */
namespace Client;

/// <summary>The worst and the best that pets of a kind can be. All lists hold life, attack, defence and agility, then a sum.</summary>
public sealed class PetRange(MonsterDefine kind)
{
    public const string FirstLevel = "1", LastLevel = "140";

    private readonly int _id = (int)kind.ID, _stage = PetTable.StageOf(kind);

    private static PetLogic Pets => Singleton<PetLogic>.Instance;

    public float[] LeastGrowth
    {
        get
        {
            // Null in place of a pet asks for the range of the kind, not of one individual.
            Pets.CaclePetMinGrow(_id, out var life, out var attack, out var defence, out var agility, null, _stage);
            return WithSum(life, attack, defence, agility);
        }
    }

    public float[] MostGrowth
    {
        get
        {
            Pets.CaclePetMaxGrow(_id, out var life, out var attack, out var defence, out var agility, null, _stage);
            return WithSum(life, attack, defence, agility);
        }
    }

    public float[] LeastGrowthReborn => Reborn(isLow: true).Growth;
    public float[] MostGrowthReborn => Reborn(isLow: false).Growth;
    public List<long> BornLow => WithWorth(Pets.GetPetInitLowMaxValueList(_id, _stage, true));
    public List<long> BornHigh => WithWorth(Pets.GetPetInitLowMaxValueList(_id, _stage, false));
    public IEnumerable<long> GrownLow => Pets.GetPetFourGrowInfo(_id, _stage, true).OrEmpty().Select(value => (long)value);
    public IEnumerable<long> GrownHigh => Pets.GetPetFourGrowInfo(_id, _stage, false).OrEmpty().Select(value => (long)value);

    /// <summary>At best, when it has just been reborn, and when it has grown up once more.</summary>
    public List<long> BornAgain => WithWorth([.. Reborn(isLow: false).Values.Skip(5).Select(value => (long)value)]);

    /// <summary>
    /// Reborn gives one list for two states: the first five values belong to the grown pet, those
    /// after them to the newly reborn one, which BornAgain takes.
    /// </summary>
    public IEnumerable<long> GrownAgain => Reborn(isLow: false).Values.Take(5).Select(value => (long)value);

    private (float[] Growth, List<int> Values) Reborn(bool isLow)
    {
        var values = Pets.GetPetFourGrowInfoByTrans(_id, _stage, out var life, out var attack, out var defence, out var agility, isLow);
        return (WithSum(life, attack, defence, agility), values.OrEmpty());
    }

    /// <summary>
    /// Life stays out of the sum: 2, 1, 1.5 and 0.5 give 3.
    /// </summary>
    private static float[] WithSum(float life, float attack, float defence, float agility) =>
        [life, attack, defence, agility, attack + defence + agility];

    /// <summary>
    /// Here life counts for a quarter, in whole numbers: 403, 100, 80 and 60 give 100 + 100 + 80 +
    /// 60 = 340. A list that does not hold exactly four values comes back without a sum.
    /// </summary>
    private static List<long> WithWorth(List<long> four) =>
        four is [var life, var attack, var defence, var agility] ? [.. four, life / 4 + attack + defence + agility] : four;
}
