/*
 * Handles how a figure leaves the battle: it lies dead, is flung off the field, or goes back to
 * its owner. The setters only note a fate, the last one counting, and MeetFate carries it out;
 * PlayDie and PlayFly can also be called directly. Land ends a flight by deleting the figure or,
 * for the player himself, by leaving the battle.
 */
namespace Client;

// Death, flight off the field, and the way back into the bag.
public partial class RoleBattleEvent
{
    private enum Fate { None, Die, Fly, ToBag, DieToBag }

    private const float FlightSeconds = 0.8f, BeforeFlight = 0.5f, FlightTiles = 22;

    public bool m_IsFlying, m_DieFlying;

    private Fate _fate;
    private NormalCallback? _flown;

    public void SetOverDie() => _fate = Fate.Die;
    public void SetOverFly() => _fate = Fate.Fly;
    public void SetOverReflexFly() => _fate = Fate.Fly;
    public void SetOverToBag() => _fate = Fate.ToBag;
    public void SetDieOverToBag() => _fate = Fate.DieToBag;

    /// <summary>Only who is in the air; the dead stay where they lie.</summary>
    public bool isDieFlying() => m_IsFlying && Hp < 1;

    public void checkDie()
    {
        if (Hp < 1 && !m_Role.isBattleDie)
            PlayDie();
    }

    public void PlayDie()
    {
        // Whoever flies already isn't laid down as well.
        if (m_Role.isBattleDie || m_IsFlying)
            return;
        m_Role.isBattleDie = m_DieFlying = true;
        Act(ActionEnum.DEAD, repeat: false);
        var plates = BattleUIMgr.Instance;
        plates.SetRoleBattleDie(Node, m_RoleBattleUIGo);
        plates.SetRoleBattleDiePos(Node, Node.Position.X, Node.Position.Y + 0.8f);
        ShowHp(false);
    }

    /// <summary>Knocked off the field. A reflection asks twice for one flight.</summary>
    public void PlayFly(bool delay, NormalCallback? cb)
    {
        // Added before the check, so that a second call joins the flight under way and Land calls
        // both callbacks.
        _flown += cb;
        if (m_IsFlying)
            return;
        // Set before the wait, so PlayDie and a second flight are kept out during the delay too.
        m_IsFlying = m_DieFlying = true;
        ShowHp(false);
        EventManager.OnShuiJiZhenDong.BroadcastMessage(20, 20, 200);
        After(delay ? BeforeFlight : 0, () =>
        {
            var away = m_curPos + new Vector3(0, Side == BattleSide.SIDE_DOWN ? FlightTiles : -FlightTiles, 0);
            Act(ActionEnum.DAMAGE, repeat: true);
            _spin = true;
            DropMove();
            _move = Tween.Move(Node, ToWorld(away), FlightSeconds).With(Ease.Linear).OnDone(Land);
        });
    }

    private void Land()
    {
        // The fields are emptied before the callback runs, so it may start a new flight; it may
        // also unbind the fighter, hence the null check after it.
        var (flown, attr) = (_flown, m_Role.roleAttr);
        (_move, _flown, m_IsFlying, _spin) = (null, null, false, false);
        flown?.Invoke(null);
        if (m_Role == null)
            return;

        var isMe = attr.rid == Role.realCurLoginRid && attr.roleType == (long)RoleType.ROLE;
        // Somebody else's figure, a copy, or a battle already left: only the figure goes.
        if (!isMe || _isClone || StateMachine.Instance.CurrentState is not Battle)
        {
            DeleteBattleRole();
            return;
        }

        ClientSendProtocolMsg.SendBattleBattlePlayOver(0);
        StateMachine.Instance.ChangeState<Gaming>();
        ClientSendProtocolMsg.SendBattleBattleEscapeOver(0);
    }

    /// <summary>What was to become of the figure is done once its numbers have been shown.</summary>
    private void MeetFate()
    {
        // Cleared before it is acted on, so one fate is met once.
        var fate = _fate;
        _fate = Fate.None;
        switch (fate)
        {
            case Fate.Die:
                PlayDie();
                break;
            case Fate.Fly:
                PlayFly(false, null);
                break;
            case Fate.ToBag:
                // A pet's place is its owner's plus PetPlaces, so taking that off gives the place
                // to walk to.
                var owner = Logic.CacleBattleRolePosition(m_RoleBattlePos - PetPlaces, false);
                Move(owner, 1, DeleteBattleRole, changeDir: true, changeAction: true);
                break;
            case Fate.DieToBag:
                PlayDie();
                After(1, DeleteBattleRole);
                break;
        }
    }
}
