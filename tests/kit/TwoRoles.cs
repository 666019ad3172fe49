/*
 * Sets up the client's global state for a test: tables, app, login flags and connection states.
 * The constructor merges the tables, publishes them in Common.m_Configs, starts the app on Window
 * and marks both roles as logged in. Tests then feed messages in through Push and read what came
 * of them from Tips and Requests. Much of this state is static, so two instances at once would
 * overwrite each other, and Dispose must run before the next one is made.
 */
namespace Tests;

/// <summary>What the client knows, without a server: two roles of one account are logged in, the first is
/// the one that is shown. Rows given here replace those of the sample tables.</summary>
public sealed class TwoRoles : IDisposable
{
    public const long Shown = 1, Other = 2;

    private readonly Folder _folder = new();

    public readonly Configs Rows = new();
    public readonly TestBackend Window = new() { DrawsWhenAsked = true };

    public TwoRoles(params object[] rows)
    {
        SampleWorld.Ship();
        // Given rows stand before the sample's and DistinctBy keeps the first of each key, so a
        // given row with ID 5 displaces the sample's row 5. Common.m_Configs must still hold the
        // sample tables here.
        foreach (var table in typeof(Configs).GetFields().Where(f => f.FieldType.IsGenericType))
        {
            var list = (IList)table.GetValue(Rows)!;
            List<object> own = [.. rows.Where(r => r.GetType() == table.FieldType.GenericTypeArguments[0])];
            foreach (var row in own.Concat(((IList)table.GetValue(Common.m_Configs)!).Cast<object>()).DistinctBy(Key))
                list.Add(row);
        }

        // The lists are new, but their rows are the very objects of the sample; with a copy, a
        // test can change this one without touching the sample.
        Rows.Config[0] = Clone(Rows.Config[0]);
        Rows.Index();
        Common.m_Configs = Rows;
        Setup.Register();
        App.Start(Window, SceneSwitchMgr.GameScene);
        Play.LocalGame.ReachNobody();
        Role.realCurLoginRid = Shown;
        LocalStore.InitAll();
        LocalStore.SetStringValue(LocalName.Language, "tcn");
        GameUIManager.CreateInstance();
        Singleton<ItemLogic>.Instance.Init();
        foreach (var rid in new[] { Shown, Other })
        {
            Role.hadLoginRid[rid] = true;
            Of(rid).loginOk = true;
            Of(rid).roleAttr.rid = rid;
            Singleton<ThreadPoolMgr>.Instance.GetGameSocketDriver(rid).connectState = E_ConnectState.PacketGame;
        }

        // Errors written during the set-up must not count as tips.
        _folder.Lines.Clear();
    }

    public static Role Me => Of(Shown);

    /// <summary>The tips shown so far.</summary>
    public List<string> Tips => [.. _folder.Lines.Where(l => l.StartsWith("Error: ", StringComparison.Ordinal)).Select(l => l[7..])];

    public static Role Of(long rid) => MultiDataMgr<Role>.GetEx(rid);

    /// <summary>Takes a message as it would arrive on a role's connection.</summary>
    public static MessageRouteArg Push<M>(M message, long rid = Shown) where M : SprotoTypeBase =>
        MessageDispatch.Take((M)Activator.CreateInstance(typeof(M), message.encode())!, rid);

    public static ItemInfo Give(long rid, ItemInfo item) => Of(rid).itemInfos[item.itemIndex] = item;
    public static PetInfo Give(long rid, PetInfo pet) => Of(rid).petInfos[pet.petIndex] = pet;

    /// <summary>The requests that a role's connection is to send.</summary>
    public static List<SprotoTypeBase> Requests(long rid)
    {
        var line = new RpcEnd();
        return [.. Singleton<ThreadPoolMgr>.Instance.GetGameSocketDriver(rid).m_SendList.Select(sent => line.Decode(sent.msg).Message!)];
    }

    public void Dispose()
    {
        App.Quit();
        Setup.Clear();
        Common.m_Configs = new();
        _folder.Dispose();
    }

    /// <summary>
    /// A row without either field, or with null in it, is its own key, so no ID displaces it.
    /// </summary>
    private static object Key(object row) =>
        row.GetType().GetFields().FirstOrDefault(f => f.Name is "ID" or "buildType")?.GetValue(row) ?? row;

    private static T Clone<T>(T row) where T : new()
    {
        var copy = new T();
        foreach (var field in typeof(T).GetFields())
            field.SetValue(copy, field.GetValue(row));
        return copy;
    }
}
