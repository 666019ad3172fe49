namespace Client;

// Classes of this room that others name, until each has a file of its own.
public partial class BattleHandler : SingletonTemplate<BattleHandler>;
public partial class BattleJinglingManager : SingletonTemplate<BattleJinglingManager>;
public partial class BattleScene : SingletonTemplate<BattleScene>;
public partial class BattleSeqDispatch : SingletonTemplate<BattleSeqDispatch>;
public partial class BattleSeqEvent : SingletonTemplate<BattleSeqEvent>;
public partial class BattleEffectMgr : SingletonMono<BattleEffectMgr>;
