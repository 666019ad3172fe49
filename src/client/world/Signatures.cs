namespace Client;

// What other rooms call of this one, until it is built. So far it does nothing.
public partial class SpriteAnimation : Component { public Atlas? spriteAtlas; public void Init() { } }
public partial class UIRoleCameraModule : Component;
public partial class UIRoleNormalEvent : Component;
public partial class UIRoleAgenter
{
    public void HideUIRole(string key) { }
    public void HideAllUIRole() { }
    public UIRoleResult? ShowUIRoleToRawImage(
        string key, RawImage image, long imageId, long rideId, int dir, int action, long arua, long tile, long light, bool canClick, float scale,
        ERenderLayer layer, long itemArua, long wing, Role? role, long itemArua2) => default;
}

public partial class RoleUIMgr
{
    public void UpdateEx() { }
    public void FixUpdateEx() { }
    public void GetWarpPointObjFromAb() { }
    public void SetRoleUICanvas(bool show) { }
    public Node? InitName(Node roleGo, long rid, string name, int trans, bool isNpc, out bool isNewNpcName) => (isNewNpcName = isNpc) ? null : null;
    public void setNamePos(Node nameGo, Node followGo) { }
    public void setNamePosByNpc(Node nameGo, Vector3 pos) { }
    public void recycleRoleName(Node roleGo, Node? nameGo) { }
    public Node? InitRoleStatus(Node roleGo, long rid) => null;
    public void setRoleStatusSprite(Node? statusGo, Role role) { }
    public void setNpcStatusSprite(Node? statusGo, string status) { }
    public void setRoleStatusPos(Node statusGo, Node followGo) { }
    public void recycleRoleStatus(Node roleGo, Node? statusGo) { }
    public Node? InitLeaderTip(Node roleGo, long rid) => null;
    public void setLeaderTipPos(Node leaderGo, Node followGo) { }
    public void recycleLeaderTip(Node roleGo, Node? leaderGo) { }
    public Image? getSliceChatImage(Node roleGo) => null;
    public void recycleSliceChatImage(Node roleGo, Image image) { }
    public Node? initGameChat(Node roleGo, string txt) => null;
    public void clearGameChat(Node roleGo, Node? chatGo) { }
    public void ShowRoadTip(Vector2 pos) { }
    public void HideRoadTip(float delayTime) { }
    public Node? InitWarpPoint(int x, int y) => null;
    public void HideWarpPoint(int x, int y) { }
    public void ClearAllWarpPoint() { }
}

public partial class RoleTileMgr
{
    public void SetNewTilePos(Node? tile, Vector3 pos) { }
    public void ClearNewTile(Node roleGo, Node? tile) { }
}

public partial class Role
{
    public bool isRepeat;
    public bool isMainRole => roleAttr.rid == realCurLoginRid;
}
