/*
 * Lists mounts and the pet kinds that lead to them, along a chain of tables: a kind's PetId gives
 * monsters, and their imageId is the id of a ride row. Images walks that chain and drops ids
 * without a monster row; an unknown kind gives nothing.
 */
namespace Client;

// Mounts.
public partial class DataManager
{
    public bool CanRide(long petImageId, long rid) =>
        Rows.GetRideByID(petImageId) is { } ride && MultiDataMgr<Role>.GetEx(rid).Belongings.MayRide(ride);

    /// <summary>
    /// Distinct is needed as several pets of a kind can share an image, which would list its mount
    /// twice.
    /// </summary>
    public List<RideDefine> GetRidesByType(int petDataId, bool isJudgeCanRide, long rid) =>
        [.. Images(Rows.GetPetDataByID(petDataId)).Where(image => !isJudgeCanRide || CanRide(image, rid))
            .Select(image => Rows.GetRideByID(image)).OfType<RideDefine>().Where(ride => !ride.nosee).Distinct()];

    public List<PetDataDefine> GetRideAllType() => Ordered(image => Rows.GetRideByID(image) is { nosee: false });
    public List<PetDataDefine> GetRideHasType(long rid) => Ordered(image => CanRide(image, rid));

    private static List<PetDataDefine> Ordered(Func<int, bool> isMeant) =>
        [.. Rows.PetData.Where(kind => Images(kind).Any(isMeant)).OrderBy(kind => kind.order)];
    private static IEnumerable<int> Images(PetDataDefine? kind) =>
        (kind?.PetId ?? []).Select(id => Rows.GetMonsterByID(id)).OfType<MonsterDefine>().Select(pet => pet.imageId);
}
