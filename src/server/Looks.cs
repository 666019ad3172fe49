namespace Server;

/// <summary>Skins, auras, titles, trails and wings: one of each is shown, any number of them may give their bonus.</summary>
internal sealed class Looks(World world) : Topic(world)
{
    internal const long ShowLook = 1, UseBonus = 2;
    private const long HideLook = 3, DropBonus = 4;

    /// <summary>Less time for the same way, in percent.</summary>
    private const long SpeedOfMounts = 25;

    private readonly Pause _pause = new(1);

    /// <summary>Whoever rides by a card or a manor gets off when its time is over, or another family has it. If that was while he was
    /// away, he finds himself on foot, and hears of it now.</summary>
    internal override void Pass(double seconds)
    {
        if (!_pause.Ends(seconds))
            return;
        foreach (var player in Players.Values.Where(player => player.Online && IsFree(player)))
        {
            if (RiddenBy(player) is not { } pet || player.Belongings.MountFor(pet) != 0)
                continue;
            pet.status = (long)PetStatus.REST;
            Pets.Tell(player, pet);
            ShowBody(player);
            player.Send(Tell(TextId.MayRideNoMore, pet.name ?? ""));
        }
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Dress(Player player, Role_SwitchSkin.request q)
    {
        var isOK = Dress(player, player.Role.skinList?.Exists(s => s.skinId == q.skinId) == true, q.skinId, q.action,
            (r, id) => r.skinUse = id, r => r.skinAttrIdList, (r, all) => r.skinAttrIdList = all);
        // He wants to be seen in it from head to foot, as the window has shown him.
        if (isOK && q.action == ShowLook && Tables.GetSkinByID(q.skinId) is { isRideImage: false } && IsFree(player)
            && RiddenBy(player) is { } pet)
        {
            foreach (var told in World.Pets.Command(player, new() { petIndex = pet.petIndex, status = (long)PetStatus.REST }))
                yield return told;
            yield return Tell(TextId.OnFootForLook, pet.name ?? "");
        }

        if (isOK && q.action is ShowLook or HideLook)
            ShowBody(player);
        yield return new Role_SwitchSkin.response { isOK = isOK };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Dress(Player player, NewRole_NewSwitchArua.request q) =>
        [new NewRole_NewSwitchArua.response
        {
            isOK = Dress(player, player.Role.aruaIds?.Exists(a => a.aruaId == q.Id) == true, q.Id, q.action, (r, id) => r.useAruaId = id,
                r => r.aruaAttrIdList, (r, all) => r.aruaAttrIdList = all),
        }];

    /// <summary>Aura 0 is none.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Dress(Player player, Role_SwitchArua.request q)
    {
        var action = q.action > 0 ? q.action : q.aruaId > 0 ? ShowLook : HideLook;
        return Dress(player, new NewRole_NewSwitchArua.request { Id = q.aruaId, action = action }).Where(said => !said.IsAnswer);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Dress(Player player, NewRole_NewSwitchTile.request q) =>
        [new NewRole_NewSwitchTile.response
        {
            isOK = Dress(player, player.Role.tileIds?.Exists(t => t.tileId == q.Id) == true, q.Id, q.action, (r, id) => r.useTileId = id,
                r => r.titleAttrIdList, (r, all) => r.titleAttrIdList = all),
        }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Dress(Player player, NewRole_NewSwitchTrail.request q) =>
        [new NewRole_NewSwitchTrail.response
        {
            isOK = Dress(player, player.Role.trailIds?.Exists(t => t.id == q.Id) == true, q.Id, q.action, (r, id) => r.useTrailId = id,
                r => r.trailAttrIdList, (r, all) => r.trailAttrIdList = all),
        }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Dress(Player player, NewRole_NewSwitchWing.request q) =>
        [new NewRole_NewSwitchWing.response
        {
            isOK = Dress(player, player.Role.wingIds?.Exists(w => w.wingId == q.Id) == true, q.Id, q.action, (r, id) => r.useWingId = id,
                r => r.wingAttrIdList, (r, all) => r.wingAttrIdList = all),
        }];

    private bool Dress(Player player, bool isOwned, long id, long action, Action<RoleAttr, long> show, Func<RoleAttr, List<long>?> bonuses,
        Action<RoleAttr, List<long>> strengthen)
    {
        if (!isOwned && action is ShowLook or UseBonus || action is < ShowLook or > DropBonus)
            return Refuse(player, TextId.LookNotOwned);
        var change = new RoleAttr { rid = player.Role.rid };
        if (action is ShowLook or HideLook)
        {
            show(player.Role, action == ShowLook ? id : 0);
            show(change, action == ShowLook ? id : 0);
            player.Show(change);
        }
        else
        {
            List<long> active = [.. bonuses(player.Role).OrEmpty().Where(other => other != id)];
            if (action == UseBonus)
                active.Add(id);
            strengthen(player.Role, active);
            strengthen(change, active);
        }

        player.Send(new Role_RoleInfo.request { roleAttr = change });
        World.Equipment.TellStrength(player);
        return true;
    }

    /// <summary>What has been raised as far as it goes burns, and shines from half the way on: numbers of light effects.</summary>
    internal static long LightOf(long level, long most) => level >= most ? 2 : level * 2 >= most ? 1 : 0;

    /// <summary>The role's own picture, or that of what it has put on; some skins are
    /// ridden, and so are pets that can carry somebody.</summary>
    internal void Settle(Player player)
    {
        var (role, skin) = (player.Role, Tables.GetSkinByID(player.Role.skinUse));
        role.imageId = skin is { isRideImage: false } ? skin.ID : role.rawImageId;
        role.ridePetImage = skin is { isRideImage: true } ? skin.ID : MountOf(player);
        role.walkSpeedUp = role.ridePetImage > 0 ? SpeedOfMounts : 0;
    }

    internal void ShowBody(Player player)
    {
        Settle(player);
        var role = player.Role;
        var change = new RoleAttr
        {
            rid = role.rid,
            imageId = role.imageId,
            rawImageId = role.rawImageId,
            headId = role.headId,
            ridePetImage = role.ridePetImage,
            walkSpeedUp = role.walkSpeedUp,
        };
        player.Send(new Role_RoleInfo.request { roleAttr = change });
        player.Show(change);
        World.Rankings.TakeFace(role);
        World.Melees.TakeFace(role);
    }

    private static long MountOf(Player player) => RiddenBy(player) is { } pet ? player.Belongings.MountFor(pet) : 0;

    private static PetInfo? RiddenBy(Player player) => player.Pets.Values.FirstOrDefault(pet => pet.status == (long)PetStatus.RIDE);
}
