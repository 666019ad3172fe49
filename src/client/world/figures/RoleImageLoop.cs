namespace Client;

/// <summary>Plays one picture number on a node of its own, again and again.</summary>
public class RoleImageLoop : Component
{
    private RoleShowImageInfo? _info;

    public void Show(SpriteView view, long imageId, Vector3 offset = default)
    {
        _info?.Clear();
        _info = RoleShowImageInfo.GetRoleShowImageInfo(view, imageId, true, RoleImageType.NORMAL, DirEnum.DOWN,
            ActionEnum.ATTACK, false, view.Node);
        _info.m_OffsetEx = offset;
    }

    protected override void OnFrame() => _info?.NewShowImage(null, Node.Position, null, false, default);
    protected override void OnDestroyed() => _info?.Clear();
}
