namespace Client;

// The pictures of a figure: stepped every frame, shown all at once, and sorted as one thing.
public partial class RoleNormalEvent
{
    private const double Patience = 3;

    private PlayComplate? _played;
    private bool m_isShowAll, m_allSprActive;
    private long m_dir, m_Action;
    private int order;
    private double _patientUntil;

    /// <summary>Among those who stand on one cell.</summary>
    public int sortIndex;

    public void ShowImageInfo(bool force, bool next, bool prev)
    {
        // From the end, as one-shot effects leave the list.
        for (var i = m_AllShowImageInfos.Count - 1; i >= 0; i--)
            ShowImageImpl(m_AllShowImageInfos[i]);

        if (m_isShowAll || !isAllSpriteLoaddingOk())
            return;
        SetAllSpriteActive(true);
        m_isShowAll = true;
    }

    /// <summary>Nobody is seen half-loaded; but a wing or an aura that doesn't come keeps him waiting for a while only.</summary>
    public bool isAllSpriteLoaddingOk()
    {
        foreach (var info in m_AllShowImageInfos)
        {
            if (!info.m_loadingOk && (info.m_ImageType == RoleImageType.ROLE || Clock.Now < _patientUntil))
                return false;
        }

        return m_AllShowImageInfos.Count > 0;
    }

    public void ShowNextFrame() => StepFrames(info => info.m_RoleFrameIndex + 1);
    public void ShowLastFrame() => StepFrames(info => info.m_RoleFrameIndex - 1);
    public void ShowCurFrame(int frameIndex) => StepFrames(_ => frameIndex);
    public int GetCurFrame(int index) => m_AllShowImageInfos[index].m_RoleFrameIndex;

    public void ChangeDir()
    {
        if (m_dir == m_Role.roleAttr.dir || GetRoleShowImageByType(RoleImageType.ROLE) is not { } body)
            return;
        body.ChangeDir(Dir);
        GetRoleShowImageByType(RoleImageType.RIDE)?.ChangeDir(Dir);
        GetRoleShowImageByType(RoleImageType.WING)?.ChangeDir(Dir);
        resetWingPos();
        if (Node.Get<Collider2DHelper>() is { } helper)
            helper.colliderArea = 0;
        SetOrderWing();
        m_dir = m_Role.roleAttr.dir;
    }

    public void ChangeAction(bool mustReapt, bool mustChange)
    {
        var action = m_Role.roleAttr.action;
        if (m_Action == action && !mustChange || GetRoleShowImageByType(RoleImageType.ROLE) == null)
            return;
        ShowAction(mustReapt, mustChange);
        m_Action = action;
        resetWingPos();
    }

    public void UpdateOrderLayer()
    {
        order = m_MapLogic.GetSortingOrder(this) + (m_Role.isMainRole ? 1 : 0);   // players see themselves among those on the same cell
        SetOrderLayer();
        foreach (var building in _buildings)
            building.Fade();
    }

    public void SetOrderLayer()
    {
        m_SortingGroup.SortOrder = order;
        SetOrderArua();
        SetOrderWing();
    }

    public void FalleOrder() { }

    public void SetTransparent(float alpha)
    {
        foreach (var view in Node.AllDown<SpriteView>())
            view.Color = new(1, 1, 1, alpha);
    }

    /// <summary>Where the figure stands in the order of drawing.</summary>
    internal int Order => order;

    private void HideUntilLoaded()
    {
        m_isShowAll = false;
        _patientUntil = Clock.Now + Patience;
    }

    protected override void ShowImageImpl(RoleShowImageInfo info)
    {
        if (info.m_ImageId >= RoleShowImageInfo.FirstAnimated)
        {
            info.NewShowImage(m_Role, m_PrivotRolePos, _played ??= Played, false, m_WingPos);
            if (info.m_ImageType == RoleImageType.ROLE)
                ShowRoleTextNew(info);
        }
        else if (info.m_ImageId > 0 && (info.m_SpriteRenderer.Sprite == null || m_refreshPos))
            LoadCharMap(info);
    }

    /// <summary>People who never move are one picture, placed like a thing of the map.</summary>
    private void LoadCharMap(RoleShowImageInfo info)
    {
        var (view, row) = (info.m_SpriteRenderer, m_MapLogic.m_MapMgr.GetMapImageInfo(info.m_ImageId));
        view.Sprite = NpcAtlasManager.Instance.GetNpcStaticSprite((int)info.m_ImageId);
        view.Masked = MaskMode.None;
        var (width, height) = view.Sprite?.Bounds is { } bounds ? (bounds.Width, bounds.Height) : (0, 0);
        view.Node.Position = m_PrivotRolePos + (row != null ? new Vector3(row.xoffset / 100f, -row.yoffset / 100f, 0) : new(-width / 2, height, 0));
        PlaceStaticTexts(view, width, height);
        m_refreshPos = false;
        if (!m_isShowAll)
        {
            SetAllSpriteActive(true);
            m_isShowAll = true;
        }

        SetOrderLayer();
    }
}
