/*
 * Draws the parts of a figure each frame and moves what hangs on it along. OnFrame notes the
 * anchor m_PrivotRolePos, sends each part through ShowImageImpl and lastly lets RoleUICheck follow
 * a place in a window. Ids from FirstAnimated on are animations, and after the body among them
 * ShowRoleText sets texts, title and wing; smaller ids are single sprites, which LoadCharMap loads
 * and places. Other code sets m_refreshPos to have the texts placed anew.
 */
namespace Client;

// The pictures, stepped every frame, and the places of texts, title and wing that follow from them.
public partial class UIRoleNormalEvent
{
    private const float NameGap = 20, TitleGap = 0.4f, StatusGap = 0.2f;

    /// <summary>Pixels of the screen for a unit, of which frames have a hundred.</summary>
    private const float Near = 140;

    public void ShowImageInfo(bool force, bool next, bool prev)
    {
        // Goes from the last to the first, so that a part leaving the list while it is drawn would
        // not make the loop skip another.
        for (var i = m_AllShowImageInfos.Count - 1; i >= 0; i--)
            ShowImageImpl(m_AllShowImageInfos[i]);
    }

    protected override void OnFrame()
    {
        if (m_Role == null)
            return;
        // Must come before the drawing, which places the pictures from this anchor.
        m_PrivotRolePos = Node.Position;
        ShowImageInfo(false, false, false);
        RoleUICheck();
    }

    /// <summary>Keeps a figure before the place of the window that its record names.</summary>
    private void RoleUICheck()
    {
        var role = m_Role.roleAttr;
        if (role.roleType != (long)RoleType.UIRole || !m_Role.UIRoleGo.Alive()
            || CameraMgr.Instance is not { MainCamera: { } window, UIRoleCamera: { } camera })
            return;
        role.nowPos = Common.GetUIRoleMapPos(window, camera, m_Role.UIRoleGo);
        // The record counts in hundredths of a unit: an x of 250 becomes 2.5.
        Node.Position = m_PrivotRolePos = m_MapLogic.MapToWorld(role.nowPos.x / 100f, role.nowPos.y / 100f);
        // Still pictures are shifted by their row, whose yoffset counts downwards: 30 moves the
        // node down by 0.3.
        if (role.imageId < RoleShowImageInfo.FirstAnimated && m_MapLogic.m_MapMgr.GetMapImageInfo(role.imageId) is { } row)
            Node.Position += new Vector3(row.xoffset / 100f, -row.yoffset / 100f, 0);
    }

    protected override void ShowImageImpl(RoleShowImageInfo info)
    {
        if (info.m_ImageId >= RoleShowImageInfo.FirstAnimated)
        {
            // Near means more than 140 pixels for a unit: a picture 300 pixels high with a half
            // height of 1 has 150 and is near, with 1.41 it has about 106 and is not. Without a
            // camera or target the answer is false.
            info.m_IsNear = info.m_ImageType == RoleImageType.ROLE && Node.Up<Camera>() is { Target.Height: var height, Size: var half }
                && height / (2 * half) > Near;
            // The delegate is made once and kept, as this runs every frame.
            info.NewShowImage(m_Role, m_PrivotRolePos, _played ??= Played, false, m_WingPos);
            if (info.m_ImageType == RoleImageType.ROLE)
                ShowRoleText(info);
        }
        else if (info.m_ImageId > 0 && info.m_SpriteRenderer.Sprite == null)
            LoadCharMap(info);
    }

    private void LoadCharMap(RoleShowImageInfo info)
    {
        var view = info.m_SpriteRenderer;
        view.Sprite = NpcAtlasManager.Instance.GetNpcStaticSprite((int)info.m_ImageId);
        view.Masked = MaskMode.None;
        info.m_loadingOk = true;
        if (view.Sprite?.Bounds is not { } size)
            return;
        // A sprite hangs from its upper left corner, so one of 2 by 3 units starts 1 to the left
        // of the anchor and 3 above it, and its lower edge is centred there.
        view.Node.Position = m_PrivotRolePos + new Vector3(-size.Width / 2, size.Height, 0);
        m_NameGo.LocalPosition = new(0, (-100 * size.Height) - NameGap, 0);
        m_RoleUIGo.LocalPosition = new(size.Width / 2, size.Height / 4, 0);
        if (info.m_BoxCollider2D is not { } box)
            return;
        box.Size = new Vector2(size.Width, size.Height) * (m_Role.roleAttr.roleType == (long)RoleType.GUILD_BUILD ? 0.7f : 1);
        // Measured from the same corner: for 2 by 3 units the middle of the box lies at 1 and
        // -1.5.
        box.Offset = new(size.Width / 2, -size.Height / 2);
    }

    private void ShowRoleText(RoleShowImageInfo body)
    {
        // On a mount the rider must be loaded as well, because the head is taken from the rider's
        // picture.
        if (!body.m_loadingOk || body.m_IsBaseRidePet && body.m_RideRoleShow?.m_loadingOk != true)
            return;
        // Otherwise the texts are placed only at the first frame of the animation, so that they do
        // not bob with every picture.
        if (m_refreshPos || body.m_RoleFrameIndex == 0)
            PlaceTexts(body);
        PlaceWing(body);
        RoleTileMgr.Instance.SetNewTilePos(m_roleNewTile, m_Tile.Position);
        // A request stays open until frame 0 has been placed, so after a change the texts follow
        // each frame up to then.
        m_refreshPos &= body.m_RoleFrameIndex != 0;
    }

    private void PlaceTexts(RoleShowImageInfo body)
    {
        if (body.m_SpriteRenderer.Sprite is not { } sprite)
            return;
        // The name is placed in hundredths of a unit, the line below in whole ones: a height of
        // 1.5 gives -170 here and 1.5 there.
        m_NameGo.LocalPosition = new(0, (-100 * sprite.Bounds.Height) - NameGap, 0);
        m_RoleUIGo.LocalPosition = new(0, sprite.Bounds.Height, 0);

        var head = (body.m_IsBaseRidePet ? body.m_RideRoleShow!.m_SpriteRenderer : body.m_SpriteRenderer).Node.Position;
        // With the head at 2, the title comes to 2.4 plus its own offset, and status and talk to
        // 2.2.
        m_Tile.Position = new(m_PrivotRolePos.X + m_roleTileOffsetX, head.Y + TitleGap + m_roleTileOffsetY, 0);
        m_StatusGo.Position = new(m_StatusGo.Position.X, head.Y + StatusGap, 0);
        m_TalkingGo.Position = new(m_TalkingGo.Position.X, head.Y + StatusGap, 0);

        // The higher of rider and mount counts. A result of 0 or less is no usable height and
        // leaves the old value.
        var height = MathF.Max(head.Y, body.m_SpriteRenderer.Node.Position.Y) - Node.Position.Y;
        if (height > 0)
            m_roleHight = height;
    }
}
