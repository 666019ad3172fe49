/*
 * Thin entry points that hand their arguments on to other methods of the same classes or settle a
 * small matter themselves.
 */
namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class HUDEntity
{
    public void ChangeBindGameObject(Node? bind, Vector3 point)
    {
        // The binding that is in place is let go first, so that the new node and point do not come
        // on top of it.
        UnBindGameObject();
        BindGameObject(bind, point);
    }
}

public partial class HUDGroup
{
    public T? CreateHUD<T>(string layout, HUDParameter? parameter, Node? bind, Vector3 point) where T : HUDEntity =>
        Create<T>("CreateHUD 构造函数参数错误 !", bind, point, layout, parameter);

    public void DelHUD(HUDObject hud) => DelHUD(hud.entity);
}

public partial class RoleTileMgr
{
    public void LoadNewTileImageAsset()
    {
        // An opened bundle stays in the field and is not opened again. A failed open leaves null
        // there, so the next call tries once more.
        if (m_TileImageAssetBundle == null && (m_TileImageAssetBundle = Common.OpenBundle("emoticon")) == null)
            Log.Info("emoticon.assetbundle not found");
    }
}

public partial class RoleUIMgr
{
    public void setCameraLayer(string sortingLayerName) => m_Canvas.SortLayer = sortingLayerName;
    public bool CanUseNewNpcName() => true;
    public void setLeaderTipPos(Node leaderGo, Node followGo) => setLeaderTipPosByVec(leaderGo, followGo.Position);
}
