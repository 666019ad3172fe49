namespace Client;

// Mounts.
public partial class DataManager
{
    /// <summary>A mount of this manor belongs to the head of the family.</summary>
    private const int ForLeaders = 9999;

    public bool CanRide(long petImageId, long rid)
    {
        if (Rows.GetRideByID(petImageId) is not { } ride)
            return false;
        var role = MultiDataMgr<Role>.GetEx(rid).roleAttr;
        return role.allRideTime > 0 && role.allRideTime > TimeUtil.Instance.UnifiedStandardTimeSeconds
            || !ride.needlearn
            || ride.vipLevel >= 1 && role.vip?.level >= ride.vipLevel
            || role.rideRule.OrEmpty().Contains(ride.rule)
            || (!ride.manorRide.Contains(ForLeaders) || role.manorPost == (long)GuildJob.LEADER)
                && ride.manorRide.Exists(manor => role.manorIdList.OrEmpty().Contains(manor));
    }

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
