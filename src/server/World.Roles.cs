/*
 * Creates roles and removes them from the world. Create gives a number where none is set, lets
 * Begin fill in the starting values, registers the player and then applies the equipment. Remove
 * undoes the ties to family and team before it takes the role out of Players and cuts its
 * connection.
 */
namespace Server;

public sealed partial class World
{
    internal const long StartMap = 101, StartX = 10, StartY = 10;

    public Player Create(RoleAttr role)
    {
        // With LastNumber 12 and 9 as the highest role present, the next is 13, so numbers of
        // removed roles are not given out again.
        if (!role.HasRid)
            role.rid = Math.Max(Roles.LastNumber, Players.Keys.DefaultIfEmpty().Max()) + 1;
        // A number brought along raises the mark too.
        Roles.LastNumber = Math.Max(Roles.LastNumber, role.rid);
        var player = Players[role.rid] = new(this, Begin(role));
        Equipment.Strengthen(player);
        return player;
    }

    /// <summary>Fills in what a new role begins with.</summary>
    private RoleAttr Begin(RoleAttr role)
    {
        role.roleType = 1;
        role.level = 1;
        role.action = 3;
        role.map = StartMap;
        role.nowPos = Cell(StartX, StartY);
        role.targetPos = Cell(StartX, StartY);
        // Needs the four attributes from the caller; Begin does not set them.
        role.hp = role.hpMax = Character.FirstLife + Character.LifeOf(role.vitality, role.strength, role.stamina, role.speed);
        role.mp = role.mpMax = Character.FirstLife;
        role.bagNum = Tables.GetConfig().initItemPlace;
        role.weight = Tables.LargestPile;
        role.rawImageId = role.imageId;
        role.itemDepotPlace = role.petDepotPlace = Depots.FirstPages;
        role.pItemDepotPlace = role.pPetDepotPlace = 1;
        role.nextExp = Levels.NextLevel(1);
        role.petAutoCmdType = (long)BattleCmd.MAGIC;                       // whichever is its best
        role.Welcoming().systemPushFlag = true;
        // Reads the level set above; skills that the caller supplied are kept.
        role.skills ??= [.. Tables.Lessons.Where(lesson => lesson.Level <= role.level).Select(lesson => lesson.Skill)];
        return role;
    }

    public void Remove(long rid)
    {
        // An unknown number changes nothing.
        if (!Players.TryGetValue(rid, out var player))
            return;
        Families.PassLeadOn(player);
        Families.Forsake(player);
        Families.Withdraw(rid);
        Teams.Leave(player);
        Players.Remove(rid);
        player.Role.isAfk = false;
        player.Leave();
        player.Fight?.Abandon(player);                                     // beside others it would fight on
        // What its client still sends comes from nobody.
        player.Wire?.Invoke(null, true);
        player.Wire = null;
    }
}
