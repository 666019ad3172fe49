namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class HUDEntity
{
    public void Init()
    {
        var template = AssetsBundleManager.Instance.LoadAssets<Node>(EAssetsType.HUD, _perfabName)
            ?? throw new FileNotFoundException($"there is no layout {_perfabName}");
        var go = Node.Copy(template);
        hudObj = go.Get<HUDObject>() ?? go.Add<HUDObject>();
        hudObj.entity = this;
        SetType(_type);
        OnInit();
    }

    public void BindGameObject(Node? bind, Vector3 point)
    {
        if (!bind.Alive())
        {
            Log.Error("绑定对象无效！");
            return;
        }

        bindGameObject = bind;
        distance = point.LengthSquared() < 1e-10f ? default : point - bind.Position;
        bindObjCamera = CameraMgr.Instance.GetCameraByGo(bind);
        SetPosition(ToScreen(point));
        OnBind(bind);
    }

    public void ChangeBindGameObject(Node? bind, Vector3 point)
    {
        UnBindGameObject();
        BindGameObject(bind, point);
    }

    protected virtual void OnInit() { }
    protected virtual void OnBind(Node bind) { }

    private void SetType(HUDType type)
    {
        _type = type;
        var manager = HUDManager.Instance;
        hudObj!.Node.SetParent(type == HUDType.UI ? manager.canvas.Node : manager.hudRoot);
        hudObj.Node.LocalScale = Vector3.One;
        hudObj.Node.SetLayer(type == HUDType.UI ? ERenderLayer.UI : ERenderLayer.HUD);
    }
}

public partial class HUDGroup
{
    public T? CreateHUD<T>(HUDParameter? parameter, Node? bind, Vector3 point) where T : HUDEntity =>
        Create<T>(typeof(T).Name + "构造函数参数错误 !", bind, point, parameter);

    public T? CreateHUD<T>(string layout, HUDParameter? parameter, Node? bind, Vector3 point) where T : HUDEntity =>
        Create<T>("CreateHUD 构造函数参数错误 !", bind, point, layout, parameter);

    public void DelHUD(HUDObject hud) => DelHUD(hud.entity);

    private T? Create<T>(string fault, Node? bind, Vector3 point, params object?[] arguments) where T : HUDEntity
    {
        try
        {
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

public partial class HUDManager
{
    public T? CreateHUD<T>(EHUDGroup group, HUDParameter? parameter, Node? bind, Vector3 point) where T : HUDEntity =>
        (Find(group) ?? RegisterHUDGroup($"{group}")).CreateHUD<T>(parameter, bind, point);

    public T? CreateRoleHUD<T>(Node? bind, HUDParameter? parameter, Vector3 point)
        where T : HUDEntity => CreateHUD<T>(EHUDGroup.RoleHUD, parameter, bind, point);

    public bool DelHUD(EHUDGroup group, HUDEntity? entity)
    {
        if (Find(group) is not { } found)
            return false;
        found.DelHUD(entity);
        return true;
    }

    public bool DelRoleHUD(HUDEntity? entity) => DelHUD(EHUDGroup.RoleHUD, entity);
    private HUDGroup? Find(EHUDGroup group) => groups.GetValueOrDefault($"{group}");
    private HUDGroup RegisterHUDGroup(string name) => groups[name] = new(name);
}

public partial class RoleTileMgr
{
    public void LoadNewTileImageAsset()
    {
        if (m_TileImageAssetBundle == null && (m_TileImageAssetBundle = Common.OpenBundle("emoticon")) == null)
            Log.Info("emoticon.assetbundle not found");
    }
}

public partial class RoleUIMgr
{
    public void setCameraLayer(string sortingLayerName) => m_Canvas.SortLayer = sortingLayerName;
    public bool CanUseNewNpcName() => true;
}
