namespace Server;

public sealed partial class World
{
    internal const long StartMap = 101, StartX = 10, StartY = 10, BagPlaces = 60;

    private static readonly long[] _firstSkills = [2, 21, 31, 15, 13, 34];

    /// <summary>Fills in what a new role begins with.</summary>
    public Player Create(RoleAttr role)
    {
        if (!role.HasRid)
            role.rid = Players.Keys.DefaultIfEmpty().Max() + 1;
        role.roleType = 1;
        role.level = 1;
        role.action = 3;
        role.map = StartMap;
        role.nowPos = Cell(StartX, StartY);
        role.targetPos = Cell(StartX, StartY);
        role.hp = role.hpMax = role.mp = role.mpMax = FirstLife;
        role.bagNum = Tables?.GetConfig().initItemPlace ?? BagPlaces;
        role.weight = LargestPile;
        role.rawImageId = role.imageId;
        role.itemDepotPlace = role.petDepotPlace = DepotPages;
        role.pItemDepotPlace = role.pPetDepotPlace = 1;
        role.nextExp = NextLevel(1);
        role.teamInviteFlag = role.teamJoinFlag = role.pvpInviteFlag = role.guildInviteFlag = role.tradeInviteFlag = role.systemPushFlag = true;
        role.skills ??= [.. _firstSkills.Select(id => new SkillInfo { skillId = id, skillLevel = 1 })];
        var player = Players[role.rid] = new(this, role);
        Strengthen(player);
        return player;
    }

    public void Remove(long rid)
    {
        if (!Players.TryGetValue(rid, out var player))
            return;
        Forsake(player);
        Players.Remove(rid);
        player.Leave();
        player.Wire?.Invoke(null);
    }

    internal static IEnumerable<SprotoTypeBase> Login(Player player, Role_RoleLogin.request q)
    {
        player.Online = true;
        player.LastLogin = player.World.Now();
        player.Role.uid = player.World.UidOf(player);
        if (player.Role.rawImageId == 0)
            (player.Role.rawImageId, player.Role.weight) = (player.Role.imageId, LargestPile);
        player.World.BeginDay(player);
        player.World.Welcome(player);
        if (player.HasLostBattle)
            yield return new Battle_ServerClose.request();
        player.HasLostBattle = false;
        yield return new Role_RoleInfo.request { roleAttr = player.Role };
        yield return new Role_RoleLogin.response();
        yield return new Pet_PetInfo.request { petInfo = player.Pets };
        yield return new Item_ItemInfo.request { itemInfo = player.Items, rid = player.Role.rid };
        yield return player.World.TasksOf(player);
        yield return player.World.FriendsOf(player);
        yield return player.World.BlockedBy(player);
        yield return new Role_LoginComplete.request();
        yield return player.World.Around(player);
        player.Show(player.Role);
    }

    internal static IEnumerable<SprotoTypeBase> Heart(Player player, System_Heart.request q)
    {
        yield return new System_Heart.response { clientTime = q.clientTime, serverTime = player.World.Now() };
        player.World.BeginDay(player);
        player.World.Attend(player);
    }
}
