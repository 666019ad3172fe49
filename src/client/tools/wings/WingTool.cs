/*
 * Sets up test figures, one for each row of m_RoleMetamoList and a main one, and keeps two tables
 * of wing offsets by direction that they share. CreateWingRole makes the figures, the Change
 * methods write new values into their roles and have them redraw, and Updatex adds a step to the
 * offset of the direction that the main figure faces. ExtraOf gives the resulting sum for a role.
 * A figure that is no longer alive may stay in the table, so loops go through Figures, which skips
 * it. A new wing, mount or picture sets the offsets back to zero.
 */
namespace Client;

/// <summary>
/// Figures on this client's map that wear one wing in all bodies, and how far that wing is moved in each direction.
/// The keys W, A, S and D move it.
/// </summary>
public class WingTool : SingletonTemplate<WingTool>
{
    public const long MainRole = 30000000;
    public const long TestMap = 2000;
    private const long FirstRole = 20000000;
    /// <summary>
    /// Place of the picture id within a row of m_RoleMetamoList, as ImageOf reads it.
    /// </summary>
    private const int Image = 1;
    private const float Step = 0.1f;

    public Dictionary<long, RoleNormalEvent> m_testWingRole { get; } = [];

    /// <summary>By direction, for who stands, and what walking adds.</summary>
    public Dictionary<long, Vector2> m_wingExraPos { get; } = [];
    public Dictionary<long, Vector2> m_wingExraWalkPos { get; } = [];

    /// <summary>
    /// The row to show next. It may stand one past the end, and is turned back to 0 just before its
    /// next use.
    /// </summary>
    public int m_rideIndex, m_roleIndex;

    private IEnumerable<RoleNormalEvent> Figures => m_testWingRole.Values.Where(figure => figure.Alive());

    /// <summary>How far the wing of a figure is moved; only test figures know of it.</summary>
    public static Vector2 ExtraOf(RoleAttr role)
    {
        if (!InstanceExsit() || !Instance.m_testWingRole.ContainsKey(role.rid))
            return default;
        // The walking offset comes on top of the standing one: (0, 0.1) and (0.1, 0) give (0.1,
        // 0.1) while walking. Any other action gets the standing offset alone.
        var walk = (ActionEnum)role.action == ActionEnum.WALK ? Instance.m_wingExraWalkPos.GetValueOrDefault(role.dir) : default;
        return Instance.m_wingExraPos.GetValueOrDefault(role.dir) + walk;
    }

    public override void UnInit()
    {
        clearAll();
    }

    public void clearAll()
    {
        // The figures go back before the table is emptied, since Figures reads that table.
        foreach (var figure in Figures)
            GiveBack(figure);
        m_testWingRole.Clear();
        m_wingExraPos.Clear();
        m_wingExraWalkPos.Clear();
    }

    public void reset()
    {
        clearAll();
        CreateWingRole();
    }

    public void clearPos()
    {
        const int directions = 10;
        // A missing direction reads as zero as well, because readers use GetValueOrDefault.
        for (var dir = 0; dir < directions; dir++)
            m_wingExraPos[dir] = m_wingExraWalkPos[dir] = default;
    }

    public void CreateWingRole()
    {
        clearPos();
        // The figures stand in a column at x 45, with y at 58, 61, 64 and so on.
        for (var i = 0; i < RoleDefine.m_RoleMetamoList.Length; i++)
            Create(FirstRole + i, ImageOf(i), 45, 58 + 3 * i);
        Create(MainRole, ImageOf(0), 58, 74);
    }

    public void ChangeWing(long wingId)
    {
        clearPos();
        foreach (var figure in Figures)
        {
            figure.m_Role.roleAttr.useWingId = wingId;
            figure.ChangeWing(false);
            figure.resetWingPos();
        }
    }

    /// <summary>Without a mount the next one of the table.</summary>
    public void ChangeRidePet(long img)
    {
        clearPos();
        var rides = Common.m_Configs.Ride;
        if (img == 0 && rides.Count > 0)
        {
            // With three mounts the index runs 0, 1, 2, and the 3 left after that becomes 0 again.
            m_rideIndex = m_rideIndex >= rides.Count ? 0 : m_rideIndex;
            img = rides[m_rideIndex++].ID;
        }

        // A place past the end of the table, as the main figure has when all are alive, takes the
        // picture of row 0. Pictures set by ChangeRole are replaced here.
        foreach (var (i, figure) in Figures.Index())
            Dress(figure, ImageOf(i < RoleDefine.m_RoleMetamoList.Length ? i : 0), img);
    }

    /// <summary>Without a picture that of the next character.</summary>
    public void ChangeRole(long img)
    {
        clearPos();
        if (img == 0)
        {
            m_roleIndex = m_roleIndex >= RoleDefine.m_RoleMetamoList.Length ? 0 : m_roleIndex;
            img = ImageOf(m_roleIndex++);
        }

        Log.Info($"ChangeRole:{img}");
        // The 0 also clears the mount that ChangeRidePet has set.
        foreach (var figure in Figures)
            Dress(figure, img, 0);
    }

    public void ChangeAction()
    {
        foreach (var figure in Figures)
        {
            Show(figure, figure.m_Role.roleAttr.action == (long)ActionEnum.STAND ? ActionEnum.WALK : ActionEnum.STAND);
            figure.resetWingPos();
        }
    }

    /// <summary>Moves the wing by one key, in the direction that the main figure looks to.</summary>
    public void Updatex()
    {
        (Key Key, string Name, Vector2 Way)[] ways =
            [(Key.W, "w", new(0, Step)), (Key.S, "S", new(0, -Step)), (Key.A, "a", new(-Step, 0)), (Key.D, "D", new(Step, 0))];
        // If no key is down, Find returns an empty tuple, which its null Name gives away. With
        // several keys down the first in the order W, S, A, D counts.
        if (!m_testWingRole.TryGetValue(MainRole, out var main)
            || Array.Find(ways, way => Keys.Down(way.Key)) is not { Name: not null } pressed)
            return;
        var role = main.m_Role.roleAttr;
        var isStanding = role.action == (long)ActionEnum.STAND;
        // Standing changes the base offset, which walking shares; any other action changes just
        // the walking part.
        var offsets = isStanding ? m_wingExraPos : m_wingExraWalkPos;
        offsets[role.dir] = offsets.GetValueOrDefault(role.dir) + pressed.Way;
        if (!isStanding)
            Log.Info($"walk {pressed.Name}:{role.dir} {offsets[role.dir]}");
        UpdateRole();
    }

    /// <summary>Who walks has to stand for a moment to take his pictures anew.</summary>
    public void UpdateRole()
    {
        foreach (var figure in Figures)
        {
            figure.resetWingPos();
            if (figure.m_Role.roleAttr.action != (long)ActionEnum.WALK)
                continue;
            Show(figure, ActionEnum.STAND);
            Show(figure, ActionEnum.WALK);
        }
    }

    private static long ImageOf(int character) => RoleDefine.m_RoleMetamoList[character][Image];

    private void Create(long rid, long image, long x, long y)
    {
        // An old figure under the same id is given back first, or its node would drop out of the
        // table without returning to the pool.
        if (m_testWingRole.Remove(rid, out var old) && old.Alive())
            GiveBack(old);
        if (Common.m_GoManager.PopGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB, Common.m_GoManager.PopRoleCallback,
            "Role")?.Get<RoleNormalEvent>() is not { } figure)
            return;
        figure.Init(new()
        {
            roleAttr = new()
            {
                rid = rid,
                imageId = image,
                useWingId = 1,
                map = TestMap,
                action = (long)ActionEnum.STAND,
                nowPos = new() { x = x, y = y },
                roleType = (long)RoleType.ROLE,
            },
        });
        figure.Node.SetParent(GameObjectMgr.RoleGoRoot);
        // Entered after Init, so that loops over the table find a figure that has its role.
        m_testWingRole[rid] = figure;
    }

    private static void GiveBack(RoleNormalEvent figure)
    {
        // Unloaded before the push, because afterwards the node belongs to the pool.
        figure.UnLoad();
        Common.m_GoManager.PushGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB, figure.Node);
    }

    private static void Dress(RoleNormalEvent figure, long image, long ride)
    {
        (figure.m_Role.roleAttr.imageId, figure.m_Role.roleAttr.ridePetImage) = (image, ride);
        // Picture and mount are both stored by now, so one call covers the two.
        figure.ChangeImage();
        figure.resetWingPos();
    }

    private static void Show(RoleNormalEvent figure, ActionEnum action)
    {
        figure.m_Role.roleAttr.action = (long)action;
        figure.ChangeAction(true, false);
    }
}
