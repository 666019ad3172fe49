/*
 * Plays the acts of a fighter that are not plain blows by chaining the parts of its figure: a
 * pose, an icon or a bubble first, then a move or a wait, then the caller's callback. Arrival is
 * reported through Figure.Moves.Go and the end of a wait through After, so the methods return
 * before the act is over. The figure can lose its role in the meantime, which is why Refuse and
 * Leave check that before they go on.
 */
namespace Client;

/// <summary>Steps of a battle other than blows: talk, flight, capture and the like.</summary>
public class FighterActs(RoleBattleEvent figure) : FighterPart(figure)
{
    private const int CallEffect = 200092;
    private const float DialogSeconds = 1.5f, BeforeEscape = 0.8f, ShakeSeconds = 0.2f, EquipSeconds = 1;

    public void Talk(string text, BattleDialogCallback cb)
    {
        Figure.Bubbles.Say(text, DialogSeconds);
        // Say shows nothing for an empty text, but the callback still comes, after 0 seconds
        // instead of 1.5, so that whoever waits for the talk goes on.
        After(text.Length == 0 ? 0 : DialogSeconds, cb.Invoke);
    }

    public void Escape(bool success, EscapeBattleRoleCallBack? cb)
    {
        if (Record.roleType == (long)RoleType.ROLE)
            Figure.Icon.Show("taopao");
        Figure.Pose.TurnRound();
        Figure.Pose.Act(ActionEnum.WALK, repeat: true);
        After(BeforeEscape, () =>
        {
            if (success)
                Figure.Moves.Go(Logic.CacleBattleRolePosition(Spot, true), 2, () => Leave(cb), turns: false);
            else
                Stay(cb);
        });
    }

    /// <summary>Shakes its head.</summary>
    public IEnumerator Refuse(NoNoCallback cb, int count)
    {
        Figure.Icon.Show("nono");
        // Each pass turns once and waits 0.2 seconds, so a count of 3 gives 6 turns in 1.2
        // seconds. The role may go during a wait, hence the test before each turn.
        for (var i = 0; i < 2 * count && IsBound; i++)
        {
            Figure.Pose.TurnRound();
            yield return Wait.Seconds(ShakeSeconds);
        }

        if (!IsBound)
            yield break;
        Figure.Pose.FaceEnemy();
        cb(Node);
    }

    /// <summary>Swings, then drags the target home.</summary>
    public void Capture(Node? target, BattleCaptureOverCallback cb) => Figure.Hits.Attack(target.Alive() ? [target] : [], (_, _, _) =>
    {
        var home = Role.battleTargetPos;
        if (target?.Get<RoleBattleEvent>() is { m_Role: not null } caught)
        {
            // The spinning goes on after the arrival; FighterEffects.TakeNet ends it.
            caught.Pose.IsSpinning = true;
            // One tile from home, on the side the target comes from: with home.Y at 3 and the
            // target at 8 the sign is 1 and the result 4. With equal Y the sign is 0 and the
            // target goes to home itself.
            var behind = new Vector3(home.X, home.Y + Math.Sign(caught.m_curPos.Y - home.Y), 0);
            caught.Moves.Go(behind, 1, null, turns: false, walks: false);
        }

        // The callback waits for the capturer's way only, not for that of the caught one.
        Figure.Moves.Go(home, 1, () =>
        {
            Figure.Pose.Stand();
            cb(Node, target);
        });
    }, isCapture: true);

    public void TellCapture(bool success)
    {
        Figure.Bubbles.Say(Text(success ? TextId.CaughtIt : TextId.ItGotAway), DialogSeconds);
        Figure.Pose.FaceEnemy();
    }

    /// <summary>A pet runs back to its owner; one that lies there is just gone.</summary>
    public void GoBackTo(Node? owner, RoleCallPetBackCallback cb)
    {
        // Without an owner's figure the way is worked out from the spot that is PetPlaces lower,
        // which is the owner's.
        var to = owner?.Get<RoleBattleEvent>()?.m_curPos ?? Logic.CacleBattleRolePosition(Spot - RoleBattleEvent.PetPlaces, false);
        if (Role.isBattleDie)
            After(0, Leave);
        else
            Figure.Moves.Go(to, 0.5f, Leave);

        void Leave()
        {
            Figure.DeleteBattleRole();
            cb(owner);
        }
    }

    /// <summary>Appears out of a cloud.</summary>
    public void Appear(BattleMonsterCallCallback cb)
    {
        var body = Figure.m_RideRoleSpriteRender;
        // The body comes back only through mcb, which FighterEffects calls when the effect ends.
        body.SetActiveEx(false);
        Figure.Effects.Show(CallEffect, BattleEffectType.FRONT, new(0, 0.2f, 0), mcb: () =>
        {
            body.SetActiveEx(true);
            cb();
        });
    }

    public void Equip(RoleEquipCallback cb)
    {
        Figure.Pose.Act(ActionEnum.DEFENSE, repeat: false);
        Figure.Pose.TurnRound();
        Figure.Icon.Show("huangzhuang", EquipSeconds);
        After(EquipSeconds, () =>
        {
            Figure.Pose.Rest(false);
            cb();
        });
    }

    /// <summary>Runs somebody over, and both off the field.</summary>
    public void Trip(long defenderPos, bool result, TripOverCallback cb)
    {
        var (target, exit) = (Logic.GetBattleMoveToPos(Spot, defenderPos), Logic.CacleBattleRolePosition(defenderPos, true));
        Figure.Moves.Go(target, 1.5f, () =>
        {
            // Looked up on arrival, because the defender may have gone or lost its role during the
            // run. Without it, or with result false, the runner goes on to the exit alone.
            var defender = BattleScene.Instance.m_battleRoleGo.GetValueOrDefault(defenderPos)?.Get<RoleBattleEvent>();
            if (result && defender is { m_Role: not null } struck)
                struck.Moves.Go(exit, 3, struck.DeleteBattleRole, turns: false, walks: false);
            Figure.Moves.Go(exit, 3, () => After(0, () =>
            {
                Figure.DeleteBattleRole();
                cb();
            }));
        });
    }

    private void Leave(EscapeBattleRoleCallBack? cb)
    {
        // The callback and the broadcast can each take the role away or bind another one.
        // Comparing with the role held at the start keeps a figure that has passed on from being
        // deleted.
        var role = Role;
        cb?.Invoke(Node, true);
        if (Role != role)
            return;
        EventManager.OnEscapeTweenFinish.BroadcastMessage(Figure);         // may end the battle, and this figure with it
        if (Role == role)
            Figure.DeleteBattleRole();
    }

    private void Stay(EscapeBattleRoleCallBack? cb)
    {
        Figure.Pose.Act(ActionEnum.DAMAGE, repeat: false);
        // An animated body keeps the callback for the end of its pose. A still picture has no such
        // end, so a timer reports the failed escape instead.
        if (Figure.GetRoleShowImageByType(RoleImageType.ROLE) is { m_ImageId: >= RoleShowImageInfo.FirstAnimated } body)
            body.m_EscapeCallBack = cb;
        else
            After(RoleBattleEvent.StillPose, () => cb?.Invoke(Node, false));
    }
}
