/*
 * Places marks, title and bubbles above a figure, measured from its picture or, on a mount, from
 * the rider's. ShowRoleTextNew measures m_statusY and m_tileY relative to the figure's node and
 * reuses them while it moves, until resetHeadPos makes them Unknown. FollowAnchors reads
 * m_StatusGo and m_Tile, so both must be placed before it runs. PlaceStaticTexts works without the
 * two measured heights.
 */
namespace Client;

// Where names, titles, marks and bubbles float: measured once for each look, then carried along.
public partial class RoleNormalEvent
{
    private const float TitleGap = 0.4f, StatusGap = 0.2f, OverMarks = 0.2f;

    private float m_statusY = Unknown, m_tileY = Unknown;

    public void resetHeadPos() => m_statusY = m_tileY = Unknown;

    public void ShowRoleTextNew(RoleShowImageInfo body)
    {
        // The heights are kept once measured, so nothing is measured before the picture is loaded.
        if (!body.m_loadingOk || body.m_SpriteRenderer.Sprite is not { } sprite)
            return;

        m_RoleUIGo.LocalPosition = new(0, sprite.Bounds.Height, 0);
        var head = body.m_IsBaseRidePet ? body.m_RideRoleShow?.m_SpriteRenderer : body.m_SpriteRenderer;
        if (head?.Sprite == null)
            return;

        var at = Node.Position;
        // With the head at 12 and the figure at 10 this gives 2.2; when the figure has moved to
        // 15, the mark stands at 17.2.
        if (m_statusY is Unknown)
            m_statusY = head.Node.Position.Y + StatusGap - at.Y;
        if (m_tileY is Unknown)
            m_tileY = head.Node.Position.Y + TitleGap + m_roleTileOffsetY - at.Y;
        PlaceWing(body);

        m_StatusGo.Position = new(at.X, at.Y + m_statusY, 0);
        m_Tile.Position = new(at.X + m_roleTileOffsetX, at.Y + m_tileY, 0);
        FollowAnchors();
        if (m_isNewNpcName && m_newNameGo.Alive())
            RoleUIMgr.Instance.setNamePosByNpc(m_newNameGo, m_StatusGo.Position - new Vector3(0, OverMarks, 0));
    }

    private void FollowAnchors()
    {
        var plates = RoleUIMgr.Instance;
        if (m_roleUILeaderGo != null)
            plates.setLeaderTipPos(m_roleUILeaderGo, m_StatusGo);
        if (m_roleUIRoleStatusGo != null)
            plates.setRoleStatusPos(m_roleUIRoleStatusGo, m_StatusGo);

        var title = m_Tile.Position;
        var isMarked = m_roleUILeaderGo != null || m_roleUIRoleStatusGo != null;
        // Only the plate is raised to clear a mark; the bubbles below use the title's unraised
        // position.
        if (m_roleNewTile != null)
            RoleTileMgr.Instance.SetNewTilePos(m_roleNewTile, isMarked ? title + new Vector3(0, OverMarks, 0) : title);
        setSliceChatImagePos(title);
        if (m_chatGo.Alive())
            m_chatGo.Position = title;
    }

    /// <summary>People who never move have no frames to measure: their one picture decides.</summary>
    private void PlaceStaticTexts(SpriteView view, float width, float height)
    {
        var at = view.Node.Position;
        m_Tile.LocalPosition = new(0, m_isNewNpcName ? 0.4f : 0.2f, 0);
        m_RoleUIGo.LocalPosition = view.Node.LocalPosition + new Vector3(width / 2, height / 4, 0);
        if (m_newNameGo.Alive())
        {
            RoleUIMgr.Instance.setNamePosByNpc(m_newNameGo, new(at.X + width / 2, m_isNewNpcName ? at.Y + 0.2f : at.Y - height, 0));
            m_newNameGo.Active = view.Sprite != null;
        }

        // Without a picture the mark falls back to the figure's own node.
        if (m_roleUIRoleStatusGo != null)
            RoleUIMgr.Instance.setRoleStatusPos(m_roleUIRoleStatusGo, view.Sprite != null ? m_Tile : Node);
    }
}
