/*
 * Steps each picture through ShowImageImpl and passes on the news when one has been played.
 * Pictures numbered below FirstAnimated are stills that only need a sprite and a place; the others
 * are stepped by NewShowImage, which is given Played to call. The end of the body's picture
 * answers the waiting attack or escape, and that of any other goes to Effects.
 */
namespace Client;

// The pictures of a fighter, stepped every frame.
public partial class RoleBattleEvent
{
    /// <summary>How long a pose lasts that has only one picture.</summary>
    internal const float StillPose = 0.6f;

    /// <summary>
    /// Made once and kept, so that stepping does not create a new delegate every frame.
    /// </summary>
    private PlayComplate? _played;

    public void ChangeDir()
    {
        GetRoleShowImageByType(RoleImageType.ROLE)?.ChangeDir(Dir);
        GetRoleShowImageByType(RoleImageType.RIDE)?.ChangeDir(Dir);
        GetRoleShowImageByType(RoleImageType.WING)?.ChangeDir(Dir);
        resetWingPos();
        SetOrderWing();
    }

    /// <summary>A pose has been played: whoever waits for it hears of it.</summary>
    internal void EndPose(RoleShowImageInfo body)
    {
        if (body.m_AttackCallBack is { } struck)
        {
            // Taken out before the call, so that a callback that begins another attack keeps its
            // new one and none is answered twice.
            body.m_AttackCallBack = null;
            struck(Node, body.m_DefenseGos, body.m_AttackCallBackDamageInfo);
        }
        else if (body.m_EscapeCallBack is { } stayed)
        {
            body.m_EscapeCallBack = null;
            stayed(Node, false);
        }
    }

    protected override void Played(RoleShowImageInfo info)
    {
        if (info.m_ImageType == RoleImageType.ROLE)
            EndPose(info);
        else
            Effects.End(info);
    }

    protected override void ShowImageImpl(RoleShowImageInfo info)
    {
        if (info.m_ImageId < RoleShowImageInfo.FirstAnimated)
        {
            ShowStill(info);
            return;
        }

        info.NewShowImage(m_Role, m_PrivotRolePos, _played ??= Played, false, m_WingPos);
        // A callback answered during the step above may have taken the record away.
        if (m_Role == null)
            return;
        if (info.m_ImageType == RoleImageType.ROLE)
        {
            PlaceWing(info);
            // Pictures that have not loaded cannot play to an end, so an overdue pose is ended
            // here and its waiter still gets an answer.
            if (!info.m_loadingOk && Pose.IsOverdue)
                EndPose(info);
        }
        else if (!info.m_loadingOk && info.m_playComplateOverTime > 0 && Clock.Now > info.m_playComplateOverTime)
            Effects.End(info);                                             // its pictures never came
    }

    private void ShowStill(RoleShowImageInfo info)
    {
        var view = info.m_SpriteRenderer;
        // Fetched only while missing; picture 0 fetches nothing.
        if (info.m_ImageId > 0 && view.Sprite == null)
            view.Sprite = NpcAtlasManager.Instance.GetNpcStaticSprite((int)info.m_ImageId);
        info.m_loadingOk = true;
        // Shifted left by half the width and up by the height: a sprite 2 wide and 3 high moves by
        // (-1, 3).
        if (view.Sprite?.Bounds is { } size)
            view.Node.Position = m_PrivotRolePos + new Vector3(-size.Width / 2, size.Height, 0);
    }
}
