/*
 * Runs what battle figures do as actions that can interrupt one another. An ActionController holds
 * the actions of one object in a list; inserting one in front and calling Refresh pauses the
 * running action and starts the new one. When an action ends, its listeners run, and through them
 * the controller drops it and resumes or starts the next. AttackAction moves to a target, strikes
 * through BattlePassiveEvent and goes home, while InjuredAction shakes whoever was struck.
 * AttackInjuredAction plays the pain of both sides itself and waits for the blow in return.
 */
namespace Client;

public enum EActionState { Play, Pause, End }

public enum EPassiveEventType { Injured, Dodge, Sleep, Beat, InjuredBeatBack }

/// <summary>Whoever can be hit.</summary>
public interface BattlePassiveEvent
{
    void TriggerEvent(EPassiveEventType eventType, BattleEventData eventData);
}

public class BattleEventData;

public class InjuredEventData(BattleObject counterattack) : BattleEventData { public readonly BattleObject counterattack = counterattack; }

public class BattleActionParam;

/// <summary>Where an attack goes, how long each way takes, and whom it hits.</summary>
public class AttackActionParam(Vector3 target, float duration, BattlePassiveEvent passiveEvent) : BattleActionParam
{
    public readonly Vector3 target = target;
    public readonly float duration = duration;
    public readonly BattlePassiveEvent passiveEvent = passiveEvent;
}

/// <summary>Something that an object does for a while. A more urgent action can interrupt it.</summary>
public class BattleAction(BattleObject battleObject, BattleActionParam? param)
{
    public readonly BattleObject battleObject = battleObject;
    public readonly BattleActionParam? param = param;
    protected Action? onEnd;

    /// <summary>
    /// A new action already reads Play, the enum's first value, before Play() has been called.
    /// Refresh therefore tests for Pause alone and calls Play() in the other cases.
    /// </summary>
    public EActionState state { get; protected set; }

    public virtual void Play() => state = EActionState.Play;
    public virtual void Pause() => state = EActionState.Pause;
    public virtual void Resume() => state = EActionState.Play;

    public virtual void End()
    {
        // Set before the listeners run, so that they find the state End. A listener may remove
        // itself during the call, as OnActionEnd does, because delegates are immutable and the
        // running call keeps its own list.
        state = EActionState.End;
        onEnd?.Invoke();
    }

    public void AddActionEndListener(Action callback) => onEnd += callback;
    public void RemoveActionEndListener(Action callback) => onEnd -= callback;
    public void RemoveAllActionEndListener() => onEnd = null;
}

/// <summary>There, a blow, and back again.</summary>
public class AttackAction(BattleObject battleObject, AttackActionParam param) : BattleAction(battleObject, param)
{
    protected const float Rest = 1;

    public readonly AttackActionParam actionParam = param;
    protected Sequence? sequence;

    public bool isFinish { get; private set; }

    protected virtual string Cry => $"{battleObject.go.Name} 发动攻击动作!";

    public override void Play()
    {
        base.Play();
        Log.Info(Cry);
        // Home is read before the first move, as the way back needs the starting point. With a
        // duration of 1 the whole attack takes 1 + 1 + 1 = 3 seconds, with 0.1 it takes 1.2,
        // unless it is paused.
        var (go, home) = (battleObject.go, battleObject.go.Position);
        sequence = new Sequence().Append(Tween.Move(go, actionParam.target, actionParam.duration).OnDone(PlayActionAnimation)).Wait(Rest);
        sequence.Append(Tween.Move(go, home, actionParam.duration).OnStart(Back)).OnDone(End);
    }

    public override void Pause()
    {
        base.Pause();
        sequence?.Pause();
        Log.Info("攻击序列帧暂停");
    }

    public override void Resume()
    {
        base.Resume();
        sequence?.Resume();
        Log.Info("攻击序列帧恢复");
    }

    public override void End()
    {
        // The listeners run inside this call, so they still find isFinish false.
        base.End();
        isFinish = true;
        Log.Info("发动攻击结束!");
    }

    protected virtual void PlayActionAnimation()
    {
        Log.Info("切换攻击序列帧");
        battleObject.Color = new(1, 0, 0);
        // The striker goes along in the event, so that the one struck knows whom to strike back.
        actionParam.passiveEvent.TriggerEvent(EPassiveEventType.Injured, new InjuredEventData(battleObject));
    }

    private void Back() => battleObject.Color = new(1, 1, 1);
}

/// <summary>A short shake.</summary>
public class InjuredAction(BattleObject battleObject) : BattleAction(battleObject, null)
{
    private const float Way = 0.1f, Seconds = 0.1f;
    private const int Times = 5;

    private Tween? tweener;

    public override void Play()
    {
        base.Play();
        Tween.KillAll(battleObject.go);
        // The shake aims at an x worked out from where the node stands at this moment: from 2 it
        // goes to 1.9.
        tweener = Tween.MoveAxis(battleObject.go, 'x', battleObject.go.Position.X - Way, Seconds)
            .Loops(Times, backAndForth: true).OnDone(End);
        battleObject.Color = new(0, 1, 0);
    }

    public override void Pause()
    {
        base.Pause();
        tweener?.Pause();
    }

    public override void Resume()
    {
        base.Resume();
        tweener?.Resume();
    }

    public override void End()
    {
        // The listeners run first, so a colour that they set on this object is overwritten with
        // white below.
        base.End();
        battleObject.Color = new(1, 1, 1);
        Log.Info("受伤动作结束 ");
    }
}

/// <summary>An attack that waits at its target until the blow has been returned. It reacts by itself, not through controllers.</summary>
public class AttackInjuredAction(BattleObject battleObject, AttackActionParam param) : AttackAction(battleObject, param), BattlePassiveEvent
{
    protected override string Cry => "发动攻击动作!";

    /// <summary>
    /// Only the state changes here. The sequence is paused at the blow and resumed from
    /// TriggerEvent, and the inherited Resume could send the attacker home too early.
    /// </summary>
    public override void Pause() => state = EActionState.Pause;
    public override void Resume() => state = EActionState.Play;

    /// <summary>
    /// Reached when the blow in return lands. Only after the attacker's own pain does the sequence
    /// go on, with the rest and the way home.
    /// </summary>
    public void TriggerEvent(EPassiveEventType eventType, BattleEventData eventData)
    {
        if (eventType == EPassiveEventType.Injured)
            Hurt(battleObject, () => sequence?.Resume());
    }

    protected override void PlayActionAnimation()
    {
        Log.Info("切换攻击序列帧");
        battleObject.Color = new(1, 0, 0);
        sequence?.Pause();
        // The one struck shakes first, then strikes back through a skill that names this action as
        // the receiver, so that its blow arrives in TriggerEvent above.
        if (actionParam.passiveEvent is BattleObject struck)
            Hurt(struck, () => BattleDispther.Instance.AddSkill(new BeatBackSkill(new(struck, battleObject, this))));
    }

    /// <summary>
    /// Goes past the ActionController, so no running action of that object is paused. The listener
    /// is added before Play so that it cannot miss the end.
    /// </summary>
    private static void Hurt(BattleObject who, Action then)
    {
        var pain = new InjuredAction(who);
        pain.AddActionEndListener(then);
        pain.Play();
    }
}

/// <summary>What an object does now, and what it goes on with afterwards.</summary>
public class ActionController
{
    /// <summary>
    /// After Refresh the first entry is the running action; it stays in the list until it ends.
    /// </summary>
    private readonly List<BattleAction> waitActions = [];
    private bool dirty;

    public BattleAction? currentAction { get; private set; }

    /// <summary>
    /// Refresh has to follow at once. If the running action ended in between, OnActionEnd would
    /// drop the new entry at 0 instead of the finished one.
    /// </summary>
    public void InsertAction(BattleAction battleAction) => Add(0, battleAction);
    public void AppendAction(BattleAction battleAction) => Add(waitActions.Count, battleAction);

    public void Refresh()
    {
        if (!dirty || waitActions.Count == 0)
            return;
        // Cleared before the action starts, because one that ends immediately comes back through
        // OnActionEnd, which sets it again.
        dirty = false;
        if (currentAction?.state == EActionState.Play)
            currentAction.Pause();
        currentAction = waitActions[0];
        // An action that is resumed still has this listener from its first start. Without the
        // removal OnActionEnd would run twice at its end and drop the following entry too.
        currentAction.RemoveActionEndListener(OnActionEnd);
        currentAction.AddActionEndListener(OnActionEnd);
        if (currentAction.state == EActionState.Pause)
            currentAction.Resume();
        else
            currentAction.Play();
    }

    /// <summary>
    /// With attack A running and pain P inserted, the list is P, A. When P ends it is dropped, A is
    /// first again, and Refresh resumes it because its state is Pause.
    /// </summary>
    public void OnActionEnd()
    {
        // Without this Refresh would return at once and the next action would never begin.
        dirty = true;
        currentAction?.RemoveActionEndListener(OnActionEnd);
        currentAction = null;
        if (waitActions.Count > 0)
            waitActions.RemoveAt(0);
        Refresh();
    }

    private void Add(int place, BattleAction battleAction)
    {
        waitActions.Insert(place, battleAction);
        dirty = true;
    }
}
