/*
 * Decides how a fighter leaves the battle. Others set Awaited, and Meet then carries it out once
 * through Die, Fly or a walk to the owner's place. IsDown is set as soon as a death or a flight
 * begins and stays until Clear, whereas IsFlying ends in Land, which reports to the callbacks and
 * removes the figure or, for the player's own fighter, leaves the battle.
 */
namespace Client;

/// <summary>Death, flight off the field, and the way back into the bag.</summary>
public class FighterFate(RoleBattleEvent figure) : FighterPart(figure)
{
    public enum End { None, Die, Fly, ToBag, DieToBag }

    private const float FlightSeconds = 0.8f, BeforeFlight = 0.5f, FlightTiles = 22, FallSeconds = 1.3f,
        HeadAside = 0.42f, MarkHeight = 0.7f;

    private double _diedAt = double.NegativeInfinity;

    private NormalCallback? _flown;

    /// <summary>What is to become of the figure once its numbers have been shown.</summary>
    public End Awaited;

    /// <summary>Dead, or off the field.</summary>
    public bool IsDown;

    public bool IsFlying { get; private set; }

    /// <summary>The turn isn't over before everybody has been seen lying there.</summary>
    public bool IsFalling => Clock.Time < _diedAt + FallSeconds;

    public void Die()
    {
        // A second death is ignored, and so is one during a flight, which removes the figure by
        // itself.
        if (Role.isBattleDie || IsFlying)
            return;
        Role.isBattleDie = IsDown = true;
        _diedAt = Clock.Time;
        Figure.Pose.Act(ActionEnum.DEAD, repeat: false);
        var plates = BattleUIMgr.Instance;
        plates.SetRoleBattleDie(Node, Figure.m_RoleBattleUIGo);
        plates.SetRoleBattleDiePos(Node, Node.Position.X + (LiesToTheRight ? HeadAside : -HeadAside), Node.Position.Y + MarkHeight);
        Figure.Plate.SetShown(false);
    }

    /// <summary>Pets fall on their faces, people on their backs.</summary>
    private bool LiesToTheRight =>
        Common.m_Configs.Monster.Exists(kind => kind.imageId == Record.imageId && kind.petType >= 0) == (Side == BattleSide.SIDE_UP);

    /// <summary>Knocked off the field. A reflection asks twice for one flight.</summary>
    public void Fly(bool delay, NormalCallback? cb)
    {
        // Added before the test for a running flight, so a second request starts no second flight
        // but its callback is still called on landing.
        _flown += cb;
        if (IsFlying)
            return;
        IsFlying = IsDown = true;
        Figure.Plate.SetShown(false);
        EventManager.OnShuiJiZhenDong.BroadcastMessage(20, 20, 200);
        After(delay ? BeforeFlight : 0, () =>
        {
            Figure.Pose.Act(ActionEnum.DAMAGE, repeat: true);
            Figure.Pose.IsSpinning = true;
            Figure.Moves.FlyOff(FlightTiles, FlightSeconds, Land);
        });
    }

    public void Meet()
    {
        // Reset before it is acted on, so a further call doesn't repeat the end.
        var fate = Awaited;
        Awaited = End.None;
        switch (fate)
        {
            case End.Die:
                Die();
                break;
            case End.Fly:
                Fly(false, null);
                break;
            case End.ToBag:
                Figure.Moves.Go(Logic.CacleBattleRolePosition(Spot - RoleBattleEvent.PetPlaces, false), 1, Figure.DeleteBattleRole);
                break;
            case End.DieToBag:
                Die();
                After(1, Figure.DeleteBattleRole);
                break;
        }
    }

    public void Clear()
    {
        Awaited = End.None;
        _flown = null;
        IsDown = false;
        IsFlying = false;
        _diedAt = double.NegativeInfinity;
    }

    private void Land()
    {
        // Both are read first because the callbacks may unbind the figure. IsFlying is cleared
        // before them as well, so they see the flight as over.
        var (flown, attr) = (_flown, Record);
        _flown = null;
        IsFlying = false;
        Figure.Pose.IsSpinning = false;
        flown?.Invoke(null);
        if (!IsBound)
            return;

        // Only the logged-in player's own fighter, not a copy and still in the battle state, takes
        // the client out of battle. Anybody else's figure is just deleted.
        var isMe = attr.rid == Role.realCurLoginRid && attr.roleType == (long)RoleType.ROLE;
        if (!isMe || Figure.IsCopy || StateMachine.Instance.CurrentState is not Battle)
        {
            Figure.DeleteBattleRole();
            return;
        }

        ClientSendProtocolMsg.SendBattleBattlePlayOver(0);
        StateMachine.Instance.ChangeState<Gaming>();
        ClientSendProtocolMsg.SendBattleBattleEscapeOver(0);
    }
}
