/*
 * Answers requests to show or hide a look and to use or drop its bonus. The request overloads
 * differ only in which owned list they search and which two role fields they write. They hand both
 * fields as setters to the private Dress, which checks, stores and sends the change, and its
 * result becomes isOK in the single response.
 */
namespace Server;

// Skins, auras, titles, trails and wings: one of each is shown, another may give its bonus.
public sealed partial class World
{
    private const long ShowLook = 1, UseBonus = 2, HideLook = 3, DropBonus = 4;

    internal static IEnumerable<SprotoTypeBase> Dress(Player player, Role_SwitchSkin.request q) =>
        [new Role_SwitchSkin.response { isOK = Dress(player, player.Role.skinList?.Exists(s => s.skinId == q.skinId) == true, q.skinId, q.action, (r, id) => r.skinUse = id, (r, id) => r.skinAttrId = id) }];

    internal static IEnumerable<SprotoTypeBase> Dress(Player player, NewRole_NewSwitchArua.request q) =>
        [new NewRole_NewSwitchArua.response { isOK = Dress(player, player.Role.aruaIds?.Exists(a => a.aruaId == q.Id) == true, q.Id, q.action, (r, id) => r.useAruaId = id, (r, id) => r.aruaAttrId = id) }];

    internal static IEnumerable<SprotoTypeBase> Dress(Player player, NewRole_NewSwitchTile.request q) =>
        [new NewRole_NewSwitchTile.response { isOK = Dress(player, player.Role.tileIds?.Exists(t => t.tileId == q.Id) == true, q.Id, q.action, (r, id) => r.useTileId = id, (r, id) => r.titleAttrId = id) }];

    internal static IEnumerable<SprotoTypeBase> Dress(Player player, NewRole_NewSwitchTrail.request q) =>
        [new NewRole_NewSwitchTrail.response { isOK = Dress(player, player.Role.trailIds?.Exists(t => t.id == q.Id) == true, q.Id, q.action, (r, id) => r.useTrailId = id, (r, id) => r.trailAttrId = id) }];

    internal static IEnumerable<SprotoTypeBase> Dress(Player player, NewRole_NewSwitchWing.request q) =>
        [new NewRole_NewSwitchWing.response { isOK = Dress(player, player.Role.wingIds?.Exists(w => w.wingId == q.Id) == true, q.Id, q.action, (r, id) => r.useWingId = id, (r, id) => r.wingAttrId = id) }];

    /// <summary>
    /// Both setters must write to the RoleAttr they are given, since the chosen one runs twice: on
    /// the role itself and on the small change that is sent.
    /// </summary>
    private static bool Dress(Player player, bool isOwned, long id, long action, Action<RoleAttr, long> show, Action<RoleAttr, long> strengthen)
    {
        // Owning counts only for actions 1 and 2; hiding and dropping write 0 whatever the id. A
        // missing list counts as not owned.
        if (!isOwned && action is ShowLook or UseBonus || action is < ShowLook or > DropBonus)
            return false;
        // Action 2 with id 7 picks strengthen and 7; action 3 picks show and 0.
        var (set, value) = (action is ShowLook or HideLook ? show : strengthen, action is ShowLook or UseBonus ? id : 0);
        var change = new RoleAttr { rid = player.Role.rid };
        set(player.Role, value);
        set(change, value);
        player.Send(new Role_RoleInfo.request { roleAttr = change });
        // True for actions 1 and 3; a changed bonus goes to the player alone.
        if (set == show)
            player.Show(change);
        return true;
    }
}
