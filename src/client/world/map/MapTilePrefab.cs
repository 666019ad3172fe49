/*
 * Draws one cell's ground through the SpriteView that MakeTemplate attaches, and turns a tap on it
 * into a walk of the player's figure if the figure's state and the cell allow it.
 */
namespace Client;

/// <summary>The ground of one cell.</summary>
public class MapTilePrefab : Component
{
    public static Node? m_ClickTileEffect;

    public bool m_WalkAble = true;
    public Vector3 m_Pos;
    public int m_MapId;
    public SpriteView m_SpriteRender;

    public static Node MakeTemplate()
    {
        var go = Node.Template("MapTile");
        var tile = go.Add<MapTilePrefab>();
        tile.m_SpriteRender = go.Add<SpriteView>();
        (tile.m_SpriteRender.SortLayer, tile.m_SpriteRender.SortOrder) = ("Tile", -1);
        return go;
    }

    public void WalkAble() => m_WalkAble = true;
    public void UnWalkAble() => m_WalkAble = false;
    public bool IsWalkAble() => m_WalkAble;

    public void SetSprite(Sprite? sprite)
    {
        m_SpriteRender.Sprite = sprite;
        if (sprite != null)
            return;
        // Without a picture the node is moved away to Parked, so a caller that sets its position
        // must do so before this call.
        Log.Error("地图图片缺失id:" + m_MapId);
        Node.Position = MapBuildingPrefab.Parked;
    }

    /// <summary>
    /// Goes round SetSprite, where a null would log an error and move the node.
    /// </summary>
    public void ClearSprite() => m_SpriteRender.Sprite = null;
    public void PlayClickEffect() => RoleUIMgr.Instance.ShowRoadTip(new Vector2(m_Pos.X, m_Pos.Y));

    /// <summary>A tap on the cell sends the player's figure there.</summary>
    public void MoveRole(bool isNoLimitWalk)
    {
        var role = Singleton<Role>.Instance;
        if (role.roleAttr.IsTeamMember())
        {
            Tip(Text(TextId.NotWhileFollowing), inChat: false);
            return;
        }

        // The flag lifts only this check; those for team members, EnterUI and the cell itself
        // still hold.
        if (!isNoLimitWalk && (role.forbidWalk || role.roleAttr.status == (long)RoleStatus.BATTLE))
            return;
        if (Common.EnterUI() || !m_WalkAble && Singleton<MapLogic>.Instance.m_CurMapInfo is not { isSelfNPCMode: true })
            return;
        if (Singleton<MainLogic>.Instance.MainRoleMove(m_Pos))             // not where something stands
            PlayClickEffect();
    }
}
