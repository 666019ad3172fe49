namespace Data;

// What is gained for things and pets that are offered up: for the windows that promise it and the server that gives it.
public partial class KillItemDefine
{
    public int Units(long item, int number) => number * (killInfo.Find(given => given.itemId == item)?.targetNum ?? 0);
}

public partial class KillPetDefine
{
    /// <summary>Species decide before re-heatings, and these before classes. What re-heatings
    /// are worth is asked with the share that the recipe grants.</summary>
    public int Units(long species, long score, int petClass, Func<float, int> ofReheats)
    {
        if (killInfo.Count > 0)
            return Best(killInfo.Where(given => given.petId == species), score);
        if (reheatForAllInfo.Count > 0)
            return ofReheats(ShareOf(species));
        return Best(killForAllInfo.Where(given => given.star <= 0 || given.star == petClass), score);
    }

    public bool Takes(long species, long score, int petClass, Func<float, int> ofReheats) =>
        killInfo.Exists(given => given.petId == species && given.point <= score)
        || killForAllInfo.Exists(given => given.point <= score && (given.star == 0 || given.star == petClass))
        || reheatForAllInfo.Count > 0 && ofReheats(ShareOf(species)) > 0;

    private float ShareOf(long species) => reheatForAllInfo.Find(given => given.petId == species)?.snum ?? 0;
    private static int Best(IEnumerable<KillPetInfo> rows, long score) =>
        rows.Where(given => given.point <= score).MaxBy(given => given.point)?.targetNum ?? 0;
}

public partial class Configs
{
    /// <summary>Nothing for one that is closed.</summary>
    public ActivityDefine? OpenActivity(long id) => GetActivityByID(id) is { isClose: false } open ? open : null;

    /// <summary>1 to 5 as the stars; two kinds of rare species stand above them.</summary>
    public int PetClassOf(long species, long stars) => GetMonsterByID(species)?.quality switch { 1 => 6, 2 => 7, _ => (int)stars };

    /// <summary>A share of the material that went into a pet's re-heatings.</summary>
    public int RecycledNumber(long image, long reheats, float share)
    {
        var material = (GetHuiluByID(image) ?? GetHuiluByID(0))?.cost.Find(c => c.itemId >= 1)?.itemNum ?? 0;
        return (int)MathF.Floor((share > 0 ? share : GetConfig().recycleReheatPetSnum) * (reheats * material));
    }
}
