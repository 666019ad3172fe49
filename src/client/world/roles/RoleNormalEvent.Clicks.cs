namespace Client;

// Taps on a figure.
public partial class RoleNormalEvent
{
    // The cells from which one talks to somebody, the nearest first.
    private static readonly (int X, int Y)[] _talkFrom =
        [.. new[] { 1, 2 }.SelectMany(d => new[] { (0, -d), (0, d), (d, 0), (d, d), (d, -d), (-d, 0), (-d, d), (-d, -d) })];

    public void ClickRole(bool force)
    {
        var role = m_Role.roleAttr;
        if (role.roleType == (long)RoleType.NPC && (force || !Common.EnterUI())
            && Singleton<NpcLogic>.Instance.IsOutOfEarshot(role) && Approach())
        {
            Singleton<MainLogic>.Instance.m_MainRoleScript!.Walk.Visits = role.rid;
            return;
        }

        EventManager.OnClickRole.BroadcastMessage(this);
        var isPreview = role.roleType == (long)RoleType.UIRole;
        if (!isPreview && !force && Common.EnterUI())
            return;
        if (isPreview)
        {
            NextDir();
            return;
        }

        if (role.roleType != (long)RoleType.NPC)
            return;
        if (!Singleton<NpcLogic>.Instance.CheckFrontNpc(role.nowPos, role.dir))
            Approach();
        else
            Stay();
    }

    /// <summary>Whoever talks to somebody on his way walks no further.</summary>
    private static void Stay()
    {
        var main = Singleton<MainLogic>.Instance;
        if (Me.roleAttr.IsTeamMember() || Me.isTransfering || main.m_MainRoleScript is not { m_isMoveing: true })
            return;
        main.CancleXunRoad();
        main.StandStill();
    }

    /// <summary>The player's figure comes here, if it may and a way leads here.</summary>
    private bool Approach() => !Me.roleAttr.IsTeamMember() && !Me.isTransfering
        && Array.Exists(_talkFrom, from => Singleton<MainLogic>.Instance.MainRoleMove(new(Walk.At.X + from.X, Walk.At.Y + from.Y, 0)));

    /// <summary>Whoever a click would reach stands out, as buttons do.</summary>
    internal void Light(bool on)
    {
        var body = m_RideRoleSpriteRender;
        (body.Glow, body.GlowWidth) = (new(1, 0.97f, 0.82f), on ? 1.5f : 0);
        body.Flash = m_RideBackSpriteRender.Flash = m_RideFrontSpriteRender.Flash = new(1, 1, 1, on ? 0.1f : 0);
    }

    /// <summary>Whether a point of the world lies on the figure's picture or on its name.</summary>
    public bool IsSeenAt(Vector2 point)
    {
        return Sight.IsComplete && (Covers(m_RideRoleSpriteRender) || Covers(m_RideBackSpriteRender)) || Name.IsAt(point);

        bool Covers(SpriteView view) =>
            view.Node is { ActiveInTree: true, Position: var at } && view.Sprite?.Bounds.Contains(point - new Vector2(at.X, at.Y)) == true;
    }
}
