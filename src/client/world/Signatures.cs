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
public partial class RoleAnima
{
    public extern List<long>? GetAnimaFrames(long imageId, int dir, int action);
    public extern float GetAnimaPlayTime(long imageId, int dir, int action);
    public extern RoleAnimaFrameInfo? GetRoleOffsetAndSound(long animaId, long imageId);
}
public partial class RoleAnimaFrameInfo { public float xoffset, yoffset; }
public partial class UIRoleCameraModule : Component;
public partial class UIRoleNormalEvent : Component;
public partial class MapLogic
{
    public static int m_GCTimes;
    public MapInfo? m_CurMapInfo;
    public extern Vector2 WorldToMap(Vector3 world);
    public extern void ShowMapBuildWarp(bool show);
}
public partial class MapInfo { public string mapTxName = ""; }
public partial class CameraMgr
{
    public Camera? MapBgCamera, MainCamera, TileCamera;
    public Image? m_fightBg, m_mapBg;
    public extern void setMapBgCamera(bool on);
}
public partial class RoleNormalEvent { public Role m_Role; public string m_npcName; }
public partial class MainLogic { public extern void SetAllRoleActive(bool active); }
public partial class UIRoleAgenter
{
    public extern void HideUIRole(string key);
    public extern UIRoleResult? ShowUIRoleToRawImage(
        string key, RawImage image, long imageId, long rideId, int dir, int action, long arua, long tile, long light, bool canClick, float scale,
        ERenderLayer layer, long itemArua, long wing, Role? role, long itemArua2);
}
