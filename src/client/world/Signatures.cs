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
    public extern void LoadAllRoleCharConfig();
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
    public Camera? MapBgCamera, MainCamera, TileCamera, ObjCamera, MiniCamera;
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

public enum CameraMode { Login, Main, Battle, MiniMap, CG }
public partial class MapInfo { public bool isSelfNPCMode; }

public partial class MapTilePrefab : Component
{
    public long x, y;
    public extern void MoveRole(bool b);
}

public partial class MapLogic
{
    public readonly Dictionary<int, Dictionary<int, MapTilePrefab>> m_TileGameObject = [];
    public extern void InitMapInfo(long map, long x, long y);
    public extern void MoveRoleBySelfNPCMod(Vector2 at);
    public extern bool isRandomPkMap(long map);
    public extern void Clear();
}

public partial class MainLogic
{
    public Node? m_MainRoleGo;
    public RoleNormalEvent? m_MainRoleScript;
    public bool isOpenMiniMap;
    public Dictionary<long, RoleNormalEvent> m_OtherRoleScriptMaps => AOIHandler.Instance.m_OtherRoleScriptMaps;
    public Dictionary<long, Node> m_OtherRoleGoMaps => AOIHandler.Instance.m_OtherRoleGoMaps;
    public extern void Clear();
    public extern void RefreshMainRole();
    public extern void CheckNavigate();
    public extern void SceneTransfer(bool cleanSameMapRoleObj);
}

public partial class AOIHandler
{
    public readonly Dictionary<long, RoleNormalEvent> m_OtherRoleScriptMaps = [];
    public readonly Dictionary<long, Node> m_OtherRoleGoMaps = [];
    public extern void UpdateOtherRole(long rid, Role role, bool resetInitPosFlg);
    public extern void ClearAllOtherRoles(bool sameMap, bool noClean);
    public extern void ClearHandleHelper(long rid);
    public extern void AddHandleHelper(AOIHandleHelper helper);
    public extern void RomoveHandleHelper(AOIHandleHelper helper);
}

public partial class AOIHandleHelper(long dispatchRid, Role_RoleInfoList.request msg)
{
    public long dispatchRid = dispatchRid;
    public Role_RoleInfoList.request msg = msg;
    public bool IsFinish;
    public extern void HandleRoleData();
}

public partial class CameraMgr
{
    public extern void LoadSceenCallBack(int scene, int mode = 0);
    public extern void SwicthMode(CameraMode mode);
    public extern void ExtendCamera();
    public extern void ResetCameraOrthographicSize(float distance, long rid, int flag);
}

public partial class RoleUIMgr
{
    public extern void UpdateEx();
    public extern void FixUpdateEx();
    public extern void GetWarpPointObjFromAb();
    public extern void SetRoleUICanvas(bool show);
}

public partial class RoleNormalEvent
{
    public Vector2 m_curPos;
    public extern void Init(Role role);
    public extern void CancleMove(bool battleCancle, bool battleLoopCancel);
    public extern void CanCleNavigate(bool noChangeRoleStatus);
    public extern void UnLoad();
    public extern void ClickRole(bool force);
    public extern void ChangeDir();
    public extern void RefreshRole(bool isClientMove);
    public extern void TaskNextNavigate();
    public extern void ChangeShowStatus(bool mustChange);
    public extern void NewPlaySliceChat(long sliceChatId);
}
