/*
 * Holds the fighters on which skills and actions work, for a small trial scene and for the battle
 * that the game shows. BattleTest gives the three objects of BattleSystem their nodes, queues a
 * round and steps the dispatcher in each frame. A blow reaches BattleObject.TriggerEvent, which
 * puts pain in front of that object's other actions; if isBeat is set, a BeatBackSkill answers
 * once the pain is over. BattleSceneManager makes BattleObjects from BattleScene and picks them by
 * side.
 */
namespace Client;

/// <summary>Somebody in a battle, and the node that shows him.</summary>
public class BattleObject : BattlePassiveEvent
{
    public Node go = null!;
    public Role? role;
    public long roleBattlePos;
    public BattleEventData? battleEventData;

    /// <summary>Strikes back.</summary>
    public bool isBeat;

    /// <summary>
    /// Takes the Drawable of the node itself or else one below it; with neither, setting the colour
    /// throws.
    /// </summary>
    public Color Color { set => (go.Get<Drawable>() ?? go.Down<Drawable>())!.Color = value; }

    /// <summary>Pain interrupts whatever he does.</summary>
    public void TriggerEvent(EPassiveEventType eventType, BattleEventData eventData)
    {
        if (eventType != EPassiveEventType.Injured)
            return;
        Log.Info($"{go.Name} 受伤了 !");
        battleEventData = eventData;
        var pain = new InjuredAction(this);
        // Added before the controller's own listener, so the answer is with the dispatcher before
        // the interrupted action goes on.
        pain.AddActionEndListener(OnEnd);
        var controller = BattleSystem.Instance.GetActionController(this);
        controller.InsertAction(pain);
        controller.Refresh();
    }

    private void OnEnd()
    {
        go.LocalAngles = default;
        // The attacker is both the target and the receiver of the answer. The exchange stops with
        // whoever has isBeat false; in BattleTest only the rival has it set.
        if (isBeat && battleEventData is InjuredEventData { counterattack: var attacker })
            BattleDispther.Instance.AddSkill(new BeatBackSkill(new(this, attacker, attacker)));
    }
}

/// <summary>Three who fight for trial.</summary>
public class BattleSystem : SingletonTemplate<BattleSystem>
{
    public readonly BattleObject self = new(), self1 = new(), rival = new();
    public readonly BattleRoundPerform roundPerform = new();
    public readonly Dictionary<string, BattleSkillData> skillDatas = [];
    private readonly Dictionary<BattleObject, ActionController> actionCtrls = [];

    /// <summary>
    /// Makes the controller at the first request. Keys are compared by reference, as BattleObject
    /// defines no equality, so an object must be kept and reused to find its controller again.
    /// </summary>
    public ActionController GetActionController(BattleObject battleObject) =>
        actionCtrls.TryGetValue(battleObject, out var known) ? known : actionCtrls[battleObject] = new();

    public void CalculusBattleRound()
    {
        roundPerform.AddSkill(BattleSkillHelper.CreateAttactSkill(), ESkillPerformMode.Queue);
        roundPerform.AddSkill(BattleSkillHelper.CreateDefenseSkill(), ESkillPerformMode.Queue);
        // Comes last because it takes the head of the queue: self attacks first, and self1 when
        // that skill has ended.
        roundPerform.Start();
    }
}

/// <summary>The fighters of the battle that the game shows, as objects for actions.</summary>
public class BattleSceneManager : SingletonTemplate<BattleSceneManager>
{
    /// <summary>
    /// Places 0 to 19 belong to the other side, 20 and above to this one.
    /// </summary>
    private const long FirstOfOwnSide = 20;

    private static BattleScene Scene => BattleScene.Instance;

    public void InitBattleScene(Battle_BattleInit.request req) => Scene.Init(req);

    public Dictionary<long, BattleObject> GetAllBattleObject() =>
        Scene.m_battleRoleGo.ToDictionary(shown => (long)shown.Key,
            shown => ObjectOf(shown.Key, shown.Value.Get<RoleBattleEvent>()?.m_Role));

    public List<BattleObject> GetAllRivalBattleObject() => !IsBelow() ? []
        : [.. Scene.m_battleRoleGo.Where(shown => shown.Key is >= 0 and < FirstOfOwnSide)
            .Select(shown => ObjectOf(shown.Key, shown.Value.Get<RoleBattleEvent>()?.m_Role))];

    /// <summary>
    /// Goes by m_roleInfos, not by the nodes shown, so a place without a node gives an object whose
    /// go is null. The current role itself is left out.
    /// </summary>
    public List<BattleObject> GetAllTeamBattleObject() => !IsBelow() ? []
        : [.. Scene.m_roleInfos.Where(one => one.Key >= FirstOfOwnSide && one.Value.roleAttr.rid != Role.realCurLoginRid)
            .Select(one => ObjectOf(one.Key, null))];

    /// <summary>Whether the current role fights on the lower side.</summary>
    private static bool IsBelow() =>
        Scene.m_roleInfos.Any(one => one.Key >= FirstOfOwnSide && one.Value.roleAttr.rid == Role.realCurLoginRid);

    /// <summary>
    /// Makes a new object on each call, so results of two calls do not share an ActionController.
    /// </summary>
    private static BattleObject ObjectOf(long place, Role? role) =>
        new() { go = Scene.m_battleRoleGo.GetValueOrDefault(place)!, roleBattlePos = place, role = role };
}

/// <summary>A scene in which two attack a third, who strikes back.</summary>
public class BattleTest : Component
{
    public Node self, self1, rival;
    public ButtonBase btn;

    protected override void OnStarted()
    {
        SpriteSlots.Bind(this);
        btn.Clicked.Add(Toggle);
        var system = BattleSystem.Instance;
        // The nodes must be set before the first OnFrame, where the skills are readied and read
        // them.
        system.self.go = self;
        system.rival.go = rival;
        system.self1.go = self1;
        system.rival.isBeat = true;
        system.CalculusBattleRound();
    }

    protected override void OnFrame() => BattleDispther.Instance.Dispth();

    private void Toggle()
    {
        var dispatcher = BattleDispther.Instance;
        // Chosen before the state flips, so the label names what the next click will do: a click
        // that resumes leaves the word for pausing.
        btn.Node.Down<Label>()!.Text = dispatcher.isPause ? "暂停" : "恢复";
        if (dispatcher.isPause)
            dispatcher.Resume();
        else
            dispatcher.Pause();
    }
}
