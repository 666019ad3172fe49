namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class MainLogic
{
    public void RefreshAllOtherRoles()
    {
        foreach (var other in m_OtherRoleScriptMaps.Values)
        {
            other.SetActiveEx(true);
            other.RefreshRole(true);
        }
    }

    public int SearchHeightSortIndex(int x, int y) => m_OtherRoleScriptMaps.Values
        .Where(o => o.m_curPos == new Vector2(x, y)).Select(o => o.sortIndex).Append(0).Max();

    public void ChangeScreenResolution(int width, int height, bool fullScreen)
    {
        App.Resize(width, height, fullScreen);
        CameraMgr.Instance.ResetCameraOrthographicSize(0, -1, 0);
    }
}

public partial class MapWarpPointPrefab
{
    public void Init(Vector3 pos, int animaId)
    {
        (m_Pos, m_AnimaId) = (pos, animaId);
        Node.Position = m_PrivotPos = Singleton<MapLogic>.Instance.MapToWorld(pos.X, pos.Y);
    }

    public void LoadSpriteCallBack(bool ok, long imageId)
    {
        if (!ok)
            m_AnimaId = 0;
    }
}
