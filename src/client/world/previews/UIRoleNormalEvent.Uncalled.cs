namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class UIRoleNormalEvent
{
    public void Init(Role role) => Init(role, default);
    public float GetRoleHigh() => m_roleHight;
    public bool imageIsLoadOk() => m_AllShowImageInfos.TrueForAll(info => info.m_loadingOk);
    public void UpdateOrderLayer() => SetOrderLayer();
    public void ShowNextFrame() => StepFrames(info => info.m_RoleFrameIndex + 1);
    public void ShowLastFrame() => StepFrames(info => info.m_RoleFrameIndex - 1);
    public void ShowCurFrame(int frameIndex) => StepFrames(_ => frameIndex);
    public int GetCurFrame(int index) => m_AllShowImageInfos[index].m_RoleFrameIndex;
}
