/*
 * Wraps attacks in skills that have a state and a time limit, and plays them frame by frame.
 * BattleDispther readies a new skill, which puts an AttackAction in front of the attacker's other
 * actions, then performs it until its state is End and removes it. The end of the action or of the
 * timer sets that state, and the setter tells the listener. BattleRoundPerform is such a listener:
 * it keeps its queued skills in order and hands over the next one when the first has ended.
 */
namespace Client;

public enum ESillState { None, Ready, Doing, End }

public enum ESkillPerformMode { Queue, Instant }

public interface ISkillState
{
    void ChangeSkillState(BaseSkill baseSkill);
}

public class BattleSkillData { public string name = ""; public float timeOut = 10; }

public class AtkSkillData(BattleObject selfBattleObject, BattleObject rivalBattleObject, bool isBeatBack) : BattleSkillData
{
    public readonly BattleObject selfBattleObject = selfBattleObject, rivalBattleObject = rivalBattleObject;
    public readonly bool isBeatBack = isBeatBack;
}

public class BeatBackSkillData(BattleObject selfBattleObject, BattleObject rivalBattleObject, BattlePassiveEvent passiveEvent)
    : BattleSkillData
{
    public readonly BattleObject selfBattleObject = selfBattleObject, rivalBattleObject = rivalBattleObject;
    public readonly BattlePassiveEvent passiveEvent = passiveEvent;
}

/// <summary>Ends with its action, or when its time is over.</summary>
public abstract class BaseSkill(BattleSkillData battleSkillData)
{
    public readonly BattleSkillData battleSkillData = battleSkillData;
    private ISkillState? skillState;
    private ESillState m_CurrentState;
    private Scheduler? scheduler;

    public string skillName => battleSkillData.name;
    public BattleAction? action { get; protected set; }

    public ESillState currentState
    {
        get => m_CurrentState;
        set
        {
            // If the action ends and the timer runs out as well, the second End changes nothing
            // and the listener hears of it once.
            if (value == m_CurrentState)
                return;
            m_CurrentState = value;
            skillState?.ChangeSkillState(this);
        }
    }

    /// <summary>
    /// There is room for one listener, and a second call replaces the first. The skills with which
    /// a BattleObject strikes back get none, so they play outside the queue of the round.
    /// </summary>
    public void AddSkillStateListener(ISkillState listener) => skillState = listener;

    public abstract bool Ready();

    /// <summary>Called in every frame: after a pause the time begins anew.</summary>
    public virtual void Perform() => scheduler ??= Scheduler.InBattle(battleSkillData.timeOut, () => currentState = ESillState.End);

    public virtual void End() => StopTimer();
    public virtual void Pause() => StopTimer();
    public virtual void Resume() { }

    /// <summary>Lets somebody attack from beside the rival, before whatever he does.</summary>
    protected bool Attack(BattleObject self, BattleObject rival, float beside, float seconds, BattlePassiveEvent struck)
    {
        // The target is fixed here, from where the rival stands now; later moves are not followed.
        // For a rival at x 3, beside 1 gives 4 and beside -1 gives 2.
        action = new AttackAction(self, new(rival.go.Position + new Vector3(beside, 0, 0), seconds, struck));
        // Added before the controller adds its own listener, so the skill is over before the
        // controller takes up the object's next action.
        action.AddActionEndListener(() => currentState = ESillState.End);
        var controller = BattleSystem.Instance.GetActionController(self);
        controller.InsertAction(action);
        controller.Refresh();
        currentState = ESillState.Ready;
        return true;
    }

    private void StopTimer()
    {
        scheduler?.StopScheduler();
        // Has to be null again, since Perform starts a timer only then.
        scheduler = null;
    }
}

public class AtkSkill(AtkSkillData atkSkillData) : BaseSkill(atkSkillData)
{
    public override bool Ready()
    {
        Log.Info("发动攻击技能");
        // One second each way and one of rest make 3 seconds, which leaves room for interruptions
        // within the default timeOut of 10.
        return Attack(atkSkillData.selfBattleObject, atkSkillData.rivalBattleObject, 1, 1, atkSkillData.rivalBattleObject);
    }

    public override void End()
    {
        base.End();
        Log.Info("攻击技能结束");
    }
}

public class BeatBackSkill(BeatBackSkillData atkSkillData) : BaseSkill(atkSkillData)
{
    public override bool Ready()
    {
        Log.Info("发动 反击 攻击技能");
        // Comes from the other side and ten times as fast as AtkSkill: an attacker who stands at x
        // 4 is struck from x 3, after 0.1 seconds.
        return Attack(atkSkillData.selfBattleObject, atkSkillData.rivalBattleObject, -1, 0.1f, atkSkillData.passiveEvent);
    }
}

public static class BattleSkillHelper
{
    public static BaseSkill CreateAttactSkill() =>
        new AtkSkill(new(BattleSystem.Instance.self, BattleSystem.Instance.rival, isBeatBack: false));
    public static BaseSkill CreateDefenseSkill() =>
        new AtkSkill(new(BattleSystem.Instance.self1, BattleSystem.Instance.rival, isBeatBack: true));
}

/// <summary>The skills that are being played, stepped once in each frame.</summary>
public class BattleDispther : SingletonTemplate<BattleDispther>
{
    private readonly List<BaseSkill> currentSkills = [];

    public bool isPause { get; private set; }
    public int Count => currentSkills.Count;

    public void AddSkill(BaseSkill? baseSkill)
    {
        if (baseSkill != null)
            currentSkills.Add(baseSkill);
    }

    public void Dispth()
    {
        // Count is read anew on each pass, so a skill that is added while another is stepped can
        // still be reached in the same call.
        for (var i = 0; !isPause && i < currentSkills.Count; i++)
        {
            var skill = currentSkills[i];
            // Ready moves the state on from None, so a new skill is also performed, and its timer
            // started, in the same frame.
            if (skill.currentState == ESillState.None)
                skill.Ready();
            if (skill.currentState == ESillState.Ready)
                skill.Perform();
            if (skill.currentState != ESillState.End)
                continue;
            skill.End();
            currentSkills.Remove(skill);
            // Removing an entry shifts the later ones down, so the loop stops here. With skills A
            // and B in the list and A ended, this call removes A and the next one steps B.
            return;
        }
    }

    public void Pause()
    {
        isPause = true;
        // This stops the timers of the skills; their actions are not told. Resume need not restart
        // the timers, as the next Perform does so.
        currentSkills.ForEach(skill => skill.Pause());
        Clock.Scale = 0;
    }

    public void Resume()
    {
        isPause = false;
        currentSkills.ForEach(skill => skill.Resume());
        Clock.Scale = 1;
    }
}

/// <summary>A turn: its skills one after another.</summary>
public class BattleRoundPerform : ISkillState
{
    /// <summary>
    /// Once the round has started, the head is the skill in play. It stays in the queue until it
    /// has ended.
    /// </summary>
    private readonly Queue<BaseSkill> skillQueues = [];

    public int battleRoundId;

    public void AddSkill(BaseSkill baseSkill, ESkillPerformMode performMode)
    {
        baseSkill.AddSkillStateListener(this);
        if (performMode == ESkillPerformMode.Instant)
            BattleDispther.Instance.AddSkill(baseSkill);
        else
            skillQueues.Enqueue(baseSkill);
    }

    /// <summary>
    /// Peek throws on an empty queue, so a skill must have been added with Queue before.
    /// </summary>
    public void Start() => BattleDispther.Instance.AddSkill(skillQueues.Peek());

    public void ChangeSkillState(BaseSkill baseSkill)
    {
        // Instant skills report here too but are not in the queue, so they are passed over. Of the
        // queued ones only the head is handed to the dispatcher, so the one that ended is the one
        // dequeued below.
        if (baseSkill.currentState != ESillState.End || !skillQueues.Contains(baseSkill))
            return;
        skillQueues.Dequeue();
        if (skillQueues.TryPeek(out var next))
            BattleDispther.Instance.AddSkill(next);
    }
}
