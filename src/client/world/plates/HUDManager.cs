/*
 * Holds the living plates in named groups, each made when it is first asked for. CreateHUD goes
 * from the manager to the group, where Create builds, starts and binds an entity before the list
 * takes it. OnFrame then runs through the groups, and each updates its entities or drops one whose
 * layout is gone. Init must have made canvas and hudRoot before the first plate, because an entity
 * takes its parent from them.
 */
namespace Client;

public enum HUDType { HUD, UI }
public enum EHUDGroup { RoleHUD, Defalut }

/// <summary>Layouts that float over things of the world.</summary>
public static class HUDConst
{
    public const string HUDRoleName = "HUDRoleName", HUDTaskStatus = "HUDTaskStatus", HUDRoleTalk = "HUDRoleTalk",
        HUDRoleStatus = "HUDRoleStatus", HUDNpcTalk = "HUDNpcTalk";
}

public class HUDParameter;

/// <summary>Keeps the plates that follow things on the screen, in groups, and moves them every frame.</summary>
public partial class HUDManager : SingletonMono<HUDManager>
{
    /// <summary>
    /// The key is the text of the enum member, such as "RoleHUD", which Find and CreateHUD form in
    /// the same way; renaming a member changes both together.
    /// </summary>
    private readonly Dictionary<string, HUDGroup> groups = [];

    public Canvas canvas { get; private set; }
    public Node hudRoot { get; private set; }

    public override void Init()
    {
        hudRoot = new Node("HudRoot", Node) { Layer = Layers.Index(nameof(ERenderLayer.HUD)) };
        canvas = new Node("HudCanvas", Node) { Layer = Layers.Index(nameof(ERenderLayer.UI)) }.Add<Canvas>();
        (canvas.Hits, canvas.SortOrder) = (false, -1);
    }

    public override void UnInit()
    {
        foreach (var group in groups.Values)
            group.Clear();
        groups.Clear();
    }

    public T? CreateHUD<T>(EHUDGroup group, HUDParameter? parameter, Node? bind, Vector3 point) where T : HUDEntity =>
        (Find(group) ?? RegisterHUDGroup($"{group}")).CreateHUD<T>(parameter, bind, point);

    public T? CreateRoleHUD<T>(Node? bind, HUDParameter? parameter, Vector3 point)
        where T : HUDEntity => CreateHUD<T>(EHUDGroup.RoleHUD, parameter, bind, point);

    /// <summary>
    /// The result tells only whether the group exists: a null entity in a known group still gives
    /// true.
    /// </summary>
    public bool DelHUD(EHUDGroup group, HUDEntity? entity)
    {
        if (Find(group) is not { } found)
            return false;
        found.DelHUD(entity);
        return true;
    }

    public bool DelRoleHUD(HUDEntity? entity) => DelHUD(EHUDGroup.RoleHUD, entity);

    protected override void OnFrame()
    {
        foreach (var group in groups.Values)
            group.UpdateEntity();
    }

    private HUDGroup? Find(EHUDGroup group) => groups.GetValueOrDefault($"{group}");
    private HUDGroup RegisterHUDGroup(string name) => groups[name] = new(name);
}

public sealed partial class HUDGroup(string name)
{
    public string name = name;
    public readonly List<HUDEntity> entities = [];

    public T? CreateHUD<T>(HUDParameter? parameter, Node? bind, Vector3 point) where T : HUDEntity =>
        Create<T>(typeof(T).Name + "构造函数参数错误 !", bind, point, parameter);

    public void DelHUD(HUDEntity? entity)
    {
        if (entity == null)
            return;
        // Closes without looking whether the list holds the entity, so a second call would run
        // OnClose and the unloading again.
        entity.Close();
        entities.Remove(entity);
    }

    /// <summary>One that has lost its layout goes; those behind it wait for the next frame.</summary>
    public void UpdateEntity()
    {
        for (var i = 0; i < entities.Count; i++)
        {
            if (entities[i].IsMissHudObj)
            {
                DelHUD(entities[i]);
                // Removal moves the later ones down: with A, B, C and A gone, B is at 0 while i
                // would go on to 1 and pass it over.
                return;
            }

            entities[i].Update();
        }
    }

    public void Clear()
    {
        entities.ForEach(entity => entity.Close());
        entities.Clear();
    }

    private T? Create<T>(string fault, Node? bind, Vector3 point, params object?[] arguments) where T : HUDEntity
    {
        try
        {
            // The constructor is found by its arguments at run time, so T needs a public one that
            // takes a single HUDParameter. A mismatch does not show when compiling; it ends in the
            // catch below as a logged error and a null result.
            var made = (T)Activator.CreateInstance(typeof(T), arguments)!;
            made.Init();
            made.BindGameObject(bind, point);
            entities.Add(made);
            return made;
        }
        catch (Exception e)
        {
            Log.Error($"{fault}\n{e}");
            return null;
        }
    }
}
