namespace Client;

// Classes of this room that others name, until each has a file of its own.
public partial class DebugUtil : SingletonTemplate<DebugUtil>;
public partial class FileTool : SingletonTemplate<FileTool>;
public partial class GameMainHandler : SingletonTemplate<GameMainHandler>;
public partial class ModuleManager : SingletonTemplate<ModuleManager>;
public partial class SceneSwitchMgr : SingletonTemplate<SceneSwitchMgr>;
public partial class WordFilter : SingletonTemplate<WordFilter>;
public partial class GameFrame : SingletonMono<GameFrame>;
