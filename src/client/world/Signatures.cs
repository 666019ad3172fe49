namespace Client;

// What other rooms call of this one, until it is built.
public partial class SpriteAnimation : Component { public Atlas? spriteAtlas; public extern void Init(); }
public enum RoleImageType { NONE }
public partial class RoleCharImageMgr
{
    public extern bool ImageIsLoaded(long imageId);
    public extern Sprite? GetRoleCharSprite(long imageId, long textureId, RoleImageType type, int action, Node go);
    public extern void UnLoadAsset(long imageId, RoleImageType type, int action, Node go);
    public extern IEnumerator NewGetRoleCharImageAssetBundle(long imageId);
}
public partial class RoleAnima { public extern List<long>? GetAnimaFrames(long imageId, int dir, int action); }
public partial class MapLogic
{
    public static int m_GCTimes;
    public MapInfo? m_CurMapInfo;
    public extern Vector2 WorldToMap(Vector3 world);
}
public partial class MapInfo { public string mapTxName = ""; }
public partial class CameraMgr
{
    public Camera? MapBgCamera;
    public Image? m_fightBg, m_mapBg;
    public extern void setMapBgCamera(bool on);
}
public partial class RoleNormalEvent { public Role m_Role; }
