namespace Client;

// Classes of this room that others name, until each has a file of its own.
public partial class BattleDispther : SingletonTemplate<BattleDispther>;
public partial class BattleSceneManager : SingletonTemplate<BattleSceneManager>;
public partial class BattleSystem : SingletonTemplate<BattleSystem>;
public partial class GMCommandManager : SingletonTemplate<GMCommandManager>;
public partial class GMData : SingletonTemplate<GMData>;
public partial class GMLocalStore : SingletonTemplate<GMLocalStore>;
public partial class GMManager : SingletonTemplate<GMManager>;
public partial class GMUIRegsiter : SingletonTemplate<GMUIRegsiter>;
public partial class SpriteFxHelper : SingletonTemplate<SpriteFxHelper>;
public partial class UIDrawer : SingletonTemplate<UIDrawer>;
public partial class WingTool : SingletonTemplate<WingTool>;
public partial class GMGUI : SingletonMono<GMGUI>;
