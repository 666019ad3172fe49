namespace Client;

// Actions and single frames.
public abstract partial class RoleFigure
{
    protected abstract void ShowImageImpl(RoleShowImageInfo info);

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

    protected void StepFrames(Func<RoleShowImageInfo, int> frame)
    {
        foreach (var info in m_AllShowImageInfos.ToList())
        {
            info.m_RoleFrameIndex = frame(info);
            info.m_RoleImageNextPlay = Clock.Now;
            ShowImageImpl(info);
            info.m_RoleImageNextPlay = Clock.Now + info.m_RoleImagePlayInterval;
        }
    }

    protected virtual void Played(RoleShowImageInfo info)
    {
        if (info.m_OverDelete)
            m_AllShowImageInfos.Remove(info);
    }

    public void EnableMaskSpriteGlowEffect(bool on) => Glow(m_RideFrontSpriteRender, on);
    public void EnableRoleSpriteGlowEffect(bool on) => Glow(m_RideRoleSpriteRender, on);

    /// <summary>Cuts a part out of the front picture; its y counts from the top.</summary>
    public byte[] ScreenshotsMask((int X, int Y, int Width, int Height) rect, bool isShow)
    {
        var whole = m_RideFrontSpriteRender.Sprite!.Texture.Read();
        var cut = whole.Cut(rect.X, whole.Height - rect.Height - rect.Y, rect.Width, rect.Height);
        if (isShow)
        {
            var texture = new Texture(cut.Width, cut.Height);
            texture.Put(cut);
            m_RideFrontSpriteRender.Sprite = new("mask", texture, new(0, 0, cut.Width, cut.Height), new(0, 1));
        }

        return cut.ToPng();
    }

    private static void Glow(SpriteView view, bool on) => (view.Glow, view.GlowWidth) = (new(1, 0, 0), on ? 2 : 0);
}
