namespace Server;

public sealed partial class World
{
    private const long StartMap = 101, StartX = 10, StartY = 10, BagPlaces = 60;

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
        if (player.Role.rawImageId == 0)
            (player.Role.rawImageId, player.Role.weight) = (player.Role.imageId, LargestPile);
        player.World.BeginDay(player);
        if (player.HasLostBattle)
            yield return new Battle_ServerClose.request();
        player.HasLostBattle = false;
        yield return new Role_RoleInfo.request { roleAttr = player.Role };
        yield return new Role_RoleLogin.response();
        yield return new Pet_PetInfo.request { petInfo = player.Pets };
        yield return new Item_ItemInfo.request { itemInfo = player.Items, rid = player.Role.rid };
        yield return player.World.TasksOf(player);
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

    internal static IEnumerable<SprotoTypeBase> Chat(Player player, Chat_SendMsg.request q)
    {
        const long map = 1, privately = 7;
        var line = new Chat_PushMsg.request
        {
            type = q.type,
            channelType = q.type,
            msg = q.msg,
            toRid = q.toRid,
            timeStamp = player.World.Now(),
            roleAttr = new() { rid = player.Role.rid, name = player.Role.name, headId = player.Role.headId, level = player.Role.level, trans = player.Role.trans },
        };
        if (q.HasHyperLinkData)
            line.hyperLinkData = q.hyperLinkData;

        var listeners = q.type switch
        {
            map => player.Near(),
            privately => player.World.Players.Values.Where(p => p.Role.rid == q.toRid && p != player),
            _ => player.World.Players.Values.Where(p => p != player),
        };
        foreach (var listener in listeners)
            listener.Send(line);
        return [line];
    }
}
