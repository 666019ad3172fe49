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
        MountOf(pet) is { } mount && !(Tables.GetConfig().ridePetTranLimit is >= 1 and var most && pet.trans > most) && MayRide(mount)
            ? mount.ID : 0;

    /// <summary>Why the role can't ride a pet, or 0.</summary>
    public TextId WhyNotRide(PetInfo pet) =>
        MountFor(pet) != 0 ? 0
            : pet.isFusionEgg ? TextId.EggMustHatchFirst
            : MountOf(pet) is not { } mount ? TextId.PetCarriesNobody
            : MayRide(mount) ? TextId.PetCannotBeRidden : TextId.RidingNotLearnt;

    private RideDefine? MountOf(PetInfo pet) => Tables.GetMonsterByID(pet.petId) is { } kind
        ? Tables.Ride.Find(ride => ride.ID == pet.imageId || ride.nameTn == kind.nameTn) : null;
}
