namespace Client;

// Actions and single frames.
public abstract partial class RoleFigure
{
    /// <summary>Shows the record's action. What was shown before decides whether it is
    /// repeated: after a blow the next one plays once.</summary>
    protected void ShowAction(bool mustReapt = false, bool mustChange = false)
    {
        if (GetRoleShowImageByType(RoleImageType.ROLE) is not { } body)
            return;
        var rider = GetRoleShowImageByType(RoleImageType.RIDE);
        var isOnce = body.m_Action is ActionEnum.ATTACK or ActionEnum.DAMAGE or ActionEnum.DEAD or ActionEnum.SIT or ActionEnum.DEFENSE
            || rider != null && body.m_Action == ActionEnum.SAD;
        m_Role.isRepeat = body.m_IsRepeat = mustReapt || !isOnce;
        body.ChangeAction((ActionEnum)m_Role.roleAttr.action, mustChange);
        if (rider == null)
            return;
        rider.m_IsRepeat = m_Role.isRepeat;
        rider.ChangeAction((ActionEnum)m_Role.roleAttr.action);
    }

    protected virtual void Played(RoleShowImageInfo info)
    {
        if (info.m_OverDelete)
            m_AllShowImageInfos.Remove(info);
    }
}
