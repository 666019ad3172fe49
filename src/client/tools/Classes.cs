namespace Client;

// Classes of this room that others name, until each has a file of its own.
public class BattleDispther : SingletonTemplate<BattleDispther>;
public class BattleSceneManager : SingletonTemplate<BattleSceneManager>;
public class BattleSystem : SingletonTemplate<BattleSystem>;
public class GMCommandManager : SingletonTemplate<GMCommandManager>;
public class GMData : SingletonTemplate<GMData>;
public class GMLocalStore : SingletonTemplate<GMLocalStore>;
public class GMManager : SingletonTemplate<GMManager>;
public class GMUIRegsiter : SingletonTemplate<GMUIRegsiter>;
public class SpriteFxHelper : SingletonTemplate<SpriteFxHelper>;
public class UIDrawer : SingletonTemplate<UIDrawer>;
public class WingTool : SingletonTemplate<WingTool>;
public class GMGUI : SingletonMono<GMGUI>;
