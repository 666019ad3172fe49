namespace Client;

// Classes of this room that others name, until each has a file of its own.
public partial class RoleAruaMgr : SingletonTemplate<RoleAruaMgr>;
public partial class RoleCharImageMgr : SingletonTemplate<RoleCharImageMgr>;
public partial class RoleNewEffectMgr : SingletonTemplate<RoleNewEffectMgr>;
public partial class RoleNormalPoolMange : SingletonTemplate<RoleNormalPoolMange>;
public partial class RoleTileMgr : SingletonTemplate<RoleTileMgr>;
public partial class UIRoleAgenter : SingletonTemplate<UIRoleAgenter>;
public partial class HUDManager : SingletonMono<HUDManager>;
public partial class RoleUIMgr : SingletonMono<RoleUIMgr>;
public partial class TimeLineManager : SingletonMono<TimeLineManager>;
public partial class UIRoleCameraMgr : SingletonMono<UIRoleCameraMgr>;
