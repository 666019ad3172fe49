namespace Rules;

// What carries the role.
public readonly partial record struct Belongings
{
    /// <summary>A mount of this manor belongs to the head of the family.</summary>
    private const int ForLeaders = 9999;

    public bool MayRide(RideDefine mount)
    {
        var manors = Role.manorIdList.OrEmpty();
        return !mount.needlearn || Role.allRideTime > Now || mount.vipLevel > 0 && Role.vip?.level >= mount.vipLevel
            || Role.rideRule?.Contains(mount.rule) == true
            || (!mount.manorRide.Contains(ForLeaders) || Role.manorPost == (long)GuildJob.LEADER)
                && mount.manorRide.Exists(manor => manors.Contains(manor));
    }

    /// <summary>The mount that a pet is; 0 if it carries nobody, or not this role. Mounts have pictures of their own; the pet's kind has
    /// the same name.</summary>
    public long MountFor(PetInfo pet) =>
        Tables?.GetMonsterByID(pet.petId, null) is { } kind
            && !(Tables.GetConfig().ridePetTranLimit is >= 1 and var most && pet.trans > most)
            && Tables.Ride.Find(ride => ride.ID == pet.imageId || ride.nameTn == kind.nameTn) is { } mount && MayRide(mount)
                ? mount.ID : 0;
}
