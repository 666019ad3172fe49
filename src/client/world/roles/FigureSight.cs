namespace Client;

/// <summary>Whether a figure is seen: not before its pictures are there nor off the
/// screen, and strangers only if the player likes.</summary>
public class FigureSight(RoleNormalEvent figure) : FigurePart(figure)
{
    private const double Patience = 3;

    /// <summary>How far off the screen somebody may stand and still be seen in part: a share of its height.</summary>
    private const float Edge = 0.2f;

    private bool _isOn, _wasHidden;
    private double _patientUntil;

    /// <summary>All pictures were there, so that the figure could be shown.</summary>
    public bool IsComplete { get; private set; }

    public bool IsHidden
    {
        get
        {
            if (LocalStore.GetIntValue(LocalName.ClientHideRole) != 1)
                return false;
            var mine = Me.roleAttr;
            return !IsMine && Record.roleType != (long)RoleType.NPC && !Role.hadLoginRid.ContainsKey(Record.rid)
                && (mine.teamIndex <= 0 || mine.teamIndex != Record.teamIndex);
        }
    }

    public bool IsOffScreen
    {
        get
        {
            var at = Node.Position;
            if (Record.imageId < RoleShowImageInfo.FirstAnimated)
            {
                if (Record.nowPos is not { } now)
                    return true;
                at = Map.MapToWorld(now.x, now.y);
            }

            if (CameraMgr.Instance.ObjCamera is not { } camera || !camera.Alive())
                return false;
            var (shown, size) = (camera.ToScreen(at), App.WindowSize);
            var edge = size.Y * Edge;
            return !(shown.X > -edge && shown.X < size.X + edge && shown.Y > -edge && shown.Y < size.Y + edge);
        }
    }

    /// <summary>Nobody is seen half-loaded; but a wing or an aura that doesn't come keeps him waiting for a while only.</summary>
    public bool IsLoaded
    {
        get
        {
            foreach (var info in Figure.m_AllShowImageInfos)
            {
                if (!info.m_loadingOk && (info.m_ImageType == RoleImageType.ROLE || Clock.Now < _patientUntil))
                    return false;
            }

            return Figure.m_AllShowImageInfos.Count > 0;
        }
    }

    public void Off()
    {
        Show(false);
        _wasHidden = false;
    }

    public void HideUntilLoaded()
    {
        Set(false);
        IsComplete = false;
        _patientUntil = Clock.Now + Patience;
    }

    public void Complete()
    {
        if (IsComplete)
            return;
        Set(true);
        IsComplete = true;
    }

    public void Set(bool on)
    {
        on = on && !IsHidden;
        if (on != _isOn)
            Show(on);
    }

    /// <summary>Every frame for every figure but the player's own.</summary>
    public void Look()
    {
        if (IsOffScreen)
            Node.Active = false;
        else if (!Node.Active && StateMachine.Instance.CurrentState is Gaming)
            Node.Active = true;
        if (_wasHidden == IsHidden)
            return;

        // What floats over him, shines round him and follows his feet goes and comes with him.
        _wasHidden = !_wasHidden;
        Set(false);
        if (!_wasHidden)
        {
            Figure.Init(Figure.m_Role);
            return;
        }

        Figure.Looks.Clear();
        Figure.recycleRoleUI();
        Figure.Depth.Update();                                             // nor do houses become transparent for him
    }

    private void Show(bool on) => Figure.m_AllSpriteList.Active = Figure.m_Tile.Active = _isOn = on;
}
