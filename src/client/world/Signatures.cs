namespace Client;

// What other rooms call of this one, until it is built. So far it does nothing.
public partial class SpriteAnimation : Component { public Atlas? spriteAtlas; public void Init() { } }
public partial class UIRoleCameraModule : Component;
public partial class UIRoleNormalEvent : Component;
public partial class MapLogic
{
    public static int m_GCTimes;
    public MapInfo? m_CurMapInfo;
    public Vector2 WorldToMap(Vector3 world) => default!;
    public void ShowMapBuildWarp(bool show) { }
}
public partial class MapInfo { public string mapTxName = ""; }
public partial class CameraMgr
{
    public Camera? MapBgCamera, MainCamera, TileCamera, ObjCamera, MiniCamera;
    public Image? m_fightBg, m_mapBg;
    public void setMapBgCamera(bool on) { }
}
public partial class RoleNormalEvent { public Role m_Role; public string m_npcName; }
public partial class MainLogic { public void SetAllRoleActive(bool active) { } }
public partial class UIRoleAgenter
{
    public void HideUIRole(string key) { }
    public UIRoleResult? ShowUIRoleToRawImage(
        string key, RawImage image, long imageId, long rideId, int dir, int action, long arua, long tile, long light, bool canClick, float scale,
        ERenderLayer layer, long itemArua, long wing, Role? role, long itemArua2) => default;
}

public enum CameraMode { Login, Main, Battle, MiniMap, CG }
public partial class MapInfo { public bool isSelfNPCMode; }

public partial class MapTilePrefab : Component
{
    public long x, y;
    public void MoveRole(bool b) { }
}

public partial class MapLogic
{
    public readonly Dictionary<int, Dictionary<int, MapTilePrefab>> m_TileGameObject = [];
    public void InitMapInfo(long map, long x, long y) { }
    public void MoveRoleBySelfNPCMod(Vector2 at) { }
    public bool isRandomPkMap(long map) => default;
    public void Clear() { }
}

public partial class MainLogic
{
    public Node? m_MainRoleGo;
    public RoleNormalEvent? m_MainRoleScript;
    public bool isOpenMiniMap;
    public Dictionary<long, RoleNormalEvent> m_OtherRoleScriptMaps => AOIHandler.Instance.m_OtherRoleScriptMaps;
    public Dictionary<long, Node> m_OtherRoleGoMaps => AOIHandler.Instance.m_OtherRoleGoMaps;
    public void Clear() { }
    public void RefreshMainRole() { }
    public void CheckNavigate() { }
    public void SceneTransfer(bool cleanSameMapRoleObj) { }
}

public partial class AOIHandler
{
    public readonly Dictionary<long, RoleNormalEvent> m_OtherRoleScriptMaps = [];
    public readonly Dictionary<long, Node> m_OtherRoleGoMaps = [];
    public void UpdateOtherRole(long rid, Role role, bool resetInitPosFlg) { }
    public void ClearAllOtherRoles(bool sameMap, bool noClean) { }
    public void ClearHandleHelper(long rid) { }
    public void AddHandleHelper(AOIHandleHelper helper) { }
    public void RomoveHandleHelper(AOIHandleHelper helper) { }
}

public partial class AOIHandleHelper(long dispatchRid, Role_RoleInfoList.request msg)
{
    public long dispatchRid = dispatchRid;
    public Role_RoleInfoList.request msg = msg;
    public bool IsFinish;
    public void HandleRoleData() { }
}

public partial class CameraMgr
{
    public void LoadSceenCallBack(int scene, int mode = 0) { }
    public void SwicthMode(CameraMode mode) { }
    public void ExtendCamera() { }
    public void ResetCameraOrthographicSize(float distance, long rid, int flag) { }
}

public partial class RoleUIMgr
{
    public void UpdateEx() { }
    public void FixUpdateEx() { }
    public void GetWarpPointObjFromAb() { }
    public void SetRoleUICanvas(bool show) { }
}

public partial class RoleNormalEvent
{
    public Vector2 m_curPos;
    public void Init(Role role) { }
    public void CancleMove(bool battleCancle, bool battleLoopCancel) { }
    public void CanCleNavigate(bool noChangeRoleStatus) { }
    public void UnLoad() { }
    public void ClickRole(bool force) { }
    public void ChangeDir() { }
    public void RefreshRole(bool isClientMove) { }
    public void TaskNextNavigate() { }
    public void ChangeShowStatus(bool mustChange) { }
    public void NewPlaySliceChat(long sliceChatId) { }
}

public partial class Role
{
    public bool isRepeat;
    public bool isMainRole => roleAttr.rid == realCurLoginRid;
}
