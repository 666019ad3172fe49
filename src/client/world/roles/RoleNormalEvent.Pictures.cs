/*
 * Carries the record's direction and action over to the pictures of body, ride and wing.
 * ShowImageInfo steps them and completes Sight once they are loaded. ChangeDir and ChangeAction
 * compare the record with m_dir and m_Action, what was last drawn, and do nothing without a body.
 * Animated pictures draw themselves through NewShowImage, while single ones go through
 * LoadCharMap.
 */
namespace Client;

// The pictures of a figure: stepped every frame, turned and sorted as one thing.
public partial class RoleNormalEvent
{
    /// <summary>
    /// Made once and kept, so that stepping the pictures doesn't create a delegate each time.
    /// </summary>
    private PlayComplate? _played;
    private long m_dir, m_Action;

    public void ShowImageInfo(bool force, bool next, bool prev)
    {
        // From the end, as one-shot effects leave the list.
        for (var i = m_AllShowImageInfos.Count - 1; i >= 0; i--)
            ShowImageImpl(m_AllShowImageInfos[i]);
        if (!Sight.IsComplete && Sight.IsLoaded)
            Sight.Complete();
    }

    public void ChangeDir()
    {
        // Without a body m_dir stays as it was, so the turn is still made by a later call.
        if (m_dir == m_Role.roleAttr.dir || GetRoleShowImageByType(RoleImageType.ROLE) is not { } body)
            return;
        body.ChangeDir(Dir);
        GetRoleShowImageByType(RoleImageType.RIDE)?.ChangeDir(Dir);
        GetRoleShowImageByType(RoleImageType.WING)?.ChangeDir(Dir);
        // The wing's place depends on the direction, so it is set after the pictures have turned.
        resetWingPos();
        if (Node.Get<Collider2DHelper>() is { } helper)
            helper.colliderArea = 0;
        SetOrderWing();
        m_dir = m_Role.roleAttr.dir;
    }

    public void NextDir()
    {
        m_Role.roleAttr.dir = m_Role.roleAttr.dir >= (long)DirEnum.RIGHT_DOWN ? 0 : m_Role.roleAttr.dir + 1;
        ChangeDir();
    }

    public void ChangeAction(bool mustReapt, bool mustChange)
    {
        var action = m_Role.roleAttr.action;
        // mustChange plays the same action again, but can't stand in for a missing body.
        if (m_Action == action && !mustChange || GetRoleShowImageByType(RoleImageType.ROLE) == null)
            return;
        ShowAction(mustReapt, mustChange);
        m_Action = action;
        resetWingPos();
    }

    public void SetOrderLayer()
    {
        // The group's order comes first, then the auras and the wing are arranged within the
        // figure.
        m_SortingGroup.SortOrder = Depth.Order;
        Looks.OrderAuras();
        SetOrderWing();
    }

    internal void Face(DirEnum dir)
    {
        if (m_Role.roleAttr.dir == (long)dir)
            return;
        m_Role.roleAttr.dir = (long)dir;
        ChangeDir();
    }

    protected override void ShowImageImpl(RoleShowImageInfo info)
    {
        // Ids from FirstAnimated up are drawn on each step. Lower ones above 0 are loaded when the
        // sprite is missing or a new place is wanted, and 0 draws nothing.
        if (info.m_ImageId >= RoleShowImageInfo.FirstAnimated)
            info.NewShowImage(m_Role, m_PrivotRolePos + Aside, _played ??= Played, false, m_WingPos);
        else if (info.m_ImageId > 0 && (info.m_SpriteRenderer.Sprite == null || m_refreshPos))
            LoadCharMap(info);
    }

    /// <summary>People who never move are one picture, placed like a thing of the map.</summary>
    private void LoadCharMap(RoleShowImageInfo info)
    {
        var maps = Singleton<MapLogic>.Instance.m_MapMgr;
        var (view, row) = (info.m_SpriteRenderer, maps.GetMapImageInfo(info.m_ImageId));
        view.Sprite = NpcAtlasManager.Instance.GetNpcStaticSprite((int)info.m_ImageId);
        view.Masked = MaskMode.None;
        var (width, height) = view.Sprite?.Bounds is { } bounds ? (bounds.Width, bounds.Height) : (0, 0);
        // Row offsets are hundredths with y turned round: (250, 120) becomes (2.5, -1.2). Without
        // a row the picture is centred by its size: 2 wide and 3 high gives (-1, 3).
        var corner = row != null ? new Vector3(row.xoffset / 100f, -row.yoffset / 100f, 0) : new(-width / 2, height, 0);
        view.Node.Position = m_PrivotRolePos + corner;
        Anchors.FollowPicture(view, width, height);
        // Stops the loading from repeating on each step; a sprite that is still null is tried
        // again all the same.
        m_refreshPos = false;
        Sight.Complete();
        SetOrderLayer();
    }
}
