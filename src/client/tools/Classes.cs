namespace Client;

// Classes of this room that others name, until each has a file of its own.
public class BattleDispther : SingletonTemplate<BattleDispther>;
public class BattleSceneManager : SingletonTemplate<BattleSceneManager>;
public class BattleSystem : SingletonTemplate<BattleSystem>;
public class WingTool : SingletonTemplate<WingTool>;
